#pragma once
// Views of the screens of events: the prize wheel, the passes.

#include "ui/mvvm/views/MotionViews.h"
#include "ui/mvvm/views/ScrollViews.h"
#include "ui/roulette/RouletteWidget.h"

namespace orvanta {

class Image;
class RouletteView;

struct RouletteViewData : RefCounted {
    std::vector<Ref<RouletteRewardModel>> Items; // one for each slot
    Callback<void(RouletteView*)> OnRefreshed;   // the view, to spin its wheel from now on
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
    void ShowRoulette(); // it pops in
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

class MicroPassButtonsScrollView : public ScrollItemsView { // with a frame that slides to the button of the shown pass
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
    float speed = 1, duration = 0.2f; // a duration below a second counts as one
    bool _isFirstSelect = true;
    RunSlot _slide;
    BOOST_DESCRIBE_CLASS(MicroPassButtonsScrollView, (ScrollItemsView), (), (), (selectedButtonFrame, speed, duration))
};

class MicroPassProgressView : public PartView<float, Transform> { // a bar with a mark that moves along
    void Show(Transform& element, const float& value) override;
    float width = 140;
    Handle<Image> filled, unfilled;
    Handle<RectTransform> gradient, currentPosition;
    Handle<SceneObject> targetReached;
    BOOST_DESCRIBE_CLASS(MicroPassProgressView, (ValueView), (), (),
                         (width, filled, unfilled, gradient, currentPosition, targetReached))
};

} // namespace orvanta
