#pragma once

#include "platform/social/ISocialPlatformAdapter.h"

namespace orvanta {

class SocialPlatformAdapterIos : public ISocialPlatformAdapter {}; // Game Center, Sign in with Apple and Facebook

} // namespace orvanta
