/*
 * Declares the evolution form as nested view models: the form's model holds one deck, and the
 * deck's model holds the tile view models. Each UpdateStaticData moves its own level from the
 * plain model into bindable members, so the form publishes the deck and the deck publishes its
 * tiles. The holder and widget classes add no behaviour; they tie a view model type to a class
 * that can be registered.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/forms/UIActions.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/views/InfoPopup.h"
#include "ui/zerg/EvolutionWidgetViewModel.h"

namespace orvanta {

struct DeckEvolutionWidgetData {
    // These are shared references, so the deck's scroll data and this list refer to the same tile
    // view models.
    std::vector<Ref<EvolutionWidgetViewModel>> Items;
};

class UIDeckEvolutionWidgetViewModel : public ViewModel<DeckEvolutionWidgetData>, public IScrollItemData {
public:
    ScrollItemDataViewList<EvolutionWidgetViewModel> Data;

    // Data is filled from the model here, so a later change to Model.Items does not pass through
    // this method until it runs again.
    void UpdateStaticData() override { Data.SetRange(Model.Items); }
    std::string Name() const override { return {}; }
    BOOST_DESCRIBE_CLASS(UIDeckEvolutionWidgetViewModel, (), (Data), (), ())
};

struct EvolutionData {
    // This may be null; GetDeckDataWidgetsViewModels then returns null instead of an empty list.
    Ref<UIDeckEvolutionWidgetViewModel> DeckViewModel;
};

class UIFormEvolutionViewModel : public ViewModel<EvolutionData> {
public:
    UIAction<> CloseEvent;
    Property<Ref<UIDeckEvolutionWidgetViewModel>> DeckData;
    Property<std::string> Title;
    InfoPopup ShowHideInfoPopup;

    void UpdateStaticData() override;
    const std::vector<Ref<EvolutionWidgetViewModel>>* GetDeckDataWidgetsViewModels() const; // none without a deck
    // The view model passes itself as the event's sender. The method is described below along with
    // the properties, which lets a view bind to it by name.
    void OnClose() { CloseEvent.ActionReference()(UIEventArgs(this)); }
    BOOST_DESCRIBE_CLASS(UIFormEvolutionViewModel, (), (DeckData, Title, ShowHideInfoPopup, OnClose), (), ())
};

class UIDeckEvolutionWidgetHolder : public ViewModelHolder<UIDeckEvolutionWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(UIDeckEvolutionWidgetHolder, (ViewModelHolderBase), (), (), ())
};

class UIDeckEvolutionWidget : public UIViewModelScrollItem<UIDeckEvolutionWidgetViewModel> { // one row of tiles
    BOOST_DESCRIBE_CLASS(UIDeckEvolutionWidget, (UIScrollItem), (), (), ())
};

class UIFormEvolutionViewModelHolder : public ViewModelHolder<UIFormEvolutionViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormEvolutionViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormEvolution : public UIForm { // It shows the evolution chamber through its view model.
    BOOST_DESCRIBE_CLASS(UIFormEvolution, (UIForm), (), (), ())
};

} // namespace orvanta
