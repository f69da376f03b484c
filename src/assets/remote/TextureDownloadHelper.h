#pragma once

#include "engine/base/Log.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/draw/Texture.h"

namespace orvanta {

class TextureLoader;

// Textures by address, from the web or from the built-in resources. The web ones stay under a number; those that a view
// shows go last.
class TextureDownloadHelper {
public:
    static constexpr int32_t DefaultPoolSize = 100;

    TextureDownloadHelper(TextureLoader& textureLoader, LoggerOf<TextureDownloadHelper>& logger);
    void SetPoolSize(int32_t size); // above 0
    void RestorePoolSize() { _maxPoolSize = DefaultPoolSize; }
    void Clear();
    void RegisterTextureIsUsing(int32_t instanceId, std::string path);
    void DeregisterInstanceId(int32_t instanceId);
    bool CheckTextureIsUsing(const std::string& texturePath) const;
    void CheckPoolSize();
    // Never raises: none after any failure. "r:name" is a resource.
    Task<Handle<Texture>> LoadTexture2D(std::string url, Vector2 targetSize, CancellationToken cancellationToken = {},
                                        int32_t retriesOnErrorCount = 0);

private:
    TextureLoader& _textureLoader;
    int32_t _maxPoolSize = DefaultPoolSize;
    Logger& _logger;
    std::unordered_map<int32_t, std::string> _instanceIdToTexturePath;
};

} // namespace orvanta
