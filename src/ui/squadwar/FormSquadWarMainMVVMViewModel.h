/*
 * Declares the data of a squad war and the view model that presents it on the main war screen. The
 * data object is a snapshot taken when it is constructed; the view model reads it in
 * UpdateStaticData and writes bound properties, with the visual state deciding which of them are
 * touched. Views reach the properties and click handlers by their described names, and the
 * handlers forward each click to an action that the owner of the screen can subscribe to.
 */
#pragma once

#include "sync/records/SquadInfo.h"
#include "ui/forms/UIActions.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/views/CounterViews.h"
#include "ui/mvvm/views/PopupViews.h"
#include "ui/mvvm/views/TextViews.h"
#include "ui/widgets/ProgressBarViewModel.h"

namespace orvanta {

struct FormSquadWarV2DataModel { // a war as its map shows it
    // Leaves both squads null and the state at None, which the refresh treats as an unhandled
    // state and so never dereferences them.
    FormSquadWarV2DataModel() = default;
    FormSquadWarV2DataModel(const Ref<SquadInfo>& squadInfo, SquadWarVisualStates visualState, bool lastSquadWarMode);

    bool LastSquadWarMode = false, WeAreAtWar = false; // a war that is over; the player fights
    // The references are shared with the caller rather than copied, so later changes to the squad
    // records show up at the next refresh.
    Ref<SquadInfo> OurSquadInfo, EnemySquadInfo;
    int32_t WarInfoLootMineralsCounter = 0, WarInfoLootUraniumCounter = 0, WarInfoLootGoldOreCounter = 0;
    // The maximum comes from the configuration for everyone; the attacks left are filled only for
    // a player who has a member record.
    int32_t AttacksLeft = 0, MaxAttackCount = 0;
    SquadWarVisualStates SquadWarVisualState = SquadWarVisualStates::None;
    int32_t NextVisualStateCooldown = 0, EndOfWarCooldown = 0; // server seconds; 0: none
    bool ForceShowResultsButtonText = false;                   // there is no present war
};

// What the main screen of a squad war says and shows: two squads, the stage, and what the player has won.
class FormSquadWarMainMVVMViewModel : public ViewModel<FormSquadWarV2DataModel> {
public:
    using SquadBadge = Ref<Mvvm2Param<Ref<Badge>, int32_t>>;

    // Raised with plain event arguments that carry just this view model as sender.
    UIAction<> ReturnHomeCallback, InfoCallback, AttackCallback, EnemySquadMembersCallback, OurSquadMembersCallback,
        WarInfoCallback, SquadPerksBtnClickedEvent, LastSquadWarButtonClickedEvent, ChooseFightersEvent;
    UIAction<> ViewMySquadInfoClickedEvent, ViewEnemySquadInfoClickedEvent; // with the sheet that shows this squad

    Property<SquadBadge> MySquadBadge, EnemySquadBadge;
    // The names and levels are filled wherever that squad is shown, but the two Exp counters are
    // written only in the Active stage.
    Property<std::string> MySquadName, EnemySquadName, MySquadLevelCounter, EnemySquadLevelCounter, MyProgressCounter,
        EnemyProgressCounter, MyWinsCounter, EnemyWinsCounter, MySquadExpCounter, EnemySquadExpCounter;
    Property<bool> MySquadLevelCounterGroupVisibility, EnemySquadLevelCounterGroupVisibility;
    // These carry the health that is left out of the whole, not the damage dealt.
    Property<Ref<CounterTextData>> MySquadDamageText, EnemySquadDamageText;
    Property<Ref<ProgressBarChangeArgs>> MyProgressSlider, EnemyProgressSlider;
    // OurSquadExperienceCounter has two sources: war experience during a war, progress towards the
    // next level in a truce.
    Property<std::string> OurSquadExperienceCounter, OurSquadMembersButtonText, EnemySquadMembersButtonText,
        WarInfoButtonText, AttackButtonText, WarInfoLootLabel;
    Property<Ref<SmoothTextCounterData>> WarInfoLootMineralsCounter, WarInfoLootUraniumCounter,
        WarInfoLootGoldOreCounter;
    // Written in the Active and CalculatingResults stages, where it is true only if the player
    // takes part.
    Property<bool> WarLootVisibility;
    // PreparationTimeLabel serves every stage built by ShowStage, not just the preparation: it
    // holds the stage name and, if there is one, the tagged end time.
    Property<std::string> PreparationTimeLabel, AttacksLeft;
    // Filled together for the three states in which the squad is not in a war.
    Property<std::string> SquadWarStateMessageTitle, SquadWarStateMessage, SquadWarStateDescription;
    Property<bool> SquadWarCountdownVisibility;
    Property<std::string> SquadWarCountdownText, ReturnHomeText;
    Property<bool> ReturnsToPresentWar; // Else the same button leads home.
    Property<bool> ChooseFightersVisibility, LastSquadWarButtonVisibility, LastSquadWarButtonIsInteractable;
    // LogicalGroups holds the name of the current visual state.
    Property<std::string> LastSquadWarButtonText, LogicalGroups;
    Property<Ref<PopupTextData>> ShowHideInfoPopup;

    FormSquadWarMainMVVMViewModel();
    ~FormSquadWarMainMVVMViewModel() override;
    void UpdateStaticData() override;
    // The refresh never touches this flag, so the button's visibility survives a change of the
    // model.
    void ShowLastSquadWarButton(bool shown) { LastSquadWarButtonVisibility.SetValue(shown); }

    // The health that is left, as a number that counts up beside the whole, and as a bar.
    static Ref<CounterTextData> GetHPCounterData(int32_t left, int32_t whole, int32_t digitsAfterPoint);
    // The caller has to keep the returned reference for as long as the bar is shown, because the
    // change arguments are built from a raw pointer.
    static Ref<ProgressBarViewModel> HealthBar(float percent);

    void OnReturnHomeButtonClick() { Raise(ReturnHomeCallback); }
    void OnInfoBtnClick() { Raise(InfoCallback); }
    void OnAttackButtonClick() { Raise(AttackCallback); }
    void OnEnemySquadMembersButtonClick() { Raise(EnemySquadMembersCallback); }
    void OnOurSquadMembersButtonClick() { Raise(OurSquadMembersCallback); }
    void OnWarInfoButtonClick() { Raise(WarInfoCallback); }
    void MySquadImageClicked();
    void EnemyImageClicked();
    void SquadPerksClicked() { Raise(SquadPerksBtnClickedEvent); }
    void OnChooseFightersClick() { Raise(ChooseFightersEvent); }
    void OnLastSquadWarButtonClick() { Raise(LastSquadWarButtonClickedEvent); }
    // Meant to be called when a shown time runs out. The argument is ignored; the handler reads
    // the property itself, since the text may have changed in the meantime.
    void OnCooldownTimerBecameInThePast(RefCounted* text);
    void OnPreparationTimeLabelTimerBecameInThePast(RefCounted* text);

private:
    // Only declared here; passing it by reference is enough until the source file defines it.
    struct Plate;
    void Raise(const UIAction<>& action);
    void RefreshByVisualState();
    void RefreshSquads();
    // The last parameter is an output: it receives the newly built bar and must be a member that
    // outlives the call.
    void Refresh(const Plate& plate, const SquadInfo& squad, int32_t stars, int32_t attacks, int32_t mostAttacks,
                 Ref<ProgressBarViewModel>& bar);
    void RefreshOursInTruce();
    void NameEnemyOfLastWar();
    void SetupNotParticipateInSquadWarInfoPlate(const std::string& message, const std::string& description);
    void ShowCountdown(const std::string& text);
    // The description is a format with one place for the time, given in server seconds; 0 hides
    // the countdown.
    void SetupCooldownTimer(const std::string& description, int32_t countdownTime);
    void ShowCountdownOfBystanders();
    void ShowStage(const std::string& name, int32_t until);
    // Static because it works on whichever text property it is given, so both timer handlers share
    // it.
    static void ForgetTimeThatHasCome(Property<std::string>& text);

    Ref<ProgressBarViewModel> _ourBar, _enemyBar; // Their views hold them loosely.
    // A new property or handler must be added to this list before it can be found by name; the
    // actions are not part of it.
    BOOST_DESCRIBE_CLASS(FormSquadWarMainMVVMViewModel, (),
                         (MySquadBadge, EnemySquadBadge, MySquadName, EnemySquadName, MySquadLevelCounter,
                          EnemySquadLevelCounter, MyProgressCounter, EnemyProgressCounter, MyWinsCounter,
                          EnemyWinsCounter, MySquadExpCounter, EnemySquadExpCounter, MySquadLevelCounterGroupVisibility,
                          EnemySquadLevelCounterGroupVisibility, MySquadDamageText, EnemySquadDamageText,
                          MyProgressSlider, EnemyProgressSlider, OurSquadExperienceCounter, OurSquadMembersButtonText,
                          EnemySquadMembersButtonText, WarInfoButtonText, AttackButtonText, WarInfoLootLabel,
                          WarInfoLootMineralsCounter, WarInfoLootUraniumCounter, WarInfoLootGoldOreCounter,
                          WarLootVisibility, PreparationTimeLabel, AttacksLeft, SquadWarStateMessageTitle,
                          SquadWarStateMessage, SquadWarStateDescription, SquadWarCountdownVisibility,
                          SquadWarCountdownText, ReturnHomeText, ChooseFightersVisibility, LastSquadWarButtonVisibility,
                          LastSquadWarButtonIsInteractable, LastSquadWarButtonText, LogicalGroups, ShowHideInfoPopup,
                          OnReturnHomeButtonClick, OnInfoBtnClick, OnAttackButtonClick, OnEnemySquadMembersButtonClick,
                          OnOurSquadMembersButtonClick, OnWarInfoButtonClick, MySquadImageClicked, EnemyImageClicked,
                          ReturnsToPresentWar, SquadPerksClicked, OnChooseFightersClick, OnLastSquadWarButtonClick,
                          OnCooldownTimerBecameInThePast, OnPreparationTimeLabelTimerBecameInThePast),
                         (), ())
};

} // namespace orvanta
