/*
 * Signs a journey's requests and recognises them on arrival: both take the header from KeyHeader,
 * so the two programs need the same journey_key.
 */
#include "practice/journey/JourneyDoor.h"

#include "core/settings/StartSettings.h"

namespace orvanta {

static std::pair<std::string, std::string> KeyHeader() {
    return {"Authorization", "Bearer " + StartSettings::Text("journey_key")};
}

WebRequest JourneyDoor::Request(std::string_view verb, std::string_view path) {
    // Nothing is put between the two, so one must bring the slash.
    WebRequest request(verb, StartSettings::Text("server_url") + std::string(path));
    const auto [name, key] = KeyHeader();
    request.SetHeader(name, key);
    return request;
}

bool JourneyDoor::HasKey(const WebQuestion& question) {
    return std::ranges::count(question.Headers, KeyHeader()) > 0;
}

} // namespace orvanta
