/*
 * Turns records of past battles into list rows and fills the widgets that draw them. ListOf wraps
 * each attack as row data; UIAttackRow::Refresh takes such data, stores the attack, writes the
 * parts common to both kinds of row and then calls the virtual Show, which may overwrite them. The
 * log's row also pages through the army, which ArmyOf builds and the attack record then keeps.
 * Presses go up to the form through Tell, with the row as argument.
 */
#include "ui/history/AttackRows.h"

#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/Icons.h"
#include "config/texts/FormLastAttacksConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/layout/Layout.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/CrystalCost.h"
#include "model/world/CrystalType.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/Badge.h"
#include "sync/records/DeployedUnits.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/forms/UIHelper.h"
#include "ui/results/UILostUnitWidget.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using namespace GlobalConstants;

static const Registered<UIAttackRow> registered;
static const Registered<UILastAttackItemWidget> lastAttack;
static const Registered<UIAttackHistoryItemWidget> historyRow;

ScrollItems AttackRowData::ListOf(const std::vector<Ref<Attack>>& attacks) {
    ScrollItems rows;
    for (const Ref<Attack>& attack : attacks) rows.push_back(New<AttackRowData>(attack));
    return rows;
}

// Nullopt means that the battle does not count for the present tournament, or has no score there.
// The check for present > 0 keeps a battle with tournament id 0 from matching when no tournament
// is set.
std::optional<int32_t> AttackRowData::MedalsOfDefence(const Attack& attack) {
    const int32_t present = Holder::LibModel->SquadTournamentId.value_or(0);
    return present > 0 && attack.tournament_id == present ? attack.defender_tournament_score_delta : std::nullopt;
}

// Heroes come first. A skin is no card of its own, but changes that of its hero.
std::vector<Ref<DeployedUnits>> ArmyOf(const UnitCounts& landed, const UnitCounts& destroyed) {
    std::vector<Ref<DeployedUnits>> army, skins;
    if (!landed) return army;
    for (const auto& [key, count] : *landed) {
        // Here -1 tells that there is no record of losses at all, while 0 tells that the record is
        // there but does not list this key.
        const int32_t lost = destroyed ? destroyed->Get(key, 0) : -1;
        // A key that is no number gives no kind and is passed over, as is a code for which GetItem
        // returns null.
        const std::optional<int32_t> code = Strings::ParseInt(key);
        const Ref<DeployedUnits> kind =
            code ? DeployedUnits::GetItem(*code, count, lost, /*heroSkinClassId=*/0) : nullptr;
        if (kind) (kind->SkinItem ? skins : army).push_back(kind);
    }
    // This waits until all keys are read, since a skin may come before its hero in the map. A skin
    // whose hero is not in the army changes nothing.
    for (const Ref<DeployedUnits>& skin : skins)
        for (const Ref<DeployedUnits>& kind : army)
            if (kind->UnitClass == skin->UnitClass) kind->HeroSkinClassId = skin->HeroSkinClassId;
    // False sorts before true, so kinds with a hero index of 0 or more lead, in the order of that
    // index, and the rest follow by UnitClass. Indexes 1, -1 and 0 come out as 0, 1 and -1.
    std::ranges::stable_sort(army, {}, [](const auto& kind) {
        const int32_t hero = UIHelper::GetSortedHeroesIndex(kind->UnitClass);
        return std::tuple(hero < 0, hero, kind->UnitClass);
    });
    return army;
}

// Testers see whether the server has found the battle true.
static std::string OpponentOf(const Attack& attack) {
    const std::string name = attack.attacks_by_us ? attack.GetDisplayDefenderName() : attack.GetDisplayAttackerName();
    // An unset is_checked leaves the name plain even for testers.
    if (!Feature::TestServer() || !attack.is_checked) return name;
    return Format("{0}{1}##", *attack.is_checked ? "#G" : "#R", name);
}

// Data of another type leaves the fields set below as they were. Show comes last, because the
// subclasses replace some of the texts written here.
void UIAttackRow::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<AttackRowData> row = As<AttackRowData>(data);
    if (!row) return;
    AttackInfo = row->Battle;
    Attack& attack = *AttackInfo;
    // The attacker wins with at least one star, the defender with none: 2 stars scored against us
    // give false == true, which is a loss.
    const bool byUs = attack.attacks_by_us, won = byUs == (attack.stars > 0);
    const int32_t fame = byUs ? attack.fame_for_attacker : attack.fame;
    playerName->SetText(OpponentOf(attack));
    const auto& result = won ? FormLastAttacksConstants::YouWonFormat : FormLastAttacksConstants::YouLostFormat;
    resultText->SetZoFontStyle(won ? winStyle : lossStyle);
    // The sign comes from the result and the number from std::abs, so a stored -12 in a lost
    // battle gives "-" and 12 and not two minus signs.
    resultText->SetText(FormatOrAsIs(result.Text(), fame == 0 ? "" : won ? "+" : "-", std::abs(fame)));
    // A start ahead of the server's clock counts as 0 seconds ago.
    const int32_t age = std::max(0, Holder::SyncQueue->ServerTimeSec() - attack.battle_started_at);
    timeText->SetText(FormatOrAsIs(FormLastAttacksConstants::TimeFormat.Text(),
                                   FormUtility::FormatSeconds(age, /*returnThree=*/true, /*shortTimeNames=*/true)));
    SetShown(replayButton, attack.replay_available);
    Show(attack);
}

void UIAttackRow::Tell(std::string_view handler) {
    GetSceneObject().CallUpwards(handler, Ref<Component>(this));
}

// A missing delta and a delta of 0 both hide the text. Only a gain needs its sign added, as
// std::to_string writes the minus itself: 5 gives +5 and -3 gives -3.
void UIAttackRow::ShowTournamentScore(std::optional<int32_t> delta) {
    const int32_t score = delta.value_or(0);
    ShowText(tournamentScore, (score > 0 ? "+" : "") + std::to_string(score), score != 0);
    tournamentScore->SetZoFontStyle(score > 0 ? winStyle : lossStyle);
}

void UILastAttackItemWidget::Show(Attack& attack) {
    levelText->SetText(std::to_string(attack.attacker_level));
    SetShown(level, !attack.attacks_by_us);
    ShowTournamentScore(AttackRowData::MedalsOfDefence(attack));
    if (!attack.attacks_by_us) return;
    // A mission's defender is told by the key of a text, and there is no fame to win from him.
    playerName->SetText(FormatOrAsIs(FormLastAttacksConstants::YourAttackFormat.Text(),
                                     L10N::GetLocalizedOrInputValue(attack.GetDisplayDefenderName())));
    // Refresh has filled in the format with the fame, which would show a 0 here, so a text without
    // a number takes its place.
    if (attack.fame_for_attacker == 0)
        resultText->SetText(attack.stars > 0 ? FormLastAttacksConstants::YouWon : FormLastAttacksConstants::YouLost);
}

void UIAttackHistoryItemWidget::Show(Attack& attack) {
    const bool byUs = attack.attacks_by_us, hasSquad = attack.squad_id != 0;
    ShowText(squadName, attack.squad_name, hasSquad);
    SetShown(badge, hasSquad && attack.squad_badge);
    if (hasSquad && attack.squad_badge) {
        badge->InitWithBadge(attack.squad_badge);
        badge->SetScale(ConfigConstants::badge_scroll_scale);
    }
    ShowText(SquadLevelCounter, std::to_string(attack.squad_lvl), hasSquad && ConfigConstants::show_squads_level == 1);
    opponentFameCounterText->SetText(TextHelper::ToDigitNumber(byUs ? attack.defender_fame : attack.attacker_fame));
    ShowLoot(attack);
    // Unlike the row of last attacks, this one does not ask whether the battle belongs to the
    // present tournament.
    ShowTournamentScore(byUs ? attack.tournament_score_delta : attack.defender_tournament_score_delta);
    SetShown(revengeButton, !byUs && attack.can_revenge);
    for (int32_t star = 0; star < std::ssize(stars); ++star) SetShown(stars[star], star < attack.stars);
    // The army is built once and kept in the attack record, so later refreshes reuse it; this is
    // why Show takes the attack as non-const. ShowPage reads it from there, so it must be filled
    // first.
    if (attack.deployed_units.empty()) attack.deployed_units = ArmyOf(attack.attack_info, attack.attack_info_destroyed);
    // std::exchange stores the new id and gives back the old one. A refresh with the same battle
    // keeps the page, while a row reused for another battle starts at page 0.
    ShowPage(std::exchange(_id, attack.id) == attack.id ? _currentPage : 0);
}

void UIAttackHistoryItemWidget::ShowLoot(const Attack& attack) {
    const auto show = [&](UIIconValueCostCounter& counter, ResourceType type, int32_t gained, int32_t lost) {
        // The loss style marks only goods taken from us; a defence that lost nothing keeps the
        // default.
        const bool isLoss = !attack.attacks_by_us && lost > 0;
        counter.SetupCost(New<CostValueType>(attack.attacks_by_us ? gained : lost, type), isLoss ? lossStyle : nullptr,
                          /*iconFromRight=*/false, TextAnchor::MiddleLeft);
    };
    show(*minerals, ResourceType::minerals, attack.attacker_minerals, attack.minerals);
    show(*uranium, ResourceType::uranium, attack.attacker_uranium, attack.uranium);
    show(*goldOre, ResourceType::gold_ore, attack.attacker_gold_ore, attack.gold_ore);
    SetShown(goldOre, Feature::GoldOreGUI());
    // enum_from_string leaves the variable as it is when the name is unknown, so the starting
    // value of none then hides the crystal.
    CrystalType type = CrystalType::none;
    boost::describe::enum_from_string(attack.crystal.c_str(), type);
    SetShown(crystal, type != CrystalType::none);
    crystal->CystalsIconsSetupMapping = UICrystallsIconsHistory;
    if (type != CrystalType::none)
        crystal->SetupCost(New<CrystalCost>(1, type), nullptr, /*iconFromRight=*/false, TextAnchor::MiddleLeft);
}

// Any page may be passed, as clamp brings it into range; ScrollLeft and ScrollRight rely on this.
// With 7 kinds and 3 cards, lastPage is 6 / 3 = 2; there index starts at 6, one card is filled and
// two are hidden. An empty army gives page 0 with its cards hidden. The units field must hold at
// least one card, since its size is the divisor.
void UIAttackHistoryItemWidget::ShowPage(int32_t page) {
    const std::vector<Ref<DeployedUnits>>& army = AttackInfo->deployed_units;
    const int32_t pageSize = int32_t(units.size()), lastPage = std::max(0, int32_t(army.size()) - 1) / pageSize;
    _currentPage = std::clamp(page, 0, lastPage);
    SetShown(leftScrollButton, _currentPage > 0);
    SetShown(rightScrollButton, _currentPage < lastPage);
    size_t index = _currentPage * pageSize;
    for (const Handle<UILostUnitWidget>& card : units) {
        SetShown(card, index < army.size());
        if (index < army.size()) card->Refresh(army[index++]);
    }
}

} // namespace orvanta
