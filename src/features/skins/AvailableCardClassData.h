#pragma once

#include "core/collections/IScrollItemData.h"
#include "features/skins/SkinsHelper.h"
#include "model/world/CostValueType.h"

namespace orvanta {

class AvailableCardClassData : public RefCounted, public IScrollItemData { // A pack can hold cards of this class.
public:
    explicit AvailableCardClassData(std::string classId) : ClassId(std::move(classId)) {}

    std::string ClassId;
    bool Ship = false; // The card belongs to no hero.
    SkinsHelper::CcMinLevelAndCompensation CcMinLevelAndCompensation;

    // It leaves out what the player's fame or this month does not allow. It gives none for an empty list.
    static std::optional<std::vector<Ref<AvailableCardClassData>>>
    GetAvailableClassData(const std::vector<std::string>& availableClasses);
    std::string Name() const override { return ClassId; }
    bool Locked() const; // The command center's level is too low.
};

} // namespace orvanta
