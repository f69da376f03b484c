/*
 * Drives a real ZO_Btn on a test canvas and counts what reaches each kind of listener. The fixture
 * styles the button, puts a ButtonHearer on the canvas above it and catches clicks and sound names
 * in its own counters. Each test then presses, releases or runs frames and compares the counts, so
 * timing is measured in UiFrame calls and not by a clock.
 */
#include "ui/controls/ZO_Btn.h"

#include "core/tasks/Job.h"
#include "engine/ui/UiTest.h"
#include "engine/ui/input/PointerData.h"
#include "ui/text/ZoText.h"

namespace orvanta {
namespace {

class ButtonHearer final : public Component {
public:
    // Counts only the calls that bring the button along, so a null argument would fail the test.
    void Pressed(ZO_Btn* button) { pressed += button != nullptr; }
    void Finished(ZO_Btn*) { ++finished; }
    int32_t pressed = 0, finished = 0;
    BOOST_DESCRIBE_CLASS(ButtonHearer, (), (Pressed, Finished), (), ())
};
const Registered<ButtonHearer> registered;

class ZO_BtnTest : public UiTest {
protected:
    ZO_BtnTest() {
        SceneObject::Create("jobs").AddComponent<JobManager>();
        JobManager::instance();
        // The hearer sits on the canvas and not on the button, so a handler name is heard only if
        // the call climbs upwards.
        hearer = &canvas->GetSceneObject().AddComponent<ButtonHearer>();
        button = &Make<ZO_Btn>("Button", nullptr, {}, {200, 50});
        button->OnPointerClickHandlerName = "Pressed";
        button->AutoClickingFinishedHandlerName = "Finished";
        button->SetStyle(Resources::Load<ZOBtnStyle>("ButtonStyles/Green"));
        button->Clicked.Add([this] { ++clicked; });
        ZO_Btn::OnBtnClickedSoundSender.Set([this](const std::string& name) { sound = name; });
    }
    // The event is static and its handler captures this fixture, so it must be cleared before the
    // fixture dies.
    ~ZO_BtnTest() override { ZO_Btn::OnBtnClickedSoundSender.Clear(); }
    ZO_Btn* button = nullptr;
    ButtonHearer* hearer = nullptr;
    int32_t clicked = 0;
    std::string sound;
};

} // namespace

TEST_F(ZO_BtnTest, ATapIsToldInEveryWay) {
    int32_t wired = 0;
    button->OnClick.Add([&] { ++wired; });
    UiFrame();
    Tap({0, 0});
    EXPECT_EQ(clicked, 1);
    EXPECT_EQ(wired, 1);
    EXPECT_EQ(hearer->pressed, 1);
    EXPECT_EQ(sound, "button_click");

    button->SetInteractable(false);
    // Without this the name from the first tap would still stand here and hide the result of the
    // second.
    sound.clear();
    Tap({0, 0});
    EXPECT_EQ(clicked, 2); // still told
    EXPECT_EQ(wired, 1);
    EXPECT_EQ(hearer->pressed, 1);
    EXPECT_EQ(sound, "");
}

TEST_F(ZO_BtnTest, AnAutoButtonClicksOnWhileItIsHeld) {
    button->isAutoButton = true;
    UiFrame();
    Press({0, 0});
    // At 20 ms a frame, 49 frames make 0.98 s, just short of the first click, and 82 make 1.64 s,
    // between the third and a fourth at 1.9 s.
    for (int32_t i = 0; i < 49; ++i) UiFrame();
    EXPECT_EQ(clicked, 0);
    for (int32_t i = 0; i < 33; ++i) UiFrame();
    // The clicks come after 1, 1.3 and 1.6 seconds.
    EXPECT_EQ(clicked, 3);
    EXPECT_TRUE(button->WasAutoClickBeforeOnClickEvent);
    Release({0, 0});
    EXPECT_EQ(hearer->finished, 1);
    EXPECT_FALSE(button->IsAutoClicking());
}

TEST_F(ZO_BtnTest, WithoutAPauseAnAutoButtonClicksOnceAFrame) {
    button->isAutoButton = true;
    button->autoClickDelay = button->autoClickRepeat = 0;
    UiFrame();
    Press({0, 0});
    // Taken after the press, so a click made by the press itself does not count.
    const int32_t before = clicked;
    for (int32_t i = 0; i < 5; ++i) UiFrame();
    EXPECT_EQ(clicked, before + 5);
}

TEST_F(ZO_BtnTest, AStyleBuildsThePartsAndAnotherOneReplacesThem) {
    ASSERT_TRUE(button->ZoTextProp());
    button->SetText("Go");
    EXPECT_EQ(button->ZoTextProp()->GetText(), "Go");
    EXPECT_TRUE(button->BorderImg());
    // Validating again must find the parts by name and reuse them, so the number of children stays
    // the same.
    const int32_t parts = button->GetTransform().ChildCount();
    button->ValidateByStyle();
    EXPECT_EQ(button->GetTransform().ChildCount(), parts);

    button->SetStyle(Resources::Load<ZOBtnStyle>("ButtonStyles/Icon"));
    UiFrame();
    EXPECT_FALSE(button->ZoTextProp());
    EXPECT_EQ(button->GetTransform().FindChild("Text"), nullptr);
    EXPECT_EQ(ZOBtnStyle::SoundOf(ZOBtnStyle::BtnSoundPresetENUM::None, ""), "");
    EXPECT_EQ(ZOBtnStyle::SoundOf(ZOBtnStyle::BtnSoundPresetENUM::None, "own"), "own");
}

} // namespace orvanta
