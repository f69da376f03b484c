/*
 * Builds the name to show for both kinds of squad member with NameWithTag, from their parameters
 * and plain name.
 */
#include "sync/SquadMember.h"

namespace orvanta {

std::string SquadMember::GetDisplayName() const {
    return UserParams::NameWithTag(user_params, name);
}

std::string TournamentSquadMember::GetDisplayName() const {
    return UserParams::NameWithTag(user_params, name);
}

} // namespace orvanta
