#pragma once

#include "model/world/PassRewardData.h"

namespace orvanta {

class BattleResultRewardItem : public PassRewardDataItem {}; // one thing that a battle has brought, as its result shows it

} // namespace orvanta
