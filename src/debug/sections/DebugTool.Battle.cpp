/*
 * Fills the battle part of the debug menu and handles its entries: attacks on the player's own
 * base, buffs, crystal drops, perks and replays. The menu methods only register labels with
 * handlers, and the work happens at the press. The attack entries share AttackYourself and differ
 * in how they change the SyncData it brings; buff and perk entries change the world in memory and
 * reload a running battle so that it takes them up. The state they share is in LibModel and in
 * static flags of the battle classes.
 */
#include "debug/console/DebugTool.h"
#include "app/managers/MessagesManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugMenu.h"
#include "debug/sections/BattleVisualDebugHelper.h"
#include "debug/sections/WorldEditing.h"
#include "engine/base/text/Format.h"
#include "features/deploy/DeploySettingsHelper.h"
#include "model/world/CrystalType.h"
#include "model/world/LibModel.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "tools/settings/SettingsTool.h"
#include "tools/squad/HallOfFameTool.h"
#include "ui/replay/ReplayHelper.h"
#include "views/base/HomeMapView.h"
#include "views/battle/BattleMapView.h"
#include "views/battle/BattleMapViewFactory.h"
#include "visuals/audio/BattleMusicController.h"

namespace orvanta {

using Buffs = GlobalConstants::AllBuffs;

// ---- Attacks on the player's own base

void DebugTool::AsPvp(SyncData& response) {
    // Seconds.
    constexpr int32_t scanTime = 180;
    response.system->battle_type = EBattleType::PVP;
    // Puts the start of the scan 180 seconds back: at server time 1000 it is 820.
    response.system->scan_started_at = Holder::SyncQueue->ServerTimeSec() - scanTime;
}

void DebugTool::AsSquadWar(SyncData& response) {
    response.system->battle_type = EBattleType::SquadWar;
    // Set before the script call, which gets no arguments and so has to find the opponent in
    // shared state.
    Holder::LibModel->opponent = response.opponent;
    Holder::LuaHelper->CallFunction("zo.squadWarFillWorldResourceAndBattleData", {});
}

void DebugTool::AttackYourself(void (*adjust)(SyncData& response)) {
    CloseForm();
    // The callback keeps only the function pointer, so it needs no live DebugTool when the
    // response comes, and the response is changed in place.
    Holder::App->AttackYourself([adjust](const Ref<SyncData>& response) { adjust(*response); }).Forget();
}

void DebugTool::PVPAttackYourselfHandler() {
    AttackYourself(&AsPvp);
}

void DebugTool::SquadWarAttackYourselfHandler() {
    AttackYourself(&AsSquadWar);
}

void DebugTool::AttackYourselfHandler() {
    // Leaves the response as it came, without setting a battle type.
    AttackYourself([](SyncData&) {});
}

static constexpr int32_t Energy = 10000;

// One ship and the Aurora, both of a high level, and this much energy for them
static void AddEnergy(int32_t amount) {
    Dictionary& user = WorldEditing::Branch(*Holder::LibModel->our_world, "user");
    WorldEditing::Branch(user, "buildings").Set("90100", 1);
    Dictionary& upgrades = WorldEditing::Branch(user, "upgrades");
    upgrades.Set("90100", 90106);
    upgrades.Set("90300", 90303);
    // Set overwrites, so a second press leaves the energy at 10000 instead of making it 20000.
    WorldEditing::Branch(user, "resources").Set("energy", amount);
}

void DebugTool::AttackYourselfWithPerksHandler() {
    AddEnergy(Energy);
    PVPAttackYourselfHandler();
}

void DebugTool::SwitchShieldActivationMessageActivity() {
    CloseForm();
    ShowShieldActivationAfterAttackMessage = !ShowShieldActivationAfterAttackMessage;
}

static void ResetSquadArmy(const Ref<Dictionary>& world) {
    // An empty Value takes the place of the army; without a world, as when no opponent is loaded,
    // nothing happens.
    if (world) world->Set("squad_army", Value());
}

void DebugTool::AddBattleMenu() {
    constexpr std::string_view menu = DebugMenu::BattleMenu;
    // The handler below captures this by reference. As it is itself a reference, the handler holds
    // the service and not a local, so the service has to outlive the menu.
    DeploySettingsHelper& deploy = *Holder::DeploySettingsHelper;
    AddCheckBox(menu, "Enable container zergs deploy mode", deploy.IsRuzozContainerMode(),
                [&deploy] { deploy.SetRuzozContainerMode(!deploy.IsRuzozContainerMode()); });
    AddCheckBox(menu, "Turn on/off shield activation message", ShowShieldActivationAfterAttackMessage,
                {this, &DebugTool::SwitchShieldActivationMessageActivity});
    AddButton(menu, "Attack yourself", {this, &DebugTool::PVPAttackYourselfHandler});
    AddButton(menu, "Attack yourself + Perks", {this, &DebugTool::AttackYourselfWithPerksHandler});
    AddButton(menu, "Attack yourself squadwar", {this, &DebugTool::SquadWarAttackYourselfHandler});
    AddButton(menu, "Attack yourself (old)", {this, &DebugTool::AttackYourselfHandler});
    AddCheckBox(menu, "Enable Jane Scene After Battle", false,
                [] { BattleMapView::TestScene = BattleMapView::TestScene.empty() ? "Jane" : ""; });
    // AddSwitch is given the flag itself and so needs no handler, unlike AddCheckBox, which gets a
    // start value and a callback.
    AddSwitch(menu, "Add 10000 HP  to all Units in battle", BattleMapView::ExtraHitpointsTEST);
    AddSwitch(menu, "Recover Opponent Mines", RecoverOpponentMines);
    AddSwitch(menu, "Campaign defence", BattleMapViewFactory::TestCampaignDefence);
    AddSwitch(menu, "Disable Attack Distance Stacking", BattleVisualDebugHelper::DisableAttackDistance);
    // The world is looked up at the press, so the button acts on the one loaded then and not on
    // the one from when the menu was built.
    AddButton(menu, "Remove all units from our squad", [] { ResetSquadArmy(Holder::LibModel->our_world); });
    AddButton(menu, "Remove all units from opponent's squad", [] { ResetSquadArmy(Holder::LibModel->opponent); });
    AddButton(menu, "Start GM Siege Mode", [] {}); // The game has no such mode.
    AddSwitch(menu, "Compare logs in the end of replay", BattleMapView::CompareReplayInTheEnd);
    AddBuffs();
    // The lambda carries its own state, hence mutable: the first press passes true, the next
    // false.
    AddCheckBox(menu, "Enable / Disable battle music debug panel", false, [isOn = false]() mutable {
        isOn = !isOn;
        Holder::BattleMusicController->ControlDebugPanel(isOn);
    });
    AddCrystalDrops();

    AddButton(DebugMenu::FormsMenu, "Hall of Fame", [this] {
        OpenAtHome([](MapView* view) -> Ref<ToolBase> { return Holder::HallOfFameToolFactory->Create(view); });
    });
    AddButton(DebugMenu::FormsMenu, "Settings Form", [this] { OpenAtHome(&ToolBase::CreateSettingsTool); });
    AddUnitLists();
    AddVisualDebug();
    AddPathfinderMenu();
}

// ---- Buffs

void DebugTool::AddBuff(std::string_view code, int32_t amount, bool our, std::string_view message) {
    CloseForm();
    LibModel& model = *Holder::LibModel;
    // Held by its own Ref while the change runs; a null world, as with no opponent, ends the
    // handler after the form is closed.
    const Ref<Dictionary> world = our ? model.our_world : model.opponent;
    if (!world) return;
    // Get and Set name no world, so they have to run inside ExecuteOnWorld to reach the chosen
    // one.
    model.ExecuteOnWorld(world, [&] {
        // Buffs add up: with 20 stored and 10 added the value is 30, and the message gets this
        // sum, not the amount.
        const int32_t value = model.Get(WorldSections::Buffs, code, "value") + amount;
        model.Set(WorldSections::Buffs, code, "value", value);
        // No command takes the change along.
        model.ClearLogTEST();
        ShowMessage(Format(message, value));
    });
    // A battle or replay that is already running is reloaded to take up the new value; elsewhere
    // the value just stays in the world.
    if (Holder::AppGlobalState->BattleOrReplay()) WorldEditing::ReloadBattle();
}

void DebugTool::AddBuffs() {
    struct Row {
        std::string_view Label, Code;
        int32_t Amount;
        bool Our;
        std::string_view Message;
    };
    // Static, because the button handlers keep references into this table after the method has
    // returned.
    static constexpr Row rows[] = {
        {"Add 50% Crystal Drop Buff", Buffs::CrystalDrop, 50, true, "Crystal Drop Chance increased by {0}%"},
        {"Add 10% Loot Buff", Buffs::BattleLoot, 10, true, "Loot buff increased by {0}%"},
        {"Add 10% UNITS Dmg Buff", Buffs::AllUnitsDMG, 10, true, "Our UNITS Damage Buff is now {0}%"},
        {"Add 10% BUILDINGS HP Buff", Buffs::BuildingsHP, 10, true, "Our BUILDINGS Hitpoints Buff is now {0}%"},
        {"Add 1000% UNITS Dmg Buff", Buffs::AllUnitsDMG, 1000, true, "Our UNITS Damage Buff is now {0}%"},
        {"Add 1000% UNITS HP Buff", Buffs::AllUnitsHP, 1000, true, "Our UNITS Hitpoints Buff is now {0}%"},
        {"Add 10% UNITS Dmg Buff OPPONENT", Buffs::AllUnitsDMG, 10, false, "OPPONENT UNITS Damage Buff is now {0}%"},
        {"Add 10% BUILDINGS HP Buff OPPONENT", Buffs::BuildingsHP, 10, false,
         "OPPONENT BUILDINGS Hitpoints Buff is now {0}%"},
        {"Add 10% BUILDINGS Dmg Buff", Buffs::BuildingsDMG, 10, true, "Our BUILDINGS Damage Buff is now {0}%"},
        {"Add 10% UNITS HP Buff", Buffs::AllUnitsHP, 10, true, "Our UNITS Hitpoints Buff is now {0}%"},
        {"Add 10% BUILDINGS Dmg Buff OPPONENT", Buffs::BuildingsDMG, 10, false,
         "OPPONENT BUILDINGS Damage Buff is now {0}%"},
        {"Add 10% UNITS HP Buff OPPONENT", Buffs::AllUnitsHP, 10, false, "OPPONENT UNITS Hitpoints Buff is now {0}%"},
    };
    for (const Row& row : rows)
        AddButton(DebugMenu::BattleMenu, std::string(row.Label),
                  [this, &row] { AddBuff(row.Code, row.Amount, row.Our, row.Message); });
}

void DebugTool::AddCrystalDrops() {
    static constexpr std::pair<std::string_view, CrystalType> rows[] = {
        {"Spirit fragment", CrystalType::spirit_fr}, {"Spirit shard", CrystalType::spirit_sh},
        {"Spirit crystal", CrystalType::spirit_cr},  {"Impulse fragment", CrystalType::impulse_fr},
        {"Impulse shard", CrystalType::impulse_sh},  {"Impulse crystal", CrystalType::impulse_cr},
        {"Shadow fragment", CrystalType::shadow_fr}, {"Shadow shard", CrystalType::shadow_sh},
        {"Shadow crystal", CrystalType::shadow_cr},  {"Entity fragment", CrystalType::entity_fr},
        {"Entity shard", CrystalType::entity_sh},    {"Entity crystal", CrystalType::entity_cr},
    };
    for (const auto& [label, crystal] : rows) {
        // The crystal is copied into the handler under its own name, since C++ before C++20 cannot
        // capture a structured binding directly.
        AddButton(DebugMenu::CrystalDropsTestMenu, std::string(label), [this, crystal = crystal] {
            BattleMapView::TestCrystal = crystal;
            PVPAttackYourselfHandler();
        });
    }
}

// ---- Perks and replays

void DebugTool::PerksAndEnergyHandler() {
    CloseForm();
    AddEnergy(Energy);
    // Only a battle is reloaded at once; in a replay, unlike in AddBuff, the message is shown
    // instead.
    if (Holder::AppGlobalState->AppState == AppState::Battle) return WorldEditing::ReloadBattle();
    ShowMessage(Format("{0} energy has been added to next battle", Energy));
}

void DebugTool::AddPercsMenu() {
    AddButton(DebugMenu::PerksMenu, "Add Perks & Energy", {this, &DebugTool::PerksAndEnergyHandler});
}

void DebugTool::EnterReplayAndStart() {
    // The handler is static, so it can be called without this tool.
    AskForText("Replay", "Enter replay id", &ReplayStartHandler);
}

void DebugTool::ReplayStartHandler(const std::string& ident) {
    // The id is passed on as received; the replay is started as a non-squad one and without the AI
    // version check.
    ReplayHelper::instance().PlayReplay(ident, /*squadWar=*/false, /*skipAiVersionCheck=*/true);
}

void DebugTool::AddReplayMenu() {
    AddButton(DebugMenu::ReplayMenu, "Enter ID and Start Replay", {this, &DebugTool::EnterReplayAndStart});
}

} // namespace orvanta
