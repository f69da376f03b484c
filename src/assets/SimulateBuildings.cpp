/*
 * Shows buildings and ships for the simulation. The constructors choose the codes, and Show places
 * one, waits and takes it away. Defences and home base buildings share one Show and differ in
 * Prepare, Watch and the second form: defences are fought until destroyed, home base buildings
 * only appear and are cleared. Ships have their own Show, which walks through ship codes first and
 * card skins after them.
 */
#include "assets/SimulateBuildings.h"

#include "app/AppGlobalState.h"
#include "config/ConfigLoader.h"
#include "engine/base/Frame.h"
#include "engine/base/Strings.h"

namespace orvanta {

using Amount = SimulateOptions::Amount;
using Ships = SimulateOptions::Ships;

SimulateBuildings::SimulateBuildings(SimulateType type, const SimulateServices& services,
                                     const SimulateOptions& options)
    : SimulateBase(services, options) {
    const SimulateBattleHelper& helper = services.Helper;
    // The amount is looked at before the type, so One and Class work the same for each type and
    // keep the default file name.
    if (options.Type == Amount::One) {
        _codes = {options.Code};
    } else if (options.Type == Amount::Class) {
        _codes = helper.GetBuildingByClass(std::string_view(options.Code));
    } else if (type == SimulateType::FactoryBuilder) {
        _codes = helper.GetFactoryBuilding();
    } else if (type == SimulateType::ObstacleBuilder) {
        _codes = helper.GetObstacleBuilding();
    } else if (type == SimulateType::StatueBuilding) {
        _codes = helper.GetStatues();
        _filename = "prewarm_statue_building.json";
    } else {
        // Both full lists use the same file name, so MergeWithFile decides whether the second run
        // keeps what the first one wrote.
        _codes = type == SimulateType::Building ? helper.GetAllBuildingForBattle() : helper.GetAllBuildingForBuilder();
        _filename = "prewarm_building.json";
    }
}

Task<bool> SimulateBuildings::Show(ISimulatedBattle& battle, int32_t index, CancellationToken token) {
    const std::string code = _codes[static_cast<size_t>(index)];
    const std::string classId = ClassOfItem(code);
    // Has to precede AddObject, or the requests made while the building appears would be filed
    // under the previous entity.
    Begin(code, classId, index);
    // Ships are left to SimulateShips. A class id that is not a number compares unequal and goes
    // on as a building.
    if (Strings::ParseInt(classId) == SimulateBattleHelper::ShipClass) co_return true;

    const auto record = New<Dictionary>();
    record->Set("code", code);
    record->Set("x", 0);
    record->Set("y", 0);
    record->Set("state", 2);
    record->Set("attacks_left", 100000);
    if (_isSecond) AddSecondForm(*record);
    const auto* centres = _services.Config.ClassToCode.Find("command_center");
    const bool isCentre = centres && std::ranges::find(*centres, classId) != centres->end();
    const Ref<ISimulatedEntity> building = co_await battle.AddObject(record, isCentre ? 1 : 2);
    if (!building) {
        WarnOfUnknown(code);
        co_return true;
    }
    // Decides on the repeat before Watch clears the building. For class 70100 in the home base the
    // first pass sets _isSecond and returns false, so Run asks for the same index again; the
    // second pass adds the other form, resets the flag and returns true. A class without a second
    // form returns true at once.
    _isSecond = !_isSecond && HasSecondForm(building->ClassId());
    co_await Watch(battle, building, token);
    co_return !_isSecond;
}

// Defences

Task<> SimulateDefences::Prepare(ISimulatedBattle& battle, CancellationToken token) {
    // The same two attackers serve for all buildings, so they are kept alive, and their cells are
    // remembered to send them back after each one.
    for (const auto& [code, cell] : {std::pair(101, Int2{5, 5}), std::pair(1001, Int2{-5, -5})}) {
        const Ref<ISimulatedEntity> attacker = battle.AddUnit({.Code = code, .Cell = cell});
        if (!attacker) continue;
        attacker->StayAlive();
        _attackers.emplace_back(attacker, cell);
    }
    co_await Pause(10, token);
}

Task<> SimulateDefences::Watch(ISimulatedBattle& battle, Ref<ISimulatedEntity> building, CancellationToken token) {
    const SimulatedKind kind = building->Kind();
    if (kind == SimulatedKind::Decoration) {
        co_await Pause(3, token);
    } else {
        for (const auto& [attacker, cell] : _attackers) {
            // The building stands at 0, 0, so this walks the attackers onto the bomb. Other kinds
            // are fought from where the attackers stand.
            if (kind == SimulatedKind::Bomb) attacker->MoveTo({0, 0}); // sets it off
            building->Attack(*attacker);
        }
        if (building->HP() >= 1) {
            co_await Pause(3, token);
            // Half the damage first, so that the damaged state is shown before the fall: with 900
            // HP, 450 go here and the remaining 450 in the loop below.
            building->ReceiveDamage(building->HP() / 2);
        }
        co_await Pause(5, token);
        while (!building->IsDestroyed()) {
            // A bomb is not damaged here but only waited for, as it has to go off by itself.
            // Others are hit again each frame until they report being destroyed.
            if (kind != SimulatedKind::Bomb) building->ReceiveDamage(building->HP());
            co_await Frame::Next(token);
        }
    }
    // Sends the attackers away from the centre before the next building is placed there.
    for (const auto& [attacker, cell] : _attackers) attacker->MoveTo(cell);
    co_await Pause(10, token);
    building->Clear();
    co_await Pause(1, token);
    // The extra pause is taken only when the call reports units. What they request in it still
    // counts for this building, because Begin has not named the next one yet.
    if (battle.KillAllDefenderUnits()) co_await Pause(5, token);
}

// The home base

Task<> SimulateBaseBuildings::Prepare(ISimulatedBattle&, CancellationToken) {
    // Set once, before the first Show, so every building of this run appears in the builder state.
    _services.State.AppState = AppState::Builder;
    co_return;
}

bool SimulateBaseBuildings::HasSecondForm(int32_t classId) const {
    // Classes that are shown twice; an id added here gets a second pass with the extra fields of
    // AddSecondForm.
    static constexpr std::array working{70100, 50100, 46200, 46300, 46400, 75100};
    return std::ranges::find(working, classId) != working.end();
}

Task<> SimulateBaseBuildings::Watch(ISimulatedBattle&, Ref<ISimulatedEntity> building, CancellationToken token) {
    co_await Pause(5, token);
    building->Clear();
    co_await Pause(1, token);
}

// Ships

SimulateShips::SimulateShips(const SimulateServices& services, const SimulateOptions& options)
    : SimulateBase(services, options) {
    const SimulateBattleHelper& helper = services.Helper;
    if (options.Type == Amount::One) {
        _codes = {options.Code};
        return;
    }
    // With Card this list stays empty and the indices go straight to the cards. The Class amount
    // does not narrow the ships, only the cards below.
    if (options.ShipType != Ships::Card) _codes = helper.GetShipBuilding();
    if (options.Type == Amount::All) {
        _filename = "prewarm_ship_building.json";
        if (options.ShipType != Ships::Ship) _cards = helper.GetCardShipBuilding();
    } else if (const int32_t cardClass = Strings::ParseInt(options.CardClassCode).value_or(0);
               cardClass > 0 && options.ShipType != Ships::Ship) {
        // A card class that is empty or not a number becomes 0, and then no cards are added.
        _cards = helper.GetCardShipBuildingByCardClass(cardClass);
    }
}

Task<bool> SimulateShips::Show(ISimulatedBattle& battle, int32_t index, CancellationToken token) {
    const size_t place = static_cast<size_t>(index);
    std::string entity, classId;
    Ref<Dictionary> ship;
    if (place < _codes.size()) {
        entity = _codes[place];
        classId = ClassOfItem(entity);
        ship = ShipRecord(entity);
    } else {
        // One index runs over both lists: with three ship codes, index 3 is the first card.
        const CardHero& card = _cards[place - _codes.size()];
        // The prefix keeps the record of a skin apart from that of a ship with the same number.
        entity = "skin_" + std::to_string(card.Code);
        classId = std::to_string(card.ClassId);
        ship = ShipRecord(card.HeroCode, card.ClassId, card.Code);
    }
    Begin(entity, classId, index);
    if (!battle.AddShip(ship)) {
        WarnOfUnknown(entity);
        co_return true;
    }
    co_await Pause(5, token);
    // Removed before the next Show, so there is one simulated ship at a time.
    battle.RemoveShip();
    co_return true;
}

} // namespace orvanta
