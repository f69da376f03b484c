// What a journey sees of the screen, and how it touches it.
#include "practice/journey/Journey.h"
#include "app/root/AppViews.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Screen.h"
#include "engine/ui/input/InputFeed.h"
#include "engine/ui/text/Text.h"
#include "practice/journey/ScreenChecks.h"
#include "views/map/MapView.h"
#include "views/map/SeenObject.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {
namespace {

// Scripts count in doubles, and the braces would refuse to narrow them to floats without the
// casts.
Vector2 Pixel(double x, double y) {
    return {float(x), float(y)};
}

Ref<ScriptTable> PlaceFor(ScriptHost& script, Vector2 pixel) {
    Ref<ScriptTable> place = script.NewTable();
    place->Set("x", pixel.x);
    place->Set("y", pixel.y);
    return place;
}

// The depth that the camera gives is dropped. Having no camera is an error here, whereas ObjectAt
// answers null for it.
Vector2 PixelOf(const Vector3& point) {
    const Camera* camera = StaticDependenciesHolder::GameCamera->MainCamera();
    if (!camera) throw Error("No camera shows a map");
    const Vector3 pixel = camera->WorldToScreen(point);
    return {pixel.x, pixel.y};
}

// It sends a ray from the camera through the pixel, so it gives the object that is seen there, not
// the one whose cells lie there. Null means that nothing was hit, or that no map or camera is
// there.
const MapObject* ObjectAt(Vector2 pixel) {
    const MapView* view = factorySlotContainer->Get<AppViews>().GetCurrentMapView();
    const Camera* camera = StaticDependenciesHolder::GameCamera->MainCamera();
    return view && camera ? SeenObject::On(camera->ScreenToRay(pixel), *view).Object : nullptr;
}

// Where a player sees it: others may hide its middle.
Vector2 PixelOfObject(int32_t id) {
    const MapView* view = factorySlotContainer->Get<AppViews>().GetCurrentMapView();
    if (!view) throw Error("No map is shown");
    const MapObject* object = view->GetObjOrAsteroidById(id);
    if (!object) throw Error("The map has no object " + std::to_string(id));
    if (object == view->Ship.get() && object->GameObject()) // It flies far from its cells.
        return PixelOf(object->GameObject()->GetTransform().Position());
    if (const SceneObject* model = object->IsZergBuilding() ? object->ObjectTransformOverridenForBubbles() : nullptr)
        return PixelOf(model->GetTransform().Position()); // The hive is a scene of its own.
    // From here on the search is for a pixel at which ObjectAt finds this very object, so that a
    // tap there doesn't land on a neighbour.
    const Vector3 middle = object->GetTutorialPosition();
    // Up to 15 points are tried, the lowest height first and at each height the middle before the
    // sides. For an object 3 cells wide the sides lie 1.2 to the left and right of the middle.
    for (const float height : {0.f, 0.5f, 1.f, 1.5f, 2.f}) {
        for (const float aside : {0.f, -0.4f, 0.4f}) {
            const Vector2 pixel = PixelOf(middle + Vector3{aside * float(object->Width()), height, 0});
            if (ObjectAt(pixel) == object) return pixel;
        }
    }
    // Other objects hide all the points that were tried. The middle is still the best guess, and a
    // caller can learn from object_at what really lies there.
    return PixelOf(middle);
}

} // namespace

void Journey::AddEyes() {
    // Play has made the host before it calls this. The lambdas that capture script by reference
    // hold the host itself and not this local name, so they work after the function has returned.
    ScriptHost& script = *_script;
    script.SetFunction("sees", [](std::string name) { return ScreenChecks::Find(name) != nullptr; });
    // It gives "" when the element is not on the screen.
    script.SetFunction("text_of", [](std::string name) {
        const SceneObject* object = ScreenChecks::Find(name);
        const Text* text = object ? object->GetComponent<Text>() : nullptr;
        return text ? text->GetText() : std::string();
    });
    // All that an element and its parts say, each text behind a bar.
    script.SetFunction("texts_of", [](std::string name) {
        const SceneObject* object = ScreenChecks::Find(name);
        std::string all;
        // An element with the labels "Buy" and "50" gives "|Buy|50". Hidden and empty texts are
        // left out, and an element that isn't there gives "".
        for (const Text* text : object ? object->GetComponentsBelow<Text>(Search::ActiveOnly) : std::vector<Text*>())
            if (text->IsActiveAndEnabled() && !text->GetText().empty()) all += '|' + text->GetText();
        return all;
    });
    script.SetFunction("count_of", [](std::string name, std::string part) {
        const SceneObject* object = ScreenChecks::Find(name);
        int32_t count = 0;
        // Copies made from a template carry "(Clone)" in their names, so "Row(Clone)" counts as a
        // "Row". Only active parts count, and a missing element gives 0.
        for (const Transform* each :
             object ? object->GetComponentsBelow<Transform>(Search::ActiveOnly) : std::vector<Transform*>())
            count += Strings::Replace(each->GetSceneObject().Name(), "(Clone)", "") == part;
        return count;
    });
    script.SetFunction("place_of", [&](std::string name) {
        return PlaceFor(script, ScreenChecks::MiddleOf(ScreenChecks::Required(name)));
    });
    script.SetFunction("place_of_object", [&](int32_t id) { return PlaceFor(script, PixelOfObject(id)); });
    script.SetFunction("object_at", [](double x, double y) { // its id, or 0
        const MapObject* object = ObjectAt(Pixel(x, y));
        return object ? object->ObjectId() : 0;
    });
    script.SetFunction("place_of_cell", [&](double x, double y) {
        // A cell's corner is at its whole numbers, and the half leads to its middle: cell 3, 4
        // becomes the ground point 3.5, 0, 4.5.
        return PlaceFor(script, PixelOf({float(x) + 0.5f, 0, float(y) + 0.5f}));
    });
    script.SetFunction("middle", [&] { return PlaceFor(script, Pixel(Screen::Width() / 2., Screen::Height() / 2.)); });
    // Where a finger goes for it, and what is in its way or "". The touch may be meant for another element.
    script.SetFunction("touch_of", [&](std::string name, std::optional<std::string> taker) {
        const SceneObject *object = ScreenChecks::Find(name), *other = taker ? ScreenChecks::Find(*taker) : nullptr;
        // This answer stands when the element isn't found, and also when a taker was named and
        // isn't found. The place is then no target, so a script has to read the hindrance first.
        ScreenChecks::Touch touch{{}, "it is not there"};
        if (object && (other || !taker)) touch = ScreenChecks::TouchOf(*object, other);
        Ref<ScriptTable> table = PlaceFor(script, touch.Place);
        table->Set("hindrance", touch.Hindrance);
        return table;
    });
    // It lists what takes a tap now, from the first on, with path, x and y.
    script.SetFunction("reachable", [&] {
        const Ref<ScriptTable> all = script.NewTable();
        int32_t count = 0;
        for (const ScreenChecks::Reached& control : ScreenChecks::Reachable()) {
            const Ref<ScriptTable> place = PlaceFor(script, control.Place);
            place->Set("path", control.Path);
            // The count is raised before use, so the list starts at 1, as Lua's length and ipairs
            // expect.
            all->Set(++count, place);
        }
        return all;
    });
    script.SetFunction("hindrance_on_map",
                       [](double x, double y) { return ScreenChecks::HindranceOnMap(Pixel(x, y)); });
}

static KeyCode KeyNamed(const std::string& name) { // "W", "2" or "Enter"
    if (name == "Enter") return KeyCode::Enter;
    // Apart from "Enter" only the first sign counts, and at() throws for an empty name. "7" gives
    // Digit0 + 7 and "C" gives A + 2, so letters must be capitals.
    const char sign = name.at(0);
    return sign <= '9' ? KeyCode(int32_t(KeyCode::Digit0) + sign - '0') : KeyCode(int32_t(KeyCode::A) + sign - 'A');
}

// These words put input into InputFeed and leave it to the game to react in its next frames. A
// finger left out is finger 0; with other numbers a script holds several touches at once. A touch
// lasts until release_at names the same finger, and meanwhile Journey::CatchUp adds no time.
void Journey::AddHands() {
    using Finger = std::optional<int32_t>;
    ScriptHost& script = *_script;
    script.SetFunction(
        "press_at", [](double x, double y, Finger finger) { InputFeed::TouchDown(finger.value_or(0), Pixel(x, y)); });
    script.SetFunction(
        "move_to", [](double x, double y, Finger finger) { InputFeed::TouchMove(finger.value_or(0), Pixel(x, y)); });
    script.SetFunction("release_at",
                       [](double x, double y, Finger finger) { InputFeed::TouchUp(finger.value_or(0), Pixel(x, y)); });
    script.SetFunction("turn_wheel", [](double x, double y, double notches) {
        // The wheel's event carries no place of its own, so the mouse has to be there first. Pixel
        // then only builds the pair 0 and notches.
        InputFeed::MouseMove(Pixel(x, y));
        InputFeed::Wheel(Pixel(0, notches));
    });
    script.SetFunction("press_back_key", [](bool down) { InputFeed::Key(KeyCode::Escape, down); });
    script.SetFunction("press_key", [](std::string name, bool down) { InputFeed::Key(KeyNamed(name), down); });
    script.SetFunction("resize", [](int32_t width, int32_t height) { // the window
        // The window keeps its mode, full screen or not, and only its size changes.
        Screen::SetResolution(width, height, Screen::FullScreen());
    });
    script.SetFunction("type_text", [](std::string text) { InputFeed::Text(text); });
}

} // namespace orvanta
