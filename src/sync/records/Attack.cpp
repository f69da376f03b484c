/*
 * Gives the display names of both sides of a battle, for Attack and TVAttack alike, by handing
 * each side's user params and plain name to UserParams::NameWithTag.
 */
#include "sync/records/Attack.h"

#include "sync/records/TVAttack.h"

namespace orvanta {

std::string Attack::GetDisplayAttackerName() const {
    return UserParams::NameWithTag(attacker_user_params, attacker_name);
}

std::string Attack::GetDisplayDefenderName() const {
    return UserParams::NameWithTag(defender_user_params, defender_name);
}

std::string TVAttack::GetDisplayAttackerName() const {
    return UserParams::NameWithTag(attacker_user_params, attacker_name);
}

std::string TVAttack::GetDisplayDefenderName() const {
    return UserParams::NameWithTag(defender_user_params, defender_name);
}

} // namespace orvanta
