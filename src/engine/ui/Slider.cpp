/*
 * Keeps a number within a range and shows it by moving the anchors of the fill and the grip. Each
 * change of value goes through Set, which clamps, shows and then tells the hearers. A drag is
 * turned into a share of the track by Follow and takes the same path.
 */
#include "engine/ui/Slider.h"

#include "engine/scene/Fields.h"
#include "engine/ui/input/PointerData.h"

namespace orvanta {

static const Registered<Slider> registered;

void Slider::SetMinValue(float value) {
    if (_min == value) return;
    _min = value;
    // Nobody is told while its template is read.
    Set(_value, /*notify=*/IsActiveAndEnabled());
    // Needed even if Set changed nothing: a value of 5 stays 5 when the range 0 to 10 becomes -10
    // to 10, but its share goes from 0.5 to 0.75.
    Show();
}

void Slider::SetMaxValue(float value) {
    if (_max == value) return;
    _max = value;
    Set(_value, /*notify=*/IsActiveAndEnabled());
    Show();
}

void Slider::SetValue(float value) {
    Set(value, true);
}

void Slider::SetValueWithoutNotify(float value) {
    Set(value, false);
}

float Slider::NormalizedValue() const {
    return _max > _min ? (_value - _min) / (_max - _min) : 0;
}

void Slider::SetNormalizedValue(float value) {
    Set(_min + (_max - _min) * Maths::Clamp01(value), true);
}

void Slider::Set(float value, bool notify) {
    if (std::isnan(value)) return;
    // The limits are set one at a time, so the minimum may lie above the maximum for a while. The
    // value is then the minimum.
    value = std::clamp(value, _min, std::max(_min, _max));
    if (value == _value) return;
    // A hearer may drop the last other reference to this slider.
    const Ref<Slider> self(this);
    _value = value;
    Show();
    if (notify) ValueChanged(value);
}

void Slider::Show() {
    const float share = NormalizedValue();
    if (Filled) Filled->SetAnchorMax({share, Filled->AnchorMax().y});
    if (!Grip) return;
    Grip->SetAnchorMin({share, Grip->AnchorMin().y});
    Grip->SetAnchorMax({share, Grip->AnchorMax().y});
}

void Slider::OnPotentialDrag(PointerData* data) {
    if (!data || data->Button != PointerButton::Left || !IsActiveAndEnabled() || !IsInteractable()) return;
    _grabbedAt = 0;
    Vector2 point;
    if (Grip && Grip->Contains(data->Position) && Grip->ScreenToLocal(data->Position, nullptr, point)) {
        // The grip is held where it was taken, and does not jump.
        _grabbedAt = point.x;
        return;
    }
    Follow(data);
}

void Slider::OnDrag(PointerData* data) {
    if (data && data->Button == PointerButton::Left && IsActiveAndEnabled() && IsInteractable()) Follow(data);
}

void Slider::Follow(PointerData* data) {
    const RectTransform* track = RectTransform::Of(Grip ? Grip->Parent() : Filled ? Filled->Parent() : &GetTransform());
    Vector2 point;
    if (!track || !track->ScreenToLocal(data->Position, nullptr, point)) return;
    const Rect rect = track->LocalRect();
    // On a track 200 wide that starts at -100, a pointer at 50 gives 150 / 200 = 0.75. Had it
    // taken the grip 10 units right of its origin, the share would be 0.7.
    if (rect.width > 0) SetNormalizedValue((point.x - _grabbedAt - rect.x) / rect.width);
}

void Slider::EngineSwitched(bool on) {
    Selectable::EngineSwitched(on);
    if (on) Show();
}

} // namespace orvanta
