/*
 * Opens the debug menu on a swipe from the left edge of the screen. One component follows the
 * first touch frame by frame and raises an event; the other, which looks it up on the same scene
 * object, answers by checking scene and access, then makes the tool on first use and shows its
 * form. The watcher stays deaf until the other has subscribed and switched it on.
 */
#include "debug/console/DebugInfo.h"

#include "config/Feature.h"
#include "debug/console/DebugTool.h"
#include "engine/base/Container.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

static const Registered<DebugInfoInitializer> registeredInitializer;
static const Registered<DebugInfo> registered;

void DebugInfoInitializer::OnFrame() {
    const TouchControl* control = _inited ? TouchControl::instance() : nullptr;
    const TouchControl::Entry* first = control ? control->FirstTouch() : nullptr;
    if (!first) return;
    // The swipe is one finger's: two are a pinch or a turn, also those that the mouse makes, and one of them may stay.
    if (control->TouchCount() > 1) return void(_clickX = std::numeric_limits<float>::max());
    const auto& [position, began, phase, pressure, maxPressure] = first->second;
    // With both limits at 50, a finger that comes down at x = 20 opens the menu on reaching x =
    // 70; one that comes down at x = 60 does not, however far it moves.
    if (phase == TouchControl::Phase::Began || phase == TouchControl::Phase::Ended)
        _clickX = position.x;
    else if (phase == TouchControl::Phase::Moved && _clickX <= _xLimitForDebugPanel &&
             std::abs(_clickX - position.x) >= _deltaToOpenForm)
        OpenFormCallback();
}

DebugInfo::~DebugInfo() = default;

void DebugInfo::Init() {
    if (_initializer) return;
    _initializer = GetSceneObject().GetComponent<DebugInfoInitializer>();
    if (!_initializer) return;
    _initializer->OpenFormCallback.Add(this, &DebugInfo::OpenFormCallbackHandler);
    _initializer->Init();
}

void DebugInfo::OnRemoved() {
    if (_initializer) _initializer->OpenFormCallback.Remove(this, &DebugInfo::OpenFormCallbackHandler);
}

bool DebugInfo::TryOpenDebug() {
    if (Scenes::Active().Name() != EnableInScene || !(Feature::TestServer() || DebugTool::AllowedOnProd)) return false;
    if (!_debugTool) {
        _debugTool = _debugToolFactory->Create(static_cast<MapView*>(nullptr));
        _debugTool->SetupTool({}).Forget(); // It builds the whole menu before it first waits.
    }
    _debugTool->ShowForm();
    return true;
}

} // namespace orvanta
