/*
 * Tests a buttons menu on a scene built by hand: the fixture creates the job manager, a row to
 * serve as the menu's target, and a menu whose three entries each get an image and a button. The
 * first test takes that menu through setup, showing, hiding and a second setup, and compares the
 * captions of the entries that are switched on. The second calls the static alignment function
 * with plain numbers and uses none of the fixture's objects.
 */
#include "ui/widgets/UIButtonsMenu.h"

#include "core/tasks/Job.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiTest.h"
#include "ui/controls/ZO_Btn.h"

namespace orvanta {
namespace {

using Mode = UIButtonsMenu::VerticalAlingmentMode;

class UIButtonsMenuTest : public UiTest { // a row of 200 x 40, and a menu with three entries of 100 x 30
protected:
    UIButtonsMenuTest() {
        SceneObject::Create("jobs").AddComponent<JobManager>();
        JobManager::instance();
        row = &Make<RectTransform>("Row", nullptr, {}, {200, 40});
        menu = &Make<UIButtonsMenu>("Menu", nullptr, {}, {100, 90});
        for (int32_t i = 0; i < 3; ++i) {
            auto& entry = Make<UIMenuButton>("Entry", &menu->GetTransform(), {}, {100, 30});
            entry.GetSceneObject().AddComponent<Image>();
            entry.Button = &entry.GetSceneObject().AddComponent<ZO_Btn>();
            entries.push_back(&entry);
        }
        // This comes after the loop, when all three entries hang below the menu and have their
        // Button set.
        menu->Initialize();
    }
    std::vector<std::string> Shown() const {
        std::vector<std::string> texts;
        // A switched-off entry can still hold an old caption, so only active ones count as shown.
        for (const UIMenuButton* entry : entries)
            if (entry->GetSceneObject().ActiveSelf()) texts.push_back(entry->Button->ContentString);
        return texts;
    }
    RectTransform* row;
    UIButtonsMenu* menu;
    std::vector<UIMenuButton*> entries;
};

TEST_F(UIButtonsMenuTest, ItOffersWhatThereIsRoomForAndRemembersTheChoice) {
    // There are four captions for three entries, so "Too much" must be left out.
    menu->SetupButtonsWithoutAutoAlignment(row, {"Visit", "Promote", "Exclude", "Too much"},
                                           {{"Promote", {.Gray = true, .ReplayIdent = "r1"}}});
    menu->Show();
    EXPECT_EQ(Shown(), (std::vector<std::string>{"Visit", "Promote", "Exclude"}));
    EXPECT_EQ(menu->ReplayIdend(), "r1");
    EXPECT_EQ(menu->Target(), row);

    menu->Hide(/*animation=*/false);
    EXPECT_FALSE(menu->Shown());
    EXPECT_EQ(entries[1]->Button->ContentString, "Promote"); // The form reads it after the menu has closed.

    menu->SetupButtonsWithoutAutoAlignment(row, {"Visit"});
    // The shorter list must switch off the two entries left over from the first setup, and the old
    // replay ident must go too.
    EXPECT_EQ(Shown(), (std::vector<std::string>{"Visit"}));
    EXPECT_EQ(menu->ReplayIdend(), "");
}

TEST_F(UIButtonsMenuTest, ItOpensWhereItFits) {
    struct Case {
        float Y;
        Mode Wanted;
    };
    // With limits of 100 and -100, 70 + 30 just reaches the upper one and stays Center, 80 + 30 =
    // 110 passes it and gives Bottom, and -80 - 30 = -110 passes the lower one and gives Top.
    for (const Case& each :
         {Case{0, Mode::Center}, Case{70, Mode::Center}, Case{80, Mode::Bottom}, Case{-80, Mode::Top}})
        EXPECT_EQ(UIButtonsMenu::GetAlignment(each.Y, 30, 100, -100), each.Wanted) << each.Y;
}

} // namespace
} // namespace orvanta
