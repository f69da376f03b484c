#pragma once

#include "platform/social/ISocialPlatformAdapter.h"

namespace orvanta {

class SocialPlatformAdapterWebGL : public ISocialPlatformAdapter {}; // Facebook, when the options switch it on

} // namespace orvanta
