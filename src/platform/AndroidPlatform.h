#pragma once

namespace orvanta {

class AndroidPlatform {}; // sends the game to the background

} // namespace orvanta
