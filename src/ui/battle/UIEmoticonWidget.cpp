/*
 * Runs one emoticon item: its hint, its lock, its looks and its appearance clips. Show, Hide and
 * HideWithScale all go through Appear, which shares one job slot, so a new appearance replaces the
 * one under way. ResetItem cancels that job and brings back the position and scale remembered at
 * the start, which makes the item ready to be used again.
 */
#include "ui/battle/UIEmoticonWidget.h"

#include "config/ConfigQueryHelpers.h"
#include "config/texts/FormEmoticonsConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UISelectableItem.h"

namespace orvanta {

using Texts = GlobalConstants::FormEmoticonsConstants;

static const Registered<UIEmoticonWidget> registered;

void UIEmoticonWidget::OnCreate() {
    UIBase::OnCreate();
    RememberInitialState();
}

void UIEmoticonWidget::OnEnable() {
    UIBase::OnEnable();
    // The order must match the Emotions enum, since its value is the index here.
    const std::array hints{&Texts::GoodLuck, &Texts::Hmm,    &Texts::GoodGame,   &Texts::Grrr,
                           &Texts::Oops,     &Texts::Thanks, &Texts::WellPlayed, &Texts::Wow};
    // The cast turns a negative number into a huge one, so this single test catches values off
    // either end; they get an empty hint.
    Hint->SetText(size_t(Emoticon) < hints.size() ? hints[size_t(Emoticon)]->Text() : "");
}

// Only the first call stores anything. A later one could take a position or scale that a clip has
// already changed for the initial one.
void UIEmoticonWidget::RememberInitialState() {
    if (std::exchange(_initialized, true)) return;
    _initialAnchoredPosition = rectTransform().AnchoredPosition();
    _initialScale = rectTransform().LocalScale();
}

void UIEmoticonWidget::SetLocked(bool locked) {
    _locked = locked;
    Button->Setinteractable(!locked);
}

void UIEmoticonWidget::Play() {
    EmoticonController->SetEnabled(true);
}

void UIEmoticonWidget::Stop() {
    EmoticonController->SetEnabled(false);
}

void UIEmoticonWidget::ResetItem() {
    // The item may be reset before OnCreate has run; without this call, empty values would be
    // restored below.
    RememberInitialState();
    // Cancelled before the state is restored, so that a waiting appearance cannot start its clip
    // on the reset item.
    _apprearanceItemJob.Cancel();
    rectTransform().SetAnchoredPosition(_initialAnchoredPosition);
    rectTransform().SetLocalScale(_initialScale);
    if (auto* group = GetSceneObject().GetComponent<CanvasGroup>()) group->SetAlpha(1);
    SetLocked(false);
    SenderName->SetText("");
    _hidden = false;
}

void UIEmoticonWidget::Show(Done callback, float secondsToSkipBeforeStart) {
    Appear(ShowItemAnimationId, /*hides=*/false, std::move(callback), secondsToSkipBeforeStart).Forget();
}

void UIEmoticonWidget::Hide(Done callback, float secondsToSkipBeforeStart) {
    Appear(HideItemAnimationId, /*hides=*/true, std::move(callback), secondsToSkipBeforeStart).Forget();
}

void UIEmoticonWidget::HideWithScale(Done callback, float secondsToSkipBeforeStart) {
    Appear(HideWithScaleItemAnimationId, /*hides=*/true, std::move(callback), secondsToSkipBeforeStart).Forget();
}

// The text and the callback are taken by value, because the coroutine goes on after its caller has
// returned.
Task<> UIEmoticonWidget::Appear(std::string clip, bool hides, Done callback, float delay) {
    // Restart ends the run before this one, and the destroy token ends this run together with the
    // scene object.
    const CancellationToken token = _apprearanceItemJob.Restart({GetSceneObject().DestroyToken()});
    AppearanceController->Stop();
    co_await Frame::Next(token);
    // The delay is in real time, so the game's time scale does not stretch it.
    co_await Frame::Delay(delay, TimeKind::Real, token);
    // Without a clip the run ends here: _hidden keeps its value and the callback is not called.
    if (clip.empty()) co_return;
    AppearanceController->Play(clip);
    while (AppearanceController->IsPlaying()) co_await Frame::Next(token);
    // Set before the callback, so that Hidden() already gives the new state inside it.
    _hidden = hides;
    if (callback) callback();
}

void UIEmoticonWidget::ShowSenderName(bool active, std::string_view name) {
    ShowText(SenderName, name, active);
}

void UIEmoticonWidget::ControlEmoticonStyle(bool ourSquad) {
    EmoticonBack->SetSprite(Resources::Load<Sprite>(ourSquad ? EmoticonsBackOurSquadId : EmoticonsBackOtherSquadId));
    SenderName->SetZoFontStyle(ourSquad ? EmoticonsFontStyleOurSquad : EmoticonsFontStyleOtherSquad);
}

// Code 0 means a plain emoticon with its hint and button; any other code is a unit, shown by its
// icon instead.
void UIEmoticonWidget::ControlItemStyleByCode(int32_t code) {
    const bool isUnit = code != 0;
    SetShown(Hint, !isUnit);
    SetShown(Button, !isUnit);
    SetShown(NotEmoticonIconGroup, isUnit);
    SetShown(NotEmoticonIcon, isUnit);
    if (!isUnit) return;
    // The name goes under the icon's group and keeps its place in the world while its parent
    // changes.
    if (NotEmoticonIconGroup) SenderName->GetTransform().SetParent(NotEmoticonIconGroup.Get(), /*keepWorld=*/true);
    const int32_t classId = Holder::ConfigQueryHelpers->UnitClassIdByCode(code);
    // The atlas image is named after the class id, so a class of 0 leaves the icon as it was.
    if (NotEmoticonIcon && classId != 0) FormUtility::SetImageFromAtlas(NotEmoticonIcon.Get(), std::to_string(classId));
}

} // namespace orvanta
