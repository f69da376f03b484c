/*
 * Declares the hub's version of the key-value client, which lets code written against the
 * interface use the realtime connection without knowing it. Reads, writes and lists are passed to
 * the hub; deleting and clearing are there because the interface demands them, and they raise.
 */
#pragma once

#include "net/ITavikServiceClient.h"

namespace orvanta {

class HalvexSafeHub;

class HalvexTavikService : public ITavikServiceClient { // over the realtime hub, which can't delete
public:
    // Keeps a reference and not ownership, so the hub must outlive this service.
    explicit HalvexTavikService(HalvexSafeHub& hub) : _hub(hub) {}
    Task<Entry> CreateOrUpdateKeyAsync(std::string name, Key key, CancellationToken token) override;
    Task<Entry> GetKeyAsync(std::string key, std::optional<int32_t> version, std::optional<bool> publicKey,
                            CancellationToken token) override;
    // Raises InvalidOperationError, as do DeleteCompareAndDeleteAsync and ClearKeysAsync; the
    // arguments are not looked at.
    Task<TavikBatchDeleteResponse> BatchDeleteAsync(TavikBatchDeleteRequest request, CancellationToken token) override;
    Task<Entry> DeleteCompareAndDeleteAsync(TavikKeyValuePair key, CancellationToken token) override;
    Task<Entries> ListKeysAsync(std::string filter, std::optional<bool> withData, std::optional<bool> publicKey,
                                CancellationToken token) override;
    Task<int32_t> ClearKeysAsync(CancellationToken token) override;
    Task<Entry> GetUpdatedKeyAsync(std::string key, std::optional<int32_t> version, std::optional<bool> publicKey,
                                   CancellationToken token) override;
    // Takes entries for their keys and versions; their values are dropped before sending.
    Task<Entries> ListUpdatedKeysAsync(std::vector<TavikKeyValuePair> held, CancellationToken token) override;

private:
    HalvexSafeHub& _hub;
};

} // namespace orvanta
