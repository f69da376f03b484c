#include "views/battle/BattleMapView.h"

#include "assets/prewarm/PrewarmMapViewLoader.h"
#include "engine/scene/Fields.h"
#include "views/base/LandSkin.h"

namespace orvanta {

BattleMapView::BattleMapView() = default;
BattleMapView::~BattleMapView() = default;

void BattleMapView::Construct(Factory<PrewarmBattleMapViewLoader, Ref<ILandSkinHelper>>& prewarmLoaderFactory,
                              LibModel& libModel) {
    _prewarmLoaderFactory = &prewarmLoaderFactory;
    _libModel = &libModel;
}

std::shared_ptr<IPrewarmLoader> BattleMapView::GetPrewarmLoader() {
    return _prewarmLoader = Shared(_prewarmLoaderFactory->Create(GetLandSkinHelper()));
}

Ref<ILandSkinHelper> BattleMapView::GetLandSkinHelper() {
    if (!_landSkinHelper) _landSkinHelper = New<BattleLandSkinHelper>(*_libModel);
    return _landSkinHelper;
}

static const Registered<BattleMapView> registered;

} // namespace orvanta
