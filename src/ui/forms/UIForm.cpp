/*
 * Takes a form through its life: it starts inactive, opens through BeginShow and leaves through
 * Hide, with an optional animator playing the transitions. BeginShow only starts the animation and
 * EnableForm ends it, while Hide waits over several frames before it deactivates the object. The
 * counter _shows lets a new show overtake a hide still waiting, and _state carries the animator's
 * resting state over a time when the object is inactive. The form also passes view models to its
 * holder and moves far away on a broadcast.
 */
#include "ui/forms/UIForm.h"

#include "debug/console/DebugTool.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/EventSystem.h"
#include "ui/controls/OverlayPart.h"
#include "ui/forms/UISafeArea.h"
#include "ui/mvvm/ViewModelHolderBase.h"

namespace orvanta {

static const Registered<UIForm> registered;

UIForm::UIForm() = default;
UIForm::~UIForm() = default;

void UIForm::ShowHideExistingFormsByOutOffScreen(bool show) {
    OnShowHideByOutOffScreenEvent(show);
}

void UIForm::OnCreate() {
    _go = &GetSceneObject();
    // _awakeCompleted is still false here, so an OnDisable caused by this call saves no state.
    _go->SetActive(false);
    // Unscaled time lets the animations run on while game time is slowed or stopped.
    if (FormAnimator) FormAnimator->SetUnscaledTime(true);
    OnShowHideByOutOffScreenEvent.Add(this, &UIForm::ShowHideByOutOffScreenHandler);
    _awakeCompleted = true;
    // The form becomes its own view model. This needs _go, since ViewModelHolder looks for no
    // holder without it.
    if (setFormAsViewModelToHolder) SetViewModel(Ref<IViewModel>(this));
}

void UIForm::OnEnable() {
    if (_state && IsAnimatorUsable()) FormAnimator->Play(*_state, 1);
}

void UIForm::OnDisable() {
    if (!FormAnimator) return;
    // EnableForm leaves the animator switched off. It must be on again, or OnEnable would find it
    // unusable and skip the saved state.
    FormAnimator->SetEnabled(true);
    if (_awakeCompleted && IsIdleState()) _state = FormAnimator->State().Id;
}

void UIForm::OnRemoved() {
    _go = nullptr;
    // The event is static and outlives the form, so the handler has to be taken off.
    OnShowHideByOutOffScreenEvent.Remove(this, &UIForm::ShowHideByOutOffScreenHandler);
}

void UIForm::MakeDefaultParts() {
    UiBehaviour::MakeDefaultParts();
    ShowPanel("UI/Panel");
}

bool UIForm::IsShown() const {
    // False also when only a parent is off, such as the canvas.
    return !IsFormDestroyed() && _go->ActiveInHierarchy();
}

bool UIForm::IsInState(std::string_view name) const {
    // True for both states when nothing can animate, so a wait for a state cannot hang.
    return !IsShown() || !IsAnimatorUsable() || FormAnimator->State().Is(name);
}

void UIForm::BeginShow() {
    // A waiting Hide compares this number: begun at 1, it sees 2 and leaves the object active.
    ++_shows;
    // A hide trigger not yet consumed would close the form again right after it opens.
    if (FormAnimator) FormAnimator->ResetTrigger(HIDE_TRIGGER_NAME);
    if (IsAnimatorUsable() && IsShown() && !IsIdleState()) {
        _openAnimationPlaying = true;
        EventSystem::Surprise(*_go);
        FormAnimator->SetTrigger(SHOW_TRIGGER_NAME);
    } else {
        // Its canvas may be switched off behind a modal form. When that comes back, the form stands there at once.
        if (!IsShown()) _state = Animator::Id(ANIMATOR_IDLE_STATE_NAME);
        AfterFormOpened();
    }
    FormOpened();
}

Task<> UIForm::Hide(CancellationToken token) {
    // Keeps the form alive while the coroutine is suspended.
    Ref self(this);
    const CancellationSource linked = CancellationSource::Create({token, DestroyToken()});
    const auto isOvertaken = [self, shows = _shows] { return self->_shows != shows; };
    // An open form's animator is normally off; without this the hide animation would be skipped.
    if (FormAnimator) FormAnimator->SetEnabled(true);
    if (IsAnimatorUsable() && IsShown())
        FormAnimator->SetTrigger(HIDE_TRIGGER_NAME);
    else
        AfterFormClosed();
    FormClosed();
    _state.reset(); // It is there again when the canvas has been off for a moment, which ends the animation.
    const auto isHidden = [=] { return isOvertaken() || self->IsHideState() || !self->IsShown() || self->_state; };
    co_await Frame::Until(isHidden, linked.Token()).Quietly();
    co_await Frame::Next(linked.Token()).Quietly();
    // The waits above end without an error on cancellation, so it must be asked for here, before
    // _go is used.
    if (linked.IsCancelled() || IsFormDestroyed() || isOvertaken()) co_return;
    _go->SetActive(false);
    co_await Frame::Next(linked.Token()).Quietly();
}

Task<> UIForm::WaitOpenAnimation(CancellationToken token) {
    Ref self(this);
    const CancellationSource linked = CancellationSource::Create({token, DestroyToken()});
    // Ends at once when no opening animation is playing.
    co_await Frame::Until([self] { return !self->_openAnimationPlaying; }, linked.Token()).Quietly();
}

void UIForm::EnableForm() {
    AfterFormOpened();
    // The animator rests while the form stands open; Hide and OnDisable switch it on again.
    if (FormAnimator) FormAnimator->SetEnabled(false);
    _openAnimationPlaying = false;
}

void UIForm::DisableForm() {
    AfterFormClosed();
}

void UIForm::FormOpened() {
    OnFormOpened(*this);
}

void UIForm::FormClosed() {
    OnFormClosed(*this);
}

void UIForm::AfterFormOpened() {
    // Acts only under the debug switch, and then stops the animators of inactive children, too.
    if (!DebugTool::disableAnimators || IsFormDestroyed()) return;
    for (Animator* animator : _go->GetComponentsBelow<Animator>(Search::WithInactive)) animator->SetEnabled(false);
}

ViewModelHolderBase* UIForm::ViewModelHolder() {
    if (!viewModelHolder && !IsFormDestroyed()) viewModelHolder = _go->GetComponent<ViewModelHolderBase>();
    return viewModelHolder.Get();
}

void UIForm::SetViewModel(Ref<IViewModel> viewModel, bool ifNotSetYet, bool withoutOnModelChangedEvent) {
    ViewModelHolderBase* holder = ViewModelHolder();
    // Without a holder this does nothing, whereas RefreshViewModel throws.
    if (!holder || (ifNotSetYet && holder->ViewModel())) return;
    holder->SetViewModel(std::move(viewModel), withoutOnModelChangedEvent);
}

void UIForm::RefreshViewModel() {
    ViewModelHolderBase* holder = ViewModelHolder();
    if (!holder) throw InvalidOperationError("The form has no view-model holder");
    if (const Ref<IViewModel> viewModel = holder->ViewModel()) viewModel->UpdateStaticData();
}

void UIForm::UpdateOverlayParts(bool everyFrame) {
    for (OverlayPart* part : GetSceneObject().GetComponentsBelow<OverlayPart>(Search::WithInactive))
        part->SetUpdateEveryFrame(everyFrame);
}

void UIForm::EnableOverlayPartsUpdate() {
    UpdateOverlayParts(true);
}

void UIForm::DisableOverlayPartsUpdate() {
    UpdateOverlayParts(false);
}

// From here on BeginShow and Hide take their branches without animation.
void UIForm::RemoveAnimator() {
    if (_openAnimationPlaying) EnableForm(); // Its animation will not end any more.
    if (FormAnimator) FormAnimator->SetEnabled(false);
    FormAnimator = nullptr;
}

void UIForm::ControlSafeAreaIgnoreItems() {
    if (UISafeArea* safeArea = GetSceneObject().GetComponentAbove<UISafeArea>()) safeArea->ApplySafeAreaIgnore(false);
}

void UIForm::ShowHideByOutOffScreenHandler(bool show) {
    // A show without an earlier hide is ignored, as no position has been saved for it.
    if ((show && !_outOffScreen) || IsFormDestroyed() || IgnoreShowHideByOutOffScreen) return;
    RectTransform& rectangle = rectTransform();
    // A second hide in a row must not save the far position. From (0, 40), two hides and one show
    // lead back to (0, 40).
    if (!_outOffScreen) _initialFormPosition = rectangle.AnchoredPosition(); // each time: it may have moved since
    rectangle.SetAnchoredPosition(show ? *_initialFormPosition
                                       : Vector2{OutOffScreenPositionChange, OutOffScreenPositionChange});
    _outOffScreen = !show;
}

} // namespace orvanta
