#pragma once

#include "engine/base/text/Strings.h"
#include "model/world/PassRewardData.h"

namespace orvanta {

class UniversalBoxItem : public PassRewardDataItem { // one thing that came out of a box, or can
public:
    int32_t Id() const { return id != 0 ? id : Strings::ParseInt(code).value_or(0); } // scripts give the code alone
};

} // namespace orvanta
