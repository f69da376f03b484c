#pragma once

#include "engine/base/Log.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class ConfigLoader;

// Collects flat records under a tag and posts them to the log collector, 50 or more at a time. The collector's address
// is the variable FLUENTD_HTTP_INPUT_ADDRESS, else the configuration's "fluent/urls/http"; without one they are
// dropped.
class FluentSender {
public:
    enum class Tags : int32_t { ClientStatsBattle = 0 }; // what the replay checker finds out of a battle
    using Event = Ref<Dictionary>;
    static constexpr size_t MINEventsCountNeededToBeSent = 50;

    FluentSender(ConfigLoader& configLoader, LoggerOf<FluentSender>& logger);
    ~FluentSender();

    void AddEvent(Tags tag, const Event& event); // none counts for nothing
    void AddEvents(Tags tag, const std::vector<Event>& events);
    void Flush(Tags tag); // however few they are
    void FlushAll();
    void Break(); // drops what waits

private:
    void CheckEventsToBeSent(Tags tag);
    Task<> SendEvents(Tags tag);
    std::string GetServerUrl(Tags tag) const; // "" when there is none
    std::string GetServerUrlFromConfig() const;

    ConfigLoader& _configLoader;
    Logger& _logger;
    const std::map<Tags, std::string> _urlTags; // how the address of each ends
    std::map<Tags, std::vector<Event>> _events;
    const CancellationSource _life = CancellationSource::Create();
};

} // namespace orvanta
