/*
 * Declares the fight button's form, which reports presses on the button and on the battle log
 * through two callbacks. The caller picks the mode first and then passes a cost, since entering
 * Mission clears the gray that a cost may have set.
 */
#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class CanvasGroup;
class CostValueType;
class Tween;
class UIIconValueCostCounter;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// It starts the search for an opponent, or the campaign's mission while battles against players are still locked.
class UIFormBuilderBattleScanButton : public UIForm {
public:
    enum class Modes : int32_t { PvP = 0, Mission = 1 };

    UIFormBuilderBattleScanButton();
    ~UIFormBuilderBattleScanButton() override;
    void OnEnable() override;
    Modes Mode() const { return _mode; }
    void SetMode(Modes mode);
    void SetScanCost(const Ref<CostValueType>& cost, bool gray, bool lowBattery);
    // Sets price and gray alone. SetScanCost calls it and then also chooses between the price and
    // the low battery icon.
    void SetupFightButton(const Ref<CostValueType>& cost, bool gray);
    void Show(bool show); // It fades.
    void ButtonClicked() { InvokeUIAction(ClickEvent); }
    void BattleLogClicked() { InvokeUIAction(BattleLogEvent); }

    UIAction<> ClickEvent, BattleLogEvent;
    Handle<CanvasGroup> RootCanvasGroup;
    Handle<ZO_Btn> Button;
    Handle<ZoText> ButtonText, MissionButtonText;
    Handle<SceneObject> LowBatteryIcon;
    Handle<UIIconValueCostCounter> ScanCost;
    Handle<ZoFontStyle> AvailableStyle, UnavailableStyle;

private:
    // This is just the starting value: the logical groups are not switched until SetMode is
    // called.
    Modes _mode = Modes::PvP;
    // Null until the first Show, then the latest fade, kept so that the next Show can stop it.
    Ref<Tween> _fade;
    BOOST_DESCRIBE_CLASS(UIFormBuilderBattleScanButton, (UIForm),
                         (RootCanvasGroup, Button, ButtonText, MissionButtonText, LowBatteryIcon, ScanCost,
                          AvailableStyle, UnavailableStyle, ButtonClicked, BattleLogClicked),
                         (), ())
};

} // namespace orvanta
