/*
 * Plays emoticons in battle, both those received and those the player picks from the deck. A
 * received one is copied from the deck's widget, shown in ReceivedHolder and destroyed, while
 * others wait in a queue that OnLateFrame empties one at a time. A picked one is the deck's own
 * widget: it moves to SelectedHolder, plays, and returns, with the form locked meanwhile. The
 * popup button also carries the replay speed and can be pressed at speed 1 alone.
 */
#include "ui/battle/UIFormEmoticons.h"

#include "config/texts/FormEmoticonsConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "model/world/LibModel.h"
#include "ui/battle/UIEmoticonWidget.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UISelectableItem.h"

namespace orvanta {

using Texts = GlobalConstants::FormEmoticonsConstants;

static const Registered<UIFormEmoticons> registered;

void UIFormEmoticons::OnEnable() {
    UIForm::OnEnable();
    MuteGroup->SetAnchoredPosition(MuteGroupDefaultPosition);
    ReceivedHolder->SetAnchoredPosition(ReceivedHolderDefaultPosition);
    // Muted is shared by all instances, so the icons are matched to it again each time the form is
    // enabled.
    SetupMuteManual(Muted);
    DeckGroup->SetUsable(false);
}

void UIFormEmoticons::OnLateFrame() {
    RefreshSpeedLabel();
    // While _playingFrom is set the queue waits. The callback that removes the shown copy clears
    // it, and the next emoticon starts on a later pass here.
    if (_queue.empty() || _playingFrom) return;
    EmoticonData next = std::move(_queue.front());
    _queue.pop_front();
    ShowEmoticon(std::move(next));
}

UIEmoticonWidget* UIFormEmoticons::GetWidget(Emotions emoticon) const {
    for (const Handle<UIEmoticonWidget>& widget : Emoticons)
        if (widget->Emoticon == emoticon) return widget.Get();
    return nullptr;
}

void UIFormEmoticons::ShowEmoticon(const Halvex::InstantReplayBattleMessageData& message) {
    // A message without a unit code gets code 0.
    ShowEmoticon(EmoticonData{.Emoticon = Emotions(message.Emoji.AsPrimitive()),
                              .From = message.FromUser.ToString(),
                              .SquadId = message.SquadId.AsPrimitive(),
                              .Code = message.UnitCode ? message.UnitCode->AsPrimitive() : 0});
}

void UIFormEmoticons::ShowEmoticon(EmoticonData data) {
    // Muting drops the emoticon rather than queueing it, and its CompletedCallback is not called.
    if (Muted) return;
    if (_playingFrom) {
        // The sender who is on screen can't queue another, but the queue itself is not searched
        // for repeats. While A plays, a second from A is dropped, but two from B both wait and are
        // both shown later.
        if (*_playingFrom != data.From) _queue.push_back(std::move(data));
        return;
    }
    const UIEmoticonWidget* source = GetWidget(data.Emoticon);
    // An emoticon the deck lacks is dropped before _playingFrom is set, so it can't hold up the
    // queue.
    if (!source) return;
    // A copy is shown so that the deck keeps its own widget for the player to pick.
    UIEmoticonWidget* copy = SceneObject::Instantiate(*source, *ReceivedHolder);
    RectTransform& place = copy->rectTransform();
    place.SetAnchorMin({0.5f, 0.5f});
    place.SetAnchorMax({0.5f, 0.5f});
    place.SetLocalScale({EMOTICON_ICON_SCALE, EMOTICON_ICON_SCALE, EMOTICON_ICON_SCALE});
    place.SetAnchoredPosition({0, EMOTICON_INITIAL_Y_POS}); // Its first clip brings it into sight.
    copy->ShowSenderName(true, data.From);
    copy->SetLocked(true);
    // The style depends on whether the sender is in the player's own squad.
    copy->ControlEmoticonStyle(data.SquadId == Holder::LibModel->squadId);
    copy->ControlItemStyleByCode(data.Code);
    _playingFrom = data.From;
    // The slot is freed before the completion callback runs, so a callback that shows another
    // emoticon from the same sender is not refused.
    const Callback<void()> remove = Owned(this, [this, copy, completed = data.CompletedCallback] {
        DestroyObject(&copy->GetSceneObject());
        _playingFrom.reset();
        if (completed) completed();
    });
    // Passed to Show as its callback. It starts the clip and asks Hide to call remove, which ends
    // the copy's life.
    const auto play = [copy, remove] {
        copy->Play();
        copy->Hide(remove, EMOTICON_DISPLAY_TIME);
    };
    copy->Show(play, 0);
}

void UIFormEmoticons::EmoticonClicked(Component* sender) {
    auto* widget = FormUtility::FindParentObject<UIEmoticonWidget>(sender);
    // Ignores clicks while another pick is playing, when the deck is closed, or when the sender
    // has no emoticon widget above it.
    if (_locked || !_emoticonsIsShown || !widget) return;
    // The world position is kept so that the widget stays where it was clicked. It has to leave
    // the deck because the deck closes below.
    widget->GetTransform().SetParent(SelectedHolder.Get(), /*keepWorld=*/true);
    widget->Play();
    const auto putBack = [this, widget] {
        widget->Stop();
        // Here the world position is not kept, so the widget takes its place from the deck again
        // before it is reset and the form unlocked.
        widget->GetTransform().SetParent(DeckHolder.Get(), /*keepWorld=*/false);
        widget->ResetItem();
        SetLocked(false);
    };
    widget->HideWithScale(Owned(this, putBack), 0);
    // The deck is open at this point, so the toggle closes it.
    ShowHideEmoticonsDeck();
    SetLocked(true);
    InvokeUIAction(EmoticonClickedEvent, widget->Emoticon);
}

void UIFormEmoticons::SetLocked(bool locked) {
    _locked = locked;
    // Bars the popup button and the whole deck, so a second pick can't start before the first
    // widget is back.
    PopupButton->Setinteractable(!locked);
    for (const Handle<UIEmoticonWidget>& widget : Emoticons) widget->SetLocked(locked);
}

void UIFormEmoticons::EmoticonsPopupClicked() {
    if (!_locked) ShowHideEmoticonsDeck();
}

bool UIFormEmoticons::CanAnimate() const {
    return AppearanceAnimator && AppearanceAnimator->GetSceneObject().ActiveInHierarchy();
}

void UIFormEmoticons::ShowHideEmoticonsDeck() {
    _emoticonsIsShown = !_emoticonsIsShown;
    if (!CanAnimate()) return;
    // Widgets are reset before the deck opens, so none keeps a state from the last time.
    if (_emoticonsIsShown)
        for (const Handle<UIEmoticonWidget>& widget : Emoticons) widget->ResetItem();
    AppearanceAnimator->SetTrigger(_emoticonsIsShown ? ShowTriggerId : HideTriggerId);
    DeckGroup->SetUsable(_emoticonsIsShown);
}

void UIFormEmoticons::ShowHideEmoticons(bool active) {
    if (!active) {
        // A Show trigger still pending would otherwise open the deck when the animator is enabled
        // again. The alpha is set by hand because the animator is about to be switched off.
        AppearanceAnimator->ResetTrigger(ShowTriggerId);
        DeckGroup->SetAlpha(0);
        _emoticonsIsShown = false;
    }
    AppearanceAnimator->SetEnabled(active);
    SetShown(AppearanceAnimator, active);
}

void UIFormEmoticons::HideInstantly() {
    // Left alone while locked, since the pick that set the lock has already closed the deck.
    if (_locked || !CanAnimate()) return;
    AppearanceAnimator->SetTrigger(HiddenTriggerId);
    DeckGroup->SetUsable(false);
    _emoticonsIsShown = false;
}

void UIFormEmoticons::ShowHidePopup(bool active) {
    if (!PopupButton->Active()) PopupButton->SetActive(active);
}

void UIFormEmoticons::SetupMuteManual(bool isMute) {
    Muted = isMute;
    // MuteOn is visible while sound is not muted, and MuteOff while it is.
    SetShown(MuteOn, !isMute);
    SetShown(MuteOff, isMute);
}

void UIFormEmoticons::SetSubscribersCount(int32_t count) {
    MuteButton->SetActive(count > 0);
    OnlineCounter->SetText(std::to_string(count));
}

void UIFormEmoticons::SetEmoticonsPopupInteractableAndLock(bool interactable, bool locked) {
    PopupButton->Setinteractable(interactable);
    _popupLocked = locked;
}

void UIFormEmoticons::ControlPopupByReplaySpeed(int32_t speed) {
    // The gate may hold a speed back. If it does, OnLateFrame asks again until the speed is due.
    if (!_popupLocked && _speedGate.Report(speed)) RefreshSpeedLabel();
}

void UIFormEmoticons::RefreshSpeedLabel() {
    const std::optional<int32_t> speed = _speedGate.TakeDue();
    if (!speed) return;
    // Speed 1 has a text of its own and enables the button. Speed 2 fills the number into the
    // format and disables it.
    PopupButton->SetText(*speed == 1 ? std::string(Texts::XSpeedOne.Text())
                                     : FormatOrAsIs(Texts::XSpeedFormat.Text(), *speed));
    PopupButton->Setinteractable(*speed == 1);
}

} // namespace orvanta
