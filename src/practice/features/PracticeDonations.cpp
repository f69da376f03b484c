/*
 * Carries units, fragments of cards and ornaments between squad members. Except for a war, a
 * request opens an allowance in the asking player's online record; then it is posted to the
 * squad's chat. A player's gift comes in two steps: Donate checks and lowers the allowance, and a
 * later command adds the gift to the record. A computer's mate does both at once, when the
 * appointment that Agree has made falls due. The recipient's own commands then dismiss units or
 * collect fragments and ornaments.
 */
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Peer.h"
#include "features/squad/SquadLevelsHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "net/messages/DonationMessages.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticeConfig.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeHub.h"
#include "practice/PracticePlayer.h"
#include "practice/squads/PracticeSquads.h"
#include "practice/wars/PracticeWars.h"
#include "sync/records/ChatMessage.h"

namespace orvanta {
namespace {

using namespace Halvex;

// The first goes into a request as "l" and "ll", the second as its "ul", and the third into the
// donor's daily limit.
constexpr int32_t fragmentsAsked = 5, fragmentsOfOneDonor = 1, fragmentsGivenADay = 5;

// What squad members ask of each other and give. Requests and gifts stand in the players' online records. The hub
// agrees to a gift first; the donor's command then takes it from his world and puts it into the record. What the
// computer's members will give is agreed when they are asked.
class PracticeDonations : public PracticeFeature {
public:
    explicit PracticeDonations(const Server& server) : _game(server.Game), _hub(server.Hub) {
        _hub.On("DonateUnit", this, &PracticeDonations::Donate);
        _game.OnWorld([this](PracticeExchange& exchange) { ShowFirstGifts(exchange.Player); });
        const auto on = [this](const char* name,
                               void (PracticeDonations::*handler)(PracticeExchange&, const Dictionary&)) {
            // The handler is captured by value, because the lambda that registers it is gone when
            // the constructor ends. A repeated command is dropped here, since most of these
            // handlers add to counters and would count the same gift twice.
            _game.OnCommand(name, [this, handler](PracticeExchange& exchange, const Dictionary& command) {
                if (!exchange.IsRepeated) (this->*handler)(exchange, command);
            });
        };
        on("send_request", &PracticeDonations::AskForUnits);
        on("send_card_request", &PracticeDonations::AskForFragments);
        on("donate_unit", &PracticeDonations::GiveUnit);
        on("donate_unit_to_squad_war", &PracticeDonations::GiveUnitForWar);
        on("donate_card", &PracticeDonations::GiveFragment);
        on("send_special_event_resource_request", &PracticeDonations::AskForOrnaments);
        on("donate_event_resource", &PracticeDonations::GiveOrnament);
        on("transfer_special_event_resources_from_online", &PracticeDonations::CollectOrnaments);
        on("refresh_daily_donate_limit", &PracticeDonations::RefreshDay);
        server.Web.On("/practice/gift", [this](WebQuestion) {
            SurpriseAll();
            return Task<WebAnswer>::Done(WebAnswer());
        });
        // Each kind is both the name of the appointment and the key to its handler, so Agree has
        // to be given the same constants that are registered here.
        OnGift(units, &PracticeDonations::HelpWithUnit);
        OnGift(unitsForWar, &PracticeDonations::HelpWithUnitForWar);
        OnGift(fragment, &PracticeDonations::HelpWithFragment);
        OnGift(ornaments, &PracticeDonations::HelpWithOrnaments);
        _game.Agenda().On(newWeek, [this](const PracticeAppointment&) { BeginWeek(); });
        // Each week plans the next, so a second appointment beside one that already stands would
        // start a second chain of them.
        if (!_game.Agenda().Find(newWeek, "")) PlanNextWeek();
        // These commands go to a judge, which answers with an error code, or with an empty text
        // when the command is accepted.
        _game.SetJudge("remove_unit_from_squad", [this](PracticeExchange& exchange, const Dictionary& command) {
            return Dismiss(exchange.Player, command, &OnlineRecordData::DonatedUnits);
        });
        _game.SetJudge("remove_unit_from_squad_sw", [this](PracticeExchange& exchange, const Dictionary& command) {
            return DismissFromWar(exchange.Player, command);
        });
        _game.SetJudge("transfer_cards_from_online", [this](PracticeExchange& exchange, const Dictionary& command) {
            return Collect(exchange.Player, command);
        });
    }

private:
    DonateUnitResponse Donate(PracticeSession& session, const DonateUnitRequest& request);
    bool Accepts(const std::string& donor, const DonateUnitRequest& request);
    void ShowFirstGifts(const PracticePlayer& player);
    void AskForUnits(PracticeExchange& exchange, const Dictionary& command);
    void AskForFragments(PracticeExchange& exchange, const Dictionary& command);
    void GiveUnit(PracticeExchange& exchange, const Dictionary& command);
    void GiveFragment(PracticeExchange& exchange, const Dictionary& command);
    void AskForOrnaments(PracticeExchange& exchange, const Dictionary& command);
    void GiveOrnament(PracticeExchange& exchange, const Dictionary& command);
    void CollectOrnaments(PracticeExchange& exchange, const Dictionary& command);
    void RefreshDay(PracticeExchange& exchange, const Dictionary& command);
    // The last parameter chooses which counts of the record are meant, so units of the squad
    // building and of the war base share one rule.
    std::string Dismiss(const PracticePlayer& player, const Dictionary& command,
                        std::optional<Counts> OnlineRecordData::*units);
    void GiveUnitForWar(PracticeExchange& exchange, const Dictionary& command);
    std::string DismissFromWar(const PracticePlayer& player, const Dictionary& command);
    std::string Collect(PracticePlayer& player, const Dictionary& command);

    // What the agenda calls the gifts of the computer's members
    static constexpr const char *units = "units of a mate", *unitsForWar = "units of a mate for the war",
                                *fragment = "fragment of a mate", *ornaments = "ornaments of a mate",
                                *newWeek = "week of donations";
    using Help = bool (PracticeDonations::*)(const std::string& mate, const std::string& player); // false: nothing fits
    void OnGift(const char* kind, Help help);
    // Makes appointments only; whether a gift still fits is decided when each falls due. By
    // default there is no limit to the donors.
    void Agree(const PracticePlayer& player, const char* kind, int32_t giftsOfEach, int32_t donors = INT32_MAX);
    bool HelpWithUnit(const std::string& mate, const std::string& player);
    bool HelpWithUnitForWar(const std::string& mate, const std::string& player);
    bool HelpWithFragment(const std::string& mate, const std::string& player);
    bool HelpWithOrnaments(const std::string& mate, const std::string& player);
    int32_t UnitOf(const std::string& mate, int32_t room) const; // the first that fits; 0: none does
    const Dictionary* SquadLevelOf(const std::string& member) const {
        const PracticeSquad* squad = _game.Squads().Of(member);
        return squad ? SquadLevelsHelper::GetSquadLevelConfig(squad->Level) : nullptr;
    }
    std::string Arriving(int32_t unit, const std::string& donor) const { // as good as his squad sends it
        return std::to_string(SquadLevelsHelper::GetArrivingUnit(unit, SquadLevelOf(donor)));
    }
    void BeginWeek();
    void PlanNextWeek();

    int32_t Now() const { return static_cast<int32_t>(_game.NowMilliseconds() / 1000); }
    // Returns a copy, empty for a player the hub has no record of. Writing to it changes nothing
    // for others; changes go through ChangeOnline.
    OnlineRecordData RecordOf(const std::string& player) const {
        const auto known = _hub.Onlines().find(player);
        return known == _hub.Onlines().end() ? OnlineRecordData() : known->second;
    }
    int32_t RoomLeft(const std::string& player) const;
    int32_t RoomLeftForWar(const std::string& player) const; // none while he prepares for no war
    // A unit without a known size has 0, which UnitOf takes as unfit to give.
    static int32_t SpaceOf(int32_t unit) {
        const Dictionary* item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigUnitByCode(unit);
        return DictionaryUtils::GetIntOrDefault(item, "HousingSpace", 0);
    }
    static void MakeRoom(OnlineRecordData& record, const PracticePlayer& player, int32_t squad); // for units
    void SurpriseAll();
    void TellOfGift(const std::string& donor, const std::string& recipient, int32_t code, DonateType type);

    PracticeGame& _game;
    PracticeHub& _hub;
};

// Gives a counter that can be written to, and makes the counts first if the record has none.
// Callers also add to keys that may be new, and rely on those starting at zero.
int32_t& At(std::optional<Counts>& counts, const std::string& key) {
    return (counts ? *counts : counts.emplace())[key];
}

// ---- What the computer's members give, one after the other

void PracticeDonations::Agree(const PracticePlayer& player, const char* kind, int32_t giftsOfEach, int32_t donors) {
    // The gifts are spread out, this many seconds apart. Asked at 1000 with two mates and two
    // gifts of each, the first mate gives at 1003 and 1006, the second at 1009 and 1012.
    constexpr int32_t pause = 3;
    int32_t at = Now();
    for (const std::string& mate : _game.Squads().MatesOf(player.Name)) {
        // The order of the two tests matters: donors is counted down for the computer's members
        // alone, so people in the squad don't use up the number. With donors at 1 the first
        // computer's member is booked and the next ones are passed over.
        if (!_game.Squads().IsComputer(mate) || donors-- <= 0) continue;
        for (int32_t gift = 0; gift < giftsOfEach; ++gift) _game.Agenda().Add(at += pause, kind, player.Uid, mate);
    }
}

void PracticeDonations::OnGift(const char* kind, Help help) {
    _game.Agenda().On(kind, [this, help](const PracticeAppointment& gift) {
        // The appointment holds the player's Uid and the mate's name. Both are looked up again
        // now, as the squad may have changed since Agree. Whether the gift was made is not passed
        // on, so one that no longer fits is not tried again.
        const Ref<PracticePlayer>* player = _game.State().Players.Find(gift.Key);
        const std::string mate = gift.Agreed.ToText();
        // One of them may have left the squad, and the computer's player the game.
        if (player && std::ranges::count(_game.Squads().MatesOf((*player)->Name), mate) > 0 &&
            _game.Squads().IsComputer(mate))
            (this->*help)(mate, (*player)->Name);
    });
}

int32_t PracticeDonations::UnitOf(const std::string& mate, int32_t room) const {
    // The player is used without a check, so the mate must be one the squads know. Both ways to
    // this method have asked IsComputer and taken the name from MatesOf before.
    const Value army = (*_game.Squads().PlayerNamed(mate)->World)["army"];
    if (!army.AsDictionary()) return 0;
    for (const auto& [code, entry] : *army.AsDictionary()) {
        const int32_t unit = Strings::ParseInt(code).value_or(0), space = SpaceOf(unit);
        // With no room left nothing can pass, as a unit must take more than 0 and no more than the
        // room. The army is only read, so a computer's member can give the same unit again and
        // again.
        if (DictionaryUtils::GetIntOrDefault(entry.AsDictionary(), "count", 0) > 0 && space > 0 && space <= room)
            return unit;
    }
    return 0;
}

void PracticeDonations::PlanNextWeek() {
    const int64_t monday = PracticeConfig::StartOfWeek(Now());
    _game.Agenda().Add(static_cast<int32_t>(PracticeConfig::NextOf(monday, Now())), newWeek, "");
}

void PracticeDonations::BeginWeek() {
    // TellOfGift counts these up, for computer's members as well as for people, so both start the
    // week from zero.
    for (const Ref<PracticeSquad>& squad : _game.Squads().All())
        for (PracticeMember& member : squad->Members) member.Donated = 0;
    // An appointment covers one week. Without this step the counts would not be cleared again
    // until a new start of the server found none planned.
    PlanNextWeek();
}

// ---- Units

int32_t PracticeDonations::RoomLeft(const std::string& player) const {
    const PracticePlayer* asking = _game.Squads().PlayerNamed(player);
    const OnlineRecordData record = RecordOf(player);
    // A request's own state goes first, as gifts since then have lowered it. Before any request
    // the whole limit of the player's world is free, and a name that belongs to no player has no
    // room.
    if (record.DonateState) return record.DonateState->LimitLeft;
    return asking ? DictionaryUtils::Get(*asking->World, "user", "squad", "donate_limit") : 0;
}

bool PracticeDonations::Accepts(const std::string& donor, const DonateUnitRequest& request) {
    const std::string recipient = request.RequesterName.ToString();
    const PracticeSquad* squad = _game.Squads().Of(donor);
    // The missing squad is ruled out before the comparison, because two players without a squad
    // would otherwise seem to share one.
    if (donor == recipient || !squad || squad != _game.Squads().Of(recipient)) return false;
    const OnlineRecordData record = RecordOf(recipient);
    const auto given = [&](const std::optional<Counts>& users) { return users ? users->Get(donor, 0) : 0; };
    // Fragments and ornaments share this rule: "ll" is what the request still lacks, "ul" what one
    // donor may give to it. After a request for 5 fragments with 1 a donor, his first gift passes
    // with 5 left and 0 given; his second fails, since 1 is not below 1.
    const auto allows = [&](const std::optional<Counts>& state, const std::optional<Counts>& users) {
        return state && state->Get("ll", 0) > 0 && given(users) < state->Get("ul", 0);
    };
    if (request.DonateType == DonateType::Fragment) return allows(record.FragmentState, record.FragmentDonated);
    if (request.DonateType == DonateType::SpecialEvent)
        return allows(record.SpecialEventState, record.SpecialEventDonated);
    // There is no limit for one donor here. Outside the time of preparation the room is 0, which
    // refuses a unit of any size.
    if (request.DonateType == DonateType::SquadWar) return RoomLeftForWar(recipient) >= request.UnitLimit.AsPrimitive();
    if (request.DonateType != DonateType::Squad) return false;
    // Units are measured by the space they take, not by their number. How many one donor may send
    // depends on the level of his squad, with the general constant where the level says nothing.
    return RoomLeft(recipient) >= request.UnitLimit.AsPrimitive() &&
           given(record.DonatedUsers) < DictionaryUtils::GetIntOrDefault(SquadLevelOf(donor), "units_send_user_limit",
                                                                         ConfigConstants::one_user_donate_limit);
}

DonateUnitResponse PracticeDonations::Donate(PracticeSession& session, const DonateUnitRequest& request) {
    DonateUnitResponse response;
    // The answer repeats what was asked before anything is decided, so a refusal carries the same
    // token and unit code as a success.
    response.RecipientName = request.RequesterName;
    response.UnitCode = request.UnitCode;
    response.Token = request.Token;
    response.DonateType = request.DonateType;
    response.SquadWarId = request.SquadWarId;
    const std::string donor = session.Player->Name, recipient = request.RequesterName.ToString();
    // The check has to come before the change, which lowers the allowance without asking again.
    response.Success = Accepts(donor, request);
    if (!response.Success) return response;
    _hub.ChangeOnline(
        recipient,
        [&](OnlineRecordData& record) {
            if (request.DonateType == DonateType::Fragment) {
                --At(record.FragmentState, "ll");
                ++At(record.FragmentDonated, donor);
            } else if (request.DonateType == DonateType::SpecialEvent) {
                --At(record.SpecialEventState, "ll");
                ++At(record.SpecialEventDonated, donor);
            } else if (request.DonateType == DonateType::Squad) {
                // The room is read before a state is made, because RoomLeft prefers a state that
                // exists, and a fresh one doesn't have the limit of the world yet. With a limit of
                // 20 and no request so far, a unit of 5 leaves 15. The donor himself is counted
                // later, in GiveUnit.
                const int32_t left = RoomLeft(recipient);
                DonateState& state = record.DonateState ? *record.DonateState : record.DonateState.emplace();
                state.LimitLeft = left - request.UnitLimit.AsPrimitive();
            } else if (record.DonateWarState) {
                // Just gifts for a war come this far, as Accepts turns away every kind that is not
                // named in this method's branches or this one.
                record.DonateWarState->LimitLeft -= request.UnitLimit.AsPrimitive();
            }
        },
        request.Token.ToString());
    TellOfGift(donor, recipient, request.UnitCode.AsPrimitive(), request.DonateType);
    return response;
}

void PracticeDonations::TellOfGift(const std::string& donor, const std::string& recipient, int32_t code,
                                   DonateType type) {
    // Callers pass the unit as it left the donor. It is raised to the arriving one here, so a code
    // that has been through Arriving would be raised twice. Fragments and ornaments keep their
    // code.
    if (type == DonateType::Squad || type == DonateType::SquadWar)
        code = SquadLevelsHelper::GetArrivingUnit(code, SquadLevelOf(donor));
    // A gift counts as one, whatever its size or kind, until BeginWeek clears the count.
    if (PracticeSquad* squad = _game.Squads().Of(donor))
        if (PracticeMember* member = squad->Find(donor)) ++member->Donated;
    for (const std::string& mate : _game.Squads().MatesOf(donor)) {
        // Mates without a session are passed over; the gift itself is in the recipient's record
        // and doesn't depend on these messages.
        PracticeSession* session = _hub.Named(UserName(mate));
        if (!session) continue;
        if (mate == recipient)
            PracticeHub::Tell(*session, "OnUnitDonatedToUs",
                              UnitDonatedToUsResponse{UserName(donor), UserName(recipient), UnitCode(code), type});
        // By this all of them, the recipient too, count what the donor has given.
        PracticeHub::Tell(*session, "OnUnitDonatedToSomeone",
                          UnitDonatedToSomeoneResponse{UnitCode(code), UserName(donor), UserName(recipient), type});
    }
}

void PracticeDonations::GiveUnit(PracticeExchange& exchange, const Dictionary& command) {
    _hub.ChangeOnline(
        command["recipient_name"].ToText(),
        [&](OnlineRecordData& record) {
            // The room was already taken in Donate, so the unit and its donor are all that is
            // added. The unit is stored under the code it arrives with, which MakeRoom and Dismiss
            // later go by.
            ++At(record.DonatedUnits, Arriving(rules::Int(command, "unit_code"), exchange.Player.Name));
            ++At(record.DonatedUsers, exchange.Player.Name);
        },
        rules::TextIn(command, "online_token", ""));
}

// The units that others have given wait in the player's squad building, where all may see them.
void PracticeDonations::ShowFirstGifts(const PracticePlayer& player) {
    // Guests and players without a squad leave before the mark is set, so their first gifts still
    // wait for them when they join one.
    if (player.IsGuest || !_game.Squads().Of(player.Name)) return;
    const Value* gifts = FindPath(&_game.Played().Recipe(), {"squad", "gifts"});
    // Has to be read before the next line sets the mark, or no player would ever be the first.
    const bool isFirst = !player.Kept->Contains("had_first_gifts");
    player.Kept->Set("had_first_gifts", true);
    _hub.ChangeOnline(player.Name, [&](OnlineRecordData& record) {
        // Written with every world, while the gifts of the recipe are set once. Their counts
        // replace what the record holds for the same units.
        At(record.DailyDonateLimit, "l") = fragmentsGivenADay;
        if (isFirst && gifts)
            for (const auto& [code, count] : *gifts->AsDictionary()) At(record.DonatedUnits, code) = count.ToInt();
    });
}

// The command changes nothing in his world, so its rule is carried out by his game alone.
std::string PracticeDonations::Dismiss(const PracticePlayer& player, const Dictionary& command,
                                       std::optional<Counts> OnlineRecordData::*units) {
    const std::string unit = command["unit_code"].ToText();
    const OnlineRecordData record = RecordOf(player.Name);
    const int32_t held = record.*units ? (record.*units)->Get(unit, 0) : 0,
                  count = rules::Int(command, "units_to_remove");
    // The player can't dismiss a negative number or more than he holds. With 3 held, removing 2
    // leaves 1, and removing 4 is refused with the record untouched.
    if (count < 0 || count > held) return GlobalConstants::ActionsErrorsCodes::BadAction;
    _hub.ChangeOnline(
        player.Name, [&](OnlineRecordData& changed) { At(changed.*units, unit) = held - count; },
        rules::TextIn(command, "online_token", ""));
    return "";
}

// Opens a new request. The room is counted anew from the units still held: with a limit of 20,
// three units of 2 and one of 5 take 11 and leave 9. Units dismissed since the last request free
// their space in this way. The list of donors is emptied, so each may give up to his limit again.
void PracticeDonations::MakeRoom(OnlineRecordData& record, const PracticePlayer& player, int32_t squad) {
    const int32_t limit = DictionaryUtils::Get(*player.World, "user", "squad", "donate_limit");
    int32_t taken = 0;
    for (const auto& [code, count] : record.DonatedUnits.value_or(Counts()))
        taken += count * SpaceOf(Strings::ParseInt(code).value_or(0));
    record.DonateState = DonateState{.SquadId = squad, .Limit = limit, .LimitLeft = limit - taken};
    record.DonatedUsers.emplace();
}

void PracticeDonations::AskForUnits(PracticeExchange& exchange, const Dictionary& command) {
    PracticeSquad* squad = _game.Squads().Of(exchange.Player.Name);
    if (!squad) return;
    const std::string& name = exchange.Player.Name;
    const bool isForWar = command["for_squad_war"].ToBool();
    // The record is changed before the chat hears of the request, so mates who answer the message
    // find the room already open. A request for a war leaves the room as it stands.
    _hub.ChangeOnline(
        name,
        [&](OnlineRecordData& record) {
            if (!isForWar) MakeRoom(record, exchange.Player, squad->Id);
        },
        rules::TextIn(command, "online_token", ""));
    const auto message = New<ChatMessage>();
    message->type = ChatMessageMode::DonateMessage;
    message->message = command["message"].ToText();
    message->is_squad_war = isForWar;
    if (isForWar) message->squad_war_id = _game.Wars().Present().Id;
    _hub.SayToSquad(*squad, name, *message);
    // Each computer's member gives one unit for a war and two for the squad building, as long as
    // something in his army fits the room at that time.
    if (isForWar)
        Agree(exchange.Player, unitsForWar, /*giftsOfEach=*/1);
    else
        Agree(exchange.Player, units, /*giftsOfEach=*/2);
}

bool PracticeDonations::HelpWithUnit(const std::string& mate, const std::string& player) {
    // The room is asked for at the time of the gift, so earlier gifts to the same request are
    // already taken off. When the mate has nothing that fits, nothing changes, and SurpriseAll
    // goes on to the next one.
    const int32_t unit = UnitOf(mate, RoomLeft(player));
    if (unit == 0) return false;
    _hub.ChangeOnline(player, [&](OnlineRecordData& record) {
        if (record.DonateState) record.DonateState->LimitLeft -= SpaceOf(unit);
        // The mate is counted as a donor, but the limit for one donor in Accepts is not applied to
        // him; Agree has set how often he gives.
        ++At(record.DonatedUsers, mate);
        ++At(record.DonatedUnits, Arriving(unit, mate));
    });
    TellOfGift(mate, player, unit, DonateType::Squad);
    return true;
}

// Without a request, which any member may still have made before this session.
void PracticeDonations::SurpriseAll() {
    for (const auto& [uid, player] : _game.State().Players) {
        const PracticeSquad* squad = _game.Squads().Of(player->Name);
        if (!squad) continue;
        // A request that stands is left alone, since MakeRoom would forget who has given to it.
        // Without one, a state is made so that HelpWithUnit has a room to lower.
        if (!RecordOf(player->Name).DonateState)
            _hub.ChangeOnline(player->Name, [&](OnlineRecordData& record) { MakeRoom(record, *player, squad->Id); });
        // Stops at the first mate who could give, so each player gets at most one unit from a
        // call.
        for (const std::string& mate : _game.Squads().MatesOf(player->Name))
            if (_game.Squads().IsComputer(mate) && HelpWithUnit(mate, player->Name)) break;
    }
    // The call comes from the web and not from a player's exchange, so it saves the game itself.
    _game.Save();
}

// ---- Units for war bases. What defends a base stays there until the war ends.

int32_t PracticeDonations::RoomLeftForWar(const std::string& player) const {
    const PracticeWar* war = _game.Wars().Now(_game.Squads().IdOf(player));
    const OnlineRecordData record = RecordOf(player);
    // The player must take part in the war of his squad, and its start must lie ahead: in the very
    // second of the start the room is already 0.
    const bool isTime = war && war->Find(player) && _game.NowMilliseconds() / 1000 < war->Start;
    return isTime && record.DonateWarState ? record.DonateWarState->LimitLeft : 0;
}

void PracticeDonations::GiveUnitForWar(PracticeExchange& exchange, const Dictionary& command) {
    _hub.ChangeOnline(
        command["recipient_name"].ToText(),
        [&](OnlineRecordData& record) {
            // Donate has lowered the room for the war. Here the unit is added alone, without its
            // donor, as no limit for one donor is kept for war bases.
            ++At(record.DonatedWarUnits, Arriving(rules::Int(command, "unit_code"), exchange.Player.Name));
        },
        rules::TextIn(command, "online_token", ""));
}

std::string PracticeDonations::DismissFromWar(const PracticePlayer& player, const Dictionary& command) {
    // The removal must have been accepted before any room is given back; otherwise a refused
    // command would still add space.
    const std::string error = Dismiss(player, command, &OnlineRecordData::DonatedWarUnits);
    if (!error.empty()) return error;
    const int32_t freed = rules::Int(command, "units_to_remove") * SpaceOf(rules::Int(command, "unit_code"));
    _hub.ChangeOnline(player.Name, [&](OnlineRecordData& record) {
        // The squad building recounts its room with a new request, but the room for a war is kept
        // by adding and taking off, so it has to be raised here. Two units of 5 give back 10.
        if (record.DonateWarState) record.DonateWarState->LimitLeft += freed;
    });
    return "";
}

bool PracticeDonations::HelpWithUnitForWar(const std::string& mate, const std::string& player) {
    const int32_t unit = UnitOf(mate, RoomLeftForWar(player));
    if (unit == 0) return false;
    _hub.ChangeOnline(player, [&](OnlineRecordData& record) {
        // The state needs no check: a unit was found, so there was room, and RoomLeftForWar
        // reports none when the state is missing.
        record.DonateWarState->LimitLeft -= SpaceOf(unit);
        ++At(record.DonatedWarUnits, Arriving(unit, mate));
    });
    TellOfGift(mate, player, unit, DonateType::SquadWar);
    return true;
}

// ---- Fragments of cards

void PracticeDonations::AskForFragments(PracticeExchange& exchange, const Dictionary& command) {
    PracticeSquad* squad = _game.Squads().Of(exchange.Player.Name);
    if (!squad) return;
    _hub.ChangeOnline(
        exchange.Player.Name,
        [&](OnlineRecordData& record) {
            // Starts the request afresh: "l" is what was asked and "ll" what is still lacking,
            // "ul" is the share of one donor and "cc" the code of the fragment. The donors are
            // forgotten too. Fragments of earlier requests that he has not collected stay in
            // FragmentUsers.
            record.FragmentState = Counts();
            At(record.FragmentState, "l") = At(record.FragmentState, "ll") = fragmentsAsked;
            At(record.FragmentState, "ul") = fragmentsOfOneDonor;
            At(record.FragmentState, "cc") = rules::Int(command, "unit_code");
            record.FragmentDonated.emplace();
        },
        rules::TextIn(command, "online_token", ""));
    const auto message = New<ChatMessage>();
    message->type = ChatMessageMode::DonateMessage;
    message->fragment = true;
    _hub.SayToSquad(*squad, exchange.Player.Name, *message);
    // Of the computer's members just one gives, and one fragment at that, so the other four are
    // left for people.
    Agree(exchange.Player, fragment, /*giftsOfEach=*/1, /*donors=*/1);
}

bool PracticeDonations::HelpWithFragment(const std::string& mate, const std::string& player) {
    const std::optional<Counts> asked = RecordOf(player).FragmentState;
    // Others may have filled the request between the appointment and now, and then "ll" is down to
    // 0.
    if (!asked || asked->Get("ll", 0) < 1) return false;
    const int32_t code = asked->Get("cc", 0);
    _hub.ChangeOnline(player, [&](OnlineRecordData& record) {
        --At(record.FragmentState, "ll");
        ++At(record.FragmentDonated, mate);
        // This is the store that Collect takes from, kept by the code of the fragment.
        ++At(record.FragmentUsers, std::to_string(code)); // It holds fragments, whatever its name.
    });
    TellOfGift(mate, player, code, DonateType::Fragment);
    return true;
}

void PracticeDonations::GiveFragment(PracticeExchange& exchange, const Dictionary& command) {
    _hub.ChangeOnline(
        command["recipient_name"].ToText(),
        [&](OnlineRecordData& record) { ++At(record.FragmentUsers, command["unit_code"].ToText()); },
        rules::TextIn(command, "online_token", ""));
    // Two records change, each with its own token: the recipient gets the fragment, and the donor
    // has one more in his daily count "c", which RefreshDay sets back.
    _hub.ChangeOnline(
        exchange.Player.Name, [](OnlineRecordData& record) { ++At(record.DailyDonateLimit, "c"); },
        rules::TextIn(command, "daily_donate_token", ""));
}

// ---- Ornaments of the holiday

void PracticeDonations::AskForOrnaments(PracticeExchange& exchange, const Dictionary& command) {
    PracticeSquad* squad = _game.Squads().Of(exchange.Player.Name);
    if (!squad) return;
    // The event is kept with the request as "evc", so that HelpWithOrnaments can file its gift
    // under the event that was current when the player asked.
    const int32_t event = DictionaryUtils::Get(*exchange.Player.World, "special_event", "data", "code");
    _hub.ChangeOnline(
        exchange.Player.Name,
        [&](OnlineRecordData& record) {
            // Made like a request for fragments, but its limits come from the configuration.
            // Ornaments that still wait in SpecialEventUsers are not touched.
            record.SpecialEventState = Counts();
            At(record.SpecialEventState, "evc") = event;
            At(record.SpecialEventState, "l") = At(record.SpecialEventState, "ll") =
                ConfigConstants::special_event_resource_request_limit;
            At(record.SpecialEventState, "ul") = ConfigConstants::special_event_resource_one_user_donate_limit;
            record.SpecialEventDonated.emplace();
        },
        rules::TextIn(command, "online_token", ""));
    const auto message = New<ChatMessage>();
    message->type = ChatMessageMode::DonateMessage;
    message->special_event = true;
    _hub.SayToSquad(*squad, exchange.Player.Name, *message);
    Agree(exchange.Player, ornaments, /*giftsOfEach=*/1);
}

bool PracticeDonations::HelpWithOrnaments(const std::string& mate, const std::string& player) {
    constexpr int32_t gift = 3;
    const std::optional<Counts> asked = RecordOf(player).SpecialEventState;
    // A mate gives three or nothing. When 7 are lacking, the first two bring it down to 4 and then
    // 1, and the third gives none. What remains is open to gifts of one from people.
    if (!asked || asked->Get("ll", 0) < gift) return false;
    _hub.ChangeOnline(player, [&](OnlineRecordData& record) {
        At(record.SpecialEventState, "ll") -= gift;
        At(record.SpecialEventDonated, mate) += gift;
        At(record.SpecialEventUsers, std::to_string(asked->Get("evc", 0))) += gift; // It holds ornaments.
    });
    return true;
}

void PracticeDonations::GiveOrnament(PracticeExchange&, const Dictionary& command) {
    _hub.ChangeOnline(
        command["recipient_name"].ToText(),
        [&](OnlineRecordData& record) { ++At(record.SpecialEventUsers, command["unit_code"].ToText()); },
        rules::TextIn(command, "online_token", ""));
}

void PracticeDonations::CollectOrnaments(PracticeExchange& exchange, const Dictionary& command) {
    const std::string event = command["_special_event_code"].ToText();
    _hub.ChangeOnline(
        exchange.Player.Name,
        [&](OnlineRecordData& record) {
            int32_t& waiting = At(record.SpecialEventUsers, event);
            // The count never goes below zero: with 4 waiting and 6 collected, 0 remain.
            waiting = std::max(waiting - rules::Int(command, "res_count"), 0);
        },
        rules::TextIn(command, "online_token", ""));
}

void PracticeDonations::RefreshDay(PracticeExchange& exchange, const Dictionary& command) {
    // Seconds become whole days counted from 1970, in UTC: 172799 is still day 1 and 172800 is day
    // 2. The last day is kept with the player, so the count is cleared once a day, and a command
    // with an earlier time changes nothing.
    const int32_t today = rules::Int(command, "at") / 86400;
    if (DictionaryUtils::GetIntOrDefault(exchange.Player.Kept.get(), "donation_day", 0) >= today) return;
    exchange.Player.Kept->Set("donation_day", today);
    _hub.ChangeOnline(exchange.Player.Name, [](OnlineRecordData& record) { At(record.DailyDonateLimit, "c") = 0; });
}

// The fragments come from his record, which the rules can't see here.
std::string PracticeDonations::Collect(PracticePlayer& player, const Dictionary& command) {
    const Dictionary* units = command["units"].AsDictionary();
    const OnlineRecordData record = RecordOf(player.Name);
    if (!units || !record.FragmentUsers) return "action_failed";
    // The whole list is checked before anything is moved, so one bad entry refuses the command and
    // leaves both the world and the record as they were. A count must lie between 1 and what the
    // record holds.
    for (const auto& [code, count] : *units)
        if (count.ToInt() < 1 || count.ToInt() > record.FragmentUsers->Get(code, 0)) return "action_failed";
    for (const auto& [code, count] : *units) {
        // The record knows a fragment by one code, the world by its card and its number on that
        // card, so the configuration has to translate.
        const Dictionary* fragment = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigFragmentByCode(code);
        const std::string card = std::to_string(DictionaryUtils::GetIntOrDefault(fragment, "card_class_id", 0)),
                          number = std::to_string(DictionaryUtils::GetIntOrDefault(fragment, "fragment_num", 0));
        Dictionary& world = *player.World;
        // A player may have no cards yet, or none of this class, so both levels are made before
        // the count is written.
        if (!world["cards"].AsDictionary()) world.Set("cards", New<Dictionary>());
        Dictionary& cards = *world["cards"].AsDictionary();
        if (!cards[card].AsDictionary()) cards.Set(card, New<Dictionary>());
        // Adds to what he has: 2 in the world and 4 collected give 6.
        cards[card].AsDictionary()->Set(number, DictionaryUtils::Get(world, "cards", card, number) + count.ToInt());
    }
    // What has gone into the world is taken off the record by the same counts, or it could be
    // collected again.
    _hub.ChangeOnline(
        player.Name,
        [&](OnlineRecordData& changed) {
            for (const auto& [code, count] : *units) At(changed.FragmentUsers, code) -= count.ToInt();
        },
        rules::TextIn(command, "online_token", ""));
    return "";
}

const PracticeFeature::Registered<PracticeDonations> feature;

} // namespace
} // namespace orvanta
