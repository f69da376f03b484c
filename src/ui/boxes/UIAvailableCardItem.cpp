/*
 * Fills one card of a scroll list from its data, and for a locked card also shows what is paid in
 * its place.
 */
#include "ui/boxes/UIAvailableCardItem.h"

#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/controls/UIExtentions.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIAvailableCardItem> registered;

void UIAvailableCardItem::Refresh(const Ref<IScrollItemData>& value) {
    UIScrollItem::Refresh(value);
    const Ref<AvailableCardClassData> card = Data();
    if (!card) return;
    FormUtility::SetImageFromAtlas(Icon.Get(), card->ClassId);
    // The class id is text, and the border is set up only if it reads as a number.
    if (const std::optional<int32_t> code = Strings::ParseInt(card->ClassId))
        SkinsHelper::CardRarityBorderSetup(BorderIcon.Get(), *code);
    const bool isLocked = card->Locked();
    // This runs for open cards too, since a reused item may still be gray from the card before.
    for (const Handle<Image>& part : GrayableItems) UIExtentions::SetGrayScale(part.Get(), isLocked);
    if (!isLocked) return DisableLogicalGroup(CompensationGroupId);
    EnableLogicalGroup(CompensationGroupId);
    const Ref<CostValueType>& price = card->CcMinLevelAndCompensation.compensation;
    // A locked card without a price clears the counter, or the former card's price would stay.
    CompensationCounter->SetText(
        price ? price->GetCostWithTag(/*checkEnoughResources=*/false, /*iconFromRight=*/false, /*showPlus=*/false)
              : std::string());
}

} // namespace orvanta
