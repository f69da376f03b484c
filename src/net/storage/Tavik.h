#pragma once

#include "engine/base/Log.h"
#include "net/storage/ITavikServiceClient.h"

namespace orvanta {

enum class TavikGrpcStatusCode : int32_t { // what the store answers
    OK,
    Canceled,
    Unknown,
    InvalidArgument,
    DeadlineExceeded,
    NotFound,
    AlreadyExists,
    PermissionDenied,
    ResourceExhausted,
    FailedPrecondition,
    Aborted,
    OutOfRange,
    Unimplemented,
    Internal,
    Unavailable,
    DataLoss,
    Unauthenticated
};

// The body of a refusal
struct ErrorData {
    int32_t Code = 0; // a TavikGrpcStatusCode
    std::string Message;
    std::vector<Ref<Dictionary>> Details; // "@type" names the kind of each
};
BOOST_DESCRIBE_STRUCT(ErrorData, (), (Code, Message, Details))

class TavikApiException : public Error { // the store refused
public:
    TavikApiException(std::string message, orvanta::ErrorData errorData)
        : Error(std::move(message))
        , ErrorData(std::move(errorData)) {}
    orvanta::ErrorData ErrorData;
};

class TavikVersionException : public TavikApiException { // somebody else has written meanwhile
public:
    TavikVersionException(std::string message, orvanta::ErrorData errorData, int64_t currentVersion)
        : TavikApiException(std::move(message), std::move(errorData))
        , CurrentVersion(currentVersion) {}
    int64_t CurrentVersion; // of the store
};

template <class T> struct TavikKeyDataVersion { // an entry of the store, or the local copy of one
    std::string Key;
    std::optional<T> Data;
    int32_t Version = 0; // the store's; -1 in copies that have none
};

// How the store's text is read and written: texts stand there as they are, all else as JSON.
enum class TavikForm : uint8_t { Text, Int, Float, Json };
struct TavikEntry { // the same as above, while its type is a matter of data
    std::string Key;
    Value Data;
    int32_t Version = 0;

    template <class T> static constexpr TavikForm FormOf() {
        if constexpr (std::is_same_v<T, std::string>) return TavikForm::Text;
        if constexpr (std::is_same_v<T, int32_t>) return TavikForm::Int;
        if constexpr (std::is_same_v<T, float>) return TavikForm::Float;
        return TavikForm::Json;
    }
    template <class T> TavikKeyDataVersion<T> As() const {
        TavikKeyDataVersion<T> typed{Key, {}, Version};
        ReadField(Data, typed.Data);
        return typed;
    }
    template <class T> static Task<std::optional<TavikKeyDataVersion<T>>> As(Task<std::optional<TavikEntry>> entry) {
        const std::optional<TavikEntry> found = co_await entry;
        co_return found ? std::optional(found->As<T>()) : std::nullopt;
    }
    template <class T> static Task<std::vector<TavikKeyDataVersion<T>>> As(Task<std::vector<TavikEntry>> entries) {
        std::vector<TavikKeyDataVersion<T>> typed;
        for (const TavikEntry& entry : co_await entries) typed.push_back(entry.As<T>());
        co_return typed;
    }
};

// The player's remote key-value store. T is what an entry holds: a text, a number, or a described record. The store
// gives the versions: a write names the one that it expects to find (-1: any), and is refused when it finds another.
// Nothing is retried here. None stands for "no such entry".
class Tavik {
public:
    template <class T> using Entry = std::optional<TavikKeyDataVersion<T>>;
    template <class T> using Entries = std::vector<TavikKeyDataVersion<T>>;

    Tavik(Logger& logger, std::shared_ptr<ITavikServiceClient> client) : _logger(logger), _client(std::move(client)) {}

    template <class T>
    Task<Entry<T>> GetKey(std::string key, int32_t version, bool publicKey, CancellationToken token) {
        return TavikEntry::As<T>(Get(std::move(key), version, publicKey, std::move(token), TavikEntry::FormOf<T>()));
    }
    template <class T> Task<Entry<T>> GetKey(std::string key, int32_t version, CancellationToken token) {
        return GetKey<T>(std::move(key), version, false, std::move(token));
    }
    template <class T> // none when the store has nothing newer
    Task<Entry<T>> GetUpdatedKey(std::string key, int32_t version, bool publicKey, CancellationToken token) {
        return TavikEntry::As<T>(
            GetUpdated(std::move(key), version, publicKey, std::move(token), TavikEntry::FormOf<T>()));
    }
    template <class T> Task<Entry<T>> GetUpdatedKey(std::string key, int32_t version, CancellationToken token) {
        return GetUpdatedKey<T>(std::move(key), version, false, std::move(token));
    }
    template <class T>
    Task<Entry<T>> CreateOrUpdateKey(std::string key, std::optional<T> data, int32_t version, CancellationToken token) {
        return TavikEntry::As<T>(
            Write({std::move(key), WriteField(data), version}, std::move(token), TavikEntry::FormOf<T>()));
    }
    template <class T>
    Task<Entries<T>> ListKeys(std::string filter, bool withData, bool publicKey, CancellationToken token) {
        return TavikEntry::As<T>(
            List(std::move(filter), withData, publicKey, std::move(token), TavikEntry::FormOf<T>()));
    }
    template <class T> Task<Entries<T>> ListUpdatedKeys(std::vector<TavikKeyValuePair> held, CancellationToken token) {
        return TavikEntry::As<T>(ListUpdated(std::move(held), std::move(token), TavikEntry::FormOf<T>()));
    }
    void UpdateApiClient(std::shared_ptr<ITavikServiceClient> client) { _client = std::move(client); }

private:
    friend class TavikPrefs;
    Task<std::optional<TavikEntry>> Get(std::string key, int32_t version, bool publicKey, CancellationToken token,
                                        TavikForm form);
    Task<std::optional<TavikEntry>> GetUpdated(std::string key, int32_t version, bool publicKey,
                                               CancellationToken token, TavikForm form);
    Task<std::optional<TavikEntry>> Write(TavikEntry entry, CancellationToken token, TavikForm form);
    Task<std::vector<TavikEntry>> List(std::string filter, bool withData, bool publicKey, CancellationToken token,
                                       TavikForm form);
    Task<std::vector<TavikEntry>> ListUpdated(std::vector<TavikKeyValuePair> held, CancellationToken token,
                                              TavikForm form);

    Logger& _logger;
    std::shared_ptr<ITavikServiceClient> _client;
};

} // namespace orvanta
