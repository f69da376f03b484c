#pragma once

#include "engine/base/Error.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "net/messages/KeyValueMessages.h"

namespace orvanta {

// The store's records. What is none stays out of the JSON.
using TavikKeyValuePair = Halvex::TavikKeyValuePair; // an entry looks the same on both roads to the store
using TavikOptionalKeyValuePair = TavikKeyValuePair;

struct Key { // what to store; the version is the one that the writer expects the entry to have
    std::optional<std::string> Value;
    std::optional<int32_t> Version;
    std::optional<bool> PublicKey;
    static constexpr DataName DataNames[] = {{"Value", "value"}, {"Version", "version"}, {"PublicKey", "publicKey"}};
};
BOOST_DESCRIBE_STRUCT(Key, (), (Value, Version, PublicKey))

struct TavikListKeysReply {
    std::optional<std::vector<TavikKeyValuePair>> Keys;
    static constexpr DataName DataNames[] = {{"Keys", "keys"}};
};
BOOST_DESCRIBE_STRUCT(TavikListKeysReply, (), (Keys))

struct TavikListUpdatedKeysRequest { // the entries that the caller has, with their versions
    std::vector<TavikKeyValuePair> Keys;
    static constexpr DataName DataNames[] = {{"Keys", "keys"}};
};
BOOST_DESCRIBE_STRUCT(TavikListUpdatedKeysRequest, (), (Keys))

struct TavikBatchDeleteRequest {
    std::optional<std::string> Query;
    std::optional<bool> ReturnDeletedKeys, WithData;
    static constexpr DataName DataNames[] = {
        {"Query", "query"}, {"ReturnDeletedKeys", "returnDeletedKeys"}, {"WithData", "withData"}};
};
BOOST_DESCRIBE_STRUCT(TavikBatchDeleteRequest, (), (Query, ReturnDeletedKeys, WithData))

struct TavikBatchDeleteResponse {
    std::optional<int32_t> Amount;
    std::optional<std::vector<TavikOptionalKeyValuePair>> Keys;
    static constexpr DataName DataNames[] = {{"Amount", "amount"}, {"Keys", "keys"}};
};
BOOST_DESCRIBE_STRUCT(TavikBatchDeleteResponse, (), (Amount, Keys))

struct TavikDeleteCompareAndDeleteRequest { // deleted when it has the version that the caller expects
    TavikOptionalKeyValuePair Key;
    static constexpr DataName DataNames[] = {{"Key", "key"}};
};
BOOST_DESCRIBE_STRUCT(TavikDeleteCompareAndDeleteRequest, (), (Key))

struct TavikClearKeysRequest {};

struct TavikClearKeysResponse {
    std::optional<int32_t> Amount;
    static constexpr DataName DataNames[] = {{"Amount", "amount"}};
};
BOOST_DESCRIBE_STRUCT(TavikClearKeysResponse, (), (Amount))

// The player's entries on the server. A call ends with the store's answer, or raises.
class ITavikServiceClient {
public:
    virtual ~ITavikServiceClient();
    virtual Task<TavikKeyValuePair> CreateOrUpdateKeyAsync(std::string key_key, Key key,
                                                           CancellationToken token = {}) = 0;
    virtual Task<TavikKeyValuePair> GetKeyAsync(std::string key, std::optional<int32_t> version,
                                                std::optional<bool> publicKey, CancellationToken token = {}) = 0;
    virtual Task<TavikBatchDeleteResponse> BatchDeleteAsync(TavikBatchDeleteRequest body,
                                                            CancellationToken token = {}) = 0;
    virtual Task<TavikKeyValuePair> DeleteCompareAndDeleteAsync(TavikDeleteCompareAndDeleteRequest body,
                                                                CancellationToken token = {}) = 0;
    virtual Task<TavikListKeysReply> ListKeysAsync(std::string filter, std::optional<bool> withData,
                                                   std::optional<bool> publicKey, CancellationToken token = {}) = 0;
    virtual Task<TavikClearKeysResponse> ClearKeysAsync(TavikClearKeysRequest body, CancellationToken token = {}) = 0;
    // The entry without a value when the store has the same version.
    virtual Task<TavikKeyValuePair> GetUpdatedKeyAsync(std::string key, std::optional<int32_t> version,
                                                       std::optional<bool> publicKey, CancellationToken token = {}) = 0;
    virtual Task<TavikListKeysReply> ListUpdatedKeysAsync(TavikListUpdatedKeysRequest body,
                                                          CancellationToken token = {}) = 0;
};

} // namespace orvanta
