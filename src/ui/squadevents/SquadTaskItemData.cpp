#include "ui/squadevents/SquadTaskItemData.h"

#include "features/squadevents/SquadTasksHelper.h"
#include "localisation/L10N.h"

namespace orvanta {

std::string SquadTaskItemData::GetFullName() const {
    return L10N::GetLocalizedL10NInfo(NameLocalizationCode);
}

bool SquadTaskItemData::IsCompleted() const {
    return SquadTasksHelper::TaskWasCompleted(PlayerName, Code);
}

} // namespace orvanta
