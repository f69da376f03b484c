/*
 * Declares the fragment forms together with the view models that feed them and the holders that
 * tie the two together. Data goes one way: a model struct is given to the view model, and
 * UpdateStaticData copies it into properties and lists. User actions go the other way: a handler
 * calls a UIAction and passes its own view model as the sender. The class descriptions list
 * properties and handlers by name, but leave the UIActions out.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/forms/UIActions.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/views/ControlViews.h"
#include "ui/scroll/UIViewModelScrollItem.h"
#include "ui/skins/FragmentedCards.h"
#include "ui/skins/UIFragmentInfoMVVMWidget.h"

namespace orvanta {

class UIEventArgs;

// These forms are drawn by the view models that their tools give them.

class UIFormMVVMFragmentsInfo : public UIForm {
    // The form adds no members, so its description names just the base.
    BOOST_DESCRIBE_CLASS(UIFormMVVMFragmentsInfo, (UIForm), (), (), ())
};

class UIFormNucleotidsInfo : public UIForm {
    BOOST_DESCRIBE_CLASS(UIFormNucleotidsInfo, (UIForm), (), (), ())
};

class UIFormSelectFragments : public UIForm {
    BOOST_DESCRIBE_CLASS(UIFormSelectFragments, (UIForm), (), (), ())
};

// The rows come ready made: UpdateStaticData hands these same references to the list and builds no
// view model for them.
struct FragmentsInfoDataModel {
    std::string TitleText;
    std::vector<Ref<FragmentInfoData>> FragmentsInfo;
};

class FragmentsInfoDataViewModel : public ViewModel<FragmentsInfoDataModel> { // It tells how fragments are got.
public:
    // OnClose calls this action and does nothing else, so whatever closes the form has to be in
    // the action.
    UIAction<> OnCloseEvent;
    Property<std::string> Title;
    ScrollItemDataViewList<FragmentInfoData> FragmentsInfoDatas;

    void UpdateStaticData() override;
    void OnClose() { OnCloseEvent.ActionReference()(UIEventArgs(this)); }
    BOOST_DESCRIBE_CLASS(FragmentsInfoDataViewModel, (), (Title, FragmentsInfoDatas, OnClose), (), ())
};

// The description names ViewModelHolderBase as the base, not the ViewModelHolder template from
// which the class derives. The other holders here do the same.
class UIFormFragmentsInfoMvvmHolder : public ViewModelHolder<FragmentsInfoDataViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormFragmentsInfoMvvmHolder, (ViewModelHolderBase), (), (), ())
};

// The main card is spread over plain text properties, while each fragment gets a whole view model
// of its own. A sixth card in the model has no property to go to.
class FormFragmentsViewModel : public ViewModel<FormFragmentsModel> { // It offers the five fragments of one card.
public:
    // Closing and going back are separate actions, and each handler calls its own one.
    UIAction<> CloseEvent, ReturnEvent;
    Property<std::string> Title, ReturnText, MainName, MainIcon, MainBorderIcon;
    Property<Ref<UIWidgetFragmentedCardViewModel>> Fragment0, Fragment1, Fragment2, Fragment3, Fragment4;
    Property<bool> IsMainFragment;

    void UpdateStaticData() override;
    void OnClose() { CloseEvent.ActionReference()(UIEventArgs(this)); }
    void OnReturn() { ReturnEvent.ActionReference()(UIEventArgs(this)); }
    BOOST_DESCRIBE_CLASS(FormFragmentsViewModel, (),
                         (Title, ReturnText, MainName, MainIcon, MainBorderIcon, Fragment0, Fragment1, Fragment2,
                          Fragment3, Fragment4, IsMainFragment, OnClose, OnReturn),
                         (), ())
};

class UIFormSelectFragmentsHolder : public ViewModelHolder<FormFragmentsViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormSelectFragmentsHolder, (ViewModelHolderBase), (), (), ())
};

// The items are view models that already got their models in their constructors, so the deck just
// passes the references on.
struct UIDeckRequestFragmentsWidgetData {
    std::vector<Ref<UIWidgetFragmentedCardViewModel>> Items;
};

// Plays two parts: as a view model it holds a list of cards, and as scroll item data it can itself
// be an entry of a list.
class UIDeckRequestFragmentsWidgetViewModel : public ViewModel<UIDeckRequestFragmentsWidgetData>,
                                              public IScrollItemData {
public:
    ScrollItemDataViewList<UIWidgetFragmentedCardViewModel> Data;

    void UpdateStaticData() override { Data.SetRange(Model.Items); }
    // The name is the same empty text for all decks, so it can't be used to tell them apart.
    std::string Name() const override { return {}; }
    BOOST_DESCRIBE_CLASS(UIDeckRequestFragmentsWidgetViewModel, (), (Data), (), ())
};

// The decks are built beforehand, and the form shares these objects instead of making its own.
struct UIFormRequestCardFragmentsMVVMDataModel {
    Ref<UIDeckRequestFragmentsWidgetViewModel> HeroesDeckViewModel, ShipsDeckViewModel, ModulesDeckViewModel;
};

class UIFormRequestCardFragmentsMVVMViewModel : public ViewModel<UIFormRequestCardFragmentsMVVMDataModel> {
public:
    // NameOf turns a mode into the tab's TabContentIdent, so renaming an enumerator changes the
    // identifier, while the lower-case texts below go into CurrentTab.
    enum class TabButtonMode : int32_t { Heroes = 0, Ships = 1, Modules = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(TabButtonMode, Heroes, Ships, Modules)
    static constexpr std::string_view HEROES_TAB_TYPE = "heroes", SHIPS_TAB_TYPE = "ships",
                                      MODULES_TAB_TYPE = "modules";

    UIAction<> CloseEvent;
    // SelectTab writes this together with CurrentTab; setting one alone would make them disagree.
    Property<Ref<TabControlViewData>> CurrentTabButton;
    Property<std::string> HeroesToggleText, ShipToggleText, ModuleToggleText, CurrentTab;
    Property<Ref<UIDeckRequestFragmentsWidgetViewModel>> HeroesDeckData, ShipsDeckData, ModulesDeckData;

    void UpdateStaticData() override;
    // Switching tabs moves no cards, because UpdateStaticData fills the decks of all three tabs at
    // once.
    void OnHeroesTabClicked() { SelectTab(HEROES_TAB_TYPE, TabButtonMode::Heroes); }
    void OnShipsTabClicked() { SelectTab(SHIPS_TAB_TYPE, TabButtonMode::Ships); }
    void OnModulesTabClicked() { SelectTab(MODULES_TAB_TYPE, TabButtonMode::Modules); }
    void OnClose() { CloseEvent.ActionReference()(UIEventArgs(this)); }

private:
    // Private, so that a tab is chosen from outside through the handlers, which hold the matching
    // pairs of text and mode.
    void SelectTab(std::string_view tab, TabButtonMode mode);
    BOOST_DESCRIBE_CLASS(UIFormRequestCardFragmentsMVVMViewModel, (),
                         (CurrentTabButton, HeroesToggleText, ShipToggleText, ModuleToggleText, CurrentTab,
                          HeroesDeckData, ShipsDeckData, ModulesDeckData, OnHeroesTabClicked, OnShipsTabClicked,
                          OnModulesTabClicked, OnClose),
                         (), ())
};

class UIDeckRequestFragmentsWidgetHolder : public ViewModelHolder<UIDeckRequestFragmentsWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(UIDeckRequestFragmentsWidgetHolder, (ViewModelHolderBase), (), (), ())
};

class UIDeckRequestFragmentsWidget : public UIViewModelScrollItem<UIDeckRequestFragmentsWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(UIDeckRequestFragmentsWidget, (UIScrollItem), (), (), ())
};

// Takes the same view model as the fragments of FormFragmentsViewModel, so a change to
// UIWidgetFragmentedCardViewModel affects both places.
class DonateRequestCardFragmentWidget : public UIViewModelScrollItem<UIWidgetFragmentedCardViewModel> {
    BOOST_DESCRIBE_CLASS(DonateRequestCardFragmentWidget, (UIScrollItem), (), (), ())
};

class UIFormRequestCardFragmentsMVVM : public UIForm { // fragments to ask for, by tabs; nothing opens it yet
    BOOST_DESCRIBE_CLASS(UIFormRequestCardFragmentsMVVM, (UIForm), (), (), ())
};

class UIFormRequestCardFragmentsMVVMHolder : public ViewModelHolder<UIFormRequestCardFragmentsMVVMViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormRequestCardFragmentsMVVMHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
