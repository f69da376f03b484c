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

Incubator::~IncubatorViewController() = default;

void Incubator::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
    _incubatorGroupCount = -1;
    _partsLoaded = false;
}

void Incubator::OnReleaseImpl() {
    ClearObjects();
    EffectsControllerBase::OnReleaseImpl();
}

void Incubator::SyncIncubatorGroupPartsToLvl() {
    const int32_t groups = ParentLogicObj() ? std::min(ParentLogicObj()->GetLevel(), MAX_GROUP_INDEX) : 0;
    if (std::exchange(_incubatorGroupCount, groups) == groups) return;
    ClearObjects();
    LoadIncubatorGroupParts(_loadParts.Restart({LifetimeToken(), DestroyToken()})).Forget();
}

Task<Handle<SceneObject>> Incubator::Place(std::string path, Handle<Transform> locator, CancellationToken token) {
    if (!locator) co_return nullptr;
    const auto part = co_await ZergBaseCommonFactory::CreateGameObjectOnZergBaseAsync(path, locator->Position(),
                                                                                      locator->Rotation(), token);
    if (!part || !part->Obj()) co_return nullptr;
    token.IsCancelled() ? part->Clear() : _objects.push_back(part);
    co_return part->Obj();
}

Task<> Incubator::LoadIncubatorGroupParts(CancellationToken token) {
    for (int32_t k = 1; k <= _incubatorGroupCount; ++k) {
        const Handle<Transform> group = GetTransform().FindBelow(Format("GroupTr_{0}", k));
        if (!group) continue;
        co_await Place("ZergBase/Incubator/Bath", group->FindBelow("LocatorBathTr"), token);
        for (int32_t j = 1; j <= CONTAINER_IN_GROUP_COUNT && !token.IsCancelled(); ++j) {
            const Handle<SceneObject> container = co_await Place(
                "ZergBase/Incubator/Container", group->FindBelow(Format("LocatorContainerTr_{0}", j)), token);
            if (token.IsCancelled() || !container) continue;
            if (Transform* liquid = container->GetTransform().FindBelow("container_liquid"))
                _containersLiquidTransforms.emplace_back(liquid);
        }
        if (token.IsCancelled()) co_return;
    }
    _partsLoaded = true;
    SyncFillLevel();
}

void Incubator::SyncFillLevel() {
    if (!_partsLoaded) return;
    const int32_t limit = IncubatorMapObject::GetLarvaLimit();
    float left = (limit < 1 ? 1 : float(std::min(limit, IncubatorMapObject::UserLarva())) / float(limit)) *
                 float(_containersLiquidTransforms.size());
    for (const Handle<Transform>& liquid : _containersLiquidTransforms) {
        if (liquid) liquid->SetLocalPosition({0, Maths::Lerp(MIN_CONTAINER_LIQUID_HEIGHT, 0, left), 0});
        left -= 1;
    }
}

void Incubator::ClearObjects() {
    _partsLoaded = false;
    _loadParts.Cancel();
    _containersLiquidTransforms.clear();
    for (const auto& part : std::exchange(_objects, {})) part->Clear();
}

// ---- The insector

InsectorShipViewController::~InsectorShipViewController() = default;

void InsectorShipViewController::SetupInsectorForBase(InsectorBaseType in_baseType) {
    constexpr int32_t GUN_IDLE_ANIMATION_INDEX = 1, INSECTOR_BASE_ANIMATION_INDEX = 1,
                      INSECTOR_ZERG_BASE_ANIMATION_INDEX = 2, INSECTOR_ROOT_STOP_ANIMATION_INDEX = 0,
                      INSECTOR_ROOT_FLY_ANIMATION_INDEX = 1;
    m_currentBaseType = in_baseType;
    if (!InsectorShipAnimContr || !GunAnimContr || in_baseType == InsectorBaseType::None) return;
    const bool rests = in_baseType == InsectorBaseType::ZergBase;
    PlayState(InsectorRootAnimContr, rests ? INSECTOR_ROOT_STOP_ANIMATION_INDEX : INSECTOR_ROOT_FLY_ANIMATION_INDEX);
    PlayState(InsectorShipAnimContr, rests ? INSECTOR_ZERG_BASE_ANIMATION_INDEX : INSECTOR_BASE_ANIMATION_INDEX);
    PlayState(GunAnimContr, GUN_IDLE_ANIMATION_INDEX);
}

struct WeldingHead {
    std::vector<Handle<ParticleSystem>> WeldingPsList;
    Handle<LineRenderer> RayLR;
    Handle<Transform> WeldingTargetTr;

    void SetWeldingState(bool isOn) const {
        for (const Handle<ParticleSystem>& sparks : WeldingPsList) ParticleHelper::EnableEmission(sparks.Get(), isOn);
        if (!RayLR) return;
        RayLR->SetEnabled(isOn);
        if (isOn && WeldingTargetTr && RayLR->PointCount() > 0)
            RayLR->SetPoint(RayLR->PointCount() - 1, {Length(WeldingTargetTr->LocalPosition()), 0, 0});
    }

    BOOST_DESCRIBE_CLASS(WeldingHead, (), (WeldingPsList, RayLR, WeldingTargetTr), (), ())
};

class BrokenInsectorShipyardVC : public Component { // A head welds while the curve is below 1.
public:
    AnimationCurve WeldingWorkCurve;
    WeldingHead WeldingHead_A, WeldingHead_B;

    void OnCreate() override { OnDisable(); }

    void OnDisable() override {
        _weldA.Cancel();
        _weldB.Cancel();
        WeldingHead_A.SetWeldingState(false);
        WeldingHead_B.SetWeldingState(false);
    }

    void StartWeldingAnimation_A_fromAnimation() { Weld(&WeldingHead_A, _weldA.Restart({DestroyToken()})).Forget(); }
    void StartWeldingAnimation_B_fromAnimation() { Weld(&WeldingHead_B, _weldB.Restart({DestroyToken()})).Forget(); }

private:
    Task<> Weld(const WeldingHead* head, CancellationToken token) {
        const float length = LengthOf(WeldingWorkCurve);
        co_await Ramp(length, token,
                      [&](float share) { head->SetWeldingState(WeldingWorkCurve.Evaluate(share * length) < 1); });
        head->SetWeldingState(false);
    }

    RunSlot _weldA, _weldB;

    BOOST_DESCRIBE_CLASS(BrokenInsectorShipyardVC, (Component),
                         (WeldingWorkCurve, WeldingHead_A, WeldingHead_B, StartWeldingAnimation_A_fromAnimation,
                          StartWeldingAnimation_B_fromAnimation),
                         (), ())
};

// ---- What else stands on the base

class ZergTripleContainerVC : public EffectsControllerBase { // A monster stirs in it until its mission is won.
public:
    struct ContainerDesc {
        Handle<AnimatorViewController_OV_Wex> AnimatorVC;
        Handle<SceneObject> WithMonsterObj, WithoutMonsterObj;
        int32_t MissionCode = 29102;

        BOOST_DESCRIBE_CLASS(ContainerDesc, (), (AnimatorVC, WithMonsterObj, WithoutMonsterObj, MissionCode), (), ())
    };

    std::vector<ContainerDesc> ContainerDescList;
    Vector2 WaitToSpecialIdleAnimationRange{5, 10};

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
        _monsters.clear();
        for (const ContainerDesc& container : ContainerDescList) {
            const bool isWon = StaticDependenciesHolder::LibModel->GetFromOurWorldNoDry(
                                   "pve", std::to_string(container.MissionCode), "victory") >= 1;
            Switch(container.WithMonsterObj, !isWon);
            Switch(container.WithoutMonsterObj, isWon);
            if (!isWon) _monsters.push_back(container.AnimatorVC);
        }
        OnEnable();
    }

    void OnEnable() override {
        const CancellationToken token = _idles.Restart({DestroyToken()});
        for (const auto& monster : _monsters) Stir(monster, token).Forget();
    }

    void OnDisable() override { _idles.Cancel(); }

private:
    Task<> Stir(Handle<AnimatorViewController_OV_Wex> monster, CancellationToken token) {
        for (; monster; co_await Frame::Next(token)) {
            co_await WaitSeconds(Vector2ExtensionMethods::GetRandomInRange(WaitToSpecialIdleAnimationRange), token);
            PlayState(monster, 0);
            if (monster) PlaySoundAt("zerg_container", monster->GetTransform().Position());
        }
    }

    std::vector<Handle<AnimatorViewController_OV_Wex>> _monsters;
    RunSlot _idles;

    BOOST_DESCRIBE_CLASS(ZergTripleContainerVC, (EffectsControllerBase),
                         (ContainerDescList, WaitToSpecialIdleAnimationRange), (), ())
};

class UpgradeObjectViewController : public UpgradeObjectViewControllerBase {
public:
    static constexpr int32_t UpgradeAnimIndex = 0, CompliteAnimIndex = 1;

    Handle<AnimatorViewController_OV_Wex> AnimVC;
    Handle<ParticleSystem> SmokePS;

    void OnCreate() override {
        ParticleHelper::EnableEmission(SmokePS.Get(), false);
        if (Animator* animator = AnimVC ? AnimVC->GetComponent<Animator>() : nullptr) animator->Evaluate(0.1f);
    }

    void SetUpgradeState(UpgradeStateEnum state, bool withAnimation) override {
        PlayState(AnimVC, state == UpgradeStateEnum::NONE ? CompliteAnimIndex : UpgradeAnimIndex, !withAnimation);
    }

    void MakeSmoke_fromAnimator() {
        if (SmokePS && !SmokePS->Emission().Bursts.empty())
            SmokePS->Emit(Maths::ToInt(SmokePS->Emission().Bursts[0].Count.ConstantMax));
    }

    BOOST_DESCRIBE_CLASS(UpgradeObjectViewController, (UpgradeObjectViewControllerBase),
                         (AnimVC, SmokePS, MakeSmoke_fromAnimator), (), ())
};

UnitOnZigguratSparkVfxVC::~UnitOnZigguratSparkVfxVC() = default;

void UnitOnZigguratSparkVfxVC::SetupRendererToParticles(Renderer* body) {
    const bool isSkinned = dynamic_cast<SkinnedMeshRenderer*>(body);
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
        _struckRight = false;
        _lastAttackType = AttackType::Default;
        if (UseRotationForZergCompainLand) GetTransform().SetLocalRotation(AngleAxis(-45, {0, 1, 0}));
    }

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
        _loading.Cancel();
        ClearVfx(_slimeVfxHolder);
    }

private:
    void OnStateChangeImpl(AppState state) override {
        using enum AppState;
        Release();
        const BattleMapView* battle = StaticDependenciesHolder::AppViews->BattleMapView();
        const bool showsMap = state == Builder || state == Battle || state == Replay || state == Visit;
        if (!showsMap || !battle || battle->MissionCode() != ZERG_SLIME_MISSION_CODE) return;
        const VfxInstantiateProperties slime{
            .Name = ZERG_SLIME_PATH, .Type = ObjectPrefabType::Unknown, .UseAutoDisable = false, .ForceDelete = true};
        slime
            .CreateVFXHolderAsync(_loading.Restart({DestroyToken()}),
                                  [this](Ref<VfxHolder> made) { _slimeVfxHolder = made; })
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
