#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/draw/Texture.h"

namespace orvanta {

class TextureLoader { // remote pictures by address, the oldest first
public:
    int32_t Count() const;
    Task<Handle<Texture>> DownloadImage(std::string path, Vector2 targetSize, CancellationToken cancellationToken,
                                        int32_t retriesOnErrorCount);
    std::string GetCanRemoveFromPoolPath(const std::function<bool(const std::string&)>& canRemove) const; // "": none
    std::string GetFirstPath(); // takes it off the list; "": none
    void RemoveLoader(const std::string& path);
    void Reset();
};

} // namespace orvanta
