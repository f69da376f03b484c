/*
 * Declares the form over the war map as a view with little logic: callers push values in and
 * presses leave as actions. The methods come in pairs for our squad and the enemy, and the pairs
 * for stars, badge and level share private helpers, so a change there affects both sides. Two
 * methods without parameters read what they need from the model instead.
 */
#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class Badge;
class Image;
class UIBadgeWidget;
class UISmoothTextCounter;
class ZO_Btn;
class ZoText;

class UIFormSquadWarMain : public UIForm { // over the map of a war of the older kind
public:
    // Sets the home and attack buttons back to their starting state, so a caller's choice for them
    // does not outlast the next enabling.
    void OnEnable() override;
    void OnDisable() override;

    // Raised by the click handlers below, which do nothing else: a press without a listener
    // changes nothing on this form.
    UIAction<> ReturnHomeCallback, InfoCallback, AttackCallback, EnemySquadMembersCallback, OurSquadMembersCallback,
        WarInfoCallback;
    // These two tell the sheet of the war's report that is wanted.
    UIAction<> ViewMySquadInfoClickedEvent, ViewEnemySquadInfoClickedEvent;

    // A maxStars of 0 or less is allowed: the bar then takes its minimum width while the counter
    // still shows currentStars.
    void UpdateMyStarsProgress(int32_t currentStars, int32_t maxStars);
    void UpdateEnemyStarsProgress(int32_t currentStars, int32_t maxStars);
    void UpdateMySquadBadge(const Ref<Badge>& badge) { ShowBadge(MySquadBadge, badge); }
    void UpdateEnemySquadBadge(const Ref<Badge>& badge) { ShowBadge(EnemySquadBadge, badge); }
    void UpdateMySquadName(std::string_view name);
    void UpdateEnemySquadName(std::string_view name);
    // The config, not the caller, decides whether the level is seen, so this may be called while
    // levels are switched off.
    void UpdateMySquadLevel(int32_t level) { ShowLevel(MySquadLevelCounterGroup, MySquadLevelCounter, level); }
    void UpdateEnemySquadLevel(int32_t level) { ShowLevel(EnemySquadLevelCounterGroup, EnemySquadLevelCounter, level); }
    // The two numbers go to separate texts as they are; no ratio is worked out from them.
    void UpdateMyWinsCounter(int32_t winsCount, int32_t allAttacks);
    void UpdateEnemyWinsCounter(int32_t winsCount, int32_t allAttacks);
    // Affects the time counter only. The preparation label is set on its own through
    // SetPreparationLabel.
    void SetPreparationTimerActive(bool active);
    void UpdatePreparationTimeCounter(std::string_view time);
    void SetPreparationLabel(std::string_view text);
    void UpdateAttackRemaingCounter(int32_t remainingAttacks, int32_t maxAttacks);
    // Call this again when the war's state or the player's membership changes, as the form does
    // not listen to the model and otherwise runs it only when enabled.
    void CheckAttackRemainingCounterAndWarInfoLootGroupActive();
    // Sets the label's wording and its visibility at once. It reads the same state as the check
    // above, so call the two together to keep them in agreement.
    void SetupYouAreNotWarMemberLabelText();

    Handle<ZO_Btn> ReturnHomeButton, InfoButton, AttackButton, WarInfoButton, EnemySquadMembersButton,
        OurSquadMembersButton;
    Handle<ZoText> ReturnHomeText, AttackButtonText, WarInfoLootLabel, PreparationTimeLabel, PreparationTimeCounter,
        AttacksRemainingCounter, YouAreNotWarMemberLabel;
    Handle<ZoText> MySquadName, MyWinsCounter, MyAllAtckasCounter, MyProgressCounter, MySquadLevelCounter;
    Handle<ZoText> EnemySquadName, EnemyWinsCounter, EnemyAllAtckasCounter, EnemyProgressCounter,
        EnemySquadLevelCounter;
    Handle<UIBadgeWidget> MySquadBadge, EnemySquadBadge;
    Handle<Image> MyProgressSlider, EnemyProgressSlider;
    // The star bar's width at no stars and at all stars, in the units of the size delta. Both
    // squads' bars use this one pair. At the default of 0 for both, every share gives a width of
    // 0, so real values have to be set from outside.
    float ProgressSliderMinWidth = 0, ProgressSliderMaxWidth = 0;
    // The form's methods never write these counters; their amounts come from outside, while the
    // form only shows or hides WarInfoLootGroup.
    Handle<UISmoothTextCounter> WarInfoLootMineralsCounter, WarInfoLootUraniumCounter, WarInfoLootGoldOreCounter;
    Handle<SceneObject> WarInfoLootGroup, WinsAndProgressCountersGroup, MySquadLevelCounterGroup,
        EnemySquadLevelCounterGroup;

    void ReturnHomeButtonClicked() { InvokeUIAction(ReturnHomeCallback); }
    void InfoButtonClicked() { InvokeUIAction(InfoCallback); }
    void AttackButtonClicked() { InvokeUIAction(AttackCallback); }
    void EnemySquadMembersButtonClicked() { InvokeUIAction(EnemySquadMembersCallback); }
    void OurSquadMembersButtonClicked() { InvokeUIAction(OurSquadMembersCallback); }
    void WarinfoButtonClicked() { InvokeUIAction(WarInfoCallback); }
    void MySquadImageClicked();
    void EnemyImageClicked();

private:
    // Not static like the two helpers below, because it reads the form's own width limits.
    void ShowStars(const Handle<Image>& bar, const Handle<ZoText>& counter, int32_t currentStars, int32_t maxStars);
    static void ShowBadge(const Handle<UIBadgeWidget>& widget, const Ref<Badge>& badge);
    static void ShowLevel(const Handle<SceneObject>& group, const Handle<ZoText>& counter, int32_t level);

    // Reflection reports these names exactly as spelled, WarinfoButtonClicked and
    // MyAllAtckasCounter included, so renaming a member also changes what anything that looks it
    // up by name must ask for.
    BOOST_DESCRIBE_CLASS(UIFormSquadWarMain, (UIForm),
                         (ReturnHomeButton, InfoButton, AttackButton, WarInfoButton, EnemySquadMembersButton,
                          OurSquadMembersButton, ReturnHomeText, AttackButtonText, WarInfoLootLabel,
                          PreparationTimeLabel, PreparationTimeCounter, AttacksRemainingCounter,
                          YouAreNotWarMemberLabel, MySquadName, MyWinsCounter, MyAllAtckasCounter, MyProgressCounter,
                          MySquadLevelCounter, EnemySquadName, EnemyWinsCounter, EnemyAllAtckasCounter,
                          EnemyProgressCounter, EnemySquadLevelCounter, MySquadBadge, EnemySquadBadge, MyProgressSlider,
                          EnemyProgressSlider, ProgressSliderMinWidth, ProgressSliderMaxWidth,
                          WarInfoLootMineralsCounter, WarInfoLootUraniumCounter, WarInfoLootGoldOreCounter,
                          WarInfoLootGroup, WinsAndProgressCountersGroup, MySquadLevelCounterGroup,
                          EnemySquadLevelCounterGroup, ReturnHomeButtonClicked, InfoButtonClicked, AttackButtonClicked,
                          EnemySquadMembersButtonClicked, OurSquadMembersButtonClicked, WarinfoButtonClicked,
                          MySquadImageClicked, EnemyImageClicked),
                         (), ())
};

} // namespace orvanta
