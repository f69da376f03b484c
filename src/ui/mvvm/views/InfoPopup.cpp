/*
 * Places an info popup and turns it on and off by putting fresh PopupTextData into the property.
 * The element being explained sits in a shared handle, so the hidden callback can clear it without
 * needing this object.
 */
#include "ui/mvvm/views/InfoPopup.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Screen.h"
#include "engine/ui/RectTransform.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

// On a screen 1000 wide, x = 100 gives 0.1 and so a pivot of 0.3, x = 800 gives 0.7, and the
// middle 0.5.
InfoPopup::Look InfoPopup::LookFor(const RectTransform& target) {
    const Vector3 pixel = StaticDependenciesHolder::UICamera->CameraComponent->WorldToScreen(target.Position());
    const float x = pixel.x / float(Screen::Width()), y = pixel.y / float(Screen::Height());
    return {.Pivot = x < 0.3f   ? 0.3f
                     : x > 0.7f ? 0.7f
                                : 0.5f,
            .Arrow = y < 0.3f ? ArrowPosition::bottom : ArrowPosition::top};
}

void InfoPopup::Toggle(std::string text, RectTransform* target, Look look) {
    if (text.empty() || !target || *_target == target) return Hide();
    const auto popup = New<PopupTextData>();
    popup->Show = true;
    popup->Text = std::move(text);
    popup->Position = target;
    popup->Pivot = look.Pivot;
    popup->ArrowPosition = look.Arrow;
    popup->OnSetupCallback = std::move(look.Setup);
    // A former popup may report late, when the target is already another element; the comparison
    // then leaves the new one in place.
    popup->OnHiddenCallback = [shown = _target, target = Handle(target)] {
        if (*shown == target) *shown = {};
    };
    *_target = target;
    SetValue(popup);
}

void InfoPopup::Hide() {
    *_target = {};
    if (IsShown()) SetValue(New<PopupTextData>());
}

RectTransform* InfoPopup::TargetOf(const orvanta::Value& sender) {
    const auto* pressed = sender.AsObject<Component>();
    return pressed ? pressed->GetComponent<RectTransform>() : nullptr;
}

} // namespace orvanta
