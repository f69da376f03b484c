#include "views/base/VisitMapView.h"

#include "assets/prewarm/PrewarmDataHolder.h"
#include "battle/ai/AI.h"
#include "core/log/zoLog.h"
#include "debug/console/DebugTool.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "model/world/LibModel.h"
#include "render/pools/ObjectsCleanHelperBase.h"
#include "sync/queue/SyncQueue.h"
#include "tools/campaign/AsteroidsVisitTool.h"
#include "tools/chain/ToolBase.h"
#include "visuals/audio/MusicManager.h"

namespace orvanta {

VisitMapView::~VisitMapView() = default;

Task<> VisitMapView::Init() {
    const Ref self(this);
    const Token token = CancellationToken;
    if (token.IsCancelled()) co_return zoLog::Warn(this, "Init -> _onDestroyCancellationToken.IsCancellationRequested");
    ResetSession();
    if (co_await Frame::Next(token).Quietly()) co_return;
    const World world = _libModel->world;
    co_await SetupLand(world, token);
    if (token.IsCancelled()) co_return;
    AI = orvanta::AI::GetInstance(Units, MapObjects, SquadUnits, DefendersSquadUnits, AttackerHeroes, DefenderHeroes);
    co_await CreateObjectsCleanHelper(token);
    if (token.IsCancelled()) co_return;

    co_await InitBuildingsAndUnits(world, world, MapState::Builder, token);
    zoLog::Info(this, "InitializeBase completed");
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

Task<PrepareFirstToolResult> VisitMapView::PrepareFirstTool(Token) {
    co_return PrepareFirstToolResult::None;
}

Task<> VisitMapView::CreateObjectsCleanHelper(Token cancellation) {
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
