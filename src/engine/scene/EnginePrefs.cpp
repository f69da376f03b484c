/*
 * Keeps preferences in a map in memory that fills on demand: the first lookup of a key reads its
 * file, and later ones are answered from the map, misses included. Setters change the map alone
 * and mark the entry. Save then writes each marked entry, or deletes its file if the entry is
 * empty. DeleteAll differs in that it removes the files at once.
 */
#include "engine/scene/EnginePrefs.h"

#include "engine/base/Log.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"

namespace orvanta {

namespace {

// One entry on disc: the letter of its kind, the key, a zero byte, the value. The file's name is a hash of the key,
// since keys are any text; the key inside tells whether it is the right one.
using Stored = std::variant<std::monostate, int32_t, float, std::string>; // monostate: there is none

struct Entry {
    Stored Content;
    bool IsChanged = false;
};

struct Prefs {
    std::string Folder;
    std::map<std::string, Entry, std::less<>> Entries;
};

// Two different 64-bit hashes give 32 hexadecimal digits, and the 33rd character of the buffer is
// the closing zero.
std::string FileOf(std::string_view key) {
    uint64_t a = 14695981039346656037u, b = 0x9e3779b97f4a7c15u;
    for (const char c : key) {
        a = (a ^ uint8_t(c)) * 1099511628211u;
        b = (std::rotl(b, 7) ^ uint8_t(c)) * 0xff51afd7ed558ccdu;
    }
    char name[33];
    std::snprintf(name, sizeof(name), "%016llx%016llx", static_cast<unsigned long long>(a),
                  static_cast<unsigned long long>(b));
    return name;
}

Prefs& ThePrefs() {
    static Prefs& prefs = *new Prefs;
    const std::string folder = Application::DataFolder() + "/preferences";
    // When the data folder has changed, everything held for the former one is dropped, unsaved
    // changes included.
    if (prefs.Folder != folder) prefs = {folder, {}};
    return prefs;
}

Stored Decode(const Bytes& data, std::string_view key) {
    const std::string_view text(reinterpret_cast<const char*>(data.data()), data.size());
    // Letter, key and zero byte are the least an entry can have. The key "a/b" with the number 5
    // takes 1 + 3 + 1 + 4 = 9 bytes. Another key's entry under the same file name counts as none.
    if (text.size() < key.size() + 2 || text.substr(1, key.size()) != key || text[key.size() + 1] != '\0') return {};
    const std::string_view value = text.substr(key.size() + 2);
    if (text[0] == 't') return std::string(value);
    if (value.size() != 4) return {};
    int32_t whole = 0;
    float fraction = 0;
    std::memcpy(&whole, value.data(), 4);
    std::memcpy(&fraction, value.data(), 4);
    if (text[0] == 'i') return whole;
    return text[0] == 'f' ? Stored(fraction) : Stored();
}

Bytes Encode(const Stored& content, std::string_view key) {
    std::string text(1, content.index() == 1 ? 'i' : content.index() == 2 ? 'f' : 't');
    text.append(key).push_back('\0');
    if (const auto* value = std::get_if<std::string>(&content)) text += *value;
    if (const auto* value = std::get_if<int32_t>(&content)) text.append(reinterpret_cast<const char*>(value), 4);
    if (const auto* value = std::get_if<float>(&content)) text.append(reinterpret_cast<const char*>(value), 4);
    return Bytes(text.begin(), text.end());
}

const Stored& Find(std::string_view key) {
    Prefs& prefs = ThePrefs();
    if (const auto known = prefs.Entries.find(key); known != prefs.Entries.end()) return known->second.Content;
    // The empty entry is in the map before the read, so a missing or unreadable file is not tried
    // again at the next lookup.
    Entry& entry = prefs.Entries[std::string(key)];
    try {
        if (const std::optional<Bytes> data = Files::Read(prefs.Folder + "/" + FileOf(key)))
            entry.Content = Decode(*data, key);
    } catch (const FileError& error) { // a read never fails
        Log::Write(LogKind::Warning, nullptr, "preference unreadable: {0}", error.Message());
    }
    return entry.Content;
}

void Set(std::string_view key, Stored content) {
    // This loads the entry first, so the search below finds it and an equal value on disc causes
    // no write.
    Find(key);
    Entry& entry = ThePrefs().Entries.find(key)->second;
    if (entry.Content == content) return;
    entry = {std::move(content), true};
}

template <class T> T Get(std::string_view key, T missing) {
    const T* value = std::get_if<T>(&Find(key));
    return value ? *value : std::move(missing);
}

} // namespace

bool EnginePrefs::HasKey(std::string_view key) {
    return Find(key).index() != 0;
}

int32_t EnginePrefs::GetInt(std::string_view key, int32_t missing) {
    return Get<int32_t>(key, missing);
}

float EnginePrefs::GetFloat(std::string_view key, float missing) {
    return Get<float>(key, missing);
}

std::string EnginePrefs::GetString(std::string_view key, std::string_view missing) {
    return Get<std::string>(key, std::string(missing));
}

void EnginePrefs::SetInt(std::string_view key, int32_t value) {
    Set(key, value);
}

void EnginePrefs::SetFloat(std::string_view key, float value) {
    Set(key, value);
}

void EnginePrefs::SetString(std::string_view key, std::string_view value) {
    Set(key, std::string(value));
}

void EnginePrefs::DeleteKey(std::string_view key) {
    // The empty variant is the monostate, which Save turns into a deleted file.
    Set(key, {});
}

void EnginePrefs::DeleteAll() {
    Prefs& prefs = ThePrefs();
    // Entries become empty but stay, so later lookups do not go to disc. Those that had a value or
    // an unsaved change are marked for Save.
    for (auto& [key, entry] : prefs.Entries) entry = {{}, entry.Content.index() != 0 || entry.IsChanged};
    for (const Files::Entry& file : Files::List(prefs.Folder)) Files::Delete(file.Path);
}

void EnginePrefs::Save() {
    Prefs& prefs = ThePrefs();
    for (auto& [key, entry] : prefs.Entries) {
        if (!entry.IsChanged) continue;
        const std::string file = prefs.Folder + "/" + FileOf(key);
        if (entry.Content.index() == 0)
            Files::Delete(file);
        else
            Files::Write(file, Encode(entry.Content, key));
        // Reached only if the file operation did not throw; otherwise the entry stays marked for
        // the next Save.
        entry.IsChanged = false;
    }
}

} // namespace orvanta
