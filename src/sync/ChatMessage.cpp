/*
 * Gives the names to show for a message's sender, attacker and defender, each built by NameWithTag
 * from that player's parameters and plain name.
 */
#include "sync/ChatMessage.h"

namespace orvanta {

std::string ChatMessage::GetDisplayName() const {
    return UserParams::NameWithTag(sender_user_params, sender_name);
}

std::string ChatMessage::GetDisplayAttackerName() const {
    return UserParams::NameWithTag(attacker_user_params, attacker_name);
}

std::string ChatMessage::GetDisplayDefenderName() const {
    return UserParams::NameWithTag(defender_user_params, defender_name);
}

} // namespace orvanta
