/*
 * Reports the spice gained by the video reward command as a cost value.
 */
#include "sync/commands/PassActions.h"

#include "model/world/CostValueType.h"

namespace orvanta {

Ref<CostValueType> GetVideoReward::SpiceReward() const {
    return New<CostValueType>(Gained("resources", "spice"), ResourceType::spice);
}

} // namespace orvanta
