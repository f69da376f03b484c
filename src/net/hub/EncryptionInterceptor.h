#pragma once

#include "engine/outside/Rpc.h"

namespace orvanta {

class GameProtocolEncryptionHelper;
class Logger;
class LoggerFactory;

// Hides the protection of the frames from the hub: it writes and reads plain ones. Calls of one answer stay as they
// are.
class EncryptionInterceptor : public CallInterceptor {
public:
    EncryptionInterceptor(LoggerFactory& loggerFactory, std::shared_ptr<GameProtocolEncryptionHelper> encryptHelper);
    DuplexCall AsyncDuplexStreamingCall(DuplexCall call) override;

private:
    Logger& _logger;
    std::shared_ptr<GameProtocolEncryptionHelper> _encryptHelper;
};

} // namespace orvanta
