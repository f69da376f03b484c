#include "practice/battles/Raiders.h"

#include "battle/objects/ObjectStates.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Rivals.h"

namespace orvanta {

using namespace rules;

static constexpr std::string_view comingKey = "raid_on_him";
static constexpr const char* raidName = "raid";
static constexpr int32_t secondsOfShield = 4 * 3600;
// Our seconds. The player waits for the fight; a journey can wait longer, however crowded its machine is.
static constexpr float longestFight = 15, longestFightOfJourney = 90;

Raiders::Raiders(PracticeGame& game, RaidArchive& archive, const Rivals& rivals, CancellationToken life)
    : _game(game)
    , _archive(archive)
    , _rivals(rivals)
    , _life(std::move(life)) {
    _game.Agenda().On(raidName, [this](const PracticeAppointment& raid) {
        if (const Ref<PracticePlayer>* player = _game.State().Players.Find(raid.Key)) Attack(**player);
    });
    for (const auto& [uid, player] : _game.State().Players) Expect(*player);
}

void Raiders::Expect(const PracticePlayer& player) {
    const RaidSide side{.World = player.World};
    const bool mayCome = !player.IsGuest && player.HeardAt != 0 && side.Number("tutor", "completed") == 1,
               isAgreed = _game.Agenda().Find(raidName, player.Uid) || player.Kept->Contains(comingKey);
    if (!mayCome || isAgreed) return;
    const int32_t exposedSince = std::max(player.HeardAt, side.Number("other", "shield"));
    _game.Agenda().Add(exposedSince + Rivals::SecondsBeforeRaidOn(player), raidName, player.Uid);
}

void Raiders::CallOff(const PracticePlayer& player) {
    _game.Agenda().Remove(raidName, player.Uid);
}

void Raiders::PassAbsence(int32_t seconds) {
    for (const auto& [uid, player] : _game.State().Players) Expect(*player);
    _game.State().Clock.Skipped += seconds;
    _game.KeepAgenda();
}

Task<> Raiders::Await(Ref<PracticePlayer> player) {
    const Value coming = (*player->Kept)[comingKey];
    if (coming.IsNone()) co_return;
    const Deadline patience(_game.FollowsClients ? longestFightOfJourney : longestFight, TimeKind::Real);
    const auto isOver = [&] { return patience.IsReached() || std::ranges::count(_archive.Waiting(), coming) == 0; };
    if (co_await Frame::Until(isOver, _life).Quietly()) co_return;
    const Ref<Raid> raid = _archive.Load(coming.ToInt());
    if (!raid || !raid->IsPlan) co_return;
    zoLog::Warn("Raiders", "Nobody has come, since the fight took too long.");
    player->Kept->Remove(comingKey);
    _archive.Forget(raid->Id);
}

// They come to the base as it stands by then, and are as many as it deserves.
void Raiders::Attack(PracticePlayer& player, const Dictionary& wish) {
    PracticePlayer present = player;
    present.World = Value(player.World).DeepCopy().AsDictionary();
    FinishWork(present.World, static_cast<int32_t>(_game.NowMilliseconds() / 1000));
    const Ref<Raid> raid = _rivals.RaidOn(present, wish);
    if (!raid) return;
    _archive.Forget(Int(*player.Kept, comingKey, 0));
    _archive.Store(*raid);
    // He waits for this one. What was fought in wars meanwhile has time, but for the battle that runs.
    List& waiting = _archive.Waiting();
    waiting.Insert(std::min(1, waiting.Count()), raid->Id);
    player.Kept->Set(comingKey, raid->Id);
}

// In the order in which it ends. What begins by itself then may end in time, too.
Ref<Dictionary> Raiders::FinishWork(const Ref<Dictionary>& world, int32_t until) const {
    const auto finished = New<Dictionary>();
    std::set<std::string> stuck;
    while (true) {
        std::string next;
        int32_t code = 0, ended = 0, end = until;
        for (const auto& [id, value] : *(*world)["map"].AsDictionary()) {
            const Dictionary& object = *value.AsDictionary();
            const int32_t state = Int(object, "state", 0), at = Int(object, "at", 0);
            const bool endsByItself =
                state == ObjectStates::Building || state == ObjectStates::Working || state == ObjectStates::Broken;
            if (!endsByItself || at == 0 || at > end || stuck.contains(std::string(id))) continue;
            next = id;
            code = Int(object, "code", 0);
            ended = state;
            end = at;
        }
        if (next.empty()) break;
        _game.Rules().Carry(world, *Record({{"cmd", "on_finish"},
                                            {"object_id", next},
                                            {"object_code", code},
                                            {"at", end},
                                            {"changes", "ignore"}}));
        const Value* at = FindPath(world.get(), {"map", next, "at"});
        if (at && at->ToInt() == end)
            stuck.insert(next);
        else
            finished->Set(next, ended);
    }
    FillPorts(world, until, *finished);
    return finished;
}

// With the game open, freighters bring home what his asteroids yield.
void Raiders::FillPorts(const Ref<Dictionary>& world, int32_t until, Dictionary& finished) const {
    const Dictionary& items = *(*_game.Content().Config())["items"].AsDictionary();
    const auto valueOf = [&](const Value& object, std::string_view key) {
        const Value* value = FindPath(&items, {(*object.AsDictionary())["code"].ToText(), key});
        return value ? value->ToInt() : 0;
    };
    const Ref<Dictionary> map = (*world)["map"].AsDictionary()->Copy();
    for (const auto& [id, value] : *map) {
        const Dictionary& asteroid = *value.AsDictionary();
        if (Int(asteroid, "state", 0) != ObjectStates::CapturedAsteroid) continue;
        const auto port = std::ranges::find_if(*map, [&](const auto& object) {
            return valueOf(object.second, "class_id") == valueOf(value, "SpaceportClass");
        });
        if (port == map->end()) continue;
        const int32_t end = Int(asteroid, "at", 0);
        const bool isLost = end != 0 && end <= until;
        _game.Rules().Carry(world, *Record({{"cmd", isLost ? "on_finish" : "collect_asteroid"},
                                            {"object_id", id},
                                            {"object_code", asteroid["code"]},
                                            {"spaceport_id", (*port).first},
                                            {"at", until},
                                            {"changes", "ignore"}}));
        if (isLost) finished.Set(id, ObjectStates::CapturedAsteroid);
    }
}

static void TakeChanges(Dictionary& own, const Dictionary& before, const Dictionary& after, bool areAmounts) {
    for (const auto& [key, value] : after) {
        const Value old = before[key], present = own[key];
        if (value == old) continue;
        if (value.AsDictionary() && old.AsDictionary()) {
            // Left alone is another object than the one that was attacked, and one that has begun something since.
            const Dictionary *part = present.AsDictionary(), *attacked = old.AsDictionary();
            if (part && (*part)["code"] == (*attacked)["code"] && (*part)["state"] == (*attacked)["state"])
                TakeChanges(*present.AsDictionary(), *old.AsDictionary(), *value.AsDictionary(), areAmounts);
        } else if (areAmounts && value.AsInt()) {
            own.Set(key, std::max(0, Int(own, key, 0) + value.ToInt() - Int(before, key, 0)));
        } else {
            own.Set(key, value);
        }
    }
    for (const auto& [key, value] : before) {
        if (!after.Contains(key)) own.Remove(key);
    }
}

void Raiders::TakeOver(Dictionary& world, const Dictionary& before, const Dictionary& after) {
    for (const auto& [section, values] : after) {
        const Dictionary *old = before[section].AsDictionary(), *now = values.AsDictionary();
        Dictionary* own = world[section].AsDictionary();
        if (own && old && now) TakeChanges(*own, *old, *now, /*areAmounts=*/section == "user");
    }
}

// What a collector still holds stands in its clock, which takes a running boost for an old one, and one that has ended
// for none.
static void AdjustBoosts(const Dictionary& before, const Dictionary& after, int32_t at) {
    for (const auto& [id, value] : *after["map"].AsDictionary()) {
        Dictionary& object = *value.AsDictionary();
        const int32_t since = Int(object, "collected_at", 0), till = Int(object, "boost_till", 0);
        if (till == 0 || since == DictionaryUtils::Get(before, "map", id, "collected_at")) continue;
        object.Set("boost_from", till > at ? std::min(Int(object, "boost_from", 0), since) : till);
    }
}

// Report, replay and losses all follow from the base that was fought. His own is as far as that by now, and his game
// will tell him what was finished in it.
void Raiders::Settle(PracticePlayer& player) {
    player.World->Remove(FinishedObjects);
    const Ref<Raid> raid = _archive.Load(Int(*player.Kept, comingKey, 0));
    if (!raid) player.Kept->Remove(comingKey); // Its file may be damaged. The next one comes all the same.
    if (!raid || raid->IsPlan) return;
    player.Kept->Remove(comingKey);
    const auto isProtected = [&](const RaidSide& side) { return side.Number("other", "shield") > raid->ScannedAt; };
    // He had bought a shield before he left, and it is heard of only now.
    if (isProtected({.World = player.World}) && !isProtected(raid->Defender)) return _archive.Forget(raid->Id);
    for (const char* key : {"at", "fixed_collect"}) raid->Command->Set(key, raid->ScannedAt);
    raid->Command->Set("battle_started_at", raid->ScannedAt * int64_t(1000));
    raid->Command->Set("battle_trophies", raid->Trophies());
    const Ref<Dictionary> left = raid->Defender.CopyOfWorld();
    if (!_game.Rules().CarryBattle(raid->Attacker.CopyOfWorld(), left, raid->Command, /*claimsChanges=*/false).empty())
        return _archive.Forget(raid->Id);
    if (const Ref<Dictionary> finished = FinishWork(player.World, raid->ScannedAt); finished->Count() > 0)
        player.World->Set(FinishedObjects, finished);
    AdjustBoosts(*raid->Defender.World, *left, raid->ScannedAt);
    TakeOver(*player.World, *raid->Defender.World, *left);
    Dictionary& other = *FindPath(player.World.get(), {"user", "other"})->AsDictionary();
    if (Int(*raid->Command, "stars") > 0) {
        other.Set("shield", std::max(Int(other, "shield", 0), raid->ScannedAt + secondsOfShield));
        other.Remove("last_scan_shield_counter"); // of his attacks under the last one
    }
    _archive.Publish(*raid).Set("is_checked", true);
}

} // namespace orvanta
