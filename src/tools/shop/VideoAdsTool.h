#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class LibModel;
class PlayerPrefsManager;
class RewardedVideoManager;
class StatSender;
class SyncQueue;
class UIFormShowVideo;

class VideoAdsTool : public ToolBase { // Offers a video for a reward. Only who watches it to the end gets one.
public:
    static constexpr std::string_view DONT_SHOW_VIDEO_PREFS_KEY = "dont_show_video"; // until this server time
    static constexpr int32_t SecondsAfterNo = 604800;

    VideoAdsTool(MapView* view, StatSender& statSender, RewardedVideoManager& rewardedVideoManager, LibModel& libModel,
                 PlayerPrefsManager& playerPrefsManager, SyncQueue& syncQueue);
    ~VideoAdsTool() override;

protected:
    void AddAllForms() override;
    void Initialize() override;
    void UnsubscribeToEvents() override;

private:
    void InitForm(UIFormShowVideo& form);
    std::string BottomText() const;
    void YesHandler();
    void NoHandler();
    void CloseHandler() { Destroy(false); }
    void OnFinishedEvent(int32_t);
    void OnNotWatchedEvent(int32_t);

    StatSender& _statSender;
    RewardedVideoManager& _rewardedVideoManager;
    LibModel& _libModel;
    PlayerPrefsManager& _playerPrefsManager;
    SyncQueue& _syncQueue;
    int32_t _adStep = 0; // videos that he has watched today
};

} // namespace orvanta
