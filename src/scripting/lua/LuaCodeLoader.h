#pragma once

#include "config/ConfigDownloader.h"

namespace orvanta {

template <class T> class LoggerOf;

// Fetches one part of the scripts: as shipped with the program, from the cache, or from the server. What does not match
// its checksum is never run.
class LuaCodeLoader : public BaseConfigDownloader {
public:
    static constexpr std::string_view CONFIGS_ROOT = "configs";

    LuaCodeLoader(EncryptedFile& encryptedFile, ICompressHelper& gZipHelper,
                  ProtocolCryptAsyncHelper& protocolCryptAsyncHelper, LoggerOf<LuaCodeLoader>& logger);
    ~LuaCodeLoader() override;

    bool Loaded(const ConfigData& config) const; // or being loaded
    void Forget() { _hash.clear(); }
    Task<std::string> LoadLuaCode(Ref<ConfigData> config, CancellationToken token);

private:
    Task<std::string> Load(Ref<ConfigData> config, CancellationToken token);
    Task<std::string> LoadShipped(std::string md5, CancellationToken token); // "": there is none

    LoggerOf<LuaCodeLoader>& _logger;
    std::string _hash;
};

} // namespace orvanta
