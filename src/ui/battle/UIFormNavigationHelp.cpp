/*
 * Shows hints for the camera and deployment gestures and lights up the icons of a gesture as it
 * happens. Zooming, dragging, changing the view and rotating are polled from the camera in
 * OnFrame, while the two touch gestures arrive as callbacks added in OnEnable and removed in
 * OnDisable. UpdateFormState picks the set of hints for the platform.
 */
#include "ui/battle/UIFormNavigationHelp.h"

#include "config/texts/FormNavigationHelpConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Maths.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "ui/forms/Shown.h"
#include "ui/motion/HighlightImage.h"
#include "ui/text/ZoText.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraRotationControl.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

using Texts = GlobalConstants::FormNavigationHelpConstants;

static const Registered<UIFormNavigationHelp> registered;

static void Write(const std::vector<Handle<ZoText>>& texts, std::string_view words) {
    for (const Handle<ZoText>& text : texts) text->SetText(words);
}

static void LightUp(const std::vector<Handle<HighlightImage>>& icons) {
    // A list may hold icons from both containers, so those in the hidden one are passed over.
    for (const Handle<HighlightImage>& icon : icons)
        if (icon->GetSceneObject().ActiveInHierarchy()) icon->Highlight();
}

void UIFormNavigationHelp::OnEnable() {
    UIForm::OnEnable();
    Write(DeployTexts, Texts::DeployText);
    Write(LookAroundTexts, Texts::LookAround);
    Write(RotateCameraTexts, Texts::RotateCamera);
    Write(ZoomTexts, Texts::Zoom);
    Write(CameraAngleTexts, Texts::CameraAngle);
    Write(DeployFewTexts, Texts::DeployFew);
    // The camera is kept so that OnDisable removes the callbacks from the very camera they were
    // added to.
    _camera = Holder::GameCamera.Get();
    // Without a camera the texts are still written, but nothing lights up.
    if (!_camera) return;
    _camera->DragControl()->OnTouchCallback.Add(this, &UIFormNavigationHelp::OnTouch);
    _camera->DragControl()->OnAutoTouchCallback.Add(this, &UIFormNavigationHelp::OnAutoTouch);
}

void UIFormNavigationHelp::OnDisable() {
    UIForm::OnDisable();
    if (!_camera) return;
    _camera->DragControl()->OnTouchCallback.Remove(this, &UIFormNavigationHelp::OnTouch);
    _camera->DragControl()->OnAutoTouchCallback.Remove(this, &UIFormNavigationHelp::OnAutoTouch);
}

void UIFormNavigationHelp::OnFrame() {
    if (!_camera) return;
    // The tests are independent: zooming and rotating in the same frame light both sets.
    if (_camera->HeightControl()->zooming()) LightUp(ZoomIcons);
    if (_camera->DragControl()->Dragging()) LightUp(DragIcons);
    if (_camera->ViewControl()->scrolling) LightUp(ViewIcons);
    if (_camera->RotationControl()->rotating) LightUp(RotationIcons);
}

// Just the fact of the touch matters here, not its ray or number.
void UIFormNavigationHelp::OnTouch(const Ray&, float) {
    LightUp(DeployIcons);
}

void UIFormNavigationHelp::OnAutoTouch(const Vector3&) {
    LightUp(DeployFewIcons);
}

void UIFormNavigationHelp::UpdateFormState(NavigationPresentationState state) {
    // The two tests exclude each other, so showing one container hides the other.
    SetShown(StandaloneContainer, state == NavigationPresentationState::Standalone);
    SetShown(MobileContainer, state == NavigationPresentationState::Mobile);
}

} // namespace orvanta
