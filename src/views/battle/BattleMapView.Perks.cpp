/*
 * Brings perks into the battle: those paid with energy, the focus perk, the perks and orders of
 * heroes, defence perks and the help of watchers. Most go in two steps. A Deploy method tests the
 * request, creates the unit's logic and passes it to Schedule with a deploy time and a check
 * method; the check tests again, since the battle may have changed, and only then pays and calls
 * ProcessCreateUnit. For counted perks the first step raises UnitsAtStart, and a check that
 * refuses for cooldown, energy or an unready hero lowers it again.
 */
#include "views/battle/BattleMapView.h"

#include "app/managers/StreamingManager.h"
#include "app/signals/LiveReplaySignals.h"
#include "battle/ai/AI.h"
#include "battle/ai/BattleStates.h"
#include "battle/combat/UnitParams.h"
#include "battle/heroes/Hero.h"
#include "battle/perks/ControlPerk.h"
#include "battle/perks/FocusPerk.h"
#include "battle/results/BattleLogBuilder.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "features/deploy/PerksDeployHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"
#include "tools/replay/StreamingTool.h"
#include "views/battle/BattleViewHelperBase.h"
#include "views/map/MapLists.h"

namespace orvanta {

namespace {

constexpr int32_t FocusPerkClass = 7960;

const ConfigLoader::Codes* CodesOfClass(std::string_view name) {
    return StaticDependenciesHolder::ConfigLoader->ClassToCode.Find(name);
}

// The map's second axis is the world's z, so the height of the hit plays no part.
Int2 CellOf(const Vector3& hit) {
    return Int2::CreateFromFloat(hit.x, hit.z, /*specialRound=*/true);
}

Int2 BuildableCellOf(const Vector3& hit) {
    Int2 cell = CellOf(hit);
    MapView::SetPositionWithinBuildableBorders(cell);
    return cell;
}

// Accepts null, so callers can pass the result of a search straight on.
bool CanBeAimedAt(const MapObject* target) {
    return target && !target->IgnoredInBattle() && !target->IsWall();
}

} // namespace

// The config holds codes as text, hence the conversion. If the class has no entry, no code counts
// as listed.
bool BattleMapView::IsListedPerk(int32_t unitCode) {
    const ConfigLoader::Codes* perks = CodesOfClass(ObjectClasses::Perks);
    return perks && std::ranges::count(*perks, std::to_string(unitCode)) > 0;
}

// Collects class ids, not unit codes, from three places: the ship's own list, the list of the item
// that the user's upgrades name, and the special perks. A null ship adds nothing.
std::vector<std::string> BattleMapView::GetPerks(const MapObject* attackerShip) const {
    std::vector<std::string> classes =
        DictionaryUtils::GetListOrEmpty(attackerShip ? attackerShip->Properties() : nullptr, "CanBuildClasses");
    const int32_t auroraCode = _libModel->GetFromOurWorldNoDry(WorldSections::User, "upgrades", "90300");
    std::ranges::move(
        DictionaryUtils::GetListOrEmpty(_configQueryHelpers->GetConfigItemByCode(auroraCode), "CanBuildClasses"),
        std::back_inserter(classes));
    const ConfigLoader::Codes* specials = CodesOfClass(ObjectClasses::SpecialPerks);
    for (const std::string& code : specials ? *specials : ConfigLoader::Codes()) {
        // A code that does not parse as a number, or that has no config, is passed over.
        const Dictionary* perk = Strings::ParseInt(code) ? _configQueryHelpers->GetConfigAllUnitsByCode(code) : nullptr;
        if (!perk) continue;
        std::string classId = std::to_string(DictionaryUtils::GetIntOrDefault(perk, "class_id", 0));
        // Several codes can share a class. If two special perks both have class 7000, the first
        // adds "7000" and the second finds it there.
        if (std::ranges::count(classes, classId) == 0) classes.push_back(std::move(classId));
    }
    return classes;
}

// Gives null when the created logic is not a T, so every caller has to test the result before
// using it.
template <class T> Ref<T> BattleMapView::CreatePerk(int32_t unitCode, bool heroPerk) {
    return As<T>(CreateUnitLogic({.UnitCode = unitCode, .HeroPerk = heroPerk, .SetState = true}));
}

// Perks that cost energy

bool BattleMapView::HasEnergyFor(int32_t perkClass) const {
    // Energy equal to the price is enough: with 5 energy a perk for 5 passes and one for 6 does
    // not.
    return _userInfo->energy >= PerksDeployHelper::get_energy_for_deploy_perk(perkClass);
}

// First step for a perk bought with energy. The energy is only compared here; CheckDeployPerk
// compares it again and takes the payment. Null means that nothing was scheduled.
Ref<Unit> BattleMapView::DeployPerk(int32_t unitCode, Int2 position, int64_t deployTime,
                                    std::optional<int32_t> targetObjectId) {
    const int32_t classId = _configQueryHelpers->UnitClassIdByCode(unitCode);
    if (classId == FocusPerkClass) {
        DeployFocusPerkResult unused{};
        // Without a target the id becomes -1, which makes DeployFocusPerk search under the
        // position. The reason for a refusal is dropped; this caller learns of it only as null.
        return DeployFocusPerk(unitCode, position, deployTime, targetObjectId.value_or(-1), unused);
    }
    const Ref<Perk> perk = HasEnergyFor(classId) ? CreatePerk<Perk>(unitCode, /*heroPerk=*/false) : nullptr;
    if (!perk) return nullptr;
    SetTargetTables(*perk);
    // Raised before scheduling, because CheckDeployPerk asks MayDeployMore and takes this one back
    // if cooldown or energy stops the perk.
    ++UnitsAtStart[unitCode];
    Schedule(*perk, &BattleMapView::CheckDeployPerk, deployTime, position);
    ViewHelper->PushCurrentWaypoint();
    return perk;
}

// Second step for both the energy perks and the focus perk. True means that the unit has entered
// the battle; after false it has neither been paid for nor created.
bool BattleMapView::CheckDeployPerk(Unit& unit, int64_t deployTime) {
    // Cleared before any return, so that the check cannot run twice for one unit and charge or
    // count it again.
    unit.OnCheckDeploy = {};
    auto* perk = As<Perk>(&unit);
    if (!BattleIsRunning() || !perk) return false;
    const int32_t code = perk->Code();
    // The focus perk costs nothing and is not counted.
    const bool isFree = As<FocusPerk>(perk);
    if (!isFree && !MayDeployMore(code)) return false;
    if (!Perk::PerkIsAvailable(code, deployTime) || (!isFree && !HasEnergyFor(perk->ClassId()))) {
        // Undoes the increment from DeployPerk. DeployFocusPerk makes none, so a free perk has
        // nothing to undo.
        if (!isFree) --UnitsAtStart[code];
        return false;
    }
    // Payment waits until each test has passed, so a refused perk costs nothing.
    if (!isFree) PerksDeployHelper::deploy_perk(perk->ClassId());
    ProcessCreateUnit(*perk);
    // Comes before the return for the free perk, which needs the handler too for its effect and
    // the cooldown notice.
    perk->PerkDeployed.Add(this, &BattleMapView::PerkDeployedHandler);
    if (isFree) return true;
    // Stays false until PerkDeployedHandler runs for this perk. DeployDefencePerk refuses while it
    // is false. The focus perk has returned above and so never closes it.
    _newPerkCanBeDeployed = false;
    if (ConfigConstants::highlight_perk_units_targets >= 1)
        perk->HighlightTargets(deployTime, perk->Position(), _allAttackerUnits, _allDefenderUnits);
    AddDeployedUnit(code);
    return true;
}

void BattleMapView::PerkDeployedHandler(MapObject& obj) {
    // Set ahead of the cast, so that the way is open again whatever kind of object reports.
    _newPerkCanBeDeployed = true;
    auto* perk = As<Perk>(&obj);
    if (!perk) return;
    // The handler takes itself off, so that one perk cannot be counted twice.
    perk->PerkDeployed.Remove(this, &BattleMapView::PerkDeployedHandler);
    // Only the counters depend on this condition. The effect and the cooldown notice below also
    // come for the focus perk and in a campaign defence.
    if (!As<FocusPerk>(perk) && !_libModel->CampaignDefence && !InReplayTutorial()) {
        if (IsLiveBattle()) ++_aliveUnits;
        if (IsReplay()) ++_deployedUnitsCounter;
    }
    if (!perk->SummonedUnit) InstantiateShipEffect(perk); // A replay hears of those that a trap has released, too.
    OnPerkCooldownChanged();
}

// The focus perk marks one target for all units.

MapObject* BattleMapView::ObjectUnderTap(const Int2& position) const {
    // The tool forgives a finger that lands beside the object.
    const Ref<ToolBase> tool = ActiveTool();
    return tool ? tool->FindObjectForPosition(position) : FindObjectForPosition(position);
}

// First step for the focus perk. The tests run in a fixed order and the first to fail gives the
// reason: during a cooldown the answer is CooldownIsActive even if the tap hit nothing.
// UnitsAtStart stays as it is, which matches the free branch in CheckDeployPerk.
Ref<Unit> BattleMapView::DeployFocusPerk(int32_t unitCode, Int2 position, int64_t deployTime, int32_t targetObjectId,
                                         DeployFocusPerkResult& deployResult) {
    using enum DeployFocusPerkResult;
    // The comma stores the reason in the caller's variable and then yields null, so one return
    // does both.
    const auto refuse = [&](DeployFocusPerkResult reason) { return deployResult = reason, nullptr; };
    if (!Perk::PerkIsAvailable(unitCode, deployTime)) return refuse(CooldownIsActive);
    // A given id goes before the position. Only -1 leads to a search under the tap.
    MapObject* target = targetObjectId == -1 ? ObjectUnderTap(position) : FindObjectById(targetObjectId);
    if (!CanBeAimedAt(target)) return refuse(NoObjectsAtPosition);
    const Ref<FocusPerk> perk = CreatePerk<FocusPerk>(unitCode, /*heroPerk=*/false);
    if (!perk) return refuse(Fail);
    SetTargetTables(*perk);
    perk->SetTarget(target);
    // Takes the target's own position, because the tap may have landed beside it: a tap at (10,
    // 12) that finds an object at (11, 12) schedules the perk for (11, 12).
    Schedule(*perk, &BattleMapView::CheckDeployPerk, deployTime, target->Position());
    deployResult = Success;
    return perk;
}

DeployFocusPerkResult BattleMapView::DeployFocusPerkByClass(const Vector3& hit, int32_t focusPerkClass) {
    if (_retreatingCalled) return DeployFocusPerkResult::Fail; // A replay ends with the retreat.
    const int32_t code = _libModel->GetCodeFromUpgradesSectionByClass(focusPerkClass, /*ourWorld=*/true);
    DeployFocusPerkResult result{};
    DeployFocusPerk(code, BuildableCellOf(hit), _syncQueue->ServerTime(), /*targetObjectId=*/-1, result);
    // A successful focus perk may open the battle. A refused one must not, or a tap on empty
    // ground would start it.
    if (result == DeployFocusPerkResult::Success && !_battleBegan) BeginBattle();
    return result;
}

// A hero has one perk of his own, and may be sent against a target some times.

Hero* BattleMapView::FindAttackerHero(int32_t heroClass) const {
    // Null when no attacking hero has this class. DeployHeroControlByClass passes that on, and the
    // player gets HeroIsBusy.
    return As<Hero>(FirstOf(AttackerHeroes, [&](const MapObject& hero) { return hero.ClassId() == heroClass; }));
}

// First step for a hero's own perk. A null hero leaves the config null, so the return below also
// guards each later use of the hero. An order to attack is told apart by the class name in the
// config and takes its own path.
Ref<Unit> BattleMapView::DeployHeroPerk(int32_t unitCode, Hero* hero, Int2 position, int64_t deployTime,
                                        std::optional<int32_t> targetObjectId) {
    const Dictionary* config = hero ? _configQueryHelpers->GetConfigHeroPerkByCode(unitCode) : nullptr;
    if (!config) return nullptr;
    if (DictionaryUtils::GetStringOrEmpty(config, "battle_class_name") == "ControlPerk") {
        DeployHeroControlResult unused{};
        return DeployHeroControlPerk(unitCode, hero, deployTime, targetObjectId.value_or(-1), unused);
    }
    if (hero->UsedPerk() || !Perk::PerkIsAvailable(unitCode, deployTime)) return nullptr;
    Ref<Unit> made = CreatePerk<Unit>(unitCode, /*heroPerk=*/true);
    if (const auto perk = As<HeroPerk>(made)) {
        perk->PerkHero = hero;
        SetTargetTables(*perk);
        // Adds the entry that CheckDeployHeroPerk expects to find.
        ++UnitsAtStart[unitCode];
        Schedule(*perk, &BattleMapView::CheckDeployHeroPerk, deployTime, position);
        ViewHelper->PushCurrentWaypoint();
    }
    return made;
}

// Second step for both a hero's perk and his order to attack. The hero may have fallen or become
// busy since the first step, so he is judged anew.
bool BattleMapView::CheckDeployHeroPerk(Unit& unit, int64_t deployTime) {
    unit.OnCheckDeploy = {};
    auto* perk = As<HeroPerk>(&unit);
    if (!BattleIsRunning() || !perk) return false;
    auto* hero = As<Hero>(perk->PerkHero.Get());
    const bool heroIsReady = hero && hero->IsDeployed() && !hero->HasQueuedExternalActions();
    // Goes before the counting, since an order never entered UnitsAtStart and must not lower it.
    if (auto* control = As<ControlPerk>(perk)) return heroIsReady && CheckDeployControl(*control, *hero, deployTime);

    const int32_t code = perk->Code();
    if (heroIsReady && !MayDeployMore(code)) {
        // An entry that exists means the ordinary case, that no more may go. A missing one means
        // that this perk did not come through DeployHeroPerk, which is worth an error in the log.
        if (UnitsAtStart.Contains(code)) return false;
        zoLog::Error(this, Format("CheckDeployHeroPerk => !UnitsAtStart.ContainsKey(perk.Code) => perk: {0}, classId: "
                                  "{1}, code: {2}, perkHero: {3}, perkHero.Code: {4}",
                                  LogTag(perk).Text(), perk->ClassId(), code, LogTag(hero).Text(), hero->Code()));
        return false;
    }
    if (!heroIsReady || hero->UsedPerk() || !Perk::PerkIsAvailable(code, deployTime)) {
        // Gives back the increment from DeployHeroPerk.
        --UnitsAtStart[code];
        return false;
    }
    ProcessCreateUnit(*perk);
    // Marked only now, after the last test, so a hero whose perk was refused can still use it.
    hero->HeroPerkUsed = true;
    AddDeployedUnit(code);
    ControlPerkUsed(hero->ClassId()); // Until now his card has offered the ability.
    return true;
}

bool BattleMapView::CheckDeployControl(ControlPerk& control, Hero& hero, int64_t deployTime) {
    // The id is made from the perk and the hero together, so the cooldown belongs to this pair and
    // not to the perk's code alone.
    const int32_t cooldownId = ControlPerk::GetHeroControlPerkCooldownId(control.Code(), hero.Code());
    if (!hero.CanPerformUserControl() || !Perk::PerkIsAvailable(cooldownId, deployTime)) return false;
    // An order for the target he already has is refused before IncrementControlUsed, so it does
    // not use up one of his orders.
    if (hero.ControlTarget == control.TargetForHero) return false;
    ProcessCreateUnit(control);
    hero.IncrementControlUsed();
    return true;
}

// First step for sending a hero against a target. It reports a reason for each refusal and counts
// nothing; the order is counted in CheckDeployControl, once it is carried out.
Ref<Unit> BattleMapView::DeployHeroControlPerk(int32_t unitCode, Hero* hero, int64_t deployTime, int32_t targetObjectId,
                                               DeployHeroControlResult& deployResult) {
    using enum DeployHeroControlResult;
    const auto refuse = [&](DeployHeroControlResult reason) { return deployResult = reason, nullptr; };
    // A live replay asks before the order's time. What the hero does by then, the check will see.
    const bool isDue = deployTime <= _syncQueue->ServerTime();
    // With the server time at 10000, an order for 10000 is due and one for 12500 is not. Only the
    // first can be refused here for the hero's queue or, further down, for his present target. A
    // missing hero is refused in both cases.
    if (!hero || (isDue && hero->HasQueuedExternalActions())) return refuse(HeroIsBusy);
    if (!hero->CanPerformUserControl()) return refuse(NoMoreControls);
    if (!Perk::PerkIsAvailable(ControlPerk::GetHeroControlPerkCooldownId(unitCode, hero->Code()), deployTime))
        return refuse(Fail);
    MapObject* target = FindObjectById(targetObjectId);
    if (!CanBeAimedAt(target)) return refuse(NoObjectsAtPosition);
    if (isDue && hero->ControlTarget == target) return refuse(HeroAlreadyAttackingThisTarget);
    const Ref<ControlPerk> perk = CreatePerk<ControlPerk>(unitCode, /*heroPerk=*/true);
    if (!perk) return refuse(Fail);
    perk->SetHeroAndTarget(target, hero);
    // The position is a filler: the perk already carries its hero and its target.
    Schedule(*perk, &BattleMapView::CheckDeployHeroPerk, deployTime, {0, 0});
    deployResult = Success;
    return perk;
}

DeployHeroControlResult BattleMapView::DeployHeroControlByClass(const Vector3& hit, int32_t heroClass) {
    if (_retreatingCalled) return DeployHeroControlResult::Fail;
    const MapObject* target = ObjectUnderTap(BuildableCellOf(hit));
    Hero* hero = FindAttackerHero(heroClass);
    DeployHeroControlResult result{};
    // Without a hero the code is 0, but DeployHeroControlPerk refuses a null hero before it looks
    // at the code. Without a target the id is -1.
    DeployHeroControlPerk(hero ? hero->GetBuffedProperty("control_perk_code") : 0, hero, _syncQueue->ServerTime(),
                          target ? target->ObjectId() : -1, result);
    return result;
}

void BattleMapView::ControlPerkUsedHandler(MapObject& hero) {
    ControlPerkUsed(hero.ClassId());
}

// In a campaign defence the player drops perks on the waves.

bool BattleMapView::DeployDefencePerk(int32_t perkCode, const Vector3& hit) {
    // The tap comes between two frames, and a replay must not let the perk go before what has already happened.
    const int64_t time = std::max(_syncQueue->ServerTime(), AI->LastPerformedActionTime + 1);
    const auto uses = DefenceCampaignPerks.find(perkCode);
    // The time is the later of two: with the server at 5000 and the last action at 5000 it becomes
    // 5001, while a last action at 4200 leaves it at 5000.
    if (!Perk::PerkIsAvailable(perkCode, time) || !_newPerkCanBeDeployed) return false;
    // The map holds the uses that are left. An absent perk and one with 0 left are refused alike.
    if (uses == DefenceCampaignPerks.end() || uses->second == 0) return false;
    Int2 position = CellOf(hit);
    // The position only has to lie within the borders.
    CheckPositionDeployAvailability(position, /*resetMesh=*/false);
    const auto perk = As<Perk>(AddUnit({.UnitCode = perkCode, .SetState = true}));
    if (!perk) return false;
    // Spent only once the unit exists. With 1 left, this perk goes and the next tap is refused
    // above.
    --uses->second;
    _newPerkCanBeDeployed = false;
    SetTargetTables(*perk);
    // The unit itself waits for its time in this state. No check follows, which is why the use has
    // been counted already.
    perk->SetState(New<DeployWaitingState>(*perk, time, position));
    perk->PerkDeployed.Add(this, &BattleMapView::PerkDeployedHandler);
    return true;
}

// Those who watch an invasion may each send one perk.

void BattleMapView::EmoticonReceived(const OnInstantReplayBattleMessageSignal& signal) {
    // Someone watching a stream accepts what belongs to that stream. The one whose battle is shown
    // accepts what a watcher has sent.
    const bool isForUs = _libModel->StreamingReplay
                             ? signal.Res.Ident.ToString() == StaticDependenciesHolder::StreamingManager->Ident()
                             : StreamingTool::IsFromWatcher(signal.Res);
    if (!isForUs) return;
    // Runs before the disconnect is looked at, so help in a message that also says goodbye is
    // still considered.
    OnInvasionCampaignPerkReceivedHandler(signal.Res);
    if (!signal.Res.Disconnect) return EmotionReceivedEvent(signal.Res);
    StreamingTool::RemoveSubscriber(signal.Res.FromUser.ToString());
    SubscriberLeftBattle();
}

// The message comes from another player, so nothing in it is taken on trust.
void BattleMapView::OnInvasionCampaignPerkReceivedHandler(const Halvex::InstantReplayBattleMessageData& data) {
    if (!data.Hit || !data.UnitCode || !BattleIsRunning() || PVP || _libModel->CampaignDefence) return;
    const int32_t code = data.UnitCode->AsPrimitive();
    if (!StreamingTool::IsFromWatcher(data) || !IsInvasionHelp(code)) return;
    // Has to be the last test, because it uses up the sender's help; a message refused earlier
    // costs him nothing.
    if (!StreamingTool::UseInvasionHelpFromPlayer(data.FromUser.ToString(), code)) return;
    Int2 cell(data.Hit->X, data.Hit->Y);
    SetPositionWithinDeployableBorders(cell);
    // Zero stands for no time of its own. PerformDeployInvasionPerks then puts in the time at
    // which it runs.
    AddInvasionPerk(code, cell, /*deployTime=*/0);
}

// Admits only listed perks that are neither the focus perk nor a hero's.
bool BattleMapView::IsInvasionHelp(int32_t code) const {
    const int32_t classId = _configQueryHelpers->UnitClassIdByCode(code);
    if (!IsListedPerk(code) || classId == FocusPerkClass || _configQueryHelpers->GetConfigHeroPerkByCode(code))
        return false;
    // Two codes of a class pass: the one that follows the class id, and the one in this user's
    // upgrades. For a class 7000 with 7004 in the upgrades, 7001 and 7004 pass and 7003 does not.
    return code == classId + 1 ||
           code == _libModel->GetFromOurWorldNoDry(WorldSections::User, "upgrades", IntKey(classId));
}

void BattleMapView::AddInvasionPerk(int32_t code, Int2 hit, int64_t deployTime) {
    _invasionPerks.push_back({code, hit, deployTime});
}

void BattleMapView::PerformDeployInvasionPerks(int64_t at) {
    // The list is emptied before the loop, so help that arrives during it waits for the next call
    // and cannot disturb the iteration.
    for (const InvasionPerkDeployData& help : std::exchange(_invasionPerks, {})) {
        // Help with time 0 and a call at 8000 goes at 8000; help with time 9000 keeps 9000.
        const int64_t time = help.DeployTime > 0 ? help.DeployTime : at;
        const Ref<Unit> unit = AddUnitToBattle({.unitCode = help.Code,
                                                .deployTime = time,
                                                .pos = help.Position,
                                                .defaultPos = help.Position,
                                                .summonedUnit = true,
                                                .deployIgnore = true});
        if (!unit) continue;
        // LogInvasionPerk takes the place of CheckDeployPerk, so this path tests and takes no
        // energy and does not touch UnitsAtStart.
        Schedule(*unit, &BattleMapView::LogInvasionPerk, time, help.Position);
        if (const auto perk = As<Perk>(unit)) perk->PerkDeployed.Set({this, &BattleMapView::InvasionPerkLanded});
    }
}

// The entry takes a unit's number. It is written when its time comes, so that a replay numbers all units alike.
bool BattleMapView::LogInvasionPerk(Unit& unit, int64_t deployTime) {
    // Cleared first, so that one perk cannot write two entries and shift the numbers of the units
    // after it.
    unit.OnCheckDeploy = {};
    BattleLogBuilder::Instance().AddEntryInvasionHelp(unit.Code(), deployTime, unit.Position());
    return true;
}

void BattleMapView::InvasionPerkLanded(MapObject& obj) {
    // Used without a null test, because PerformDeployInvasionPerks sets this handler only after
    // the same cast has succeeded.
    auto* perk = As<Perk>(&obj);
    perk->PerkDeployed.Clear();
    InstantiateShipEffect(perk);
}

} // namespace orvanta
