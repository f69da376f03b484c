/*
 * Holds the state and commands of the roulette's window as bindable properties and plain methods.
 * Clicks arrive in small handlers that pass them on through static events, so the decision to
 * spin, reset or close is left to whoever listens. The other direction runs through methods such
 * as StartSpin and ShowClaimRewardAnimation, which need the wheel's view; until there is one,
 * ShowRoulette and StartSpin answer false. Being busy is not a state of its own but is read from
 * the visibility of the buttons.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "ui/forms/UIActions.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/views/EventViews.h"
#include "ui/roulette/RouletteRewards.h"

namespace orvanta {

class UITrigger;

class UIRouletteSpinButtonViewModel : public UIButtonViewModel { // It is marked until the first spin of the day's play.
public:
    explicit UIRouletteSpinButtonViewModel(const Ref<UIRouletteSpinButtonModel>& model);
    ~UIRouletteSpinButtonViewModel() override;
    Property<bool> NotificationIsActive;
    void UpdateNotification();

private:
    BOOST_DESCRIBE_CLASS(UIRouletteSpinButtonViewModel, (UIButtonViewModel), (NotificationIsActive), (), ())
};

// BOOST_DESCRIBE_CLASS has to stand inside a class, so this use of the template gets a class of
// its own.
class UIRouletteSpinButtonViewViewModelHolder : public ViewModelHolder<UIRouletteSpinButtonViewModel> {
    BOOST_DESCRIBE_CLASS(UIRouletteSpinButtonViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};

// The roulette's window. Its wheel reports itself once it shows its prizes; it is asked to turn from then on.
class RouletteViewModel : public ViewModel<Ref<RouletteModel>> {
public:
    // These are static, so one set serves all instances: a listener needs no view model to
    // subscribe, and the events without arguments do not tell which window fired them.
    inline static Event<> OnCloseEvent, OnSpinEvent, OnAdsSpinEvent, OnResetRewardsEvent, OnRouletteInitializedEvent;
    inline static Event<const std::string&, UITrigger*> OnRouletteInfoEvent;

    explicit RouletteViewModel(CancellationToken token);
    ~RouletteViewModel() override;

    Property<std::string> Title, Description, Lifetime, ResetButtonText, FreeResetCooldownText, ResetCountText,
        RouletteIsOverText, AdsSpinCount;
    Property<Ref<IViewModel>> SpinButton, AdsSpinButton, BonusRewardsGroup, TopRewardGroup;
    Property<Ref<RouletteView::Data>> Rewards;
    Property<bool> HasBonus, HasResetBtn, AllButtonsVisible, CanShowAds, AdsIsAvailable;

    void UpdateStaticData() override;
    // Derived from AllButtonsVisible, so the two can't disagree: SetIsBusy(true) stores false
    // there and IsBusy() then returns true. Any other write to AllButtonsVisible changes the busy
    // state as well.
    bool IsBusy() const { return !AllButtonsVisible.Value(); } // A spin or a claim goes on.
    void SetIsBusy(bool busy) { AllButtonsVisible.SetValue(!busy); }
    bool ShowRoulette(); // false: there is no wheel yet
    void ResetRoulette();
    bool StartSpin(std::string_view targetRewardKey, RouletteWidget::ClaimedCallback claimed); // false: it can't turn
    void ShowClaimRewardAnimation(RouletteSlotWidget* claimingSlot, Callback<void()> completed);
    void RefreshSpinButtonNotification();

    void OnSpinClick() { OnSpinEvent(); }
    void OnAdsSpinClick() { OnAdsSpinEvent(); }
    void OnResetRewardsClick() { OnResetRewardsEvent(); }
    void OnCloseClick() { OnCloseEvent(); }
    // The text is read at the moment of the click, so listeners get the description as it is shown
    // then.
    void RouletteInfoClick(UITrigger* target) { OnRouletteInfoEvent(Description.Value(), target); }
    // The argument is ignored; that the time has passed is enough to empty the text.
    void OnRouletteTimeBecameInThePast(const orvanta::Value&) { Lifetime.SetValue(""); }
    void OnFreeResetTimeBecameInThePast(const orvanta::Value&);

private:
    void OnRouletteRefreshed(RouletteView* view);
    std::vector<bool> SlotsInPlay() const;
    Task<> ShowFreeResetTime();

    const CancellationToken _token;
    Handle<RouletteView> _rouletteView;
    bool _delayInFreeResetTimerRefresh = false;
    // Properties and handlers are listed here by name. A new one that has to be found through the
    // class description must be added to this list too; methods that code calls directly, such as
    // StartSpin, are left out.
    BOOST_DESCRIBE_CLASS(RouletteViewModel, (),
                         (Title, Description, Lifetime, ResetButtonText, FreeResetCooldownText, ResetCountText,
                          RouletteIsOverText, AdsSpinCount, SpinButton, AdsSpinButton, BonusRewardsGroup,
                          TopRewardGroup, Rewards, HasBonus, HasResetBtn, AllButtonsVisible, CanShowAds, AdsIsAvailable,
                          OnSpinClick, OnAdsSpinClick, OnResetRewardsClick, OnCloseClick, RouletteInfoClick,
                          OnRouletteTimeBecameInThePast, OnFreeResetTimeBecameInThePast),
                         (), ())
};

class RouletteViewModelHolder : public ViewModelHolder<RouletteViewModel> {
    BOOST_DESCRIBE_CLASS(RouletteViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormRoulette : public UIForm {
public:
    ~UIFormRoulette() override;
    UIAction<> FormOpenedEvent;
    Handle<RectTransform> BoxesMarker; // Bonus boxes come from there.

protected:
    void AfterFormOpened() override;

private:
    BOOST_DESCRIBE_CLASS(UIFormRoulette, (UIForm), (BoxesMarker), (), ())
};

} // namespace orvanta
