// Models that the interface shows: their loads, and how they are made ready.

#include "ui/forms/FormUtility.h"
#include "assets/resources/ResourcesManager.h"
#include "battle/units/Unit.h"
#include "config/ConfigQueryHelpers.h"
#include "core/scene/AnimationEx.h"
#include "core/scene/TransformHelper.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/particles/Particles.h"
#include "engine/motion/Animation.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Animator.h"
#include "features/upgrade/InfoSetupData.h"
#include "render/managers/BackPlateDescHolder.h"
#include "render/managers/BackPlateRenderMgr.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/LODScript.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/graphics/UIRenderer3DConfig.h"
#include "visuals/animation/IUnscaleTimeSourceUser.h"
#include "visuals/animation/UnscaledTimeParticleController.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/HeroViewControllerBase.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/controllers/PureRendererModelHideTransforms.h"
#include "visuals/destruction/UniversalDamageViewControllerBase.h"
#include "visuals/projectiles/FireballViewController.h"
#include "visuals/selection/BuffHighlightColorSchemeHolder.h"

namespace orvanta {

// ---- Made ready

void FormUtility::SetupAnimationsForUnscaledTime(SceneObject* object) {
    // Callers may pass the result of a lookup or load that gave nothing.
    if (!object) return;
    for (Animator* animator : object->GetComponentsBelow<Animator>(Search::WithInactive))
        animator->SetUnscaledTime(true);
    // GetOrAdd keeps a second call for the same object from adding another AnimationEx.
    for (Animation* animation : object->GetComponentsBelow<Animation>(Search::WithInactive))
        animation->GetSceneObject().GetOrAddComponent<AnimationEx>();
    // One particle system anywhere below is enough; the single controller then sits on the root
    // object, not on the system itself.
    if (object->GetComponentBelow<ParticleSystem>(Search::WithInactive))
        object->GetOrAddComponent<UnscaledTimeParticleController>().ResetParticles();
    for (auto* user : object->GetComponentsBelow<IUnscaleTimeSourceUser>(Search::WithInactive))
        user->SetUseUnscaleTimeSource(true);
}

// Does nothing beyond the LOD switch when the object has no properties or no BasicTransform. A
// BasicTransform without an Animation is fine too, as SetLoopAnimationAndPlay accepts null.
void FormUtility::PlayDefaultAnimation(SceneObject& object, bool usePureAnimation) {
    if (auto* levels = object.GetComponent<LODScript>()) levels->SwitchToBestLookLOD();
    const auto* properties = object.GetComponent<ObjectPropertiesCommon>();
    if (properties && properties->BasicTransform)
        SetLoopAnimationAndPlay(properties->BasicTransform->GetComponent<Animation>(), usePureAnimation);
}

void FormUtility::SetLoopAnimationAndPlay(Animation* animation, bool usePureAnimation) {
    // The state is looked up by the name of the default clip. A missing animation, a missing
    // default clip and a clip without a state all end in null, and then nothing is played.
    AnimationState* state =
        animation && animation->DefaultClip() ? animation->State(animation->DefaultClip()->Name()) : nullptr;
    if (!state) return;
    state->SetLoop(true);
    animation->Play(state->Name());
    if (usePureAnimation) animation->GetSceneObject().GetOrAddComponent<AnimationEx>();
}

// Brings a model into the pose and state that the interface shows. The loads below call it once
// the model is known to be wanted and before the renderer gets it, so the renderer receives a
// finished model.
void FormUtility::PrepareForGuiRenderer(SceneObject* object, MapObject* mapObject, bool isUnit) {
    if (!object) return;
    if (auto* levels = object->GetComponent<LODScript>()) levels->SwitchToBestLookLOD();
    if (const auto* properties = object->GetComponent<ObjectPropertiesCommon>()) {
        // The body stands on the ground.
        if (Transform* body = properties->ObjectTransform.Get())
            body->SetPosition({body->LocalPosition().x, 0, body->LocalPosition().z});
        // The turret loses whatever rotation the model arrived with, so that the same model looks
        // the same each time it is shown.
        if (Transform* turret = properties->RotationTransform.Get()) turret->SetRotation({});
    }
    const auto* config = object->GetComponent<UIRenderer3DConfig>();
    // The && binds tighter than the ?:. A config that overrides the default decides alone, even
    // against isUnit: a unit with NeedPlayDefaultAnimation false stays still, and a building with
    // true plays. Without such a config only units play.
    if (config && config->OverrideSetupDefaultAnimation ? config->NeedPlayDefaultAnimation : isUnit)
        PlayDefaultAnimation(*object, true);
    if (auto* hidden = object->GetComponent<PureRendererModelHideTransforms>()) hidden->SetVisibility(false);
    if (auto* controller = object->GetComponent<EffectsControllerBase>())
        EffectsControllerBaseHelper::AfterInstantiate(controller, mapObject, true);
    if (auto* damage = object->GetComponent<UniversalDamageViewControllerBase>()) damage->SetEnabled(false);
    if (auto* fireball = object->GetComponentBelow<FireballViewController>(Search::WithInactive))
        fireball->isRenderer3D = true;
}

// ---- Loads

namespace {

using Model = Handle<SceneObject>;

// Takes its number from the renderer when it is constructed, so it has to be made before the first
// co_await of a load. Say two loads get 4 and 5 and the model of 4 arrives last: 4 is no longer
// the latest, IsWanted is false and that model goes back to the pool.
class ModelRequest { // one load for a renderer
public:
    ModelRequest(const Handle<UIRenderer3D>& renderer, CancellationToken token)
        : _renderer(renderer)
        , _token(std::move(token))
        , _number(renderer ? renderer->BeginModelRequest() : 0) {}
    // Ask again after each co_await, as the renderer may be gone, the token cancelled or a newer
    // load begun in the meantime. The handle is tested first because the last test calls into the
    // renderer.
    bool IsWanted() const { return _renderer && !_token.IsCancelled() && _renderer->IsLatestModelRequest(_number); }

private:
    Handle<UIRenderer3D> _renderer;
    CancellationToken _token;
    // 0 when there was no renderer; IsWanted then fails on the handle before it looks at the
    // number.
    int32_t _number;
};

// Accepts an empty handle, so the loads can use one exit both for a model that did not come and
// for one that came too late.
void GiveBack(const Model& model) {
    if (model) ObjectsPool::instance().disable_obj(model.Get(), ObjectPrefabType::Unknown, true);
}

// Not a coroutine itself: it moves its arguments into the pool's request and hands on the task.
Task<Model> RequestModel(std::string code, std::string version, ObjectPrefabType type, CancellationToken token) {
    return ObjectsPool::instance().request_obj_instance_async(std::move(code), std::move(version), {}, {}, type,
                                                              std::move(token), {}, true);
}

// Asks for two labels, the model's own and the one its class shares: code "a" with classId "b"
// gives "a" and "b_common". The loads await it before they request the instance.
Task<> PrewarmModel(const std::string& code, const std::string& classId) {
    return StaticDependenciesHolder::ResourcesManager->CatalogPrewarmLabelsAsync({code, classId + "_common"},
                                                                                 MapState::Builder, {});
}

// The arguments are taken by value because the caller does not wait: the coroutine has to own them
// across its co_await.
Task<> ShowByPath(Handle<UIRenderer3D> renderer, std::string path, CancellationToken token) {
    const ModelRequest request(renderer, token);
    if (renderer) renderer->GetSceneObject().SetActive(false);
    const Model model = co_await ObjectsPool::instance().request_obj_instance_by_path_async(path, token);
    // The renderer stays hidden when there is no model, so no stale one comes back into view.
    if (!model) co_return;
    // Must come before the renderer is touched again, since the handle may have become empty
    // during the load.
    if (!request.IsWanted()) co_return GiveBack(model);
    renderer->GetSceneObject().SetActive(true);
    renderer->SetObjectToRender(model.Get());
}

// The platform that an improved building stands on; false when the model is not wanted any more.
Task<bool> AddPlatform(Model model, Ref<MapObject> mapObject, CancellationToken token) {
    // mapObject must not be null; SetModelToRenderer checks that before the call.
    const BACKPLATE_TYPE_ENUM type = mapObject->BackplateType();
    // The plain type needs no platform. That counts as success, as does an empty prefab name
    // below.
    if (type == BACKPLATE_TYPE_ENUM::BASE) co_return true;
    const std::string name = StaticDependenciesHolder::BackplateRender->GetPlatformPrefabName(*mapObject, type);
    if (name.empty()) co_return true;
    const Model platform = co_await RequestModel(name, "1", ObjectPrefabType::Effect, token);
    // The wait may have outlived the model. The platform is not attached yet, so it has to be
    // given back here on its own. Only the token is asked; whether a newer load has begun is for
    // the caller to check with IsWanted.
    if (token.IsCancelled() || !model) {
        GiveBack(platform);
        co_return false;
    }
    // A platform that could not be loaded does not stop the building from being shown without it.
    if (!platform) co_return true;
    TransformHelper::LinkAndResetTransform(&model->GetTransform(), &platform->GetTransform());
    if (auto* controller = platform->GetComponent<EffectsControllerBase>())
        EffectsControllerBaseHelper::AfterInstantiate(controller, nullptr, true);
    co_return true;
}

} // namespace

bool FormUtility::SetModelToRenderer(UIRenderer3D& renderer, const std::string& path) {
    // Works at once and without the pool: the template is looked up, and the renderer gets a fresh
    // copy so that the template itself stays unchanged.
    const Model source = StaticDependenciesHolder::ResourcesManager->FindTemplateForPath(path, true);
    if (source) renderer.SetObjectToRender(SceneObject::Instantiate(*source));
    return bool(source);
}

void FormUtility::SetModelToRendererByPath(Renderer3D renderer, std::string path, CancellationToken token) {
    // Nobody awaits this load, so the caller learns nothing about its outcome. Cancelling the
    // token or starting a newer load is how to call it off.
    ShowByPath(std::move(renderer), std::move(path), std::move(token)).Forget();
}

Task<bool> FormUtility::SetModelToRendererAsync(Renderer3D renderer, std::string path, CancellationToken token,
                                                Callback<void(bool)> cb) {
    const ModelRequest request(renderer, token);
    const Model model = co_await RequestModel(path, "", ObjectPrefabType::Unknown, token);
    // Decided once, so that what happens to the model, the callback and the task's result agree.
    const bool isShown = model && request.IsWanted();
    if (isShown)
        renderer->SetObjectToRender(model.Get());
    else
        GiveBack(model);
    // Told in both cases, and before the awaiting caller gets the result.
    cb(isShown);
    co_return isShown;
}

Task<bool> FormUtility::SetModelToRendererAsync(Renderer3D renderer, std::string code, std::string folderName,
                                                CancellationToken token, Callback<void(bool)> cb) {
    // Turns folder and code into a path with version "1" and leaves the rest to the overload
    // above, including the request number.
    return SetModelToRendererAsync(std::move(renderer), ResourcesManager::GetTemplatePath(folderName, code, "1"),
                                   std::move(token), std::move(cb));
}

Task<> FormUtility::SetModelToRendererUnit(Renderer3D renderer, Ref<MapObject> in_logicMapObject, std::string unitCode,
                                           std::string unitClass, BUFF_HIGHLIGHT_TYPE_ENUM in_rimHiglightType,
                                           std::string asset_version, CancellationToken token) {
    // Numbered before the prewarm: the order of the loads counts, not which prewarm ends first.
    const ModelRequest request(renderer, token);
    co_await PrewarmModel(unitCode, unitClass);
    const Model model = co_await RequestModel(unitCode, asset_version, ObjectPrefabType::Unit, token);
    if (!model || !request.IsWanted()) co_return GiveBack(model);
    renderer->GetSceneObject().SetActive(true);
    // The map object may be null here; it is handed on for the effects controller.
    PrepareForGuiRenderer(model.Get(), in_logicMapObject.get(), true);
    renderer->SetObjectToRender(model.Get());
    // Models with a HeroViewControllerBase are left without the highlight, whatever type was asked
    // for.
    if (in_rimHiglightType != BUFF_HIGHLIGHT_TYPE_ENUM::NONE && !model->GetComponent<HeroViewControllerBase>())
        BuffHighlightColorSchemeHolder::SetHighlightToGameObject_ForUIRender(*model, in_rimHiglightType);
}

Task<> FormUtility::SetModelToRenderer(Renderer3D renderer, Ref<MapObject> in_logicMapObject, bool in_isUnit,
                                       std::string code, std::string classId, std::string asset_version,
                                       std::string builderSuffix, CancellationToken token) {
    const ModelRequest request(renderer, token);
    // An override replaces the code and skips the prewarm, whose labels would belong to the code
    // that is not used. classId plays no part then. The builder suffix is still appended, to
    // whichever code was chosen.
    if (in_logicMapObject && !in_logicMapObject->ModuleOverridePrefabCode.empty())
        code = in_logicMapObject->ModuleOverridePrefabCode;
    else
        co_await PrewarmModel(code, classId);
    const Model model = co_await RequestModel(code + builderSuffix, asset_version, ObjectPrefabType::MapObject, token);
    if (!model || !request.IsWanted()) co_return GiveBack(model);
    renderer->GetSceneObject().SetActive(true);
    // Runs before the platform is loaded, so it reaches the components of the model alone.
    SetupAnimationsForUnscaledTime(model.Get());
    if (in_logicMapObject) co_await AddPlatform(model, in_logicMapObject, token);
    // Loading the platform was another wait, so the check from above no longer holds. The model
    // itself may be gone too, which GiveBack accepts.
    if (!model || !request.IsWanted()) co_return GiveBack(model);
    PrepareForGuiRenderer(model.Get(), in_logicMapObject.get(), in_isUnit);
    renderer->SetObjectToRender(model.Get());
}

// The fallback stands in for a missing key only; a key that is present but holds an empty text
// gives that empty text.
static std::string Text(const Dictionary& config, std::string_view key, std::string_view fallback) {
    const Value* value = config.Find(key);
    return value ? value->ToText() : std::string(fallback);
}

Task<> FormUtility::SetModelToRenderer(Renderer3D target, std::string code, InfoSetupData data, Callback<void()> cb) {
    const ConfigQueryHelpers& queries = *StaticDependenciesHolder::ConfigQueryHelpers;
    // The tables are asked first, by the code; the config that the card's data carries is used
    // only when they have none.
    Ref<Dictionary> config = data.IsUnit ? queries.GetConfigAllUnitsByCode(code) : queries.GetConfigItemByCode(code);
    if (!config) config = data.GetConfig();
    if (config) {
        const std::string classId = Text(*config, "class_id", ""), version = Text(*config, "asset_version", "1");
        // data is the coroutine's own copy, so it lasts through the loads awaited below.
        const CancellationToken token = data.CancellationTokenSource.Token();
        if (data.IsUnit) {
            // Starts from a defined value, since the call below gets it to fill in and its result
            // is not looked at.
            BUFF_HIGHLIGHT_TYPE_ENUM glow{};
            Unit::IsLvlRimHiglightUsed(*config, glow);
            co_await SetModelToRendererUnit(target, data.SelectedObject, code, classId, glow, version, token);
        } else {
            // The false says that this is no unit, so the default animation plays only if the
            // model's own UIRenderer3DConfig asks for it.
            co_await SetModelToRenderer(target, data.SelectedObject, false, code, classId, version,
                                        Text(*config, "builder_suffix", ""), token);
        }
    }
    // Called also when there was no config or the model was dropped: it says that the work is
    // over, not that something is shown.
    cb();
}

} // namespace orvanta
