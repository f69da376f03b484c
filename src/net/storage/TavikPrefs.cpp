/*
 * Keeps the provider's copies in step with the store: what Tavik returns from a fetch or a write
 * goes through Save. Only Update swallows failures; the other calls to the store let them through.
 */
#include "net/storage/TavikPrefs.h"

#include "net/storage/TavikPrefsProvider.h"

namespace orvanta {

std::optional<int32_t> TavikPrefs::LocalVersion(const std::string& key) const {
    return _provider.GetKeyVersion(key);
}

Task<std::optional<TavikEntry>> TavikPrefs::Update(TavikEntry known, CancellationToken token, TavikForm form) {
    try {
        _logger.Write(LogLevel::Debug, nullptr, "Updating key from remote {0}/{1}", known.Key, known.Version);
        const auto remote = co_await _tavik.GetUpdated(known.Key, known.Version, false, token, form);
        // The same version means that the known entry still holds, so it is returned without being
        // saved.
        if (remote && remote->Version == known.Version) co_return known;
        if (remote) Save(*remote);
        co_return remote;
    } catch (...) {
        _logger.Write(LogLevel::Error, std::current_exception(), "Error getting remote key value {0} version {1}",
                      known.Key, known.Version);
    }
    // None stands for a failure here, but also for a store with nothing newer; the caller can't
    // tell them apart.
    co_return std::nullopt;
}

Task<std::vector<TavikEntry>> TavikPrefs::UpdateHeld(std::vector<TavikKeyValuePair> held, CancellationToken token,
                                                     TavikForm form) {
    std::vector<TavikEntry> entries = co_await _tavik.ListUpdated(std::move(held), std::move(token), form);
    // Entries without data are returned too, though Save skips them.
    for (const TavikEntry& entry : entries) Save(entry);
    co_return entries;
}

Task<std::optional<TavikEntry>> TavikPrefs::Write(TavikEntry entry, CancellationToken token, TavikForm form) {
    const auto stored = co_await _tavik.Write(std::move(entry), std::move(token), form);
    // Saves the store's answer, not the caller's entry, so the copy gets the version that the
    // store gave.
    if (stored) Save(*stored);
    co_return stored;
}

void TavikPrefs::Save(const TavikEntry& entry) {
    // With the new version, the old data would pass for the new.
    if (entry.Data.IsNone()) {
        _logger.Write(LogLevel::Warning, nullptr, "Pref with key {0} and version {1} saved with null data", entry.Key,
                      entry.Version);
        return;
    }
    // Data goes first: if this raises, the copy keeps its old version and still counts as
    // outdated.
    _provider.Set(entry.Key, entry.Data);
    _provider.SetKeyVersion(entry.Key, entry.Version);
}

Task<std::optional<TavikEntry>> TavikPrefs::Read(std::string key, int32_t version, bool syncWithRemote,
                                                 CancellationToken token, TavikForm form) {
    if (key.empty()) {
        _logger.Write(LogLevel::Error, "Null or empty key received");
        co_return std::nullopt;
    }
    // Update's result serves only the log, as it may be the known entry, which has no data here.
    // The answer comes from the provider either way, so after a failed fetch it is the copy held
    // so far.
    if (syncWithRemote && !co_await Update({key, {}, version}, std::move(token), form)) {
        _logger.Write(LogLevel::Error, "No data received");
    }
    co_return _provider.GetKeyDataVersion(key, form);
}

} // namespace orvanta
