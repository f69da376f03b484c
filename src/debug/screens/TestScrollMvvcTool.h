/*
 * Declares what a form with a bound inbox list needs: the model that collects messages, the view
 * model that holds them for binding, the form, and the tool that drives it. Presses enter through
 * the view model's On methods and leave as actions to which the tool subscribes. TestMvvcTool at
 * the end tries a form without a separate view model.
 */
#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"

namespace orvanta {

class InboxMessage;
class UIInboxMVVMItemWidget;
class UIScrollList;

struct FormMVVMTestScrollData {
    // FormTitle has no default and stays empty unless the maker of the model sets it.
    std::string FormTitle, RandomScrollToButtonText = "Random Scroll To", NotifyButtonText = "Notify";
    std::vector<Ref<InboxMessage>> GetInboxMessages() const; // without those that only game services can fulfil
};

class FormMVVMTestScrollViewModel : public ViewModel<FormMVVMTestScrollData> {
public:
    ~FormMVVMTestScrollViewModel() override;
    UIAction<> OnCloseEvent, OnRandomScrollToEvent, OnShowRandomInboxNotificationEvent, OnScrollPopulatedEvent;
    Property<std::string> Title, RandomScrollToButtonText, NotifyText;
    // Refilled as a whole by UpdateStaticData; the tool picks from it by index, so Count has to be
    // checked first.
    ScrollItemDataViewList<InboxMessage> InboxMessages;

    void UpdateStaticData() override;
    void OnClose() { Tell(OnCloseEvent); }
    void OnRandomScrollTo() { Tell(OnRandomScrollToEvent); }
    void OnShowRandomInboxNotification() { Tell(OnShowRandomInboxNotificationEvent); }
    void OnScrollPopulated(UIScrollList& sender);

private:
    void Tell(UIAction<>& action);
    BOOST_DESCRIBE_CLASS(FormMVVMTestScrollViewModel, (),
                         (Title, RandomScrollToButtonText, NotifyText, InboxMessages, OnClose, OnRandomScrollTo,
                          OnShowRandomInboxNotification),
                         (), ())
};

class UIFormMvvmTestScrollViewModelHolder : public ViewModelHolder<FormMVVMTestScrollViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormMvvmTestScrollViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormMVVMTestScroll : public UIForm { // its template binds all that it shows
    BOOST_DESCRIBE_CLASS(UIFormMVVMTestScroll, (UIForm), (), (), ())
};

class TestScrollMvvcTool : public ToolBase { // tries a bound list, with the player's inbox
public:
    explicit TestScrollMvvcTool(MapView* view);
    ~TestScrollMvvcTool() override;

protected:
    void AddAllForms() override;

private:
    void SetupForm(UIFormMVVMTestScroll& form);
    void RandomScrollTo();
    void ShowRandomInboxNotification();

    // The tool keeps its own Ref, since the handlers read the messages after SetupForm has
    // returned.
    const Ref<FormMVVMTestScrollViewModel> _viewModel;
};

class TestMvvcTool : public ToolBase { // tries bindings; the form is its own view model
public:
    explicit TestMvvcTool(MapView* view) : ToolBase(view) {}
    ~TestMvvcTool() override;

protected:
    void AddAllForms() override;
};

} // namespace orvanta
