/*
 * Drives a selectable item with simulated taps and holds and counts the click events that come
 * out.
 */
#include "ui/widgets/UISelectableItem.h"

#include "core/tasks/Job.h"
#include "engine/ui/UiTest.h"

namespace orvanta {

class UISelectableItemTest : public UiTest {
protected:
    // Automatic clicks run as a job, so a job manager is put into the scene before the item is
    // made.
    UISelectableItemTest() {
        SceneObject::Create("jobs").AddComponent<JobManager>();
        JobManager::instance();
        auto& image = Make<Image>("Item");
        item = &image.GetSceneObject().AddComponent<UISelectableItem>();
        item->targetGraphic = {&image};
        item->OnClickEvent.Add([this](Ref<UISelectableItem>) { ++clicks; });
    }
    UISelectableItem* item;
    int32_t clicks = 0;
};

TEST_F(UISelectableItemTest, ClicksOnlyWhileItMay) {
    UiFrame();
    Tap({0, 0});
    EXPECT_EQ(clicks, 1);
    item->Setinteractable(false);
    Tap({0, 0});
    EXPECT_EQ(clicks, 1);
    item->Setinteractable(true);
    Tap({0, 0});
    EXPECT_EQ(clicks, 2);
}

TEST_F(UISelectableItemTest, ClicksOnWhileItIsHeld) {
    item->EnableAutoClicks = true;
    UiFrame();
    Press({0, 0});
    // The clicks come at 1, 1.3 and 1.6 seconds.
    for (int32_t i = 0; i < 17; ++i) UiFrame(0.1f);
    // Seventeen frames of 0.1 seconds make 1.7, which is past the third click at 1.6 and short of
    // a fourth at 1.9, so small rounding errors cannot change the count.
    EXPECT_EQ(clicks, 3);
    EXPECT_TRUE(item->AutoClickIsRunning());
    item->Setinteractable(false);
    EXPECT_FALSE(item->AutoClickIsRunning());
}

} // namespace orvanta
