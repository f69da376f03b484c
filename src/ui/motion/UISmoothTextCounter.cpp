/*
 * Shows a number that counts from the one on display to a new one, and an icon that is animated
 * meanwhile. SetCounterValue stores the target and decides between writing it at once, putting it
 * off until the component is enabled, and starting the Count job. Every number goes through Write,
 * which records it in _oldValue, so a count that is cut short can go on from there. SetCostValue
 * adds the icon that belongs to a cost.
 */
#include "ui/motion/UISmoothTextCounter.h"

#include "config/Feature.h"
#include "core/tasks/Job.h"
#include "engine/base/Enums.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/motion/Animation.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "localisation/TextHelper.h"
#include "model/world/CrystalCost.h"
#include "ui/controls/UIExtentions.h"
#include "ui/forms/FormUtility.h"
#include "ui/motion/CounterSpriteAnimation.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UISmoothTextCounter> registered;

UISmoothTextCounter::UISmoothTextCounter() = default;
UISmoothTextCounter::~UISmoothTextCounter() = default;

void UISmoothTextCounter::OnCreate() {
    FormUtility::SwitchRaycastTarget(&GetSceneObject(), false);
}

void UISmoothTextCounter::OnEnable() {
    // The flag is taken back in any case, so it forces one count at most.
    const bool isForced = std::exchange(_forceSmoothOnEnable, false);
    if (!EnableSmooth || !(SmoothOnEnable || isForced)) return;
    // Without this a first value would be written at once instead of counted.
    _initialized = true;
    SetCounterValue(_newValue);
}

void UISmoothTextCounter::OnDisable() {
    StopSmoothUpdate();
    // The count was cut short; the rest of it follows at the next OnEnable.
    if (_oldValue != _newValue) _forceSmoothOnEnable = true;
}

void UISmoothTextCounter::SetCounterValue(int32_t value) {
    _newValue = value;
    const bool isSmooth = EnableSmooth && _initialized;
    // Only a counter that already has a value waits. The first one is written even while hidden.
    if (isSmooth && !IsActiveAndEnabled()) {
        _forceSmoothOnEnable = true;
        return;
    }
    _initialized = true;
    StopSmoothUpdate();
    // On this path Finished is not called.
    if (!isSmooth || !Feature::SmoothCountersAnimations()) return Write(value);
    if (value == _oldValue) {
        Write(value);
        if (Finished) Finished();
        return;
    }
    _updateValueJob = Job::make(Count(this), false);
    // Keeps the job alive until start() returns, even if Finished sets a new value and so replaces
    // the member.
    const Ref<Job> job = _updateValueJob;
    job->start();
}

Routine UISmoothTextCounter::Count(Handle<UISmoothTextCounter> self) {
    const int32_t from = self->_oldValue, to = self->_newValue;
    // The speed is of no use when there is no time.
    const double perSecond = (double(to) - from) / self->SmoothTime;
    // From 100 to 1200 in 1.1 seconds is 1000 a second; at speed 2 it is 2000 a second for 0.55
    // seconds.
    const float end = Time::Real() + self->SmoothTime / self->_localAnimationsSpeed;
    double shown = from;
    while (self->SmoothTime > 0 && Time::Real() < end) {
        co_yield orvanta::Step();
        if (!self) co_return;
        shown += perSecond * Time::UnscaledDelta() * self->_localAnimationsSpeed;
        // A long frame must not carry the number past its target, whichever way it counts.
        shown = std::clamp(shown, double(std::min(from, to)), double(std::max(from, to)));
        self->Write(int32_t(std::nearbyint(shown)));
        // Called at each step, this also restarts an animation that has ended before the count.
        self->AnimateIcon(true);
    }
    self->Write(to);
    self->AnimateIcon(false);
    // Comes last, when the number and the icon are settled, so a handler can start the next count.
    if (self->Finished) self->Finished();
}

void UISmoothTextCounter::Write(int32_t value) {
    // Recorded even without a Counter, since the next count starts from here.
    _oldValue = value;
    if (!Counter) return;
    const std::string number = ToDigitNumber ? TextHelper::ToDigitNumber(value) : std::to_string(value);
    Counter->SetText(Mask.empty() ? number : FormatOrAsIs(Mask, number));
}

void UISmoothTextCounter::StopSmoothUpdate() {
    JobHelper::kill_job(std::exchange(_updateValueJob, {}));
    AnimateIcon(false);
}

void UISmoothTextCounter::AnimateIcon(bool on) {
    if (!Icon) return;
    // If the icon has both components, Animation is the one that is used.
    if (Animation* animation = Icon->GetSceneObject().GetComponent<Animation>()) {
        if (animation->IsPlaying() == on) return;
        if (on)
            animation->Play();
        else
            animation->Stop();
    } else if (auto* pulse = Icon->GetSceneObject().GetComponent<CounterSpriteAnimation>()) {
        if (pulse->Running() == on) return;
        if (on)
            pulse->StartAnimation();
        else
            pulse->StopAnimation();
    }
}

void UISmoothTextCounter::ResetCounter() {
    if (Counter) Counter->SetText("");
    // Once the cost is forgotten, the next SetCostValue sets up the icon again, even for the same
    // kind.
    _costValue = nullptr;
    _initialized = false;
    SetGrayScale(false);
    StopSmoothUpdate();
}

void UISmoothTextCounter::ResetCounterValue() {
    // With the old value at 0 there is no distance, so the counter does not count down to 0.
    _oldValue = 0;
    SetCounterValue(0);
}

// ---- Looks

static bool IsSameKind(const Cost& cost, const Cost& other) {
    // Once the exact types are equal, the reference casts below cannot throw.
    if (typeid(cost) != typeid(other)) return false;
    if (const auto* resource = dynamic_cast<const CostValueType*>(&cost))
        return resource->Type == dynamic_cast<const CostValueType&>(other).Type;
    if (const auto* crystal = dynamic_cast<const CrystalCost*>(&cost))
        return crystal->Type == dynamic_cast<const CrystalCost&>(other).Type;
    return true;
}

void UISmoothTextCounter::SetCostValue(const Ref<Cost>& cost) {
    if (!cost) return;
    SetCounterValue(cost->Value);
    // Going from 5 to 7 of one resource changes the number and leaves the icon. _costValue serves
    // only for this comparison, so its amount may be outdated.
    if (_costValue && IsSameKind(*cost, *_costValue)) return;
    _costValue = cost;
    SetupIcon(cost);
}

void UISmoothTextCounter::SetupIcon(const Ref<Cost>& cost) {
    if (const auto* resource = As<CostValueType>(cost.get())) SetIconFromAtlas(resource->Type);
    if (const auto* crystal = As<CrystalCost>(cost.get())) SetIconFromAtlas(crystal->Type);
}

void UISmoothTextCounter::SetIconFromAtlas(ResourceType type) {
    if (Icon)
        FormUtility::ShowIcon(*Icon, FormUtility::SetupImageToResourceIcon(type, Icon.Get(), ResourceIconsSetupMapping),
                              ResourceIconsSetupMapping, NameOf(type));
}

void UISmoothTextCounter::SetIconFromAtlas(CrystalType type) {
    if (Icon)
        FormUtility::ShowIcon(*Icon,
                              FormUtility::SetupImageToCrystalIcon(type, Icon.Get(), CystalsIconsSetupMapping, true),
                              CystalsIconsSetupMapping, NameOf(type));
}

void UISmoothTextCounter::SetGrayScale(bool gray) {
    UIExtentions::SetGrayScale(Icon.Get(), gray);
    if (Counter) Counter->SetGrayScale(gray);
}

void UISmoothTextCounter::SetFontStyle(const Handle<ZoFontStyle>& style) {
    if (Counter && style) Counter->SetZoFontStyle(style);
}

void UISmoothTextCounter::SetupCounterBackOversize() {
    if (!CounterGroup || !CounterBack) return;
    Padding padding = CounterGroup->GetPadding();
    // An oversize of 30 gives 15 on each side; behind an invisible background no room is needed.
    padding.Left = padding.Right = CounterBack->GetColor().a > 0 ? CounterBackOverSize / 2 : 0;
    CounterGroup->SetPadding(padding);
}

} // namespace orvanta
