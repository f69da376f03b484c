/*
 * Keeps local copies of remote entries, each with the version it was copied at. Updates send the
 * known version to the store and save what comes back newer; reads are answered from the local
 * copy, after such an update if the caller wants one. Fetching a single key logs its failures and
 * answers none, so a lost connection leaves the old copy in use. Awaited writes and list requests
 * let their errors through to the caller.
 */
#include "net/TavikPrefs.h"

#include "net/TavikPrefsProvider.h"

namespace orvanta {

// None means either that nothing is newer or that the call failed; the log alone tells them apart.
// Cancelling ends here as well.
Task<Tavik::Entry> TavikPrefs::UpdateLocalKeyToRemote(std::string key, int32_t knownVersion, CancellationToken token,
                                                      TavikData type) {
    try {
        _logger.Write(LogLevel::Debug, nullptr, "Updating key from remote {0}/{1}", key, knownVersion);
        const Tavik::Entry remote = co_await _tavik.GetUpdatedKey(key, knownVersion, false, token, type);
        // With version 3 known, an answer of version 4 is saved and one of version 3 leaves the
        // copy untouched.
        if (remote && remote->Version != knownVersion) SaveRemoteDataToPrefs(*remote);
        co_return remote;
    } catch (...) {
        _logger.Write(LogLevel::Error, std::current_exception(), "Error getting remote key value {0} version {1}", key,
                      knownVersion);
    }
    co_return std::nullopt;
}

Task<Tavik::Entry> TavikPrefs::UpdateLocalKey(std::string key, CancellationToken token, TavikData type) {
    // No stored version is -1, so whatever the store has counts as newer.
    return UpdateLocalKeyToRemote(std::move(key), -1, std::move(token), type);
}

void TavikPrefs::SaveRemoteDataToPrefs(const TavikKeyDataVersion& entry) {
    if (entry.Data.IsNone()) { // with the new version, the old data would pass for the new
        _logger.Write(LogLevel::Warning, nullptr, "Pref with key {0} and version {1} saved with null data", entry.Key,
                      entry.Version);
        return;
    }
    // Data goes before the version: if storing it raises, the old version stays and a later update
    // fetches the entry again.
    _provider.Set(entry.Key, entry.Data);
    _provider.SetKeyVersion(entry.Key, entry.Version);
}

Task<Tavik::Entry> TavikPrefs::SaveToRemoteAsync(std::string key, Value data, int32_t version, CancellationToken token,
                                                 TavikData type) {
    const Tavik::Entry stored =
        co_await _tavik.CreateOrUpdateKey(std::move(key), std::move(data), version, std::move(token), type);
    // What is saved is the store's reply, with the version that the store gave to this write. A
    // refused write raises before this and leaves the local copy alone.
    if (stored) SaveRemoteDataToPrefs(*stored);
    co_return stored;
}

// Doesn't wait for the store, so the local copy changes even if the write is refused later. It
// carries the caller's version, not one from the store.
void TavikPrefs::SaveToRemote(std::string key, Value data, int32_t version) {
    // Key and data are copied here because the next line moves them away.
    _tavik.CreateOrUpdateKey(key, data, version, {}).Forget();
    SaveRemoteDataToPrefs({std::move(key), std::move(data), version});
}

Task<TavikPrefs::UpdateLocalKeysResult> TavikPrefs::UpdateLocalKeysByFilter(std::string filter, CancellationToken token,
                                                                            TavikData type) {
    UpdateLocalKeysResult result;
    // Asks for versions alone; values are fetched below just for the keys that are behind.
    result.RemoteKeyDataVersions = co_await _tavik.ListKeys(std::move(filter), false, false, token);
    std::vector<Task<Tavik::Entry>> updates;
    for (const TavikKeyDataVersion& remote : result.RemoteKeyDataVersions) {
        // What was never copied is not wanted here either.
        const auto local = _provider.GetKeyVersion(remote.Key);
        // A local 4 against a remote 6 is fetched; 6 against 6 is not.
        const bool isOutdated = local && remote.Version > *local;
        // A finished task with none fills the place of a skipped key, so there is one result for
        // each remote entry.
        updates.push_back(isOutdated ? UpdateLocalKeyToRemote(remote.Key, *local, token, type)
                                     : Task<Tavik::Entry>::Done(std::nullopt));
    }
    // An update catches its own errors, so one failing key doesn't spoil the rest.
    result.UpdatedKeyDataVersions = co_await WhenAll(std::move(updates));
    co_return result;
}

Task<Tavik::Entries> TavikPrefs::UpdateLocalKeys(std::vector<TavikKeyValuePair> held, CancellationToken token,
                                                 TavikData type) {
    const Tavik::Entries entries = co_await _tavik.ListUpdatedKeys(std::move(held), std::move(token), type);
    for (const TavikKeyDataVersion& entry : entries) SaveRemoteDataToPrefs(entry);
    co_return entries;
}

Task<Tavik::Entry> TavikPrefs::GetKeyDataVersionAsync(std::string key, int32_t version, bool syncWithRemote,
                                                      CancellationToken token, TavikData type) {
    if (key.empty()) {
        _logger.Write(LogLevel::Error, "Null or empty key received");
        co_return std::nullopt;
    }
    // The version matters for this step alone. When nothing comes, the local copy is still the
    // answer.
    if (syncWithRemote && !co_await UpdateLocalKeyToRemote(key, version, std::move(token), type)) {
        _logger.Write(LogLevel::Error, "No data received");
    }
    co_return _provider.GetKeyDataVersion(key, type);
}

Task<std::vector<Tavik::Entry>> TavikPrefs::GetKeyDataVersions(std::vector<std::pair<std::string, int32_t>> keyVersions,
                                                               bool syncWithRemote, CancellationToken token,
                                                               TavikData type) {
    if (keyVersions.empty()) _logger.Write(LogLevel::Error, nullptr, "keyVersions count is {0}", 0);
    std::vector<Task<Tavik::Entry>> reads;
    for (const auto& [key, version] : keyVersions) {
        // Each read gets its own copy of the token, and a key that is empty yields none in its
        // place.
        reads.push_back(GetKeyDataVersionAsync(key, version, syncWithRemote, token, type));
    }
    return WhenAll(std::move(reads));
}

} // namespace orvanta
