#pragma once

#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

class ComicData;

// Each comic is loaded once, however many ask for it, and stays until it is released.
class ComicsLoader {
public:
    ~ComicsLoader();
    Task<Handle<ComicData>> Load(std::string path, CancellationToken token); // none: it could not be loaded
    void ReleaseLoader(const ComicData* comic);
    void Clear();

private:
    std::map<std::string, AssetLoad<Handle<ComicData>>, std::less<>> _loaders;
};

} // namespace orvanta
