/*
 * Fills the form that shows how a war ended from the squad's record in LibModel: outcome, both
 * squads, report, experience and loot. A caller can show a loading message in place of the
 * content; bringing the content back writes no figures, so UpdateResultsFromModel has to be called
 * as well. Report and experience are built as arrays of ready texts and laid over the rows by
 * position.
 */
#include "ui/squadwar/UIFormSquadWarResult.h"

#include "config/ConfigConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "features/squadwar/SquadWarExperience.h"
#include "features/squadwar/SquadWarHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormSquadWarResult;

static const Registered<UISquadWarResultRow> row;
static const Registered<Form> form;

static std::string Words(std::string_view key) {
    return L10N::GetLocalizedL10NInfo(key);
}

void UIFormSquadWarResult::OnEnable() {
    UIForm::OnEnable();
    ShowText(WarReportLabel, Words("fsqwr_war_report_text"));
    ShowText(EarnedExpLabel, Words("fsqwr_earned_exp_text"));
    ShowText(SmoothCountersLabel, Words("fsqwr_you_can_collect_loot_text"));
    VeiwMapButton->SetText(Words("fsqwr_view_map_button_text"));
    StartWarButton->SetText(Words("fsqwr_start_war_button_text"));
}

// The caller decides whether a new war can be started; neither OnEnable nor UpdateResultsFromModel
// changes this button's visibility.
void UIFormSquadWarResult::SetStartWarButtonState(bool active) {
    SetShown(StartWarButton, active);
}

void UIFormSquadWarResult::HideContentShowLoadingMessage() {
    DisableAllLogicalGroups();
    ShowText(LoadingTextCounter, Words("fsqwr_loading_text"));
    // Clears the title and its coloured back, so the result of an earlier war does not stand over
    // the loading message.
    ShowOutcome({});
}

void UIFormSquadWarResult::ShowContentHideLoadingMessage() {
    EnableAllLogicalGroups();
    SetShown(LoadingTextCounter, false);
}

void UIFormSquadWarResult::UpdateResultsFromModel() {
    const Ref<SquadInfo> squad = StaticDependenciesHolder::LibModel->OurSquadInfo();
    // Without our squad or its enemy nothing is touched, and the form keeps what it showed before.
    if (!squad || !squad->enemy_squad) return;
    ShowOutcome(squad->GetSquadWarResult());
    // Generic in its handles so that one body serves both sides. The enemy is a SquadInfo too,
    // held by our own record.
    const auto show = [](const SquadInfo& side, const auto& badge, const auto& name, const auto& levels,
                         const auto& level) {
        if (badge) BadgeWidgetHelper::SetupBadge(side.badge, ConfigConstants::badge_scroll_scale, *badge);
        ShowText(name, side.name);
        ShowText(level, std::to_string(side.lvl));
        SetShown(levels, ConfigConstants::show_squads_level == 1);
    };
    show(*squad, MySquadBadge, MySquadNameCounter, MySquadLevelCounterGroup, MySquadLevelCounter);
    show(*squad->enemy_squad, EnemySquadBadge, EnemySquadNameCounter, EnemySquadLevelCounterGroup,
         EnemySquadLevelCounter);
    // These three take our record alone, since it also gives the enemy's stars, attacks and
    // averages.
    ShowReport(*squad);
    ShowExperience(*squad);
    ShowLoot(*squad);
}

static std::string TitleOf(ButtleResult result) {
    if (result == ButtleResult::Draw) return Words("fbr_draw_title_text");
    if (result == ButtleResult::Victory) return Words("fbr_victory_title_text");
    // Anything that is neither a draw nor a victory is titled as a defeat.
    return Words("fbr_defeat_title_text");
}

// None: it is not known yet.
void UIFormSquadWarResult::ShowOutcome(std::optional<ButtleResult> result) {
    // Blue serves both a draw and an unknown outcome. An empty optional equals neither Victory nor
    // Defeated, so the other two backs are then hidden.
    SetShown(BlueTitleBack, !result || result == ButtleResult::Draw);
    SetShown(GreenTitleBack, result == ButtleResult::Victory);
    SetShown(RedTitleBack, result == ButtleResult::Defeated);
    // Only a defeat has a style of its own; a draw and an unknown outcome use the one for victory.
    TitleSprite->SetZoFontStyle(result == ButtleResult::Defeated ? TitleDefeatColorStyle : TitleVictoryColorStyle);
    TitleSprite->SetText(result ? TitleOf(*result) : "");
}

// ---- Both squads side by side

struct Figures {
    std::string Label, Mine, Enemys;
};

static void Fill(const std::vector<Handle<UISquadWarResultRow>>& rows, std::span<const Figures> figures) {
    // Stops at the shorter list: with five figures and four rows the last figure is not shown, and
    // with six rows the sixth keeps its old text.
    for (size_t i = 0; i < std::min(rows.size(), figures.size()); ++i) {
        ShowText(rows[i]->Label, figures[i].Label);
        ShowText(rows[i]->Mine, figures[i].Mine);
        ShowText(rows[i]->Enemys, figures[i].Enemys);
    }
}

static Figures Numbers(std::string label, int32_t mine, int32_t enemys) {
    return {std::move(label), TextHelper::ToDigitNumber(mine), TextHelper::ToDigitNumber(enemys)};
}

static Figures Averages(std::string label, std::string_view format, float mine, float enemys) {
    // The number is formatted first because WithDecimalSign works on the finished text: 1.5 with
    // "{0:F2}" is 1.50 before that step.
    return {std::move(label), TextHelper::WithDecimalSign(Format(format, mine)),
            TextHelper::WithDecimalSign(Format(format, enemys))};
}

void UIFormSquadWarResult::ShowReport(const SquadInfo& squad) {
    // A figure's place in this array is its row in ReportRows. The labels are written along with
    // the numbers, so reordering the array moves whole lines.
    const Figures figures[] = {
        Numbers(Words("fsqwr_stars_count_title"), squad.GetOurSquadCurrentStars(), squad.GetEnemySquadCurrentStars()),
        Numbers(Words("fsqwr_attacks_used_text"), squad.GetOurTotalAttacks(), squad.GetEnemyTotalAttacks()),
        Numbers(Words("fsqwr_attacks_won_text"), squad.GetOurVictoriousAttacks(), squad.GetEnemyVictoriousAttacks()),
        Averages(Words("fsqwr_new_stars_per_attack_text"), "{0:F2}", squad.GetOurAverageNewStarsPerAttack(),
                 squad.GetEnemyAverageNewStarsPerAttack()),
        Averages(Words("fsqwr_average_destruction_text"), "{0:F2} %", squad.GetOurAverageDmgPerAttack(),
                 squad.GetEnemyAverageDmgPerAttack())};
    Fill(ReportRows, figures);
}

void UIFormSquadWarResult::ShowExperience(const SquadInfo& squad) {
    // The result is told from our side: our squad has won on Victory and the enemy on Defeated. On
    // a draw both flags are false.
    const ButtleResult result = squad.GetSquadWarResult();
    const auto mine = SquadWarExperience::Of(result == ButtleResult::Victory, squad.GetOurSquadCurrentStars(),
                                             squad.GetOurSquadMaxStars(), squad.GetDestroyedByOurSquadBasesCount());
    const auto enemys =
        SquadWarExperience::Of(result == ButtleResult::Defeated, squad.GetEnemySquadCurrentStars(),
                               squad.GetEnemySquadMaxStars(), squad.GetDestroyedByEnemySquadBasesCount());
    // The label quotes the percentage from the config, so a changed threshold shows in the text by
    // itself.
    const auto share = [](int32_t percent) {
        return L10N::Format("fsqwr_earned_stars_format", {std::to_string(percent)});
    };
    // Laid over ExperienceRows by position, in the same way as the report.
    const Figures figures[] = {
        Numbers(Words("fsqwr_level_for_enmy_bases_destroy_text"), mine.ForDestroy, enemys.ForDestroy),
        Numbers(share(ConfigConstants::first_war_exp_stars_count), mine.FirstWarExpStars, enemys.FirstWarExpStars),
        Numbers(share(ConfigConstants::second_war_exp_stars_count), mine.SecondWarExpStars, enemys.SecondWarExpStars),
        Numbers(Words("fsqwr_war_victory_text"), mine.WarVictory, enemys.WarVictory)};
    Fill(ExperienceRows, figures);
}

void UIFormSquadWarResult::ShowLoot(const SquadInfo& squad) {
    // A player who had no part in the war has no record here, and all three totals below then
    // count as 0.
    const Ref<SquadWarMember> own = StaticDependenciesHolder::LibModel->GetOurSquadWarMemberData();
    // The member's totals pass through ShareOfLoot with the war's result, so the counters need not
    // equal the raw totals. The result is read once and used for all three resources.
    const auto part = [result = squad.GetSquadWarResult()](int32_t total, ResourceType type) {
        return New<CostValueType>(SquadWarHelper::ShareOfLoot(total, result), type);
    };
    const Ref<CostValueType> loot[] = {part(own ? own->mineral_total_loot() : 0, ResourceType::minerals),
                                       part(own ? own->uranium_total_loot() : 0, ResourceType::uranium),
                                       part(own ? own->gold_ore_total_loot() : 0, ResourceType::gold_ore)};
    // Shown even when all amounts are 0.
    SetShown(SmoothCountersLayout, true);
    for (size_t i = 0; i < SmoothCounters.size(); ++i) {
        // Counters are matched by index to minerals, uranium and gold ore. Of five counters the
        // last two are hidden and get no value; with only two, gold ore is left out.
        SetShown(SmoothCounters[i], i < std::size(loot));
        if (i < std::size(loot)) SmoothCounters[i]->SetCostValue(loot[i]);
    }
}

} // namespace orvanta
