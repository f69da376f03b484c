/*
 * Drives three bound views: a prize wheel that pops in and spins, a row of pass buttons with a
 * frame over the selected one, and a progress bar with a mark. The wheel's value gets the view
 * back through OnRefreshed, so its receiver can start spins, which the view hands on to its
 * widget. The button list looks for the selected pass after each change of its model and moves the
 * frame there, at once the first time and by a slide afterwards.
 */
#include "ui/mvvm/views/EventViews.h"

#include "core/values/MathUtil.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "ui/micropass/MicroPassFormButtonViewModel.h"

namespace orvanta {

static const Registered<RouletteView> rouletteView;
static const Registered<MicroPassButtonsScrollView> microPassButtonsScrollView;
static const Registered<MicroPassProgressView> microPassProgressView;

// ---- The prize wheel

void RouletteView::OnCreate() {
    // Shrunk and without glow before anything else, so that ShowRoulette has a small wheel to
    // grow.
    const float scale = rouletteAnimationTransformStartScale;
    rouletteAnimationTransform->SetLocalScale({scale, scale, scale});
    ShowGlow(false);
    AnimatedView::OnCreate();
}

void RouletteView::ShowGlow(bool shown) {
    for (const Handle<Transform>& glow : rouletteAnimationGlowItems)
        if (glow) glow->GetSceneObject().SetActive(shown);
}

void RouletteView::Show(orvanta::RouletteWidget& wheel, const Ref<Data>& value) {
    // Rewards and slots pair up by index. A list of another length leaves the slots as they are,
    // and OnRefreshed is not called.
    if (value->Items.size() != wheel.Slots.size()) return;
    for (size_t i = 0; i < wheel.Slots.size(); ++i)
        wheel.Slots[i]->SetReward(New<RouletteRewardViewModel>(value->Items[i]));
    // Comes last, so the receiver gets a wheel whose slots already hold their rewards.
    value->OnRefreshed(this);
}

void RouletteView::StartSpin(int32_t targetSlot, const std::vector<bool>& isSlotActive,
                             Callback<void(int32_t)> onEndSpin, bool claimAutomatically,
                             orvanta::RouletteWidget::ClaimedCallback onEndClaimAutomatically) {
    GetPart()->StartSpin(targetSlot, isSlotActive, std::move(onEndSpin), claimAutomatically,
                         std::move(onEndClaimAutomatically));
}

void RouletteView::ShowClaimRewardAnimation(RouletteSlotWidget* claimingSlot, Callback<void()> completed) {
    GetPart()->ShowClaimRewardAnimation(claimingSlot, std::move(completed));
}

void RouletteView::ShowRoulette() {
    // An earlier pop-in must end first, or two sequences would scale the same transform.
    StopAnimation();
    Ref<TweenSequence> sequence = TweenSequence::Create();
    sequence->Wait(0.05f).Call(Owned(this, [this] { ShowGlow(true); }));
    sequence->Append(
        Tweens::Scale(*rouletteAnimationTransform, animationTransformDefaultScale, 0.2f)->SetEase(Ease::OutBack));
    _sequence.Run(sequence, *this);
}

// ---- Passes

MicroPassButtonsScrollView::~MicroPassButtonsScrollView() = default;

void MicroPassButtonsScrollView::OnRemoved() {
    ScrollItemsView::OnRemoved();
    _slide.Cancel();
}

void MicroPassButtonsScrollView::OnModelChangedEventHandler() {
    ScrollItemsView::OnModelChangedEventHandler();
    // New buttons have their places from here on.
    Canvas::LayOutAll();
    for (int32_t i = 0; i < Binding()->Count(); ++i) {
        const Ref<IScrollItemData> data = (*Binding())[i];
        const auto* button = dynamic_cast<const MicroPassFormButtonViewModel*>(data.get());
        UIScrollItem* item = GetItemByData(data.get());
        if (button && button->Model.IsSelected && item) SelectButton(item->rectTransform());
    }
}

void MicroPassButtonsScrollView::SelectButton(RectTransform& target) {
    // The exchange clears the flag as it reads it, so just one call takes the direct jump. Later
    // calls restart the slide, which replaces one still under way.
    if (std::exchange(_isFirstSelect, false))
        SelectButtonWithDelay(&target, DestroyToken()).Forget();
    else
        MoveToTarget(&target, _slide.Restart({DestroyToken()})).Forget();
}

void MicroPassButtonsScrollView::PlaceFrame(float x) {
    const Vector3 place = selectedButtonFrame->Position();
    selectedButtonFrame->SetPosition({x, place.y, place.z});
}

Task<> MicroPassButtonsScrollView::SelectButtonWithDelay(Handle<RectTransform> target, CancellationToken token) {
    // Either element can be gone after the wait, hence handles and a second look at both.
    co_await Frame::Next(token);
    if (selectedButtonFrame && target) PlaceFrame(target->Position().x);
}

Task<> MicroPassButtonsScrollView::MoveToTarget(Handle<RectTransform> target, CancellationToken token) {
    const float length = std::max(duration, 1.0f);
    co_await Frame::Next(token);
    // Each pass covers a share of the distance still left, so the frame also follows a target that
    // moves. With a length of 1 and steps of 0.05, a way of 100 goes 0, 5, then 5 + 95 * 0.1 =
    // 14.5.
    for (float elapsed = 0, share = 0; share < 1;) {
        if (!selectedButtonFrame || !target) co_return;
        share = std::clamp(elapsed / length, 0.0f, 1.0f);
        const float x = selectedButtonFrame->Position().x;
        PlaceFrame(x + (target->Position().x - x) * share);
        co_await Frame::Next(token);
        elapsed += speed * Time::UnscaledDelta();
    }
    // Sets the exact place, free of rounding, and catches a move of the target during the last
    // wait.
    if (selectedButtonFrame && target) PlaceFrame(target->Position().x);
}

void MicroPassProgressView::Show(Transform&, const float& value) {
    constexpr float GradientWidth = 140;
    const auto place = [](const Handle<RectTransform>& part, float x) {
        if (part) part->SetAnchoredPosition({x, part->AnchoredPosition().y});
    };
    if (filled) filled->SetFillAmount(value);
    if (unfilled) unfilled->SetFillAmount(1 - value);
    // Goes from -140 at 0 over -70 at one half to 0 at 1.
    place(gradient, GradientWidth * std::clamp(value, 0.0f, 1.0f) - GradientWidth);
    place(currentPosition, width * value);
    if (targetReached) targetReached->SetActive(MathUtil::Approximately(value, 1));
}

} // namespace orvanta
