/*
 * Works with two places for each wall: the hover place, DestinationXZ, which touches and turns
 * change, and the stored cell, Position, which is compared with it. Dragging, tapping and turning
 * shift the hover places, after which UpdateObjectPlaneSelection colours the plate and sets the
 * accept button. Accept tests the place once more, then either finds a workable order and sends
 * the moves or passes the row to the layout editor. ReleaseRow empties _selectedRow, so the
 * Destroy that follows a finished move finds no walls to put back.
 */
#include "tools/selection/SelectRowOfWallsTool.h"

#include "app/root/AppGlobalState.h"
#include "battle/defences/WallMapObject.h"
#include "battle/objects/MapObject.h"
#include "config/Names.h"
#include "config/texts/ObjectsManipulationStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/Int2.h"
#include "engine/base/Ref.h"
#include "localisation/L10N.h"
#include "render/managers/BackPlateDescHolder.h"
#include "render/managers/BackPlateRenderMgr.h"
#include "sync/commands/BuildingActions.h"
#include "tools/chain/Placing.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/layouts/BaseEditorTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/selection/UIFormSelectedObject.h"
#include "views/map/MapView.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/selection/MapObjectSelectionHelper.h"

namespace orvanta {

using Tool = SelectRowOfWallsTool;
using Texts = GlobalConstants::ObjectsManipulationStrings;

static Int2 CellOf(const MapObject& wall) {
    return Placing::CellOf(wall.DestinationXZ());
}

SelectRowOfWallsTool::SelectRowOfWallsTool(MapView* view, Row row, SelectMode mode)
    : ToolBase(view)
    , _selectedRow(std::move(row))
    , _mode(mode) {
    CameraCallbacksHere = _supportOwnBackHandler = true;
}

SelectRowOfWallsTool::~SelectRowOfWallsTool() = default;

void SelectRowOfWallsTool::AddAllForms() {
    RegisterProxy<UIFormSelectedObject>([this](UIFormSelectedObject& form) {
        SetupFormSelectedObject(form);
    })->Show("MainCanvas");
}

void SelectRowOfWallsTool::SetupFormSelectedObject(UIFormSelectedObject& form) {
    Subscribe(form.ButtonClickEvent, &Tool::ActionClickedHandler);
    std::vector<std::string> actions{"accept", "refuse", "rotate_row"};
    // Outside the layout editor ActionClickedHandler would ignore this action, so the button is
    // offered only where HandToEditor can carry it out.
    if (_mode == SelectMode::EditBase) actions.emplace_back(ActionNames::Delete);
    _selectedObjectButtonsData = SelectObjectTool::PrepareButtonsData("walls", actions, nullptr);
    form.Refresh(_selectedObjectButtonsData);
    form.SetSelectedObjectInfo(L10N::GetLocalizedL10NInfo("fso_walls"));
}

void SelectRowOfWallsTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    CameraRaycastControl& touches = *Holder::GameCamera->RaycastControl();
    wire(touches.OnRaycastHitCallback, &Tool::OnRaycastHit);
    wire(touches.OnDragCallback, &Tool::OnDragHandler);
    wire(touches.OnTouchDownCallback, &Tool::OnTouchDownHandler);
}

Task<> SelectRowOfWallsTool::SetupTool(CancellationToken cancellationToken) {
    co_await ToolBase::SetupTool(cancellationToken);
    Placing::ShowGrid(true);
    for (const Ref<WallMapObject>& wall : _selectedRow) {
        wall->ShowBubbleSelected = false;
        wall->SetSelected(true);
        wall->SetLayer(GameCamera::NoZOrderLayerIndex());
        wall->LiftUp();
    }
    Placing::PlaySound("take");
    _objectSelectionPlane =
        MapObjectSelectionHelper::Instance().CreateSelection(GetCenterPositionOfRow() + Placing::PlateLift, nullptr,
                                                             Extent().x, Extent().y, /*objectCode=*/-1, /*classID=*/-1);
    MapObjectSelectionHelper::SetupColorForSelectionGridPrefab(_objectSelectionPlane, /*red=*/false);
}

// The argument is ignored and the base always gets false. When the tool is already closing or the
// game quits, the walls and the grid are left alone. In the layout editor the grid stays on, since
// the editor goes on after this tool.
void SelectRowOfWallsTool::Destroy(bool) {
    if (IsDestroying() || Holder::AppGlobalState->Quitting) return ToolBase::Destroy(false);
    if (_mode != SelectMode::EditBase) Placing::ShowGrid(false);
    ReleaseRow(/*backToTheirCells=*/true);
    // A drag that began on the row has locked the camera, and no touch handler unlocks it when the
    // finger lifts.
    Placing::AllowCameraDrag(true);
    ToolBase::Destroy(false);
}

// Both members are emptied before their contents are released, so a second call has no walls to
// treat. Pass false when the walls have got, or are about to get, a new place; true sends their
// models back to the stored cells.
void SelectRowOfWallsTool::ReleaseRow(bool backToTheirCells) {
    MapObjectSelectionHelper::Instance().FreeSelection(std::exchange(_objectSelectionPlane, nullptr));
    for (const Ref<WallMapObject>& wall : std::exchange(_selectedRow, {})) {
        if (backToTheirCells) wall->SyncModelPositionWithPosition();
        wall->ShowBubbleSelected = true;
        wall->SetSelected(false);
        wall->SetDefaultLayer();
    }
}

// ---- Where the row is

bool SelectRowOfWallsTool::IsOrientationSN() const {
    // The first two walls decide for the whole row: a different y means it runs along z. This is
    // why a row needs at least two walls.
    return CellOf(*_selectedRow[0]).y != CellOf(*_selectedRow[1]).y;
}

Int2 SelectRowOfWallsTool::Extent() const {
    // Only the side along the row is multiplied: five walls of 1 by 1 give (1, 5) along z and (5,
    // 1) along x.
    const int32_t count = int32_t(_selectedRow.size()), width = _selectedRow[0]->Width(),
                  height = _selectedRow[0]->Height();
    return IsOrientationSN() ? Int2(width, count * height) : Int2(count * width, height);
}

Vector3 SelectRowOfWallsTool::GetCenterPositionOfRow() const {
    const auto middle = [this](float Vector3::*axis) {
        const auto along = [axis](const Ref<WallMapObject>& wall) { return wall->DestinationXZ().*axis; };
        // Taking the smallest and largest coordinate makes the result independent of the order of
        // the walls. Walls at x 3 to 7 give 5, while an even row such as 3 to 6 gives 4.5, between
        // two walls.
        const auto [first, last] = std::ranges::minmax(_selectedRow, {}, along);
        return (along(first) + along(last)) / 2;
    };
    return {middle(&Vector3::x), 0, middle(&Vector3::z)};
}

// Worked out from the hover places at each call, so it must not be asked for again while the walls
// are being moved one by one. The row must not be empty, because the found element is
// dereferenced.
WallMapObject& SelectRowOfWallsTool::Pivot() const {
    const Int2 center = Placing::CellOf(GetCenterPositionOfRow());
    return **std::ranges::min_element(_selectedRow, {},
                                      [&](auto& wall) { return CellOf(*wall).GetDistanceSquared(center); });
}

bool SelectRowOfWallsTool::CheckBoundsForRow(Int2 shift) const {
    return std::ranges::all_of(_selectedRow, [&](auto& wall) { return CheckBounds(CellOf(*wall) + shift, *wall); });
}

MapObjectList SelectRowOfWallsTool::ObjectsUnder(WallMapObject& wall) const {
    Int2 left, right;
    // The rectangle lies at the hover cell, but the search may still return walls of the row
    // itself. Both callers therefore sort out which of the found objects count as obstacles.
    wall.GetRect(CellOf(wall), left, right, /*strict=*/true);
    return View()->FindObjectsForRect(left, right);
}

// The row's own walls count as free ground.
bool SelectRowOfWallsTool::CheckMovePositionForRow() const {
    for (const Ref<WallMapObject>& wall : _selectedRow)
        for (const Ref<MapObject>& other : ObjectsUnder(*wall))
            if (std::ranges::none_of(_selectedRow, [&](auto& own) { return own.get() == other.get(); })) return false;
    return CheckBoundsForRow({0, 0});
}

// One displaced wall is enough: after a turn on the spot the pivot is still over its own cell
// while its neighbours are not.
bool SelectRowOfWallsTool::HasMoved() const {
    return std::ranges::any_of(_selectedRow, [](auto& wall) { return CellOf(*wall) != wall->Position(); });
}

void SelectRowOfWallsTool::UpdateObjectPlaneSelection() {
    const bool fits = CheckMovePositionForRow();
    MapObjectSelectionHelper::SetupColorForSelectionGridPrefab(_objectSelectionPlane, /*red=*/!fits);
    if (_objectSelectionPlane) _objectSelectionPlane->MoveImmediate(GetCenterPositionOfRow() + Placing::PlateLift);
    UpdateAcceptButton(fits);
}

bool SelectRowOfWallsTool::DragRowOfWalls(Int2 pivotTarget) {
    const Int2 shift = pivotTarget - CellOf(Pivot());
    // The whole row is tested before the first wall moves, so a refusal never leaves it torn
    // apart. With the pivot at (10, 4) and a target of (12, 4), the shift is (2, 0) and each wall
    // moves two cells along x.
    if (!CheckBoundsForRow(shift)) return false;
    for (const Ref<WallMapObject>& wall : _selectedRow)
        wall->SetDestinationXZ(wall->DestinationXZ() + Vector3{float(shift.x), 0, float(shift.y)});
    UpdateObjectPlaneSelection();
    return true;
}

// ---- Touches

void SelectRowOfWallsTool::OnTouchDownHandler(const Vector3& hit) {
    if (!CameraCallbacksCheck()) return;
    const Int2 touched = Placing::CellOf(hit);
    _dragHappened = false;
    _firstHitInsideObject = std::ranges::any_of(_selectedRow, [&](auto& wall) {
        return MapObject::CoordIsInsideObject(CellOf(*wall), touched, wall->Width(), wall->Height(), /*strict=*/false);
    });
    // Keeps the grip, so that the row does not jump its pivot under the finger. A pivot at x 10
    // touched at cell 12 gives -2.
    _distanceToCenterOfObject = _firstHitInsideObject ? Pivot().DestinationXZ() - touched.ToVector3_XZ() : Vector3{};
}

void SelectRowOfWallsTool::OnDragHandler(const Vector3& hit) {
    if (!CameraCallbacksCheck()) return;
    // A drag that began beside the row belongs to the camera; one that began on it moves the walls
    // and holds the camera still.
    Placing::AllowCameraDrag(!_firstHitInsideObject);
    if (!_firstHitInsideObject) return;
    _dragHappened = true;
    // The result is dropped on purpose: at the edge of the map the row just stays at its last
    // valid place, without a message for each drag event.
    DragRowOfWalls(Placing::DragTarget(hit, _distanceToCenterOfObject, Extent().x, Extent().y));
}

void SelectRowOfWallsTool::OnRaycastHit(const Vector3& hit) {
    if (!CameraCallbacksCheck()) return;
    const Int2 tapped = Placing::CellOf(hit);
    // After a drag the grip is added again: with a grip of -2, a hit at x 15 puts the pivot at 13.
    // A plain tap brings the pivot to the tapped cell itself.
    const Int2 target = _dragHappened ? Placing::CellOf(tapped.ToVector3_XZ() + _distanceToCenterOfObject) : tapped;
    if (!CheckBounds(tapped, Pivot()) || !DragRowOfWalls(target)) ShowMessage(Texts::OutOfBounds.Text());
}

// ---- The buttons

void SelectRowOfWallsTool::ActionClickedHandler(const UIEventArgs& args) {
    std::string action;
    // A click can find the row already released, and the steps below need walls to work on.
    if (!UIEventArgsWithObj::GetParamString(args, action) || _selectedRow.empty()) return;
    if (action == ActionNames::Accept) return Accept();
    if (action == ActionNames::RotateRow) return RotateRow();
    // Accept and rotate are dealt with above for both modes. In the layout editor the rest, refuse
    // included, goes to the editor.
    if (_mode == SelectMode::EditBase) return HandToEditor(action);
    if (action != ActionNames::Refuse) return;
    Placing::PlaySound("placed");
    Destroy(false);
}

void SelectRowOfWallsTool::RotateRow() {
    // Taken as a value before the loop, because moving the walls can change which of them Pivot
    // would return.
    const Vector3 pivot = Pivot().DestinationXZ();
    for (const Ref<WallMapObject>& wall : _selectedRow) {
        const Vector3 offset = wall->DestinationXZ() - pivot;
        // Swapping the x and z offsets turns the row about its pivot: offsets (-1, 0) and (1, 0)
        // become (0, -1) and (0, 1). A second turn about the same pivot restores the row. Bounds
        // are not tested here; the plate turns red and Accept refuses if the new place does not
        // fit.
        wall->SetDestinationXZ(pivot + Vector3{offset.z, offset.y, offset.x});
        wall->SwapWallRowElementsDirection();
    }
    if (_objectSelectionPlane)
        _objectSelectionPlane->UpdateSelection(float(Extent().x), float(Extent().y), /*objectCode=*/-1, /*classID=*/-1,
                                               /*useScaleMultiplyer=*/false);
    UpdateObjectPlaneSelection();
}

void SelectRowOfWallsTool::Accept() {
    // CheckMovePositionForRow covers the bounds too, but testing them first lets the player see
    // the more exact message.
    if (!CheckBoundsForRow({0, 0})) return ShowMessage(Texts::OutOfBounds.Text());
    if (!CheckMovePositionForRow()) return ShowMessage(Texts::CanNotMoveHere.Text());
    if (_mode == SelectMode::EditBase) return HandToEditor("accept");
    if (std::ranges::any_of(_selectedRow, [](auto& wall) { return CellOf(*wall) != wall->Position(); })) {
        // The order is found before anything is sent, so a failure leaves the row hovering and no
        // wall moved.
        std::optional<Row> order = RegroupRow();
        if (!order) return ShowMessage(Texts::CanNotMoveHere.Text());
        _selectedRow = std::move(*order);
        SendMoves();
    }
    Placing::PlaySound("placed");
    Destroy(false);
}

// Each wall must move to a cell that is free by then. There is no such order when a pass takes no wall.
std::optional<SelectRowOfWallsTool::Row> SelectRowOfWallsTool::RegroupRow() const {
    // Starts from the far end, which suits a shift towards it: walls at x 1, 2, 3 going to 2, 3, 4
    // are taken as 3, 2, 1 in one pass. Going to 0, 1, 2 takes three passes, each freeing the cell
    // for the next wall.
    Row waiting(_selectedRow.rbegin(), _selectedRow.rend()), order;
    const auto tryTake = [&](const Ref<WallMapObject>& wall) {
        const bool isVacated =
            std::ranges::any_of(order, [&](auto& gone) { return gone->Position() == CellOf(*wall); });
        // A cell left by a wall already in the order counts as free, though the map still shows
        // that wall there. The wall itself is no obstacle, so one that keeps its cell can be taken
        // at once.
        if (!isVacated && std::ranges::any_of(ObjectsUnder(*wall), [&](auto& one) { return one.get() != wall.get(); }))
            return false;
        order.push_back(wall);
        return true;
    };
    while (!waiting.empty()) {
        Row left;
        for (const Ref<WallMapObject>& wall : waiting)
            if (!tryTake(wall)) left.push_back(wall);
        if (left.size() == waiting.size()) return std::nullopt;
        waiting = std::move(left);
    }
    return order;
}

void SelectRowOfWallsTool::SendMoves() {
    for (const Ref<WallMapObject>& wall : _selectedRow) {
        const Int2 cell = CellOf(*wall);
        // Only walls that change their cell need a command. The others were lifted too, and must
        // be set down here because ReleaseRow is told below not to do it.
        if (cell != wall->Position())
            New<MoveAction>(wall->Code(), wall->ObjectId(), cell.x, cell.y)->RealRun();
        else
            wall->SyncModelPositionWithPosition();
        Holder::BackplateRender->RegisterBackplateWithPos(*wall, cell, BACKPLATE_TYPE_ENUM::BASE,
                                                          BACKPLATE_STATE_ENUM::DEFAULT);
        wall->ResetUnderDroneBayBuffFlag();
    }
    ReleaseRow(/*backToTheirCells=*/false);
    View()->SendActions(/*notifyNow=*/true);
}

void SelectRowOfWallsTool::HandToEditor(std::string_view action) {
    const auto editor = As<BaseEditorTool>(View()->ActiveTool());
    // Without an active editor only delete closes the tool; after any other action the row stays
    // selected.
    if (!editor) {
        if (action == ActionNames::Delete) Destroy(false);
        return;
    }
    // The copy keeps the walls at hand, since ReleaseRow empties the member.
    const Row row = _selectedRow;
    ReleaseRow(/*backToTheirCells=*/action != ActionNames::Accept);
    Destroy(false);
    if (action == ActionNames::Accept) {
        for (const Ref<WallMapObject>& wall : row) // One may come to stand where the next has stood.
            editor->View()->EmptyMapCell(*wall, /*destroyed=*/false);
        for (const Ref<WallMapObject>& wall : row)
            editor->PositionObject(*wall, CellOf(*wall), /*pickNext=*/false, /*moveModelXZImmediate=*/false);
        // The next object is picked once, after the whole row stands, which is why each
        // PositionObject call is told not to pick.
        editor->PickNextObj(/*startIndex=*/-1);
        return editor->RefreshSelectObjectHint(true);
    }
    editor->ResetObjectsStates();
    for (const Ref<WallMapObject>& wall : row) {
        if (action == ActionNames::Delete)
            editor->MarkDeleted(*wall, /*alone=*/false);
        else
            wall->SetDeleted(wall->Deleted());
    }
    editor->RefreshDeletedAndScroll(nullptr);
    editor->RefreshSelectObjectHint(true);
    if (action != ActionNames::Delete) return;
    editor->PlayRemoveSound();
    editor->View()->FillUnavailableMesh();
    editor->View()->RefreshDroneBaysBuffs();
}

} // namespace orvanta
