/*
 * Holds the settings for hits in one data asset: how buildings shake, how hard classes of units
 * hit, and which shader replaces another for a flash. The standard values serve whatever has no
 * special entry. Fields are listed in the describe macros so that reflection can reach them by
 * name.
 */
#pragma once

#include "engine/base/Maths.h"
#include "engine/draw/Fwd.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

// How a building shakes when it is hit
struct UniversalDamageBuildingSetup {
    int32_t Code = 0; // of the object, or its class id
    float RecoveryTimeSec = 1, MaxPower = 0.1f, MinPower = 0.01f, JoltingPowerFactor = 1;
    int32_t HealthPointStepCount = 2; // thresholds at which the effect appears
    std::string DamageEffectName;
};
BOOST_DESCRIBE_STRUCT(UniversalDamageBuildingSetup, (),
                      (Code, RecoveryTimeSec, MaxPower, MinPower, JoltingPowerFactor, HealthPointStepCount,
                       DamageEffectName))

struct UniversalDamageAmpSetup { // how hard a class of units hits
    // Compared with the class id of a unit, not with the unit's own code.
    int32_t Code = 0;
    float DamageAmp = 0;
};
BOOST_DESCRIBE_STRUCT(UniversalDamageAmpSetup, (), (Code, DamageAmp))

struct FlashShaderPair {
    // The source shader is the key under which the flash variant is looked up.
    Handle<Shader> SourceShader, FlashVariantShader;
};
BOOST_DESCRIBE_STRUCT(FlashShaderPair, (), (SourceShader, FlashVariantShader))

class UniversalDamageHolder : public DataAsset {
public:
    ~UniversalDamageHolder() override;
    float JoltingTimeSec = 0.5f;
    AnimationCurve JoltingCurveNoiseX, JoltingCurveNoiseY;
    // Used when neither of the two lists below has a match.
    UniversalDamageBuildingSetup StandartBuildingSetup;
    // The list by code is searched before the list by class id, so an entry for one object beats
    // that of its class. Within a list the first match counts.
    std::vector<UniversalDamageBuildingSetup> SpecialBuildingSetupByCodeArray, SpecialBuildingSetupByClassIDArray;
    float StandartDamageAmp = 0.5f;
    std::vector<UniversalDamageAmpSetup> SpecialDamageAmpSetupByClassIDArray;
    bool IsPositionOffsetAnimation = false;
    // If a source shader appears twice, the first pair is used.
    std::vector<FlashShaderPair> FlashShaderPairArray;
    Color FlashStartColor, FlashPeakColor;
    BOOST_DESCRIBE_CLASS(UniversalDamageHolder, (DataAsset),
                         (JoltingTimeSec, JoltingCurveNoiseX, JoltingCurveNoiseY, StandartBuildingSetup,
                          SpecialBuildingSetupByCodeArray, SpecialBuildingSetupByClassIDArray, StandartDamageAmp,
                          SpecialDamageAmpSetupByClassIDArray, IsPositionOffsetAnimation, FlashShaderPairArray,
                          FlashStartColor, FlashPeakColor),
                         (), ())
};

} // namespace orvanta
