#pragma once

#include "features/events/DeepIntegrationGoal.h"
#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class PrizeCounterPopupController;
class UIScrollList;
class ZO_Btn;
class ZoText;

struct DeepIntegrationData { // how far the player has come in a partner's game
    std::string name, status, game_recepient;
    std::vector<Ref<DeepIntegrationGoal>> goals;
};

class UIDeepIntegrationItemWidget : public UIScrollItem { // one goal, and what it pays here
public:
    ~UIDeepIntegrationItemWidget() override;
    void Refresh(const Ref<IScrollItemData>& data) override;
    Ref<DeepIntegrationGoal> Goal() const { return As<DeepIntegrationGoal>(ScrollItemData); }
    void OnClaim();
    void AnimateClaim(Callback<void()> complete);

    Handle<ZoText> DescriptionText, CompletedText, RewardCounterText, RewardCounterPopupText;
    Handle<SceneObject> DoneMark, RewardLayout;
    Handle<ZO_Btn> ClaimButton;
    Handle<PrizeCounterPopupController> ClaimController;

    BOOST_DESCRIBE_CLASS(UIDeepIntegrationItemWidget, (UIScrollItem),
                         (DescriptionText, CompletedText, RewardCounterText, RewardCounterPopupText, DoneMark,
                          RewardLayout, ClaimButton, ClaimController, OnClaim),
                         (), ())
};

class UIFormDeepIntegration : public UIForm { // the goals of a partner's game, and the way there
public:
    ~UIFormDeepIntegration() override;
    inline static bool Maintenance = false; // The goals are shown while our own server rests.

    UIAction<> CloseEvent, GoEvent;
    UIAction<> ClaimEvent; // with the goal's widget

    Handle<ZoText> FormTitle, GoButtonText, StatusText;
    Handle<UIScrollList> scroll;

    void UpdateForm(const DeepIntegrationData* data, bool maintenance);
    void OnClose() { InvokeUIAction(CloseEvent); }
    void OnGo() { InvokeUIAction(GoEvent); }
    void OnClaimClicked(Component* widget);

    BOOST_DESCRIBE_CLASS(UIFormDeepIntegration, (UIForm),
                         (FormTitle, GoButtonText, StatusText, scroll, OnClose, OnGo, OnClaimClicked), (), ())
};

} // namespace orvanta
