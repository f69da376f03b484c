#pragma once

#include "engine/base/Log.h"
#include "net/ITavikServiceClient.h"

namespace orvanta {

enum class TavikData : uint8_t { Text, Int, Float, Json }; // how an entry's text is read

struct TavikKeyDataVersion {
    std::string Key;
    Value Data;
    int32_t Version = 0; // the store's; -1 in local copies that have none
};

class TavikApiException : public Error { // the store refused
public:
    TavikApiException(std::string message, int32_t code, Ref<Dictionary> errorData)
        : Error(std::move(message))
        , Code(code)
        , ErrorData(std::move(errorData)) {}
    int32_t Code; // of gRPC
    Ref<Dictionary> ErrorData;
};

class TavikVersionException : public TavikApiException { // somebody else has written meanwhile
public:
    TavikVersionException(std::string message, int32_t code, Ref<Dictionary> errorData, int64_t currentVersion)
        : TavikApiException(std::move(message), code, std::move(errorData))
        , CurrentVersion(currentVersion) {}
    int64_t CurrentVersion;
};

// The player's remote key-value store. The store gives the versions: a write names the one that it expects to find (-1:
// any), and is refused when it finds another. Nothing is retried here. None stands for "no such entry".
class Tavik {
public:
    using Entry = std::optional<TavikKeyDataVersion>;
    using Entries = std::vector<TavikKeyDataVersion>;

    Tavik(Logger& logger, std::shared_ptr<ITavikServiceClient> client) : _logger(logger), _client(std::move(client)) {}

    Task<Entry> GetKey(std::string key, int32_t version, bool publicKey, CancellationToken token,
                       TavikData type = TavikData::Text);
    Task<Entry> GetUpdatedKey(std::string key, int32_t version, bool publicKey, CancellationToken token,
                              TavikData type = TavikData::Text); // none when the store has nothing newer
    Task<Entry> CreateOrUpdateKey(std::string key, Value data, int32_t version, CancellationToken token,
                                  TavikData type = TavikData::Text); // text goes as it is, other data as JSON
    Task<Entries> ListKeys(std::string filter, bool withData, bool publicKey, CancellationToken token,
                           TavikData type = TavikData::Text);
    Task<Entries> ListUpdatedKeys(std::vector<TavikKeyValuePair> held, CancellationToken token,
                                  TavikData type = TavikData::Text);
    void UpdateApiClient(std::shared_ptr<ITavikServiceClient> client) { _client = std::move(client); }

private:
    [[noreturn]] static void RethrowTypedException(Logger& logger, const ApiException& error);
    template <class T>
    static Task<T> Translated(Logger& logger, std::shared_ptr<ITavikServiceClient> client, Task<T> call);

    Logger& _logger;
    std::shared_ptr<ITavikServiceClient> _client;
};

} // namespace orvanta
