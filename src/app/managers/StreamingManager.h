#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class AppGlobalState;
class AppViews;
class BattleData;
class BlurScreenManager;
class LibModel;
class SignalBus;
class StreamingTool;
class SyncData;
class SyncQueue;
class SystemResponse;
struct Int2;

// A battle of somebody else, watched while it is fought. Its data become an answer like the server's, which the
// application plays like any replay.
class StreamingManager {
public:
    StreamingManager(Container& container, SignalBus& signalBus, Lazy<AppGlobalState>& appGlobalState,
                     Lazy<AppViews>& appViews, Lazy<BlurScreenManager>& blurScreenManager, Lazy<LibModel>& libModel,
                     Lazy<SyncQueue>& syncQueue);
    ~StreamingManager();

    Task<> CreateStreamingToolAndBlur(std::string uid, std::string ident, CancellationToken token);
    void DestroyStreamingTool();
    bool StartStreamingReplay(const BattleData& data); // false: the data make no battle

    bool IsToolActive() const;
    bool Campaign() const;                    // the battle belongs to a campaign
    std::optional<std::string> Ident() const; // of the battle; also while its tool is being destroyed
    void ProcessUpdateQueue();
    void SendInBattleMessage(int32_t emotions);
    void SendInBattleMessage(const Int2& hit, int32_t code);

private:
    Ref<SyncData> AnswerFrom(const BattleData& data) const;
    Ref<SystemResponse> SystemFrom(const BattleData& data) const;

    Container& _container;
    SignalBus& _signalBus;
    Lazy<AppGlobalState>& _appGlobalState;
    Lazy<AppViews>& _appViews;
    Lazy<BlurScreenManager>& _blurScreenManager;
    Lazy<LibModel>& _libModel;
    Lazy<SyncQueue>& _syncQueue;
    Ref<StreamingTool> _streamingTool;
};

} // namespace orvanta
