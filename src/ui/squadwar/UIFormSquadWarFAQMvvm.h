/*
 * Declares the help form, its view model and the parts that show one page of text, with a holder
 * type to attach each view model to an object. The form's view model offers captions, deck and
 * open tab as properties and sends presses out as actions. Whoever handles a tab's action supplies
 * the text by passing a page to RefreshDeckData.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/views/ControlViews.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class UIFormSquadWarFAQDeckViewModel : public ViewModel<std::string>, public IScrollItemData { // one page
public:
    Property<std::string> Text;
    std::string Name() const override { return {}; }
    // Text does not carry the model's string until this has run, which is why the deck widget
    // calls it once the holder has the page.
    void UpdateStaticData() override { Text.SetValue(Model); }
    BOOST_DESCRIBE_CLASS(UIFormSquadWarFAQDeckViewModel, (), (Text), (), ())
};

class UIFormSquadWarFaqDeckViewModelHolder : public ViewModelHolder<UIFormSquadWarFAQDeckViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormSquadWarFaqDeckViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormSquadWarFAQDeckWidget : public UIScrollItem {
public:
    void Refresh(const Ref<IScrollItemData>& item) override;
    BOOST_DESCRIBE_CLASS(UIFormSquadWarFAQDeckWidget, (UIScrollItem), (), (), ())
};

// Three tabs over one deck. The tool that opens the form makes the text of each when it is chosen.
class UIFormSquadWarFAQViewModel : public RefCounted, public IViewModel {
public:
    // The numbers agree with the first three of ContentType in the other help form. There is no
    // None here, as SetTab ends at a tab for every value.
    enum class Tab : int32_t { WhatIsWar = 0, StageOfPreparation = 1, StageOfWar = 2 };
    static constexpr bool IsData = false;

    // Each action is raised with this view model in its arguments, so a listener can answer on the
    // same object.
    UIAction<> OnCloseEvent, OnWhatsWarButtonClickedEvent, OnStageOfPreparationButtonClickedEvent,
        OnStageOfWarButtonClickedEvent;
    Property<std::string> FormTitle, WhatsWarButtonText, StageOfPreparationButtonText, StageOfWarButtonText;
    Property<Ref<UIFormSquadWarFAQDeckViewModel>> DeckData;
    Property<Ref<TabControlViewData>> TabsData;

    void UpdateStaticData() override;
    void SetTab(Tab tab); // as if it was pressed
    // Replaces the deck only. The open tab in TabsData is left alone, so the caller must pass the
    // text that belongs to that tab.
    void RefreshDeckData(const Ref<UIFormSquadWarFAQDeckViewModel>& deck) { DeckData.SetValue(deck); }

    // These names become TabContentIdent. They are plain strings, so the compiler does not notice
    // when one no longer agrees with the tab content it is meant for.
    void OnWhatsWarButtonClicked() { OpenTab("WhatIsWar", OnWhatsWarButtonClickedEvent); }
    void OnStageOfPreparationButtonClicked() { OpenTab("StageOfPreparation", OnStageOfPreparationButtonClickedEvent); }
    void OnStageOfWarButtonClicked() { OpenTab("StageOfWar", OnStageOfWarButtonClickedEvent); }
    void OnCloseClicked() { OnCloseEvent.ActionReference()(UIEventArgs(this)); }

private:
    void OpenTab(const char* name, const UIAction<>& clicked);
    BOOST_DESCRIBE_CLASS(UIFormSquadWarFAQViewModel, (),
                         (FormTitle, WhatsWarButtonText, StageOfPreparationButtonText, StageOfWarButtonText, DeckData,
                          TabsData, OnWhatsWarButtonClicked, OnStageOfPreparationButtonClicked,
                          OnStageOfWarButtonClicked, OnCloseClicked),
                         (), ())
};

class UIFormSquadWarFaqViewModelHolder : public ViewModelHolder<UIFormSquadWarFAQViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormSquadWarFaqViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormSquadWarFAQMvvm : public UIForm { // What a squad war is. All that it shows is bound to its view model.
public:
    // Raised at the end of AfterFormOpened, when the base class has done its part.
    UIAction<> FormOpenedEvent;
    void AfterFormOpened() override;
    BOOST_DESCRIBE_CLASS(UIFormSquadWarFAQMvvm, (UIForm), (), (), ())
};

} // namespace orvanta
