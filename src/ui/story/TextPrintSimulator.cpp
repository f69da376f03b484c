/*
 * Types a text out by raising its limit of visible characters from a job. PrintCharacters hides
 * the text, keeps the callback and starts Print; when the job completes, Printed calls Stop(true),
 * which drops the job and runs the callback.
 */
#include "ui/story/TextPrintSimulator.h"

#include "core/tasks/Job.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<TextPrintSimulator> registered;

TextPrintSimulator::TextPrintSimulator() = default;
TextPrintSimulator::~TextPrintSimulator() = default;

void TextPrintSimulator::ShowCharacters(int32_t count) {
    if (!_textComponent) _textComponent = GetComponent<ZoText>();
    if (!_textComponent) return;
    _textComponent->SetMaxVisibleCharacters(count);
    if (Text* copy = _textComponent->ArabicTextMesh()) copy->SetMaxVisibleCharacters(count);
}

bool TextPrintSimulator::IsRunning() const {
    return JobHelper::is_running(_printJob);
}

void TextPrintSimulator::PrintCharacters(Callback<void()> completedCallback, float printInterval,
                                         float delayBeforeCompletedCallback, float startDelay) {
    Stop(false);
    _completedCallback = std::move(completedCallback);
    // Also looks up _textComponent; while that is null, the loop in Print ends before the first
    // letter.
    ResetMaxVisibleChars();
    _printJob = Job::make(Print(this, printInterval, delayBeforeCompletedCallback, startDelay), false);
    _printJob->jobComplete.Add(this, &TextPrintSimulator::Printed);
    _printJob->start();
}

void TextPrintSimulator::Stop(bool invokeCompletedCallback) {
    if (Ref<Job> job = std::exchange(_printJob, nullptr)) {
        // Unsubscribed first, so killing the job cannot lead back into Stop through Printed.
        job->jobComplete.Remove(this, &TextPrintSimulator::Printed);
        job->kill();
    }
    // Emptied before the call, so the callback may start a new print and its new callback is kept.
    const Callback<void()> completed = std::exchange(_completedCallback, {});
    if (invokeCompletedCallback) completed();
}

Routine TextPrintSimulator::Print(Handle<TextPrintSimulator> self, float interval, float endDelay, float startDelay) {
    for (const float end = Time::Real() + startDelay; Time::Real() < end;) co_yield Step();
    constexpr float shortest = 1 / 60.0f; // A slow frame shows all letters that were due.
    float due = Time::Real();
    // The text may change while it is typed: its length is asked anew for each letter.
    for (int32_t visible = 0; self && self->_textComponent; ++visible) {
        if (visible > self->_textComponent->CharacterCount()) break;
        self->ShowCharacters(visible);
        // The due time grows from its own last value, not from the clock: at 0.02 s a letter, a
        // frame of 0.11 s lets letters 1 to 5 appear before the next yield.
        for (due += std::max(interval, shortest); Time::Real() < due;) co_yield Step();
    }
    for (const float end = Time::Real() + endDelay; Time::Real() < end;) co_yield Step();
}

} // namespace orvanta
