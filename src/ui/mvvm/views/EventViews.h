#pragma once
// Views of the screens of events: the prize wheel, the passes.

#include "ui/mvvm/views/MotionViews.h"
#include "ui/mvvm/views/ScrollViews.h"
#include "ui/roulette/RouletteWidget.h"

namespace orvanta {

class Image;
class RouletteView;

struct RouletteViewData : RefCounted {
    // There is one for each slot.
    std::vector<Ref<RouletteRewardModel>> Items;
    // It gets the view, to spin its wheel from now on.
    Callback<void(RouletteView*)> OnRefreshed;
};

class RouletteView : public AnimatedView<Ref<RouletteViewData>, orvanta::RouletteWidget> {
public:
    using Data = RouletteViewData;
    void OnCreate() override;
    orvanta::RouletteWidget* RouletteWidget() const { return GetPart().Get(); }
    void Reset(const std::vector<bool>& isSlotActive) { GetPart()->ResetRoulette(isSlotActive); }
    void StartSpin(int32_t targetSlot, const std::vector<bool>& isSlotActive, Callback<void(int32_t)> onEndSpin,
                   bool claimAutomatically, orvanta::RouletteWidget::ClaimedCallback onEndClaimAutomatically);
    void ShowClaimRewardAnimation(RouletteSlotWidget* claimingSlot, Callback<void()> completed);
    void ShowRoulette();
    void StopAnimation() { _sequence.Kill(); }

private:
    void Show(orvanta::RouletteWidget& wheel, const Ref<Data>& value) override;
    void ShowGlow(bool shown);
    Handle<Transform> rouletteAnimationTransform;
    std::vector<Handle<Transform>> rouletteAnimationGlowItems;
    float rouletteAnimationTransformStartScale = 0.005f;
    Vector3 animationTransformDefaultScale;
    BOOST_DESCRIBE_CLASS(RouletteView, (ValueView), (), (),
                         (rouletteAnimationTransform, rouletteAnimationGlowItems, rouletteAnimationTransformStartScale,
                          animationTransformDefaultScale))
};

// It has a frame that slides to the button of the shown pass.
class MicroPassButtonsScrollView : public ScrollItemsView {
public:
    ~MicroPassButtonsScrollView() override;
    void OnRemoved() override;
    void SelectButton(RectTransform& target);

protected:
    void OnModelChangedEventHandler() override;

private:
    Task<> SelectButtonWithDelay(Handle<RectTransform> target, CancellationToken token);
    Task<> MoveToTarget(Handle<RectTransform> target, CancellationToken token);
    void PlaceFrame(float x);
    Handle<RectTransform> selectedButtonFrame;
    // No slide takes less than a second.
    float speed = 1, duration = 0.2f;
    bool _isFirstSelect = true;
    RunSlot _slide;
    BOOST_DESCRIBE_CLASS(MicroPassButtonsScrollView, (ScrollItemsView), (), (), (selectedButtonFrame, speed, duration))
};

class MicroPassProgressView : public PartView<float, Transform> {
    void Show(Transform& element, const float& value) override;
    float width = 140;
    Handle<Image> filled, unfilled;
    Handle<RectTransform> gradient, currentPosition;
    Handle<SceneObject> targetReached;
    BOOST_DESCRIBE_CLASS(MicroPassProgressView, (ValueView), (), (),
                         (width, filled, unfilled, gradient, currentPosition, targetReached))
};

} // namespace orvanta
