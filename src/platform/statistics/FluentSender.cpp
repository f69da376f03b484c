/*
 * Gathers records per tag in memory and posts them as one JSON list. Adding and flushing both lead
 * to SendEvents, which empties the tag's queue before it waits for the network, so that records
 * added meanwhile start a new batch. A batch the collector refused returns to the queue and stays
 * there until the next check of the count or the next flush.
 */
#include "platform/statistics/FluentSender.h"

#include "config/ConfigLoader.h"
#include "config/GlobalConstants.h"
#include "core/io/HttpTransport.h"
#include "engine/base/Container.h"
#include "engine/base/text/Json.h"

namespace orvanta {

FluentSender::FluentSender(ConfigLoader& configLoader, LoggerOf<FluentSender>& logger)
    : _configLoader(configLoader)
    , _logger(logger)
    , _urlTags{
          {Tags::ClientStatsBattle, GlobalConstants::IsWex ? "client.stats.battle_wex_prod" : "client.stats.battle"}} {}

FluentSender::~FluentSender() {
    _life.Cancel();
}

void FluentSender::AddEvent(Tags tag, const Event& event) {
    // An absent event is not queued, yet the count is still checked, which can send a batch that
    // came back earlier.
    if (event) _events[tag].push_back(event);
    CheckEventsToBeSent(tag);
}

void FluentSender::AddEvents(Tags tag, const std::vector<Event>& events) {
    std::vector<Event>& waiting = _events[tag];
    waiting.insert(waiting.end(), events.begin(), events.end());
    CheckEventsToBeSent(tag);
}

void FluentSender::CheckEventsToBeSent(Tags tag) {
    if (_events[tag].size() >= MINEventsCountNeededToBeSent) Flush(tag);
}

void FluentSender::Flush(Tags tag) {
    SendEvents(tag).Forget();
}

void FluentSender::FlushAll() {
    // The tags come from the map itself, so Flush adds no key to it during the loop.
    for (const auto& [tag, events] : _events) Flush(tag);
}

void FluentSender::Break() {
    // A batch already on its way is not in the map: it is not stopped, and returns if its request
    // fails.
    _events.clear();
}

std::string FluentSender::GetServerUrl(Tags tag) const {
    const char* given = std::getenv("FLUENTD_HTTP_INPUT_ADDRESS");
    // The variable is taken as it stands and must bring its own final slash; only the configured
    // address gets one added.
    const std::string address = given && *given ? given : GetServerUrlFromConfig();
    return address.empty() ? "" : address + _urlTags.at(tag);
}

std::string FluentSender::GetServerUrlFromConfig() const {
    if (!_configLoader.ConfigLoaded()) return "";
    const std::string address = _configLoader.Value({"fluent", "urls", "http"}).ToText();
    return address.empty() || address.ends_with('/') ? address : address + '/';
}

// What could not be posted goes back, behind those that came meanwhile.
Task<> FluentSender::SendEvents(Tags tag) {
    std::vector<Event> batch = std::exchange(_events[tag], {});
    if (batch.empty()) co_return;
    const std::string address = GetServerUrl(tag);
    if (!Uri::IsWellFormed(address)) {
        _logger.Write(LogLevel::Warning, "FluentSender url not defined. Doing nothing");
        co_return;
    }
    const auto list = New<List>();
    for (const Event& event : batch) list->Add(event);
    const std::string json = Json::Write(list);
    // Taken before the wait, because afterwards the sender may be gone and its members must not be
    // touched until the token has been asked.
    const CancellationToken life = _life.Token();
    const auto request = New<HttpRequest>(Uri(address), Bytes(json.begin(), json.end()));
    BaseHttpTransport transport(_logger);
    const Ref<HttpResponse> response = co_await transport.SendHttpRequest(request);
    if (life.IsCancelled() || !response->IsErrored()) co_return;
    std::vector<Event>& waiting = _events[tag];
    waiting.insert(waiting.end(), batch.begin(), batch.end());
}

static const RegisteredService<FluentSender> service;

} // namespace orvanta
