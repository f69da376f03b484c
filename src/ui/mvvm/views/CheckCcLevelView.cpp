/*
 * Watches a scrolled list and tells the view model's callback when another command centre level
 * comes under the marker. Show stores the callback, and OnFrame looks at intervals, comparing the
 * level found with the last one told.
 */
#include "ui/mvvm/views/CheckCcLevelView.h"

#include "engine/base/tasks/Time.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "ui/scroll/UILayout.h"
#include "ui/upgrade/CommandCenterProgressInfo.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<CheckCcLevelView> registered;

void CheckCcLevelView::Show(Transform&, const Callback<void(int32_t)>& value) {
    _action = value;
    // A callback that arrives later learns the known level at once; OnFrame would stay silent
    // until it changes.
    if (_previousLevel) _action(*_previousLevel);
}

std::optional<int32_t> CheckCcLevelView::LevelUnderMarker() const {
    const Camera* camera = _uiCamera ? _uiCamera->CameraComponent.Get() : nullptr;
    // uiLayout is not tested here, as OnFrame does that before the call.
    if (!camera || !marker) return {};
    const Vector3 pixel = camera->WorldToScreen(marker->Position());
    const auto found = std::ranges::find_if(uiLayout->rectChildren, [&](const Handle<RectTransform>& child) {
        return child && child->Contains({pixel.x, pixel.y}, camera);
    });
    if (found == uiLayout->rectChildren.end()) return {};
    const auto* widget = (*found)->GetComponent<UICommandCenterProgressInfoItemWidget>();
    const auto* item = widget ? widget->Data() : nullptr;
    return item && item->Model ? std::optional(item->Model->ccLevel) : std::nullopt;
}

void CheckCcLevelView::OnFrame() {
    if (!uiLayout || Time::Real() - _lastUpdateTime < Delay) return;
    _lastUpdateTime = Time::Real();
    const std::optional<int32_t> level = LevelUnderMarker();
    // With nothing under the marker the last level stays, so gaps between items tell nothing.
    if (!level || level == _previousLevel) return;
    _previousLevel = level;
    _action(*level);
}

} // namespace orvanta
