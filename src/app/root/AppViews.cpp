/*
 * Builds the map that is shown and takes down the one before it. Each of the four public Init
 * methods gets a view from its own factory and passes it to Init, which leaves the work to
 * InstantiateView: the old maps go, a frame passes, the new view is registered, prewarmed and
 * initialised, and an event tells of it. The two handles, one for a battle and one for a city, are
 * the state that loading and removal share. Construct has to come first, since loading reaches its
 * services through _s.
 */
#include "app/root/AppViews.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/DeepIntegrationManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppServices.h"
#include "app/signals/SyncSignals.h"
#include "app/start/Preloader.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "debug/benchmarks/PrewarmProfiler.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "render/managers/BackPlateRenderMgr.h"
#include "render/pools/ObjectsPool.h"
#include "tools/battle/VisitTool.h"
#include "tools/chain/Tools.h"
#include "tools/skins/LandPreviewTool.h"
#include "ui/controls/GuiSoundController.h"
#include "views/base/HomeMapView.h"
#include "views/base/PreviewLandVisitMapView.h"
#include "views/base/VisitMapView.h"
#include "views/battle/BattleMapView.h"
#include "views/battle/BattleMapViewFactory.h"
#include "visuals/selection/BackPlateBuffRenderMgr.h"

namespace orvanta {

// The container is kept by reference and has to outlive this object. It must stay the first
// member, because the members below are initialised from it in the order of their declaration.
struct AppViews::Services {
    explicit Services(Container& container) : container(container) {}
    Container& container;
    LoggerOf<AppViews>& Logger = container.Get<LoggerOf<AppViews>>();
    Service<orvanta::AppGlobalState> AppGlobalState{container};
    Service<orvanta::BackPlateBuffRenderMgr> BackPlateBuffRenderMgr{container};
    Service<orvanta::BackPlateRenderMgr> BackPlateRenderMgr{container};
    Service<orvanta::BattleMapViewFactory> BattleMapViewFactory{container};
    Service<orvanta::BlurScreenManager> BlurScreenManager{container};
    Service<orvanta::DeepIntegrationManager> DeepIntegrationManager{container};
    Service<orvanta::Preloader> Preloader{container};
    Service<orvanta::PrewarmManager> PrewarmManager{container};
    Service<orvanta::PrewarmProfiler> PrewarmProfiler{container};
    Service<orvanta::SignalBus> SignalBus{container};
    Service<orvanta::Tools> Tools{container};

    void Log(LogLevel level, std::string_view line) { Logger.Write(level, line); }
};

AppViews::AppViews() = default;
// Defined here, where Services is complete: the unique_ptr can't delete it with just the header's
// forward declaration.
AppViews::~AppViews() = default;

void AppViews::Construct(Container& container) {
    _s = std::make_unique<Services>(container);
}

BuilderMapView* AppViews::CityMapView() const {
    return _cityMapView.Get();
}

orvanta::BattleMapView* AppViews::BattleMapView() const {
    return _battleMapView.Get();
}

// The application's state decides, not the handles: the result is null in any other state, and
// also while the view that fits the state isn't registered yet.
MapView* AppViews::GetCurrentMapView() const {
    if (_s->AppGlobalState->BuilderOrVisit()) return CityMapView();
    return _s->AppGlobalState->BattleOrReplay() ? BattleMapView() : nullptr;
}

// Making views

Task<Handle<MapView>> AppViews::InitHomeView(CancellationToken token) {
    return Init(_s->container.Get<Factory<HomeMapView>>().Create(),
                "InitHomeView -> _homeViewFactory.Create -> view == null", std::move(token));
}

Task<Handle<orvanta::BattleMapView>> AppViews::InitBattleView(CancellationToken token) {
    const auto view = co_await Init(_s->BattleMapViewFactory->Create(),
                                    "InitBattleView -> _battleMapViewFactory.Create -> view == null", std::move(token));
    // The factory for battles made this view, which is what the cast relies on. After a failed or
    // cancelled load the pointer is null and stays null.
    co_return Handle<orvanta::BattleMapView>(static_cast<orvanta::BattleMapView*>(view.Get()));
}

Task<Handle<MapView>> AppViews::InitVisitView(CancellationToken token) {
    const auto view = co_await Init(_s->container.Get<Factory<VisitMapView>>().Create(),
                                    "InitVisitView -> _visitViewFactory.Create -> view == null", token);
    // Init gives an empty handle on failure or cancellation, so the root tool changes only for a
    // view that was set up. The token was copied into Init because it is needed again here.
    if (view)
        co_await _s->Tools->ChangeRootTool(_s->container.Get<Factory<VisitTool, MapView*>>().Create(view.Get()),
                                           std::move(token));
    co_return view;
}

Task<Handle<MapView>> AppViews::InitLandPreview(CancellationToken token) {
    const auto view = co_await Init(_s->container.Get<Factory<PreviewLandVisitMapView>>().Create(),
                                    "InitLandPreview -> _previewLandVisitViewFactory.Create -> view == null", token);
    if (view) {
        auto tool = _s->container.Get<Factory<LandPreviewTool, MapView*>>().Create(view.Get());
        co_await _s->Tools->ChangeRootTool(std::move(tool), std::move(token));
    }
    co_return view;
}

Task<Handle<MapView>> AppViews::Init(Ref<MapView> view, std::string failure, CancellationToken token) {
    if (!view) {
        _s->Log(LogLevel::Error, failure);
        co_return Handle<MapView>();
    }
    const Handle<MapView> made(view);
    // The strong reference goes before the wait. Otherwise this coroutine would keep a destroyed
    // view alive, and the checks of the handle in InstantiateView could not notice its end.
    view = nullptr;
    co_await InstantiateView(made, token);
    // InstantiateView also returns normally after a cancel, so the token has to be asked again
    // here.
    co_return token.IsCancelled() ? Handle<MapView>() : made;
}

// Works before and after Register: a view that isn't registered yet matches neither handle and is
// just destroyed.
void AppViews::Remove(const Handle<MapView>& view) { // its handles last until the end of the frame, ours must not
    if (!view) return;
    if (_battleMapView.Get() == view.Get()) _battleMapView = {};
    if (_cityMapView.Get() == view.Get()) _cityMapView = {};
    DestroyObject(&view->GetSceneObject());
}

Task<> AppViews::InstantiateView(Handle<MapView> mapView, CancellationToken token) {
    if (!mapView) {
        _s->Log(LogLevel::Error, "InstantiateView -> mapView is null");
        co_return;
    }
    // Quietly() keeps a cancel from being thrown, so the check that follows each such wait can
    // remove the new view.
    if (_s->BlurScreenManager->HideReturnHomeButton()) co_await Frame::Next(token).Quietly();
    // The old map has not been touched yet, so a cancel at this point takes away just the new
    // view.
    if (token.IsCancelled()) co_return Remove(mapView);
    // The old maps have to go before Register: afterwards the handles would lead to the new view,
    // and these calls would dispose of it.
    DisableBattle();
    DisableBuilder();
    ObjectsPool::instance().LogPoolObjects();
    // What was destroyed goes at the end of the frame.
    co_await Frame::Next(token).Quietly();
    if (token.IsCancelled()) co_return Remove(mapView);
    if (!mapView) {
        _s->Log(LogLevel::Warning, "mapView is null before ProcessWorldBeforeInit");
        co_return;
    }
    // Registered before its world is processed, so that code called from there already finds the
    // view through CityMapView or BattleMapView.
    Register(*mapView);
    mapView->ProcessWorldBeforeInit();
    co_await Prewarm(mapView, token);
    if (token.IsCancelled()) co_return Remove(mapView);
    if (!mapView) {
        _s->Log(LogLevel::Warning, "mapView is null before Init()");
        co_return;
    }
    _s->Log(LogLevel::Information, "mapView.Init");
    co_await mapView->Init();
    // Recorded after Init rather than straight after Prewarm, and before the cancel is looked at,
    // so a load cancelled during Init is recorded too.
    _s->PrewarmProfiler->RecordPrewarmEnd();
    _s->Log(LogLevel::Information, "RecordPrewarmEnd");
    if (token.IsCancelled()) { // A newer view may be there by now.
        // Once Init has run, the view has to be disposed and not merely destroyed, hence
        // DisableBattle or DisableBuilder here instead of Remove.
        if (_battleMapView && _battleMapView.Get() == mapView.Get()) DisableBattle();
        if (_cityMapView && _cityMapView.Get() == mapView.Get()) DisableBuilder();
    } else if (_battleMapView) {
        // The old handles were emptied above, so the one that is set leads to the new view. At
        // most one of the two events fires.
        OnBattleInstantiated(*_battleMapView);
    } else if (_cityMapView) {
        OnBuilderInstantiated(*_cityMapView);
    }
}

// The view's real class picks the handle. A view that is neither a battle nor a builder map
// changes nothing.
void AppViews::Register(MapView& mapView) {
    if (auto* battle = dynamic_cast<orvanta::BattleMapView*>(&mapView)) _battleMapView = battle;
    if (auto* city = dynamic_cast<BuilderMapView*>(&mapView)) _cityMapView = city;
}

// Not a coroutine: the loaders are queued during the call, and the task of Load is handed to the
// caller to await. The view must be alive at the call, as the handle isn't checked.
Task<> AppViews::Prewarm(Handle<MapView> mapView, CancellationToken token) {
    PrewarmManager& prewarm = *_s->PrewarmManager;
    if (auto loader = mapView->GetPrewarmLoader()) prewarm.AddToQueue(std::move(loader));
    QueueLoader(prewarm, *_s->BackPlateRenderMgr);
    QueueLoader(prewarm, *_s->BackPlateBuffRenderMgr);
    return prewarm.Load(std::move(token));
}

// Removing them

// A map that fails here must go all the same: nothing else can show before.
template <class View> static void ClearMap(View& view) {
    try {
        view.Dispose();
    } catch (const std::exception&) {
        zoLog::Error("AppViews", "A map can't be cleared", std::current_exception());
    }
}

void AppViews::DisableBattle() {
    // Lock gives a strong reference that keeps the view alive through its own Dispose and until
    // Remove is done. With no battle there is nothing to do, so repeated calls do no harm.
    const Ref<orvanta::BattleMapView> view = _battleMapView.Lock();
    if (!view) return;
    _s->Log(LogLevel::Information, "Disabling battle");
    ClearMap(*view);
    Remove(view);
}

void AppViews::DisableBuilder() {
    const Ref<BuilderMapView> view = _cityMapView.Lock();
    if (!view) return;
    _s->Log(LogLevel::Information, "Disabling builder");
    ClearMap(*view);
    Remove(view);
}

void AppViews::DisableViews() {
    _s->Log(LogLevel::Information, "DisableViews");
    ResetTimers();
    // Fired while the maps still exist, so that whoever processes the requests can still reach
    // them. The city's timers are stopped before that.
    _s->SignalBus->Fire(ProcessRequestsSignal{false});
    DisableBattle();
    DisableBuilder();
}

void AppViews::ResetTimers() {
    if (_cityMapView) _cityMapView->KillAllTimers();
}

void AppViews::DisablePreloaderAndBlur() {
    // A replay checker keeps the sound flag as it is.
    if (!PlatformHelper::IsReplayChecker) GuiSoundController::PlayGuiSounds = true;
    _s->Preloader->DestroyTool();
    _s->BlurScreenManager->DisableBlurScreen();
    _s->DeepIntegrationManager->DestroyFormDeepIntegration();
}

void AppViews::Dispose() {
    _s->Log(LogLevel::Information, "Disposing");
    // ClearMap already catches what a view's own Dispose throws. This catch is for the rest, such
    // as an error while the scene object is destroyed, so that it doesn't leave Dispose.
    try {
        DisableBattle();
        DisableBuilder();
    } catch (const std::exception& error) {
        _s->Log(LogLevel::Error, error.what());
    }
}

// Constructed during static initialisation, so the class is registered without a call from
// elsewhere.
static const Registered<AppViews> registered;

} // namespace orvanta
