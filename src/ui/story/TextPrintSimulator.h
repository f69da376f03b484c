#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Job;
class Routine;
class ZoText;

class TextPrintSimulator : public Component { // shows the text beside it letter by letter, as if it were typed
public:
    TextPrintSimulator();
    ~TextPrintSimulator() override;
    void OnRemoved() override { Stop(false); }

    // Seconds of real time. A print that still runs is stopped, and its callback forgotten.
    void PrintCharacters(Callback<void()> completedCallback, float printInterval, float delayBeforeCompletedCallback,
                         float startDelay);
    void Stop(bool invokeCompletedCallback);
    void ResetMaxVisibleChars() { ShowCharacters(0); }
    void RestoreMaxVisibleChars() { ShowCharacters(std::numeric_limits<int32_t>::max()); }
    bool IsRunning() const;

private:
    void ShowCharacters(int32_t count);
    void Printed(bool) { Stop(true); }
    static Routine Print(Handle<TextPrintSimulator> self, float interval, float endDelay, float startDelay);

    Handle<ZoText> _textComponent;
    Callback<void()> _completedCallback;
    Ref<Job> _printJob;
    BOOST_DESCRIBE_CLASS(TextPrintSimulator, (Component), (ResetMaxVisibleChars, RestoreMaxVisibleChars), (), ())
};

} // namespace orvanta
