/*
 * Declares a form that shows one running unit upgrade and reports what the player chooses. Init
 * brings data in; the four handlers send clicks out, each through its own action. The form itself
 * neither finishes nor cancels an upgrade, so its owner has to subscribe to the actions and do the
 * work.
 */
#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class Image;
class UIIconValueCostCounter;
class UIRenderer3D;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// The underlying type is stated so that the enum is complete here and can sit in a std::optional
// parameter without its full definition.
enum class InventoryAction : int32_t;
struct UnitUpgradingInfo;

class UIFormInstantUpgrade : public UIForm { // It shows a unit whose research is running, and the ways to end that.
public:
    // It is declared here and defaulted in the source file, because the handles refer to types
    // that are only forward declared at this point.
    ~UIFormInstantUpgrade() override;

    // Inventory and spice finishes have separate actions, so the owner can tell which way of
    // paying was chosen.
    UIAction<> CloseClicked, OnInventoryFinishUpgradeEvent, OnSpiceFinishUpgradeEvent, OnCancelUpgradeEvent;
    Handle<ZoText> TitleTextSprite, LevelTextSprite, DescriptionUnderBordersTextSprite, UnitUpgradingTimeLabel,
        UnitUpgradingTimeCounter, InventoryUnitFinishInstantlyText;
    Handle<ZoFontStyle> UpgradeButtonCostAvailableFontStyle, UpgradeButtonCostUnavailableFontStyle;
    Handle<UIRenderer3D> Model;
    Handle<UIIconValueCostCounter> UnitUpgradingFinishNowButtonCost;
    Handle<ZO_Btn> UnitUpgradingCancelButton, InventoryUnitFinishInstantlyButton;
    Handle<Image> InventoryUnitFinishInstantlyMainIcon, InventoryUnitFinishInstantlyActionIcon, Progress;

    // Pass an empty inventoryFinish when no inventory item can finish the upgrade; the matching
    // button is then hidden.
    void Init(const UnitUpgradingInfo& unitUpgradingInfo, int32_t classId, int32_t level,
              std::optional<InventoryAction> inventoryFinish);
    void OnCloseClicked() { InvokeUIAction(CloseClicked); }
    void OnInventoryFinishUpgrade() { InvokeUIAction(OnInventoryFinishUpgradeEvent); }
    void OnSpiceFinishUpgrade() { InvokeUIAction(OnSpiceFinishUpgradeEvent); }
    void OnCancelUpgrade() { InvokeUIAction(OnCancelUpgradeEvent); }

private:
    // The click handlers are described together with the controls, so renaming one also changes
    // the name by which it is found through the description.
    BOOST_DESCRIBE_CLASS(UIFormInstantUpgrade, (UIForm),
                         (TitleTextSprite, LevelTextSprite, DescriptionUnderBordersTextSprite, UnitUpgradingTimeLabel,
                          UnitUpgradingTimeCounter, InventoryUnitFinishInstantlyText,
                          UpgradeButtonCostAvailableFontStyle, UpgradeButtonCostUnavailableFontStyle, Model,
                          UnitUpgradingFinishNowButtonCost, UnitUpgradingCancelButton,
                          InventoryUnitFinishInstantlyButton, InventoryUnitFinishInstantlyMainIcon,
                          InventoryUnitFinishInstantlyActionIcon, Progress, OnCloseClicked, OnInventoryFinishUpgrade,
                          OnSpiceFinishUpgrade, OnCancelUpgrade),
                         (), ())
};

} // namespace orvanta
