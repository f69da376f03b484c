#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/DateTime.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

struct CacheOptions {
    TimeSpan timeSpan; // how long the entry lives, from its writing on
};

struct CachedData {
    bool Success = false;
    std::optional<Bytes> Data;
};

class ICache {
public:
    virtual ~ICache() = default;
    virtual CachedData TryGetValue(const std::string& key) = 0; // an expired entry too, until Clear
    virtual Task<CachedData> TryGetValueAsync(std::string key, CancellationToken token = {}) = 0;
    virtual void SetData(const std::string& key, BytesView value, const CacheOptions& options) = 0;
    virtual Task<> SetDataAsync(std::string key, Bytes bytes, CacheOptions options, CancellationToken token = {}) = 0;
    virtual void Remove(const std::string& key) = 0;
    virtual void Clear() = 0;      // what has expired
    virtual void ClearForce() = 0; // everything
};

// One file for each entry, named "expiry_hash": the folder is the index.
class FileCache : public ICache {
public:
    FileCache();
    CachedData TryGetValue(const std::string& key) override;
    Task<CachedData> TryGetValueAsync(std::string key, CancellationToken token = {}) override;
    void SetData(const std::string& key, BytesView value, const CacheOptions& options) override;
    Task<> SetDataAsync(std::string key, Bytes bytes, CacheOptions options, CancellationToken token = {}) override;
    void Remove(const std::string& key) override;
    void Clear() override;
    void ClearForce() override;

    std::string GetFileNameByKey(const std::string& key) const; // "" when there is none
    std::string GetFileName(const std::string& key, const CacheOptions& options) const;

private:
    const std::string CACHE_PATH;
};

} // namespace orvanta
