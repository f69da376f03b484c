/*
 * Loads and unloads the ziggurat scene and runs the feeding of the zerg on it. While the scene
 * stands, a signal that selects a zerg creates a SacrificeHelper, and feed signals pass units to
 * it. Units load independently of each other, queue up when they are ready and are hunted singly,
 * the end of one hunt starting the next. Unloading destroys that helper, which cancels its
 * lifetime and disposes its figures.
 */
#include "features/zerg/RuzozZigguratHelper.h"

#include "app/root/AppViews.h"
#include "app/signals/ZergBaseSignals.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Random.h"
#include "engine/scene/Scene.h"
#include "tools/chain/Wiring.h"
#include "views/map/MapView.h"
#include "visuals/land/ISetupSceneLightingHelper.h"

namespace orvanta {

using Helper = RuzozZigguratHelper;

// ---- The scene

RuzozZigguratHelper::RuzozZigguratHelper(SignalBus& signalBus) : _signalBus(signalBus) {}

RuzozZigguratHelper::~RuzozZigguratHelper() = default;

Task<> RuzozZigguratHelper::LoadZergZigguratAsync(CancellationToken token) {
    zoLog::Debug(this, "LoadZergZigguratAsync");
    // Load and Unload both go through _changes. Load itself calls Unload directly, because it is
    // already running inside it.
    return _changes.Run([this, token] { return Load(token); });
}

Task<> RuzozZigguratHelper::UnloadZergZigguratAsync() {
    zoLog::Debug(this, "UnloadZergZigguratAsync");
    return _changes.Run([this] { return Unload(); });
}

Task<> RuzozZigguratHelper::Load(CancellationToken token) {
    if (_scene) co_await Unload();
    if (token.IsCancelled()) co_return;
    ISetupSceneLightingHelper::ClearLightProbe();
    _scene = co_await Scenes::Add(std::string(ZergZigguratScenePath));
    // The token may have been cancelled while the scene was being added. _scene is set by now, so
    // Unload can take it away again.
    if (token.IsCancelled()) co_return co_await Unload();
    if (MapView* view = StaticDependenciesHolder::AppViews->GetCurrentMapView()) {
        view->SendEmptyArmyOnMainBaseSignal();
        view->SendEmptyArmyOnZergBaseSignal();
    }
    ISetupSceneLightingHelper::ApplySceneLighting(LightningSceneType::Ziggurat, *_scene);
    // Comes last, so no zerg is selected or fed before the scene is there and lit.
    Listen(true);
}

Task<> RuzozZigguratHelper::Unload() {
    // The figures go before their scene is removed.
    _sacrificeHelper = nullptr;
    Listen(false);
    if (!_scene) co_return;
    ISetupSceneLightingHelper::DeactivatePreviousLightProbGroup();
    co_await Scenes::Remove(std::exchange(_scene, {}));
}

// Connecting and disconnecting share one list, so a signal added here is also released.
void RuzozZigguratHelper::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire.Signal<Ziggurat_ZergSelectedSignal>(_signalBus, &Helper::OnZergSelected);
    wire.Signal<Ziggurat_ZergFeedSignal>(_signalBus, &Helper::OnZergFed);
}

void RuzozZigguratHelper::OnZergSelected(const Ziggurat_ZergSelectedSignal& signal) {
    // The old zerg and its units are gone before a new one is made. If nothing is selected the
    // pointer stays empty, and OnZergFed ignores what is fed.
    _sacrificeHelper = nullptr;
    if (signal.Info.Selected())
        _sacrificeHelper = std::make_unique<SacrificeHelper>(signal.Info.ClassId, signal.Info.Code);
}

void RuzozZigguratHelper::OnZergFed(const Ziggurat_ZergFeedSignal& signal) {
    if (_sacrificeHelper)
        _sacrificeHelper->AddUnitToSacrifice(signal.Info.UnitClassId, signal.Info.UnitCode, signal.Info.Hit);
}

// ---- The sacrifices. No callback comes any more when the lifetime has ended.

SacrificeHelper::SacrificeHelper(int32_t zergClassId, int32_t zergCode)
    : _zerg(New<UnitOnZigguratVisualHelper_Zerg>()) {
    constexpr float startAngle = 150;
    _zerg->Init(zergClassId, zergCode, {}, AngleAxis(startAngle, {0, 1, 0}),
                {this, &SacrificeHelper::OnZergLoadCompliteHandler}, _lifetimeToken);
}

SacrificeHelper::~SacrificeHelper() {
    // Cancelled before anything is disposed: a death callback arriving during the loop would
    // otherwise erase from the list being walked.
    _lifetime.Cancel();
    _zerg->Dispose();
    for (const Unit& unit : _unitsToSacrifice) unit->Dispose();
}

void SacrificeHelper::AddUnitToSacrifice(int32_t unitClassId, int32_t unitCode, Vector3 unitPosition) {
    // Moves the unit by up to 0.1 on the ground, so that units fed at the same spot do not stand
    // exactly inside each other.
    const Vector2 aside = Random::InsideUnitCircle() * 0.1f;
    const Vector3 position = unitPosition + Vector3{aside.x, 0, aside.y};
    const Vector3 toZerg = Normalized(_zerg->GetPositionAndRadius().Position - position);
    const auto unit = New<UnitOnZigguratVisualHelper_Sacrifice>();
    const auto onLoaded = [this, unit = Handle(unit.get())](LoadResult result) {
        OnUnitLoadCompliteHandler(unit.Get(), result);
    };
    // Listed before loading begins, so the destructor also disposes units that are still loading.
    _unitsToSacrifice.push_back(unit);
    unit->Init(unitClassId, unitCode, position, LookRotation(toZerg), onLoaded, _lifetimeToken);
}

void SacrificeHelper::OnZergLoadCompliteHandler(LoadResult result) {
    _zergVisualExist = result == LoadResult::Successfully;
    Process();
}

void SacrificeHelper::OnUnitLoadCompliteHandler(const Unit& unit, LoadResult result) {
    if (result == LoadResult::Successfully) _readyToSacrifice.push_back(unit);
    Process();
}

// Called after every load and every hunt, and acts only if the zerg is there and idle. If B
// becomes ready while A is hunted, the call returns at once; the end of the hunt calls again and
// takes B.
void SacrificeHelper::Process() {
    if (!_zergVisualExist || _zergHuntNow) return;
    if (_readyToSacrifice.empty()) return _zerg->ReturnToCenter();
    const Unit unit = _readyToSacrifice.front();
    _readyToSacrifice.erase(_readyToSacrifice.begin());
    // Set before the hunt starts, so that a callback coming at once can reset it.
    _zergHuntNow = true;
    const auto onDied = [this, alive = _lifetimeToken, unit = Handle(unit.get())] {
        if (!alive.IsCancelled() && unit) OnCompliteDeathAnimationActionHandler(unit.Get());
    };
    const auto onHunted = [this, alive = _lifetimeToken](ZergHuntResultType) {
        if (!alive.IsCancelled()) OnHuntCompliteActionHandler();
    };
    _zerg->StartHuntToUnit(*unit, onDied, onHunted);
}

void SacrificeHelper::OnHuntCompliteActionHandler() {
    _zergHuntNow = false;
    Process();
}

// `unit` must not refer to an element of these lists, since erasing moves the elements while they
// are compared with it. The caller passes a temporary reference of its own.
void SacrificeHelper::OnCompliteDeathAnimationActionHandler(const Unit& unit) {
    unit->Dispose();
    std::erase(_unitsToSacrifice, unit);
    std::erase(_readyToSacrifice, unit);
}

} // namespace orvanta
