// How the chat stands on the screen: which of its parts are seen, and how the panel moves.
#include "ui/chat/UIFormChat.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/ui/RectTransform.h"
#include "model/world/LibModel.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/motion/AnimationCurves.h"
#include "ui/text/InputProxy.h"

namespace orvanta {

using Form = UIFormChat;

// None counts as hidden, so a change from None to Normal takes the same slide-in path as one from
// Hidden.
static bool IsHidden(Form::FormMode mode) {
    return mode == Form::FormMode::Hidden || mode == Form::FormMode::None;
}

// Stores the new mode first, because the choice of list depends on it, and then either moves the
// form or lets the lists fill before moving it. ApplyMode runs on each path, before or after the
// move.
void UIFormChat::SetMode(FormMode mode) {
    if (_mode == mode) return;
    const FormMode before = std::exchange(_mode, mode);
    // Drops a slide-in still waiting from an earlier change. Without this, going to Normal and
    // quickly back to Hidden would let OnLateFrame slide the panel in again.
    _afterScrollPopulatedAction = {};
    HideButtonsMenu(/*animation=*/true);
    BreakInput();
    if (_isModal) return ApplyMode();
    const bool hasChat = Holder::LibModel->IsInSquad() || _chatMode == ChatScrollMode::GlobalChat;
    // With neither a squad nor the global chat, the move does not wait for a list to fill. The
    // root is shown now and Place below runs at once.
    if (!hasChat) {
        SetShown(Root, true);
        UpdateFormElementsActivity();
    }
    // Opening from hidden has two stages. ApplyMode activates the list so that it can fill out of
    // sight, then ChatFilled sets a due time and OnLateFrame runs this stored slide-in.
    if (mode == FormMode::Normal && IsHidden(before) && hasChat) {
        _afterScrollPopulatedAction =
            Owned(this, [this] { Place(FormMode::Normal, FormMode::Hidden, /*immediately=*/false, {}); });
        return ApplyMode();
    }
    // Matters only for slides. Full screen to Hidden jumps, as does Hidden to None, while Normal
    // to Hidden is animated. Full screen to Normal goes through ChangeWidth, which takes no such
    // flag.
    const bool immediately = before == FormMode::FullScreen || (IsHidden(mode) && IsHidden(before));
    // ApplyMode waits for the end of the move, so the contents stay visible while the panel slides
    // out.
    Place(mode, before, immediately, Owned(this, [this] { ApplyMode(); }));
}

void UIFormChat::ApplyMode() {
    ShowElements();
    ControlAvailableTimeToSendMessage();
    if (UIScrollList* list = ActiveChatScroll()) list->StopScroll();
    InvokeUIAction(FormModeChangedEvent);
}

void UIFormChat::SetIsModal(bool isModal) {
    _isModal = isModal;
    SetShown(ShowHideFormButton, !isModal);
    SetShown(FullScreenButton, !isModal);
    SetShown(CloseButton, isModal);
}

// The flag has to be set before the two calls below: ShowElements keeps the lists inactive and
// Place moves nothing while it is false.
void UIFormChat::AfterFormOpened() {
    UIGlobalChatForm::AfterFormOpened();
    _formWasOpened = true;
    ShowElements();
    Place(_mode, FormMode::None, /*immediately=*/true, {});
}

void UIFormChat::FullScreenButtonClickedHandler() {
    HideButtonsMenu(/*animation=*/false);
    BreakInput();
    if (!ChatFormIsHidden()) SetMode(_mode == FormMode::Normal ? FormMode::FullScreen : FormMode::Normal);
    InvokeUIAction(FullScreenButtonClickedEvent);
}

void UIFormChat::CloseClicked() {
    // The size is read before the anchors change. A stretched form has a size delta of zero, so
    // its real size must be passed explicitly once the anchors meet in one point.
    const Rect place = rectTransform().LocalRect();
    SetAnchorsNoStretch({place.width, place.height});
    InvokeUIAction(CloseEvent);
}

// ---- What is seen. Lists fill only while they are active.

void UIFormChat::ShowElements() {
    const bool isShown = !ChatFormIsHidden() && _chatMode != ChatScrollMode::None;
    const bool isSquadChat = _chatMode == ChatScrollMode::SquadChat, isReady = isShown && _formWasOpened;
    SetShown(Root, isShown);
    input->MaxLength = MaxMessageLength();
    if (isShown) UpdateFormElementsActivity();
    // Null until the form has opened and while it is hidden. The loop then matches no list and
    // switches them all off; otherwise at most the active one stays on.
    const UIScrollList* active = isReady ? ActiveChatScroll() : nullptr;
    for (const Handle<UIScrollList>& list :
         {ChatScrollListSquadChat, ChatScrollListGlobalChat, ChatScrollListSquadChatFS, ChatScrollListGlobalChatFS})
        SetShown(list, list && list.Get() == active);
    const UILostRequestsPointer* pointer = isReady ? LostRequestsPointer() : nullptr;
    for (const Handle<UILostRequestsPointer>& one : {SquadLostRequestsPointer, SquadLostRequestsPointerFS})
        SetShown(one, one && one.Get() == pointer);
    if (ScrollUpDownButtonsController) ScrollUpDownButtonsController->ResetupScroll(ActiveChatScroll());
    SetShown(FilterButtonsLayout, isShown && isSquadChat && Holder::LibModel->IsInSquad());
    SetShown(RulesButton, isReady && !isSquadChat && _mode == FormMode::FullScreen);
}

UILostRequestsPointer* UIFormChat::LostRequestsPointer() const {
    if (_chatMode != ChatScrollMode::SquadChat) return nullptr;
    return (_mode == FormMode::FullScreen ? SquadLostRequestsPointerFS : SquadLostRequestsPointer).Get();
}

// ---- Where it is. Nothing moves before the form has opened.

void UIFormChat::Place(FormMode mode, FormMode before, bool immediately, Done done) {
    // Whatever is still moving the form is stopped first, so that two movers never set its
    // position or width in turn.
    for (const Handle<AnimationCurves>& animation : {NormalModeAnimation, HiddenModeAnimation})
        if (animation) animation->StopAnimation();
    _fullScreenJob.Cancel();
    if (!done) done = [] {};
    // Before opening nothing moves, yet done still runs, so a mode set early is applied all the
    // same.
    if (!_formWasOpened) return done();
    // The panel has its pivot on its left edge, so minus its own width puts it just off the
    // screen: at a width of 400 it rests at x = -400 and slides in to 0.
    if (IsHidden(mode)) return Slide(immediately ? nullptr : HiddenModeAnimation, -NotFullScreenModeFormWidth, done);
    if (mode == FormMode::Normal && before != FormMode::FullScreen) {
        LayAsPanel();
        return Slide(immediately ? nullptr : NormalModeAnimation, 0, done);
    }
    if (mode == FormMode::FullScreen && _isModal) {
        Stretch();
        return done();
    }
    ChangeWidth(/*wider=*/mode == FormMode::FullScreen, std::move(done), _fullScreenJob.Restart()).Forget();
}

void UIFormChat::Slide(const Handle<AnimationCurves>& animation, float x, Done done) {
    // The final position is set here even after an animation, so the form ends exactly at x
    // whatever the curves did. An empty handle means arriving at once.
    const auto arrive = [this, x, done] {
        rectTransform().SetAnchoredPosition({x, 0});
        done();
    };
    if (animation)
        animation->StartAnimation(&GetSceneObject(), Owned(this, arrive));
    else
        arrive();
}

static void SetAnchors(RectTransform& form, Vector2 min, Vector2 max, Vector2 pivot, Vector2 size) {
    form.SetAnchorMin(min);
    form.SetAnchorMax(max);
    form.SetPivot(pivot);
    form.SetSizeDelta(size);
    form.SetAnchoredPosition({0, 0});
}

void UIFormChat::Stretch() {
    SetAnchors(rectTransform(), {0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0});
}

void UIFormChat::LayAsPanel() {
    // SetAnchors zeroes the position, so it is saved and put back. A panel waiting off screen
    // stays there until its slide begins.
    const Vector2 place = rectTransform().AnchoredPosition();
    SetAnchors(rectTransform(), {0, 0}, {0, 1}, {0, 0}, {NotFullScreenModeFormWidth, 0});
    rectTransform().SetAnchoredPosition(place);
}

void UIFormChat::SetAnchorsNoStretch(Vector2 size) {
    SetAnchors(rectTransform(), {0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, size);
}

// Widens or narrows the panel frame by frame. From 400 to 1600 at a speed of 3000, the 1200 units
// take 0.4 seconds. The min clamps the last step to the target, and equal widths skip the loop.
Task<> UIFormChat::ChangeWidth(bool wider, Done done, CancellationToken token) {
    const Handle<Form> self(this);
    const float screen = FormUtility::GetNormalizedScreenSize().x;
    const float from = wider ? NotFullScreenModeFormWidth : screen, to = wider ? screen : NotFullScreenModeFormWidth;
    ShowRefreshMessagesChatScroll();
    LayAsPanel();
    for (float way = 0; way < std::abs(to - from);) {
        way = std::min(way + ExpandCollapseFullScreenSpeed * Time::UnscaledDelta(), std::abs(to - from));
        rectTransform().SetSizeDelta({from + (wider ? way : -way), 0});
        // The form may be gone or the job cancelled after the wait, so both are checked before any
        // member is touched. Leaving here skips done.
        if (co_await Frame::Skip(1, token).Quietly() || !self) co_return;
    }
    // Fixed width was needed for the animation; stretched anchors let the form follow later
    // changes of the screen size.
    if (wider) Stretch();
    done();
}

} // namespace orvanta
