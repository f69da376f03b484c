/*
 * Turns taps, long presses and bubble hits on the home map into a collected resource, a selection
 * or an explanation of what cannot be used yet. A tap goes first to selectable scene objects and
 * then to the map object under the finger. An open inventory or port tool takes the object before
 * it can be collected or selected. Most paths end in AddSelectedTool, which replaces the current
 * child tool, so anything that depends on the old selection must be asked before it is removed.
 * The wrecked ship and the two campaign objects have their own handlers.
 */
#include "tools/hud/MainBuilderTool.h"

#include "app/signals/ScreenSignals.h"
#include "battle/buildings/AuroraBuilderMapObject.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "battle/heroes/Hero.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/zoTimer.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/zerg/RuzozHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "scripting/steps/PlayerInputListener.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/DefenceActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/PopupParameters.h"
#include "tools/chain/Placing.h"
#include "tools/chain/ToolForms.h"
#include "tools/inventory/InventoryToolBase.h"
#include "tools/port/OrvantaPortTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/squad/HallOfFameTool.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/battle/UIFormBuilderBattleScanButton.h"
#include "ui/forms/FormUtility.h"
#include "ui/selection/UIFormSelectedObject.h"
#include "ui/squad/UIFormSquadButton.h"
#include "views/base/HomeMapView.h"
#include "views/map/SeenObject.h"
#include "visuals/buildings/TournamentCupViewController.h"
#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/camera/TargetWatcher.h"
#include "visuals/campaign/RuzozCampaignObjectsController.h"

namespace orvanta {

using Texts = GlobalConstants::DialogStrings;

static constexpr int32_t WreckClass = 90200; // The ship is of this class until it is activated.

static Ref<RepairAction> RepairOf(const MapObject& ship) {
    return New<RepairAction>(ship.Code(), ship.State(), ship.ObjectId(), ship.ItemInt("UpgradeTo"));
}

static bool IsMovable(MapObject& obj) {
    return std::ranges::count(obj.GetAvailableActions(), "move") > 0;
}

// Null for anything but a hero place, and also for a place with no hero linked to it.
static Hero* HeroOn(MapObject& obj) {
    const auto* place = dynamic_cast<HeroplaceBuilderMapObject*>(&obj);
    return place ? place->LinkedHero.Get() : nullptr;
}

// ---- Taps and long presses

void MainBuilderTool::OnRaycastHit(const Ray& ray, float distance) {
    // Scene objects come first because a tap one of them accepts must not also select the building
    // behind it.
    if (TouchSelectable(ray) || !CameraCallbacksCheck()) return;
    const Ref<MapObject> obj = Placing::ObjectUnder(ray.origin + ray.direction * distance, *this);
    // An object that is itself a selectable scene object is served by TouchSelectable, so the tap
    // stops here and does not handle it twice.
    if ((obj && obj->MapObjectIsSelectableGameObject()) || CheckInventoryTool(obj.get())) return;
    // Collecting uses up the tap, and the listener is told to skip the next click. A tap on empty
    // ground passes null on, which closes the selection.
    if (obj && TryCollect(*obj))
        PlayerInputListener::IgnoreNextClick = true;
    else
        AddSelectedTool(obj.get(), /*isMoving=*/false);
}

// The first object that accepts the hit ends the search and consumes the tap, even if it is
// neither a map object nor the tournament cup.
bool MainBuilderTool::TouchSelectable(const Ray& ray) {
    for (ISelectableSceneObject* selectable : FindSelectable(ray, SeenObject::On(ray, *View()))) {
        if (!selectable->OnHit()) continue;
        if (MapObject* obj = MapObjectOf(*selectable))
            ObjTouchedHandler(obj);
        else if (dynamic_cast<TournamentCupViewController*>(selectable))
            Open(HallOfFameTool::Create(View()));
        return true;
    }
    return false;
}

void MainBuilderTool::OnStationaryHandler(const Vector3& hit) {
    if (!CameraCallbacksCheck()) return;
    const Ref<MapObject> obj = Placing::ObjectUnder(hit, *this);
    // An object already selected is left as it is; going on to AddSelectedTool would deselect it.
    if (CheckInventoryTool(obj.get()) || CheckSelectedObjectChildTool(obj.get())) return;
    // An object with a collider that cannot be moved ignores the long press and is not even
    // collected. Otherwise collecting goes before moving.
    if (obj && ((obj->HasCollider() && !IsMovable(*obj)) || TryCollect(*obj))) return;
    AddSelectedTool(obj.get(), /*isMoving=*/true, Placing::CellOf(hit));
}

// A bubble belongs to a known object, so no raycast is needed. If there is nothing to collect, the
// hit counts as a touch on the object itself.
void MainBuilderTool::BubbleHitHandler(MapObject& mapObject) {
    if (CameraCallbacksCheck() && !CheckInventoryTool(&mapObject) && !TryCollect(mapObject))
        ObjTouchedHandler(&mapObject);
}

// Returns true only if something was collected, which tells callers that the touch is used up. The
// open child tool is closed first.
bool MainBuilderTool::TryCollect(MapObject& obj) {
    if (!obj.ReadyToCollect()) return false;
    RemoveChildTool(false);
    CollectResource(obj);
    return true;
}

bool MainBuilderTool::CheckSelectedObjectChildTool(const MapObject* selectedObject) const {
    const Ref<SelectObjectTool> selection = Selection();
    return selection && selection->SelectedObject() == selectedObject;
}

// More than a test: an open inventory or port tool is handed the object, null included, and true
// tells the caller to leave the touch to them. Call it once per touch.
bool MainBuilderTool::CheckInventoryTool(MapObject* obj) {
    auto* inventory = FindToolInHierarchy<InventoryToolBase>();
    auto* port = FindToolInHierarchy<OrvantaPortTool>();
    if (inventory) inventory->TryAddInventorySelectTool(obj);
    if (port) port->TryAddInventorySelectTool(obj);
    return inventory || port;
}

void MainBuilderTool::SubscribeToBubbleHitRaycast(MapObject& obj) {
    obj.OnBubbleHitCallback.Add(this, &MainBuilderTool::BubbleHitHandler);
}

void MainBuilderTool::UnsubscribeToBubbleHitRaycast(MapObject& obj) {
    obj.OnBubbleHitCallback.Remove(this, &MainBuilderTool::BubbleHitHandler);
}

// Only a hero linked to a hero place needs this collider; for other objects the call does nothing.
// UnsubscribeToHitEvent removes it again.
void MainBuilderTool::SubscribeToHitEvent(MapObject& obj) {
    if (Hero* hero = HeroOn(obj)) hero->SetupCollider();
}

void MainBuilderTool::UnsubscribeToHitEvent(MapObject& obj) {
    if (Hero* hero = HeroOn(obj)) hero->DestroyCollider();
}

// ---- Selection

bool MainBuilderTool::IsTouchedTooOften(const MapObject* obj) {
    const float now = Time::Real();
    // Ten touches of the ship with no gap over one second make this true, and from then on touches
    // of other objects are refused too. A refused touch also renews the time, so only a pause of
    // more than a second ends the block.
    if (now - _lastObjTouch > 1) _shipClickedCounter = 0;
    _lastObjTouch = now;
    if (dynamic_cast<const ShipBuilderMapObject*>(obj)) ++_shipClickedCounter;
    return _shipClickedCounter >= 10;
}

void MainBuilderTool::ObjTouchedHandler(MapObject* obj) {
    // The frequency check stands first so that every touch is timed, even one with no object or
    // one that is refused further on.
    if (IsTouchedTooOften(obj) || !obj || !CameraCallbacksCheck() || CheckInventoryTool(obj)) return;
    if (obj == View()->Ship.get() && obj->ClassId() == WreckClass) return TouchWreck();
    if (ExplainUnbuilt(*obj)) return;
    // Touching a hero means his place: the camera turns there and the place is selected. If it is
    // selected already the handler stops, since selecting it again would close it. A hero without
    // a place leaves null, which clears the selection.
    if (const auto* hero = dynamic_cast<Hero*>(obj)) {
        obj = hero->Heroplace.Get();
        if (obj && obj->GameObject())
            Holder::TargetWatcher->SetTarget(&obj->GameObject()->GetTransform(), /*shouldStart=*/true,
                                             /*persistent=*/false, /*speed=*/2);
        if (CheckSelectedObjectChildTool(obj)) return;
    }
    AddSelectedTool(obj, /*isMoving=*/false);
}

// Selects an object, or deselects it if it was selected already; null just closes the current
// selection.
void MainBuilderTool::AddSelectedTool(MapObject* selectedObject, bool isMoving, Int2 hitPos) {
    if (!selectedObject) {
        if (Selection()) RemoveChildTool(false);
        return;
    }
    // The wreck is not selected like a building. ObjTouchedHandler deals with it before it would
    // call back here, so the two do not loop.
    if (selectedObject == View()->Ship.get() && selectedObject->ClassId() == WreckClass)
        return ObjTouchedHandler(selectedObject);
    // Has to be asked before RemoveChildTool, which takes away the selection it looks at.
    const bool wasSelected = CheckSelectedObjectChildTool(selectedObject);
    RemoveChildTool(false);
    if (wasSelected) return;
    // While the special event is unavailable its building cannot be selected, though the earlier
    // selection is closed by then.
    if (selectedObject->IsSpecialEventBuilding() &&
        SpecialEventsHelper::GetCurrentSpecialEventState() == ESpecialEventState::unavailable)
        return;
    Open(SelectObjectTool::Create(View(), *selectedObject, isMoving, hitPos, SelectMode::Normal));
}

// A long action bar may need the room of two buttons.
void MainBuilderTool::OnFormSelectedObjectRefreshedSignalHandler(const FormSelectedObjectRefreshedSignal& signal) {
    const Ref<SelectObjectTool> selection = Selection();
    const auto* bar = selection ? selection->GetForm<UIFormSelectedObject>() : nullptr;
    // Up to five buttons leave the others in place; from the sixth on, each of the two is checked
    // for overlap. Both come back when the selection tool is destroyed.
    if (!bar || !signal.ButtonsData || signal.ButtonsData->size() <= 5) return;
    const auto isInTheWay = [bar](const UIForm* form) { return form && bar->NeedsRoomOf(*form); };
    if (isInTheWay(GetForm<UIFormSquadButton>())) ShowHideSquadButton(false);
    if (isInTheWay(GetForm<UIFormBuilderBattleScanButton>())) ShowHideBuilderBattleScanButton(false);
}

void MainBuilderTool::OnSelectObjectTollDestoryEventHandler() {
    ShowHideSquadButton(true);
    ShowHideBuilderBattleScanButton(true);
}

// ---- What cannot be used yet

bool MainBuilderTool::ExplainUnbuilt(MapObject& obj) {
    // Covers two buildings, the technology module and the Aurora, and only while they are neither
    // upgraded nor able to be. True means the explanation was given and the touch must not go on
    // to select.
    constexpr int32_t technologyModuleClass = 50200;
    const auto isOutOfReach = [](auto* site) { return site && !site->IsUpgraded() && !site->CanBeUpgraded(); };
    const bool isModule =
        obj.ClassId() == technologyModuleClass && isOutOfReach(dynamic_cast<UnitsLabBuilderMapObject*>(&obj));
    if (!isModule && !(&obj == View()->Aurora.get() && isOutOfReach(View()->Aurora.get()))) return false;
    HighlighWithDialogForAction(*New<UpgradeAction>(obj.Code(), obj.State(), obj.ObjectId()),
                                (isModule ? Texts::TechLabHeader : Texts::AuroraHeader).Text(),
                                (isModule ? Texts::TechLabNotAvailableYet : Texts::AuroraNotAvailableYet).Text());
    return true;
}

// The order matters: old highlights are cleared, the dry run prepares the action for the dialog,
// and the dialog writes HighlightMessage. Only then can the first line be put in front, and the
// help box is set up last so that it finds the full text.
void MainBuilderTool::HighlighWithDialogForAction(ActionBase& action, std::string_view title,
                                                  std::string_view firstLine) {
    View()->ResetHighlightClassAndAction();
    RemoveChildTool(false);
    action.DryRun();
    HighlightWithDialog(action, title, /*showArrow=*/false, /*setupHelpDialog=*/false);
    View()->HighlightMessage = std::string(firstLine) + "\n" + View()->HighlightMessage;
    RemoveChildTool(false);
    SetupHelpMessageBox().Forget();
    CheckBeginnersHelpHighlight();
}

// The same repair command serves both ways: it is carried out if the ship can be activated, and
// otherwise only run dry to explain what is lacking.
void MainBuilderTool::TouchWreck() {
    if (View()->Ship->CanBeActivated()) return RepairWreck();
    HighlighWithDialogForAction(*RepairOf(*View()->Ship), Texts::CommandShip.Text(), Texts::ShipNotAvailableYet.Text());
}

// Messages are cleared only if the repair was accepted, but the queued actions are sent at once
// either way.
void MainBuilderTool::RepairWreck() {
    if (ExecuteAction(RepairOf(*View()->Ship), /*showMessage=*/true)) ClearAllMessages();
    View()->SendActions(/*notifyNow=*/true);
}

// Unlike a touch on the wreck, this gives no explanation and simply returns if the ship is not
// ready. The camera moves a frame later, so MoveCameraToShip has to check again that the view and
// the ship still exist.
void MainBuilderTool::ActivateShip() {
    const Ref<ShipBuilderMapObject> ship = View()->Ship;
    if (!ship || ship->ClassId() != WreckClass || !ship->CanBeActivated()) return;
    RepairWreck();
    zoTimer::WaitForNextFrame({this, &MainBuilderTool::MoveCameraToShip});
}

void MainBuilderTool::MoveCameraToShip() {
    if (View() && View()->Ship)
        Holder::TargetWatcher->SetTarget(View()->Ship->GetTutorialPosition(), /*shouldStart=*/true,
                                         /*persistent=*/false, /*speed=*/1.5f);
}

// ---- Other things that can be touched

void MainBuilderTool::OnInsectorTouchedEventHandler() {
    using enum BuilderBlackHoleStates;
    const BuilderBlackHoleStates state = _ruzozHelper->BuilderBlackHoleState();
    // The marker goes away on any touch, whatever the state turns out to be.
    CursorMarkerTool::Clear();
    if (state == ZergBaseAvailable) return _ruzozHelper->GoToRuzozBase();
    const auto objects = View()->RuzozCampaignObjectsController;
    // Only two states have a time to tell; in the others the touch stays without sound or message.
    if (!objects || (state != CampaignIsOver && state != ZergBaseDayOne)) return;
    objects->PlayBrokenInsectorSelectSound();
    TellZergCampaignTime(state == CampaignIsOver ? "zerg_ship_repaired_in" : "zerg_ship_refuelled_in");
}

// Shows the time left until the campaign's "at" moment, but never less than 60 seconds: with "at"
// at 1000 and the server at 970, the 30 left are shown as 60. A moment already past is shown the
// same way, so no negative time appears.
void MainBuilderTool::TellZergCampaignTime(std::string_view textKey) {
    const int32_t left = Holder::LibModel->Get("zerg", "campaign_state", "at") - _syncQueue->ServerTimeSec();
    ShowMessage(FormatOrAsIs(L10N::GetLocalizedL10NInfo(textKey),
                             FormUtility::FormatSecondsWithoutZeros(std::max(left, 60), /*returnThree=*/false,
                                                                    /*shortTimeNames=*/true)));
}

void MainBuilderTool::OnBlackHoleTouchedEventHandler() {
    // An available campaign takes the player straight to its map and day one shows the time left;
    // other states are passed over in silence.
    const BuilderBlackHoleStates state = _ruzozHelper->BuilderBlackHoleState();
    if (state == BuilderBlackHoleStates::CampaignAvailable) return _ruzozHelper->GoToAsteroidsMap();
    if (state == BuilderBlackHoleStates::DayOne) TellZergCampaignTime("black_hole_opens_in");
}

void MainBuilderTool::OnLowChargeIndicatorClickedEventHandler() {
    OpenPopupInternal(std::string(Texts::LowChargePopupTitle.Text()), std::string(Texts::LowChargePopupMessage.Text()),
                      ContentType::Text, ResourceType::none, std::string(Texts::Ok.Text()), /*localized=*/true,
                      /*error=*/false);
}

} // namespace orvanta
