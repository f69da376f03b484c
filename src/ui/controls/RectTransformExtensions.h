#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class Camera;
class Canvas;
class RectTransform;
class Transform;

class RectTransformExtensions { // insets from the parent's edges, and what follows from them
public:
    static void SetOffsets(RectTransform& rt, float left, float top, float right, float bottom);
    static void SetTopBottomOffsets(RectTransform& rt, float top, float bottom);
    static void SetLeftRightOffsets(RectTransform& rt, float left, float right);
    static void SetLeftOffset(RectTransform& rt, float left);
    static void SetRightOffset(RectTransform& rt, float right);
    static void Expand(RectTransform& rt); // over its whole parent
    static bool IsExpanded(const RectTransform& rt);
    static void SetPivot(RectTransform* rt, const Vector2& pivot); // the element stays where it is
    static void SetParentDefault(RectTransform& child, Transform* parent);
    // False: `delta` and `direction` tell how far, and which way, the outer one's content has to move.
    static bool RectTransformEntirelyWithinRectTransform(const RectTransform& outer, const RectTransform& inner,
                                                         const Camera* uiCamera, float& delta, Vector2& direction);
    static float GetDelta(const RectTransform& screenRT, const Vector3& containerCorner,
                          const Vector2& cornerScreenPoint, const Camera* uiCamera);
};

class CanvasExtensions {
public:
    static Vector2 WorldToCanvas(const Canvas& canvas, const Vector3& worldPosition, const Camera* camera = nullptr);
};

} // namespace orvanta
