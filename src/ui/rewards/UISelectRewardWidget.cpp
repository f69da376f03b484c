#include "ui/rewards/UISelectRewardWidget.h"

#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UISelectRewardWidget> registered;

UISelectRewardWidget::~UISelectRewardWidget() = default;

bool SelectRewardItemData::FitsIntoStorage() const {
    if (!Cost || Cost->Type == ResourceType::spice) return true;
    LibModel& model = *StaticDependenciesHolder::LibModel;
    const std::string resource = NameOf(Cost->Type);
    return model.GetFromOurWorldNoDry(WorldSections::User, "limits", resource) -
               model.GetFromOurWorldNoDry(WorldSections::User, "resources", resource) >=
           Cost->Value;
}

void UISelectRewardWidget::Refresh(const Ref<IScrollItemData>& item) {
    UIScrollItem::Refresh(item);
    const Ref<SelectRewardItemData> reward = As<SelectRewardItemData>(item);
    if (!reward) return;
    const bool fits = reward->FitsIntoStorage();
    ItemNameText->SetText(TextHelper::ToFirstCapital(reward->ItemName));
    UIExtentions::SetGrayScale(GetRewardButton.Get(), !fits);
    Counter->SetupCost(reward->Cost,
                       !fits               ? OutOfLimitCounterFontStyle
                       : reward->Bonus < 1 ? InLimitCounterFontStyle
                                           : BonusCounterFontStyle,
                       /*iconFromRight=*/true, TextAnchor::MiddleCenter);
    FormUtility::SetImageFromAtlas(icon.Get(), std::to_string(reward->ItemCode));
}

} // namespace orvanta
