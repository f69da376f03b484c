#pragma once

#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class AppViews;
class ChangeValue;
class Changes;
class LibModel;
class LuaHelper;
class LuaTutorialData;
class ToolBase;
class Tools;
class TutorialStatTracker;
enum class AnalyticsEventTutorialProgressPhase : int32_t;
namespace Lua {
class TutorialStep;
}

// Runs the tutorials that scripts describe. It asks them on each change of the world or of the top tool, and now and
// then at the base. What they answer waits in a queue until the player is free for it, as notifications do.
class LuaTutorials {
public:
    static constexpr std::string_view Logger = "LuaTutorials";

    LuaTutorials(LuaHelper& luaHelper, AppViews& appViews, Tools& tools, LibModel& libModel,
                 TutorialStatTracker& analytics);
    ~LuaTutorials();

    // In the editor: the tutorials' code comes from a file of the developer's.
    static bool LoadFromResources();
    static void SetLoadFromResources(bool isOn);
    static std::string LoadLuaTutorFromResources();

    static Ref<Dictionary> Question(const ChangeValue& change); // as scripts are asked about a change of the world
    static std::string NameOf(const ToolBase* tool);            // its class; "" for none

    bool IsTutorialRunning() const { return _isTutorialRunning; } // A tutorial that blocks the screen is running.
    void AddTutorialToQueue(const Ref<LuaTutorialData>& tutorialData);
    void AddTutorialToQueueStart(const Ref<LuaTutorialData>& tutorialData);
    Ref<LuaTutorialData> GetInboxTutorial();
    bool HasInboxTutorial();
    void StartInboxTutorial();
    bool CanShow() const;
    Task<> Show(CancellationToken token); // the next of the queue, to its end
    void Cancel() { _running.Cancel(); }
    void ClearQueue();

    int32_t SecondsBeforeNextCheck = 0; // The scripts are asked then, while the player looks at his base.

private:
    Ref<LuaTutorialData> GetTutorFromLua(const std::string& functionName, std::vector<Value> parameters);
    void OnModelChanged(const Changes& changes);
    Task<> CheckChangesLoop();
    void TopToolChanged(ToolBase* topTool);
    Task<> TryStartTimer();
    Task<Ref<LuaTutorialData>> GetTutorialByTimer(CancellationToken token);
    bool IsQueued(const LuaTutorialData& tutorialData) const;
    Task<> RunTutorial(Ref<LuaTutorialData> tutorial);
    Task<bool> RunChain(Ref<LuaTutorialData> tutorial, CancellationToken token);
    Task<bool> RunSteps(Ref<LuaTutorialData> tutorial, CancellationToken token);
    void ClearPassedSteps();
    void Report(const LuaTutorialData& tutorial, AnalyticsEventTutorialProgressPhase phase, size_t step);

    LuaHelper& _luaHelper;
    AppViews& _appViews;
    Tools& _tools;
    LibModel& _libModel;
    TutorialStatTracker& _analytics;
    RunSlot _running, _timer;
    std::deque<Ref<ChangeValue>> _changes; // not yet told to the scripts
    std::deque<Ref<LuaTutorialData>> _tutorials;
    std::vector<Ref<Lua::TutorialStep>> _passedSteps;
    std::optional<std::string> _topToolName;
    std::string _rootToolName;
    bool _isTutorialRunning = false, _checksChanges = false;
};

} // namespace orvanta
