#pragma once

#include "platform/ISteamFacebookAdapter.h"

namespace orvanta {

class SteamFacebookAdapter : public ISteamFacebookAdapter {}; // through Facebook's sign-in page

} // namespace orvanta
