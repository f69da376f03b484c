#include "ui/events/UIGiftsToTheSquadWidget.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormSquadTasksRankConstants.h"
#include "config/texts/GiftsToTheSquadConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "ui/events/UIPassRewardItem.h"
#include "ui/quests/TaskParts.h"
#include "ui/scroll/UIScrollList.h"

namespace orvanta {

using namespace TaskParts;
using namespace GlobalConstants;
using Texts = GiftsToTheSquadConstants;

static const Registered<UIGiftToSquadItemWidget> row;
static const Registered<UIGiftsToTheSquadWidget> sheet;

UIGiftToSquadItemWidget::~UIGiftToSquadItemWidget() = default;
UIGiftsToTheSquadWidget::~UIGiftsToTheSquadWidget() = default;

void UIGiftToSquadItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto gift = As<GiftToSquadData>(data);
    if (!gift) return;
    const auto times = [](int32_t count) { return Format("X{0}", count); };
    Say(LevelCounter, std::to_string(gift->Level));
    Say(SantaTreeLevelCounter, FormatOrAsIs(Texts::SantaTreeLevel.Text(), gift->SantaTreeLevel));
    Say(SantaTreeXCountCounter, times(gift->SantaTreeXCount));
    Say(YouHaveXCountCounter,
        gift->YouHaveXCount < 1 ? "" : FormatOrAsIs(Texts::YouHaveXCountFormat.Text(), times(gift->YouHaveXCount)));
    Say(RewardLabel, Texts::RewardLabel);
    for (size_t i = 0; i < RewardItems.size(); ++i) {
        const bool isUsed = i < gift->RewardItems.size();
        Show(RewardItems[i], isUsed);
        if (isUsed && RewardItems[i]) RewardItems[i]->RefreshBase(gift->RewardItems[i]);
    }
}

void UIGiftsToTheSquadWidget::OnCreate() {
    UIBase::OnCreate();
    if (scroll) scroll->ScrollPopulated.Add(this, &UIGiftsToTheSquadWidget::OnPopulated);
}

void UIGiftsToTheSquadWidget::OnRemoved() {
    if (scroll) scroll->ScrollPopulated.Remove(this, &UIGiftsToTheSquadWidget::OnPopulated);
    UIBase::OnRemoved();
}

void UIGiftsToTheSquadWidget::SetActiveLoadingText(bool active) {
    Show(loadingText, active);
}

void UIGiftsToTheSquadWidget::RefreshScroll(const std::vector<Ref<GiftToSquadData>>& rows) {
    SetActiveLoadingText(true);
    Say(loadingText, rows.empty() ? FormSquadTasksRankConstants::NoData.Text() : DialogStrings::Loading.Text());
    if (rows.empty())
        scroll->Clear();
    else
        scroll->Refresh(ScrollItems(rows.begin(), rows.end()));
}

void UIGiftsToTheSquadWidget::OnPopulated(UIScrollList&) {
    SetActiveLoadingText(false);
    if (scroll->ContentSizeLessThenScrollSize())
        scroll->Lock();
    else
        scroll->Unlock();
}

} // namespace orvanta
