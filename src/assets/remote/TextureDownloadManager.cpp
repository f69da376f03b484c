/*
 * Gets pictures from a pool in memory, a cache of files or the web, and puts them on images. Load
 * looks in the pool first, then joins or starts a Loader, and FetchImage carries that loader
 * through cache, download and scaling to a result its callers share. The address ties the steps
 * together: it is the key in the pool and the cache and becomes the texture's name, which later
 * steps compare. Loaders hang on _life, so Dispose stops those still running.
 */
#include "assets/remote/TextureDownloadManager.h"

#include "app/root/AppGlobalState.h"
#include "assets/remote/TextureScaler.h"
#include "assets/remote/WebUtils.h"
#include "config/ConfigConstants.h"
#include "core/io/FileCache.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/Json.h"
#include "engine/outside/WebRequest.h"
#include "engine/scene/Resources.h"
#include "engine/ui/RawImage.h"

namespace orvanta {
namespace {

// Data holds the encoded file and not the pixels. Reading back takes Data and MipmapCount; the
// size and format come from decoding.
struct Texture2dData { // a picture in the cache: the file as it came
    int32_t Format = 0;
    Bytes Data;
    int32_t Width = 0, Height = 0, MipmapCount = 0;
};
BOOST_DESCRIBE_STRUCT(Texture2dData, (), (Format, Data, Width, Height, MipmapCount))

using Pictures = TextureDownloadManager;

// The prefix counts anywhere in the string, not just at its start.
bool IsWebAddress(std::string_view url) {
    return url.find(Pictures::HttpUriPref) != url.npos || url.find(Pictures::HttpsUriPref) != url.npos;
}

void Drop(
    const TextureDownloadManager::TexturePoolItem& item) { // a built-in picture is shared with the rest of the game
    // A pool item may still be without a texture, since Load queues it before the picture has
    // arrived.
    if (item.Texture && IsWebAddress(item.URL)) DestroyObject(item.Texture);
}

} // namespace

// One running load and the callers that wait for it. Running is a child of the manager's own
// token, so it ends by itself or with the manager.
struct TextureDownloadManager::Loader : RefCounted {
    explicit Loader(DownloadData data, const CancellationToken& life)
        : Data(std::move(data))
        , Running(CancellationSource::Create({life})) {}
    const DownloadData Data;
    const CancellationSource Running;
    const CompletionSource<Handle<Texture2D>> Completion;
};

TextureDownloadManager::TextureDownloadManager(ICache& cache) : _cache(cache) {
    // An item pushed out by newer ones takes its downloaded texture along.
    _pool.RemoveOnSizeExceededEvent.Add([](const std::shared_ptr<TexturePoolItem>& dropped) { Drop(*dropped); });
}

TextureDownloadManager::~TextureDownloadManager() = default;

// A load asked for after this gets a loader that is cancelled from the start, and FetchImage turns
// it away.
void TextureDownloadManager::Dispose() {
    _life.Cancel();
}

// Loading

Task<Handle<Texture>> TextureDownloadManager::Load(std::string url, int32_t width, int32_t height, bool addToPool) {
    if (url.empty()) co_return Handle<Texture>();
    if (addToPool) {
        const auto item = GetPoolItem(url);
        if (item && item->Texture) co_return item->Texture;
        // Holds a place in the pool without a texture; until the load is done, GetFromPool gives
        // an empty handle for it.
        if (!item) _pool.Enqueue(std::make_shared<TexturePoolItem>(TexturePoolItem{{}, url}));
    }
    const Handle<Texture> texture = co_await Load(DownloadData{url, width, height});
    if (!addToPool || !texture) co_return texture;
    // Looked up again because the pool may have changed during the wait. The name equals the
    // address, as Decode sets it; if the place was pushed out meanwhile, a new item is queued.
    if (const auto item = GetPoolItem(texture->Name())) {
        item->Texture = texture;
    } else {
        _pool.Enqueue(std::make_shared<TexturePoolItem>(TexturePoolItem{texture, url}));
    }
    co_return texture;
}

Task<Handle<Texture>> TextureDownloadManager::Load(DownloadData data) {
    // Equal requests share one loader, so a picture wanted by two images at once is fetched once.
    // Another size is another request.
    const auto found = std::ranges::find_if(_loaders, [&](const Ref<Loader>& other) { return other->Data == data; });
    const Ref<Loader> loader = found != _loaders.end() ? *found : New<Loader>(std::move(data), _life.Token());
    if (found == _loaders.end()) {
        // Listed before the fetch starts, so that an equal request made from then on finds it.
        _loaders.push_back(loader);
        FetchImage(loader).Forget();
    }
    Handle<Texture> texture;
    try {
        texture = co_await loader->Completion.Awaited();
    } catch (...) { // it was logged
    }
    // The first caller to wake takes the loader off the list; for the others this changes nothing,
    // as the result is already set.
    StopAndKillLoader(loader);
    co_return texture;
}

// Every way out settles Completion with a result, an error or a cancellation, since callers in
// Load would otherwise wait forever.
Task<> TextureDownloadManager::FetchImage(Ref<Loader> loader) {
    if (loader->Running.IsCancelled()) {
        zoLog::Warn("TextureDownloadManager", "Trying to fetch image on disposed loader");
        loader->Completion.TrySetCancelled();
        co_return;
    }
    try {
        // A stopped load ends for its callers at once, whatever it is busy with.
        loader->Completion.TrySetResult(co_await FetchImageInternal(loader).With(loader->Running.Token()));
    } catch (...) {
        const std::exception_ptr error = std::current_exception();
        const auto& state = StaticDependenciesHolder::AppGlobalState;
        // A stopped load and errors while the program quits are expected, so they reach the
        // callers without a log entry.
        if (!IsCancellation(error) && !(state && state->Quitting)) {
            zoLog::Warn("TextureDownloadManager => Loader", "Error loading texture: " + loader->Data.URL);
            zoLog::Warn(error);
        }
        loader->Completion.TrySetError(error);
    }
}

// Tries the cache, then the web, then scales. It throws instead of returning an empty handle, so
// whoever gets a result has a texture and owns it.
Task<Handle<Texture2D>> TextureDownloadManager::FetchImageInternal(Ref<Loader> loader) {
    static constexpr int32_t pixelsOnFrame = 1000;
    const DownloadData& data = loader->Data;
    const CancellationToken token = loader->Running.Token();
    if (!WebUtils::CheckSupportedExternalImage(data.URL)) {
        throw ArgumentError("url", "External image must be png or jpeg, but got " + data.URL + "!");
    }
    Handle<Texture2D> texture = co_await GetTextureFromCache(data.URL, token);
    if (!texture) texture = co_await Download(data.URL, token);
    // A negative size keeps that side of the picture. The sides are independent: 64 by -1 on a
    // picture of 200 by 100 gives 64 by 100.
    const int32_t width = data.NewWidth < 0 ? texture->Width() : data.NewWidth;
    const int32_t height = data.NewHeight < 0 ? texture->Height() : data.NewHeight;
    try {
        if (width != texture->Width() || height != texture->Height())
            co_await TextureScaler::Scale(texture, width, height, true, pixelsOnFrame);
        // Scale gets no token, so a stop during the scaling is noticed here.
        if (token.IsCancelled()) throw CancelledError();
    } catch (...) { // nobody gets it
        DestroyObject(texture);
        throw;
    }
    co_return texture;
}

// The 1 by 1 size is a start that loading the file replaces. A file that can't be decoded gives an
// empty handle and leaves no texture behind.
static Handle<Texture2D> Decode(const Bytes& file, const std::string& name, bool mipmaps) {
    const Handle<Texture2D> texture = Texture2D::Make(1, 1, TextureFormat::Rgba32, mipmaps);
    if (!texture->LoadImage(file)) {
        DestroyObject(texture);
        return {};
    }
    texture->SetName(name);
    return texture;
}

Task<Handle<Texture2D>> TextureDownloadManager::GetTextureFromCache(std::string url, CancellationToken token) {
    try { // Whatever is wrong with the cache, the picture can be downloaded anew.
        const CachedData cached = co_await _cache.TryGetValueAsync(url, token);
        if (!cached.Success || !cached.Data) {
            zoLog::Warn("TextureDownloadManager", "GetTexture2dData -> cachedData == null || !cachedData.Success");
            co_return Handle<Texture2D>();
        }
        const auto record = Json::ReadRecord<Texture2dData>(std::string(cached.Data->begin(), cached.Data->end()));
        // An empty or unreadable record, like a file that fails to decode, ends as an empty
        // handle, and the caller downloads the picture.
        if (record && !record->Data.empty()) co_return Decode(record->Data, url, record->MipmapCount > 1);
    } catch (...) {
        // Has to pass through, or a stopped load would go on to the download.
        if (IsCancellation(std::current_exception())) throw;
        zoLog::Error("TextureDownloadManager", "A picture in the cache can't be read", std::current_exception());
    }
    co_return Handle<Texture2D>();
}

Task<Handle<Texture2D>> TextureDownloadManager::Download(std::string url, CancellationToken token) {
    // Seconds of game time.
    static constexpr float longest = 10;
    WebRequest request("GET", url);
    co_await request.Send(token).Within(longest, TimeKind::Game);
    if (request.Result() != WebResult::Success) {
        throw Error("Error attempting to load profile image: " + request.Error() + ", " + url);
    }
    const Bytes file = request.TakeData();
    // Decoded before it is stored, so what is no picture does not get into the cache.
    const Handle<Texture2D> texture = Decode(file, url, false);
    if (!texture) throw Error("What came from " + url + " is no picture");
    // The file goes in unscaled under its address alone, so one entry serves requests of any size.
    const Texture2dData record{static_cast<int32_t>(texture->Format()), file, texture->Width(), texture->Height(),
                               texture->MipmapCount()};
    const std::string text = Json::WriteRecord(record);
    const auto lifetime = TimeSpan::FromSeconds(static_cast<double>(ConfigConstants::file_cache_clear_interval));
    try {
        co_await _cache.SetDataAsync(url, Bytes(text.begin(), text.end()), {lifetime}, token);
    } catch (...) { // a full disk is no reason to show nothing
        // A cancellation is swallowed too, because throwing here would lose the texture.
        // FetchImageInternal checks the token afterwards and destroys it.
        if (!IsCancellation(std::current_exception())) zoLog::Warn(std::current_exception());
    }
    co_return texture;
}

void TextureDownloadManager::StopAndKillLoader(const Ref<Loader>& loader) {
    if (!loader) return;
    // Off the list before the cancel, since cancelling may wake callers that come back to this
    // method.
    std::erase(_loaders, loader);
    loader->Running.Cancel();
}

void TextureDownloadManager::Stop(std::string_view url) {
    // A copy, because StopAndKillLoader takes entries out of _loaders during the loop. One address
    // may have several loaders, for different sizes.
    const auto loaders = _loaders;
    for (const Ref<Loader>& loader : loaders)
        if (loader->Data.URL == url) StopAndKillLoader(loader);
}

// An empty list stops all loads.
void TextureDownloadManager::StopAllUnless(const std::vector<std::string>& urls) {
    const auto loaders = _loaders;
    for (const Ref<Loader>& loader : loaders)
        if (std::ranges::find(urls, loader->Data.URL) == urls.end()) StopAndKillLoader(loader);
}

// The pool

std::shared_ptr<TextureDownloadManager::TexturePoolItem>
TextureDownloadManager::GetPoolItem(std::string_view url) const {
    const auto found = std::ranges::find_if(_pool, [url](const auto& item) { return item->URL == url; });
    return found == _pool.end() ? nullptr : *found;
}

// An empty handle means either an unknown address or a picture still on its way.
Handle<Texture> TextureDownloadManager::GetFromPool(std::string_view url) const {
    const auto item = GetPoolItem(url);
    return item ? item->Texture : Handle<Texture>();
}

void TextureDownloadManager::ClearPool() {
    // Downloaded pictures are destroyed even if an image still shows them; clearing the list alone
    // would just forget them.
    for (const auto& item : _pool) Drop(*item);
    _pool.Clear();
}

// Images

void TextureDownloadManager::LoadAndSetTexture2DFromUrlOrResources(std::string url, Handle<RawImage> target,
                                                                   Vector2 targetSize, bool controlActivity,
                                                                   Callback<void(bool)> completed) {
    if (!target || url.empty()) return completed(false);
    if (IsWebAddress(url)) {
        DownloadAndShow(std::move(url), std::move(target), targetSize, controlActivity, std::move(completed)).Forget();
    } else if (url.starts_with(ResourceUriPref)) {
        completed(LoadResourceImageAndSet(url.substr(ResourceUriPref.size()), target, controlActivity));
    } else {
        // An address of neither form hides the image, as a failed load would.
        if (controlActivity) target->GetSceneObject().SetActive(false);
        completed(false);
    }
}

// The image may have gone during a download, so it is checked again. The result tells whether
// there was a texture, not whether it was shown; without one the image keeps its old texture.
static bool Show(const Handle<Texture>& texture, const Handle<RawImage>& target, bool controlActivity) {
    const bool isThere = static_cast<bool>(texture);
    if (target && controlActivity) target->GetSceneObject().SetActive(isThere);
    if (target && isThere) target->SetTexture(texture);
    return isThere;
}

Task<> TextureDownloadManager::DownloadAndShow(std::string url, Handle<RawImage> target, Vector2 targetSize,
                                               bool controlActivity, Callback<void(bool)> completed) {
    const Handle<Texture> texture = co_await DownloadNamed(std::move(url), targetSize);
    completed(Show(texture, target, controlActivity));
}

void TextureDownloadManager::DownloadImage(std::string url, Vector2 targetSize,
                                           Callback<void(Handle<Texture>)> callback) {
    // Everything comes in as a parameter and nothing is captured: the lambda is gone when
    // DownloadImage returns, while the coroutine keeps its own copies of the parameters.
    const auto download = [](TextureDownloadManager& self, std::string url, Vector2 size,
                             Callback<void(Handle<Texture>)> callback) -> Task<> {
        callback(co_await self.DownloadNamed(std::move(url), size));
    };
    download(*this, std::move(url), targetSize, std::move(callback)).Forget();
}

Task<Handle<Texture>> TextureDownloadManager::DownloadNamed(std::string url, Vector2 targetSize) {
    if (url.empty()) co_return Handle<Texture>();
    const Handle<Texture> texture = co_await Load(url, Maths::ToInt(targetSize.x), Maths::ToInt(targetSize.y), true);
    // The name must be the address asked for, so a texture that goes by another name counts as a
    // failure.
    if (texture && texture->Name() == url) co_return texture;
    zoLog::Warn("TextureDownloadManager",
                "Failed to load texture for inbox item " + url + ": texture == null || url != texture.name");
    co_return Handle<Texture>();
}

bool TextureDownloadManager::LoadResourceImageAndSet(const std::string& path, const Handle<RawImage>& target,
                                                     bool controlActivity) {
    if (path.empty() || !target) return false;
    return Show(LoadTextureFromResources(path), target, controlActivity);
}

// The key is the path without the resource prefix. A failed lookup is not remembered, so the next
// call tries again.
Handle<Texture> TextureDownloadManager::LoadTextureFromResources(const std::string& path) {
    if (const Handle<Texture> known = GetFromPool(path)) return known;
    const Handle<Texture> texture = Resources::Load<Texture>(path);
    if (texture) _pool.Enqueue(std::make_shared<TexturePoolItem>(TexturePoolItem{texture, path}));
    return texture;
}

static const RegisteredService<TextureDownloadManager> service;

} // namespace orvanta
