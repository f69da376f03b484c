#pragma once

#include "engine/base/tasks/Task.h"
#include "platform/links/DeepLinkData.h"

namespace orvanta {

// Carries out what links ask for. At the start only what the first connection depends on; all else as soon as the game
// is idle in the home base.
class GameDeepLinkPoller : public RefCounted {
public:
    struct ProcessDeepLinkResult { // what has been waiting, whether or not it changed anything
        bool Result = false, SetAdminUid = false, SetAdminServerUrl = false, SetAdminMoServerUrl = false;
        bool SetUid = false;
    };

    explicit GameDeepLinkPoller(Container& container);
    ~GameDeepLinkPoller() override;

    Task<> StartDeepLinkPoller(); // once; goes on until the program ends
    void ProcessDeepLinkFlags(const Ref<DeepLinkData>& deepLinkData);
    void ProcessFlags(const DataUrlParamsFlags& flags);
    Task<ProcessDeepLinkResult> ProcessDeepLinkAdminUidAndServer(Ref<DeepLinkData> deepLinkData);
    void ProcessDeepLinkOther(const Ref<DeepLinkData>& deepLinkData);

private:
    struct Services;

    bool IsIdleAtHome() const;
    Task<> Pass();
    Task<> StartBenchmark();
    void SetAdminValues(const DeepLinkData& deepLinkData, const ProcessDeepLinkResult& asked);
    Task<> SetPreferredId(std::string id);
    void Execute(const DeepLinkData& data, DeepLinkData::ActionType type);

    std::unique_ptr<Services> _s;
    float _deepLinkPollerInterval = 1; // seconds of the game
};

} // namespace orvanta
