// The player's ship with what surrounds it, and its skins.
#include "battle/objects/MapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Layers.h"
#include "render/managers/SceneRenderMgr.h"
#include "visuals/animation/VuzovaveAnimationController.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/campaign/GlobalMapEnvViewController.h"
#include "visuals/cannon/Lightning.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/ship/BlurScreenVuzovaveSkinEnv.h"

namespace orvanta {

// Holds at most one flight environment, hung on the root animation transform. Both setups get it
// through TakeEnvironment, and the switches do nothing while none is held, so they may be called
// before a load ends or on a skin without a prefab name.
class VuzovaveViewController : public VuzovaveAnimationController {
public:
    std::string FlightEnvironmentPrefabName;

    Task<> SetupShipBuilder(int32_t shipLevelIndex, CancellationToken cancellation) override {
        Camera* camera = StaticDependenciesHolder::GameCamera->MainCamera();
        co_await TakeEnvironment(camera, Layers::Index("Default"),
                                 {.shipLvlIndex = shipLevelIndex, .enableEngineC = true, .enableLens = true},
                                 cancellation);
        // Has to follow the await, since the switch acts only on an environment that is already
        // held.
        SetBuilderEffectActive(true);
    }

    Task<> SetupShipBlurScreen(bool longTrail, int32_t layer, int32_t shipLevelIndex, bool blurScreen,
                               CancellationToken cancellation) override {
        // The animation state is set ahead of the early returns, so a skin with an empty
        // FlightEnvironmentPrefabName still waits or resets as asked.
        if (blurScreen)
            SetVuzovaveToWaitState();
        else
            ResetAllStates();
        if (FlightEnvironmentPrefabName.empty()) co_return;
        const GlobalMapEnvViewController* space = SceneRenderMgr::instance().GetGlobalMapEnvViewController();
        if (!space || !space->SplashScreenCamera)
            co_return zoLog::Error(this, "SetupShipBlurScreen cameraTransform == null");
        co_await TakeEnvironment(space->SplashScreenCamera.Get(), layer,
                                 {.shipLvlIndex = shipLevelIndex,
                                  .envEnable = blurScreen,
                                  .longTrail = longTrail,
                                  .shortTrail = true,
                                  .particleTrail = blurScreen,
                                  .enableEngineC = true,
                                  .enableLens = true,
                                  .simulateParticleByUnscaledTime = blurScreen},
                                 cancellation);
        // The handle is tested again because the load may have been given up and left nothing
        // here.
        if (_vuzovaveSkinEnv && !blurScreen) _vuzovaveSkinEnv->StopLensBlinkAnimation();
    }

    void ReturnToPool(bool takenFromPool) override {
        // The member is emptied before the call, so a second return finds nothing to give back.
        // The flag is turned round on the way: takenFromPool false becomes destroy true.
        if (_vuzovaveSkinEnv)
            std::exchange(_vuzovaveSkinEnv, {})->ReturnToPool(FlightEnvironmentPrefabName, /*destroy=*/!takenFromPool);
    }

    void SetActiveToEngineMoveParts(bool active) override {
        if (_vuzovaveSkinEnv) _vuzovaveSkinEnv->SetActiveToEngineMoveParts(active);
    }

    void SetBuilderEffectActive(bool active) override {
        if (_vuzovaveSkinEnv) _vuzovaveSkinEnv->SetBuilderEffectActive(active);
    }

protected:
    // Describes an effect that is linked to the parent and shares its orientation. The user
    // decides its life: KeepEffect passes none and holds the effect itself, while the lightning
    // and its flashes pass the ship and get UseAutoDisable.
    static VfxInstantiateProperties EffectOn(std::string name, Transform& parent,
                                             SceneObject* user) { // One with a user ends by itself.
        return {.Name = std::move(name),
                .ParentTransform = &parent,
                .LinkToParent = true,
                .UseParentOrientation = true,
                .VfxUser = user,
                .UseAutoDisable = user != nullptr};
    }

    // Makes the effect unless the holder still has a live object, so it can be called on every
    // enable without doubling it. The callback keeps a reference to the holder, which must
    // therefore be a member of this object; DestroyToken ends the load when the object goes.
    void KeepEffect(std::string name, Ref<VfxHolder>& holder, RunSlot& loading) {
        if (holder && holder->ObjWptr) return;
        EffectOn(std::move(name), GetRootAnimationTransform(), nullptr)
            .CreateVFXHolderAsync(loading.Restart({DestroyToken()}), [&holder](Ref<VfxHolder> made) { holder = made; })
            .Forget();
    }

private:
    // Gives back the old environment, then loads the new one under a token that ends with the
    // caller's, with this object's or when a later call restarts _loading. The environment is
    // switched on only after it is stored. With no prefab name the old one is still given back,
    // and nothing replaces it.
    Task<> TakeEnvironment(Camera* camera, int32_t layer, BlurScreenVuzovaveSkinEnv::PartsDesc parts,
                           CancellationToken token) {
        ReturnToPool(/*takenFromPool=*/false);
        if (FlightEnvironmentPrefabName.empty()) co_return;
        const Handle made = co_await BlurScreenVuzovaveSkinEnv::GetFromPoolAndSetupEngineEffectAsync(
            camera ? &camera->GetTransform() : nullptr, FlightEnvironmentPrefabName, layer,
            &GetRootAnimationTransform(), parts, _loading.Restart({token, DestroyToken()}));
        // The effect was given up, and a later call may have set its own by now.
        if (!made) co_return;
        _vuzovaveSkinEnv = made;
        made->GetSceneObject().SetActive(true);
    }

    Handle<BlurScreenVuzovaveSkinEnv> _vuzovaveSkinEnv;
    RunSlot _loading;

    BOOST_DESCRIBE_CLASS(VuzovaveViewController, (VuzovaveAnimationController), (FlightEnvironmentPrefabName), (), ())
};

class VuzovaveDamagedViewController : public VuzovaveViewController { // It sparks now and then.
public:
    static constexpr float DELAY_PLAYBACK_FLASH_VFX_MIN = 1, DELAY_PLAYBACK_FLASH_VFX_MAX = 5;

    VfxSettings FlashVfxPropHolder;
    std::vector<Handle<Transform>> FlashTransforms;

    Task<> SetupShipBuilder(int32_t shipLevelIndex, CancellationToken cancellation) override {
        // Not awaited, so the caller gets its task back at once and does not wait for the
        // environment to load.
        VuzovaveViewController::SetupShipBuilder(shipLevelIndex, cancellation).Forget();
        // The sparks follow the life of the object and not the setup's cancellation. Restarting
        // the slot keeps a repeated setup from leaving two loops at work.
        PlaybackAnimationsTask(_playBackCts.Restart({LifetimeToken(), DestroyToken()})).Forget();
        return {};
    }

    void ReleasePlayBackCts() { _playBackCts.Cancel(); }

    void OnReleaseImpl() override {
        ReleasePlayBackCts();
        VuzovaveViewController::OnReleaseImpl();
    }

    bool OnHit() override {
        MapObject::PlaySelectSound("select_spaceship_broken");
        return true;
    }

private:
    Task<> PlaybackAnimationsTask(CancellationToken token) {
        // An empty list ends the task at once, and so no index is ever drawn from nothing.
        // Otherwise the loop runs until its token is cancelled, and waits 1 to 5 seconds before
        // each spark, the first included.
        while (!FlashTransforms.empty()) {
            co_await WaitSeconds(Random::Range(DELAY_PLAYBACK_FLASH_VFX_MIN, DELAY_PLAYBACK_FLASH_VFX_MAX), token);
            MakeVfx(FlashVfxPropHolder, FlashTransforms[Random::Range(0, int32_t(FlashTransforms.size()))],
                    &GetSceneObject(), token);
        }
    }

    RunSlot _playBackCts;

    BOOST_DESCRIBE_CLASS(VuzovaveDamagedViewController, (VuzovaveViewController), (FlashVfxPropHolder, FlashTransforms),
                         (), ())
};

class VuzovaveFreezeBombViewController : public VuzovaveViewController { // Lightning leaps about its generator.
public:
    Vector2 LightningAfterTime{0.5f, 1};
    std::vector<Handle<Transform>> LightningTransforms, LightningTargetTransforms;

    void OnEnable() override {
        CreateGeneratorLightVfx();
        // There is no parent token at this point, so the loop ends through its slot, on disable,
        // release or restart, or with the object.
        StartUpdateLightningIdleTask({}).Forget();
    }

    // Only the lightning stops here. The generator's light stays until OnReleaseImpl, and the next
    // OnEnable finds it through KeepEffect and makes no second one.
    void OnDisable() override { ClearUpdateLightningIdleTask(); }

    Task<> SetupShipBuilder(int32_t shipLevelIndex, CancellationToken cancellation) override {
        VuzovaveViewController::SetupShipBuilder(shipLevelIndex, cancellation).Forget();
        // Replaces the loop begun by OnEnable with one that also ends with the setup's
        // cancellation.
        StartUpdateLightningIdleTask(cancellation).Forget();
        return {};
    }

    void OnReleaseImpl() override {
        ClearUpdateLightningIdleTask();
        ClearGeneratorLightVfx();
        VuzovaveViewController::OnReleaseImpl();
    }

private:
    void CreateGeneratorLightVfx() {
        KeepEffect("VuzovaveFreezeBomb_GeneratorLightVfx", _generatorLightVfxHolder, _generatorLightCts);
    }

    // The load is cancelled before the holder is cleared; in the other order a load that finished
    // late could fill the holder again.
    void ClearGeneratorLightVfx() {
        _generatorLightCts.Cancel();
        ClearVfx(_generatorLightVfxHolder);
    }

    void ClearUpdateLightningIdleTask() { _lightningIdleTaskCts.Cancel(); }

    Task<> StartUpdateLightningIdleTask(CancellationToken parent) {
        const CancellationToken token = _lightningIdleTaskCts.Restart({parent, DestroyToken()});
        // Source and target are matched by index, so the shorter list sets the count: three
        // sources and two targets make two pairs, and the third source is left out. With no pairs
        // the loop does not start.
        const auto pairs = int32_t(std::min(LightningTransforms.size(), LightningTargetTransforms.size()));
        // The wait for a frame between rounds keeps the loop from spinning within one frame if
        // LightningAfterTime is set to zero.
        for (; pairs > 0; co_await Frame::Next(token)) {
            co_await WaitSeconds(Vector2ExtensionMethods::GetRandomInRange(LightningAfterTime), token);
            const int32_t index = Random::Range(0, pairs);
            const Handle<Transform> source = LightningTransforms[index], target = LightningTargetTransforms[index];
            // A missing end stops the lightning for good, not just for this round; it begins again
            // with the next OnEnable or SetupShipBuilder.
            if (!source || !target) break;
            MakeVfx(EffectOn("VuzovaveFreezeBomb_LightningVfx", *source, &GetSceneObject()), token,
                    [target](Handle<SceneObject> bolt) {
                        // The bolt arrives later than the check above, so the target is held by
                        // value and tested once more before its position is read.
                        if (auto* lightning = bolt->GetComponent<Lightning>(); lightning && target)
                            lightning->Setup(target->Position());
                    });
            CreateFlashVfx(token, *source);
            CreateFlashVfx(token, *target);
        }
    }

    void CreateFlashVfx(CancellationToken token, Transform& at) {
        MakeVfx(EffectOn("VuzovaveFreezeBomb_FlashVfx", at, &GetSceneObject()), token);
    }

    Ref<VfxHolder> _generatorLightVfxHolder;
    RunSlot _generatorLightCts, _lightningIdleTaskCts;

    BOOST_DESCRIBE_CLASS(VuzovaveFreezeBombViewController, (VuzovaveViewController),
                         (LightningAfterTime, LightningTransforms, LightningTargetTransforms), (), ())
};

class VuzovaveSensingMapViewController : public VuzovaveViewController {
public:
    // Runs on every enable, but KeepEffect leaves a live scanner alone. The effect is removed only
    // on release, since there is no OnDisable here.
    void OnEnable() override { CreateScannerVfx(); }

    void OnReleaseImpl() override {
        ClearScannerVfx();
        VuzovaveViewController::OnReleaseImpl();
    }

private:
    void CreateScannerVfx() { KeepEffect("SensingMap_ScannerVfx", _scannerVfxHolder, _scannerCts); }

    void ClearScannerVfx() {
        _scannerCts.Cancel();
        ClearVfx(_scannerVfxHolder);
    }

    Ref<VfxHolder> _scannerVfxHolder;
    RunSlot _scannerCts;

    BOOST_DESCRIBE_CLASS(VuzovaveSensingMapViewController, (VuzovaveViewController), (), (), ())
};

class VuzovaveViewControllerZergSkinBase : public VuzovaveViewController,
                                           public IBoostableVC { // It breathes, and has no engines.
public:
    VfxSettings ZergBoostVfxDesc, ZergShipGasLoaderVfxDesc, ZergShipGassSlashVfxDesc, ZergShipNoseBreathIdleVfxDesc,
        ZergShipSideBreathIdleVfxDesc;
    Handle<Transform> ZergBoostLinkTransform;

    void SetBoostState(bool boosted) override {
        // A repeated state returns early, so the boost effect is neither made twice nor cleared
        // twice. The new state is stored even if the effect then fails to appear.
        if (std::exchange(_boostState, boosted) == boosted) return;
        if (!boosted) return ClearBoost();
        Make(ZergBoostVfxDesc, SoonOrNever(_makeZergBoostVfxTask, LifetimeToken()),
             Owned(this, [this](Ref<VfxHolder> made) { _zergBoostVfxHolder = made; }))
            .Forget();
    }

    // Does not call the base method, so no flight environment is taken. The old effects go first,
    // and then both breaths load side by side under one token and thus one time limit. The
    // returned task ends when both are done.
    Task<> SetupShipBuilder(int32_t shipLevelIndex, CancellationToken cancellation) override {
        ClearZergShipVfx();
        const CancellationToken token = SoonOrNever(_makeZergShipVfxTask, cancellation);
        return WhenAll({MakeZergShipVfxTask(token, ZergShipNoseBreathIdleVfxDesc, &_noseBreathIdleGo),
                        MakeZergShipVfxTask(token, ZergShipSideBreathIdleVfxDesc, &_sideBreathIdleGo)});
    }

    // Replaces the base behaviour whole: neither the wait state nor an environment is touched. One
    // gas effect is chosen by longTrail, and its load is not awaited.
    Task<> SetupShipBlurScreen(bool longTrail, int32_t layer, int32_t shipLevelIndex, bool blurScreen,
                               CancellationToken cancellation) override {
        ClearZergShipVfx();
        MakeZergShipVfxTask(SoonOrNever(_makeZergShipVfxTask, cancellation),
                            longTrail ? ZergShipGassSlashVfxDesc : ZergShipGasLoaderVfxDesc)
            .Forget();
        return {};
    }

    void SetActiveToEngineMoveParts(bool active) override {
        // Only a start of movement changes anything; on a stop the effects in place stay as they
        // are.
        if (!active) return;
        ClearZergShipVfx();
        MakeZergShipVfxTask(DestroyToken(), ZergShipGasLoaderVfxDesc).Forget();
    }

    void OnReleaseImpl() override {
        // Reset so that the first SetBoostState(true) after a release is not taken for a repeat
        // and ignored.
        _boostState = false;
        ClearBoost();
        ClearZergShipVfx();
        VuzovaveViewController::OnReleaseImpl();
    }

    bool OnHit() override {
        MapObject::PlaySelectSound("select_spaceship_royan");
        return true;
    }

    void PlayBreathIdle_fromAnimation() { Restart(_sideBreathIdleGo); }
    void PlayDroneLaunch_fromAnimation() { Restart(_noseBreathIdleGo); }

private:
    // Ends the source's earlier work and gives a token that is cancelled with the parent, with
    // this object or after the time limit, whichever comes first. The limit is in milliseconds and
    // CancelAfter is given seconds, hence the factor 0.001.
    CancellationToken SoonOrNever(CancellationSource& source, CancellationToken parent) {
        source.Cancel();
        source = CancellationSource::Create({parent, DestroyToken()});
        source.CancelAfter(VFX_TIMEOUT_IN_MS * 0.001f);
        return source.Token();
    }

    // The settings are taken by value because the coroutine goes on after the caller has returned.
    // Without settings or a ZergBoostLinkTransform it finishes with no effect and no callback.
    Task<> Make(VfxSettings effect, CancellationToken token, VfxHolderCallback onCreated) {
        if (effect && ZergBoostLinkTransform)
            co_await effect->CreateVfxWithHolderAsync(ZergBoostLinkTransform.Get(), token, onCreated).Quietly();
    }

    // Not a coroutine itself: the effect's reference is copied into Make before this returns, so
    // it need not live longer. The breath pointer is used later, in the callback, and must point
    // to a member.
    Task<> MakeZergShipVfxTask(CancellationToken token, const VfxSettings& effect,
                               Handle<SceneObject>* breath = nullptr) {
        return Make(effect, token, Owned(this, [this, breath](Ref<VfxHolder> made) {
                        _zergShipVfxHoldersList.push_back(made);
                        if (breath) *breath = made->ObjWptr;
                    }));
    }

    void ClearBoost() {
        _makeZergBoostVfxTask.Cancel();
        ClearVfx(_zergBoostVfxHolder);
    }

    void ClearZergShipVfx() {
        _makeZergShipVfxTask.Cancel();
        // The list is moved out first, so the member is already empty while the holders are
        // cleared. The breath handles point into these effects and are dropped with them, which
        // leaves the animation calls nothing old to restart.
        for (Ref<VfxHolder>& holder : std::exchange(_zergShipVfxHoldersList, {})) ClearVfx(holder);
        _noseBreathIdleGo = _sideBreathIdleGo = nullptr;
    }

    bool _boostState = false;
    Ref<VfxHolder> _zergBoostVfxHolder;
    std::vector<Ref<VfxHolder>> _zergShipVfxHoldersList;
    CancellationSource _makeZergBoostVfxTask, _makeZergShipVfxTask;
    Handle<SceneObject> _noseBreathIdleGo, _sideBreathIdleGo;

    BOOST_DESCRIBE_CLASS(VuzovaveViewControllerZergSkinBase, (VuzovaveViewController),
                         (ZergBoostVfxDesc, ZergShipGasLoaderVfxDesc, ZergShipGassSlashVfxDesc,
                          ZergShipNoseBreathIdleVfxDesc, ZergShipSideBreathIdleVfxDesc, ZergBoostLinkTransform,
                          PlayBreathIdle_fromAnimation, PlayDroneLaunch_fromAnimation),
                         (), ())
};

class VuzovaveNaviLevitationPartsVC : public Component { // Engines and petals float, each along a line of its own.
public:
    std::vector<Handle<Transform>> EngineTrList, PetalTrList;
    Vector2 EnginePeriodRange{1, 1}, EngineAmplitudeRange, PetalPeriodRange{1, 1}, PetalAmolitudeRange;

    void OnCreate() override {
        // The helpers are built once, from the places the parts have at this moment. Later changes
        // to the lists or ranges have no effect on them.
        Add(EngineTrList, EnginePeriodRange, EngineAmplitudeRange);
        Add(PetalTrList, PetalPeriodRange, PetalAmolitudeRange);
    }

    void OnFrame() override {
        for (LevitationPartHelper& helper : _helpers) helper.Update(Time::Delta());
    }

private:
    class LevitationPartHelper {
    public:
        // Each part gets its own random direction and starting phase, so the parts do not sway in
        // step. A period of zero or less gives speed 0 and avoids the division, and the part then
        // rests at its starting phase.
        LevitationPartHelper(Transform& part, float period, float amplitude)
            : _tr(&part)
            , _amplitude(amplitude)
            , _startLocalPos(part.LocalPosition())
            , _offsetDirection(Random::OnUnitSphere())
            , _speed(period > 0 ? 1 / period : 0)
            , _currentValue(Random::Unit()) {
            SetPosition(_currentValue);
        }

        // The phase counts whole swings: a period of 2 seconds gives speed 0.5, so half a second
        // adds 0.25, a quarter swing. The remainder by 1 keeps the phase small, and so the float
        // does not lose precision over a long session.
        void Update(float seconds) {
            _currentValue = std::fmod(_currentValue + seconds * _speed, 1.0f);
            SetPosition(_currentValue);
        }

    private:
        // Works from the stored start position and not the current one, so errors do not add up
        // and the part does not drift. Phase 0.25 lies a full amplitude along the direction, and
        // 0.75 as far the other way. The handle is tested as the part may be gone by now.
        void SetPosition(float phase) const {
            if (_tr)
                _tr->SetLocalPosition(_startLocalPos +
                                      _offsetDirection * (_amplitude * std::sin(2 * Maths::Pi * phase)));
        }

        Handle<Transform> _tr;
        float _amplitude;
        Vector3 _startLocalPos, _offsetDirection;
        float _speed, _currentValue;
    };

    void Add(const std::vector<Handle<Transform>>& parts, Vector2 periods, Vector2 amplitudes) {
        const auto draw = Vector2ExtensionMethods::GetRandomInRange;
        for (const Handle<Transform>& part : parts) {
            // Empty slots are skipped, so a helper is always built on a real part. Period and
            // amplitude are drawn anew for each one.
            if (!part) continue;
            const float period = draw(periods), amplitude = draw(amplitudes);
            _helpers.emplace_back(*part, period, amplitude);
        }
    }

    std::vector<LevitationPartHelper> _helpers;

    BOOST_DESCRIBE_CLASS(VuzovaveNaviLevitationPartsVC, (Component),
                         (EngineTrList, PetalTrList, EnginePeriodRange, EngineAmplitudeRange, PetalPeriodRange,
                          PetalAmolitudeRange),
                         (), ())
};

static const AllRegistered<VuzovaveViewController, VuzovaveDamagedViewController, VuzovaveFreezeBombViewController,
                           VuzovaveSensingMapViewController, VuzovaveViewControllerZergSkinBase,
                           VuzovaveNaviLevitationPartsVC>
    registered;

} // namespace orvanta
