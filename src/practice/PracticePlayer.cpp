#include "practice/PracticePlayer.h"

#include "engine/base/text/Json.h"
#include "engine/scene/Files.h"

namespace orvanta {

Ref<PracticeState> PracticeState::Load(const std::string& path) {
    auto state = New<PracticeState>();
    if (const auto bytes = Files::Read(path)) {
        const Value tree = Json::Read({reinterpret_cast<const char*>(bytes->data()), bytes->size()});
        if (tree.AsDictionary() == nullptr) throw JsonError(path + " holds no players");
        ReadFields(*tree.AsDictionary(), *state);
    }
    return state;
}

void PracticeState::Save(const std::string& path) const {
    const std::string text = Json::Write(WriteFields(*this));
    Files::Write(path, BytesView(reinterpret_cast<const uint8_t*>(text.data()), text.size()));
}

PracticePlayer* PracticeState::Named(std::string_view name) const {
    for (const auto& [uid, player] : Players) {
        if (player->Name == name) return player.get();
    }
    return nullptr;
}

} // namespace orvanta
