/*
 * Readies a cutscene over several frames and binds its timeline to objects of the scene. The
 * controller reads its JSON links, puts copies of templates in place of placeholders or moves
 * objects of the map into their poses, resolves the links to actors, and then switches views,
 * particles and animators to unscaled time. The order matters: links are resolved by names which
 * the new actors take over, and the switch to real time must reach those actors too. Enabling and
 * disabling act on the timeline only once this is done. DirectorBinder does just the binding by
 * name, from a text resource.
 */
#include "visuals/story/CutsceneController.h"

#include "app/signals/ScreenSignals.h"
#include "assets/resources/ResourcesManager.h"
#include "core/collections/DictionaryUtils.h"
#include "core/collections/Extentions.h"
#include "core/log/zoLog.h"
#include "core/scene/AnimationEx.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Json.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Lines.h"
#include "engine/draw/particles/Particles.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Cutscene.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/scene/TextAsset.h"
#include "engine/scene/Transform.h"
#include "render/pools/ObjectsPool.h"
#include "render/pools/SceneMarks.h"
#include "render/quality/LODScript.h"
#include "visuals/animation/Billboards.h"
#include "visuals/animation/ParticleHelpers.h"
#include "visuals/animation/UnscaledTimeParticleController.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/cannon/CannonViewController.h"
#include "visuals/defences/TrapWithUnitsViewController.h"
#include "visuals/destruction/DestroyAnimationScript.h"
#include "visuals/effects/BasicEffectSetter.h"
#include "visuals/effects/EffectTriggers.h"
#include "visuals/perks/PerkStimpackViewController.h"
#include "visuals/perks/PerkTapUsageAnimation.h"
#include "visuals/units/DragonflyViewController.h"

namespace orvanta {

static const Registered<CutsceneController> registeredCutsceneController;
static const Registered<DirectorBinder> registeredDirectorBinder;

CutsceneController::~CutsceneController() = default;
DirectorBinder::~DirectorBinder() = default;

static constexpr std::string_view Deleted = "to delete"; // so that no search by name finds a placeholder

// Inactive objects count as well, so that what is switched on later in the scene has been treated
// too.
template <class T> static std::vector<T*> AllBelow(const Component& root) {
    return root.GetSceneObject().GetComponentsBelow<T>(Search::WithInactive);
}

// The camera kept in StaticDependenciesHolder answers to "GameCamera" even when the search by name
// finds nothing.
static SceneObject* FindByName(const std::string& name) {
    if (SceneObject* found = SceneObject::Find(name)) return found;
    return name == "GameCamera" && StaticDependenciesHolder::GameCamera
               ? &StaticDependenciesHolder::GameCamera->GetSceneObject()
               : nullptr;
}

// ---- Its life

Task<> CutsceneController::NextStep() {
    // The body runs before the test, so at least one frame passes even if the object is active
    // already. While it is inactive, the wait goes on frame by frame.
    do co_await Frame::Next(DestroyToken());
    while (!IsActiveAndEnabled());
}

static void Tell(bool isPlaying) {
    if (StaticDependenciesHolder::Signals)
        StaticDependenciesHolder::Signals->Fire(OnCutsceneChangedSignal{.Enabled = isPlaying});
}

// Each NextStep spreads the work over frames and holds it back while the object is inactive.
// Without a Cutscene below the root, binding and playing are skipped, yet the controller still
// ends up initialized.
Task<> CutsceneController::Initialize() {
    const Value store = ReadLinks();
    co_await NextStep();
    co_await PlaceActors();
    _cutscene = GetSceneObject().GetComponentBelow<Cutscene>(Search::ActiveOnly);
    // Hooked up before anything here calls Play, so the first start is reported as well.
    if (_cutscene) _cutscene->Started.Add([] { Tell(/*isPlaying=*/true); });
    if (_cutscene && store.AsDictionary())
        for (const auto& [name, links] : *store.AsDictionary())
            if (TrackGroup* group = _cutscene->Group(name)) Bind(*group, links);
    co_await NextStep();
    RunInRealTime();
    co_await NextStep();
    DisableRedundantScripts();
    co_await NextStep();
    if (playOnStart && _cutscene) {
        co_await NextStep();
        _cutscene->Play();
    }
    // Set last: until then OnEnable and OnDisable leave the timeline alone, so it can't be started
    // by them before its actors are bound.
    initialized = true;
}

// No links and unreadable links both give an empty Value, which Initialize takes as nothing to
// bind. On an error the text is logged and whatever the reading left in the store is dropped.
Value CutsceneController::ReadLinks() const {
    Value store;
    std::string error;
    if (_links.empty()) return store;
    if (Json::TryRead(_links, store, &error))
        zoLog::Debug(this, DictionaryUtils::ToZoJson(store));
    else
        zoLog::Error(this, error);
    return error.empty() ? store : Value();
}

// Once initialized, enabling plays the timeline even if playOnStart is false; that flag governs
// only the first start.
void CutsceneController::OnEnable() {
    if (initialized && _cutscene) _cutscene->Play();
}

void CutsceneController::OnDisable() {
    if (initialized && _cutscene) _cutscene->Pause();
}

// The end is reported even if the timeline was never started. Poses whose object is no longer
// there are passed over.
void CutsceneController::OnRemoved() {
    Tell(/*isPlaying=*/false);
    for (const SavedPose& pose : transformCache) {
        if (!pose.Borrowed) continue;
        pose.Borrowed->SetPositionAndRotation(pose.position, pose.rotation);
        pose.Borrowed->SetLocalScale(pose.localScale);
    }
}

// ---- Actors

Task<> CutsceneController::PlaceActors() {
    // Each link is listed once, in the order of first appearance: placeholders with A, B, A and an
    // empty link give A, B.
    std::vector<std::string> links;
    for (const Placeholder* placeholder : AllBelow<Placeholder>(*this))
        if (!placeholder->link.empty() && std::find(links.begin(), links.end(), placeholder->link) == links.end())
            links.push_back(placeholder->link);
    if (!links.empty())
        co_await StaticDependenciesHolder::ResourcesManager->PrewarmAssets(links, DestroyToken(), nullptr, nullptr);
    // The controller may have been destroyed during the wait; throwing here ends Initialize before
    // it touches the scene again.
    DestroyToken().ThrowIfCancelled();
    // The placeholders are gathered anew, as pointers taken before the wait may no longer hold.
    for (Placeholder* placeholder : AllBelow<Placeholder>(*this)) PlaceActor(*placeholder);
}

// Gives null if the placeholder has no link or no template is found for it. The copy takes over
// the placeholder's name, active state and parent, so that paths which led to the placeholder lead
// to the actor; its pose is left to PlaceActor.
static SceneObject* MakeActor(Placeholder& placeholder) {
    const Handle<SceneObject> source =
        placeholder.link.empty() ? Handle<SceneObject>()
                                 : StaticDependenciesHolder::ResourcesManager->GetTemplate(placeholder.link, "");
    if (!source) return nullptr;
    SceneObject &actor = *SceneObject::Instantiate(*source), &place = placeholder.GetSceneObject();
    for (Animator* animator : actor.GetComponentsBelow<Animator>(Search::ActiveOnly)) animator->SetUnscaledTime(true);
    for (Animation* clips : actor.GetComponentsBelow<Animation>(Search::ActiveOnly))
        clips->GetSceneObject().GetOrAddComponent<AnimationEx>();
    actor.SetName(place.Name());
    actor.SetActive(place.ActiveSelf());
    Transform* parent = place.GetTransform().Parent();
    actor.GetTransform().SetParent(parent, /*keepWorld=*/true);
    if (LODScript* detail = actor.GetComponent<LODScript>()) detail->SwitchToBestLookLOD();
    if (parent) actor.SetLayerOfAll(parent->GetSceneObject().Layer());
    return &actor;
}

// A placeholder marked findOnScene without a serialized transform is left for FindActor to
// resolve. With one, the root object of the same name is moved to the placeholder's pose. If there
// is no such root, or the mark is not set, a copy of the template is made.
void CutsceneController::PlaceActor(Placeholder& placeholder) {
    if (placeholder.findOnScene && !placeholder.serializedTransform) return;
    SceneObject* borrowed = nullptr;
    // The first root of that name wins; later ones of the same name are ignored.
    if (placeholder.findOnScene)
        for (SceneObject* root : SceneObject::FindAllWithTag("Root"))
            if (!borrowed && root->Name() == placeholder.Name()) borrowed = root;
    const SceneObject* actor = borrowed ? borrowed : MakeActor(placeholder);
    if (!actor) return;

    Transform &pose = actor->GetTransform(), &place = placeholder.GetTransform();
    // Must come before the pose is overwritten below, or OnRemoved would restore the cutscene's
    // pose instead of the map's.
    if (borrowed && placeholder.restoreTransform)
        transformCache.push_back({&pose, pose.Position(), pose.LocalScale(), pose.Rotation()});
    pose.SetPositionAndRotation(place.Position(), place.Rotation());
    pose.SetLocalScale(place.LocalScale());
    // The placeholder of a borrowed object stays, as the mark by which FindActor goes on to the
    // object of the map.
    if (borrowed) return;
    // The actor bears the same name under the same parent, so the placeholder must give its name
    // up for a path to reach the actor.
    placeholder.SetName(Deleted);
    DestroyObject(&placeholder.GetSceneObject());
}

// The path below the root goes first: in a controller named "Intro" the link "Units/Hero" is
// looked up as "Intro/Units/Hero". Only if that fails is the link taken as the name of an object
// anywhere.
Transform* CutsceneController::FindActor(const std::string& link) {
    Transform* found = Extentions::GetTransformByPath(GetTransform(), Format("{0}/{1}", Name(), link));
    if (const SceneObject* named = found ? nullptr : SceneObject::Find(link)) found = &named->GetTransform();
    if (!found) zoLog::Error("Wrong link", link);
    if (!found || !found->GetComponent<Placeholder>()) return found;

    // A placeholder that is still there stands for an object of the map.
    const std::string name = found->Name();
    // Renamed before the search, which could otherwise come upon the placeholder itself.
    found->SetName(Deleted);
    DestroyObject(&found->GetSceneObject());
    if (const SceneObject* actor = FindByName(name)) return &actor->GetTransform();
    // Goes through inactive roots too, which the search by name passes over.
    for (const Root* root : SceneObject::FindComponents<Root>(Search::WithInactive))
        if (root->Name() == name) return &root->GetTransform();
    return nullptr;
}

// The root matches by name alone, with or without a Camera on it; below it only objects with a
// Camera count, inactive ones included.
SceneObject* CutsceneController::FindCamera(SceneObject& root, std::string_view cameraName) {
    if (root.Name() == cameraName) return &root;
    for (const Camera* camera : root.GetComponentsBelow<Camera>(Search::WithInactive))
        if (camera->Name() == cameraName) return &camera->GetSceneObject();
    return nullptr;
}

// The kind of group decides which shape of links is expected. A single actor that isn't found
// leaves the group's actor as it was.
void CutsceneController::Bind(TrackGroup& group, const Value& links) {
    if (auto* single = As<ActorTrackGroup>(&group)) {
        if (Transform* actor = FindActor(links.ToText())) single->SetActor(actor);
    } else if (auto* several = As<MultiActorTrackGroup>(&group)) {
        // Cleared before the links are looked at, so a value that is no list leaves the group
        // empty.
        several->Actors().clear();
        if (!links.AsList()) return;
        for (const Value& link : *links.AsList())
            if (Transform* actor = FindActor(link.ToText())) several->Actors().emplace_back(actor);
    } else if (As<ShotTrackGroup>(&group) && links.AsDictionary()) {
        BindShots(group, *links.AsDictionary());
    }
}

void CutsceneController::BindShots(TrackGroup& group, const Dictionary& tracks) {
    for (const auto& [name, value] : tracks) {
        const TimelineTrack* track = group.Track(name);
        const List* links = value.AsList();
        if (!track || !links) continue;
        const std::vector<TimelineItem*> items = track->Items();
        // Links belong to items by position, so the counts must agree: two links for a track of
        // three items leave the whole track as it is.
        if (std::distance(links->begin(), links->end()) != std::ssize(items)) continue;
        // The iterator moves on for items that are no Shot as well, which keeps links and items in
        // step.
        for (auto item = items.begin(); const Value& link : *links) {
            Shot* shot = As<Shot>(*item++);
            if (const Transform* camera = shot ? FindActor(link.ToText()) : nullptr)
                shot->SetShotCamera(camera->GetComponent<Camera>());
        }
    }
}

// ---- Real time

template <class T> static void Unscale(const Component& root) {
    for (T* view : AllBelow<T>(root)) view->UnscaledDeltaTime = true;
}

void CutsceneController::RunInRealTime() {
    for (BasicEffectSetter* setter : AllBelow<BasicEffectSetter>(*this))
        setter->UnscaledDeltaTime = setter->ParentLayer = true;
    // The one particle controller on the root gives way to one for each particle system, added
    // below.
    DestroyObject(GetComponent<UnscaledTimeParticleController>());
    for (ParticleSystem* system : AllBelow<ParticleSystem>(*this))
        system->GetSceneObject().GetOrAddComponent<UnscaledTimeSingleParticleController>();
    Unscale<PerkTapUsageAnimation>(*this);
    Unscale<DestroyAnimationScript>(*this);
    Unscale<PerkIconBlinkAndLookAt>(*this);
    Unscale<BillboardTransform>(*this);
    Unscale<CannonViewController>(*this);
    Unscale<DragonflyViewController>(*this);
    Unscale<PerkStimpackViewController>(*this);
    // Reaches the inactive animators, which MakeActor leaves out, and those that didn't come from
    // a template.
    for (Animator* animator : AllBelow<Animator>(*this)) animator->SetUnscaledTime(true);
    for (TrapWithUnitsViewController* trap : AllBelow<TrapWithUnitsViewController>(*this))
        trap->SetUnscaledDeltaTime(true);
    // Read once, at this moment: only if the game stands still now do all Animation components get
    // an AnimationEx. Those in copied actors, if active, got theirs in MakeActor whatever the
    // scale.
    if (Time::Scale() > 0) return;
    for (Animation* clips : AllBelow<Animation>(*this)) clips->GetSceneObject().GetOrAddComponent<AnimationEx>();
}

void CutsceneController::DisableRedundantScripts() {
    if (disableTrailRenderers)
        for (TrailRenderer* trail : AllBelow<TrailRenderer>(*this)) trail->SetEnabled(false);
    for (JoltObjectProperties* jolt : AllBelow<JoltObjectProperties>(*this)) jolt->SetEnabled(false);
}

// ---- The lighter binder

void DirectorBinder::OnCreate() {
    // Binding is done on creation so that the groups have their actors before OnStart plays.
    const Cutscene* cutscene = GetComponent<Cutscene>();
    // The suffix of a copy is cut off, so every copy of one template reads the same text: "Intro"
    // loads "Cutscenes/Intro_binding".
    const TextAsset* text =
        Resources::Load<TextAsset>(Format("Cutscenes/{0}_binding", ObjectsPool::RemoveCloneSuffix(&GetSceneObject())));
    // A missing Cutscene or text gives an empty Value and the return below, so the loop can rely
    // on the cutscene being there.
    const Value pairs = cutscene && text ? Json::Read(text->Text()) : Value();
    if (!pairs.AsDictionary()) return;
    for (const auto& [groupName, actorName] : *pairs.AsDictionary()) {
        zoLog::Debug(this, Format("Group: {0}, Actor: {1}", groupName, actorName.ToText()));
        const SceneObject* actor = FindByName(actorName.ToText());
        if (auto* group = As<ActorTrackGroup>(cutscene->Group(groupName)); group && actor)
            group->SetActor(&actor->GetTransform());
    }
}

void DirectorBinder::OnStart() {
    if (Cutscene* cutscene = GetComponent<Cutscene>(); cutscene && playOnStart) cutscene->Play();
}

} // namespace orvanta
