/*
 * Declares the sign-in and the JSON records it exchanges with the server. Authenticate fills the
 * request and its nested meta part, and returns the response record to its caller. The DataNames
 * tables pair a field's C++ name with its key in the JSON.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class BuildSettingsAsset;
class RequestHelper;
class ZoIdWebGLLib;
template <class T> class LoggerOf;

struct ServerZoIdGenerateUidTokenRequestMeta {
    std::string GameVersion;
    // The first text has to match the field's name exactly, so renaming a field means changing it
    // here and in the describe line.
    static constexpr DataName DataNames[] = {{"GameVersion", "game_version"}};
};
BOOST_DESCRIBE_STRUCT(ServerZoIdGenerateUidTokenRequestMeta, (), (GameVersion))

struct ServerZoIdGenerateUidTokenRequest {
    std::string GameJwtToken; // of the portal; never logged
    // Nested under "meta", so the version travels as meta.game_version. Authenticate fills this
    // record by position: the token has to stay first.
    ServerZoIdGenerateUidTokenRequestMeta Meta;
    static constexpr DataName DataNames[] = {{"GameJwtToken", "game_jwt_token"}, {"Meta", "meta"}};
};
BOOST_DESCRIBE_STRUCT(ServerZoIdGenerateUidTokenRequest, (), (GameJwtToken, Meta))

struct ServerZoIdGenerateUidTokenResponse {
    std::string Uid, UidToken; // The second one is a secret.
    static constexpr DataName DataNames[] = {{"Uid", "uid"}, {"UidToken", "uid_token"}};
};
BOOST_DESCRIBE_STRUCT(ServerZoIdGenerateUidTokenResponse, (), (Uid, UidToken))

class ZoIdAuthenticator { // signs in with the account that the page around the game knows
public:
    ZoIdAuthenticator(LoggerOf<ZoIdAuthenticator>& logger, ZoIdWebGLLib& zoIdWebGLLib, RequestHelper& requestHelper,
                      BuildSettingsAsset& buildSettings)
        : _logger(logger)
        , _zoIdWebGLLib(zoIdWebGLLib)
        , _requestHelper(requestHelper)
        , _buildSettings(buildSettings) {}
    Task<ServerZoIdGenerateUidTokenResponse> Authenticate(CancellationToken cancellationToken);

private:
    // References only: the four objects have to outlive this one and any sign-in still running.
    LoggerOf<ZoIdAuthenticator>& _logger;
    ZoIdWebGLLib& _zoIdWebGLLib;
    RequestHelper& _requestHelper;
    BuildSettingsAsset& _buildSettings;
};

} // namespace orvanta
