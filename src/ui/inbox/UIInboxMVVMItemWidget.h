/*
 * A row of the inbox list that serves as its own view model: views read its properties and call
 * its handlers. Clicks and expired times leave through static events that pass the row itself, so
 * a listener subscribes once for the whole list.
 */
#pragma once

#include "ui/inbox/ShownInboxMessage.h"
#include "ui/mvvm/IViewModel.h"
#include "ui/mvvm/OwnViewModelHolder.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class InboxMessage;
enum class TimeFormatType : int32_t;

// A message in the inbox. It is the view model of its own parts.
class UIInboxMVVMItemWidget : public UIScrollItem, public IViewModel, public ShownInboxMessage {
public:
    static constexpr int32_t BadgeScale = 100; // percent
    inline static Event<UIInboxMVVMItemWidget&> OnOptionButtonClickedEvent, OnTimeBecameInThePastEvent;
    inline static Event<UIInboxMVVMItemWidget&, bool> OnShouldActivateScrollLockerEvent; // while a row goes

    ~UIInboxMVVMItemWidget() override;

    Property<TimeFormatType> MessageTimeFormat;
    Property<bool> IndexIsEven, ImageCounterIsActive, ShowOptionalButton;
    Property<std::string> ImageCounterText, OptionalButtonText;
    Property<Ref<Mvvm2Param<bool, Callback<void(bool)>>>> ShowHideItem; // InboxWidgetHideItemView tells its parts.
    // May be unset; GetIconWorldPosition() then returns a default Vector3.
    Handle<SceneObject> iconMarker;

    void Refresh(const Ref<IScrollItemData>& value) override;
    void UpdateStaticData() override;
    // Casts the row's scroll data. On a null result UpdateStaticData() returns at once, and the
    // properties keep their old values.
    Ref<InboxMessage> Data() const;
    void HideWidget(Callback<void()> completedCallback);
    Vector3 GetIconWorldPosition() const;

    void OnOptionButtonClicked() { OnOptionButtonClickedEvent(*this); }
    void OnTimeBecameInThePast(const Value&) { OnTimeBecameInThePastEvent(*this); }

private:
    // Title and other names not declared above are inherited. Reflection finds just what is
    // listed, so a new bound property or handler has to be added here as well.
    BOOST_DESCRIBE_CLASS(UIInboxMVVMItemWidget, (UIScrollItem),
                         (iconMarker, Title, Message, MessageTimeInPastFutureStrings, MessageTimeFormat,
                          ActiveLogicalGroupId, Texture2dUrl, FriendName, AtlasIconId, Badge, IndexIsEven,
                          ImageCounterIsActive, ImageCounterText, ShowOptionalButton, OptionalButtonText, ShowHideItem,
                          OnOptionButtonClicked, OnTimeBecameInThePast),
                         (), ())
};

class UIInboxMvvmItemWidgetViewViewModelHolder : public OwnViewModelHolder<UIInboxMVVMItemWidget> {
    BOOST_DESCRIBE_CLASS(UIInboxMvvmItemWidgetViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
