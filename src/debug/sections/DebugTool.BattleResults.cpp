/*
 * Fills the forms menu with buttons that show the battle result form for sample battles. A table
 * pairs each label with a stored victory or defeat and a function that varies it. On a click the
 * JSON text is read into a fresh BattleResultInfo, the row's function edits that object in place,
 * and ShowBattleResult wraps it in a view model and opens the form with matching music. Nothing is
 * kept between clicks, so the edits of one row do not show up in the next.
 */
#include "debug/console/DebugTool.h"
#include "battle/results/BattleResultRewardItem.h"
#include "config/texts/FormBattleResultConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/collections/EnumUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugMenu.h"
#include "engine/base/text/Json.h"
#include "engine/scene/Resources.h"
#include "engine/scene/TextAsset.h"
#include "sync/records/DeployedUnits.h"
#include "tools/chain/ToolForms.h"
#include "ui/results/BattleResultInfo.h"
#include "ui/results/BattleResultModernViewModel.h"
#include "ui/results/BattleResultViewModel.h"
#include "visuals/audio/MusicManager.h"

namespace orvanta {

using Info = BattleResultInfo;
using Reward = BattleResultRewardItem;

static bool IsMain(const Ref<Reward>& reward) {
    return reward->MainRewardType != MainRewards::none;
}

// ---- The stored battles

static Ref<Reward> ReadReward(const Dictionary& from) {
    // Names that EnumNamed cannot resolve fall back to the default type and to MainRewards::none,
    // so a reward with an unknown main type counts as an ordinary one in IsMain.
    auto reward = New<Reward>();
    reward->type =
        EnumNamed<PassRewardType>(DictionaryUtils::GetStringOrEmpty(&from, "type")).value_or(PassRewardType{});
    reward->MainRewardType =
        EnumNamed<MainRewards>(DictionaryUtils::GetStringOrEmpty(&from, "MainRewardType")).value_or(MainRewards::none);
    reward->count = DictionaryUtils::GetIntOrDefault(&from, "count", 0);
    reward->LootBuff = DictionaryUtils::GetIntOrDefault(&from, "LootBuff", 0);
    reward->IconId = DictionaryUtils::GetStringOrEmpty(&from, "IconId");
    return reward;
}

static Ref<DeployedUnits> ReadUnits(const Dictionary& from) {
    const auto number = [&from](std::string_view key) { return DictionaryUtils::GetIntOrDefault(&from, key, 0); };
    Ref<DeployedUnits> units =
        DeployedUnits::GetItem(number("UnitCode"), number("UnitsCount"), number("UnitsLost"), /*heroSkinClassId=*/0);
    // GetItem may give none. The flag is then skipped and ReadBattle leaves the entry out, so
    // LostUnits gets no null that KeepLost would dereference.
    if (units) units->IsZerg = DictionaryUtils::GetBoolOrDefault(&from, "IsZerg", false);
    return units;
}

static Ref<Info> ReadBattle(std::string_view path) { // none: there is no such battle
    const TextAsset* text = Resources::Load<TextAsset>(path);
    Value tree;
    // A missing asset, text that does not parse and a root that is no dictionary all end here, and
    // the click then opens no result form.
    if (!text || !Json::TryRead(text->Text(), tree) || !tree.AsDictionary()) return nullptr;
    // Refers into tree, so tree has to live until the last field is read.
    const Dictionary& from = *tree.AsDictionary();
    auto info = New<Info>();
    info->Victory = DictionaryUtils::GetBoolOrDefault(&from, "Victory", false);
    info->PVP = DictionaryUtils::GetBoolOrDefault(&from, "PVP", false);
    info->Stars = DictionaryUtils::GetIntOrDefault(&from, "Stars", 0);
    info->OverallDamage = DictionaryUtils::GetIntOrDefault(&from, "OverallDamage", 0);
    info->AttackerName = DictionaryUtils::GetStringOrEmpty(&from, "AttackerName");
    info->DefenderName = DictionaryUtils::GetStringOrEmpty(&from, "DefenderName");
    // Set for both stored battles alike; the file has no say in it.
    info->TutorialCompleted = true;
    // Either list may be absent, but the entries of a present one have to be dictionaries.
    if (const List* rewards = from["RewardItems"].AsList())
        for (const Value& reward : *rewards) info->RewardItems.push_back(ReadReward(*reward.AsDictionary()));
    if (const List* lost = from["LostUnits"].AsList())
        for (const Value& units : *lost)
            if (const Ref<DeployedUnits> read = ReadUnits(*units.AsDictionary())) info->LostUnits.push_back(read);
    return info;
}

// ---- Variants of them

static void AddCopies(Info& info, int32_t count) { // of the first reward that is no main one
    // Main rewards are passed over as models: with fame first and gold second, the gold is
    // multiplied. With nothing but main rewards, or with an empty list, nothing is added.
    const auto first = std::ranges::find_if_not(info.RewardItems, &IsMain);
    if (first == info.RewardItems.end()) return;
    // Held by a Ref of its own, because push_back below can move the list's storage and invalidate
    // the iterator.
    const Ref<Reward> model = *first;
    for (int32_t index = 0; index < count; ++index) {
        auto copy = New<Reward>();
        copy->type = model->type;
        copy->count = model->count;
        copy->LootBuff = model->LootBuff;
        copy->IconId = model->IconId;
        info.RewardItems.push_back(copy);
    }
}

static void AddReward(Info& info, PassRewardType type, int32_t count) {
    auto reward = New<Reward>();
    reward->type = type;
    reward->count = count;
    info.RewardItems.push_back(reward);
}

static void AddLosses(Info& info) {
    AddReward(info, PassRewardType::gold_ore, -10);
    AddReward(info, PassRewardType::minerals, -5);
}

static void AddFameLoss(Info& info) {
    AddReward(info, PassRewardType::none, -10);
    // AddReward appends, so the last entry is the one just made. The reference is to the reward
    // itself, not to its slot in the list.
    Reward& fame = *info.RewardItems.back();
    fame.MainRewardType = MainRewards::fame;
    fame.IconId = "ui_icon_gold_trophy";
    fame.PositiveCountValueMask = "+{0}";
    fame.OverridenDiscription = GlobalConstants::FormBattleResultConstants::XMultiplier;
}

static void KeepLost(Info& info, size_t most, bool withZergs) {
    // Filtering comes before the cut, so the limit counts just the units that stay. With losses of
    // 0, 4, 2 and 7, no zergs and a limit of 2, the units with 4 and 2 remain.
    std::erase_if(info.LostUnits, [withZergs](const Ref<DeployedUnits>& units) {
        return units->UnitsLost < 1 || (units->IsZerg && !withZergs);
    });
    // Without the test, resize would pad a shorter list with null entries.
    if (info.LostUnits.size() > most) info.LostUnits.resize(most);
}

// The limit is a template argument so that each instance is a plain function whose address fits
// ResultRow::Change.
template <size_t most> static void ShowLost(Info& info) {
    KeepLost(info, most, /*withZergs=*/false);
    // The model and its five copies make six rewards alike.
    AddCopies(info, 5);
}

// Change is a bare function pointer, so the lambdas in the table cannot capture anything. Victory
// selects the stored battle to read; a Change with an empty body shows that battle as it was read.
struct ResultRow {
    std::string_view Label;
    bool Victory;
    void (*Change)(Info& info);
};

static constexpr ResultRow rows[] = {
    {"Show Victory Modern 6 Rewards", true, [](Info& info) { AddCopies(info, 5); }},
    {"Show Victory Modern 2 LostUNits", true, &ShowLost<2>},
    {"Show Victory Modern 3 LostUNits", true, &ShowLost<3>},
    {"Show Victory Modern 4 LostUNits", true, &ShowLost<4>},
    {"Show Victory Modern 2 losses", true,
     [](Info& info) {
         // Zergs may fill the two places here, which ShowLost rules out.
         KeepLost(info, 2, /*withZergs=*/true);
         AddCopies(info, 5);
     }},
    {"Show Victory Modern No losses", true,
     [](Info& info) {
         info.LostUnits.clear();
         AddCopies(info, 5);
     }},
    {"Show Victory Modern No rewards, No losses", true,
     [](Info& info) {
         info.LostUnits.clear();
         // Main rewards stay; every reward that IsMain rejects goes.
         std::erase_if(info.RewardItems, std::not_fn(&IsMain));
     }},
    {"Show Victory Modern One Star", true,
     [](Info& info) {
         // The minimum keeps resize from growing a list of one unit by a null entry. Unlike
         // KeepLost, this leaves in zergs and units without losses.
         info.LostUnits.resize(std::min<size_t>(info.LostUnits.size(), 2));
         info.OneStarBattle = true;
         info.Stars = 1;
         AddCopies(info, 5);
     }},
    {"Show Victory Modern 12 Rewards", true,
     [](Info& info) {
         // One model and eleven copies give twelve rewards alike.
         AddCopies(info, 11);
         info.Stars = 5;
         info.OverallDamage = 100;
     }},
    {"Show Defeat Modern", false, [](Info&) {}},
    {"Show Defeat One Star Modern", false, [](Info& info) { info.OneStarBattle = true; }},
    {"Show Defeat With Fame Modern", false, &AddFameLoss},
    {"Show Defeat Modern More Lost Units", false,
     [](Info& info) {
         // The copy is needed because a vector must not insert a range of its own elements. Three
         // entries become six, and the added ones share their DeployedUnits objects with the first
         // three.
         const auto once = info.LostUnits;
         info.LostUnits.insert(info.LostUnits.end(), once.begin(), once.end());
         AddLosses(info);
     }},
    {"Show Defeat Modern No Lost Units", false,
     [](Info& info) {
         info.LostUnits.clear();
         AddLosses(info);
     }},
    {"Show Defeat Modern No rewards, No Lost Units", false,
     [](Info& info) {
         info.LostUnits.clear();
         info.RewardItems.clear();
     }},
};

void DebugTool::AddBattleResults() {
    for (const ResultRow& row : rows) {
        // The row can be captured by reference because the table is static and outlives the
        // buttons.
        AddButton(DebugMenu::FormsMenu, std::string(row.Label), [this, &row] {
            CloseForm();
            const Ref<Info> info = ReadBattle(row.Victory ? "BattleResultDebugData/battle_result_victory_1"
                                                          : "BattleResultDebugData/battle_result_defeat_1");
            if (!info) return;
            row.Change(*info);
            ShowBattleResult(info);
        });
    }
}

void DebugTool::ShowBattleResult(const Ref<BattleResultInfo>& info) {
    const auto viewModel = New<BattleResultModernViewModel>();
    viewModel->SetModel(info);
    // The close is not awaited: the new form is requested right after it.
    if (UIFormProxy* earlier = GetFormProxy<UIFormBattleResultModern>()) earlier->Close().Forget();
    ShowFormModal<UIFormBattleResultModern>([this, viewModel](UIFormBattleResultModern& form) {
        MusicManager* music = MusicManager::instance();
        // The form is looked up again when the event arrives, since it may be gone by then.
        // Builder music starts just when there is a home view to return to.
        Subscribe(viewModel->OnCloseEvent, [this, music](const UIEventArgs&) {
            if (UIFormProxy* shown = GetFormProxy<UIFormBattleResultModern>()) shown->Close().Forget();
            if (music && Home()) music->StartBuilderMusic();
        });
        if (music) {
            // The track follows the model as edited, not the Victory flag of the row.
            if (viewModel->Model->IsVictoryInBattle())
                music->StartVictoryMusic();
            else
                music->StartDefeatMusic();
        }
        // Bound last, when the close event already has its listener.
        form.SetViewModel(viewModel);
    });
}

} // namespace orvanta
