#pragma once

#include "engine/outside/Peer.h"
#include "engine/outside/WebRequest.h"

namespace orvanta {

// What journeys order of the practice server, and read there, lies under "/practice/". That is open only in a server
// that was started for them, and to whoever has the key that stands in its settings.
class JourneyDoor {
public:
    static WebRequest Request(std::string_view verb, std::string_view path); // to the server of the settings
    static bool HasKey(const WebQuestion& question);
};

} // namespace orvanta
