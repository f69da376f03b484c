#pragma once

#include "core/collections/FixedSizeQueue.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/draw/Texture.h"

namespace orvanta {

class ICache;
class RawImage;

// Pictures by address: from the web, kept on disk as they came, or "r:name" for a built-in one. Those in the pool
// belong to it: downloaded ones go with their place there, even when they are still shown. Others are the caller's. Any
// failure gives none.
class TextureDownloadManager {
public:
    static constexpr int32_t TexturePoolSize = 100;
    static constexpr std::string_view ResourceUriPref = "r:", HttpUriPref = "http://", HttpsUriPref = "https://";

    struct DownloadData {
        std::string URL;
        int32_t NewWidth = -1, NewHeight = -1; // -1: as it is
        bool operator==(const DownloadData&) const = default;
    };
    struct TexturePoolItem {
        Handle<orvanta::Texture> Texture; // none while it is on its way
        std::string URL;
    };

    struct Loader; // one load, shared by all who asked for it

    explicit TextureDownloadManager(ICache& cache);
    ~TextureDownloadManager();
    void Dispose();

    Task<Handle<Texture>> Load(std::string url, int32_t width, int32_t height, bool addToPool);
    Task<Handle<Texture>> Load(DownloadData data); // the same picture and size at the same time is loaded once
    void Stop(std::string_view url);
    void StopAllUnless(const std::vector<std::string>& urls);
    void StopAndKillLoader(const Ref<Loader>& loader); // none is fine

    const FixedSizeQueue<std::shared_ptr<TexturePoolItem>>& TexturesPool() const { return _pool; }
    std::shared_ptr<TexturePoolItem> GetPoolItem(std::string_view url) const; // none when it isn't there
    Handle<Texture> GetFromPool(std::string_view url) const;
    void ClearPool();
    void SetPoolSize(int32_t size) { _pool.SetPoolSize(size); }
    void RestorePoolSize() { SetPoolSize(TexturePoolSize); }

    // The image is switched on and off with its picture when `controlActivity` is set.
    void LoadAndSetTexture2DFromUrlOrResources(std::string url, Handle<RawImage> target, Vector2 targetSize,
                                               bool controlActivity, Callback<void(bool)> completed);
    void DownloadImage(std::string url, Vector2 targetSize, Callback<void(Handle<Texture>)> callback);
    bool LoadResourceImageAndSet(const std::string& path, const Handle<RawImage>& target, bool controlActivity);
    Handle<Texture> LoadTextureFromResources(const std::string& path);

private:
    Task<> FetchImage(Ref<Loader> loader);
    Task<Handle<Texture2D>> FetchImageInternal(Ref<Loader> loader);
    Task<Handle<Texture2D>> GetTextureFromCache(std::string url, CancellationToken token);
    Task<Handle<Texture2D>> Download(std::string url, CancellationToken token);
    Task<> DownloadAndShow(std::string url, Handle<RawImage> target, Vector2 targetSize, bool controlActivity,
                           Callback<void(bool)> completed);
    Task<Handle<Texture>> DownloadNamed(std::string url, Vector2 targetSize);

    ICache& _cache;
    CancellationSource _life = CancellationSource::Create();
    std::vector<Ref<Loader>> _loaders;
    FixedSizeQueue<std::shared_ptr<TexturePoolItem>> _pool{TexturePoolSize};
};

} // namespace orvanta
