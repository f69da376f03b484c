#include "views/base/BuilderMapView.h"

#include "assets/prewarm/PrewarmMapViewLoader.h"
#include "battle/objects/MapObject.h"
#include "core/tasks/Job.h"
#include "tools/zerg/RuzozResourcesTool.h"
#include "views/base/HomeMapView.h"
#include "views/base/LandSkin.h"
#include "views/base/PreviewLandVisitMapView.h"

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

HomeMapView::~HomeMapView() = default;
VisitMapView::~VisitMapView() = default;

static const Registered<BuilderMapView> registered;
static const Registered<HomeMapView> registeredHome;
static const Registered<VisitMapView> registeredVisit;
static const Registered<PreviewLandVisitMapView> registeredPreview;

} // namespace orvanta
