#include "ui/rewards/UIInviteRewardWidget.h"

#include "config/texts/FormTopConstants.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "tools/quests/QuestDetails.h"
#include "ui/controls/UIResourceSprite.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Widget = UIInviteRewardWidget;

static const Registered<Widget> registered;

UIInviteRewardWidget::~UIInviteRewardWidget() = default;

static int32_t SpiceOf(const QuestDetails& quest) {
    return quest.reward.Get("spice", 0);
}

static std::string RewardOf(const QuestDetails& quest) {
    return Format("{0} <sprite name=deduva>", TextHelper::ToDigitNumber(SpiceOf(quest)));
}

void UIInviteRewardWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto quest = As<QuestDetails>(data);
    if (!quest) return;
    const std::string target = std::to_string(quest->value_target);
    FriendsCounter->SetText(L10N::GetPluralizedWithoutDigitalValue(
        GlobalConstants::FormTopConstants::NeedInviteFriendsCounter.Text(), {target, target}));
    const bool isFinished = quest->Status == QuestStatus::Finished, hasReward = SpiceOf(*quest) > 0;
    ShowText(RewardCounter, RewardOf(*quest), hasReward && !quest->IsUnrewarded());
    GetRewardButton->SetText(RewardOf(*quest));
    SetShown(GetRewardButton, hasReward && quest->IsUnrewarded());
    SetShown(FinishedRepeatebleSprite, isFinished && quest->Rewarded);
}

void UIInviteRewardWidget::ClaimButtonClick() {
    const auto quest = As<QuestDetails>(ScrollItemData);
    if (!quest) return;
    ClaimEvent(quest);
    if (!quest->Rewarded) return;
    RewardCounterPopup->SetText("+" + RewardOf(*quest));
    PopupAnimator->Animate({});
}

} // namespace orvanta
