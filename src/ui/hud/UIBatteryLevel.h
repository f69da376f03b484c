/*
 * Declares the battery indicator, which turns each reported charge level into a shown or hidden
 * state.
 */
#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class CanvasGroup;
class Image;
class ZoText;

class UIBatteryLevel : public Component { // It is seen while the battery is low.
public:
    static constexpr float MinVisibleBatteryChargeValue = 0.15f;
    // Static, so one subscription serves all indicators; the argument tells which was clicked.
    static inline Event<UIBatteryLevel&> OnLowChargeIndicatorClickedEvent;

    ~UIBatteryLevel() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnRemoved() override;

    Handle<Image> icon;
    Handle<ZoText> label;
    Handle<CanvasGroup> alphaGroup;

    bool LowCharge() const { return _lowCharge; }
    void SetLowCharge(bool value);
    void SetVisible(bool value);
    void OnClick() { OnLowChargeIndicatorClickedEvent(*this); }
    // With the limit at 0.15, a level of 0.1 shows the indicator, while 0.5 hides it, and so does
    // 0 or a negative level.
    void ChangeBatteryLevelHandler(float level) { SetLowCharge(level > 0 && level <= MinVisibleBatteryChargeValue); }

private:
    bool _lowCharge = false;
    BOOST_DESCRIBE_CLASS(UIBatteryLevel, (Component), (icon, label, alphaGroup, OnClick), (), ())
};

} // namespace orvanta
