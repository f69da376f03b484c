#pragma once

#include "net/Tavik.h"

namespace orvanta {

class TavikPrefsProvider;

// Local copies of the player's remote entries, each with its version, so that only what has changed is fetched. It
// never merges: what the store gives replaces the copy.
class TavikPrefs {
public:
    struct UpdateLocalKeysResult {
        Tavik::Entries RemoteKeyDataVersions;             // what the store has, without data
        std::vector<Tavik::Entry> UpdatedKeyDataVersions; // one for each of them; none where nothing was fetched
    };

    TavikPrefs(Logger& logger, Tavik& tavik, TavikPrefsProvider& provider)
        : _logger(logger)
        , _tavik(tavik)
        , _provider(provider) {}

    Task<UpdateLocalKeysResult> UpdateLocalKeysByFilter(std::string filter, CancellationToken token,
                                                        TavikData type = TavikData::Text);
    Task<Tavik::Entries> UpdateLocalKeys(std::vector<TavikKeyValuePair> held, CancellationToken token,
                                         TavikData type = TavikData::Text);
    Task<Tavik::Entry> UpdateLocalKey(std::string key, CancellationToken token, TavikData type = TavikData::Text);

    // A refused write raises, and leaves the copy as it was.
    Task<Tavik::Entry> SaveToRemoteAsync(std::string key, Value data, int32_t version, CancellationToken token,
                                         TavikData type = TavikData::Text);
    void SaveToRemote(std::string key, Value data, int32_t version); // the copy at once, the store when it can

    Task<Tavik::Entry> GetKeyDataVersionAsync(std::string key, int32_t version, bool syncWithRemote,
                                              CancellationToken token, TavikData type = TavikData::Text);
    Task<std::vector<Tavik::Entry>> GetKeyDataVersions(std::vector<std::pair<std::string, int32_t>> keyVersions,
                                                       bool syncWithRemote, CancellationToken token,
                                                       TavikData type = TavikData::Text);
    void SaveRemoteDataToPrefs(const TavikKeyDataVersion& entry);

private:
    // Fetches the entry when the store has another version than the known one; failures are logged and give none.
    Task<Tavik::Entry> UpdateLocalKeyToRemote(std::string key, int32_t knownVersion, CancellationToken token,
                                              TavikData type);

    Logger& _logger;
    Tavik& _tavik;
    TavikPrefsProvider& _provider;
};

} // namespace orvanta
