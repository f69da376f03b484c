#pragma once

#include "ui/mvvm/views/MotionViews.h"
#include "ui/roulette/Roulette.h"
#include "ui/roulette/RouletteRewards.h"

namespace orvanta {

class RouletteSlotWidget : public Component {
public:
    ~RouletteSlotWidget() override;
    Handle<OfferRewardWidgetViewModelHolder> RewardView;
    Handle<UIIconSettingsViewModelHolder> IconPlace;
    Ref<RouletteRewardViewModel> Reward() const;
    void SetReward(const Ref<RouletteRewardViewModel>& reward);

private:
    BOOST_DESCRIBE_CLASS(RouletteSlotWidget, (Component), (RewardView, IconPlace), (), ())
};

// The wheel in the roulette's window. It shows the prizes of its slots, and how a claimed one flies to its counter.
class RouletteWidget : public Component {
public:
    using ClaimedCallback = Callback<void(int32_t, RouletteSlotWidget*)>; // none: the wheel was hidden as it turned
    ~RouletteWidget() override;
    void OnEnable() override;
    void OnDisable() override;

    Handle<Roulette> Wheel;
    std::vector<Handle<RouletteSlotWidget>> Slots;
    Handle<RectTransform> ResourcesMarker, CrystalMarker; // where the counters are
    // How copies of the prize spread
    float Radius = 60, RandomPos = 15, ToCircleDuration = 0.2f, ToCircleFinalScale = 0.6f;
    float ShakeStrength = 2, ShakeDuration = 0.6f;
    float ToTargetDuration = 0.5f, ToTargetAlphaDuration = 0.4f, ToTargetRandomDelay = 0.3f;
    int32_t MaxCopies = 7;
    float RiseHeight = 90, RiseTime = 1, RiseScale = 1.5f; // of what has no counter

    void ResetRoulette(const std::vector<bool>& isSlotActive);
    void StartSpin(int32_t targetSlot, const std::vector<bool>& isSlotActive, Callback<void(int32_t)> onEndSpin,
                   bool claimAutomatically, ClaimedCallback onEndClaimAutomatically);
    void ShowClaimRewardAnimation(RouletteSlotWidget* claimingSlot, Callback<void()> completed);

private:
    OfferRewardWidgetViewModelHolder* MakeCopy(const RouletteSlotWidget& slot);
    void AddFlight(TweenSequence& sequence, const std::vector<OfferRewardWidgetViewModelHolder*>& copies,
                   const RectTransform* marker);
    void AddRise(TweenSequence& sequence, OfferRewardWidgetViewModelHolder& copy);

    Roulette::SlotFlags _isSlotActive{};
    ClaimedCallback _claimed; // while the wheel turns
    RunningTween _claim;
    BOOST_DESCRIBE_CLASS(RouletteWidget, (Component),
                         (Wheel, Slots, ResourcesMarker, CrystalMarker, Radius, RandomPos, ToCircleDuration,
                          ToCircleFinalScale, ShakeStrength, ShakeDuration, ToTargetDuration, ToTargetAlphaDuration,
                          ToTargetRandomDelay, MaxCopies, RiseHeight, RiseTime, RiseScale),
                         (), ())
};

} // namespace orvanta
