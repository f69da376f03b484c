#pragma once

namespace orvanta {

class ISteamFacebookAdapter {}; // Facebook where only Steam is

} // namespace orvanta
