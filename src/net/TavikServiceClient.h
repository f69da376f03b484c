/*
 * Declares the HTTP implementation of the store's interface. Its public operations differ in path
 * and members, while the two private helpers do the sending for all of them. The object keeps no
 * state between calls beyond the address and the shared client, which must not be null.
 */
#pragma once

#include "core/UnitWebRequestHttpClientWrapper.h"
#include "net/ITavikServiceClient.h"

namespace orvanta {

// The store's web address. No retries, no time limit; an error status is an ApiException that carries the body.
class TavikServiceClient : public ITavikServiceClient {
public:
    explicit TavikServiceClient(std::shared_ptr<UnitWebRequestHttpClientWrapper> httpClient)
        : _httpClient(std::move(httpClient)) {}
    // Names no host yet, so it has to be set before the first call. It is read whenever a request
    // is built.
    std::string BaseUrl = "https://";

    Task<Entry> CreateOrUpdateKeyAsync(std::string name, Key key, CancellationToken token) override;
    Task<Entry> GetKeyAsync(std::string key, std::optional<int32_t> version, std::optional<bool> publicKey,
                            CancellationToken token) override;
    Task<TavikBatchDeleteResponse> BatchDeleteAsync(TavikBatchDeleteRequest request, CancellationToken token) override;
    Task<Entry> DeleteCompareAndDeleteAsync(TavikKeyValuePair key, CancellationToken token) override;
    Task<Entries> ListKeysAsync(std::string filter, std::optional<bool> withData, std::optional<bool> publicKey,
                                CancellationToken token) override;
    Task<int32_t> ClearKeysAsync(CancellationToken token) override;
    Task<Entry> GetUpdatedKeyAsync(std::string key, std::optional<int32_t> version, std::optional<bool> publicKey,
                                   CancellationToken token) override;
    Task<Entries> ListUpdatedKeysAsync(std::vector<TavikKeyValuePair> held, CancellationToken token) override;

private:
    using Parameters = std::vector<std::pair<std::string_view, Value>>; // those that are none stay out
    // Adds the query to the path and passes it to Send without a body.
    Task<Ref<Dictionary>> Get(std::string path, Parameters query, CancellationToken token) const;
    // The result is never null: an answer that is not a JSON object raises instead.
    Task<Ref<Dictionary>> Send(std::string method, std::string path, Ref<Dictionary> body,
                               CancellationToken token) const;

    std::shared_ptr<UnitWebRequestHttpClientWrapper> _httpClient;
};

} // namespace orvanta
