#pragma once

#include "battle/results/BattleResultRewardItem.h"
#include "core/collections/IScrollItemData.h"
#include "engine/base/Ref.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

struct DeckResourcesModernWidgetData {
    std::vector<Ref<BattleResultRewardItem>> Items;
};

// The rewards of a battle that are too many for its result, and get a screen of their own.
class UIDeckResourcesModernViewModel : public ViewModel<DeckResourcesModernWidgetData>, public IScrollItemData {
public:
    ViewModelList<BattleResultRewardItem> Items;
    std::string Name() const override { return {}; }
    void UpdateStaticData() override { Items.SetRange(Model.Items); }
    BOOST_DESCRIBE_CLASS(UIDeckResourcesModernViewModel, (), (Items), (), ())
};

class UIDeckResourcesModernHolder : public ViewModelHolder<UIDeckResourcesModernViewModel> {
    BOOST_DESCRIBE_CLASS(UIDeckResourcesModernHolder, (ViewModelHolderBase), (), (), ())
};

class UIDeckResourcesModernWidget : public UIViewModelScrollItem<UIDeckResourcesModernViewModel> {
public:
    int32_t centerContentItemsCount = 12; // A longer list starts at the left.
    void Refresh(const Ref<IScrollItemData>& value) override;
    BOOST_DESCRIBE_CLASS(UIDeckResourcesModernWidget, (UIScrollItem), (centerContentItemsCount), (), ())
};

} // namespace orvanta
