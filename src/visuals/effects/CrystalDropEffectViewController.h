#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/draw/Fwd.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class VfxHolder;
enum class CrystalType : int32_t;

// It shows the crystal that a battle has won: a capsule is thrown from the ruin, bursts, and the crystal grows from
// it.
class CrystalDropEffectViewController : public Component {
public:
    CrystalDropEffectViewController();
    ~CrystalDropEffectViewController() override;

    AnimationCurve CrystalAnimationScaleCurve;
    AnimationCurve CapsuleAnimationHeightCurve, CapsuleAnimationDistanceCurve, CapsuleAnimationRotateCurve,
        CapsuleAnimationScaleCurve;
    AnimationCurve PartsAnimationHeightCurve, PartsAnimationDistanceCurve, PartsAnimationRotateCurve,
        PartsAnimationScaleCurve;
    Handle<Transform> CapsuleStartTr;
    Handle<Material> PartsIncinerationMaterial;

    static std::vector<std::string> AssetsOf(CrystalType type); // that a battle loads before it begins
    Task<> SetupAnimationByCrystalType(CrystalType type, int32_t buildingHeight);
    void Release();

private:
    struct RigidBodyAnimationDesc;

    Task<Handle<SceneObject>> MakeStage(std::string name, Handle<Transform> parent, bool turned,
                                        CancellationToken token);
    Task<> Fly(RigidBodyAnimationDesc flight, CancellationToken token);
    Task<> BurnAway(Handle<Renderer> renderer, CancellationToken token);

    std::vector<Ref<VfxHolder>> _stages;
    RunSlot _sequence;

    BOOST_DESCRIBE_CLASS(CrystalDropEffectViewController, (Component),
                         (CrystalAnimationScaleCurve, CapsuleAnimationHeightCurve, CapsuleAnimationDistanceCurve,
                          CapsuleAnimationRotateCurve, CapsuleAnimationScaleCurve, PartsAnimationHeightCurve,
                          PartsAnimationDistanceCurve, PartsAnimationRotateCurve, PartsAnimationScaleCurve,
                          CapsuleStartTr, PartsIncinerationMaterial),
                         (), ())
};

} // namespace orvanta
