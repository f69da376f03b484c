#pragma once

#include "engine/base/Callback.h"

namespace orvanta {

class ToolBase;
class UIFormRecordScreen;

// Keeps the buttons of the screen recorder in step with it, for a tool that may have their form.
class RecordScreenButtons {
public:
    explicit RecordScreenButtons(ToolBase& tool) : _tool(tool) {}

    void SetupFormRecordScreen(UIFormRecordScreen& form, Callback<void()> playHandler = {});
    void Listen(Callback<void()> onPreviewReady); // none: listens no longer
    void SetupRecordButtons(bool canRecord);
    void ShowPlayButton();
    void StopRecordHandler(); // does nothing while no recording runs

private:
    void RecordHandler();
    void OnPreviewReady() { EnableRecordButton(); }
    void OnErrorPreviewShow() { EnableRecordButton(); }
    void OnErrorStartRecord() { SetupRecordButtons(/*canRecord=*/true); }
    void OnErrorStopRecord() { SetupRecordButtons(/*canRecord=*/true); }
    void EnableRecordButton();

    ToolBase& _tool;
    bool _recording = false;
};

} // namespace orvanta
