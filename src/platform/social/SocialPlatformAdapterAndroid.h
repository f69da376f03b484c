#pragma once

#include "platform/social/ISocialPlatformAdapter.h"

namespace orvanta {

class SocialPlatformAdapterAndroid : public ISocialPlatformAdapter {}; // Google Play Games and Facebook

} // namespace orvanta
