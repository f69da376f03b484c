#include "ui/mvvm/views/InfoPopup.h"

#include "engine/ui/RectTransform.h"

namespace orvanta {

void InfoPopup::Toggle(std::string text, RectTransform* target, Look look) {
    if (text.empty() || !target || *_target == target) return Hide();
    const auto popup = New<PopupTextData>();
    popup->Show = true;
    popup->Text = std::move(text);
    popup->Position = target;
    popup->Pivot = look.Pivot;
    popup->ArrowPosition = look.Arrow;
    popup->OnSetupCallback = std::move(look.Setup);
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
