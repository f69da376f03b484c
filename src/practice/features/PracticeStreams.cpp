/*
 * Carries live battles from those who fight to those who watch, and stages battles for two members
 * of the squad whom the computer plays. The constructor hangs three handlers on the hub and marks
 * those two as fighting. Subscribing to one of them starts the coroutine Fight, which plans a
 * whole raid at once and then tells the watcher of its deploys bit by bit. Subscribing to anybody
 * else is passed on to that player, whose updates come back through UpdateReplay. Perks sent to
 * the invader gather in _help until a running Fight of his takes them.
 */
#include "config/ConfigConstants.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Json.h"
#include "model/modifiers/ModifierValues.h"
#include "net/hub/LiveBattleData.h"
#include "net/messages/InstantReplayMessages.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeHub.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Landing.h"
#include "practice/battles/Raid.h"
#include "sync/commands/BattleActions.h"

namespace orvanta {
namespace {

using namespace Halvex;

// Live battles: the hub passes them on to those who watch. A member of the squad whom the computer plays begins a
// battle whenever somebody comes to watch him, and thanks for emoticons.
class PracticeStreams : public PracticeFeature {
public:
    explicit PracticeStreams(const Server& server);

private:
    InstantReplaySubscribeResponse Subscribe(PracticeSession& session, const InstantReplaySubscribeRequest& request);
    void UpdateReplay(PracticeSession& session, const InstantReplayUpdateRequest& request);
    void TellOfBattle(PracticeSession& session, const InstantReplayBattleMessageRequest& request);

    void PlayInvasions(const std::vector<std::string>& squad);
    void ShowNextInvasion();
    int32_t InvasionMission() const;
    Ref<Raid> BeginShow(const std::string& fighter);
    Task<> Fight(Ref<PracticeSession> watcher, std::string fighter);
    int32_t AddHelp(Dictionary& log, int32_t time);
    Task<> Thank(Ref<PracticeSession> watcher);

    static constexpr std::string_view showIdent = "show";
    static constexpr float secondsBetweenUpdates = 0.5f;

    PracticeGame& _game;
    PracticeHub& _hub;
    CancellationToken _life;
    // Both stay empty when the computer has no members in the squad, and _invader also when it has
    // just one.
    std::string _fighter, _invader;
    int32_t _invasions = 0;
    std::vector<InstantReplayBattleMessageData> _help; // perks that watchers have sent and no update has told of yet
};

PracticeStreams::PracticeStreams(const Server& server) : _game(server.Game), _hub(server.Hub), _life(server.Life) {
    _hub.On("InstantReplaySubscribe", this, &PracticeStreams::Subscribe);
    _hub.On("InstantReplayUpdate", this, &PracticeStreams::UpdateReplay);
    _hub.On("InstantReplayBattleMessage", this, &PracticeStreams::TellOfBattle);
    const std::vector<std::string> squad = _game.ComputerMembers();
    if (squad.empty()) return;
    // The last member fights here and the one before him invades, so the two shows belong to
    // different members.
    _fighter = squad.back();
    _hub.ChangeOnline(_fighter, [](OnlineRecordData& record) {
        record.LiveBattleSectionAttacker = {{}, std::string(showIdent), std::numeric_limits<int32_t>::max()};
    });
    PlayInvasions(squad);
}

// All members have won stars in this week's invasions, and one is always in the middle of a mission.
void PracticeStreams::PlayInvasions(const std::vector<std::string>& squad) {
    for (size_t place = 0; place < squad.size(); ++place) {
        // Places 0 to 3 give 0, 5, 10 and 2 stars, since 15 % 13 is 2, and the halves are 0, 2, 5
        // and 1. The remainder keeps the first number between 0 and 12 however large the squad is.
        const auto stars = static_cast<int32_t>(place * 5 % 13);
        _hub.ChangeOnline(squad[place], [&](OnlineRecordData& record) {
            record.InvasionStars = {{"11", stars}, {"12", stars / 2}};
        });
    }
    if (squad.size() < 2) return;
    _invader = squad[squad.size() - 2];
    ShowNextInvasion();
}

// Each has a name of its own, since a watcher may help once in each.
void PracticeStreams::ShowNextInvasion() {
    // The counter goes up before it is used, so the first name is "invasion1". Fight calls this
    // again once a watcher has been told of the start, and whoever comes next finds a new name.
    _hub.ChangeOnline(_invader, [ident = "invasion" + std::to_string(++_invasions)](OnlineRecordData& record) {
        record.LiveBattleSectionInvasionCampaign = {{}, ident, std::numeric_limits<int32_t>::max()};
    });
}

InstantReplaySubscribeResponse PracticeStreams::Subscribe(PracticeSession& session,
                                                          const InstantReplaySubscribeRequest& request) {
    // A name without a session ends in UserOffline below, so the two whom the computer plays are
    // picked out first.
    if (const std::string name = request.SubscribeToUserName.ToString(); name == _fighter || name == _invader) {
        Fight(&session, name).Forget();
        return {};
    }
    PracticeSession* player = _hub.Named(request.SubscribeToUserName);
    if (!player) return {ErrorCode::UserOffline};
    PracticeHub::Tell(*player, "OnInstantReplaySubscribeFromUser",
                      InstantReplaySubscribeFromUserRequest{UserName(session.Player->Name), request.Ident});
    return {};
}

// The JSON is passed on unread. A missing list of users means nobody, and a name without a session
// is skipped.
void PracticeStreams::UpdateReplay(PracticeSession&, const InstantReplayUpdateRequest& request) {
    for (const UserName& name : request.ToUsers.value_or(std::vector<UserName>()))
        if (PracticeSession* watcher = _hub.Named(name))
            PracticeHub::Tell(*watcher, "OnInstantReplayUpdate",
                              InstantReplayUpdateForUserRequest{request.BattleDataJson});
}

void PracticeStreams::TellOfBattle(PracticeSession& session, const InstantReplayBattleMessageRequest& request) {
    if (!request.BattleMessageData) return;
    InstantReplayBattleMessageData message = *request.BattleMessageData;
    // The name comes from the session and replaces whatever the message said about its sender.
    message.FromUser = UserName(session.Player->Name);
    for (const UserName& name : request.ToUsers.value_or(std::vector<UserName>())) {
        // A connected player gets the message itself. Otherwise the fighter gives thanks, except
        // for a word of disconnecting, and the invader stores it as help. Help must have both a
        // place and a unit, since AddHelp dereferences Hit and UnitCode without asking.
        if (PracticeSession* player = _hub.Named(name))
            PracticeHub::Tell(*player, "OnInstantReplayBattleMessage", message);
        else if (name.ToString() == _fighter && !message.Disconnect)
            Thank(&session).Forget();
        else if (name.ToString() == _invader && message.Hit && message.UnitCode)
            _help.push_back(message);
    }
}

// The Ref is taken by value, so the session object lives through the wait even if the caller's
// reference is gone.
Task<> PracticeStreams::Thank(Ref<PracticeSession> watcher) {
    constexpr int32_t thanks = 5;
    co_await Frame::Delay(1, TimeKind::Real, _life);
    PracticeHub::Tell(*watcher, "OnInstantReplayBattleMessage",
                      InstantReplayBattleMessageData{.FromUser = UserName(_fighter),
                                                     .Ident = InstantReplayIdent(std::string(showIdent)),
                                                     .Emoji = GameEmojiId(thanks)});
}

// The battle of the computer's member

int32_t PracticeStreams::InvasionMission() const {
    const auto now = static_cast<int32_t>(_game.NowMilliseconds() / 1000);
    const Dictionary& items = *(*_game.Content().Config())["items"].AsDictionary();
    for (const char* boss : {"500201", "500202"}) {
        const Dictionary& item = *items[boss].AsDictionary();
        // The start belongs to the campaign and the end does not: from 100 to 200, second 100 fits
        // and second 200 is too late. When neither boss fits, the mission is 0.
        if (rules::Int(item, "campaign_start") <= now && now < rules::Int(item, "campaign_end"))
            return rules::Int(item, "first_mission");
    }
    return 0;
}

// What the watchers have sent falls now, for all to see. It gives how many perks that are.
int32_t PracticeStreams::AddHelp(Dictionary& log, int32_t time) {
    // Taking and emptying in one step hands a perk out once. All of them get the time of this
    // update, not the moment at which they were sent.
    const std::vector<InstantReplayBattleMessageData> help = std::exchange(_help, {});
    const auto perks = New<List>();
    for (const InstantReplayBattleMessageData& perk : help)
        perks->Add(rules::Record(
            {{"at", time}, {"x", perk.Hit->X}, {"y", perk.Hit->Y}, {"code", perk.UnitCode->AsPrimitive()}}));
    if (!help.empty()) log.Set(BattleActionBase::INVASION_HELP_KEY, perks);
    return static_cast<int32_t>(help.size());
}

Ref<Raid> PracticeStreams::BeginShow(const std::string& fighter) {
    const std::vector<std::string> squad = _game.ComputerMembers();
    const auto raid = New<Raid>();
    raid->ScannedAt = static_cast<int32_t>(_game.NowMilliseconds() / 1000);
    // The attacker has to be found first, because the search for a defender measures against his
    // center level.
    for (const Ref<PracticePlayer>& player : _game.ComputerPlayers())
        if (player->Name == fighter) raid->Attacker = RaidSide::Of(*player);
    int32_t leastLead = std::numeric_limits<int32_t>::max();
    for (const Ref<PracticePlayer>& player : _game.ComputerPlayers()) {
        const RaidSide side{.World = player->World};
        const int32_t lead = std::abs(side.CenterLevel() - raid->Attacker.CenterLevel());
        // The defender is the one outside the squad whose center level is nearest. With the
        // attacker at 8 and others at 6, 9 and 7, the leads are 2, 1 and 1, and the 9 is taken,
        // since an equal lead does not replace an earlier one.
        if (std::ranges::count(squad, player->Name) > 0 || lead >= leastLead) continue;
        leastLead = lead;
        raid->Defender = RaidSide::Of(*player);
    }
    Landing landing = Landing::Any(raid->Id);
    landing.Interval = 700;
    // The attack is planned to its end here, so that Fight has only to cut the finished command
    // into slices of time.
    raid->PlanAttack(ConfigConstants::battle_time, landing);
    return raid;
}

// It gives the deploys after the first moment and up to the second, and their number.
std::pair<Ref<Dictionary>, int32_t> DeploysOf(const Raid& raid, int32_t since, int32_t until) {
    const auto log = New<Dictionary>();
    int32_t count = 0;
    for (const auto& [code, deploys] : *(*raid.Command)["deployed_units"].AsDictionary()) {
        for (const Value& deploy : *deploys.AsList()) {
            const int32_t at = rules::Int(*deploy.AsDictionary(), "at", 0);
            // Leaving out the start and taking in the end lets slices join without gap or
            // repetition: a deploy at 2500 belongs to 2000-2500 and not to 2500-3000. One at
            // exactly 0 is in no slice that begins at 0.
            if (at <= since || at > until) continue;
            log->Add(code, New<List>());
            (*log)[code].AsList()->Add(deploy);
            ++count;
        }
    }
    return {log, count};
}

// Both parameters are values, as the coroutine goes on long after Subscribe has returned and its
// references are gone.
Task<> PracticeStreams::Fight(Ref<PracticeSession> watcher, std::string fighter) {
    const Ref<Raid> raid = BeginShow(fighter);
    const bool isInvasion = fighter == _invader;
    // Counted by the same rule as the slices, so that the sum of the slices can reach exactly this
    // number.
    const int32_t all = DeploysOf(*raid, 0, ConfigConstants::battle_time).second;
    // The start message already holds the first two seconds of the battle, and the updates go on
    // from there.
    int32_t time = 2000;
    auto [log, landed] = DeploysOf(*raid, 0, time);

    BattleData battle;
    battle.attacker_name = raid->Attacker.Name;
    battle.attacker_level = raid->Attacker.Level();
    battle.attacker_fame = raid->Attacker.Fame();
    battle.defender_name = raid->Defender.Name;
    battle.defender_level = raid->Defender.Level();
    battle.defender_fame = raid->Defender.Fame();
    battle.replay_length = time;
    battle.replay_fixed_collect = battle.scan_started_at = raid->ScannedAt;
    battle.deploy_log = Json::Write(log);
    battle.deploy_log_size = landed;
    if (isInvasion) {
        battle.mission = InvasionMission();
        battle.defender_name = "space_defender"; // Missions name a text.
    }
    InstantReplayStartResponse start;
    start.BattleData = {Json::WriteRecord(battle, {.SkipNone = true})};
    start.WorldJson = Json::Write(raid->Attacker.World);
    start.OpponentWorldJson = Json::Write(raid->Defender.World);
    PracticeHub::Tell(*watcher, "OnInstantReplayStart", start);
    if (isInvasion) ShowNextInvasion();

    int32_t helped = 0;
    // The update lives through all turns, so the condition sees the full_log that was sent last.
    // At least one update follows the start, even if everything landed in the first two seconds,
    // because full_log is set inside the loop. It also ends when the watcher's connection is gone.
    for (BattleUpdateData update; !update.full_log && watcher->Peer;) {
        co_await Frame::Delay(secondsBetweenUpdates, TimeKind::Real, _life);
        // The old time becomes the start of the slice and the new one its end: 2000 and 2500 in
        // the first turn.
        const int32_t since = std::exchange(time, time + static_cast<int32_t>(secondsBetweenUpdates * 1000));
        std::tie(log, update.new_deploy_log_size) = DeploysOf(*raid, since, time);
        // With 10 deploys in all and 8 landed, a slice of 2 makes 10 and closes the log. This must
        // come before help is added to the size, or perks would count as deploys and the sum could
        // miss the total.
        update.full_log = (landed += update.new_deploy_log_size) == all; // The rest follows from the deploys.
        const int32_t help = isInvasion ? AddHelp(*log, time) : 0;
        update.new_deploy_log_size += help;
        // Kept apart from landed for the same reason; the two are added only for the size that the
        // watcher is told.
        helped += help;
        update.new_deploy_log = Json::Write(log);
        update.deploy_log_size = landed + helped;
        // The last update gives the length of the whole battle, as no later one will move the time
        // on.
        update.replay_length = update.full_log ? ConfigConstants::battle_time : time;
        update.replay_fixed_collect = raid->ScannedAt;
        PracticeHub::Tell(*watcher, "OnInstantReplayUpdate",
                          InstantReplayUpdateForUserRequest{Json::WriteRecord(update, {.SkipNone = true})});
    }
}

const PracticeFeature::Registered<PracticeStreams> feature;

} // namespace
} // namespace orvanta
