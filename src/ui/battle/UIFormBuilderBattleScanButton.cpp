/*
 * Runs the button that starts a fight, in one of two looks: PvP with a price, or Mission without
 * gray. SetMode swaps the logical groups, SetScanCost fills in the price and may put the low
 * battery icon in its place, and Show fades the whole form in or out.
 */
#include "ui/battle/UIFormBuilderBattleScanButton.h"

#include "config/texts/FormBattleButtonsConstants.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "model/world/CostValueType.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormBuilderBattleScanButton> registered;

UIFormBuilderBattleScanButton::UIFormBuilderBattleScanButton() = default;
UIFormBuilderBattleScanButton::~UIFormBuilderBattleScanButton() = default;

void UIFormBuilderBattleScanButton::OnEnable() {
    UIForm::OnEnable();
    // Each mode has its own label with the same words, so SetMode has no text to write.
    for (const Handle<ZoText>& text : {ButtonText, MissionButtonText})
        text->SetText(GlobalConstants::FormBattleButtonsConstants::BattleText.Text());
    ScanCost->ResourceIconsSetupMapping = GlobalConstants::UIResourcesIconsSmall;
}

void UIFormBuilderBattleScanButton::SetMode(Modes mode) {
    _mode = mode;
    const bool isMission = mode == Modes::Mission;
    DisableLogicalGroup(isMission ? "PvP" : "Mission");
    EnableLogicalGroup(isMission ? "Mission" : "PvP");
    // Clears the gray that an earlier SetupFightButton may have left on the shared button.
    if (isMission) UIExtentions::SetGrayScale(Button.Get(), false);
}

void UIFormBuilderBattleScanButton::SetScanCost(const Ref<CostValueType>& cost, bool gray, bool lowBattery) {
    SetupFightButton(cost, gray);
    // The price is set up even on a low battery and is merely hidden.
    SetShown(ScanCost, !lowBattery);
    SetShown(LowBatteryIcon, lowBattery);
}

void UIFormBuilderBattleScanButton::SetupFightButton(const Ref<CostValueType>& cost, bool gray) {
    UIExtentions::SetGrayScale(Button.Get(), gray);
    // The style follows whether the cost can be met, while the gray is the caller's choice. The
    // cost must not be null.
    ScanCost->SetupCost(cost, cost->Enough() ? AvailableStyle : UnavailableStyle, /*iconFromRight=*/true,
                        TextAnchor::MiddleCenter);
    ScanCost->SetGrayScale(gray);
}

void UIFormBuilderBattleScanButton::Show(bool show) {
    // An earlier fade is stopped first, or two would write the same alpha.
    if (_fade) _fade->Kill();
    // Clicks are switched at once, while the alpha takes 0.3 to follow.
    RootCanvasGroup->SetUsable(show);
    _fade = Tweens::Fade(*RootCanvasGroup, show ? 1 : 0, 0.3f)->SetUnscaled()->SetOwner(GetSceneObject());
}

} // namespace orvanta
