/*
 * Shows the result of a battle by setting scene widgets directly from the form's fields, such as
 * Victory, LostUnits and OverallDamage, which must be filled first. UpdateWidget_Normal and
 * UpdateWidget_RuzozMissionReward are the two ways to refresh it; each picks a group of widgets
 * and then runs the smaller steps in order. Neither calls UpdateResourcesGroup or
 * CreateRestPointsToggleItems, which are separate entry points. The list of losses answers later
 * through ScrollInitialized, and only then are its shadows and lock settled. A chosen rest point
 * arrives through a static event of the toggles and leaves as a UIAction.
 */
#include "ui/results/UIFormBattleResult.h"

#include "app/root/AppViews.h"
#include "battle/results/BattleResultHelper.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBattleResultConstants.h"
#include "config/texts/FormResourcesInBattleConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LineLayoutGroup.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/UIResourceSprite.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/motion/UIMaskableGraphicAnimator.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/results/BattleResultInfo.h"
#include "ui/results/BattleResultViewModel.h"
#include "ui/scroll/UIDeck.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIRestPointsToggleItem.h"
#include "ui/zerg/UIRuzozMissionRewardLayout.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

using Texts = GlobalConstants::FormBattleResultConstants;
using GlobalConstants::DialogStrings;
using Usage = BattleResultHelper::RestPointUsageType;

static const Registered<UIFormBattleResult> registered;

void UIFormBattleResult::OnCreate() {
    UIForm::OnCreate();
    SetTimerText("");
    SetContinueButtonText(DialogStrings::Continue);
    LostUnitsList->ScrollInitialized.Add(this, &UIFormBattleResult::OnScrollInitialized);
    // This event is static and so outlives the form. OnRemoved must take the handler off again, or
    // a later toggle would call into a form that is gone.
    UIRestPointsToggleItem::OnToggleOnEvent.Add(this, &UIFormBattleResult::OnToggleOnEventHandler);
}

void UIFormBattleResult::OnRemoved() {
    UIRestPointsToggleItem::OnToggleOnEvent.Remove(this, &UIFormBattleResult::OnToggleOnEventHandler);
    UIForm::OnRemoved();
}

void UIFormBattleResult::AfterFormOpened() {
    UIForm::AfterFormOpened();
    // OneStarBattle has to be set by now, because StarsAnimator picks one of the two animators by
    // it.
    StarsAnimator()->UpdateObjects(Stars);
}

UIMaskableGraphicAnimator* UIFormBattleResult::StarsAnimator() const {
    return (OneStarBattle ? OneStarAnimator : FiveStarsAnimator).Get();
}

bool UIFormBattleResult::OurDefence() const {
    // Compares whole names, so DefenderName must hold the full name and not a shortened one. The
    // answer only chooses the wording of titles and labels.
    return CampaignDefenceMode || DefenderName == Holder::UserInfo->userName();
}

void UIFormBattleResult::SetRewardMode(FormRewardMode mode) {
    // std::exchange stores the new mode and returns the old one, so a repeated call with the same
    // mode leaves the groups alone. The group to enable is looked up by the name of the enum
    // value, so the two must be renamed together.
    if (std::exchange(_rewardMode, mode) == mode) return;
    DisableAllLogicalGroups();
    EnableLogicalGroup(NameOf(mode));
}

// ---- Refreshing

void UIFormBattleResult::UpdateWidget_Normal() {
    // Goes first, because switching whole groups could undo what the later steps set on single
    // widgets.
    SetRewardMode(FormRewardMode::Normal);
    ControlGroupsActivity();
    UpdateResourcesAndDamageCounters();
    SetupEarnedFame();
    SetupEarnedTournamentScore();
    // Must run before SetupScroll: UpdateLabels asks LostAnyUnits, which empties LostUnits when
    // nothing counts as lost, and the list is then built from the emptied vector.
    UpdateTitleAndLabels(Victory);
    UpdateAttackAndDefenderInfo();
    SetupScroll();
    // After a defeat the crystal and the activity of the counters are left as they were;
    // UpdateResourcesGroup is what can hide their whole layout.
    if (!Victory) return;
    SetupCrystalSprite();
    ControlCountersActivity();
}

void UIFormBattleResult::UpdateWidget_RuzozMissionReward(const std::vector<MissionRewardData>& data) {
    SetRewardMode(FormRewardMode::RuzozMissionReward);
    ControlGroupsActivity();
    // Only the damage is counted here. The goods, fame and tournament score are skipped, since the
    // mission's rewards have a layout of their own, filled last.
    UpdateDamageCounter();
    UpdateTitleAndLabels(Victory);
    UpdateAttackAndDefenderInfo();
    SetupScroll();
    RuzozMissionReward->Refresh(data, Victory);
}

void UIFormBattleResult::ControlGroupsActivity() {
    SetShown(OneStarDamageGroup, OneStarBattle);
    SetShown(FiveStarsDamageGroup, !OneStarBattle);
    SetShown(YouGotPanel, !CampaignDefenceMode);
    SetShown(ResourcesPanel, !CampaignDefenceMode);
}

void UIFormBattleResult::UpdateDamageCounter() {
    DamageCounter->Mask = GlobalConstants::FormResourcesInBattleConstants::DamagePercentsFormat();
    DamageCounter->ResetCounterValue();
    DamageCounter->SetCounterValue(OverallDamage);
}

void UIFormBattleResult::UpdateResourcesAndDamageCounters() {
    UpdateDamageCounter();
    // Fills one good: the amount earned and, beside it, the bonus of a loot buff. The two are not
    // added up, so 500 with a bonus of 50 shows as 500 and 50. The bonus is hidden when it is 0 or
    // in a replay, though its value is set either way.
    const auto show = [this](UISmoothTextCounter& earned, int32_t count, UISmoothTextCounter& buff, int32_t bonus) {
        earned.ResetCounterValue();
        earned.SetCounterValue(count);
        buff.GetSceneObject().SetActive(bonus != 0 && !StreamingReplayMode);
        buff.SetCounterValue(bonus);
    };
    // Its value is set only in SetupEarnedFame, which does not reset it, so this has to come
    // before that step.
    FameCounter->ResetCounterValue();
    show(*MineralsCounter, MineralsEarned, *MineralsBuffCounter, MineralsLootBuff);
    show(*UraniumCounter, UraniumEarned, *UraniumBuffCounter, UraniumLootBuff);
    show(*GoldOreCounter, GoldOreEarned, *GoldOreBuffCounter, GoldOreLootBuff);
}

void UIFormBattleResult::SetupEarnedFame() {
    for (const auto& counter : {AttackerFameCounter, DefenderFameCounter, FameCounter})
        SetShown(counter, PVP && !Squadwar && !InvasionStreaming);
    // The style follows the sign of the fame and not the outcome of the battle. A gain of 12 reads
    // "+12" in the victory style, while 0 already takes the defeat style.
    FameCounter->Mask = Fame >= 1 ? "+{0}" : "";
    FameCounter->SetFontStyle(Fame >= 1 ? VictoryFameStyle : DefeatFameStyle);
    FameCounter->SetCounterValue(Fame);
}

void UIFormBattleResult::SetupEarnedTournamentScore() {
    if (!supportsSquadsTournaments) return;
    // A missing score counts as 0, and both hide the counter and leave the width of the crystal
    // label alone. Any other score, a negative one included, is shown and sets that width.
    const int32_t score = TournamentScore.value_or(0);
    SetShown(TournamentCounter, score != 0);
    if (score == 0) return;
    TournamentCounter->Mask = score >= 1 ? "+{0}" : "";
    TournamentCounter->SetFontStyle(score < 0 ? DefeatFameStyle : VictoryFameStyle);
    TournamentCounter->SetCounterValue(score);
    CrystalLabelLayout->SetPreferredWidth(CrystalTechLabelWidthIfTournamentMedalsShown);
}

void UIFormBattleResult::UpdateTitleAndLabels(bool victory) {
    const auto& won = OurDefence() ? Texts::StreamingReplayVictoryTitleText : Texts::VictoryTitleText;
    const auto& lost = OurDefence() ? Texts::StreamingReplayDefeatTitleText : Texts::DefeatTitleText;
    TitleText->SetZoFontStyle(victory ? VictoryTitleStyle : DefeatTitleStyle);
    TitleText->SetText(victory ? won : lost);
    SetShown(VictoryBack, victory);
    SetShown(DefeatBack, !victory);
    UpdateLabels();
}

void UIFormBattleResult::UpdateLabels() {
    DamageLabel->SetText(Texts::OveralDamageLabelText);
    LoadingText->SetText(DialogStrings::Loading);
    GotNothingLabel->SetText(Texts::GotNothing);
    GotNothingReasonLabel->SetText(Texts::GotNothingReason);
    LaboratoryHint->SetText(Texts::BuildLaboratoryHint);
    AttackerRole->SetText(Texts::AttackerRoleLabel);
    DefenderRole->SetText(Texts::DefenderRoleLabel);
    RestPointsLabel->SetText(Texts::RestPointsPopupLabel);
    const auto& losses = OurDefence() ? Texts::StreamingReplayUnitsExpendedLabelText : Texts::UnitsExpendedLabelText;
    UnitsExpendedLabel->SetText(LostAnyUnits(/*calcWithoutRuzoz=*/false) ? losses : Texts::NoUnitsExpendedLabelText);
    // Our own defence is asked last and wins, so its label is used in a replay, too.
    const auto& got = StreamingReplayMode ? Texts::GotLabelText : Texts::YouGotLabelText;
    YouGotLabel->SetText(OurDefence() ? Texts::EnemyGotLabelText : got);
}

void UIFormBattleResult::UpdateAttackAndDefenderInfo() {
    AttackerNameText->SetText(
        BattleResultViewModel::ShownAttacker(AttackerName, Holder::LibModel->TutorialCompleted()));
    AttackerFameCounter->SetCounterValue(AttackerOriginalFame);
    ShowText(AttackerLevelText, AttackerLevel, !CampaignDefenceMode);
    // In the replay of an invasion the defender is not treated as a player, even with PVP set, so
    // the name is tried as the key of a text.
    DefenderNameText->SetText(BattleResultViewModel::ShownDefender(DefenderName, PVP && !InvasionStreaming));
    DefenderFameCounter->SetCounterValue(DefenderFame);
    ShowText(DefenderLevelText, DefenderLevel, (PVP || CampaignDefenceMode) && !InvasionStreaming);
}

// ---- The losses

// A list without losses is emptied, so that the form shows none.
bool UIFormBattleResult::LostAnyUnits(bool calcWithoutRuzoz) {
    const bool isAny = BattleResultInfo::LostAnyUnits(LostUnits, calcWithoutRuzoz);
    if (!isAny) LostUnits.clear();
    return isAny;
}

void UIFormBattleResult::SetupScroll() {
    // Both are set before Refresh, so that OnScrollInitialized has the last word even if the list
    // raises its event within that call.
    SetShown(ScrollShadows, false);
    SetShown(LoadingText, true);
    std::map<int32_t, int32_t> skins;
    // The skins of heroes come from the battle map. Without its view the map stays empty and the
    // units are built without skins.
    if (const BattleMapView* view = Holder::AppViews->BattleMapView())
        for (const auto& [hero, skin] : view->HeroesSkins) skins[hero] = skin;
    const std::vector<Ref<DeployedUnits>> units = BattleResultInfo::ShownUnits(LostUnits, skins);
    LostUnitsList->Refresh({units.begin(), units.end()});
}

void UIFormBattleResult::OnScrollInitialized(UIScrollList&) {
    SetShown(LoadingText, false);
    ControlScrollLock();
}

void UIFormBattleResult::ControlScrollLock() {
    // A list that fits has nothing to scroll, so it is locked and its shadows and buttons are
    // hidden. ScrollButtons is optional and checked; the list itself is required.
    const bool fits = LostUnitsList->ContentSizeLessThenScrollSize();
    if (fits)
        LostUnitsList->Lock();
    else
        LostUnitsList->Unlock();
    SetShown(ScrollShadows, !fits);
    if (ScrollButtons) ScrollButtons->SetActive(!fits);
}

void UIFormBattleResult::ShowHideNoLostUnitsAndLostUnitsScroll(bool show) {
    // The flag speaks of the label: true hides the list and its heading and puts the label in
    // their place.
    SetShown(LostUnitsList, !show);
    SetShown(UnitsExpendedLabel, !show);
    const bool spentLarvae = BattleResultInfo::SpentLarvae(LostUnits);
    ShowText(NoLostUnitsLabel, spentLarvae ? Texts::LarvaeStaySpentText : Texts::NoUnitsExpendedLabelText, show);
    // When the list returns, its lock, shadows and buttons are worked out again. When it goes,
    // ControlScrollLock is not run, so the buttons are switched off by hand below.
    if (!show) return ControlScrollLock();
    if (ScrollButtons) ScrollButtons->SetActive(false);
}

// ---- What was earned

void UIFormBattleResult::SetupCrystalSprite() {
    // All four are hidden first, so that a refresh with another crystal, or with none, leaves no
    // old picture behind.
    for (const auto& picture : {SmallCrystal, MiddleCrystal, BigCrystal, BoostCrystal}) SetShown(picture, false);
    if (CrystalEarned == CrystalType::none) return;
    CrystalCounter->SetZoFontStyle(HasCrystalBuff && !StreamingReplayMode ? BuffCounterStyle : NormalCounterStyle);
    CrystalCounter->SetText("1");
    const std::string kind = NameOf(CrystalEarned);
    // The size is read from the ending of the enum value's name: "_fr" is small, "_cr" is big, and
    // any other is middle. The booster is tested before the endings. A new CrystalType therefore
    // needs a name that gives the right picture.
    const Handle<Image>& picture = CrystalEarned == CrystalType::statue_booster ? BoostCrystal
                                   : kind.ends_with("_fr")                      ? SmallCrystal
                                   : kind.ends_with("_cr")                      ? BigCrystal
                                                                                : MiddleCrystal;
    // The picture is tested first, so an unset one never reaches the helper. It is shown only if
    // the helper reports success.
    SetShown(picture, picture && FormUtility::SetupImageToCrystalIcon(CrystalEarned, picture.Get()));
}

void UIFormBattleResult::ControlCountersActivity() {
    zoLog::Debug(this, Format("ControlCountersActivity() -> CrystalEarned: {0}", NameOf(CrystalEarned)));
    // A replay shows the ore even where the feature is off for this player.
    const bool hasOre = StreamingReplayMode || Feature::GoldOreGUI(), hasCrystal = CrystalEarned != CrystalType::none;
    SetShown(MineralsCounter, true);
    SetShown(UraniumCounter, true);
    SetShown(GoldOreCounter, hasOre);
    SetShown(CrystalGroup, hasCrystal);
    ShowLeftBehind(/*show=*/true);
    const bool hasLaboratory =
        Holder::LibModel->GetBuildingsCount(std::to_string(GlobalConstants::ObjectsClassIds::TechLab)) > 0;
    // The hint is for a player who earned a crystal in a battle of their own and has no laboratory
    // yet; a replay or a campaign defence never shows it.
    const bool needsLaboratory = hasCrystal && !StreamingReplayMode && !CampaignDefenceMode && !hasLaboratory;
    SetShown(LaboratoryHint, needsLaboratory);
    // The hint outranks the number of groups. Minerals and uranium with both ore and a crystal
    // make four groups; with one of those or neither, the spacing for three is used.
    CountersLayout->SetSpacing(needsLaboratory        ? FourGroupsWithHintSpacing
                               : hasOre && hasCrystal ? FourGroupsSpacing
                                                      : ThreeGroupsSpacing);
}

void UIFormBattleResult::UpdateResourcesGroup(bool victory, bool pvp, bool ruzozCampain) {
    // One of the two groups is shown, never both; in a ruzozCampain both are hidden.
    const bool isWon = GetResult(victory);
    SetShown(CountersLayout, isWon && !ruzozCampain);
    SetShown(GotNothingGroup, !isWon && !ruzozCampain);
    GotNothingLayout->SetChildAlignment(pvp && !Squadwar ? TextAnchor::MiddleRight : TextAnchor::MiddleCenter);
}

void UIFormBattleResult::ShowLeftBehind(bool show) {
    // The shorter of the two lengths ends the loop, so neither is read past its end when the form
    // has fewer texts than there are goods. A good with nothing left behind hides its text even
    // when show is true.
    for (size_t good = 0; good < std::min(LeftBehind.size(), LeftBehindTexts.size()); ++good)
        ShowText(LeftBehindTexts[good], BattleResultViewModel::ShownLeftBehind(LeftBehind[good]),
                 show && LeftBehind[good] > 0);
}

void UIFormBattleResult::ShowHideResourcesMultiplier(bool show) {
    for (const Handle<ZoText>& mark : ResourceMultipliers) ShowText(mark, Texts::XMultiplier, show);
    ShowLeftBehind(!show); // A rest point pays that, too.
}

// ---- The rest points

bool UIFormBattleResult::ShouldShowRestPoints() const {
    return Feature::RestPoints() && !CampaignDefenceMode && !Holder::LibModel->StreamingReplay;
}

static int32_t RestPoints() {
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "rest_points", "count");
}

void UIFormBattleResult::CreateRestPointsToggleItems(bool victory) {
    SetShown(RestPointsGroup, ShouldShowRestPoints());
    if (!ShouldShowRestPoints()) return;
    // Without points the button turns grey but is not disabled here: a press still reaches
    // RestPointsButtonClicked, which then asks for the message instead of the popup.
    UIExtentions::SetGrayScale(RestPointsButton.Get(), RestPoints() <= 0);
    RestPointsText->SetText(FormatOrAsIs(Texts::RestPoints.Text(), RestPoints(), ConfigConstants::max_rest_points));
    const Dictionary* uses = Holder::ConfigQueryHelpers->GetRestPoints();
    // The button and its text are refreshed on every call, but the choices are built once, from
    // the result known at that time. If the config has none yet, the flag stays false and a later
    // call tries again.
    if (_restPointsTogglesAreBuilt || !uses) return;
    // The order matters: each call may empty LostUnits, and with lostOwn asked first, lostAny
    // could come out false although units were lost.
    const bool isWon = GetResult(victory), lostAny = LostAnyUnits(/*calcWithoutRuzoz=*/false),
               lostOwn = LostAnyUnits(/*calcWithoutRuzoz=*/true);
    std::vector<UIRestPointsToggleItem::Choice> choices;
    for (const auto& [key, entry] : *uses) {
        const int32_t code = DictionaryUtils::GetIntOrDefault(entry.AsDictionary(), "code", 0);
        const bool returnsUnits = Usage(code) == Usage::ReturnLostUnits;
        // A code of 0, which also stands for a missing one, is never offered. After a win with
        // resources, ResourcesX2 is offered and ReturnLostUnits is not; after a defeat with losses
        // it is the other way round.
        if (code == 0 || (Usage(code) == Usage::ResourcesX2 && !(isWon && GotResourcesInBatle)) ||
            (returnsUnits && (isWon || !lostAny)))
            continue;
        // If there are losses but lostOwn is false, returning units is still listed, but cannot be
        // used.
        choices.push_back({code, /*IsUsable=*/!returnsUnits || lostOwn});
    }
    RestPointsToggle->ShowChoices(choices);
    RestPointsToggle->ToggleItem->SetIsOn(true); // Nobody chose that, so it is not heard yet.
    _restPointsTogglesAreBuilt = true;
}

void UIFormBattleResult::OnToggleOnEventHandler(UIRestPointsToggleItem& item) {
    // The flag is raised only after the first toggle is switched on, so that this default is not
    // sent out as a choice of the player.
    if (!_restPointsTogglesAreBuilt) return;
    // The callback may run after this method has returned. It therefore copies the code instead of
    // keeping the item, and holds a Handle that tells whether the form still exists.
    RestPointsPopup->Hide([self = Handle(this), code = item.Code] {
        if (self) self->InvokeUIAction(self->OnRestPointsUsageChangedEvent, code);
    });
}

void UIFormBattleResult::RestPointsButtonClicked() {
    if (RestPoints() > 0)
        RestPointsPopup->Show();
    else
        InvokeUIAction(ShowNoRestPointsMessageEvent);
}

void UIFormBattleResult::HideRestPointsPopup() {
    // The empty callback closes the popup without reporting a choice.
    RestPointsPopup->Hide({});
}

void UIFormBattleResult::SetInteractableRestPointsButton(bool value) {
    UIExtentions::SetGrayScale(RestPointsButton.Get(), !value);
    // Unlike the greying in CreateRestPointsToggleItems, this also stops presses, so with false
    // not even the message about missing points can be asked for.
    RestPointsButton->SetInteractable(value);
    SetShown(RestPointsPopup, value);
}

// ---- The other buttons

void UIFormBattleResult::ShowShareReplayButton(bool visible) {
    SetShown(ShareButton, visible);
    ShareText->SetText(DialogStrings::ShareReplay);
}

void UIFormBattleResult::ChangeShareButtonState(bool gray) {
    UIExtentions::SetGrayScale(ShareButton.Get(), !gray);
}

void UIFormBattleResult::SetTimerText(std::string_view text) {
    // The form runs no clock of its own; the caller passes each new text ready to be shown.
    TimerText->SetEmptyTimeFormatStrings();
    TimerText->SetText(text);
}

void UIFormBattleResult::SetContinueButtonText(std::string_view text) {
    ContinueText->SetText(text);
}

} // namespace orvanta
