/*
 * Declares an inbox form whose content lives in a view model. The properties and the list carry
 * state to the bound views, while the click methods send actions outwards with the view model as
 * sender. The holder ties this view model to the scene, and the form itself only adds an action
 * for its opening.
 */
#pragma once

#include "sync/records/InboxMessage.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"

namespace orvanta {

class FormMVVMInboxViewModel : public RefCounted, public IViewModel { // the player's messages
public:
    // Texts and locker are set from the start, before the first UpdateStaticData.
    FormMVVMInboxViewModel() { SetToInitialState(); }
    ~FormMVVMInboxViewModel() override;

    UIAction<> OnCloseEvent, OnInboxEvent, OnCommunicationEvent;
    Property<std::string> InboxButtonText, CommunicationButtonText;
    Property<bool> ScrollLockerIsActive, IsEmpty;
    ScrollItemDataViewList<InboxMessage> InboxMessages;

    void SetToInitialState();
    void UpdateStaticData() override;
    void RefreshInboxScroll();
    void ActivateScrollLocker(bool active) { ScrollLockerIsActive.SetValue(active); }
    void ResetInboxScrollPosition();
    void OnClose() { OnCloseEvent.ActionReference()(UIEventArgs(this)); }
    void OnInbox() { OnInboxEvent.ActionReference()(UIEventArgs(this)); }
    void OnCommunication() { OnCommunicationEvent.ActionReference()(UIEventArgs(this)); }

private:
    // Properties and click methods are bound by these names, so a renamed member must be renamed
    // in its bindings too.
    BOOST_DESCRIBE_CLASS(FormMVVMInboxViewModel, (),
                         (InboxButtonText, CommunicationButtonText, ScrollLockerIsActive, IsEmpty, InboxMessages,
                          OnClose, OnInbox, OnCommunication),
                         (), ())
};

class UIFormMvvmInboxViewModelHolder : public ViewModelHolder<FormMVVMInboxViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormMvvmInboxViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormMVVMInbox : public UIForm {
public:
    UIAction<> OnOpenedEvent; // It is wholly there.

private:
    void AfterFormOpened() override;
    BOOST_DESCRIBE_CLASS(UIFormMVVMInbox, (UIForm), (), (), ())
};

} // namespace orvanta
