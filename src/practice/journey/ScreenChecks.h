#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class SceneObject;

// What a player would complain of when he looks at the screen, or tries to touch it. Places are pixels.
class ScreenChecks {
public:
    struct Touch { // where a player would put his finger for an element, and what keeps him from it, or ""
        Vector2 Place;
        std::string Hindrance;
    };
    struct Reached {
        std::string Path;
        Vector2 Place;
    };
    // "Form/path/below" names an element that is shown, and "Form/#Name" the first of that name at any depth.
    static SceneObject* Find(const std::string& path);
    static SceneObject& Required(const std::string& path);
    static Rect PlaceOf(const SceneObject& element); // An error says when it is no element on the screen.
    static Rect PlaceOf(const SceneObject& element, const Rect& part); // a part in the element's own space
    static Vector2 MiddleOf(const SceneObject& element);
    static bool IsWithin(const SceneObject* object, const SceneObject* above); // or the same

    static std::vector<std::string> FlawsOf(const SceneObject& form);
    // All that can be read on it, by path. What is typed is the player's own.
    static std::map<std::string, std::string> WordsOf(const SceneObject& form);
    // A taker is what the touch shall reach when that is not the element itself, or its button.
    static Touch TouchOf(const SceneObject& element, const SceneObject* taker = nullptr);
    static std::string HindranceOnMap(Vector2 place); // what keeps a finger from it, or nothing
    static std::vector<Reached> Reachable();          // all that takes a tap now
};

} // namespace orvanta
