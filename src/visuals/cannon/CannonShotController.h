/*
 * Keeps the data and state behind a cannon's shot effects. CannonPropHolder is the shared asset
 * with curves and flash dimensions, and Places carries what differs from one cannon to the next.
 * CannonViewController creates the controller from a template, passes Places to Setup once, and
 * then drives it shot by shot.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/draw/particles/Particles.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class LineRenderer;

class CannonPropHolder : public DataAsset { // its curves run over the share of the recoil
public:
    ~CannonPropHolder() override;

    // The three move curves are read by CannonViewController for the recoil, and the two scale
    // curves by CannonShotController for the flashes.
    AnimationCurve TurretMoveCurve, GunMoveCurve, ShellMoveCurve, ShotMuzzleCenterScaleCurve, ShotMuzzleSideScaleCurve;
    Vector2 ShotMuzzleCenterDimension, ShotMuzzleSideDimension; // length and width of a flash

    BOOST_DESCRIBE_CLASS(CannonPropHolder, (DataAsset),
                         (TurretMoveCurve, GunMoveCurve, ShellMoveCurve, ShotMuzzleCenterScaleCurve,
                          ShotMuzzleSideScaleCurve, ShotMuzzleCenterDimension, ShotMuzzleSideDimension),
                         (), ())
};

class CannonShotController : public Component { // flashes, glow, shells, smoke and trails at a cannon's barrel
public:
    static constexpr std::string_view CANNON_TRAIL_FX = "Cannon_trail_", CANNON_SHOOT_FIRE_FX = "Cannon_shoot_fire";
    // The highest index is itself used, so there are four trail variants, 0 to 3.
    static constexpr int32_t CANNON_TRAIL_MAX_INDEX = 3;

    // CannonViewController fills this by position, so the order of the fields matters. Swapping
    // two of the same type would still compile and put effects in the wrong places.
    struct Places { // in the barrel's space
        std::vector<Vector3> Glows, Shells, CenterMuzzles;
        Vector3 Smoke, SideMuzzle; // the second is mirrored
        float CenterSize = 1, SideSize = 1;
    };

    ~CannonShotController() override;

    Handle<CannonPropHolder> PropHolder;
    // Each is both the first flash of its kind and the template for the copies made in Setup.
    Handle<LineRenderer> ShotMuzzleCenterObj, ShotMuzzleSideObj;
    Handle<ParticleSystem> ShotGlowPS, ShellPS, SmokePS;

    void Setup(Transform& barrel, Places places);
    // Takes the share of the recoil, with 0 as the resting state.
    void SetCannonFXAnimation(float value);
    void StartShotCannonFX();
    void StartShotCannonTrail(const Vector3& targetWorldPos);

private:
    LineRenderer* CopyFlash(const LineRenderer& flash, const Vector3& place, float yaw);

    Places _places;
    std::vector<Handle<LineRenderer>> _shotMuzzleCenterLineRenderArray, _shotMuzzleSideLineRenderArray;
    EmitParameters _shotGlowParticleReference, _shellParticleReference;
    int32_t m_currentTrailEffectIndex = 0;

    BOOST_DESCRIBE_CLASS(CannonShotController, (Component),
                         (PropHolder, ShotMuzzleCenterObj, ShotMuzzleSideObj, ShotGlowPS, ShellPS, SmokePS), (), ())
};

} // namespace orvanta
