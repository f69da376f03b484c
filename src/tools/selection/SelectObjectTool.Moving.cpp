/*
 * Moves the held object over the grid and puts it down again, either by a command or by refusal.
 * SetIsMoving is the switch between the two states: it lifts or lowers the object and, outside the
 * editor, swaps the button bar. While the object is lifted, drags and taps go through HoverOver,
 * and MoveObject later checks the destination it left. OnTouchDownHandler has to run before the
 * drag and raycast handlers, because it records whether the finger holds the object and at what
 * offset from its centre.
 */
#include "tools/selection/SelectObjectTool.h"

#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/scenery/Statue.h"
#include "battle/heroes/Hero.h"
#include "battle/objects/MapObject.h"
#include "config/texts/ObjectsManipulationStrings.h"
#include "core/values/Int2.h"
#include "render/managers/PlateRenderMgr.h"
#include "sync/commands/BuildingActions.h"
#include "sync/queue/ActionBase.h"
#include "tools/chain/Placing.h"
#include "tools/chain/ToolForms.h"
#include "tools/layouts/BaseEditorTool.h"
#include "tools/selection/SelectObjectTool.Commands.h"
#include "ui/selection/UIFormSelectedObject.h"
#include "views/map/MapView.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

using Texts = GlobalConstants::ObjectsManipulationStrings;

// ---- Lifting and lowering. While it hovers, only the object's destination changes; its cell follows the command.

bool SelectObjectTool::CanMove() const {
    // A model that is still being instantiated counts as present, so the object can be moved
    // before it has finished loading.
    const bool hasModel = _object->GameObject() || _object->Instantiating();
    return Offers("move") && hasModel && !_object->BuildsiteIsDeployngNow();
}

// No touch has come yet, so the hold and its offset are cleared. The raycast flag is set to false,
// which lets the very next raycast choose a cell; ResetMoving leaves it true, and then the first
// raycast of the next move is skipped.
void SelectObjectTool::StartMoving() {
    RemoveChildTool(false);
    SetIsMoving(true);
    _distanceToCenterOfObject = {};
    _firstHitInsideObject = _firstRaycastInMovingState = false;
}

// The model goes back to the unchanged position before the object is lowered, so it comes down on
// its old cell.
void SelectObjectTool::ResetMoving() {
    _object->SyncModelPositionWithPosition();
    SetIsMoving(false);
    _firstRaycastInMovingState = true;
}

// The early return makes lifting and lowering run once per change. Without it a repeated call
// would play the sounds and add or remove the buffs again.
void SelectObjectTool::SetIsMoving(bool value) {
    if (_isMoving == value) return;
    // Both flags are set before anything else, because UpdateButtons and UpdateHeroState below
    // read `_isMoving` to choose what to show.
    CameraCallbacksHere = _isMoving = value;
    _object->SetIsMoving(value);
    SetSelectionActive();
    if (!IsEditing()) {
        Placing::ShowGrid(value);
        CheckWallActionsAvailability();
        UpdateButtons();
        UpdateButtonsInfos();
        // Refresh takes the data that UpdateButtons has just prepared, so this step must stay
        // behind it.
        SetupUIForm<UIFormSelectedObject>([this](auto& form) { form.Refresh(_selectedObjectButtonsData); });
    }
    if (value)
        LiftObject();
    else
        LowerObject();
    if (!IsEditing()) UpdateHeroState();
}

// Takes the object off the map visually: marks under its destination, a layer of its own and no
// plates. What is withdrawn here, LowerObject has to give back.
void SelectObjectTool::LiftObject() {
    if (auto* form = GetForm<UIFormSelectedObject>()) CheckHighlight(*form, /*checkActions=*/true);
    const Int2 cell = Placing::CellOf(_object->DestinationXZ());
    PlaceMarks(MapObject::GetFixedPosition(cell, _object->Width(), _object->Height()), cell);
    _object->LiftUpWithSound();
    _object->SetLayer(GameCamera::NoZOrderLayerIndex());
    // A drone bay in the air must not go on strengthening the neighbours of its old place;
    // LowerObject adds the buffs again around the place where it lands.
    if (_object->IsDroneBay()) _object->RemoveBuffsDivenToOtherObjects(/*time=*/0);
    if (_object->IsVoded() && !IsEditing()) IncreaseDamagePlateRenderMgr::instance().Hide(/*in_smooth=*/false);
    SelectRepairPlateRenderMgr::instance().UnegisterMapObject(*_object);
    IncreaseDamagePlateRenderMgr::instance().UnegisterMapObject(*_object);
}

// Restores the plates and buffs that LiftObject took away. The two registrations come after the
// auras are refreshed and depend on the buffs the object has by then, so an object that landed
// outside an aura is not registered again.
void SelectObjectTool::LowerObject() {
    SelectRepairPlateRenderMgr& repaired = SelectRepairPlateRenderMgr::instance();
    IncreaseDamagePlateRenderMgr& strengthened = IncreaseDamagePlateRenderMgr::instance();
    if (_object->IsDroneBay()) {
        repaired.UpdateWaveCenterPos(*_object, /*in_resetPhase=*/true);
        _object->AddBuffsToOtherObjects(View()->MapObjectsByPosition, MapView::GetLowBorder(), MapView::GetHighBorder(),
                                        MapView::MapOffset, /*time=*/0);
    } else {
        repaired.Hide();
    }
    if (_object->IsVoded()) {
        View()->RefreshVodedAura(nullptr);
        strengthened.Show();
        strengthened.UpdateWaveCenterPos(*_object, /*in_resetPhase=*/true);
    } else {
        strengthened.Hide();
    }
    if (_object->UnderDroneBayBuff()) repaired.RegisterMapObject(*_object);
    if (_object->IsAuraDmgApplied()) strengthened.RegisterMapObject(*_object);
    _object->LiftDownWithSound();
    _object->SetDefaultLayer();
}

// A hero steps off his place while it is moved.
void SelectObjectTool::UpdateHeroState() {
    auto* place = ObjectAs<HeroplaceBuilderMapObject>();
    if (!place || IsViewGoing()) return;
    // Once the place is down again, the hero's state is set anew instead of sending him away.
    if (!_isMoving) return place->SetHeroState();
    const Int2 cell = place->Position();
    // Only a hero standing on the place is sent off; one who is elsewhere is left alone. The
    // target row is counted with integer division: a height of 3 gives y + 1 - 1 - 1 = y - 1, a
    // height of 4 gives y + 1 - 0 - 2 = y - 1, and a height of 5 gives y - 2.
    if (place->LinkedHero && place->LinkedHero->Position() == cell)
        place->LinkedHero->SetRoamingToPosition({cell.x, cell.y + 1 - place->Height() % 2 - place->Height() / 2});
}

void SelectObjectTool::HoverOver(Int2 cell) {
    // The comparison needs the old destination, so it stands before SetDestinationXZ. With |= the
    // flag stays set once the object has changed cells, even if it later returns.
    _followedFinger |= cell != Placing::CellOf(_object->DestinationXZ()); // A button may lie over it.
    const Vector3 position = MapObject::GetFixedPosition(cell, _object->Width(), _object->Height());
    _object->SetDestinationXZ(position);
    PlaceMarks(position, cell);
}

void SelectObjectTool::Deny(std::string_view message) {
    ShowMessage(message);
    Placing::PlaySound("placed_denied");
}

// ---- Touches

void SelectObjectTool::OnStationaryHandler(const Vector3& hit) {
    if (IsDestroying()) return; // The base was asked first, and has selected what is held now.
    // A resting finger lifts the object only if the held object itself is what lies under it.
    if (CameraCallbacksCheck() && CanMove() && Placing::ObjectUnder(hit, *this) == _object.get()) SetIsMoving(true);
}

void SelectObjectTool::OnTouchDownHandler(const Vector3& hit) {
    if (!CameraCallbacksCheck()) return;
    _dragHappened = false;
    // Whether the finger holds the object is settled once per touch, here. The offset keeps the
    // object from jumping its centre under the finger during a drag; a touch outside the object
    // leaves it at zero.
    _firstHitInsideObject = Placing::FindHold(*_object, hit).has_value();
    _distanceToCenterOfObject =
        _firstHitInsideObject ? _object->DestinationXZ() - Placing::CellOf(hit).ToVector3_XZ() : Vector3{};
}

void SelectObjectTool::OnDragHandler(const Vector3& hit) {
    if (!CameraCallbacksCheck()) return;
    const bool isHeld = _isMoving && _firstHitInsideObject;
    // The camera and the object must not follow the same finger, so the camera may be dragged only
    // when the object is not held.
    Placing::AllowCameraDrag(!isHeld);
    if (!isHeld) return;
    _dragHappened = true;
    const Int2 target = Placing::DragTarget(hit, _distanceToCenterOfObject, _object->Width(), _object->Height());
    // A target outside the bounds is ignored without a message, and the object waits on its last
    // good cell until the finger comes back. A tap outside the bounds is denied aloud instead.
    if (CheckBounds(target, *_object)) HoverOver(target);
}

void SelectObjectTool::OnRaycastHit(const Vector3& hit) {
    // The exchange is evaluated last, so the flag is used up only by a raycast that arrives while
    // the object is moving. If it was true, this raycast is dropped and the next one counts.
    if (!CameraCallbacksCheck() || !_isMoving || std::exchange(_firstRaycastInMovingState, false)) return;
    // A tap on the object's own model, without a drag, leaves it where it is.
    if (!_dragHappened && Placing::IsOnModel(*_object, hit)) return;
    // After a drag the finger still has its offset from the centre, so that is passed along; a
    // plain tap passes null.
    const std::optional<Int2> target =
        CellAfterTap(*_object, Placing::CellOf(hit), _dragHappened ? &_distanceToCenterOfObject : nullptr);
    if (target)
        HoverOver(*target);
    else
        Deny(Texts::OutOfBounds.Text());
}

// ---- The buttons

void SelectObjectTool::MoveObject() {
    // The checks use the hovered destination, since the object's own position does not change
    // until the command runs. A denied cell leaves the object lifted, and the player can try
    // another.
    const Int2 cell = Placing::CellOf(_object->DestinationXZ());
    if (!CheckBounds(cell, *_object)) return Deny(Texts::OutOfBounds.Text());
    if (ObjectCanNotBePlacedOnPosition(*_object, cell)) return Deny(Texts::CanNotMoveHere.Text());
    if (IsEditing()) {
        // The editor is fetched before Destroy and held by a reference, because it is needed
        // afterwards to position the object and renew the hint.
        const Ref<BaseEditorTool> editor = Editor();
        Destroy(false);
        if (!editor) return;
        SetIsMoving(false);
        IncreaseDamagePlateRenderMgr::instance().Hide();
        editor->PositionObject(*_object, cell, /*pickNext=*/true, /*moveModelXZImmediate=*/false);
        return editor->RefreshSelectObjectHint(true);
    }
    // Accepting the cell it already stands on sends no command and simply lowers the object.
    if (cell == _object->Position()) return ResetMoving();
    // If the command is refused, the object stays lifted with its accept and refuse buttons.
    if (!ExecuteAction(New<MoveAction>(_object->Code(), _object->ObjectId(), cell.x, cell.y), /*showMessage=*/true))
        return;
    // A false result means the tool is no longer open, so its state is not touched after that.
    if (!SendNow()) return;
    SetIsMoving(false);
    _firstRaycastInMovingState = true;
}

void SelectObjectTool::RefuseMoving() {
    _object->SyncModelPositionWithPosition();
    SetIsMoving(false);
    // The marks followed the finger while it hovered, so they are brought back to the real
    // position.
    PlaceMarks(_object->GetFixedPosition(), _object->Position());
    if (!IsEditing()) return;
    const Ref<BaseEditorTool> editor = Editor();
    Destroy(false);
    if (!editor) return;
    editor->ResetObjectsStates();
    editor->RefreshDeletedAndScroll(_object.get());
    editor->RefreshSelectObjectHint(true);
}

// In the editor a command changes the layout instead of going through ExecuteAction. False means
// that the editor is gone; the tool has then been closed and the caller must stop.
bool SelectObjectTool::ApplyToLayout(const Ref<ActionBase>& action) {
    const Ref<BaseEditorTool> editor = Editor();
    if (editor)
        editor->ApplyAllowedAction(action, IntKey(_object->ObjectId()));
    else
        Destroy(false);
    return editor != nullptr;
}

void SelectObjectTool::ProcessRotate() {
    const Ref<RotateObjAction> rotate = CommandFor<RotateObjAction>();
    if (IsEditing()) {
        if (ApplyToLayout(rotate)) UpdateRotationAfterRotateAction();
        return;
    }
    // The checks may prompt the player first, so the new rotation is shown from the Done callback
    // and not straight after the call.
    ExecuteActionWithChecksAndPrompts(rotate, {.Done = Owned(this, [this](const Value&) {
                                                   if (SendNow()) UpdateRotationAfterRotateAction();
                                               })});
}

void SelectObjectTool::UpdateRotationAfterRotateAction() {
    // Hiding the radius and showing it again draws it anew for the turned object.
    HideRadiusView();
    ShowRadiusView();
    _object->CheckSpecialSelectedEffect();
    if (_object->RealStateIsNormal() || ObjectAs<Statue>() || _object->IsHeroplace()) _object->UpdateRotation();
}

} // namespace orvanta
