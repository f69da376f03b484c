/*
 * Declares the battle form whose buttons scan, end the battle, retreat and boost the army. The
 * caller fills in the public fields and callbacks and then asks for a redraw through
 * UpdateWidgets. Three of the button handlers pass the press straight on to a callback, so the
 * decision of what happens next lies with whoever set it. The boost display has a state of its
 * own, the cached end time.
 */
#pragma once

#include "engine/base/Ref.h"
#include "ui/deploy/DeployUnitsInfo.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class AnimationScaleUp;
class Image;
class SceneObject;
class UIIconValueCostCounter;
class ZOBtnStyle;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// Scan, end the battle, retreat, and boost the army. The tool decides which of the first three show.
class UIFormBattleButtons : public UIForm {
public:
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> OnScanCallback, OnEndBattleCallback, OnInventoryArmyEvent;
    int32_t ScanCost = 0; // minerals

    Handle<ZO_Btn> ScanButton, EndBattleButton, RetreatButton, InventoryArmyButton;
    Handle<SceneObject> InventoryButtonsLayout;
    Handle<ZoText> BoostTillText, BoostAnimationText;
    Handle<Image> ArmyMainIcon, ArmyActionIcon;
    Handle<AnimationScaleUp> BoostAnimation;
    Handle<UIIconValueCostCounter> ScanCostCounter;
    Handle<ZoFontStyle> NormalCostStyle, NotEnoughCostStyle;
    // Leaving costs nothing until the battle has begun.
    Handle<ZOBtnStyle> HomeStyle, RetreatStyle;
    Vector2 ScanButtonNormalPosition, ScanButtonUpPosition;

    static void SetButtonState(const Handle<ZO_Btn>& button, bool state, std::string_view customButtonText = {});
    void SetScanButtonUpperMode(bool value);
    void HideButtons();
    void UpdateWidgets();
    bool ScanCostEnough() const;
    void SetupInventoryButtons(const DeployUnitsInfo::List& data);
    void SwitchOffInventoryButtons();

    // The three handlers here change no state of the form: ScanCost is neither checked nor charged
    // on this path.
    void Scan() { InvokeUIAction(OnScanCallback); }
    void EndBattle() { InvokeUIAction(OnEndBattleCallback); }
    void InventoryArmyButtonClicked() { InvokeUIAction(OnInventoryArmyEvent); }

private:
    std::optional<int32_t> ShowBoostTill(int32_t itemCode); // the end of the boost, or none
    void CheckAnimation(std::optional<int32_t> boostTill);
    void OnTimeBecameInThePast(ZoText& text);

    // Empty stands for no boost, the same meaning as in the result of ShowBoostTill.
    std::optional<int32_t> _cachedBoostTill;

    // Lists the members reachable by name through reflection. Callbacks, ScanCost and the private
    // members are left out, so they are set or used from code alone.
    BOOST_DESCRIBE_CLASS(UIFormBattleButtons, (UIForm),
                         (ScanButton, EndBattleButton, RetreatButton, InventoryArmyButton, InventoryButtonsLayout,
                          BoostTillText, BoostAnimationText, ArmyMainIcon, ArmyActionIcon, BoostAnimation,
                          ScanCostCounter, NormalCostStyle, NotEnoughCostStyle, HomeStyle, RetreatStyle,
                          ScanButtonNormalPosition, ScanButtonUpPosition, Scan, EndBattle, InventoryArmyButtonClicked),
                         (), ())
};

} // namespace orvanta
