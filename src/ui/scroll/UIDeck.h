#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/ScrollRect.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Job;
class Routine;

// One large widget that scrolls: a shop page, a text. It is made from the template at the first refresh and kept.
class UIDeck : public UiBehaviour, public IControllableScroll {
public:
    using Completed = Callback<void(RectTransform*)>;

    UIDeck();
    ~UIDeck() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnRemoved() override;

    Handle<UIScrollItem> itemTemplate;
    bool scrollingToDeckCenter = true;                     // else to its top edge
    Handle<RectTransform> scrollingRect;                   // its top edge counts then; none: the deck's
    std::vector<Handle<SceneObject>> scrollButtonsObjects; // shown where there is something to scroll, not on phones
    Callback<void()> scrollButtonClicked;
    float movementSpeed = 500; // world units a second
    int32_t stepDistance = 100;

    void Refresh(const Ref<IScrollItemData>& data, bool stopMoving, bool controlZeroAnchoredPosition);
    void Clear(); // hides the widget
    UIScrollItem* Widget() const { return _widget.Get(); }
    bool ContentSizeLessThenDeckSize() const;
    void StopMoving(bool controlZeroAnchoredPosition);
    float GetWidgetPositionOnScroll() const; // to save the place
    void ScrollTo(float widgetPosition);     // to restore it
    void ScrollTo(std::string widgetName, Completed completedCallback, bool instantly);
    void ScrollTo(RectTransform* target, Completed completedCallback, bool instantly);
    void ScrollTo(std::string_view itemName, bool smooth) override;
    void StepUp();
    void StepDown();
    void CustomStep(float distance, Vector2 stepVector, bool withAnimation);
    void StepInstantly(float distance);
    void Lock();
    void Unlock();
    bool Locked() const;
    void SetScrollButtonsObjectsActive(bool active);
    void ControlButtonsVisibility();
    void Initialize();

protected:
    void OnRectChanged() override { ControlButtonsVisibility(); }

private:
    float GetAvailableTopDelta() const;
    float GetAvailableBottomDelta() const;
    float LineOf(const RectTransform& rectangle) const; // its centre or its top, as the deck scrolls
    RectTransform* FindWidgetToScroll(std::string_view widgetName) const;
    void StepBy(float distance, bool withAnimation);
    void StartScroll(Handle<RectTransform> target, std::string name, Completed completedCallback, bool instantly);
    Task<> MoveEased(float distance, CancellationToken token);
    Routine ScrollRoutine(Handle<RectTransform> target, std::string name, Completed completedCallback, bool instantly);

    Handle<ScrollRect> _scrollRect;
    Handle<UIScrollItem> _widget;
    Ref<Job> _movementJob, _controlScrollButtonsVisibilityJob;
    RunSlot _step;
    BOOST_DESCRIBE_CLASS(UIDeck, (UiBehaviour),
                         (itemTemplate, scrollingToDeckCenter, scrollingRect, scrollButtonsObjects, movementSpeed,
                          stepDistance, StepUp, StepDown),
                         (), ())
};

class ScrollButtonsController : public Component { // hides scroll buttons where fingers scroll
public:
    ~ScrollButtonsController() override;
    static bool isAvailablePlatform();
    void SetActive(bool active);
    void OnEnable() override;
};

} // namespace orvanta
