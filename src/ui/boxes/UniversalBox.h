#pragma once

#include "engine/base/text/Strings.h"
#include "model/world/PassRewardData.h"

namespace orvanta {

class UniversalBoxItem : public PassRewardDataItem { // one thing that came out of a box, or can
};

} // namespace orvanta
