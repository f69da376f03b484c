/*
 * Declares the tool that offers a replay to the squad or to the outside. It lives as long as its
 * form is needed: a cancel, a pause event or a finished share ends it through Close.
 */
#pragma once

#include "app/managers/PauseManager.h"
#include "engine/base/Ref.h"
#include "platform/friends/ShareReplayParams.h"
#include "sync/records/Badge.h"
#include "sync/records/UserParams.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class MapView;
class UIEventArgs;

class ShareReplayTool : public ToolBase { // gives a replay to the squad's chat, or out of the game
public:
    // Counted from the last successful share to the squad; sharing outside neither checks nor
    // restarts it.
    static constexpr int32_t TimeToShareAgainInSeconds = 1800;

    ShareReplayTool(MapView* view, ShareReplayParams replayParams, Callback<void()> sharedCallback);
    static Ref<ShareReplayTool> Create(MapView* view, ShareReplayParams replay, Callback<void()> shared = {});
    static bool IsShareReplayEnabled();
    bool CanShareReplayToSquad() const;
    void Destroy(bool stopAllJobs) override;

private:
    void AddAllForms() override;
    // The handler is tied to this object, so UnsubscribeToEvents has to remove the same pair.
    void Initialize() override { PauseManager::Paused.Add(this, &ShareReplayTool::PausedHandler); }
    void UnsubscribeToEvents() override { PauseManager::Paused.Remove(this, &ShareReplayTool::PausedHandler); }
    // The flag is ignored: the event closes the tool whichever value it brings.
    void PausedHandler(bool) { Close(); }
    void Close() { Destroy(false); }
    bool IsOurReplay() const;
    static int32_t SecondsToWait();
    void Refuse(std::string title, std::string message);
    void ShareToSquadHandler();
    Task<> ShareToSquad();
    void NativeShareEventHandler(const UIEventArgs& args);
    Task<> ShareOutside(std::string message);
    void Shared();

    ShareReplayParams _replayParams;
    Callback<void()> _sharedCallback;
    // True while either way of sharing runs, so the two cannot overlap.
    bool _isSharing = false;
};

} // namespace orvanta
