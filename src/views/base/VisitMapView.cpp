/*
 * Builds the view of a visited base from the model's current world. Init runs the steps in a fixed
 * order: the visitor's squad, the land, the AI, the clean helper, then the buildings and units.
 * The view can be destroyed during a wait, so Init returns early once its token is cancelled. The
 * overrides choose what a visit uses for cleaning up and for asteroids.
 */
#include "views/base/VisitMapView.h"

#include "assets/prewarm/PrewarmDataHolder.h"
#include "battle/ai/AI.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "debug/console/DebugTool.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "model/world/LibModel.h"
#include "render/pools/ObjectsCleanHelperBase.h"
#include "sync/queue/SyncQueue.h"
#include "tools/campaign/AsteroidsVisitTool.h"
#include "tools/chain/ToolBase.h"
#include "views/map/MapObjectFactory.h"
#include "visuals/audio/MusicManager.h"

namespace orvanta {

VisitMapView::~VisitMapView() = default;

Task<> VisitMapView::Init() {
    const Token token = CancellationToken;
    if (token.IsCancelled()) co_return zoLog::Warn(this, "Init -> _onDestroyCancellationToken.IsCancellationRequested");
    ResetSession();
    FindOwnSquad();
    if (co_await Frame::Next(token).Quietly()) co_return;
    // Held through all the waits, so that the land and the buildings come from the same world even
    // if the model gets another one.
    const World world = _libModel->world;
    co_await SetupLand(world, token);
    if (token.IsCancelled()) co_return;
    AI = orvanta::AI::GetInstance(Units, MapObjects, SquadUnits, DefendersSquadUnits, AttackerHeroes, DefenderHeroes);
    co_await CreateObjectsCleanHelper(token);
    if (token.IsCancelled()) co_return;

    co_await InitBuildingsAndUnits(world, world, MapState::Builder, token);
    zoLog::Info(this, "InitializeBase completed");
    // The instance is asked for anew, as it may be gone after the wait.
    if (orvanta::AI* ai = orvanta::AI::Instance()) ai->SetTargets();
    zoLog::Info(this, "Initialize completed");
    if (token.IsCancelled()) co_return;
    MoveShip();
    if (co_await Frame::Next(token).Quietly()) co_return;

    _builderTimer = _syncQueue->ServerTime();
    co_await OnViewInitialized(token);
    if (co_await Frame::Next(token).Quietly()) co_return;
    MusicManager::instance()->StartBuilderMusic();
    DebugTool::DebugRubin = 0;
}

// Takes the first entry of class Squad from the player's own world. Without one, or without a map
// section, _ownSquad stays null.
void VisitMapView::FindOwnSquad() {
    const Dictionary* map = DictionaryUtils::GetSection(_libModel->our_world.get(), {"map"});
    if (!map) return;
    for (const auto& [id, value] : *map) {
        const Ref<Dictionary> record(value.AsDictionary());
        const int32_t code = DictionaryUtils::GetIntOrDefault(record.get(), "code", 0);
        const Dictionary* item = _configQueryHelpers->GetConfigItemByCode(code);
        if (DictionaryUtils::GetIntOrDefault(item, "class_id", 0) != GlobalConstants::ObjectsClassIds::Squad) continue;
        _ownSquad = _mapObjectFactory->CreateBuilding(record, Strings::ParseInt(id).value_or(0));
        return;
    }
}

Task<PrepareFirstToolResult> VisitMapView::PrepareFirstTool(Token) {
    co_return PrepareFirstToolResult::None;
}

Task<> VisitMapView::CreateObjectsCleanHelper(Token cancellation) {
    // The helper is stored before its task is handed to the caller, so it can be reached while its
    // scene still loads.
    ObjectsCleanHelper = _container->Make<NotBuilderObjectsCleanHelper>();
    return ObjectsCleanHelper->InitializeAdditiveScene(std::move(cancellation));
}

Ref<ToolBase> VisitMapView::CreateAsteroidsTool() {
    return _container->Get<Factory<AsteroidsVisitTool, MapView*>>().Create(this);
}

Ref<ToolBase> VisitMapView::CreateRuzozAsteroidsTool() {
    return CreateAsteroidsTool();
}

static const Registered<VisitMapView> registered;

} // namespace orvanta
