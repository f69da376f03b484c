#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class GameLogDumpGenerator;
class ICompressHelper;
class ProtocolCipher;

// What a support request carries: the log and a picture of the screen, packed and enciphered, so that on its way nobody
// reads what a player did.
class SupportDataProvider {
public:
    static constexpr int32_t NewWidth = 800; // pixels, at most

    SupportDataProvider(GameLogDumpGenerator& gameLogDumpGenerator, ICompressHelper& compressHelper,
                        ProtocolCipher& protocolCipher)
        : _gameLogDumpGenerator(gameLogDumpGenerator)
        , _compressHelper(compressHelper)
        , _protocolCipher(protocolCipher) {}

    Task<std::string> CreateEncryptedB64Logs(bool withScreenshot); // "" when anything failed
    Task<Bytes> CreateScreenshot();                                // JPEG

private:
    GameLogDumpGenerator& _gameLogDumpGenerator;
    ICompressHelper& _compressHelper;
    ProtocolCipher& _protocolCipher;
};

} // namespace orvanta
