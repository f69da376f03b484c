/*
 * Registers two views and builds their timed animations out of tween sequences. The first loops a
 * light over two pictures and pulses of a counter for as long as its value is true. The second
 * answers a new value by sending a copy of its target picture from a source picture to the
 * target's place, while a second sequence runs a light effect. Both kill what is running before
 * they put things back, so that no later step undoes the reset.
 */
#include "ui/mvvm/views/ShineViews.h"

#include "core/log/zoLog.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/UICanvas.h"

namespace orvanta {

static const Registered<VipSubscriptionWidgetAnimationView> vipSubscriptionWidgetAnimationView;
static const Registered<ZergPlaceIconAnimationView> zergPlaceIconAnimationView;

static void Play(const Handle<UIShiny>& shine) {
    if (!shine) return;
    // SetItemsToInitialState leaves the factor at 0, so it goes back to 1 before a run.
    shine->effectFactor = 1;
    shine->Play();
}

void VipSubscriptionWidgetAnimationView::SetItemsToInitialState() {
    for (const Handle<UIShiny>& shine : {back, vipIcon}) {
        if (!shine) continue;
        shine->Stop();
        shine->effectFactor = 0;
    }
    if (profitCounter) profitCounter->SetLocalScale({1, 1, 1});
}

void VipSubscriptionWidgetAnimationView::Show(Transform&, const bool& value) {
    if (!value) {
        // The sequence goes first: one still running could start a light or scale the counter
        // after the reset.
        Stop();
        return SetItemsToInitialState();
    }
    // A repeated true lets the running loop go on instead of starting it over.
    if (_sequence.IsPlaying()) return;
    Ref<TweenSequence> sequence = TweenSequence::Create();
    sequence->Call(Owned(this, [this] { SetItemsToInitialState(); }))
        .Wait(2)
        .Call(Owned(this, [this] { Play(vipIcon); }))
        .Wait(2);
    // Three pulses of 0.5 + 0.5 + 0.1 s take 3.3 s, which makes a round of 9.8 s; without a
    // counter it is 6.5 s.
    for (int32_t i = 0; i < profitScalePulsesCount && profitCounter; ++i) {
        sequence->Append(Tweens::Scale(*profitCounter, {1.3f, 1.3f, 1}, 0.5f));
        sequence->Append(Tweens::Scale(*profitCounter, {1, 1, 1}, 0.5f));
        sequence->Wait(0.1f);
    }
    sequence->Wait(0.5f).Call(Owned(this, [this] { Play(back); })).Wait(2);
    _sequence.Run(sequence, *this)->SetRepeats(-1);
}

void ZergPlaceIconAnimationView::OnCreate() {
    if (shinyEffect) shinyEffect->SetEnabled(false);
    ValueViewBase::OnCreate();
}

void ZergPlaceIconAnimationView::OnDisable() {
    Stop();
}

// Showing target again is left to the OnEnd handler in Fly.
void ZergPlaceIconAnimationView::Stop() {
    _sequence.Kill();
    _shinySequence.Kill();
    if (shinyEffect) shinyEffect->SetEnabled(false);
    DestroyAnimatingItem();
}

void ZergPlaceIconAnimationView::DestroyAnimatingItem() {
    // The handle is emptied before the object goes, so a second call finds nothing to do; both
    // Stop and the end of a flight come here.
    if (Image* copy = std::exchange(_animatingItem, {}).Get()) DestroyObject(&copy->GetSceneObject());
}

void ZergPlaceIconAnimationView::OnValueChanged(const Ref<Data>& value) {
    // A value turned away here leaves a flight under way untouched, because Stop comes later.
    if (!HasViewModel() || !target || !value || !value->FlyFromIcon) return;
    Stop();
    const UICanvas* canvas = GetSceneObject().GetComponentAbove<UICanvas>();
    if (!canvas) return zoLog::Error(this, "parent canvas not found");
    Transform& sheet = canvas->GetTransform();
    Image* copy = SceneObject::Instantiate(*target, sheet, true);
    if (!copy) return zoLog::Error(this, "Instantiate(_image) is null");
    _animatingItem = copy;
    // Both points are in the space of the canvas, since the copy is placed there by its local
    // position.
    const Vector3 start = sheet.ToLocalPoint(value->FlyFromIcon->GetTransform().Position());
    const Vector3 end = sheet.ToLocalPoint(target->GetTransform().Position());
    const Rect from = value->FlyFromIcon->Rectangle().LocalRect(), to = target->Rectangle().LocalRect();
    // The copy starts at the size of the source: 200x100 flying to 100x100 gives a scale of {2, 1,
    // 1}, which Fly brings back to 1. An empty target would mean a division by zero.
    if (to.width > 0 && to.height > 0)
        copy->GetTransform().SetLocalScale({from.width / to.width, from.height / to.height, 1});
    target->GetSceneObject().SetActive(false);
    Fly(*copy, {start.x, start.y}, {end.x, end.y}, value);
    Shine();
}

void ZergPlaceIconAnimationView::Fly(Image& copy, Vector2 start, Vector2 end, const Ref<Data>& value) {
    constexpr float Height = 100;
    // A straight line plus an arc that is 0 at both ends and highest halfway: 100 * 4 * 0.5 * 0.5
    // = 100. The handle lets a late step notice that the copy is gone.
    const auto place = [icon = Handle<Image>(&copy), start, end](float share) {
        if (!icon) return;
        const Vector2 flat = start + (end - start) * share;
        icon->GetTransform().SetLocalPosition({flat.x, flat.y + Height * 4 * share * (1 - share), 0});
    };
    place(0);
    Ref<TweenSequence> flight = TweenSequence::Create();
    flight->Insert(0, Tweens::Scale(copy.GetTransform(), 1, Duration));
    flight->Insert(0, Tweens::Run(0, 1, Duration, place));
    _sequence.Run(flight, *this)->OnComplete(value->CompletedCallback)->OnEnd(Owned(this, [this] {
        if (target) target->GetSceneObject().SetActive(true);
        DestroyAnimatingItem();
    }));
}

void ZergPlaceIconAnimationView::Shine() {
    if (!shinyEffect) return;
    Ref<TweenSequence> shine = TweenSequence::Create();
    // The light starts 0.204 s into the 0.3 s flight, shortly before the icon lands.
    shine->Wait(0.204f)
        .Call(Owned(this,
                    [this] {
                        shinyEffect->SetEnabled(true);
                        Play(shinyEffect);
                    }))
        .Wait(shinyEffectKillInterval);
    _shinySequence.Run(shine, *this)->OnEnd(Owned(this, [this] {
        // Disabling the effect stops it, too.
        if (shinyEffect) shinyEffect->SetEnabled(false);
    }));
}

} // namespace orvanta
