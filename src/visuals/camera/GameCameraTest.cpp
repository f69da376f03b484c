/*
 * Drives the game's own camera rig with simulated fingers, mouse, wheel and keys, and checks where
 * the view ends up and which gestures are reported. The fixture hangs listeners on the drag
 * control, and each adds a word to one string. A test feeds input, steps frames of a chosen
 * length, and compares the words through Told, which also empties the string for the next check.
 * Other tests leave the fingers aside and look at map modes, switching between cameras, the order
 * of bubbles and hiding the interface.
 */
#include "visuals/camera/GameCamera.h"
#include "config/ConfigLoader.h"
#include "engine/draw/Camera.h"
#include "engine/motion/VirtualCamera.h"
#include "engine/scene/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/input/EventSystem.h"
#include "engine/world/Collider.h"
#include "platform/device/iOSForceTouchSingleton.h"
#include "ui/forms/UiFormsTest.h"
#include "ui/graphics/GUISwitcher.h"
#include "ui/motion/FlyAwayFromAsteroid.h"
#include "visuals/bubbles/BubblesRotation.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraLimitControl.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/CameraSwitcher.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/TouchControl.h"
#include "visuals/controllers/RendererVisibilityObserver.h"

namespace orvanta {
namespace {

class GameCameraTest : public UiFormsTest { // the game's own rig, under fingers
protected:
    GameCameraTest() {
        Input::SetMouseAsTouches(false);
        Screen::SetResolution(960, 640, false);
        StaticDependenciesHolder::GameCamera = rig;
        // The rig has to start first: with LockOnStart set its OnStart locks the camera, and an
        // earlier unlock would be undone.
        Pass(0.1f);
        rig.UnlockCamera();
        // The tests of taps and drags choose their distances around this number of pixels.
        drag.minDragPoint = 20;
        drag.OnTouchCallback.Add([this](const Ray&, float) { told += "tap "; });
        drag.OnDragCallback.Add([this](const Vector3&) { told += "drag "; });
        drag.OnPreStationaryCallback.Add([this](const Vector3&) { told += "almost "; });
        drag.OnStationaryCallback.Add([this](const Vector3&) { told += "rests "; });
        drag.OnAutoTouchCallback.Add([this](const Vector3&) { told += "again "; });
    }
    ~GameCameraTest() override {
        StaticDependenciesHolder::GameCamera.Clear();
        // Some tests end with a finger still down, and it must not reach the next one.
        InputFeed::Clear();
    }
    void Pass(float seconds) {
        // Whole frames only, with a rest rounded up: 0.04 makes two frames, 0.05 makes three.
        for (; seconds > 0; seconds -= 0.02f) Frame(0.02f);
    }
    void Press(Vector2 pixel, int32_t finger = 0) {
        InputFeed::TouchDown(finger, pixel);
        Pass(0.04f);
    }
    void Move(Vector2 pixel, int32_t finger = 0) {
        InputFeed::TouchMove(finger, pixel);
        Pass(0.04f);
    }
    void Release(Vector2 pixel, int32_t finger = 0) {
        InputFeed::TouchUp(finger, pixel);
        // Longer than a press or a move, so that what follows from lifting the finger has frames
        // to be told in.
        Pass(0.08f);
    }
    std::string Told() { return std::exchange(told, {}); }
    static void ExpectNear(const Vector3& found, const Vector3& wanted, float tolerance) {
        EXPECT_LT(Length(found - wanted), tolerance) << found.x << " " << found.y << " " << found.z << " is not "
                                                     << wanted.x << " " << wanted.y << " " << wanted.z;
    }

    // They are the program's only ones, and this program has had them in an earlier test.
    SceneObject& hands = SceneObject::Create("Hands").AddComponent<TouchControl>().GetSceneObject();
    iOSForceTouchSingleton& force = hands.AddComponent<iOSForceTouchSingleton>();
    // Members are initialised in the order of their declaration, and the next two are taken from
    // this one, so it must stay above them.
    GameCamera& rig = Service<GameCamera>();
    CameraDragControl& drag = *rig.DragControl();
    CameraHeightControl& height = *rig.HeightControl();
    std::string told;
};

struct Watcher {
    void Hear(bool visible) { told += visible ? "comes " : "goes "; }
    std::string told;
};

TEST_F(GameCameraTest, AnObserverTellsWhenItsObjectComesIntoThePictureAndLeavesIt) {
    SceneObject& building = SceneObject::Create("Building");
    building.AddComponent<BoxCollider>();
    Watcher watcher;
    building.AddComponent<RendererVisibilityObserver>().VisibleChanged.Add(&watcher, &Watcher::Hear);
    // The pixel is the middle of the 960 by 640 screen, so the first place is in the picture and
    // the second far outside it.
    const Vector3 seen = drag.GroundPointUnder({480, 320}), away = seen + Vector3{500, 0, 500};
    for (const Vector3& place : {seen, away, seen}) {
        building.GetTransform().SetPosition(place);
        Pass(0.1f);
    }
    // Each place is held for several frames but gives one word: only changes are told.
    EXPECT_EQ(watcher.told, "comes goes comes ");
    DestroyObject(&building);
}

TEST_F(GameCameraTest, TheGroundStaysUnderTheFinger) {
    // Taken before the press; the same ground must lie under the finger at its last pixel.
    const Vector3 held = drag.GroundPointUnder({500, 300});
    Press({500, 300});
    for (const float x : {530, 570, 620}) Move({x, 340});
    // The finger rests while the view catches up with it.
    Pass(2);
    ExpectNear(drag.GroundPointUnder({620, 340}), held, 0.05f);
    EXPECT_EQ(drag.Position().y, 0);

    // The finger goes far past the edge of the map.
    for (int32_t i = 0; i < 40; ++i) Move({i % 2 ? 620.0f : 10000.0f, 340});
    Vector3 inside = drag.Position();
    // UpdateLimits changes the point it is given. A place already within the limits comes back as
    // it was, so equality shows that the drag did not carry the rig outside.
    rig.LimitControl()->UpdateLimits(inside);
    EXPECT_EQ(inside, drag.Position());
}

// As when the program is closed right after a battle
TEST_F(GameCameraTest, AFlightFromTheAsteroidEndsWithTheCamera) {
    // Held apart from the rig, as it is read after the rig's object is destroyed.
    const Ref<Transform> place(&rig.GetTransform());
    FlyAwayFromAsteroid away;
    away.Start(/*interval=*/2);
    // Half of the flight. The checks below end about 1.5 seconds after its start, when a flight
    // that went on would still be moving the place.
    Pass(1);
    DestroyObject(&rig.GetSceneObject());
    Pass(0.02f);
    const Vector3 high = place->LocalPosition();
    // Shows that the flight had really begun; otherwise the equality below would prove nothing.
    EXPECT_GT(high.y, 1);
    Pass(0.5f);
    EXPECT_EQ(place->LocalPosition(), high);
}

TEST_F(GameCameraTest, AFingerTapsOrDragsByItsWay) {
    // The limit is 20 pixels, and it belongs to the drag: 19 is still a tap, 20 is not.
    for (const auto& [way, wanted] : {std::pair(0.0f, "tap "), {19, "tap "}, {20, "drag "}, {21, "drag "}}) {
        Press({400, 300});
        if (way != 0) Move({400 + way, 300});
        Release({400 + way, 300});
        EXPECT_EQ(Told(), wanted) << way;
        // Otherwise the next press, at the same pixel, could pass for the second half of a double
        // tap.
        Pass(drag.doubleTouchMaxTime);
    }
}

TEST_F(GameCameraTest, ADoubleTapIsOneTapButOnNeighboursOrInABattle) {
    const auto tapTwice = [&](const Vector3& first, const Vector3& second) {
        for (const Vector3& place : {first, second}) {
            // The pixel is worked out anew for each tap, so the places stay true to the ground
            // even if the view has moved in between.
            const Vector3 pixel = rig.MainCamera()->WorldToScreen(place);
            Press({pixel.x, pixel.y});
            Release({pixel.x, pixel.y});
        }
        // The count of taps is read only after the time for a second one has run out.
        Pass(drag.doubleTouchMaxTime);
        return Told();
    };
    // The first two lie about 0.28 apart and count as one tap; the first and the last are 1 apart
    // and count as two.
    const Vector3 cell{0.5f, 0, 0.5f}, besideMiddle{0.7f, 0, 0.3f}, neighbour{1.5f, 0, 0.5f};
    EXPECT_EQ(tapTwice(cell, besideMiddle), "tap ");
    EXPECT_EQ(tapTwice({0.95f, 0, 0.5f}, {1.05f, 0, 0.5f}), "tap "); // a finger that trembles between two cells
    EXPECT_EQ(tapTwice(cell, neighbour), "tap tap ");

    Press({400, 300}); // The view goes to what is tapped, and other things come under the finger.
    Release({400, 300});
    // The pixel stays the same while the ground under it shifts by 3, and the second tap must
    // still be swallowed.
    drag.SetPosition(drag.Position() + Vector3{3, 0, 0});
    Press({400, 300});
    Release({400, 300});
    Pass(drag.doubleTouchMaxTime);
    EXPECT_EQ(Told(), "tap ");

    // Now even two taps on the very same point are both told.
    drag.DoubleClickEnabled = false;
    EXPECT_EQ(tapTwice(cell, cell), "tap tap ");
}

// Slow frames do not show the moment in which no finger is there.
TEST_F(GameCameraTest, WhatFollowsAtOnceBeginsAnew) {
    constexpr float slow = 0.1f;
    // Each press comes in the frame right after the last release. The places are 120 pixels apart,
    // so no two of them make a double tap.
    for (const float x : {300, 420, 540}) {
        InputFeed::TouchDown(0, {x, 300});
        Frame(slow);
        InputFeed::TouchUp(0, {x, 300});
        Frame(slow);
    }
    Frame(slow);
    EXPECT_EQ(Told(), "tap tap tap ");

    std::vector<float> ways;
    // One swipe gives the measure for three. Each goes from 300 to 380, and its last 40 pixels
    // come together with the lifting. Were a new press at 300 taken for a move from 380, the view
    // would be pulled back and the three would not add up.
    for (const int32_t swipes : {1, 3}) {
        Pass(2);
        const Vector3 before = drag.Position();
        for (int32_t i = 0; i < swipes; ++i) {
            InputFeed::TouchDown(0, {300, 300});
            Frame(slow);
            InputFeed::TouchMove(0, {340, 300});
            Frame(slow);
            InputFeed::TouchUp(0, {380, 300});
            Frame(slow);
        }
        Pass(2);
        ways.push_back(Length(drag.Position() - before));
    }
    EXPECT_NEAR(ways[1], 3 * ways[0], 0.1f);
    // Drops the words of the swipes before the mouse has its turn.
    Told();

    Input::SetMouseAsTouches(true);
    for (const int32_t button : {0, 1}) {
        const Vector3 forward = rig.GetTransform().Forward();
        InputFeed::MouseMove({300, 300});
        // A notch of the wheel just before the press must spoil neither the tap nor the turn.
        InputFeed::Wheel({0, 1});
        Frame(slow);
        InputFeed::MouseButton(button, true);
        Frame(slow);
        // Only the right button moves, in five steps from 350 to 550; for the left one the loop
        // does not run at all.
        for (float x = 350; button == 1 && x < 600; x += 50) {
            InputFeed::MouseMove({x, 300});
            Frame(slow);
        }
        InputFeed::MouseButton(button, false);
        Pass(0.5f);
        EXPECT_EQ(Told(), button == 0 ? "tap " : "");
        // Compares two answers: the view has turned if, and only if, the right button was held.
        EXPECT_EQ(Length(rig.GetTransform().Forward() - forward) > 0.3f, button == 1);
    }
}

TEST_F(GameCameraTest, ARestingFingerIsToldInSteps) {
    drag.AutoTouchEnabled = true;
    Press({400, 300});
    // The press took 0.04 already, so the three checks come at about 0.24, 0.54 and 1.04 seconds.
    // Told empties the words each time, so a step that was told twice would show.
    Pass(0.2f);
    EXPECT_EQ(Told(), "almost ");
    Pass(0.3f);
    EXPECT_EQ(Told(), "rests ");
    Pass(0.5f);
    EXPECT_EQ(Told(), "again again again ");
    Release({400, 300});
}

TEST_F(GameCameraTest, APinchZoomsAndLeavesNoTap) {
    // From the middle there is room to zoom either way.
    height.SetPercent(0.5f);
    Press({400, 300});
    Press({500, 300}, 1);
    // Whatever the two presses said is dropped; from here on the pinch has to stay silent.
    Told();
    // The gap between the fingers grows from 100 to 260 pixels, which lowers the percentage and so
    // brings the view nearer.
    for (const float x : {540, 600, 660}) Move({x, 300}, 1);
    EXPECT_TRUE(height.zooming() && !drag.CameraDrag());
    Release({660, 300}, 1);
    EXPECT_LT(height.TargetPercent(), 0.2f);
    // The finger that stays down takes up the drag again once the other is gone.
    EXPECT_TRUE(!height.zooming() && drag.CameraDrag());
    Release({400, 300});
    // The first finger never moved, yet its lifting is no tap, because it took part in a pinch.
    EXPECT_EQ(Told(), "");
    // The silence ends with the pinch: a new touch is an ordinary tap.
    Press({400, 300});
    Release({400, 300});
    EXPECT_EQ(Told(), "tap ");
}

TEST_F(GameCameraTest, TheMouseTurnsTheViewAboutItsMiddle) {
    Input::SetMouseAsTouches(true);
    const Vector2 middle{480, 320};
    const Vector3 before = drag.GroundPointUnder(middle), forward = rig.MainCamera()->GetTransform().Forward();
    const auto moveTo = [this](float x) {
        InputFeed::MouseMove({x, 500});
        Pass(0.04f);
    };
    // The mouse is brought to its starting pixel before the button goes down, so this way is no
    // part of the turn.
    moveTo(300);
    InputFeed::MouseButton(1, true);
    Pass(0.04f);
    // Goes 400 pixels sideways at one height while the button is held.
    for (float x = 300; x <= 700; x += 20) moveTo(x);
    Pass(0.5f);
    EXPECT_GT(Length(rig.MainCamera()->GetTransform().Forward() - forward), 0.5f);
    // The direction has changed by more than 0.5, but the ground in the middle of the screen may
    // shift by less than that.
    ExpectNear(drag.GroundPointUnder(middle), before, 0.5f);
    InputFeed::MouseButton(1, false);
    Pass(0.5f);
    // Letting the button go must not move the view either.
    ExpectNear(drag.GroundPointUnder(middle), before, 0.5f);
    EXPECT_EQ(Told(), "");
}

TEST_F(GameCameraTest, KeysMoveTheMapButNothingThatAFingerHolds) {
    Input::SetMouseAsTouches(true);
    // A word for things carried by a finger; it has to be missing while only the key moves the
    // map.
    rig.RaycastControl()->OnDragCallback.Add([this](const Vector3&) { told += "carried "; });
    const Vector3 before = drag.Position();
    InputFeed::Key(KeyCode::W, true);
    Pass(0.5f);
    EXPECT_GT(Length(drag.Position() - before), 1);
    EXPECT_EQ(Told().find("carried"), std::string::npos);
    InputFeed::MouseButton(0, true); // He taps meanwhile.
    Pass(0.06f);
    InputFeed::MouseButton(0, false);
    Pass(0.06f);
    // Only searched for, since the key is still down and other words may stand beside it.
    EXPECT_NE(Told().find("tap"), std::string::npos);
    InputFeed::Key(KeyCode::W, false);
}

// The same hands before a usual, a slow and a fast screen
TEST_F(GameCameraTest, AGestureDoesTheSameHoweverManyFramesItTakes) {
    // The event system, canvas and list serve the last gesture only; the others act on the rig.
    SceneObject::Create("EventSystem").AddComponent<EventSystem>();
    auto& eye = SceneObject::Create("Eye").AddComponent<Camera>();
    eye.SetOrthographic(true);
    eye.SetOrthographicSize(320);
    eye.GetTransform().SetPosition({0, 0, -100});
    SceneObject& canvas = SceneObject::Create("Canvas");
    canvas.AddComponent<Canvas>().SetWorldCamera(&eye);
    const auto make = [](std::string_view name, Transform& parent, Vector2 size) -> RectTransform& {
        RectTransform& place = RectTransform::AddTo(SceneObject::Create(name, &parent));
        place.SetSizeDelta(size);
        return place;
    };
    RectTransform& window = make("List", canvas.GetTransform(), {200, 300});
    window.GetSceneObject().AddComponent<Image>();
    auto& list = window.GetSceneObject().AddComponent<ScrollRect>();
    // Far longer than the window, so a flick has a long way to run before the end of the list.
    list.SetContent(&make("Content", window, {200, 20000}));

    using Places = std::vector<Vector2>;
    // Runs from 0 to 1 with no speed at either end: a quarter of the time gives about 0.16 of the
    // way, half gives half. The hand is thus at rest when it lets go, and no swing is left over.
    const auto slowly = [](float share) { return share * share * (3 - 2 * share); };
    // Changes between 0 and 1 with every fiftieth of the gesture: 0.03 gives 1, 0.05 gives 0.
    const auto tremble = [](float share) { return float(int32_t(share * 50) % 2); }; // a pixel beside the line
    const auto sideways = [&](float share) { return Places{{300 + 150 * slowly(share), 320 + tremble(share)}}; };
    const auto down = [&](float share) { return Places{{300 + tremble(share), 320 - 90 * slowly(share)}}; };
    // Gives the sum of the notches so far; the feeding below turns it into steps.
    const auto notches = [](float share) { return Places{{0, -3 * share}}; };
    const auto around = [&](float share) {
        // Both fingers lie opposite each other about the middle and turn by one radian, their
        // distance changing by no more than the tremble.
        const Vector2 arm = Vector2{std::cos(slowly(share)), std::sin(slowly(share))} * (150 + tremble(share));
        return Places{Vector2{480, 320} - arm, Vector2{480, 320} + arm};
    };
    const auto wider = [&](float share) {
        // Turns by one radian too, while the gap doubles from 200 to 400 pixels, so the zoom has
        // to be noticed within the turn.
        const Vector2 arm = Vector2{std::cos(share), std::sin(share)} * (100 + 100 * share);
        return Places{Vector2{480, 320} - arm, Vector2{480, 320} + arm};
    };
    const auto apart = [&](float share) {
        return Places{{380 - 50 * slowly(share), 320 + tremble(share)}, {580 + 50 * slowly(share), 320}};
    };
    // Even speed to the last moment, so the finger is still moving when it lifts. The list has to
    // run more than 300 although the finger goes only 150.
    const auto swipe = [](float share) { return Places{{480, 250 + 150 * share}}; };

    enum Hand { Fingers, RightButton, Wheel };
    const struct {
        std::string_view Name;
        Hand Uses;
        float Seconds;
        std::function<Places(float share)> At;
        std::function<float()> Outcome;
        // The smallest change that counts. It also keeps the division by the usual outcome below
        // away from zero.
        float Least;
    } gestures[] = {
        {"a turn by mouse", RightButton, 2, sideways, [this] { return rig.GetTransform().Forward().x; }, 0.5f},
        {"a quick turn by mouse", RightButton, 0.3f, sideways, [this] { return rig.GetTransform().Forward().x; }, 0.5f},
        {"a tilt by mouse", RightButton, 2, down, [this] { return rig.ViewControl()->Angle(); }, 10},
        {"the wheel", Wheel, 0.3f, notches, [this] { return height.Percent(); }, 0.4f},
        {"a turn", Fingers, 2, around, [this] { return rig.GetTransform().Forward().x; }, 0.5f},
        {"a pinch", Fingers, 2, apart, [this] { return height.Percent(); }, 0.25f},
        {"a pinch within a turn", Fingers, 3, wider, [this] { return height.Percent(); }, 0.25f},
        {"a swipe over the map", Fingers, 0.2f, swipe, [this] { return drag.Position().x; }, 1},
        {"a flick of a list", Fingers, 0.2f, swipe, [&] { return list.Content()->AnchoredPosition().y; }, 300},
    };
    for (const auto& gesture : gestures) {
        const auto feed = [&](TouchPhase phase, const Places& places, const Places& before) {
            // The wheel wants steps and not places, so it gets the difference from the last place;
            // at the beginning that is zero.
            if (gesture.Uses == Wheel) return InputFeed::Wheel(places[0] - before[0]);
            if (gesture.Uses == RightButton) {
                InputFeed::MouseMove(places[0]);
                // The button changes only at the first and the last place; between them the mouse
                // just moves.
                if (phase != TouchPhase::Moved) InputFeed::MouseButton(1, phase == TouchPhase::Began);
                return;
            }
            for (int32_t finger = 0; finger < int32_t(places.size()); ++finger) {
                if (phase == TouchPhase::Began) InputFeed::TouchDown(finger, places[size_t(finger)]);
                // The last place is fed as a move before the finger lifts, so the final step of
                // the way is not lost.
                if (phase != TouchPhase::Began) InputFeed::TouchMove(finger, places[size_t(finger)]);
                if (phase == TouchPhase::Ended) InputFeed::TouchUp(finger, places[size_t(finger)]);
            }
        };
        // Hidden for the other gestures, so that the list cannot take fingers meant for the map.
        canvas.SetActive(gesture.Name == "a flick of a list");
        Input::SetMouseAsTouches(gesture.Uses != Fingers);
        InputFeed::MouseMove({480, 320});
        std::optional<float> usual;
        // The first rate sets the usual outcome, and the slow and the fast one must come within a
        // tenth of it.
        for (const int32_t rate : {60, 10, 144}) {
            // Every run starts from the same view, whatever the last one left behind.
            drag.CameraToDefaultPosition();
            const float seconds = 1 / float(rate);
            Frame(seconds, /*isDrawing=*/true);
            const float before = gesture.Outcome();
            Places last = gesture.At(0);
            feed(TouchPhase::Began, last, last);
            // Runs on for four seconds after the gesture, so that the view or the list comes to
            // rest before it is measured.
            for (float past = 0; past < gesture.Seconds + 4; past += seconds) {
                Frame(seconds, true);
                if (past >= gesture.Seconds) continue;
                // Cut at 1 because frames seldom fit the time: at 144 a second, 0.2 seconds are
                // 28.8 frames, and the 29th would overshoot.
                const float share = std::min(1.0f, (past + seconds) / gesture.Seconds);
                const Places now = gesture.At(share);
                feed(share < 1 ? TouchPhase::Moved : TouchPhase::Ended, now, std::exchange(last, now));
            }
            const float outcome = gesture.Outcome() - before;
            if (!usual) usual = outcome;
            EXPECT_GT(std::abs(outcome), gesture.Least) << gesture.Name << " at " << rate;
            EXPECT_NEAR(outcome / *usual, 1, 0.1f) << gesture.Name << " at " << rate;
        }
    }
}

TEST_F(GameCameraTest, WhoeverTypesIsThere) {
    TouchControl& touches = *TouchControl::instance();
    touches.lastTouchTime = 0;
    Pass(5);
    // Read after five idle seconds; five more without input must leave it as it is.
    const float idleSince = touches.lastTouchTime;
    Pass(5);
    EXPECT_EQ(touches.lastTouchTime, idleSince);
    InputFeed::Text("\u0436"); // a letter that is no key of ours
    Pass(0.04f);
    // Five seconds have passed since the time was read, so 4 leaves a margin and still rules out a
    // stale value.
    EXPECT_GT(touches.lastTouchTime, idleSince + 4);
}

TEST_F(GameCameraTest, AMapModeIsLeftAsItWasEntered) {
    const int32_t mask = rig.MainCamera()->CullingMask();
    const std::vector<Vector3> line = height.positions;
    height.SetPercent(0.3f);
    rig.SetGameCameraMode(CameraMode::Asteroids);
    EXPECT_NE(rig.MainCamera()->CullingMask(), mask);
    EXPECT_EQ(height.positions, height.AsteroidsModePositions);
    EXPECT_EQ(height.Percent(), 0.5f);
    const float distance = 0.5f * Length(height.positions[1] - height.positions[0]);
    rig.SetGameCameraMode(CameraMode::Normal);
    EXPECT_EQ(rig.MainCamera()->CullingMask(), mask);
    EXPECT_EQ(height.positions, line);
    EXPECT_NEAR(height.Percent() * Length(line[1] - line[0]), distance, 0.01f);
    const float percent = height.Percent();
    // This mode keeps the line.
    rig.SetGameCameraMode(CameraMode::SplashScreen);
    rig.SetGameCameraMode(CameraMode::Normal);
    // Exactly equal: the line was not exchanged, so nothing had to be converted.
    EXPECT_EQ(height.Percent(), percent);
}

TEST_F(GameCameraTest, ATouchTakesTheViewBackWithoutAJump) {
    Transform& place = SceneObject::Create("Other").GetTransform();
    VirtualCamera& other = place.GetSceneObject().AddComponent<VirtualCamera>();
    place.SetPosition({-20, 40, -30});
    place.LookAt({3, 0, -5});
    rig.CameraSwitcher()->SetCameraActive(other);
    // Time for the view to pass over to the other camera completely, as the check below needs.
    Pass(5);
    const Transform& seen = rig.MainCamera()->GetTransform();
    // Copies, while the transform itself goes on moving with the camera.
    const Vector3 before = seen.Position(), forward = seen.Forward();
    ExpectNear(before, place.Position(), 0.01f);

    Press({400, 300});
    // A press is enough: the rig is in control before the finger lifts.
    EXPECT_TRUE(rig.CameraSwitcher()->InControl());
    Release({400, 300});
    Pass(5);
    // The direction is held to a close tolerance, the place only to one unit.
    ExpectNear(seen.Forward(), forward, 0.02f);
    ExpectNear(seen.Position(), before, 1);
}

TEST_F(GameCameraTest, BubblesLieOverThoseFartherAwayWhicheverCameFirst) {
    const Vector3 eye = rig.MainCamera()->GetTransform().Position();
    SceneObject& canvas = SceneObject::Create("Bubbles");
    // The last two bubbles come later.
    for (const float distance : {20, 40, 10, 50, 30}) {
        // The first three are put in order before the others arrive, so late comers have to find
        // their place among bubbles already sorted.
        if (distance == 50) Pass(0.1f);
        SceneObject& bubble = SceneObject::Create(std::to_string(int32_t(distance)));
        bubble.GetTransform().SetParent(&canvas.GetTransform(), /*keepWorld=*/false);
        bubble.AddComponent<BubblesRotation>().no_obj_transform_position = eye + Vector3{0, 0, distance};
    }
    Pass(0.1f);
    std::string order;
    for (int32_t i = 0; i < canvas.GetTransform().ChildCount(); ++i)
        order += canvas.GetTransform().Child(i).GetSceneObject().Name() + " ";
    // Later children are drawn over earlier ones, so the nearest bubble has to stand last.
    EXPECT_EQ(order, "50 40 30 20 10 ");
    DestroyObject(&canvas);
}

TEST_F(GameCameraTest, TwoTapsHideTheInterfaceAndTwoMoreBringItBack) {
    // The fixture does not clear this one, so the test does it itself at its end.
    StaticDependenciesHolder::ConfigLoader = Service<ConfigLoader>();
    auto& switcher = SceneObject::Create("Switcher").AddComponent<GUISwitcher>();
    const SceneObject& interface = StaticDependenciesHolder::UICamera->GetSceneObject();
    const std::pair before(drag.DragLerpSpeed, height.heightPinchSpeed);
    const float heightBefore = rig.MainCamera()->GetTransform().Position().y;
    const auto tapTwice = [&](float seconds) {
        // Keeps the pairs apart, or the last tap of one could join with the first of the next.
        Pass(1);
        switcher.Tap();
        Pass(seconds);
        switcher.Tap();
    };
    // The two taps are too slow.
    tapTwice(0.5f);
    EXPECT_TRUE(interface.ActiveSelf());
    // A gap of 0.2 seconds makes a pair where 0.5 did not.
    tapTwice(0.2f);
    EXPECT_FALSE(interface.ActiveSelf());
    EXPECT_TRUE(rig.IsTutorMode());
    EXPECT_NE(std::pair(drag.DragLerpSpeed, height.heightPinchSpeed), before);
    Pass(1);
    // Tutor mode changes limits and speeds, but the view must stay at about the height it had.
    EXPECT_NEAR(rig.MainCamera()->GetTransform().Position().y, heightBefore, 0.5f);
    tapTwice(0.2f);
    EXPECT_TRUE(interface.ActiveSelf());
    EXPECT_FALSE(rig.IsTutorMode());
    // Both speeds come back exactly, not merely near to what they were.
    EXPECT_EQ(std::pair(drag.DragLerpSpeed, height.heightPinchSpeed), before);
    StaticDependenciesHolder::ConfigLoader.Clear();
}

} // namespace
} // namespace orvanta
