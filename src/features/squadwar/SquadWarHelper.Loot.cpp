/*
 * Decides which actions a war base offers and works out what a battle or a visit can bring.
 * Resources are a share of the totals of our own war member, with a percentage chosen by the
 * outcome and the version of the war. The chances of chests and crystals come from Lua functions,
 * whose failures are logged and turned into 0. ShowLootOfVisitedBase joins the visited base's
 * resources with both chances for the form.
 */
#include "features/squadwar/SquadWarHelper.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/outside/ScriptHost.h"
#include "features/squadwar/CrystalsDropChance.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "scripting/lua/LuaHelper.h"
#include "tools/chain/ToolForms.h"
#include "ui/boxes/UniversalBox.h"
#include "ui/squadwar/UIFormResourcesSW2Visit.h"
#include "views/battle/BattleMapView.h"
#include "visuals/squadwar/SquadWarAsteroid.h"

namespace orvanta {

using enum SquadWarVisualStates;

// ---- What can be done with a war base

std::string_view SquadWarHelper::GetAsteroidSquadWarBubbleCode() {
    return IsSquadWarV2() ? GlobalConstants::AsteroidSquadWarV2BubbleCode : GlobalConstants::AsteroidSquadWarBubbleCode;
}

// A null own member means that we have no place in this war, and the answer is false. A base under
// attack is closed to a second attacker.
bool SquadWarHelper::CanAttack(const SquadWarMember* own, const SquadWarMember& member) {
    return own && own->CanAttack(member.name) && !member.UnderAttack() &&
           own->attacks_count < ConfigConstants::squad_war_max_attacks_count;
}

// The list keeps the order in which actions are added. It is empty without member data or squad,
// and in stages where the squad takes no part in a war.
std::vector<std::string> SquadWarHelper::GetAsteroidAvailableActions(const SquadWarAsteroid& asteroid) const {
    using Actions = GlobalConstants::SquadWarAsteroidActions;
    const Ref<SquadWarMember> member = asteroid.AsteroidMemberData();
    const SquadWarVisualStates state = CurrentSquadWarVisualState();
    if (!member || !member->SquadInfo || !ParticipatingInWar(state)) return {};
    std::vector<std::string> actions;
    const auto add = [&](std::string_view action) { actions.emplace_back(action); };
    // During preparation our base gets these two actions and nothing else, not even Visit.
    if (state == Preparing && asteroid.IsOur()) {
        add(Actions::EditBase);
        add(Actions::Request);
        return actions;
    }
    add(Actions::Visit);
    if (state == Preparing) {
        if (!asteroid.IsEnemy()) add(Actions::Donate);
        return actions;
    }
    add(Actions::Results);
    // After the battle stage only Visit and Results remain.
    if (state != Active) return actions;
    // Looked up among our squad's members even when the base is an enemy's. It may be null, which
    // CanAttack accepts.
    const Ref<SquadWarMember> own = SquadInfo::GetSquadWarMember(member->SquadInfo.Get(), /*ourSquadWarMembers=*/true,
                                                                 Holder::UserInfo->userName());
    if (asteroid.IsEnemy() && CanAttack(own.get(), *member)) add(Actions::Attack);
    // Attack and Watch never appear together, since CanAttack refuses a base that is under attack.
    if (member->UnderAttack()) add(Actions::Watch);
    return actions;
}

// ---- Loot

bool SquadWarHelper::HasSquadWarDamageDoneInfo(const BattleMapView* view) {
    return view && view->IsSquadWarOpponent() && view->SquadDamage > 0 && view->SquadHealth > 0 &&
           view->SquadDamageBefore < view->SquadDamage;
}

// Without a member entry for us the list is empty. A resource whose share rounds down to 0 is left
// out, so the list can hold fewer than the three kinds.
std::vector<Ref<PassRewardDataItem>> SquadWarHelper::GetLoot(const SquadInfo* squadInfo, ButtleResult battleResult) {
    std::vector<Ref<PassRewardDataItem>> loot;
    const Ref<SquadWarMember> own =
        SquadInfo::GetSquadWarMember(squadInfo, /*ourSquadWarMembers=*/true, Holder::UserInfo->userName());
    if (!own) return loot;
    for (const auto& [type, total] : {std::pair(PassRewardType::minerals, own->mineral_total_loot()),
                                      std::pair(PassRewardType::uranium, own->uranium_total_loot()),
                                      std::pair(PassRewardType::gold_ore, own->gold_ore_total_loot())}) {
        const auto item = New<PassRewardDataItem>();
        item->type = type;
        item->count = ShareOfLoot(total, battleResult);
        if (item->count > 0) loot.push_back(item);
    }
    return loot;
}

int32_t SquadWarHelper::ShareOfLoot(int32_t total, ButtleResult battleResult) {
    // Rounds down: a coefficient of 0.5 on a total of 333 gives 166.
    return Maths::FloorToInt(GetLootCoeff(battleResult) * static_cast<float>(total));
}

float SquadWarHelper::GetLootCoeff(ButtleResult battleResult) {
    // The numeric value of the battle result is the index, so this order must match the enum, and
    // so must the percents below. For version 2 the names also serve as keys in the configuration.
    constexpr std::string_view outcomes[] = {"Tie", "Win", "Lose"};
    const auto outcome = static_cast<size_t>(battleResult);
    // The cast makes a negative value very large, so this one test catches results on both sides
    // of the range.
    if (outcome >= std::size(outcomes)) return 0;
    if (!IsSquadWarV2()) {
        const int32_t percents[] = {ConfigConstants::squadwar_tie_percent, ConfigConstants::squadwar_won_percent,
                                    ConfigConstants::squadwar_lost_percent};
        // The division by 100 is in floating point, so 50 percent becomes 0.5. A negative
        // percentage gives 0.
        return std::clamp(static_cast<float>(percents[outcome]) / 100, 0.f, 100.f);
    }
    const Dictionary* loot = Holder::ConfigQueryHelpers->GetConfigSquadWarV2Loot();
    const auto percent = ConfigLoader::GetValueFromConfig<int32_t>(loot, outcomes[outcome]);
    return std::clamp(static_cast<float>(percent) / 100, 0.f, 100.f);
}

// Gives 0 outside a version 2 battle against a war opponent. A missing command center counts as
// level 0, and a level of 0 on either side is logged instead of being passed to the script.
int32_t SquadWarHelper::GetSquadWarChestChanceLoot(MapView* view) {
    const auto* battle = dynamic_cast<const BattleMapView*>(view);
    if (!IsSquadWarV2() || !battle || !battle->IsSquadWarOpponent()) return 0;
    const int32_t ours = Holder::LibProcessor->cc_level(/*ourWorld=*/true),
                  opponents = battle->CommandCenter ? battle->CommandCenter->ItemInt("level") : 0;
    if (ours > 0 && opponents > 0) return SquadWarChestChanceLoot(ours, opponents);
    zoLog::Error("SquadWarHelper", Format("GetSquadWarChestChanceLoot -> ourCcLevel == 0 || opponentCcLevel == 0: "
                                          "ourCcLevel: {0}, opponentCcLevel: {1}",
                                          ours, opponents));
    return 0;
}

namespace {
struct PossibleItems {
    std::vector<Ref<UniversalBoxItem>> items;
    BOOST_DESCRIBE_CLASS(PossibleItems, (), (items), (), ())
};
} // namespace

int32_t SquadWarHelper::SquadWarChestChanceLoot(int32_t ourCcLevel, int32_t opponentCcLevel) {
    const auto drop = Holder::LuaHelper->CallFunction<PossibleItems>("zo.getSquadWarDropWithChances",
                                                                     LuaHelper::Twice(opponentCcLevel - ourCcLevel));
    if (!drop) {
        zoLog::Error("SquadWarHelper", "function zo.getSquadWarDropWithChances returned null");
        return 0;
    }
    int32_t chance = 0;
    // Takes the best single box and does not add them up: boxes with 10 and 25 give 25. Other
    // items are ignored, and without a box the chance stays 0.
    for (const Ref<UniversalBoxItem>& item : drop->items)
        if (item->IsBox()) chance = std::max(chance, item->GetDropChancePercentageValue());
    return chance;
}

// The script returns nothing of use here; it writes its numbers into the object that it is lent.
Ref<CrystalsDropChance> SquadWarHelper::GetSquadWarVisitCrystalsDropChance() {
    const auto chance = New<CrystalsDropChance>();
    std::optional<LuaError> error;
    Holder::LuaHelper->CallFunction("zo.battleGetDropChanceCrystalsInPVP", error,
                                    LuaHelper::Twice(LendToScript(*chance)));
    if (!error) return chance;
    zoLog::Error("SquadWarHelper", error->StackTrace);
    // A new object, because the script may have filled the first one in part before it failed.
    return New<CrystalsDropChance>();
}

void SquadWarHelper::ShowLootOfVisitedBase(ToolBase& visitTool) {
    // The callback holds the tool by reference, so it must not run after the tool is gone.
    const auto setUp = [&visitTool](UIFormResourcesSW2Visit& form) {
        const MapObject* center = visitTool.View() ? visitTool.View()->CommandCenter.get() : nullptr;
        // Without a command center the form gets no view model, although it is still shown.
        if (!center) return;
        const Ref<CrystalsDropChance> crystals = GetSquadWarVisitCrystalsDropChance();
        const auto viewModel = New<ResourcesSW2VisitDataViewModel>();
        viewModel->SetModel({.Minerals = center->ItemInt("squad_war_minerals"),
                             .Uranium = center->ItemInt("squad_war_uranium"),
                             .GoldOre = center->ItemInt("squad_war_gold_ore"),
                             .ChanceToGetCrystals = crystals->CrystalDropChance,
                             .ChanceToGetCrystalsBuff = crystals->Buf,
                             .ChanceToGetChest = SquadWarChestChanceLoot(
                                 Holder::LibProcessor->cc_level(/*ourWorld=*/true), center->ItemInt("level"))});
        form.SetViewModel(viewModel);
    };
    visitTool.RegisterProxy<UIFormResourcesSW2Visit>(setUp)->Show("");
}

} // namespace orvanta
