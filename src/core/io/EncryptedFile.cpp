/*
 * Passes data through the protocol cipher on its way to and from files, and offers an MD5 of a
 * file and a full read of a stream. Saving runs from the check for empty data through the cipher
 * to the raw write, and a cipher without a result ends it before the file is touched. Loading goes
 * the other way and gives nullopt when the file is missing or empty.
 */
#include "core/io/EncryptedFile.h"

#include "core/io/CoreCryptoUtils.h"
#include "core/io/ProtocolCipher.h"
#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/scene/Files.h"

namespace orvanta {

void EncryptedFile::SaveEncryptedData(const std::string& path, std::string_view data) {
    // Empty data is not encrypted at all. Once the file is removed, a later load reports a missing
    // path and gives nullopt.
    if (data.empty()) {
        zoLog::Warn("EncryptedFile -> SaveData", "Data is empty! Removing file: " + path);
        Files::Delete(path);
        return;
    }
    SaveEncryptedDataInternal(path, data);
}

void EncryptedFile::SaveEncryptedDataInternal(const std::string& path, std::string_view data) {
    const BytesView plain(reinterpret_cast<const uint8_t*>(data.data()), data.size());
    // The cipher has told its failure itself.
    if (const auto cipher = _protocolCipher.Encrypt(plain)) {
        SaveRawDataInHiddenFile(path, *cipher);
    }
}

void EncryptedFile::SaveRawDataInHiddenFile(const std::string& path, BytesView data) {
    try {
        // The file is written beside the old one, then put in its place.
        Files::Write(path, data);
    } catch (...) {
        // The failure ends here in the log, and the caller gets no sign of it.
        zoLog::Error("EncryptedFile", "SaveDataInHiddenFile", std::current_exception());
    }
}

std::optional<std::string> EncryptedFile::LoadEncryptedDataAndDecrypt(const std::string& path) {
    const auto bytes = LoadEncryptedDataAndDecryptBytes(path);
    // The bytes are taken over one by one without any decoding. Failure stays nullopt, so it can
    // be told from an empty text.
    return bytes ? std::optional(std::string(bytes->begin(), bytes->end())) : std::nullopt;
}

std::optional<Bytes> EncryptedFile::LoadEncryptedDataAndDecryptBytes(const std::string& path) {
    const auto cipher = Files::Read(path);
    // A missing file and an empty one are logged differently, but the caller gets nullopt for
    // both, and the cipher is not asked.
    if (!cipher) {
        zoLog::Error("EncryptedFile -> LoadEncryptedData", "File path " + path + " does not exists");
        return std::nullopt;
    }
    if (cipher->empty()) {
        zoLog::Error("EncryptedFile -> LoadEncryptedData", "File at path: " + path + " is 0 in length!");
        return std::nullopt;
    }
    return _protocolCipher.DecryptBytes(*cipher);
}

std::string FileUtil::GetMd5HashFromFile(const std::string& fileName) {
    try {
        // A missing file is first created empty, so its hash is that of zero bytes and the file
        // exists afterwards.
        if (!Files::Exists(fileName)) {
            Files::Write(fileName, {});
        }
        // If the read gives nothing, zero bytes are hashed, and the result equals that of an empty
        // file.
        return Core::CryptoUtils::GetMd5FromBytes(Files::Read(fileName).value_or(Bytes()));
    } catch (...) {
        zoLog::Error("FileUtil", "", std::current_exception());
        return {};
    }
}

Bytes StreamUtils::ReadAllBytes(std::istream& reader) {
    // Reads from the stream's current position to its end. The buffer iterator takes every
    // character as it is, whereas a formatted read would skip white space.
    return {std::istreambuf_iterator<char>(reader), {}};
}

// Nothing refers to this object by name; its construction during static initialisation is what
// counts.
static const RegisteredService<EncryptedFile> service;

} // namespace orvanta
