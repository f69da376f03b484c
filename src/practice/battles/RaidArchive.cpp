/*
 * Keeps raids on disk, one file for each, and an index of them in the game's own state: the last
 * id given, the summaries from newest to oldest, and the ids that wait for the checker. A raid
 * gets its id in Begin, lives only in memory until Store writes it, and enters the summaries
 * through Publish, which also drops those beyond the limit together with their files.
 */
#include "practice/battles/RaidArchive.h"

#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "engine/base/text/Json.h"
#include "engine/scene/Files.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/KeptJson.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Landing.h"

namespace orvanta {

static constexpr int32_t raidsKept = 60; // of each person, and of those among the computer's players

Dictionary& RaidArchive::Kept() const {
    Dictionary& kept = *_game.State().Kept;
    kept.Add("raids", New<Dictionary>());
    return *kept["raids"].AsDictionary();
}

List& RaidArchive::ListNamed(std::string_view name) const {
    Kept().Add(name, New<List>());
    return *Kept()[name].AsList();
}

std::string RaidArchive::PathOf(int32_t id) const {
    return _game.DataFolder() + "/raids/" + std::to_string(id) + ".json";
}

Ref<Raid> RaidArchive::Begin(const PracticePlayer& attacker, const PracticePlayer& defender) {
    const auto raid = New<Raid>();
    // The number is used up at once, so a raid that is never stored can't share its id, and thus
    // its file, with a later one.
    raid->Id = rules::Int(Kept(), "last_id", 0) + 1;
    Kept().Set("last_id", raid->Id);
    raid->ScannedAt = static_cast<int32_t>(_game.NowMilliseconds() / 1000);
    raid->Attacker = RaidSide::Of(attacker);
    raid->Defender = RaidSide::Of(defender);
    return raid;
}

Ref<Raid> RaidArchive::Load(int32_t id) const {
    Ref<Raid> raid;
    const auto take = [&](const Dictionary& stored) {
        raid = New<Raid>();
        ReadFields(stored, *raid);
    };
    try {
        return id > 0 && KeptJson::Read(PathOf(id), take) ? raid : nullptr;
    } catch (const FileError& error) { // Its players go on without it.
        zoLog::Error("RaidArchive", error.Message());
        return nullptr;
    }
}

void RaidArchive::Store(const Raid& raid) const {
    std::filesystem::create_directories(_game.DataFolder() + "/raids");
    KeptJson::Write(PathOf(raid.Id), Json::Write(WriteFields(raid)));
}

void RaidArchive::Forget(int32_t id) {
    KeptJson::Delete(PathOf(id));
}

void RaidArchive::PlanShow(Raid& raid, int32_t units) const {
    raid.Recruit(units);
    raid.Dismiss(units);
    raid.PlanAttack(ConfigConstants::battle_time, Landing::Any(raid.Id));
    Store(raid);
    // The file comes first, because the checker loads the raid by this id and skips one that it
    // can't find.
    Waiting().Add(raid.Id);
}

void RaidArchive::Reckon(Raid& raid) const {
    raid.Command->Set("battle_trophies", raid.Trophies());
    _game.Rules().CarryBattle(raid.Attacker.CopyOfWorld(), raid.Defender.CopyOfWorld(), raid.Command,
                              /*claimsChanges=*/false);
}

void RaidArchive::ConcludeShow(Raid& raid) {
    if (SummaryWith("ident", raid.Ident())) return;
    raid.Command->Set("at", raid.ScannedAt);
    Reckon(raid);
    Publish(raid).Set("is_checked", true);
}

Dictionary& RaidArchive::Publish(const Raid& raid) {
    Store(raid);
    const Ref<Dictionary> summary = raid.Summary();
    // ForgetOldest counts from the front, so the new summary has none before it and is kept. That
    // keeps the returned reference valid.
    Summaries().Insert(0, summary);
    ForgetOldest();
    return *summary;
}

// Whatever others fight, a person keeps his own reports.
void RaidArchive::ForgetOldest() {
    std::map<std::string, int32_t> newer; // by uid; the computer's players have none
    List& summaries = Summaries();
    for (int32_t place = 0; place < summaries.Count();) {
        const Dictionary& summary = *summaries[place].AsDictionary();
        std::set<std::string> owners;
        for (const char* side : {"attacker_uid", "defender_uid"})
            if (_game.State().Players.Contains(summary[side].ToText())) owners.insert(summary[side].ToText());
        if (owners.empty()) owners.insert("");
        // The counter of each owner has to move, so this visits them all instead of stopping at
        // the first with room. With 60 newer raids of his own, a person's raid goes, unless the
        // other side is a person who still has room.
        const bool isKept =
            std::ranges::count_if(owners, [&](const auto& uid) { return newer[uid]++ < raidsKept; }) > 0;
        if (isKept) {
            ++place;
            continue;
        }
        // The id must be read before the summary is removed. The place stays as it is, since the
        // next summary moves into it.
        Forget(rules::Int(summary, "id"));
        summaries.RemoveAt(place);
    }
}

Dictionary* RaidArchive::SummaryWith(std::string_view key, const Value& value) const {
    const Ref<List> found = SummariesWith(key, value);
    // The entry is shared with the summaries, so it outlives this list, and what a caller sets in
    // it is kept.
    return found->Count() > 0 ? (*found)[0].AsDictionary() : nullptr;
}

Ref<List> RaidArchive::SummariesWith(std::string_view key, const Value& value) const {
    const auto found = New<List>();
    for (const Value& summary : Summaries()) {
        if ((*summary.AsDictionary())[key].ToText() == value.ToText()) found->Add(summary);
    }
    return found;
}

} // namespace orvanta
