/*
 * Declares the settings of raptor shots and of jets, and the static entry point through which
 * shots are drawn.
 */
#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class RaptorPropHolder : public DataAsset { // Times are seconds.
public:
    ~RaptorPropHolder() override;

    int32_t ShotIndex = 0; // the size of its flashes
    float GunBurstTimelenght = 0, NextShootPeriod = 0, NextTrailShootPeriod = 0;

    BOOST_DESCRIBE_CLASS(RaptorPropHolder, (DataAsset),
                         (ShotIndex, GunBurstTimelenght, NextShootPeriod, NextTrailShootPeriod), (), ())
};

class MarauderJetsPropHolder : public Component {
public:
    ~MarauderJetsPropHolder() override;

    Handle<Transform> JetBoneLeft, JetBoneRight;
    AnimationCurve WidthDependingOnLengthAnimationCurve;

    BOOST_DESCRIBE_CLASS(MarauderJetsPropHolder, (Component),
                         (JetBoneLeft, JetBoneRight, WidthDependingOnLengthAnimationCurve), (), ())
};

class RaptorShotMuzzleMgr { // All raptors share one muzzle, whose particles are their shots.
public:
    static constexpr const char* SHOT_MUZZLE_PREFAB_NAME = "RaptorShotMuzzleVfx";

    // The shotIndex picks the flash's scale from a list, counted from 0.
    static void MakeShot(const Vector3& position, const Vector3& direction, int32_t shotIndex, bool withTrail);
    // It forgets the handle and destroys nothing. The effect calls it on being disabled, and the
    // next MakeShot then creates another.
    static void ClearShotMuzzle();
};

} // namespace orvanta
