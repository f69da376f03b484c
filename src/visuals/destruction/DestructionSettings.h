#pragma once

#include "visuals/destruction/DestructionConfig.h"

namespace orvanta {

// A point while it is being placed: a ray from outside finds its spot on the model.
struct DestructionPoint {
    Vector3 Position, RayOrigin, Direction; // the ray's origin in the space of the model's root
    DestructionConfig::EffectType EffectType{};
    Handle<SceneObject> EffectPrefab;
    int32_t Level = 0;
    bool IsActive = true;
    std::string TransformPath;

    BOOST_DESCRIBE_CLASS(DestructionPoint, (),
                         (Position, RayOrigin, Direction, EffectType, EffectPrefab, Level, IsActive, TransformPath), (),
                         ())
};

class DestructionSettings : public DataAsset { // names the effect for each kind and stage of damage
public:
    struct DestructionTypeSettings {
        DestructionConfig::EffectType Type{};
        std::vector<std::string> Stages;

        BOOST_DESCRIBE_CLASS(DestructionTypeSettings, (), (Type, Stages), (), ())
    };

    static DestructionSettings* Instance();

    std::vector<DestructionTypeSettings> Effects;
    std::vector<DestructionPoint> Points{{.RayOrigin{-3, 3, 0}}, {.RayOrigin{3, 3, 0}}, {.RayOrigin{0, 3, 3}}};
    std::string ConfigPath; // where the editor keeps the configs

    std::span<const std::string> GetEffectPrefabNames(DestructionConfig::EffectType type) const;
    // A point burns one stage higher for each level of damage above its own.
    std::optional<std::string> GetEffectPrefabName(DestructionConfig::EffectType type, int32_t level,
                                                   int32_t pointLevel) const;
    void AddStage(std::string stage, DestructionConfig::EffectType type);
    void RemoveLastStage(DestructionConfig::EffectType type); // The first one stays.

    BOOST_DESCRIBE_CLASS(DestructionSettings, (DataAsset), (Effects, Points, ConfigPath), (), ())
};

} // namespace orvanta
