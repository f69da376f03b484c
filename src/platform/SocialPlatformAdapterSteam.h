#pragma once

namespace orvanta {

class SocialPlatformAdapterSteam {}; // the player's Steam account

} // namespace orvanta
