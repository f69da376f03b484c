/*
 * Shows one statue of the tech lab's list. Refresh takes the data from the scroll list and fills
 * in the name, lock texts, cost, build time and model, and DimIfLocked then fades the model of a
 * locked statue. The fading is also done on enabling, from the data that the base class holds.
 */
#include "ui/research/UIStatueWidget.h"

#include "config/texts/ShopStrings.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/layout/Layout.h"
#include "features/army/StatueItemData.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIStatueWidget> registered;

void UIStatueWidget::OnEnable() {
    UIScrollItem::OnEnable();
    DimIfLocked();
}

void UIStatueWidget::Refresh(const Ref<IScrollItemData>& item) {
    UIScrollItem::Refresh(item);
    const auto statue = As<StatueItemData>(item);
    // Data of another kind gets the base class's refresh and nothing more.
    if (!statue) return;
    ItemNameText->SetText(statue->ItemName);
    SetShown(LockedGroup, statue->Locked);
    LockedTextBlue->SetText(statue->LockedTextBlue);
    LockedTextWhite->SetText(statue->LockedTextWhite);
    Counter->SetupCost(statue->Cost,
                       statue->Locked ? UnavailableCrystallsCounterFontStyle : AvailableCrystallsCounterFontStyle,
                       /*iconFromRight=*/true, TextAnchor::MiddleCenter);
    SetShown(TimerGroup, !statue->Locked);
    const std::string time =
        FormUtility::FormatSecondsWithoutZeros(statue->BuildTime, /*returnThree=*/true, /*shortTimeNames=*/false);
    // A build time that formats to an empty text is shown as NoneText, so the label is not left
    // blank.
    UpgradeTimeText->SetText(time.empty() ? GlobalConstants::ShopStrings::NoneText : time);
    // Data without a model ends here, with its texts, cost and lock already filled in.
    if (!statue->ItemObject) return;
    SetShown(IconRenderer, true);
    IconRenderer->SetObjectToRender(statue->ItemObject.Get());
    statue->ItemObject->SetActive(true);
    DimIfLocked();
}

void UIStatueWidget::DimIfLocked() {
    // A locked statue's model is drawn at a quarter of its opacity; an unlocked one goes back to
    // 1, which matters when the entry showed a locked one before.
    if (const auto statue = As<StatueItemData>(ScrollItemData)) IconRenderer->SetAlpha(statue->Locked ? 0.25f : 1);
}

} // namespace orvanta
