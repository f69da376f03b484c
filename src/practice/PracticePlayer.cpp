/*
 * Loads and saves what the practice server remembers, and answers questions about a player from
 * his stored data. Save writes the described fields as one JSON tree and Load reads them back, so
 * a member left out of the description does not outlast a restart.
 */
#include "practice/PracticePlayer.h"

#include "core/collections/DictionaryUtils.h"
#include "engine/base/DateTime.h"
#include "engine/base/text/Json.h"
#include "practice/KeptJson.h"
#include "practice/squads/PracticeSquads.h"
#include "practice/wars/PracticeWar.h"
#include "sync/records/SquadType.h"

namespace orvanta {

// Who stays away keeps his last season in his world.
bool PracticePlayer::HasGoldenPass(int64_t now) const {
    if (DictionaryUtils::Get(*World, "pass", "season", "golden") == 0) return false;
    const auto from = DateTime::FromUnixSeconds(DictionaryUtils::Get(*World, "pass", "season", "from")),
               today = DateTime::FromUnixSeconds(now);
    // Both year and month must match: a pass of January ends with January and does not come back a
    // year later.
    return from.Year() == today.Year() && from.Month() == today.Month();
}

Dictionary& PracticePlayer::Merits() const {
    constexpr std::string_view key = "merits";
    if (!Kept->Contains(key)) Kept->Set(key, New<Dictionary>());
    return *(*Kept)[key].AsDictionary();
}

PracticeState::PracticeState() = default;
PracticeState::~PracticeState() = default;

Ref<PracticeState> PracticeState::Load(const std::string& path) {
    Ref<PracticeState> state = New<PracticeState>();
    KeptJson::Read(path, [&](const Dictionary& tree) {
        // A fresh state keeps out whatever an earlier run of this callback may have left half
        // read.
        state = New<PracticeState>();
        if (!tree.Contains("Clock")) state->Clock.TakeOver(tree);
        ReadFields(tree, *state);
        if (state->Situation.empty()) return; // It is older than the rules, and nobody will play it.
        for (const auto& [uid, player] : state->Players) {
            const Value* part = player ? FindPath(player->World.get(), {"user", "other"}) : nullptr;
            // Features reach into these parts without asking, as Merits does with Kept, so a file
            // without them is refused here.
            if (!part || !part->AsDictionary() || !player->Kept) throw FormatError("a player has no whole world");
        }
    });
    state->Clock.Mark();
    return state;
}

void PracticeState::Save(const std::string& path) const {
    KeptJson::Write(path, Json::Write(WriteFields(*this)));
}

// Of several players with the same name, the first in the map's order is found.
PracticePlayer* PracticeState::Named(std::string_view name) const {
    for (const auto& [uid, player] : Players) {
        if (player->Name == name) return player.get();
    }
    return nullptr;
}

} // namespace orvanta
