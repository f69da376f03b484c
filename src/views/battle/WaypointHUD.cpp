/*
 * Draws a row of debug buttons in the GUI pass, and only while the static showWaypointHUD is set.
 * Construct has to come first, since OnGui uses the camera and the fly-by through the pointers it
 * stores. The results of both snaps go to the debug log.
 */
#include "views/battle/WaypointHUD.h"

#include "core/log/zoLog.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Screen.h"
#include "visuals/camera/CameraTracks.h"
#include "visuals/camera/FlyBy.h"

namespace orvanta {

void WaypointHUD::Construct(GameCamera& gameCamera, FlyBy& flyBy) {
    _gameCamera = &gameCamera;
    _flyBy = &flyBy;
}

void WaypointHUD::OnGui() {
    if (!showWaypointHUD) return;
    constexpr float width = 150;
    const auto button = [](std::string_view text, float offset, float wide) {
        const auto height = static_cast<float>(Screen::Height() / 20);
        // The row counts from 160 pixels left of the middle, so offset 170 starts 10 pixels right
        // of it.
        return Gui::Button({static_cast<float>(Screen::Width() / 2) - width - 10 + offset, height * 2, wide, height},
                           text);
    };
    if (button("Snap waypoint", 0, width))
        zoLog::Debug(this, "[Snap waypoint] " + CameraPlayer::GetCurrentWaypoint(*_gameCamera).ToString());
    if (!IsFlyBy) return;
    if (button("Snap animation curves", width + 20, width)) zoLog::Debug(this, _flyBy->SnapAnimationCurves());
    if (button("Fly", 2 * width + 30, 100)) _flyBy->Play();
}

static const Registered<WaypointHUD> registered;

} // namespace orvanta
