/*
 * Fills one hint with an atlas picture and a text that is either a localisation key or the words
 * themselves; Icon and Info must both be assigned.
 */
#include "ui/pass/UIPassPremiumRewardInfoItem.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "localisation/L10N.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIPassPremiumRewardInfoItem> registered;

UIPassPremiumRewardInfoItem::~UIPassPremiumRewardInfoItem() = default;

void UIPassPremiumRewardInfoItem::Init(const HintData& data) {
    FormUtility::SetImageFromAtlas(Icon.Get(), data.Icon);
    // One number serves as both width and height, so the icon's box is square.
    Icon->Rectangle().SetSizeDelta({data.Size, data.Size});
    Info->SetText(L10N::GetLocalizedOrInputValue(data.Description));
}

} // namespace orvanta
