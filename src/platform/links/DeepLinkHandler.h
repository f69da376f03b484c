#pragma once

#include "engine/base/Event.h"
#include "engine/base/Log.h"

namespace orvanta {

class Steam;

class DeepLinkHandler { // knows the address that opened the program, and tells of each new one
public:
    DeepLinkHandler(Steam& steam, LoggerOf<DeepLinkHandler>& logger);
    ~DeepLinkHandler();

    void Initialize(); // once
    std::string GetUrl() const;
    void ProcessCurrentUrl();
    void UpdateUrl(const std::string& url);

    std::string CurrentUrl; // the last one told
    inline static Event<const std::string&> UrlData;

private:
    void OnOpened(std::string_view address);
    std::string GetLaunchQuery() const;

    Steam& _steam;
    Logger& _logger;
};

} // namespace orvanta
