/*
 * Loads a texture by the form of its address, from the web or the built-in resources, and turns
 * failures into an empty handle. Before a load it makes room in the loader's pool, where paths
 * registered by a view are spared as long as another can go.
 */
#include "assets/remote/TextureDownloadHelper.h"

#include "assets/remote/TextureLoader.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Resources.h"

namespace orvanta {

TextureDownloadHelper::TextureDownloadHelper(TextureLoader& textureLoader, LoggerOf<TextureDownloadHelper>& logger)
    : _textureLoader(textureLoader)
    , _logger(logger) {}

// Zero or less keeps the former limit. A smaller limit takes effect at the next CheckPoolSize.
void TextureDownloadHelper::SetPoolSize(int32_t size) {
    if (size > 0) {
        _maxPoolSize = size;
    }
}

void TextureDownloadHelper::Clear() {
    _textureLoader.Reset();
}

// An instance holds one path, so a new one replaces the old. Several instances may hold the same
// path, which stays in use until the last lets go.
void TextureDownloadHelper::RegisterTextureIsUsing(int32_t instanceId, std::string path) {
    _instanceIdToTexturePath[instanceId] = std::move(path);
}

void TextureDownloadHelper::DeregisterInstanceId(int32_t instanceId) {
    _instanceIdToTexturePath.erase(instanceId);
}

bool TextureDownloadHelper::CheckTextureIsUsing(const std::string& texturePath) const {
    return std::ranges::any_of(_instanceIdToTexturePath, [&](const auto& used) { return used.second == texturePath; });
}

// Makes room for one more: with a limit of 100 it goes down to 99.
void TextureDownloadHelper::CheckPoolSize() {
    while (_textureLoader.Count() >= _maxPoolSize) {
        std::string path = _textureLoader.GetCanRemoveFromPoolPath(
            [this](const std::string& each) { return !CheckTextureIsUsing(each); });
        // With every path in use the first one goes anyway, so the limit holds.
        if (path.empty()) {
            path = _textureLoader.GetFirstPath();
        }
        // Nothing left to remove; without this the loop would not end.
        if (path.empty()) {
            return;
        }
        _textureLoader.RemoveLoader(path);
    }
}

Task<Handle<Texture>> TextureDownloadHelper::LoadTexture2D(std::string url, Vector2 targetSize,
                                                           CancellationToken cancellationToken,
                                                           int32_t retriesOnErrorCount) {
    if (url.empty()) {
        co_return Handle<Texture>();
    }
    try {
        CheckPoolSize();
        if (url.starts_with("http://") || url.starts_with("https://")) {
            Handle<Texture> texture =
                co_await _textureLoader.DownloadImage(url, targetSize, cancellationToken, retriesOnErrorCount);
            if (!texture) {
                _logger.Write(LogLevel::Warning, Format("Error loading texture: {0}", url));
            }
            co_return texture;
        }
        // For example, r:icons/gold is looked up as icons/gold.
        if (url.starts_with("r:")) {
            const std::string path = url.substr(2);
            const Handle<Texture> texture = Resources::Load<Texture>(path);
            if (!texture) {
                _logger.Write(LogLevel::Warning, Format("Error loading texture from resources: {0}", path));
            }
            co_return texture;
        }
    } catch (...) {
        _logger.Write(LogLevel::Error,
                      Format("Error loading texture: {0}, error: {1}", url, ErrorMessage(std::current_exception())));
    }
    // Reached after an error, cancellation included, and without a log entry for an address of
    // neither form.
    co_return Handle<Texture>();
}

static const RegisteredService<TextureDownloadHelper> service;

} // namespace orvanta
