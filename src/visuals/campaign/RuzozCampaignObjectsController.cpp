/*
 * Loads and removes the zerg campaign's objects beside the base, and passes on touches on them.
 * The public setters compare or look up what is wanted, then go through Show, which loads in the
 * background and files the finished object in a Group; Release cancels the loading and takes down
 * what the group holds. Handlers are attached when the controller is set up and when an object
 * arrives, and are detached on the way out. The camera mode decides whether any of it is visible.
 */
#include "visuals/campaign/RuzozCampaignObjectsController.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "features/zerg/RuzozHelper.h"
#include "views/base/ObjectCollider.h"
#include "visuals/camera/CameraMode.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TargetWatcher.h"
#include "visuals/controllers/RuzozLootObjColliderScript.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/zerg/InsectorRefuelingBubbleActivator.h"
#include "visuals/zerg/ZergBaseViews.h"

namespace orvanta {

using Controller = RuzozCampaignObjectsController;
using enum BuilderBlackHoleStates;

static constexpr std::string_view BLACK_HOLE_DAY_ONE_NAME = "ZergCampaignBlackHole_A",
                                  BLACK_HOLE_DAY_THREE_NAME = "ZergCampaignBlackHole_C",
                                  BROKEN_INSECTOR_WITH_SHIPYARD_PATH = "ZergCompaing/BrokenInsectorWithShipyard",
                                  INSECTOR_PATH = "ZergBase/InsectorShip/InsectorShip_Fly",
                                  ZergCompaingMissionRewardPath = "ZergCompaing/MissionReward/",
                                  EnterToZergCompaingSoundName = "enter_to_black_hole",
                                  BrokenInsectorSelectSoundName = "broken_insector_select";

static const Registered<Controller> registered;

RuzozCampaignObjectsController::~RuzozCampaignObjectsController() = default;

void RuzozCampaignObjectsController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    EffectsControllerBase::AfterInstantiateImpl(parentLogicObject);
    // The setters return early when the value is unchanged. After a release the groups are empty,
    // so old values left here would keep the same objects from being loaded again.
    _currentBlackHoleState = None;
    _brokenInsectorIsShown = _insectorIsShown = false;
    Listen(true);
    // The event tells only of changes, so the mode that already holds is applied once by hand.
    if (Holder::GameCamera) OnCameraModeChanged(Holder::GameCamera->GameCameraMode());
}

void RuzozCampaignObjectsController::OnReleaseImpl() {
    EffectsControllerBase::OnReleaseImpl();
    Listen(false);
    // Cancels what is still loading as well, so nothing more should join the groups after this.
    for (Group* group : {&_blackHole, &_brokenInsector, &_insector, &_rewards}) Release(*group);
}

// Adding and removing share one list of events, so a handler added here is also removed. The
// handles must be the same at both calls for the pairs to match.
void RuzozCampaignObjectsController::Listen(bool listen) {
    const auto wire = [&](auto& event, auto handler) {
        if (listen)
            event.Add(this, handler);
        else
            event.Remove(this, handler);
    };
    if (BlackHoleTouch) wire(BlackHoleTouch->OnTouch, &Controller::OnBlackHoleTouch);
    if (BrokenInsectorTouch) wire(BrokenInsectorTouch->OnTouch, &Controller::OnInsectorTouch);
    if (Holder::GameCamera) wire(Holder::GameCamera->CameraModeChanged, &Controller::OnCameraModeChanged);
}

// ---- Objects

void RuzozCampaignObjectsController::Show(Group& group, VfxInstantiateProperties desc, const CancellationToken& token,
                                          Callback<void(SceneObject&)> ready) {
    // Runs once the effect has arrived, possibly long after Show has returned. It holds the group
    // by reference, which works because the groups are members of this controller.
    const auto keep = [this, &group, ready = std::move(ready)](Ref<VfxHolder> made) {
        SceneObject* object = made ? made->ObjWptr.Get() : nullptr;
        // Nothing was made, or the object is already gone: the holder is dropped, and ready is not
        // called.
        if (!object) return;
        // The holder is moved away here, which is why the object was fetched from it before.
        group.Objects.push_back(std::move(made));
        EffectsControllerBaseHelper::AfterInstantiate(object->GetComponent<EffectsControllerBase>(), nullptr);
        // Inactive parts are searched too, so loot that is switched on later still reports its
        // touch. Release searches in the same way to detach the handlers.
        for (auto* loot : object->GetComponentsBelow<RuzozLootObjColliderScript>(Search::WithInactive))
            loot->OnTouch.Add(this, &Controller::OnRewardTouch);
        if (ready) ready(*object);
    };
    desc.CreateVFXHolderAsync(token, Owned(this, keep)).Forget();
}

void RuzozCampaignObjectsController::ShowModel(Group& group, std::string name, Handle<Transform> parent,
                                               const CancellationToken& token, Callback<void(SceneObject&)> ready) {
    // The model sits on its parent and takes its orientation. With automatic disabling off, it
    // stays until its group is released.
    Show(group,
         {.Name = std::move(name),
          .Type = ObjectPrefabType::Unknown,
          .ParentTransform = std::move(parent),
          .LinkToParent = true,
          .UseParentOrientation = true,
          .UseAutoDisable = false,
          .ForceDelete = true},
         token, std::move(ready));
}

void RuzozCampaignObjectsController::Release(Group& group) {
    // Cancelling comes first, so that a load still under way does not fill the group again after
    // it has been emptied.
    group.Loading.Cancel();
    // The exchange empties the group before the loop, so code called from the loop finds no
    // half-released objects in it.
    for (const Ref<VfxHolder>& holder : std::exchange(group.Objects, {})) {
        if (SceneObject* object = holder->ObjWptr.Get()) {
            for (auto* loot : object->GetComponentsBelow<RuzozLootObjColliderScript>(Search::WithInactive))
                loot->OnTouch.Remove(this, &Controller::OnRewardTouch);
            EffectsControllerBaseHelper::OnRelease(object->GetComponent<EffectsControllerBase>());
        }
        // Runs even when the object has already gone, since the holder still has to be cleared.
        VfxInstantiateHelper::ClearLinkedVfx(*holder);
    }
}

void RuzozCampaignObjectsController::SetBlackHoleState(BuilderBlackHoleStates blackHoleState, CancellationToken token) {
    // The exchange stores the new state and returns the old one, so asking for DayOne twice in a
    // row loads the hole once.
    if (std::exchange(_currentBlackHoleState, blackHoleState) == blackHoleState) return;
    Release(_blackHole);
    VfxInstantiateProperties desc = BlackHoleVfx;
    // Only DayOne and CampaignAvailable have a hole. Other states leave the name empty, so the old
    // hole is released and nothing takes its place.
    desc.Name = blackHoleState == DayOne              ? BLACK_HOLE_DAY_ONE_NAME
                : blackHoleState == CampaignAvailable ? BLACK_HOLE_DAY_THREE_NAME
                                                      : "";
    // The token comes from the group's own slot, which lets a later Release stop this load.
    if (!desc.Name.empty()) Show(_blackHole, std::move(desc), _blackHole.Loading.Restart({token}), {});
}

void RuzozCampaignObjectsController::SetBrokenInsectorWithShipyard(bool in_enabled, CancellationToken token) {
    if (std::exchange(_brokenInsectorIsShown, in_enabled) == in_enabled) return;
    Release(_brokenInsector);
    if (in_enabled)
        ShowModel(_brokenInsector, std::string(BROKEN_INSECTOR_WITH_SHIPYARD_PATH), BrokenInsectorRootTr,
                  _brokenInsector.Loading.Restart({token}));
}

void RuzozCampaignObjectsController::SetInsector(BuilderBlackHoleStates state, CancellationToken token) {
    // The ship is shown in these two states only; any other state takes it away.
    const bool isShown = state == ZergBaseAvailable || state == ZergBaseDayOne;
    if (std::exchange(_insectorIsShown, isShown) == isShown) return;
    Release(_insector);
    if (!isShown) return;
    // Both ships hang on BrokenInsectorRootTr, so the broken one has to go before the whole one
    // appears.
    SetBrokenInsectorWithShipyard(false, token);
    // The state is copied into the callback because the ship arrives after this method has
    // returned.
    const auto ready = [state](SceneObject& ship) {
        if (auto* view = ship.GetComponent<InsectorShipViewController>())
            view->SetupInsectorForBase(InsectorShipViewController::InsectorBaseType::DefaultBase);
        if (state == ZergBaseDayOne) ship.GetOrAddComponent<InsectorRefuelingBubbleActivator>();
    };
    ShowModel(_insector, std::string(INSECTOR_PATH), BrokenInsectorRootTr, _insector.Loading.Restart({token}), ready);
}

void RuzozCampaignObjectsController::ShowInsectorBubble() {
    // While the ship is still loading the group is empty and the call does nothing. A ship without
    // the activator gets one here.
    for (const Ref<VfxHolder>& ship : _insector.Objects)
        if (ship->ObjWptr) ship->ObjWptr->GetOrAddComponent<InsectorRefuelingBubbleActivator>().ShowBubble();
}

void RuzozCampaignObjectsController::SetMissionRewards(const std::vector<MissionReward>& rewards,
                                                       CancellationToken token) {
    if (!MissionRewardPlaceRootTr) return;
    // One token serves the whole list, so releasing the group stops all the rewards that are still
    // loading.
    const CancellationToken loading = _rewards.Loading.Restart({token});
    for (const MissionReward reward : rewards) {
        const std::string name(NameOf(reward));
        // The reward's name serves twice, as the name of the marker and as the end of the model's
        // path: for a reward named insector, the child "insector" and
        // "ZergCompaing/MissionReward/insector". A reward without a marker is skipped.
        Transform* place = reward == MissionReward::none ? nullptr : MissionRewardPlaceRootTr->FindChild(name);
        if (place) ShowModel(_rewards, std::string(ZergCompaingMissionRewardPath) + name, place, loading);
    }
}

// ---- Touches

void RuzozCampaignObjectsController::OnInsectorTouch() {
    // One collider serves both ships, so a touch counts if either is wanted. The flags are set
    // when a ship is asked for, so a touch during loading counts too.
    if (!_brokenInsectorIsShown && !_insectorIsShown) return;
    OnRewardTouch(MissionReward::insector);
    OnInsectorTouchedEvent(*this);
}

void RuzozCampaignObjectsController::OnRewardTouch(MissionReward reward) {
    if (reward != MissionReward::none) Holder::RuzozHelper->OnRuzozMissionRewardItemClickedHandler(reward);
}

// ---- The camera

SceneObject* RuzozCampaignObjectsController::BlackHole() const {
    return BlackHoleTouch ? &BlackHoleTouch->GetSceneObject() : nullptr;
}

SceneObject* RuzozCampaignObjectsController::Insector() const {
    return BrokenInsectorTouch ? &BrokenInsectorTouch->GetSceneObject() : nullptr;
}

static void Watch(const SceneObject* object, bool persistent) {
    // Without a collider there is no object to look at, and the camera stays as it is.
    if (object)
        Holder::TargetWatcher->SetTarget(&object->GetTransform(), /*shouldStart=*/true, persistent, /*speed=*/1.5f);
}

void RuzozCampaignObjectsController::MoveCameraToBlackHoleObject(bool persistent) {
    Watch(BlackHole(), persistent);
}

void RuzozCampaignObjectsController::MoveCameraToInsectorObject(bool persistent) {
    Watch(Insector(), persistent);
}

// The other maps of space lie in the same place.
void RuzozCampaignObjectsController::OnCameraModeChanged(CameraMode mode) {
    const bool isBase = mode == CameraMode::Normal;
    Switch(Handle(BlackHole()), isBase);
    // The ships and rewards hang below these two roots, so switching the roots hides them all,
    // including a model that finishes loading while another map is open.
    for (const Handle<Transform>& root : {BrokenInsectorRootTr, MissionRewardPlaceRootTr})
        if (root) root->GetSceneObject().SetActive(isBase);
}

void RuzozCampaignObjectsController::PlayZergCompaingEnterSound() {
    MasterAudioHelper::Play2DSound(EnterToZergCompaingSoundName);
}

void RuzozCampaignObjectsController::PlayBrokenInsectorSelectSound() {
    MasterAudioHelper::Play2DSound(BrokenInsectorSelectSoundName);
}

} // namespace orvanta
