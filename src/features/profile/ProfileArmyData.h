#pragma once

#include "core/collections/IScrollItemData.h"

namespace orvanta {

class SkinItem;

class ProfileArmyData : public RefCounted, public IScrollItemData { // a unit, perk, hero, ship or drone of a profile
public:
    ProfileArmyData();
    ProfileArmyData(int32_t classId, int32_t level);
    ~ProfileArmyData() override;
    int32_t ClassId = 0, Level = 0;
    bool IsLocked = false, ShowUnlockerTimer = false, IsActiveUnlockerTimer = false;
    int32_t UnlockerCode = 0;
    std::vector<Ref<SkinItem>> Skins;
    int32_t Code() const { return ClassId + Level; }
    std::string Name() const override { return {}; }
};

} // namespace orvanta
