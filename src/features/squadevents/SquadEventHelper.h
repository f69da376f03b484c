#pragma once

#include "engine/base/Ref.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class SquadsTournamentsData;

class SquadTournamentData : public RefCounted { // This is how our squad stands in one tournament.
public:
    int32_t Score = 0;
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
