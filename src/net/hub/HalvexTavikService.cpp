/*
 * Carries the calls of the key-value store over the realtime hub and turns the hub's results back
 * into values and raised errors. A read or a write packs its arguments into one request, starts
 * the hub's call and hands the task to EntryOf or EntriesOf, which awaits and unpacks it. The
 * deletions raise without asking the hub.
 */
#include "net/hub/HalvexTavikService.h"

#include "net/hub/HalvexSafeHub.h"

namespace orvanta {

using Halvex::TavikKeyValuePairListResponse;
using Halvex::TavikKeyValuePairResponse;

// The task comes by value and so lives in this frame until the answer is there. An error is raised
// again as the very exception that the hub caught, so its type is kept for whoever awaits.
static Task<TavikKeyValuePair> EntryOf(Task<HalvexSafeHubResult<TavikKeyValuePairResponse>> call) {
    const auto result = co_await call;
    if (result.IsError()) std::rethrow_exception(result.GetError());
    // A call may end without an error and still bring no entry; this has to be settled before the
    // dereference below.
    if (!result.GetValue().KeyValuePair) throw InvalidOperationError("The store has answered without an entry");
    co_return *result.GetValue().KeyValuePair;
}

// As EntryOf, for lists: a missing list is an error, while one that is there but empty passes.
static Task<TavikListKeysReply> EntriesOf(Task<HalvexSafeHubResult<TavikKeyValuePairListResponse>> call) {
    const auto result = co_await call;
    if (result.IsError()) std::rethrow_exception(result.GetError());
    if (!result.GetValue().KeyValuePairs) throw InvalidOperationError("The store has answered without a list");
    co_return TavikListKeysReply{result.GetValue().KeyValuePairs};
}

// Being noreturn, it may end functions that promise a Task without a return after it.
[[noreturn]] static void RaiseNotOffered() {
    throw InvalidOperationError("The realtime server doesn't delete keys");
}

Task<TavikKeyValuePair> HalvexTavikService::CreateOrUpdateKeyAsync(std::string key_key, Key key,
                                                                   CancellationToken token) {
    // A key without a version is sent with -1: a version of 3 goes out as 3, none as -1.
    return EntryOf(
        _hub.PrefCreateOrUpdateKey({std::move(key_key), std::move(key.Value), key.Version.value_or(-1)}, token));
}

Task<TavikKeyValuePair> HalvexTavikService::GetKeyAsync(std::string key, std::optional<int32_t> version,
                                                        std::optional<bool> publicKey, CancellationToken token) {
    // Here a missing version stays missing and is not replaced by -1 as in the write above.
    return EntryOf(_hub.PrefGetKey({std::move(key), version, publicKey}, token));
}

Task<TavikKeyValuePair> HalvexTavikService::GetUpdatedKeyAsync(std::string key, std::optional<int32_t> version,
                                                               std::optional<bool> publicKey, CancellationToken token) {
    return EntryOf(_hub.PrefGetUpdatedKey({std::move(key), version, publicKey}, token));
}

Task<TavikListKeysReply> HalvexTavikService::ListKeysAsync(std::string filter, std::optional<bool> withData,
                                                           std::optional<bool> publicKey, CancellationToken token) {
    return EntriesOf(_hub.PrefListKeys({std::move(filter), withData, publicKey}, token));
}

Task<TavikListKeysReply> HalvexTavikService::ListUpdatedKeysAsync(TavikListUpdatedKeysRequest body,
                                                                  CancellationToken token) {
    // The server compares versions only.
    for (TavikKeyValuePair& entry : body.Keys) entry.Value.reset();
    return EntriesOf(_hub.PrefListUpdatedKeys({std::move(body.Keys)}, token));
}

// This and the two below are no coroutines, so the error leaves the call itself and not a task.
Task<TavikBatchDeleteResponse> HalvexTavikService::BatchDeleteAsync(TavikBatchDeleteRequest, CancellationToken) {
    RaiseNotOffered();
}

Task<TavikKeyValuePair> HalvexTavikService::DeleteCompareAndDeleteAsync(TavikDeleteCompareAndDeleteRequest,
                                                                        CancellationToken) {
    RaiseNotOffered();
}

Task<TavikClearKeysResponse> HalvexTavikService::ClearKeysAsync(TavikClearKeysRequest, CancellationToken) {
    RaiseNotOffered();
}

} // namespace orvanta
