#pragma once

#include "engine/base/Event.h"
#include "engine/base/Log.h"

namespace orvanta {

class Steam;

// Knows the address that opened the program, and tells of each new one.
class DeepLinkHandler {
public:
    DeepLinkHandler(Steam& steam, LoggerOf<DeepLinkHandler>& logger);
    ~DeepLinkHandler();

    void Initialize();
    std::string GetUrl() const;
    void ProcessCurrentUrl();
    void UpdateUrl(const std::string& url);

    std::string CurrentUrl;
    inline static Event<const std::string&> UrlData;

private:
    void OnOpened(std::string_view address);
    std::string GetLaunchQuery() const;

    Steam& _steam;
    Logger& _logger;
};

} // namespace orvanta
