/*
 * Keeps values on disk, one file for a key, with the expiry in the file's name, so there is no
 * separate index to load or to keep in step. A lookup hashes the key and goes through the folder
 * for a name with that hash behind the underscore; reading, writing and removing all start from
 * it. Reading does not compare the expiry with the clock: that is left to Clear.
 */
#include "core/io/FileCache.h"

#include "core/io/CoreCryptoUtils.h"
#include "core/log/Guarded.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"

namespace orvanta {

// A path's last part, split at its first underscore; none without one.
static std::optional<std::pair<std::string, std::string>> SplitName(const std::string& path) {
    const std::string name = std::filesystem::path(path).filename().string();
    const size_t place = name.find('_');
    return place == std::string::npos ? std::nullopt
                                      : std::optional(std::pair(name.substr(0, place), name.substr(place + 1)));
}

FileCache::FileCache() : CACHE_PATH(Application::DataFolder() + "/cache") {
    std::filesystem::create_directories(CACHE_PATH);
}

std::string FileCache::GetFileNameByKey(const std::string& key) const {
    const std::string hash = Core::CryptoUtils::GetMd5FromString(key);
    // The expiry in the name is not known here, so the path cannot be built from the key alone.
    // The search costs more the more files the folder holds.
    for (const Files::Entry& entry : Files::List(CACHE_PATH)) {
        if (const auto name = SplitName(entry.Path); name && name->second == hash) {
            return entry.Path;
        }
    }
    return {};
}

std::string FileCache::GetFileName(const std::string& key, const CacheOptions& options) const {
    // The expiry is fixed when the name is made: at tick 1000, a time span of 500 ticks gives
    // "1500_" and the hash.
    const DateTime expiry = DateTime::LocalNow() + options.timeSpan;
    return CACHE_PATH + "/" + std::to_string(expiry.Ticks()) + "_" + Core::CryptoUtils::GetMd5FromString(key);
}

static CachedData Found(std::optional<Bytes> data) {
    const bool success = data.has_value();
    return {success, std::move(data)};
}

CachedData FileCache::TryGetValue(const std::string& key) {
    const std::string path = GetFileNameByKey(key);
    return path.empty() ? CachedData() : Found(Files::Read(path));
}

Task<CachedData> FileCache::TryGetValueAsync(std::string key, CancellationToken token) {
    const std::string path = GetFileNameByKey(key);
    if (path.empty()) {
        co_return CachedData();
    }
    co_return Found(co_await Files::ReadAsync(path).With(token));
}

void FileCache::SetData(const std::string& key, BytesView value, const CacheOptions& options) {
    // A new expiry makes a new name, so writing would not replace the old file: both would match
    // the key.
    Remove(key);
    Files::Write(GetFileName(key, options), value);
}

Task<> FileCache::SetDataAsync(std::string key, Bytes bytes, CacheOptions options, CancellationToken token) {
    Remove(key);
    co_await Files::WriteAsync(GetFileName(key, options), std::move(bytes)).With(token);
}

void FileCache::Remove(const std::string& key) {
    if (const std::string path = GetFileNameByKey(key); !path.empty()) {
        Files::Delete(path);
    }
}

void FileCache::Clear() {
    const int64_t now = DateTime::LocalNow().Ticks();
    for (const Files::Entry& entry : Files::List(CACHE_PATH)) {
        const auto name = SplitName(entry.Path);
        if (!name) {
            continue;
        }
        const std::string& text = name->first;
        int64_t expiry = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), expiry);
        // The whole part before the underscore must be a number that fits: "12x" stops early and
        // "" is an error, so such files stay. At tick 15, expiry 15 goes and 16 stays.
        if (error == std::errc() && end == text.data() + text.size() && expiry <= now) {
            Guarded("FileCache", entry.Path, [&] { Files::Delete(entry.Path); });
        }
    }
}

void FileCache::ClearForce() {
    std::filesystem::remove_all(CACHE_PATH);
    // The constructor makes the folder just once, so it must be made again here for later writes.
    std::filesystem::create_directories(CACHE_PATH);
}

} // namespace orvanta
