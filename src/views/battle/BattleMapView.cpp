#include "views/battle/BattleMapView.h"

#include "assets/prewarm/PrewarmMapViewLoader.h"
#include "battle/combat/UnitParams.h"
#include "battle/defences/BombBattleMapObject.h"
#include "battle/defences/Devastator.h"
#include "battle/defences/SentryCannon.h"
#include "battle/defences/TowerWithLimitedShots.h"
#include "battle/results/IntermediateBattleResults.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitTargeted.h"
#include "core/tasks/Job.h"
#include "engine/scene/Fields.h"
#include "features/deploy/ZergDeployHelper.h"
#include "model/world/CrystalType.h"
#include "sync/commands/BattleActions.h"
#include "sync/records/Badge.h"
#include "ui/boxes/OpenObjectSetupData.h"
#include "ui/squad/UIBadgeWidget.h"
#include "views/base/LandSkin.h"
#include "views/battle/BattleViewHelperBase.h"

namespace orvanta {

BattleMapView::BattleMapView() : Crystal(CrystalType::none) {}
BattleMapView::~BattleMapView() = default;

std::shared_ptr<IPrewarmLoader> BattleMapView::GetPrewarmLoader() {
    return _prewarmLoader = Shared(_container->Make<PrewarmBattleMapViewLoader>(GetLandSkinHelper()));
}

Ref<ILandSkinHelper> BattleMapView::GetLandSkinHelper() {
    if (!_landSkinHelper) _landSkinHelper = New<BattleLandSkinHelper>(*_libModel);
    return _landSkinHelper;
}

static const Registered<BattleMapView> registered;

} // namespace orvanta
