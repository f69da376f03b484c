/*
 * Runs one crystal sequence at a time from curves and references that are set from outside.
 * AssetsOf names what to load ahead, SetupAnimationByCrystalType plays the stages, and Release
 * cancels and clears them. A new call of SetupAnimationByCrystalType clears the previous sequence
 * first.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/draw/Fwd.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class VfxHolder;
enum class CrystalType : int32_t;

// It shows the crystal that a battle has won: a capsule is thrown from the ruin, bursts, and the crystal grows from it.
class CrystalDropEffectViewController : public Component {
public:
    CrystalDropEffectViewController();
    ~CrystalDropEffectViewController() override;

    // Each curve is read over a share of time from 0 to 1. If one of the nine is empty, the
    // sequence doesn't start.
    AnimationCurve CrystalAnimationScaleCurve;
    AnimationCurve CapsuleAnimationHeightCurve, CapsuleAnimationDistanceCurve, CapsuleAnimationRotateCurve,
        CapsuleAnimationScaleCurve;
    AnimationCurve PartsAnimationHeightCurve, PartsAnimationDistanceCurve, PartsAnimationRotateCurve,
        PartsAnimationScaleCurve;
    // Parent and starting point of the capsule; without it the sequence doesn't start.
    Handle<Transform> CapsuleStartTr;
    // Without it the halves land and stay visible, unburnt.
    Handle<Material> PartsIncinerationMaterial;

    static std::vector<std::string> AssetsOf(CrystalType type); // that a battle loads before it begins
    // The height sets the length of the capsule's flight, its arc and how far away it lands.
    Task<> SetupAnimationByCrystalType(CrystalType type, int32_t buildingHeight);
    void Release() { ClearCrystalVfx(); }

private:
    struct RigidBodyAnimationDesc;

    bool HasAllCurves() const;
    void ClearCrystalVfx();
    Task<Handle<SceneObject>> MakeStage(Ref<VfxHolder>& stage, std::string name, Handle<Transform> parent, bool turned,
                                        CancellationToken token);
    void ThrowHalves(const Handle<SceneObject>& ray, const Vector3& offset, float height, CancellationToken token);
    Task<> RigidBodyAnimationTaskCts(RigidBodyAnimationDesc desc, CancellationToken token);
    Task<> IncinerationAnimationTaskCts(Handle<Renderer> renderer, CancellationToken token);

    // The ray and the crystal hang on the capsule's root, so ClearCrystalVfx clears the capsule
    // last.
    Ref<VfxHolder> _capsuleVfxHolder, _rayVfxHolder, _crystalDropVfxHolder; // the stages of the sequence
    RunSlot _setupAnimationByCrystalTypeTaskCts;

    BOOST_DESCRIBE_CLASS(CrystalDropEffectViewController, (Component),
                         (CrystalAnimationScaleCurve, CapsuleAnimationHeightCurve, CapsuleAnimationDistanceCurve,
                          CapsuleAnimationRotateCurve, CapsuleAnimationScaleCurve, PartsAnimationHeightCurve,
                          PartsAnimationDistanceCurve, PartsAnimationRotateCurve, PartsAnimationScaleCurve,
                          CapsuleStartTr, PartsIncinerationMaterial),
                         (), ())
};

} // namespace orvanta
