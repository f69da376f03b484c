/*
 * Builds the benchmark menu: recorded battles, switches for pooling and prewarming, and
 * simulations of units, ships and buildings. Recorded battles go through StartBenchmark, which can
 * hook in a function that alters the battle data first. A simulation row keeps plain values and
 * turns them into an options object on the click, which PrewarmSimulateBattleStart passes to the
 * benchmark manager together with the kind of simulation. The pool mode and the prewarm key
 * outlast the click that changes them, so they affect later runs too.
 */
#include "debug/console/DebugTool.h"
#include "assets/prewarm/SimulateBuilding.h"
#include "assets/prewarm/SimulateUnit.h"
#include "config/ClassIds.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/benchmarks/BenchmarkManager.h"
#include "debug/console/DebugMenu.h"
#include "engine/base/text/Format.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {

using Simulation = SimulateBattleManager::ETypeSimulate;
using Extent = SimulateBase::EType;
using UnitType = SimulateUnit::EUnitType;
using ShipType = SimulateShipBuilding::EShipType;

// ---- Recorded battles

void DebugTool::StartBenchmark(void (*adjust)(SyncData& response)) {
    BenchmarkManager& manager = *Holder::BenchmarkManager;
    // The hook has to be in place before the start below. With null nothing is added, which is how
    // the "(old)" row runs the battle without an adjustment.
    if (adjust) Benchmark::BeforeSimulateBattle.Add(adjust);
    manager.StartBenchmark(/*withExitGame=*/false);
    CloseForm();
}

// Matches the signature StartBenchmark expects for its hook, and builds a war from nothing so that
// the recorded battle can run as part of one.
void DebugTool::AsSquadWarOfBenchmark(SyncData& response) {
    response.squad_war = New<SquadWarResponse>();
    response.squad_war->current = New<SquadWarInfo>();
    SquadWarInfo& war = *response.squad_war->current;
    // The assignment runs from right to left, so the id and all three times become 1.
    war.id = war.prepare = war.start = war.end = 1;
    response.system->squadwar_id = war.id; // At its end the battle asks in which war it was.
    // Called last, when the response already holds a current war and its id.
    AsSquadWar(response);
}

static std::string NameOfPool(DebugTool::PoolDisable mode) {
    switch (mode) {
    case DebugTool::PoolDisable::particles:
        return "Pool particles disabled";
    case DebugTool::PoolDisable::all:
        return "Pool disabled completely";
    default:
        return "Pool works";
    }
}

void DebugTool::AddBenchmarkMenu() {
    constexpr std::string_view menu = DebugMenu::BenchmarkMenu;
    AddSwitch(menu, "Execute prewarm before Start simulate", PrewarmBeforePrewarm);
    AddButton(menu, "Start benchmark", [this] { StartBenchmark(&AsPvp); });
    AddButton(menu, "Start benchmark on SquadWarBattle", [this] { StartBenchmark(&AsSquadWarOfBenchmark); });
    AddButton(menu, "Start benchmark (old)", [this] { StartBenchmark(nullptr); });
    AddSwitch(menu, "4x speed benchmark", FOUR_X_BENCHMARK);
    const Ref<DebugItem> pool = AddButton(menu, NameOfPool(PoolDisable::none), {});
    // Set after the button exists, because the handler receives the item and renames it to show
    // the new mode.
    pool->OnClick = Owned(this, [this](const Ref<DebugItem>& item, const Value&) {
        // Steps through the values 0, 1 and 2 and wraps around: from 2, (2 + 1) % 3 gives 0. A
        // further mode needs a larger divisor here and a case in NameOfPool.
        DISABLE_POOL = PoolDisable((int32_t(DISABLE_POOL) + 1) % 3);
        item->SetName(NameOfPool(DISABLE_POOL));
        // Redraws the form so that the changed name appears.
        RefreshForm();
    });
    PlayerPrefsManager& prefs = *Holder::StoredPrefsManager;
    // The presence of the key is the setting, not its value: a click deletes an existing key or
    // writes one with 1, then saves. The handler holds the manager by reference, so the manager
    // must outlive the menu.
    AddCheckBox(menu, "Disable Prewarm (Pool)", prefs.HasKey(DisablePrewarmPrefsKey), [&prefs] {
        if (prefs.HasKey(DisablePrewarmPrefsKey))
            prefs.DeleteKey(DisablePrewarmPrefsKey);
        else
            prefs.SetInt(DisablePrewarmPrefsKey, 1);
        prefs.Save();
    });
    AddSimulations();
}

// ---- Simulations: a stored battle in which units or buildings appear one after another

struct DebugTool::PrewarmSimulateBattle {
    Simulation Type;
    Ref<SimulateBase::SimulateOptions> Options;
};

void DebugTool::PrewarmSimulateBattleStart(const PrewarmSimulateBattle& battle) {
    // The debug form goes before the simulation starts.
    CloseForm();
    Holder::BenchmarkManager->StartSimulate(battle.Type, battle.Options);
}

// What code means depends on extent: the rows pass an empty string for All, a class id for Class
// and a typed unit code for One.
static Ref<SimulateBase::SimulateOptions> UnitOptions(Extent extent, UnitType type, std::string code) {
    auto options = New<SimulateUnit::SimulateOptionsForUnits>();
    options->Type = extent;
    options->UnitType = type;
    options->Code = std::move(code);
    // Units that come one after another get a delay of 3; a single unit keeps the default of the
    // options.
    if (extent != Extent::One) options->DelayBetween = 3;
    return options;
}

static Ref<SimulateBase::SimulateOptions> ShipOptions(Extent extent, ShipType type, std::string cardClass) {
    auto options = New<SimulateShipBuilding::SimulateOptionsForShip>();
    options->Type = extent;
    options->ShipType = type;
    // Ships take the class of a skin card here and leave Code unset.
    options->CardClassCode = std::move(cardClass);
    return options;
}

// Serves both building simulations; the Simulation value passed beside it tells battle from
// builder.
static Ref<SimulateBase::SimulateOptions> BuildingOptions(std::string code) {
    auto options = New<SimulateBase::SimulateOptions>();
    options->Type = Extent::One;
    options->Code = std::move(code);
    return options;
}

void DebugTool::AddSimulations() {
    namespace Ids = GlobalConstants;
    const auto addUnits = [this](std::string_view section, std::string label, Extent extent, UnitType type,
                                 std::string code) {
        // The inner lambda copies its values, because it runs long after this call has returned.
        // Each click makes new options, so no two runs share an object.
        AddButton(section, std::move(label), [this, extent, type, code] {
            PrewarmSimulateBattleStart({Simulation::Units, UnitOptions(extent, type, code)});
        });
    };
    const auto labelOf = [](int32_t classId) {
        // Class 62 looks up "unit_62" and yields that text followed by "(62)", so equal names can
        // still be told apart.
        return Format("{0} ({1})", L10N::GetLocalizedOrInputValue(Format("unit_{0}", classId)), classId);
    };
    constexpr std::string_view units = DebugMenu::BenchmarkSimulateClassUnitMenu;
    addUnits(units, "ALL", Extent::All, UnitType::Unit, "");
    for (const int32_t classId : Ids::UnitCLassIds::IdsList)
        addUnits(units, labelOf(classId), Extent::Class, UnitType::Unit, std::to_string(classId));

    constexpr std::string_view heroes = DebugMenu::BenchmarkSimulateClassHeroMenu;
    addUnits(heroes, "ALL Heroes with skins", Extent::All, UnitType::CardHeroWithHero, "");
    // Three rows for each hero: the hero alone, the skins alone, and both together. They differ in
    // label suffix and UnitType but share the class code.
    for (const int32_t classId : Ids::HeroesClassIds::IdsList) {
        const std::string label = labelOf(classId), code = std::to_string(classId);
        addUnits(heroes, label, Extent::Class, UnitType::Hero, code);
        addUnits(heroes, label + " only skins", Extent::Class, UnitType::CardHero, code);
        addUnits(heroes, label + " with skins", Extent::Class, UnitType::CardHeroWithHero, code);
    }
    // Perks run as ordinary units of their class; just the menu section differs.
    for (const int32_t classId : Ids::PerksClassIds::IdsList)
        addUnits(DebugMenu::BenchmarkSimulateClassPerkMenu, labelOf(classId), Extent::Class, UnitType::Unit,
                 std::to_string(classId));
    AddShipSimulations();
    AddCustomSimulations();
}

void DebugTool::AddShipSimulations() {
    constexpr int32_t ship = GlobalConstants::ObjectsClassIds::Ship;
    const auto add = [this](std::string label, Extent extent, ShipType type, std::string cardClass) {
        AddButton(DebugMenu::BenchmarkSimulateShipMenu, std::move(label), [this, extent, type, cardClass] {
            PrewarmSimulateBattleStart({Simulation::ShipBuilding, ShipOptions(extent, type, cardClass)});
        });
    };
    // Both whole-ship rows use extent All and no card, so ShipType alone decides whether skins are
    // included.
    add(Format("Ship {0} with skins", ship), Extent::All, ShipType::ShipWithCard, "");
    add(Format("Ship {0}", ship), Extent::All, ShipType::Ship, "");
    // One row for each skin card of the ship class, with the card's class id as the code.
    for (const int32_t card : SkinsHelper::CardsClassIdsForObjectOfClass(ship))
        add(Format("Skin \"{0}\" ({1})", L10N::GetCardName(card), card), Extent::Class, ShipType::Card,
            std::to_string(card));
}

void DebugTool::AddCustomSimulations() {
    // Everything is copied into both nested lambdas, since one runs on the click and the other
    // after the text has been entered. optionsOf is generic so that it can be a lambda or the
    // address of BuildingOptions.
    const auto add = [this](std::string label, std::string title, std::string prompt, Simulation type, auto optionsOf) {
        AddButton(DebugMenu::BenchmarkSimulateCustomMenu, std::move(label), [=, this] {
            // The debug form is not closed until a code comes back, because closing is left to
            // PrewarmSimulateBattleStart.
            AskForText(title, prompt, [=, this](const std::string& code) {
                PrewarmSimulateBattleStart({type, optionsOf(code)});
            });
        });
    };
    add("Simulate custom unit", "Simulate unit", "Enter unit code", Simulation::Units,
        [](const std::string& code) { return UnitOptions(Extent::One, UnitType::Unit, code); });
    add("Simulate custom building battle", "Simulate building battle", "Enter building code", Simulation::Building,
        &BuildingOptions);
    add("Simulate custom building builder", "Simulate building builder", "Enter building code",
        Simulation::BuildingBuilder, &BuildingOptions);
}

} // namespace orvanta
