/*
 * Splits the show of a battle's result into a shared base and two kinds. The base owns the current
 * record, the run slot, the losses and the buttons, and leaves the order of the steps to
 * PlayAnimation, which each kind overrides. Clips report back through small public methods that
 * only set a flag, and the coroutines wait for those flags. The record carries both what to show
 * and the callbacks for the buttons, so the views decide nothing about the battle itself.
 */
#pragma once

#include "battle/results/BattleResultRewardItem.h"
#include "engine/base/Ref.h"
#include "engine/base/tasks/Cancellation.h"
#include "ui/mvvm/ValueViewBase.h"
#include "ui/mvvm/views/MotionViews.h"
#include "ui/results/UIDeckResourcesModernWidget.h"

namespace orvanta {

class Animator;
class OneTimeAnimationsController;
class RectTransform;
class SceneObject;
class ZO_Btn;

// With None no extra rewards are shown: there is no preview, and the first OK press leaves.
// Preview with an empty list has the same effect.
enum class RewardsDisplayModes : int32_t { None = 0, Preview = 1, SeparateScreen = 2 };

struct BattleResultAnimationParams : RefCounted { // what both shows present, and whom their buttons call
    // HasLostUnits decides whether the losses are animated at all; without it, an offer to return
    // units brings up no button.
    bool IsOneStarBattle = false, HasLostUnits = false;
    bool ReturnLostUnits = false; // This use of a rest point is on offer.
    Callback<void()> OnPressOkAction, OnPressRestoreLossesAction, OnPressShareAction;
};

// The show of a battle's result. Each new record plays it from its start, in real time; the animators' clips tell how
// far it is, and the buttons appear when it reaches them.
class BattleResultAnimationView : public ValueViewBase<Ref<BattleResultAnimationParams>> {
public:
    using Params = BattleResultAnimationParams;
    void OnCreate() override;
    void OnRemoved() override;

    Handle<SceneObject> lossesWidget, shareAndOkRoot, lostUnitsRoot;
    Handle<Animator> lossesScreenAnimator;
    // It may be empty; ShowButtons tests it before use.
    Handle<OneTimeAnimationsController> oneTimeAnimationsController;
    float showLossesDelay = 0.1f, showLosesAnimationDuration = 0.6f, showOkDelay = 0.3f, showOkDelayReturnUnits = 0.3f;
    Handle<ZO_Btn> okButton, reinforceLossBtn, shareAndroidBtn, shareIosdBtn, shareDesctopdBtn;
    Handle<RectTransform> reinforceLossBtnTransform;
    float reinforceLossBtnPosMaxX = -386, reinforceLossBtnOffset = 0; // It stands beside the first unit that was lost.

protected:
    static Wait Pause(float seconds, const CancellationToken& token);
    // Needs an animator that has an "Init" state and knows the trigger.
    static void Begin(Animator& screen, std::string_view trigger);
    // The override must pass the token to each wait, since that is what ends the show when a new
    // record comes or the view goes.
    virtual Task<> PlayAnimation(Ref<Params> params, CancellationToken token) = 0;
    Task<> ShowLosses(Ref<Params> params, CancellationToken token);
    Task<> ShowButtons(float delay, CancellationToken token);
    // Virtual so that a view with further rest point offers can hide them in the same call.
    virtual void ShowRestPointButtons(bool show);
    virtual void OnOkButtonClickHandler();

    // Null while there is nothing to show; the button handlers test it before they call back.
    Ref<Params> _animatoinParams;
    // Shared by all offers of the rest point: whichever button is pressed first sets it, and
    // OnValueChanged clears it.
    bool _restPointIsUsed = false;

private:
    void OnValueChanged(const Ref<Params>& params) override;
    void SubscribeToEvents();
    void UnsubscribeFromEvents();
    void SetupReinforceButton();
    void ReinforceLostUnitsAnimation();
    void OnReinforceLoosesPressed();
    void OnShareButtonPressed();

    // Holds the one running show. Its token is also tied to DestroyToken, so the show ends with
    // the view.
    RunSlot _cts;

    BOOST_DESCRIBE_CLASS(BattleResultAnimationView, (ValueView),
                         (lossesWidget, shareAndOkRoot, lostUnitsRoot, lossesScreenAnimator,
                          oneTimeAnimationsController, showLossesDelay, showLosesAnimationDuration, showOkDelay,
                          showOkDelayReturnUnits, okButton, reinforceLossBtn, shareAndroidBtn, shareIosdBtn,
                          shareDesctopdBtn, reinforceLossBtnTransform, reinforceLossBtnPosMaxX, reinforceLossBtnOffset),
                         (), ())
};

class VictoryBattleResultAnimationView : public BattleResultAnimationView {
public:
    // It hides the base class's Params inside this class, which is why PlayAnimation names
    // BattleResultAnimationParams in full.
    struct Params : BattleResultAnimationParams {
        int32_t StarsCount = 0;
        bool ResourcesX2 = false; // This use of a rest point is on offer.
        // The type is written with its namespace because the member has the same name.
        orvanta::RewardsDisplayModes RewardsDisplayModes{};
        std::vector<Ref<BattleResultRewardItem>> RewardsPreview;
        Ref<UIDeckResourcesModernViewModel> SeparateScreenDeckViewModel; // none: all rewards fit the result
        Callback<void()> OnPressX2Action, UpdateMainRewardCountersAction;
    };

    VictoryBattleResultAnimationView();
    void OnCreate() override;
    void OnRemoved() override;

    Handle<Animator> victoryScreenAnimator;
    Handle<UIDeckResourcesModernWidget> separateScreen;
    Handle<ZO_Btn> x2Btn;
    float mainRewardCountAnimationDuration = 1, previewItemsDelay = 0.05f, previewItemsDelayWithResourcesX2 = 0.1f,
          showPreviewRewardsItemDelay = 0.2f, X2NoPreviewDelay = 0.3f;
    float showSeparateScreenRewardsStartDelay = 0.5f, showSeparateScreenRewardsItemDelay = 0.2f;

    // The clips of the screen call these.
    void PlayStarSound();
    void OnVictoryStartWingsAnimationCompleted() { _onStartWingsAnimationCompleted = true; }
    void OnVictoryStartAnimationCompleted() { _onStartAnimationCompleted = true; }
    void OnMoveLeftAnimationCompleted() { _onMoveLeftAnimationCompleted = true; }

private:
    Task<> PlayAnimation(Ref<BattleResultAnimationParams> params, CancellationToken token) override;
    Task<> ShowRewards(Ref<Params> params, CancellationToken token);
    Task<> PlayPreviewRewards(Ref<Params> params, CancellationToken token);
    void ShowSeparateScreenRewardItems(const std::vector<Ref<BattleResultRewardItem>>& items, float interval,
                                       float startDelay);
    void StopSeparateScreenRewardItemsSequence() { _sequenceSeparateScreenRewards.Kill(); }
    void ShowRestPointButtons(bool show) override;
    void OnOkButtonClickHandler() override;
    void OnX2ButtonPressed();
    // The cast is unchecked, so this view must be given its own kind of Params; a plain
    // BattleResultAnimationParams would be read past its end. With no record the result is null.
    Ref<Params> Playing() const { return static_cast<Params*>(_animatoinParams.get()); }

    // Kept so that OnRemoved can stop it; its steps switch reward items on after a delay.
    RunningTween _sequenceSeparateScreenRewards;
    // Set by the first OK press in SeparateScreen mode and cleared when a new show starts.
    bool _additionalRewardsScreenIsShowed = false;
    // Each flag stays set until the next show, so a clip that reports before its wait begins is
    // not missed.
    bool _onStartAnimationCompleted = false, _onStartWingsAnimationCompleted = false,
         _onMoveLeftAnimationCompleted = false;

    BOOST_DESCRIBE_CLASS(VictoryBattleResultAnimationView, (BattleResultAnimationView),
                         (victoryScreenAnimator, separateScreen, x2Btn, mainRewardCountAnimationDuration,
                          previewItemsDelay, previewItemsDelayWithResourcesX2, showPreviewRewardsItemDelay,
                          X2NoPreviewDelay, showSeparateScreenRewardsStartDelay, showSeparateScreenRewardsItemDelay,
                          PlayStarSound, OnVictoryStartWingsAnimationCompleted, OnVictoryStartAnimationCompleted,
                          OnMoveLeftAnimationCompleted),
                         (), ())
};

class DefeatBattleResultAnimationView : public BattleResultAnimationView {
public:
    Handle<Animator> defeatScreenAnimator;
    void OnStartAnimationCompleted() { _startAnimationCompleted = true; } // The screen's clip calls it.

private:
    // Both Params here are the base class's record, as a defeat adds no data of its own, so no
    // cast is needed.
    Task<> PlayAnimation(Ref<Params> params, CancellationToken token) override {
        return PlayDefeatAnimation(std::move(params), std::move(token));
    }
    Task<> PlayDefeatAnimation(Ref<Params> params, CancellationToken token);

    bool _startAnimationCompleted = false;
    // The clip's callback is described along with the animator, so it can be found by name;
    // renaming it here alone would leave the wait for _startAnimationCompleted without an end.
    BOOST_DESCRIBE_CLASS(DefeatBattleResultAnimationView, (BattleResultAnimationView),
                         (defeatScreenAnimator, OnStartAnimationCompleted), (), ())
};

} // namespace orvanta
