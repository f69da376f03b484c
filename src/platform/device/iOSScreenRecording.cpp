/*
 * Takes the reports on a screen recording, logs them, and passes errors and the ready preview on
 * to static callbacks. A started recording and a finished preview go no further than the log.
 */
#include "platform/device/iOSScreenRecording.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Json.h"

namespace orvanta {

void iOSScreenRecording::OnRecordingStarted() {
    zoLog::Info(this, "Recording started");
}

void iOSScreenRecording::OnErrorStartRecording(std::string error) {
    zoLog::Error(this, "Error starting recording: " + error);
    // The log entry comes first, so it is there whatever the callback does.
    ErrorStartRecordingCallback(error);
}

void iOSScreenRecording::OnVideoPreviewReady() {
    zoLog::Info(this, "Recording stopped successfully");
    VideoPreviewReadyCallback();
}

void iOSScreenRecording::OnErrorStopRecording(std::string error) {
    zoLog::Error(this, "Error stopping recording: " + error);
    ErrorStopRecordingCallback(error);
}

void iOSScreenRecording::OnPreviewControllerFinished(std::vector<std::string> actions) {
    // Written as JSON, so the whole list fits in one entry.
    zoLog::Info(this, "Preview controller done: " + Json::Write(WriteField(actions)));
}

} // namespace orvanta
