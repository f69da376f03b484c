#pragma once

#include "engine/base/Ref.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class SquadsTournamentsData;

class SquadTournamentData : public RefCounted { // This is how our squad stands in one tournament.
public:
    enum class EventStates : int32_t { None = 0, RegistrationAvailable = 1, Started = 2, Finished = 3 };
    enum class SquadStates : int32_t { None = 0, DontParticipates = 1, Participates = 2, RegistrationProcess = 3 };
    int32_t Score = 0;
    int32_t TournamentStartDate = 0, TournamentEndDate = 0; // server seconds; 0: there is none
    EventStates EventState = EventStates::None;
    SquadStates SquadState = SquadStates::None;
};

class SquadEventHelper {
public:
    void FillBestSquadsTournamentData(const Ref<SquadsTournamentsData>& data);
    static void StartSquadEventJobs();
    void DestroyHallOfFameArtifactObject();
    static void StopSquadEventJobs();
    Task<> CreateHallOfFameArtifactObject(CancellationToken token);
    bool ShowRanksButtonMainGuiNotification() const;
    Ref<SquadTournamentData> GetCurrentSquadTournamentData() const; // It may give none.
    bool ShouldShowTournamentScoreGuiInfo(const Ref<SquadTournamentData>& squadData,
                                          bool evenIfNotParticipatesInTournament, bool onlyForCurrentTournament) const;
};

} // namespace orvanta
