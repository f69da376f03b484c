/*
 * Makes an inbox message, which begins with a new reward object instead of null, and builds its
 * sender's name to show.
 */
#include "sync/InboxMessage.h"

namespace orvanta {

InboxMessage::InboxMessage() : pass_reward(New<PassRewardData>()) {}
InboxMessage::~InboxMessage() = default;

std::string InboxMessage::GetDisplayName() const {
    return UserParams::NameWithTag(sender_user_params, sender_name);
}

} // namespace orvanta
