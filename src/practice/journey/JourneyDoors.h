#pragma once

#include "engine/outside/Peer.h"
#include "engine/outside/WebRequest.h"

namespace orvanta {

// What journeys order of the practice server and read there: "/practice/…". It is open only in a server that was
// started for them, and to whoever has the key that stands in its settings.
class JourneyDoors {
public:
    JourneyDoors(WebServer& web, bool areOpen) : _web(web), _areOpen(areOpen) {}
    bool AreOpen() const { return _areOpen; }
    void On(std::string_view path, std::function<Task<WebAnswer>(WebQuestion question)> answer) const;

    static WebRequest Request(std::string_view verb, std::string_view path); // to the server of the settings

private:
    WebServer& _web;
    const bool _areOpen;
};

} // namespace orvanta
