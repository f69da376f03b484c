#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"

namespace orvanta {
namespace {

using rules::Record;

constexpr int32_t squadId = 1;

// There is one squad, which players share with some of the computer's.
class PracticeSquad : public PracticeFeature {
public:
    explicit PracticeSquad(const Server& server) : _game(server.Game) {
        _game.OnWorld([this](PracticeExchange& exchange) { AddSquad(exchange); });
        _game.OnCommand("squad_get_info",
                        [this](PracticeExchange& exchange, const Dictionary&) { AddSquad(exchange); });
    }

private:
    void AddSquad(PracticeExchange& exchange) const;

    PracticeGame& _game;
};

void PracticeSquad::AddSquad(PracticeExchange& exchange) const {
    const auto badge = Record({{"dc", 0}, {"bc", 40090160}, {"ic", 240240240}, {"b", "back_1"}, {"i", "icon_1"}});
    const auto members = New<List>();
    const auto add = [&](const std::string& name, const std::string& uid, int32_t role) {
        members->Add(Record({{"name", name}, {"uid", uid}, {"type", role}, {"level", 1}, {"fame", 100}}));
    };
    for (const std::string& name : PracticeGame::ComputerMembers())
        add(name, "computer-" + name, members->Count() == 0 ? 0 : 2);
    for (const auto& [uid, player] : _game.State().Players) add(player->Name, uid, 2);

    const auto squad = Record({{"id", squadId}, {"name", "First Light"}, {"badge", badge}, {"lvl", 1}, {"exp", 0}});
    const Ref<Dictionary> details = squad->Copy();
    details->Set("description", "They hold the line where the sun comes up.");
    details->Set("members", members);
    details->Set("members_count", members->Count());
    squad->Set("role", 2);
    exchange.System->Set("squad_id", squadId);
    exchange.Answer->Set("squad", squad);
    exchange.Answer->Set("squads", Record({{std::to_string(squadId), details}}));
}

const PracticeFeature::Registered<PracticeSquad> feature;

} // namespace
} // namespace orvanta
