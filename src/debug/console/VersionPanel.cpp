/*
 * Counts frames in OnFrame and draws the last finished rate with the engine's version in OnGui.
 */
#include "debug/console/VersionPanel.h"

#include "engine/base/tasks/Time.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Application.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<VersionPanel> registered;

VersionPanel::~VersionPanel() = default;

void VersionPanel::OnFrame() {
    ++_frames;
    const float passed = Time::Real() - _since;
    if (passed < 0.5f) return;
    // Divides by the time that really passed, not by 0.5: 31 frames in 0.52 seconds give 59.6,
    // shown as 60.
    _rate = Maths::RoundToInt(float(_frames) / passed);
    _since = Time::Real();
    _frames = 0;
}

void VersionPanel::OnGui() {
    Gui::Label({12, 12, 600, 28}, Format("Orvanta {0}   {1} frames a second", Application::EngineVersion(), _rate),
               {.FontSize = 18});
}

} // namespace orvanta
