#include "battle/defences/Generator.h"

#include "core/tasks/Job.h"

namespace orvanta {

Generator::~Generator() = default;

} // namespace orvanta
