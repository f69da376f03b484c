#pragma once

namespace orvanta {

class SocialPlatformAdapterWSA {}; // the player's Windows Store account

} // namespace orvanta
