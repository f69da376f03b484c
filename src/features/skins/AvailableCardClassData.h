#pragma once

#include "core/collections/IScrollItemData.h"
#include "features/skins/SkinsHelper.h"
#include "model/world/CostValueType.h"

namespace orvanta {

class AvailableCardClassData : public RefCounted, public IScrollItemData { // a class whose cards a pack can hold
public:
    explicit AvailableCardClassData(std::string classId) : ClassId(std::move(classId)) {}

    std::string ClassId;
    bool Ship = false; // the card belongs to no hero
    SkinsHelper::CcMinLevelAndCompensation CcMinLevelAndCompensation;

    // Without what the player's fame or this month does not allow; none for an empty list.
    static std::optional<std::vector<Ref<AvailableCardClassData>>>
    GetAvailableClassData(const std::vector<std::string>& availableClasses);
    std::string Name() const override { return ClassId; }
    bool Locked() const; // the command center's level is too low
};

} // namespace orvanta
