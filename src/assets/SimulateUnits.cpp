#include "assets/SimulateUnits.h"

#include "assets/PrewarmAssetCollector.h"
#include "engine/base/Frame.h"
#include "engine/base/Strings.h"

namespace orvanta {

using Units = SimulateOptions::Units;
using Amount = SimulateOptions::Amount;

SimulateUnits::SimulateUnits(const SimulateServices& services, const SimulateOptions& options)
    : SimulateBase(services, options) {
    switch (options.Type) {
    case Amount::One:
        ListOne();
        break;
    case Amount::Class:
        ListClass();
        break;
    case Amount::All:
        ListAll();
        break;
    }
}

void SimulateUnits::ListOne() {
    const std::optional<int32_t> code = Strings::ParseInt(_options.Code);
    if (code && (_options.UnitType == Units::Unit || _options.UnitType == Units::Hero)) _units = {*code};
}

void SimulateUnits::ListClass() {
    const SimulateBattleHelper& helper = _services.Helper;
    const int32_t classCode = Strings::ParseInt(_options.Code).value_or(0);
    const int32_t cardClass = Strings::ParseInt(_options.CardClassCode).value_or(0);
    const Units type = _options.UnitType;
    const bool withCards = type == Units::CardHero || type == Units::CardHeroWithHero;
    if (classCode > 0) {
        if (type == Units::Unit) _units = helper.GetUnitsByClass(classCode);
        if (type == Units::Hero || type == Units::CardHeroWithHero) _units = helper.GetHeroesByClass(classCode);
        if (withCards) _cards = helper.GetCardsHeroesByClass(classCode);
    } else if (withCards && cardClass > 0) {
        _cards = helper.GetCardsHeroesByCardClass(cardClass);
    }
}

void SimulateUnits::ListAll() {
    const SimulateBattleHelper& helper = _services.Helper;
    switch (_options.UnitType) {
    case Units::Unit:
        _units = helper.GetAllUnits();
        break;
    case Units::Perk:
        _units = helper.GetPerkUnits();
        break;
    case Units::Hero:
        _units = helper.GetAllHeroes();
        break;
    case Units::CardHero:
        _cards = helper.GetAllCardsHeroes();
        break;
    case Units::CardHeroWithHero:
        _units = helper.GetAllHeroes();
        _cards = helper.GetAllCardsHeroes();
        break;
    }
    static constexpr std::array names{"prewarm_units.json", "prewarm_heroes.json", "prewarm_cards_heroes.json",
                                      "prewarm_heroes_and_cards_heroes.json", "prewarm_units.json"};
    _filename = names[static_cast<size_t>(_options.UnitType)];
}

Task<> SimulateUnits::Prepare(ISimulatedBattle& battle, CancellationToken token) {
    battle.KeepBaseAlive();
    battle.AddShip(ShipRecord(ShipCode));
    co_await Pause(3, token);
}

Task<bool> SimulateUnits::Show(ISimulatedBattle& battle, int32_t index, CancellationToken token) {
    SimulatedUnit wanted{.Cell = {5, 5}, .DelayMs = 1000};
    const size_t place = static_cast<size_t>(index);
    const bool isCard = place >= _units.size();
    std::string entity;
    if (isCard) {
        const CardHero& card = _cards[place - _units.size()];
        entity = "skin_" + std::to_string(card.Code);
        wanted.Code = card.HeroCode;
        wanted.SkinClass = card.ClassId;
        wanted.SkinCode = card.Code;
        Begin(entity, std::to_string(card.ClassId), index);
    } else {
        wanted.Code = _units[place];
        entity = std::to_string(wanted.Code);
        Begin(entity, "", index);
    }
    const Ref<ISimulatedEntity> unit = battle.AddUnit(wanted);
    if (!unit) {
        WarnOfUnknown(entity);
        co_return true;
    }
    if (!isCard) _services.Collector.SetPrewarmEntityClass(std::to_string(unit->ClassId()));
    co_await unit->Deployed(token);
    co_await Fell(unit, entity, token);
    co_await Pause(PauseAfter(unit->Kind()), token);
    if (battle.KillAllUnits()) co_await Pause(5, token); // what it had called to its side
    co_return true;
}

Task<> SimulateUnits::Fell(Ref<ISimulatedEntity> unit, std::string entity, CancellationToken token) {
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
    if (isBullet) _services.Collector.RemoveEntityPrewarmData(entity); // it flies with the unit that shoots it
}

float SimulateUnits::PauseAfter(SimulatedKind kind) const {
    if (!_options.PrewarmMode && _options.DelayBetween > 0) return _options.DelayBetween;
    return kind == SimulatedKind::Perk ? 30 : 10;
}

} // namespace orvanta
