/*
 * Brings the zerg base and its campaign to life: the incubator that fills with larvae, the
 * insector, its shipyard, the monster containers, the scaffold, the queen and the slimed terrain.
 * Long-running work hangs on RunSlot members: Restart begins a run bound to the given tokens, and
 * Cancel ends it when the view is disabled, released or cleared. The incubator is the most
 * involved, as a change of level clears its parts, loads new ones in turn and sets the liquid
 * last.
 */
#include "visuals/zerg/ZergBaseViews.h"

#include "app/root/AppViews.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "core/scene/ParticleHelper.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Lines.h"
#include "model/world/LibModel.h"
#include "views/battle/BattleMapView.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/land/TerrainViewController.h"
#include "visuals/zerg/ZergQueenVC_Base.h"

namespace orvanta {

// ---- The incubator

using Incubator = IncubatorViewController;

IncubatorViewController::~IncubatorViewController() = default;

void IncubatorViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
    // -1 stands for "not synced yet". Release does not reset the count, so without this a reused
    // view of the same level would skip its loading.
    _incubatorGroupCount = -1;
    _partsLoadState = PartsLoadState::Empty;
}

void IncubatorViewController::OnReleaseImpl() {
    ClearObjects();
    EffectsControllerBase::OnReleaseImpl();
}

void IncubatorViewController::SyncIncubatorGroupPartsToLvl() {
    // Level 7 gives 5 groups because of the cap, and without a logic object there are none.
    const int32_t groups = ParentLogicObj() ? std::min(ParentLogicObj()->GetLevel(), MAX_GROUP_INDEX) : 0;
    // Stores the new count and compares the old one in a single step, so an unchanged count does
    // not reload the parts.
    if (std::exchange(_incubatorGroupCount, groups) == groups) return;
    // Must come before Restart, because ClearObjects cancels the slot and would end the new load
    // as well.
    ClearObjects();
    LoadIncubatorGroupParts(_loadPartsCts.Restart({LifetimeToken(), DestroyToken()})).Forget();
}

// Gives null for a missing locator or a failed load. A part that arrives after a cancel is cleared
// at once and not kept, yet its object is still returned, so callers must test the token before
// they use it.
Task<Handle<SceneObject>> IncubatorViewController::Place(std::string_view path, Handle<Transform> locator,
                                                         CancellationToken token) {
    if (!locator) co_return nullptr;
    const auto part = co_await ZergBaseCommonFactory::CreateGameObjectOnZergBaseAsync(
        std::string(path), locator->Position(), locator->Rotation(), token);
    if (!part || !part->Obj()) co_return nullptr;
    if (token.IsCancelled())
        part->Clear();
    else
        _objects.push_back(part);
    co_return part->Obj();
}

// Loads one part after another, so the order of groups and containers becomes the order in which
// they fill. A missing group or locator is skipped, and a cancel ends the load without marking it
// as done.
Task<> IncubatorViewController::LoadIncubatorGroupParts(CancellationToken token) {
    for (int32_t k = 1; k <= _incubatorGroupCount; ++k) {
        const Handle<Transform> group = GetTransform().FindBelow(Format("GroupTr_{0}", k));
        if (!group) continue;
        co_await Place(BATH_PATH_NAME, group->FindBelow("LocatorBathTr"), token);
        for (int32_t j = 1; j <= CONTAINER_IN_GROUP_COUNT && !token.IsCancelled(); ++j) {
            const Handle<SceneObject> container =
                co_await Place(CONTAINER_PATH_NAME, group->FindBelow(Format("LocatorContainerTr_{0}", j)), token);
            // The token counts even with a container in hand, as Place may just have cleared it.
            if (token.IsCancelled() || !container) continue;
            if (Transform* liquid = container->GetTransform().FindBelow(CONTAINER_LIQUID_TRANSFORM_NAME))
                _containersLiquidTransforms.emplace_back(liquid);
        }
        if (token.IsCancelled()) co_return;
    }
    // Set before the call below, since SyncFillLevel does nothing in any other state.
    _partsLoadState = PartsLoadState::Loaded;
    SyncFillLevel();
}

void IncubatorViewController::SyncFillLevel() {
    // A call during a load can be dropped, because the load ends with a call of its own that reads
    // the current numbers.
    if (_partsLoadState != PartsLoadState::Loaded) return;
    const int32_t limit = IncubatorMapObject::GetLarvaLimit();
    // Turns the filled share into a number of containers: 75 larvae of 90 with three containers
    // give 2.5, so two are full and the third stands at -0.39, half full. Larvae beyond the limit
    // are not counted, and a limit below 1 fills every container.
    float left = (limit < 1 ? 1 : float(std::min(limit, IncubatorMapObject::UserLarva())) / float(limit)) *
                 float(_containersLiquidTransforms.size());
    for (const Handle<Transform>& liquid : _containersLiquidTransforms) {
        if (liquid) liquid->SetLocalPosition(Lerp(CONTAINER_POS_MIN, CONTAINER_POS_MAX, Maths::Clamp01(left)));
        // Taken off for a vanished liquid too, so that those after it keep their levels. Once it
        // drops below zero, the clamp leaves the remaining containers empty.
        left -= 1;
    }
}

void IncubatorViewController::ClearObjects() {
    _partsLoadState = PartsLoadState::Empty;
    // Stops a load in progress, which would otherwise go on adding parts to the lists emptied
    // here.
    _loadPartsCts.Cancel();
    _containersLiquidTransforms.clear();
    // The list is emptied before its parts are cleared, so no part can be cleared a second time
    // through it.
    for (const auto& part : std::exchange(_objects, {})) part->Clear();
}

// ---- The insector

InsectorShipViewController::~InsectorShipViewController() = default;

void InsectorShipViewController::SetupInsectorForBase(InsectorBaseType in_baseType) {
    // Remembered for OnEnable, which plays the animations again without being told the base.
    m_currentBaseType = in_baseType;
    SetupInsector();
}

void InsectorShipViewController::SetupInsector() {
    // OnEnable can come before a base is chosen, and then there is nothing to play.
    if (!InsectorShipAnimContr || !GunAnimContr || m_currentBaseType == InsectorBaseType::None) return;
    const bool rests = m_currentBaseType == InsectorBaseType::ZergBase;
    PlayState(InsectorRootAnimContr, rests ? INSECTOR_ROOT_STOP_ANIMATION_INDEX : INSECTOR_ROOT_FLY_ANIMATION_INDEX);
    PlayState(InsectorShipAnimContr, rests ? INSECTOR_ZERG_BASE_ANIMATION_INDEX : INSECTOR_BASE_ANIMATION_INDEX);
    PlayState(GunAnimContr, GUN_IDLE_ANIMATION_INDEX);
}

class WeldingHead { // It welds while the curve is below 1.
public:
    std::vector<Handle<ParticleSystem>> WeldingPsList;
    Handle<LineRenderer> RayLR;
    Handle<Transform> WeldingTargetTr;

    // The running ramp refers back to this head, so it has to be cancelled before the head is
    // gone.
    ~WeldingHead() { _releaseAnimationCts.Cancel(); }

    // Keeps only the address of the curve, which must therefore outlive the head. It has to be
    // called before StartWeldAnimation, as WeldTask reads the curve through that pointer.
    void Init(const AnimationCurve& weldingWorkCurve) {
        _weldingWorkCurve = &weldingWorkCurve;
        SetWeldingState(false);
    }

    void StartWeldAnimation(CancellationToken lifetime) { WeldTask(_releaseAnimationCts.Restart({lifetime})).Forget(); }

    void StopWeldAnimation() {
        _releaseAnimationCts.Cancel();
        SetWeldingState(false);
    }

private:
    Task<> WeldTask(CancellationToken token) {
        const float length = LengthOf(*_weldingWorkCurve);
        // The share is scaled back to curve time: with a curve of length 4, a share of 0.25 reads
        // it at 1. A value of exactly 1 already counts as off.
        co_await Ramp(length, token,
                      [&](float share) { SetWeldingState(_weldingWorkCurve->Evaluate(share * length) < 1); });
        // The curve may end below 1, so sparks and ray are put out explicitly.
        SetWeldingState(false);
    }

    void SetWeldingState(bool isOn) const {
        for (const Handle<ParticleSystem>& sparks : WeldingPsList) ParticleHelper::EnableEmission(sparks.Get(), isOn);
        if (!RayLR) return;
        RayLR->SetEnabled(isOn);
        // Only the last point moves. It lies along x at the length of the target's local position,
        // so a target at (3, 4, 0) gives (5, 0, 0). It is measured on each call, which lets the
        // ray follow a moving target.
        if (isOn && WeldingTargetTr && RayLR->PointCount() > 0)
            RayLR->SetPoint(RayLR->PointCount() - 1, {Length(WeldingTargetTr->LocalPosition()), 0, 0});
    }

    const AnimationCurve* _weldingWorkCurve = nullptr;
    RunSlot _releaseAnimationCts;

    BOOST_DESCRIBE_CLASS(WeldingHead, (), (WeldingPsList, RayLR, WeldingTargetTr), (), ())
};

// Two heads share one curve but are started separately by the animation. They point to
// WeldingWorkCurve, so the curve has to stay in place as long as they do.
class BrokenInsectorShipyardVC : public Component {
public:
    AnimationCurve WeldingWorkCurve;
    WeldingHead WeldingHead_A, WeldingHead_B;

    void OnCreate() override {
        WeldingHead_A.Init(WeldingWorkCurve);
        WeldingHead_B.Init(WeldingWorkCurve);
    }

    // The welds run on the destroy token, so without this they could go on while the component is
    // merely disabled.
    void OnDisable() override {
        WeldingHead_A.StopWeldAnimation();
        WeldingHead_B.StopWeldAnimation();
    }

    void StartWeldingAnimation_A_fromAnimation() { WeldingHead_A.StartWeldAnimation(DestroyToken()); }
    void StartWeldingAnimation_B_fromAnimation() { WeldingHead_B.StartWeldAnimation(DestroyToken()); }

    BOOST_DESCRIBE_CLASS(BrokenInsectorShipyardVC, (Component),
                         (WeldingWorkCurve, WeldingHead_A, WeldingHead_B, StartWeldingAnimation_A_fromAnimation,
                          StartWeldingAnimation_B_fromAnimation),
                         (), ())
};

// ---- What else stands on the base

class ZergTripleContainerVC : public EffectsControllerBase { // A monster stirs in it until its mission is won.
public:
    static constexpr int32_t SpecialIdleCloseAnimationIndex = 0;
    static constexpr std::string_view SpecialIdleRoarSoundName = "zerg_container";

    struct ContainerDesc {
        Handle<AnimatorViewController_OV_Wex> AnimatorVC;
        Handle<SceneObject> WithMonsterObj, WithoutMonsterObj;
        int32_t MissionCode = 29102;

        // More than a test: it also switches on the object that fits the result and switches off
        // the other, so each call can change what is seen.
        bool ValidateStateByMissionComplite() const { // true: the monster is still there
            const bool isWon = StaticDependenciesHolder::LibModel->GetFromOurWorldNoDry(
                                   "pve", std::to_string(MissionCode), "victory") >= 1;
            Switch(WithMonsterObj, !isWon);
            Switch(WithoutMonsterObj, isWon);
            return !isWon;
        }

        void PlaySpecialIdleAnimation() const {
            if (!AnimatorVC) return;
            PlayState(AnimatorVC, SpecialIdleCloseAnimationIndex);
            PlaySoundAt(SpecialIdleRoarSoundName, AnimatorVC->GetTransform().Position());
        }

        BOOST_DESCRIBE_CLASS(ContainerDesc, (), (AnimatorVC, WithMonsterObj, WithoutMonsterObj, MissionCode), (), ())
    };

    std::vector<ContainerDesc> ContainerDescList;
    Vector2 WaitToSpecialIdleAnimationRange{5, 10};

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
        // A reused view comes here again; without clearing, its containers would be listed twice
        // and those won since would stay.
        _contatinersWithSpecialAnimation.clear();
        for (const ContainerDesc& container : ContainerDescList)
            if (container.ValidateStateByMissionComplite()) _contatinersWithSpecialAnimation.push_back(container);
        StartSpecialIdleAnimationTask();
    }

    // Before the view is instantiated the list is empty and no loop starts; AfterInstantiateImpl
    // then makes up for it.
    void OnEnable() override { StartSpecialIdleAnimationTask(); }
    void OnDisable() override { StopStartSpecialIdleAnimationTask(); }

private:
    void StartSpecialIdleAnimationTask() {
        // Replaces the earlier run, so that being enabled and instantiated in turn does not leave
        // two loops on one container.
        const CancellationToken token = _cts.Restart({DestroyToken()});
        for (const ContainerDesc& container : _contatinersWithSpecialAnimation) Idle(container, token).Forget();
    }

    void StopStartSpecialIdleAnimationTask() { _cts.Cancel(); }

    // The container is taken by value, because the list it comes from may be rebuilt while this
    // coroutine waits.
    Task<> Idle(ContainerDesc container, CancellationToken token) {
        // The frame between rounds keeps the loop from spinning if the range gives 0. Each round
        // draws its own pause, from 5 to 10 seconds by default, so the containers do not roar in
        // step.
        for (;; co_await Frame::Next(token)) {
            co_await WaitSeconds(Vector2ExtensionMethods::GetRandomInRange(WaitToSpecialIdleAnimationRange), token);
            container.PlaySpecialIdleAnimation();
        }
    }

    std::vector<ContainerDesc> _contatinersWithSpecialAnimation;
    RunSlot _cts;

    BOOST_DESCRIBE_CLASS(ZergTripleContainerVC, (EffectsControllerBase),
                         (ContainerDescList, WaitToSpecialIdleAnimationRange), (), ())
};

class UpgradeObjectViewController : public UpgradeObjectViewControllerBase {
public:
    static constexpr int32_t UpgradeAnimIndex = 0, CompliteAnimIndex = 1;

    Handle<AnimatorViewController_OV_Wex> AnimVC;
    Handle<ParticleSystem> SmokePS;

    void OnCreate() override {
        // With emission off, smoke comes only from MakeSmoke_fromAnimator. The size of its puff is
        // read from the first burst of the particle system, and stays 0 if there is none.
        ParticleHelper::EnableEmission(SmokePS.Get(), false);
        if (SmokePS && !SmokePS->Emission().Bursts.empty())
            _smokePSBurstCount = Maths::ToInt(SmokePS->Emission().Bursts[0].Count.ConstantMax);
        if (Animator* animator = AnimVC ? AnimVC->GetComponent<Animator>() : nullptr) animator->Evaluate(0.1f);
    }

    void SetUpgradeState(UpgradeStateEnum state, bool withAnimation) override {
        // NONE plays the animation of a finished upgrade, and any other state the one of a running
        // upgrade.
        PlayState(AnimVC, state == UpgradeStateEnum::NONE ? CompliteAnimIndex : UpgradeAnimIndex, !withAnimation);
    }

    void MakeSmoke_fromAnimator() {
        if (SmokePS) SmokePS->Emit(_smokePSBurstCount);
    }

private:
    int32_t _smokePSBurstCount = 0;

    BOOST_DESCRIBE_CLASS(UpgradeObjectViewController, (UpgradeObjectViewControllerBase),
                         (AnimVC, SmokePS, MakeSmoke_fromAnimator), (), ())
};

UnitOnZigguratSparkVfxVC::~UnitOnZigguratSparkVfxVC() = default;

void UnitOnZigguratSparkVfxVC::SetupRendererToParticles(Renderer* body) {
    const bool isSkinned = dynamic_cast<SkinnedMeshRenderer*>(body);
    // A null body fails both casts as well, and the particle systems then keep the shape they had.
    if (!isSkinned && !dynamic_cast<MeshRenderer*>(body)) return;
    for (const Handle<ParticleSystem>& sparks : PsForRenderSetupList) {
        if (!sparks) continue;
        sparks->Shape().Type = isSkinned ? ShapeType::SkinnedMeshRenderer : ShapeType::MeshRenderer;
        sparks->Shape().Source = body;
    }
}

// ---- The campaign

class ZergQueenViewController : public ZergQueenVC_Base { // She strikes with each claw in turn.
public:
    static constexpr int32_t LEFT_ATTACK_INDEX_ANIMATION = 5, RIGHT_ATTACK_INDEX_ANIMATION = 6,
                             UnitSpawnAnimationIndex = 8, GasAtackAnimationIndex = 3;

    bool UseRotationForZergCompainLand = true;
    VfxInstantiateProperties GasFromAssVfxProp, GasAoeVfxProp;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        ZergQueenVC_Base::AfterInstantiateImpl(parentLogicObject);
        // A reused queen starts over, so her first plain strike is again the right one.
        _struckRight = false;
        _lastAttackType = AttackType::Default;
        if (UseRotationForZergCompainLand) GetTransform().SetLocalRotation(AngleAxis(-45, {0, 1, 0}));
    }

    // Asking for a plain attack flips the claw, so the answers run 6, 5, 6 and so on. Call it once
    // for each strike, or a claw is passed over. Spawning units and gas have an index of their own
    // and leave the turn as it is.
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        if (!IsAttack(state)) return ZergQueenVC_Base::GetAnimationIndexByState(state);
        if (_lastAttackType == AttackType::UnitSpawn) return UnitSpawnAnimationIndex;
        if (_lastAttackType == AttackType::PoisonSpawn) return GasAtackAnimationIndex;
        _struckRight = !_struckRight;
        return _struckRight ? RIGHT_ATTACK_INDEX_ANIMATION : LEFT_ATTACK_INDEX_ANIMATION;
    }

private:
    void MakePoisonAttackImpl(float radius, float lifetime) override {
        MakeVfxNow(GasFromAssVfxProp);
        MakeVfxNow(GasAoeVfxProp);
    }

    bool _struckRight = false;

    BOOST_DESCRIBE_CLASS(ZergQueenViewController, (ZergQueenVC_Base),
                         (UseRotationForZergCompainLand, GasFromAssVfxProp, GasAoeVfxProp), (), ())
};

class ZergDestroyedBaseTerrainVC : public TerrainViewController { // In one mission slime covers it.
public:
    static constexpr int32_t ZERG_SLIME_MISSION_CODE = 25103;
    static constexpr const char* ZERG_SLIME_PATH = "ZergCompaing/ZergSlimeForDestroyedBase";

    void Release() override {
        // Cancelled before the clearing, or slime still loading could arrive after it.
        _loading.Cancel();
        ClearVfx(_slimeVfxHolder);
    }

private:
    void OnStateChangeImpl(AppState state) override {
        using enum AppState;
        // The old slime goes whatever the new state is, so leaving the mission needs no case of
        // its own. A change between two states that show the map loads it afresh.
        Release();
        const BattleMapView* battle = StaticDependenciesHolder::AppViews->BattleMapView();
        const bool showsMap = state == Builder || state == Battle || state == Replay || state == Visit;
        if (!showsMap || !battle || battle->MissionCode() != ZERG_SLIME_MISSION_CODE) return;
        const VfxInstantiateProperties slime{
            .Name = ZERG_SLIME_PATH, .Type = ObjectPrefabType::Unknown, .UseAutoDisable = false, .ForceDelete = true};
        // The holder is stored when it arrives, so that Release can find it; until then _loading
        // is the only grip on it.
        slime
            .CreateVFXHolderAsync(_loading.Restart({DestroyToken()}),
                                  Owned(this, [this](Ref<VfxHolder> made) { _slimeVfxHolder = made; }))
            .Forget();
    }

    Ref<VfxHolder> _slimeVfxHolder;
    RunSlot _loading;

    BOOST_DESCRIBE_CLASS(ZergDestroyedBaseTerrainVC, (TerrainViewController), (), (), ())
};

static const AllRegistered<Incubator, InsectorShipViewController, BrokenInsectorShipyardVC, ZergTripleContainerVC,
                           UpgradeObjectViewControllerBase, ZergQueenVC_Base, UpgradeObjectViewController,
                           UnitOnZigguratSparkVfxVC, ZergQueenViewController, ZergDestroyedBaseTerrainVC>
    registered;

} // namespace orvanta
