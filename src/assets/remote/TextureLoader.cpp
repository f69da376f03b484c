#include "assets/remote/TextureLoader.h"

#include "assets/remote/TextureScaler.h"
#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Texture.h"
#include "engine/outside/WebRequest.h"
#include "engine/scene/Resources.h"

namespace orvanta {

class TextureLoader::TextureInternalLoader : public RefCounted {
public:
    Task<Handle<Texture>> Loading; // It belongs to no caller, so one who cancels takes nothing from the others.

    bool IsLoaded() const { return bool(_texture); }
    bool IsDisposed() const { return _life.IsCancelled(); }

    Task<Handle<Texture>> Load(std::string path, Vector2 targetSize, int32_t retries) {
        if (path.starts_with("r:")) {
            _texture = co_await Resources::LoadAsync<Texture>(path.substr(2));
        } else if (path.starts_with("http://") || path.starts_with("https://")) {
            _isOwner = true;
            for (int32_t attempt = 0; attempt <= std::max(retries, 0) && !_texture && !IsDisposed(); ++attempt)
                _texture = co_await RequestTexture(path, targetSize);
        }
        if (IsDisposed()) Dispose(); // This destroys what has arrived too late.
        co_return _texture;
    }

    void Dispose() {
        _life.Cancel();
        const Handle<Texture> texture = std::exchange(_texture, nullptr);
        if (texture && _isOwner) DestroyObject(texture.Get());
    }

private:
    Task<Handle<Texture>> RequestTexture(std::string path, Vector2 targetSize) {
        try {
            WebRequest request("GET", path);
            request.SetTimeout(int32_t(Timeout));
            if ((co_await request.Send(_life.Token()).Quietly()).Cancelled) co_return nullptr;
            if (request.Result() != WebResult::Success) co_return nullptr;
            const Handle<Texture2D> texture = Texture2D::Make(1, 1);
            if (!texture->LoadImage(request.Data())) {
                DestroyObject(texture.Get());
                co_return nullptr;
            }
            if (targetSize.x > 0 && targetSize.y > 0)
                co_await TextureScaler::Scale(texture, Maths::ToInt(targetSize.x), Maths::ToInt(targetSize.y),
                                              /*makeNoReadable=*/true, /*pixelsOnFrame=*/1000);
            co_return texture;
        } catch (...) {
            zoLog::Error("TextureLoader", Format("Error loading texture, path: {0}, error: {1}", path,
                                                 ErrorMessage(std::current_exception())));
        }
        co_return nullptr;
    }

    Handle<Texture> _texture;
    CancellationSource _life = CancellationSource::Create();
    bool _isOwner = false; // The program's own pictures are shared with all other users.
};

TextureLoader::TextureLoader() = default;

TextureLoader::~TextureLoader() {
    Reset();
}

Task<Handle<Texture>> TextureLoader::DownloadImage(std::string path, Vector2 targetSize,
                                                   CancellationToken cancellationToken, int32_t retriesOnErrorCount) {
    if (cancellationToken.IsCancelled()) co_return nullptr;
    const auto [place, isNew] = _loaders.try_emplace(path);
    if (isNew) place->second = New<TextureInternalLoader>();
    const Ref<TextureInternalLoader> loader = place->second;
    if (isNew) {
        _pathItems.push_back(path);
        loader->Loading = LoadTexture(path, loader, targetSize, retriesOnErrorCount);
    }
    co_return (co_await loader->Loading.With(cancellationToken).Quietly()).Value;
}

Task<Handle<Texture>> TextureLoader::LoadTexture(std::string path, Ref<TextureInternalLoader> loader,
                                                 Vector2 targetSize, int32_t retriesOnErrorCount) {
    const Handle<Texture> texture = co_await loader->Load(path, targetSize, retriesOnErrorCount);
    if (texture || loader->IsDisposed()) co_return texture; // The path of a disposed one may have a newer loader.
    zoLog::Error(this, Format("Error loading texture (null), path: {0}", path));
    RemoveLoader(path);
    co_return nullptr;
}

std::string TextureLoader::GetCanRemoveFromPoolPath(const std::function<bool(const std::string&)>& canRemove) const {
    for (const std::string& path : _pathItems)
        if (_loaders.at(path)->IsLoaded() && canRemove(path)) return path;
    return {};
}

std::string TextureLoader::GetFirstPath() {
    if (_pathItems.empty()) return {};
    std::string path = std::move(_pathItems.front());
    _pathItems.erase(_pathItems.begin());
    return path;
}

void TextureLoader::RemoveLoader(const std::string& path) {
    const auto entry = _loaders.extract(path);
    if (!entry) return;
    std::erase(_pathItems, entry.key());
    entry.mapped()->Dispose();
}

void TextureLoader::Reset() {
    for (const auto& [path, loader] : std::exchange(_loaders, {})) loader->Dispose();
    _pathItems.clear();
}

static const RegisteredService<TextureLoader> service;

} // namespace orvanta
