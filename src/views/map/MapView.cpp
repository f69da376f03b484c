/*
 * Builds a map view, ties it to its container and cancellation token, answers lookups over its
 * object tables and passes news of the world on to listeners. The container arrives through
 * Construct, after the constructor, so work that needs a service has to wait until then. The
 * finders read tables that the rest of the class fills, and hand out raw pointers that are null
 * when nothing matches. OnRemoved and the destructor cut the ties to what can outlive the view:
 * the AI, the unit paths and the running jobs.
 */
#include "views/map/MapView.h"

#include "app/managers/MessagesManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/EconomySignals.h"
#include "app/signals/PassSignals.h"
#include "battle/ai/AI.h"
#include "battle/asteroids/Asteroid.h"
#include "battle/buildings/AuroraBuilderMapObject.h"
#include "battle/buildings/DronesLaboratoryBuilderMapObject.h"
#include "battle/buildings/EvolutionChamberBuilderMapObject.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/FactoryResearchCenter.h"
#include "battle/buildings/GeneticLabBuilderMapObject.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "battle/buildings/LaboratoryBuilderMapObject.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "battle/buildings/scenery/ChristmasTree.h"
#include "battle/defences/WallMapObject.h"
#include "battle/heroes/ResourceObjectPair.h"
#include "battle/paths/UnitPath.h"
#include "battle/results/ModulesHelper.h"
#include "battle/units/Unit.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "engine/base/ListSort.h"
#include "model/world/LibModel.h"
#include "render/pools/ObjectsCleanHelperBase.h"
#include "tools/chain/Tools.h"
#include "tools/chat/FullScreenChatTool.h"
#include "tools/story/ArrowData.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/boxes/OpenObjectSetupData.h"
#include "views/drones/HeroDronesManager.h"
#include "views/map/MapLists.h"
#include "visuals/army/AllFactoriesUnitsViewController.h"
#include "visuals/army/AllFactoriesWorkAndFillStateViewController.h"

namespace orvanta {

// Nothing here reads this object. Constructing it at program start is its use, so it has to stay
// although it looks idle.
static const Registered<MapView> registered;

MapView::MapView()
    : MapObjectsByPosition(MapSize, MapSize)
    , _map(MapSize, MapSize, MapObjectType::Closed)
    , _heroDronesManager(New<HeroDronesManager>()) {}

MapView::~MapView() { // jobs are stepped by a runner that outlives the view
    KillAddUnitsJob();
    for (const Ref<Job>& job : {_freezeJob, _heroAppearingJob, _returningUnitsJob, _shipMovingJob}) {
        JobHelper::kill_job(job);
    }
}

void MapView::Construct(Container& container) {
    _container = &container;
    _cancellationTokenSource = CancellationSource::Create({DestroyToken()});
    CancellationToken = _cancellationTokenSource.Token();
}

// The queue and the path maps look at this view's tables, and may not outlive them even when nobody disposed of it.
void MapView::OnRemoved() {
    // The shared AI may by now belong to another view, so it is reset only when it is the very one
    // this view holds.
    if (AI && AI == orvanta::AI::Instance()) orvanta::AI::Reset();
    // Equal addresses mean that a path map was built on this view's table. One match is enough,
    // and returning at once keeps the loop from walking on over a collection that the reset may
    // have changed.
    for (const auto& [id, path] : UnitPath::Paths()) {
        if (&path->MapObjects == &MapObjects) return UnitPath::Reset();
    }
}

std::optional<CancellationToken> MapView::CurrentMapViewCancellationToken() {
    const AppViews* views = StaticDependenciesHolder::AppViews.Get();
    const MapView* view = views ? views->GetCurrentMapView() : nullptr;
    return view ? std::optional(view->CancellationToken) : std::nullopt;
}

bool MapView::TryGetMapViewCancellationToken(Token& token) {
    return TryGetMapViewCancellationToken(std::nullopt, token);
}

bool MapView::TryGetMapViewCancellationToken(const std::optional<Token>& parent, Token& token) {
    const std::optional<Token> current = CurrentMapViewCancellationToken();
    // With a parent the new token ends when either of the two does. Without a current view the
    // caller's token stays as it was.
    if (current) token = parent ? CancellationSource::Create({*parent, *current}).Token() : *current;
    return current.has_value();
}

Ref<ToolBase> MapView::ActiveTool() const {
    return ToolsRoot->RootTool;
}

bool MapView::InReplayTutorial() {
    // CheckMode answers no without filling the cache. Otherwise the first call decides for the
    // life of the view: completing the tutorial later does not change a stored yes.
    if (_appGlobalState->CheckMode) return false;
    if (!_replayTutorial) {
        _replayTutorial = !_libModel->TutorialCompleted() && _appGlobalState->AppState == AppState::Replay;
    }
    return *_replayTutorial;
}

void MapView::InitLastMapId() {
    // The last key is taken as the highest, so the table must be ordered by id. Asteroids have
    // their own list and are compared one by one: objects 3 and 8 with asteroid 12 give 12, and an
    // empty map without asteroids gives 0.
    _objectId = MapObjects.empty() ? 0 : MapObjects.rbegin()->first;
    for (const Ref<MapObject>& asteroid : Asteroids) _objectId = std::max(_objectId, asteroid->ObjectId());
}

MapObject* MapView::FindObjectById(int32_t id) const {
    const Ref<MapObject>* found = MapObjectsGeneral.Find(id);
    return found ? found->get() : nullptr;
}

MapObject* MapView::FindFirstObjectByClass(int32_t classId) const {
    for (const auto& [id, obj] : MapObjectsGeneral) {
        if (obj->ClassId() == classId) return obj.get();
    }
    return nullptr;
}

MapObject* MapView::FindFirstObjectByCode(int32_t code, bool includeAsteroids) const {
    // An asteroid with this code wins over an object on the map; the table is searched only when
    // none is found.
    if (MapObject* asteroid = includeAsteroids ? GetAsteroidByCode(code) : nullptr) return asteroid;
    for (const auto& [id, obj] : MapObjectsGeneral) {
        if (obj->Code() == code) return obj.get();
    }
    return nullptr;
}

MapObject* MapView::GetObjOrAsteroidById(int32_t objId) const {
    if (MapObject* obj = FindObjectById(objId)) return obj;
    // The order of the three searches settles a shared id: map object first, then asteroid, then
    // zerg building.
    if (MapObject* asteroid = WithId(Asteroids, objId)) return asteroid;
    return WithId(ZergObjects, objId);
}

MapObject* MapView::GetAsteroidByCode(int32_t code) const {
    return FirstOf(Asteroids, [code](const MapObject& asteroid) { return asteroid.Code() == code; });
}

void MapView::AddToMapOjectsByType(MapObject& obj, MapObjectType type) {
    // A type seen for the first time gets its list here. Nothing checks for duplicates, so adding
    // an object twice lists it twice.
    MapObjectsByType[type].emplace_back(&obj);
}

void MapView::SortMapObjectsByType() {
    for (auto& [type, objects] : MapObjectsByType) {
        // The sign of the difference sets the order: ids 3 and 7 give -4. Objects added later go
        // to the end of their list until the next sort.
        ListSort(objects, [](const auto& a, const auto& b) { return a->GetAISortId() - b->GetAISortId(); });
    }
}

void MapView::ShowMessage(std::string_view text, MessageDetailsType kind) {
    StaticDependenciesHolder::MessagesManager->ShowMessage(std::string(text), kind);
}

void MapView::ClearAllMessages() {
    StaticDependenciesHolder::MessagesManager->ClearAllMessages();
}

void MapView::OnSpecialEventStateChangedSignal() {
    if (ChristmasTreeMapObject) ChristmasTreeMapObject->SetUpgradeBubble();
}

void MapView::OnResourcesChanged() {
    _signalBus->Fire<ResourcesChangedSignal>();
    // Listeners on the signal bus hear the news before those of this view's own event.
    ResourcesChanged();
}

void MapView::OnOrvantaPassChanged() {
    _signalBus->Fire<OrvantaPassChangedSignal>();
}

void MapView::OnZoCoinsReceived(int32_t count) {
    zoLog::Debug(this, Format("OnZoCoinsReceived -> count: {0}", count));
    _signalBus->Fire(ZoCoinsReceivedSignal{count});
}

void MapView::OnDeduvaReceived(int32_t count) {
    zoLog::Debug(this, Format("OnDeduvaReceived -> count: {0}", count));
    _signalBus->Fire(DeduvaReceivedSignal{count});
}

void MapView::OnResearchComplete(MapObject*) {
    // The hint is brought up to date first, so handlers of the event find the laboratory already
    // refreshed.
    RefreshLaboratoryHint();
    ResearchCompleted();
}

void MapView::RefreshLaboratoryHint() {
    const Ref<LaboratoryBuilderMapObject> laboratory = As<LaboratoryBuilderMapObject>(Laboratory);
    if (!laboratory) return;
    // The flag is cleared before the update, so UpdateHintBubble starts from false and not from
    // the answer held before.
    laboratory->CanResearchActual = false;
    laboratory->UpdateHintBubble();
}

void MapView::OnEvolutionChamberResearchComplete(MapObject*) {
    RefreshEvolutionChamberHint();
    EvolutionChamberResearchCompleted();
}

void MapView::RefreshEvolutionChamberHint() {
    if (!EvolutionChamber || Mode != BuilderMode::ruzoz_base) return;
    EvolutionChamber->CanResearchActual = false;
    EvolutionChamber->UpdateHintBubble();
}

void MapView::OnQuestStarted(int32_t) {
    CursorMarkerTool::Instance().Check();
}

} // namespace orvanta
