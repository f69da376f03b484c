/*
 * Draws an achievement from its quest: stars, texts and a progress bar. Stars just reached stay
 * unlit until the quest is rewarded or seen.
 */
#include "ui/profile/UIUserProfileAchievementItemWidget.h"

#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "localisation/TextHelper.h"
#include "tools/quests/QuestDetails.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Widget = UIUserProfileAchievementItemWidget;

static const Registered<Widget> registered;

UIUserProfileAchievementItemWidget::~UIUserProfileAchievementItemWidget() = default;

static void ShowFirst(const std::vector<Handle<SceneObject>>& stars, int32_t count) {
    // A count above the number of stars lights them all; zero or less lights none.
    for (size_t i = 0; i < stars.size(); ++i) stars[i]->SetActive(int32_t(i) < count);
}

void UIUserProfileAchievementItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto quest = As<QuestDetails>(data);
    if (!quest) return;
    // Until then the row shows PreviousStars, even though the quest is finished.
    const bool isEarned = quest->Status == QuestStatus::Finished && (quest->Rewarded || quest->Seen);
    ShowFirst(AchievementStarsInactive, quest->MaxStars);
    ShowFirst(AchievementStars, isEarned ? quest->Stars : quest->PreviousStars);
    AchievementTitle->SetText(quest->Title);
    AchievementDescription->SetText(quest->Description);
    // Keeps the division valid for a target of 0. Progress 30 of 20 gives 1.5, clamped to a full
    // bar, while the text still reads both real numbers.
    const float target = float(std::max(quest->value_target, 1));
    AchievementProgress->SetFillAmount(std::clamp(float(quest->value_progress) / target, 0.0f, 1.0f));
    AchievementProgressText->SetText(Format("{0}/{1}", TextHelper::ToDigitNumber(quest->value_progress),
                                            TextHelper::ToDigitNumber(quest->value_target)));
}

} // namespace orvanta
