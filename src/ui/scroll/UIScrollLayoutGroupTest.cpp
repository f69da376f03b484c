/*
 * Tests how a vertical group places rows with margins, spacing, padding and an inactive row among
 * them, and that the group grows to the length of its content.
 */
#include "ui/scroll/UIScrollLayoutGroup.h"

#include "engine/ui/UiTest.h"
#include "engine/ui/layout/LayoutElement.h"
#include "ui/scroll/Margin.h"

namespace orvanta {
namespace {

class UIScrollLayoutGroupTest : public UiTest {
protected:
    RectTransform& AddRow(float height) {
        auto& element = Make<LayoutElement>("Row", &group.GetTransform());
        element.SetPreferredHeight(height);
        return element.Rectangle();
    }
    UIVerticalScrollLayoutGroup& group = Make<UIVerticalScrollLayoutGroup>("Group", nullptr, {}, {300, 0});
};

} // namespace

TEST_F(UIScrollLayoutGroupTest, RowsKeepTheirMarginsAndTheGroupIsAsLongAsTheyAre) {
    group.SetPadding({5, 5, 3, 4});
    group.SetSpacing(10);
    RectTransform &first = AddRow(40), &hidden = AddRow(20), &last = AddRow(40);
    hidden.GetSceneObject().SetActive(false);
    // Neither this margin nor the row's height counts.
    hidden.GetSceneObject().AddComponent<Margin>().Settop(100);
    auto& margin = first.GetSceneObject().AddComponent<Margin>();
    margin.Setleft(10);
    margin.Setright(20);
    // Each of the changes lays the group out again.
    margin.Setbottom(6);
    // 300 less 5 and 5 of padding and the margins of 10 and 20.
    EXPECT_EQ(first.LocalRect().width, 260);
    EXPECT_EQ(first.LocalRect().height, 40);
    const float top = group.Rectangle().LocalRect().y + group.Rectangle().LocalRect().height;
    // The position is the row's centre, so half the height leads to its upper edge. The hidden row
    // has no length but still costs one spacing, hence 10 twice: 69 from the top.
    EXPECT_FLOAT_EQ(top - last.LocalPosition().y - last.LocalRect().height / 2, 3 + 40 + 6 + 10 + 10);
    EXPECT_EQ(group.contentSize, 3 + 40 + 6 + 10 + 10 + 40 + 4);
    EXPECT_EQ(group.Rectangle().LocalRect().height, group.contentSize);
}

} // namespace orvanta
