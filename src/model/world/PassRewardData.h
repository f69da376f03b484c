#pragma once

#include "engine/base/Ref.h"
#include "model/world/PassRewardType.h"

namespace orvanta {

struct RewardIcon {
    std::string IconId, RarityActionIcon;
    int32_t CrystalHeight = 0;
};

class PassRewardDataItem : public RefCounted { // one reward as screens show it
public:
    PassRewardType type = PassRewardType::none;
    int32_t id = 0;
    std::string code;
    int32_t count = 0;
    std::string OverridenDiscription;

    RewardIcon GetIconId() const;
    std::string GetName() const;
    std::string GetCount() const; // "1 250"
};

class PassRewardData : public RefCounted { // a step of a pass with its rewards
public:
    PassRewardType type = PassRewardType::none;
    int32_t count = 0;
    int32_t AdditionalRewardObjectClassId = 0;

    struct Texts {
        std::string Count, Name;
    };
    RewardIcon GetIconId() const;
    Texts GetCountAndName() const;
};

} // namespace orvanta
