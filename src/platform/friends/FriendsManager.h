#pragma once

namespace orvanta {

class FriendsManager {}; // friends from the player's accounts

} // namespace orvanta
