/*
 * Creates, replaces and gives back the scene object that shows a map object. Buildings go through
 * SetupView(), which remembers the old pose, releases the old view, loads a new one and places it;
 * units have their own shorter ways. _instanceCode names the prefab in use and is needed to return
 * the view to the pool, so a view must be released before the code changes. Since loads can
 * overlap, _viewRequest and cancellation tokens decide whether a view that arrives late may still
 * be used.
 */
#include "battle/objects/MapObject.h"

#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/TechLabBuilderMapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "battle/units/Unit.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "core/tasks/Job.h"
#include "engine/base/Random.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "render/managers/FreezeGameObjectRenderMgr.h"
#include "render/managers/HighlightOnSelectMgr.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/LODScript.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/ViewInterfaces.h"
#include "visuals/effects/BasicEffectSetter.h"

namespace orvanta {

using namespace objects;

// What a new view takes over from the one before.
struct MapObject::ViewPose {
    // Empty when there was no view; the rotation and model position then hold just their defaults.
    std::optional<Vector3> Position;
    Quaternion Rotation;
    Vector3 ModelPosition;
    // The turret is kept as a world rotation and the barrel as a local one, and they must be put
    // back in the same way. Either is empty when the model lacks that part.
    std::optional<Quaternion> Turret, Barrel;
};

SceneObject* MapObject::GameObject() const {
    return _gameObject.Get();
}

void MapObject::SetGameObject(SceneObject* view) {
    // The hooks and the LOD unsubscription have to run while _gameObject is still the old view.
    // Subscribing again waits until the items cached from that view have been reset.
    BeforeGOChanged();
    BeforeGameObjectChanged();
    UpdateSubscriptionToLODEvents(/*unsubscribe=*/true);
    _gameObject = view;
    if (view && !_ctsGameObject) CreateGameObjectCts();
    ResetGameObjectItems();
    UpdateSubscriptionToLODEvents(/*unsubscribe=*/false);
    GameObjectChanged();
}

void MapObject::GameObjectChanged() {
    GOChanged();
    // Unsubscribing first keeps a repeated call from attaching the same handler twice.
    UnsubscribeFromBeforeMaterialTextureChanged();
    SubscribeToBeforeMaterialTextureChanged();
    UnsubscribeFromGameCameraModeChanged();
    SubscribeToGameCameraModeChanged();
}

SceneObject* MapObject::GetGameObjectWithOverridesCheck() const {
    // The object's own view comes first; only a zerg building without one asks the helper.
    if (GameObject() || !IsZergBuilding()) return GameObject();
    return Holder::RuzozBaseHelper->GetGameObject(*this);
}

bool MapObject::ShouldInstantiate() const {
    // Read once and then kept, so a later change of the raw value has no effect. A missing value
    // counts as true.
    if (!_shouldInstantiate) _shouldInstantiate = GetBoolRawValue("ShouldInstantiate", true);
    return *_shouldInstantiate;
}

ObjectPrefabType MapObject::GetPrefabType() const {
    return ObjectPrefabType::MapObject;
}

MapObject::Names MapObject::GetPrewarmLabels() const {
    return {std::to_string(_code), Format(GlobalConstants::CommonFormat, ClassId())};
}

// Buildings

Task<> MapObject::SetupView(bool buildingProcessPrefab, bool /*preview*/, CancellationToken cancellationToken) {
    if (PlatformHelper::IsReplayChecker || IsZergBuilding() || !ShouldInstantiate()) co_return;
    const std::string code = FindPrefabCode(buildingProcessPrefab);
    // The code is stored before loading starts, so a second call for the same prefab during the
    // load also ends here instead of starting another.
    if (code == _instanceCode) {
        ReleaseBacklayer();
        InitBacklayerOnInstantiate(buildingProcessPrefab);
        AfterInstantiate();
        co_return;
    }

    // Numbers the loads so that an outdated one can be told. If request 5 starts while 4 is
    // loading, 4 finds a different number on its return and gives its view back.
    const int32_t request = ++_viewRequest;
    _instantiating = true;
    // Has to be read before the release below, which empties _gameObject.
    const ViewPose former = RememberPose();
    const int32_t fill = _fill;
    ClearWithoutReleasingMapObject();
    _fill = fill; // The goods outlast the model.
    // Must come before _instanceCode gets the new code, because the pool takes the old view back
    // under the old one.
    ReleaseGameObject(/*immediate=*/true, /*forceDelete=*/false);
    _instanceCode = code;
    const Quaternion rotation = RotationOfNewView();
    const Vector3 position = former.Position ? *former.Position : GetInstantiatePosition();

    // Without this a later call would keep a view that never came.
    const auto forgetCode = [&] {
        // A newer request owns both fields by now, so an outdated one must not touch them.
        if (request != _viewRequest) return;
        _instanceCode.clear();
        _instantiating = false;
    };
    Outcome<Handle<SceneObject>> view;
    try {
        // A cancelled load comes back as view.Cancelled, while other failures reach the catch,
        // which clears the code and passes them on.
        view = co_await LoadView(code, position, rotation, cancellationToken).Quietly();
    } catch (...) {
        forgetCode();
        throw;
    }
    if (!view.Cancelled && (request != _viewRequest || MapObjectToken.IsCancelled())) {
        // Returned under the local code, since _instanceCode may already belong to a newer
        // request.
        if (view.Value) ObjectsPool::instance().disable_obj(view.Value.Get(), code, GetAssetVersion(), GetPrefabType());
        view = {.Cancelled = true};
    }
    // Done for cancelled loads too, so that a later call tries again. A load that yields nothing
    // without being cancelled still goes on to PlaceView(), which allows for a missing view.
    if (!view.Value) forgetCode();
    if (view.Cancelled) co_return;
    SetGameObject(view.Value.Get());
    PlaceView(former, position, buildingProcessPrefab);
}

MapObject::ViewPose MapObject::RememberPose() const {
    ViewPose pose;
    if (!GameObject()) return pose;
    pose.Position = GameObject()->GetTransform().Position();
    pose.Rotation = GameObject()->GetTransform().Rotation();
    if (ObjectTransform()) pose.ModelPosition = ObjectTransform()->LocalPosition();
    // The turret prefers the basic transform, whereas the barrel below falls back to the basic one
    // only when the other is missing.
    if (const Transform* turret = RotationTransformBasic() ? RotationTransformBasic() : RotationTransform())
        pose.Turret = turret->Rotation();
    const Transform* barrel = VerticalRotationTransform();
    if (barrel || (barrel = VerticalRotationTransformBasic())) pose.Barrel = barrel->LocalRotation();
    return pose;
}

Quaternion MapObject::RotationOfNewView() const {
    const auto turned = [](float degrees) { return AngleAxis(degrees, {0, 1, 0}); };
    const bool hasDirection = dynamic_cast<const FactoryBuilderMapObject*>(this) ||
                              dynamic_cast<const TechLabBuilderMapObject*>(this) ||
                              dynamic_cast<const MilitaryBaseBuilderMapObject*>(this);
    // Obstacles get a random turn, tested before any direction they may have. Objects with a
    // direction use its angle, and the rest stay unrotated.
    if (GetObjectType() == MapObjectType::Obstacle) return turned(Random::Range(0.0f, 360.0f));
    if (hasDirection || HasClass(ObjectClasses::Rotatable) || HasClass(ObjectClasses::Rotatable4))
        return turned(static_cast<float>(GetDirectionAngle()));
    return {};
}

static Task<> PrewarmLabels(const MapObject& object, bool showDownloadSpinner) {
    return Holder::ResourcesManager->CatalogPrewarmLabelsAsync(
        object.GetPrewarmLabels(), PrewarmDataHolder::CurrentMapState(), {}, showDownloadSpinner);
}

// Ends at once when the pool has the template.
Task<Handle<SceneObject>> MapObject::LoadView(std::string code, Vector3 position, Quaternion rotation,
                                              CancellationToken token) {
    ObjectsPool& pool = ObjectsPool::instance();
    const std::string version = GetAssetVersion();
    const ObjectPrefabType type = GetPrefabType();
    // A template already in the pool spares the download and the waits, so the view is there at
    // once.
    if (ObjectsPool::check_obj_instance(code, version, type))
        co_return pool.request_obj_instance(code, version, position, rotation, type);

    CancellationSource load;
    // The load follows the caller's token as well as the object's own cancellation. If the two
    // can't be linked, it counts as cancelled before anything is requested.
    if (!CreateLinkedCtsToGameObjectCts(token, load)) throw CancelledError();
    const std::string path = ObjectsPool::UpdateCodeForType(code, version, type);
    const std::string mapped = Holder::ResourcesManager->MapPath(path);
    const auto warn = [&](std::string_view format) {
        zoLog::Warn(this, Format(format, _code, code, LogTag(this).Text(), mapped));
    };
    Handle<SceneObject> view;
    // A path that is mapped elsewhere is tried first at the mapped place. Where mapping changes
    // nothing, the general download below is the first attempt.
    if (mapped != path) {
        co_await PrewarmLabels(*this, /*showDownloadSpinner=*/false).With(load.Token());
        view = co_await pool.request_obj_instance_async(code, version, position, rotation, type, load.Token(), {},
                                                        /*ignoreObjectsTakenStats=*/false, mapped);
    }
    // Reached both without a mapping and after a mapped attempt that gave no view. This time the
    // mapped path is not passed.
    if (!view && !load.IsCancelled()) {
        warn("InstantiateMapObject -> object has not been downloaded during prewarm, Code: {0}, _instanceCode: {1}, "
             "type: {2}, mappedPath: {3}, starting to download ...");
        co_await PrewarmLabels(*this, /*showDownloadSpinner=*/false).With(load.Token());
        view = co_await pool.request_obj_instance_async(code, version, position, rotation, type, load.Token());
    }
    // The view may have arrived despite the cancellation; it goes back to the pool first, or it
    // would stay taken with nobody holding it.
    if (load.IsCancelled()) {
        if (view) pool.disable_obj(view.Get(), code, version, type);
        throw CancelledError();
    }
    ReleaseCts(load);
    if (!view)
        warn("InstantiateMapObject -> object not created Code: {0}, _instanceCode: {1}, type: {2}, mappedPath: {3}");
    // May be empty after both attempts; SetupView() then forgets the code.
    co_return view;
}

void MapObject::PlaceView(const ViewPose& former, Vector3 position, bool buildingProcessPrefab) {
    const Vector3 home = GetInstantiatePosition();
    // The object may have moved while its view was loading. The limit applies to the squared
    // distance, so 1e-10 stands for 0.00001 units: a shift of 0.001 gives 1e-6 and moves the view,
    // unless the position is being edited.
    if (GameObject() && !PositionCanBeEdited() && Dot(position - home, position - home) >= 1e-10f) {
        position = home;
        GameObject()->GetTransform().SetPosition(home);
        SyncModelPositionWithPosition();
        MoveGameObjectToXZImmediate();
        MoveGameObjectToYImmediate();
    }
    SetRotation();
    if (GetObjectType() == MapObjectType::Bomb) EnableObjectRenders();
    UnhideBuilsiteTransform();
    // A building's model goes back to its origin; the remembered model position is used only for
    // units, in ReplaceUnitView().
    if (ObjectTransform()) ObjectTransform()->SetLocalPosition({});
    if (auto* tower = As<AttackerBattleMapObject>(this); tower && GetObjectType() == MapObjectType::Military) {
        // A replaced tower keeps its aim, with an unrotated barrel if none was remembered. One
        // without an earlier aim turns to a random position.
        if (former.Turret)
            tower->RotateTurretTo(*former.Turret, former.Barrel.value_or(Quaternion()));
        else
            tower->RotateTurretTo(
                Int2::GetRandomPosOnRange(Position(), std::max(Width(), Height()), 10).ToVector3_XZ());
    }
    EnableTransform(ObjectTransform());
    InitBacklayerOnInstantiate(buildingProcessPrefab);
    if (GameObject()) DefaultLayer = GameObject()->Layer();
    _instantiating = false;
    _logicPosition = position;
    AfterInstantiate();
    // The new view knows nothing of a selection made earlier, so effects and highlight are applied
    // again.
    if (_selected) OnSelectedChanged();
}

// Goes back to the normal prefab, and does nothing if that is already in use.
Task<> MapObject::Reinstantiate() {
    if (_instanceCode == FindPrefabCode(/*buildingProcessPrefab=*/false)) co_return;
    co_await SetupView(/*buildingProcessPrefab=*/false, /*preview=*/false);
    // The object may have ended during the wait. If not, the new effects controller still has to
    // learn the state and boost.
    if (MapObjectToken.IsCancelled()) co_return;
    OnStateChanged();
    CheckBoost(/*fade=*/false);
}

// The controller has to be found before UpdateStoragePrefab(), which sets the fill level through
// it. The boost is checked again because ReleaseGameObject() unregisters it.
void MapObject::AfterInstantiate() {
    InitGameObjectsFlags();
    InitEffectsController();
    UpdateStoragePrefab();
    CheckBoost(/*fade=*/false);
}

// Stores which parts the present view has, so it must run again after each change of view.
void MapObject::InitGameObjectsFlags() {
    _objectTransformNotNull = ObjectTransform() != nullptr;
    _gameObjectNotNull = GameObject() != nullptr;
    _rotationTransformNotNull = RotationTransform() != nullptr;
    _rotationTransformBasicNotNull = RotationTransformBasic() != nullptr;
}

void MapObject::InitEffectsController() {
    // Reset first, so that a view without an animator controller does not keep the former answer,
    // on which HasWaitAfterDeathTime() depends.
    UseNewAnimationSystem = false;
    if (!GameObject()) return;
    EffectsController = GameObject()->GetComponent<EffectsControllerBase>();
    if (const auto* animated = As<EffectsControllerWithAnimator>(EffectsController.Get()))
        UseNewAnimationSystem = animated->UseNewAnimationSystem();
    EffectsControllerBaseHelper::AfterInstantiate(EffectsController.Get(), this);
}

void MapObject::UpdateStoragePrefab() {
    // The fill is kept in percent and the view takes a fraction: 40 becomes 0.4.
    if (auto* storage = As<IFillableResourceBuildingVC>(EffectsController.Get())) storage->SetFillValue(_fill / 100.0f);
}

// Units

void MapObject::InstantiateUnit(Int2 position, bool /*instantiateInPosition*/) {
    // Works without waiting and does nothing for objects that are not units. It does not release
    // an earlier view.
    Unit* unit = As<Unit>(this);
    if (!unit) return;
    unit->UpdatePositionOffset(/*deploy=*/true);
    _instanceCode = FindPrefabCode(/*buildingProcessPrefab=*/false);
    _logicPosition = position.ToVector3_XZ();
    SetGameObject(ObjectsPool::instance().request_obj_instance(_instanceCode, GetAssetVersion(), _logicPosition, {},
                                                               GetPrefabType()));
    EnableTransform(ObjectTransform());
    FinishUnitView();
}

void MapObject::InstantiateUnitInSamePositionAndRotation() {
    const std::string code = FindPrefabCode(/*buildingProcessPrefab=*/false);
    // Without a model there is no pose to carry over, and pose.Position is read below without a
    // check.
    if (code == _instanceCode || !ObjectTransform()) return;
    const ViewPose pose = RememberPose();
    // Released while _instanceCode still names the old prefab; ReplaceUnitView() stores the new
    // code afterwards.
    ReleaseGameObject(/*immediate=*/true, /*forceDelete=*/false);
    ReplaceUnitView(code,
                    ObjectsPool::instance().request_obj_instance(code, GetAssetVersion(), *pose.Position, pose.Rotation,
                                                                 GetPrefabType()),
                    pose);
}

Task<> MapObject::InstantiateUnitInSamePositionAndRotationAsync(Callback<void()> cb, CancellationToken ct) {
    const std::string code = FindPrefabCode(/*buildingProcessPrefab=*/false);
    CancellationSource load;
    if (code == _instanceCode || !ObjectTransform() || !CreateLinkedCtsToGameObjectCts(ct, load)) co_return;
    // The pose is taken before the waits, and the new view appears in it. Until then the old view
    // stays in place.
    const ViewPose pose = RememberPose();
    ObjectsPool& pool = ObjectsPool::instance();
    co_await PrewarmLabels(*this, /*showDownloadSpinner=*/true).With(load.Token()).Quietly();
    if (load.IsCancelled()) co_return;
    const auto view = co_await pool
                          .request_obj_instance_async(code, GetAssetVersion(), *pose.Position, pose.Rotation,
                                                      GetPrefabType(), load.Token())
                          .Quietly();
    if (load.IsCancelled()) {
        // A view that arrives after the cancellation returns to the pool, and the callback is not
        // called.
        if (view.Value) pool.disable_obj(view.Value.Get(), code, GetAssetVersion(), GetPrefabType());
        co_return;
    }
    ReleaseCts(load);
    // Only now does the old view go, so the unit is not left without one during the download.
    ReleaseGameObject(/*immediate=*/true, /*forceDelete=*/false);
    ReplaceUnitView(code, view.Value.Get(), pose);
    cb();
}

// Expects the old view to be released already. Both turret and both barrel transforms get the
// remembered rotation, because the new model may have either or both.
void MapObject::ReplaceUnitView(const std::string& code, SceneObject* view, const ViewPose& pose) {
    _instanceCode = code;
    SetGameObject(view);
    EnableTransform(ObjectTransform());
    if (ObjectTransform()) ObjectTransform()->SetLocalPosition(pose.ModelPosition);
    for (Transform* turret : {RotationTransform(), RotationTransformBasic()}) {
        if (turret && pose.Turret) turret->SetRotation(*pose.Turret);
    }
    for (Transform* barrel : {VerticalRotationTransform(), VerticalRotationTransformBasic()}) {
        if (barrel && pose.Barrel) barrel->SetLocalRotation(*pose.Barrel);
    }
    FinishUnitView();
}

void MapObject::FinishUnitView() {
    // The pool may have returned no view, in which case there is nothing to set up.
    if (!GameObject()) return;
    AfterInstantiate();
    CheckShadowImpl();
    if (GameObject()) DefaultLayer = GameObject()->Layer();
}

// The end of a view

void MapObject::ReleaseGameObject(bool immediate, bool forceDelete) {
    // The steps up to the check for a view also run when there is none, for example while one is
    // still loading.
    ReleaseGameObjectCts();
    EffectsControllerBaseHelper::OnRelease(EffectsController.Get());
    EffectsController = {};
    ClearLinkTransformHelper();
    UnregisterBoost(/*fade=*/false);
    FreezeGameObjectRenderMgr::instance().UnregisterMapObject(*this, /*in_withFadeout=*/false);
    if (immediate) JobHelper::kill_job(_resLostCountJob);
    SceneObject* view = GameObject();
    if (!view) return;

    // The pool may hand this view out again, so highlight, layer, LOD and effects are undone
    // before it is returned.
    HighlightOnSelectMgr::instance().StopHiglightSelectForObject(view);
    // An empty list also ends the fade in Higlight() at its next step.
    _materialsToHighlight.clear();
    SetDefaultLayer();
    if (LODScript() && LODScript()->ActiveLOD()) LODScript()->ActiveLOD()->SetActive(false);
    DisableBasicEffects();
    UpdateSubscriptionToLODEvents(/*unsubscribe=*/true);
    // Code, version and type have to match those the view was requested with, so _instanceCode
    // must still be the old one.
    ObjectsPool::instance().disable_obj(view, _instanceCode, GetAssetVersion(), GetPrefabType(), forceDelete);
    // The hook runs while _gameObject is still set; the field and the cached items are cleared
    // after it.
    BeforeGOChanged();
    _gameObject = {};
    ResetItems();
}

void MapObject::DisableBasicEffects() {
    // Inactive effects are included, as they belong to the pooled view too. The caller must have
    // made sure that there is a view.
    for (BasicEffectSetter* effect : GameObject()->GetComponentsBelow<BasicEffectSetter>(Search::WithInactive))
        effect->OnReturnToPool();
}

void MapObject::ResetZergObjects() {
    SetObjectTransformOverridenForBubbles(nullptr);
}

void MapObject::SetPreview() {
    HideBacklayer();
    _preview = true;
}

} // namespace orvanta
