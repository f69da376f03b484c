/*
 * Gives a window a blurred picture of what lies behind it, and can make the enabled shades
 * invisible together. OnLateFrame compares the screen's size with that of the last attempt, so a
 * picture is taken in the first late frame after enabling and again after a resize. TakePicture
 * blanks the window and the forms above it, captures the cameras and puts the alphas back.
 * ShowPicture hands the result to Behind and keeps it until another replaces it or the shade is
 * disabled.
 */
#include "ui/forms/UIShade.h"

#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Screen.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/UICanvas.h"
#include "ui/forms/UIScreenshoter.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<UIShade> registered;

UIShade::~UIShade() = default;

void UIShade::OnEnable() {
    _shown.push_back(this);
}

void UIShade::LiftAll(bool lifted) {
    for (const UIShade* shade : _shown)
        if (Graphic* own = shade->GetComponent<Graphic>()) own->SetRendererAlpha(lifted ? 0 : 1);
}

void UIShade::OnLateFrame() {
    const bool isTaken = _width == Screen::Width() && _height == Screen::Height();
    if (isTaken || !Behind) return;
    // The size is stored before the attempt, so a null result is not tried again in each frame.
    _width = Screen::Width();
    _height = Screen::Height();
    ShowPicture(TakePicture());
}

void UIShade::OnDisable() {
    std::erase(_shown, this);
    ShowPicture(nullptr);
    // No screen has size zero, so the next enabling takes a new picture.
    _width = _height = 0;
}

void UIShade::ShowPicture(const Handle<RenderTexture>& picture) {
    if (Behind) {
        Behind->SetTexture(picture);
        Behind->GetSceneObject().SetActive(bool(picture));
    }
    // Behind already has the new picture when the old one is destroyed.
    DestroyObject(std::exchange(_taken, picture));
}

Handle<RenderTexture> UIShade::TakePicture() {
    UICanvas* canvas = GetSceneObject().GetComponentAbove<UICanvas>();
    UICamera* uiCamera = StaticDependenciesHolder::UICamera.Get();
    if (!canvas || !uiCamera || !UIScreenshoter::AllowBlur() || PlatformHelper::IsReplayChecker) return nullptr;
    const Transform& forms = canvas->FormsHolder();
    // Climbs to the ancestor that is a direct child of the forms' holder, as only its sibling
    // index can be compared with the other forms.
    const Transform* own = &GetTransform();
    while (own && own->Parent() != &forms) own = own->Parent();
    if (!own) return nullptr;
    // The window itself, and what has opened over it, do not belong into the picture.
    bool isAnythingBehind = false;
    std::vector<std::pair<CanvasGroup*, float>> hidden;
    for (int32_t i = 0; i < forms.ChildCount(); ++i) {
        const SceneObject& form = forms.Child(i).GetSceneObject();
        if (i < own->SiblingIndex())
            isAnythingBehind |= form.ActiveInHierarchy();
        else if (CanvasGroup* group = form.GetComponent<CanvasGroup>())
            hidden.emplace_back(group, group->Alpha());
    }
    // With a screenshoter on the canvas, the shade needs its own picture only where another active
    // form lies behind.
    if (canvas->ScreenShoter && !isAnythingBehind) return nullptr;
    const ScreenPicture::Cameras cameras = UIScreenshoter::CamerasToCapture(*uiCamera);
    if (cameras.empty()) return nullptr;
    for (const auto& [group, alpha] : hidden) group->SetAlpha(0);
    const Handle<RenderTexture> picture = _maker.Take(*uiCamera, cameras, /*isBlurred=*/true);
    for (const auto& [group, alpha] : hidden) group->SetAlpha(alpha);
    return picture;
}

} // namespace orvanta
