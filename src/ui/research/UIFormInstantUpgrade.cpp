/*
 * Fills the form for one unit whose upgrade is running. A single Init call writes the texts, time,
 * progress and finish price, shows or hides the inventory finish button, and starts loading the
 * unit's model. Nothing is kept from the arguments in members of this class, so a change of time
 * or price needs new values written to the controls.
 */
#include "ui/research/UIFormInstantUpgrade.h"

#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "config/texts/FormInventoryConstants.h"
#include "config/texts/FormLaboratoryResearchConstants.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "features/inventory/InventoryHelper.h"
#include "features/upgrade/UnitUpgradingInfo.h"
#include "localisation/L10N.h"
#include "model/world/CostValueType.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormInstantUpgrade> registered;

// The destructor is defined here, where the types that the header only forward declares are
// complete.
UIFormInstantUpgrade::~UIFormInstantUpgrade() = default;

void UIFormInstantUpgrade::Init(const UnitUpgradingInfo& unitUpgradingInfo, int32_t classId, int32_t level,
                                std::optional<InventoryAction> inventoryFinish) {
    // The class id serves as two text keys: class 120 takes its title from "unit_120" and its
    // description from "120".
    TitleTextSprite->SetText(L10N::GetLocalizedL10NInfo(Format("unit_{0}", classId)));
    DescriptionUnderBordersTextSprite->SetText(L10N::GetLocalizedL10NInfo(std::to_string(classId)));
    LevelTextSprite->SetText(
        L10N::Format(GlobalConstants::FormBuildingUpgradeConstants::CounterLevelText, {std::to_string(level)}));
    UnitUpgradingTimeCounter->SetText(unitUpgradingInfo.TimeUpgradeIn);
    Progress->SetFillAmount(unitUpgradingInfo.Progress);
    UnitUpgradingCancelButton->SetText(GlobalConstants::DialogStrings::Cancel);
    UnitUpgradingTimeLabel->SetText(GlobalConstants::FormLaboratoryResearchConstants::TimeRemainingLabelText);
    InventoryUnitFinishInstantlyText->SetText(GlobalConstants::FormInventoryConstants::FinishInstantlyButtonText);

    const Ref<CostValueType>& cost = unitUpgradingInfo.Cost;
    // A null cost is tested before Enough() is called and gets the unavailable style, the same as
    // a price the player can't pay.
    const auto& style =
        cost && cost->Enough() ? UpgradeButtonCostAvailableFontStyle : UpgradeButtonCostUnavailableFontStyle;
    UnitUpgradingFinishNowButtonCost->SetupCost(cost, style, /*iconFromRight=*/true, TextAnchor::MiddleCenter);

    // An empty optional hides the button. Its two icons are then left as they were, which can't be
    // seen.
    SetShown(InventoryUnitFinishInstantlyButton, inventoryFinish.has_value());
    if (inventoryFinish) {
        FormUtility::SetImageFromAtlas(InventoryUnitFinishInstantlyActionIcon.Get(),
                                       InventoryHelper::GetInventoryActionIcon(*inventoryFinish));
        FormUtility::SetImageFromAtlas(InventoryUnitFinishInstantlyMainIcon.Get(), std::to_string(classId));
    }
    // The model path uses the class id plus one, so class 120 loads "Units/121.1". The destroy
    // token ties the load to the life of this form.
    FormUtility::SetModelToRendererByPath(Model, Format("Units/{0}.1", classId + 1), DestroyToken());
}

} // namespace orvanta
