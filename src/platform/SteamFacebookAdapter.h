#pragma once

namespace orvanta {

class SteamFacebookAdapter {}; // Facebook's sign-in page on Steam

} // namespace orvanta
