#pragma once

#include "net/storage/Tavik.h"

namespace orvanta {

class TavikPrefsProvider;

// Local copies of the player's remote entries, each with its version, so that only what has changed is fetched. It
// never merges: what the store gives replaces the copy.
class TavikPrefs {
public:
    template <class T> using Entry = Tavik::Entry<T>;
    template <class T> using Entries = Tavik::Entries<T>;
    template <class T> struct UpdateLocalKeysResult {
        Entries<T> RemoteKeyDataVersions;             // what the store has, without data
        std::vector<Entry<T>> UpdatedKeyDataVersions; // one for each of them; none where nothing was fetched
    };

    TavikPrefs(Logger& logger, Tavik& tavik, TavikPrefsProvider& provider)
        : _logger(logger)
        , _tavik(tavik)
        , _provider(provider) {}

    template <class T> // of those that have a copy
    Task<UpdateLocalKeysResult<T>> UpdateLocalKeysByFilter(std::string filter, CancellationToken token) {
        UpdateLocalKeysResult<T> result;
        result.RemoteKeyDataVersions = co_await _tavik.ListKeys<T>(std::move(filter), false, false, token);
        std::vector<Task<Entry<T>>> updates;
        for (const Entry<T>& known : GetKeyDataVersionsToUpdate(result.RemoteKeyDataVersions)) {
            updates.push_back(known ? UpdateLocalKeyToRemote<T>(*known, token) : Task<Entry<T>>::Done(std::nullopt));
        }
        result.UpdatedKeyDataVersions = co_await WhenAll(std::move(updates));
        co_return result;
    }
    // The copy of a remote entry, without data, when the store has a newer version. What was never copied is not wanted
    // here either.
    template <class T> Entry<T> GetKeyIfOutdated(const TavikKeyDataVersion<T>& remote) const {
        const std::optional<int32_t> local = LocalVersion(remote.Key);
        return local && remote.Version > *local ? Entry<T>({remote.Key, {}, *local}) : std::nullopt;
    }
    template <class T> std::vector<Entry<T>> GetKeyDataVersionsToUpdate(const Entries<T>& remote) const {
        std::vector<Entry<T>> outdated;
        for (const TavikKeyDataVersion<T>& entry : remote) outdated.push_back(GetKeyIfOutdated<T>(entry));
        return outdated;
    }
    template <class T> Task<Entries<T>> UpdateLocalKeys(std::vector<TavikKeyValuePair> held, CancellationToken token) {
        return TavikEntry::As<T>(UpdateHeld(std::move(held), std::move(token), TavikEntry::FormOf<T>()));
    }
    template <class T> Task<Entry<T>> UpdateLocalKey(std::string key, CancellationToken token) {
        return UpdateLocalKeyToRemote<T>({std::move(key), {}, -1}, std::move(token));
    }
    // Fetches the entry when the store has another version than the known one. Failures are logged and give none.
    template <class T> Task<Entry<T>> UpdateLocalKeyToRemote(TavikKeyDataVersion<T> known, CancellationToken token) {
        return TavikEntry::As<T>(Update({std::move(known.Key), WriteField(known.Data), known.Version}, std::move(token),
                                        TavikEntry::FormOf<T>()));
    }

    // A refused write raises, and leaves the copy as it was.
    template <class T>
    Task<Entry<T>> SaveToRemoteAsync(std::string key, std::optional<T> data, int32_t version, CancellationToken token) {
        return TavikEntry::As<T>(
            Write({std::move(key), WriteField(data), version}, std::move(token), TavikEntry::FormOf<T>()));
    }
    template <class T> // the copy at once, the store when it can
    void SaveToRemote(std::string key, std::optional<T> data, int32_t version) {
        _tavik.CreateOrUpdateKey<T>(key, data, version, {}).Forget();
        SaveRemoteDataToPrefs<T>({std::move(key), std::move(data), version});
    }
    template <class T> void SaveRemoteDataToPrefs(const TavikKeyDataVersion<T>& entry) {
        Save({entry.Key, WriteField(entry.Data), entry.Version});
    }

    template <class T>
    Task<Entry<T>> GetKeyDataVersionAsync(std::string key, int32_t version, bool syncWithRemote,
                                          CancellationToken token) {
        return TavikEntry::As<T>(
            Read(std::move(key), version, syncWithRemote, std::move(token), TavikEntry::FormOf<T>()));
    }
    template <class T>
    Task<std::vector<Entry<T>>> GetKeyDataVersions(std::vector<std::pair<std::string, int32_t>> keyVersions,
                                                   bool syncWithRemote, CancellationToken token) {
        if (keyVersions.empty()) _logger.Write(LogLevel::Error, nullptr, "keyVersions count is {0}", 0);
        std::vector<Task<Entry<T>>> reads;
        for (const auto& [key, version] : keyVersions) {
            reads.push_back(GetKeyDataVersionAsync<T>(key, version, syncWithRemote, token));
        }
        return WhenAll(std::move(reads));
    }

private:
    std::optional<int32_t> LocalVersion(const std::string& key) const;
    Task<std::optional<TavikEntry>> Update(TavikEntry known, CancellationToken token, TavikForm form);
    Task<std::vector<TavikEntry>> UpdateHeld(std::vector<TavikKeyValuePair> held, CancellationToken token,
                                             TavikForm form);
    Task<std::optional<TavikEntry>> Write(TavikEntry entry, CancellationToken token, TavikForm form);
    Task<std::optional<TavikEntry>> Read(std::string key, int32_t version, bool syncWithRemote, CancellationToken token,
                                         TavikForm form);
    void Save(const TavikEntry& entry);

    Logger& _logger;
    Tavik& _tavik;
    TavikPrefsProvider& _provider;
};

} // namespace orvanta
