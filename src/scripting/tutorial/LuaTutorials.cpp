/*
 * Asks the scripts when a tutorial is due, queues what they answer and runs it step by step.
 * Questions come from three sides: changes of the model, a new top tool, and a timer that counts
 * while the base is on top. Each queued tutorial hangs a notification on a tool, and when that is
 * shown, Show takes the front of the queue and runs it with the tutorials that follow it. While a
 * tutorial that is not soft runs, _isTutorialRunning holds back the questions on changes and
 * tools.
 */
#include "scripting/tutorial/LuaTutorials.h"

#include "app/root/AppViews.h"
#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/Container.h"
#include "engine/base/Error.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "model/world/ChangeValue.h"
#include "model/world/LibModel.h"
#include "platform/AnalyticsEvents.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "scripting/lua/LuaHelper.h"
#include "scripting/tutorial/LuaTutorialData.h"
#include "scripting/tutorial/TutorialStatTracker.h"
#include "tools/chain/INotification.h"
#include "tools/chain/Tools.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/rewards/OpenObjectEffectTool.h"
#include "ui/rewards/GuiVfxEffectController.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

using Phase = AnalyticsEventTutorialProgressPhase;

namespace {

// It does not know which tutorial it was made for: Show takes whatever is first by then. After
// ClearQueue old notices may remain, and CanShow keeps them back.
class TutorialNotification : public INotification { // A tutorial begins when a notice could be shown.
public:
    explicit TutorialNotification(LuaTutorials& tutorials) : _tutorials(tutorials) {}
    bool CanShow() override { return _tutorials.CanShow(); }
    Task<> Show(Ref<ToolBase>, CancellationToken token) override { return _tutorials.Show(std::move(token)); }

private:
    LuaTutorials& _tutorials; // lives as long as the program
};

} // namespace

LuaTutorials::LuaTutorials(LuaHelper& luaHelper, AppViews& appViews, Tools& tools, LibModel& libModel,
                           TutorialStatTracker& analytics)
    : SecondsBeforeNextCheck(ConfigConstants::lua_tutorial_delay)
    , _luaHelper(luaHelper)
    , _appViews(appViews)
    , _tools(tools)
    , _libModel(libModel)
    , _analytics(analytics) {
    _tools.TopToolChanged.Add(this, &LuaTutorials::TopToolChanged);
    _libModel.ModelChangedCallback.Add(this, &LuaTutorials::OnModelChanged);
}

LuaTutorials::~LuaTutorials() {
    // Must undo the constructor's subscriptions pair by pair, or the tools and the model would
    // call a destroyed object.
    _tools.TopToolChanged.Remove(this, &LuaTutorials::TopToolChanged);
    _libModel.ModelChangedCallback.Remove(this, &LuaTutorials::OnModelChanged);
}

// Takes the class of the object itself, not of the pointer. Scripts see these names in "toolName"
// and list them in ToolFilter, so renaming a tool's class changes what they must write.
std::string LuaTutorials::NameOf(const ToolBase* tool) {
    return tool ? std::string(ClassInfo::Of(*tool).Name()) : "";
}

// ---- When a tutorial is due

Ref<LuaTutorialData> LuaTutorials::GetTutorFromLua(const std::string& functionName, std::vector<Value> parameters) {
    try {
        // A script that fails looks to callers like one that has no tutorial: both give null.
        return _luaHelper.CallFunction<LuaTutorialData>(functionName, parameters);
    } catch (const std::exception& error) {
        zoLog::Error(Logger, Format("Error in lua call {0}", error.what()));
        return nullptr;
    }
}

void LuaTutorials::OnModelChanged(const Changes& changes) {
    _changes.insert(_changes.end(), changes.begin(), changes.end());
    // The flag lets one loop run at a time; changes that come meanwhile are just appended, and
    // that loop takes them.
    if (!std::exchange(_checksChanges, true)) CheckChangesLoop().Forget();
}

Task<> LuaTutorials::CheckChangesLoop() { // one change a frame
    while (!_changes.empty()) {
        co_await Frame::Next();
        // Changes are kept, not dropped, while a tutorial blocks the screen. A soft one leaves the
        // flag false and does not hold them up.
        co_await Frame::Until([this] { return !_isTutorialRunning; });
        const Ref<ChangeValue> change = _changes.front();
        _changes.pop_front();
        if (const auto tutorial = GetTutorFromLua("getTutorialOnWorldChange", {Value(Question(*change))}))
            AddTutorialToQueue(tutorial);
    }
    // No await lies between the last look at the queue and this line, so no change can slip in and
    // be left without a loop.
    _checksChanges = false;
}

void LuaTutorials::TopToolChanged(ToolBase* topTool) {
    // What was to be said at home makes no sense in a battle, and the other way round.
    const std::string root = NameOf(_tools.RootTool.get());
    // Classes are compared, so a new root of the same class keeps the queue. An empty earlier name
    // means that there was no root, and nothing is cleared.
    if (const std::string before = std::exchange(_rootToolName, root); !before.empty() && before != root) ClearQueue();
    const std::string name = NameOf(topTool);
    // The stored name is an optional: at first even "" for no tool differs from it, and the
    // scripts are asked.
    if (_topToolName == name) return;
    _topToolName = name;
    // Stops before the check below, so that no countdown for the former tool goes on during a
    // tutorial. RunTutorial starts the timer again at its end.
    _timer.Cancel();
    if (_isTutorialRunning) return;
    const Dictionary question{{"toolName", name}};
    if (const auto tutorial = GetTutorFromLua("onToolChanged", {Value(question.Copy())}))
        AddTutorialToQueue(tutorial);
    else
        TryStartTimer().Forget();
}

Task<> LuaTutorials::TryStartTimer() {
    const auto isAtBase = [this] { return As<MainBuilderTool>(_tools.TopTool()) != nullptr; };
    if (!isAtBase()) co_return;
    const auto tutorial = co_await GetTutorialByTimer(_timer.Restart());
    // The wait may have been long, so the base must still be on top when the answer comes.
    if (tutorial && isAtBase()) AddTutorialToQueue(tutorial);
}

Task<Ref<LuaTutorialData>> LuaTutorials::GetTutorialByTimer(CancellationToken token) {
    while (!token.IsCancelled()) {
        // At least 1: with 0 the loop below would await nothing, and a script without an answer
        // would be asked endlessly within one frame.
        SecondsBeforeNextCheck = std::max(int32_t(ConfigConstants::lua_tutorial_delay), 1);
        // Waits second by second, so that the public counter shows the time left.
        for (; SecondsBeforeNextCheck > 0; --SecondsBeforeNextCheck)
            if (co_await Frame::Delay(1, TimeKind::Real, token).Quietly()) co_return nullptr;
        if (auto tutorial = GetTutorFromLua("getTutorialByTimer", {})) co_return tutorial;
    }
    co_return nullptr;
}

// ---- The queue

bool LuaTutorials::IsQueued(const LuaTutorialData& tutorialData) const {
    // Looks only at those that wait. A running tutorial has left the queue, so its Id can be
    // queued again.
    return std::ranges::any_of(_tutorials, [&](const auto& queued) { return queued->Id == tutorialData.Id; });
}

void LuaTutorials::AddTutorialToQueue(const Ref<LuaTutorialData>& tutorialData) {
    if (IsQueued(*tutorialData)) return;
    _tutorials.push_back(tutorialData);
    const auto notification = New<TutorialNotification>(*this);
    // Without a root tool there is nothing to hang the notice on, so it goes to the shared list of
    // MainBuilderTool.
    if (!_tools.RootTool) return MainBuilderTool::Notifications.push_back(notification);
    Ref<ToolBase> tool = _tools.RootTool->GetLatestNotIsDestroyingChildOrOurself();
    // A window that plays an opening effect does not get the notice; the root does, as when no
    // child or root qualifies.
    if (!tool || As<OpenObjectEffectTool>(tool)) tool = _tools.RootTool;
    tool->SetLastNotification(notification);
}

void LuaTutorials::AddTutorialToQueueStart(const Ref<LuaTutorialData>& tutorialData) {
    if (IsQueued(*tutorialData)) return;
    // Goes before the others, and its notice goes to the root itself rather than to the latest
    // child. An Id that already waits keeps its place.
    _tutorials.push_front(tutorialData);
    const auto notification = New<TutorialNotification>(*this);
    if (!_tools.RootTool) return MainBuilderTool::Notifications.push_back(notification);
    _tools.RootTool->SetLastNotification(notification);
}

bool LuaTutorials::CanShow() const {
    return !_tutorials.empty();
}

void LuaTutorials::ClearQueue() {
    _tutorials.clear();
}

Ref<LuaTutorialData> LuaTutorials::GetInboxTutorial() {
    return GetTutorFromLua("getInboxTutorial", {});
}

bool LuaTutorials::HasInboxTutorial() {
    // Calls the script each time and stores nothing, so StartInboxTutorial asks anew and must
    // itself expect null.
    return GetInboxTutorial() != nullptr;
}

void LuaTutorials::StartInboxTutorial() {
    const auto tutorial = GetInboxTutorial();
    // Returns before Cancel, so a running tutorial goes on when the inbox has none.
    if (!tutorial) return;
    Cancel(); // He has left a guided step, which would go on waiting for him.
    const BuilderMapView* home = _appViews.CityMapView();
    if (const Ref<ToolBase> root = home ? home->ActiveTool() : nullptr) root->RemoveChildTool(/*stopAllJobs=*/false);
    AddTutorialToQueueStart(tutorial);
}

// ---- Running

Task<> LuaTutorials::Show(CancellationToken token) {
    if (_tutorials.empty()) co_return;
    // An adviser would hide the button of a poster, which may come over any window.
    const auto isFree = [] { return !StaticDependenciesHolder::GUIVfxEffectController->IsPlaying(); };
    // Remembered so that, if the wait is cancelled, this very tutorial is dropped even when
    // another has been put before it.
    const Ref<LuaTutorialData> first = _tutorials.front();
    if (co_await Frame::Until(isFree, std::move(token)).Quietly()) { // The window that it is about was closed.
        std::erase(_tutorials, first);
        co_return;
    }
    if (_tutorials.empty()) co_return;
    // The front is read again, since the queue may have changed during the wait: if B was put
    // before A, B runs now and A stays.
    const Ref<LuaTutorialData> next = _tutorials.front();
    _tutorials.pop_front();
    // The notice's token is not passed on. From here the tutorial obeys the token of _running,
    // which Cancel or the end of the map view cancels.
    co_await RunTutorial(next);
}

Task<> LuaTutorials::RunTutorial(Ref<LuaTutorialData> tutorial) {
    _timer.Cancel();
    if (const Ref<ToolBase> top = tutorial->HideOtherTutorialsButtons ? _tools.TopTool() : nullptr)
        top->HideTutorialStartButtons();
    MapView* view = _appViews.GetCurrentMapView();
    if (view) view->ResetHighlightClassAndAction();
    // Set before the first await, so that changes and new tools find it at once.
    _isTutorialRunning = !tutorial->SoftTutorial;
    const CancellationToken token = _running.Restart({view ? view->DestroyToken() : CancellationToken()});
    bool isCompleted = false;
    try {
        isCompleted = co_await RunChain(tutorial, token);
    } catch (const std::exception& error) { // Later tutorials shall run all the same.
        zoLog::Error(Logger, Format("{0}: {1}", tutorial->Id, error.what()));
    }
    // After a failure or an exception the steps are still listed, and their components are cleared
    // here. After success the list is already empty.
    ClearPassedSteps();
    if (!isCompleted) {
        co_await Frame::Skip(2); // Its arrow goes in the next frame, and may lock touches as it does.
        TouchControl::UnlockTouchControlAndGUI();
    }
    // Reset only after the unlocking, so that no waiting change starts its question during those
    // two frames.
    _isTutorialRunning = false;
    // Asks for the top tool anew, as the one whose buttons were hidden may be gone.
    if (const Ref<ToolBase> top = _tools.TopTool()) top->ShowTutorialStartButtons();
    TryStartTimer().Forget();
}

Task<bool> LuaTutorials::RunChain(Ref<LuaTutorialData> tutorial, CancellationToken token) {
    while (tutorial) {
        Report(*tutorial, Phase::Start, 0);
        if (!co_await RunSteps(tutorial, token)) co_return false;
        Report(*tutorial, Phase::Finish, tutorial->Steps.size() - 1);
        // NextTutorial names a function, which is asked only now that this tutorial is finished.
        // If it gives null, or fails, the chain ends and counts as completed.
        tutorial = tutorial->NextTutorial.empty() ? nullptr : GetTutorFromLua(tutorial->NextTutorial, {});
    }
    co_return true;
}

void LuaTutorials::Report(const LuaTutorialData& tutorial, Phase phase, size_t step) {
    _analytics.SendEvent(tutorial.Id, phase, static_cast<AnalyticsEventTutorialProgressTutorialType>(tutorial.Type),
                         int32_t(step));
}

Task<bool> LuaTutorials::RunSteps(Ref<LuaTutorialData> tutorial, CancellationToken token) {
    _passedSteps.clear();
    for (size_t i = 0; i < tutorial->Steps.size(); ++i) {
        if (BuilderMapView* home = _appViews.CityMapView()) co_await home->WaitModeChangeComplete(token).Quietly();
        // Each step is built just before it runs. A cancellation during the wait above gives null,
        // and the branch below ends the tutorial.
        const Ref<Lua::TutorialStep> step = token.IsCancelled() ? nullptr : tutorial->Steps[i].CreateStepLogic();
        // Listed before it runs, so that a step which fails or throws is cleared too.
        if (step) _passedSteps.push_back(step);
        // The token is checked again after Run, because a step may report success although the
        // tutorial was cancelled meanwhile.
        if (!step || !co_await step->Run(token) || token.IsCancelled()) {
            zoLog::Warn(Logger, token.IsCancelled() ? "Tutor cancelled" : "Tutor failed");
            // A step that was never built has not begun, so no cancellation is reported for it.
            if (step) Report(*tutorial, Phase::Cancel, i);
            co_return false;
        }
        zoLog::Info(Logger, Format("Step {0} completed", int32_t(i)));
        Report(*tutorial, Phase::Step, i);
    }
    ClearPassedSteps();
    co_return true;
}

void LuaTutorials::ClearPassedSteps() {
    // The list is emptied before the calls, so each step is cleared once, however often this runs.
    for (const auto& step : std::exchange(_passedSteps, {})) step->ClearOnCancel();
}

// ---- Code of the developer's

static constexpr std::string_view FromResourcesPrefs = "LUA_TUTORS_FROM_RESOURCES";

bool LuaTutorials::LoadFromResources() {
    // Outside the editor the stored switch is not even read, so it has no effect there.
    return PlatformHelper::IsEditor() && StaticDependenciesHolder::StoredPrefsManager->GetInt(FromResourcesPrefs) > 0;
}

void LuaTutorials::SetLoadFromResources(bool isOn) {
    StaticDependenciesHolder::StoredPrefsManager->SetInt(FromResourcesPrefs, isOn ? 1 : 0);
}

std::string LuaTutorials::LoadLuaTutorFromResources() {
    const std::string path = Application::DataFolder() + "/Resources/Tutorials.lua";
    const std::optional<Bytes> text = Files::Read(path);
    // Throws instead of returning an empty text, which would look like a script without tutorials.
    if (!text) throw InvalidOperationError("There is no file " + path);
    return {text->begin(), text->end()};
}

static const RegisteredService<LuaTutorials> service;

} // namespace orvanta
