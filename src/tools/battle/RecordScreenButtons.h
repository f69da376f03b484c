#pragma once

#include "engine/base/Callback.h"

namespace orvanta {

class ToolBase;

// Keeps the buttons of the screen recorder in step with it, for a tool that may have their form.
class RecordScreenButtons {
public:
    explicit RecordScreenButtons(ToolBase& tool) : _tool(tool) {}

    void AddForm(Callback<void()> onPlay = {});
    void Listen(Callback<void()> onPreviewReady); // Without a callback it ceases to listen.
    void ShowReady();
    void ShowPlay();
    void Hide();
    void StopIfRecording();

private:
    void EnableRecord();

    ToolBase& _tool;
    bool _recording = false;
};

} // namespace orvanta
