/*
 * Finds the scene parts that make up a map object's model and applies pose, layer, activity,
 * textures and shadows to them. The lookups hang on one another: the game object leads to the
 * common properties and the LOD script, the active LOD to its own properties, and those to the
 * transforms. A change of LOD therefore drops just the caches that depend on the LOD, while a new
 * game object needs them all dropped first. Accessors answer a missing part with null or with an
 * empty or neutral value.
 */
#include "battle/objects/MapObject.h"

#include "app/signals/ScreenSignals.h"
#include "assets/bundles/AssetDownloaderMaterialManager.h"
#include "battle/objects/LinkTransformHelper.h"
#include "battle/objects/ObjectHelpers.h"
#include "battle/paths/MovementAlgorithms.h"
#include "battle/units/Unit.h"
#include "config/GlobalConstants.h"
#include "core/scene/TransformHelper.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/motion/Animation.h"
#include "engine/scene/Layers.h"
#include "render/managers/ShadowRenderPSMgr.h"
#include "render/quality/GraphicSettingsMgr.h"
#include "render/quality/LODScript.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/ModelParts.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/controllers/ViewInterfaces.h"

namespace orvanta {

using namespace objects;

// The inited flag, not the part, marks a finished search, so a search that found nothing is
// remembered too and is not repeated. In return, a component added later stays unseen until the
// cache is reset.
template <class Cache> static auto* LookUpOnce(Cache& cache, auto find) {
    if (!cache.inited) {
        cache.part = find();
        cache.inited = true;
    }
    return cache.part.Get();
}

static Animation* AnimationOn(const Transform* part) {
    return part ? part->GetComponent<Animation>() : nullptr;
}

// The pointer to member lets one helper serve both property components, the common one and the one
// of the LOD.
template <class Owner> static Transform* PartOf(const Owner* owner, Handle<Transform> Owner::*part) {
    return owner ? (owner->*part).Get() : nullptr;
}

ObjectPropertiesCommon* MapObject::GOPropertiesCommon() const {
    return LookUpOnce(_goPropertiesCommon, [this] { return ComponentOf<ObjectPropertiesCommon>(GameObject()); });
}

LODScript* MapObject::LODScript() const {
    return LookUpOnce(_lodScript, [this] { return ComponentOf<orvanta::LODScript>(GameObject()); });
}

// Comes from the active LOD, so the cached answer is good for that LOD alone. Without
// ResetLODItems after a switch, the transforms below would still be those of the former LOD.
ObjectProperties* MapObject::GOProperties() const {
    return LookUpOnce(_goProperties, [this] {
        return ComponentOf<ObjectProperties>(LODScript() ? LODScript()->ActiveLOD() : nullptr);
    });
}

Animation* MapObject::AnimationItem() const {
    return LookUpOnce(_animationItem, [this] { return AnimationOn(MainTransform()); });
}

// Rests on the common properties, so unlike AnimationItem it stays valid when the LOD changes.
Animation* MapObject::BasicAnimationItem() const {
    return LookUpOnce(_basicAnimationItem, [this] { return AnimationOn(BasicTransform()); });
}

// Searched for on each call, so the reset methods have nothing to clear for it.
SelectionWidthHeight* MapObject::SelectionWidthHeight() const {
    return ComponentOf<orvanta::SelectionWidthHeight>(GameObject());
}

Transform* MapObject::ObjectTransform() const {
    return PartOf(GOPropertiesCommon(), &ObjectPropertiesCommon::ObjectTransform);
}

Transform* MapObject::BasicTransform() const {
    return PartOf(GOPropertiesCommon(), &ObjectPropertiesCommon::BasicTransform);
}

Transform* MapObject::RotationTransformBasic() const {
    return PartOf(GOPropertiesCommon(), &ObjectPropertiesCommon::RotationTransform);
}

Transform* MapObject::VerticalRotationTransformBasic() const {
    return PartOf(GOPropertiesCommon(), &ObjectPropertiesCommon::VerticalBasicRotationTransform);
}

// This getter and the next two go through the LOD's own properties and can give another transform
// after a LOD change. The ones above read the common properties, which do not depend on the LOD.
Transform* MapObject::MainTransform() const {
    return PartOf(GOProperties(), &ObjectProperties::MainTransform);
}

Transform* MapObject::RotationTransform() const {
    return PartOf(GOProperties(), &ObjectProperties::RotationTransform);
}

Transform* MapObject::VerticalRotationTransform() const {
    return PartOf(GOProperties(), &ObjectProperties::VerticalRotationTransform);
}

MapObject::Transforms MapObject::WorkingTransforms() const {
    return GOPropertiesCommon() ? Transforms(GOPropertiesCommon()->WorkingTransforms) : Transforms();
}

MapObject::Transforms MapObject::DisabledOnSelectTransforms() const {
    return GOPropertiesCommon() ? Transforms(GOPropertiesCommon()->DisabledOnSelectTransforms) : Transforms();
}

MapObject::Transforms MapObject::DisabledOnFreezeTransforms() const {
    return GOPropertiesCommon() ? Transforms(GOPropertiesCommon()->DisabledOnFreezeTransforms) : Transforms();
}

bool MapObject::RotateToTargetDamagePoint() const {
    return GOPropertiesCommon() && GOPropertiesCommon()->RotateToTargetDamagePoint();
}

float MapObject::TurretRotationAroundUpAngle() const {
    return GOPropertiesCommon() ? GOPropertiesCommon()->TurretRotationAroundUpAngle() : 0;
}

float MapObject::TurretAngleSpeed() const {
    return GOPropertiesCommon() ? GOPropertiesCommon()->TurretAngleSpeed() : 0;
}

// The fallback is 1 where the two getters above use 0, so an object without common properties
// counts as one animation per cell.
float MapObject::AnimationsPerCell() const {
    return GOPropertiesCommon() ? GOPropertiesCommon()->AnimationsPerCell() : 1;
}

std::string MapObject::ModelMovementAlgortihmName() const {
    return GOPropertiesCommon() ? GOPropertiesCommon()->ModelMovementAlgorithmName() : "";
}

// Levels of detail

void MapObject::ResetItems() {
    _goPropertiesCommon = {};
    _lodScript = {};
    _basicAnimationItem = {};
    _goProperties = {};
    _animationItem = {};
    ResetLODItems();
}

// Leaves the common properties, the LOD script and the basic animation cached, since they belong
// to the game object as a whole.
void MapObject::ResetLODItems() {
    _goProperties = {};
    _animationItem = {};
}

// The caches go first because SetActiveLOD and the algorithm name both read through them and would
// otherwise work with parts of the former game object.
void MapObject::ResetGameObjectItems() {
    ResetItems();
    SetActiveLOD();
    Function = MovementAlgorithmsCreator::Create(ModelMovementAlgortihmName());
}

void MapObject::SetActiveLOD() {
    SceneObject* active = LODScript() ? LODScript()->ActiveLOD() : nullptr;
    if (!active) return;
    // The new LOD is switched on before the old one goes off, so the model is not without an
    // active LOD in between.
    active->SetActive(true);
    SceneObject* previous = LODScript()->PreviousLOD();
    // The previous LOD may be the active one, and switching it off would then hide what the lines
    // above have just shown.
    if (previous && previous != active) previous->SetActive(false);
}

// Dropping the caches first makes the steps after it, and later callers, find the parts of the new
// LOD.
void MapObject::LODChangedHandler() {
    ResetLODItems();
    SetActiveLOD();
    UpdateStoragePrefab();
}

void MapObject::UpdateSubscriptionToLODEvents(bool unsubscribe) {
    if (!LODScript()) return;
    // Removing before adding keeps repeated calls from stacking up handlers, and it is all that
    // unsubscribing needs.
    LODScript()->LODChanged.Remove(this, &MapObject::LODChangedHandler);
    if (!unsubscribe) LODScript()->LODChanged.Add(this, &MapObject::LODChangedHandler);
}

// Poses

TransformParams MapObject::GetTransformParams() {
    RefreshTransformParams();
    return _transformParams;
}

// A part that is missing now keeps the data noted earlier, so GetTransformParams can still give
// the last known pose once the game object has gone.
void MapObject::RefreshTransformParams() {
    const auto note = [](std::optional<TransformParams::Data>& data, const Transform* part) {
        if (part) data = {part->Position(), part->Rotation(), part->LocalScale()};
    };
    note(_transformParams.GameObjectTransformData, GameObject() ? &GameObject()->GetTransform() : nullptr);
    note(_transformParams.ObjectTransformData, ObjectTransform());
    note(_transformParams.BasicTransformData, BasicTransform());
    note(_transformParams.RotationTransformData, RotationTransform());
    note(_transformParams.RotationTransformBasicData, RotationTransformBasic());
}

// The helper is made on first demand and needs a game object; without either the result is null.
// Its sync task is not awaited and runs under MapObjectToken.
Transform* MapObject::LinkTransform() {
    if (!_linkTransformHelper && GameObject()) {
        _linkTransformHelper =
            New<LinkTransformHelper>(*GameObject(), Callback<void()>(this, &MapObject::ClearLinkTransformHelper));
        _linkTransformHelper->StartSyncPositionTask(MapObjectToken, ObjectTransform()).Forget();
    }
    return _linkTransformHelper ? _linkTransformHelper->GetLinkTransform() : nullptr;
}

void MapObject::ClearLinkTransformHelper() {
    // The field is emptied before Dispose runs, so a second call, even one coming back through the
    // helper's callback, finds nothing to dispose of.
    if (const auto link = std::exchange(_linkTransformHelper, nullptr)) link->Dispose();
}

void MapObject::UpdateRotation() {
    if (!GameObject()) return;
    Vector3 angles = GameObject()->GetTransform().Euler();
    // Only the turn about the y axis comes from the world's direction; x and z keep the values the
    // transform already has.
    angles.y = static_cast<float>(GetDirectionAngle());
    GameObject()->GetTransform().SetEuler(angles);
    ResetPlatformRotation();
}

// Layers

void MapObject::SetLayer(std::string_view layerName) {
    SetLayer(layerName, GameObject());
}

// Covers the scene objects below obj but not the map objects in Children, which the overload
// taking a number also visits.
void MapObject::SetLayer(std::string_view layerName, SceneObject* obj) {
    if (obj) ObjectLayer::SetLayerForObject(*obj, Layers::Index(layerName), /*includeChilds=*/true);
}

void MapObject::SetLayer(int32_t layer) {
    if (GameObject()) ObjectLayer::SetLayerForObject(*GameObject(), layer, /*includeChilds=*/true);
    // Children get the layer even when this object has no game object of its own.
    for (const Ref<MapObject>& child : Children) child->SetLayer(layer);
}

void MapObject::SetDefaultLayer() {
    // Only the root's layer is compared, which spares the walk through the hierarchy when the
    // object is already back on its default layer.
    if (GameObject() && GameObject()->Layer() != DefaultLayer) SetLayer(DefaultLayer);
    // Each child returns to its own DefaultLayer. This has to follow the SetLayer above, which has
    // just handed the parent's layer down to the children.
    for (const Ref<MapObject>& child : Children) child->SetDefaultLayer();
}

// The camera's mode

void MapObject::SubscribeToGameCameraModeChanged() {
    // With no game object or camera yet, the flag stays false and a later call can still
    // subscribe.
    if (_subscribeToGameCameraModeChanged || !GameObject() || !Holder::GameCamera) return;
    if (IsOneOf(GetObjectType(), MapObjectType::Wall, MapObjectType::Unit, MapObjectType::MilitaryBase)) return;
    Holder::GameCamera->CameraModeChanged.Add(this, &MapObject::OnGameCameraModeChangedHandler);
    _subscribeToGameCameraModeChanged = true;
}

void MapObject::UnsubscribeFromGameCameraModeChanged() {
    // The flag is cleared even when the camera is already gone, so the object can subscribe again
    // later.
    if (std::exchange(_subscribeToGameCameraModeChanged, false) && Holder::GameCamera)
        Holder::GameCamera->CameraModeChanged.Remove(this, &MapObject::OnGameCameraModeChangedHandler);
}

void MapObject::OnGameCameraModeChangedHandler(CameraMode mode) {
    ControlActivityByGameCameraMode(GameObject(), mode);
}

void MapObject::ControlActivityByGameCameraMode(SceneObject* go, CameraMode mode) {
    if (go) ControlGameObjectActivityByCameraMode(*go, mode);
}

// Tagged asteroids are handled first because each of the two tags is shown in one camera mode
// only. An object tagged CampaignAsteroidTag is off in Normal mode, and an untagged one is off in
// Asteroids mode.
void MapObject::ControlGameObjectActivityByCameraMode(SceneObject& go, CameraMode mode) {
    using enum CameraMode;
    if (go.Tag() == GlobalConstants::CampaignAsteroidTag) return go.SetActive(mode == Asteroids);
    if (go.Tag() == GlobalConstants::ZegsCampaignAsteroidTag) return go.SetActive(mode == RuzozAsteroids);
    go.SetActive(IsOneOf(mode, Normal, SplashScreen, Preloader));
}

void MapObject::OnGameCameraSwitchCamera(const GameCameraSwitchCameraSignal& signal) {
    if (!NeedTranslateGameCameraSwitchCameraSignal()) return;
    // A controller that does not implement the listener interface is passed over.
    if (auto* listener = As<ICameraModeChangedListener>(EffectsController.Get()))
        listener->OnGameCameraSwitchCamera(signal.GameCameraSwitchCameraType);
}

// Downloaded textures

void MapObject::SubscribeToBeforeMaterialTextureChanged() {
    // On mobile platforms the object does not subscribe and the flag stays false, so the matching
    // unsubscribe returns at once.
    if (_subscribedToBeforeMaterialTextureChanged || !GameObject() || PlatformHelper::IsMobilePlatform()) return;
    AssetDownloaderMaterialManager::BeforeMaterialTextureChanged.Add(this,
                                                                     &MapObject::BeforeMaterialTextureChangedHandler);
    _subscribedToBeforeMaterialTextureChanged = true;
}

void MapObject::UnsubscribeFromBeforeMaterialTextureChanged() {
    if (!std::exchange(_subscribedToBeforeMaterialTextureChanged, false)) return;
    AssetDownloaderMaterialManager::BeforeMaterialTextureChanged.Remove(
        this, &MapObject::BeforeMaterialTextureChangedHandler);
}

void MapObject::BeforeMaterialTextureChangedHandler(Texture2D& texture) {
    ReplaceMaterialTexture(texture);
}

void MapObject::ReplaceMaterialTexture(Texture& texture) {
    const std::string& arrived = texture.Name();
    for (const Handle<Material>& material : _materialsToHighlight) {
        if (!material) continue;
        // The suffix that copied materials carry would spoil the comparison: "tank (Instance)" has
        // to become "tank" to be found in a texture called "tank_diffuse".
        const std::string name = Strings::Replace(material->Name(), " (Instance)", "");
        // Either name may contain the other. The last test also accepts a material with an
        // unrelated name whose present main texture is called the same as the new one.
        if (arrived.find(name) != std::string::npos || name.find(arrived) != std::string::npos ||
            (material->MainTexture() && material->MainTexture()->Name() == arrived))
            material->SetMainTexture(&texture);
    }
}

// What is drawn

bool MapObject::SetActiveToRender(bool active) {
    if (!GameObject()) return false;
    // Includes renderers on inactive objects, so they have the right state if they are activated
    // later. The objects themselves stay as they are, unlike in SetActiveStateToRootObject.
    for (Renderer* renderer : GameObject()->GetComponentsBelow<Renderer>(Search::WithInactive))
        renderer->SetEnabled(active);
    return true;
}

void MapObject::SetActiveStateToRootObject(RootObjectActiveState in_state) {
    // Remembered before the game object is checked, so the wish is kept even when there is nothing
    // to switch yet.
    _rootObjectAtiveState = in_state;
    if (!GameObject()) return;
    if (!IsOneOf(in_state, RootObjectActiveState::DISABLE, RootObjectActiveState::ENABLE))
        throw ArgumentError("in_state", "The state is unknown");
    GameObject()->SetActive(in_state == RootObjectActiveState::ENABLE);
}

void MapObject::EnableTransform(Transform* t) {
    if (t) t->GetSceneObject().SetActive(true);
}

void MapObject::DisableTransform(Transform* t) {
    if (t) t->GetSceneObject().SetActive(false);
}

void MapObject::CheckShadowImpl() {
    // The two kinds of shadow exclude each other. With shadow maps on, the LODs cast real shadows
    // and the plane is unregistered; with them off, the plane is registered only if the common
    // properties ask for it.
    const bool hasShadowMap = _graphicSettingsMgr->ShadowmapEnable();
    if (!hasShadowMap && GOPropertiesCommon() && GOPropertiesCommon()->ShadowPlaneEnable())
        ShadowRenderPSMgr::instance().RegisterShadow(As<Unit>(this));
    else
        ShadowRenderPSMgr::instance().UnregisterShadow(As<Unit>(this), /*in_smoothly=*/false);
    if (LODScript()) LODScript()->SetCastShadowsForAllLods(hasShadowMap);
}

} // namespace orvanta
