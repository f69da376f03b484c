#include "ui/rewards/UIInviteRewardWidget.h"

#include "config/texts/FormTopConstants.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "tools/quests/QuestDetails.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Widget = UIInviteRewardWidget;

static const Registered<Widget> registered;

UIInviteRewardWidget::~UIInviteRewardWidget() = default;

void UIInviteRewardWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto quest = As<QuestDetails>(data);
    if (!quest) return;
    const std::string target = std::to_string(quest->value_target);
    FriendsCounter->SetText(L10N::GetPluralizedWithoutDigitalValue(
        GlobalConstants::FormTopConstants::NeedInviteFriendsCounter.Text(), {target, target}));
    const int32_t spice = quest->reward.Get("spice", 0);
    const bool isFinished = quest->Status == QuestStatus::Finished;
    ShowText(RewardCounter, Format("{0} <sprite name=deduva>", TextHelper::ToDigitNumber(spice)),
             spice > 0 && !quest->IsUnrewarded());
    GetRewardButton->SetText(Format("{0} <sprite name=deduva>", TextHelper::ToDigitNumber(spice)));
    SetShown(GetRewardButton, spice > 0 && quest->IsUnrewarded());
    SetShown(FinishedRepeatebleSprite, isFinished && quest->Rewarded);
}

void UIInviteRewardWidget::ClaimButtonClick() {
    if (const auto quest = As<QuestDetails>(ScrollItemData)) ClaimEvent(quest);
}

} // namespace orvanta
