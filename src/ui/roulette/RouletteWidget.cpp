/*
 * Runs the wheel of the roulette's window and animates a claimed prize. StartSpin remembers who
 * waits for the result and starts the wheel; when the wheel claims a slot, that slot is marked as
 * used and the waiting callback gets it. ShowClaimRewardAnimation is a separate step that makes
 * temporary copies of the prize, moves them in one tween sequence and destroys them before it
 * reports completion. Hiding the widget pauses that sequence but ends the wait for a spin, and
 * showing it again resets the wheel from the remembered slot flags.
 */
#include "ui/roulette/RouletteWidget.h"

#include "engine/base/Random.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<RouletteSlotWidget> slotWidget;
static const Registered<RouletteWidget> registered;

RouletteSlotWidget::~RouletteSlotWidget() = default;
RouletteWidget::~RouletteWidget() = default;

// Null when the slot has no view for a reward, or when that view holds a view model of another
// kind.
Ref<RouletteRewardViewModel> RouletteSlotWidget::Reward() const {
    return RewardView ? As<RouletteRewardViewModel>(RewardView->ViewModel()) : nullptr;
}

// RewardView must be set here, while IconPlace is optional. The icon takes its settings from the
// same reward, so the two views can't show different prizes.
void RouletteSlotWidget::SetReward(const Ref<RouletteRewardViewModel>& reward) {
    RewardView->SetViewModel(reward);
    if (IconPlace) IconPlace->SetViewModel(reward->IconSettingsViewModel);
}

void RouletteWidget::OnEnable() {
    if (Wheel) Wheel->Reset(_isSlotActive);
    if (_claim.Get()) _claim.Get()->Resume();
}

// Whoever waits for a spin must hear that it will not end.
void RouletteWidget::OnDisable() {
    if (_claim.Get()) _claim.Get()->Pause();
    // The callback is moved out of the field before it is called, so one spin is not reported
    // twice. The null slot tells the receiver that nothing was claimed; the 0 beside it is no
    // result.
    std::exchange(_claimed, {})(0, nullptr);
}

// Fits a list of any length to the wheel's fixed number of slots. Slots beyond the end of the list
// stay false and surplus entries are dropped: with three entries for a longer wheel, the first
// three are copied and the rest are inactive.
static Roulette::SlotFlags FlagsOf(const std::vector<bool>& isSlotActive) {
    Roulette::SlotFlags flags{};
    std::copy_n(isSlotActive.begin(), std::min(isSlotActive.size(), flags.size()), flags.begin());
    return flags;
}

void RouletteWidget::ResetRoulette(const std::vector<bool>& isSlotActive) {
    _isSlotActive = FlagsOf(isSlotActive);
    Wheel->Reset(_isSlotActive);
}

void RouletteWidget::StartSpin(int32_t targetSlot, const std::vector<bool>& isSlotActive,
                               Callback<void(int32_t)> onEndSpin, bool claimAutomatically,
                               ClaimedCallback onEndClaimAutomatically) {
    // Both fields are set before the wheel starts, because the claim handler below reads them
    // however soon it is called.
    _isSlotActive = FlagsOf(isSlotActive);
    _claimed = std::move(onEndClaimAutomatically);
    Wheel->StartSpin(targetSlot, _isSlotActive, std::move(onEndSpin), claimAutomatically,
                     Owned(this, [this](int32_t slot) {
                         // The used slot is remembered as inactive, so the reset in OnEnable does
                         // not bring its prize back. A slot outside the range throws here, before
                         // the callback is taken.
                         _isSlotActive.at(slot) = false;
                         std::exchange(_claimed, {})(slot, Slots.at(slot).Get());
                     }));
}

// ---- A claimed prize

void RouletteWidget::ShowClaimRewardAnimation(RouletteSlotWidget* claimingSlot, Callback<void()> completed) {
    // An earlier claim's sequence is stopped first, as _claim keeps track of one at a time.
    _claim.Kill();
    const Ref<RouletteRewardViewModel> reward = claimingSlot ? claimingSlot->Reward() : nullptr;
    const bool flies = reward && reward->FliesToCounter();
    // A prize without a counter gets one copy, and a box or a missing reward gets none. One that
    // flies gets a copy per unit up to MaxCopies: with the default of 7, an amount of 3 makes 3
    // copies and 500 makes 7. With no copies the completion is reported at once, so the caller
    // never waits for an animation that isn't there.
    const int32_t count = !reward || reward->IsBox() ? 0 : flies ? std::min(reward->GetCountValue(), MaxCopies) : 1;
    if (count <= 0) return completed();

    std::vector<OfferRewardWidgetViewModelHolder*> copies;
    for (int32_t i = 0; i < count; ++i) copies.push_back(MakeCopy(*claimingSlot));
    const Ref<TweenSequence> sequence = TweenSequence::Create();
    if (flies)
        AddFlight(*sequence, copies, (reward->CrystalViewModel.Value() ? CrystalMarker : ResourcesMarker).Get());
    else
        AddRise(*sequence, *copies.front());
    // The end handler keeps handles rather than raw pointers, since a copy may be gone by the time
    // the sequence ends; such a copy is skipped.
    std::vector<Handle<SceneObject>> objects;
    for (OfferRewardWidgetViewModelHolder* copy : copies) objects.emplace_back(&copy->GetSceneObject());
    _claim.Run(sequence, *this)->OnEnd([objects, completed] {
        for (const Handle<SceneObject>& copy : objects)
            if (copy) DestroyObject(copy);
        completed();
    });
}

// The copy becomes a child of this widget and not of the slot, so its local position is in the
// same space as the target that AddFlight computes. It gets a view model of its own, marked as a
// copy, and starts where the slot stands.
OfferRewardWidgetViewModelHolder* RouletteWidget::MakeCopy(const RouletteSlotWidget& slot) {
    auto* copy = SceneObject::Instantiate(*slot.RewardView, GetTransform());
    copy->SetViewModel(New<RouletteRewardViewModel>(slot.Reward()->Place, /*isCopy=*/true));
    copy->GetTransform().SetPosition(slot.GetTransform().Position());
    return copy;
}

// They spread on a circle, tremble there and fly to the counter one after another.
void RouletteWidget::AddFlight(TweenSequence& sequence, const std::vector<OfferRewardWidgetViewModelHolder*>& copies,
                               const RectTransform* marker) {
    if (!marker) return;
    const Vector3 target = GetTransform().ToLocalPoint(marker->Position());
    // Makes a group of tweens run side by side: the first is appended to the sequence and the
    // later ones join it. spread and fly are separate copies of this lambda, each with its own
    // isFirst, so each opens a new step.
    const auto together = [&sequence, isFirst = true](Ref<Tween> tween) mutable {
        if (std::exchange(isFirst, false))
            sequence.Append(std::move(tween));
        else
            sequence.Join(std::move(tween));
    };
    auto spread = together;
    for (size_t i = 0; i < copies.size(); ++i) {
        Transform& copy = copies[i]->GetTransform();
        // Copies are spaced evenly around the circle. With four of them the angles are 0, 90, 180
        // and 270 degrees, so at a Radius of 60 the first goes 60 to the right and the second 60
        // up, each shifted by at most RandomPos per axis.
        const float angle = 2 * std::numbers::pi_v<float> * float(i) / float(copies.size());
        const Vector3 offset{std::cos(angle) * Radius + Random::Range(-RandomPos, RandomPos),
                             std::sin(angle) * Radius + Random::Range(-RandomPos, RandomPos), 0};
        spread(Tweens::LocalMove(copy, copy.LocalPosition() + offset, ToCircleDuration)->SetEase(Ease::Linear));
        spread(Tweens::Scale(copy, ToCircleFinalScale, ToCircleDuration)->SetEase(Ease::Linear));
    }
    sequence.Wait(ShakeDuration);
    for (OfferRewardWidgetViewModelHolder* copy : copies)
        sequence.Join(Tweens::Shake(copy->GetTransform(), ShakeDuration, {ShakeStrength, ShakeStrength, 0},
                                    /*vibrato=*/16, /*randomness=*/90, /*wholeUnits=*/false, /*fadeOut=*/false));
    auto fly = together;
    for (OfferRewardWidgetViewModelHolder* copy : copies) {
        // Movement and fading share one delay, so each copy fades during its own flight. By
        // default the fade takes 0.4 and the move 0.5, so a copy is invisible shortly before it
        // arrives.
        const float delay = Random::Range(0.0f, ToTargetRandomDelay);
        fly(Tweens::LocalMove(copy->GetTransform(), target, ToTargetDuration)->SetEase(Ease::InBack)->SetDelay(delay));
        fly(Tweens::Fade(copy->GetSceneObject().GetOrAddComponent<CanvasGroup>(), 0, ToTargetAlphaDuration)
                ->SetEase(Ease::Linear)
                ->SetDelay(delay));
    }
}

// All three tweens run together for RiseTime: by default a copy at height 10 ends at 100, half as
// large again and fully transparent.
void RouletteWidget::AddRise(TweenSequence& sequence, OfferRewardWidgetViewModelHolder& copy) {
    Transform& transform = copy.GetTransform();
    sequence.Append(Tweens::LocalMoveY(transform, transform.LocalPosition().y + RiseHeight, RiseTime));
    sequence.Join(Tweens::Scale(transform, RiseScale, RiseTime)->SetEase(Ease::Linear));
    sequence.Join(
        Tweens::Fade(copy.GetSceneObject().GetOrAddComponent<CanvasGroup>(), 0, RiseTime)->SetEase(Ease::InQuad));
}

} // namespace orvanta
