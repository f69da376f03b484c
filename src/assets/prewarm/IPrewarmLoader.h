#pragma once

#include "assets/prewarm/PrewarmProgress.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

// Something that downloads and prewarms assets behind the loading screen.
class IPrewarmLoader {
public:
    virtual ~IPrewarmLoader() = default;
    // Gives labels and addresses.
    virtual std::vector<std::string> GetDownloadAssets() = 0;
    // Gives the addresses, to size the progress.
    virtual Task<std::vector<std::string>> GetPrewarmAssets() = 0;
    virtual Task<> PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) = 0;
    // Nobody waits for it.
    virtual Task<> PrewarmAssetsForget() = 0;
};

} // namespace orvanta
