#pragma once

#include "platform/social/ISteamFacebookAdapter.h"

namespace orvanta {

class SteamFacebookAdapter : public ISteamFacebookAdapter {}; // through Facebook's sign-in page

} // namespace orvanta
