#pragma once

#include "platform/social/ISocialPlatformAdapter.h"

namespace orvanta {

class SocialPlatformAdapterSteam : public ISocialPlatformAdapter {}; // the player's Steam account, and Facebook

} // namespace orvanta
