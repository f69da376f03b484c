#pragma once

#include "visuals/destruction/DestructionConfig.h"

namespace orvanta {

class DestructionSettings : public DataAsset { // names the effect for each kind and stage of damage
public:
    struct DestructionTypeSettings {
        DestructionConfig::EffectType Type{};
        std::vector<std::string> Stages;

        BOOST_DESCRIBE_CLASS(DestructionTypeSettings, (), (Type, Stages), (), ())
    };

    static DestructionSettings* Instance();

    std::vector<DestructionTypeSettings> Effects;

    // A point burns one stage higher for each level of damage above its own.
    std::optional<std::string> GetEffectPrefabName(DestructionConfig::EffectType type, int32_t level,
                                                   int32_t pointLevel) const;

    BOOST_DESCRIBE_CLASS(DestructionSettings, (DataAsset), (Effects), (), ())
};

} // namespace orvanta
