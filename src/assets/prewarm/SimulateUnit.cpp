/*
 * Shows units and heroes one at a time in a battle, so that the collector can note what each of
 * them loads. The constructor turns the options into two lists, plain units and heroes with cards,
 * which Show treats as one long row. Start prepares the base and the ship; after that each Show
 * adds one unit, hurts it, kills it and waits for its effects to play out.
 */
#include "assets/prewarm/SimulateUnit.h"

#include "assets/prewarm/AssetCollector.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

// In prewarm mode _pause is 0, which makes Show choose the wait by the kind of unit.
SimulateUnit::SimulateUnit(const SimulateServices& services, const SimulateOptionsForUnits& options)
    : SimulateBase(services)
    , _afterShip(options.AfterShip)
    , _afterPerk(options.AfterPerk)
    , _pause(options.PrewarmMode ? 0 : options.DelayBetween) {
    if (options.Type == EType::One) SetupOneUnit(options);
    if (options.Type == EType::Class) SetupOneClassUnit(options);
    if (options.Type == EType::All) SetupAllUnits(options.UnitType);
}

// Text that is no number, or a card or perk type, leaves both lists empty, so Count is 0 and there
// is nothing to show.
void SimulateUnit::SetupOneUnit(const SimulateOptionsForUnits& options) {
    const std::optional<int32_t> code = Strings::ParseInt(options.Code);
    if (code && (options.UnitType == EUnitType::Unit || options.UnitType == EUnitType::Hero)) _units = {*code};
}

// A class code wins over a card class, which is looked at just when the class code is missing,
// unreadable or not positive. In that second case CardHeroWithHero gets the cards without the bare
// heroes.
void SimulateUnit::SetupOneClassUnit(const SimulateOptionsForUnits& options) {
    const SimulateBattleHelper& helper = _services.Helper;
    const int32_t classCode = Strings::ParseInt(options.Code).value_or(0);
    const int32_t cardClass = Strings::ParseInt(options.CardClassCode).value_or(0);
    const EUnitType type = options.UnitType;
    const bool withCards = type == EUnitType::CardHero || type == EUnitType::CardHeroWithHero;
    if (classCode > 0) {
        if (type == EUnitType::Unit) _units = helper.GetUnitsByClass(classCode);
        if (type == EUnitType::Hero || type == EUnitType::CardHeroWithHero) _units = helper.GetHeroesByClass(classCode);
        if (withCards) _cardsHeroes = helper.GetCardsHeroesByClass(classCode);
    } else if (withCards && cardClass > 0) {
        _cardsHeroes = helper.GetCardsHeroesByCardClass(cardClass);
    }
}

void SimulateUnit::SetupAllUnits(EUnitType type) {
    const SimulateBattleHelper& helper = _services.Helper;
    if (type == EUnitType::Unit) _units = helper.GetAllUnits();
    if (type == EUnitType::Perk) _units = helper.GetPerkUnits();
    if (type == EUnitType::Hero || type == EUnitType::CardHeroWithHero) _units = helper.GetAllHeroes();
    if (type == EUnitType::CardHero || type == EUnitType::CardHeroWithHero) _cardsHeroes = helper.GetAllCardsHeroes();
    // Indexed by the value of EUnitType, so the order must match the enum and a new type needs a
    // name here. Perk, value 4, shares the file name of the units.
    static constexpr std::array names{"prewarm_units.json", "prewarm_heroes.json", "prewarm_cards_heroes.json",
                                      "prewarm_heroes_and_cards_heroes.json", "prewarm_units.json"};
    _filename = names[static_cast<size_t>(type)];
}

Task<> SimulateUnit::Start(Ref<ISimulatedBattle> battle, CancellationToken token) {
    battle->KeepBaseAlive();
    battle->AddShip(ShipRecord(ShipCode));
    co_await Pause(_afterShip, token);
}

Task<bool> SimulateUnit::Show(Ref<ISimulatedBattle> battle, int32_t index, CancellationToken token) {
    SimulatedUnit wanted{.Cell = {5, 5}, .DelayMs = 1000};
    const size_t place = static_cast<size_t>(index);
    // With 3 units and 2 cards, index 2 is the last unit and index 3 is the first card.
    const bool isCard = place >= _units.size();
    if (isCard) {
        const CardHero& card = _cardsHeroes[place - _units.size()];
        wanted.Code = card.HeroCode;
        wanted.SkinClass = card.ClassId;
        wanted.SkinCode = card.Code;
        Begin("skin_" + std::to_string(card.Code), std::to_string(card.ClassId), index);
    } else {
        wanted.Code = _units[place];
        // The class stays empty here because it is known once the unit exists; it is filled in
        // below.
        Begin(std::to_string(wanted.Code), "", index);
    }
    const Ref<ISimulatedEntity> unit = battle->AddUnit(wanted);
    if (!unit) {
        WarnOfUnknown();
        co_return true;
    }
    if (!isCard) _services.Collector.SetPrewarmEntityClass(std::to_string(unit->ClassId()));
    co_await unit->Deployed(token);
    co_await ReceiveDamage(unit, token);
    co_await Pause(_pause > 0 ? _pause : unit->Kind() == SimulatedKind::Perk ? _afterPerk : 10, token);
    // The unit may have called others to its side.
    if (battle->KillAllUnits()) co_await Pause(5, token);
    co_return true;
}

// A unit with 100 HP takes 1 after a second, stays at 99 for five more, then takes 99. The loop
// reads HP anew each frame, in case one blow is not enough.
Task<> SimulateUnit::ReceiveDamage(Ref<ISimulatedEntity> unit, CancellationToken token) {
    if (!unit->IsDestroyed()) {
        if (unit->HP() >= 1) {
            co_await Pause(1, token);
            unit->ReceiveDamage(1);
        }
        co_await Pause(5, token);
    }
    const bool isBullet = unit->Kind() == SimulatedKind::Bullet;
    while (!isBullet && !unit->IsDestroyed()) {
        unit->ReceiveDamage(unit->HP());
        co_await Frame::Next(token);
    }
    if (isBullet || unit->Kind() == SimulatedKind::Drone) unit->Clear();
    // A bullet flies with the unit that shoots it.
    if (isBullet) _services.Collector.RemoveEntityPrewarmData(CurrentEntity());
}

} // namespace orvanta
