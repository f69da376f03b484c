#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class FieldInfoData : public RefCounted { // This row of an info card has a name and a value.
public:
    enum class IconType : int32_t {
        FavoriteTarget,
        Target,
        DamageArea,
        DamageType,
        Energy,
        HousingSpace,
        MovementSpeed,
        TrainingTime,
        Unit,
        Larva,
        Rare
    };
    BOOST_DESCRIBE_NESTED_ENUM(IconType, FavoriteTarget, Target, DamageArea, DamageType, Energy, HousingSpace,
                               MovementSpeed, TrainingTime, Unit, Larva, Rare)
    IconType Icon{};
    std::string CounterValue;
    bool Visible = true;
    std::string GetName() const;
};

} // namespace orvanta
