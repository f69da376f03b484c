#include "tools/battle/RecordScreenButtons.h"

#include "engine/base/Ref.h"
#include "platform/device/iOSScreenRecording.h"
#include "tools/chain/ToolForms.h"
#include "ui/battle/UIFormRecordScreen.h"
#include "ui/forms/UIEventArgs.h"

namespace orvanta {

void RecordScreenButtons::AddForm(Callback<void()> onPlay) {
    const auto setup = [this, onPlay](UIFormRecordScreen& form) {
        _tool.Subscribe(form.recordEvent, [this, &form](const UIEventArgs&) {
            form.SetupButtons(/*record=*/false);
            _recording = true;
        });
        _tool.Subscribe(form.stopRecordEvent, [this](const UIEventArgs&) { StopIfRecording(); });
        _tool.Subscribe(form.playEvent, [this, onPlay](const UIEventArgs&) {
            ShowReady();
            if (onPlay) onPlay();
        });
    };
    _tool.RegisterProxy<UIFormRecordScreen>(setup)->Show("MainCanvas");
}

void RecordScreenButtons::Listen(Callback<void()> onPreviewReady) {
    using Recorder = iOSScreenRecording;
    Recorder::VideoPreviewReadyCallback = {};
    Recorder::ErrorPreviewShowCallback = Recorder::ErrorStartRecordingCallback =
        Recorder::ErrorStopRecordingCallback = {};
    if (!onPreviewReady) return;
    Recorder::VideoPreviewReadyCallback = [this, onPreviewReady] {
        EnableRecord();
        onPreviewReady();
    };
    Recorder::ErrorPreviewShowCallback = [this](const std::string&) { EnableRecord(); };
    Recorder::ErrorStartRecordingCallback =
        Recorder::ErrorStopRecordingCallback = [this](const std::string&) { ShowReady(); };
}

void RecordScreenButtons::EnableRecord() {
    _tool.SetupUIForm<UIFormRecordScreen>([](UIFormRecordScreen& form) { form.EnableRecordButton(true); });
}

void RecordScreenButtons::ShowReady() {
    _tool.SetupUIForm<UIFormRecordScreen>([](UIFormRecordScreen& form) {
        form.ShowPlayButton(false);
        form.SetupButtons(/*record=*/true);
        form.EnableRecordButton(true);
    });
}

void RecordScreenButtons::ShowPlay() {
    _tool.SetupUIForm<UIFormRecordScreen>([](UIFormRecordScreen& form) { form.ShowPlayButton(true); });
}

void RecordScreenButtons::Hide() {
    _tool.SetupUIForm<UIFormRecordScreen>([](UIFormRecordScreen& form) { form.HideButtons(); });
}

void RecordScreenButtons::StopIfRecording() {
    if (!std::exchange(_recording, false)) return;
    _tool.SetupUIForm<UIFormRecordScreen>([](UIFormRecordScreen& form) {
        form.SetupButtons(/*record=*/true);
        form.EnableRecordButton(false); // It stays grey while the video is being made.
    });
}

} // namespace orvanta
