/*
 * Builds the commands that report a battle and reads their parameters back. The constructors turn
 * Params, the model and the shared BattleLogBuilder into command parameters; the deployment
 * methods condense the log into lists of dictionaries, one list for each unit code, next to
 * special keys for the retreat, the mission and the rubin. The log is read during construction, so
 * entries added later are not in the command. ExecuteImmediate runs the command while the model's
 * change events are off. PrepareSerializedParamsForBattleModifier goes the other way and turns
 * serialized parameters into typed numbers again.
 */
#include "sync/commands/BattleActions.h"

#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/DebugTool.h"
#include "engine/base/Enums.h"
#include "engine/base/text/DictionaryConverter.h"
#include "engine/base/text/Strings.h"
#include "model/world/CrystalType.h"
#include "model/world/LibModel.h"
#include "render/quality/DeviceFeatures.h"
#include "sync/records/Badge.h"
#include "sync/records/SquadWarMember.h"

namespace orvanta {

namespace {

// The three AsData overloads make the dictionaries that parameters need. Number keys become text
// through IntKey, as a Dictionary is keyed by text.
Ref<Dictionary> AsData(const OrderedMap<std::string, int32_t>& counts) {
    auto data = New<Dictionary>();
    for (const auto& [key, count] : counts) data->Set(key, count);
    return data;
}

Ref<Dictionary> AsData(const BattleActionBase::Counts& counts) {
    auto data = New<Dictionary>();
    for (const auto& [key, count] : counts) data->Set(IntKey(key), count);
    return data;
}

Ref<Dictionary> AsData(const OrderedMap<int64_t, Waypoint>& waypoints) {
    auto data = New<Dictionary>();
    for (const auto& [time, waypoint] : waypoints) data->Set(IntKey(time), waypoint.ToData());
    return data;
}

// A battle changes so much at once that the views are told by their caller, not by the model.
class QuietModel {
public:
    QuietModel() { Holder::LibModel->RaiseModelChangedEvent = false; }
    // Events are turned on again however the run ends, even by an exception. The earlier value is
    // not kept, so two of these must not be nested: the inner one would turn events on while the
    // outer still runs.
    ~QuietModel() { Holder::LibModel->RaiseModelChangedEvent = true; }
};

std::string_view UnitCode(std::string_view key) { // "201i0" is a unit of code 201
    // Without an 'i' find gives npos and the whole key is returned. The result points into the
    // text of key, which must live on.
    return key.substr(0, key.find('i'));
}

List& Group(Dictionary& record, std::string_view key) { // made when it is missing
    if (List* list = record[key].AsList()) return *list;
    const auto list = New<List>();
    record.Set(key, list);
    // The record holds its own reference to the list, so this stays valid after the local one is
    // gone. A value that was no list has been replaced.
    return *list;
}

Ref<Dictionary> Entry(CommandParameters values) {
    return New<Dictionary>(values);
}

bool IsComparedUnit(std::string_view key) {
    // One 'g' or 'p' anywhere in the key rules the unit out, so "201i0" passes and "201p0" does
    // not.
    return key.find_first_of("gp") == std::string_view::npos;
}

bool IsIgnored(const LogEntry& entry) {
    const auto* deploy = dynamic_cast<const LogEntryUnitMoveDeploy*>(&entry);
    return deploy && deploy->Ignore;
}

void AddDeployment(Dictionary& deployment, const LogEntryUnit& entry) {
    deployment.Set("at", static_cast<int32_t>(entry.TimeStamp));
    const auto* deploy = dynamic_cast<const LogEntryUnitMoveDeploy*>(&entry);
    // Entries of other types give a time but no place. Below, a flag or id that is not set leaves
    // its key out, so a reader must take a missing key as off or none.
    if (!deploy) return;
    deployment.Set("x", deploy->X);
    deployment.Set("y", deploy->Y);
    if (deploy->Squad) deployment.Set("squad", 1);
    if (deploy->Hero) deployment.Set("hero", 1);
    if (deploy->HeroId > 0) deployment.Set("hero_id", deploy->HeroId);
    if (deploy->TargetId > 0) deployment.Set("target_id", deploy->TargetId);
    if (deploy->Ignore) deployment.Set("ignore", 1);
    if (deploy->PerkUnitCode > 0) deployment.Set("perk_unit_code", deploy->PerkUnitCode);
    if (deploy->ZergCellId > 0) deployment.Set("zerg_cell_id", deploy->ZergCellId);
}

} // namespace

// Parameters

BattleActionBase::BattleActionBase(const Ref<Dictionary>& parameters)
    : Command(GlobalCode, AnyState, GlobalObjectId, 0, {}, UNITS_RETURNED_VERSION) {
    // Shares the caller's dictionary instead of copying it, so a change on either side shows on
    // both. PVP is not worked out from it here.
    Parameters = parameters;
}

// PVP comes from the mission code, 0 being no mission, and has to be set before AddOpponent and
// the battle log check use it. Optional counts that are null leave their key out, whereas
// damage_done and modules_received_damage are always there.
BattleActionBase::BattleActionBase(const Params& params)
    : Command(GlobalCode, AnyState, GlobalObjectId, 0, {}, UNITS_RETURNED_VERSION)
    , PVP(params.MissionCode == 0) {
    const LibModel& model = *Holder::LibModel;
    if (params.RestPoint > 0) AddParameter("rest_point", params.RestPoint);
    if (params.RubinCode != 0) {
        AddParameter("rubin_code", params.RubinCode);
        AddParameter("force_rubin", DebugTool::DebugRubin);
        AddParameter("rubin_code_", params.RubinCode);
        AddParameter("rubin_hash", params.RubinHash);
    }
    if (model.MatchmakingStatsBag) AddParameter("stats_bag", model.MatchmakingStatsBag);
    if (params.IntermediateRun) AddParameter("intermediate_run", true);
    if (params.LostDefenders) AddParameter("lost_defenders", AsData(*params.LostDefenders));
    if (params.AttackerHeroesDamage) AddParameter("attacker_heroes_damage", AsData(*params.AttackerHeroesDamage));
    if (params.DefenderHeroesDamage) AddParameter("defender_heroes_damage", AsData(*params.DefenderHeroesDamage));
    if (!Holder::LibModel->TutorialCompleted()) AddParameter(TUTORIAL_BATTLE_PARAM, true);
    // The pointer is null outside a squad war, without a squad or without member data, and then no
    // number is sent. Otherwise it is the number of this attack: after 1 earlier attack it is 2.
    if (const Ref<SquadWarMember> we =
            params.Squadwar && model.IsInSquad() ? model.GetOurSquadWarMemberData() : nullptr)
        AddParameter("sw_attack", we->attacks_count + 1);
    AddParameter("no_limit_collect", ConfigConstants::battle_collect_no_limit);
    AddParameter("damage_done", AsData(params.DamageDone));
    AddParameter("modules_received_damage", AsData(params.ModulesReceivedDamage));
    AddOpponent(params);
    AddDeployments(params);
    if (params.Revenge) {
        AddParameter("revenge_day", params.Revenge->replay_day);
        AddParameter("revenge_id", params.Revenge->replay_id);
    }
    AddParameter("loot_if_stars", 1);
    AddParameter("action_id", params.ActionID);
    AddParameter("battle_trophies", model.battle_trophies ? AsData(*model.battle_trophies) : Value());
    // The full log goes along only if all of this holds: no WebGL, the caller asked for it, no
    // mission, and a test server or a device that is set to send it.
    if (!PlatformHelper::IsWebGl && params.CheckBattleLog && PVP &&
        (Feature::TestServer() || DeviceFeatures::SendFullBattleLog)) {
        AddParameter("battle_log", BattleLogBuilder::Instance().ToString());
    }
    AddParameter("gpgs_increment", params.GpgsIncrement);
}

void BattleActionBase::AddOpponent(const Params& params) {
    AddParameter("opponent_uid", params.OpponentUid);
    AddParameter("opponent_world_id", params.OpponentWorldId);
    AddParameter("opponent_world_created_at", params.OpponentWorldCreatedAt);
    AddParameter("config_sha", {});
    AddParameter("opponent_is_bot", params.OpponentIsBot);
    AddParameter("battle_started_at", BattleLogBuilder::Instance().BattleStartedTime());
    AddParameter("battle_length", params.BattleLength);
    AddParameter("loot_fix", 2);
    AddParameter("pve_stars_fix", 1);
    AddParameter("fixed_collect", params.CollectAt);
    AddParameter("new_factories", 1);
    AddParameter("new_perks", 1);
    AddParameter("loot_version", ConfigConstants::loot_version);
    AddParameter("smooth_units_distribution", ConfigConstants::smooth_units_distribution);
    AddParameter("squadwar", params.Squadwar);
    AddParameter("one_star", params.OneStar);
    if (params.TowersWithLimitedShots) AddParameter("prismatics_shots", AsData(*params.TowersWithLimitedShots));
    // The mission and its asteroid are written only when PVP is false, so these two must stay at
    // the end.
    if (PVP) return;
    AddParameter("mission", params.MissionCode);
    AddParameter("asteroid_id", params.AsteroidId);
}

void BattleActionBase::AddDeployments(const Params& params) {
    // A dry run gets an empty deployed_units, so the key exists, and neither attack info nor
    // waypoints. DeployLogSize is not set on this way.
    if (params.ForDryMode) {
        AddParameter("deployed_units", New<Dictionary>());
        return;
    }
    AddParameter("deployed_units", GetDeployedUnits(params.RetreatAt, params.MissionCode, params.AsteroidId,
                                                    params.RubinCodeVisual, DeployLogSize));
    AddParameter("attack_info", GetAttackInfo());
    AddParameter("attack_info_destroyed", GetDestroyedInfo(params.LostUnits));
    if (params.CameraWaypoints) AddParameter("camera_waypoints", AsData(*params.CameraWaypoints));
}

// Deployments

Ref<Dictionary> BattleActionBase::GetDeployedUnits(int32_t retreatAt, int32_t missionCode, int32_t asteroidId,
                                                   int32_t rubinCode, int32_t& deployCount) {
    auto record = New<Dictionary>();
    // -1 means no lower time limit, since limits count from 1. The count covers units alone: what
    // AddSquadDeploy and AddCampaignInvasionPerkDeploy return is dropped. The squad may share a
    // group with units of its code, and its entry then stands behind theirs.
    deployCount = AddDeployedUnits(*record, -1, false);
    AddSquadDeploy(*record);
    AddCampaignInvasionPerkDeploy(*record, -1);
    AddRetreatAt(*record, retreatAt);
    AddMissionCode(*record, missionCode, asteroidId);
    AddRubinCode(*record, rubinCode);
    return record;
}

// Each key of the log is one unit and gives at most one dictionary. Units of the same code share a
// list: "201i0" and "201i1" become two entries under "201".
int32_t BattleActionBase::AddDeployedUnits(Dictionary& record, int32_t minAt, bool deployOnly) {
    int32_t count = 0;
    for (const auto& [key, entries] : BattleLogBuilder::Instance().UnitsLog) {
        if (!IsComparedUnit(key)) continue;
        if (const Ref<Dictionary> deployment = GetDeployAction(entries, minAt, deployOnly, count))
            Group(record, UnitCode(key)).Add(deployment);
    }
    return count;
}

Ref<Dictionary> BattleActionBase::GetDeployAction(const BattleLogBuilder::Entries& entries, int32_t minAt,
                                                  bool deployOnly, int32_t& deployCount) {
    Ref<Dictionary> deployment;
    for (const Ref<LogEntry>& entry : entries) {
        // With minAt 30 an entry at 30 is skipped and one at 31 is taken. Values below 1 let
        // everything through.
        if (minAt >= 1 && static_cast<int32_t>(entry->TimeStamp) <= minAt) continue;
        // The dictionary travels through the loop, so a unit's deployment and its fall end up in
        // one. It stays null, and the unit is left out of the record, if no entry counts.
        deployment = GetUnitDeployAction(std::move(deployment), *entry, deployOnly);
        const auto* deploy = dynamic_cast<const LogEntryUnitMoveDeploy*>(entry.get());
        if (deploy && deploy->Action == UnitLogAction::D && !deploy->Ignore) ++deployCount;
    }
    return deployment;
}

Ref<Dictionary> BattleActionBase::GetUnitDeployAction(Ref<Dictionary> deployment, const LogEntry& entry,
                                                      bool deployOnly) {
    const auto* unit = dynamic_cast<const LogEntryUnit*>(&entry);
    const bool deploys = unit && unit->Action == UnitLogAction::D;
    // An entry that is no unit entry also counts as a fall, even with deployOnly. It makes a
    // dictionary but adds nothing to it, because the cast below gives null for a null pointer.
    const bool falls = !unit || (unit->Action == UnitLogAction::De && !deployOnly);
    if (!deploys && !falls) return deployment;
    if (!deployment) deployment = New<Dictionary>();
    if (deploys) {
        AddDeployment(*deployment, *unit);
    } else if (const auto* place = dynamic_cast<const LogEntryUnitMoveDeploy*>(unit)) {
        deployment->Set("lx", place->X);
        deployment->Set("ly", place->Y);
    }
    return deployment;
}

int32_t BattleActionBase::AddSquadDeploy(Dictionary& record) {
    const Ref<LogEntrySquadDeploy>& squad = BattleLogBuilder::Instance().SquadDeploy;
    if (!squad || squad->Action != UnitLogAction::Sq) return 0;
    Group(record, UnitCode(squad->Key))
        .Add(Entry({{"at", static_cast<int32_t>(squad->TimeStamp)},
                    {"period", squad->Period},
                    {"ignore", 1},
                    {"badge", squad->Badge ? ToValue(squad->Badge) : Value()},
                    {"this_is_squad", 1},
                    {"x", squad->X},
                    {"y", squad->Y}}));
    return 1;
}

int32_t BattleActionBase::AddCampaignInvasionPerkDeploy(Dictionary& record, int32_t minAt) {
    int32_t count = 0;
    for (const Ref<LogEntry>& entry : BattleLogBuilder::Instance().InvasionPerksHelp) {
        const auto* perk = dynamic_cast<const LogEntryInsavionPerkeploy*>(entry.get());
        if (!perk || (minAt >= 1 && perk->TimeStamp <= minAt)) continue;
        // All perks share one key, so the unit code, which is the group key elsewhere, goes into
        // each entry: "201i0" gives 201, and a code that is no number gives 0.
        Group(record, INVASION_HELP_KEY)
            .Add(Entry({{"at", static_cast<int32_t>(perk->TimeStamp)},
                        {"x", perk->X},
                        {"y", perk->Y},
                        {"code", Strings::ParseInt(UnitCode(perk->Key)).value_or(0)}}));
        ++count;
    }
    return count;
}

void BattleActionBase::AddRetreatAt(Dictionary& record, int32_t retreatAt) {
    // Retreat, mission and rubin are each wrapped into a list of one, the same shape as a unit
    // group. PrepareSerializedParamsForBattleModifier keeps just lists and would drop a bare
    // dictionary.
    if (retreatAt != 0) record.Set(RETREAT_AT_KEY, New<List>(std::initializer_list<Value>{Entry({{"at", retreatAt}})}));
}

void BattleActionBase::AddMissionCode(Dictionary& record, int32_t missionCode, int32_t asteroidId) {
    if (missionCode < 1) return;
    const Ref<Dictionary> mission = Entry({{"mission", missionCode}, {"asteroid", asteroidId}});
    record.Set(MISSION_KEY, New<List>(std::initializer_list<Value>{mission}));
}

void BattleActionBase::AddRubinCode(Dictionary& record, int32_t rubinCode) {
    if (rubinCode >= 1) record.Set(RUBIN_KEY, New<List>(std::initializer_list<Value>{Entry({{"code", rubinCode}})}));
}

Ref<Dictionary> BattleActionBase::GetAttackInfo() {
    auto info = New<Dictionary>();
    for (const auto& [key, entries] : BattleLogBuilder::Instance().UnitsLog) {
        // One ignored entry is enough to leave the whole unit out.
        if (!IsComparedUnit(key) || std::ranges::any_of(entries, [](const auto& entry) { return IsIgnored(*entry); }))
            continue;
        const std::string_view code = UnitCode(key);
        // A missing code starts at 0, so three units of code 201 end as 3.
        info->Set(code, (*info)[code].AsInt().value_or(0) + 1);
    }
    const Ref<Dictionary> heroes = Holder::LibModel->GetPartWorld("heroes");
    if (!heroes) return info;
    for (const auto& [id, value] : *heroes) {
        const Dictionary* hero = value.AsDictionary();
        if (!hero) continue;
        const int32_t place = DictionaryUtils::GetIntOrDefault(hero, "heroplace_id", 0);
        const int32_t state = Holder::LibModel->Get(WorldSections::Map, IntKey(place), "state");
        // The hero is busy in these states.
        if (state == 3 || state == 4) continue;
        const int32_t code = DictionaryUtils::GetIntOrDefault(hero, "code", 0);
        // Skins share the dictionary with the unit counts. The offset sets them apart, so under
        // such a key the number is a skin and not a count.
        info->Set(IntKey(code + SKIN_CODE_OFFSET), DictionaryUtils::GetIntOrDefault(hero, "skin", 0));
    }
    return info;
}

Ref<Dictionary> BattleActionBase::GetDestroyedInfo(const Counts& lostUnits) {
    return AsData(lostUnits);
}

// Runs and results

Ref<Dictionary> BattleActionBase::ExecuteImmediate() {
    // The guard needs a name: as a temporary it would end at the semicolon, before the run.
    const QuietModel quiet;
    return ActionBase::ExecuteImmediate();
}

static void ReadCounts(Dictionary& parameters, std::string_view key) {
    const Dictionary* counts = parameters[key].AsDictionary();
    if (!counts) return;
    const auto numbers = New<Dictionary>();
    for (const auto& [name, value] : *counts) numbers->Set(name, value.ToInt());
    // Set comes after the loop, because counts points at the dictionary that it replaces.
    parameters.Set(key, numbers);
}

static void ReadCountsByCode(Dictionary& parameters, std::string_view key) {
    if (const Dictionary* counts = parameters[key].AsDictionary())
        for (const auto& [code, count] : *counts) Value(code).ToInt(); // refuses what is no number
    ReadCounts(parameters, key);
}

static Ref<List> ReadDeployments(const List& group) {
    auto deployments = New<List>();
    for (const Value& each : group) {
        // An element that is no dictionary still yields an empty deployment, so the list keeps its
        // length.
        const auto deployment = New<Dictionary>();
        if (const Dictionary* written = each.AsDictionary()) {
            for (const auto& [key, value] : *written) {
                // Text such as "12" becomes the number 12, and what can't be parsed stays as it
                // was.
                const auto number = Strings::ParseInt(value.ToText());
                deployment->Set(key, number ? Value(*number) : value);
            }
        }
        deployments->Add(deployment);
    }
    return deployments;
}

Ref<Dictionary> BattleActionBase::PrepareSerializedParamsForBattleModifier(const Dictionary& parameters) {
    const Ref<Dictionary> copy = JsonUtils::ToObject(New<Dictionary>(parameters)).AsDictionary();
    ReadCounts(*copy, "damage_done");
    // This reaches the shared model, so a call of this method does more than return the copy.
    Holder::LibModel->SetBattleTrophies(copy.get());
    for (const std::string_view key :
         {"attacker_heroes_damage", "defender_heroes_damage", "lost_defenders", "prismatics_shots"}) {
        ReadCountsByCode(*copy, key);
    }
    if (const Dictionary* groups = (*copy)["deployed_units"].AsDictionary()) {
        const auto read = New<Dictionary>();
        for (const auto& [key, group] : *groups)
            if (const List* list = group.AsList()) read->Set(key, ReadDeployments(*list));
        copy->Set("deployed_units", read);
    }
    return copy;
}

CrystalType BattleActionBase::Crystal() const {
    // A missing or unknown name gives none.
    return EnumNamed<CrystalType>((*Parameters)["crystal_type"].ToText()).value_or(CrystalType::none);
}

const BattleActionBase::ResultKeys& BattleActionBase::Keys() const {
    // The strings go to the fields by position, so their order is what counts. BattleAction lists
    // other names for the same fields, and one name can mean different results: "uranium_buff" is
    // third here and sixth there.
    static constexpr ResultKeys keys{"common_buff",
                                     "minerals_buff",
                                     "uranium_buff",
                                     "gold_ore_buff",
                                     "crystal_drop_chance",
                                     "uranium_buff_value",
                                     "minerals_buff_value",
                                     "gold_ore_buff_value",
                                     "crystal_drop_chance_buff",
                                     "opponent_minerals_left",
                                     "opponent_uranium_left",
                                     "opponent_gold_ore_left"};
    return keys;
}

const BattleActionBase::ResultKeys& BattleAction::Keys() const {
    static constexpr ResultKeys keys{"loot_buff",   "_minerals_loot_buff", "_uranium_loot_buff", "_gold_ore_loot_buff",
                                     "drop_chance", "uranium_buff",        "minerals_buff",      "gold_ore_buff",
                                     "buff",        "minerals_available",  "uranium_available",  "gold_ore_available"};
    return keys;
}

PVPBattleAction::PVPBattleAction(const Params& params, int32_t scanStartedAt, std::optional<int32_t> lastTopPlace,
                                 std::optional<int32_t> opponentLastTopPlace)
    : BattleActionBase(params) {
    AddParameter("scan_started_at", scanStartedAt);
    // A place that is not known is left out rather than sent as 0.
    if (lastTopPlace) AddParameter("last_top_place", *lastTopPlace);
    if (opponentLastTopPlace) AddParameter("opponent_last_top_place", *opponentLastTopPlace);
}

// Uses the same keys as BattleActionBase for the same counts, so both must change together. The
// mission and the asteroid are written without a check of PVP.
PVEDefenceBattleAction::PVEDefenceBattleAction(const Params& params) {
    if (params.LostDefenders) AddParameter("lost_defenders", AsData(*params.LostDefenders));
    if (params.DefenderHeroesDamage) AddParameter("defender_heroes_damage", AsData(*params.DefenderHeroesDamage));
    AddParameter("damage_done", AsData(params.DamageDone));
    if (params.TowersWithLimitedShots) AddParameter("prismatics_shots", AsData(*params.TowersWithLimitedShots));
    AddParameter("modules_received_damage", AsData(params.ModulesReceivedDamage));
    AddParameter("end_battle_called", params.EndBattleCalled);
    AddParameter("mission", params.MissionCode);
    AddParameter("asteroid_id", params.AsteroidId);
    AddParameter("one_star", params.OneStar);
    AddParameter("changes", "ignore");
}

Ref<Dictionary> PVEDefenceBattleAction::ExecuteImmediate() {
    const QuietModel quiet;
    return ActionBase::ExecuteImmediate();
}

} // namespace orvanta
