#include "ui/events/UISantaTreeWidget.h"

#include "battle/objects/MapObject.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/PassConstants.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "features/pass/OrvantaPassHelper.h"
#include "localisation/TextHelper.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/quests/TaskParts.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/widgets/ProgressBarViewModel.h"

namespace orvanta {

using namespace GlobalConstants;
using namespace TaskParts;
using States = SpecialEventItemData::States;

static const Registered<UISantaTreeScrollItem> row;
static const Registered<UISantaTreeWidget> sheet;

UISantaTreeScrollItem::~UISantaTreeScrollItem() = default;
UISantaTreeWidget::~UISantaTreeWidget() = default;

void UISantaTreeScrollItem::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto* item = dynamic_cast<const SpecialEventItemData*>(data.get());
    if (!item) return;
    const States state = item->GetState();
    Say(_level, std::to_string(item->Id));
    Say(_count, OrvantaPassHelper::GetCountOrName(item->RewardType, item->RewardCount).Count);
    Say(_claimed, PassConstants::Claimed);
    const RewardIcon icon = OrvantaPassHelper::GetIconId(item->RewardType, item->RewardCount);
    Show(_icon, FormUtility::SetImageFromAtlas(_icon.Get(), icon.IconId));
    Show(_progress, state == States::Locked);
    const float cost = float(item->BuildCost);
    if (_progress) _progress->SetViewModel(New<ProgressBarViewModel>(item->Progress * cost, 0.f, cost));
    Show(_claimed, state == States::Claimed);
    Show(_claim, item->CanClaim());
    if (_claim) _claim->SetText(PassConstants::Claim);
}

void UISantaTreeScrollItem::OnClaimClick() {
    if (const auto item = As<SpecialEventItemData>(ScrollItemData)) OnClaimEvent(item);
}

void UISantaTreeWidget::OnCreate() {
    UIBase::OnCreate();
    UISantaTreeScrollItem::OnClaimEvent.Add(this, &UISantaTreeWidget::OnClaim);
    Say(_info, DialogStrings::ChristmasTreeOrnamentInfo);
}

void UISantaTreeWidget::OnRemoved() {
    UISantaTreeScrollItem::OnClaimEvent.Remove(this, &UISantaTreeWidget::OnClaim);
    UIBase::OnRemoved();
}

void UISantaTreeWidget::OnClaim(const Ref<SpecialEventItemData>& item) {
    InvokeUIAction(OnClaimEvent, New<UIEventArgsWithObj>(this, item));
}

void UISantaTreeWidget::Refresh(const Look& look, const std::vector<Ref<SpecialEventItemData>>& levels) {
    Say(_level, look.Level);
    Say(_ornaments, look.Ornaments);
    Say(_till, look.Till);
    if (_dressUp) {
        _dressUp->SetText(look.Price);
        _dressUp->SetInteractable(look.CanDressUp);
    }
    if (!_levels) return;
    _levels->Refresh(ScrollItems(levels.begin(), levels.end()));
    const auto next = std::ranges::find_if(levels, [](const auto& level) { return level->CanClaim(); });
    if (next != levels.end()) _levels->ScrollTo(int32_t(next - levels.begin()), /*smooth=*/true);
}

void UISantaTreeWidget::RefreshIcon(const Ref<MapObject>& tree) {
    if (!_tree || !tree) return Show(_tree, false);
    FormUtility::SetModelToRenderer(_tree, tree, /*in_isUnit=*/false, std::to_string(tree->Code()),
                                    std::to_string(tree->ClassId()), "1", "", DestroyToken())
        .Forget();
}

} // namespace orvanta
