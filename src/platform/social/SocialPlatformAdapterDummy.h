#pragma once

#include "platform/social/ISocialPlatformAdapter.h"

namespace orvanta {

class SocialPlatformAdapterDummy : public ISocialPlatformAdapter {
}; // test identities, where a platform has no networks

} // namespace orvanta
