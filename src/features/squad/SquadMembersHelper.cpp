/*
 * Answers the role questions that also depend on feature switches or on the player's own squad.
 */
#include "features/squad/SquadMembersHelper.h"

#include "config/Feature.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/world/LibModel.h"
#include "sync/records/SquadInfo.h"

namespace orvanta {

bool SquadMembersHelper::IsRoleAvailable(SquadMemberRole role) {
    return Feature::ExtendedSquadMemberRoles() || !(IsMajor(role) || IsGeneral(role));
}

bool SquadMembersHelper::CanInviteToSquad() {
    if (!Feature::InviteToSquad()) {
        return false;
    }
    const auto squad = StaticDependenciesHolder::LibModel->OurSquadBasicInfo();
    // No squad counts as out_of_squad, which passes both role checks below, so the test of squad
    // itself must stay.
    const auto role = squad ? static_cast<SquadMemberRole>(squad->role) : SquadMemberRole::out_of_squad;
    return squad && role != SquadMemberRole::recruit && role != SquadMemberRole::apprentice;
}

} // namespace orvanta
