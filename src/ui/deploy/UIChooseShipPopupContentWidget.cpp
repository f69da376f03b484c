/*
 * Fills the bubble of ship skins, sizing its grid to the number of skins and leaving the cards to
 * the shared scroll row helper.
 */
#include "ui/deploy/UIChooseShipPopupContentWidget.h"

#include "config/GlobalConstants.h"
#include "config/texts/FormDeployUnitsConstants.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/GridLayoutGroup.h"
#include "ui/scroll/ScrollItemRow.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIChooseShipPopupContentWidget> registered;

void UIChooseShipPopupContentWidget::Refresh(const ScrollItems& skins) {
    title->SetText(GlobalConstants::FormDeployUnitsConstants::ChooseShipPopupTitle);
    // 3 skins give a count of 3, while 12 are held to MaxHorizontalCount, 8.
    gridLayoutGroup->SetConstraintCount(std::min(int32_t(skins.size()), MaxHorizontalCount));
    RefreshScrollItemRow(_items, *itemTemplate, gridLayoutGroup->GetTransform(), skins);
}

} // namespace orvanta
