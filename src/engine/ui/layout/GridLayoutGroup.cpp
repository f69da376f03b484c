/*
 * Lays children out in cells of one size, line after line. The horizontal measuring collects the
 * children and asks for a width, and the vertical one asks for a height; it needs the width
 * already placed, because without a constraint the number of columns comes from it. Both placing
 * steps work out columns and rows afresh and set one axis each, so nothing but the children and
 * the asked sizes is carried between steps.
 */
#include "engine/ui/layout/GridLayoutGroup.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<GridLayoutGroup> registered;

namespace {

bool Same(Vector2 a, Vector2 b) {
    return a.x == b.x && a.y == b.y;
}
float Along(Vector2 v, Axis axis) {
    return axis == Axis::Horizontal ? v.x : v.y;
}
int32_t Quotient(int32_t count, int32_t by) { // rounded up
    // Five by two gives (5 + 1) / 2 = 3.
    return (count + by - 1) / std::max(1, by);
}

} // namespace

void GridLayoutGroup::SetCellSize(Vector2 value) {
    if (Same(_cellSize, value)) return;
    _cellSize = value;
    MarkForRebuild();
}

void GridLayoutGroup::SetSpacing(Vector2 value) {
    if (Same(_spacing, value)) return;
    _spacing = value;
    MarkForRebuild();
}

void GridLayoutGroup::MeasureHorizontal() {
    LayoutGroup::MeasureHorizontal();
    const auto count = int32_t(Children().size());
    // Without a constraint the wish is a square: five children ask for ceil(2.24) = 3 columns, and
    // at least for one.
    int32_t least = 1, wanted = Maths::ToInt(std::ceil(std::sqrt(double(count))));
    if (_constraint == GridConstraint::FixedColumnCount) least = wanted = _constraintCount;
    if (_constraint == GridConstraint::FixedRowCount) least = wanted = Quotient(count, _constraintCount);
    // Three columns have two gaps, so one spacing is taken off again.
    const auto width = [&](int32_t columns) {
        return PaddingAlong(Axis::Horizontal) + (_cellSize.x + _spacing.x) * float(columns) -
               (columns > 0 ? _spacing.x : 0);
    };
    SetLayoutInput(Axis::Horizontal, width(least), width(wanted), -1);
}

void GridLayoutGroup::MeasureVertical() {
    const auto count = int32_t(Children().size());
    int32_t rows = Quotient(count, FittingCells(Axis::Horizontal));
    if (_constraint == GridConstraint::FixedColumnCount) rows = Quotient(count, _constraintCount);
    if (_constraint == GridConstraint::FixedRowCount) rows = _constraintCount;
    const float height =
        PaddingAlong(Axis::Vertical) + (_cellSize.y + _spacing.y) * float(rows) - (rows > 0 ? _spacing.y : 0);
    SetLayoutInput(Axis::Vertical, height, height, -1);
}

void GridLayoutGroup::PlaceHorizontal() {
    Place(Axis::Horizontal);
}

void GridLayoutGroup::PlaceVertical() {
    Place(Axis::Vertical);
}

int32_t GridLayoutGroup::FittingCells(Axis axis) const {
    const float step = Along(_cellSize, axis) + Along(_spacing, axis);
    // A step of zero cannot be divided by below; here the children count as all fitting.
    if (step <= 0) return std::max(1, int32_t(Children().size()));
    // The last cell needs no gap after it, hence the extra spacing: in 75, cells of 20 with gaps
    // of 5 give 80 / 25, so 3.
    const float room = SizeOf(axis) - PaddingAlong(axis) + Along(_spacing, axis);
    // The small addition keeps an exact fit from losing a cell to rounding.
    return std::max(1, Maths::FloorToInt((room + 0.001f) / step));
}

void GridLayoutGroup::FindCounts(int32_t& columns, int32_t& rows) const {
    const auto count = std::max(1, int32_t(Children().size()));
    if (_constraint == GridConstraint::FixedColumnCount) {
        columns = _constraintCount;
        rows = Quotient(count, columns);
    } else if (_constraint == GridConstraint::FixedRowCount) {
        rows = _constraintCount;
        columns = Quotient(count, rows);
    } else if (_startAxis == Axis::Horizontal) {
        columns = std::min(FittingCells(Axis::Horizontal), count);
        rows = Quotient(count, columns);
    } else {
        rows = std::min(FittingCells(Axis::Vertical), count);
        columns = Quotient(count, rows);
    }
}

void GridLayoutGroup::Place(Axis axis) {
    int32_t columns = 1, rows = 1;
    FindCounts(columns, rows);
    const auto count = int32_t(Children().size());
    const float cell = Along(_cellSize, axis), step = cell + Along(_spacing, axis);
    // Fewer children than columns are aligned as the narrower block that they fill.
    const int32_t shown = std::min(axis == Axis::Horizontal ? columns : rows, std::max(1, count));
    const float first = InsetOf(axis, step * float(shown) - Along(_spacing, axis));
    const bool rowsFirst = _startAxis == Axis::Horizontal;
    const int32_t perLine = rowsFirst ? columns : rows, inLastLine = count % perLine;
    const bool centers = _centersLastLine && axis == _startAxis && count > perLine && inLastLine > 0;
    for (int32_t i = 0; i < count; ++i) {
        const int32_t along = i % perLine, line = i / perLine;
        // Two cells left in lines of three move by 25 * 1 / 2 = 12.5 at a step of 25.
        const float shift = centers && i >= count - inLastLine ? step * float(perLine - inLastLine) / 2 : 0;
        // A child destroyed since measuring leaves its cell empty.
        if (RectTransform* child = Children()[i].Get())
            SetChildAlongAxis(*child, axis, first + shift + step * float(axis == _startAxis ? along : line), cell);
    }
}

} // namespace orvanta
