/*
 * Gives the computer-run members of a squad a life of their own by turning what a player does into
 * appointments on the game's agenda. A client command or a join books a named appointment under
 * the player's Uid some seconds ahead; when it falls due, the player and his squad are looked up
 * again and the deed bound to that name runs. The deeds change squads or online records and speak
 * through the hub. What must not happen twice, or too soon, is remembered in the player's Kept
 * dictionary. Invite and Chat skip the agenda and act at once inside the OnWorld callbacks.
 */
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "features/squad/SquadMembersHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "net/messages/SquadMessages.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeHub.h"
#include "practice/PracticeLetters.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/RaidArchive.h"
#include "practice/squads/PracticeSquads.h"
#include "sync/records/ChatMessage.h"
#include "sync/records/SquadType.h"

namespace orvanta {
namespace {

using namespace Halvex;
using rules::Int;
using rules::Record;

// Serves as two limits: BringPilot seeks pilots while a squad counts fewer than 5, and PilotFor
// takes them only from squads that count 6 or more.
constexpr int32_t enoughMembers = 5;               // for a war
// Pilots come one per appointment, so filling a squad from 1 to 5 takes four of them, at least 40
// seconds.
constexpr int32_t hesitation = 8, wayOfPilot = 10; // seconds

// What the computer's players do in a squad of their own accord, once the player has done the like: a mate asks for
// units or a fragment, a pilot of another squad applies, and a battle is shown around. Who has no squad is invited, and
// who leads a small one finds pilots for it.
class PracticeMates : public PracticeFeature {
public:
    explicit PracticeMates(const Server& server) : _game(server.Game), _hub(server.Hub), _archive(server.Game) {
        // One send_request books three appointments for the same moment. Each needs a name of its
        // own, since the name is what leads the agenda to the deed, and each deed decides for
        // itself whether there is anything to do.
        Answer("send_request", "request of a mate for units", &PracticeMates::AskForUnits);
        Answer("send_request", "application of a pilot", &PracticeMates::Apply);
        Answer("send_request", "replay of a mate", &PracticeMates::PlanReplay);
        Answer("send_card_request", "request of a mate for a fragment", &PracticeMates::AskForFragment);
        Answer("send_special_event_resource_request", "request of a mate for ornaments",
               &PracticeMates::AskForOrnaments);
        OnAppointment(welcome, &PracticeMates::Welcome);
        OnAppointment(nextPilot, &PracticeMates::BringPilot);
        OnAppointment(replay, &PracticeMates::ShareReplay);
        _game.Squads().Joined = [this](const PracticePlayer& player) {
            _game.Agenda().Add(Now() + hesitation, welcome, player.Uid);
        };
        _game.OnWorld([this](PracticeExchange& exchange) { Invite(exchange.Player); });
        _game.OnWorld([this](PracticeExchange& exchange) { Chat(exchange.Player); });
        _game.OnWorld([this](PracticeExchange& exchange) { FindPilots(exchange.Player); });
        // These commands can change who is in the squad or whom it admits. FindPilots only books;
        // whether a pilot is wanted is decided in BringPilot when the appointment is due.
        for (const char* command : {"squad_create", "squad_accept_invite", "squad_kick", "squad_change_settings"})
            _game.OnCommand(command,
                            [this](PracticeExchange& exchange, const Dictionary&) { FindPilots(exchange.Player); });
    }

private:
    // What the agenda calls them
    static constexpr const char *welcome = "welcome to a squad", *nextPilot = "pilot for a small squad",
                                *replay = "fought replay of a mate";
    using Deed = void (PracticeMates::*)(PracticeSquad& squad, PracticePlayer& player);
    void Answer(const char* command, const char* name, Deed deed);
    void OnAppointment(const char* name, Deed deed);
    // Whole seconds of the game's time, rounded down: 1,500,999 ms gives 1500. Appointments are
    // booked in this unit.
    int32_t Now() const { return static_cast<int32_t>(_game.NowMilliseconds() / 1000); }
    void AskForUnits(PracticeSquad& squad, PracticePlayer& player);
    void AskForFragment(PracticeSquad& squad, PracticePlayer& player);
    void AskForOrnaments(PracticeSquad& squad, PracticePlayer& player);
    void Apply(PracticeSquad& squad, PracticePlayer& player);
    void FindPilots(const PracticePlayer& commander);
    void BringPilot(PracticeSquad& squad, PracticePlayer& commander);
    const PracticePlayer* PilotFor(const PracticeSquad& squad, const PracticePlayer& player) const;
    void Tell(const PracticePlayer& player, const PracticeSquad& squad) const; // that it has changed
    void PlanReplay(PracticeSquad& squad, PracticePlayer& player);
    void ShareReplay(PracticeSquad& squad, PracticePlayer& player);
    void Welcome(PracticeSquad& squad, PracticePlayer& player);
    void Invite(PracticePlayer& player);
    void Write(PracticePlayer& reader, const PracticeSquad& squad, Ref<Dictionary> command, Dictionary shown);
    void Chat(PracticePlayer& player);
    const PracticePlayer* MateOf(const PracticePlayer& player) const; // of the computer

    PracticeGame& _game;
    PracticeHub& _hub;
    RaidArchive _archive;
};

// Binds the deed to the name once, then books it anew for each command. The callback keeps name as
// a bare pointer, so pass a literal or another string that lives as long as the game. A repeated
// exchange books nothing, or the mates would react twice to one request.
void PracticeMates::Answer(const char* command, const char* name, Deed deed) {
    OnAppointment(name, deed);
    _game.OnCommand(command, [this, name](PracticeExchange& exchange, const Dictionary&) {
        if (!exchange.IsRepeated) _game.Agenda().Add(Now() + hesitation, name, exchange.Player.Uid);
    });
}

void PracticeMates::OnAppointment(const char* name, Deed deed) {
    _game.Agenda().On(name, [this, deed](const PracticeAppointment& due) {
        // Looked up when due and not when booked, because the player may have left his squad
        // meanwhile; then the appointment lapses. Deeds can therefore rely on an existing player
        // who is in the given squad.
        const Ref<PracticePlayer>* player = _game.State().Players.Find(due.Key);
        PracticeSquad* squad = player ? _game.Squads().Of((*player)->Name) : nullptr;
        if (squad) (this->*deed)(*squad, **player);
    });
}

const PracticePlayer* PracticeMates::MateOf(const PracticePlayer& player) const {
    // The first computer-run mate in the squad's order is taken, so successive requests tend to
    // come from the same one. A squad without any gives null, and callers then do nothing.
    for (const std::string& mate : _game.Squads().MatesOf(player.Name))
        if (_game.Squads().IsComputer(mate)) return _game.Squads().PlayerNamed(mate);
    return nullptr;
}

// ---- Requests

void PracticeMates::AskForUnits(PracticeSquad& squad, PracticePlayer& player) {
    constexpr int32_t limit = 20;
    const PracticePlayer* mate = MateOf(player);
    if (!mate) return;
    // The limits live in the mate's online record and not in the chat message. The emplace calls
    // start the lists of donors and units empty, so nothing given for an earlier request counts
    // towards this one.
    _hub.ChangeOnline(mate->Name, [&](OnlineRecordData& record) {
        record.DonateState = DonateState{.SquadId = squad.Id, .Limit = limit, .LimitLeft = limit};
        record.DonatedUsers.emplace();
        record.DonatedUnits.emplace();
    });
    const auto message = New<ChatMessage>();
    message->type = ChatMessageMode::DonateMessage;
    message->locale = player.Locale;
    message->message = _game.Content().Say("practice_mate_asks", player.Locale);
    _hub.SayToSquad(squad, mate->Name, *message);
}

static int32_t FragmentOf(const PracticePlayer& player) { // one that he could give
    const Dictionary* fragments = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigFragments();
    for (const auto& [code, record] : *fragments) {
        const Dictionary& fragment = *record.AsDictionary();
        // The count is found in the world under cards, then class, then fragment number: class 3
        // and number 2 are read at cards/3/2. The first fragment with a count above zero wins, and
        // 0 as a result means that he has none.
        const int32_t count =
            DictionaryUtils::Get(*player.World, "cards", std::to_string(Int(fragment, "card_class_id")),
                                 std::to_string(Int(fragment, "fragment_num")));
        if (count > 0) return Int(fragment, "code");
    }
    return 0;
}

void PracticeMates::AskForFragment(PracticeSquad& squad, PracticePlayer& player) {
    constexpr int32_t limit = 3;
    const PracticePlayer* mate = MateOf(player);
    const int32_t fragment = FragmentOf(player);
    // Asks only for something the player holds, so that he is able to answer the request.
    if (!mate || fragment == 0) return;
    _hub.ChangeOnline(mate->Name, [&](OnlineRecordData& record) {
        // A fresh Counts drops whatever an earlier request left in the state, and the record of
        // donations is emptied along with it.
        record.FragmentState = Counts();
        for (const char* key : {"l", "ll"}) (*record.FragmentState)[key] = limit;
        (*record.FragmentState)["ul"] = 1;
        (*record.FragmentState)["cc"] = fragment;
        record.FragmentDonated.emplace();
    });
    const auto message = New<ChatMessage>();
    message->type = ChatMessageMode::DonateMessage;
    // Units, fragments and ornaments share the type DonateMessage; this flag is what sets a
    // fragment request apart, and special_event does the same for ornaments.
    message->fragment = true;
    _hub.SayToSquad(squad, mate->Name, *message);
}

void PracticeMates::AskForOrnaments(PracticeSquad& squad, PracticePlayer& player) {
    // At 2 from one donor, a request for 5 takes three of them: 2 + 2 + 1.
    constexpr int32_t limit = 5, limitOfOneDonor = 2;
    const PracticePlayer* mate = MateOf(player);
    if (!mate) return;
    _hub.ChangeOnline(mate->Name, [&](OnlineRecordData& record) {
        record.SpecialEventState = Counts();
        for (const char* key : {"l", "ll"}) (*record.SpecialEventState)[key] = limit;
        (*record.SpecialEventState)["ul"] = limitOfOneDonor;
        (*record.SpecialEventState)["evc"] = DictionaryUtils::Get(*player.World, "special_event", "data", "code");
        record.SpecialEventDonated.emplace();
    });
    const auto message = New<ChatMessage>();
    message->type = ChatMessageMode::DonateMessage;
    message->special_event = true;
    _hub.SayToSquad(squad, mate->Name, *message);
}

// As strong as the player, if possible. Nobody leaves a squad that is small itself.
const PracticePlayer* PracticeMates::PilotFor(const PracticeSquad& squad, const PracticePlayer& player) const {
    // Strength is compared by the level of the center alone, computed from a side that has nothing
    // but its world filled in.
    const auto centerOf = [](const PracticePlayer& one) { return RaidSide{.World = one.World}.CenterLevel(); };
    const PracticePlayer* best = nullptr;
    int32_t least = 0;
    for (const Ref<PracticeSquad>& other : _game.Squads().All()) {
        if (other.get() == &squad || other->Count() <= enoughMembers) continue;
        for (const PracticeMember& member : other->Members) {
            // Only a plain recruit run by the computer may move, so no squad loses an officer or a
            // real player. Names in Rejected are passed over, which keeps a pilot who was turned
            // down from coming back.
            const bool isFree = member.Role == SquadMemberRole::recruit && _game.Squads().IsComputer(member.Name) &&
                                std::ranges::count(squad.Rejected, member.Name) == 0;
            const PracticePlayer* pilot = isFree ? _game.Squads().PlayerNamed(member.Name) : nullptr;
            if (!pilot) continue;
            const int32_t away = std::abs(centerOf(*pilot) - centerOf(player));
            // A tie keeps the earlier pilot. For a player of level 5 and pilots of 7, 4 and 6, the
            // distances are 2, 1 and 1, and the one of level 4 stays chosen.
            if (best && away >= least) continue;
            best = pilot;
            least = away;
        }
    }
    return best;
}

void PracticeMates::Tell(const PracticePlayer& player, const PracticeSquad& squad) const {
    // A player without a session is simply not told.
    if (PracticeSession* session = _hub.Named(UserName(player.Name)))
        PracticeHub::Tell(*session, "OnSquadChanged", SquadChangedResponse{SquadId(squad.Id)});
}

static bool HasApplicant(const PracticeSquad& squad) {
    // Members lists applicants too, while Count() leaves them out: 4 counted among 5 listed means
    // that one is waiting.
    return squad.Count() < std::ssize(squad.Members);
}

void PracticeMates::Apply(PracticeSquad& squad, PracticePlayer& player) {
    // One applicant at a time: while one waits for an answer, no second is sought. This is the
    // only test here, as the deed runs both after send_request and from BringPilot, which has made
    // its own tests before.
    const PracticePlayer* pilot = HasApplicant(squad) ? nullptr : PilotFor(squad, player);
    if (!pilot) return;
    _game.Squads().Join(squad, pilot->Name, SquadMemberRole::apprentice);
    Tell(player, squad);
    const auto message = New<ChatMessage>(); // The client's own words ask the question.
    message->type = ChatMessageMode::YesNoMessage;
    _hub.SayToSquad(squad, pilot->Name, *message);
}

// They come one after the other, until there are enough for a war, or they apply, as the squad's settings say.
void PracticeMates::FindPilots(const PracticePlayer& commander) {
    // Several triggers may come within the ten seconds; the search for a pending appointment keeps
    // them from bringing several pilots at once.
    if (!commander.IsGuest && !_game.Agenda().Find(nextPilot, commander.Uid))
        _game.Agenda().Add(Now() + wayOfPilot, nextPilot, commander.Uid);
}

void PracticeMates::BringPilot(PracticeSquad& squad, PracticePlayer& commander) {
    // Tested now and not at booking, since the squad may have filled up, closed or changed hands
    // in between. The role matters because FindPilots books for any player who is not a guest,
    // commander or not.
    const bool isSought = squad.Type != SquadType::closed && squad.Count() < enoughMembers && !HasApplicant(squad) &&
                          squad.Find(commander.Name)->Role == SquadMemberRole::commander;
    // An application waits for the commander's answer, so this way books no further pilot. The
    // next one is sought after another world or one of the squad commands.
    if (isSought && squad.Type == SquadType::invite_only) return Apply(squad, commander);
    const PracticePlayer* found = isSought ? PilotFor(squad, commander) : nullptr;
    if (!found) return;
    _game.Squads().Join(squad, found->Name, SquadMemberRole::recruit);
    _hub.TellSquad(squad, "OnSquadJoined",
                   SquadJoinedResponse{SquadId(squad.Id), UserUid(found->Uid), UserName(found->Name)});
    Tell(commander, squad);
    // Books the next pilot, which makes a chain. From 2 members, three appointments bring the
    // count to 5, and the fourth finds nothing to seek and ends it.
    FindPilots(commander);
}

// Who comes home after a day finds a new line of somebody.
void PracticeMates::Chat(PracticePlayer& player) {
    // With 20 hours instead of 24, a player who comes at nine one day and at seven the next, 22
    // hours later, still gets his line.
    constexpr int32_t pause = 20 * 3600, lines = 7; // seconds; how many are written in the texts
    PracticeSquad* squad = player.IsGuest ? nullptr : _game.Squads().Of(player.Name);
    if (!squad) return;
    const int32_t now = Now(), since = squad->Find(player.Name)->Since; // Somebody has greeted him.
    // The waiting starts with his time of joining. If that is unset, it starts now, and the
    // difference of 0 ends the first call without a line.
    player.Kept->Add("mates_spoke_at", since > 0 ? since : now);
    if (now - Int(*player.Kept, "mates_spoke_at") < pause) return;
    const int32_t number = Int(*player.Kept, "mates_lines", 0);
    player.Kept->Set("mates_spoke_at", now);
    player.Kept->Set("mates_lines", number + 1);
    _hub.AnswerTo(player.Name, "practice_mate_says_" + std::to_string(number % lines)).Forget();
}

// ---- A battle that a mate has fought

void PracticeMates::PlanReplay(PracticeSquad& squad, PracticePlayer& player) {
    constexpr int32_t units = 40;
    const PracticePlayer* mate = MateOf(player);
    // The key holds the id of the raid and also marks that the player has had his replay, so this
    // happens once for each player.
    if (!mate || player.Kept->Contains("saw_replay")) return;
    // The loop ends with the first opponent from outside the squad. If there is none, nothing is
    // kept and a later request tries again.
    for (const Ref<PracticePlayer>& opponent : _game.ComputerPlayers()) {
        if (_game.Squads().Of(opponent->Name) == &squad) continue;
        const Ref<Raid> raid = _archive.Begin(*mate, *opponent);
        _archive.PlanShow(*raid, units);
        player.Kept->Set("saw_replay", raid->Id);
        return _game.Agenda().Add(Now(), replay, player.Uid);
    }
}

// The checker fights by our clock, whatever moment of the game this is.
void PracticeMates::ShareReplay(PracticeSquad& squad, PracticePlayer& player) {
    const int32_t id = Int(*player.Kept, "saw_replay");
    // While the raid is still waiting to be fought, the deed books itself again one second ahead
    // and so polls until the id is gone from the list.
    if (std::ranges::count(_archive.Waiting(), id, &Value::ToInt) > 0)
        return _game.Agenda().Add(static_cast<int32_t>(_game.State().Clock.Milliseconds() / 1000) + 1, replay,
                                  player.Uid);
    const Ref<Raid> raid = _archive.Load(id);
    // Nothing is shown if the raid cannot be loaded or is still a mere plan after it has left the
    // list.
    if (!raid || raid->IsPlan) return;
    _archive.ConcludeShow(*raid);
    const Ref<Dictionary> summary = raid->Summary();
    const auto message = New<ChatMessage>();
    message->type = ChatMessageMode::ShareReplayMessage;
    message->message = raid->Attacker.Name + " - " + raid->Defender.Name;
    message->replay_ident = raid->Ident();
    message->attacker_name = raid->Attacker.Name;
    message->defender_name = raid->Defender.Name;
    const PracticeSquad* enemies = _game.Squads().Of(raid->Defender.Name); // Clients show their badge by his name.
    // The defender may have no squad; then the name stays empty and the default badge is shown.
    message->attacker_squad = enemies ? enemies->Name : "";
    message->attacker_squad_badge = enemies ? New<Badge>(enemies->Badge) : Badge::GetDefaultBage();
    message->is_attack = true;
    message->stars = Int(*summary, "stars", 0);
    message->damage_percent = Int(*summary, "damage_percent", 0);
    message->trophy_count = Int(*summary, "fame_for_attacker", 0);
    message->ai_version = BuildSettingsAsset().aiVersion;
    _hub.SayToSquad(squad, raid->Attacker.Name, *message);
}

// ---- Letters

void PracticeMates::Write(PracticePlayer& reader, const PracticeSquad& squad, Ref<Dictionary> command,
                          Dictionary shown) {
    constexpr int32_t messageFromSquad = 2;
    // Invite has already put in a type of 0 and Welcome has put in none, so this one is added
    // while the fields below are set.
    shown.Add("type", messageFromSquad);
    shown.Set("squad_id", squad.Id);
    shown.Set("squad_badge", WriteField(squad.Badge));
    shown.Set("show_button", true);
    PracticeLetters(_game, reader).Add(std::move(command), New<Dictionary>(shown));
}

void PracticeMates::Welcome(PracticeSquad& squad, PracticePlayer& player) {
    _hub.SpeakTo(player.Name, "practice_mate_greets");
    // The greeting above is for every newcomer, but the letter is signed by the commander and so
    // is written only if the computer runs him.
    const auto commander = std::ranges::find(squad.Members, SquadMemberRole::commander, &PracticeMember::Role);
    if (commander == squad.Members.end() || !_game.Squads().IsComputer(commander->Name)) return;
    Write(player, squad, Record({{"cmd", "read_letter"}, {"object_code", 40101}, {"object_id", 1}}),
          {{"title", commander->Name}, {"text", "practice_squad_welcome"}, {"button_text", "ds_ok"}});
}

// A squad that is open to him writes once, and keeps him a place for some days. He needs a hall for it.
void PracticeMates::Invite(PracticePlayer& player) {
    // The key is set only when a letter is really written. A player who has no hall yet, or finds
    // no open squad, is looked at again with his next world.
    if (player.IsGuest || player.Kept->Contains("invited") || _game.Squads().Of(player.Name) ||
        DictionaryUtils::Get(*player.World, "user", "squad", "built") < 1)
        return;
    constexpr int32_t threeDays = 3 * 24 * 3600;
    const int32_t fame = DictionaryUtils::Get(*player.World, "user", "stats", "fame");
    const auto keptUntil = New<List>(ValueKind::Text);
    // The end of the three days as a moment in seconds, now + 259200, held as text because it
    // fills a parameter of the letter's text.
    keptUntil->Add(std::to_string(_game.NowMilliseconds() / 1000 + threeDays));
    const auto isOpen = [fame](const Ref<PracticeSquad>& squad) {
        return squad->Type == SquadType::open && squad->MinFame <= fame;
    };
    const auto found = std::ranges::find_if(_game.Squads().All(), isOpen);
    for (const auto& [id, object] : *(*player.World)["map"].AsDictionary()) {
        const int32_t code = Int(*object.AsDictionary(), "code", 0);
        // Dividing by 100 drops the last two digits, so the hall is found whatever they are: 1201
        // and 1207 would both give 12. The command below needs the code and id of this very
        // object.
        if (found == _game.Squads().All().end() || code / 100 != ConfigConstants::squad_build_code / 100) continue;
        player.Kept->Set("invited", true);
        return Write(player, **found,
                     Record({{"cmd", "squad_join_open"},
                             {"object_code", code},
                             {"object_id", rules::Int(id)},
                             {"squad_id", (*found)->Id}}),
                     {{"type", 0},
                      {"title", (*found)->Name},
                      {"text", "practice_squad_invitation"},
                      {"text_params", keptUntil},
                      {"alternative_timer_strings", true},
                      {"time_in_future_string", "practice_for_time"},
                      {"time_without_sec", true},
                      {"button_text", "fsqc_join_button"}});
    }
}

// The unnamed namespace keeps this name apart from the equally named objects of other features.
const PracticeFeature::Registered<PracticeMates> feature;

} // namespace
} // namespace orvanta
