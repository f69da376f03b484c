/*
 * Fills the army and ship panel, lights its indicators and runs the timed hint that points at it.
 * The numbers are pushed in from outside, except the ship's energy, which is read from UserInfo,
 * so Construct must come before UpdateWidgets or a click that asks for info. The hint is a
 * coroutine held in one run slot: ShowReinforcementHelp starts it, and time, disabling or an
 * outside call to SwitchOffCursorMarker ends it.
 */
#include "ui/hud/UIFormUnitsLimit.h"

#include "app/root/AppGlobalState.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/GuiButtons.h"
#include "config/texts/GuiHintsButtons.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Lighting.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "platform/account/UserInfo.h"
#include "tools/chain/ToolBase.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using namespace GlobalConstants;

// Nothing reads this object; its construction during static initialisation is its whole effect, so
// it must not be removed as unused.
static const Registered<UIFormUnitsLimit> registered;

static constexpr float HelpSeconds = 7;

// At most one lamp is lit, and a colour other than these three puts all of them out. The handles
// share one type, so a wrong order would compile; note that the header declares red before yellow.
static void Light(ColorsValues color, const Handle<Image>& green, const Handle<Image>& yellow,
                  const Handle<Image>& red) {
    SetShown(green, color == ColorsValues::Green);
    SetShown(yellow, color == ColorsValues::Yellow);
    SetShown(red, color == ColorsValues::Red);
}

void UIFormUnitsLimit::Construct(UserInfo& userInfo, AppGlobalState& appState) {
    _userInfo = &userInfo;
    _appState = &appState;
}

void UIFormUnitsLimit::OnEnable() {
    UIForm::OnEnable();
    LabelSprite->SetText(GuiButtons::ArmyText);
    ShipLabelSprite->SetText(GuiButtons::ShipText);
}

void UIFormUnitsLimit::OnDisable() {
    // The hint's token follows the form's destruction, not its disabling, so a running hint has to
    // be ended here or its wait would go on behind a closed form.
    if (_arrowCts.IsRunning()) SwitchOffCursorMarker();
    UIForm::OnDisable();
}

void UIFormUnitsLimit::UpdateWidgets() {
    // With 12 built of 40 this reads "12/40"; nothing clamps the first number to the second.
    UnitsLimitCounter->SetText(Format("{0}/{1}", UnitsBuilt, UnitsLimit));
    ShipEnegryCounter->SetText(Format("{0}/{1}", _userInfo->energy, MaxEnergy));
}

void UIFormUnitsLimit::SetupReinforceAllIndicator(ColorsValues color) {
    Light(color, IndicatorGreen, IndicatorYellow, IndicatorRed);
}

void UIFormUnitsLimit::SetupShipIndicator(ColorsValues color) {
    Light(color, ShipIndicatorGreen, ShipIndicatorYellow, ShipIndicatorRed);
}

void UIFormUnitsLimit::SetFinishProductionText() {
    // Without the button there is nothing to label, and the call does nothing.
    if (ReinforcementButton) ReinforcementButton->SetText(GuiButtons::FinishProductionText);
}

void UIFormUnitsLimit::SetFinishEnergyProductionText() {
    if (EnergyReinforcementButton) EnergyReinforcementButton->SetText(GuiButtons::FinishProductionText);
}

void UIFormUnitsLimit::HideReinforcementButton() {
    SetShown(ReinforcementButton, false);
}

void UIFormUnitsLimit::ShowReinforcementHelp() {
    // Restart gives each hint a fresh token, so a second call during the wait begins the seven
    // seconds anew.
    PointAtButton(_arrowCts.Restart({DestroyToken()})).Forget();
}

// Whoever cancels a hint switches the marker off himself, or begins the next hint.
Task<> UIFormUnitsLimit::PointAtButton(CancellationToken token) {
    SetShown(CursorMarkerAnimator, true);
    // The marker is shown first and triggered only once its animator reports that it is
    // initialised, which can take some frames.
    co_await Frame::Until([this] { return CursorMarkerAnimator->IsInitialized(); }, token);
    CursorMarkerAnimator->SetTrigger("Show");
    // Unscaled time keeps the hint at seven seconds even when the game's time is slowed or
    // stopped.
    co_await Frame::Delay(HelpSeconds, TimeKind::Unscaled, token);
    SwitchOffCursorMarker();
}

void UIFormUnitsLimit::SwitchOffCursorMarker() {
    _arrowCts.Cancel();
    if (CursorMarkerAnimator) CursorMarkerAnimator->SetTrigger("Hide");
    SetShown(CursorMarkerAnimator, false);
    // This flag lives outside the form, so it is cleared on every way out, also when the hint is
    // cut short.
    ToolBase::ShowReinforcementHelp = false;
}

Ref<Dictionary> UIFormUnitsLimit::GetParams(std::string_view title, std::string_view messageCode,
                                            std::string_view buttonText) {
    // The keys are a contract with whoever reads the dictionary; their spelling is mixed and must
    // be kept as it is.
    return New<Dictionary>(Dictionary{{"title", title}, {"message_code", messageCode}, {"buttonText", buttonText}});
}

Ref<Dictionary> UIFormUnitsLimit::GetDefaultUnitsParams() {
    return GetParams(GuiButtons::ArmyText, GuiHintsButtons::HintArmy, DialogStrings::Show);
}

Ref<Dictionary> UIFormUnitsLimit::GetUnitsParamsWithOkButton() {
    return GetParams(GuiButtons::ArmyText, GuiHintsButtons::HintArmy, DialogStrings::Ok);
}

Ref<Dictionary> UIFormUnitsLimit::GetDefaultShipParams() {
    return GetParams(GuiButtons::ShipText, GuiHintsButtons::HintShip, DialogStrings::Show);
}

Ref<Dictionary> UIFormUnitsLimit::GetShipParamsWithOkButton() {
    return GetParams(GuiButtons::ShipText, GuiHintsButtons::HintShip, DialogStrings::Ok);
}

void UIFormUnitsLimit::AskForInfo(const UIAction<>& action, Ref<Dictionary> params) {
    // Outside the builder state the click is dropped without a sign. Otherwise the dictionary
    // travels as the event's argument.
    if (_appState->AppState == AppState::Builder) InvokeUIAction(action, New<UIEventArgsWithObj>(this, Value(params)));
}

} // namespace orvanta
