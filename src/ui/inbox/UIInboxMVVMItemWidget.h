#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class CounterSpriteAnimation;
class InboxMessage;
class ZO_Btn;
class ZoText;

// A message in the inbox. Its picture and its texts are bound as those of its banner are.
class UIInboxMVVMItemWidget : public UIScrollItem {
public:
    inline static Event<UIInboxMVVMItemWidget&> OnOptionButtonClickedEvent;
    inline static Event<bool> OnShouldActivateScrollLockerEvent; // while a row goes

    ~UIInboxMVVMItemWidget() override;
    void Refresh(const Ref<IScrollItemData>& data) override;
    void OnDisable() override;
    Ref<InboxMessage> Data() const;
    void HideWidget(Callback<void()> completedCallback); // It is called once, also for a row that is taken away.
    Vector3 GetIconWorldPosition() const;

    Handle<SceneObject> ImageCounter, iconMarker;
    Handle<ZoText> ImageCounterText;
    Handle<ZO_Btn> OptionalButton;
    Handle<CounterSpriteAnimation> HideController;

    void OnOptionButtonClicked() { OnOptionButtonClickedEvent(*this); }

private:
    Task<> Collapse(CancellationToken token);
    void Hidden();

    Callback<void()> _hidden;
    RunSlot _collapse;
    BOOST_DESCRIBE_CLASS(UIInboxMVVMItemWidget, (UIScrollItem),
                         (ImageCounter, iconMarker, ImageCounterText, OptionalButton, HideController,
                          OnOptionButtonClicked),
                         (), ())
};

} // namespace orvanta
