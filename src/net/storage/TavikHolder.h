#pragma once

#include "net/storage/Tavik.h"

namespace orvanta {

class TavikPrefs;
class TavikPrefsProvider;

class TavikHolder { // the player's remote key-value store and its local copies
public:
    TavikHolder(LoggerOf<TavikHolder>& logger, LoggerOf<TavikPrefs>& prefsLogger, LoggerOf<Tavik>& tavikLogger,
                TavikPrefsProvider& provider, ITavikServiceClient& client);
    ~TavikHolder();

    Tavik& GetTavik() { return _tavik; }
    TavikPrefs& GetTavikPrefs() { return *_prefs; }

    // For the store's web address only, which wants the player's latest token. Over the hub it does nothing.
    void UpdateWebAuth(std::string_view token);
    static std::shared_ptr<ITavikServiceClient> WebTavikServiceClientFactory(std::string_view token);

private:
    Logger& _logger;
    ITavikServiceClient& _client;
    Tavik _tavik;
    std::unique_ptr<TavikPrefs> _prefs;
};

} // namespace orvanta
