#include "views/base/BuilderMapView.h"

#include "assets/prewarm/PrewarmMapViewLoader.h"
#include "battle/objects/MapObject.h"
#include "core/tasks/Job.h"
#include "tools/zerg/RuzozResourcesTool.h"
#include "views/base/LandSkin.h"

namespace orvanta {

BuilderMapView::BuilderMapView() = default;
BuilderMapView::~BuilderMapView() = default;

std::shared_ptr<IPrewarmLoader> BuilderMapView::GetPrewarmLoader() {
    return _prewarmLoader = Shared(_container->Make<PrewarmBuilderMapViewLoader>(GetLandSkinHelper()));
}

Ref<ILandSkinHelper> BuilderMapView::GetLandSkinHelper() {
    if (!_landSkinHelper) _landSkinHelper = New<BuilderLandSkinHelper>(*_libModel);
    return _landSkinHelper;
}

static const Registered<BuilderMapView> registered;

} // namespace orvanta
