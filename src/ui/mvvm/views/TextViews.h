#pragma once
// Views that put values into texts: words, numbers that count, durations.

#include "engine/base/DateTime.h"
#include "engine/motion/Tween.h"
#include "engine/scene/WiredEvent.h"
#include "ui/mvvm/ValueViewBase.h"
#include "ui/story/TextPrintSimulator.h"
#include "ui/text/ZoText.h"

namespace orvanta {

class Image;
class CanvasGroup;

using ZoTextEvent = WiredEvent<Ref<ZoText>>;

class TextView : public PartView<std::string, ZoText> {
public:
    void OnCreate() override;
    void OnRemoved() override;
    bool SetEmptyTimeFormatStringOnAwake = false;
    ZoTextEvent OnTimeBecameInThePastEvent;

private:
    void Show(ZoText& text, const std::string& value) override { text.SetText(value); }
    void OnTimeBecameInThePastEventHandler(ZoText& sender);
    BOOST_DESCRIBE_CLASS(TextView, (ValueView), (SetEmptyTimeFormatStringOnAwake, OnTimeBecameInThePastEvent), (), ())
};

class TextAlignmentView : public PartView<TextAnchor, ZoText> {
    void Show(ZoText& text, const TextAnchor& value) override { text.SetAlignment(value); }
    BOOST_DESCRIBE_CLASS(TextAlignmentView, (ValueView), (), (), ())
};

class TextWordWrapView : public PartView<bool, ZoText> {
    void Show(ZoText& text, const bool& value) override { text.SetWordWrap(value); }
    BOOST_DESCRIBE_CLASS(TextWordWrapView, (ValueView), (), (), ())
};

class TimeFormatTextView : public PartView<TimeFormatType, ZoText, Heeds::Always> {
    void Show(ZoText& text, const TimeFormatType& value) override { text.TimeFormat = value; }
    BOOST_DESCRIBE_CLASS(TimeFormatTextView, (ValueView), (), (), ())
};

// Two formats: of a moment that lies ahead, and of one that has passed.
class TimeInPastFutureTextView : public PartView<std::vector<std::string>, ZoText, Heeds::Always> {
    void Show(ZoText& text, const std::vector<std::string>& value) override {
        if (value.size() == 2)
            text.SetTimeStrings(value[0], value[1]);
        else
            text.SetEmptyTimeFormatStrings();
    }
    BOOST_DESCRIBE_CLASS(TimeInPastFutureTextView, (ValueView), (), (), ())
};

class TextMeshView : public PartView<std::string, Text> {
    void Show(Text& text, const std::string& value) override { text.SetText(value); }
    BOOST_DESCRIBE_CLASS(TextMeshView, (ValueView), (), (), ())
};

class CountToolView : public PartView<int32_t, Text, Heeds::Always> { // nothing for a negative number
    void Show(Text& text, const int32_t& value) override { text.SetText(value < 0 ? "" : std::to_string(value)); }
    BOOST_DESCRIBE_CLASS(CountToolView, (ValueView), (), (), ())
};

class TextPrintSimulatorView : public PartView<std::string, TextPrintSimulator, Heeds::Always> { // types it anew
    void Show(TextPrintSimulator& printer, const std::string& value) override {
        printer.PrintCharacters({}, printSimulatorInterval, 0.4f, startPrintDelay);
    }
    float printSimulatorInterval = 0.015f, startPrintDelay = 0.1f;
    BOOST_DESCRIBE_CLASS(TextPrintSimulatorView, (ValueView), (), (), (printSimulatorInterval, startPrintDelay))
};

class MultiTextView : public Component { // one text of several values
public:
    MultiTextView();
    ~MultiTextView() override;
    void OnCreate() override;
    void OnRemoved() override;
    std::vector<orvanta::BindingParameters> BindingParameters; // one for each place of the format
    std::string Format = "{0}";
    bool LocalizeFormat = false, LocalizeAfterFormat = false; // the format, the result is a key of the texts
    void OnValueChangedHandler(const std::string& newValue);
    std::string GetActualFormat() const;
    std::vector<std::string> GetParams() const;

private:
    Handle<ZoText> _text;
    std::vector<Ref<PropertyBinding<std::string>>> _bindings;
    BOOST_DESCRIBE_CLASS(MultiTextView, (Component), (BindingParameters, Format, LocalizeFormat, LocalizeAfterFormat),
                         (), ())
};

class CounterView : public PartView<int32_t, Text, Heeds::Always> { // counts to its value
public:
    void OnRemoved() override;
    float Duration = 1;
    std::string Format = "{0}";

private:
    void Show(Text& text, const int32_t& value) override;
    int32_t _previousValue = 0;
    Ref<Tween> _tween;
    BOOST_DESCRIBE_CLASS(CounterView, (ValueView), (Duration, Format), (), ())
};

enum class MvvmTimeFormatType : int32_t {
    DHMSFirstTwoValuesNoZeros,
    DHMSFirstTwoValuesNoZerosIncludeSeconds,
    DHMSNoZeros,
    DHMSNoZerosReturnThree,
    DHMS,
    DHMSReturnThree
};
BOOST_DESCRIBE_ENUM(MvvmTimeFormatType, DHMSFirstTwoValuesNoZeros, DHMSFirstTwoValuesNoZerosIncludeSeconds, DHMSNoZeros,
                    DHMSNoZerosReturnThree, DHMS, DHMSReturnThree)

class DateTimeView : public PartView<DateTime, Text, Heeds::Always> { // how long ago, or until then; runs on
public:
    void OnFrame() override;
    bool UpdateValue = true;
    std::string Format = "{0}", TimeInPastFormat, TimeInFutureFormat;

private:
    void Show(Text& text, const DateTime& value) override;
    MvvmTimeFormatType mvvmTimeFormat = MvvmTimeFormatType::DHMSFirstTwoValuesNoZeros;
    std::optional<DateTime> _dateTime; // none before the first value
    BOOST_DESCRIBE_CLASS(DateTimeView, (ValueView), (UpdateValue, Format, TimeInPastFormat, TimeInFutureFormat), (),
                         (mvvmTimeFormat))
};

class IntToTimeView : public PartView<int32_t, Text, Heeds::Always> { // seconds as a duration
public:
    std::string TimeInPastFormat = "{0}", TimeInFutureFormat = "{0}", Format = "{0}";
    TimeFormatType TimeFormat = TimeFormatType::DHMSFirstTwoValuesNoZeros;

private:
    void Show(Text& text, const int32_t& value) override;
    BOOST_DESCRIBE_CLASS(IntToTimeView, (ValueView), (TimeInPastFormat, TimeInFutureFormat, Format, TimeFormat), (), ())
};

class CounterTextView;

struct CounterTextData : RefCounted {
    orvanta::Value FromValue;        // a whole number or a float; none: what was shown last
    orvanta::Value Value;            // the same kind, or a text
    std::optional<float> Duration;   // seconds; none: by how much it changes
    float Duration35Percents = 0.5f; // for a change of up to 35 % of the larger number; larger ones take less
    std::string FormatStr;           // with {0} for the number
    // In place of all other formats
    Callback<std::string(const orvanta::Value&)> FormatStrFunc;
    bool ToDigitNumber = true;    // in groups of three digits
    int32_t DigitsAfterPoint = 1; // of floats without groups
    bool SmallDigitsSeparator = false;
    float Delay = 0;
    bool GlowAnimationOnValueChange = false;
    Ease Easing = Ease::Linear;
    Callback<void(CounterTextView*, const Ref<CounterTextData>&)> CompletedCallback;

    bool HasFormatFunc() const { return bool(FormatStrFunc); }
    bool Format() const { return !FormatStr.empty(); }
    bool Instantly() const { return Duration35Percents <= 0 && Duration.value_or(0) <= 0; }
};

// The game's animated number: counts from the old value to the new one, and may glow meanwhile.
class CounterTextView : public ValueViewBase<Ref<CounterTextData>> {
public:
    using Data = CounterTextData;
    static constexpr float GlowDurationMultiplier = 5;
    static std::string Format(const Data& data, const Value& value);
    void OnCreate() override;
    void OnRemoved() override;

protected:
    void OnValueChanged(const Ref<Data>& value) override;

private:
    void Clear(const Ref<Data>& value);
    template <class Number> void ShowNumber(const Ref<Data>& data, Number to, std::optional<Number> shown);
    static std::string TextOf(const Data& data, int32_t number);
    static std::string TextOf(const Data& data, float number);
    void Complete(const Ref<Data>& data) { data->CompletedCallback(this, data); }
    void ResetGlow();
    void StartGlow(const Data& data, bool increase, float duration);
    void OnTimeBecameInThePast(ZoText& sender);

    Handle<ZoText> target;
    bool setEmptyTimeFormatStringOnAwake = false;
    ZoTextEvent onTimeBecameInThePastEvent;
    Handle<Image> glowSprite;
    Color glowIncreaseColor, glowDecreaseColor;
    Handle<CanvasGroup> glowAlpha;
    Ref<Data> CurrentData;
    Ref<Tween> _tweener, _glowSequence;
    BOOST_DESCRIBE_CLASS(CounterTextView, (ValueView), (), (),
                         (target, setEmptyTimeFormatStringOnAwake, onTimeBecameInThePastEvent, glowSprite,
                          glowIncreaseColor, glowDecreaseColor, glowAlpha))
};

} // namespace orvanta
