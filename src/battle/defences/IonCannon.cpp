#include "battle/defences/IonCannon.h"

#include "core/tasks/Job.h"

namespace orvanta {

IonCannon::~IonCannon() = default;

} // namespace orvanta
