/*
 * Gives the names to show for both sides, passed through the player's params, or unchanged when
 * those are null.
 */
#include "platform/friends/ShareReplayParams.h"

namespace orvanta {

std::string ShareReplayParams::GetDisplayAttackerName() const {
    return attacker_user_params ? attacker_user_params->GetNameWidthGoldenPassTag(attacker_name) : attacker_name;
}

std::string ShareReplayParams::GetDisplayDefenderName() const {
    return defender_user_params ? defender_user_params->GetNameWidthGoldenPassTag(defender_name) : defender_name;
}

} // namespace orvanta
