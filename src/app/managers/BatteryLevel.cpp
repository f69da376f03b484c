/*
 * Asks for the charge at intervals of real time and fires a static event when it differs from the
 * last one told. Creation fires the event once directly and switches the scene object off where
 * there is no battery, so that no frames follow. The time of the next check and the last charge
 * are static, hence shared by all instances.
 */
#include "app/managers/BatteryLevel.h"

#include "debug/console/DebugTool.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SystemInfo.h"

namespace orvanta {

BatteryLevel::~BatteryLevel() = default;

// An emulated value of -1 means that the real charge counts.
float BatteryLevel::Charge() {
    return DebugTool::BatteryEmulate != -1 ? DebugTool::BatteryEmulate : SystemInfo::BatteryLevel();
}

bool BatteryLevel::BatterySupport() {
    return SystemInfo::BatteryLevel() != -1;
}

bool BatteryLevel::EnableCheckBattery() const {
    return GetSceneObject().ActiveSelf();
}

void BatteryLevel::SetEnableCheckBattery(bool value) {
    Reset();
    GetSceneObject().SetActive(value);
}

void BatteryLevel::EnableCheckBatteryIfSupport() {
    SetEnableCheckBattery(BatterySupport());
    // This value isn't kept in _levelPrev, so the first frame tells the charge a second time.
    OnChangeBatteryLevel(BatterySupport() ? Charge() : 1);
}

// A check time of 0 makes the next frame ask at once, and -1 differs from any real charge, so that
// charge is told even if it is the same as before.
void BatteryLevel::Reset() {
    _checkTime = 0;
    _levelPrev = -1;
}

void BatteryLevel::OnCreate() {
    EnableCheckBatteryIfSupport();
}

void BatteryLevel::OnFrame() {
    if (Time::Real() < _checkTime) return;
    _checkTime = Time::Real() + CheckChargeInterval;
    const float level = Charge();
    if (std::exchange(_levelPrev, level) != level) OnChangeBatteryLevel(level);
}

static const Registered<BatteryLevel> registered;

} // namespace orvanta
