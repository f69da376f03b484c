#pragma once

#include "engine/base/Cancellation.h"
#include "engine/base/Error.h"
#include "engine/base/Task.h"
#include "engine/base/Value.h"
#include "net/messages/KeyValueMessages.h"

namespace orvanta {

using TavikKeyValuePair = Halvex::TavikKeyValuePair; // an entry looks the same on both roads to the store

struct Key { // what to store; the version is the one that the writer expects the entry to have
    std::string Value;
    std::optional<int32_t> Version;
    std::optional<bool> PublicKey;
};

struct TavikBatchDeleteRequest {
    std::string Query;
    std::optional<bool> ReturnDeletedKeys, WithData;
};

struct TavikBatchDeleteResponse {
    std::optional<int32_t> Amount;
    std::vector<TavikKeyValuePair> Keys;
};

class ApiException : public Error { // an answer of the store's web address that can't be used
public:
    ApiException(std::string_view message, int32_t statusCode, std::string response,
                 std::exception_ptr inner = nullptr);
    int32_t StatusCode;
    std::string Response; // the whole body
};

// The player's entries on the server. None stands for "the store answered without an entry".
class ITavikServiceClient {
public:
    using Entry = std::optional<TavikKeyValuePair>;
    using Entries = std::optional<std::vector<TavikKeyValuePair>>;

    virtual ~ITavikServiceClient();
    virtual Task<Entry> CreateOrUpdateKeyAsync(std::string name, Key key, CancellationToken token) = 0;
    virtual Task<Entry> GetKeyAsync(std::string key, std::optional<int32_t> version, std::optional<bool> publicKey,
                                    CancellationToken token) = 0;
    virtual Task<TavikBatchDeleteResponse> BatchDeleteAsync(TavikBatchDeleteRequest request,
                                                            CancellationToken token) = 0;
    virtual Task<Entry> DeleteCompareAndDeleteAsync(TavikKeyValuePair key, CancellationToken token) = 0;
    virtual Task<Entries> ListKeysAsync(std::string filter, std::optional<bool> withData, std::optional<bool> publicKey,
                                        CancellationToken token) = 0;
    virtual Task<int32_t> ClearKeysAsync(CancellationToken token) = 0; // how many there were
    virtual Task<Entry> GetUpdatedKeyAsync(std::string key, std::optional<int32_t> version,
                                           std::optional<bool> publicKey, CancellationToken token) = 0;
    virtual Task<Entries> ListUpdatedKeysAsync(std::vector<TavikKeyValuePair> held, CancellationToken token) = 0;
};

} // namespace orvanta
