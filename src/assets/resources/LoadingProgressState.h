#pragma once

#include "engine/base/Event.h"

namespace orvanta {

enum class PreloaderState : int32_t {
    Initializing = 0,
    InitializingGUI,
    WaitingForServerData,
    UpdatingConfig,
    DownloadingAssets,
    LoadingScene,
    Final
};
BOOST_DESCRIBE_ENUM(PreloaderState, Initializing, InitializingGUI, WaitingForServerData, UpdatingConfig,
                    DownloadingAssets, LoadingScene, Final)

// The status line and the bar of every loading screen.
class LoadingProgressState {
public:
    Event<const std::string&> OnStatusChanged;
    Event<float> OnProgressChanged; // 0 to 1
    Event<> OnFinish;

    std::string Status;
    float Progress = 0;
    bool Finished = false;

    void SetState(PreloaderState state); // never back, except from the end to a new beginning
    void Refresh();                      // after a change of language
    void SetLoadingText(const std::string& text);

private:
    PreloaderState _lastState = PreloaderState::Initializing;
};

} // namespace orvanta
