/*
 * Describes one target for the pointer arrow: a widget found by form and widget name, a scene
 * object or a fixed position. Type decides which of the fields count.
 */
#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"

namespace orvanta {

class RectTransform;
class SceneObject;

enum class ArrowDataType : int32_t { FORMS_DATA_KEY = 0, OBJECTS_DATA_KEY, POSITION_DATA_KEY, NONE };

enum class CursorMarkerDirection : int32_t { NoDirection = 0, North, East, South, West };
BOOST_DESCRIBE_ENUM(CursorMarkerDirection, NoDirection, North, East, South, West)

class ArrowData : public RefCounted { // one thing for the pointer arrow to show
public:
    std::string FormName, WidgetName, ToolName;
    CursorMarkerDirection Direction = CursorMarkerDirection::NoDirection;
    Vector3 Position;
    Handle<SceneObject> Target;
    Handle<RectTransform> UITarget;
    ArrowDataType Type = ArrowDataType::FORMS_DATA_KEY;

    // False for NONE as well as for widgets, and a new entry counts as a widget until its Type is
    // set.
    bool PositionOrObject() const {
        return Type == ArrowDataType::OBJECTS_DATA_KEY || Type == ArrowDataType::POSITION_DATA_KEY;
    }
};

} // namespace orvanta
