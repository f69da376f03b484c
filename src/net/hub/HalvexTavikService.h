/*
 * Offers the store's interface on top of HalvexSafeHub, so that a read or a write also brings the
 * connection up when it is down. The hub tells failures by results, but users of this interface
 * get them as exceptions from the awaited task.
 */
#pragma once

#include "net/storage/ITavikServiceClient.h"

namespace orvanta {

class HalvexSafeHub;

class HalvexTavikService : public ITavikServiceClient { // over the realtime hub, which can't delete
public:
    explicit HalvexTavikService(HalvexSafeHub& hub) : _hub(hub) {}
    Task<TavikKeyValuePair> CreateOrUpdateKeyAsync(std::string key_key, Key key, CancellationToken token) override;
    Task<TavikKeyValuePair> GetKeyAsync(std::string key, std::optional<int32_t> version, std::optional<bool> publicKey,
                                        CancellationToken token) override;
    // This call, DeleteCompareAndDeleteAsync and ClearKeysAsync raise before a task is returned. A
    // try that covers only a later await would miss the error.
    Task<TavikBatchDeleteResponse> BatchDeleteAsync(TavikBatchDeleteRequest body, CancellationToken token) override;
    Task<TavikKeyValuePair> DeleteCompareAndDeleteAsync(TavikDeleteCompareAndDeleteRequest body,
                                                        CancellationToken token) override;
    Task<TavikListKeysReply> ListKeysAsync(std::string filter, std::optional<bool> withData,
                                           std::optional<bool> publicKey, CancellationToken token) override;
    Task<TavikClearKeysResponse> ClearKeysAsync(TavikClearKeysRequest body, CancellationToken token) override;
    Task<TavikKeyValuePair> GetUpdatedKeyAsync(std::string key, std::optional<int32_t> version,
                                               std::optional<bool> publicKey, CancellationToken token) override;
    Task<TavikListKeysReply> ListUpdatedKeysAsync(TavikListUpdatedKeysRequest body, CancellationToken token) override;

private:
    // Has to outlive the service, which doesn't own it.
    HalvexSafeHub& _hub;
};

} // namespace orvanta
