// For the tests of this folder: a canvas before a camera, and frames and fingers by hand.
#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/DrawSystem.h"
#include "engine/scene/SceneTest.h"
#include "engine/scene/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Ui.h"
#include "engine/ui/input/EventSystem.h"
#include "engine/ui/input/InputFeed.h"

namespace orvanta {

// Sets up a camera, a canvas and an event system for each test. The gesture helpers put one event
// into InputFeed and run one frame, so a finger's speed is its step divided by 0.02 seconds.
class UiTest : public SceneTest {
protected:
    // One canvas unit is one pixel and one world unit; (0, 0) lies in the middle of the screen.
    UiTest() {
        // The feed is static and outlives a test, so it is emptied before and after each one.
        InputFeed::Clear();
        Input::SetMouseAsTouches(false);
        Screen::SetResolution(960, 640, false);
        SceneObject& eye = SceneObject::Create("UICamera");
        eye.GetTransform().SetPosition({0, 0, -100});
        camera = &eye.AddComponent<Camera>();
        camera->SetOrthographic(true);
        // Half the height of the view: 320 gives 640 units on 640 pixels, hence one unit to a
        // pixel.
        camera->SetOrthographicSize(320);
        canvas = &MakeCanvas("MainCanvas");
        events = &SceneObject::Create("EventSystem").AddComponent<EventSystem>();
    }
    ~UiTest() override { InputFeed::Clear(); }
    void TearDown() override { Lifecycle::EndAll(); } // handlers of the test may still write into it

    Canvas& MakeCanvas(std::string_view name) {
        SceneObject& object = SceneObject::Create(name);
        auto& scaler = object.AddComponent<CanvasScaler>();
        scaler.SetMode(CanvasScaleMode::ScaleWithScreenSize);
        auto& made = object.AddComponent<Canvas>();
        made.SetWorldCamera(camera);
        return made;
    }
    template <class T>
    T& Make(std::string_view name, Transform* parent = nullptr, Vector2 place = {}, Vector2 size = {100, 100}) {
        SceneObject& object = SceneObject::Create(name, parent ? parent : &canvas->GetTransform());
        // The rectangle gets its size and place before the component is added, so the component
        // starts with its final measures. Asking for a RectTransform returns this one instead of
        // adding a second.
        RectTransform& rectangle = RectTransform::AddTo(object);
        rectangle.SetSizeDelta(size);
        rectangle.SetAnchoredPosition(place);
        if constexpr (std::is_same_v<T, RectTransform>)
            return rectangle;
        else
            return object.AddComponent<T>();
    }
    void UiFrame(float seconds = 0.02f) { Frame(seconds, /*isDrawing=*/true); }
    // Moves the origin from the middle of the screen to its corner: on 960 x 640, (0, 0) becomes
    // (480, 320) and (-100, 50) becomes (380, 370).
    static Vector2 Pixel(Vector2 place) { return place + Vector2{float(Screen::Width()), float(Screen::Height())} / 2; }
    void Press(Vector2 place, int32_t finger = 0) {
        InputFeed::TouchDown(finger, Pixel(place));
        UiFrame();
    }
    void MoveTo(Vector2 place, int32_t finger = 0) {
        InputFeed::TouchMove(finger, Pixel(place));
        UiFrame();
    }
    void Release(Vector2 place, int32_t finger = 0) {
        InputFeed::TouchUp(finger, Pixel(place));
        UiFrame();
    }
    // Press and release fall into two frames, as they would with a real finger.
    void Tap(Vector2 place) {
        Press(place);
        Release(place);
    }

    Camera* camera = nullptr;
    Canvas* canvas = nullptr;
    EventSystem* events = nullptr;
};

} // namespace orvanta
