#pragma once

#include "engine/draw/Fwd.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

// Names a skin that dies in its own way.
class SkinIdHolder : public DataAsset {
public:
    ~SkinIdHolder() override;
    int32_t ID = 0;
    BOOST_DESCRIBE_CLASS(SkinIdHolder, (DataAsset), (ID), (), ())
};

// Is the view controller of a hero.
class IUnitDeathEffectCustomSkinIdHolderUser {
public:
    virtual ~IUnitDeathEffectCustomSkinIdHolderUser() = default;
    // Gives none for the hero's own look.
    virtual SkinIdHolder* UnitDeathEffectCustomHolder() const = 0;
};

// Tells how a body burns after one animation, with times in seconds.
struct UnitDeathEffectDesc {
    std::string AnimationName;
    float IncinerationStartDelay = 0, IncinerationTimeLength = 1;
    std::string EffectPrefabName;
    float EffectPrefabTimelength = 0;
};
BOOST_DESCRIBE_STRUCT(UnitDeathEffectDesc, (),
                      (AnimationName, IncinerationStartDelay, IncinerationTimeLength, EffectPrefabName,
                       EffectPrefabTimelength))

struct UnitClassDeathEffectDesc {
    int32_t ClassID = 0;
    Handle<orvanta::SkinIdHolder> SkinIdHolder;
    std::vector<UnitDeathEffectDesc> ElementsList;
    Handle<Texture> CustomNoiseTexture, CustomGradientTexture;
};
BOOST_DESCRIBE_STRUCT(UnitClassDeathEffectDesc, (),
                      (ClassID, SkinIdHolder, ElementsList, CustomNoiseTexture, CustomGradientTexture))

class UnitDeathEffectHolder : public DataAsset {
public:
    static constexpr std::string_view INSTANCE_PATH = "Other/UnitDeathEffectHolder";
    ~UnitDeathEffectHolder() override;
    static UnitDeathEffectHolder* Instance();

    Handle<Texture> DefaultNoiseTexture, DefaultGradientTexture;
    float IncinerationWide = 0.1f, IncinerationScaleSize = 1;
    std::vector<UnitClassDeathEffectDesc> ElementsList;
    BOOST_DESCRIBE_CLASS(UnitDeathEffectHolder, (DataAsset),
                         (DefaultNoiseTexture, DefaultGradientTexture, IncinerationWide, IncinerationScaleSize,
                          ElementsList),
                         (), ())
};

} // namespace orvanta
