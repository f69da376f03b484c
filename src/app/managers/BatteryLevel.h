#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class BatteryLevel : public Component { // tells how full the battery is, when that has changed
public:
    ~BatteryLevel() override;
    static constexpr float CheckChargeInterval = 15; // seconds, real time
    inline static Event<float> OnChangeBatteryLevel; // 0 to 1; 1 without a battery

    static bool BatterySupport(); // there is one
    bool EnableCheckBattery() const;
    void SetEnableCheckBattery(bool value);
    void EnableCheckBatteryIfSupport();
    static void CheckBattery() { Reset(); } // the next frame tells the charge anew
    static void Reset();

    void OnCreate() override;
    void OnFrame() override;

private:
    static float Charge(); // -1: unknown
    inline static float _checkTime = 0;
    inline static float _levelPrev = -1;
    BOOST_DESCRIBE_CLASS(BatteryLevel, (), (), (), ())
};

} // namespace orvanta
