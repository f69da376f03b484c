/*
 * Declares the form that shows how a battle ended: fields for the battle's figures, handles to the
 * widgets that display them, and the refresh methods between the two. The figures are plain public
 * fields, so writing one does not by itself change the screen; a refresh has to follow. Control
 * runs the other way for the buttons, whose handlers raise events for the form's owner to answer.
 */
#pragma once

#include "features/zerg/MissionRewardData.h"
#include "model/world/CrystalType.h"
#include "sync/records/DeployedUnits.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

// Declarations are enough here, because the header names these types only through handles,
// pointers and references; a source that uses their members has to include their headers.
class HorizontalLayoutGroup;
class Image;
class LayoutElement;
class RestPointsPopupAnimationController;
class SceneObject;
class ScrollButtonsController;
class UIMaskableGraphicAnimator;
class UIRestPointsToggleItem;
class UIRuzozMissionRewardLayout;
class UIScrollList;
class UISmoothTextCounter;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// The older result of a battle, all at once. The tool writes the battle's figures, and then calls what refreshes.
class UIFormBattleResult : public UIForm {
public:
    enum class FormRewardMode : int32_t { None = 0, Normal = 1, RuzozMissionReward = 2 }; // also names of groups
    // Boost.Describe reports only the enumerators repeated here, so a new mode must be added to
    // this list as well, or a lookup of its name through the description finds nothing.
    BOOST_DESCRIBE_NESTED_ENUM(FormRewardMode, None, Normal, RuzozMissionReward)

    void OnCreate() override;
    void OnRemoved() override;

    UIAction<> CloseEvent, ShareEvent, ShowNoRestPointsMessageEvent;
    UIAction<int32_t> OnRestPointsUsageChangedEvent; // the code of the chosen use

    // ---- The battle. Victory and what was earned are the attacker's.
    bool Victory = false, OneStarBattle = false, PVP = false, Squadwar = false;
    bool InvasionStreaming = false, CampaignDefenceMode = false, StreamingReplayMode = false;
    int32_t Stars = 0, OverallDamage = 0;
    int32_t MineralsEarned = 0, UraniumEarned = 0, GoldOreEarned = 0;
    int32_t MineralsLootBuff = 0, UraniumLootBuff = 0, GoldOreLootBuff = 0;
    std::array<int32_t, 3> LeftBehind{}; // loot that found no room: minerals, uranium, gold ore
    CrystalType CrystalEarned = CrystalType::none;
    bool HasLootBuff = false, HasCrystalBuff = false;
    bool GotResourcesInBatle = false; // One of the attacker's storages has room left, or loot found none.
    int32_t AttackerOriginalFame = 0, DefenderFame = 0, Fame = 0;
    // Empty means that there is no score, which is not the same as a score of 0.
    std::optional<int32_t> TournamentScore;
    std::string AttackerName, AttackerLevel, DefenderName, DefenderLevel;
    std::vector<Ref<DeployedUnits>> LostUnits;

    void UpdateWidget_Normal();
    // The rewards come as an argument because no field of the form holds them, unlike the figures
    // of the normal refresh.
    void UpdateWidget_RuzozMissionReward(const std::vector<MissionRewardData>& data);
    void UpdateResourcesGroup(bool victory, bool pvp, bool ruzozCampain);
    void CreateRestPointsToggleItems(bool victory);
    void ShowShareReplayButton(bool visible);
    void ChangeShareButtonState(bool gray);
    void SetTimerText(std::string_view text);
    void SetContinueButtonText(std::string_view text);
    void SetInteractableRestPointsButton(bool value);
    void ShowHideResourcesMultiplier(bool show);
    void ShowHideNoLostUnitsAndLostUnitsScroll(bool show);
    void HideRestPointsPopup();
    UIMaskableGraphicAnimator* StarsAnimator() const;
    FormRewardMode RewardMode() const { return _rewardMode; }
    void SetRewardMode(FormRewardMode mode);
    bool OurDefence() const;
    // The flag passed in is the attacker's, so it is turned round when the player defended. With
    // victory = true the result is true if OurDefence() is false, and false if it is true; a
    // failed attack on our own base gives false != true, a win. A result that has already been
    // through here must not be passed again, since a defender's would be turned back.
    bool GetResult(bool victory) const { return victory != OurDefence(); } // of the player of this device

    // Both handlers are listed in the class description at the end, which makes them reachable by
    // name; renaming one changes that name too.
    void CloseHandler() { InvokeUIAction(CloseEvent); }
    void ShareHandler() { InvokeUIAction(ShareEvent); }
    void RestPointsButtonClicked();

    Handle<ZoText> TitleText, DamageLabel, YouGotLabel, GotNothingLabel, GotNothingReasonLabel;
    Handle<SceneObject> VictoryBack, DefeatBack, YouGotPanel, ResourcesPanel, GotNothingGroup, OneStarDamageGroup,
        FiveStarsDamageGroup;
    Handle<UIMaskableGraphicAnimator> OneStarAnimator, FiveStarsAnimator;
    Handle<ZoFontStyle> VictoryTitleStyle, DefeatTitleStyle, NormalCounterStyle, BuffCounterStyle, VictoryFameStyle,
        DefeatFameStyle;
    Handle<HorizontalLayoutGroup> CountersLayout, GotNothingLayout;
    // These spacings are listed in the description along with the handles, while the battle's
    // figures are not: they belong to the form's setup and not to one battle.
    float ThreeGroupsSpacing = 0, FourGroupsSpacing = 0, FourGroupsWithHintSpacing = 0;
    Handle<UISmoothTextCounter> DamageCounter, FameCounter, MineralsCounter, UraniumCounter, GoldOreCounter,
        MineralsBuffCounter, UraniumBuffCounter, GoldOreBuffCounter, TournamentCounter;
    Handle<SceneObject> CrystalGroup;
    Handle<ZoText> CrystalCounter, LaboratoryHint;
    Handle<Image> SmallCrystal, MiddleCrystal, BigCrystal, BoostCrystal;
    Handle<LayoutElement> CrystalLabelLayout;
    float CrystalTechLabelWidthIfTournamentMedalsShown = 0;
    Handle<ZoText> AttackerRole, AttackerNameText, AttackerLevelText, DefenderRole, DefenderNameText, DefenderLevelText;
    Handle<UISmoothTextCounter> AttackerFameCounter, DefenderFameCounter;
    Handle<UIScrollList> LostUnitsList;
    Handle<ScrollButtonsController> ScrollButtons;
    Handle<SceneObject> ScrollShadows;
    Handle<ZoText> LoadingText, UnitsExpendedLabel, NoLostUnitsLabel, TimerText, ContinueText, ShareText,
        RestPointsText, RestPointsLabel;
    Handle<ZO_Btn> ShareButton, RestPointsButton;
    Handle<SceneObject> RestPointsGroup;
    Handle<RestPointsPopupAnimationController> RestPointsPopup;
    Handle<UIRestPointsToggleItem> RestPointsToggle; // The others are its copies.
    // The length of these vectors is not fixed by their type, whereas LeftBehind has exactly three
    // entries. Code that pairs LeftBehindTexts with LeftBehind by index has to mind both sizes.
    std::vector<Handle<ZoText>> ResourceMultipliers, LeftBehindTexts;
    Handle<UIRuzozMissionRewardLayout> RuzozMissionReward;
    bool supportsSquadsTournaments = false;

protected:
    void AfterFormOpened() override;

private:
    void ControlGroupsActivity();
    void UpdateDamageCounter();
    void UpdateResourcesAndDamageCounters();
    void SetupEarnedFame();
    void SetupEarnedTournamentScore();
    void UpdateTitleAndLabels(bool victory);
    void UpdateLabels();
    void UpdateAttackAndDefenderInfo();
    void SetupScroll();
    void OnScrollInitialized(UIScrollList&);
    void ControlScrollLock();
    void SetupCrystalSprite();
    void ControlCountersActivity();
    void ShowLeftBehind(bool show);
    // It is not const, so ShouldShowRestPoints and the other const methods cannot call it.
    bool LostAnyUnits(bool calcWithoutRuzoz);
    bool ShouldShowRestPoints() const;
    void OnToggleOnEventHandler(UIRestPointsToggleItem& item);

    // It starts as None, so neither kind of reward is chosen until a mode is set. Code outside the
    // class reads it through RewardMode() and cannot write it directly.
    FormRewardMode _rewardMode = FormRewardMode::None;
    bool _restPointsTogglesAreBuilt = false;

    // The first list names the public members that the description exposes; the two empty ones are
    // for protected and private members. A new widget handle has to be declared above and also
    // added here, or code that walks the description passes it over.
    BOOST_DESCRIBE_CLASS(UIFormBattleResult, (UIForm),
                         (TitleText, DamageLabel, YouGotLabel, GotNothingLabel, GotNothingReasonLabel, VictoryBack,
                          DefeatBack, YouGotPanel, ResourcesPanel, GotNothingGroup, OneStarDamageGroup,
                          FiveStarsDamageGroup, OneStarAnimator, FiveStarsAnimator, VictoryTitleStyle, DefeatTitleStyle,
                          NormalCounterStyle, BuffCounterStyle, VictoryFameStyle, DefeatFameStyle, CountersLayout,
                          GotNothingLayout, ThreeGroupsSpacing, FourGroupsSpacing, FourGroupsWithHintSpacing,
                          DamageCounter, FameCounter, MineralsCounter, UraniumCounter, GoldOreCounter,
                          MineralsBuffCounter, UraniumBuffCounter, GoldOreBuffCounter, TournamentCounter, CrystalGroup,
                          CrystalCounter, LaboratoryHint, SmallCrystal, MiddleCrystal, BigCrystal, BoostCrystal,
                          CrystalLabelLayout, CrystalTechLabelWidthIfTournamentMedalsShown, AttackerRole,
                          AttackerNameText, AttackerLevelText, DefenderRole, DefenderNameText, DefenderLevelText,
                          AttackerFameCounter, DefenderFameCounter, LostUnitsList, ScrollButtons, ScrollShadows,
                          LoadingText, UnitsExpendedLabel, NoLostUnitsLabel, TimerText, ContinueText, ShareText,
                          RestPointsText, RestPointsLabel, ShareButton, RestPointsButton, RestPointsGroup,
                          RestPointsPopup, RestPointsToggle, ResourceMultipliers, LeftBehindTexts, RuzozMissionReward,
                          supportsSquadsTournaments, CloseHandler, ShareHandler, RestPointsButtonClicked),
                         (), ())
};

} // namespace orvanta
