/*
 * Declares the view of a factory, which takes work and fill news through two interfaces and opens
 * and closes a gate for ground or air units. A caller starts a gate clip, the clip calls one of
 * the _fromAnimation methods, and that leads to a signal or to smoke. The view keeps the last unit
 * type and work state, since closing the gate and late smoke both depend on them.
 */
#pragma once

#include "engine/scene/Transform.h"
#include "visuals/army/FactoryAddress.h"
#include "visuals/buildings/FactoryPartStates.h"
#include "visuals/buildings/FactoryPartWithFillStateHelper.h"
#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class AnimatorViewController_OV_Wex;
class RefCounted;
class Renderer;

// A signal tells when its gate has opened or closed: each clip of the gate must end with its event.
class FactoryViewController : public EffectsControllerBase,
                              public IFactoryPartWithWorkState,
                              public IFactoryPartWithFillState,
                              public ISelectableGameObject {
public:
    enum class UnitType : int32_t { Ground = 0, Air = 1 };
    static constexpr int32_t FACTORY_STOP = 0, FACTORY_WORK = 1;
    // These are state numbers for DoorAnimatorVC and must match the order of its states.
    // FACTORY_STOP and FACTORY_WORK belong to FactoryAnimatorVC, so the shared number 1 is no
    // clash.
    static constexpr int32_t GateIndexAnimation_GroundOpen = 1, GateIndexAnimation_GroundClose = 2;
    static constexpr int32_t GateIndexAnimation_AirOpen = 3, GateIndexAnimation_AirClose = 4;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    void SetFactoryWorkState(bool works) override;
    void SetFactoryFillState(FactoryFillStateType state) override;
    bool OnHit() override { return true; }

    Handle<AnimatorViewController_OV_Wex> FactoryAnimatorVC, DoorAnimatorVC;
    Handle<Transform> CoverGeneratorBone, GroundUnitTr, AirUnitTr;
    Handle<Renderer> RendererLampMesh;
    // An upper limit: the companion makes no more plumes than it has tube transforms.
    int32_t UseSmokeTubeCount = 0;
    bool UsePistonHit = false, UseFlyGateSmoke = false;

    Transform* GetUnitTransform(UnitType unitType) const;
    void StartOpenGateAnimation(UnitType unitType);
    void StartCloseGateAnimation();
    // No code in this class calls the _fromAnimation methods. They are named in the description
    // below so that they can be found by name, and a rename changes the name they are found under.
    void OnOpenAnimationComplite_fromAnimation() { Announce(FactoryAnimationEventType::OpenGateComplite); }
    void OnCloseAnimationComplite_fromAnimation() { Announce(FactoryAnimationEventType::CloseGateComplite); }
    // The letters A, B and C stand for entries 0, 1 and 2 of the companion's PistonHitTrList, so
    // the order of that list matters.
    void OnPistonHit_A_fromAnimation() { OnPistonHit(0); }
    void OnPistonHit_B_fromAnimation() { OnPistonHit(1); }
    void OnPistonHit_C_fromAnimation() { OnPistonHit(2); }
    void OnAirGateAnimationStart_fromAnimation();

private:
    void Announce(FactoryAnimationEventType event);
    void OnPistonHit(int32_t index);

    FactoryPartWithFillStateHelper _fillStateHelper;
    // Holds the loaded companion with the smoke; it stays empty until the request is answered and
    // is cleared on release.
    Ref<VfxHolder> _vfxVcHolder;
    UnitType _currentUnitType = UnitType::Ground;
    bool _works = false; // The smoke may come later than this news.

    BOOST_DESCRIBE_CLASS(FactoryViewController, (EffectsControllerBase),
                         (FactoryAnimatorVC, DoorAnimatorVC, CoverGeneratorBone, GroundUnitTr, AirUnitTr,
                          RendererLampMesh, UseSmokeTubeCount, UsePistonHit, UseFlyGateSmoke,
                          OnOpenAnimationComplite_fromAnimation, OnCloseAnimationComplite_fromAnimation,
                          OnPistonHit_A_fromAnimation, OnPistonHit_B_fromAnimation, OnPistonHit_C_fromAnimation,
                          OnAirGateAnimationStart_fromAnimation),
                         (), ())
};

} // namespace orvanta
