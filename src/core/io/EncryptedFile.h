#pragma once

#include "engine/base/Bytes.h"

namespace orvanta {

class ProtocolCipher;

// Files that hold exactly what the protocol cipher gives, nothing else. Saving never raises: the former file stays when
// something fails.
class EncryptedFile {
public:
    explicit EncryptedFile(ProtocolCipher& protocolCipher) : _protocolCipher(protocolCipher) {}

    // An empty text removes the file.
    void SaveEncryptedData(const std::string& path, std::string_view data);
    void SaveEncryptedDataInternal(const std::string& path, std::string_view data);
    // Saves the data as they are.
    void SaveRawDataInHiddenFile(const std::string& path, BytesView data);
    std::optional<std::string> LoadEncryptedDataAndDecrypt(const std::string& path);
    std::optional<Bytes> LoadEncryptedDataAndDecryptBytes(const std::string& path);

private:
    ProtocolCipher& _protocolCipher;
};

class FileUtil {
public:
    // Creates a missing file; a failure gives an empty text.
    static std::string GetMd5HashFromFile(const std::string& fileName);
};

class StreamUtils {
public:
    static Bytes ReadAllBytes(std::istream& reader);
};

} // namespace orvanta
