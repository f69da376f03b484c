/*
 * Loads the button prefabs of the HUD and compares their anchored positions and sizes, without
 * building the HUD itself. It also holds the chat button's own height setting to the place its
 * prefab has.
 */
#include "engine/scene/Resources.h"
#include "engine/scene/SceneTest.h"
#include "engine/ui/RectTransform.h"
#include "ui/chat/UIFormChatButton.h"

namespace orvanta {
namespace {

class HudPlacesTest : public SceneTest {};

// The server decides which of them a player has.
TEST_F(HudPlacesTest, ButtonsOfTheRightEdgeLeaveEachOtherTheirPlace) {
    const std::string names[] = {"Ranks",  "Inbox",       "Tasks",    "Settings",      "Chat",
                                 "TStore", "EarnDeduvas", "IgaWorks", "GoToFullScreen"};
    std::map<std::string, const RectTransform*> placed;
    for (const std::string& name : names) {
        const auto* form = Resources::Load<SceneObject>("Forms/UIForm" + name + "Button");
        ASSERT_TRUE(form) << name;
        const auto* place = form->GetComponent<RectTransform>();
        // Only buttons placed earlier are compared, so each pair is looked at once.
        for (const auto& [other, taken] : placed) {
            const Vector2 apart = place->AnchoredPosition() - taken->AnchoredPosition();
            // Being apart on one axis is enough, and touching edges pass: at a width of 100,
            // centres 100 apart in x are fine whatever their y.
            EXPECT_TRUE(std::abs(apart.x) >= place->SizeDelta().x || std::abs(apart.y) >= place->SizeDelta().y)
                << name << " lies on " << other;
        }
        placed[name] = place;
    }
    const auto* chat = Resources::Load<UIFormChatButton>("Forms/UIFormChatButton");
    EXPECT_EQ(chat->yPositionUp, placed["Chat"]->AnchoredPosition().y) << "beside the pass's button";
}

} // namespace
} // namespace orvanta
