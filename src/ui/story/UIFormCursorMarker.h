#pragma once

#include "engine/base/Ref.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

enum class CursorMarkerDirection : int32_t;

class UIFormCursorMarker : public UIForm { // Its arrow points at what the player should touch.
public:
    inline static std::string ArrowText;
    UIAction<> ArrowClickedEvent;

    void SetTargetWorldPosition(Vector3 position, CursorMarkerDirection direction, bool directUI,
                                Vector2 arrowTextPosition, bool arrowRaycastTarget);
    void SaveObj(SceneObject* object);
    SceneObject* SavedObj() const;
    bool PointToSavedObjectWithMaxOffset(float maxX, float maxY); // It gives false inside that box.
    void SetArrowActive(bool active);
};

} // namespace orvanta
