/*
 * Fills the bubble in which the player swaps the zerg of a deploy slot. Cards come from a pool
 * that only grows, each drawn by the code of the deploy bar's card and then adjusted for the
 * bubble. Each card in use also remembers the bar card the bubble belongs to.
 */
#include "ui/deploy/UIChooseZergPopupContentWidget.h"

#include "config/texts/FormDeployUnitsConstants.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/layout/LineLayoutGroup.h"
#include "features/deploy/DeployItemData.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UISelectableItem.h"

namespace orvanta {

static const Registered<UIPopupDeployUnitWidget> registeredCard;
static const Registered<UIChooseZergPopupContentWidget> registered;

void UIPopupDeployUnitWidget::SetSelectableButtonEnabled(bool value) {
    SelectableButton->SetEnabled(value);
}

void UIPopupDeployUnitWidget::EnableSelectedItemIndicator(bool isEnabled) {
    SetShown(SelectedItemIndicator, isEnabled);
}

void UIChooseZergPopupContentWidget::Refresh(const DeployUnitsInfo::List& zergs, UIDeployUnitWidget& parent) {
    title->SetText(GlobalConstants::FormDeployUnitsConstants::ChooseZergPopupTitle);
    while (_items.size() < zergs.size())
        _items.emplace_back(SceneObject::Instantiate(*itemTemplate, layout->GetTransform()));
    for (size_t i = 0; i < _items.size(); ++i) {
        UIPopupDeployUnitWidget& card = *_items[i];
        const bool isUsed = i < zergs.size();
        SetShown(_items[i], isUsed);
        // Hidden cards drop the parent, so none keeps pointing at the slot of an earlier opening.
        card.ParentZergItem = isUsed ? &parent : nullptr;
        if (!isUsed) continue;
        card.RefreshBase(zergs[i]);
        // The changes from here on follow RefreshBase, so they have the last word over what it
        // sets.
        card.EnableChangeButton(false);
        // Asks the card and not the record, since a card may be locked while its record says
        // otherwise, for instance when larvae are short.
        card.SetSelectableButtonEnabled(card.State() != DeployWidgetState::Locked);
        // A selected zerg with a count of 0 gets no mark.
        card.EnableSelectedItemIndicator(zergs[i]->State == DeployWidgetState::Selected && zergs[i]->Count > 0);
        card.ResetCellNumberPosition();
    }
}

} // namespace orvanta
