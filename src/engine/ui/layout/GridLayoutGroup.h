/*
 * Declares the layout group for cells of equal size, whose children take their size from it and
 * not from what they ask for. Its setters ask for a rebuild only when the value differs.
 */
#pragma once

#include "engine/base/Maths.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace orvanta {

// Flexible lets the room decide; the fixed modes use the count for one direction and derive the
// other from the number of children.
enum class GridConstraint : int32_t { Flexible = 0, FixedColumnCount = 1, FixedRowCount = 2 };
BOOST_DESCRIBE_ENUM(GridConstraint, Flexible, FixedColumnCount, FixedRowCount)

class GridLayoutGroup : public LayoutGroup { // cells of one size
public:
    Vector2 CellSize() const { return _cellSize; }
    void SetCellSize(Vector2 value);
    Vector2 Spacing() const { return _spacing; }
    void SetSpacing(Vector2 value);
    Axis StartAxis() const { return _startAxis; } // horizontal: rows are filled first
    void SetStartAxis(Axis value) { Change(_startAxis, value); }
    GridConstraint Constraint() const { return _constraint; }
    void SetConstraint(GridConstraint value) { Change(_constraint, value); }
    int32_t ConstraintCount() const { return _constraintCount; }
    // Kept at one or more, because rows and columns are found by dividing by it.
    void SetConstraintCount(int32_t value) { Change(_constraintCount, std::max(1, value)); }
    // What remains for the last line stands in the middle of it.
    bool CentersLastLine() const { return _centersLastLine; }
    void SetCentersLastLine(bool value) { Change(_centersLastLine, value); }
    // Has to come first: only this step renews the list of children that the other three read.
    void MeasureHorizontal() override;
    void MeasureVertical() override;
    void PlaceHorizontal() override;
    void PlaceVertical() override;

private:
    // At least one, even when no cell fits.
    int32_t FittingCells(Axis axis) const;
    void FindCounts(int32_t& columns, int32_t& rows) const; // from the present size
    void Place(Axis axis);

    Vector2 _cellSize{100, 100}, _spacing;
    Axis _startAxis = Axis::Horizontal;
    GridConstraint _constraint = GridConstraint::Flexible;
    int32_t _constraintCount = 2;
    bool _centersLastLine = false;
};
BOOST_DESCRIBE_STRUCT(GridLayoutGroup, (LayoutGroup),
                      (CellSize, SetCellSize, Spacing, SetSpacing, StartAxis, SetStartAxis, Constraint, SetConstraint,
                       ConstraintCount, SetConstraintCount, CentersLastLine, SetCentersLastLine))

} // namespace orvanta
