#include "views/base/BuilderMapView.h"

#include "assets/prewarm/PrewarmMapViewLoader.h"
#include "engine/scene/Fields.h"
#include "views/base/HomeMapView.h"
#include "views/base/LandSkin.h"
#include "views/base/PreviewLandVisitMapView.h"

namespace orvanta {

BuilderMapView::BuilderMapView() = default;
BuilderMapView::~BuilderMapView() = default;

void BuilderMapView::Construct(Factory<PrewarmBuilderMapViewLoader, Ref<ILandSkinHelper>>& prewarmLoaderFactory,
                               LibModel& libModel) {
    _prewarmLoaderFactory = &prewarmLoaderFactory;
    _libModel = &libModel;
}

std::shared_ptr<IPrewarmLoader> BuilderMapView::GetPrewarmLoader() {
    return _prewarmLoader = Shared(_prewarmLoaderFactory->Create(GetLandSkinHelper()));
}

Ref<ILandSkinHelper> BuilderMapView::GetLandSkinHelper() {
    if (!_landSkinHelper) _landSkinHelper = New<BuilderLandSkinHelper>(*_libModel);
    return _landSkinHelper;
}

static const Registered<HomeMapView> registeredHome;
static const Registered<VisitMapView> registeredVisit;
static const Registered<PreviewLandVisitMapView> registeredPreview;

} // namespace orvanta
