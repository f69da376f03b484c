#include "config/ConfigConstants.h"
#include "engine/base/tasks/Frame.h"
#include "features/squad/SquadMembersHelper.h"
#include "net/messages/SquadMessages.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeHub.h"
#include "practice/PracticePlayer.h"
#include "practice/squads/PracticeSquads.h"
#include "sync/records/ChatMessage.h"

namespace orvanta {
namespace {

using namespace Halvex;

// What the computer's players do in a squad of their own accord. Once the player has asked for units, one of his mates
// asks too, and a pilot of another squad applies.
class PracticeMates : public PracticeFeature {
public:
    explicit PracticeMates(const Server& server) : _game(server.Game), _hub(server.Hub), _life(server.Life) {
        _game.OnCommand("send_request", [this](PracticeExchange& exchange, const Dictionary&) {
            if (!exchange.IsRepeated) Answer(exchange.Player.Name).Forget();
        });
    }

private:
    Task<> Answer(std::string player);
    void AskForUnits(PracticeSquad& squad, const std::string& player);
    void Apply(PracticeSquad& squad, const std::string& player);

    PracticeGame& _game;
    PracticeHub& _hub;
    CancellationToken _life;
};

Task<> PracticeMates::Answer(std::string player) {
    constexpr float hesitation = 8;
    if (co_await Frame::Delay(hesitation, TimeKind::Real, _life).Quietly()) co_return;
    PracticeSquad* squad = _game.Squads().Of(player);
    if (!squad) co_return;
    AskForUnits(*squad, player);
    Apply(*squad, player);
    _game.Save();
}

void PracticeMates::AskForUnits(PracticeSquad& squad, const std::string& player) {
    constexpr int32_t limit = 20;
    for (const std::string& mate : _game.Squads().MatesOf(player)) {
        if (!_game.Squads().IsComputer(mate)) continue;
        _hub.ChangeOnline(mate, [&](OnlineRecordData& record) {
            record.DonateState = DonateState{.SquadId = squad.Id, .Limit = limit, .LimitLeft = limit};
            record.DonatedUsers.emplace();
            record.DonatedUnits.emplace();
        });
        const auto message = New<ChatMessage>();
        message->type = ChatMessageMode::DonateMessage;
        message->message = "Anything that shoots is welcome!";
        return _hub.SayToSquad(squad, mate, *message);
    }
}

void PracticeMates::Apply(PracticeSquad& squad, const std::string& player) {
    const auto hasApplied = [](const PracticeMember& member) { return member.Role == SquadMemberRole::apprentice; };
    if (std::ranges::any_of(squad.Members, hasApplied)) return;
    for (const Ref<PracticeSquad>& other : _game.Squads().All()) {
        if (other.get() == &squad) continue;
        for (const PracticeMember& pilot : other->Members) {
            if (!_game.Squads().IsComputer(pilot.Name) || pilot.Role != SquadMemberRole::recruit) continue;
            _game.Squads().Join(squad, std::string(pilot.Name), SquadMemberRole::apprentice);
            if (PracticeSession* session = _hub.Named(UserName(player)))
                PracticeHub::Tell(*session, "OnSquadChanged", SquadChangedResponse{SquadId(squad.Id)});
            return;
        }
    }
}

const PracticeFeature::Registered<PracticeMates> feature;

} // namespace
} // namespace orvanta
