/*
 * Ties the store and its local copies together for one player, and moves the store to a client
 * with the player's token when it is reached over the web. The copies work through the same Tavik
 * object, so they follow that change.
 */
#include "net/storage/TavikHolder.h"

#include "assets/remote/WebUtils.h"
#include "config/ConfigConstants.h"
#include "core/log/LogManager.h"
#include "engine/base/Container.h"
#include "net/storage/TavikPrefs.h"
#include "net/storage/TavikServiceClient.h"

namespace orvanta {

// The pointer made from an empty owner refers to the client without owning it, so it is never
// deleted here. TavikPrefs keeps a reference to _tavik, which must therefore stay declared before
// _prefs.
TavikHolder::TavikHolder(LoggerOf<TavikHolder>& logger, LoggerOf<TavikPrefs>& prefsLogger, LoggerOf<Tavik>& tavikLogger,
                         TavikPrefsProvider& provider, ITavikServiceClient& client)
    : _logger(logger)
    , _client(client)
    , _tavik(tavikLogger, std::shared_ptr<ITavikServiceClient>(std::shared_ptr<void>(), &client)) // the container's
    , _prefs(std::make_unique<TavikPrefs>(prefsLogger, _tavik, provider)) {}

// Defined here because the header only declares TavikPrefs, and unique_ptr needs the whole type to
// delete it.
TavikHolder::~TavikHolder() = default;

void TavikHolder::UpdateWebAuth(std::string_view token) {
    // Looks at the client given at construction, not at the current one, so the answer is the same
    // on each call. The checks below come before the swap: when one throws, the former client
    // stays.
    if (!dynamic_cast<TavikServiceClient*>(&_client)) {
        _logger.Write(LogLevel::Trace, "Tavik is not in web api mode. Skipping web auth.");
        return;
    }
    if (token.empty()) throw Error("Token zoid is empty!");
    if (ConfigConstants::tavik_service_url.empty()) throw Error("ConfigConstants not initialized!");
    if (!WebUtils::KeepsSecrets(ConfigConstants::tavik_service_url)) {
        throw Error("The player's token would travel in the clear to the key-value store");
    }
    _tavik.UpdateApiClient(WebTavikServiceClientFactory(token));
}

std::shared_ptr<ITavikServiceClient> TavikHolder::WebTavikServiceClientFactory(std::string_view token) {
    auto transport =
        std::make_shared<UnitWebRequestHttpClientWrapper>(LogManager::GetLogger<UnitWebRequestHttpClientWrapper>());
    transport->AuthorizationHeader = AuthenticationHeader{"Bearer", std::string(token)};
    auto client = std::make_shared<TavikServiceClient>(std::move(transport));
    client->BaseUrl = ConfigConstants::tavik_service_url;
    return client;
}

static const RegisteredService<TavikHolder> service;

} // namespace orvanta
