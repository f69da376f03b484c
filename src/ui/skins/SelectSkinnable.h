/*
 * Declares the form that offers cards in tabs for heroes, ships and modules. The view model
 * doesn't switch tabs by itself: a click raises an action, and its handler has to call
 * SetupTabsVisibility. UpdateStaticData chooses no tab either, so the first one must be set in the
 * same way.
 */
#pragma once

#include "ui/forms/UIActions.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/views/ControlViews.h"
#include "ui/skins/SkinnableViewModels.h"

namespace orvanta {

struct SkinnableData { // a tab and what it shows
    std::string Description;
    // Has a Description of its own, which belongs to the deck, while the one above becomes the
    // text of the tab's toggle.
    SkinnableDeckData Items;
};

// Despite their names the members hold plain data; SkinnableViewModel::UpdateStaticData makes the
// view models from them.
struct SkinnableModel {
    SkinnableData HeroesDeckViewModel, ShipsDeckViewModel, ModulesDeckViewModel;
};

class SkinnableViewModel : public ViewModel<SkinnableModel> { // It offers all cards of which fragments can be asked.
public:
    enum class TabMode : int32_t { Heroes = 0, Ships = 1, Modules = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(TabMode, Heroes, Ships, Modules)

    UIAction<> CloseEvent, OnHeroesClickTabEvent, OnShipsClickTabEvent, OnModulesClickTabEvent;
    Property<Ref<TabControlViewData>> CurrentTabButton;
    Property<std::string> HeroesToggleText, ShipToggleText, ModuleToggleText;
    Property<Ref<SkinnableDeckViewModel>> HeroesDeckData, ShipsDeckData, ModulesDeckData;

    void UpdateStaticData() override;
    void SetupTabsVisibility(TabMode tabMode);
    void OnClose() { Raise(CloseEvent); }
    void OnHeroesTabClick() { Raise(OnHeroesClickTabEvent); }
    void OnShipsTabClick() { Raise(OnShipsClickTabEvent); }
    void OnModulesTabClick() { Raise(OnModulesClickTabEvent); }

private:
    // All four handlers go through here, so they differ just in the action, and each passes this
    // view model as the sender.
    void Raise(const UIAction<>& action) { action.ActionReference()(UIEventArgs(this)); }
    BOOST_DESCRIBE_CLASS(SkinnableViewModel, (),
                         (CurrentTabButton, HeroesToggleText, ShipToggleText, ModuleToggleText, HeroesDeckData,
                          ShipsDeckData, ModulesDeckData, OnClose, OnHeroesTabClick, OnShipsTabClick,
                          OnModulesTabClick),
                         (), ())
};

class UIFormSelectSkinnableHolder : public ViewModelHolder<SkinnableViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormSelectSkinnableHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormSelectSkinnable : public UIForm {
    BOOST_DESCRIBE_CLASS(UIFormSelectSkinnable, (UIForm), (), (), ())
};

} // namespace orvanta
