/*
 * Declares the wheel: its parts and settings, the state that others may read, and the calls that
 * run it. The expected order is InitWithCamera and InitWithSprites once Slots is filled, then
 * StartSpin, then Claim unless the spin claims by itself. State goes from READY to SPINNING to
 * STOPPED and back to READY after the claim, or straight back on Reset. The fields named in
 * BOOST_DESCRIBE_CLASS are parts and settings; the others change while the wheel runs.
 */
#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "visuals/animation/LookAtSimple.h"

namespace orvanta {

class Routine;

// A wheel of eight prizes. Who starts it knows where it stops; it shows the way there, and lets the prize fly off when
// it is claimed. It runs while the game stands still.
class Roulette : public Component {
public:
    static constexpr int32_t NUM_SLOTS = 8, SLOT_OFFSET_DEGRESS = 45;
    enum class RouletteState : int32_t { READY = 0, SPINNING = 1, STOPPED = 2 };
    using SlotFlags = std::array<bool, NUM_SLOTS>; // which ones are still in play
    using SlotCallback = Callback<void(int32_t)>;

    struct SlotSprite { // how a prize is shown
        Handle<orvanta::Sprite> Sprite;
        Vector3 Pos, Scale{1, 1, 1};
        BOOST_DESCRIBE_CLASS(SlotSprite, (), (Sprite, Pos, Scale), (), ())
    };
    struct Slot {
        Handle<Transform> Tr;
        Handle<orvanta::Animator> Animator;
        Handle<Transform> Reward;
        Handle<SpriteRenderer> SrReward;
        Handle<LookAtSimple> LookAt;
        // The full name is needed because the member has the name of its type. InitWithSprites
        // fills it in, and LetRewardFly dresses the flying copy from it.
        orvanta::Roulette::SlotSprite SlotSprite;
        BOOST_DESCRIBE_CLASS(Slot, (), (Tr, Animator, Reward, SrReward, LookAt), (), ())
    };

    ~Roulette() override;
    void OnCreate() override;

    Handle<orvanta::Animator> Animator;
    Handle<SceneObject> GoSelected; // the mark of the prize won
    Handle<Transform> TrSelected, TrHighlightedCenter;
    float SpinningTime = 5;
    // It should reach 0 at share 1; whatever is left there is skipped in a jump when StopAtTarget
    // sets the pointer on the target.
    AnimationCurve SpinningSlotNumberCurveA; // share of the time -> slots to go
    float SpinningSpeed = 1;                 // factor on that curve
    Handle<Transform> TrFlyingReward, TrFlyingRewardSprite;
    Handle<SpriteRenderer> SrFlyingReward;
    Handle<LookAtSimple> FlyingRewardLookAt;
    float FlyingRewardHeight = 1, FlyingRewardTime = 1, FlyingRewardScale = 1.5f;
    Ease FlyingRewardAlphaEase = Ease::InQuad, FlyingRewardScaleEase = Ease::Linear;
    float ResetSlotsAfterClaimDelay = 0.5f, AutoClaimDelay = 1; // seconds
    std::vector<Slot> Slots;

    RouletteState State = RouletteState::READY;
    // Not wrapped to the wheel: it may be far above 7 during a spin, and SlotFloatToInt finds the
    // slot.
    float HighlightedSlot = 0; // where the pointer stands

    // targetSlot has to be an index into Slots: the spin fetches the slot with at(), which throws
    // for any other.
    void StartSpin(int32_t targetSlot, const SlotFlags& isSlotActive, SlotCallback onEndSpin, bool claimAutomatically,
                   SlotCallback onEndClaimAutomatically);
    // Does not look at State; the caller waits for STOPPED. After a spin with claimAutomatically a
    // further call would start a second claim.
    void Claim(SlotCallback onEndClaim);
    void Reset(const SlotFlags& isSlotActive);
    void InitWithCamera(Transform& camera);
    void InitWithSprites(const std::vector<SlotSprite>& sprites);
    static void InitWithSprite(Transform& transform, SpriteRenderer& renderer, const SlotSprite& sprite);
    void HighlightSlot(int32_t slot);
    static int32_t SlotFloatToInt(float slot);
    static Quaternion GetSlotRot(float slot);
    void OnCompleteRewardFlyAway();

private:
    void Tell(const Handle<orvanta::Animator>& animator, int32_t action);
    void TellOthers(int32_t inPlay, std::optional<int32_t> outOfPlay = {});
    Routine SpinRoutine();
    void StopAtTarget();
    Routine ClaimRoutine(SlotCallback onEndClaim);
    void LetRewardFly(const Slot& slot);

    int32_t targetSlot = 0, m_animIdAction = 0, m_animIdDO = 0;
    // A copy taken by Reset, so what the owner changes later counts from the next Reset or
    // StartSpin.
    SlotFlags m_isSlotActive{};
    SlotCallback m_onEndSpin, m_onEndClaimAutomatically;
    bool m_claimAutomatically = false;
    float TotalSpinningTime = 0;
    BOOST_DESCRIBE_CLASS(Roulette, (Component),
                         (Animator, GoSelected, TrSelected, TrHighlightedCenter, SpinningTime, SpinningSlotNumberCurveA,
                          SpinningSpeed, TrFlyingReward, SrFlyingReward, TrFlyingRewardSprite, FlyingRewardLookAt,
                          FlyingRewardHeight, FlyingRewardTime, FlyingRewardAlphaEase, FlyingRewardScale,
                          FlyingRewardScaleEase, ResetSlotsAfterClaimDelay, AutoClaimDelay, Slots),
                         (), ())
};

} // namespace orvanta
