#pragma once

#include "platform/social/ISocialPlatformAdapter.h"

namespace orvanta {

class SocialPlatformAdapterWSA : public ISocialPlatformAdapter {}; // Facebook on the Windows Store

} // namespace orvanta
