#pragma once

#include "core/services/MonoSingleton.h"
#include "engine/base/Callback.h"

namespace orvanta {

// Recording of the screen is not available in this build; the native side still has somebody to talk to.
class iOSScreenRecording : public MonoSingleton<iOSScreenRecording> {
public:
    static inline Callback<void()> VideoPreviewReadyCallback;
    static inline Callback<void(const std::string&)> ErrorStartRecordingCallback, ErrorPreviewShowCallback,
        ErrorStopRecordingCallback;

    static bool Available() { return false; }
    void start_screen_recording() {}
    void stop_screen_recording() {}
    void show_screen_recording() {}

    void OnRecordingStarted();
    void OnErrorStartRecording(std::string error);
    void OnVideoPreviewReady();
    void OnErrorStopRecording(std::string error);
    void OnPreviewControllerFinished(std::vector<std::string> actions);
};

} // namespace orvanta
