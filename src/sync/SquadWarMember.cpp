/*
 * Builds the names to show in a squad war, for a member and for both sides of an attack, by way of
 * NameWithTag.
 */
#include "sync/SquadWarMember.h"

namespace orvanta {

std::string SquadWarMember::GetDisplayName() const {
    return UserParams::NameWithTag(user_params, name);
}

std::string SquadWarAttack::GetDisplayAttackerName() const {
    return UserParams::NameWithTag(attacker_user_params, attacker_name);
}

std::string SquadWarAttack::GetDisplayDefenderName() const {
    return UserParams::NameWithTag(defender_user_params, defender_name);
}

} // namespace orvanta
