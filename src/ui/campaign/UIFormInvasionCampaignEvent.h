#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/campaign/UIInvasionWidgets.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class InvasionPrizeAnimationController;
class UIScrollList;

// This is the window of an invasion. As it opens it plays what has changed, and offers the first prize that is due.
class UIFormInvasionCampaignEvent : public UIForm {
public:
    static constexpr int32_t CHECKPOINT_DISABLE_STATE = 0, CHECKPOINT_ENABLE_STATE = 1, CHECKPOINT_CLAIMED_STATE = 2;
    UIFormInvasionCampaignEvent();
    ~UIFormInvasionCampaignEvent() override;
    void OnDisable() override;

    UIAction<> CloseEvent, BattleEvent, BuyEvent, TutorialEvent;
    UIAction<> ClaimEvent;     // with the mission's code
    UIAction<> RewardAnimated; // with the code of the pack that the prize held
    void Refresh(int32_t asteroid_id, std::string campaign_id, bool attack_grayscaled);
    void UpdateSquadPanel(std::vector<Ref<IScrollItemData>> membersWithInvasion);
    void AnimateReward();
    void ReserAfterBuy() { _previousWins = _previousLosses = _wins = _losses = 0; }

    void OnClose() { InvokeUIAction(CloseEvent); }
    void OnBattle() { InvokeUIAction(BattleEvent); }
    void OnBuy() { InvokeUIAction(BuyEvent); }
    void OnTutorial() { InvokeUIAction(TutorialEvent); }
    void OnInfo();
    void OnInfoPopupTrigger();
    void OnPrize(Component* sender);
    void OnPopupTrigger();
    void OnClaim();
    bool HidePopup(); // the block over the window; false: there is none

    Handle<ZoText> WinsCounter, ProgressText, PrizeCounterText;
    Handle<ZO_Btn> AttackButton, BuyButton, ClaimButton;
    Handle<SceneObject> LossesLayout, AlreadyClaimed, NoSquadHelp, SearchSquadHint;
    Handle<InvasionPrizeAnimationController> PrizePopup, InfoPopup;
    Handle<Transform> PrizePanel; // It opens over the mission that the prize belongs to.
    Handle<UIInvasionRewardWidget> RewardWidget;
    // Each of these three lists grows by copies of its first.
    std::vector<Handle<UIInvasionMissionWidget>> MissionMarks;
    std::vector<Handle<UIInvasionLoseWidget>> LossMarks;
    std::vector<Handle<UIInvasionMissionHelpWidget>> HelpRows;
    Handle<UIScrollList> SquadList;
    float DelayBetweenMissionAnimations = 0.2f, DelayForChangesAnimation = 1;

protected:
    void AfterFormOpened() override;

private:
    void ShowWins(int32_t wins);
    Task<> RevealWins(CancellationToken token);
    void ShowChange();
    void OnWinShown();
    void OnChangeShown() { RevealPrizes(_animation.Restart()).Forget(); }
    Task<> RevealPrizes(CancellationToken token);
    void CheckRewards();
    void ShowPrize(int32_t number);
    void OnRewardPaid();
    void OnPaidPrizeHidden();

    static inline int32_t _previousWins = -1, _previousLosses = -1; // The last window showed these.
    std::string _campaignId;
    int32_t _wins = 0, _losses = 0, _shownWins = 0, _shownLosses = 0, _missionsCount = 0, _openPrize = 0;
    bool _isActive = false;
    InvasionCampaignHelper::Checkpoints _prizes;
    RunSlot _animation;
    BOOST_DESCRIBE_CLASS(UIFormInvasionCampaignEvent, (UIForm),
                         (WinsCounter, ProgressText, PrizeCounterText, AttackButton, BuyButton, ClaimButton,
                          LossesLayout, AlreadyClaimed, NoSquadHelp, SearchSquadHint, PrizePopup, InfoPopup, PrizePanel,
                          RewardWidget, MissionMarks, LossMarks, HelpRows, SquadList, DelayBetweenMissionAnimations,
                          DelayForChangesAnimation, OnClose, OnBattle, OnBuy, OnTutorial, OnInfo, OnInfoPopupTrigger,
                          OnPrize, OnPopupTrigger, OnClaim),
                         (), ())
};

} // namespace orvanta
