#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class CounterSpriteAnimation;
class IScrollItemData;
class RectTransform;
class UIScrollList;
class ZO_Btn;
class ZoText;

// Buttons over a list that lead to what matters out of sight. They come when the list has come to rest, or a while
// after it was filled, and go as soon as it moves.
class OffScreenPointer : public UIBase {
public:
    ~OffScreenPointer() override;
    void OnCreate() override;
    void OnRemoved() override;
    void OnLateFrame() override;

    Handle<ZO_Btn> UpButton, DownButton;
    Handle<UIScrollList> ScrollToControll;
    Handle<CounterSpriteAnimation> ButtonsAlphaAnimation, FadeInAnimation;

    void ResetupScroll(UIScrollList* list);
    bool Locked() const { return _locked || !IsAllowed(); }
    void SetLocked(bool locked);
    void UnlockAndStart();
    void CheckInvisibleRequests();
    bool NeedToCheckInvisibleRequestsWithDelay() const { return _targetUpdateTimeAfterScrollPopulated.has_value(); }
    void SetNeedToCheckInvisibleRequestsWithDelay(bool isNeeded);
    void HideButtons();
    void ScrollUpButtonClickedHandler() { ScrollTo(_scrollUpToCurrentIndex); }
    void ScrollDownButtonClickedHandler() { ScrollTo(_scrollDownToCurrentIndex); }

protected:
    struct Places { // indices of the list; -1: nothing there
        int32_t Up = -1, Down = -1;
    };
    explicit OffScreenPointer(bool locked) : _locked(locked) {}
    virtual bool IsAllowed() const = 0; // by the configuration
    virtual Places Find() = 0;

private:
    void Listen(bool listen);
    void OnScrollPopulated(UIScrollList&) { SetNeedToCheckInvisibleRequestsWithDelay(true); }
    void ScrollTo(int32_t index);

    int32_t _scrollUpToCurrentIndex = -1, _scrollDownToCurrentIndex = -1;
    std::optional<float> _targetUpdateTimeAfterScrollPopulated; // real seconds
    bool _locked;
    BOOST_DESCRIBE_CLASS(OffScreenPointer, (UIBase),
                         (UpButton, DownButton, ScrollToControll, ButtonsAlphaAnimation, FadeInAnimation,
                          ScrollUpButtonClickedHandler, ScrollDownButtonClickedHandler),
                         (), ())
};

class UIScrollUpDownController : public OffScreenPointer { // back to the newest message of a chat
public:
    UIScrollUpDownController() : OffScreenPointer(/*locked=*/false) {}
    void OnEnable() override;

private:
    bool IsAllowed() const override;
    Places Find() override;
    BOOST_DESCRIBE_CLASS(UIScrollUpDownController, (OffScreenPointer), (), (), ())
};

class CountingPointer : public OffScreenPointer { // It also tells how many there are on either side.
public:
    ~CountingPointer() override;
    Handle<ZoText> UpCounter, DownCounter;

protected:
    explicit CountingPointer(bool needsRowInView)
        : OffScreenPointer(/*locked=*/true)
        , _needsRowInView(needsRowInView) {}
    virtual bool Matches(const IScrollItemData& item) const = 0;
    virtual bool IsInView(const RectTransform& row) const = 0;
    Places Find() override;

private:
    const bool _needsRowInView; // else it points down also while no row is whole
    BOOST_DESCRIBE_CLASS(CountingPointer, (OffScreenPointer), (UpCounter, DownCounter), (), ())
};

class UILostRequestsPointer : public CountingPointer { // to requests of others that the player can still answer
public:
    UILostRequestsPointer() : CountingPointer(/*needsRowInView=*/false) {}

private:
    bool IsAllowed() const override;
    bool Matches(const IScrollItemData& item) const override;
    bool IsInView(const RectTransform& row) const override;
    BOOST_DESCRIBE_CLASS(UILostRequestsPointer, (CountingPointer), (), (), ())
};

class UILostApprenticeRequestsPointer : public CountingPointer { // to members who wait for an answer, or who fight
public:
    UILostApprenticeRequestsPointer() : CountingPointer(/*needsRowInView=*/true) {}
    enum class RequestsPointerType : int32_t { Apprentice = 0, LiveReplays = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(RequestsPointerType, Apprentice, LiveReplays)
    RequestsPointerType Type{};

private:
    bool IsAllowed() const override;
    bool Matches(const IScrollItemData& item) const override;
    bool IsInView(const RectTransform& row) const override;
    BOOST_DESCRIBE_CLASS(UILostApprenticeRequestsPointer, (CountingPointer), (Type), (), ())
};

} // namespace orvanta
