#include "battle/defences/Devastator.h"

#include "core/tasks/Job.h"

namespace orvanta {

Devastator::Devastator() = default;
Devastator::~Devastator() = default;

} // namespace orvanta
