#pragma once

#include "engine/base/Bytes.h"

namespace orvanta {

class ProtocolCipher;

// Files that hold exactly what the protocol cipher gives, nothing else. Saving never raises: the former file stays when
// something fails.
class EncryptedFile {
public:
    explicit EncryptedFile(ProtocolCipher& protocolCipher) : _protocolCipher(protocolCipher) {}

    void SaveEncryptedData(const std::string& path, std::string_view data); // an empty text removes the file
    void SaveEncryptedDataInternal(const std::string& path, std::string_view data);
    void SaveRawDataInHiddenFile(const std::string& path, BytesView data); // as it is
    std::optional<std::string> LoadEncryptedDataAndDecrypt(const std::string& path);
    std::optional<Bytes> LoadEncryptedDataAndDecryptBytes(const std::string& path);

private:
    ProtocolCipher& _protocolCipher;
};

class FileUtil {
public:
    static std::string GetMd5HashFromFile(const std::string& fileName); // creates a missing file; "" on failure
};

class StreamUtils {
public:
    static Bytes ReadAllBytes(std::istream& reader);
};

} // namespace orvanta
