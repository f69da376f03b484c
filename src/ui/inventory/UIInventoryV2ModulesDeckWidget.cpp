/*
 * Fills the deck of modules: the view model copies the two lists of its model into scroll lists
 * and sets a visibility flag for each. The holder and the widgets exist in this file alone and are
 * made known through static registration objects.
 */
#include "ui/inventory/UIInventoryV2ModulesDeckWidget.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelHolderBase.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/scroll/UIViewModelScrollItem.h"
#include "ui/skins/SkinnableViewModels.h"

namespace orvanta {

using Modules = UIInventoryV2RarityDeckWidgetViewModel;

// These three classes add no behaviour. Each gives a template instance a named type that can be
// described and registered.
class UIInventoryV2RarityDeckWidgetHolder : public ViewModelHolder<Modules> {
    BOOST_DESCRIBE_CLASS(UIInventoryV2RarityDeckWidgetHolder, (ViewModelHolderBase), (), (), ())
};
class UIInventoryV2ModulesDeckWidget : public UIViewModelScrollItem<Modules> {
    BOOST_DESCRIBE_CLASS(UIInventoryV2ModulesDeckWidget, (UIScrollItem), (), (), ())
};
class UIInventoryModuleWidget : public UIViewModelScrollItem<CardItemViewModel> {
    BOOST_DESCRIBE_CLASS(UIInventoryModuleWidget, (UIScrollItem), (), (), ())
};

static const BindableViewModel<Modules> bindableModules;
static const Registered<UIInventoryV2RarityDeckWidgetHolder> holder;
static const Registered<UIInventoryV2ModulesDeckWidget> deck;
static const Registered<UIInventoryModuleWidget> card;

void UIInventoryV2RarityDeckWidgetViewModel::UpdateStaticData() {
    // Clearing first keeps a repeated update from adding the same cards twice.
    AvailableItems.Clear();
    AvailableItems.AddRange(Model.AvailableItems);
    // The flag follows the model: two available modules and no unavailable ones give true here and
    // false below.
    AvailableModulesVisibility.SetValue(!Model.AvailableItems.empty());
    UnAvailableItems.Clear();
    UnAvailableItems.AddRange(Model.UnAvailableItems);
    UnAvailableModulesVisibility.SetValue(!Model.UnAvailableItems.empty());
}

} // namespace orvanta
