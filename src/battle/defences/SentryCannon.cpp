#include "battle/defences/SentryCannon.h"

#include "core/tasks/Job.h"

namespace orvanta {

SentryCannon::~SentryCannon() = default;

} // namespace orvanta
