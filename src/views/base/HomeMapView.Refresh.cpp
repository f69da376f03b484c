/*
 * Renews the view of the base over several frames once an object has been upgraded or something
 * else has changed. An upgraded object is found by its id, rebuilt at its old position and then
 * looked up again, because the map may have changed during the wait. After that the hints and
 * tools that depend on its kind are refreshed, with further steps for a research center and for
 * the command center. Upgrade arrows and asteroid bubbles are handled by routines of their own
 * that spread the objects over frames.
 */
#include "views/base/HomeMapView.h"

#include "battle/asteroids/Asteroid.h"
#include "battle/buildings/AuroraBuilderMapObject.h"
#include "battle/buildings/DronesLaboratoryBuilderMapObject.h"
#include "battle/buildings/EvolutionChamberBuilderMapObject.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/FactoryResearchCenter.h"
#include "battle/buildings/LaboratoryBuilderMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/buildings/SpaceportStorageBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "battle/defences/WallMapObject.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Transform.h"
#include "model/world/LibModel.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/shop/ShopTool.h"
#include "views/map/LoadingFrames.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

// The object is addressed by its id, so nothing depends on a pointer the caller held before the
// upgrade. If the object is missing or the token is cancelled, the result is null and `cb` is not
// called.
Task<Ref<MapObject>> HomeMapView::UpdateObjAfterUpgrade(int32_t objKey, SharedObjects objectSetForBuildingAction,
                                                        ObjectCallback cb, bool checkModuleOverridePrefabCode) {
    const Token token = CancellationToken;
    Ref<MapObject> obj = token.IsCancelled() ? nullptr : GetObjOrAsteroidById(objKey);
    if (!obj) co_return nullptr;
    // This has to come before the rebuild, so that the new view is set up with the override
    // already in place.
    if (checkModuleOverridePrefabCode) obj->SetModulesOverridePrefabCode(obj->Modules());
    co_await RebuildViewInPlace(obj, token);
    // Another object may have taken its place meanwhile.
    obj = token.IsCancelled() ? nullptr : GetObjOrAsteroidById(objKey);
    if (!obj) co_return nullptr;
    RefreshHintsAfterUpgrade(*obj);

    Ref<MapObject> factory;
    if (As<FactoryResearchCenter>(obj)) {
        RefreshLaboratoryHint();
        // A research center is shown together with its factory, so the factory is rebuilt too and
        // handed back to the caller.
        factory = FindFactoryForResearchCenterId(obj->ObjectId());
        if (factory) co_await RebuildViewInPlace(factory, token);
    } else if (obj == CommandCenter) {
        co_await UpdateAfterCommandCenterUpgrade(token);
    }
    if (token.IsCancelled()) co_return nullptr;
    // The count keeps the shared list free of duplicates: a factory that is already in it is not
    // added a second time.
    if (factory && objectSetForBuildingAction && std::ranges::count(*objectSetForBuildingAction, factory) == 0)
        objectSetForBuildingAction->push_back(factory);
    // `cb` receives null when the object had no factory to rebuild, so it must accept that.
    cb(factory.get());
    co_return factory;
}

Task<> HomeMapView::RebuildViewInPlace(Ref<MapObject> obj, Token token) {
    // Both positions are read before SetupView, which may exchange the scene objects. An empty
    // optional means that there was no such object, and then nothing is put back.
    std::optional<Vector3> root, model;
    if (obj->GameObject()) root = obj->GameObject()->GetTransform().Position();
    if (obj->ObjectTransform()) model = obj->ObjectTransform()->Position();
    co_await obj->SetupView(/*buildingProcessPrefab=*/false, /*preview=*/false, token);
    if (token.IsCancelled()) co_return;
    // The wall is adjusted before the positions are restored, so the saved positions have the last
    // word.
    if (obj->IsWall()) AdjustWall(As<WallMapObject>(obj.get()), /*in_wallPrefubIsChange=*/false);
    if (root && obj->GameObject()) obj->GameObject()->GetTransform().SetPosition(*root);
    if (model && obj->ObjectTransform()) obj->ObjectTransform()->SetPosition(*model);
}

void HomeMapView::RefreshHintsAfterUpgrade(MapObject& obj) {
    // The checks are independent of each other and not a chain of alternatives, so an object takes
    // every branch whose type it matches.
    if (As<LaboratoryBuilderMapObject>(&obj) || As<ShipBuilderMapObject>(&obj)) RefreshLaboratoryHint();
    if (As<EvolutionChamberBuilderMapObject>(&obj)) RefreshEvolutionChamberHint();
    if (As<SpaceportStorageBuilderMapObject>(&obj)) UpdateAsteroids(CancellationToken).Forget();
    if (auto* aurora = As<AuroraBuilderMapObject>(&obj)) aurora->ResetCanBeUpgraded();
    if (As<DronesLaboratoryBuilderMapObject>(&obj)) ShowHeroDrones(/*areNew=*/true);
    RefreshVodedAura(&obj);
    RefreshDroneBaysBuffs();

    auto* lab = As<UnitsLabBuilderMapObject>(&obj);
    // What follows concerns a units lab alone.
    if (!lab) return;
    lab->ResetCanBeUpgraded();
    // The buttons of its factory no longer hold.
    const auto* selected = As<FactoryBuilderMapObject>(SelectedObject());
    // A selected object implies an active tool, since SelectedObject finds it through that tool.
    // ActiveTool() therefore needs no check of its own here.
    if (selected && selected->UnitsLabId() == obj.ObjectId()) ActiveTool()->RemoveChildTool(/*stopAllJobs=*/false);
}

// The selection is the child of the active tool. The result is null when there is no tool, or when
// its child is of another kind.
MapObject* HomeMapView::SelectedObject() const {
    const auto selection = As<SelectObjectTool>(ActiveTool() ? ActiveTool()->ChildTool() : nullptr);
    return selection ? selection->SelectedObject() : nullptr;
}

Task<> HomeMapView::UpdateAfterCommandCenterUpgrade(Token token) {
    const MapObject* selected = SelectedObject(); // Another class may have taken the place of the former centre.
    // Ids are compared instead of pointers, because the upgraded center may be a new object under
    // the same id.
    if (selected && selected->ObjectId() == CommandCenter->ObjectId())
        ActiveTool()->RemoveChildTool(/*stopAllJobs=*/false);
    SendCommandCenterLevels(*CommandCenter->Properties());
    UpdateUpgradeBubbles();
    UpdateMainGUIButtons();
    UpdateBrokenMilitaryBasesBubbles();
    co_await UpdateShopCounters(token);
    if (token.IsCancelled()) co_return;

    UpdateBrokenShipHint();
    UpdateUnitsLabAndAurora();
    BeginAsteroidCampaigns();
    // The asteroids are refreshed on their own over later frames, and the steps below do not wait
    // for them.
    UpdateAsteroids(token).Forget();
    TryToCallZav();
    CheckStarBonus();
    const SceneObject* auroraView = Aurora ? Aurora->GameObject() : nullptr;
    // The effects of the aurora are released and set up anew, in that order. Without an aurora,
    // its view or a controller this is skipped.
    if (auto* controller = auroraView ? auroraView->GetComponent<EffectsControllerBase>() : nullptr) {
        controller->OnReleaseImpl();
        controller->AfterInstantiateImpl(Aurora.get());
    }
    ShopTool::RefreshOpenShop(ActiveTool().get());
}

void HomeMapView::UpdateUpgradeBubbles() {
    // Before the tutorial is completed no arrows are worked out, so UpdatesOnTutorialComplete has
    // to call this again.
    if (!_libModel->TutorialCompleted()) return;
    UpdateUpgradeBubblesRoutine(_upgradeBubblesCancellationTokenSource.Restart({CancellationToken})).Forget();
}

// Each arrow costs the dry run of a command, so only one building is asked in a frame.
Task<> HomeMapView::UpdateUpgradeBubblesRoutine(Token cancellationToken) {
    co_await Frame::Next(cancellationToken);
    MapObjectList buildings;
    // The candidates are first gathered in a list of their own, because the map may change while
    // the routine waits between buildings. Three candidates take five waits: one before the
    // gathering, one after it and one after each building.
    for (const auto& [id, obj] : MapObjectsGeneral) {
        if (obj->HasUpgradeArrow() || obj->HasModuleUpgradeArrow()) buildings.push_back(obj);
    }
    co_await Frame::Next(cancellationToken);
    for (const Ref<MapObject>& building : buildings) {
        if (!MapObjectsGeneral.Contains(building->ObjectId())) continue; // It has been removed meanwhile.
        building->SetUpgradeBubble();
        co_await Frame::Next(cancellationToken);
    }
}

void HomeMapView::BeginAsteroidCampaigns() {
    // The loop runs over a copy, so starting a campaign may change Asteroids without upsetting it.
    for (const Ref<MapObject>& asteroid : MapObjectList(Asteroids))
        StartAsteroidCampaignIfNeeded(asteroid->ObjectId(), asteroid->Code(), asteroid->State());
}

Task<> HomeMapView::UpdateAsteroids(Token cancellationToken) {
    _logger->Write(LogLevel::Information, "UpdateAsteroids");
    // Both creations are started together, and the asteroids are not touched until the two have
    // finished.
    const Task<> scenery = WhenAll({CreateGalacticPortObject(), CreateDeepIntegrationObject()});
    co_await scenery;
    if (co_await Frame::Next(cancellationToken).Quietly()) co_return;
    LoadingFrames frames;
    // The copy holds references, so the objects stay alive and the loop stays valid across the
    // waits below.
    for (const Ref<MapObject>& obj : MapObjectList(Asteroids)) {
        if (!obj) continue;
        obj->UpdateAsteroidBubble();
        if (const auto asteroid = As<Asteroid>(obj); asteroid && asteroid->IsPlayerAsteroid()) obj->OnStateChanged();
        if (co_await frames.Next(cancellationToken)) co_return;
    }
    co_await Frame::Next(cancellationToken).Quietly();
}

Task<> HomeMapView::SetupRuzozObjects() {
    // The state is updated during the call itself, before the controller's task is created and
    // handed to the caller to await.
    UpdateZergCampaignState();
    return CreateRuzozCampaignObjectsController();
}

} // namespace orvanta
