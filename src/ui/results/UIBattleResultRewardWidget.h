#pragma once

#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

class UIBattleResultRewardWidget : public UIViewModelScrollItem<IViewModel> { // This cell shows a reward of a battle.
public:
    void Refresh(const Ref<IScrollItemData>& value) override;
    BOOST_DESCRIBE_CLASS(UIBattleResultRewardWidget, (UIScrollItem), (), (), ())
};

class UIBattleResultRewardModernWidget : public UIBattleResultRewardWidget { // It has the newer screen's template.
    BOOST_DESCRIBE_CLASS(UIBattleResultRewardModernWidget, (UIBattleResultRewardWidget), (), (), ())
};

} // namespace orvanta
