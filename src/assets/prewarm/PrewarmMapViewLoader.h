/*
 * Declares the loaders that read from a world what a map needs before it is shown. The base class
 * finds the labels of objects and land; the battle and builder loaders add the IPrewarmLoader
 * interface and pass their lists to ResourcesManager. Shared wraps such a loader for the queue of
 * PrewarmManager. The services are held by plain reference and must outlive the loaders.
 */
#pragma once

#include "assets/prewarm/IPrewarmLoader.h"
#include "engine/base/Value.h"

namespace orvanta {

class AppGlobalState;
class ConfigQueryHelpers;
class ILandSkinHelper;
class LibModel;
class ResourcesManager;
class RuzozHelper;
class WorldModules;

// The labels of what stands on a map, read from its world.
class PrewarmMapViewLoader : public RefCounted {
public:
    using Strings = std::vector<std::string>;
    PrewarmMapViewLoader(Ref<ILandSkinHelper> landSkinHelper, ConfigQueryHelpers& configQueryHelpers,
                         LibModel& libModel, WorldModules& worldModules);
    ~PrewarmMapViewLoader() override;

    // Accepts a null world, which leaves out the map objects but not the fixed labels.
    Strings GetMapObjects(const Ref<Dictionary>& world);
    std::string GetLandLabel(const Ref<Dictionary>& world); // "" without a land of its own

protected:
    static void Add(Strings& labels, std::string label); // once
    static void AddCommon(Strings& labels, int32_t classId);

    const Ref<ILandSkinHelper> _landSkinHelper; // of a view that may go earlier
    ConfigQueryHelpers& _config;
    LibModel& _libModel;
    WorldModules& _worldModules;

private:
    // Defined beside the methods that use it, so that this header needs no configuration types.
    struct Entry;
    void AddObject(Strings& labels, const Entry& entry);
    void AddCannon(Strings& labels, const Entry& entry);
    void AddResearch(Strings& labels, const Entry& entry);
    void AddSkin(Strings& labels, const Entry& entry);
    void AddModule(Strings& labels, const Entry& entry);
};

// Uses one list for both download and prewarming, taken from the opponent's world.
class PrewarmBattleMapViewLoader : public PrewarmMapViewLoader, public IPrewarmLoader {
public:
    PrewarmBattleMapViewLoader(Ref<ILandSkinHelper> landSkinHelper, ConfigQueryHelpers& configQueryHelpers,
                               LibModel& libModel, WorldModules& worldModules, ResourcesManager& resourcesManager);

    Strings GetDownloadAssets() override;
    Task<Strings> GetPrewarmAssets() override;
    Task<> PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) override;
    // Nothing is left to do once the view is up.
    Task<> PrewarmAssetsForget() override { return {}; }

private:
    ResourcesManager& _resourcesManager;
    Strings _prewarmLabels; // found once
};

// Works on the model's current world, and treats labels and direct asset names apart, since
// ResourcesManager prewarms them by different calls.
class PrewarmBuilderMapViewLoader : public PrewarmMapViewLoader, public IPrewarmLoader {
public:
    PrewarmBuilderMapViewLoader(Ref<ILandSkinHelper> landSkinHelper, ConfigQueryHelpers& configQueryHelpers,
                                LibModel& libModel, WorldModules& worldModules, ResourcesManager& resourcesManager,
                                AppGlobalState& appGlobalState, RuzozHelper& ruzozHelper);

    Strings GetDownloadAssets() override;
    Task<Strings> GetPrewarmAssets() override;
    Task<> PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) override;
    Task<> PrewarmAssetsForget() override { return {}; }

private:
    // Both return the cached member itself, empty as long as there is no world.
    const Strings& Labels();
    const Strings& Assets();
    void AddUnits(Strings& labels, const Dictionary& world);
    void AddHeroes(Strings& labels, const Ref<Dictionary>& world);
    void AddPort(Strings& assets, const Ref<Dictionary>& world);
    void AddZergs(Strings& assets);

    ResourcesManager& _resourcesManager;
    AppGlobalState& _appGlobalState;
    RuzozHelper& _ruzozHelper;
    // The download list is "start" followed by the other two.
    Strings _prewarmLabels, _prewarmAssets, _downloadLabels; // each found once
};

// For the queue of the prewarm manager, which holds services, too.
template <class Loader> std::shared_ptr<IPrewarmLoader> Shared(Ref<Loader> loader) {
    // The plain pointer must be taken before the Ref is moved into the deleter. The deleter frees
    // nothing when called; the Ref it carries is what holds the loader, and it is released when
    // the deleter itself is destroyed.
    IPrewarmLoader* const held = loader.get();
    return std::shared_ptr<IPrewarmLoader>(held, [loader = std::move(loader)](IPrewarmLoader*) {});
}

} // namespace orvanta
