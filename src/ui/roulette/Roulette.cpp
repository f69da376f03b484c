/*
 * Spins a pointer round a wheel and stops it on a slot that the caller chose, then plays the claim
 * of that prize. StartSpin stores the target and the callbacks, resets the wheel and starts
 * SpinRoutine, which moves the pointer frame by frame and ends in StopAtTarget; Claim, called by
 * the owner or by the spin itself, starts ClaimRoutine. The animators hear of each phase through
 * Tell. Spin, waits and flight use real or unscaled time, so a time scale of 0 does not hold them
 * up.
 */
#include "ui/roulette/Roulette.h"

#include "core/log/zoLog.h"
#include "engine/base/tasks/Routine.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Format.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<Roulette> registered;

namespace {

enum Action : int32_t { // what the animators of the wheel and its slots understand
    WaitForSpin = 10,
    BackInPlay = 11,
    OutOfPlay = 20,
    SpinBegins = 50,
    UnderPointer = 60,
    NotWon = 70,
    Won = 80,
    Claimed = 100
};

void SetShown(const Handle<Transform>& transform, bool shown) {
    if (transform) transform->GetSceneObject().SetActive(shown);
}

} // namespace

Roulette::~Roulette() = default;

void Roulette::OnCreate() {
    m_animIdAction = orvanta::Animator::Id("Action");
    m_animIdDO = orvanta::Animator::Id("DO");
}

void Roulette::Tell(const Handle<orvanta::Animator>& animator, int32_t action) {
    if (!animator) return;
    // The trigger makes an action count even when the number is already set: a slot is told
    // UnderPointer in each frame that the pointer stays on it, and an equal number alone would
    // change nothing.
    animator->SetInt(m_animIdAction, action);
    animator->SetTrigger(m_animIdDO);
}

// Skips the target, which gets its own actions from the callers. Without outOfPlay the slots that
// are out of play are left as they are.
void Roulette::TellOthers(int32_t inPlay, std::optional<int32_t> outOfPlay) {
    for (int32_t i = 0; i < int32_t(Slots.size()) && i < NUM_SLOTS; ++i) {
        if (i == targetSlot) continue;
        if (m_isSlotActive[i])
            Tell(Slots[i].Animator, inPlay);
        else if (outOfPlay)
            Tell(Slots[i].Animator, *outOfPlay);
    }
}

void Roulette::StartSpin(int32_t slot, const SlotFlags& isSlotActive, SlotCallback onEndSpin, bool claimAutomatically,
                         SlotCallback onEndClaimAutomatically) {
    targetSlot = slot;
    m_onEndSpin = std::move(onEndSpin);
    m_claimAutomatically = claimAutomatically;
    m_onEndClaimAutomatically = std::move(onEndClaimAutomatically);
    // Reset stops all routines of this component, so it has to come before the new one is started.
    Reset(isSlotActive);
    GetRoutines().Start(SpinRoutine());
}

void Roulette::Reset(const SlotFlags& isSlotActive) {
    zoLog::Debug(this, "Roulette.Reset()");
    m_isSlotActive = isSlotActive;
    // Ends a spin or a claim that is still under way; callbacks it had yet to call are dropped.
    GetRoutines().StopAll();
    SetShown(TrFlyingReward, false);
    SetShown(TrHighlightedCenter, false);
    if (GoSelected) GoSelected->SetActive(false);
    Tell(Animator, WaitForSpin);
    for (int32_t i = 0; i < int32_t(Slots.size()) && i < NUM_SLOTS; ++i)
        Tell(Slots[i].Animator, m_isSlotActive[i] ? WaitForSpin : OutOfPlay);
    State = RouletteState::READY;
}

void Roulette::InitWithCamera(Transform& camera) {
    for (const Slot& slot : Slots)
        if (slot.LookAt) slot.LookAt->TrTarget = &camera;
    if (FlyingRewardLookAt) FlyingRewardLookAt->TrTarget = &camera;
}

void Roulette::InitWithSprites(const std::vector<SlotSprite>& sprites) {
    if (sprites.size() != size_t(NUM_SLOTS))
        zoLog::Warn(this, Format("Number of reward sprites ({0}) does not correspond to the number of slots ({1})",
                                 sprites.size(), NUM_SLOTS));
    // With 6 sprites for 8 slots the first 6 are set and the last 2 stay as they were.
    for (size_t i = 0; i < std::min(sprites.size(), Slots.size()); ++i) {
        Slot& slot = Slots[i];
        slot.SlotSprite = sprites[i];
        if (slot.SrReward) InitWithSprite(slot.SrReward->GetTransform(), *slot.SrReward, sprites[i]);
    }
}

void Roulette::InitWithSprite(Transform& transform, SpriteRenderer& renderer, const SlotSprite& sprite) {
    renderer.SetSprite(sprite.Sprite);
    transform.SetLocalPosition(sprite.Pos);
    transform.SetLocalScale(sprite.Scale);
}

void Roulette::HighlightSlot(int32_t slot) {
    if (slot >= 0 && slot < int32_t(Slots.size())) Tell(Slots[slot].Animator, UnderPointer);
}

// Wraps a place on the wheel to a slot from 0 to 7. 17.2 leaves 1.2 and gives 1; -0.6 rounds to -1
// and becomes 7; 7.6 rounds up to 8, which is slot 0 again.
int32_t Roulette::SlotFloatToInt(float slot) {
    int32_t nearest = Maths::RoundToInt(std::fmod(slot, float(NUM_SLOTS)));
    if (nearest < 0) nearest += NUM_SLOTS;
    return nearest >= NUM_SLOTS ? 0 : nearest;
}

Quaternion Roulette::GetSlotRot(float slot) {
    return AngleAxis(slot * SLOT_OFFSET_DEGRESS, {0, 1, 0});
}

Routine Roulette::SpinRoutine() {
    State = RouletteState::SPINNING;
    // Reset has just told WaitForSpin, and SpinBegins goes through the same parameter: told
    // without a pause, the second would overwrite the first.
    co_yield Step();
    co_yield Step();
    if (GoSelected) GoSelected->SetActive(false);
    SetShown(TrHighlightedCenter, true);
    Tell(Animator, SpinBegins);
    for (int32_t i = 0; i < int32_t(Slots.size()) && i < NUM_SLOTS; ++i)
        if (m_isSlotActive[i]) Tell(Slots[i].Animator, SpinBegins);
    TotalSpinningTime = 0;
    for (float share = 0; share < 1;) {
        co_yield Step();
        share = TotalSpinningTime / SpinningTime;
        // The curve gives the slots still to go. If it falls evenly from 16 to 0, with speed 1 and
        // target 3, the pointer runs from 19 to 3, two whole rounds, and is at 11 after half the
        // time.
        HighlightedSlot = SpinningSlotNumberCurveA.Evaluate(share) * SpinningSpeed + float(targetSlot);
        if (TrHighlightedCenter) TrHighlightedCenter->SetLocalRotation(GetSlotRot(HighlightedSlot));
        TotalSpinningTime += Time::UnscaledDelta();
        const int32_t passed = SlotFloatToInt(HighlightedSlot);
        // The last pass tells nothing, because StopAtTarget highlights the target itself.
        if (share < 1 && m_isSlotActive[passed]) HighlightSlot(passed);
    }
    StopAtTarget();
    if (!m_claimAutomatically) co_return;
    zoLog::Debug(this, Format("Wait before claim {0}", AutoClaimDelay));
    co_yield Step::Seconds(AutoClaimDelay, TimeKind::Real);
    zoLog::Debug(this, "Call Claim()");
    Claim(m_onEndClaimAutomatically);
}

void Roulette::StopAtTarget() {
    // The owner hears of the result while State is still SPINNING.
    m_onEndSpin(targetSlot);
    HighlightSlot(targetSlot);
    const Quaternion rotation = GetSlotRot(float(targetSlot));
    if (TrHighlightedCenter) TrHighlightedCenter->SetLocalRotation(rotation);
    if (TrSelected) TrSelected->SetLocalRotation(rotation);
    if (GoSelected) GoSelected->SetActive(true);
    Tell(Animator, Won);
    Tell(Slots.at(targetSlot).Animator, Won);
    TellOthers(NotWon);
    State = RouletteState::STOPPED;
    zoLog::Debug(this, Format("m_claimAutomatically = {0}", m_claimAutomatically));
}

void Roulette::Claim(SlotCallback onEndClaim) {
    zoLog::Debug(this, "Claim()");
    GetRoutines().Start(ClaimRoutine(std::move(onEndClaim)));
}

Routine Roulette::ClaimRoutine(SlotCallback onEndClaim) {
    Tell(Animator, Claimed);
    Tell(Slots.at(targetSlot).Animator, Claimed);
    LetRewardFly(Slots.at(targetSlot));
    co_yield Step::Seconds(ResetSlotsAfterClaimDelay, TimeKind::Real);
    // The winner is left out and keeps Claimed, though m_isSlotActive may count it as in play
    // until the next Reset.
    TellOthers(BackInPlay, OutOfPlay);
    onEndClaim(targetSlot);
    State = RouletteState::READY;
}

void Roulette::LetRewardFly(const Slot& slot) {
    if (!TrFlyingReward || !SrFlyingReward || !slot.Reward) return;
    Transform &copy = *TrFlyingReward, &reward = *slot.Reward;
    // Under the parent of the prize the same local scale gives the same size. Then the copy is
    // detached with its place in the world kept, so it no longer moves with the wheel.
    copy.SetParent(reward.Parent(), false);
    copy.SetLocalScale(reward.LocalScale());
    copy.SetPositionAndRotation(reward.Position(), reward.Rotation());
    copy.SetParent(nullptr, true);
    // An earlier flight has faded the tint to alpha 0.
    SrFlyingReward->SetTint({1, 1, 1, 1});
    if (TrFlyingRewardSprite) InitWithSprite(*TrFlyingRewardSprite, *SrFlyingReward, slot.SlotSprite);
    SetShown(TrFlyingReward, true);

    Tweens::MoveY(copy, reward.Position().y + FlyingRewardHeight, FlyingRewardTime)->SetUnscaled();
    Tweens::Scale(copy, FlyingRewardScale, FlyingRewardTime)->SetEase(FlyingRewardScaleEase)->SetUnscaled();
    // All three tweens last FlyingRewardTime, so the end of this one is the end of the flight.
    Tweens::Tint(*SrFlyingReward, {1, 1, 1, 0}, FlyingRewardTime)
        ->SetEase(FlyingRewardAlphaEase)
        ->SetUnscaled()
        ->OnComplete({this, &Roulette::OnCompleteRewardFlyAway});
}

void Roulette::OnCompleteRewardFlyAway() {
    SetShown(TrFlyingReward, false);
}

} // namespace orvanta
