/*
 * Holds the state of a message banner and the widgets that show it. The view model turns its
 * message into properties and publishes each showing or hiding through ShowItem, while the widget
 * hands a view model to its holder. The dark variant adds no behaviour and differs by its
 * registered type.
 */
#pragma once

#include "ui/forms/UIBase.h"
#include "ui/inbox/ShownInboxMessage.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"

namespace orvanta {

class InboxMessage;
enum class TimeFormatType : int32_t;

// A new message of the inbox as a banner. It appears when its picture is there.
class NewInboxItemNotificationViewModel : public ViewModel<Ref<InboxMessage>>, public ShownInboxMessage {
public:
    static constexpr int32_t BadgeScale = 68; // percent
    // Static, so one subscription hears the clicks of all banners; the argument tells which was
    // clicked.
    inline static Event<NewInboxItemNotificationViewModel&> OnClickedEvent;

    explicit NewInboxItemNotificationViewModel(Ref<InboxMessage> message);
    ~NewInboxItemNotificationViewModel() override;

    Property<TimeFormatType> MessageTimeFormatType;
    // The two flags are show and instantly, in that order. Show() packs the completion callback
    // into the same object.
    Property<Ref<Mvvm2Param<bool, bool>>> ShowItem;
    Property<bool> CanvasGroupInteractable;

    void UpdateStaticData() override;
    // UpdateStaticData() passes instantly as false, so the banner does not appear at a stroke.
    void Show(bool show, bool instantly, Callback<void()> completedCallback = {});
    void OnItemClickedHandler();

private:
    BOOST_DESCRIBE_CLASS(NewInboxItemNotificationViewModel, (),
                         (Title, Message, Texture2dUrl, FriendName, AtlasIconId, Badge, ActiveLogicalGroupId,
                          MessageTimeInPastFutureStrings, MessageTimeFormatType, ShowItem, CanvasGroupInteractable,
                          OnItemClickedHandler),
                         (), ())
};

class UINewItemNotification : public UIBase {
public:
    ~UINewItemNotification() override;
    void Refresh(const Ref<NewInboxItemNotificationViewModel>& viewModel);

private:
    BOOST_DESCRIBE_CLASS(UINewItemNotification, (UIBase), (), (), ())
};

class UIDarkItemNotification : public UINewItemNotification { // another template
public:
    ~UIDarkItemNotification() override;

private:
    BOOST_DESCRIBE_CLASS(UIDarkItemNotification, (UINewItemNotification), (), (), ())
};

class UINewInboxItemNotificationViewViewModelHolder : public ViewModelHolder<NewInboxItemNotificationViewModel> {
    BOOST_DESCRIBE_CLASS(UINewInboxItemNotificationViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
