/*
 * Handles the commands by which players look for, found, join, lead and leave squads, and the
 * answers of the computer's players to applications and invitations. A handler that changes a
 * squad finds it through Squads(), checks what the change requires, and spreads the news with
 * Arrived or Changed; many close with AddSquad, which puts the squad's present state into the
 * answer even if nothing was changed. Applicants stand among the members as apprentices until they
 * are let in. A question to a computer's player waits in the agenda, and its conditions are
 * checked when it is due.
 */
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/values/CryptoUtils.h"
#include "model/modifiers/ModifierValues.h"
#include "net/messages/SquadMessages.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeHub.h"
#include "practice/PracticeLetters.h"
#include "practice/PracticePlayer.h"
#include "practice/squads/PracticeSquads.h"
#include "practice/wars/PracticeWars.h"
#include "sync/records/SquadType.h"

namespace orvanta {
namespace {

using namespace Halvex;
using rules::Record;
using Role = SquadMemberRole;
using Codes = GlobalConstants::ActionsErrorsCodes;

// Joining, leading and leaving squads. A command whose sender has not the right to it changes nothing, and his client
// is told how things stand.
class PracticeSquadLife : public PracticeFeature {
public:
    explicit PracticeSquadLife(const Server& server) : _game(server.Game), _hub(server.Hub) {
        _game.OnWorld([this](PracticeExchange& exchange) { AddSquad(exchange); });
        _game.OnRequest([this](PracticeExchange& exchange) { TellOfNewSquad(exchange); });
        On("squad_get_info", &PracticeSquadLife::ShowSquad);
        On("squad_search", &PracticeSquadLife::Search);
        On("squad_find_to_join", &PracticeSquadLife::Suggest);
        On("squad_join_open", &PracticeSquadLife::Join);
        On("squad_join_by_link", &PracticeSquadLife::JoinByLink);
        On("squad_send_request", &PracticeSquadLife::Apply);
        On("squad_invite_friend", &PracticeSquadLife::Invite);
        On("squad_create", &PracticeSquadLife::Found);
        On("squad_leave", &PracticeSquadLife::Leave);
        On("squad_kick", &PracticeSquadLife::Kick);
        On("squad_accept_invite", &PracticeSquadLife::Accept);
        On("squad_reject_invite", &PracticeSquadLife::Reject);
        On("squad_change_settings", &PracticeSquadLife::ChangeSettings);
        On("squad_war_participate", &PracticeSquadLife::Participate);
        On("add_favourite_squad", &PracticeSquadLife::AddFavourite);
        On("remove_favourite_squad", &PracticeSquadLife::RemoveFavourite);
        const std::pair<const char*, Role> roles[] = {{"squad_make_commander", Role::commander},
                                                      {"squad_make_general", Role::general},
                                                      {"squad_make_major", Role::major},
                                                      {"squad_make_sergeant", Role::sergeant},
                                                      {"squad_make_recruit", Role::recruit}};
        // The role is captured by value, since the array ends with the constructor. What comes as
        // "uid" is used as a member's name, for that is what Find looks for.
        for (const auto& [name, role] : roles) {
            _game.OnCommand(name, [this, role](PracticeExchange& exchange, const Dictionary& command) {
                ChangeRole(exchange, command["uid"].ToText(), role);
            });
        }
        OnAppointment(application, &PracticeSquadLife::AnswerApplication);
        OnAppointment(invitation, &PracticeSquadLife::AnswerInvitation);
        // Founding has two halves. This one decides whether the rules carry the command out, and
        // marks the answer if not; Found looks for that mark, so the judge has to run first.
        _game.SetJudge("squad_create", [this](PracticeExchange& exchange, const Dictionary& command) {
            return JudgeFounding(exchange, command);
        });
    }

private:
    using Handler = void (PracticeSquadLife::*)(PracticeExchange& exchange, const Dictionary& command);
    void On(const char* name, Handler handler) {
        _game.OnCommand(name, [this, handler](PracticeExchange& exchange, const Dictionary& command) {
            (this->*handler)(exchange, command);
        });
    }
    PracticeSquads& Squads() const { return _game.Squads(); }

    // What the agenda calls the answers of the computer's players
    static constexpr const char *application = "answer to an application", *invitation = "answer to an invitation";
    using Answer = void (PracticeSquadLife::*)(PracticePlayer& player, PracticeSquad& squad, const std::string& asked);
    void OnAppointment(const char* name, Answer answer);
    void AnswerApplication(PracticePlayer& player, PracticeSquad& squad, const std::string& asked);
    void AnswerInvitation(PracticePlayer& player, PracticeSquad& squad, const std::string& asked);
    void Agree(const char* name, const PracticePlayer& player, const PracticeSquad& squad, const std::string& asked);
    void Write(PracticePlayer& reader, const PracticeSquad& squad, const std::string& writer, const char* text);

    void AddSquad(PracticeExchange& exchange) const;
    void TellOfNewSquad(PracticeExchange& exchange);
    void ShowSquad(PracticeExchange& exchange, const Dictionary& command);
    void Search(PracticeExchange& exchange, const Dictionary& command);
    void Suggest(PracticeExchange& exchange, const Dictionary& command);
    void Join(PracticeExchange& exchange, const Dictionary& command);
    void JoinByLink(PracticeExchange& exchange, const Dictionary& command);
    void Apply(PracticeExchange& exchange, const Dictionary& command);
    void Invite(PracticeExchange& exchange, const Dictionary& command);
    std::string JudgeFounding(PracticeExchange& exchange, const Dictionary& command);
    void Found(PracticeExchange& exchange, const Dictionary& command);
    void Leave(PracticeExchange& exchange, const Dictionary& command);
    void Kick(PracticeExchange& exchange, const Dictionary& command);
    void Accept(PracticeExchange& exchange, const Dictionary& command);
    void Reject(PracticeExchange& exchange, const Dictionary& command);
    void ChangeRole(PracticeExchange& exchange, const std::string& member, Role role);
    void ChangeSettings(PracticeExchange& exchange, const Dictionary& command);
    void Participate(PracticeExchange& exchange, const Dictionary& command);
    void AddFavourite(PracticeExchange& exchange, const Dictionary& command);
    void RemoveFavourite(PracticeExchange& exchange, const Dictionary& command);

    Ref<Dictionary> DetailsFor(const PracticePlayer& viewer, const PracticeSquad& squad) const;
    // The player must stand in the squad, since the member found is used at once. Callers take the
    // squad from Squads().Of for this very player.
    Role RoleOf(const PracticePlayer& player, PracticeSquad& squad) const { return squad.Find(player.Name)->Role; }
    // The chat shows an application to every member, and whoever sees it may answer.
    bool MayAnswerApplicants(const PracticePlayer& player, PracticeSquad& squad) const {
        return SquadMembersHelper::CanAcceptToSquadChatMessage(RoleOf(player, squad));
    }
    static void Explain(PracticeExchange& exchange, const Dictionary& command, std::string_view code,
                        std::string_view text);
    void Enter(PracticeExchange& exchange, const Dictionary& command, PracticeSquad* squad, bool isInvited);
    static std::string SignatureOf(const PracticePlayer& host, const PracticeSquad& squad);
    void Arrived(const std::string& player, const PracticeSquad& squad);
    void Changed(const PracticeSquad& squad, const std::string& by);

    PracticeGame& _game;
    PracticeHub& _hub;
    std::map<std::string, int32_t> _told; // by uid: the squad that the player knows as his
};

// ---- What clients see

Ref<Dictionary> PracticeSquadLife::DetailsFor(const PracticePlayer& viewer, const PracticeSquad& squad) const {
    const Ref<Dictionary> details = Squads().DetailsOf(squad);
    const std::string id = std::to_string(squad.Id);
    details->Set("is_favorite", DictionaryUtils::Get(*viewer.Kept, "favourites", id) == 1);
    // How the members fare online is added for the viewer's own squad alone. The comparison is by
    // address, so the squad passed in has to be the object that Squads() keeps, not a copy.
    if (Squads().Of(viewer.Name) != &squad) return details;
    const auto onlines = New<Dictionary>();
    for (const PracticeMember& member : squad.Members) {
        const auto known = _hub.Onlines().find(member.Name);
        // A member without an online record gets an empty one, and the version is raised to at
        // least 1, so that each member has an entry.
        const OnlineRecordData record = known == _hub.Onlines().end() ? OnlineRecordData() : known->second;
        onlines->Set(member.Name, Record({{"online", WriteField(record)}, {"version", std::max(record.Version, 1)}}));
    }
    details->Set("onlines", onlines);
    return details;
}

void PracticeSquadLife::AddSquad(PracticeExchange& exchange) const {
    PracticeSquad* squad = Squads().Of(exchange.Player.Name);
    if (!squad) return;
    const Ref<Dictionary> brief = Squads().BriefOf(*squad);
    brief->Set("role", static_cast<int32_t>(RoleOf(exchange.Player, *squad)));
    const Ref<Dictionary> details = DetailsFor(exchange.Player, *squad);
    // The answer carries the squad twice, in brief as "squad" and in full under its id in
    // "squads". Both get the same state of war, so that they do not contradict each other.
    for (const Ref<Dictionary>& record : {brief, details}) {
        record->Set("squad_war_state", static_cast<int32_t>(_game.Wars().StateOf(squad->Id)));
        record->Set("last_matchmaking_run", _game.Wars().LastMatching());
    }
    brief->Set("events_counter", _game.Wars().EventsOf(squad->Id));
    if (PracticeWars::AreOlder()) _game.Wars().AddOlderWar(*squad, *details);
    exchange.Answer->Set("squad", brief);
    exchange.Answer->Set("squads", Record({{std::to_string(squad->Id), details}}));
}

// Somebody may have let him in while he did something else.
void PracticeSquadLife::TellOfNewSquad(PracticeExchange& exchange) {
    if (exchange.Player.IsGuest) return;
    const int32_t squad = Squads().IdOf(exchange.Player.Name);
    // Stores the present squad and yields the one known before; a uid not seen yet starts from 0.
    // It is noted even if nothing is added below, because the news then goes another way.
    const bool isNew = std::exchange(_told[exchange.Player.Uid], squad) != squad;
    // With NeedsWorld the handler for worlds adds the squad, and an answer that already has
    // "squad" needs no second one. For a player who has lost his squad AddSquad adds nothing.
    if (isNew && !exchange.NeedsWorld && !exchange.Answer->Contains("squad")) AddSquad(exchange);
}

void PracticeSquadLife::ShowSquad(PracticeExchange& exchange, const Dictionary& command) {
    const PracticeSquad* squad = Squads().Find(rules::Int(command, "squad_id"));
    const int32_t tournament = rules::Int(command, "tournament_id", 0);
    // One's own squad goes through AddSquad, which also gives the role and the state of war. With
    // a tournament it takes the longer way like any other, since the results are added there.
    if (squad == Squads().Of(exchange.Player.Name) && tournament == 0) return AddSquad(exchange);
    const auto found = New<Dictionary>();
    if (squad) {
        const Ref<Dictionary> details = DetailsFor(exchange.Player, *squad);
        if (tournament != 0) Squads().AddResults(*squad, *details, tournament);
        found->Set(std::to_string(squad->Id), details);
    }
    exchange.Answer->Set("squads", found);
}

static bool HasName(const PracticeSquad& squad, std::string_view part) {
    // The casts are needed because std::tolower is undefined for negative values, and a char
    // beyond ASCII may be one.
    const auto isSame = [](char a, char b) { return std::tolower(uint8_t(a)) == std::tolower(uint8_t(b)); };
    // For an empty part the search yields an empty range, so an empty name finds no squad at all
    // rather than every one.
    return !std::ranges::search(squad.Name, part, isSame).empty();
}

void PracticeSquadLife::Search(PracticeExchange& exchange, const Dictionary& command) {
    const auto found = New<List>();
    for (const Ref<PracticeSquad>& squad : Squads().All())
        if (HasName(*squad, command["name_search"].ToText())) found->Add(DetailsFor(exchange.Player, *squad));
    exchange.Answer->Set("squad_search_results", found);
}

void PracticeSquadLife::Suggest(PracticeExchange& exchange, const Dictionary&) {
    const auto found = New<List>();
    for (const Ref<PracticeSquad>& squad : Squads().All())
        if (squad->Type != SquadType::closed) found->Add(DetailsFor(exchange.Player, *squad));
    exchange.Answer->Set("squad_search_results_random", found);
}

// ---- News for the others

void PracticeSquadLife::Arrived(const std::string& player, const PracticeSquad& squad) {
    // Called after a successful Join, so the squad that is told already contains the new member.
    // He gets his mates shown if he has a session, and Squads().Joined is called for people but
    // not for the computer's players.
    const PracticePlayer* who = Squads().PlayerNamed(player);
    _hub.TellSquad(squad, "OnSquadJoined",
                   SquadJoinedResponse{SquadId(squad.Id), UserUid(who ? who->Uid : ""), UserName(player)});
    _hub.SayIfOnline(player, /*online=*/true);
    if (PracticeSession* session = _hub.Named(UserName(player))) _hub.ShowMates(*session);
    if (who && !Squads().IsComputer(player)) Squads().Joined(*who);
}

void PracticeSquadLife::Changed(const PracticeSquad& squad, const std::string& by) {
    for (const PracticeMember& member : squad.Members) {
        // Whoever caused the change is left out, as he knows of it. Applicants are not told
        // either, nor is a member without a session.
        PracticeSession* session = member.Name == by ? nullptr : _hub.Named(UserName(member.Name));
        if (session && member.Role != Role::apprentice)
            PracticeHub::Tell(*session, "OnSquadChanged", SquadChangedResponse{SquadId(squad.Id)});
    }
}

// ---- Coming

// The game goes on, and shows the text.
void PracticeSquadLife::Explain(PracticeExchange& exchange, const Dictionary& command, std::string_view code,
                                std::string_view text) {
    exchange.Errors->Add(Record({{"code", code},
                                 {"action_num", command["action_num"]},
                                 {"notify_only", true},
                                 {"ignore", true},
                                 {"message_code", text},
                                 {"show_message", true}}));
}

// A letter may have brought the invitation. It stays until somebody has come by it.
void PracticeSquadLife::Enter(PracticeExchange& exchange, const Dictionary& command, PracticeSquad* squad,
                              bool isInvited) {
    const std::string& name = exchange.Player.Name;
    const int32_t letter = rules::Int(command, "action_id", 0),
                  fame = DictionaryUtils::Get(*exchange.Player.World, "user", "stats", "fame");
    // A repeated command that has already brought him in must not end in the message that he has
    // to leave his squad first.
    if (exchange.IsRepeated && squad && squad == Squads().Of(name)) return;
    // An invitation opens the squad whatever its type and the fame it asks for. Without one the
    // squad must be open and the fame sufficient: where 200 is asked, 200 is enough and 199 is
    // not.
    const bool isOpen = squad && (isInvited || (squad->Type == SquadType::open && fame >= squad->MinFame));
    const bool isFree = !Squads().Of(name);
    if (isOpen && isFree && Squads().Join(*squad, name, Role::recruit)) {
        PracticeLetters(_game, exchange.Player).Remove(letter);
        Arrived(name, *squad);
        return Changed(*squad, name);
    }
    // While the squad exists the letter goes back to the player, who may leave his present squad,
    // or find a place free later, and then use it again.
    if (squad)
        PracticeLetters(_game, exchange.Player).Return(letter);
    else
        PracticeLetters(_game, exchange.Player).Remove(letter); // It has ended.
    // Open to him, and he is free, yet Join has failed: this is taken to mean that the squad is
    // full. Otherwise the text depends on whether he has a squad to leave; one that no longer
    // exists is reported as closed.
    if (isOpen && isFree) return Explain(exchange, command, Codes::YourSquadIsFull, "ds_squad_is_full");
    Explain(exchange, command, Codes::BadAction, isFree ? "practice_squad_closed" : "practice_squad_left_first");
}

void PracticeSquadLife::Join(PracticeExchange& exchange, const Dictionary& command) {
    Enter(exchange, command, Squads().Find(rules::Int(command, "squad_id")), /*isInvited=*/false);
    AddSquad(exchange);
}

std::string PracticeSquadLife::SignatureOf(const PracticePlayer& host, const PracticeSquad& squad) {
    // Nothing is stored, as the signature can be worked out again when it comes back. It ties the
    // host to one squad: for squad 12 and uid "ab" the digest is that of "12ab".
    return host.Name + ":" + CryptoUtils::GetMd5HexDigestFromString(std::to_string(squad.Id) + host.Uid);
}

// "squad_invite" is the signature of the member who has sent the link or the letter. With it every squad is open.
void PracticeSquadLife::JoinByLink(PracticeExchange& exchange, const Dictionary& command) {
    PracticeSquad* squad = Squads().Find(rules::Int(command, "squad_id"));
    // Cut at the last colon, because a name may contain one and the digest does not: "a:b:" with a
    // digest after it gives "a:b". Without a colon rfind returns npos, the largest size, and min
    // makes the whole text the host.
    const std::string invite = command["squad_invite"].ToText(),
                      host = invite.substr(0, std::min(invite.rfind(':'), invite.size()));
    // The host must still stand in the squad, so an invitation lapses when its sender has gone.
    const PracticePlayer* known = squad && squad->Find(host) ? Squads().PlayerNamed(host) : nullptr;
    const bool isInvited = known && invite == SignatureOf(*known, *squad);
    // What comes from a letter has an action_id and goes on even with a wrong signature, so that
    // Enter can return or remove the letter and tell the player why.
    if (!isInvited && !command.Contains("action_id")) return; // A forged link says nothing.
    Enter(exchange, command, squad, isInvited);
    // The world brings the squad with it through AddSquad, which therefore is not called here as
    // it is in Join.
    exchange.NeedsWorld = true;
}

// ---- Questions, and what the computer's players answer

void PracticeSquadLife::Agree(const char* name, const PracticePlayer& player, const PracticeSquad& squad,
                              const std::string& asked) {
    constexpr int32_t timeToDecide = 60;
    // The agenda gets an id and names, not pointers, because the squad or the player may be gone
    // when the minute is over.
    _game.Agenda().Add(static_cast<int32_t>(_game.NowMilliseconds() / 1000) + timeToDecide, name, player.Uid,
                       Record({{"squad", squad.Id}, {"asked", asked}}));
}

void PracticeSquadLife::OnAppointment(const char* name, Answer answer) {
    _game.Agenda().On(name, [this, answer](const PracticeAppointment& due) {
        // The key is the uid of the person who waits for the answer, and "asked" names the
        // computer's player who gives it. If the person or the squad is no longer found, the
        // matter lapses without a word.
        const Ref<PracticePlayer>* player = _game.State().Players.Find(due.Key);
        const Dictionary& agreed = *due.Agreed.AsDictionary();
        PracticeSquad* squad = Squads().Find(rules::Int(agreed, "squad"));
        if (player && squad) (this->*answer)(**player, *squad, agreed["asked"].ToText());
    });
}

void PracticeSquadLife::Write(PracticePlayer& reader, const PracticeSquad& squad, const std::string& writer,
                              const char* text) {
    constexpr int32_t messageFromSquad = 2;
    PracticeLetters(_game, reader)
        .Add(Record({{"cmd", "read_letter"}, {"object_code", 40101}, {"object_id", 1}}),
             Record({{"type", messageFromSquad},
                     {"title", writer},
                     {"text", text},
                     {"squad_id", squad.Id},
                     {"squad_badge", WriteField(squad.Badge)},
                     {"show_button", true},
                     {"button_text", "ds_ok"}}));
}

void PracticeSquadLife::Apply(PracticeExchange& exchange, const Dictionary& command) {
    PracticeSquad* squad = Squads().Find(rules::Int(command, "squad_id"));
    const std::string& name = exchange.Player.Name;
    // Nothing happens if the squad does not take applications, if the sender has a squad, or if he
    // already stands in this one. The last check keeps an applicant from being entered twice.
    if (!squad || squad->Type != SquadType::invite_only || Squads().Of(name) || squad->Find(name)) return;
    Squads().Join(*squad, name, Role::apprentice);
    Changed(*squad, name);
    // Every squad has to have a commander, for the iterator is used without comparing it with the
    // end. If he is a person no appointment is made, and the application waits for Accept or
    // Reject.
    const auto commander = std::ranges::find(squad->Members, Role::commander, &PracticeMember::Role);
    if (Squads().IsComputer(commander->Name)) Agree(application, exchange.Player, *squad, commander->Name);
}

void PracticeSquadLife::AnswerApplication(PracticePlayer& player, PracticeSquad& squad, const std::string& asked) {
    const PracticeMember* member = squad.Find(player.Name);
    // In the minute since he applied he may have been let in or turned down by a member.
    if (!member || member->Role != Role::apprentice) return; // He has found another squad.
    const int32_t fame = DictionaryUtils::Get(*player.World, "user", "stats", "fame");
    // Join makes the applicant a recruit. If his fame is too low or Join fails, he is taken off
    // the list below; were he left there, Apply would ignore him the next time he asked this
    // squad.
    if (fame >= squad.MinFame && Squads().Join(squad, player.Name, Role::recruit)) {
        Arrived(player.Name, squad);
        return Changed(squad, "");
    }
    std::erase_if(squad.Members, [&](const PracticeMember& one) { return one.Name == player.Name; });
    Write(player, squad, asked, "practice_application_refused");
}

void PracticeSquadLife::Invite(PracticeExchange& exchange, const Dictionary& command) {
    PracticeSquad* squad = Squads().Of(exchange.Player.Name);
    const std::string name = command["friend_name"].ToText();
    // A repeated command would send a second letter, or put the question to the computer's player
    // twice.
    if (!squad || exchange.IsRepeated || squad->Find(name)) return;
    if (Squads().IsComputer(name)) return Agree(invitation, exchange.Player, *squad, name);
    PracticePlayer* invited = _game.State().Named(name);
    if (!invited) return;
    // The letter carries the command that JoinByLink handles. With the signature in it Enter
    // treats the reader as invited, so that even a closed squad takes him.
    PracticeLetters(_game, *invited)
        .Add(Record({{"cmd", "squad_join_by_link"},
                     {"object_code", 40101},
                     {"object_id", 1},
                     {"squad_id", squad->Id},
                     {"squad_invite", SignatureOf(exchange.Player, *squad)}}),
             Record({{"type", 0},
                     {"title", squad->Name},
                     {"text", "practice_friend_invites"},
                     {"squad_id", squad->Id},
                     {"squad_badge", WriteField(squad->Badge)},
                     {"show_button", true},
                     {"button_text", "fsqc_join_button"}}));
}

// Who leads others, or is far more famous, stays where he is.
void PracticeSquadLife::AnswerInvitation(PracticePlayer& player, PracticeSquad& squad, const std::string& name) {
    constexpr int32_t fameAbove = 500;
    const PracticePlayer* invited = Squads().PlayerNamed(name);
    // If the inviter has left or changed his squad in the meantime, there is nothing to join and
    // no letter is written.
    if (!invited || Squads().Of(player.Name) != &squad) return;
    const auto fameOf = [](const PracticePlayer& one) {
        return DictionaryUtils::Get(*one.World, "user", "stats", "fame");
    };
    PracticeSquad* former = Squads().Of(name);
    const bool isFree = !former || former->Find(name)->Role == Role::recruit;
    // An inviter with 300 fame can win players with up to 800. Join stands last in the condition
    // because it changes the squad, and must not run when the invitation is to be refused.
    if (isFree && fameOf(*invited) <= fameOf(player) + fameAbove && Squads().Join(squad, name, Role::recruit)) {
        Arrived(name, squad);
        return Changed(squad, "");
    }
    Write(player, squad, name, "practice_invitation_refused");
}

// A name that is taken costs nothing. The client has paid already, and gets its resources back.
std::string PracticeSquadLife::JudgeFounding(PracticeExchange& exchange, const Dictionary& command) {
    const std::string name = command["name"].ToText();
    // Names are compared exactly, unlike in Search: "Wolves" and "wolves" can stand side by side.
    const bool isTaken = std::ranges::any_of(Squads().All(), [&](const auto& squad) { return squad->Name == name; });
    // Here alone the rules carry the command out in the sender's world. On the way below that
    // world is left as it was, so the resources and the shield put into the answer are those from
    // before the payment, and the mark keeps Found from making a squad.
    if (!isTaken && !Squads().Of(exchange.Player.Name)) return _game.Rules().Carry(exchange.Player.World, command);
    const auto resources = New<Dictionary>();
    for (const char* resource : {"minerals", "uranium", "spice"})
        resources->Set(resource, DictionaryUtils::Get(*exchange.Player.World, "user", "resources", resource));
    exchange.Answer->Set("resources", resources);
    exchange.Answer->Set("shield", DictionaryUtils::Get(*exchange.Player.World, "user", "other", "shield"));
    exchange.Answer->Set("squad_create_failure", true);
    return "";
}

void PracticeSquadLife::Found(PracticeExchange& exchange, const Dictionary& command) {
    // A repeated command must not found a second squad; it just gets the present state. The name
    // is set here because ChangeSettings, which takes the rest from the same command, leaves it
    // alone.
    if (!exchange.Answer->Contains("squad_create_failure") && !exchange.IsRepeated) {
        PracticeSquad& squad = Squads().Found(exchange.Player.Name);
        squad.Name = command["name"].ToText();
        ChangeSettings(exchange, command);
    }
    AddSquad(exchange);
}

// ---- Leading

void PracticeSquadLife::ChangeSettings(PracticeExchange& exchange, const Dictionary& command) {
    PracticeSquad* squad = Squads().Of(exchange.Player.Name);
    if (squad && SquadMembersHelper::CanEditSquadInfo(RoleOf(exchange.Player, *squad))) {
        squad->Description = command["description"].ToText();
        squad->MinFame = rules::Int(command, "min_fame");
        squad->Type = static_cast<SquadType>(rules::Int(command, "type"));
        // The badge stays as it was when the command brings none, while description, fame and type
        // are overwritten in any case.
        if (command["badge"].AsDictionary()) ReadField(command["badge"], squad->Badge);
        Changed(*squad, exchange.Player.Name);
    }
    AddSquad(exchange);
}

void PracticeSquadLife::Accept(PracticeExchange& exchange, const Dictionary& command) {
    PracticeSquad* squad = Squads().Of(exchange.Player.Name);
    const List* names = command["uids"].AsList();
    if (squad && names && MayAnswerApplicants(exchange.Player, *squad)) {
        bool isFull = false;
        for (const Value& name : *names) {
            const PracticeMember* member = squad->Find(name.ToText());
            // The entries of "uids" are used as names. Whoever has gone, or was let in by another
            // member before, is passed over.
            if (!member || member->Role != Role::apprentice) continue;
            // The loop goes on after a failure. With one place left and three applicants the first
            // comes in, the other two remain applicants, and a single message tells that the squad
            // is full.
            if (Squads().Join(*squad, name.ToText(), Role::recruit))
                Arrived(name.ToText(), *squad);
            else
                isFull = true;
        }
        if (isFull) Explain(exchange, command, Codes::YourSquadIsFull, "err_aec_your_squad_is_full");
        Changed(*squad, exchange.Player.Name);
    }
    AddSquad(exchange);
}

void PracticeSquadLife::Reject(PracticeExchange& exchange, const Dictionary& command) {
    PracticeSquad* squad = Squads().Of(exchange.Player.Name);
    const List* names = command["uids"].AsList();
    if (squad && names && MayAnswerApplicants(exchange.Player, *squad)) {
        // The test also writes letters and fills Rejected, which works because erase_if puts it to
        // each member just once. The computer's players are noted by name, while people are told
        // by letter.
        std::erase_if(squad->Members, [&](const PracticeMember& member) {
            const bool isMeant =
                member.Role == Role::apprentice && std::ranges::count(*names, member.Name, &Value::ToText) > 0;
            if (isMeant && Squads().IsComputer(member.Name)) squad->Rejected.push_back(member.Name);
            if (PracticePlayer* person = isMeant ? _game.State().Named(member.Name) : nullptr)
                Write(*person, *squad, exchange.Player.Name, "practice_application_refused");
            return isMeant;
        });
    }
    AddSquad(exchange);
}

void PracticeSquadLife::ChangeRole(PracticeExchange& exchange, const std::string& member, Role role) {
    PracticeSquad* squad = Squads().Of(exchange.Player.Name);
    const PracticeMember* target = squad ? squad->Find(member) : nullptr;
    const Role own = squad ? RoleOf(exchange.Player, *squad) : Role::apprentice;
    // Two rights are needed: to lead the member in his present role, and to give the new one. An
    // applicant cannot be raised this way; he has to be let in first.
    if (target && target->Role != Role::apprentice && PracticeSquads::Leads(own, target->Role) &&
        PracticeSquads::MayGive(own, role)) {
        Squads().Promote(*squad, member, role);
        Changed(*squad, exchange.Player.Name);
    }
    AddSquad(exchange);
}

void PracticeSquadLife::Kick(PracticeExchange& exchange, const Dictionary& command) {
    PracticeSquad* squad = Squads().Of(exchange.Player.Name);
    const std::string name = command["uid"].ToText();
    const PracticeMember* target = squad ? squad->Find(name) : nullptr;
    if (target && PracticeSquads::Leads(RoleOf(exchange.Player, *squad), target->Role)) {
        const PracticePlayer* player = Squads().PlayerNamed(name);
        // Sent before he is taken off the list, so that the squad which is told still includes
        // him.
        _hub.TellSquad(*squad, "OnSquadKicked",
                       SquadKickedResponse{SquadId(squad->Id), UserUid(player ? player->Uid : ""), UserName(name)});
        // Has to be settled before the erasing, after which target must not be used any more. An
        // applicant who is turned out gets no letter.
        PracticePlayer* person = target->Role == Role::apprentice ? nullptr : _game.State().Named(name);
        std::erase_if(squad->Members, [&](const PracticeMember& member) { return member.Name == name; });
        if (person) Write(*person, *squad, exchange.Player.Name, "fsjcs_kicked_out"); // He may be away.
        Changed(*squad, exchange.Player.Name);
    }
    AddSquad(exchange);
}

// ---- Leaving, and what concerns the player alone

void PracticeSquadLife::Leave(PracticeExchange& exchange, const Dictionary&) {
    const std::string& name = exchange.Player.Name;
    const PracticeSquad* left = Squads().Of(name);
    if (!left) return;
    const Ref<const PracticeSquad> squad(left); // It ends with its last member.
    // The farewell and the news that he is offline go out while he is still a member. Changed
    // comes after Leave, when the list no longer has him and the others can fetch it anew.
    _hub.TellSquad(*squad, "OnSquadLeft",
                   SquadLeftResponse{SquadId(squad->Id), UserUid(exchange.Player.Uid), UserName(name)});
    _hub.SayIfOnline(name, /*online=*/false);
    Squads().Leave(name);
    Changed(*squad, name);
}

void PracticeSquadLife::Participate(PracticeExchange& exchange, const Dictionary& command) {
    PracticeSquad* squad = Squads().Of(exchange.Player.Name);
    if (squad) squad->Find(exchange.Player.Name)->InWars = command["participate"].ToBool();
}

static Dictionary& FavouritesOf(PracticePlayer& player) {
    // Made on first use, so callers can rely on a dictionary. Its keys are squad ids as text, and
    // the value 1 is what DetailsFor looks for.
    if (!player.Kept->Contains("favourites")) player.Kept->Set("favourites", New<Dictionary>());
    return *(*player.Kept)["favourites"].AsDictionary();
}

void PracticeSquadLife::AddFavourite(PracticeExchange& exchange, const Dictionary& command) {
    // The id is not looked up among the squads, so the entry may name one that does not exist.
    FavouritesOf(exchange.Player).Set(command["squad_id"].ToText(), 1);
}

void PracticeSquadLife::RemoveFavourite(PracticeExchange& exchange, const Dictionary& command) {
    FavouritesOf(exchange.Player).Remove(command["squad_id"].ToText());
}

const PracticeFeature::Registered<PracticeSquadLife> feature;

} // namespace
} // namespace orvanta
