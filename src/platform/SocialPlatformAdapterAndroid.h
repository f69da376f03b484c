#pragma once

#include "platform/ISocialPlatformAdapter.h"

namespace orvanta {

class SocialPlatformAdapterAndroid : public ISocialPlatformAdapter {}; // Google Play Games and Facebook

} // namespace orvanta
