/*
 * Runs a clickable item: pointer events and the interactable flag choose a selection state, and
 * DoStateTransition turns it into an animation clip, a text style and a tint. While the item is
 * held, an optional job repeats the click through the same OnPointerClick that a real one uses.
 * That job ends when the item is released, left, disabled or removed, and its end can be reported
 * upwards by an event. The rest handles the item's text, sprites, activity and grey look.
 */
#include "ui/widgets/UISelectableItem.h"

#include "app/signals/ScreenSignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Time.h"
#include "engine/motion/Animation.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "ui/controls/UIExtentions.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UISelectableItem> registered;

UISelectableItem::UISelectableItem() = default;
UISelectableItem::~UISelectableItem() = default;

void UISelectableItem::OnCreate() {
    // The starting state takes the usual path, so clip, style and tint agree with the flag from
    // the beginning.
    DoStateTransition(_interactable ? _currentSelectionState : SelectionState::Disabled);
}

void UISelectableItem::OnEnable() {
    TellEnabled(true);
}

void UISelectableItem::OnDisable() {
    StopAutoClicks();
    TellEnabled(false);
}

void UISelectableItem::OnRemoved() {
    StopAutoClicks();
    // The field is emptied before the job is killed, so it no longer refers to the old job while
    // that ends.
    JobHelper::kill_job(std::exchange(_playJob, nullptr));
}

void UISelectableItem::TellEnabled(bool enabled) {
    if (SignalBus* signals = StaticDependenciesHolder::Signals.Get())
        signals->Fire(OnClickableItemEnabledChangedSignal{.Sender = this, .Enabled = enabled});
}

// ---- States

void UISelectableItem::Setinteractable(bool value) {
    // This has to be set first, because DoStateTransition reads it.
    _interactable = value;
    if (!value) return DoStateTransition(SelectionState::Disabled);
    // Only a disabled item goes back to Normal. One that is already enabled keeps its state, so a
    // pressed item stays pressed.
    const bool wasDisabled = _currentSelectionState == SelectionState::Disabled;
    DoStateTransition(wasDisabled ? SelectionState::Normal : _currentSelectionState);
}

void UISelectableItem::DoStateTransition(SelectionState state) {
    _currentSelectionState = state;
    // Repeated clicks survive only a transition to Pressed on an interactable item.
    if (state != SelectionState::Pressed || !_interactable) StopAutoClicks();
    // An item that is not interactable keeps its disabled look, whatever other state is asked for.
    if (!_interactable && state != SelectionState::Disabled) return;
    ControlRootAnimatorStates(state);
    UpdateTextStyle();
    Tint();
}

void UISelectableItem::ControlRootAnimatorStates(SelectionState state) {
    if (!_rootAnimatorIsEnabled) return;
    const std::string* clip = &NormalAnimationId;
    if (state == SelectionState::Pressed) clip = &PressedAnimationId;
    if (state == SelectionState::Disabled) clip = &DisabledAnimationId;
    if (state == SelectionState::Highlighted) {
        // Letting go leads from Pressed to Highlighted and may have a clip of its own. Without
        // one, the ordinary highlight clip plays.
        const bool wasPressed = _previousState == SelectionState::Pressed && !PressedToHighlightedAnimationId.empty();
        clip = wasPressed ? &PressedToHighlightedAnimationId : &HighlightedAnimationId;
    }
    // An empty previous state means that no clip has been chosen yet, so an item that starts as
    // Normal can take it on without a visible change from another state.
    if (state == SelectionState::Normal && !_previousState && !ToNormalInstantlyAnimationId.empty())
        clip = &ToNormalInstantlyAnimationId;
    _previousState = state;
    // An earlier job may still be waiting to play its clip, and would start it over the new one.
    JobHelper::kill_job(std::exchange(_playJob, nullptr));
    if (RootAnimator) _playJob = Job::make(PlayClip(RootAnimator, *clip));
}

// Stops the animation, then plays the clip one step later. The name is taken by value because the
// coroutine outlives the call, and the animation is checked again after the step.
Routine UISelectableItem::PlayClip(Handle<Animation> animation, std::string clip) {
    animation->Stop();
    co_yield Step();
    if (!clip.empty() && animation) animation->Play(clip);
}

void UISelectableItem::SetRootAnimatorIsEnabled(bool value) {
    _rootAnimatorIsEnabled = value;
    if (RootAnimator) RootAnimator->SetEnabled(value);
}

void UISelectableItem::UpdateTextStyle() {
    const bool isDisabled = _currentSelectionState == SelectionState::Disabled;
    // Only Disabled has its own style, and the other states share one. A missing style leaves the
    // text as it was.
    const Handle<ZoFontStyle>& style = isDisabled ? DisabledTargetTextStyle : EnabledTargetTextStyle;
    if (TargetText && style) TargetText->SetZoFontStyle(style);
}

void UISelectableItem::Tint() {
    if (!ControlTargetGraphicColorByState) return;
    // The state's value is the index, so this order must match that of SelectionState.
    const Color colors[] = {TintColors.Normal, TintColors.Pressed, TintColors.Highlighted, TintColors.Disabled};
    for (const Handle<Graphic>& graphic : targetGraphic)
        if (graphic)
            graphic->CrossFadeColor(colors[size_t(_currentSelectionState)], TintColors.FadeDuration, false, false);
}

// ---- Touches

void UISelectableItem::OnPointerDown(PointerData*) {
    if (!_interactable) return;
    _pointerDown = true;
    // A repeat that is already running keeps its timing and is not started again.
    if (EnableAutoClicks && !AutoClickIsRunning()) _autoClicksJob = Job::make(AutoClicks(Ref(this)));
    DoStateTransition(SelectionState::Pressed);
}

void UISelectableItem::OnPointerUp(PointerData*) {
    StopAutoClicks();
    _pointerDown = false;
    // The highlight returns only if the pointer is still over the item.
    if (_interactable && _inside && _currentSelectionState != SelectionState::Highlighted)
        DoStateTransition(SelectionState::Highlighted);
}

void UISelectableItem::OnPointerEnter(PointerData*) {
    _inside = true;
    StopAutoClicks();
    // While the pointer is down, the item keeps its pressed look.
    if (_interactable && !_pointerDown) DoStateTransition(SelectionState::Highlighted);
}

void UISelectableItem::OnPointerExit(PointerData*) {
    // Leaving counts as letting go, so a pointer that slides off and back finds the item
    // highlighted, not pressed.
    _pointerDown = _inside = false;
    StopAutoClicks();
    if (_interactable) DoStateTransition(SelectionState::Normal);
}

// Tells the objects above first, then the listeners, and plays the sound last. The repeating job
// calls this with a null pointer, so the data must stay unread.
void UISelectableItem::OnPointerClick(PointerData*) {
    if (!_interactable) return;
    // A handler may remove the item, and this reference keeps it for the steps that follow.
    const Ref self(this);
    if (!OnPointerClickEventName.empty()) GetSceneObject().CallUpwards(OnPointerClickEventName, Value(self));
    OnClickEvent(self);
    PlayClickedSound();
}

bool UISelectableItem::AutoClickIsRunning() const {
    return JobHelper::is_running(_autoClicksJob);
}

// With a delay of 0.5 s and an interval of 0.1 s, the first click comes after 0.5 s and each later
// one at least 0.1 s after the last. The next time is counted from the click itself, so a slow
// frame is not made up for by several clicks.
Routine UISelectableItem::AutoClicks(Ref<UISelectableItem> self) {
    for (float target = Time::Real() + self->AutoClicksStartDelay; !self->IsDestroyed(); co_yield Step()) {
        if (Time::Real() < target) continue;
        self->OnPointerClick(nullptr);
        target = Time::Real() + self->AutoClicksRepeatInterval;
    }
}

void UISelectableItem::StopAutoClicks() {
    // This must be read before the job is dropped. Many paths call this method, and only the one
    // that ends a running job sends the event.
    const bool wasRunning = AutoClickIsRunning();
    JobHelper::kill_job(std::exchange(_autoClicksJob, nullptr));
    if (wasRunning && !AutoClicksFinishedEventName.empty())
        GetSceneObject().CallUpwards(AutoClicksFinishedEventName, Value(Ref(this)));
}

// ---- Content

std::string UISelectableItem::Text() const {
    return TargetText ? TargetText->GetText() : "";
}

void UISelectableItem::SetText(std::string_view text) {
    if (TargetText) TargetText->SetText(text);
}

void UISelectableItem::ResetContextData() {
    ContentComponent = {};
    ContentBoolean = false;
    ContentString.clear();
    ContentObject = {};
}

bool UISelectableItem::Active() const {
    // With a holder, both it and the item's own object must be on, while SetActive switches only
    // the holder.
    if (HolderToControlActivity && !HolderToControlActivity->ActiveSelf()) return false;
    return GetSceneObject().ActiveSelf();
}

void UISelectableItem::SetActive(bool active) {
    (HolderToControlActivity ? *HolderToControlActivity : GetSceneObject()).SetActive(active);
}

bool UISelectableItem::SetSpriteToTargetGraphics(std::string_view spriteId) {
    bool isDone = !targetGraphic.empty();
    for (const Handle<Graphic>& graphic : targetGraphic) {
        auto* image = dynamic_cast<Image*>(graphic.Get());
        // The old result comes last in the condition, so one failure does not keep the remaining
        // images from getting the sprite. With no graphics the answer is false.
        isDone = image && FormUtility::SetImageFromAtlas(image, spriteId) && isDone;
    }
    return isDone;
}

void UISelectableItem::SetGrayScale(bool gray) {
    // The search passes over inactive graphics, so the target text is also set directly below
    // unless it is to be ignored.
    for (MaskableGraphic* graphic : GetSceneObject().GetComponentsBelow<MaskableGraphic>(Search::ActiveOnly))
        if (!IgnoreGrayscaleByTargetText || TargetText.Get() != graphic) UIExtentions::SetGrayScale(graphic, gray);
    if (TargetText && !IgnoreGrayscaleByTargetText) TargetText->SetGrayScale(gray);
}

} // namespace orvanta
