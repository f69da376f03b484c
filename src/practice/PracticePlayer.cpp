#include "practice/PracticePlayer.h"

#include "engine/base/text/Json.h"
#include "practice/KeptJson.h"
#include "practice/squads/PracticeSquads.h"
#include "practice/wars/PracticeWar.h"
#include "sync/records/SquadType.h"

namespace orvanta {

PracticeState::PracticeState() = default;
PracticeState::~PracticeState() = default;

Ref<PracticeState> PracticeState::Load(const std::string& path) {
    auto state = New<PracticeState>();
    if (const Ref<Dictionary> tree = KeptJson::Read(path)) ReadFields(*tree, *state);
    return state;
}

void PracticeState::Save(const std::string& path) const {
    KeptJson::Write(path, Json::Write(WriteFields(*this)));
}

PracticePlayer* PracticeState::Named(std::string_view name) const {
    for (const auto& [uid, player] : Players) {
        if (player->Name == name) return player.get();
    }
    return nullptr;
}

} // namespace orvanta
