/*
 * Works out which of five states a control is in and shows it by tint, sprite or animation. The
 * pointer handlers only set flags and call Refresh, which asks CurrentState and hands a changed
 * state to DoStateTransition. _shown remembers the last state passed on; it is empty until the
 * first showing after a switch-on, and that showing is instant.
 */
#include "engine/ui/Selectable.h"

#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/PointerData.h"

namespace orvanta {

static const Registered<Selectable> registered;

void Selectable::SetInteractable(bool value) {
    if (_interactable == value) return;
    _interactable = value;
    Refresh();
}

bool Selectable::IsInteractable() const {
    return _interactable && CanvasGroup::At(&GetTransform()).Interactable;
}

void Selectable::SetTransition(StateTransition value) {
    if (_transition == value) return;
    _transition = value;
    // The state is the same as before, so only an instant refresh gets past the comparison in
    // Refresh. Before the first showing the new setting is just stored.
    if (_shown) Refresh(true);
}

void Selectable::SetTargetGraphic(const Handle<Graphic>& graphic) {
    if (_target == graphic) return;
    _target = graphic;
    if (_shown) Refresh(true);
}

void Selectable::OnPointerEnter(PointerData* data) {
    _isInside = true;
    // A finger never leaves a control highlighted.
    _isUnderMouse = data && data->PointerId < 0;
    Refresh();
}

void Selectable::OnPointerExit(PointerData*) {
    _isInside = _isUnderMouse = false;
    Refresh();
}

void Selectable::OnPointerDown(PointerData* data) {
    if (data && data->Button != PointerButton::Left) return;
    // A press counts as inside even if no enter came first, otherwise it would not show as
    // pressed.
    _isPressed = _isInside = true;
    Refresh();
}

void Selectable::OnPointerUp(PointerData* data) {
    if (data && data->Button != PointerButton::Left) return;
    // _isInside is left alone; only an exit or a switch-off clears it.
    _isPressed = false;
    Refresh();
}

// The order is the priority: a disabled control shows nothing else, and a selected one hides the
// highlight. A press whose pointer has left looks released, and looks pressed again when it
// returns.
SelectionState Selectable::CurrentState() const {
    if (!IsInteractable()) return SelectionState::Disabled;
    if (_isPressed && _isInside) return SelectionState::Pressed;
    if (_isSelected) return SelectionState::Selected;
    return _isUnderMouse ? SelectionState::Highlighted : SelectionState::Normal;
}

void Selectable::SetSelected(bool selected) {
    if (_isSelected == selected) return;
    _isSelected = selected;
    Refresh();
}

void Selectable::Refresh(bool instant) {
    if (!IsSwitchedOn()) return;
    const SelectionState state = CurrentState();
    if (!instant && _shown == state) return;
    instant = instant || !_shown;
    _shown = state;
    DoStateTransition(state, instant);
}

void Selectable::OnEnable() {
    Refresh(true);
}

void Selectable::EngineSwitched(bool on) {
    UiBehaviour::EngineSwitched(on);
    if (on) return;
    // Clears the flags without a refresh, as exit and release may not reach a control that is off.
    // _ownSprite is kept, so the next swap can still put the original back.
    _isPressed = _isInside = _isUnderMouse = _isSelected = false;
    _shown.reset();
}

void Selectable::GroupsChanged(const Transform& below) {
    for (Selectable* control : below.GetSceneObject().GetComponentsBelow<Selectable>(Search::ActiveOnly))
        if (control->_shown) control->Refresh();
}

void Selectable::DoStateTransition(SelectionState state, bool instant) {
    const auto pick = [state]<class T>(const T& normal, const T& highlighted, const T& pressed, const T& selected,
                                       const T& disabled) {
        // The order must match the numbers of SelectionState: Pressed is 2 and takes the third
        // entry. The result is a copy, so the temporary handle passed for Normal below need not
        // outlive its statement.
        const T* all[] = {&normal, &highlighted, &pressed, &selected, &disabled};
        return *all[int32_t(state)];
    };
    if (_transition == StateTransition::ColorTint && _target) {
        const Color color = pick(Colors.Normal, Colors.Highlighted, Colors.Pressed, Colors.Selected, Colors.Disabled);
        _target->CrossFadeColor(color * Colors.ColorMultiplier, instant ? 0 : Colors.FadeDuration, true, true);
    } else if (_transition == StateTransition::SpriteSwap) {
        auto* image = dynamic_cast<Image*>(_target.Get());
        if (!image) return;
        // The original goes back before the next sprite is chosen. Without this, going from
        // Highlighted to Pressed would save the highlight sprite as the original.
        if (_ownSprite) image->SetSprite(_ownSprite->Get());
        _ownSprite.reset();
        const Handle<Sprite> sprite =
            pick(Handle<Sprite>(), Sprites.Highlighted, Sprites.Pressed, Sprites.Selected, Sprites.Disabled);
        if (!sprite) return;
        _ownSprite = image->GetSprite();
        image->SetSprite(sprite);
    } else if (_transition == StateTransition::Animation) {
        auto* animator = GetComponent<Animator>();
        if (!animator || !animator->IsActiveAndEnabled() || !animator->Controller()) return;
        const std::string& trigger =
            pick(Triggers.Normal, Triggers.Highlighted, Triggers.Pressed, Triggers.Selected, Triggers.Disabled);
        // A trigger left over from an earlier state could otherwise still fire later. Comparing
        // the texts spares the wanted trigger when two states share a name.
        for (const std::string* other :
             {&Triggers.Normal, &Triggers.Highlighted, &Triggers.Pressed, &Triggers.Selected, &Triggers.Disabled})
            if (*other != trigger) animator->ResetTrigger(Animator::Id(*other));
        animator->SetTrigger(Animator::Id(trigger));
    }
}

} // namespace orvanta
