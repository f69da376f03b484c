/*
 * Serves the key-value store through the realtime hub by packing arguments into hub requests and
 * unpacking the results. The hub reports a failure inside its result, while callers of this
 * interface expect exceptions, so two small coroutines turn one into the other. They also refuse a
 * success without content, which means that a caller who gets an answer from here gets a filled
 * one. The three deleting calls have no counterpart on the hub and raise at once.
 */
#include "net/HalvexTavikService.h"

#include "net/HalvexSafeHub.h"

namespace orvanta {

using Halvex::TavikKeyValuePairListResponse;
using Halvex::TavikKeyValuePairResponse;

// Takes the call by value, so that the coroutine owns it until it has ended; the methods below
// return straight away and keep nothing alive.
static Task<ITavikServiceClient::Entry> EntryOf(Task<HalvexSafeHubResult<TavikKeyValuePairResponse>> call) {
    const auto result = co_await call;
    // The error has to be looked at before the value. It is rethrown with its own type, so a
    // caller can still tell the hub's errors apart.
    if (result.IsError()) std::rethrow_exception(result.GetError());
    if (!result.GetValue().KeyValuePair) throw InvalidOperationError("The store has answered without an entry");
    co_return result.GetValue().KeyValuePair;
}

// An empty list is a good answer, for instance when no key fits a filter; a missing list raises.
static Task<ITavikServiceClient::Entries> EntriesOf(Task<HalvexSafeHubResult<TavikKeyValuePairListResponse>> call) {
    const auto result = co_await call;
    if (result.IsError()) std::rethrow_exception(result.GetError());
    if (!result.GetValue().KeyValuePairs) throw InvalidOperationError("The store has answered without a list");
    co_return result.GetValue().KeyValuePairs;
}

// As it never returns, the methods that use it need no return value. They are no coroutines, so
// the error comes from the call itself and not from awaiting its task.
[[noreturn]] static void RaiseNotOffered() {
    throw InvalidOperationError("The realtime server doesn't delete keys");
}

Task<ITavikServiceClient::Entry> HalvexTavikService::CreateOrUpdateKeyAsync(std::string name, Key key,
                                                                            CancellationToken token) {
    // A key without a version is sent with -1, which accepts whatever version the store has; a key
    // with version 7 is sent with 7.
    return EntryOf(
        _hub.PrefCreateOrUpdateKey({std::move(name), std::move(key.Value), key.Version.value_or(-1)}, token));
}

Task<ITavikServiceClient::Entry> HalvexTavikService::GetKeyAsync(std::string key, std::optional<int32_t> version,
                                                                 std::optional<bool> publicKey,
                                                                 CancellationToken token) {
    return EntryOf(_hub.PrefGetKey({std::move(key), version, publicKey}, token));
}

Task<ITavikServiceClient::Entry> HalvexTavikService::GetUpdatedKeyAsync(std::string key, std::optional<int32_t> version,
                                                                        std::optional<bool> publicKey,
                                                                        CancellationToken token) {
    return EntryOf(_hub.PrefGetUpdatedKey({std::move(key), version, publicKey}, token));
}

Task<ITavikServiceClient::Entries> HalvexTavikService::ListKeysAsync(std::string filter, std::optional<bool> withData,
                                                                     std::optional<bool> publicKey,
                                                                     CancellationToken token) {
    return EntriesOf(_hub.PrefListKeys({std::move(filter), withData, publicKey}, token));
}

Task<ITavikServiceClient::Entries> HalvexTavikService::ListUpdatedKeysAsync(std::vector<TavikKeyValuePair> held,
                                                                            CancellationToken token) {
    // The list is this method's own copy, so the caller's entries keep their values.
    for (TavikKeyValuePair& entry : held) entry.Value.reset(); // the server compares versions only
    return EntriesOf(_hub.PrefListUpdatedKeys({std::move(held)}, token));
}

Task<TavikBatchDeleteResponse> HalvexTavikService::BatchDeleteAsync(TavikBatchDeleteRequest, CancellationToken) {
    RaiseNotOffered();
}

Task<ITavikServiceClient::Entry> HalvexTavikService::DeleteCompareAndDeleteAsync(TavikKeyValuePair, CancellationToken) {
    RaiseNotOffered();
}

Task<int32_t> HalvexTavikService::ClearKeysAsync(CancellationToken) {
    RaiseNotOffered();
}

} // namespace orvanta
