#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class HalvexForceDisconnectSignal;
class QueueFailedSignal;
class QueueResponseSignal;
class RestartAppSignal;
class ShowConnectionProblemFormSignal;
class ShowRestartAppFormSignal;
struct RestartServices;

// Restarts the player's session inside the running program, and shows the forms that lead there. One restart runs at a
// time: a request that comes meanwhile joins it.
class RestartAppManager {
public:
    static constexpr int32_t MaxAttemptsBeforePromptToRestart = 5;

    explicit RestartAppManager(Container& container);
    ~RestartAppManager();
    void Initialize();
    void Dispose();

    bool DoNotShowInfoForm = false; // when sending fails again and again

    Task<> RestartApp(bool dropSavedActions);
    Task<> ClearBeforeRestart();
    void StopAll(); // what runs for the current view
    void ShowRestartAppForm(const std::string& message, const std::string& title, const std::string& button,
                            bool noButton, bool lockConnection);
    void ShowConnectionProblemsForm(bool maintenance, bool noButtons);
    void ShowConnectionProblemsFormDetailed(const std::string& message, const std::string& title,
                                            const std::string& button, bool noButtons);
    Task<> TellOfSilence(); // when the server's world does not come within a minute
    void ResetRestartAppFormShown() { _restartAppShown = false; }

private:
    void OnRestartAppSignal(const RestartAppSignal& signal);
    void OnShowRestartAppFormSignal(const ShowRestartAppFormSignal& signal);
    void OnShowConnectionProblemFormSignal(const ShowConnectionProblemFormSignal& signal);
    void OnQueueFailedSignal(const QueueFailedSignal& signal);
    void OnResponseHandler(const QueueResponseSignal& signal);
    void OnHalvexForceDisconnectSignalHandler(const HalvexForceDisconnectSignal& signal);
    bool ShouldPrompt(const QueueFailedSignal& signal) const;
    Task<> OnQueueFailedSignalInternal(QueueFailedSignal signal);
    Task<> Restart();

    std::unique_ptr<RestartServices> _s;
    bool _restartAppShown = false;
    bool _dropSavedActions = false;
    Task<> _restart;
    RunSlot _silence;
    CancellationSource _life = CancellationSource::Create();
};

} // namespace orvanta
