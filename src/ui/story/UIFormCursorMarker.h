#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/motion/AnimationCurve.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class CanvasGroup;
class Image;
class ZoText;

enum class CursorMarkerDirection : int32_t;

// An arrow with a caption that points at an element or at a place of the map. It may also dim all else, and keep
// touches away from it.
class UIFormCursorMarker : public UIForm {
public:
    inline static std::string ArrowText; // All markers share this caption; it is set before the arrow points.

    UIFormCursorMarker();
    ~UIFormCursorMarker() override;
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> ArrowClickedEvent;
    Event<> Clicked; // The player has tapped the screen that the marker blocks.

    // With directUI, the position is one of the interface. The arrow glides to a place nearby, and jumps to others.
    void SetTargetWorldPosition(Vector3 position, CursorMarkerDirection direction, bool directUI,
                                Vector2 arrowTextPosition, bool arrowRaycastTarget);
    void ResetTarget();
    void SaveObj(SceneObject* object) { _savedObj = object; }
    SceneObject* SavedObj() const { return _savedObj.Get(); }
    // Pins the arrow to the edge of this box, in shares of the screen. False: the object is inside it.
    bool PointToSavedObjectWithMaxOffset(float maxX, float maxY);
    void SetArrowActive(bool active);
    void HideArrow();

    void SetBlockRaycastActive(bool active);
    void SetBlockUIRectsActive(bool active);
    void SetBlockUIAlpha(float alpha);
    void UpdateBlockUIRects(std::span<const Vector3, 4> corners); // All but this rectangle is dimmed.

    void Click() { Clicked(); }
    void ArrowClicked() { InvokeUIAction(ArrowClickedEvent); }

    Handle<CanvasGroup> RootCanvasGroup;
    Handle<Image> Arrow;
    Handle<ZoText> Text;
    Handle<RectTransform> rootLayout;

private:
    bool IsNear(const Vector3& position, CursorMarkerDirection direction, bool directUI) const;
    void Follow(float share);
    void Turn(const Quaternion& rotation, float share);
    Task<> FadeIn(CancellationToken token);
    void TellEnabled(bool enabled);

    Handle<SceneObject> _fullScreenButton;
    std::vector<Handle<Image>> _blockUIImages; // a pinwheel of four around the rectangle, and one over it
    AnimationCurve _showAnimationCurve;
    float _showDuration = 0.25f, _showDelay = 0;

    std::optional<Vector3> _targetPosition;
    bool _directUI = false;
    CursorMarkerDirection _direction;
    Handle<SceneObject> _savedObj;
    RunSlot _fade;
    BOOST_DESCRIBE_CLASS(UIFormCursorMarker, (UIForm), (RootCanvasGroup, Arrow, Text, rootLayout, Click, ArrowClicked),
                         (), (_fullScreenButton, _blockUIImages, _showAnimationCurve, _showDuration, _showDelay))
};

} // namespace orvanta
