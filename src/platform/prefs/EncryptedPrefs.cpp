/*
 * Holds the preferences in a dictionary that the constructor fills from the file and Save writes
 * back as one encrypted JSON text. Setters change the dictionary alone, so a change is lost unless
 * Save follows. Names pass through UserIdWithKey before they reach the dictionary, and numbers are
 * parsed from the text of the stored value. A file that can't be decrypted or parsed is copied
 * aside, and the store goes on empty. Errors of loading and saving go to the log, so the caller
 * does not learn of them.
 */
#include "platform/prefs/EncryptedPrefs.h"

#include "core/io/ProtocolCipher.h"
#include "core/settings/PlatformHelper.h"
#include "core/settings/StartSettings.h"
#include "core/values/CryptoUtils.h"
#include "engine/base/Log.h"
#include "engine/base/text/DictionaryConverter.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "engine/scene/SystemInfo.h"

namespace orvanta {

namespace {

// The view borrows the text, which must outlive it.
BytesView View(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

// The size applies to the fallback alone: a text from the settings is used at its own length. The
// setting's name goes into the digest, so that key and start vector differ on one device. If the
// device's identifier changes, a file written under the fallback no longer opens.
Bytes KeyFor(std::string_view setting, size_t size) {
    std::string key = StartSettings::Text(setting);
    if (key.empty()) {
        key = CryptoUtils::GetMd5HexDigestFromString(std::string(setting) + SystemInfo::DeviceUniqueIdentifier());
        // An MD5 digest has 32 hex digits: the key takes all of them, the start vector the first
        // 16.
        key.resize(size);
    }
    return Bytes(key.begin(), key.end());
}

} // namespace

EncryptedPrefs::EncryptedPrefs(ProtocolCipher& protocolCipher, MailRuHelper& mailRuHelper, Steam& steam,
                               LoggerOf<EncryptedPrefs>& logger)
    : PlayerPrefsBase(mailRuHelper, steam)
    , _protocolCipher(protocolCipher)
    , _logger(logger)
    , _prefs(New<Dictionary>())
    , _key(KeyFor("prefs_key", 32))
    , _iv(KeyFor("prefs_iv", 16)) {
    // The key, the start vector and an empty table must be ready before this call. If it throws,
    // the table is still empty and usable.
    try {
        LoadPrefs();
    } catch (...) {
        _logger.Write(LogLevel::Error, "EncryptedPrefs -> LoadPrefs", std::current_exception());
        KeepUnreadable(FilePath());
    }
}

EncryptedPrefs::~EncryptedPrefs() = default;

// Loading and saving both ask here, so they agree on one file.
std::string EncryptedPrefs::FilePath() {
    const bool besideTheGame = PlatformHelper::IsSteam() || PlatformHelper::IsMailRu();
    return (besideTheGame ? Application::InstallFolder() : Application::DataFolder()) + "/dat.bin";
}

void EncryptedPrefs::LoadPrefs() {
    const std::string path = FilePath();
    const std::optional<Bytes> data = Files::Read(path);
    // No file is the normal case of a first run, so nothing is logged.
    if (!data) return;
    // An empty file holds nothing worth keeping, so it is deleted and not put aside.
    if (data->empty()) {
        _logger.Write(LogLevel::Error, "EncryptedPrefs -> LoadPrefs data length is 0");
        Files::Delete(path);
        return;
    }
    const std::optional<Bytes> plain = Decrypt(*data);
    if (!plain) {
        _logger.Write(LogLevel::Error, "EncryptedPrefs -> Decrypt res == null !!!!");
        return KeepUnreadable(path);
    }
    if (plain->empty()) {
        _logger.Write(LogLevel::Warning, nullptr, "LoadPrefs -> Player Prefs did not loaded .... at path: {0}", path);
        return;
    }
    try {
        // The table is replaced after the whole text has been parsed, so a JsonError leaves the
        // empty one in place.
        _prefs = DictionaryConverter::ReadJson({reinterpret_cast<const char*>(plain->data()), plain->size()});
    } catch (const JsonError&) {
        _logger.Write(LogLevel::Error, "EncryptedPrefs -> Failed to DeserializeObject");
        return KeepUnreadable(path);
    }
    _logger.Write(LogLevel::Information, nullptr, "Player prefs loaded: {0}.  Path: {1}", _prefs->Count(), path);
}

// The next Save replaces the file: what could not be read today may be read by somebody with the right key.
void EncryptedPrefs::KeepUnreadable(const std::string& path) {
    const std::string kept = path + ".unreadable";
    try {
        // A copy from an earlier run is not overwritten: the first unreadable file is the one that
        // survives.
        if (const std::optional<Bytes> data = Files::Read(path); data && !Files::Exists(kept)) {
            Files::Write(kept, *data);
        }
    } catch (...) {
        _logger.Write(LogLevel::Error, "EncryptedPrefs -> the unreadable file can't be kept", std::current_exception());
    }
}

// Tries the store's own key first and then the protocol cipher, under which files of the older
// form lie. Save uses the own key alone, so an older file changes its form at the next Save.
std::optional<Bytes> EncryptedPrefs::Decrypt(BytesView data) {
    std::optional<Bytes> plain = CryptoUtils::DecryptBytesFromBytes_Aes(data, _key, _iv);
    if (plain) return plain;
    // Result waits for Init to end, because the constructor that leads here can't be a coroutine.
    if (!ProtocolCipher::initialized)
        _protocolCipher.Init().Result(); // The store is made before the start's first step.
    return _protocolCipher.DecryptBytes(data);
}

void EncryptedPrefs::Save() {
    try {
        // The text needs a name of its own, as View on the next line points into it.
        const std::string text = Json::Write(_prefs);
        Files::Write(FilePath(), CryptoUtils::EncryptBytesToBytes_Aes(View(text), _key, _iv));
    } catch (...) {
        const std::exception_ptr error = std::current_exception();
        _logger.Write(LogLevel::Error, nullptr, "Error with saving player prefs: {0}", ErrorText(error));
    }
}

void EncryptedPrefs::DeleteAll() {
    // The file keeps its old content until Save.
    _prefs = New<Dictionary>();
}

// The two names differ on phones alone; elsewhere UserIdWithKey gives the same one twice. The
// setters write the first name, so a newer value hides one under the second.
const Value* EncryptedPrefs::Find(std::string_view key) {
    const Value* found = _prefs->Find(UserIdWithKey(key, false));
    return found ? found : _prefs->Find(UserIdWithKey(key, true));
}

void EncryptedPrefs::SetString(std::string_view key, std::string_view value) {
    _prefs->Set(UserIdWithKey(key, false), value);
}

std::string EncryptedPrefs::GetString(std::string_view key) {
    const Value* found = Find(key);
    // A missing key and a stored empty text look the same to the caller.
    return found ? found->ToText() : "";
}

void EncryptedPrefs::SetStringEncrypted(std::string_view key, std::string_view value, Callback<void()> cb) {
    // The whole file is encrypted.
    SetString(key, value);
    // Called before this method returns, and before the value is on the disk.
    cb();
}

void EncryptedPrefs::GetStringEncrypted(std::string_view key, Callback<void(std::optional<std::string>)> cb) {
    // A missing key arrives as an empty text, not as nullopt.
    cb(GetString(key));
}

// Numbers are read through their text: a value reads the same whether it was set in this run or loaded.
void EncryptedPrefs::SetInt(std::string_view key, int32_t value) {
    _prefs->Set(UserIdWithKey(key, false), value);
}

int32_t EncryptedPrefs::GetInt(std::string_view key, int32_t defaultValue) {
    const Value* found = Find(key);
    // A stored 1.5 is no whole number and gives the default, while a stored 2.0f reads as 2.
    return found ? Strings::ParseInt(found->ToText()).value_or(defaultValue) : defaultValue;
}

// Looks under the first name alone, unlike GetInt. A missing value and one that is no number both
// give nullopt.
std::optional<int32_t> EncryptedPrefs::GetIntValue(std::string_view key) {
    const Value* found = _prefs->Find(UserIdWithKey(key, false));
    return found ? Strings::ParseInt(found->ToText()) : std::nullopt;
}

void EncryptedPrefs::SetFloat(std::string_view key, float value) {
    _prefs->Set(UserIdWithKey(key, false), value);
}

// Expects the full stored name, with the owner in front. A missing value is passed over in
// silence, one that is no number is logged.
std::optional<float> EncryptedPrefs::GetFloatByKey(const std::string& key) {
    const Value* found = _prefs->Find(key);
    if (!found) return {};
    const std::optional<float> number = Strings::ParseFloat(found->ToText());
    if (!number) {
        _logger.Write(LogLevel::Error, nullptr,
                      "EncryptedPrefs -> GetFloatByKey -> Could't parse string to float -> key: {0}", key);
    }
    return number;
}

std::optional<float> EncryptedPrefs::GetFloatValue(std::string_view key) {
    const std::optional<float> number = GetFloatByKey(UserIdWithKey(key, false));
    return number ? number : GetFloatByKey(UserIdWithKey(key, true));
}

float EncryptedPrefs::GetFloat(std::string_view key, float defaultValue) {
    return GetFloatValue(key).value_or(defaultValue);
}

bool EncryptedPrefs::HasKey(std::string_view key) {
    // The second test takes the key as it stands, so a full stored name is found too.
    return Find(key) || _prefs->Contains(key);
}

void EncryptedPrefs::DeleteKey(std::string_view key) {
    // The second name is tried when nothing lay under the first.
    if (!_prefs->Remove(UserIdWithKey(key, false))) _prefs->Remove(UserIdWithKey(key, true));
}

} // namespace orvanta
