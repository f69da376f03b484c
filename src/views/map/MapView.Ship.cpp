// The player's ship: its flight onto a map, and its repair.
#include "views/map/MapView.h"

#include "app/root/AppGlobalState.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "config/ClassIds.h"
#include "sync/commands/DefenceActions.h"
#include "tools/chain/ToolBase.h"
#include "ui/boxes/OpenObjectSetupData.h"
#include "views/map/MapLists.h"
#include "visuals/controllers/DragonChangeTextureController.h"

namespace orvanta {

using Ids = GlobalConstants::ObjectsClassIds;

// Flies the ship's view to its place on the map, and looks after its repair, texture and hint. The
// flight is a routine that runs over many frames. It therefore looks again in each of them whether
// the game is quitting or the view is gone. The other methods act at once on the map's Ship, and
// do nothing to it when there is none.
Routine MapView::ShipMovingRoutine(Ref<MapObject> ship, bool instantiate, bool slowing) {
    if (!ship) co_return;
    const Vector3 start = GetShipStartPosition();
    if (instantiate) {
        ship->SetPosition(Int2::CreateFromFloat(start.x, start.z, /*specialRound=*/false));
        const Task<> setup = ship->SetupView(/*buildingProcessPrefab=*/false, /*preview=*/false, CancellationToken);
        while (setup.IsPending()) co_yield Step();
        // The map may have been closed during the wait, so nothing below may touch the view after
        // a cancel.
        if (CancellationToken.IsCancelled()) co_return;
    }
    if (!ship->GameObject()) co_return;
    SetupVuzovaveController(*ship);
    SetShipInitialRotation(*ship);
    const Vector3 destination = GetShipDestinationPosition();
    const Quaternion turned = FromEuler(GetShipDestinationEulerToRotation());
    // Read after SetShipInitialRotation, since the turn of the accelerating flight starts from
    // this rotation.
    const Quaternion unturned = ship->GameObject()->GetTransform().Rotation();
    ship->GameObject()->GetTransform().SetPosition(start);

    for (float flown = 0; !_appGlobalState->Quitting && ship->GameObject(); co_yield Step()) {
        Transform& body = ship->GameObject()->GetTransform();
        const Vector3 way = destination - body.Position();
        if (Dot(way, way) < 9.9999994e-11f) co_return;
        // The flight takes three seconds.
        const float share = Time::SmoothDelta() / 3;
        if (slowing) {
            // Each frame covers a share of what is left, so the ship brakes as it nears; only the
            // distance check above ends this flight.
            body.SetPositionAndRotation(Lerp(body.Position(), destination, share),
                                        Slerp(body.Rotation(), turned, share));
        } else {
            // The square makes the ship gather speed: at half the time, 0.5 * 0.5 = 0.25 of the
            // way is done.
            body.SetPositionAndRotation(Lerp(start, destination, flown * flown),
                                        Slerp(unturned, turned, flown * flown));
            if (flown >= 1) co_return;
            flown += share;
        }
    }
}

void MapView::CheckShipUnlocked(const std::vector<OpenObjectSetupData>& newItems) {
    const auto isShip = [](const OpenObjectSetupData& item) {
        return IsOneOf(item.ClassOrCode, Ids::Ship, Ids::Ship + 1);
    };
    // Only a broken ship is repaired, and only when the new items hold one of the two ship ids.
    if (!Ship || Ship->ClassId() != Ids::BrokenShip || std::ranges::none_of(newItems, isShip)) return;
    New<RepairAction>(Ship->Code(), Ship->State(), Ship->ObjectId(), Ship->ItemInt("UpgradeTo"))->ExecuteImmediate();
    SendActions(/*notifyNow=*/true);
}

void MapView::UpdateShipTexture() {
    SceneObject* view = Ship ? Ship->GameObject() : nullptr;
    if (auto* looks = view ? view->GetComponentBelow<DragonChangeTextureController>(Search::ActiveOnly) : nullptr)
        looks->SetCheckMaterial();
}

void MapView::UpdateBrokenShipHint() {
    if (Ship) Ship->ResetCanBeActivated();
    if (ActiveTool()) ActiveTool()->UpdateShipReinforceIndicatorAndButton();
}

} // namespace orvanta
