#pragma once

#include "engine/draw/Fwd.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class SkinIdHolder : public DataAsset { // names a skin that dies in its own way
public:
    ~SkinIdHolder() override;
    int32_t ID = 0;
    BOOST_DESCRIBE_CLASS(SkinIdHolder, (DataAsset), (ID), (), ())
};

class IUnitDeathEffectCustomSkinIdHolderUser { // the view controller of a hero
public:
    virtual ~IUnitDeathEffectCustomSkinIdHolderUser() = default;
    virtual SkinIdHolder* UnitDeathEffectCustomHolder() const = 0; // none for the hero's own look
};

struct UnitDeathEffectDesc { // how a body burns after one animation; times are seconds
    std::string AnimationName;
    float IncinerationStartDelay = 0, IncinerationTimeLength = 1;
    std::string EffectPrefabName; // starts with the fire; may be empty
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
    float IncinerationWide = 0.1f, IncinerationScaleSize = 1; // of the burning edge, and of the noise
    std::vector<UnitClassDeathEffectDesc> ElementsList;
    BOOST_DESCRIBE_CLASS(UnitDeathEffectHolder, (DataAsset),
                         (DefaultNoiseTexture, DefaultGradientTexture, IncinerationWide, IncinerationScaleSize,
                          ElementsList),
                         (), ())
};

} // namespace orvanta
