/*
 * Keeps the squads in the game's saved state, changes who is in them and with what role, and turns
 * them into the records shown to clients. Lookups go through All, which makes the first squads
 * when the list is empty, from the configuration and then from the crowd. Squads know their
 * members only by name, so fame, level and last activity are fetched through PlayerNamed each time
 * a record is made. An apprentice sits in the same member list as the others, and so the methods
 * here keep telling him apart from real members.
 */
#include "practice/squads/PracticeSquads.h"

#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "features/squad/LoyaltyHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Raid.h"
#include "practice/tops/PracticeCrowd.h"
#include "practice/wars/PracticeWars.h"
#include "sync/records/SquadType.h"

namespace orvanta {

using rules::Record;
using Role = SquadMemberRole;

// The pointer leads into the Members vector, so adding or erasing a member may invalidate it.
PracticeMember* PracticeSquad::Find(std::string_view player) {
    const auto found = std::ranges::find(Members, player, &PracticeMember::Name);
    return found == Members.end() ? nullptr : &*found;
}

int32_t PracticeSquad::Count() const {
    return static_cast<int32_t>(
        std::ranges::count_if(Members, [](const PracticeMember& one) { return one.Role != Role::apprentice; }));
}

const std::vector<Ref<PracticeSquad>>& PracticeSquads::All() {
    // Emptiness is the only sign that the first squads are still to be made. Found and Leave
    // change the returned list itself, so don't call them while looping over it.
    if (_game.State().Squads.empty()) MakeFirstOnes();
    return _game.State().Squads;
}

void PracticeSquads::MakeFirstOnes() {
    const Dictionary* written = (*_game.Content().Config())["practice_squads"].AsDictionary();
    if (written == nullptr) return;
    for (const auto& [id, value] : *written) {
        const auto squad = New<PracticeSquad>();
        ReadFields(*value.AsDictionary(), *squad);
        // Set after the fields are read, so the entry's key decides the id whatever the fields
        // say.
        squad->Id = Strings::ParseInt(id).value_or(0);
        _game.State().Squads.push_back(squad);
    }
    // The crowd numbers its squads onward from the last one in the list, so those of the
    // configuration must be there already. The list is passed directly, not through All, which
    // would come back here while it is empty.
    _game.Crowd().FoundSquads(_game.State().Squads);
}

PracticeSquad* PracticeSquads::Find(int32_t id) {
    for (const Ref<PracticeSquad>& squad : All()) {
        if (squad->Id == id) return squad.get();
    }
    return nullptr;
}

PracticeSquad* PracticeSquads::Of(std::string_view player) {
    for (const Ref<PracticeSquad>& squad : All()) {
        const PracticeMember* member = squad->Find(player);
        // The search goes on past an application, because he may have applied to several squads
        // and belong to a later one.
        if (member && member->Role != Role::apprentice) return squad.get();
    }
    return nullptr;
}

int32_t PracticeSquads::IdOf(std::string_view player) {
    const PracticeSquad* squad = Of(player);
    return squad ? squad->Id : 0;
}

std::vector<std::string> PracticeSquads::MatesOf(std::string_view player) {
    std::vector<std::string> names;
    const PracticeSquad* squad = Of(player);
    if (!squad) return names;
    for (const PracticeMember& member : squad->Members) {
        if (member.Name != player && member.Role != Role::apprentice) names.push_back(member.Name);
    }
    return names;
}

bool PracticeSquads::IsComputer(std::string_view name) {
    // The crowd's index also knows uids, so a uid of the crowd counts as the computer's too.
    return _game.Crowd().Find(name) ||
           std::ranges::any_of(_game.ComputerPlayers(), [&](const auto& player) { return player->Name == name; });
}

const PracticePlayer* PracticeSquads::PlayerNamed(std::string_view name) {
    for (const Ref<PracticePlayer>& player : _game.ComputerPlayers()) {
        if (player->Name == name) return player.get();
    }
    const PracticePlayer* extra = _game.Crowd().Find(name);
    return extra ? extra : _game.State().Named(name);
}

// ---- Changes

void PracticeSquads::Settle(PracticePlayer& player) {
    const Dictionary* membership = _game.Played().Recipe()["squad"].AsDictionary();
    if (player.IsGuest || !membership || player.Kept->Contains("settled")) return;
    // Marked before the squad is looked for, so a player who finds no home squad, or has a squad
    // already, isn't settled later either. Guests and situations without a squad leave no mark.
    player.Kept->Set("settled", 1);
    PracticeSquad* squad = Find(Home);
    if (!squad || Of(player.Name)) return;
    const auto role = static_cast<Role>(rules::Int(*membership, "role"));
    // He enters as a recruit and is then promoted, because Promote makes the present commander
    // step down and Join doesn't.
    Join(*squad, player.Name, Role::recruit);
    squad->Find(player.Name)->Since = 0; // He was there before the war in which the situation begins.
    if (role != Role::recruit) Promote(*squad, player.Name, role);
    _game.Wars().Present(); // It may have begun before him.
}

bool PracticeSquads::Join(PracticeSquad& squad, const std::string& player, Role role) {
    // Checked before anything changes, so a refused player stays in his old squad with his
    // applications. Applications themselves have no limit.
    if (role != Role::apprentice && squad.Count() >= ConfigConstants::squad_max_members) return false;
    if (role != Role::apprentice) { // He takes back his other applications, and leaves his squad.
        for (const Ref<PracticeSquad>& other : All()) {
            if (other.get() != &squad)
                std::erase_if(other->Members, [&](const auto& one) { return one.Name == player; });
        }
    }
    // An accepted applicant keeps his entry, with Donated and InWars as they were; only his role
    // and the second he joined are new.
    PracticeMember* member = squad.Find(player);
    if (!member) member = &squad.Members.emplace_back();
    member->Name = player;
    member->Role = role;
    member->Since = static_cast<int32_t>(_game.NowMilliseconds() / 1000);
    return true;
}

// Commander is 0, general 1, major 2, sergeant 3 and recruit 4. An apprentice isn't in the table,
// so the search stops at its end and gives 5, below everyone.
static int32_t RankOf(Role role) { // the lower, the better: the roles' numbers are no order
    constexpr Role ranks[] = {Role::commander, Role::general, Role::major, Role::sergeant, Role::recruit};
    return static_cast<int32_t>(std::ranges::find(ranks, role) - ranks);
}

// One leads from sergeant upward, and only those strictly below: a general (1) leads a major (2),
// but a major doesn't lead another major. A recruit (4) stands above an apprentice (5) and still
// leads nobody. Applicants are left to the commander alone.
bool PracticeSquads::Leads(Role own, Role other) {
    const bool isLeader = RankOf(own) <= RankOf(Role::sergeant) && RankOf(own) < RankOf(other);
    return isLeader && (other != Role::apprentice || own == Role::commander);
}

// Nobody gives a role above his own, though he may give his own: a sergeant (3) may make a
// sergeant, but not a major (2).
bool PracticeSquads::MayGive(Role own, Role role) {
    return RankOf(own) <= RankOf(role);
}

void PracticeSquads::Leave(std::string_view player) {
    PracticeSquad* squad = Of(player);
    if (!squad) return;
    // Read before the erasure, which removes the entry that holds the role.
    const bool commanded = squad->Find(player)->Role == Role::commander;
    std::erase_if(squad->Members, [&](const PracticeMember& member) { return member.Name == player; });
    // Applicants don't count, so a squad left with nothing but applications is dissolved. Its
    // pointer must not be used after this.
    if (squad->Count() == 0) {
        std::erase_if(_game.State().Squads, [&](const Ref<PracticeSquad>& one) { return one.get() == squad; });
    } else if (commanded) {
        // Among equals the earliest in the list takes over. An applicant can't be chosen, since at
        // least one real member remains here and ranks above him.
        std::ranges::min_element(squad->Members, {}, [](const auto& one) { return RankOf(one.Role); })->Role =
            Role::commander;
    }
}

PracticeSquad& PracticeSquads::Found(const std::string& commander) {
    const auto squad = New<PracticeSquad>();
    // Takes the highest id and adds one: after 3 and 7 comes 8. Going through All also matters,
    // because a squad pushed into a still empty list would keep the first ones from being made.
    for (const Ref<PracticeSquad>& other : All()) squad->Id = std::max(squad->Id, other->Id);
    ++squad->Id;
    _game.State().Squads.push_back(squad);
    Join(*squad, commander, Role::commander);
    return *squad;
}

void PracticeSquads::Promote(PracticeSquad& squad, std::string_view player, Role role) {
    for (PracticeMember& member : squad.Members) {
        // The old commander steps down before the new role is given, so naming the same man again
        // leaves him commander.
        if (role == Role::commander && member.Role == Role::commander) member.Role = Role::general;
    }
    if (PracticeMember* member = squad.Find(player)) member->Role = role;
}

void PracticeSquads::Learn(PracticeSquad& squad, int32_t exp) {
    squad.Exp += exp;
    // All levels are tried and the highest one reached wins, so their order doesn't matter. If
    // levels 1, 2 and 3 needed 0, 100 and 300, then 250 would give 2. The level never falls, as
    // the present one takes part in the maximum.
    for (const auto& [code, level] : *StaticDependenciesHolder::ConfigQueryHelpers->GetConfigSquadLevels()) {
        if (rules::Int(*level.AsDictionary(), "exp_required") <= squad.Exp)
            squad.Level = std::max(squad.Level, rules::Int(*level.AsDictionary(), "level"));
    }
}

int32_t PracticeSquads::ShareOf(const PracticePlayer& player) {
    // The value kept under this upgrade is itself an item code, and that item's configuration
    // holds the percent; without one the share is 0.
    const int32_t center = DictionaryUtils::Get(*player.World, "user", "upgrades", "40100");
    const Dictionary* item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(center);
    return DictionaryUtils::GetIntOrDefault(item, "invasion_squad_reward_coef", 0);
}

// ---- What clients are told

Ref<Dictionary> PracticeSquads::BriefOf(const PracticeSquad& squad) const {
    return Record({{"id", squad.Id},
                   {"name", squad.Name},
                   {"badge", WriteField(squad.Badge)},
                   {"lvl", squad.Level},
                   {"exp", squad.Exp}});
}

int32_t PracticeSquads::FameOf(std::vector<int32_t> members) {
    const LoyaltyHelper::Items shares = LoyaltyHelper::GetFameToSquadItems();
    // Places are counted from 1 after sorting, so the most famous member gets the share of the
    // first place whatever order the caller used. A place without a share adds nothing.
    std::ranges::sort(members, std::greater());
    int32_t fame = 0, place = 0;
    for (const int32_t own : members) {
        const auto share = LoyaltyHelper::GetSquadFameItem(++place, &shares);
        if (share) fame += LoyaltyHelper::GetFame(own, /*loyaltyPercents=*/100, share->fame_pct);
    }
    return fame;
}

int32_t PracticeSquads::FameOf(const PracticeSquad& squad) {
    std::vector<int32_t> members;
    for (const PracticeMember& member : squad.Members) {
        // Applicants, and names that no player answers to, bring no fame and take no place in the
        // ranking.
        const PracticePlayer* player = member.Role == Role::apprentice ? nullptr : PlayerNamed(member.Name);
        if (player) members.push_back(DictionaryUtils::Get(*player->World, "user", "stats", "fame"));
    }
    return FameOf(std::move(members));
}

// Each of the computer's players looks in at an hour of his own.
int32_t PracticeSquads::LastActivityOf(const PracticePlayer& player) {
    if (!IsComputer(player.Name)) return player.HeardAt;
    constexpr int64_t day = 86400;
    const int64_t now = _game.NowMilliseconds() / 1000, hour = Strings::Hash(player.Name) & 0xffff;
    // Gives the latest moment that lies "hour" seconds after midnight UTC, never in the future and
    // less than a day old. With now 200000 and hour 30000, the remainder of 170000 is 83600, and
    // the result 116400 is one day plus 30000. The mask keeps hour at 65535 or less, within a day.
    return static_cast<int32_t>(now - (now - hour) % day);
}

Ref<Dictionary> PracticeSquads::ParamsOf(const PracticePlayer& player) const {
    return Record({{"ccLevel", RaidSide{.World = player.World}.CenterLevel()},
                   {"hasGoldenPass", player.HasGoldenPass(_game.NowMilliseconds() / 1000)}});
}

Ref<Dictionary> PracticeSquads::DetailsOf(const PracticeSquad& squad) {
    const Ref<Dictionary> details = BriefOf(squad);
    const auto members = New<List>();
    // Applicants are listed too, told apart by their "type", while "members_count" and
    // "total_fame" leave them out.
    for (const PracticeMember& member : squad.Members) {
        const PracticePlayer* player = PlayerNamed(member.Name);
        if (!player) continue;
        const auto stat = [&](std::string_view key) {
            return DictionaryUtils::Get(*player->World, "user", "stats", key);
        };
        members->Add(Record({{"name", member.Name},
                             {"uid", player->Uid},
                             {"type", static_cast<int32_t>(member.Role)},
                             {"level", stat("level")},
                             {"fame", stat("fame")},
                             {"squad_units_donated_weekly", member.Donated},
                             {"participate_in_wars", member.InWars},
                             {"last_activity", LastActivityOf(*player)},
                             {"user_params", ParamsOf(*player)}}));
    }
    details->Set("description", squad.Description);
    details->Set("type", static_cast<int32_t>(squad.Type));
    details->Set("min_fame", squad.MinFame);
    details->Set("total_fame", FameOf(squad));
    details->Set("members", members);
    details->Set("members_count", squad.Count());
    // Called last, so it finds the record complete; while nobody has set it, calling it would
    // throw.
    if (AddScores) AddScores(squad, *details);
    return details;
}

} // namespace orvanta
