/*
 * Checks the info table on its own and inside two fund widgets that light up its selected row. The
 * fixture builds a cell and a column by hand as prefabs, and each test makes its tables from them.
 * The first test reads texts and selection flags right after a refresh; the other two watch the
 * highlight's alpha, which the fund widgets change later.
 */
#include "ui/infolines/UIInfoTableWidget.h"

#include "core/tasks/Job.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiTest.h"
#include "engine/ui/layout/HorizontalLayoutGroup.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/VerticalLayoutGroup.h"
#include "ui/squadevents/UITrophyFundInfoWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {
namespace {

class UIInfoTableWidgetTest : public UiTest {
protected:
    UIInfoTableWidgetTest() {
        SceneObject::Create("Jobs").AddComponent<JobManager>();
        JobManager::instance();
        auto& cell = Make<UIInfoCellWidget>("Cell", nullptr, {5000, 0});
        cell.InfoText = &Make<ZoText>("Text", &cell.GetTransform());
        cell.BackCanvasGroup = &Make<CanvasGroup>("Back", &cell.GetTransform());
        column = &Make<UIInfoColumnWidget>("Column", nullptr, {5000, 0});
        column->InfoCellWidgetPrefab = &cell;
        column->ColumnLayout = &column->GetSceneObject().AddComponent<VerticalLayoutGroup>();
    }
    // The tables share the fixture's column as their prefab, so a change to that column or its
    // cell before a refresh reaches the copies made afterwards.
    UIInfoTableWidget& MakeTable() const {
        auto& table = const_cast<UIInfoTableWidgetTest*>(this)->Make<UIInfoTableWidget>("Table");
        table.InfoColumnWidgetPrefab = column;
        table.TableLayout = &table.GetSceneObject().AddComponent<HorizontalLayoutGroup>();
        return table;
    }
    // All columns get the same values and the same selected index; the default of -1 selects none.
    static Ref<InfoTableData> Data(int32_t columns, std::vector<std::string> values, int32_t selected = -1) {
        auto data = New<InfoTableData>();
        for (int32_t i = 0; i < columns; ++i) {
            auto one = New<InfoColumnData>();
            one->Values = values;
            one->SelectedCellIndex = selected;
            data->Values.push_back(one);
        }
        return data;
    }
    // A row counts as lit only at an alpha of exactly 1, so a half-faded cell does not. At least
    // one column must be on show, since front() needs one.
    static std::vector<int32_t> Lit(const UIInfoTableWidget& table) { // rows of the first column
        std::vector<int32_t> rows;
        const auto& cells = table.Columns().front()->Cells;
        for (size_t i = 0; i < cells.size(); ++i)
            if (cells[i]->BackCanvasGroup->Alpha() == 1) rows.push_back(int32_t(i));
        return rows;
    }

    UIInfoColumnWidget* column = nullptr;
};

// Three values with index 2 give a plain header, an unselected row and a selected one. The second
// refresh has one column with only a header and index 0, which must not become selected.
TEST_F(UIInfoTableWidgetTest, RowsAreGroupedAndSelectedHeadersAreNot) {
    UIInfoTableWidget& table = MakeTable();
    const Value parameters[] = {Value(Data(2, {"1000", "12345", "1000000"}, 2))};
    static_cast<UIBase&>(table).RefreshBase(parameters);
    ASSERT_EQ(table.Columns().size(), 2u);
    const auto& cells = table.Columns()[1]->Cells;
    ASSERT_EQ(cells.size(), 3u);
    const std::vector<std::string> shown{cells[0]->InfoText->UnformattedText(), cells[1]->InfoText->UnformattedText(),
                                         cells[2]->InfoText->UnformattedText()};
    // The digit groups are parted by a no-break space; "1000" has none because it is the header.
    EXPECT_EQ(shown, (std::vector<std::string>{"1000", "12\u00a0345", "1\u00a0000\u00a0000"}));
    EXPECT_FALSE(cells[1]->Selected());
    EXPECT_TRUE(cells[2]->Selected());
    EXPECT_EQ(cells[0]->GetComponent<LayoutElement>()->PreferredWidth(), 90);
    table.RefreshBase(Data(1, {"Head"}, 0).get());
    ASSERT_EQ(table.Columns().size(), 1u);
    EXPECT_EQ(table.Columns()[0]->Cells.size(), 1u);
    EXPECT_FALSE(table.Columns()[0]->Cells[0]->Selected());
    // Refreshing with no data must leave the single column of the step before.
    table.RefreshBase(nullptr);
    EXPECT_EQ(table.Columns().size(), 1u);
}

TEST_F(UIInfoTableWidgetTest, TheSelectedRowLightsUpLast) {
    auto& fund = Make<UITrophyFundInfoWidget>("Fund");
    fund.LevelsAndRewardTable = &MakeTable();
    fund.TrophyPartByCcTable = &MakeTable();
    const auto data = Data(2, {"Level", "1", "2", "3"}, 2);
    // The prefab is darkened before any cell is copied from it, so an alpha of 1 found later must
    // come from the highlighting.
    for (const auto& cell : {column->InfoCellWidgetPrefab}) cell->BackCanvasGroup->SetAlpha(0);
    fund.Refresh(data.get(), data.get());
    // Nine frames of 0.06 make 0.54 seconds, and nothing may be lit yet. Three more bring it to
    // 0.72, by which time row 2 must be lit in both tables.
    for (int32_t i = 0; i < 9; ++i) UiFrame(0.06f);
    EXPECT_TRUE(Lit(*fund.LevelsAndRewardTable).empty());
    for (int32_t i = 0; i < 3; ++i) UiFrame(0.06f);
    EXPECT_EQ(Lit(*fund.LevelsAndRewardTable), std::vector{2});
    EXPECT_EQ(Lit(*fund.TrophyPartByCcTable), std::vector{2});
}

TEST_F(UIInfoTableWidgetTest, HidingItFinishesAtOnce) {
    auto& event = Make<UISquadEventTrophyFundInfoWidget>("Event");
    event.PointsAndRewardTable = &MakeTable();
    // The table goes below the event object, so switching that off and on takes the table with it.
    event.PointsAndRewardTable->GetTransform().SetParent(&event.GetTransform(), false);
    column->InfoCellWidgetPrefab->BackCanvasGroup->SetAlpha(0);
    event.Refresh(Data(1, {"Points", "1", "2"}, 1).get(), nullptr);
    UiFrame();
    // Only one frame has passed, so the highlight has to come from the hiding and not from
    // waiting. The object is shown again before the check because Columns finds active objects
    // only.
    event.GetSceneObject().SetActive(false);
    event.GetSceneObject().SetActive(true);
    EXPECT_EQ(Lit(*event.PointsAndRewardTable), std::vector{1});
}

} // namespace
} // namespace orvanta
