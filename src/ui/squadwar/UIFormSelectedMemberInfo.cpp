/*
 * Shows one member of a squad war in the mode that ActionType picks. Setup takes the member,
 * switches the groups and buttons of that mode and fills in attacks and loot;
 * UpdateDonatedUnitsScroll then fills the list of units, which may come again while the form is
 * open. Units marked for removal switch the buttons between asking for units and removing them.
 * The handlers pass the stored member, units or attack on through the form's events.
 */
#include "ui/squadwar/UIFormSelectedMemberInfo.h"

#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/AsteroidBubbleSqaudWarConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormReinforceConfirmationConstants.h"
#include "config/texts/FormScanAndHistoryConstants.h"
#include "config/texts/FormSelectedMemberInfoConstants.h"
#include "config/texts/FormSelectedObjectConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "features/squadwar/SquadWarHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "sync/records/SquadWarMember.h"
#include "ui/army/ArmyBlockParts.h"
#include "ui/army/AvailableTechnologyItem.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormSelectedMemberInfo;
using Dialogs = GlobalConstants::DialogStrings;
using Texts = GlobalConstants::FormSelectedMemberInfoConstants;
using BubbleTexts = GlobalConstants::AsteroidBubbleSqaudWarConstants;

static const Registered<Form> form;
static const Registered<UISquadWarAttackInfo> attackInfo;

// With a count of 2 the tests run 2, 1, 0: the first two stars show and the rest hide. A count of
// 0 hides them all.
static void ShowFirst(const std::vector<Handle<Image>>& stars, int32_t count) {
    for (const Handle<Image>& star : stars) SetShown(star, count-- > 0);
}

void UISquadWarAttackInfo::Refresh(const Ref<SquadWarAttack>& attack, int32_t attackNumber) {
    constexpr float pale = 0.65f;
    attackText->SetText(FormatOrAsIs(Texts::Attack.Text(), attackNumber));
    resultText->SetText(attack ? std::to_string(attack->damage_percent) + "%" : "");
    playerNameText->SetText(attack ? attack->GetDisplayDefenderName() : Texts::Unused.Text());
    playerNameText->SetZoFontStyle(attack ? normalTextStyle : unusedTextStyle);
    SetShown(starsGroup, bool(attack));
    ShowFirst(stars, attack ? attack->stars : 0);
    for (const Handle<Image>& star : stars) {
        Color color = star->GetColor();
        // An attack short of its most stars, say 2 of 3, is drawn pale. The alpha is written in
        // both cases, so a widget used again does not stay pale.
        color.a = attack && attack->stars < attack->max_stars ? pale : 1;
        star->SetColor(color);
    }
}

// Defaulted here, where AvailableTechnologyItem and SquadWarAttack are complete types; the header
// only names them.
UIFormSelectedMemberInfo::~UIFormSelectedMemberInfo() = default;

void UIFormSelectedMemberInfo::OnEnable() {
    UIForm::OnEnable();
    cancelButton->SetText(Dialogs::Cancel.Text());
    removeButton->SetText(Dialogs::Remove.Text());
    donateButton->SetText(BubbleTexts::DonateText.Text());
    attackButton->SetText(BubbleTexts::AttackText.Text());
    requestButton->SetText(BubbleTexts::RequestText.Text());
    replayButton->SetText(GlobalConstants::FormScanAndHistoryConstants::ReplayButtonText.Text());
    LoadingLabel->SetText(L10N::GetLocalizedL10NInfo("ds_loading"));
}

void UIFormSelectedMemberInfo::SetLoadingState(bool loading) {
    // The content is hidden by its alpha, not switched off, so input to it has to be stopped as
    // well.
    ContentGroup->SetAlpha(loading ? 0 : 1);
    ContentGroup->SetInteractable(!loading);
    ContentGroup->SetBlocksRaycasts(!loading);
    SetShown(LoadingLabel, loading);
    SetShown(ButtonsLayout, !loading);
}

void UIFormSelectedMemberInfo::CheckDonateButton(bool gray) {
    UIExtentions::SetGrayScale(donateButton.Get(), gray);
}

void UIFormSelectedMemberInfo::ShowRequest(bool isFull, int32_t nextAt) {
    using Army = GlobalConstants::FormReinforceConfirmationConstants;
    // Being full goes before a waiting time, and only it greys the button: with nextAt above 0 the
    // number is written into the text and the button is not greyed.
    requestButton->SetText(isFull       ? GlobalConstants::FormSelectedObjectConstants::ButtonFull.Text()
                           : nextAt > 0 ? FormatOrAsIs(Army::RequestFormat, nextAt)
                                        : BubbleTexts::RequestText.Text());
    UIExtentions::SetGrayScale(requestButton.Get(), isFull);
}

void UIFormSelectedMemberInfo::Setup(const Ref<SquadWarMember>& data, bool enemy, ActionType type,
                                     std::string_view message) {
    // Both are stored first, since the steps below read them: ShowRemoving and RefreshLoot the
    // type, the two refreshes the member.
    _type = type;
    _data = data;
    title->SetText(data->GetDisplayName());
    title->SetZoFontStyle(enemy ? enemyTitleStyle : normalTitleStyle);
    SetShown(OwnBase, !enemy);
    SetShown(EnemyBase, enemy);
    DisableAllLogicalGroups();
    // The group is picked by the name of the enumerator, so the two names have to match.
    EnableLogicalGroup(NameOf(type));
    messageText->SetText(message.empty() ? Dialogs::NeedsReinforcementUnits.Text() : message);
    SetShown(donateButton, type == ActionType::donate);
    SetShown(attackButton, false);
    ShowRemoving(false);
    RefreshResults(enemy);
    RefreshLoot(enemy);
}

// ---- The attacks on him, and what his base still holds

void UIFormSelectedMemberInfo::RefreshResults(bool enemy) {
    attackInfo1->Refresh(_data->GetFirstAtack(enemy), 1);
    attackInfo2->Refresh(_data->GetSecondAtack(enemy), 2);
    // The marks go around the name alone: an enemy called Rex gives #RRex##.
    bestAttackText->SetText(
        FormatOrAsIs(Texts::BestAttackVsPlayer.Text(), (enemy ? "#R" : "#B") + _data->GetDisplayName() + "##"));
    // Kept for OnReplay, which sends it on. The replay button needs an ident as well, while an
    // attack without one still fills the texts below.
    _bestAttack = _data->GetEnemyBestAttack();
    SetShown(replayButton, _bestAttack && !_bestAttack->ident.empty());
    SetShown(bestAttackSecondLine, bool(_bestAttack));
    bestAttackerNameText->SetText(_bestAttack ? _bestAttack->GetDisplayAttackerName() : Texts::NotAttacked.Text());
    bestAttackDamageText->SetText(_bestAttack ? std::to_string(_bestAttack->damage_percent) + "%" : "");
    ShowFirst(bestAttackStars, _bestAttack ? _bestAttack->stars : 0);
}

void UIFormSelectedMemberInfo::RefreshLoot(bool enemy) {
    const SquadWarState state = Holder::LibModel->GetWarState();
    const bool isWar = state == SquadWarState::preparing || state == SquadWarState::active;
    // Loot shows for an enemy alone. Under IsSquadWarV2 the helper decides, otherwise the war has
    // to be preparing or active.
    SetShown(WarWinLootGroup,
             enemy && (SquadWarHelper::IsSquadWarV2() ? Holder::SquadWarHelper->PlayerLootIsVisible() : isWar));
    warWinBonus->SetText((SquadWarHelper::IsSquadWarV2() ? Texts::WarWinBonusMax : Texts::WarWinBonus).Text());
    mineralsCounter->SetCounterValue(_data->minerals_available());
    uraniumCounter->SetCounterValue(_data->uranium_available());
    goldOreCounter->SetCounterValue(_data->gold_ore_available());

    const bool showsBuff = isWar && (_type == ActionType::results || _type == ActionType::attack);
    const Dictionary* level =
        Holder::ConfigQueryHelpers->GetConfigSquadLevelByCode(Holder::LibModel->GetSquadLevelCodeInModel());
    // Without the key the bonus is 0, which hides the group below.
    const int32_t bonus = DictionaryUtils::GetIntOrDefault(level, "war_loot_bonus", 0);
    SetShown(LootBuffGroup, showsBuff && bonus > 0);
    LootBuffText->SetText(FormatOrAsIs(Texts::LootBuffText.Text(), bonus));
}

// ---- The units in his base

void UIFormSelectedMemberInfo::UpdateDonatedUnitsScroll(Units units) {
    // New items replace the old, so marks move over by code: 3 marked of a code stay 3 in the item
    // that replaces it. This has to happen while _unitsData still holds the old list.
    for (const Ref<AvailableTechnologyItem>& unit : units) { // More may come while he marks some.
        const auto before = std::ranges::find(_unitsData, unit->code, &AvailableTechnologyItem::code);
        if (before != _unitsData.end()) unit->SetItemsToRemoveCount((*before)->ItemsToRemoveCount());
    }
    // Asked before the move below, which takes the items out of units.
    ShowRemoving(RemovalMarks::AnyIn(units));
    _unitsData = std::move(units);
    unitsInsideText->SetText(
        FormatOrAsIs(BubbleTexts::UnitsInsideText.Text(), _data->GetDonatedCurrentLimit(), _data->GetDonateMaxLimit()));
    unitsAbsentText->SetText(BubbleTexts::UnitsAbsentText.Text());
    SetShown(unitsAbsentText, _unitsData.empty());
    SetShown(unitsScroll, !_unitsData.empty());
    unitsScroll->Refresh(ScrollItems(_unitsData.begin(), _unitsData.end()));
}

void UIFormSelectedMemberInfo::ShowRemoving(bool active) {
    // Only the request type has these buttons. Cancel and remove take the place of request while
    // removal is active; other types hide all three.
    const bool isOwn = _type == ActionType::request;
    SetShown(cancelButton, isOwn && active);
    SetShown(removeButton, isOwn && active);
    SetShown(requestButton, isOwn && !active);
}

void UIFormSelectedMemberInfo::OnCancel() {
    // The list shares its items with _unitsData, so the marks are cleared first and the refresh
    // then works on cleared items.
    for (const Ref<AvailableTechnologyItem>& unit : _unitsData) unit->SetItemsToRemoveCount(0);
    unitsScroll->Refresh(ScrollItems(_unitsData.begin(), _unitsData.end()));
    ShowRemoving(false);
}

} // namespace orvanta
