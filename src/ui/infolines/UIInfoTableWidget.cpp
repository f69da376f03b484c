/*
 * Builds a table from its data in nested steps: the table refreshes its columns, and each column
 * refreshes its cells, both through RefreshItems. The overloads that take a span unpack the first
 * parameter and pass it to the typed ones. Selection has two stages: a refresh only stores which
 * cell is selected, and the highlight changes when VisualSelect or VisualDeselect is called later.
 */
#include "ui/infolines/UIInfoTableWidget.h"

#include "engine/motion/Animation.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LineLayoutGroup.h"
#include "localisation/TextHelper.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIInfoCellWidget> registeredCell;
static const Registered<UIInfoColumnWidget> registeredColumn;
static const Registered<UIInfoTableWidget> registeredTable;

UIInfoCellWidget::~UIInfoCellWidget() = default;
UIInfoColumnWidget::~UIInfoColumnWidget() = default;
UIInfoTableWidget::~UIInfoTableWidget() = default;

namespace {

// The first `count` children, shown, with the missing ones made; those left over are hidden.
template <class Widget, class Layout>
void RefreshItems(size_t count, const Handle<Layout>& layout, const Handle<Widget>& prefab, const auto& refresh) {
    if (!layout) return;
    // The children are collected before anything is hidden or added, so the indices below stay
    // valid through both loops.
    const std::vector<Widget*> children =
        layout->GetSceneObject().template GetComponentsBelow<Widget>(Search::ActiveOnly);
    for (size_t i = count; i < children.size(); ++i) children[i]->GetSceneObject().SetActive(false);
    for (size_t i = 0; i < count; ++i) {
        Widget* child = i < children.size() ? children[i] : nullptr;
        if (!child && prefab) {
            child = FormUtility::InstantiateItem<Widget>(prefab->GetSceneObject());
            if (child) child->GetTransform().SetParent(&layout->GetTransform(), true);
        }
        // Without a child and a prefab the item is left out, so a column's Cells can be shorter
        // than its data.
        if (!child) continue;
        refresh(i, *child);
        child->GetSceneObject().SetActive(true);
        RectTransform& place = child->Rectangle();
        // Only the depth is reset; x and y are kept as they are.
        place.SetAnchoredPosition3D({place.AnchoredPosition().x, place.AnchoredPosition().y, 0});
        place.SetLocalScale({1, 1, 1});
    }
}

} // namespace

void UIInfoCellWidget::RefreshBase(std::span<const Value> parameters) {
    RefreshBase(parameters.empty() ? std::string() : parameters.front().ToText());
}

void UIInfoColumnWidget::RefreshBase(std::span<const Value> parameters) {
    RefreshBase(parameters.empty() ? nullptr : parameters.front().AsObject<InfoColumnData>());
}

void UIInfoTableWidget::RefreshBase(std::span<const Value> parameters) {
    RefreshBase(parameters.empty() ? nullptr : parameters.front().AsObject<InfoTableData>());
}

void UIInfoCellWidget::RefreshBase(const std::string& text) {
    if (InfoText) InfoText->SetText(text);
}

void UIInfoCellWidget::VisualSelect() {
    if (BackCanvasGroup) BackCanvasGroup->SetAlpha(_selected ? 1 : 0);
}

// The stored selection stays, so a later VisualSelect can light the same cell again.
void UIInfoCellWidget::VisualDeselect() {
    if (BackCanvasGroup) BackCanvasGroup->SetAlpha(0);
}

void UIInfoCellWidget::PlaySelected() {
    if (SelectController && SelectController->IsActiveAndEnabled()) SelectController->Play();
}

void UIInfoColumnWidget::RefreshBase(const InfoColumnData* data) {
    // This comes before the test for data, so a column without data has no Cells even if its old
    // cell objects are still on show.
    Cells.clear();
    if (!data) return;
    const Vector2 size =
        data->CellSize.value_or(Vector2{InfoColumnData::DEFAULT_CELL_WIDTH, InfoColumnData::DEFAULT_CELL_HEIGHT});
    RefreshItems(data->Values.size(), ColumnLayout, InfoCellWidgetPrefab, [&](size_t row, UIInfoCellWidget& cell) {
        const bool isHeader = row == 0;
        const std::string& value = data->Values[row];
        // The first value is the header and stays as written: of "1000" and "12345" only the
        // second gets its digits grouped.
        cell.RefreshBase(!isHeader && data->ToDigitNumber ? TextHelper::ToDigitNumber(value, false) : value);
        if (cell.InfoText) {
            cell.InfoText->SetZoFontStyle(isHeader ? BlueFontStyle : WhiteFontStyle);
            cell.InfoText->SetAlignment(data->Alignment);
        }
        // The index counts the header as 0, so 2 means the second row below it, and -1 matches no
        // row. The header is skipped, so index 0 selects nothing.
        if (!isHeader) cell.SetSelected(int32_t(row) == data->SelectedCellIndex);
        Cells.push_back(&cell);
        LayoutElement& element = FormUtility::AddComponent<LayoutElement>(cell.GetSceneObject());
        element.SetPreferredWidth(size.x);
        element.SetPreferredHeight(size.y);
    });
}

void UIInfoTableWidget::RefreshBase(const InfoTableData* data) {
    // Without data the table keeps what it shows; it is not emptied.
    if (!data) return;
    if (data->Spacing && TableLayout) TableLayout->SetSpacing(*data->Spacing);
    if (InfoTableLabel) InfoTableLabel->SetText(data->InfoTableLabel);
    RefreshItems(data->Values.size(), TableLayout, InfoColumnWidgetPrefab,
                 [&](size_t i, UIInfoColumnWidget& column) { column.RefreshBase(data->Values[i].get()); });
}

// The scene is searched at each call, so the result follows the latest refresh and should not be
// kept across one.
std::vector<UIInfoColumnWidget*> UIInfoTableWidget::Columns() const {
    return GetSceneObject().GetComponentsBelow<UIInfoColumnWidget>(Search::ActiveOnly);
}

} // namespace orvanta
