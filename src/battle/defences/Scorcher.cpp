#include "battle/defences/Scorcher.h"

#include "core/tasks/Job.h"

namespace orvanta {

Scorcher::~Scorcher() = default;

} // namespace orvanta
