/*
 * Drives the look of factories, space ports and the laboratories beside them from two pieces of
 * news: whether the factory works and how full it is. Work news sets animators, smoke and lights,
 * while fill news tints a lamp through a small helper that remembers the last state. A factory's
 * smoke lives in a separately loaded companion, so the factory stores the work state and replays
 * it when the companion arrives. Gate clips call back into the factory view, which turns their
 * events into signals. Release clears the lamp and returns the companion with its smoke.
 */
#include "visuals/buildings/FactoryViewController.h"

#include "app/signals/FactorySignals.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/Animator.h"
#include "visuals/army/FactoryAddress.h"
#include "visuals/buildings/FactoryPartStates.h"
#include "visuals/buildings/FactoryPartWithFillStateHelper.h"
#include "visuals/buildings/SpacePortViewController.h"
#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/Tint.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

// The state is remembered first, and the lamp is touched when it differs from the one before. The
// number of the state picks the colour, so 2 gives the yellow {0.9, 0.86, 0.02}. A number outside
// the table is remembered but leaves the tint as it was.
void FactoryPartWithFillStateHelper::SetFactoryFillState(const Handle<Renderer>& lamp, FactoryFillStateType state) {
    static constexpr std::array<Color, 4> ColorMap{
        {{0.5f, 0.5f, 0.5f, 1}, {0.86f, 0.11f, 0, 1}, {0.9f, 0.86f, 0.02f, 1}, {0, 0.78f, 0.13f, 1}}};
    if (std::exchange(_currentState, state) != state && size_t(state) < ColorMap.size())
        SetTint(lamp, ColorMap[size_t(state)]);
}

// The memory and the renderer are reset together. If the old state stayed here, the same state
// sent after a reuse would count as no change and the lamp would keep its untinted look.
void FactoryPartWithFillStateHelper::Dispose(const Handle<Renderer>& lamp) {
    _currentState = FactoryFillStateType::Default_Gray;
    ClearOnRenderer(lamp);
}

void SpacePortViewController::OnReleaseImpl() {
    EffectsControllerBase::OnReleaseImpl();
    _fillStateHelper.Dispose(RendererLampMesh);
}

// News that comes while the view isn't live is dropped, not stored, so it can't tint a lamp that
// release has just cleared.
void SpacePortViewController::SetFactoryFillState(FactoryFillStateType state) {
    if (IsLive()) _fillStateHelper.SetFactoryFillState(RendererLampMesh, state);
}

// Init opens a run and Dispose ends it; outside that run the calls for smoke and hits do nothing.
// Plumes are held in a list until the work stops, while piston and gate puffs are made without a
// holder.
class FactoryVfxViewController : public Component { // The smoke of a factory stands on an object of its own.
public:
    VfxInstantiateProperties TubeSmokeVfxDesc, FlyGateSmokeVfxDesc, PistonHitVfxDesk;
    std::vector<Handle<Transform>> TubeSmokeTrList, PistonHitTrList;

    void Init() { _token = _lifetime.Restart({DestroyToken()}); }
    void Dispose() {
        _lifetime.Cancel();
        ClearTubeSmokeVfx();
    }
    void SetWorkState(bool workState, int32_t tubeCount) {
        if (!_lifetime.IsRunning()) return;
        // Old plumes go first even when the factory is already working, so a repeated call
        // replaces them instead of adding a second set.
        ClearTubeSmokeVfx();
        if (!workState) return;
        const CancellationToken token = _createTubeSmoke.Restart({_token});
        // The list gets its full size before the first request, because HoldVfx is given a
        // reference to a slot and a later resize could move the slots. The smaller number wins: a
        // count of 3 with two transforms makes two plumes.
        _tubeSmokeHolderList.resize(std::min(size_t(tubeCount), TubeSmokeTrList.size()));
        for (size_t i = 0; i < _tubeSmokeHolderList.size(); ++i)
            HoldVfx(VfxOn(TubeSmokeVfxDesc, TubeSmokeTrList[i], *this), token, _tubeSmokeHolderList[i]);
    }
    void MakePistonHitVfx(int32_t index) {
        const Handle<Transform> piston = EntryOf(PistonHitTrList, index);
        // A hit needs a transform to stand on, so an index that yields none makes no effect.
        if (_lifetime.IsRunning() && piston) MakeVfx(VfxOn(PistonHitVfxDesk, piston, *this), _token);
    }
    void MakeAirGateSmokeVfx() {
        if (_lifetime.IsRunning()) MakeVfx(FlyGateSmokeVfxDesc, _token);
    }

private:
    void ClearTubeSmokeVfx() {
        // Pending requests are cancelled before the list is emptied, since they were given slots
        // in it. The exchange leaves the member empty while the old holders are cleared.
        _createTubeSmoke.Cancel();
        for (Ref<VfxHolder>& smoke : std::exchange(_tubeSmokeHolderList, {})) ClearVfx(smoke);
    }

    RunSlot _lifetime, _createTubeSmoke;
    CancellationToken _token;
    std::vector<Ref<VfxHolder>> _tubeSmokeHolderList;

    BOOST_DESCRIBE_CLASS(FactoryVfxViewController, (Component),
                         (TubeSmokeVfxDesc, FlyGateSmokeVfxDesc, PistonHitVfxDesk, TubeSmokeTrList, PistonHitTrList),
                         (), ())
};

// Requests the companion that carries the smoke, unless one is already held. The request is tied
// to the lifetime token, so a release also ends the wait for it.
void FactoryViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
    if (ObjectOf(_vfxVcHolder)) return;
    VfxInstantiateProperties companion = KeptVfx("FactoryVfxVc_Base", &GetTransform(), *this);
    companion.VfxUser = {}; // It must give its own smoke back before it goes.
    HoldVfx(companion, LifetimeToken(), _vfxVcHolder, Owned(this, [this](Handle<SceneObject> made) {
                auto* smoke = made->GetComponent<FactoryVfxViewController>();
                if (!smoke) return;
                // Init has to come before SetWorkState, which ignores its call until the run is
                // open.
                smoke->Init();
                smoke->SetWorkState(_works, UseSmokeTubeCount);
            }));
}

void FactoryViewController::OnReleaseImpl() {
    EffectsControllerBase::OnReleaseImpl();
    _fillStateHelper.Dispose(RendererLampMesh);
    _works = false;
    // Dispose reaches the companion through the holder, so it must run before ClearVfx gives that
    // holder up. The work flag is already false here, so a reused view starts without smoke until
    // it hears of work again.
    if (auto* smoke = PartOf<FactoryVfxViewController>(_vfxVcHolder)) smoke->Dispose();
    ClearVfx(_vfxVcHolder);
}

// The flag is stored whether or not the companion is there. If it is missing, the animator and the
// bone still change now and the smoke follows from the callback in AfterInstantiateImpl.
void FactoryViewController::SetFactoryWorkState(bool works) {
    _works = works;
    PlayState(FactoryAnimatorVC, works ? FACTORY_WORK : FACTORY_STOP);
    // A scale of 0 on every axis makes whatever hangs on this bone vanish while the factory stands
    // still.
    SetScale(CoverGeneratorBone, Uniform(works ? 1 : 0));
    if (auto* smoke = PartOf<FactoryVfxViewController>(_vfxVcHolder)) smoke->SetWorkState(works, UseSmokeTubeCount);
}

void FactoryViewController::SetFactoryFillState(FactoryFillStateType state) {
    if (IsLive()) _fillStateHelper.SetFactoryFillState(RendererLampMesh, state);
}

// An enum can hold a number that has no name, such as 2 from a cast. That throws here instead of
// being taken for an air unit.
static bool IsGround(FactoryViewController::UnitType unitType) {
    using enum FactoryViewController::UnitType;
    if (unitType != Ground && unitType != Air) throw ArgumentError("unitType", "A factory has no such gate");
    return unitType == Ground;
}

Transform* FactoryViewController::GetUnitTransform(UnitType unitType) const {
    return (IsGround(unitType) ? GroundUnitTr : AirUnitTr).Get();
}

// The unit type is kept because the closing call takes none. A ground unit plays state 1 and later
// 2, an air unit 3 and later 4; a close without any open before it uses the ground gate.
void FactoryViewController::StartOpenGateAnimation(UnitType unitType) {
    _currentUnitType = unitType;
    PlayState(DoorAnimatorVC, IsGround(unitType) ? GateIndexAnimation_GroundOpen : GateIndexAnimation_AirOpen);
}

void FactoryViewController::StartCloseGateAnimation() {
    PlayState(DoorAnimatorVC,
              IsGround(_currentUnitType) ? GateIndexAnimation_GroundClose : GateIndexAnimation_AirClose);
}

// The signal names the factory by its address, so nothing is fired if the parent object isn't a
// factory builder, has no address, or there is no signal bus.
void FactoryViewController::Announce(FactoryAnimationEventType event) {
    const auto* factory = As<FactoryBuilderMapObject>(ParentObject());
    const auto address = factory ? factory->FactoryAddress() : std::nullopt;
    if (address && _signalBus) _signalBus->Fire(Factory_OnFactoryGateAnimationEventSignal{*address, event});
}

// The clip may send its hits before the companion has loaded or for a factory that shows none;
// both cases are ignored.
void FactoryViewController::OnPistonHit(int32_t index) {
    if (auto* smoke = PartOf<FactoryVfxViewController>(_vfxVcHolder); smoke && UsePistonHit)
        smoke->MakePistonHitVfx(index);
}

void FactoryViewController::OnAirGateAnimationStart_fromAnimation() {
    if (auto* smoke = PartOf<FactoryVfxViewController>(_vfxVcHolder); smoke && UseFlyGateSmoke)
        smoke->MakeAirGateSmokeVfx();
}

// Passes the work news to SetWorkStateImpl, which does nothing here, so a laboratory without
// moving parts can use this class as it is.
class UnitsLabViewControllerBase : public EffectsControllerBase,
                                   public IFactoryPartWithWorkState,
                                   public ISelectableGameObject {
public:
    void SetFactoryWorkState(bool works) override { SetWorkStateImpl(works); }
    bool OnHit() override { return true; }

protected:
    virtual void SetWorkStateImpl(bool isWork) {}

    BOOST_DESCRIBE_CLASS(UnitsLabViewControllerBase, (EffectsControllerBase), (), (), ())
};

// The laboratory beside a factory has one turning light for its rest and another for its work.
class UnitsLabViewControllerWithRings : public UnitsLabViewControllerBase {
public:
    // Speeds are in degrees per second: a turn takes 7.2 seconds at rest and 0.4 seconds at work.
    // IDLE_DELAY is in seconds.
    static constexpr float IDLE_DELAY = 12, IDLE_ROTATION_SPEED = 50, WORK_ROTATION_SPEED = 900;
    static constexpr int32_t IdleStateAnimationIndex = 0, WorkIdleStateAnimationIndex = 1,
                             WorkSpecialStateAnimationIndex = 2;

    Switcher AnimatorVC;
    Vector2 WaitToSpecialWorkAnimationRange;
    Handle<SceneObject> IdleCapLightObj, WorkCapLightObj;
    VfxInstantiateProperties DatacenterWorkVfx;
    std::vector<Handle<Renderer>> CapLightRend;

    // OnDisable has cancelled the run of special clips, so a working laboratory has to start it
    // anew. One at rest clears its tint and picks its light, without which OnFrame has nothing to
    // turn.
    void OnEnable() override {
        if (_isWorkState) return StartWork();
        TintLights({});
        ShowLight();
    }
    void OnDisable() override { _next.Cancel(); }
    void OnReleaseImpl() override {
        UnitsLabViewControllerBase::OnReleaseImpl();
        // A reused laboratory must come back at rest, because OnEnable reads this flag.
        _isWorkState = false;
    }
    void OnFrame() override {
        static const int32_t capLightAlpha = Animator::Id("capLightAlpha");
        static constexpr Color dim{0, 0.5f, 1, 1}, bright{0.5f, 0.75f, 1, 1};
        if (!_light) return;
        // The remainder keeps the angle below a full turn: 350 degrees plus 0.1 seconds at 900
        // gives 440, which becomes 80.
        _angle = std::fmod(_angle + Time::Delta() * (_isWorkState ? WORK_ROTATION_SPEED : IDLE_ROTATION_SPEED), 360.0f);
        _light->GetTransform().SetLocalRotation(AngleAxis(_angle, {0, 0, 1}));
        const float alpha = AnimatorVC ? AnimatorVC->ChangeStateAnimator->Float(capLightAlpha) : 0;
        // The animator's parameter drives the tint in two halves that meet at dim, so there is no
        // jump at 0.5. An alpha of 0.25 lies halfway from the default colour to dim, and 0.75
        // gives {0.25, 0.625, 1, 1}, halfway from dim to bright.
        TintLights(alpha <= 0.5f ? Lerp(Color(), dim, 2 * alpha) : Lerp(dim, bright, 2 * alpha - 1));
    }

private:
    void SetWorkStateImpl(bool isWork) override {
        _isWorkState = isWork;
        // Both branches restart the same slot. Stopping ends the special clips at once but keeps
        // the work pose for 12 seconds, and work that resumes within that time withdraws the
        // pending return to rest. The lights don't wait and change right away.
        if (isWork)
            StartWork();
        else
            After(IDLE_DELAY, _next.Restart({DestroyToken()}),
                  Owned(this, [this] { PlayState(AnimatorVC, IdleStateAnimationIndex); }));
        ShowLight();
    }
    void StartWork() {
        PlayState(AnimatorVC, WorkIdleStateAnimationIndex);
        const CancellationToken token = _next.Restart({DestroyToken()});
        // The effect gets the same token as the loop, so one cancel of the slot reaches both.
        NowAndThen(WaitToSpecialWorkAnimationRange, token, Owned(this, [this, token] {
                       MakeVfx(DatacenterWorkVfx, token);
                       PlayState(AnimatorVC, WorkSpecialStateAnimationIndex);
                       return 0.0f;
                   }));
    }
    void ShowLight() {
        // Both lights are required, because switching just one could leave two lit or none.
        if (!IdleCapLightObj || !WorkCapLightObj) return;
        IdleCapLightObj->SetActive(!_isWorkState);
        WorkCapLightObj->SetActive(_isWorkState);
        _light = _isWorkState ? WorkCapLightObj : IdleCapLightObj;
    }
    void TintLights(const Color& tint) {
        orvanta::EnableRenderers(CapLightRend, true);
        for (const Handle<Renderer>& light : CapLightRend) SetTint(light, tint);
    }

    bool _isWorkState = false;
    Handle<SceneObject> _light;
    // Shared by both lights, so the one switched on carries on from the angle of the other.
    float _angle = 0;
    RunSlot _next; // the special clips of its work, or the return to its rest

    BOOST_DESCRIBE_CLASS(UnitsLabViewControllerWithRings, (UnitsLabViewControllerBase),
                         (AnimatorVC, WaitToSpecialWorkAnimationRange, IdleCapLightObj, WorkCapLightObj,
                          DatacenterWorkVfx, CapLightRend),
                         (), ())
};

static const AllRegistered<FactoryViewController, SpacePortViewController, FactoryVfxViewController,
                           UnitsLabViewControllerBase, UnitsLabViewControllerWithRings>
    registered;

} // namespace orvanta
