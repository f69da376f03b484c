#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class SceneObject;

// What a player would complain of when he looks at the screen, or tries to touch it. Places are pixels.
class ScreenChecks {
public:
    struct Reached {
        std::string Path;
        Vector2 Place;
    };
    // "Form/path/below" names an element that is shown, and "Form/#Name" the first of that name at any depth.
    static SceneObject* Find(const std::string& path);
    static SceneObject& Required(const std::string& path);
    static Rect PlaceOf(const SceneObject& element); // An error says when it is no element on the screen.
    static Vector2 MiddleOf(const SceneObject& element);

    static std::vector<std::string> FlawsOf(const SceneObject& form);
    // Both say what keeps a finger from it, or nothing.
    static std::string Hindrance(SceneObject& element);
    static std::string HindranceOnMap(Vector2 place);
    static std::vector<Reached> Reachable(); // all that takes a tap now
};

} // namespace orvanta
