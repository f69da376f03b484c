#pragma once

#include "battle/paths/MapTables.h"
#include "tools/selection/SelectObjectTool.h"

namespace orvanta {

class WallMapObject;

// Lets the player pick up a straight row of walls, drag it, turn it and put it down. The wall in the middle of the
// row is its pivot. In the layout editor the row is handed back to the editor, and no command is sent.
class SelectRowOfWallsTool : public ToolBase {
public:
    using Row = std::vector<Ref<WallMapObject>>;

    SelectRowOfWallsTool(MapView* view, Row row, SelectMode mode); // two walls or more
    ~SelectRowOfWallsTool() override;
    Task<> SetupTool(CancellationToken cancellationToken) override;
    void Destroy(bool stopAllJobs) override;
    void BackHandler() override { Destroy(false); }
    bool HasMoved() const; // The walls hover elsewhere than they stand.

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void SetupFormSelectedObject(UIFormSelectedObject& form);
    bool IsOrientationSN() const;
    Int2 Extent() const; // in cells
    Vector3 GetCenterPositionOfRow() const;
    WallMapObject& Pivot() const;
    bool CheckBoundsForRow(Int2 shift) const;
    bool CheckMovePositionForRow() const;
    MapObjectList ObjectsUnder(WallMapObject& wall) const;
    bool DragRowOfWalls(Int2 pivotTarget); // false: a wall would leave the map, so nothing moves
    void UpdateObjectPlaneSelection();
    void OnTouchDownHandler(const Vector3& hit);
    void OnDragHandler(const Vector3& hit);
    void OnRaycastHit(const Vector3& hit);
    void ActionClickedHandler(const UIEventArgs& args);
    void Accept();
    void SendMoves();
    std::optional<Row> RegroupRow() const;
    void RotateRow();
    void HandToEditor(std::string_view action);
    void ReleaseRow(bool backToTheirCells);

    Row _selectedRow; // empty once the walls are released
    SelectMode _mode;
    Ref<SelectionData> _objectSelectionPlane;
    Vector3 _distanceToCenterOfObject; // from the touched cell to the pivot
    bool _dragHappened = false, _firstHitInsideObject = false;
};

} // namespace orvanta
