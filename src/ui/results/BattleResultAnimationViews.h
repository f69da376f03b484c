#pragma once

#include "battle/results/BattleResultRewardItem.h"
#include "engine/base/Ref.h"
#include "engine/base/tasks/Cancellation.h"
#include "ui/mvvm/ValueViewBase.h"
#include "ui/results/UIDeckResourcesModernWidget.h"

namespace orvanta {

class OneTimeAnimationsController;
class SceneObject;
class UIMaskableGraphicAnimator;
class ZO_Btn;

struct BattleResultShow : RefCounted { // What the show after a battle presents, and whom its buttons call.
    int32_t StarsCount = 0;
    bool IsOneStarBattle = false, HasLosses = false;
    bool ResourcesX2 = false, ReturnLostUnits = false; // These uses of a rest point are on offer.
    std::vector<Ref<BattleResultRewardItem>> RewardsPreview;
    Ref<UIDeckResourcesModernViewModel> SeparateScreenDeckViewModel; // It is none when all rewards fit the result.
    Callback<void()> OnPressOkAction, OnPressRestoreLossesAction, OnPressX2Action, UpdateMainRewardCountersAction;
};

// Each new record plays the show from its start, in real time. The buttons appear when the show reaches them.
// The views of victory and defeat may share their parts, since only the one with a record touches them.
class BattleResultAnimationView : public ValueViewBase<Ref<BattleResultShow>> {
public:
    using Params = BattleResultShow;
    void OnCreate() override;
    void OnRemoved() override;

    Handle<SceneObject> lossesWidget, shareAndOkRoot, lostUnitsRoot, restoredLabel, resultScreen, fiveStars, oneStar;
    Handle<UIMaskableGraphicAnimator> starsAnimator, oneStarAnimator;
    Handle<ZO_Btn> okButton, x2Btn, reinforceLossBtn;
    Handle<UIDeckResourcesModernWidget> separateScreen;
    Handle<OneTimeAnimationsController> oneTimeAnimationsController;
    float showLossesDelay = 0.1f, showLosesAnimationDuration = 0.6f, showOkDelay = 0.3f, showOkDelayReturnUnits = 0.3f;

protected:
    static Wait Pause(float seconds, const CancellationToken& token);
    static Task<> Reveal(std::vector<Ref<BattleResultRewardItem>> items, float startDelay, CancellationToken token);
    virtual Task<> PlayGains(Ref<Params> params, CancellationToken token) { return {}; }

private:
    void OnValueChanged(const Ref<Params>& params) override;
    Task<> PlayAnimation(Ref<Params> params, CancellationToken token);
    void HideRestPointButtons();
    void OnOkButtonClickHandler();
    void OnReinforceLoosesPressed();
    void OnX2ButtonPressed();

    Ref<Params> _params;
    bool _additionalRewardsScreenIsShowed = false, _restPointIsUsed = false;
    RunSlot _run;

    BOOST_DESCRIBE_CLASS(BattleResultAnimationView, (ValueView),
                         (lossesWidget, shareAndOkRoot, lostUnitsRoot, restoredLabel, resultScreen, fiveStars, oneStar,
                          starsAnimator, oneStarAnimator, okButton, x2Btn, reinforceLossBtn, separateScreen,
                          oneTimeAnimationsController, showLossesDelay, showLosesAnimationDuration, showOkDelay,
                          showOkDelayReturnUnits),
                         (), ())
};

class VictoryBattleResultAnimationView : public BattleResultAnimationView {
public:
    VictoryBattleResultAnimationView() {
        showLossesDelay = 0.57f;
        showOkDelay = 0.67f;
        showOkDelayReturnUnits = 0.87f;
    }
    float X2NoPreviewDelay = 0.3f;

private:
    Task<> PlayGains(Ref<Params> params, CancellationToken token) override;
    BOOST_DESCRIBE_CLASS(VictoryBattleResultAnimationView, (BattleResultAnimationView), (), (), ())
};

class DefeatBattleResultAnimationView : public BattleResultAnimationView {
    BOOST_DESCRIBE_CLASS(DefeatBattleResultAnimationView, (BattleResultAnimationView), (), (), ())
};

} // namespace orvanta
