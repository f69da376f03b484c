/*
 * Draws one tile of a required item: the icon is looked up in the atlas by class number, and level
 * and count go into text counters.
 */
#include "ui/upgrade/UIRequiredItemWidget.h"

#include "config/GlobalConstants.h"
#include "config/texts/ShopStrings.h"
#include "core/collections/IScrollItemData.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "localisation/L10N.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIRequiredItemWidget> registered;

UIRequiredItemWidget::~UIRequiredItemWidget() = default;

void UIRequiredItemWidget::Refresh(const Ref<IScrollItemData>& item) {
    // Data() reads ScrollItemData and not the argument, so the base class has to take the item
    // first.
    UIScrollItem::Refresh(item);
    const Ref<RequiredItemData> data = Data();
    if (!data || data->ClassId == 0) return;
    FormUtility::SetImageFromAtlas(Icon.Get(), std::to_string(data->ClassId));
    LevelCounter->SetText(L10N::Format(GlobalConstants::ShopStrings::LevelFormat, {std::to_string(data->Level)}));
    CountCounter->SetText(Format("X{0}", data->Count));
    // A count of 3 reads "X3", while 0 or less hides the whole layout around the text.
    CountCounterLayout->SetActive(data->Count > 0);
}

} // namespace orvanta
