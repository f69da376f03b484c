/*
 * Brings configuration parts and locale texts from shipped resources, the disc cache or the
 * network and turns them into dictionaries. Cached and downloaded bytes are compared with the
 * listed checksum while still encrypted; then Unpack makes text of them, and a derived class reads
 * it as JSON. MainConfigDownloader tries the sources in turn for each part and merges the results
 * into one tree, while LocaleConfigDownloader loads a single part. Failures travel as exceptions:
 * LoadMainConfig turns them into a null result, the locale path lets them through.
 */
#include "config/ConfigDownloader.h"

#include "core/collections/DictionaryUtils.h"
#include "core/io/CoreCryptoUtils.h"
#include "core/io/EncryptedFile.h"
#include "core/io/ProtocolCryptAsyncHelper.h"
#include "core/log/zoLog.h"
#include "engine/base/Error.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/DictionaryConverter.h"
#include "engine/base/text/Format.h"
#include "engine/outside/WebRequest.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "engine/scene/Resources.h"
#include "engine/scene/TextAsset.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {
namespace {

constexpr int32_t Tries = 10;

std::string TextOf(const Bytes& bytes) {
    return {bytes.begin(), bytes.end()};
}

} // namespace

// Only lowercase digits pass. The digests of the data are later compared with this text character
// by character.
bool BaseConfigDownloader::IsChecksum(std::string_view md5) {
    const auto isDigit = [](char c) { return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'f'); };
    return md5.size() == 32 && std::all_of(md5.begin(), md5.end(), isDigit);
}

Task<std::string> BaseConfigDownloader::LoadFromCacheOrDownload(CancellationToken token, Ref<ConfigData> configData,
                                                                bool forceWww, bool isCode) {
    // Copied before the first wait, so that address and checksum stay a pair even if the record
    // changes meanwhile.
    const std::string md5 = configData->md5, address = configData->URL();
    if (!IsChecksum(md5)) {
        if (isCode) throw FormatError("\"" + md5 + "\" is no checksum");
        zoLog::Error("LoadFromCacheOrDownload", address + " has no checksum: \"" + md5 + "\"");
        // Without a checksum there is nothing to compare the data with and no name for a cache
        // file, so the result is not saved.
        co_return co_await Unpack(co_await Download(token, address, std::nullopt));
    }
    const std::string path = Application::DataFolder() + "/" + md5;
    if (!forceWww && Files::Exists(path)) {
        zoLog::Debug("LoadFromCacheOrDownload", "Loading config " + path + " from cache");
        // A missing, unreadable or damaged cache file is no failure here: the code goes on to the
        // download.
        if (auto text = co_await LoadJsonFromDisc(token, path, md5)) co_return std::move(*text);
    }

    zoLog::Debug("LoadFromCacheOrDownload", "Downloading config '" + address + "' from WWW");
    const Bytes delivered = co_await Download(token, address, md5);
    // Unpacked before it is saved, so that data which cannot be decrypted or decompressed throws
    // here and never reaches the cache.
    std::string text = co_await Unpack(delivered);
    // The encrypted bytes are saved, not the text: the checksum that names the file is theirs, and
    // LoadJsonFromDisc compares it again on reading.
    _encryptedFile.SaveRawDataInHiddenFile(path, delivered);
    zoLog::Debug("LoadFromCacheOrDownload", "Config " + address + " successfully downloaded from WWW. Cached.");
    co_return text;
}

// Makes up to ten requests. A transport error, an empty answer and a wrong checksum all count as a
// failed try, so a damaged delivery is simply requested again. With no checksum given, the first
// answer that is not empty is taken.
Task<Bytes> BaseConfigDownloader::Download(CancellationToken token, std::string address,
                                           std::optional<std::string> md5) {
    for (int32_t count = 0; count < Tries; ++count) {
        WebRequest request("GET", address);
        co_await request.Send(token);
        std::string error = request.Error();
        if (error.empty() && request.Data().empty()) error = "the answer is empty";
        if (error.empty()) {
            Bytes delivered = request.TakeData();
            if (!md5 || Core::CryptoUtils::GetMd5FromBytes(delivered) == *md5) {
                const double megabytes = static_cast<double>(delivered.size()) / (1024 * 1024);
                zoLog::Debug("LoadFromCacheOrDownload", Format("Downloaded {0} Mb", megabytes));
                co_return delivered;
            }
            error = "the checksum is not the listed one";
        }
        zoLog::Error("LoadFromCacheOrDownload", "Can't download " + address + ", error: " + error);
        // The wait follows the last failure too, so ten failures at one second each add about ten
        // seconds before the throw.
        co_await Frame::Delay(SecondsBetweenTries, TimeKind::Real, token).Quietly();
    }
    throw Error(Format("Failed to load config after {0} tries from {1}!", Tries, address));
}

// Undoes the packing in reverse order, decryption first. The bytes are taken by value because the
// coroutine needs them after its caller's buffer may be gone; a step that yields nothing becomes a
// FormatError.
Task<std::string> BaseConfigDownloader::Unpack(Bytes delivered) {
    const std::optional<Bytes> packed = co_await _protocolCryptAsyncHelper.Decrypt(std::move(delivered));
    if (!packed) throw FormatError("The data cannot be decrypted");
    const std::optional<Bytes> plain = co_await _compressHelper.Decompress(*packed);
    if (!plain) throw FormatError("The data is empty");
    co_return TextOf(*plain);
}

// A file that cannot be opened is left alone. One that was read but has the wrong checksum, or has
// the right one and still does not unpack, reaches the deletion at the end.
Task<std::optional<std::string>> BaseConfigDownloader::LoadJsonFromDisc(CancellationToken token, std::string fileName,
                                                                        std::string md5) {
    std::optional<Bytes> bytes;
    try {
        bytes = co_await Files::ReadAsync(fileName).With(token);
    } catch (const FileError& error) { // It is another user's, or a folder.
        zoLog::Warn("LoadFromDisc", "The cached data can't be read: " + error.Message());
        co_return std::nullopt;
    }
    if (!bytes) {
        zoLog::Error("EncryptedFile -> LoadEncryptedData", "File path " + fileName + " does not exists");
        co_return std::nullopt;
    }
    zoLog::Debug("LoadFromDisc", "Load cached data: " + fileName);
    if (Core::CryptoUtils::GetMd5FromBytes(*bytes) == md5) {
        try {
            // Awaited inside the try, so that an error from unpacking is caught here and the file
            // is removed, instead of ending the whole load.
            co_return co_await Unpack(*bytes);
        } catch (const Error&) {
            zoLog::Error("LoadFromDisc", "", std::current_exception());
        }
    } else {
        zoLog::Error("LoadFromDisc", "The cached data is damaged: " + fileName);
    }
    // The file goes, so that it is downloaded again.
    Files::Delete(fileName);
    co_return std::nullopt;
}

MainConfigDownloader::MainConfigDownloader(ICompressHelper& compressHelper,
                                           ProtocolCryptAsyncHelper& protocolCryptAsyncHelper,
                                           EncryptedFile& encryptedFile, Ref<Configs> configsSettings)
    : BaseConfigDownloader(encryptedFile, compressHelper, protocolCryptAsyncHelper)
    , _configsSettings(std::move(configsSettings))
    , _config(New<Dictionary>()) {}

// Defaulted here because the header only declares Configs, and releasing the reference needs the
// complete type.
MainConfigDownloader::~MainConfigDownloader() = default;

// The tree is handed out only after every listed part has been merged. After a failure it may hold
// some of them, and the caller gets null instead.
Task<Ref<Dictionary>> MainConfigDownloader::LoadMainConfig(CancellationToken token) {
    zoLog::Info(this, "Starting to load");
    try {
        co_await LoadMainConfigAsync(token);
        co_return _config;
    } catch (const CancelledError&) {
        zoLog::Warn(this, "Cancelled config loading");
    } catch (...) {
        zoLog::Warn("LoadMainConfig", "Error waiting for config loading: " + ErrorMessage(std::current_exception()));
    }
    co_return nullptr;
}

Task<> MainConfigDownloader::LoadMainConfigAsync(CancellationToken token) {
    if (!_configsSettings || !_configsSettings->config_parts) throw InvalidOperationError("The server lists no parts");
    // The server's answer may change while this waits.
    const auto parts = _configsSettings->config_parts;
    // Parts are merged in the listed order, which decides which of two values for the same key
    // stays.
    for (const auto& [name, part] : *parts) {
        if (!part) throw FormatError("The server does not tell where the config " + name + " is");
        std::optional<std::string> shipped;
        // The checksum becomes part of the resource path, so the shipped copy is looked for only
        // when it has the right form.
        if (IsChecksum(part->md5)) shipped = co_await LoadFromResources(name, part->md5, token);
        // No shipped copy becomes an empty text, which ApplyConfig refuses, and the part goes on
        // to the cache.
        if (ApplyConfig(shipped.value_or(""), part->md5)) continue;
        zoLog::Debug("LoadMainConfig", "Loading config '" + name + "' from cash or download");
        if (ApplyConfig(co_await LoadFromCacheOrDownload(token, part, false), part->md5)) continue;
        // Reached when the text came but could not be applied, perhaps from the cache; this time
        // the cache is skipped. A download that gives up throws instead and ends the load without
        // this second attempt.
        if (ApplyConfig(co_await LoadFromCacheOrDownload(token, part, true), part->md5)) continue;
        throw Error("Failed to load config path " + name + "!");
    }
}

Task<std::optional<std::string>> MainConfigDownloader::LoadFromResources(std::string config, std::string md5,
                                                                         CancellationToken token) {
    zoLog::Debug("LoadMainConfig", "Try loading config '" + config + "' from resources");
    const std::string path = "configs/" + md5;
    const Handle<TextAsset> asset = co_await Resources::LoadAsync<TextAsset>(path, token);
    // Not every part has to be shipped, so a missing asset yields none and the caller tries the
    // next source.
    if (!asset) {
        zoLog::Info("LoadMainConfig", "Fail download config from resources " + md5);
        co_return std::nullopt;
    }
    const Bytes bytes(asset->Data().begin(), asset->Data().end());
    zoLog::Debug("LoadMainConfig", Format("Loaded config part {0} from asset {1}. Size: {2}. MD5: {3}", config, path,
                                          bytes.size(), Core::CryptoUtils::GetMd5FromBytes(bytes)));
    std::string text = co_await Unpack(bytes);
    zoLog::Debug("LoadMainConfig", "Config " + config + " successfully downloaded from resources.");
    co_return text;
}

// Returns false instead of throwing, so that the caller can try another source. The text is parsed
// in full before the merge begins, so malformed JSON leaves the tree as it was. The checksum
// serves only the log message.
bool MainConfigDownloader::ApplyConfig(std::string_view json, std::string_view md5) {
    if (json.empty()) {
        zoLog::Warn("ApplyConfig", "Tried to apply empty config with md5 " + std::string(md5));
        return false;
    }
    try {
        Extensions::DictionaryUtils::DeepMerge(*_config, *DictionaryConverter::ReadJson(json));
        return true;
    } catch (...) {
        zoLog::Error("ApplyConfig", ErrorText(std::current_exception()));
        return false;
    }
}

LocaleConfigDownloader::LocaleConfigDownloader(ICompressHelper& compressHelper,
                                               ProtocolCryptAsyncHelper& protocolCryptAsyncHelper,
                                               EncryptedFile& encryptedFile, Ref<ConfigData> part, std::string locale)
    : BaseConfigDownloader(encryptedFile, compressHelper, protocolCryptAsyncHelper)
    , _part(std::move(part))
    , _locale(std::move(locale)) {}

LocaleConfigDownloader::~LocaleConfigDownloader() = default;

// The part must not be null, since it is used without a check. Unlike LoadMainConfig, this catches
// nothing: a download that gives up throws to the caller, while null means that the text was empty
// or had no usable l10n.
Task<Ref<Dictionary>> LocaleConfigDownloader::LoadCurrentLocaleAsync(CancellationToken token) {
    zoLog::Info("LoadCurrentLocale", "Loading locale: " + _locale);
    zoLog::Debug("LoadCurrentLocale", "Locale data: " + _part->URL() + ", " + _part->md5);
    const std::string json = co_await LoadFromCacheOrDownload(token, _part, false);
    if (json.empty()) {
        zoLog::Error("LoadCurrentLocale", "CAN'T LOAD LOCALE: " + _locale);
        co_return nullptr;
    }
    co_return LoadLocaleFromJson(json);
}

// Takes {"l10n": {"ok": {"en": "OK"}}} and returns the inner {"ok": {"en": "OK"}}. The returned
// reference keeps that dictionary alive after the outer one is released. An l10n that is no
// dictionary gives null as well, without the warning.
Ref<Dictionary> LocaleConfigDownloader::LoadLocaleFromJson(std::string_view configJson) {
    const Ref<Dictionary> content = DictionaryConverter::ReadJson(configJson);
    const Value* texts = content->Find("l10n");
    if (texts == nullptr) {
        zoLog::Warn("LoadLocaleFromJSON", "Can't load locale from json - no l10n key in dic!");
        return nullptr;
    }
    return texts->AsDictionary();
}

} // namespace orvanta
