#pragma once

#include "engine/base/Ref.h"
#include "model/PassRewardType.h"

namespace orvanta {

class PassRewardDataItem : public RefCounted { // one reward as screens show it
public:
    PassRewardType type = PassRewardType::none;
    int32_t id = 0;
    std::string code;
    int32_t count = 0;
    std::string OverridenDiscription;
};

class PassRewardData : public RefCounted { // a step of a pass with its rewards
public:
    PassRewardType type = PassRewardType::none;
    int32_t count = 0;
    int32_t AdditionalRewardObjectClassId = 0;
};

} // namespace orvanta
