#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class BuildSettingsAsset;
class RequestHelper;
class ZoIdWebGLLib;
template <class T> class LoggerOf;

class ZoIdAuthenticator { // signs in with the account that the page around the game knows
public:
    struct Account {
        std::string Uid, UidToken; // The second one is a secret.
    };
    ZoIdAuthenticator(LoggerOf<ZoIdAuthenticator>& logger, ZoIdWebGLLib& zoIdWebGLLib, RequestHelper& requestHelper,
                      BuildSettingsAsset& buildSettings)
        : _logger(logger)
        , _zoIdWebGLLib(zoIdWebGLLib)
        , _requestHelper(requestHelper)
        , _buildSettings(buildSettings) {}
    Task<Account> Authenticate(CancellationToken cancellationToken);

private:
    LoggerOf<ZoIdAuthenticator>& _logger;
    ZoIdWebGLLib& _zoIdWebGLLib;
    RequestHelper& _requestHelper;
    BuildSettingsAsset& _buildSettings;
};

} // namespace orvanta
