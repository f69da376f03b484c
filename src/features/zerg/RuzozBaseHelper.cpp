/*
 * Brings the zerg base scene in, fills it with buildings, decor and drones, and takes it all down
 * again. Both public entries hand their work to _changes, which runs Load or Unload. Load adds the
 * scene, creates the objects and connects the handlers last; Unload disconnects them first, then
 * disposes of the objects and removes the scene. Each building passes through Create into
 * _createdObjects, the list that wiring, clean-up and lookups all walk. A building that has a map
 * object of the home base is tied to it through its wrapper, which is how events of that object
 * find the model.
 */
#include "features/zerg/RuzozBaseHelper.h"

#include "app/root/AppViews.h"
#include "app/signals/ZergBaseSignals.h"
#include "battle/buildings/EvolutionChamberBuilderMapObject.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/GeneticLabBuilderMapObject.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/ZergBaseDebugUI.h"
#include "engine/base/Enums.h"
#include "engine/base/SignalBus.h"
#include "engine/scene/Scene.h"
#include "features/zerg/ConstractionDroneGroupHelper.h"
#include "features/zerg/MapObjectWrapper.h"
#include "tools/chain/Wiring.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/land/ISetupSceneLightingHelper.h"
#include "visuals/zerg/ZergBaseViews.h"

namespace orvanta {

using Place = ZergBaseObjectPlaceType;
using Type = ZergBaseObjectType;

// Constructor and destructor are defined here, where ConstractionDroneGroupHelper is a complete
// type; the header only declares it, though a member map holds references to it.
RuzozBaseHelper::RuzozBaseHelper() = default;
RuzozBaseHelper::~RuzozBaseHelper() = default;

// ---- Coming and going

Task<> RuzozBaseHelper::LoadRuzozBaseAsync(CancellationToken token) {
    zoLog::Debug(this, "LoadRuzozBaseAsync");
    // The token is captured by value because the work may outlast this call. The helper itself is
    // captured as a bare pointer and has to outlive the run.
    return _changes.Run([this, token] { return Load(token); });
}

Task<> RuzozBaseHelper::UnloadRuzozBaseAsync() {
    zoLog::Debug(this, "UnloadRuzozBaseAsync");
    return _changes.Run([this] { return Unload(); });
}

Task<> RuzozBaseHelper::Load(CancellationToken token) {
    // A base that is still loaded goes first, so its objects never mix with the new ones. This
    // comes before the token check: even a cancelled load drops the old base. Unload is called
    // directly since this code already runs inside _changes.
    if (_scene) co_await Unload();
    if (token.IsCancelled()) co_return;
    ISetupSceneLightingHelper::ClearLightProbe();
    // Adding the scene takes no token, so cancellation is noticed only afterwards. By then _scene
    // is set, which lets Unload remove it.
    _scene = co_await Scenes::Add(std::string(ZergBaseScenePath));
    if (token.IsCancelled()) co_return co_await Unload();

    if (MapView* view = Holder::AppViews->GetCurrentMapView()) {
        view->SendEmptyArmyOnMainBaseSignal();
        view->SendEmptyArmyOnZergBaseSignal();
        view->SendFullArmyOnZergBaseSignal();
    }
    ISetupSceneLightingHelper::ApplySceneLighting(LightningSceneType::ZergBase, *_scene);
    SceneObject* panel = _scene->FindRoot("ZergBaseDebugUI");
    if (auto* debugUI = panel ? panel->GetComponent<ZergBaseDebugUI>() : nullptr) debugUI->Init();
    co_await InitRuzozBaseAsync(token);
    // Objects made before the cancellation are already in the lists, so Unload disposes of them
    // too.
    if (token.IsCancelled()) co_return co_await Unload();

    // The handlers pass _lifetimeToken on, so it is renewed before they are connected. Work
    // started from here on ends with the base, not with the token of the load.
    _lifetimeToken = _lifetime.Restart();
    Listen(true);
    for (const Ref<ZergBaseObjectHelper>& building : _createdObjects)
        building->CheckUpgradeStateAfterBaseLoaded(_lifetimeToken);
}

// Also runs for a load cancelled halfway, when Listen(true) has not been called yet. Listen(false)
// must come before ClearAllObjects: it walks _createdObjects to unhook each map object, and an
// emptied list would leave those handlers attached.
Task<> RuzozBaseHelper::Unload() {
    _lifetime.Cancel();
    Listen(false);
    if (MapView* view = Holder::AppViews->GetCurrentMapView()) view->SendEmptyArmyOnZergBaseSignal();
    ClearAllObjects();
    if (!_scene) co_return;
    ISetupSceneLightingHelper::DeactivatePreviousLightProbGroup();
    // _scene is emptied before the wait, so the base already counts as unloaded while the removal
    // is going on.
    co_await Scenes::Remove(std::exchange(_scene, {}));
}

void RuzozBaseHelper::ClearAllObjects() {
    // The list is empty by the time Dispose runs, so a lookup made from there finds no
    // half-disposed building.
    for (const Ref<ZergBaseObjectHelper>& building : std::exchange(_createdObjects, {})) building->Dispose();
    ClearWorkerDrones();
    ClearConstructionDrones();
}

void RuzozBaseHelper::Listen(bool listen) {
    // The same lines connect and disconnect, depending on the flag, so the two sides cannot drift
    // apart.
    const Wiring wire(this, listen);
    if (CameraRaycastControl* touches = Holder::GameCamera ? Holder::GameCamera->RaycastControl() : nullptr)
        wire(touches->OnRaycastHitWithRayParamCallback, &RuzozBaseHelper::OnTouchDownHandler);
    wire(MapObject::MapObjectStateChanged, &RuzozBaseHelper::OnMapObjectStateChangedHandler);
    for (const Ref<ZergBaseObjectHelper>& building : _createdObjects) {
        const Ref<MapObject>& mapObject = building->WrapperObj().MapObject;
        // The ziggurat and the decor have no map object and nothing to wire.
        if (!mapObject) continue;
        wire(mapObject->OnSelectedChangedEvent, &RuzozBaseHelper::OnSelectedChangedEventHandler);
        if (listen)
            mapObject->SetObjectTransformOverridenForBubbles(building->GameObj());
        else
            mapObject->ResetZergObjects();
    }
    wire.Signal<ZergObjectOnChangeUpgradeSignal>(*Holder::Signals,
                                                 &RuzozBaseHelper::OnChangeUpgradeSignalResivedHandler);
}

// The event is shared by all map objects, so many calls concern one with no model here; the lookup
// gives null and they are ignored.
void RuzozBaseHelper::OnMapObjectStateChangedHandler(MapObject& mapObject) {
    if (ZergBaseObjectHelper* building = GetZergBaseObjectHelper(mapObject))
        building->OnUpdateLogicObj(_lifetimeToken).Forget();
}

// ---- Buildings

struct RuzozBaseHelper::Building {
    Type ObjectType{};
    Place PlaceType{};
    // Null for the ziggurat and the decor, which stand for nothing in the home base.
    Ref<MapObject> Object = nullptr;
    Callback<void()> OnSelect = {};
    std::optional<FactoryAddress> Address = {}; // of the factory that it belongs to
};

// Static, so that it can serve as a plain select callback. The signal fires even when there is no
// home view.
void RuzozBaseHelper::EnterZiggurat() {
    if (BuilderMapView* home = Holder::AppViews->CityMapView()) home->EnterRuzozZigguratMode().Forget();
    Holder::Signals->Fire(ShowHideRuzozZigguratSignal{true});
}

Task<> RuzozBaseHelper::InitRuzozBaseAsync(CancellationToken token) {
    // The four groups are created side by side, so the order in _createdObjects depends on which
    // finishes first and must not be relied on.
    co_await WhenAll(std::vector{CreateLogicBuildingsAsync(token), CreateDecorAsync(token),
                                 CreateWorkerDronesAsync(token), CreateConstructionDronesForBaseEnvAsync(token)})
        .Quietly();
}

Task<> RuzozBaseHelper::CreateLogicBuildingsAsync(CancellationToken token) {
    // The ziggurat needs no home view; the other buildings here do.
    std::vector<Task<>> tasks{Create({Type::Ziggurat, Place::Ziggurat, nullptr, &EnterZiggurat}, token)};
    if (MapView* home = Holder::AppViews->CityMapView()) {
        const auto create = [&](Type type, Place place, Ref<MapObject> object) {
            // A building that the home base lacks is skipped and gets no model.
            if (object) tasks.push_back(Create({type, place, std::move(object)}, token));
        };
        create(Type::Incubator, Place::Incubator, home->Incubator);
        create(Type::EvolutionChamber, Place::EvolutionChamber, home->EvolutionChamber);
        create(Type::GeneticLab, Place::GeneticLab, home->GeneticLabZergBuilding);
        // Only the A and B places exist, so a third factory would be left out.
        for (int32_t index = 0; index < std::min<int32_t>(std::ssize(home->ZergFactories), 2); ++index)
            tasks.push_back(CreateFactoryGroup(index, token));
    }
    co_await WhenAll(std::move(tasks)).Quietly();
    // Waits until the logic buildings are done. The list may also hold decor by now, as
    // CreateDecorAsync fills it at the same time.
    for (const Ref<ZergBaseObjectHelper>& building : _createdObjects) building->CheckBoost();
}

Task<> RuzozBaseHelper::CreateDecorAsync(CancellationToken token) {
    // The claws open the ziggurat as well; the pieces below have no select action.
    std::vector<Task<>> tasks{Create({Type::ZigguratClaws, Place::ZigguratClaws, nullptr, &EnterZiggurat}, token)};
    for (const auto& [type, place] : {std::pair{Type::InsectorShip, Place::InsectorShip},
                                      {Type::InsectorDockCrane, Place::InsectorDockCrane},
                                      {Type::Altar, Place::Altar},
                                      {Type::Antenna, Place::Antenna},
                                      {Type::DronBay, Place::DronBay}})
        tasks.push_back(Create({type, place}, token));
    co_await WhenAll(std::move(tasks)).Quietly();
}

// The building is taken by value because the coroutine still needs it after its first wait, when
// the caller's temporary is gone.
Task<> RuzozBaseHelper::Create(Building building, CancellationToken token) {
    const auto wrapper = New<MapObjectWrapper>(building.Object, *Holder::Signals);
    wrapper->OnSelectAction = building.OnSelect;
    wrapper->ObjectType = building.ObjectType;
    wrapper->ObjectPlaceType = building.PlaceType;

    const SceneObject* locators = _scene->FindRoot(LocatorRootTrName);
    if (!locators) throw InvalidOperationError("The zerg base has no places for its buildings");
    const Ref<ZergBaseObjectHelper> made = co_await ZergBaseCommonFactory::CreateZergBaseObjectHelperAsync(
        locators->GetTransform(), wrapper, building.Address, token);
    // A building that could not be made is left out, and the others go on.
    if (!made) co_return;
    // Listed before the call below, so the building can already be looked up and will be disposed
    // of on unload.
    _createdObjects.push_back(made);
    made->OnVisualObjectInstantiated();
    if (auto* ship = dynamic_cast<InsectorShipViewController*>(made->VC()))
        ship->SetupInsectorForBase(InsectorShipViewController::InsectorBaseType::ZergBase);
}

// Needs a home view, which the caller has checked. A factory is shown with its military base and
// its lab or not at all.
Task<> RuzozBaseHelper::CreateFactoryGroup(int32_t index, CancellationToken token) {
    const Ref<FactoryZergBaseBuilderMapObject> factory = Holder::AppViews->CityMapView()->GetZergFactory(index);
    if (!factory || !factory->MilitarBase || !factory->UnitsLab) co_return;
    const FactoryAddress address = FactoryAddress::GetFactoryAddress(factory.get());
    const Place first = index == 0 ? Place::A_Factory : Place::B_Factory; // The yard and the lab follow it.
    const std::array<std::pair<Type, Ref<MapObject>>, 3> parts{{{Type::Factory, factory.get()},
                                                                {Type::MilitaryBase, factory->MilitarBase.Get()},
                                                                {Type::UnitLab, factory->UnitsLab.Get()}}};
    // Place values are computed, so the three places of a factory must stay consecutive in the
    // enum, in the order of parts. For index 1, i = 2 gives B_Factory + 2, which is B_UnitLab. The
    // parts are created one after another.
    for (int32_t i = 0; i < std::ssize(parts); ++i)
        co_await Create({parts[i].first, Place(int32_t(first) + i), parts[i].second, {}, address}, token);
}

// ---- Lookups

template <class Fits> static ZergBaseObjectHelper* FirstOf(const auto& buildings, Fits fits) {
    // Gives the first match or null. The pointer is not owning: it is good only while something,
    // normally _createdObjects, holds the building.
    const auto found = std::ranges::find_if(buildings, [&](const auto& one) { return fits(one->WrapperObj()); });
    return found == buildings.end() ? nullptr : found->get();
}

ZergBaseObjectHelper* RuzozBaseHelper::GetZergBaseObjectHelper(const MapObject& mapObject) const {
    // Matches by identity, so wrappers without a map object never fit.
    return FirstOf(_createdObjects, [&](const MapObjectWrapper& one) { return one.MapObject == &mapObject; });
}

// Two factories share a type, so for Factory, MilitaryBase or UnitLab this gives whichever was
// created first. Use the place to tell A from B.
ZergBaseObjectHelper* RuzozBaseHelper::GetZergBaseObjectHelper(ZergBaseObjectType type) const {
    return FirstOf(_createdObjects, [&](const MapObjectWrapper& one) { return one.ObjectType == type; });
}

ZergBaseObjectHelper* RuzozBaseHelper::GetZergBaseObjectHelper(ZergBaseObjectPlaceType place) const {
    return FirstOf(_createdObjects, [&](const MapObjectWrapper& one) { return one.ObjectPlaceType == place; });
}

SceneObject* RuzozBaseHelper::GetGameObject(const MapObject& mapObject) const {
    const ZergBaseObjectHelper* building = GetZergBaseObjectHelper(mapObject);
    return building ? building->GameObj() : nullptr;
}

} // namespace orvanta
