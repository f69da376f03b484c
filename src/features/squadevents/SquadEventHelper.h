#pragma once

#include "engine/base/Ref.h"
#include "engine/base/tasks/Task.h"
#include "features/infolines/ConfigsTablesDataHelper.h"
#include "model/world/PassRewardData.h"

namespace orvanta {

class SignalBus;
class SquadInfoChangedSignal;
class SquadTournamentInfo;
class SquadsTournamentsChangedSignal;
class SquadsTournamentsData;
class SquadsTournamentsDataSignal;

class SquadTournamentData : public RefCounted { // how our squad stands in one tournament
public:
    enum class EventStates : int32_t { None = 0, RegistrationAvailable = 1, Started = 2, Finished = 3 };
    enum class SquadStates : int32_t { None = 0, DontParticipates = 1, Participates = 2, RegistrationProcess = 3 };
    bool PreviousTournament = false, RewardsGiven = false;
    SquadStates SquadState = SquadStates::None;
    EventStates EventState = EventStates::None;
    int32_t Id = 0, SeasonId = 0, Score = 0, SquadScore = 0;
    float ScoreBattleRewardMultiplier = 1;
    int32_t RegistrationStartDate = 0, TournamentStartDate = 0, TournamentEndDate = 0; // server seconds; 0: none

    std::string SeasonName() const;
    int32_t GetCurrentTournamentStateEndTime() const;
    float GetCurrentTournamentStateTimeProgressValue() const; // 0 to 1
};

// The tournament of squads: those that have registered earn medals with their members' battles. The server tells the
// times and scores; this tells screens what they mean now, and marks what leads to the tournament when that is news.
class SquadEventHelper {
public:
    using States = std::initializer_list<SquadTournamentData::EventStates>;
    static constexpr int32_t SquadTournamentScoreByFameMaxStarsCount = 5;
    static constexpr const char* RewardRowsBelow10Place = "<color=#808080ff>{0}</color>";

    explicit SquadEventHelper(SignalBus& signalBus);

    // Never none. A squad without a tournament has the state None.
    Ref<SquadTournamentData> GetCurrentSquadTournamentData() const;
    Ref<SquadTournamentData> GetPreviousSquadTournamentData() const;
    Ref<SquadTournamentData> GetCurrentOrPreviousSquadTournamentData(States currentEventStates) const;
    static SquadTournamentData::EventStates GetEventState(const SquadTournamentInfo* tournament);
    static SquadTournamentData::EventStates GetCurrentEventState();
    static bool CurrentTournamentEventStateStartedOrFinished();
    static int32_t GetSquadTournamentEventNextAt(const SquadTournamentInfo* tournament); // 0: nothing is to come
    int32_t TournamentScore() const { return CurrentTournamentEventStateStartedOrFinished() ? _score : 0; }
    int32_t TournamentSquadScore() const;

    bool ShouldShowTournamentScoreGuiInfo(const Ref<SquadTournamentData>& squadData,
                                          bool evenIfNotParticipatesInTournament, bool onlyForCurrentTournament) const;
    bool TopTournamentSheetIsActive() const;

    // Registering, and marks. A mark stays until the player has followed it.
    void SetRegistrationProcessState() { _registrationProcess = true; }
    bool ShowRanksButtonMainGuiNotification() const { return _marksRanksButton; }
    bool ShowTournamentTabButtonNotification() const { return _marksTab; }
    bool ShowTournamentRegisterButtonNotification() const { return _marksRegisterButton; }
    void OnRanksButtonMainGuiClicked() { Unmark(_marksRanksButton); }
    void OnSwitchedToTournamentTab() { Unmark(_marksTab); }
    void OnRegisterButtonClicked() { Unmark(_marksRegisterButton); }

    // Tables of the configuration
    static std::vector<Ref<PassRewardDataItem>> GetSquadEventFirstPlaceRewardItems();
    static ConfigsTablesDataHelper::Rows GetSquadTournamentRewardsConfigRowsData(); // of Ref<PassRewardDataItem>
    static ConfigsTablesDataHelper::Rows GetSquadTournamentScoreByFameConfigRowsData(float scoreMultiplier); // MinMax

    // A job that wakes when the next stage begins
    static void StartSquadEventJobs();
    static void StopSquadEventJobs();

    // The cup on the base of who has won
    void FillBestSquadsTournamentData(const Ref<SquadsTournamentsData>& data);
    Task<> CreateHallOfFameArtifactObject(CancellationToken token);
    void DestroyHallOfFameArtifactObject();

private:
    Ref<SquadTournamentData> GetTournamentData(const SquadTournamentInfo* item, bool previous) const;
    SquadTournamentData::SquadStates GetSquadState(const SquadTournamentInfo* tournament) const;
    void OnTournamentsData(const SquadsTournamentsDataSignal& signal);
    void OnSquadInfoChanged(const SquadInfoChangedSignal& signal);
    void OnTournamentsChanged(const SquadsTournamentsChangedSignal& signal);
    void RefreshNotifications();
    void Unmark(bool& mark);
    static Task<> SquadEventCheckTask(int32_t at, CancellationToken token);
    bool ShouldCreateHallOfFameArtifactObject() const { return _bestPlace.value_or(0) > 0; }
    Task<> CreateCup(CancellationToken token);

    inline static RunSlot _check; // one for the whole program
    SignalBus& _signalBus;
    int32_t _score = 0, _squadScore = 0;
    bool _registrationProcess = false; // A registration was sent, and its answer has not come.
    bool _marksRanksButton = false, _marksTab = false, _marksRegisterButton = false;
    std::optional<int32_t> _bestPlace;
    Handle<SceneObject> _cup;
    std::string _cupCode;
    Task<> _cupCreation;
};

} // namespace orvanta
