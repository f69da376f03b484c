#pragma once

#include "assets/prewarm/PrewarmProgress.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

// Something that downloads and prewarms assets behind the loading screen.
class IPrewarmLoader {
public:
    virtual ~IPrewarmLoader() = default;
    virtual std::vector<std::string> GetDownloadAssets() = 0;      // labels and addresses
    virtual Task<std::vector<std::string>> GetPrewarmAssets() = 0; // addresses, to size the progress
    virtual Task<> PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) = 0;
    virtual Task<> PrewarmAssetsForget() = 0; // nobody waits for it
};

} // namespace orvanta
