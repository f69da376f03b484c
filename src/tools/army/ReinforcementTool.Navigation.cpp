/*
 * Carries the player from the army overview to other screens. Windows opened with AddChildTool lie
 * over the overview, which stays open beneath them; handlers that go to a place on the map end in
 * Destroy and close it. Larva and hive factory clicks first change the view's mode through
 * EnterZergMode, and LoadingModeCompleteHandler then finishes the trip by way of MoveCameraToObj.
 * The type of the view's active tool tells home base, hive and campaign maps apart, so that tool
 * is read before this one is destroyed.
 */
#include "tools/army/ReinforcementTool.h"

#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SceneObject.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "model/world/ShopCategory.h"
#include "tools/army/OrderUnitsTool.h"
#include "tools/campaign/AsteroidsCampaignTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/squadwar/SquadWarTool.h"
#include "tools/upgrade/UpgradeBuildingTool.h"
#include "tools/zerg/RuzozBaseTool.h"
#include "tools/zerg/ZikkuratRuzozTool.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"
#include "visuals/camera/TargetWatcher.h"

namespace orvanta {

using enum ArmyManagementData::DataType;

static constexpr float CameraSpeed = 1.5f;

// ---- Windows that open above the overview

void ReinforcementTool::FactoryClickHandler(FactoryBuilderMapObject* factory) {
    // The click does not wait for the order window; when that child is removed, OnChildRemoved
    // refreshes the overview.
    AddChildTool(OrderUnitsTool::Create(View(), *factory)).Forget();
}

// A null obj opens nothing, which lets callers pass a squad or ship that may be missing without
// testing it.
void ReinforcementTool::OpenInfo(MapObject* obj, int32_t skinClassId) {
    if (obj)
        AddChildTool(UpgradeBuildingTool::Create(View(), obj, UpgradeBuildingTool::OpenMode::BuildingInfo,
                                                 {.HeroSkinCardClassId = skinClassId}))
            .Forget();
}

void ReinforcementTool::OpenSquadHandler(SquadManagementData* gifts) {
    OpenInfo(gifts->Squad.Get());
}

void ReinforcementTool::ShipSkinClickHandler(int32_t skinClassId) {
    OpenInfo(View()->Ship.get(), skinClassId);
}

Task<> ReinforcementTool::OpenShipHandler(DataType type) {
    // Larva takes the same way as its Go button and energy opens the ship's info; other types do
    // nothing.
    if (type == larva) GoButtonClickHandler(larva).Forget();
    if (type == energy) OpenInfo(View()->Ship.get());
    return {};
}

void ReinforcementTool::OnFakeSkinItemClickEventHandler(SkinItem* item) {
    if (item->HeroSkin && item->ShopHighlightClassId > 0)
        OpenShopCategory(ShopCategory::Army, item->ShopHighlightClassId);
}

// ---- Places on the map, for which the overview closes

static bool IsMap(const Ref<ToolBase>& root) {
    return As<AsteroidsCampaignTool>(root) || As<SquadWarTool>(root);
}

void ReinforcementTool::ActivateShipHandler() {
    // Must be set before Destroy, since RemoveAllForms reads it to decide whether the overview
    // closes at once.
    _closeImmediately = true;
    const Ref<ToolBase> root = View()->ActiveTool();
    if (const auto home = As<MainBuilderTool>(root)) home->ActivateShip();
    if (IsMap(root)) AsteroidsCampaignTool::ActivateShip(*root);
    Destroy(/*stopAllJobs=*/false);
}

void ReinforcementTool::FindSquadHandler(SquadManagementData* gifts) {
    MoveCameraToObj(gifts->Squad.Get(), /*selectAfterMove=*/true);
}

// The active tool decides how to move: home base, hive or a map screen. root is non-null only
// together with obj, which is what makes *obj valid below.
void ReinforcementTool::MoveCameraToObj(Ref<MapObject> obj, bool selectAfterMove) {
    const Ref<ToolBase> root = obj ? View()->ActiveTool() : nullptr;
    const bool isHome = bool(As<MainBuilderTool>(root));
    if (isHome) View()->MoveCameraToObj(obj.get(), /*persistent=*/false);
    const bool isShown = isHome || (As<RuzozBaseTool>(root) && MoveCameraToObjZergBase(*obj));
    // The selection hangs on root and not on this tool, because this tool is destroyed right
    // after.
    if (isShown && selectAfterMove) root->AddChildTool(SelectObjectTool::Create(View(), *obj)).Forget();
    if (IsMap(root)) AsteroidsCampaignTool::MoveToObj(*root, obj.get(), selectAfterMove);
    Destroy(/*stopAllJobs=*/false);
}

// Tells whether the type of obj has a place in the hive, not whether the camera moved: a factory
// whose place has no GameObj still gives true, so it can still be selected.
bool ReinforcementTool::MoveCameraToObjZergBase(MapObject& obj) {
    using Place = RuzozBaseHelper::ZergBaseObjectPlaceType;
    const bool isFactory = dynamic_cast<FactoryZergBaseBuilderMapObject*>(&obj) != nullptr;
    if (!isFactory && !dynamic_cast<IncubatorMapObject*>(&obj)) return false;
    const auto* place =
        Holder::RuzozBaseHelper->GetZergBaseObjectHelper(isFactory ? Place::A_Factory : Place::Incubator);
    if (place && place->GameObj())
        Holder::TargetWatcher->SetTarget(&place->GameObj()->GetTransform(), /*shouldStart=*/true, /*persistent=*/false,
                                         CameraSpeed);
    return true;
}

// Free room decides which factory comes first: a limit of 20 with a total of 15 gives 5. Objects
// that are not factories count as full.
static int32_t RoomOf(const Ref<MapObject>& object) {
    const auto* factory = dynamic_cast<const FactoryBuilderMapObject*>(object.get());
    return factory ? factory->GetLimit() - factory->Total() : 0;
}

Task<> ReinforcementTool::GoButtonClickHandler(DataType type) {
    const auto fail = [this](std::string_view why) { zoLog::Error(this, Format("GoButtonClickHandler => {0}", why)); };
    // With an empty list the error is logged and the overview stays open; otherwise
    // MoveCameraToObj closes it.
    const auto goToFirst = [&](const auto& factories, std::string_view lack) {
        if (factories.empty())
            fail(lack);
        else
            MoveCameraToObj(factories.front(), /*selectAfterMove=*/true);
    };
    auto* base = dynamic_cast<BuilderMapView*>(View());
    if (!base) {
        fail("builderMapView is null");
        return {};
    }
    if (type == ruzoz) return base->EnterRuzozZigguratMode();
    if (type == larva) return EnterZergMode(ActionAfterModeComplete::MoveIncubator);
    // Outside the hive's base mode the mode must change first, and LoadingModeCompleteHandler
    // picks the factory; inside it the next test goes there directly.
    if (type == zergsarmy && base->Mode != BuilderMode::ruzoz_base)
        return EnterZergMode(ActionAfterModeComplete::MoveFactory);
    if (type == zergsarmy) goToFirst(base->ZergFactories, "ruzoz_base => builderMapView.ZergFactories.Count == 0");
    if (type == army) {
        // Sorts a copy, so the view keeps its own order. The sort is stable: with rooms of 2, 5
        // and 5 the second factory wins over the third.
        auto factories = base->Factories;
        std::ranges::stable_sort(factories, std::greater(), &RoomOf);
        goToFirst(factories, "builderMapView.Factories.Count == 0"); // the one with the most room
    }
    if (type == energy) GoToShip();
    return {};
}

void ReinforcementTool::GoToShip() {
    const auto section = _armyManagementData->Find<ArmyOrEnergyData>(energy);
    if (section && View()->Ship) return MoveCameraToObj(View()->Ship, /*selectAfterMove=*/section->ShipActivated);
    // The logged flag tells the causes apart: true means the ship is missing, false that the
    // energy section is.
    zoLog::Error(this, Format("GoButtonClickHandler => energy => no valid data, builderMapView.Ship == null: {0}",
                              !View()->Ship));
}

Task<> ReinforcementTool::ZergClickedHandler(ZergCellData* cell) {
    if (!cell || !dynamic_cast<BuilderMapView*>(View())) return {};
    // Kept in a field because the mode change takes time and LoadingModeCompleteHandler reads it
    // afterwards.
    _zergCellId = cell->CellId;
    return EnterZergMode(ActionAfterModeComplete::SelectZergZikkurat);
}

// The change of mode ends this tool with its root; what it has to do there is done all the same.
Task<> ReinforcementTool::EnterZergMode(ActionAfterModeComplete action) {
    // The cast throws if the view is not a BuilderMapView; both callers test this beforehand.
    auto& base = dynamic_cast<BuilderMapView&>(*View());
    co_await (action == ActionAfterModeComplete::SelectZergZikkurat ? base.EnterRuzozZigguratMode()
                                                                    : base.EnterRuzozBaseMode());
    if (View()) LoadingModeCompleteHandler(action);
}

// Checks the mode again after the wait; if the view is not in the one the action needs, nothing is
// moved or selected.
void ReinforcementTool::LoadingModeCompleteHandler(ActionAfterModeComplete action) {
    const MapView& view = *View();
    if (action == ActionAfterModeComplete::SelectZergZikkurat) {
        const auto ziggurat = As<ZikkuratRuzozTool>(view.ActiveTool());
        if (ziggurat && view.Mode == BuilderMode::ruzoz_ziggurat) ziggurat->SelectZergUnitItem(_zergCellId);
        return;
    }
    if (view.Mode != BuilderMode::ruzoz_base) return;
    if (action == ActionAfterModeComplete::MoveIncubator)
        return MoveCameraToObj(view.Incubator, /*selectAfterMove=*/true);
    if (!view.ZergFactories.empty()) MoveCameraToObj(view.ZergFactories.front(), /*selectAfterMove=*/true);
}

} // namespace orvanta
