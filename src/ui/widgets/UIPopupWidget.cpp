/*
 * Adds closing by touch to a universal popup. PopupOpened arms the touch check, OnFrame hides the
 * popup at the first touch that counts, and PopupClosed puts off the base class's closing while
 * anything is still pressed, leaving OnFrame to finish it.
 */
#include "ui/widgets/UIPopupWidget.h"

#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/Input.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<UIPopupWidget> registered;

UIPopupWidget::~UIPopupWidget() = default;

bool IsTouched(const RectTransform* outside) {
    const std::span<const Touch> touches = Input::Touches();
    if (touches.empty() && !Input::AnyKeyDown()) return false;
    // Without a mouse, only a single finger has a place to compare with the panel. Two fingers, or
    // a key with no finger, count as a touch outside.
    const bool hasMouse = PlatformHelper::IsInputMouseControllable();
    // There are several fingers, or a key without a place.
    if (!outside || (!hasMouse && touches.size() != 1)) return true;
    const Vector2 place = hasMouse ? Input::MousePosition() : touches.front().Position;
    return !outside->Contains(place, StaticDependenciesHolder::UICamera->CameraComponent.Get());
}

// Whoever presses its button again wants to close it, and is heard only when he lets go.
static bool IsHeld() {
    return !Input::Touches().empty() || Input::AnyKey();
}

void UIPopupWidget::OnFrame() {
    if (_isHidden && !IsHeld()) return UIUniversalPopupWidget::PopupClosed();
    if (!_needToControlTouches || !_isShown || !IsTouched(HideOnlyIfTouchIsOutsidePopup ? root.Get() : nullptr)) return;
    // Disarmed first, so that further touches during the closing do not call Hide again.
    _needToControlTouches = false;
    Hide();
}

void UIPopupWidget::PopupOpened() {
    _isShown = true;
    // Copied at the opening, so a later change of the flag waits for the next one.
    _needToControlTouches = HideOnTouchesEvent;
    UIUniversalPopupWidget::PopupOpened();
}

void UIPopupWidget::PopupClosed() {
    _isHidden = true;
    // If something is still held, OnFrame calls the base class once it is released.
    if (!IsHeld()) UIUniversalPopupWidget::PopupClosed();
}

void UIPopupWidget::OnDisable() {
    UIUniversalPopupWidget::OnDisable();
    HideInstantly();
}

// This skips the closing steps and leaves the popup not shown, transparent and inactive, which is
// also how OnDisable leaves it.
void UIPopupWidget::HideInstantly() {
    _isShown = false;
    if (CanvasGroup* group = GetComponent<CanvasGroup>()) group->SetAlpha(0);
    GetSceneObject().SetActive(false);
}

} // namespace orvanta
