#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AccountDeletedSignal;
class ExitTool;
class FocusChangedEventArgs;
enum class ButtonsSetup : int32_t;

// Where the application's life arrives: pause, focus, the back key, the wish to quit. On the way out the player's state
// is saved and the last commands leave; what does not leave in time stays in the queue's file for the next start.
class PauseManager : public Component {
public:
    static constexpr float ProcessTerminationGracePeriod = 10, MaxSendWaitingTime = 5; // seconds, real time

    PauseManager();
    ~PauseManager() override;
    void Construct(Container& container);

    inline static Event<bool> Paused; // after every pause change that was handled
    static void OnPaused(bool pause) { Paused(pause); }
    bool QuittingByExitDialog = false;

    void EscPressed(); // the back key
    void ShowExitWindow(ButtonsSetup buttonSetup, std::string_view title, std::string_view message);
    void HideExitWindow(bool quit);
    bool OnApplicationWantToQuit(); // whether the engine may quit now
    bool OnWindowClosing();         // the same when the player closes the window: he may have to be asked
    void PrepareForQuit();
    Task<> QuitApplication();
    Task<> WaitForActionsDone(float waitingTime); // until the queue has sent them, at most so many real seconds
    Task<> StopProcessIfStillRunning();

    void OnApplicationPause(bool paused) override;
    void OnApplicationFocus(bool hasFocus) override;
    void OnApplicationQuit() override;
    void OnFrame() override;
    void OnRemoved() override;

private:
    struct Services;
    Task<> OnApplicationPauseInternal(bool pause);
    bool IsRepeated(bool pause);
    void OnBackground();
    Task<> OnForeground();
    void SaveStatus();
    bool HasSomethingToLose() const;
    bool ArrangesBase() const; // with changes that are not saved
    void OnApplicationQuitInternal();
    void InvokeOnApplicationQuitSignal();
    Task<> SendLastCommands();
    void OnApplicationWebGLBeforeUnload();
    void OnZoIdWebFocusChanged(const FocusChangedEventArgs& args);
    void OnAccountDeletedSignalHandler();
    Task<> OnAccountDeletedSignalHandlerAsync();
    Task<> ForgetAccount();

    std::unique_ptr<Services> _s;
    Ref<ExitTool> _exitTool;
    float _timePaused = 0;
    double _closedAt = std::numeric_limits<double>::lowest(); // real time of the last wish to close the window
    bool _allQuitDone = false;
    std::optional<bool> _paused; // on web platforms, which tell it twice
    BOOST_DESCRIBE_CLASS(PauseManager, (), (), (), ())
};

} // namespace orvanta
