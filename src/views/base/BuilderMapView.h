#pragma once

#include "engine/base/Container.h"
#include "views/map/MapView.h"

namespace orvanta {

class LibModel;
class PrewarmBuilderMapViewLoader;

class BuilderMapView : public MapView {
public:
    BuilderMapView();
    ~BuilderMapView() override;
    void Construct(Factory<PrewarmBuilderMapViewLoader, Ref<ILandSkinHelper>>& prewarmLoaderFactory,
                   LibModel& libModel);
    std::shared_ptr<IPrewarmLoader> GetPrewarmLoader() override;
    Ref<ILandSkinHelper> GetLandSkinHelper() override;
    void Dispose();
    Task<> EnterChangeAsteroidMode();
    void KillAllTimers(); // of its objects
    void UpdateInboxCounter();
    void StartSquadWarEventsTracking();

private:
    Factory<PrewarmBuilderMapViewLoader, Ref<ILandSkinHelper>>* _prewarmLoaderFactory = nullptr;
    LibModel* _libModel = nullptr;
    Ref<ILandSkinHelper> _landSkinHelper;
    std::shared_ptr<IPrewarmLoader> _prewarmLoader; // the last one
};

} // namespace orvanta
