/*
 * Shows a construction site over an object that is being built or upgraded, and swaps the model
 * under its cover. StartBuildingFromDeployingState asks the pool for a site, the deploying routine
 * plays its stages and brings in the new model, and the working routine then loops until the work
 * is over and clears the site. Loading is asynchronous, so a request can be overtaken by a newer
 * one or by RemoveBuildsite, which drops the request, both jobs and the site together. The last
 * methods rebuild site and model for the layout editor and the squad war map.
 */
#include "battle/objects/MapObject.h"

#include "battle/ai/BuildingStates.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/tasks/Job.h"
#include "engine/motion/Animation.h"
#include "render/pools/ObjectsPool.h"
#include "sync/records/SyncData.h"
#include "visuals/controllers/ModelParts.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {

using namespace objects;

constexpr const char* BuildsiteCode = "buildsite";

// Undoes what the owner did to the site: SetupBuildsite scales it and
// LinkBuilsiteTransformToObject may have made it a child of the model, with which it would
// otherwise move or vanish.
static void ReturnToPool(SceneObject& site) {
    site.GetTransform().SetParent(nullptr, /*keepWorld=*/true);
    site.GetTransform().SetLocalScale({1, 1, 1});
    ObjectsPool::instance().disable_obj(&site, BuildsiteCode, "1", ObjectPrefabType::MapObject, /*forceDelete=*/true);
}

// Who gets a site

bool MapObject::NeedBuildsite() const {
    if (IsZergBuilding() || !(RealStateIs<BuildingProcessState>() || SpecialIsBuildingOrUpgrade())) return false;
    using enum MapObjectType;
    return !IsSpaceportStorage() && !IsOneOf(GetObjectType(), Heroplace, MilitaryBase, Bomb, FactoryResearch) &&
           !IsOneOf(ClassId(), ClassIds::Factory, ClassIds::Aurora, ClassIds::UnitsLab, ClassIds::ZergUnitsLab,
                    ClassIds::FactoryResearchCenter, ClassIds::Ship, ClassIds::BrokenShip);
}

// Judges by the config alone and asks for no state, so it tells whether such an item can have a
// site, not whether it has one now. A missing list of classes counts as empty.
bool MapObject::NeedBuildsite(const Dictionary* config) {
    const int32_t classId = IntIn(config, "class_id");
    if (classId == 0 || IsZergBuilding(TextsIn(config, "classes").value_or(Names())) || IsItBomb(config)) return false;
    return !IsSpaceportStorageByClassId(classId) &&
           !IsOneOf(classId, ClassIds::AtlasHero, ClassIds::RaynorHero, ClassIds::VodedHero, ClassIds::PrometheusHero,
                    ClassIds::FactoryResearchCenter, ClassIds::MilitaryBase, ClassIds::Ship, ClassIds::BrokenShip);
}

// Answers in two ways: the object may be added to objectsList although the result is false. An
// obstacle in WorkingProcessState that needs no builder, for example, is listed and then turned
// down.
bool MapObject::ShouldStartBuilding(bool battleOrReplay, std::vector<Ref<MapObject>>* objectsList) {
    const MapObjectType type = GetObjectType();
    if (IsZergBuilding() || type == MapObjectType::Asteroid) return false;
    const bool isObstacle = type == MapObjectType::Obstacle;
    const bool isBuilt = ObjStateIs<BuildingProcessState>() || SpecialIsBuildingOrUpgrade();
    const bool isBuiltInBattle = battleOrReplay && RealStateIs<BuildingProcessState>();
    if (!isBuilt && !isBuiltInBattle && !(isObstacle && ObjStateIs<WorkingProcessState>())) return false;

    const bool needsBuilder = ItemInt("need_builder") != 0;
    if (!isObstacle && !needsBuilder) return false;
    if (IsOneOf(ClassId(), ClassIds::VideoObstacle, ClassIds::Factory, ClassIds::BrokenShip)) return false;
    if (objectsList) objectsList->push_back(this);

    if (!needsBuilder || type == MapObjectType::Bomb) return false;
    if (IsOneOf(ClassId(), ClassIds::MilitaryBase, ClassIds::Ship, ClassIds::FactoryResearchCenter)) return false;
    // An obstacle that is merely in WorkingProcessState arrives with both flags false and yields
    // false, even if it needs a builder.
    return isBuilt || (isBuiltInBattle && ClassId() != ClassIds::Squad);
}

bool MapObject::IsZergBuildingUpgrading() const {
    return RealStateIs<BuildingProcessState>();
}

// The upgrade is read from the state of the research centre, not from that of the factory itself.
bool MapObject::ThisIsFactoryUpgrading() const {
    const auto* factory = dynamic_cast<const FactoryBuilderMapObject*>(this);
    return factory && factory->ResearchCenter() && factory->ResearchCenter()->RealStateIs<BuildingProcessState>();
}

// The site comes and goes

void MapObject::StartBuildingFromDeployingState(bool in_isUpgradeBuilding) {
    const auto showAtOnce = [this] {
        SetupView(ObjStateIs<BuildingProcessState>() || ThisIsFactoryUpgrading(), /*preview=*/false).Forget();
    };
    const bool isNeeded = NeedBuildsite();
    RemoveBuildsite();
    if (!isNeeded) return showAtOnce();
    SetupBuildsite(Owned(this, [=, this] {
        // The callback also runs if the pool had no site to give. The model is then shown at once,
        // as if none were needed.
        if (!m_buildsiteObj) return showAtOnce();
        SetBuildsiteIsDeployngNow(true);
        OnBuildsiteStateChanged();
        m_buildSiteDeployingJob = Job::make(BuildsiteDeployngAnimationRoutine(in_isUpgradeBuilding));
    })).Forget();
}

void MapObject::StartBuildindFromWorkState() {
    if (!NeedBuildsite()) return RemoveBuildsite();
    SetBuildsiteIsDeployngNow(false);
    const auto work = [this] {
        if (!m_buildsiteObj) return;
        // Ends a loop that is still running, so that two of them do not play clips on the same
        // site.
        JobHelper::kill_job(m_buildSiteWorkingJob);
        m_buildSiteWorkingJob = Job::make(BuildsiteWorkAnimationRoutine());
    };
    // After deployment the site is already there and is used again; otherwise it is loaded first.
    if (m_buildsiteObj) return work();
    SetupBuildsite(Owned(this, work)).Forget();
}

Task<> MapObject::SetupBuildsite(Callback<void()> cb) {
    ReleaseCts(_buildsiteRequest);
    _buildsiteRequest = CancellationSource::Create({MapObjectToken});
    // Kept in a local, because _buildsiteRequest may belong to a newer request when the wait ends.
    const CancellationToken token = _buildsiteRequest.Token();
    const auto site = co_await ObjectsPool::instance()
                          .request_obj_instance_async(BuildsiteCode, "1", GetFixedPosition() + GetBSLocalOffset(), {},
                                                      ObjectPrefabType::MapObject, token)
                          .Quietly();
    // A site that arrives too late goes straight back to the pool and the callback is not run.
    // This branch uses nothing but locals, as the object may be gone by now.
    if (token.IsCancelled()) {
        if (site.Value) ReturnToPool(*site.Value);
        co_return;
    }
    // A site already in place is returned before its handle is overwritten, or it would be lost to
    // the pool.
    if (m_buildsiteObj) ReturnToPool(*m_buildsiteObj);
    m_buildsiteObj = site.Value;
    m_buildsiteScript = ComponentOf<BuildsiteProperties>(Buildsite());
    if (m_buildsiteObj) m_buildsiteObj->GetTransform().SetLocalScale(GetBSLocalScale());
    cb();
}

void MapObject::RemoveBuildsite() {
    // Set while the deploying routine brings in the new model, so that the site outlasts the
    // change.
    if (m_ignoreRemoveBuilsite) return;
    ReleaseCts(_buildsiteRequest);
    JobHelper::kill_job(std::exchange(m_buildSiteDeployingJob, nullptr));
    JobHelper::kill_job(std::exchange(m_buildSiteWorkingJob, nullptr));
    SetBuildsiteIsDeployngNow(false);
    // Has to come before m_buildsiteScript is cleared, as the dust is reached through it.
    HideDustEffect();
    m_buildsiteScript = {};
    if (SceneObject* site = std::exchange(m_buildsiteObj, {}).Get()) ReturnToPool(*site);
}

SceneObject* MapObject::Buildsite() const {
    return m_buildsiteObj.Get();
}

void MapObject::SetBuildsiteIsDeployngNow(bool value) {
    if (std::exchange(m_buildsiteIsDeployingNow, value) != value) OnBuildsiteStateChanged();
}

Vector3 MapObject::GetBSLocalScale() const {
    // Scales evenly by the width alone: an object as wide as DEFAULT_BS_SCALE_FACTOR gets 1, one
    // twice as wide gets 2.
    return Vector3{1, 1, 1} * (Width() / DEFAULT_BS_SCALE_FACTOR);
}

Vector3 MapObject::BuildsiteOffset() const {
    return GOPropertiesCommon() ? GOPropertiesCommon()->BuildsiteOffset() : Vector3();
}

// Its animations

bool MapObject::PlayOnBuildsite(const std::string& animation) {
    return !animation.empty() && m_buildsiteScript && m_buildsiteScript->AnimationItem &&
           m_buildsiteScript->AnimationItem->Play(animation);
}

bool MapObject::BuildsitePlays(const std::string& animation) const {
    return m_buildsiteScript && m_buildsiteScript->AnimationItem &&
           m_buildsiteScript->AnimationItem->IsPlaying(animation);
}

namespace {

// One clip of the site, with what happens to the model at the moment the clip starts.
struct DeployStage {
    enum class Deed { None, SinkOldModel, CreateNewModel };
    std::string Animation;
    Deed AtStart = Deed::None;
};

std::vector<DeployStage> StagesOf(const BuildsiteProperties* site, bool isUpgrade, bool changesModel) {
    using enum DeployStage::Deed;
    // Without a site there is a single stage with no clip, so that the new model is still created.
    if (!site) return {{"", changesModel ? CreateNewModel : None}};
    std::vector<DeployStage> stages{{site->FirstStageDeployAnimation}};
    if (isUpgrade) {
        stages.push_back({site->SecondStageDeployAnimation});
        if (!changesModel) return stages;
        // The old model sinks during the first waiting clip and the new one comes up during the
        // second, so the same clip is listed twice.
        stages.push_back({site->SecondStageWaitAnimation, SinkOldModel});
        stages.push_back({site->SecondStageWaitAnimation, CreateNewModel});
        return stages;
    }
    // A new building plays random work clips between the two deploy clips. With a count of 3 and a
    // change of model that makes 1 + 3 + 1 = 5 stages.
    for (int32_t i = 0; i < site->FirstStageWorkAnimationCountToPlay; ++i)
        stages.push_back({MapObject::SelectRandomAnimation(site->FirstStageWorkAnimations)});
    if (changesModel) stages.push_back({site->SecondStageDeployAnimation, CreateNewModel});
    return stages;
}

} // namespace

Routine MapObject::BuildsiteDeployngAnimationRoutine(bool in_isUpgradeBuilding) {
    for (const DeployStage& stage : StagesOf(m_buildsiteScript.Get(), in_isUpgradeBuilding, !IsHeroplace())) {
        if (stage.AtStart == DeployStage::Deed::SinkOldModel) LiftUndeground();
        if (stage.AtStart == DeployStage::Deed::CreateNewModel) {
            m_ignoreRemoveBuilsite = true; // A new view would clear the site away.
            InstantiateForBuilding().Forget();
            m_ignoreRemoveBuilsite = false;
        }
        if (stage.AtStart != DeployStage::Deed::None) ShowDustEffect();
        // What the stage does to the model is done even if its clip cannot be played; just the
        // waiting is skipped.
        if (!PlayOnBuildsite(stage.Animation)) continue;
        while (BuildsitePlays(stage.Animation)) co_yield Step();
    }
    HideDustEffect();
    // Finds the site in place and goes on with the working loop. If no site is needed any more, it
    // calls RemoveBuildsite, which kills this very job, so it has to stay the last step.
    StartBuildindFromWorkState();
}

Routine MapObject::BuildsiteWorkAnimationRoutine() {
    if (!m_buildsiteScript) {
        zoLog::Error(this, "BuildsiteWorkAnimationRoutine fail");
        co_return RemoveBuildsite();
    }
    // Copied before the first wait, as the script may be gone when the routine resumes.
    const Names animations = m_buildsiteScript->SecondStageWorkAnimations;
    const std::string beamsDown = m_buildsiteScript->MoveBeamsDownAnimation;
    // Read once at the start: an object that was under construction in battle then keeps its site
    // working until it is destroyed, whatever its state becomes.
    const bool isInBattle = IsBattleOrReplay() && RealStateIs<BuildingProcessState>();
    while (RealStateIs<BuildingProcessState>() || ThisIsFactoryUpgrading() || SpecialIsBuildingOrUpgrade() ||
           (isInBattle && !_isDestroyed)) {
        const std::string animation = SelectRandomAnimation(animations);
        PlayOnBuildsite(animation);
        // Yields at least once per round. If no clip can be played, the outer loop would otherwise
        // spin without giving the frame back.
        do co_yield Step();
        while (BuildsitePlays(animation));
    }
    PlayOnBuildsite(beamsDown);
    while (BuildsitePlays(beamsDown)) co_yield Step();
    RemoveBuildsite();
}

void MapObject::ShowDustEffect() {
    if (!m_buildsiteScript) return;
    // Both roots are switched off first, so that at most one of them is on afterwards.
    HideDustEffect();
    const Vector3 scale = GetBSLocalScale();
    // A scale of 1.25 still takes the middle dust, 1.3 the big one.
    const bool isBig = std::max({scale.x, scale.y, scale.z}) > 1.25f;
    const auto& dust = isBig ? m_buildsiteScript->DustEffectRootBig : m_buildsiteScript->DustEffectRootMid;
    if (dust) dust->SetActive(true);
}

void MapObject::HideDustEffect() {
    if (!m_buildsiteScript) return;
    for (const auto& dust : {m_buildsiteScript->DustEffectRootMid, m_buildsiteScript->DustEffectRootBig}) {
        if (dust) dust->SetActive(false);
    }
}

// The model meanwhile

void MapObject::LiftUndeground() {
    if (!ObjectTransform()) return;
    const Vector3 place = ObjectTransform()->Position();
    // The height of the bubble offset serves as the model's depth below ground: with an offset of
    // 4 the model is sent to -4, out of sight under the site.
    SetDestinationY({place.x, -BubbleOffset().y, place.z});
    HideBuilsiteTransform();
}

Task<> MapObject::InstantiateForBuilding() {
    co_await SetupView(ObjStateIs<BuildingProcessState>() || ThisIsFactoryUpgrading(), /*preview=*/false);
    if (!ObjectTransform()) co_return;
    const Vector3 place = ObjectTransform()->Position();
    // Puts the new model below ground at once and sets ground level as its destination, so it
    // rises as the old one sank. The view must exist first, hence the wait above.
    ObjectTransform()->SetPosition({place.x, -BubbleOffset().y, place.z});
    SetDestinationY({place.x, 0, place.z});
    HideBuilsiteTransform();
}

void MapObject::HideBuilsiteTransform() {
    if (auto* parts = ComponentOf<BuildsiteHideTransform>(GameObject())) parts->Hide();
}

void MapObject::UnhideBuilsiteTransform() {
    if (auto* parts = ComponentOf<BuildsiteHideTransform>(GameObject())) parts->UnHide();
}

void MapObject::LinkBuilsiteTransformToObject() {
    // Keeping the world position stops the site from jumping when its parent changes.
    if (m_buildsiteObj && ObjectTransform())
        m_buildsiteObj->GetTransform().SetParent(ObjectTransform(), /*keepWorld=*/true);
}

void MapObject::UnlinkBuilsiteTransformToObject() {
    // A site that hangs on another parent is left alone.
    if (m_buildsiteObj && m_buildsiteObj->GetTransform().Parent() == ObjectTransform())
        m_buildsiteObj->GetTransform().SetParent(nullptr, /*keepWorld=*/true);
}

// The layout editor

void MapObject::SetBuildsiteForEditorMode(bool forSquadWar) {
    // Comes first, because it may change the state by which ShouldStartBuilding decides in the
    // next line.
    if (forSquadWar) CheckStateForSquadWarMap();
    if (!m_buildsiteObj && !(forSquadWar && ShouldStartBuilding(/*battleOrReplay=*/false, nullptr))) return;
    RemoveBuildsite();
    if (!GameObject()) InstantiateForBuilding().Forget();
    MoveGameObjectToXZImmediate();
    // Ends a rise that may still be under way: the destination is set to ground level and taken at
    // once, so the model stands in place when the work clips start. The deploying stages are
    // skipped here.
    SetDestinationY({});
    MoveGameObjectToYImmediate();
    StartBuildindFromWorkState();
}

Dictionary* MapObject::GetMapSquadWar() const {
    // Version 1 keeps the war layout in the player's own world under map_sw; otherwise it is the
    // map of the squad war's world. Without a squad war the result is null and
    // CheckStateForSquadWarMap changes nothing.
    const bool isInOwnWorld = ConfigConstants::squad_war_version == 1;
    const Dictionary* world = isInOwnWorld           ? LibModel->our_world.get()
                              : LibModel->SquadWar() ? LibModel->SquadWar()->our_world.get()
                                                     : nullptr;
    return world ? (*world)[isInOwnWorld ? "map_sw" : "map"].AsDictionary() : nullptr;
}

void MapObject::CheckStateForSquadWarMap() {
    const Dictionary* map = GetMapSquadWar();
    const Ref<Dictionary> entry = map ? (*map)[IntKey(_objectId)].AsDictionary() : nullptr;
    if (!entry) return;
    // A state of 0 leaves the present one as it is.
    if (const int32_t state = IntIn(entry.get(), "state")) {
        _state = state;
        SetObjStateBasedOnState();
    }
    const int32_t code = IntIn(entry.get(), "code");
    if (code == _code) return;
    // The code and its properties are replaced before the view is made, so the new model is built
    // from them. The old site and model are cleared away in between, and OnCodeChanged runs when
    // the rest has been started.
    _code = code;
    SetProperties(ItemOf(code));
    RemoveBuildsite();
    ReleaseGameObject(/*immediate=*/true, /*forceDelete=*/false);
    _instanceCode.clear(); // Two codes may share a template.
    InstantiateForBuilding().Forget();
    MoveGameObjectToXZImmediate();
    MoveGameObjectToYImmediate();
    OnCodeChanged();
}

} // namespace orvanta
