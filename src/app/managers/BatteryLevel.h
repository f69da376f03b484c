#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

// Tells how full the battery is, when that has changed.
class BatteryLevel : public Component {
public:
    ~BatteryLevel() override;
    // Counts seconds of real time.
    static constexpr float CheckChargeInterval = 15;
    // Tells the charge from 0 to 1, and 1 without a battery.
    inline static Event<float> OnChangeBatteryLevel;

    // Whether there is a battery.
    static bool BatterySupport();
    bool EnableCheckBattery() const;
    void SetEnableCheckBattery(bool value);
    void EnableCheckBatteryIfSupport();
    // The next frame tells the charge anew.
    static void CheckBattery() { Reset(); }
    static void Reset();

    void OnCreate() override;
    void OnFrame() override;

private:
    // The charge is -1 when it is unknown.
    static float Charge();
    inline static float _checkTime = 0;
    inline static float _levelPrev = -1;
    BOOST_DESCRIBE_CLASS(BatteryLevel, (), (), (), ())
};

} // namespace orvanta
