/*
 * Declares the panel for army and ship capacity as a passive view: outside code sets the counts,
 * colours and button texts, and the panel answers with events. Clicks on the army border and the
 * ship go through AskForInfo, which checks the game's state and adds popup texts, while the other
 * clicks invoke their event directly. One run slot holds the pointing hint, so no two of them run
 * side by side.
 */
#pragma once

#include "config/ColorsValues.h"
#include "engine/base/tasks/Cancellation.h"
#include "ui/forms/UIActions.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class Animator;
class AppGlobalState;
class Image;
class UserInfo;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

class UIFormUnitsLimit : public UIForm { // It tells how full army and ship are, and opens their management.
public:
    // Both objects are kept as bare pointers and not owned, so they must outlive the form's use of
    // them.
    void Construct(UserInfo& userInfo, AppGlobalState& appState);
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> ArmyManagementEvent, ReinforceAllEvent, EnergyReinforceAllEvent;
    UIAction<> ShipInfoEvent, ArmyInfoEvent; // with what their popup says
    // Assigning these changes nothing on screen until UpdateWidgets is called.
    int32_t UnitsBuilt = 0, UnitsLimit = 0, MaxEnergy = 0;

    Handle<ZoText> LabelSprite, ShipLabelSprite, UnitsLimitCounter, ShipEnegryCounter;
    Handle<Image> IndicatorGreen, IndicatorRed, IndicatorYellow, ShipIndicatorGreen, ShipIndicatorRed,
        ShipIndicatorYellow;
    Handle<Animator> CursorMarkerAnimator;
    Handle<ZO_Btn> ReinforcementButton, EnergyReinforcementButton; // A template may do without these two.
    Handle<ZoFontStyle> ButtonAvailableFontStyle, ButtonUnavailableFontStyle;

    void UpdateWidgets();
    void SetupReinforceAllIndicator(ColorsValues color);
    void SetupShipIndicator(ColorsValues color);
    void SetFinishProductionText();
    void SetFinishEnergyProductionText();
    void HideReinforcementButton();
    void ShowReinforcementHelp(); // An arrow points at the panel for some seconds.
    // It may also be called from outside to end the hint early: it cancels the wait, hides the
    // marker and clears the shared help flag.
    void SwitchOffCursorMarker();

    // The army's management has taken these over: the panel hears of them, and shows nothing.
    void ShowReinforcementButton() {}
    // These empty methods keep their callers compiling; a call has no effect on either button.
    void ShowEnergyReinforcementButton() {}
    void HideEnergyReinforcementButton() {}
    void ShowActivateButton() {}
    void ControlUnitsDeduvaIcon(bool) {}
    void ControlEnergyDeduvaIcon(bool) {}

    // The params builders are static and need no form. The default and OK variants differ in the
    // button's text alone, not in title or message.
    static Ref<Dictionary> GetParams(std::string_view title, std::string_view messageCode, std::string_view buttonText);
    static Ref<Dictionary> GetDefaultUnitsParams();
    static Ref<Dictionary> GetUnitsParamsWithOkButton();
    static Ref<Dictionary> GetDefaultShipParams();
    static Ref<Dictionary> GetShipParamsWithOkButton();

    // The dictionary is built before AskForInfo looks at the state, so a click that is dropped
    // still builds one.
    void UnitsLimitBorderClicked() { AskForInfo(ArmyInfoEvent, GetDefaultUnitsParams()); }
    void ShipClicked() { AskForInfo(ShipInfoEvent, GetDefaultShipParams()); }
    void ReinforceAllClicked() { InvokeUIAction(ReinforceAllEvent); }
    void EnergyReinforceAllClicked() { InvokeUIAction(EnergyReinforceAllEvent); }
    void ArmyManagementClick() { InvokeUIAction(ArmyManagementEvent); }

private:
    void AskForInfo(const UIAction<>& action, Ref<Dictionary> params);
    Task<> PointAtButton(CancellationToken token);

    UserInfo* _userInfo = nullptr;
    AppGlobalState* _appState = nullptr;
    // It holds the token source of the running hint, and OnDisable asks it whether there is
    // anything to end.
    RunSlot _arrowCts;
    BOOST_DESCRIBE_CLASS(UIFormUnitsLimit, (UIForm),
                         (LabelSprite, ShipLabelSprite, UnitsLimitCounter, ShipEnegryCounter, IndicatorGreen,
                          IndicatorRed, IndicatorYellow, ShipIndicatorGreen, ShipIndicatorRed, ShipIndicatorYellow,
                          CursorMarkerAnimator, ReinforcementButton, EnergyReinforcementButton,
                          ButtonAvailableFontStyle, ButtonUnavailableFontStyle, UnitsLimitBorderClicked, ShipClicked,
                          ReinforceAllClicked, EnergyReinforceAllClicked, ArmyManagementClick),
                         (), ())
};

} // namespace orvanta
