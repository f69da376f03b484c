#include "battle/defences/AirDisruptor.h"

#include "core/tasks/Job.h"

namespace orvanta {

AirDisruptor::~AirDisruptor() = default;

} // namespace orvanta
