/*
 * Fetches one script part, found by the checksum the server lists for it, and gives back its
 * unpacked text. It tries the asset shipped under that checksum first, then the cache or the
 * download, and takes an empty text from either step as a sign to go on. The checksum is noted
 * before the first wait, so a part counts as loaded while it is still on its way; after a failure
 * it stays noted until Forget is called.
 */
#include "scripting/lua/LuaCodeLoader.h"

#include "core/io/CoreCryptoUtils.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/TextAsset.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {

LuaCodeLoader::LuaCodeLoader(EncryptedFile& encryptedFile, ICompressHelper& gZipHelper,
                             ProtocolCryptAsyncHelper& protocolCryptAsyncHelper, LoggerOf<LuaCodeLoader>& logger)
    : BaseConfigDownloader(encryptedFile, gZipHelper, protocolCryptAsyncHelper)
    , _logger(logger) {}

LuaCodeLoader::~LuaCodeLoader() = default;

bool LuaCodeLoader::Loaded(const ConfigData& config) const {
    return _hash == config.md5;
}

Task<std::string> LuaCodeLoader::LoadLuaCode(Ref<ConfigData> config, CancellationToken token) {
    if (!config) throw Error("Lua config is null");
    _logger.Write(LogLevel::Debug, "Checking lua code section");
    _hash = config->md5;
    co_return co_await Load(config, token);
}

Task<std::string> LuaCodeLoader::Load(Ref<ConfigData> config, CancellationToken token) {
    // The checksum becomes part of an asset path, so a text that IsChecksum refuses skips this
    // step.
    std::string code = IsChecksum(config->md5) ? co_await LoadShipped(config->md5, token) : "";
    if (!code.empty()) co_return code;
    _logger.Write(LogLevel::Debug, nullptr, "Fail download lua code from resources {0}", config->md5);
    _logger.Write(LogLevel::Debug, "Loading lua from cash or download");
    // The second round forces the download, for when the first one came back empty.
    for (const bool forceWww : {false, true}) {
        code = co_await LoadFromCacheOrDownload(token, config, forceWww, true);
        if (!code.empty()) co_return code;
    }
    throw Error("Failed to load lua from cache and from www");
}

// The checksum is taken by value so that it lives in the coroutine across the waits.
Task<std::string> LuaCodeLoader::LoadShipped(std::string md5, CancellationToken token) {
    const std::string path = std::string(CONFIGS_ROOT) + "/" + md5;
    const Handle<TextAsset> asset = co_await Resources::LoadAsync<TextAsset>(path, token);
    // A missing asset is no error: the empty text sends Load on to the cache.
    if (!asset) co_return "";
    const Bytes bytes(asset->Data().begin(), asset->Data().end());
    _logger.Write(LogLevel::Debug, nullptr, "Loaded lua from asset {0}. Size: {1}. MD5: {2}", path, bytes.size(),
                  Core::CryptoUtils::GetMd5FromBytes(bytes));
    std::string code = co_await Unpack(bytes);
    _logger.Write(LogLevel::Debug, "Lua code " + md5 + " successfully downloaded from streaming asset.");
    co_return code;
}

} // namespace orvanta
