#include "practice/battles/Raiders.h"

#include "battle/objects/ObjectStates.h"
#include "core/log/zoLog.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Rivals.h"

namespace orvanta {

using namespace rules;

static constexpr std::string_view comingKey = "raid_on_him";
static constexpr int32_t secondsOfAbsence = 1200, secondsBeforeScouts = 300, secondsOfShield = 4 * 3600;
// Our seconds. The player waits for the fight; a journey can wait longer, however crowded its machine is.
static constexpr float longestFight = 15, longestFightOfJourney = 90;

Raiders::Raiders(PracticeGame& game, RaidArchive& archive, const Rivals& rivals, CancellationToken life)
    : _game(game)
    , _archive(archive)
    , _rivals(rivals)
    , _life(std::move(life)) {}

void Raiders::SayAbsence(int32_t seconds) {
    _game.State().Clock.Skipped += seconds;
    _absenceSaid = seconds;
}

// It comes in the middle of the time in which nothing has protected him.
Task<> Raiders::ComeTo(Ref<PracticePlayer> player, int32_t awaySince) {
    const RaidSide side{.World = player->World};
    const auto now = static_cast<int32_t>(_game.NowMilliseconds() / 1000);
    if (_game.FollowsClients) awaySince = now - std::exchange(_absenceSaid, 0);
    const int32_t exposedSince = std::max(awaySince, side.Number("other", "shield")),
                  least = Rivals::ScoutsComeFirstTo(*player) ? secondsBeforeScouts : secondsOfAbsence;
    const bool mayCome = !player->IsGuest && side.Number("tutor", "completed") == 1;
    if (!mayCome || now - exposedSince < least) co_return;
    Attack(*player, *Record({{"at", exposedSince + (now - exposedSince) / 2}}));
    const Value coming = (*player->Kept)[comingKey];
    const Deadline patience(_game.FollowsClients ? longestFightOfJourney : longestFight, TimeKind::Real);
    const auto isOver = [&] { return patience.IsReached() || std::ranges::count(_archive.Waiting(), coming) == 0; };
    if (co_await Frame::Until(isOver, _life).Quietly()) co_return;
    const Ref<Raid> raid = _archive.Load(coming.ToInt());
    if (!raid || !raid->IsPlan) co_return;
    zoLog::Warn("Raiders", "Nobody has come, since the fight took too long.");
    player->Kept->Remove(comingKey);
    _archive.Forget(raid->Id);
}

void Raiders::Attack(PracticePlayer& player, const Dictionary& wish) {
    const Ref<Raid> raid = _rivals.RaidOn(player, wish);
    if (!raid) return;
    FinishWork(raid->Defender, raid->ScannedAt);
    _archive.Forget(Int(*player.Kept, comingKey, 0));
    _archive.Store(*raid);
    // He waits for this one. What was fought in wars meanwhile has time, but for the battle that runs.
    List& waiting = _archive.Waiting();
    waiting.Insert(std::min(1, waiting.Count()), raid->Id);
    player.Kept->Set(comingKey, raid->Id);
}

// His own world stays as it is: the game shows him what was finished while he was away.
void Raiders::FinishWork(RaidSide& side, int32_t until) const {
    const Ref<Dictionary> objects = (*side.World)["map"].AsDictionary()->Copy();
    for (const auto& [id, value] : *objects) {
        const Dictionary& object = *value.AsDictionary();
        const int32_t state = Int(object, "state", 0), at = Int(object, "at", 0);
        const bool endsByItself =
            state == ObjectStates::Building || state == ObjectStates::Working || state == ObjectStates::Broken;
        if (!endsByItself || at == 0 || at > until) continue;
        _game.Rules().Carry(side.World, *Record({{"cmd", "on_finish"},
                                                 {"object_id", id},
                                                 {"object_code", object["code"]},
                                                 {"at", at},
                                                 {"changes", "ignore"}}));
    }
}

static void TakeChanges(Dictionary& own, const Dictionary& before, const Dictionary& after, bool areAmounts) {
    for (const auto& [key, value] : after) {
        const Value old = before[key], present = own[key];
        if (value == old) continue;
        if (value.AsDictionary() && old.AsDictionary()) {
            // Another object than the one that was attacked is left alone.
            const Dictionary* part = present.AsDictionary();
            if (part && (*part)["code"] == (*old.AsDictionary())["code"])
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

// Report, replay and losses all follow from the base that was fought.
void Raiders::Settle(PracticePlayer& player) {
    const Ref<Raid> raid = _archive.Load(Int(*player.Kept, comingKey, 0));
    if (!raid || raid->IsPlan) return;
    player.Kept->Remove(comingKey);
    for (const char* key : {"at", "fixed_collect"}) raid->Command->Set(key, raid->ScannedAt);
    raid->Command->Set("battle_started_at", raid->ScannedAt * int64_t(1000));
    raid->Command->Set("battle_trophies", raid->Trophies());
    const Ref<Dictionary> left = raid->Defender.CopyOfWorld();
    if (!_game.Rules().CarryBattle(raid->Attacker.CopyOfWorld(), left, raid->Command, /*claimsChanges=*/false).empty())
        return _archive.Forget(raid->Id);
    TakeOver(*player.World, *raid->Defender.World, *left);
    Dictionary& other = *FindPath(player.World.get(), {"user", "other"})->AsDictionary();
    if (Int(*raid->Command, "stars") > 0)
        other.Set("shield", std::max(Int(other, "shield", 0), raid->ScannedAt + secondsOfShield));
    _archive.Publish(*raid).Set("is_checked", true);
}

} // namespace orvanta
