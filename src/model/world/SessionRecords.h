/*
 * Keeps the state of the session next to the worlds: our squad and others, wars, tournaments,
 * attacks, the battle under way and the replay being watched. Data with a private field behind it
 * goes in through a setter, which also updates the matching loading state or flags and notifies
 * listeners where there is an event for it. The rest are plain public fields, and writing those
 * tells nobody. An empty optional or Ref means there is no such data, which differs from a list
 * that is present and empty.
 */
#pragma once

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

namespace orvanta {

class Attack;
class Badge;
class Dictionary;
class MatchMakingDebug;
class ServerResponseEvents;
class SquadBasicInfo;
class SquadEventTournamentData;
class SquadInfo;
class SquadTasksJournalItem;
class SquadWarResponse;
class SquadsTournamentTrophies;
class SquadsTournamentsData;
class SyncData;
class UserParams;
class Value;
template <class T> class FixedSizeQueue;
// Declared without their enumerators, which is enough to store them here. The underlying type has
// to match the one in the full definition.
enum class CrystalType : int32_t;
enum class EBattleType : int32_t;
enum class EDefenceBattleType : int32_t;

// The setters below move a state to LOADED and the resets to EMPTY. None of them sets LOADING, so
// whoever sends a request has to do that.
enum class LoadingStateEnum : int32_t { EMPTY = 0, LOADING = 1, LOADED = 2 };
BOOST_DESCRIBE_ENUM(LoadingStateEnum, EMPTY, LOADING, LOADED)

// What the server sends beside the worlds. The application fills it from each response; setters keep loading states
// and derived flags right and tell the others by signals and events.
class SessionRecords {
public:
    using Numbers = OrderedMap<std::string, int32_t>;
    using SquadList = std::optional<std::vector<Ref<SquadInfo>>>; // none: not loaded
    using AttackList = std::optional<std::vector<Ref<Attack>>>;

    SessionRecords();
    ~SessionRecords();
    // Not copyable: there is one set of records with its listeners, and LastOppenentsIDs has a
    // single owner.
    SessionRecords(const SessionRecords&) = delete;

    // Session
    std::string SessionId, SessionToken, uid_token;
    std::string ZoIdUrl, ZoIdToken, SFLoginPassword;
    std::string RubinHash;
    int32_t RubinCode = 0;
    int64_t DownloadTime = 0; // milliseconds of server time
    bool SavedCommands = false;
    Ref<SyncData> ResponseWithOpponent; // the last response that carried one

    int32_t OnlineTime() const { return _onlineTime; }
    // Raises OnlineTimeChangedEvent only if the time differs from the stored one.
    void SetOnlineTime(int32_t time);
    Event<int32_t> OnlineTimeChangedEvent;

    // Our squad
    int32_t squadId = 0; // 0: in no squad
    bool IsInSquad() const { return squadId != 0; }
    Ref<SquadBasicInfo> m_ourSquadBasicInfo; // none without a squad
    Ref<SquadBasicInfo> OurSquadBasicInfo() const;
    // Setting or clearing this raises no event; call OurSquadInfoChanged() if listeners must know.
    Ref<SquadInfo> OverridenSquadInfo;   // read in place of our own while set
    Ref<SquadInfo> OurSquadInfo() const; // none until it was asked for
    LoadingStateEnum OurSquadInfoLoadingState = LoadingStateEnum::EMPTY;
    bool RequestSquadInfo = false, ReceivedSquadInfo = false;
    Event<> SquadInfoChanged;
    // Nothing in this class calls it, so the code that changes the squad's data has to.
    void OurSquadInfoChanged() { SquadInfoChanged(); }

    // Other squads
    const SquadList& SquadSearchResults() const { return _squadSearchResults; }
    // Passing none drops the results but leaves the loading state alone;
    // ResetSquadsSearchResults() is the way back to EMPTY.
    void SetSquadSearchResults(SquadList value);
    void ResetSquadsSearchResults();
    LoadingStateEnum SquadsSearchLoadingState = LoadingStateEnum::EMPTY;
    const SquadList& SquadSearchResultsRandom() const { return _squadSearchResultsRandom; }
    void SetSquadSearchResultsRandom(SquadList value);
    // Belongs to the random results in spite of its name: it clears those and sets
    // SquadsSearchRandomLoadingState to EMPTY.
    void ResetSquadsFindToJoinResults();
    LoadingStateEnum SquadsSearchRandomLoadingState = LoadingStateEnum::EMPTY;
    using SquadTable = std::optional<OrderedMap<std::string, Ref<SquadInfo>>>; // by id
    const SquadTable& Squads() const { return _squads; }
    // With a table, fires a signal that carries it and then OnSquadInfoReceivedEvent, even if
    // nothing in it changed. With none, it only clears.
    void SetSquads(SquadTable value);
    void ResetSquadsInfo();
    Event<> OnSquadInfoReceivedEvent;

    // Squad wars
    const Ref<SquadWarResponse>& SquadWar() const { return _squadWar; }
    // May change the object passed in: when that lacks our_world and is about the same war, it
    // takes over the one stored before.
    void SetSquadWar(Ref<SquadWarResponse> value);
    // True only for a current war, while HasSquadWarInfo() also accepts the last one.
    // SetSquadWar() rewrites it on each call, so a value set by hand does not last.
    bool HasCurrentSquadWarData = false;
    bool HasSquadWarInfo() const;
    // Reorders the given vector and numbers its members from 1. Writing class in the parameter
    // declares SquadWarMember on the spot, so the list above does without it.
    static void SortSquadWarMembers(std::vector<Ref<class SquadWarMember>>& squadWarMembers);
    std::optional<int32_t> SquadWarId;
    bool IsSquadWarOpponent = false, IsSquadWarVisit = false;
    bool SquadWarAttack = false, SquadWarReplay = false, SquadWarVisit = false;

    // Tournaments and events of squads
    const Ref<orvanta::SquadsTournamentsData>& SquadsTournamentsData() const { return _squadsTournamentsData; }
    // The type needs its namespace in front because the getter of the same name hides it inside
    // this class.
    void SetSquadsTournamentsData(Ref<orvanta::SquadsTournamentsData> value);
    // The general flag is true if there is a current or a previous tournament. All three are
    // worked out anew in SetSquadsTournamentsData().
    bool HasSquadsTournamentsData = false, HasSquadsCurrentTournamentsData = false;
    bool HasSquadsPreviousTournamentsData = false;
    std::optional<int32_t> SquadTournamentId, PreviousSquadTournamentId;
    Ref<SquadsTournamentTrophies> TournamentTrophies;
    Ref<ServerResponseEvents> SquadEvents;
    const Ref<orvanta::SquadEventTournamentData>& SquadEventTournamentData() const { return _squadEventTournamentData; }
    // Raises its event on each call, also for equal data or none, so listeners must cope with an
    // empty Ref.
    void SetSquadEventTournamentData(Ref<orvanta::SquadEventTournamentData> value);
    Event<> SquadEventTournamentDataRefreshed;
    using Journal = std::optional<OrderedMap<std::string, Ref<SquadTasksJournalItem>>>;
    const Journal& SquadTasksLogData() const { return _squadTasksLogData; }
    void SetSquadTasksLogData(Journal value);
    Event<> SquadTasksLogDataRefreshed;

    // Attacks on us and by us
    const AttackList& Attacks() const { return _attacks; }
    // Unlike SetAttacksByUs(), leaves the attacks themselves untouched.
    void SetAttacks(AttackList value);
    LoadingStateEnum AttacksLoadingState = LoadingStateEnum::EMPTY;
    const AttackList& AttacksByUs() const { return _attacksByUs; }
    // Also sets attacks_by_us on each attack, so no entry may be null.
    void SetAttacksByUs(AttackList value);
    LoadingStateEnum AttacksByUsLoadingState = LoadingStateEnum::EMPTY;
    void ResetAttacks();
    void ResetByUsAttacks();

    // Finding an opponent
    std::unique_ptr<FixedSizeQueue<std::string>> LastOppenentsIDs; // oldest first; none before the first view
    const Ref<orvanta::MatchMakingDebug>& MatchMakingDebug() const { return _matchMakingDebug; }
    void SetMatchMakingDebug(Ref<orvanta::MatchMakingDebug> value);
    Event<> OnMatchMakingDebugChangedEvent;
    Ref<Dictionary> MatchmakingStatsBag;
    int32_t ScanStartedAt = 0; // server seconds
    // Optional, so that having no place is told apart from a number.
    std::optional<int32_t> LastTopPlace, OpponentLastTopPlace;

    // The opponent and the battle
    std::string OpponentUid;
    bool OpponentIsBot = false;
    int32_t OpponentWorldId = 0, OpponentWorldCreatedAt = 0;
    EBattleType BattleType{};
    std::optional<EDefenceBattleType> DefenceBattleType;
    // Here none means that no trophies were given, which an empty table would not say.
    std::optional<Numbers> battle_trophies;
    int32_t BattleId = 0, ServerBattleId = 0;
    std::string BattleUid, BattleLog;
    bool FullLog = true, NeedBattleAction = false;
    bool TestBattle = false, DemoBattle = false, StreamingReplay = false, SkippingTutorial = false;
    Ref<Dictionary> DeployedUnits; // unit key to the list of its deploy records
    int32_t DeployLogSize = 0;
    Ref<Dictionary> CameraWaypoints;
    int32_t AsteroidId = 0, MissionCode = 0, LastAsteroidId = 0;
    bool CampaignDefence = false, LastBattleWon = false;
    std::string CAMPAIGN_SQUAD_DEPLOY_ICON; // of the mission; empty: the squad's own
    int32_t RevengeId = 0, RevengeDay = 0;

    // The replay that is watched
    bool HasReplay = false;
    int32_t ReplayId = 0, ReplayLength = 0, ReplayAIVersion = 0, ReplayFixedCollect = 0, ReplayDay = 0;
    std::string ReplayIdent;
    std::string ReplayAttackerUid, ReplayDefenderUid, ReplayAttackerName, ReplayDefenderName;
    Ref<UserParams> ReplayAttackerUserParams, ReplayDefenderUserParams;
    std::string ReplayAttackerSquadName, ReplayDefenderSquadName;
    Ref<Badge> ReplayAttackerSquadBadge, ReplayDefenderSquadBadge;
    int32_t ReplayAttackerSquadLevel = 0, ReplayDefenderSquadLevel = 0;
    int32_t ReplayAttackerLevel = 0, ReplayDefenderLevel = 0, ReplayAttackerCCLevel = 0;
    int32_t ReplayAttackerEarnedFame = 0, ReplayDefenderEarnedFame = 0;
    int32_t ReplayAttackerFameBeforeBattle = 0, ReplayDefenderFameBeforeBattle = 0;
    // Unlike the fame fields, which start at 0, this one can tell a score of 0 from no score.
    std::optional<int32_t> ReplayAttackerEarnedTournamentScore;
    Ref<Dictionary> ReplayAttackerStats;
    std::optional<Numbers> ReplayAttackInfo, ReplayLostUnits; // by unit
    int32_t ReplayMinerals = 0, ReplayUranium = 0, ReplayGoldOre = 0;
    int32_t ReplayEarnedMinerals = 0, ReplayEarnedUranium = 0, ReplayEarnedGoldOre = 0;
    CrystalType ReplayEarnedCrystal{};
    int32_t ReplayEarnedStars = 0, ReplayDamagePercent = 0;

protected:
    // OurSquadInfo() falls back to this when nothing overrides it. No method here assigns it;
    // being protected, it is open to derived classes.
    Ref<SquadInfo> _ourSquadInfo;

private:
    // From here on the fields are private, so that a value cannot change without its state, flags
    // or events following.
    int32_t _onlineTime = 0;
    SquadList _squadSearchResults, _squadSearchResultsRandom;
    SquadTable _squads;
    Ref<SquadWarResponse> _squadWar;
    Ref<orvanta::SquadsTournamentsData> _squadsTournamentsData;
    Ref<orvanta::SquadEventTournamentData> _squadEventTournamentData;
    Journal _squadTasksLogData;
    AttackList _attacks, _attacksByUs;
    Ref<orvanta::MatchMakingDebug> _matchMakingDebug;
};

} // namespace orvanta
