#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class SquadsTournamentsData;

class SquadEventHelper {
public:
    void FillBestSquadsTournamentData(const Ref<SquadsTournamentsData>& data);
    static void StartSquadEventJobs();
    void DestroyHallOfFameArtifactObject();
};

} // namespace orvanta
