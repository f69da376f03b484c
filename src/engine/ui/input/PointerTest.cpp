/*
 * Drives the pointer events from outside: touches, mouse moves, buttons and keys are fed in,
 * frames run, and small test components write the calls they get into one shared string. Told
 * hands that string over and empties it, so a comparison covers just what happened since the last
 * one, and the order of the words is the order of the calls. Some tests call Told only to drop
 * what they do not compare. Look lets time pass after the scene has changed, because a tap right
 * after a change is held back.
 */
#include "engine/ui/UiTest.h"

#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Gui.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/input/PointerCaster.h"
#include "engine/ui/input/PointerData.h"
#include "engine/ui/input/PointerEvents.h"
#include "engine/world/Collider.h"

namespace orvanta {

namespace {

std::string told;

// Words are joined by single spaces, with none in front, so the expected texts can be compared
// whole.
void Tell(const Component& who, std::string_view what) {
    told += (told.empty() ? "" : " ") + who.Name() + "." + std::string(what);
}
std::string Told() {
    return std::exchange(told, {});
}

// It has no drag interface, so a drag that starts on it must find its hearer further up, as with a
// row in a list.
class PressHearer : public UiBehaviour,
                    public IPointerEnter,
                    public IPointerExit,
                    public IPointerDown,
                    public IPointerUp,
                    public IPointerClick {
public:
    void OnPointerEnter(PointerData*) override { Tell(*this, "enter"); }
    void OnPointerExit(PointerData*) override { Tell(*this, "exit"); }
    void OnPointerDown(PointerData*) override {
        Tell(*this, "down");
        // The function is moved out before it runs. It may destroy this component, and would
        // otherwise destroy itself while running; it also runs for the first press only.
        if (WhenDown) std::exchange(WhenDown, nullptr)();
    }
    void OnPointerUp(PointerData*) override { Tell(*this, "up"); }
    void OnPointerClick(PointerData*) override { Tell(*this, "click"); }
    std::function<void()> WhenDown;
};
// It hears no press, click or enter, so those go to the row inside it and the two never compete
// for one event.
class DragHearer : public UiBehaviour, public IPotentialDrag, public IBeginDrag, public IDrag, public IEndDrag {
public:
    void OnPotentialDrag(PointerData*) override { Tell(*this, "potential"); }
    void OnBeginDrag(PointerData*) override { Tell(*this, "begin"); }
    void OnDrag(PointerData* data) override { Tell(*this, Format("drag({0})", Maths::RoundToInt(data->Delta.x))); }
    void OnEndDrag(PointerData*) override { Tell(*this, "end"); }
};
// The button answers true in the pass in which it is clicked, and adding that bool counts the
// clicks.
class TestPanel : public Component, public IGuiPass {
public:
    void OnGui() override { Clicks += Gui::Button({10, 10, 100, 30}, "Panel"); }
    int32_t Clicks = 0;
};
const Registered<PressHearer> registeredPress;
const Registered<DragHearer> registeredDrag;
const Registered<TestPanel> registeredPanel;

} // namespace

class PointerTest : public UiTest {
protected:
    // The string outlives a test, so what the one before left in it must go first.
    PointerTest() { told.clear(); }
    void Look() { UiFrame(0.5f); } // What has changed is seen, and a tap meant for it.
    // The image is what the pointer hits, the added component is what hears of it. The place is
    // the middle: 100 wide at 0 reaches from -50 to 50.
    template <class T>
    T& Target(std::string_view name, Transform* parent = nullptr, Vector2 place = {}, Vector2 size = {100, 100}) {
        return Make<Image>(name, parent, place, size).GetSceneObject().template AddComponent<T>();
    }
};

TEST_F(PointerTest, ATouchEntersPressesClicksAndLeaves) {
    auto& list = Target<DragHearer>("list", nullptr, {}, {300, 300});
    Target<PressHearer>("row", &list.GetTransform());
    Press({0, 0});
    EXPECT_EQ(Told(), "row.enter row.down list.potential");
    EXPECT_TRUE(events->IsPointerOver(0));
    // A finger seldom lifts exactly where it landed; 3 units aside is still a click, not a drag.
    Release({3, 0});
    EXPECT_EQ(Told(), "row.up row.click row.exit");
    EXPECT_TRUE(events->AnyTouchOver()); // also for a touch that ended in this frame
    UiFrame();
    EXPECT_FALSE(events->AnyTouchOver());
}

TEST_F(PointerTest, ADragTakesTheClickAway) {
    auto& list = Target<DragHearer>("list", nullptr, {}, {300, 300});
    Target<PressHearer>("row", &list.GetTransform());
    Press({0, 0});
    MoveTo({5, 0});
    // The first 5 units begin no drag. Dropping the text here leaves only what the next move
    // causes.
    Told();
    MoveTo({15, 0});
    // The row is let go before the list begins, so it shows no press while the list moves. The
    // step from 5 to 15 is 10 wide, but the first drag tells only 5 of it.
    EXPECT_EQ(Told(), "row.up list.begin list.drag(5)");
    Release({15, 0});
    EXPECT_EQ(Told(), "list.end row.exit");
}

TEST_F(PointerTest, WithoutADragHearerTheClickStillComes) {
    Target<PressHearer>("button");
    Press({0, 0});
    // This is farther than the move that began a drag above, but still on the button, whose edge
    // is at 50.
    MoveTo({30, 0});
    Release({30, 0});
    EXPECT_EQ(Told(), "button.enter button.down button.up button.click button.exit");
    Press({0, 0});
    Release({200, 0}); // let go outside
    EXPECT_EQ(Told(), "button.enter button.down button.exit button.up");
}

// The rows are children of the list, so going from one to the other keeps the pointer within the
// list. The exit of the old row comes before the enter of the new one.
TEST_F(PointerTest, MovingBetweenRowsNeverLeavesTheList) {
    auto& list = Target<PressHearer>("list", nullptr, {}, {300, 300});
    Target<PressHearer>("a", &list.GetTransform(), {0, 60});
    Target<PressHearer>("b", &list.GetTransform(), {0, -60});
    InputFeed::MouseMove(Pixel({0, 60}));
    UiFrame();
    InputFeed::MouseMove(Pixel({0, -60}));
    UiFrame();
    EXPECT_EQ(Told(), "list.enter a.enter a.exit b.enter");
}

TEST_F(PointerTest, WhatLiesInFrontIsHit) {
    auto& back = Target<PressHearer>("back", nullptr, {}, {300, 300});
    auto& front = Target<PressHearer>("front");
    front.GetComponent<Image>()->SetAlpha(0); // unseen, and yet there
    const auto hit = [&](Vector2 place) {
        Look();
        Tap(place);
        const std::string text = Told();
        // Cuts the name out of the first "down". In "front.enter front.down" the end is 17 and the
        // space is at 11, so the name starts at 12. Without a space rfind gives npos, and adding 1
        // wraps it to 0, the start of the text.
        const size_t end = text.find(".down"), start = text.rfind(' ', end) + 1;
        return end == std::string::npos ? std::string() : text.substr(start, end - start);
    };
    EXPECT_EQ(hit({0, 0}), "front");
    auto& group = front.GetSceneObject().AddComponent<CanvasGroup>();
    group.SetBlocksRaycasts(false);
    EXPECT_EQ(hit({0, 0}), "back");
    group.SetBlocksRaycasts(true);
    // The last sibling is drawn last and so lies in front; now the large one covers the small one.
    back.Rectangle().SetLastSibling();
    EXPECT_EQ(hit({0, 0}), "back");
    front.Rectangle().SetLastSibling();
    // Outside a mask nothing is touched; outside an ordinary parent children are.
    front.Rectangle().SetParent(&back.Rectangle(), false);
    // Front now reaches from 100 to 200 while its parent ends at 150. So 190 lies on the child
    // alone, and 140 on both.
    front.Rectangle().SetAnchoredPosition({150, 0});
    EXPECT_EQ(hit({190, 0}), "front");
    back.GetSceneObject().AddComponent<RectMask>();
    EXPECT_EQ(hit({190, 0}), "");
    EXPECT_EQ(hit({140, 0}), "front");
    // A later canvas stands before an earlier one, whatever lies in it.
    auto& other = MakeCanvas("Popups");
    Target<PressHearer>("popup", &other.GetTransform());
    EXPECT_EQ(hit({0, 0}), "popup");
    auto& raised = Make<Canvas>("Raised"); // an inner canvas that is sorted before everything
    raised.SetSortingOrder(5);
    Target<PressHearer>("badge", &raised.GetTransform());
    EXPECT_EQ(hit({0, 0}), "badge");
    // With both later canvases off, the first one is reached again. Front has moved aside, so back
    // is what lies in the middle.
    raised.SetEnabled(false);
    other.SetEnabled(false);
    EXPECT_EQ(hit({0, 0}), "back");
    camera->SetEnabled(false); // the whole interface is gone
    EXPECT_EQ(hit({0, 0}), "");
}

TEST_F(PointerTest, CollidersCountOnlyWhenTheyHear) {
    camera->GetSceneObject().AddComponent<PointerCaster>();
    SceneObject& building = SceneObject::Create("building");
    // The collider is in the ray's way but nothing on it hears, so the press is not counted as
    // over anything and stays free for the map.
    building.AddComponent<BoxCollider>();
    building.GetTransform().SetLocalScale({50, 50, 50});
    UiFrame();
    Press({0, 0});
    EXPECT_FALSE(events->AnyTouchOver());
    Release({0, 0});
    building.AddComponent<PressHearer>();
    Look();
    Press({0, 0});
    EXPECT_TRUE(events->AnyTouchOver());
    EXPECT_EQ(Told(), "building.enter building.down");
    Release({0, 0});
    Told();
    // An element in front of the collider takes the whole tap, and the building hears nothing of
    // it.
    Target<PressHearer>("panel");
    Look();
    Tap({0, 0});
    EXPECT_EQ(Told(), "panel.enter panel.down panel.up panel.click panel.exit");
}

TEST_F(PointerTest, WhatComesUnderTheFingerTakesNoTapForAMoment) {
    auto& first = Target<PressHearer>("first");
    Tap({0, 0});
    Tap({0, 0});
    // One tap writes 53 characters, with its click at 32. Searching from 40 passes over that one,
    // so only the click of the second tap, at 87, can be found.
    EXPECT_EQ(Told().find("first.click", 40) != std::string::npos, true) << "it stays, and takes both";
    auto& second = Target<PressHearer>("second");
    // Second has just appeared over first, and no Look came between. The press counts as over the
    // interface, though neither second nor the ground behind it may act on it.
    Press({3, 0});
    EXPECT_TRUE(events->AnyTouchOver()) << "the map gets the tap neither";
    Release({3, 0});
    EXPECT_EQ(Told().find("second.down"), std::string::npos);
    first.GetSceneObject().SetActive(false);
    Look();
    Tap({0, 0});
    DestroyObject(&second.GetSceneObject());
    UiFrame();
    Press({0, 0});
    EXPECT_TRUE(events->AnyTouchOver()) << "it has closed, and open ground lies there";
    Release({0, 0});
    Told();

    Target<PressHearer>("window", nullptr, {200, 0});
    // This holds back taps on the canvas until some time has passed, which the Look further down
    // supplies.
    EventSystem::Surprise(canvas->GetSceneObject());
    Tap({200, 0});
    EXPECT_EQ(Told().find("down"), std::string::npos);
    Look();
    Tap({200, 0});
    EXPECT_NE(Told().find("window.click"), std::string::npos);
}

TEST_F(PointerTest, TheLockEndsPressesWithoutAClick) {
    Target<PressHearer>("button");
    Press({0, 0});
    Told();
    // Switching the system off in the middle of a press closes it at once, without waiting for a
    // frame: up and exit come, a click does not.
    events->SetEnabled(false);
    EXPECT_EQ(Told(), "button.up button.exit");
    EXPECT_EQ(EventSystem::Current(), nullptr);
    // The finger is still down as far as the feed knows, so it is lifted here. Neither this nor
    // the tap after it may be told later, when the system is on again.
    Release({0, 0});
    Tap({0, 0});
    EXPECT_EQ(Told(), "");
    events->SetEnabled(true);
    Tap({0, 0});
    EXPECT_EQ(Told(), "button.enter button.down button.up button.click button.exit");
}

TEST_F(PointerTest, HandlersMayDestroyAnything) {
    auto& button = Target<PressHearer>("button");
    // After the down its object is gone, so no up, click or exit may be sent to it.
    button.WhenDown = [&] { DestroyObject(&button.GetSceneObject()); };
    Tap({0, 0});
    EXPECT_EQ(Told(), "button.enter button.down");
    auto& other = Target<PressHearer>("other");
    // Here the hearer survives but the sender does not. The press is still closed with up and
    // exit, and the click is left out.
    other.WhenDown = [&] { DestroyObject(&events->GetSceneObject()); };
    Look();
    Tap({0, 0});
    EXPECT_EQ(Told(), "other.enter other.down other.up other.exit");
    auto& last = Target<PressHearer>("last");
    // An exception in one handler must not cut the press short: the other calls follow, and the
    // log gets one line.
    last.WhenDown = [] { throw Error("broken"); };
    // The test above destroyed the event system, so without a new one the last tap would reach
    // nobody.
    SceneObject::Create("EventSystem").AddComponent<EventSystem>();
    Tap({0, 0});
    EXPECT_EQ(Told(), "last.enter last.down last.up last.click last.exit");
    EXPECT_EQ(log.Lines.size(), 1u);
}

TEST_F(PointerTest, DebugPanelsTakeTheirPresses) {
    Target<PressHearer>("behind", nullptr, {-400, 290}, {300, 100});
    auto& panel = SceneObject::Create("panel").AddComponent<TestPanel>();
    UiFrame();
    Tap({-420, 290});
    EXPECT_EQ(panel.Clicks, 1);
    EXPECT_EQ(Told(), "");
    // The button is 30 high, so 30 units lower is just past it and the press goes through to the
    // element behind.
    Tap({-420, 260});
    EXPECT_EQ(panel.Clicks, 1);
    EXPECT_NE(Told(), "");
    const GuiStyle style;
    EXPECT_GT(style.CursorPosition({0, 0, 200, 20}, "abc", 3).x, style.CursorPosition({0, 0, 200, 20}, "abc", 1).x);
}

TEST_F(PointerTest, EachPhaseOfATouchIsSeen) {
    // All three events wait before the first frame runs. They are dealt out one phase a frame,
    // otherwise the short first touch would be lost; the fourth frame finds the second finger
    // resting.
    InputFeed::TouchDown(3, {10, 10});
    InputFeed::TouchUp(3, {20, 10});
    InputFeed::TouchDown(3, {30, 10});
    std::vector<TouchPhase> phases;
    for (int32_t i = 0; i < 4; ++i) {
        UiFrame();
        for (const Touch& touch : Input::Touches()) phases.push_back(touch.Phase);
    }
    EXPECT_EQ(phases, (std::vector{TouchPhase::Began, TouchPhase::Ended, TouchPhase::Began, TouchPhase::Stationary}));
    // A key struck and let go between two frames still counts as held for one frame, so code that
    // asks once a frame notices it.
    InputFeed::Key(KeyCode::Space, true);
    InputFeed::Key(KeyCode::Space, false);
    UiFrame();
    EXPECT_TRUE(Input::KeyDown(KeyCode::Space) && Input::Key(KeyCode::Space));
    UiFrame();
    EXPECT_FALSE(Input::Key(KeyCode::Space));
}

TEST_F(PointerTest, ASlowFrameTypesAllStrokesAndLeavesNoKeyHeld) {
    InputFeed::Key(KeyCode::A, true);
    UiFrame();
    // The first press was seen in the frame above and is not counted. Of up, down, up only the
    // second press remains, hence one. The typing list keeps keys and text in the order they came;
    // text has no key and shows as None.
    for (const bool down : {false, true, false}) InputFeed::Key(KeyCode::A, down);
    InputFeed::Text("a");
    InputFeed::Key(KeyCode::Backspace, true);
    int32_t presses = 0;
    std::vector<KeyCode> typed;
    for (int32_t frame = 0; frame < 4; ++frame) {
        UiFrame();
        presses += Input::KeyDown(KeyCode::A);
        for (const Input::Keystroke& stroke : Input::Typing()) typed.push_back(stroke.Key);
    }
    EXPECT_EQ(presses, 1);
    EXPECT_FALSE(Input::Key(KeyCode::A));
    EXPECT_EQ(typed, (std::vector{KeyCode::A, KeyCode::None, KeyCode::Backspace}));
}

TEST_F(PointerTest, TheMouseMakesTapsPinchesAndPairsOfFingers) {
    Input::SetMouseAsTouches(true);
    // It reads two touches, so it may be called only while there are two.
    const auto distance = [] { return Length(Input::Touches()[1].Position - Input::Touches()[0].Position); };
    Target<PressHearer>("button");
    InputFeed::MouseMove(Pixel({0, 0}));
    InputFeed::MouseButton(0, true);
    InputFeed::MouseButton(0, false);
    InputFeed::MouseMove(Pixel({0, 300})); // A slow frame hears of all this at once.
    UiFrame();
    // An assertion that stops the test, as the next line reads the first touch.
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].Phase, TouchPhase::Began);
    UiFrame();
    // The press and release count where the mouse was then, on the button, although it is already
    // 300 away when the frame runs.
    EXPECT_EQ(Told(), "button.enter button.down button.up button.click button.exit");
    UiFrame();
    EXPECT_TRUE(Input::Touches().empty());

    InputFeed::MouseMove(Pixel({0, 0}));
    InputFeed::MouseButton(0, true);
    UiFrame();
    InputFeed::LoseMouse(); // to another window
    UiFrame();
    UiFrame();
    EXPECT_EQ(Told(), "button.enter button.down button.up button.exit");
    EXPECT_TRUE(Input::Touches().empty());

    // One notch becomes two fingers that live for a few frames: they land, move 50 pixels apart,
    // end, and are gone in the fourth frame.
    InputFeed::Wheel({0, 1});
    UiFrame();
    ASSERT_EQ(Input::Touches().size(), 2u);
    const float before = distance();
    UiFrame();
    EXPECT_NEAR(distance() - before, 50, 0.01f);
    EXPECT_TRUE(events->AnyTouchOver());
    UiFrame();
    EXPECT_EQ(Input::Touches()[0].Phase, TouchPhase::Ended);
    UiFrame();
    EXPECT_TRUE(Input::Touches().empty());
    EXPECT_EQ(Told(), ""); // a pinch over a button presses nothing

    // The right button puts down two fingers. Moving up by 40 carries the pair along by 40, while
    // 100 sideways turns it to 30 degrees.
    InputFeed::MouseButton(1, true);
    UiFrame();
    const Vector2 start = Input::Touches()[0].Position;
    InputFeed::MouseMove(Pixel({0, 40}));
    UiFrame();
    EXPECT_EQ(Input::Touches().size(), 2u);
    EXPECT_NEAR(Input::Touches()[0].Position.y - start.y, 40, 0.01f);
    InputFeed::MouseMove(Pixel({100, 40}));
    UiFrame();
    const Vector2 across = Input::Touches()[1].Position - Input::Touches()[0].Position;
    // A sideways move turns the pair.
    EXPECT_NEAR(std::atan2(across.y, across.x) * Maths::ToDegrees, 30, 0.01f);
    InputFeed::MouseButton(1, false);
    UiFrame();
    UiFrame();

    // Now the mouse is plain again: no touches, the button is read directly, and a notch is 0.1 on
    // the axis, so -2 gives -0.2.
    Input::SetMouseAsTouches(false);
    InputFeed::MouseButton(0, true);
    InputFeed::Wheel({0, -2});
    UiFrame();
    EXPECT_TRUE(Input::Touches().empty());
    EXPECT_TRUE(Input::MouseButton(0));
    EXPECT_NEAR(Input::AxisValue("Mouse ScrollWheel"), -0.2f, 1e-6f);
}

} // namespace orvanta
