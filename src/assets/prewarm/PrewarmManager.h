#pragma once

#include "assets/prewarm/IPrewarmLoader.h"

namespace orvanta {

class AppLoadingProfiler;
class LoadingProgressState;
class PrewarmProfiler;
class ResourcesManager;

// Downloads and prewarms, behind the loading screen, what the queued loaders name.
class PrewarmManager {
public:
    PrewarmManager(LoggerOf<PrewarmManager>& logger, ResourcesManager& resourcesManager,
                   LoadingProgressState& preloader, PrewarmProfiler& prewarmProfiler,
                   AppLoadingProfiler& appLoadingProfiler);
    ~PrewarmManager();

    // The loader lives as long as the program.
    void AddToQueue(IPrewarmLoader& loader);
    // The loader goes with its owner, a map that may never open.
    void AddToQueue(const std::shared_ptr<IPrewarmLoader>& loader);
    Task<> Load(CancellationToken cancellationToken);
    // Does the work after the view is up, and empties the queue.
    Task<> LoadForget();

private:
    LoggerOf<PrewarmManager>& _logger;
    ResourcesManager& _resourcesManager;
    LoadingProgressState& _preloader;
    PrewarmProfiler& _prewarmProfiler;
    AppLoadingProfiler& _appLoadingProfiler;
    // Gives the loaders that are still there.
    std::vector<std::shared_ptr<IPrewarmLoader>> Loaders();

    std::vector<std::shared_ptr<IPrewarmLoader>> _services;
    std::vector<std::weak_ptr<IPrewarmLoader>> _loaders;
};

} // namespace orvanta
