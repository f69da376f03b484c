#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/skins/SkinnableViewModels.h"

namespace orvanta {

struct UIInventoryV2RarityDeckWidgetData {
    std::vector<Ref<CardItemViewModel>> AvailableItems, UnAvailableItems;
};

// It lists the modules that the player has, and below them those that he has still to find.
class UIInventoryV2RarityDeckWidgetViewModel : public ViewModel<UIInventoryV2RarityDeckWidgetData>,
                                               public IScrollItemData {
public:
    ScrollItemDataViewList<CardItemViewModel> AvailableItems, UnAvailableItems;
    Property<bool> AvailableModulesVisibility, UnAvailableModulesVisibility;

    std::string Name() const override { return {}; }
    void UpdateStaticData() override;

    BOOST_DESCRIBE_CLASS(UIInventoryV2RarityDeckWidgetViewModel, (),
                         (AvailableItems, UnAvailableItems, AvailableModulesVisibility, UnAvailableModulesVisibility),
                         (), ())
};

} // namespace orvanta
