/*
 * Connects the record, stop and play buttons of a form with the callbacks of the iOS recorder.
 * Taps on the form change the buttons and the _recording flag; the recorder's callbacks later
 * bring the buttons back, either after a finished preview or after an error. The form is reached
 * through the tool each time, so no pointer to it is kept here.
 */
#include "tools/battle/RecordScreenButtons.h"

#include "engine/base/Ref.h"
#include "platform/device/iOSScreenRecording.h"
#include "tools/chain/ToolForms.h"
#include "ui/battle/UIFormRecordScreen.h"
#include "ui/forms/UIEventArgs.h"

namespace orvanta {

void RecordScreenButtons::SetupFormRecordScreen(UIFormRecordScreen& form, Callback<void()> playHandler) {
    _tool.Subscribe(form.recordEvent, [this](const UIEventArgs&) { RecordHandler(); });
    _tool.Subscribe(form.stopRecordEvent, [this](const UIEventArgs&) { StopRecordHandler(); });
    // Without a handler the play button stays unsubscribed.
    if (playHandler) _tool.Subscribe(form.playEvent, [playHandler](const UIEventArgs&) { playHandler(); });
}

void RecordScreenButtons::Listen(Callback<void()> onPreviewReady) {
    using Recorder = iOSScreenRecording;
    // The callbacks are static, so the ones set by an earlier listener are cleared first. With no
    // handler they stay cleared.
    Recorder::VideoPreviewReadyCallback = {};
    Recorder::ErrorPreviewShowCallback = Recorder::ErrorStartRecordingCallback =
        Recorder::ErrorStopRecordingCallback = {};
    if (!onPreviewReady) return;
    // The lambdas capture this but sit in static members, so each is bound to the tool as its
    // owner. The record button is enabled before the caller's handler runs.
    Recorder::VideoPreviewReadyCallback = Owned(&_tool, [this, onPreviewReady] {
        OnPreviewReady();
        onPreviewReady();
    });
    Recorder::ErrorPreviewShowCallback = Owned(&_tool, [this](const std::string&) { OnErrorPreviewShow(); });
    Recorder::ErrorStartRecordingCallback = Owned(&_tool, [this](const std::string&) { OnErrorStartRecord(); });
    Recorder::ErrorStopRecordingCallback = Owned(&_tool, [this](const std::string&) { OnErrorStopRecord(); });
}

void RecordScreenButtons::SetupRecordButtons(bool canRecord) {
    _tool.SetupUIForm<UIFormRecordScreen>([canRecord](UIFormRecordScreen& form) {
        if (!canRecord) return form.HideButtons();
        form.ShowPlayButton(false);
        form.SetupButtons(/*record=*/true);
        form.EnableRecordButton(true);
    });
}

void RecordScreenButtons::ShowPlayButton() {
    _tool.SetupUIForm<UIFormRecordScreen>([](UIFormRecordScreen& form) { form.ShowPlayButton(true); });
}

void RecordScreenButtons::EnableRecordButton() {
    _tool.SetupUIForm<UIFormRecordScreen>([](UIFormRecordScreen& form) { form.EnableRecordButton(true); });
}

void RecordScreenButtons::RecordHandler() {
    _tool.SetupUIForm<UIFormRecordScreen>([](UIFormRecordScreen& form) { form.SetupButtons(/*record=*/false); });
    _recording = true;
}

void RecordScreenButtons::StopRecordHandler() {
    // The exchange reads and clears the flag in one step, so a second stop leaves the buttons
    // alone.
    if (!std::exchange(_recording, false)) return;
    _tool.SetupUIForm<UIFormRecordScreen>([](UIFormRecordScreen& form) {
        form.SetupButtons(/*record=*/true);
        form.EnableRecordButton(false); // It stays grey while the video is being made.
    });
}

} // namespace orvanta
