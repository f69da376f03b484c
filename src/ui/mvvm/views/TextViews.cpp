/*
 * Registers the text views and implements those that need more than one call to show a value.
 * Values are turned into text by format strings, durations by a shared helper, and changing
 * numbers by tweens that rewrite the text at each step. A view that counts keeps its tween in a
 * field and kills it before starting another and when it is removed, so two counts do not write to
 * one text. The richest view also handles floats, texts, custom formatting, a glow and a callback
 * on completion.
 */
#include "ui/mvvm/views/TextViews.h"

#include "core/values/MathUtil.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "ui/forms/FormUtility.h"

namespace orvanta {

static const Registered<TextView> textView;
static const Registered<TextAlignmentView> textAlignmentView;
static const Registered<TextWordWrapView> textWordWrapView;
static const Registered<TimeFormatTextView> timeFormatTextView;
static const Registered<TimeInPastFutureTextView> timeInPastFutureTextView;
static const Registered<TextMeshView> textMeshView;
static const Registered<CountToolView> countToolView;
static const Registered<TextPrintSimulatorView> textPrintSimulatorView;
static const Registered<MultiTextView> multiTextView;
static const Registered<CounterView> counterView;
static const Registered<DateTimeView> dateTimeView;
static const Registered<IntToTimeView> intToTimeView;
static const Registered<CounterTextView> counterTextView;

static void Kill(Ref<Tween>& tween) {
    // The field is emptied before the kill, so whatever runs during it already sees no tween.
    if (Ref<Tween> running = std::exchange(tween, nullptr)) running->Kill();
}

// Formats stand in templates and texts: a broken one shows the value as it is.
static std::string Filled(std::string_view format, const std::string& value) {
    std::string text;
    return TryFormat(text, format, value) ? text : value;
}

void TextView::OnCreate() {
    ZoText::TimeBecameInThePast.Add(this, &TextView::OnTimeBecameInThePastEventHandler);
    if (SetEmptyTimeFormatStringOnAwake) GetComponent<ZoText>()->SetEmptyTimeFormatStrings();
    PartView::OnCreate();
}

void TextView::OnRemoved() {
    PartView::OnRemoved();
    ZoText::TimeBecameInThePast.Remove(this, &TextView::OnTimeBecameInThePastEventHandler);
}

void TextView::OnTimeBecameInThePastEventHandler(ZoText& sender) {
    // The event is shared by all texts, so each view picks out its own.
    if (GetPart() == &sender) OnTimeBecameInThePastEvent(Ref(&sender));
}

MultiTextView::MultiTextView() = default;
MultiTextView::~MultiTextView() = default;

// Makes one binding for each entry of BindingParameters and keeps their order, which decides the
// place in the format: entry 0 fills {0}. The object needs a ZoText beside this component.
void MultiTextView::OnCreate() {
    _text = GetComponent<ZoText>();
    for (const orvanta::BindingParameters& parameters : BindingParameters) {
        auto binding = New<PropertyBinding<std::string>>(
            parameters, BindingSource{std::string(ClassInfo::Of(*this).Name()), GetSceneObject().Path()});
        // Start comes before the subscription, so a value that arrives during it does not run the
        // handler while _bindings is still incomplete. The single call after the loop writes the
        // first text.
        binding->Start();
        binding->OnValueChanged.Add(this, &MultiTextView::OnValueChangedHandler);
        _bindings.push_back(std::move(binding));
    }
    OnValueChangedHandler({});
}

void MultiTextView::OnRemoved() {
    for (const auto& binding : _bindings) binding->OnValueChanged.Remove(this, &MultiTextView::OnValueChangedHandler);
}

std::string MultiTextView::GetActualFormat() const {
    return LocalizeFormat ? L10N::GetLocalizedOrInputValue(Format) : Format;
}

std::vector<std::string> MultiTextView::GetParams() const {
    std::vector<std::string> values;
    for (const auto& binding : _bindings) values.push_back(binding->Value());
    return values;
}

// The new value is ignored, because the whole text is built again from all bindings. With the
// format "{1}/{0}" and the values Ruby and 3 it becomes "3/Ruby".
void MultiTextView::OnValueChangedHandler(const std::string&) {
    const std::vector<std::string> values = GetParams();
    const std::vector<FormatArg> arguments(values.begin(), values.end());
    const std::string format = GetActualFormat();
    const std::string text = FormatListOrAsIs(format, arguments);
    // Here the filled text is the key; LocalizeFormat instead looks up the format before the
    // values go in.
    _text->SetText(LocalizeAfterFormat ? L10N::GetLocalizedOrInputValue(text) : text);
}

// Counts on from the number on screen, because each step stores what it shows. If a count from 0
// to 100 is at 40 when 10 arrives, the new one runs from 40 to 10.
void CounterView::Show(Text& text, const int32_t& value) {
    Kill(_tween);
    _tween = Tweens::Run(float(_previousValue), float(value), Duration, Owned(this, [this, &text, value](float step) {
                             // A float has no room for every large number.
                             _previousValue = step == float(value) ? value : int32_t(step);
                             text.SetText(Filled(Format, std::to_string(_previousValue)));
                         }));
    _tween->SetEase(Ease::OutSine)->SetUnscaled()->SetOwner(GetSceneObject());
}

void CounterView::OnRemoved() {
    PartView::OnRemoved();
    // The step holds the text by reference, so it must not run on after the removal.
    Kill(_tween);
}

// ---- Durations

static std::string DurationText(TimeFormatType format, int32_t seconds) {
    switch (format) {
    case TimeFormatType::DHMSFirstTwoValuesNoZeros:
        return FormUtility::FormatSecondsTwoMaxNoZeros(seconds, false, false);
    case TimeFormatType::DHMSFirstTwoValuesNoZerosIncludeSeconds:
        return FormUtility::FormatSecondsTwoMaxNoZeros(seconds, false, true);
    case TimeFormatType::DHMSNoZeros:
        return FormUtility::FormatSecondsWithoutZeros(seconds, false, true);
    case TimeFormatType::DHMSNoZerosReturnThree:
        return FormUtility::FormatSecondsWithoutZeros(seconds, true, true);
    case TimeFormatType::DHMS:
        return FormUtility::FormatSeconds(seconds, false, true);
    case TimeFormatType::DHMSReturnThree:
        return FormUtility::FormatSeconds(seconds, true, true);
    // Formats without a case, WDHMS among them, give the bare number of seconds: 90 becomes "90".
    default:
        return std::to_string(seconds);
    }
}

static TimeFormatType Common(MvvmTimeFormatType format) { // the same names, other numbers
    // Matched by name, so an enumerator renamed in just one of the enums falls back to WDHMS.
    return EnumNamed<TimeFormatType>(NameOf(format)).value_or(TimeFormatType::WDHMS);
}

static std::string WithLines(std::string_view format) { // templates write a line break as \n
    return Strings::Replace(format, "\\n", "\n");
}

void DateTimeView::Show(Text& text, const DateTime& value) {
    // Kept for OnFrame, which passes this very value in again.
    _dateTime = value;
    const double since = (DateTime::LocalNow() - value).TotalSeconds();
    // Rounding down before the sign is dropped makes 90.7 s ago 90, but 90.2 s ahead 91. The cap
    // keeps the cast to int32_t within range for distant dates.
    const double whole = std::min(std::abs(std::floor(since)), double(std::numeric_limits<int32_t>::max()));
    const std::string part = DurationText(Common(mvvmTimeFormat), int32_t(whole));
    const std::string outer = WithLines(since > 0 ? TimeInPastFormat : TimeInFutureFormat);
    // An empty duration skips the past and future formats but still goes through Format.
    text.SetText(Filled(Format, part.empty() ? "Just Now" : Filled(outer, part)));
}

void DateTimeView::OnFrame() {
    // The duration depends on the current time, so the text is made again each frame, though not
    // before a first value has come.
    if (UpdateValue && _dateTime && GetPart()) Show(*GetPart(), *_dateTime);
}

void IntToTimeView::Show(Text& text, const int32_t& value) {
    // Widened first, because the absolute value of -2147483648 does not fit into int32_t; it is
    // then capped at 2147483647.
    const int64_t seconds = std::min<int64_t>(std::abs(int64_t(value)), std::numeric_limits<int32_t>::max());
    const std::string part = DurationText(TimeFormat, int32_t(seconds));
    // Positive seconds take the past format; zero and negative ones take the future format.
    const std::string outer = WithLines(value > 0 ? TimeInPastFormat : TimeInFutureFormat);
    text.SetText(Filled(Format, part.empty() ? "" : Filled(outer, part)));
}

// ---- The animated number

static std::string WithFormat(const CounterTextData& data, const std::string& text) {
    return data.Format() ? Filled(data.FormatStr, text) : text;
}

void CounterTextView::OnCreate() {
    // Settled before the base class starts, since OnValueChanged ignores values while there is no
    // target.
    if (!target) target = GetComponent<ZoText>();
    ZoText::TimeBecameInThePast.Add(this, &CounterTextView::OnTimeBecameInThePast);
    if (setEmptyTimeFormatStringOnAwake && target) target->SetEmptyTimeFormatStrings();
    ValueViewBase::OnCreate();
}

void CounterTextView::OnRemoved() {
    ValueViewBase::OnRemoved();
    Kill(_tweener);
    ResetGlow();
    ZoText::TimeBecameInThePast.Remove(this, &CounterTextView::OnTimeBecameInThePast);
}

void CounterTextView::OnTimeBecameInThePast(ZoText& sender) {
    if (target == &sender) onTimeBecameInThePastEvent(Ref(&sender));
}

// Sorts a value by its kind: whole numbers and floats go to ShowNumber, a text is written at once,
// and nothing at all clears the target.
void CounterTextView::OnValueChanged(const Ref<Data>& value) {
    if (!HasViewModel() || !target) return;
    if (!value || value->Value.IsNone()) return Clear(value);
    // Taken before CurrentData is replaced. If the old value does not read as the new one's kind,
    // there is no earlier number to count from.
    const Value shown = CurrentData ? CurrentData->Value : Value();
    if (auto whole = value->Value.AsInt()) return ShowNumber(value, *whole, shown.AsInt());
    if (auto fraction = value->Value.AsFloat()) return ShowNumber(value, *fraction, shown.AsFloat());
    Kill(_tweener);
    CurrentData = value;
    const std::string* text = value->Value.AsText();
    if (!text) return;
    target->SetText(WithFormat(*value, *text));
    Complete(value);
}

void CounterTextView::Clear(const Ref<Data>& value) {
    Kill(_tweener);
    ResetGlow();
    // With no data kept, the next number has nothing to count from unless it brings a FromValue.
    CurrentData = nullptr;
    target->SetText("");
    // Data with an empty value still gets its callback; a null value has none to call.
    if (value) Complete(value);
}

std::string CounterTextView::Format(const Data& data, const Value& value) {
    return data.HasFormatFunc() ? data.FormatStrFunc(value) : WithFormat(data, value.ToText());
}

std::string CounterTextView::TextOf(const Data& data, int32_t number) {
    if (data.HasFormatFunc()) return data.FormatStrFunc(number);
    return WithFormat(data, data.ToDigitNumber ? TextHelper::ToDigitNumber(number, data.SmallDigitsSeparator)
                                               : std::to_string(number));
}

std::string CounterTextView::TextOf(const Data& data, float number) {
    if (data.HasFormatFunc()) return data.FormatStrFunc(number);
    // One digit gives "{0:N1}". The pattern serves only numbers without digit groups, and the
    // clamp keeps its digit count between 0 and 5.
    const std::string plain = "{0:N" + std::to_string(std::clamp(data.DigitsAfterPoint, 0, 5)) + "}";
    return WithFormat(data, data.ToDigitNumber ? TextHelper::ToDigitNumber(number, data.SmallDigitsSeparator, 2)
                                               : TextHelper::WithDecimalSign(orvanta::Format(plain, number)));
}

// Without a fixed duration, bigger relative changes take less time. From 1000 to 1200 the change
// is 17 % of the larger number and takes the full 0.5 s; from 1000 to 3000 it is 67 %, which gives
// 0.5 * 0.35 / 0.67, about 0.26 s.
static float CountingTime(const CounterTextData& data, float from, float to) {
    if (data.Duration) return *data.Duration;
    const float larger = std::max(std::abs(from), std::abs(to)), change = std::abs(to - from);
    // Both cases would otherwise divide by zero.
    if (MathUtil::Approximately(larger, 0) || change == 0) return data.Duration35Percents;
    return data.Duration35Percents * std::min(0.35f / (change / larger), 1.0f);
}

static float Rounded(float value, int32_t digits) { // halves to even
    const double unit = std::pow(10.0, digits);
    return float(std::nearbyint(double(value) * unit) / unit);
}

// Shows a number of either kind, at once or by counting. The same step function serves both; only
// floats need their digits worked out.
template <class Number>
void CounterTextView::ShowNumber(const Ref<Data>& data, Number to, std::optional<Number> shown) {
    constexpr bool isWhole = std::is_same_v<Number, int32_t>;
    // The target is already this number, or a count is on its way to it. That count goes on with
    // its own data, and the callback of the new data is not called.
    if (shown && (isWhole ? *shown == to : MathUtil::Approximately(float(*shown), float(to)))) return;
    Kill(_tweener);
    // The start is FromValue if it has the same type, else the previous target, else the new
    // number itself. The previous target counts even if it was never reached: 2000 arriving during
    // a count to 3000 starts from 3000.
    const Number from = untyped::Exactly<Number>(data->FromValue).value_or(shown.value_or(to));
    CurrentData = data;
    if (data->Instantly()) {
        target->SetText(TextOf(*data, to));
        ResetGlow();
        return Complete(data);
    }
    // Written now, so the start is visible during a delay.
    target->SetText(TextOf(*data, from));
    const float duration = CountingTime(*data, float(from), float(to));
    int32_t digits = 0, lastDigits = 0;
    if constexpr (!isWhole) {
        lastDigits = FormUtility::GetDigitsAfterPoint(to);
        // While counting, the text is refreshed at the finer precision of the two ends; on arrival
        // the precision of the target decides.
        digits = std::max(lastDigits, FormUtility::GetDigitsAfterPoint(from));
    }
    const auto step = [this, data, to, digits, lastDigits, last = std::optional<float>()](float value) mutable {
        const bool arrived = MathUtil::Approximately(value, float(to));
        const float visible =
            isWhole ? (arrived ? float(to) : std::trunc(value)) : Rounded(value, arrived ? lastDigits : digits);
        // Steps that would look alike are skipped: 1.2 and 1.7 are both 1 for a whole number.
        if (last && MathUtil::Approximately(*last, visible)) return;
        last = visible;
        // On arrival the exact target is used, since a float cannot hold every large int32_t.
        target->SetText(TextOf(*data, arrived ? to : Number(value)));
    };
    _tweener = Tweens::Run(float(from), float(to), duration, Owned(this, step));
    _tweener->SetEase(data->Easing)->SetUnscaled()->SetDelay(std::max(data->Delay, 0.0f))->SetOwner(GetSceneObject());
    _tweener->OnComplete(Owned(this, [this, data] { Complete(data); }));
    // The glow outlasts the count: 0.5 s of counting fades over 2.5 s.
    if (from != to) StartGlow(*data, from < to, duration * GlowDurationMultiplier);
}

void CounterTextView::ResetGlow() {
    Kill(_glowSequence);
    if (glowAlpha && glowSprite) glowAlpha->SetAlpha(0);
}

void CounterTextView::StartGlow(const Data& data, bool increase, float duration) {
    // Comes before the checks, so an old glow ends even if this change brings none.
    ResetGlow();
    if (!glowAlpha || !glowSprite || !data.GlowAnimationOnValueChange) return;
    glowSprite->SetColor(increase ? glowIncreaseColor : glowDecreaseColor);
    glowAlpha->SetAlpha(1);
    _glowSequence = Tweens::Fade(*glowAlpha, 0, duration)->SetUnscaled()->SetOwner(GetSceneObject());
}

} // namespace orvanta
