/*
 * Puts a key check before each answer that it registers, and builds requests that carry the
 * matching header.
 */
#include "practice/journey/JourneyDoors.h"

#include "core/settings/StartSettings.h"

namespace orvanta {

static std::pair<std::string, std::string> KeyHeader() {
    return {"Authorization", "Bearer " + StartSettings::Text("journey_key")};
}

void JourneyDoors::On(std::string_view path, std::function<Task<WebAnswer>(WebQuestion question)> answer) const {
    // Closed doors register nothing, so even the right key does not reach the answer.
    if (!_areOpen) return;
    _web.On(path, [answer = std::move(answer)](WebQuestion question) {
        // The settings are read anew for each question.
        const bool hasKey = std::ranges::count(question.Headers, KeyHeader()) > 0;
        // Without the key, the answer never runs.
        return hasKey ? answer(std::move(question)) : Task<WebAnswer>::Done(WebAnswer{.Status = 403});
    });
}

WebRequest JourneyDoors::Request(std::string_view verb, std::string_view path) {
    WebRequest request(verb, StartSettings::Text("server_url") + std::string(path));
    const auto [name, key] = KeyHeader();
    request.SetHeader(name, key);
    return request;
}

} // namespace orvanta
