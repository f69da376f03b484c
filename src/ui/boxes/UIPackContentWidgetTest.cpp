/*
 * Feeds one content widget packs of changing size and checks that the cards left active match the
 * latest pack. The fixture wires a deck to a loaded template and counts the refresh events. Going
 * 3, 1, 4, 0 makes the grid hide surplus cards, use them again, and still report a refresh for an
 * empty pack.
 */
#include "engine/scene/Resources.h"
#include "model/world/CostValueType.h"
#include "ui/boxes/UIPackItemWidget.h"
#include "ui/forms/UiFormsTest.h"
#include "ui/scroll/UIDeck.h"

namespace orvanta {

namespace {

class PackContentTest : public UiFormsTest {
protected:
    PackContentTest() : content(SceneObject::Create("pack").AddComponent<UIPackContentWidget>()) {
        content.Deck = &content.GetSceneObject().AddComponent<UIDeck>();
        content.Deck->itemTemplate = Resources::Load<SceneObject>("Boxes/PackCards")->GetComponent<UIScrollItem>();
        content.PackItemsRefreshedEvent.Subscribe([this](const UIEventArgs&) { ++refreshes; });
    }
    size_t Show(size_t count) { // How many cards are seen then
        const auto pack = New<PackContentData>();
        pack->DataList.resize(count);
        // With Compensation set the card takes its compensation branch, which looks up no card
        // icon or name.
        for (FragmentData& item : pack->DataList) item.Compensation = New<CostValueType>(5, ResourceType::minerals);
        content.Refresh(pack);
        return content.GetSceneObject().GetComponentsBelow<UIPackItemWidget>(Search::ActiveOnly).size();
    }
    UIPackContentWidget& content;
    int32_t refreshes = 0;
};

TEST_F(PackContentTest, EachPackHasAsManyCardsAsItBrought) {
    EXPECT_EQ(Show(3), 3u);
    EXPECT_EQ(Show(1), 1u);
    EXPECT_EQ(Show(4), 4u);
    EXPECT_EQ(Show(0), 0u);
    EXPECT_EQ(refreshes, 4); // Who waits for the cards must not wait for none.
}

} // namespace

} // namespace orvanta
