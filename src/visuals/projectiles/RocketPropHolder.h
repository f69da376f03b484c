/*
 * Holds the tunable numbers and curves of rocket flight as two data assets. Both classes carry
 * values with defaults and have no flight logic of their own. Each lists its fields a second time
 * for Boost.Describe, which lets generic code find them by name.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Maths.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

// How rockets fly. The curves run over the share of the flight; times are seconds.

class RocketPropHolder : public DataAsset { // a single one
public:
    ~RocketPropHolder() override;

    AnimationCurve SpeedAnimationCurve, WeightPerlinNoiseAnimationCurve,
        MixFactorBetweenLaunchPivotAndTargetAnimationCurve;
    bool DamageLookAt = false;
    float PeriodPerlinNoiseX = 10, PeriodPerlinNoiseY = 3, AmplitudePerlinNoise = 7; // its wobble
    Vector3 RocketOffsetSpawn;
    float RocketFlyTime = 1, RocketReleaseDelay = 1;

    // Boost.Describe knows just the members named in these lists, which stand for public,
    // protected and private. A new field must be added here too, or code that walks the
    // description will miss it.
    BOOST_DESCRIBE_CLASS(RocketPropHolder, (DataAsset),
                         (SpeedAnimationCurve, WeightPerlinNoiseAnimationCurve,
                          MixFactorBetweenLaunchPivotAndTargetAnimationCurve, DamageLookAt, PeriodPerlinNoiseX,
                          PeriodPerlinNoiseY, AmplitudePerlinNoise, RocketOffsetSpawn, RocketFlyTime,
                          RocketReleaseDelay),
                         (), ())
};

// Shares many field names with RocketPropHolder but has no common base except DataAsset, so a
// change to one does not reach the other. Defaults differ as well: AmplitudePerlinNoise is 10 here
// against 7, and PeriodPerlinNoiseY is 1 against 3.
class RocketChargePropHolder : public DataAsset { // a salvo
public:
    ~RocketChargePropHolder() override;

    AnimationCurve SpeedAnimationCurve, MixFactorBetweenLaunchPivotAndTargetAnimationCurve,
        WeightPerlinNoiseAnimationCurve;
    float RadiusOfRandomOffsetFromDamagePoint = 1;
    float PeriodPerlinNoiseX = 10, PeriodPerlinNoiseY = 1, AmplitudePerlinNoise = 10;
    int32_t RocketNumber = 1;
    float OffsetRocketForwardWhenStart = 0, OffsetShotStretchedForwardWhenStart = 0;
    float DelaySpawnRocket = 0, SpawnTime = 1, SingleRocketFlyLifeTime = 2, DamageLifeTime = 1.3f;

    BOOST_DESCRIBE_CLASS(RocketChargePropHolder, (DataAsset),
                         (SpeedAnimationCurve, MixFactorBetweenLaunchPivotAndTargetAnimationCurve,
                          WeightPerlinNoiseAnimationCurve, RadiusOfRandomOffsetFromDamagePoint, PeriodPerlinNoiseX,
                          PeriodPerlinNoiseY, AmplitudePerlinNoise, RocketNumber, OffsetRocketForwardWhenStart,
                          OffsetShotStretchedForwardWhenStart, DelaySpawnRocket, SpawnTime, SingleRocketFlyLifeTime,
                          DamageLifeTime),
                         (), ())
};

} // namespace orvanta
