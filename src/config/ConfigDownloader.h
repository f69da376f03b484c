#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class ConfigData;
class Configs;
class EncryptedFile;
class ICompressHelper;
class ProtocolCryptAsyncHelper;

// Fetches one part that the server lists: from the cache file named by its checksum, or from its address. Parts are
// JSON, packed, then encrypted. What does not match its checksum is no download. Without a checksum, configuration and
// texts are loaded anew each time, and code is refused.
class BaseConfigDownloader : public RefCounted {
public:
    BaseConfigDownloader(EncryptedFile& encryptedFile, ICompressHelper& compressHelper,
                         ProtocolCryptAsyncHelper& protocolCryptAsyncHelper)
        : _encryptedFile(encryptedFile)
        , _compressHelper(compressHelper)
        , _protocolCryptAsyncHelper(protocolCryptAsyncHelper) {}

    static inline float SecondsBetweenTries = 1; // tests do not wait

    Task<std::string> LoadFromCacheOrDownload(CancellationToken token, Ref<ConfigData> configData, bool forceWww,
                                              bool isCode = false); // the part's text
    // None when the file is missing or damaged; a damaged one is removed.
    Task<std::optional<std::string>> LoadJsonFromDisc(CancellationToken token, std::string fileName, std::string md5);

protected:
    Task<std::string> Unpack(Bytes delivered);
    static bool IsChecksum(std::string_view md5); // it becomes part of a path: it must be nothing else

private:
    Task<Bytes> Download(CancellationToken token, std::string address, std::optional<std::string> md5);

    EncryptedFile& _encryptedFile;
    ICompressHelper& _compressHelper;
    ProtocolCryptAsyncHelper& _protocolCryptAsyncHelper;
};

// All parts of the configuration, merged into one tree: the first part that defines a value wins.
class MainConfigDownloader : public BaseConfigDownloader {
public:
    MainConfigDownloader(ICompressHelper& compressHelper, ProtocolCryptAsyncHelper& protocolCryptAsyncHelper,
                         EncryptedFile& encryptedFile, Ref<Configs> configsSettings);

    ~MainConfigDownloader() override;

    Task<Ref<Dictionary>> LoadMainConfig(CancellationToken token); // none on any failure
    Task<> LoadMainConfigAsync(CancellationToken token);
    Task<std::optional<std::string>> LoadFromResources(std::string config, std::string md5, CancellationToken token);
    bool ApplyConfig(std::string_view json, std::string_view md5);

private:
    Ref<Configs> _configsSettings;
    Ref<Dictionary> _config;
};

class LocaleConfigDownloader : public BaseConfigDownloader {
public:
    LocaleConfigDownloader(ICompressHelper& compressHelper, ProtocolCryptAsyncHelper& protocolCryptAsyncHelper,
                           EncryptedFile& encryptedFile, Ref<ConfigData> part, std::string locale);

    ~LocaleConfigDownloader() override;

    Task<Ref<Dictionary>> LoadCurrentLocaleAsync(CancellationToken token); // key to language to text
    static Ref<Dictionary> LoadLocaleFromJson(std::string_view configJson);

private:
    Ref<ConfigData> _part;
    std::string _locale;
};

} // namespace orvanta
