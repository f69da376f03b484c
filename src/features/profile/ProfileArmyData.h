#pragma once

#include "core/collections/IScrollItemData.h"

namespace orvanta {

class ProfileArmyData : public RefCounted, public IScrollItemData { // This is a unit or a drone in a player's profile.
public:
    int32_t ClassId = 0, Level = 0;
    bool IsLocked = false, ShowUnlockerTimer = false, IsActiveUnlockerTimer = false;
    int32_t UnlockerCode = 0;
    std::string Name() const override { return {}; }
};

} // namespace orvanta
