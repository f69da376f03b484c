/*
 * Runs the two fame panels on top of the shared effect life cycle: each accepts its own kind of
 * record, fills the texts, and counts its numbers with tweens. The first panel starts its count in
 * Play, whereas the reset panel waits for DoCountOldSeason and DoCountNewSeason. Hide plays the
 * closing animation and ends the effect after a delay; ResetEffect then stops the tweens and
 * particles that are left.
 */
#include "ui/rewards/FameEffects.h"

#include "engine/motion/Tween.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/rewards/DisplayNumberDigits.h"
#include "ui/rewards/GuiVfxEffectController.h"
#include "ui/rewards/UIRewardItemsFlyToPosition.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "ui/widgets/UIPopupWidget.h"
#include "ui/widgets/UIUniversalPopupWidget.h"

namespace orvanta {

static const Registered<FameEffectBase> base;
static const Registered<FameShowEffect> show;
static const Registered<FameResetEffect> reset;

FameEffectBase::FameEffectBase() = default;
FameEffectBase::~FameEffectBase() = default;

void FameEffectBase::Hide() {
    // A running effect has passed Accept, so the record that FameShowEffect reads in OnHiding is
    // there.
    if (!IsRunning()) return;
    PlayState(SwitchHideInt);
    OnHiding();
    StopAfter(HideDelay).Forget();
}

void FameEffectBase::ResetEffect() {
    // The map is emptied before the tweens are killed, so the next run starts with no old entries.
    for (const auto& [counter, tween] : std::exchange(_counts, {})) tween->Kill();
    if (UIRewardItemsParticlesPositions) UIRewardItemsParticlesPositions->Stop();
}

void FameEffectBase::Count(DisplayNumberDigits& counter, int32_t to, float seconds, float delay) {
    // A counter has one tween at most. The former one is killed first, or both would write to the
    // same digits.
    Ref<Tween>& tween = _counts[&counter];
    if (tween) tween->Kill();
    const auto step = [&counter](float value) { counter.SetNumber(Maths::RoundToInt(value)); };
    tween = Tweens::Run(float(counter.Number), float(to), seconds, step)
                ->SetDelay(delay)
                ->SetUnscaled()
                ->SetOwner(counter.GetSceneObject());
}

void FameEffectBase::FlyTo(const Vector3& target) {
    UIRewardItemsParticlesPositions->Play(NumParticles, target, ParticlesOrigin->Position());
}

// ---- FameShowEffect

bool FameShowEffect::Accept(const Ref<RefCounted>& parameters) {
    _effectParams = As<GuiVfxEffectController::ParametersShowFame>(parameters);
    return bool(_effectParams);
}

void FameShowEffect::Play() {
    title->SetText(_effectParams->Title);
    buttonText->SetText(_effectParams->ButtonText);
    PlayState(SwitchShowInt);
    // Count starts from the number the counter holds, so the old fame has to be set before it is
    // called.
    Counter->SetNumber(_effectParams->OldFame);
    Count(*Counter, _effectParams->NewFame, CounterDuration, CounterStartDelay);
}

// ---- FameResetEffect

bool FameResetEffect::Accept(const Ref<RefCounted>& parameters) {
    _effectParams = As<GuiVfxEffectController::ParametersFameReset>(parameters);
    return bool(_effectParams);
}

void FameResetEffect::Play() {
    title->SetText(_effectParams->Title);
    titleNewSeason->SetText(_effectParams->NewSeasonTitle);
    buttonText->SetText(_effectParams->ButtonText);
    CounterPreviousSeason->SetNumber(0);
    CounterNewSeason->SetNumber(0);
    PlayState(SwitchShowInt);
}

void FameResetEffect::ResetEffect() {
    FameEffectBase::ResetEffect();
    // The pending popup is cancelled too, so that it does not open over an effect that has ended.
    _popupRun.Cancel();
    _effectParams = nullptr;
    if (popup) popup->GetSceneObject().SetActive(false);
}

void FameResetEffect::DoCountOldSeason() {
    // After a reset there is no record, and a late call does nothing.
    if (_effectParams) Count(*CounterPreviousSeason, _effectParams->OldFame, CounterPreviousSeasonDuration);
}

void FameResetEffect::DoCountNewSeason() {
    if (_effectParams) Count(*CounterNewSeason, _effectParams->NewFame, CounterNewSeasonDuration);
}

void FameResetEffect::OnInfoClicked() {
    if (!popup || !_effectParams || _effectParams->InfoText.empty()) return;
    // A second click on the button closes the popup.
    if (popup->IsShown()) return popup->Hide();
    // The text is passed by value, so the coroutine keeps its own copy even if a reset drops the
    // record while it waits. Restarting the slot cancels a request still under way.
    ShowInfo(_effectParams->InfoText, _popupRun.Restart({DestroyToken()})).Forget();
}

Task<> FameResetEffect::ShowInfo(std::string text, CancellationToken token) {
    popup->GetSceneObject().SetActive(false);
    popup->HideOnTouchesEvent = true;
    const Handle<UIPopupInfoTextWidget> content =
        co_await popup->GetInvariantContentObject<UIPopupInfoTextWidget>(token);
    // The effect may have ended during the wait, so the token is checked again before anything is
    // shown.
    if (!content || token.IsCancelled()) co_return;
    content->SetPreferredWidth(float(popupWidth));
    content->SetWordWrap(true);
    content->Refresh(text);
    // The content is destroyed when the popup hides, so each opening asks for it anew.
    popup->Show(UIPopupWidget::ArrowPosition::right, *popupMarker, popupPivot, [](UIUniversalPopupWidget* hidden) {
        hidden->RemoveContent<UIPopupInfoTextWidget>(/*destroy=*/true, nullptr);
    });
}

} // namespace orvanta
