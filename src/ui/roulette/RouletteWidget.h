#pragma once

#include "engine/scene/Component.h"
#include "ui/mvvm/ViewModelHolderBase.h"

namespace orvanta {

class Camera;
struct RouletteRewardModel;

class RouletteRewardViewModel { // what can be won on one slot
public:
    static Ref<IViewModel> Make(const Ref<RouletteRewardModel>& model);
};

class RouletteSlotWidget : public Component {
public:
    Handle<ViewModelHolderBase> RewardView;
};

class RouletteWidget : public Component { // the wheel
public:
    using ClaimedCallback = Callback<void(int32_t, RouletteSlotWidget*)>;
    std::vector<Handle<RouletteSlotWidget>> Slots;
    Camera* RouletteCamera() const;
    void ResetRoulette(const std::vector<bool>& isSlotActive);
    void StartSpin(int32_t targetSlot, const std::vector<bool>& isSlotActive, Callback<void(int32_t)> onEndSpin,
                   bool claimAutomatically, ClaimedCallback onEndClaimAutomatically);
    void ShowClaimRewardAnimation(RouletteSlotWidget* claimingSlot, Callback<void()> completed);
};

} // namespace orvanta
