/*
 * Brings a reward up to date and binds it to the cell that shows it; the older and the newer cell
 * are both registered here and share this Refresh.
 */
#include "ui/results/UIBattleResultRewardWidget.h"

#include "core/collections/IScrollItemData.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "ui/mvvm/IViewModel.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

static const Registered<UIBattleResultRewardWidget> registered;
static const Registered<UIBattleResultRewardModernWidget> modern;

void UIBattleResultRewardWidget::Refresh(const Ref<IScrollItemData>& value) {
    UIScrollItem::Refresh(value);
    const Ref<IViewModel> reward = As<IViewModel>(value);
    if (!reward) return;
    reward->UpdateStaticData();
    // A cell that gets the same reward again keeps its binding.
    if (Holder().ViewModel() != reward) Holder().SetViewModel(reward);
}

} // namespace orvanta
