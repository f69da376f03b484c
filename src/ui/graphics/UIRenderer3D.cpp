/*
 * Shows a 3D model inside the interface by drawing it with a shared camera into a texture that a
 * RawImage displays. SetObjectToRender takes the model over, hangs it under a root of its own and
 * switches its renderers off. In each late frame OnLateFrame decides whether a picture is due, and
 * Render switches the renderers on just for that one drawing. Construct has to supply the camera
 * before a model is set, or the model gets neither the camera's layer nor its lights. LetGoOfModel
 * undoes it all and either ends the model or gives it back.
 */
#include "ui/graphics/UIRenderer3D.h"

#include "config/ConfigConstants.h"
#include "core/collections/Extentions.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/Maths.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Lines.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/PointerData.h"
#include "engine/ui/layout/Magnifier.h"
#include "render/managers/GameObjectMaterialSwitchMgr.h"
#include "render/quality/PerformanceMonitor.h"
#include "ui/forms/FormUtility.h"
#include "ui/graphics/UIRenderer3DConfig.h"
#include "visuals/animation/UnscaledTimeParticleController.h"
#include "visuals/camera/RenderCamera.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

static const Registered<UIRenderer3D> registered;
static const Registered<UIDraggableRenderer3D> registeredDraggable;

UIRenderer3D::UIRenderer3D() = default;
UIRenderer3D::~UIRenderer3D() = default;

void UIRenderer3D::Construct(RenderCamera& renderCamera) {
    _renderCamera = &renderCamera;
}

void UIRenderer3D::OnCreate() {
    _image = GetSceneObject().GetComponent<RawImage>();
    // Without an image no texture is made, and Render then returns early.
    if (!_image) return;
    const Vector2 size = FormUtility::ConvertGuiResolutionToRealResolution(_image->Rectangle().SizeDelta());
    CreateRenderTexture(int32_t(size.x), int32_t(size.y));
    _image->SetTexture(_renderTexture);
    // The image is invisible until there is a picture.
    _image->SetColor({1, 1, 1, 0});
}

void UIRenderer3D::CreateRenderTexture(int32_t width, int32_t height) {
    if (width <= 0 || height <= 0) {
        zoLog::Error("UIRenderer3D", Format("CreateRenderTexture => CheckSize => width: {0}, height: {1}, path: {2}",
                                            width, height, Extentions::Path(&GetTransform())));
        // The texture becomes a square of the largest of the three: 0 by 200 gives 200 by 200, and
        // 0 by 0 gives 50 by 50.
        width = height = std::max({width, height, ErrorSize});
    }
    const int32_t samples = PlatformHelper::IsMobilePlatform() ? ConfigConstants::mobile_render3d_anti_aliasing
                            : PlatformHelper::IsWebGl          ? ConfigConstants::webgl_render3d_anti_aliasing
                                                               : ConfigConstants::default_render3d_anti_aliasing;
    _renderTexture = RenderTexture::Make({.Width = width, .Height = height, .DepthBits = 24, .Samples = samples});
    // The picture is shown pixel by pixel.
    _renderTexture->SetFilter(TextureFilter::Point);
}

// A form that is shown larger needs more pixels. They are those of a new picture.
void UIRenderer3D::FollowMagnifier() {
    const auto* magnifier = GetSceneObject().GetComponentAbove<Magnifier>();
    // The former scale is needed because the texture already has it in its size: 64 pixels going
    // from 1 to 1.5 become 96, and going back 96 * 1 / 1.5 = 64.
    const float scale = magnifier ? magnifier->GetTransform().LocalScale().x : 1, former = std::exchange(_scale, scale);
    if (scale == former || !_renderTexture) return;
    const auto magnified = [&](int32_t size) { return Maths::RoundToInt(static_cast<float>(size) * scale / former); };
    _renderTexture->Resize(magnified(_renderTexture->Width()), magnified(_renderTexture->Height()));
    // A picture that was to be drawn only once must be drawn again at the new size.
    _rttCompleted = false;
}

void UIRenderer3D::OnEnable() {
    if (_objectToRender) _objectToRender->SetActive(true);
}

void UIRenderer3D::OnDisable() {
    if (_objectToRender) _objectToRender->SetActive(false);
}

void UIRenderer3D::OnRemoved() {
    LetGoOfModel();
    if (_renderTexture) DestroyObject(_renderTexture);
}

static void End(SceneObject& model) {
    // The model has just been switched off by LetGoOfModel, so a search without inactive objects
    // would miss its controllers.
    for (auto* controller : model.GetComponentsBelow<EffectsControllerBase>(Search::WithInactive))
        EffectsControllerBaseHelper::OnRelease(controller);
    if (GameObjectMaterialSwitchMgr::IsReady())
        GameObjectMaterialSwitchMgr::instance().RemoveAllEffectsMaterialFromGameObject(model);
    DestroyObject(&model);
}

void UIRenderer3D::LetGoOfModel(const SceneObject* next) {
    // The renderers are off between pictures. They come on again first, so that a model given back
    // can be seen once its owner activates it.
    SetActiveToRenderList(_renderElementsArray, true);
    _renderElementsArray.clear();
    if (const Handle<SceneObject> model = std::exchange(_objectToRender, nullptr)) {
        model->SetActive(false);
        // When the same model is set again it is let go and taken anew, but must not be ended in
        // between.
        if (AutoDestroyObject && model != next) End(*model);
    }
    if (const Handle<SceneObject> root = std::exchange(m_rotatorObj, nullptr)) {
        // The model is a child of the root and would be destroyed along with it.
        root->GetTransform().DetachChildren();
        DestroyObject(root);
    }
    // The rotator was a component of the root.
    rotator = nullptr;
}

void UIRenderer3D::SetActiveToRenderList(const std::vector<Handle<Renderer>>& list, bool active) {
    for (const Handle<Renderer>& renderer : list)
        if (renderer) renderer->SetEnabled(active);
}

void UIRenderer3D::SetAlpha(float alpha) {
    // Kept apart from the image's colour, whose alpha hides the image before the first picture.
    // Fading therefore cannot reveal it early.
    if (_image) _image->SetRendererAlpha(alpha);
}

void UIRenderer3D::SetObjectToRender(SceneObject* object) {
    LetGoOfModel(object);
    _objectToRender = object;
    if (!object) return;
    UIRenderer3DConfig* config = object->GetComponent<UIRenderer3DConfig>();
    if (!config) {
        config = &object->AddComponent<UIRenderer3DConfig>();
        config->SetDefault();
    }
    Config = config;
    if (_renderCamera) {
        // The model takes the layer of the render camera.
        object->SetLayerOfAll(_renderCamera->GetSceneObject().Layer());
        _renderCamera->SetLight(
            (config->LightPropHolder ? config->LightPropHolder : _renderCamera->DefaultLightPropHolder).Get());
    }
    // The rotator turns this root and not the model, so the model keeps its own local placement,
    // and the offset turns with the root.
    SceneObject& root = SceneObject::Create("GUI_3DRenderRootObj for: " + object->Name());
    m_rotatorObj = &root;
    object->GetTransform().SetParent(&root.GetTransform(), false);
    object->GetTransform().ResetLocal();
    object->GetTransform().SetLocalPosition(config->positionOffset);
    if (config->rotate) rotator = &root.AddComponent<RotateObjectForUI>();
    SetupModel(*object, *config);

    // Collected after SetupModel, so that the renderers of an added shadow are switched on and off
    // with the rest.
    for (Renderer* renderer : object->GetComponentsBelow<Renderer>(Search::WithInactive))
        _renderElementsArray.emplace_back(renderer);
    SetActiveToRenderList(_renderElementsArray, false);
    if (auto* controller = object->GetComponent<EffectsControllerBase>()) controller->OnUIRender3DSetupComplete();
    _rttCompleted = false;
}

void UIRenderer3D::SetupModel(SceneObject& model, const UIRenderer3DConfig& config) {
    if (config.destroyTrailRenderers)
        for (TrailRenderer* trail : model.GetComponentsBelow<TrailRenderer>(Search::WithInactive)) DestroyObject(trail);
    if (Transform* basic = model.GetTransform().FindChild("_ObjectPrefab/basic")) basic->SetLocalPosition({0, 0, 0});
    if (config.OverrideSetupDefaultAnimation && config.NeedPlayDefaultAnimation)
        FormUtility::PlayDefaultAnimation(model, true);
    if (const SceneObject* source =
            config.hasUnitShadow ? Resources::Load<SceneObject>("Other/UnitsShadow") : nullptr) {
        SceneObject& shadow = *SceneObject::Instantiate(*source, model.GetTransform());
        shadow.GetTransform().SetLocalScale(Vector3{1, 1, 1} * config.shadowScale);
        // The layer of the model was set before the shadow existed, so the shadow needs it
        // separately.
        shadow.SetLayerOfAll(model.Layer());
    }
    model.GetOrAddComponent<UnscaledTimeParticleController>();
}

void UIRenderer3D::OnLateFrame() {
    // Comes first because a new scale clears _rttCompleted, and the picture is then redrawn in
    // this same frame.
    if (_objectToRender) FollowMagnifier();
    const bool isSlow = PerformanceMonitor::DisableRTT() && !MovesWhenSlow;
    // A model not drawn yet is always due. After that it is drawn in each late frame, unless
    // frames are slow or onlyOneRTT is set; MovesWhenSlow lifts only the first of these.
    const bool isDue = _objectToRender && !(_rttCompleted && (isSlow || onlyOneRTT));
    // A model that is not redrawn must not turn unseen, or it would jump at its next picture.
    if (rotator) rotator->SetEnabled(isDue && !rotatorDisabled);
    if (isDue) Render();
}

void UIRenderer3D::Render() {
    Camera* camera = _renderCamera ? _renderCamera->Camera() : nullptr;
    if (!camera || !_renderTexture) return;
    _objectToRender->SetActive(true);
    if (!Config) return;
    Transform& eye = _renderCamera->GetTransform();
    // The camera is shared, so its place and lens are set anew for each picture; the last user may
    // have left others.
    eye.SetLocalPosition(Config->cameraPosition);
    eye.SetLocalRotation(FromEuler(Config->cameraRotation));
    camera->SetFieldOfView(Config->OverrideCameraFOV ? Config->CameraFOV : DEFAULT_CAMERA_FOV);
    camera->SetOrthographic(Config->OrtographicCamera);
    camera->SetOrthographicSize(Config->OrtographicCameraSize);
    camera->SetBackgroundColor(CameraColor);

    SetActiveToRenderList(_renderElementsArray, true);
    camera->SetTarget(_renderTexture);
    // The camera renders also while it is switched off, as it always is.
    camera->Render();
    // Released so that the shared camera does not stay tied to this element's texture.
    camera->SetTarget(nullptr);
    SetActiveToRenderList(_renderElementsArray, false);
    _rttCompleted = true;
    // Only the first picture makes the image opaque. Later ones leave alone a colour that was set
    // since.
    if (!std::exchange(_hasRTT, true) && _image) _image->SetColor({1, 1, 1, 1});
}

// ---- Turned by a finger

bool UIDraggableRenderer3D::CanTurn() const {
    // The rotator exists only when the config has rotate set, so a model that does not turn by
    // itself cannot be dragged either.
    return rotator && Config && !Config->disableRotationByDrag;
}

void UIDraggableRenderer3D::OnBeginDrag(PointerData*) {
    if (!CanTurn()) return;
    // The flag is needed besides switching the rotator off, because OnLateFrame would switch it on
    // again.
    rotatorDisabled = true;
    rotator->SetEnabled(false);
}

void UIDraggableRenderer3D::OnDrag(PointerData* data) {
    // A finger that moves 30 pixels to the left has a delta of -30 and turns the model by +30
    // degrees.
    if (CanTurn()) rotator->RotateY(-data->Delta.x);
}

void UIDraggableRenderer3D::OnEndDrag(PointerData*) {
    // Cleared before the check, so that a model exchanged during the drag does not leave the next
    // one standing still.
    rotatorDisabled = false;
    if (CanTurn()) rotator->SetEnabled(true);
}

} // namespace orvanta
