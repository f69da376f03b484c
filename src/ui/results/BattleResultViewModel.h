/*
 * Holds what a battle result screen shows as observable properties and turns its button presses
 * into events. UpdateStaticData takes the data over from the BattleResultInfo in Model, and the
 * protected virtual methods are the steps that a derived view model can replace. The close and
 * share handlers only raise events, so the work behind those buttons belongs to whoever listens.
 * The static Shown functions need no instance, so a form that sets its widgets by hand can use the
 * same rules for names.
 */
#pragma once

#include "battle/results/BattleResultRewardItem.h"
#include "engine/base/Ref.h"
#include "sync/records/DeployedUnits.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/views/CounterViews.h"
#include "ui/mvvm/views/PopupViews.h"
#include "ui/mvvm/views/RestPointsPopupAnimationControllerView.h"
#include "ui/mvvm/views/TextViews.h"
#include "ui/mvvm/views/WidgetViews.h"
#include "ui/results/BattleResultInfo.h"

namespace orvanta {

// A declaration is enough, because ShowInfoPopup only names the type inside a Handle taken by
// reference.
class RectTransform;

// What the screen after a battle shows, and what its buttons ask for.
class BattleResultViewModel : public ViewModel<Ref<BattleResultInfo>> {
public:
    // Counted in letters, not bytes: 40 Cyrillic letters stay whole although they take 80 bytes in
    // UTF-8. A name of 41 letters keeps its first 37 and gets three dots, which makes 40 again.
    static constexpr int32_t MaxUserNameLength = 40;
    BattleResultViewModel();

    UIAction<> OnCloseEvent, OnShareEvent, OnStarsAnimationCompletedEvent, ShowNoRestPointsMessageEvent;
    UIAction<int32_t> OnRestPointsUsageChangedEvent; // the code of the chosen use

    Property<bool> VictoryProperty, GotNothingGroupIsActiveProperty, GotNothingTitleIsActiveProperty,
        OneStarBattleProperty;
    Property<bool> AttackerLevelIsVisibleProperty, DefenderLevelIsVisibleProperty, FameIsVisibleProperty;
    Property<bool> ShareReplayButtonIsVisibleProperty, RestPointsButtonIsInteractableProperty,
        RestPointsLayoutIsVisibleProperty;
    Property<bool> LostUnitsIsVisibleProperty; // false while the lost units are to come back
    Property<std::string> TitleTextProperty, GotNothingReasonTextProperty, YouGotTextProperty,
        UnitsExpendedTextProperty;
    Property<std::string> AttackerNameTextProperty, DefenderNameTextProperty, AttackerLevelTextProperty,
        DefenderLevelTextProperty;
    Property<std::string> ContinueButtonTextProperty, RestPointsButtonTextProperty, RestPointsPopupTextProperty,
        TimerTextProperty;
    Property<std::string> GotNothingTextProperty, AttackerRoleTextProperty, DefenderRoleTextProperty,
        ShareReplayButtonTextProperty, OverallDamageTextProperty, NoLostUnitsTextProperty,
        RestPointsNoLostUnitsProperty;
    Property<Ref<CounterTextData>> DefenderFameProperty, AttackerFameProperty, OverallDamageProperty;
    Property<Ref<GraphicAnimatorParams>> StarsAnimatorDataProperty, OneStarAnimatorDataProperty;
    Property<Ref<RestPointsPopupData>> RestPointsProperty;
    // A hidden popup is a newly made PopupTextData, not a null Ref; HideInfoPopup replaces the
    // value with one.
    Property<Ref<PopupTextData>> ShowHideInfoPopup;
    Property<Ref<MissionRewards>> MissionRewardsProperty; // The older form shows them in a row of their own.
    Property<bool> RuzozMissionProperty;
    ScrollItemDataViewList<DeployedUnits> LostUnitsProperty;
    ScrollItemDataViewList<BattleResultRewardItem> BattleResultRewardItemProperty;

    void UpdateStaticData() override;
    virtual void UpdateRestPointsUsageType(int32_t type);
    void OnCloseHandler() { Raise(OnCloseEvent); }
    void OnShareHandler() { Raise(OnShareEvent); }
    void OnRestPointsHandler();
    void HideRestPointsPopup();
    // The text is taken by value and moved on, so a temporary reaches the setter without a copy
    // made here.
    void SetContinueButtonText(std::string text) { ContinueButtonTextProperty.SetValue(std::move(text)); }
    void SetTimerText(std::string text) { TimerTextProperty.SetValue(std::move(text)); }
    void SetRestPointsButtonInteractable(bool value);
    void ShowInfoPopup(std::string text, const Handle<RectTransform>& position, float pivot);
    void HideInfoPopup() { ShowHideInfoPopup.SetValue(New<PopupTextData>()); }
    bool InfoPopupIsShown() const;

    // The names as they stand on a result. A mission's opponent is told by the key of a text.
    static std::string ShownAttacker(const std::string& name, bool tutorialCompleted);
    // With isPlayer the name comes back whole, even at 60 letters. Otherwise it is tried as the
    // key of a text, and a name that is no key is shown as it stands.
    static std::string ShownDefender(const std::string& name, bool isPlayer);
    static std::string ShownLeftBehind(int32_t loot); // "": all found room

protected:
    // Fits the events without an argument. OnRestPointsUsageChangedEvent has another type,
    // UIAction<int32_t>, since its code must travel with it.
    void Raise(const UIAction<>& action);
    virtual void RefreshTexts();
    virtual void RefreshTitle();
    virtual void RefreshLostUnitsTexts();
    virtual void RefreshDamageCounter();
    virtual void RefreshStars();
    // This method and SetRewards dereference Model without a check, so a BattleResultInfo has to
    // be set before either runs.
    virtual void SetLostUnits() { LostUnitsProperty.SetRange(Model->GetDeployedUnits()); }
    virtual void SetRewards() { BattleResultRewardItemProperty.SetRange(Model->RewardItems); }

private:
    void LocalizeDefaults();
    void UpdateAttackAndDefenderInfo();

    // Boost.Describe knows only the members named here, so a new property or handler must join
    // this list before code that walks the description can find it. The events are not described.
    // The empty pair after the class name stands for the bases, and the last two for protected and
    // private members.
    BOOST_DESCRIBE_CLASS(
        BattleResultViewModel, (),
        (VictoryProperty, GotNothingGroupIsActiveProperty, GotNothingTitleIsActiveProperty, OneStarBattleProperty,
         AttackerLevelIsVisibleProperty, DefenderLevelIsVisibleProperty, FameIsVisibleProperty,
         ShareReplayButtonIsVisibleProperty, RestPointsButtonIsInteractableProperty, RestPointsLayoutIsVisibleProperty,
         LostUnitsIsVisibleProperty, TitleTextProperty, GotNothingReasonTextProperty, YouGotTextProperty,
         UnitsExpendedTextProperty, AttackerNameTextProperty, DefenderNameTextProperty, AttackerLevelTextProperty,
         DefenderLevelTextProperty, ContinueButtonTextProperty, RestPointsButtonTextProperty,
         RestPointsPopupTextProperty, TimerTextProperty, GotNothingTextProperty, AttackerRoleTextProperty,
         DefenderRoleTextProperty, ShareReplayButtonTextProperty, OverallDamageTextProperty, NoLostUnitsTextProperty,
         RestPointsNoLostUnitsProperty, DefenderFameProperty, AttackerFameProperty, OverallDamageProperty,
         StarsAnimatorDataProperty, OneStarAnimatorDataProperty, RestPointsProperty, ShowHideInfoPopup,
         MissionRewardsProperty, RuzozMissionProperty, LostUnitsProperty, BattleResultRewardItemProperty,
         OnCloseHandler, OnShareHandler, OnRestPointsHandler, HideRestPointsPopup),
        (), ())
};

// The description names ViewModelHolderBase as the base and passes over the class template in
// between.
class BattleResultRewardItemHolder : public ViewModelHolder<BattleResultRewardItem> {
    BOOST_DESCRIBE_CLASS(BattleResultRewardItemHolder, (ViewModelHolderBase), (), (), ())
};

// The two forms have no behaviour of their own: their templates bind all that they show.
class UIFormBattleResultMvvm : public UIForm {
    BOOST_DESCRIBE_CLASS(UIFormBattleResultMvvm, (UIForm), (), (), ())
};

class UIFormBattleResultModern : public UIForm {
    BOOST_DESCRIBE_CLASS(UIFormBattleResultModern, (UIForm), (), (), ())
};

} // namespace orvanta
