/*
 * Gives a squad task's localised name and tells whether its player has completed it, both from the
 * stored codes.
 */
#include "ui/SquadTaskItemData.h"

#include "features/SquadTasksHelper.h"
#include "localisation/L10N.h"

namespace orvanta {

std::string SquadTaskItemData::GetFullName() const {
    return L10N::GetLocalizedL10NInfo(NameLocalizationCode);
}

bool SquadTaskItemData::IsCompleted() const {
    return SquadTasksHelper::TaskWasCompleted(PlayerName, Code);
}

} // namespace orvanta
