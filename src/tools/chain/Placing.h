#pragma once

#include "config/GlobalConstants.h"
#include "core/values/Int2.h"
#include "engine/base/Maths.h"

namespace orvanta {

class MapObject;
class ToolBase;

// The tools that let the player put something down on the base share this.
class Placing {
public:
    static constexpr Vector3 PlateLift{0, GlobalConstants::SelectionPrefabHeight, 0},
        RingLift{0, GlobalConstants::RadiusPrefabYAddition, 0}; // both keep the marks off the ground

    static Int2 CellOf(const Vector3& point) { return Int2::CreateFromFloat(point.x, point.z, /*specialRound=*/true); }
    // What a person sees under his finger, or a neighbour of open ground on a touch screen; may be none.
    static MapObject* ObjectUnder(const Vector3& finger, const ToolBase& tool);
    // Whether the finger has touched the model that hovers over its footprint, and the ground far behind it.
    static bool IsOnModel(const MapObject& object, const Vector3& finger);
    // From the touched cell to that of the object, if the finger has touched its footprint or its model.
    static std::optional<Vector3> FindHold(const MapObject& object, const Vector3& finger);
    // The finger holds the footprint at `offset` from its middle. The footprint stays in the buildable area.
    static Int2 DragTarget(const Vector3& finger, const Vector3& offset, int32_t width, int32_t height);
    // What hovers over a free place stays there when the player goes on without "accept". `root` has it selected.
    static void PutDownHeld(const ToolBase& root);
    static void AllowCameraDrag(bool allowed);
    static void ShowGrid(bool shown);
    static void HidePlates(); // which mark what drone bays and auras reach
    static void PlaySound(std::string_view name);
};

} // namespace orvanta
