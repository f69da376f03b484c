#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/base/Ref.h"

namespace orvanta {

class SquadsTournamentsData;

class SquadEventHelper {
public:
    void FillBestSquadsTournamentData(const Ref<SquadsTournamentsData>& data);
    static void StartSquadEventJobs();
    void DestroyHallOfFameArtifactObject();
    static void StopSquadEventJobs();
    Task<> CreateHallOfFameArtifactObject(CancellationToken token);
};

} // namespace orvanta
