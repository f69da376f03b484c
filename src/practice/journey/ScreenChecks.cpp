/*
 * Finds elements by path, tells where they lie in pixels, and says what would hinder a touch or
 * looks wrong in a form. Find walks down the scene by names, PlaceOf projects a rectangle through
 * the camera of its canvas, and TouchOf joins both the real hit search and PlayerEye to decide
 * whether a finger would reach what the player sees. FlawsOf, WordsOf and TouchOf lay out all
 * canvases first, because they measure texts and places that may have changed since the last
 * frame. An empty string stands for "no flaw" or "no hindrance" throughout.
 */
#include "practice/journey/ScreenChecks.h"

#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/input/EventSystem.h"
#include "engine/ui/input/PointerEvents.h"
#include "engine/ui/input/PointerHits.h"
#include "engine/ui/text/Text.h"
#include "practice/journey/PlayerEye.h"
#include "ui/forms/UIForm.h"

namespace orvanta {
namespace {

// In pixels where places are compared, and in a text's own units where its room is measured.
constexpr float tolerance = 2;
constexpr float leastInside = 0.7f; // of the width and height of a picture that belongs to a button

// Climbs until a form or the top of the scene, so "UIFormShop(Clone)" with "Row(Clone)" and "Buy"
// below it reads "UIFormShop/Row/Buy".
std::string PathOf(const SceneObject& object) {
    const Transform* parent = object.GetTransform().Parent();
    const std::string name = Strings::Replace(object.Name(), "(Clone)", "");
    const bool isTop = parent == nullptr || name.starts_with("UIForm");
    return isTop ? name : PathOf(parent->GetSceneObject()) + "/" + name;
}

// Gives the parent of the first text that matches exactly, so the label must lie directly under
// its button.
SceneObject* Saying(const SceneObject& above, std::string_view words) { // the button with these words
    for (const Text* text : above.GetComponentsBelow<Text>(Search::ActiveOnly))
        if (text->GetText() == words) return &text->GetTransform().Parent()->GetSceneObject();
    return nullptr;
}

// One step of a path: "=OK" finds a button by its words, "#Buy" an element at any depth by its
// name without "(Clone)", and a plain name goes to FindChild as it is. Inactive elements are
// passed over in each case.
SceneObject* Below(const SceneObject& above, const std::string& name) {
    if (name.starts_with('=')) return Saying(above, std::string_view(name).substr(1));
    if (!name.starts_with('#')) {
        const Transform* child = above.GetTransform().FindChild(name);
        return child && child->GetSceneObject().ActiveInHierarchy() ? &child->GetSceneObject() : nullptr;
    }
    for (const RectTransform* element : above.GetComponentsBelow<RectTransform>(Search::WithInactive)) {
        SceneObject& object = element->GetSceneObject();
        if (object.ActiveInHierarchy() && Strings::Replace(object.Name(), "(Clone)", "") == name.substr(1))
            return &object;
    }
    return nullptr;
}

// An edge may stick out by up to the tolerance, so rounding raises no flaw.
bool Holds(const Rect& outer, const Rect& inner) {
    return inner.x >= outer.x - tolerance && inner.x + inner.width <= outer.x + outer.width + tolerance &&
           inner.y >= outer.y - tolerance && inner.y + inner.height <= outer.y + outer.height + tolerance;
}

Vector2 Middle(const Rect& place) {
    return {place.x + place.width / 2, place.y + place.height / 2};
}

// The left and bottom edges belong to the screen, the right and top ones do not: at a width of
// 1920, x = 1920 is outside.
bool IsOnScreen(Vector2 place) {
    return place.x >= 0 && place.y >= 0 && place.x < float(Screen::Width()) && place.y < float(Screen::Height());
}

// Weaker than PlayerEye: anything above 0 is enough, and the tint of the graphic itself is not
// asked.
bool IsSeen(const Component& part) {
    return part.IsActiveAndEnabled() && CanvasGroup::At(&part.GetSceneObject().GetTransform()).Alpha > 0;
}

// "shop_title" looks like a key. "Shop_title" does not, for its capital, nor "shop", which has no
// underscore. An empty text fails at the underscore, so front() is never called on it. The cast
// keeps bytes above 127 from reaching isalnum as negative numbers.
bool LooksLikeKey(std::string_view text) {
    const bool isOneWord =
        std::ranges::all_of(text, [](char sign) { return sign == '_' || std::isalnum(uint8_t(sign)); });
    return text == "!!!!" || (isOneWord && text.find('_') != text.npos && std::islower(uint8_t(text.front())));
}

// "{0}" is open, "{name}" is not. The search goes on one sign after each brace, so "{{1}" is found
// as well.
bool HasOpenPlace(std::string_view text) {
    for (size_t open = text.find('{'); open != text.npos; open = text.find('{', open + 1)) {
        if (open + 1 < text.size() && std::isdigit(uint8_t(text[open + 1]))) return true;
    }
    return false;
}

// A text that is cut has fewer lines than it needs. One that is not cut runs over its neighbours instead.
bool Overflows(Text& text) {
    // The lines are counted once as cut and once as free. The old setting must be back before any
    // return, or the check would change what the player sees.
    if (text.Overflow() == TextOverflow::Truncate) {
        const int32_t shown = text.LineCount();
        text.SetOverflow(TextOverflow::Overflow);
        const int32_t needed = text.LineCount();
        text.SetOverflow(TextOverflow::Truncate);
        if (needed > shown) return true;
    }
    const Rect room = text.Rectangle().LocalRect();
    if (room.width < tolerance || room.height < tolerance) return false; // It hangs on a point.
    // Half a letter's height is forgiven: at size 20 and a room of 30, several lines may be 40
    // high. A single line is not judged by its height.
    if (text.LineCount() > 1 && text.RenderedHeight() > room.height + text.FontSize() / 2) return true;
    // The preferred width is scaled by how far the text has shrunk: at size 15 of at most 30, a
    // width of 400 counts as 200.
    const float shrunk = text.AutoSize() ? text.FontSize() / text.AutoSizeMax() : 1;
    return !text.WordWrap() && text.PreferredWidth() * shrunk > room.width + text.FontSize() / 2;
}

// Only the first flaw of a text is told. Input fields are left out, as their content can be what
// the player typed.
std::string FlawOf(Text& text) {
    const std::string& shown = text.GetText();
    if (shown.empty() || !IsSeen(text) || text.GetSceneObject().GetComponentAbove<InputField>()) return "";
    if (LooksLikeKey(shown)) return "text shows its key";
    if (HasOpenPlace(shown)) return "text shows an open place";
    return Overflows(text) ? "text is cut off" : "";
}

// A button may show nothing itself, and lie over the pictures of its card. Those lie inside it, then.
bool IsFaceOf(const SceneObject& seen, const SceneObject& control) {
    if (ScreenChecks::IsWithin(&seen, &control)) return true;
    // Whatever belongs to another form is never the face of this control, even when it lies wholly
    // inside it.
    if (seen.GetComponentAbove<UIForm>() != control.GetComponentAbove<UIForm>()) return false;
    const Rect picture = ScreenChecks::PlaceOf(seen),
               inside = PlayerEye::Common(picture, ScreenChecks::PlaceOf(control));
    // Of a picture 100 wide, at least 70 must lie inside, and the same share of its height. Places
    // that do not meet have a side below 0 and fail.
    return inside.width >= picture.width * leastInside && inside.height >= picture.height * leastInside;
}

// Rows of a list may lie anywhere, and a backdrop covers more than the safe area.
bool IsOutOfReach(const Selectable& control) {
    if (!IsSeen(control) || !control.IsInteractable() || control.GetSceneObject().GetComponentAbove<ScrollRect>())
        return false;
    const Rect place = ScreenChecks::PlaceOf(control.GetSceneObject()), safe = Screen::SafeArea();
    // A control is at fault when it sticks out of the safe area without covering all of it.
    return !Holds(safe, place) && !Holds(place, safe);
}

} // namespace

// The first name is sought in the whole scene, each later one only below the element found before.
// One missing step gives null.
SceneObject* ScreenChecks::Find(const std::string& path) {
    const std::vector<std::string> names = Strings::Split(path, '/');
    SceneObject* object = SceneObject::Find(names.front());
    if (!object) object = SceneObject::Find(names.front() + "(Clone)"); // Forms are copies of their templates.
    for (size_t step = 1; object != nullptr && step < names.size(); ++step) object = Below(*object, names[step]);
    return object;
}

SceneObject& ScreenChecks::Required(const std::string& path) {
    SceneObject* object = Find(path);
    if (!object) throw Error("There is no \"" + path + "\"");
    return *object;
}

// An object is within itself. A null object is within nothing, and nothing is within a null
// `above`.
bool ScreenChecks::IsWithin(const SceneObject* object, const SceneObject* above) {
    for (const Transform* at = object ? &object->GetTransform() : nullptr; at != nullptr; at = at->Parent()) {
        if (&at->GetSceneObject() == above) return true;
    }
    return false;
}

// An element without a rectangle gets an empty one here, and the overload below then throws for
// it.
Rect ScreenChecks::PlaceOf(const SceneObject& element) {
    const RectTransform* rectangle = RectTransform::Of(&element.GetTransform());
    return PlaceOf(element, rectangle ? rectangle->LocalRect() : Rect());
}

// `part` is in the element's own coordinates. Mirrored elements swap their corners on the screen,
// so the smaller value becomes the origin and the sides stay positive.
Rect ScreenChecks::PlaceOf(const SceneObject& element, const Rect& part) {
    Canvas* canvas = element.GetComponentAbove<Canvas>();
    const Camera* camera = canvas ? canvas->Root().Viewer() : nullptr;
    // Callers that may meet elements without a camera, such as Reachable, must check for it
    // beforehand.
    if (!camera || !RectTransform::Of(&element.GetTransform()))
        throw Error("\"" + element.Name() + "\" is no element on the screen");
    const auto pixelOf = [&](float x, float y) {
        return camera->WorldToScreen(element.GetTransform().ToWorldPoint({x, y, 0}));
    };
    const Vector3 one = pixelOf(part.x, part.y), other = pixelOf(part.x + part.width, part.y + part.height);
    return {std::min(one.x, other.x), std::min(one.y, other.y), std::abs(other.x - one.x), std::abs(other.y - one.y)};
}

Vector2 ScreenChecks::MiddleOf(const SceneObject& element) {
    return Middle(PlaceOf(element));
}

std::vector<std::string> ScreenChecks::FlawsOf(const SceneObject& form) {
    Canvas::LayOutAll();
    std::vector<std::string> flaws;
    // Inactive texts are fetched too, but FlawOf drops them along with the unseen ones.
    for (Text* text : form.GetComponentsBelow<Text>(Search::WithInactive)) {
        if (const std::string flaw = FlawOf(*text); !flaw.empty())
            flaws.push_back(flaw + ": " + PathOf(text->GetSceneObject()) + " \"" + text->GetText() + "\"");
    }
    for (const Selectable* control : form.GetComponentsBelow<Selectable>(Search::WithInactive)) {
        if (!IsOutOfReach(*control)) continue;
        const Vector2 place = ScreenChecks::MiddleOf(control->GetSceneObject());
        flaws.push_back(Format("outside the safe area: {0} at {1:F0}, {2:F0}", PathOf(control->GetSceneObject()),
                               place.x, place.y));
    }
    return flaws;
}

std::map<std::string, std::string> ScreenChecks::WordsOf(const SceneObject& form) {
    Canvas::LayOutAll();
    std::map<std::string, std::string> words;
    for (const Text* text : form.GetComponentsBelow<Text>(Search::ActiveOnly)) {
        const SceneObject& object = text->GetSceneObject();
        if (text->GetText().empty() || !IsSeen(*text) || object.GetComponentAbove<InputField>()) continue;
        // Leaves out texts that are too faint, or that a list or mask has cut away.
        if (!PlayerEye::PlaceOf(object)) continue;
        std::string& all = words[PathOf(object)]; // The rows of a list share their names.
        all += (all.empty() ? "" : " | ") + text->GetText();
    }
    return words;
}

// Tells where a finger would go for the element and the first thing that stops it. With a `taker`,
// the player aims at the element but another object is to get the touch. The questions run from
// the plain to the subtle, so the answer names the most basic cause.
ScreenChecks::Touch ScreenChecks::TouchOf(const SceneObject& element, const SceneObject* taker) {
    Canvas::LayOutAll();
    const Selectable* control = (taker ? *taker : element).GetComponentAbove<Selectable>();
    const SceneObject& pressed = control ? control->GetSceneObject() : taker ? *taker : element;
    const std::optional<Rect> shown = PlayerEye::PlaceOf(element);
    // Aims at the middle of what shows. When nothing does, the middle of the rectangle serves, so
    // that the later questions can still be asked.
    const Vector2 place = shown ? Middle(*shown) : MiddleOf(element);
    const auto hindered = [place](std::string by) { return Touch{place, std::move(by)}; };
    if (!IsOnScreen(place)) return hindered("it lies outside the screen");
    // This must come before IsSurprised, which needs the event system.
    if (EventSystem::Current() == nullptr) return hindered("the interface is locked");
    if (control && !(control->IsActiveAndEnabled() && control->IsInteractable())) return hindered("it is switched off");
    CanvasHit hit;
    if (!PointerHits::Find(place, hit)) return hindered("nothing there takes a touch");
    // The hit may be a part of the control, such as its label, so anything at or below it will do.
    if (!IsWithin(hit.Object.Get(), &pressed)) return hindered("it is covered by " + PathOf(*hit.Object));
    if (EventSystem::Current()->IsSurprised(place, hit.Object.Get())) return hindered("it has only just come there");
    // An element that shows somewhere may be clear at its very middle, like a ring, so its own
    // parts count there. One that shows nowhere gets no such favour.
    const SceneObject* seen = PlayerEye::At(place, shown ? &element : nullptr);
    if (!seen) return hindered("it shows nothing");
    return hindered(IsFaceOf(*seen, taker ? element : pressed) ? "" : "what shows there is " + PathOf(*seen));
}

std::vector<ScreenChecks::Reached> ScreenChecks::Reachable() {
    std::vector<Reached> found;
    for (const Selectable* control : SceneObject::FindComponents<Selectable>(Search::ActiveOnly)) {
        SceneObject& object = control->GetSceneObject();
        Canvas* canvas = object.GetComponentAbove<Canvas>();
        // TouchOf would throw for a control without a camera or a rectangle, and end the whole
        // search.
        const bool isOnScreen = canvas && canvas->Root().Viewer() && object.GetComponent<RectTransform>();
        if (!isOnScreen) continue;
        if (const Touch touch = TouchOf(object); touch.Hindrance.empty())
            found.push_back({PathOf(object), touch.Place});
    }
    return found;
}

// The map lies behind the interface, so only a hit below a canvas covers it; a hit on anything
// else is no hindrance. Unlike in TouchOf, a missing event system does not count as one either.
std::string ScreenChecks::HindranceOnMap(Vector2 place) {
    if (!IsOnScreen(place)) return "it lies outside the screen";
    CanvasHit hit;
    const bool isCovered = PointerHits::Find(place, hit) && hit.Object->GetComponentAbove<Canvas>() != nullptr;
    if (isCovered) return "it is covered by " + PathOf(*hit.Object);
    const EventSystem* fingers = EventSystem::Current();
    return fingers && fingers->IsSurprised(place, hit.Object.Get()) ? "the finger was there just now" : "";
}

} // namespace orvanta
