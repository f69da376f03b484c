#include "ui/forms/UICanvases.h"

#include "app/managers/MessagesManager.h"
#include "assets/resources/ResourcesManager.h"
#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneInstaller.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UICanvas.h"
#include "ui/forms/UIForm.h"
#include "ui/forms/UIFormManager.h"
#include "ui/forms/UIScreenshoter.h"
#include "ui/scroll/UIScrollItem.h"
#include "visuals/camera/TopCamera.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

UICanvases::UICanvases(UICamera& uiCamera, ResourcesManager& resourcesManager, TopCamera& topCamera)
    : _uiCamera(uiCamera)
    , _resourcesManager(resourcesManager)
    , _topCamera(topCamera) {
    SetMainCanvasAsActive();
    CreateTopCanvas();
}
UICanvases::~UICanvases() = default;

static void FitToDesktop(CanvasScaler& scaler) {
    if (ConfigConstants::canvas_scale_factor_in_standalone == 0)
        return scaler.SetMode(CanvasScaleMode::ConstantPixelSize);
    const float factor = FormUtility::GetCanvasScaleFactor();
    scaler.SetReferenceResolution({float(Maths::ToInt(960 * factor)), float(Maths::ToInt(640 * factor))});
}

UICanvas& UICanvases::InstantiateCanvas() {
    if (!_uiCamera.FormCanvas) throw InvalidOperationError("The interface camera has no template for canvases");
    SceneObject& object = *SceneObject::Instantiate(_uiCamera.FormCanvas->GetSceneObject());
    object.SetName(Format("Canvas {0}", _canvasId++));
    CanvasScaler* scaler = object.GetComponent<CanvasScaler>();
    if (scaler && PlatformHelper::IsStandaloneDefineOrWsaStandaloneOrWebGL() && !PlatformHelper::IsEditor())
        FitToDesktop(*scaler);
    UICanvas& canvas = object.GetOrAddComponent<UICanvas>();
    canvas.SetWorldCamera(_uiCamera.CameraComponent);
    return canvas;
}

void UICanvases::SetMainCanvasAsActive() {
    _mainCanvas = &InstantiateCanvas();
    _mainCanvas->SetName(UIFormManager::MAIN_CANVAS);
    _mainCanvas->GetSceneObject().SetTag(UIFormManager::MAIN_CANVAS);
    _activeCanvas = _mainCanvas;
    _nextCanvas = &InstantiateCanvas();
}

void UICanvases::CreateTopCanvas() {
    _topCanvas = &InstantiateCanvas();
    _topCanvas->SetName(UIFormManager::TOP_CANVAS);
    _topCanvas->SetWorldCamera(_topCamera.Camera());
    _topCanvas->GetSceneObject().SetLayer(Layers::Index(UIFormManager::TOP_CANVAS_LAYER));
}

UICanvas* UICanvases::TopCanvas() const {
    return _topCanvas.Get();
}

UICanvas* UICanvases::ActiveCanvas() const {
    return _activeCanvas.Get();
}

UICanvas* UICanvases::GetCanvasByName(std::string_view name) {
    if (name == UIFormManager::MAIN_CANVAS) return _mainCanvas.Get();
    if (name == UIFormManager::TOP_CANVAS) return _topCanvas.Get();
    return name.empty() ? _activeCanvas.Get() : GetCanvas(name);
}

UICanvas* UICanvases::GetCanvas(std::string_view tag) {
    if (const SceneObject* object = SceneObject::FindWithTag(tag)) return object->GetComponent<UICanvas>();
    zoLog::Warn("UICanvases", "Canvas is null");
    return nullptr;
}

Task<Handle<UICanvas>> UICanvases::CreateCanvasWithScreenshot(CancellationToken cancellation, CanvasSetup customSetup) {
    while (Time::FrameNumber() == _lastCanvasFrame) co_await Frame::Next();
    _lastCanvasFrame = Time::FrameNumber();
    if (MessagesManager* messages = StaticDependenciesHolder::MessagesManager.Get())
        messages->StopCurrentInboxNotification();
    AddCanvas();
    const Handle<UICanvas> canvas = _activeCanvas;
    customSetup(canvas->Canvas());
    co_await MakeScreenshotAsync(canvas, true, cancellation);
    for (const Handle<UICanvas>& beneath : _disabledCanvases)
        if (beneath) beneath->GetSceneObject().SetActive(false);
    co_return canvas;
}

void UICanvases::AddCanvas() {
    if (_activeCanvas) _disabledCanvases.push_back(_activeCanvas);
    _activeCanvas = _nextCanvas ? _nextCanvas : Handle<UICanvas>(&InstantiateCanvas());
    _nextCanvas = &InstantiateCanvas();
}

void UICanvases::EnableNextCanvas(UICanvas* canvas) {
    if (_activeCanvas.Get() != canvas) {
        std::erase(_disabledCanvases, Handle<UICanvas>(canvas));
        return;
    }
    std::erase_if(_disabledCanvases, [](const Handle<UICanvas>& beneath) { return !beneath; });
    if (_disabledCanvases.empty()) {
        SetMainCanvasAsActive();
    } else {
        _activeCanvas = _disabledCanvases.back();
        _disabledCanvases.pop_back();
    }
    _activeCanvas->GetSceneObject().SetActive(true);
}

void UICanvases::RemoveCanvas(UICanvas* canvas) {
    if (!canvas) return;
    EnableNextCanvas(canvas);
    if (canvas == _mainCanvas.Get() || canvas == _topCanvas.Get()) return;
    ClearScreenshoterForCanvas(*canvas);
    DestroyObject(&canvas->GetSceneObject());
}

void UICanvases::ClearScreenshoterForCanvas(UICanvas& canvas) {
    canvas.ScreenShoter = nullptr;
    for (UIScreenshoter* picture : canvas.GetSceneObject().GetComponentsBelow<UIScreenshoter>(Search::WithInactive))
        picture->Clear();
}

bool UICanvases::ModalFormIsOpened() const {
    return _activeCanvas && !(_activeCanvas == _mainCanvas) && !(_activeCanvas == _topCanvas) &&
           _activeCanvas->GetSceneObject().GetComponentBelow<UIScreenshoter>(Search::ActiveOnly);
}

Task<Handle<UIScreenshoter>> UICanvases::MakeScreenshotAsync(Handle<UICanvas> canvas, bool blur,
                                                             CancellationToken cancellation) {
    if (!_uiCamera.ScreenshotHolder || !canvas) co_return Handle<UIScreenshoter>();
    SceneObject& object = *SceneObject::Instantiate(*_uiCamera.ScreenshotHolder);
    object.SetName("ScreenShooter_of_" + canvas->Name());
    const Handle<UIScreenshoter> screenshoter = &object.GetOrAddComponent<UIScreenshoter>();
    screenshoter->SetBlur(blur);
    screenshoter->SaveParentCanvas(canvas.Get());
    canvas->ScreenShoter = screenshoter;
    co_await Frame::Until([screenshoter] { return !screenshoter || screenshoter->ScreenshotReady; }, cancellation)
        .Quietly();
    co_return screenshoter;
}

Task<> UICanvases::MakeTopCanvasScreenshotAsync(CancellationToken cancellation, bool blur) {
    ReleaseTopCanvasScreenshoter();
    const Handle<UIScreenshoter> made = co_await MakeScreenshotAsync(_topCanvas, blur, cancellation);
    ReleaseTopCanvasScreenshoter(); // Another one may have been made meanwhile, and nobody would take it away.
    _topCanvasScreenshoter = made;
}

void UICanvases::ReleaseTopCanvasScreenshoter() {
    if (_topCanvasScreenshoter) DestroyObject(&_topCanvasScreenshoter->GetSceneObject());
    _topCanvasScreenshoter = nullptr;
}

Transform* UICanvases::GetParent(const UIForm* form) const {
    Transform* candidate = nullptr;
    for (Transform* node = form ? form->GetTransform().Parent() : nullptr; node; node = node->Parent()) {
        if (node->GetSceneObject().GetComponent<SceneInstaller>()) break;
        candidate = node;
    }
    return candidate;
}

static std::vector<RectTransform*> ActiveBelow(const Transform& node) { // itself first
    std::vector<RectTransform*> found;
    for (Transform* child : node.AllBelow())
        if (RectTransform* rectangle = RectTransform::Of(child);
            rectangle && child->GetSceneObject().ActiveInHierarchy())
            found.push_back(rectangle);
    return found;
}

static bool Contains(std::string_view text, std::string_view part) {
    return text.find(part) != std::string_view::npos;
}

RectTransform* UICanvases::FindChildByPath(Transform& node, bool pathExact, const Path& path) {
    Transform* current = &node;
    for (const std::string& name : path) {
        const std::vector<RectTransform*> below = ActiveBelow(*current);
        auto found = std::ranges::find_if(
            below, [&](const RectTransform* child) { return child != current && child->Name() == name; });
        if (found == below.end() && !pathExact)
            found =
                std::ranges::find_if(below, [&](const RectTransform* child) { return Contains(child->Name(), name); });
        if (found != below.end()) current = *found;
    }
    return RectTransform::Of(current);
}

RectTransform* UICanvases::GetTransformInActiveCanvas(bool pathExact, const Path& path) const {
    return _activeCanvas ? FindChildByPath(_activeCanvas->GetTransform(), pathExact, path) : nullptr;
}

UIForm* UICanvases::FindForm(std::string_view formName, Search search) const {
    if (!_activeCanvas || formName.empty()) return nullptr;
    for (UIForm* form : _activeCanvas->GetSceneObject().GetComponentsBelow<UIForm>(search))
        if (Contains(form->Name(), formName)) return form;
    return nullptr;
}

RectTransform* UICanvases::GetTransformByNameInActiveCanvas(std::string_view formName, std::string_view name) const {
    const UIForm* form = name.empty() ? nullptr : FindForm(formName, Search::WithInactive);
    return form ? form->GetTransformByName(name) : nullptr;
}

IControllableScroll* UICanvases::GetScrollsInActiveCanvas(std::string_view formName, std::string_view) const {
    const UIForm* form = FindForm(formName, Search::WithInactive);
    return form ? form->GetSceneObject().GetComponentBelow<IControllableScroll>(Search::ActiveOnly) : nullptr;
}

bool UICanvases::IsFormActive(std::string_view formName) const {
    return FindForm(formName, Search::ActiveOnly) != nullptr;
}

std::vector<RectTransform*> UICanvases::FindChildren(const Transform& node, std::string_view name) {
    std::vector<RectTransform*> found = ActiveBelow(node);
    std::erase_if(found, [&](const RectTransform* child) { return !Contains(child->Name(), name); });
    return found;
}

std::vector<RectTransform*> UICanvases::GetTransformsInActiveCanvas(const Path& path) const {
    std::vector<RectTransform*> found;
    if (_activeCanvas) found.push_back(RectTransform::Of(&_activeCanvas->GetTransform()));
    for (const std::string& name : path) {
        std::vector<RectTransform*> next;
        for (const RectTransform* node : found) {
            const std::vector<RectTransform*> below = FindChildren(*node, name);
            next.insert(next.end(), below.begin(), below.end());
        }
        found = std::move(next);
    }
    return found;
}

SceneObject* UICanvases::CreateForm(const ClassInfo& formType) {
    const Handle<SceneObject> found = _resourcesManager.FindTemplateForForm(formType.Name());
    return found ? SceneObject::Instantiate(*found) : nullptr;
}

Task<Handle<SceneObject>> UICanvases::CreateFormAsync(const ClassInfo& formType, CancellationToken cancellation) {
    const Handle<SceneObject> found =
        co_await _resourcesManager.FindTemplateForFormAsync(std::string(formType.Name()), cancellation);
    if (!found || cancellation.IsCancelled()) co_return Handle<SceneObject>();
    co_return Handle<SceneObject>(SceneObject::Instantiate(*found));
}

} // namespace orvanta
