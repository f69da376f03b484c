/*
 * Shows buildings and ships one by one so that their assets get loaded. For a building, Show makes
 * a record, adds it at the centre of the map and leaves the rest to ReceiveDamageBuilding, which
 * differs between battle and home and must clear the building before the next one takes its cell.
 * Some classes are shown twice, steered by the flag _isSecond and the result that Run reads. Ships
 * go through a slot of their own, with AddShip and RemoveShip in turn.
 */
#include "assets/prewarm/SimulateBuilding.h"

#include "app/root/AppGlobalState.h"
#include "config/ConfigLoader.h"
#include "config/Names.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

std::optional<std::vector<std::string>> SimulateBuildingBase::Named(const SimulateServices& services,
                                                                    const SimulateOptions& options) {
    if (options.Type == EType::One) return std::vector{options.Code};
    // A class without buildings gives an empty list, not nullopt, so the caller's value_or does
    // not fall back to the whole family.
    if (options.Type == EType::Class) return services.Helper.GetBuildingByClass(std::string_view(options.Code));
    return std::nullopt;
}

Task<bool> SimulateBuildingBase::Show(Ref<ISimulatedBattle> battle, int32_t index, CancellationToken token) {
    const std::string code = _building[static_cast<size_t>(index)];
    const std::string classId = ClassOfItem(code);
    Begin(code, classId, index);
    // Ships are not placed as buildings; SimulateShipBuilding shows them. True moves Run on to the
    // next code.
    if (Strings::ParseInt(classId) == SimulateBattleHelper::ShipClass) co_return true;

    const auto record = New<Dictionary>();
    record->Set("code", code);
    record->Set("x", 0);
    record->Set("y", 0);
    record->Set("state", 2);
    record->Set("attacks_left", 100000);
    // Comes after the common fields because a second form may overwrite them: at home it turns
    // state 2 into 3.
    if (_isSecond) AddSecondForm(*record);
    const auto* centres = _services.Config.ClassToCode.Find(ObjectClasses::CommandCenter);
    const bool isCentre = centres && std::ranges::find(*centres, classId) != centres->end();
    const Ref<ISimulatedEntity> building = co_await battle->AddObject(record, isCentre ? 1 : 2);
    if (!building) {
        WarnOfUnknown();
        co_return true;
    }
    // For class 18100 in a battle, the first pass sets the flag and returns false, so Run repeats
    // the index; the second pass clears it and returns true. A class with one form leaves it false
    // and is done at once. The record above must be built before this line, as it needs the old
    // value.
    _isSecond = !_isSecond && HasSecondForm(building->ClassId());
    co_await ReceiveDamageBuilding(battle, building, token);
    co_return !_isSecond;
}

// In a battle

SimulateBuilding::SimulateBuilding(const SimulateServices& services, const SimulateOptions& options)
    : SimulateBuildingBase(services, Named(services, options).value_or(services.Helper.GetAllBuildingForBattle())) {
    // Only the whole family gets a file name of its own; one building or one class is written to
    // the default prewarm.json.
    if (options.Type == EType::All) _filename = "prewarm_building.json";
}

SimulateStatueBuilding::SimulateStatueBuilding(const SimulateServices& services, const SimulateOptions& options)
    : SimulateBuilding(services, Named(services, options).value_or(services.Helper.GetStatues())) {
    if (options.Type == EType::All) _filename = "prewarm_statue_building.json";
}

Task<> SimulateBuilding::Start(Ref<ISimulatedBattle> battle, CancellationToken token) {
    static constexpr std::pair<int32_t, Int2> _unitsForBuildingOpt[] = {{101, {5, 5}}, {1001, {-5, -5}}};
    // Run may be called again with a new battle, and the attackers of the earlier one must not be
    // used there.
    _unitsForBuilding.clear();
    for (const auto& [code, cell] : _unitsForBuildingOpt) {
        const Ref<ISimulatedEntity> attacker = battle->AddUnit({.Code = code, .Cell = cell});
        if (!attacker) continue;
        // The same two attackers serve for the whole list, so they have to survive every building.
        attacker->StayAlive();
        _unitsForBuilding.emplace_back(attacker, cell);
    }
    co_await Pause(10, token);
}

Task<> SimulateBuilding::ReceiveDamageBuilding(Ref<ISimulatedBattle> battle, Ref<ISimulatedEntity> building,
                                               CancellationToken token) {
    const SimulatedKind kind = building->Kind();
    if (kind == SimulatedKind::Decoration) {
        co_await Pause(3, token);
    } else {
        for (const auto& [attacker, cell] : _unitsForBuilding) {
            // Its own move sets the bomb off.
            if (kind == SimulatedKind::Bomb) attacker->MoveTo({0, 0});
            // The building fires at the attacker, which brings up its own shooting as well.
            building->Attack(*attacker);
        }
        if (building->HP() >= 1) {
            co_await Pause(3, token);
            // Half first, so that the damaged look is seen before the fall: of 1000 HP, 500 are
            // taken here and the rest after the pause.
            building->ReceiveDamage(building->HP() / 2);
        }
        co_await Pause(5, token);
        // Strikes once a frame until the building reports itself destroyed. A bomb is not struck,
        // only waited for, since an attacker's approach sets it off.
        while (!building->IsDestroyed()) {
            if (kind != SimulatedKind::Bomb) building->ReceiveDamage(building->HP());
            co_await Frame::Next(token);
        }
    }
    // Sends the attackers back to (5, 5) and (-5, -5), so that the next building meets them at the
    // same distance and a bomb can again be approached.
    for (const auto& [attacker, cell] : _unitsForBuilding) attacker->MoveTo(cell);
    co_await Pause(10, token);
    building->Clear();
    co_await Pause(1, token);
    // Defenders that the building brought out would otherwise stand in the next one's scene; the
    // extra wait is spent only if there were some.
    if (battle->KillAllDefenderUnits()) co_await Pause(5, token);
}

// At home

SimulateBuilderBuilding::SimulateBuilderBuilding(const SimulateServices& services, const SimulateOptions& options)
    : SimulateBuildingBase(services, Named(services, options).value_or(services.Helper.GetAllBuildingForBuilder())) {
    if (options.Type == EType::All) _filename = "prewarm_building.json";
}

// Goes through the constructor that takes ready codes, so the file name stays prewarm.json even
// for the whole family.
SimulateBuilderFactory::SimulateBuilderFactory(const SimulateServices& services, const SimulateOptions& options)
    : SimulateBuilderBuilding(services, Named(services, options).value_or(services.Helper.GetFactoryBuilding())) {}

SimulateBuilderObstacle::SimulateBuilderObstacle(const SimulateServices& services, const SimulateOptions& options)
    : SimulateBuilderBuilding(services, Named(services, options).value_or(services.Helper.GetObstacleBuilding())) {}

Task<> SimulateBuilderBuilding::Start(Ref<ISimulatedBattle>, CancellationToken) {
    // Set in Start, before the first Show, so that each building is already added in the builder
    // state.
    _services.State.AppState = AppState::Builder;
    co_return;
}

bool SimulateBuilderBuilding::HasSecondForm(int32_t classId) const {
    static constexpr std::array _buildingClassesWorking{70100, 50100, 46200, 46300, 46400, 75100};
    return std::ranges::find(_buildingClassesWorking, classId) != _buildingClassesWorking.end();
}

Task<> SimulateBuilderBuilding::ReceiveDamageBuilding(Ref<ISimulatedBattle>, Ref<ISimulatedEntity> building,
                                                      CancellationToken token) {
    // Nothing is damaged at home: the building just stands for five seconds and is cleared.
    co_await Pause(5, token);
    building->Clear();
    co_await Pause(1, token);
}

// Ships

SimulateShipBuilding::SimulateShipBuilding(const SimulateServices& services, const SimulateOptionsForShip& options)
    : SimulateBase(services) {
    const SimulateBattleHelper& helper = services.Helper;
    // A single code is always taken as a ship; ShipType and CardClassCode are not looked at.
    if (options.Type == EType::One) {
        _building = {options.Code};
        return;
    }
    const bool withCards = options.ShipType != EShipType::Ship;
    if (options.ShipType != EShipType::Card) _building = helper.GetShipBuilding();
    if (options.Type == EType::All) {
        _filename = "prewarm_ship_building.json";
        // Card leaves _building empty and Ship leaves _cardsHeroes empty, while ShipWithCard fills
        // both. For a class, the cards depend on CardClassCode, and without a positive number
        // there are none.
        if (withCards) _cardsHeroes = helper.GetCardShipBuilding();
    } else if (const int32_t cardClass = Strings::ParseInt(options.CardClassCode).value_or(0);
               cardClass > 0 && withCards) {
        _cardsHeroes = helper.GetCardShipBuildingByCardClass(cardClass);
    }
}

Task<bool> SimulateShipBuilding::Show(Ref<ISimulatedBattle> battle, int32_t index, CancellationToken token) {
    const size_t place = static_cast<size_t>(index);
    Ref<Dictionary> ship;
    if (place < _building.size()) {
        const std::string& code = _building[place];
        Begin(code, ClassOfItem(code), index);
        ship = ShipRecord(code);
    } else {
        // One index runs over both lists, ships first: with 3 ships and 5 cards, index 4 is the
        // card at place 1.
        const CardHero& card = _cardsHeroes[place - _building.size()];
        Begin("skin_" + std::to_string(card.Code), std::to_string(card.ClassId), index);
        ship = ShipRecord(card.HeroCode, card.ClassId, card.Code);
    }
    if (!battle->AddShip(ship)) {
        WarnOfUnknown();
        co_return true;
    }
    co_await Pause(5, token);
    // The ship must be gone before the next index adds another.
    battle->RemoveShip();
    co_return true;
}

} // namespace orvanta
