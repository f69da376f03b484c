/*
 * Brings units into the battle, whether the player taps them in or they join from elsewhere. A tap
 * is sorted by kind, and the chosen unit is put into a waiting state together with a check. When
 * its time comes, the check tests the battle, the limit and the cell again, and only then is the
 * unit counted as deployed. UnitsAtStart holds the limit for each code and DeployedUnits what was
 * used of it. The first deploy that is accepted also begins the battle.
 */
#include "views/battle/BattleMapView.h"

#include "battle/ai/AI.h"
#include "battle/ai/BattleStates.h"
#include "battle/combat/UnitParams.h"
#include "battle/defences/Devastator.h"
#include "battle/heroes/Hero.h"
#include "battle/perks/FocusPerk.h"
#include "battle/results/BattleLogBuilder.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/ui/Canvas.h"
#include "features/deploy/ZergDeployHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/ObjectsPool.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/Badge.h"
#include "sync/records/SquadInfo.h"
#include "ui/squad/UIBadgeWidget.h"
#include "views/battle/BattleViewHelperBase.h"
#include "views/map/MapLists.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/perks/PerkTapUsageAnimation.h"

namespace orvanta {

namespace {

constexpr int32_t SquadClass = GlobalConstants::ObjectsClassIds::Squad;
// Keeps the effect and its badge visible long enough even for a small squad.
constexpr float ShortestSquadEffect = 4; // seconds

// The first unit of that code that is neither on the map nor on its way there.
Unit* NextToDeploy(const MapObjectList& units) {
    // Units on their way are passed over too, so two quick taps schedule two different units
    // instead of the same one twice.
    return AsUnit(FirstOf(units, [](const MapObject& obj) {
        const Unit* unit = AsUnit(&obj);
        return !(unit && unit->IsDeployed()) && !obj.ObjStateIs<DeployWaitingState>();
    }));
}

} // namespace

// The player's tap

bool BattleMapView::DeployUnit(int32_t unitClass, Int2 position, bool /*ignoreOnlineLimit*/, int32_t zergCell) {
    // From the moment a retreat is called no more taps are taken, though the battle itself may run
    // on until the last unit has left.
    if (_battleEnded || _retreatingCalled || !IsLiveBattle()) return false;
    // Read once, so the whole request, a squad's staggered landings included, counts from the same
    // moment.
    const int64_t time = _syncQueue->ServerTime();
    const int32_t code = _libModel->GetCodeFromUpgradesSectionByClass(unitClass, /*ourWorld=*/true);
    Hero* hero = nullptr;
    const auto request = [&]() -> bool {
        switch (GetDeployUnitType(code, unitClass, zergCell, hero)) {
        case DeployUnitType::Unit:
            return DeployCommonUnit(code, position, time) != nullptr;
        case DeployUnitType::Hero:
            return DeployHero(code, position, time) != nullptr;
        case DeployUnitType::Perk:
            return DeployPerk(code, position, time) != nullptr;
        case DeployUnitType::HeroPerk:
            return DeployHeroPerk(hero->PerkCode(), hero, position, time) != nullptr;
        case DeployUnitType::Zerg:
            return DeployZerg(code, zergCell, position, time) != nullptr;
        case DeployUnitType::Squad:
            return DeploySquadUnits(position, time);
        default:
            return false;
        }
    };
    // A refused tap must not start the battle, so the countdown simply goes on.
    if (!request()) return false;
    if (!_battleBegan) BeginBattle();
    return true;
}

DeployUnitType BattleMapView::GetDeployUnitType(int32_t unitCode, int32_t unitClass, int32_t zergCell,
                                                Hero*& hero) const {
    using GlobalConstants::HeroesClassIds;
    hero = nullptr;
    // A zerg cell decides before the class is looked at, and -1 says that the tap didn't come from
    // one.
    if (zergCell != -1) return DeployUnitType::Zerg;
    if (unitClass == SquadClass) return DeployUnitType::Squad;
    // A class that is neither zerg, squad nor hero is told apart by its code: a listed perk or an
    // ordinary unit.
    if (std::ranges::count(HeroesClassIds::IdsList, unitClass) == 0)
        return IsListedPerk(unitCode) ? DeployUnitType::Perk : DeployUnitType::Unit;
    hero = FindAttackerHero(unitClass);
    if (!hero) return DeployUnitType::None;
    // The same button serves twice: the first tap sends the hero, and once he is on the map the
    // next one uses his perk.
    return hero->IsDeployed() ? DeployUnitType::HeroPerk : DeployUnitType::Hero;
}

// What all kinds of deploys share

void BattleMapView::Schedule(Unit& unit, DeployCheck check, int64_t deployTime, const Int2& position) {
    // The check is attached before the state is entered, so it is in place whenever the state asks
    // for it.
    unit.OnCheckDeploy = {this, check};
    unit.SetState(New<DeployWaitingState>(unit, deployTime, position));
}

bool BattleMapView::MayDeployMore(int32_t unitCode) {
    // Just booked deploys count. With 5 at the start and 4 booked, several waiting units may pass
    // here, which is why the checks ask again on landing. A code missing from UnitsAtStart has a
    // limit of zero.
    return DeployedUnits[unitCode] < UnitsAtStart.Get(unitCode, 0);
}

// Three counts with different lives: one per code against the limit, one of units now on the map,
// and one of deploys in total, which AttackerIsSpent compares with the units available. A death
// lowers only the second.
void BattleMapView::BookDeploy(int32_t unitCode) {
    AddDeployedUnit(unitCode);
    SetCurrentDeployedUnits(_currentDeployedUnits + 1);
    ++_deployedUnitsCounter;
}

void BattleMapView::SetCurrentDeployedUnits(int32_t count) {
    _currentDeployedUnits = count;
    OnCurrentDeployedUnitsChanged();
}

void BattleMapView::SetTargetTables(Unit& unit) {
    if (orvanta::AI* ai = orvanta::AI::Instance()) ai->SetTargetForOneUnit(&unit);
}

// Units of the army, and heroes

Ref<Unit> BattleMapView::DeployCommonUnit(int32_t unitCode, Int2 position, int64_t deployTime) {
    // These tests turn down a hopeless tap early. They reserve nothing, as the unit is booked when
    // CheckDeployUnit accepts it.
    const MapObjectList* units = UnitsGeneral.Find(unitCode);
    if (!units || units->empty() || !UnitsAtStart.Contains(unitCode) || !MayDeployMore(unitCode)) return nullptr;
    Ref<Unit> unit = NextToDeploy(*units);
    if (!unit) return nullptr;
    Schedule(*unit, &BattleMapView::CheckDeployUnit, deployTime, position);
    ViewHelper->PushCurrentWaypoint();
    return unit;
}

Ref<Unit> BattleMapView::DeployHero(int32_t unitCode, Int2 position, int64_t deployTime) {
    if (!UnitsAtStart.Contains(unitCode)) return nullptr;
    Ref<Unit> hero = As<Hero>(FirstOf(AttackerHeroes, [&](const MapObject& one) { return one.Code() == unitCode; }));
    // A hero who is already on the map is not sent again. His next tap is meant for his perk.
    if (!hero || hero->IsDeployed() || !MayDeployMore(unitCode)) return nullptr;
    Schedule(*hero, &BattleMapView::CheckDeployUnit, deployTime, position);
    ViewHelper->PushCurrentWaypoint();
    return hero;
}

bool BattleMapView::CheckDeployUnit(Unit& unit, int64_t /*deployTime*/) {
    // A check is good for one use. Whoever wants another try has to attach it again.
    unit.OnCheckDeploy = {};
    // Between the tap and this moment the battle may have ended, or another waiting unit of the
    // same code may have taken the last place.
    if (!BattleIsRunning() || !MayDeployMore(unit.Code())) return false;
    Int2 position = unit.Position();
    // On a blocked cell nothing has been booked, and back in WaitingState the unit is found again
    // by NextToDeploy.
    if (!CheckPositionDeployAvailability(position, /*resetMesh=*/false)) {
        // The player may try again.
        unit.SetState(New<WaitingState>(unit));
        return false;
    }
    unit.SetPosition(position);
    BookDeploy(unit.Code());
    return true;
}

// Zergs are not part of the army: each deploy makes one, and pays with larvae.

Ref<Unit> BattleMapView::DeployZerg(int32_t unitCode, int32_t zergCell, Int2 position, int64_t deployTime) {
    if (!ZergDeployHelper->CanDeploy(zergCell)) return nullptr;
    // The zerg exists from here on, but ProcessCreateUnit, which finishes it, waits until the
    // landing is accepted.
    Ref<Unit> zerg = CreateUnitLogic({.UnitCode = unitCode, .ZergCellId = zergCell, .SetState = true});
    if (!zerg) return nullptr;
    SetTargetTables(*zerg);
    // The limit grows by one for the new zerg, or MayDeployMore would refuse it. With 2 zergs of
    // this code it becomes 3, and CheckDeployZerg takes it back to 2 if the landing fails.
    ++UnitsAtStart[unitCode];
    Schedule(*zerg, &BattleMapView::CheckDeployZerg, deployTime, position);
    ViewHelper->PushCurrentWaypoint();
    return zerg;
}

bool BattleMapView::CheckDeployZerg(Unit& unit, int64_t /*deployTime*/) {
    unit.OnCheckDeploy = {};
    if (!BattleIsRunning() || !MayDeployMore(unit.Code())) return false;
    Int2 position = unit.Position();
    // The cell is asked again, because another deploy may have used up the larvae since the tap.
    if (!CheckPositionDeployAvailability(position, /*resetMesh=*/false) ||
        !ZergDeployHelper->CanDeploy(unit.ZergCellId)) {
        --UnitsAtStart[unit.Code()];
        return false;
    }
    unit.SetPosition(position);
    // Payment comes after the last test, so a refused landing costs nothing.
    ZergDeployHelper->DeployZerg(unit.ZergCellId);
    ProcessCreateUnit(unit);
    BookDeploy(unit.Code());
    return true;
}

// The squad's units come down on one cell, one after the other.

bool BattleMapView::DeploySquadUnits(Int2 position, int64_t deployTime) {
    // The cell is tested once for the whole squad before anything is scheduled, so a bad tap
    // leaves SquadDeployed untouched and the squad can still be sent.
    if (!CanDeploySquad() || !CheckPositionDeployAvailability(position, /*resetMesh=*/_battleBegan)) return false;
    SquadDeployed = true;
    // Runs on from one code to the next. With an interval of 200 and groups of 3 and 2, the units
    // land at 0, 200, 400, 600 and 800, and the final 1000 becomes the period of the effect.
    int32_t offset = 0;
    for (const auto& [code, units] : SquadUnits) {
        // Counts units without naming them. DeploySquadUnit picks the next one that isn't waiting
        // yet, so each turn gets a different unit.
        for (size_t left = units.size(); left > 0; --left, offset += SquadDeployInterval)
            DeploySquadUnit(code, position, deployTime + offset);
    }
    // Without squad data the badge stays null, and CreateBadge puts the default one in its place.
    const Ref<SquadBasicInfo>& squad = _libModel->m_ourSquadBasicInfo;
    // When the squad is the first deploy, the battle begins with it.
    InstantiateSquadDeployEffect(_battleBegan ? deployTime - _battleStartedTime : 0, squad ? squad->badge : nullptr,
                                 offset, position);
    ViewHelper->PushCurrentWaypoint();
    return true;
}

Ref<Unit> BattleMapView::DeploySquadUnit(int32_t unitCode, Int2 position, int64_t deployTime) {
    const auto units = SquadUnits.find(unitCode);
    Ref<Unit> unit = units != SquadUnits.end() ? NextToDeploy(units->second) : nullptr;
    if (unit) Schedule(*unit, &BattleMapView::SquadUnitDeployCheck, deployTime, position);
    return unit;
}

bool BattleMapView::SquadUnitDeployCheck(Unit& unit, int64_t deployTime) {
    unit.OnCheckDeploy = {};
    if (!BattleIsRunning() || !MayDeployMore(unit.Code())) return false;
    Int2 position = unit.Position();
    // Unlike a tapped unit, one that finds its cell blocked tries again by itself, since the squad
    // is sent with a single tap. Blocked at 10000 with an interval of 200, it comes back at 10200,
    // and an interval of zero still gives one millisecond.
    const bool isFree = CheckPositionDeployAvailability(position, /*resetMesh=*/true);
    unit.SetPosition(position);
    if (isFree)
        BookDeploy(unit.Code());
    else // time must pass before it tries again, or the fight would stand still
        Schedule(unit, &BattleMapView::SquadUnitDeployCheck, deployTime + std::max(1, SquadDeployInterval), position);
    return isFree;
}

// Just notes the arrival. PerformDeploySquad carries it out later, as the battle may not have
// begun yet. For the same reason the time is counted from the start of the battle.
void BattleMapView::InstantiateSquadDeployEffect(int64_t at, Ref<Badge> badge, int32_t period, Int2 position) {
    _needDeploySquad = true;
    _squadDeployData = {at, std::move(badge), position, period};
}

void BattleMapView::FixSquadDeployDataPosition() {
    // Once the arrival has been carried out, its position is in the log and must stay as it is.
    if (!_needDeploySquad) return;
    _squadDeployData.Position = GetFixedPos(_squadDeployData.Position.x, _squadDeployData.Position.y);
}

void BattleMapView::PerformDeploySquad() {
    const SquadDeployData& arrival = _squadDeployData;
    const int64_t time = _battleStartedTime + arrival.At;
    // The arrival has to lie in the past, and until the battle has begun _battleStartedTime gives
    // no valid base for it.
    if (!_battleBegan || !_needDeploySquad || time >= _syncQueue->ServerTime()) return;
    // Cleared before the work, so the arrival is logged and shown once, however often this is
    // called.
    _needDeploySquad = false;
    BattleLogBuilder::Instance().AddEntrySquadDeploy(AttackerSquadCode, /*unitNumber=*/-1, time, UnitLogAction::Sq,
                                                     arrival.Position, arrival.Badge, arrival.Period);
    // The period is divided as a whole number: 5900 milliseconds give 5 seconds, and 1000 give 1,
    // which is raised to the shortest length of 4.
    effectTimeLenght = std::max(ShortestSquadEffect, static_cast<float>(arrival.Period / 1000));
    ObjectsPool::instance().request_effect_instantiation({.code = Format("{0}.deploy", SquadClass),
                                                          .asset_version = "1",
                                                          .position = arrival.Position.ToVector3_XZ(),
                                                          .soundName = Format("{0}.placed", SquadClass),
                                                          .time_to_live_external = effectTimeLenght,
                                                          .cb = {this, &BattleMapView::CreateBadge}});
}

// Called back when the effect has been made. If the effect is missing, or has no active marker, or
// no prefab is set, the squad simply lands without a badge.
void BattleMapView::CreateBadge(Handle<SceneObject> effect) {
    auto* marker = effect ? effect->GetComponentBelow<PerkTapUsageAnimation>(Search::ActiveOnly) : nullptr;
    if (!marker || !badgePrefab) return;
    UIBadgeWidget& widget = *SceneObject::Instantiate(*badgePrefab);
    Canvas& canvas = widget.GetSceneObject().GetOrAddComponent<Canvas>();
    // The badge is drawn in the world and not on the screen, so its canvas needs the camera that
    // it is seen through.
    canvas.SetSpace(CanvasSpace::World);
    canvas.SetWorldCamera(_gameCamera->BubblesCamera());
    if (!_squadDeployData.Badge) _squadDeployData.Badge = Badge::GetDefaultBage();
    widget.InitWithBadge(_squadDeployData.Badge);
    widget.SetScale(ConfigConstants::badge_dbl_deploy_perk_scale, ConfigConstants::badge_single_deploy_perk_scale);
    // The badge gets the same lifetime as the effect that it belongs to.
    marker->SetupBadgeWidget(widget, effectTimeLenght);
}

// Making units

Ref<Unit> BattleMapView::CreateUnitLogic(const UnitParams& params) {
    Ref<Unit> unit = MapView::CreateUnitLogic(params);
    if (!unit || unit->GetObjectType() != MapObjectType::Perk) return unit;
    // A perk takes on the ship's skin only if the ship wears one, so both the class and the code
    // must be set.
    if (!AttackerShip || AttackerShip->SkinClass <= 0 || AttackerShip->SkinCode <= 0) return unit;
    const Dictionary* skin = _configQueryHelpers->GetConfigCardByCode(AttackerShip->SkinCode);
    // A card without this field gives 0, so a perk with an ordinary class id keeps its own look.
    // The skin is set without raising the change event, as the unit is still being made.
    if (skin && DictionaryUtils::GetIntOrDefault(skin, "perk_class_id", 0) == unit->ClassId())
        unit->SetSkinCode(AttackerShip->SkinClass, AttackerShip->SkinCode, /*raiseSkinChanged=*/false);
    return unit;
}

void BattleMapView::ProcessCreateUnit(Unit& unit) {
    MapView::ProcessCreateUnit(unit);
    // The qualified call asks Unit's own version, even where a derived class overrides it.
    if (unit.Unit::IsDefender()) unit.Attacked.Add(this, &BattleMapView::DefenderAttackedHandler);
    if (unit.IsZerg()) {
        // A zerg that exists has used its cell, so HasAvailableRuzoz must no longer count it as a
        // reserve.
        const auto cell = std::ranges::find(_availableDeployRuzoz, unit.ZergCellId, &ZergData::CellId);
        if (cell != _availableDeployRuzoz.end()) _availableDeployRuzoz.erase(cell);
    }
    // Taken back in UnitDestroyedHandler or ClearUnit, whichever comes for the unit.
    unit.ControlPerkUsed.Add(this, &BattleMapView::ControlPerkUsedHandler);
}

Ref<Unit> BattleMapView::AddUnitToBattle(const JoiningUnit& joining) {
    // A joining unit can't be refused like a tap, so a blocked cell is replaced by the default
    // one.
    const Int2 position = IsPositionWalkable(joining.pos) ? joining.pos : joining.defaultPos;
    Ref<Unit> unit = AddUnit({.UnitCode = joining.unitCode,
                              .Hero = joining.isHero,
                              .HeroPerk = joining.heroPerk,
                              .ZergCellId = joining.zergCellId,
                              .SetState = joining.setState,
                              .SquadArmy = joining.squadArmy,
                              .DefendersArmy = joining.defenderUnit,
                              .SkinClass = joining.skinClass,
                              .SkinCode = joining.skinCode,
                              .HeroId = joining.heroId,
                              .SummonedUnit = joining.summonedUnit});
    if (!unit) return nullptr;
    SetTargetTables(*unit);
    // These four rise together. If 10 of 10 were deployed, one more makes it 11 of 11, and
    // AttackerIsSpent still sees the whole army as sent. Defenders aren't part of that army, and
    // focus perks aren't taken off _aliveUnits when they die, so neither is added here.
    if (!joining.defenderUnit && !As<FocusPerk>(unit.get())) {
        ++UnitsAtStart[joining.unitCode];
        ++_aliveUnits;
        ++_deployedUnitsCounter;
        ++_totalAvailableUnitsAtStart;
    }
    AddUnitAndSetup(unit.get());
    // Keeps the unit out of _currentDeployedUnits when it dies or retreats.
    unit->DeployIgnore = joining.deployIgnore;
    if (joining.vectorDeployPosition) unit->VectorDeployPosition = joining.vectorDeployPosition;
    // Entered directly and not through Schedule, so no check of the limit or the cell is attached
    // here.
    if (joining.setState) unit->SetState(New<DeployWaitingState>(*unit, joining.deployTime, position));
    return unit;
}

// A devastator stays hidden until the attacker has sent enough of his army.

void BattleMapView::UnitDeployedNotIgnore(MapObject& unit) {
    MapView::UnitDeployedNotIgnore(unit);
    // The space is added before the towers are asked, so the unit that reaches the threshold wakes
    // them itself.
    _deployedHousingSpace += unit.GetBuffedProperty("HousingSpace");
    CheckDevastators(unit.LastActionAt);
}

void BattleMapView::CheckDevastators(int64_t time) {
    for (const Ref<Devastator>& tower : _devastators) {
        // For a tower that needs 40, units of 15, 15 and 12 make 42 and wake it with the third.
        // Towers already awake are skipped, since this runs again with further deploys.
        if (!tower->IsDestroyed() && !tower->Activated() && _deployedHousingSpace >= tower->ActivateHousingSpace())
            tower->ActivateTower(time);
    }
}

// Those that are on the map

bool BattleMapView::HasDeployedAliveUnits() {
    // The collecting methods append to the list, so the answer of the last call has to go first.
    _deployedAliveUnits.clear();
    CollectDeployedUnits(_deployedAliveUnits, /*setWaitingState=*/false);
    return !_deployedAliveUnits.empty();
}

// The army, the squad and the heroes are kept in separate tables, and together they are what can
// be sent home.
void BattleMapView::CollectDeployedUnits(ListOf<Unit>& list, bool setWaitingState) {
    FillListOfDeployedUnits(UnitsGeneral, list, setWaitingState);
    FillListOfDeployedUnits(SquadUnitsGeneral, list, setWaitingState);
    FillListOfDeployedUnitsLIST(AttackerHeroes, list, setWaitingState);
}

void BattleMapView::FillListOfDeployedUnits(const UnitTable& units, ListOf<Unit>& list, bool setWaitingState) {
    for (const auto& [code, group] : units) FillListOfDeployedUnitsLIST(group, list, setWaitingState);
}

// With `setWaitingState`, the deploys that are still to come are called off.
void BattleMapView::FillListOfDeployedUnitsLIST(const MapObjectList& units, ListOf<Unit>& list, bool setWaitingState) {
    for (const Ref<MapObject>& obj : units) {
        Unit* unit = AsUnit(obj.get());
        // Perks also stand in these tables, but they neither retreat nor count as units on the
        // map.
        if (!unit || unit->GetObjectType() != MapObjectType::Unit) continue;
        if (unit->IsDeployed())
            list.emplace_back(unit);
        else if (setWaitingState && unit->ObjStateIs<DeployWaitingState>())
            unit->SetState(New<WaitingState>(*unit));
    }
}

} // namespace orvanta
