/*
 * Fills a summary of battles from one list of attacks. RefreshScroll hands the rows to the list,
 * adds up fame and medals in one pass and leaves the stolen goods to ShowLoot; the totals start
 * afresh at each call, so nothing carries over from an earlier list. A row's replay button comes
 * back through OnReplayHandler, which passes the attack on as ReplayEvent.
 */
#include "ui/history/UIFormLastAttacks.h"

#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "model/world/CostValueType.h"
#include "model/world/ResourceType.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/forms/Shown.h"
#include "ui/history/AttackRows.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormLastAttacks> registered;

static std::string Signed(int32_t value) {
    return (value > 0 ? "+" : "") + std::to_string(value);
}

void UIFormLastAttacks::RefreshScroll(const std::vector<Ref<Attack>>& attacks) {
    List->Refresh(AttackRowData::ListOf(attacks));
    int32_t fame = 0;
    // This stays empty until a battle counts for the present tournament. So +5 and -5 still show a
    // total of 0, while a list with no such battle hides the holder.
    std::optional<int32_t> score;
    for (const Ref<Attack>& attack : attacks) {
        fame += attack->attacks_by_us ? attack->fame_for_attacker : attack->fame;
        if (const std::optional<int32_t> medals = AttackRowData::MedalsOfDefence(*attack))
            score = score.value_or(0) + *medals;
    }
    // An empty list counts as not attacked and shows BattleCutShort.
    const bool wereAttacked = std::ranges::any_of(attacks, [](const auto& attack) { return !attack->attacks_by_us; });
    SetShown(Attacked, wereAttacked);
    SetShown(BattleCutShort, !wereAttacked);
    TotalFame->SetText(Signed(fame));
    SetShown(TournamentScoreHolder, score.has_value());
    TournamentScore->SetText(Signed(score.value_or(0)));
    ShowLoot(attacks);
}

void UIFormLastAttacks::ShowLoot(const std::vector<Ref<Attack>>& attacks) {
    bool wasRobbed = false;
    const auto show = [&](const Handle<UIIconValueCostCounter>& counter, ResourceType type, int32_t Attack::*good) {
        int32_t lost = 0;
        // Our own attacks add 0, since only goods taken from us count here.
        for (const Ref<Attack>& attack : attacks) lost += attack->attacks_by_us ? 0 : attack.get()->*good;
        SetShown(counter, lost > 0);
        wasRobbed = wasRobbed || lost > 0;
        counter->SetupCost(New<CostValueType>(lost, type), nullptr, /*iconFromRight=*/false, TextAnchor::MiddleLeft);
    };
    show(LostMinerals, ResourceType::minerals, &Attack::minerals);
    show(LostUranium, ResourceType::uranium, &Attack::uranium);
    show(LostGoldOre, ResourceType::gold_ore, &Attack::gold_ore);
    SetShown(Loot, wasRobbed);
}

void UIFormLastAttacks::OnReplayHandler(Component* row) {
    InvokeUIAction(ReplayEvent, dynamic_cast<UIAttackRow&>(*row).AttackInfo);
}

} // namespace orvanta
