/*
 * Holds one raid from the scan to the replay: both sides with their worlds, the command that tells
 * of the battle, and the trophies, summaries and answers drawn from these. RaidSide::Of copies a
 * player's world deeply, so later changes to him don't reach the raid. Allows tests a command
 * against the raid and the command held so far, while PlanAttack makes one from an army that
 * Recruit, Dismiss and LeaveHeroes can shape beforehand. FirstDifference compares the command with
 * a battle that was fought. Summary, AnswerReplay, Ident and FallenGifts read Command without a
 * check, so it must be set before them.
 */
#include "practice/battles/Raid.h"

#include "core/values/CryptoUtils.h"
#include "engine/base/text/Json.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Landing.h"

namespace orvanta {

using namespace rules;

static constexpr int32_t firstCenterCode = 40100;

// An entry without a value is skipped, so a key that the source lacks leaves the target as it was
// instead of writing an empty one.
static void SetAll(Dictionary& target, std::initializer_list<std::pair<std::string_view, Value>> entries) {
    for (const auto& [key, value] : entries) {
        if (!value.IsNone()) target.Set(key, value);
    }
}

RaidSide RaidSide::Of(const PracticePlayer& player) {
    return {player.Uid, player.Name, Value(player.World).DeepCopy().AsDictionary()};
}

Ref<Dictionary> RaidSide::CopyOfWorld() const {
    return Value(World).DeepCopy().AsDictionary();
}

int32_t RaidSide::Number(std::string_view object, std::string_view key) const {
    const Value* found = FindPath(World.get(), {"user", object, key});
    return found ? found->ToInt() : 0;
}

// The upgrades hold the code reached under the code of the first center, and the difference is the
// level: 40103 gives 3. The entry has to be there, as Number's 0 for a missing one would give a
// negative level.
int32_t RaidSide::CenterLevel() const {
    return Number("upgrades", IntKey(firstCenterCode)) - firstCenterCode;
}

// It adds up the hitpoints of whatever deals damage, and of walls at a quarter: a wall of 1000
// adds 250. Heroes are looked up among the config's units and map objects among its items.
// Whatever the config doesn't know adds nothing.
int64_t RaidSide::Strength(const Dictionary& config) const {
    constexpr int32_t wallsForOneInTheWay = 4;
    int64_t strength = 0;
    for (const auto& [section, entries] : {std::pair("map", "items"), std::pair("heroes", "units")}) {
        const Dictionary* objects = (*World)[section].AsDictionary();
        if (!objects) continue;
        for (const auto& [id, object] : *objects) {
            const Value* found = FindPath(&config, {entries, TextIn(*object.AsDictionary(), "code", "")});
            const Dictionary* entry = found ? found->AsDictionary() : nullptr;
            const bool isWall = entry && Lists((*entry)["classes"], "wall");
            if (isWall || (entry && Int(*entry, "Damage", 0) > 0))
                strength += Int(*entry, "Hitpoints", 0) / (isWall ? wallsForOneInTheWay : 1);
        }
    }
    return strength;
}

// This rates the quality of the army and not its size: the average power for each place, times the
// places that the player's limit allows. Ten units and a hundred of the same kind rate alike. No
// army, or none that takes up room, gives 0.
int64_t RaidSide::Might(const Dictionary& config) const {
    double power = 0, places = 0;
    const Dictionary* army = (*World)["army"].AsDictionary();
    if (!army) return 0;
    for (const auto& [code, kind] : *army) {
        const Value* found = FindPath(&config, {"units", code});
        if (!found) continue;
        const Dictionary& unit = *found->AsDictionary();
        const int32_t count = Int(*kind.AsDictionary(), "count", 0);
        // Some damage may be negative, and its size is what counts; a negative product would leave
        // the root below without a number. With 100 damage at a speed of 1000 and 1000 hitpoints,
        // this is 0.1 and the root is 10.
        const double damage = double(std::abs(Int(unit, "Damage", 0))) / std::max(Int(unit, "AttackSpeed", 1000), 1);
        power += count * std::sqrt(damage * Int(unit, "Hitpoints", 0));
        places += count * Int(unit, "HousingSpace", 1);
    }
    return places > 0 ? std::llround(power / places * Number("limits", "units") * 100) : 0;
}

// Kinds are counted here, not units: a kind with a count of 0 still makes an army.
bool RaidSide::HasArmy() const {
    const Dictionary* army = (*World)["army"].AsDictionary();
    return army && army->Count() > 0;
}

// He may have dressed his heroes and boosted his army since the scan.
void Raid::MeetAttacker(const PracticePlayer& player) {
    // The gifts must be taken out before the next line replaces the whole side. If there were
    // none, the fresh world keeps its own entry.
    const Value gifts = (*Attacker.World)["online"];
    Attacker = RaidSide::Of(player);
    SetAll(*Attacker.World, {{"online", gifts}});
}

// Beating a more famous player brings more, and losing to him costs less. Revenge brings twice as much. Nobody loses
// more than he has.
Ref<Dictionary> Raid::Trophies() const {
    // Fame of 1240 against an attacker's 1000 is a lead of 20: the prize is 45, and the stake of
    // -5 is raised to 3. Revenge doubles the prize after the clamp, so it can reach 100.
    const int32_t lead = (Defender.Fame() - Attacker.Fame()) / 12;
    const int32_t prize = std::clamp(25 + lead, 5, 50) * (AvengedId != 0 ? 2 : 1), stake = std::clamp(15 - lead, 3, 30);
    const Value* lesson = FindPath(Attacker.World.get(), {"client_values", "tutorial", "lesson"});
    // During this lesson a defeat changes nobody's fame, while the prizes for a win stay as they
    // are.
    const bool learns = lesson && Attacker.Number("tutor", "completed") == 0; // The adviser has sent him here.
    const auto trophies = Record({{"on_lose_attacker_lose", learns ? 0 : std::min(stake, Attacker.Fame())},
                                  {"on_lose_opponent_gain", learns ? 0 : stake}});
    for (int32_t stars = 1; stars <= 5; ++stars) {
        // Multiplying before dividing loses less to rounding: a prize of 27 gives 16 for three
        // stars, where 27 / 5 * 3 would give 15. The attacker gets this in full even when the
        // defender has less to lose.
        trophies->Set("win_" + std::to_string(stars), prize * stars / 5);
        trophies->Set("win_opponent_lose_" + std::to_string(stars), std::min(prize * stars / 5, Defender.Fame()));
    }
    return trophies;
}

// The same time and attacker give the same ident, so Summary and AnswerReplay agree on it. A
// command without a time, such as a plan, falls back on the time of the scan.
std::string Raid::Ident() const {
    return CryptoUtils::ServerLikeShortMd5(std::to_string(Int(*Command, "at", ScannedAt)) + Attacker.Uid);
}

// What the attacker has won or lost, and what the defender has.
static std::pair<int32_t, int32_t> FameAtStake(const Raid& raid) {
    // Wars and missions leave fame alone: the empty braces give 0 for both sides.
    if (raid.War != 0 || raid.Mission != 0) return {};
    const Ref<Dictionary> trophies = raid.Trophies();
    // A command without stars counts as a defeat. Otherwise the number becomes part of the key, so
    // it has to be one from 1 to 5, for which Trophies has entries.
    const std::string stars = std::to_string(Int(*raid.Command, "stars", 0));
    if (stars == "0") return {-Int(*trophies, "on_lose_attacker_lose"), Int(*trophies, "on_lose_opponent_gain")};
    return {Int(*trophies, "win_" + stars), -Int(*trophies, "win_opponent_lose_" + stars)};
}

// How many of each code a command tells of
template <class Condition> static Ref<Dictionary> CountUnits(const Dictionary& command, const Condition& counts) {
    const auto units = New<Dictionary>();
    const Dictionary* deployed = command["deployed_units"].AsDictionary();
    for (const auto& [code, records] : deployed ? *deployed : Dictionary()) {
        for (const Value& each : records.AsList() ? *records.AsList() : List()) {
            const Dictionary* unit = each.AsDictionary();
            if (unit && counts(*unit)) units->Set(code, Int(*units, code, 0) + 1);
        }
    }
    return units;
}

// A landing is known by its cell. The empty record that PlanAttack puts under "fake_battle" has
// none and is not counted.
static Ref<Dictionary> LandedUnits(const Dictionary& command) {
    return CountUnits(command, [](const Dictionary& unit) { return unit.Contains("x"); });
}

// As the rules spend them
static Ref<Dictionary> FallenUnits(const Dictionary& command, bool onlyGifts) {
    return CountUnits(command, [onlyGifts](const Dictionary& unit) {
        return unit.Contains("lx") && !unit.Contains("ignore") && Int(unit, "hero", 0) == 0 &&
               (!onlyGifts || Int(unit, "squad", 0) == 1);
    });
}

Ref<Dictionary> Raid::Summary() const {
    const Dictionary& command = *Command;
    const auto [forAttacker, forDefender] = FameAtStake(*this);
    const auto summary = New<Dictionary>();
    SetAll(*summary, {{"id", Id},
                      {"ident", Ident()},
                      {"replay_available", true},
                      {"can_revenge", AvengedId == 0},
                      {"created_at", command["at"]},
                      {"battle_started_at", ScannedAt},
                      {"attacker_uid", Attacker.Uid},
                      {"attacker_name", Attacker.Name},
                      {"attacker_level", Attacker.Level()},
                      {"attacker_fame", Attacker.Fame()},
                      {"defender_uid", Defender.Uid},
                      {"defender_name", Defender.Name},
                      {"defender_fame", Defender.Fame()},
                      {"fame", forDefender},
                      {"fame_for_attacker", forAttacker}});
    if (War != 0) { // The war's own map tells of it.
        for (const char* key : {"attacker_uid", "defender_uid", "can_revenge"}) summary->Remove(key);
    }
    for (const char* key : {"stars", "damage_percent", "attack_info"}) SetAll(*summary, {{key, command[key]}});
    // This is counted from the records of the units and not copied from the command, which has an
    // entry of its own under this name.
    summary->Set("attack_info_destroyed", FallenUnits(command, /*onlyGifts=*/false));
    for (const std::string name : {"minerals", "uranium", "gold_ore"}) {
        // Without a star nothing is taken, and what is taken may be more than the attacker has room for.
        const int32_t left = Int(command, name + "_available"), found = Int(command, name + "_after_splicing");
        SetAll(*summary,
               {{name, Int(command, "stars") > 0 ? found - left : 0}, {"attacker_" + name, command[name + "_earned"]}});
    }
    return summary;
}

void Raid::AnswerScan(Dictionary& answer, Dictionary& system) const {
    SetAll(answer, {{"opponent", Defender.World},
                    {"battle_trophies", Trophies()},
                    {"mission_code", Mission},
                    {"asteroid_id", Asteroid}});
    SetAll(system, {{"opponent_uid", Defender.Uid},
                    {"opponent_world_id", Id},
                    {"opponent_world_created_at", ScannedAt},
                    {"scan_started_at", ScannedAt},
                    {"visit_username", Defender.Name},
                    {"visit_userlevel", Defender.Level()},
                    {"revenge_id", AvengedId}});
    if (War != 0) SetAll(system, {{"squadwar_opponent", true}, {"squadwar_id", War}, {"battle_type", "SquadWar"}});
}

void Raid::AnswerReplay(Dictionary& answer, Dictionary& system) const {
    const Dictionary& command = *Command;
    const auto [forAttacker, forDefender] = FameAtStake(*this);
    // The scan's answer comes first because the lines below override part of it: the revenge_id
    // that it sets goes back to 0 for a replay.
    AnswerScan(answer, system);
    SetAll(system, {{"has_replay", true}, {"replay_length", command["battle_length"]}, {"revenge_id", 0}});
    // The plain fame keys carry what this battle has changed, with its sign; the fame that each
    // side had stands under the keys ending in "before_battle".
    SetAll(answer, {{"world", Attacker.World},
                    {"replay_id", Id},
                    {"replay_ident", Ident()},
                    {"replay_attacker_uid", Attacker.Uid},
                    {"replay_attacker_name", Attacker.Name},
                    {"replay_attacker_level", Attacker.Level()},
                    {"replay_attacker_cc_level", Attacker.CenterLevel()},
                    {"replay_attacker_fame", forAttacker},
                    {"replay_attacker_fame_before_battle", Attacker.Fame()},
                    {"replay_defender_uid", Defender.Uid},
                    {"replay_defender_name", Defender.Name},
                    {"replay_defender_level", Defender.Level()},
                    {"replay_defender_fame", forDefender},
                    {"replay_defender_fame_before_battle", Defender.Fame()}});
    for (const char* key : {"deployed_units", "camera_waypoints", "battle_log"}) SetAll(answer, {{key, command[key]}});
    for (const std::string key : {"fixed_collect", "stars", "damage_percent", "attack_info", "attack_info_destroyed"})
        SetAll(answer, {{"replay_" + key, command[key]}});
    for (const std::string name : {"minerals", "uranium", "gold_ore"}) {
        SetAll(answer, {{"replay_" + name, command[name + "_after_splicing"]},
                        {"replay_attacker_" + name, command[name + "_earned"]}});
    }
}

// Whoever has been out to raid has neither spent nor collected anything meanwhile.
void Raid::Avenge(int32_t id) {
    AvengedId = id;
    constexpr int32_t longAway = 86400;
    Dictionary& world = *Defender.World;
    const Dictionary* limits = FindPath(&world, {"user", "limits"})->AsDictionary();
    Dictionary& stock = *FindPath(&world, {"user", "resources"})->AsDictionary();
    // The stock is filled up to its limits. A resource without a limit keeps the amount it has.
    for (const char* resource : {"minerals", "uranium", "gold_ore"}) SetAll(stock, {{resource, (*limits)[resource]}});
    for (const auto& [object, value] : *world["map"].AsDictionary()) {
        Dictionary& values = *value.AsDictionary();
        // Moving the last collection back from the time of the scan makes it look as if nothing
        // had been collected for that long. Objects that have no such time don't get one.
        if (values.Contains("collected_at")) values.Set("collected_at", ScannedAt - longAway);
    }
}

// Who has landed or fallen in a save has done so in every later command. Damage says nothing: healers repair it.
static bool GoesOnFrom(const Dictionary& save, const Dictionary& command) {
    // Each count in the save must be reached again: after 5 landed units of a code, a command with
    // 4 is refused and one with 6 passes. Codes that are new in the command do no harm, and an
    // empty save allows any command.
    const auto holds = [](const Ref<Dictionary>& later, const Ref<Dictionary>& earlier) {
        return std::ranges::all_of(
            *earlier, [&](const auto& units) { return Int(*later, units.first, 0) >= units.second.ToInt(); });
    };
    return holds(LandedUnits(command), LandedUnits(save)) &&
           holds(FallenUnits(command, /*onlyGifts=*/false), FallenUnits(save, /*onlyGifts=*/false));
}

// The rules give more loot when a command says these things, and no replay would show it.
bool Raid::Allows(const Dictionary& command) const {
    const bool collectsInTime = Int(command, "fixed_collect", 0) <= Int(command, "at");
    return TextIn(command, "opponent_uid", "") == Defender.Uid && Int(command, "opponent_world_id", 0) == Id &&
           command.Contains("mission") == (Mission != 0) && Int(command, "mission", 0) == Mission &&
           Bool(command, "squadwar", false) == (War != 0) && Int(command, "squadwar_id", 0) == War && collectsInTime &&
           (!Command || GoesOnFrom(*Command, command));
}

Ref<Dictionary> Raid::FallenGifts() const {
    constexpr int32_t returnUnits = 3; // what a rest point has been used for
    // When the rest point was used this way the gifts have come back, so none count as fallen,
    // whatever the records say.
    const bool areBack = Int(*Command, "rest_point", 0) == returnUnits;
    return areBack ? New<Dictionary>() : FallenUnits(*Command, /*onlyGifts=*/true);
}

// Waves are split by semicolons, and codes and counts alternate between slashes:
// "101/5/102/3;101/2" makes 7 of 101 and 3 of 102. A last code without a count is ignored, and a
// count that can't be read adds 0. The result is a copy, so the attacker's own world stays as it
// is.
Ref<Dictionary> Raid::WorldOfWaves(const std::string& waves) const {
    const auto army = New<Dictionary>();
    for (const std::string& wave : Strings::Split(waves, ';')) {
        const std::vector<std::string> items = Strings::Split(wave, '/');
        for (size_t i = 0; i + 1 < items.size(); i += 2) {
            // The sum over several waves relies on Add leaving an entry that already exists alone.
            army->Add(items[i], Record({{"count", 0}}));
            Dictionary& kind = *(*army)[items[i]].AsDictionary();
            kind.Set("count", Int(kind, "count", 0) + Strings::ParseInt(items[i + 1]).value_or(0));
        }
    }
    const Ref<Dictionary> world = Attacker.CopyOfWorld();
    SetAll(*world, {{"army", army}, {"heroes", New<Dictionary>()}, {"ruzoz_cells", New<Dictionary>()}});
    // The player's drums and statues are for his own units.
    FindPath(world.get(), {"user", "resources"})->AsDictionary()->Remove("army_boost");
    for (const char* section : {"buffs", "buffs_boosts"}) world->Remove(section);
    return world;
}

// The replay of a saved battle goes on with a retreat that the player has never seen.
static bool IsBeginningOf(const Dictionary& saved, const Dictionary& fought) {
    const Dictionary *claimed = saved["damage_done"].AsDictionary(), *dealt = fought["damage_done"].AsDictionary();
    if (!claimed || !dealt || !fought["battle_log"].ToText().starts_with(saved["battle_log"].ToText())) return false;
    return std::all_of(claimed->begin(), claimed->end(),
                       [&](const auto& damage) { return damage.second.ToInt() <= Int(*dealt, damage.first, 0); });
}

std::string Raid::FirstDifference(const Dictionary& fought) const {
    // A battle that was cut short but is no beginning of the fought one still goes through the
    // comparison below, so that its difference is named.
    if (IsCutShort && IsBeginningOf(*Command, fought)) return "";
    // The order decides which difference is reported, since the first one ends the search. An
    // empty result means that none was found.
    for (const char* key :
         {"battle_log", "damage_done", "deployed_units", "attack_info_destroyed", "lost_defenders", "prismatics_shots",
          "attacker_heroes_damage", "defender_heroes_damage", "modules_received_damage"}) {
        const std::string claimed = Json::Write((*Command)[key]), found = Json::Write(fought[key]);
        if (claimed == found) continue;
        // The excerpt starts up to 60 characters before the first difference: place 200 gives 140,
        // place 20 gives 0. It can't start beyond the end of either text, because the place lies
        // within both or at the end of the shorter.
        const size_t place = std::ranges::mismatch(claimed, found).in1 - claimed.begin();
        const size_t from = place - std::min<size_t>(place, 60);
        return std::string(key) + "\nclaimed: " + claimed.substr(from, 160) + "\nfought:  " + found.substr(from, 160);
    }
    return "";
}

// The pointers lead to the army's own records, so a change through them changes the army. They
// hold only as long as the army keeps those records.
static std::vector<Dictionary*> KindsIn(const Dictionary& army) {
    std::vector<Dictionary*> kinds;
    for (const auto& [code, kind] : army) kinds.push_back(kind.AsDictionary());
    return kinds;
}

static int32_t CountOf(std::span<Dictionary* const> kinds) {
    int32_t count = 0;
    for (const Dictionary* kind : kinds) count += Int(*kind, "count", 0);
    return count;
}

// The first heroes in the order of the dictionary stay. Asking for more than there are keeps them
// all, and 0 leaves none.
void Raid::LeaveHeroes(int32_t heroes) {
    const auto taken = New<Dictionary>();
    if (const Dictionary* all = (*Attacker.World)["heroes"].AsDictionary()) {
        for (const auto& [id, hero] : *all) {
            if (taken->Count() < heroes) taken->Set(id, hero);
        }
    }
    Attacker.World->Set("heroes", taken);
}

int32_t Raid::Units() const {
    return CountOf(KindsIn(*(*Attacker.World)["army"].AsDictionary()));
}

// It only ever adds: an army that is already large enough keeps its counts, and Dismiss is there
// for the surplus.
void Raid::Recruit(int32_t units) {
    constexpr std::string_view marine = "101";
    Attacker.World->Add("army", New<Dictionary>());
    Dictionary& army = *(*Attacker.World)["army"].AsDictionary();
    if (army.Count() == 0) army.Set(marine, New<Dictionary>()); // A mate may never have had a unit.
    const std::vector<Dictionary*> kinds = KindsIn(army);
    for (int32_t missing = units - CountOf(kinds); missing > 0; --missing) {
        // The missing units go round the kinds: 7 among three kinds give them 2, 3 and 2. There
        // must be at least one kind, or the remainder would be a division by zero.
        Dictionary& kind = *kinds[missing % kinds.size()];
        kind.Set("count", Int(kind, "count", 0) + 1);
    }
    constexpr int32_t enough = 100000; // The battle takes the room of the lost ones from it.
    Dictionary& user = *(*Attacker.World)["user"].AsDictionary();
    user.Add("units", New<Dictionary>());
    user["units"].AsDictionary()->Set("count", enough);
}

void Raid::Dismiss(int32_t units) {
    std::vector<Dictionary*> kinds = KindsIn(*(*Attacker.World)["army"].AsDictionary());
    // Each step takes one from the kind that is largest at that moment: 10, 4 and 3 cut down to 9
    // units become 3, 3 and 3. As long as the number asked for isn't negative, the largest kind
    // still has a unit to give, so no count falls below zero.
    for (int32_t surplus = CountOf(kinds) - units; surplus > 0; --surplus) {
        Dictionary& kind =
            **std::ranges::max_element(kinds, {}, [](const Dictionary* one) { return Int(*one, "count", 0); });
        kind.Set("count", Int(kind, "count", 0) - 1);
    }
}

// The whole army lands, kind after kind, and the heroes follow. Nothing else is left to deploy, so the battle ends with
// the last of them.
void Raid::PlanAttack(int32_t battleTime, const Landing& landing) {
    const auto deploys = Record({{"fake_battle", New<List>(List{New<Dictionary>()})}});
    int32_t landed = 0;
    const auto deploy = [&](std::string_view code) {
        const auto [x, y] = landing.CellOf(landed);
        // One counter runs through all kinds and heroes, so cells and times go on without a break:
        // with an interval of 200 the units land at 500, 700, 900. It is raised here, after the
        // cell has been chosen.
        const auto record = Record({{"at", 500 + landing.Interval * landed++}, {"x", x}, {"y", y}});
        // Units of the same code share one list, which relies on Add keeping the list that is
        // already there.
        deploys->Add(code, New<List>());
        (*deploys)[code].AsList()->Add(record);
        return record;
    };
    Dictionary& world = *Attacker.World;
    const Dictionary& army = *world["army"].AsDictionary();
    std::vector<std::string> order = landing.Order;
    if (order.empty()) {
        for (const auto& [code, units] : army) order.emplace_back(code);
    }
    // Each code of the order is looked up in the army without a check. So the army must not lose a
    // kind between Landing::For, which takes the codes from it, and this call.
    for (const std::string& code : order) {
        for (int32_t left = Int(*army[code].AsDictionary(), "count", 0); left > 0; --left) deploy(code);
    }
    if (const Dictionary* heroes = world["heroes"].AsDictionary()) {
        // Heroes land through the same counter, and their records are completed afterwards. The
        // mark "hero" keeps them out of FallenUnits.
        for (const auto& [id, hero] : *heroes)
            SetAll(*deploy(TextIn(*hero.AsDictionary(), "code")), {{"hero", 1}, {"hero_id", Int(Value(id))}});
    }
    SetAll(*FindPath(&world, {"user", "resources"})->AsDictionary(), {{"energy", 0}, {"larva", 0}});
    // The plan has neither a time nor stars, so until a fought battle's command takes its place,
    // Ident uses the time of the scan and FameAtStake reads a defeat.
    Command = Record({{"deployed_units", deploys}, {"battle_length", battleTime}, {"fixed_collect", ScannedAt}});
    IsPlan = true;
}

} // namespace orvanta
