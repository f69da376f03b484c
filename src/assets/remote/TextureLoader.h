#pragma once

#include "engine/base/Maths.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class Texture;

// Pictures by address. All who ask for one path share one download and one texture, which stays until it is removed.
class TextureLoader {
public:
    static constexpr float Timeout = 15; // seconds for one download
    TextureLoader();
    ~TextureLoader();

    int32_t Count() const { return int32_t(_loaders.size()); }
    // None after a failure, and for a caller who has cancelled. "r:name" is a picture of the program's own.
    Task<Handle<Texture>> DownloadImage(std::string path, Vector2 targetSize, CancellationToken cancellationToken,
                                        int32_t retriesOnErrorCount);
    // These two give the oldest path, or "". The first looks at loaded pictures only.
    std::string GetCanRemoveFromPoolPath(const std::function<bool(const std::string&)>& canRemove) const;
    std::string GetFirstPath(); // takes it off the list; its loader stays
    void RemoveLoader(const std::string& path);
    void Reset();

private:
    class TextureInternalLoader;
    Task<Handle<Texture>> LoadTexture(std::string path, Ref<TextureInternalLoader> loader, Vector2 targetSize,
                                      int32_t retriesOnErrorCount);

    std::unordered_map<std::string, Ref<TextureInternalLoader>> _loaders;
    std::vector<std::string> _pathItems; // the oldest first
};

} // namespace orvanta
