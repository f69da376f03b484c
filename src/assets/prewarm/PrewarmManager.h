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

    void AddToQueue(IPrewarmLoader& loader);                        // lives as long as the program
    void AddToQueue(const std::shared_ptr<IPrewarmLoader>& loader); // goes with its owner, a map that may never open
    Task<> Load(CancellationToken cancellationToken);
    Task<> LoadForget(); // the work after the view is up; empties the queue

private:
    LoggerOf<PrewarmManager>& _logger;
    ResourcesManager& _resourcesManager;
    LoadingProgressState& _preloader;
    PrewarmProfiler& _prewarmProfiler;
    AppLoadingProfiler& _appLoadingProfiler;
    std::vector<std::shared_ptr<IPrewarmLoader>> Loaders(); // that are still there

    std::vector<std::shared_ptr<IPrewarmLoader>> _services;
    std::vector<std::weak_ptr<IPrewarmLoader>> _loaders;
};

} // namespace orvanta
