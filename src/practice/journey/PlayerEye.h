#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class SceneObject;

// What a player sees of the interface. He puts his finger where a thing shows, and not where its rectangle lies.
class PlayerEye {
public:
    // Where the largest picture or text at or below the element shows, in pixels; none when nothing of it does.
    static std::optional<Rect> PlaceOf(const SceneObject& element);
    static Rect Common(const Rect& one, const Rect& other); // of two places; its sides are below 0 when there is none
    // Another number after anything below the element has moved, faded, or shown another text or picture.
    static size_t LookOf(const SceneObject& element);
    // The frontmost thing that shows at a pixel. What belongs to `own` counts there even where it is clear.
    static SceneObject* At(Vector2 pixel, const SceneObject* own = nullptr);
};

} // namespace orvanta
