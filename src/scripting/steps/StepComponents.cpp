/*
 * Builds the parts of a tutorial step from the records that scripts fill in, and the conditions
 * and arrow labels that parts wait with. A factory wraps its record in a component that keeps its
 * own copy; Run then does the work as a coroutine or at once, and its bool says whether the part
 * succeeded. Since views, tools and nodes can go away during a wait, they are held by handles or
 * fetched again afterwards. Touch locks, allowed forms and the arrow's text are state shared by
 * the whole program, so what one part sets stays until something resets it.
 */
#include "scripting/steps/StepComponents.h"

#include "app/managers/BlurScreenManager.h"
#include "app/root/App.h"
#include "app/root/AppViews.h"
#include "battle/objects/MapObject.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "model/world/ChangeValue.h"
#include "model/world/LibModel.h"
#include "scripting/lua/LuaHelper.h"
#include "scripting/tutorial/LuaTutorials.h"
#include "sync/commands/QuestActions.h"
#include "tools/boxes/UniversalBoxTool.h"
#include "tools/chain/Tools.h"
#include "tools/story/DialogsTool.h"
#include "tools/story/SkipTutorialTool.h"
#include "ui/forms/UIFormManager.h"
#include "ui/story/UIFormCursorMarker.h"
#include "views/battle/BattleMapView.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

// Groups the units by their code and keeps their order within each code. Units A at 0, B at 5 and
// A at 9 give two keys: A with a list of two entries, at 0 and at 9, and B with a list of one.
Ref<Dictionary> DemoReplayData::ToReplayData() const {
    auto log = New<Dictionary>();
    for (const Unit& unit : Units) {
        // The list is made only for the first unit of a code; setting it again would drop the
        // entries gathered so far.
        if (!log->Contains(unit.Code)) log->Set(unit.Code, New<List>());
        (*log)[unit.Code].AsList()->Add(New<Dictionary>(
            std::initializer_list<std::pair<std::string_view, Value>>{{"at", unit.At}, {"x", unit.X}, {"y", unit.Y}}));
    }
    return log;
}

// ---- Lines of advisers

Ref<IDialogAvatar> LuaMessage::GetAvatar() const {
    // The most specific avatar wins: a custom one hides a sprite, and a sprite hides the plain
    // type.
    if (CustomAvatar) return CustomAvatar;
    if (SpriteAvatar)
        return New<SpriteDialogAvatar>(SpriteAvatar->Title ? SpriteAvatar->Title->Text() : "", SpriteAvatar->Code);
    return New<DefaultDialogAvatar>(Avatar);
}

Ref<DialogData> LuaMessage::Convert() const {
    auto line = New<DialogData>();
    std::string name;
    line->SetMessage(DialogData::RemoveAvatarNameFromMessage(Message ? Message->Text() : "", name));
    // Speech is looked up by the label's key, so it does not depend on what was cut from the text
    // above.
    line->TTSMessageCode = Message ? Message->Key : "";
    line->Avatar = GetAvatar();
    line->Alignment = Alignment;
    line->SetTapToContinueText(BottomText ? BottomText->Text() : "");
    // TutorialDialog reads the same flag: a line that blocks touches must be able to close itself,
    // because Run then waits for its destruction.
    line->CloseTriggerIsOn = BlockTouch;
    line->ShowMaxDuration = ShowMaxDuration;
    return line;
}

namespace {

// Shows one line of an adviser on the current map view and lasts until the player has dismissed
// it. It fails without a map view or an active tool.
class TutorialDialog : public ITutorialStepComponent {
public:
    explicit TutorialDialog(LuaMessage data) : _data(std::move(data)) {}

    Task<bool> Run(CancellationToken token) override {
        const Handle<MapView> view = Holder::AppViews->GetCurrentMapView();
        if (!view) co_return Fail("Dialog task failed. No map view");
        // Taking away the root's child first lets the dialog hang directly on the root instead of
        // on that child. The removal gets a frame to take effect, and the view may be gone after
        // it, hence the second check.
        if (_data.AddAsFirst) {
            if (const Ref<ToolBase> root = view->ActiveTool()) root->RemoveChildTool(/*stopAllJobs=*/false);
            if (co_await Frame::Next(token).Quietly() || !view) co_return false;
        }
        // Fetched again rather than kept from above, since another tool may be active after the
        // frame.
        const Ref<ToolBase> root = view->ActiveTool();
        if (!root) co_return Fail("Dialog task failed. Tool is null");
        const Ref<DialogsTool> dialogs =
            DialogsTool::Create(view.Get(), {.Dialogs = std::vector<Ref<DialogData>>{_data.Convert()},
                                             .Modal = _data.Blur,
                                             .BlockRaycasts = _data.BlockTouch,
                                             .BacklayerAlpha = _data.BacklayerAlpha});
        co_await root->GetLatestChildOrOurself()->AttachDialog(dialogs);
        // An earlier part may have locked touches without a duration. The dialog can only be
        // dismissed by touch, so the lock has to go once the dialog is attached.
        TouchControl::UnlockTouchControlAndGUI();
        if (_data.BlockTouch) {
            co_await dialogs->WaitDestroy(token);
        } else {
            // The dialog lets touches through here, so it gets no tap of its own to close on; a
            // listener waits for any touch and the form is then hidden from here.
            co_await New<PlayerInputListener>()->WaitAnyTouch(token);
            co_await dialogs->HideForm(token);
        }
        // The wait above can also end through the token, with the dialog still standing, so it is
        // removed on either path.
        dialogs->Destroy(/*stopAllJobs=*/false);
        co_return true;
    }

private:
    static bool Fail(std::string_view why) {
        zoLog::Warn(LuaTutorials::Logger, why);
        return false;
    }
    const LuaMessage _data;
};

// ---- The camera

AsyncTargetWatcher::PositionSource Follow(const Transform* node) {
    // The position is read anew at each call, so a moving node is followed. The handle turns a
    // node that has died in the meantime into an empty answer instead of a dangling pointer.
    return [node = Handle<const Transform>(node)] { return node ? std::optional(node->Position()) : std::nullopt; };
}

// Moves the camera to a target in one of two ways. A persistent focus waits for arrival and never
// fails; an ordinary one succeeds as soon as the target is in sight and fails if the player drags
// the camera first.
class CameraFocus : public ITutorialStepComponent {
public:
    explicit CameraFocus(LuaCameraFocus data) : _data(std::move(data)) {}

    Task<bool> Run(CancellationToken token) override {
        AsyncTargetWatcher& watcher = *Holder::AsyncTargetWatcher;
        const auto position = co_await FindPosition(token);
        if (_data.Persistent) {
            // A persistent focus that finds nothing, or is cancelled, still counts as done, so it
            // can't fail its step.
            if (!position || token.IsCancelled()) co_return true;
            watcher.Move(position, _data.Speed, _data.Height, token).Forget();
            // Must be read right after Move, while the current move is still this one. Stop is
            // given this token later, so that it ends this move and not one that another step has
            // begun.
            const CancellationToken move = watcher.CurrentMove();
            co_await watcher.WaitTargetReached(position, token);
            watcher.Stop(move);
            co_return true;
        }
        // Unlike the persistent case, a missing target or a cancelled search fails the part here.
        if (token.IsCancelled() || !position) {
            zoLog::Warn(LuaTutorials::Logger,
                        token.IsCancelled() ? "CameraFocus cancelled" : "CameraFocus failed. Can't find position");
            co_return false;
        }
        watcher.Move(position, _data.Speed, _data.Height, token).Forget();
        const CancellationToken move = watcher.CurrentMove();
        // A source of its own lets the wait that lost be ended without cancelling the step, while
        // the step's token still ends both.
        const CancellationSource waits = CancellationSource::Create({token});
        const int32_t first = co_await WhenAny(
            {watcher.WaitPlayerDrag(waits.Token()), watcher.WaitTargetVisible(position, waits.Token())});
        waits.Cancel();
        // Index 0 is the player's drag and 1 the target in sight. With 1 the step may go on at
        // once, while the camera travels the rest of the way in the background.
        if (first == 1) {
            StopWhenReached(position, move, token).Forget();
            co_return true;
        }
        zoLog::Warn(LuaTutorials::Logger, "Player touched");
        watcher.Stop(move);
        co_return false;
    }

private:
    // The next step may have begun a move of its own by then, which goes on.
    static Task<> StopWhenReached(AsyncTargetWatcher::PositionSource position, CancellationToken move,
                                  CancellationToken token) {
        // This runs detached and may outlive the component, so it works on its own copies of the
        // position and tokens and touches no member.
        co_await Holder::AsyncTargetWatcher->WaitTargetReached(std::move(position), std::move(token));
        Holder::AsyncTargetWatcher->Stop(move);
    }

    // Turns the target's text into a source of positions. Objects and nodes are searched for up to
    // SearchTimeout; an empty source means that nothing was found, and Run tests for that.
    Task<AsyncTargetWatcher::PositionSource> FindPosition(CancellationToken token) {
        // Bubbles and elements of the interface have no branch below, so they end in the empty
        // source.
        const TargetSearch::Target target = TargetSearch::Parse(_data.Target, /*pathExact=*/false);
        if (const auto* place = std::get_if<PositionTarget>(&target))
            co_return [at = place->Position] { return std::optional(at); };
        if (const auto* search = std::get_if<Ref<MapObjectSearch>>(&target)) {
            const Handle<MapObject> object = co_await (*search)->FindTarget(_data.SearchTimeout, token);
            // An object can be found before it has a scene object; it then counts as not found.
            if (object && object->GameObject()) co_return Follow(&object->GameObject()->GetTransform());
        }
        if (const auto* search = std::get_if<Ref<TransformSearch>>(&target)) {
            const Handle<Transform> node = co_await (*search)->FindTarget(_data.SearchTimeout, token);
            if (node) co_return Follow(node.Get());
        }
        co_return AsyncTargetWatcher::PositionSource();
    }

    const LuaCameraFocus _data;
};

// ---- Small ones

class Immediate : public ITutorialStepComponent { // It does its work at once, and may have to undo it.
public:
    // The undo may be left out for work that leaves nothing behind.
    Immediate(std::function<void()> work, std::function<void()> undo = {})
        : _work(std::move(work))
        , _undo(std::move(undo)) {}
    // The work is finished before this returns, and the token is not looked at.
    Task<bool> Run(CancellationToken) override {
        _work();
        return Task<bool>::Done(true);
    }
    // Does not ask whether the work has run, so an undo must do no harm without it.
    void ClearOnCancel() override {
        if (_undo) _undo();
    }

private:
    const std::function<void()> _work, _undo;
};

// Locks or unlocks touches. Value true with a duration of 3 locks, waits 3 seconds and unlocks;
// true without one locks and ends at once, leaving the lock on; false unlocks at once and ignores
// the duration.
class TutorialLockTouches : public ITutorialStepComponent {
public:
    explicit TutorialLockTouches(LockTouches data) : _data(data) {}
    Task<bool> Run(CancellationToken token) override {
        if (_data.Value) TouchControl::LockTouchControlAndGUI(/*lockGui=*/true);
        const float seconds = _data.Duration.value_or(0);
        // A duration of zero or less is treated like a missing one: the lock stays.
        if (_data.Value && seconds <= 0) co_return true;
        // Unscaled time keeps the lock's length independent of the game's speed. A cancelled wait
        // leaves the lock on here, and ClearOnCancel takes it off.
        if (_data.Value && co_await Frame::Delay(seconds, TimeKind::Unscaled, token).Quietly()) co_return false;
        TouchControl::UnlockTouchControlAndGUI();
        co_return true;
    }
    void ClearOnCancel() override { TouchControl::UnlockTouchControlAndGUI(); }

private:
    const LockTouches _data;
};

// Opens a box without its preview and lasts until the box tool is destroyed.
class OpenBoxComponent : public ITutorialStepComponent {
public:
    explicit OpenBoxComponent(TutorialOpenBox data) : _data(std::move(data)) {}
    Task<bool> Run(CancellationToken token) override {
        const Handle<MapView> view = Holder::AppViews->GetCurrentMapView();
        const Ref<ToolBase> root = view ? view->ActiveTool() : nullptr;
        // A tool that is already being destroyed is passed over, so that the box does not hang on
        // one about to go.
        const Ref<ToolBase> parent = root ? root->GetLatestNotIsDestroyingChildOrOurself() : nullptr;
        if (!parent) co_return false;
        const auto box = UniversalBoxTool::Create(
            view.Get(), {.BoxId = _data.BoxId, .PreviewMode = UniversalBox::PreviewMode::OpenBoxWithoutPreview});
        co_await parent->AddChildTool(box);
        // AddChildTool takes no token, so a cancellation during it shows only here. If the token
        // ended either wait, the box may still be open and is destroyed below; otherwise it has
        // already gone by itself.
        if (!token.IsCancelled()) co_await box->WaitDestroy(token);
        if (!token.IsCancelled()) co_return true;
        box->Destroy(/*stopAllJobs=*/false);
        co_return false;
    }

private:
    const TutorialOpenBox _data;
};

// Offers to skip the tutorial. The result is turned round: true means that the player plays on,
// false that he skipped or that there was no tool to hang the offer on.
class TutorialSkipComponent : public ITutorialStepComponent {
public:
    Task<bool> Run(CancellationToken token) override {
        const Ref<ToolBase> top = Holder::ToolsRoot->TopTool();
        if (!top) co_return false;
        const Ref<SkipTutorialTool> skip = FactorySlot<SkipTutorialTool>().Create();
        co_await top->AddChildTool(skip);
        const bool skips = !token.IsCancelled() && co_await Ask(*skip, token);
        if (skips) SkipTutorial();
        skip->Destroy(/*stopAllJobs=*/false);
        co_return !skips;
    }

private:
    // The offer lasts until the player does anything else.
    static Task<bool> Ask(SkipTutorialTool& tool, CancellationToken token) {
        // Keeps the tool alive for as long as this coroutine runs, since the parameter is a mere
        // reference.
        const Ref skip(&tool);
        // Each round waits for the skip button or another touch. The touch ends the offer; the
        // button leads to the question, where "Yes" ends it with true and "No" starts a new round.
        while (!token.IsCancelled()) {
            const CancellationSource waits = CancellationSource::Create({token});
            const Task<> button = skip->WaitSkipButtonClick(waits.Token());
            const auto touch = New<AnyTouchCondition>();
            const int32_t first = co_await WhenAny({button, touch->WaitTargetAction(waits.Token())});
            // Ends the wait that lost; otherwise its listener would still be there during the
            // question and in the next round.
            waits.Cancel();
            if (first == 1 || token.IsCancelled()) co_return false;
            const CancellationSource answers = CancellationSource::Create({token});
            // Index 0 is "No" and 1 is "Yes"; swapping the two tasks would swap the answers.
            const int32_t answer =
                co_await WhenAny({skip->WaitClickNo(answers.Token()), skip->WaitClickYes(answers.Token())});
            answers.Cancel();
            if (answer == 1 && !token.IsCancelled()) co_return true;
            if (co_await Frame::Skip(2, token).Quietly()) co_return false; // His touch on "No" is over by then.
        }
        co_return false;
    }

    // The action runs first, then the views are disabled and the loading screen covers them.
    // Nothing here brings the views back or takes the screen down.
    static void SkipTutorial() {
        New<SkipTutorialAction>()->RealRun();
        MapView::CheckGPConnection = true;
        Holder::AppViews->DisableViews();
        Holder::BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, /*showButton=*/false,
                                                 /*isScan=*/false);
    }
};

class RunDemoReplay : public ITutorialStepComponent { // The battle goes on when the step has ended.
public:
    explicit RunDemoReplay(DemoReplayData data) : _data(std::move(data)) {}
    // Succeeds at once, whatever becomes of the battle, because the start is left to a detached
    // task.
    Task<bool> Run(CancellationToken) override {
        Start(_data).Forget();
        return Task<bool>::Done(true);
    }

private:
    // Static and with its own copy of the data, as the component may be gone when the frames are
    // over.
    static Task<> Start(DemoReplayData data) {
        // No token is passed, so cancelling the step after Run no longer holds the battle back.
        co_await Frame::Skip(2);
        Holder::App->RunDemoReplay(data);
    }
    const DemoReplayData _data;
};

} // namespace

using namespace StepComponents;

Part StepComponents::ShowMessage(LuaMessage message) {
    return New<TutorialDialog>(std::move(message));
}

Part StepComponents::FocusCamera(LuaCameraFocus focus) {
    return New<CameraFocus>(std::move(focus));
}

// The second name picks the form and the third the item; the first is not read. "ui.Shop.Gold"
// asks for the scroll by "Shop" and "Gold" and moves it to "Gold". With fewer than three names, or
// no such scroll, it only logs, and the part still succeeds.
Part StepComponents::ScrollTo(LuaTutorialScrollTo scroll) {
    return New<Immediate>([scroll] {
        const std::vector<std::string> parts = Strings::Split(scroll.Target, '.');
        IControllableScroll* list =
            parts.size() > 2 ? Holder::UIFormManager->GetScrollInActiveCanvas(parts[1], parts[2]) : nullptr;
        if (list)
            list->ScrollTo(parts[2], scroll.Smooth);
        else
            zoLog::Warn(LuaTutorials::Logger, "Failed to find scroll for path " + scroll.Target);
    });
}

Part StepComponents::OpenBox(TutorialOpenBox box) {
    return New<OpenBoxComponent>(std::move(box));
}

// The function gets Params as its only argument and its answer is ignored, unlike in
// LuaTutorialExecute::Call, where the change comes first.
Part StepComponents::Execute(LuaTutorialExecute call) {
    return New<Immediate>([call] { Holder::LuaHelper->CallFunction(call.Function, {Value(call.Params)}); });
}

// The list belongs to ToolBase as a whole, so it stays after the part has run, until another call
// replaces it or a cancel empties it.
Part StepComponents::SetAllowedForms(std::vector<std::string> forms) {
    return New<Immediate>([forms] { ToolBase::SetAllowedForms(forms); }, [] { ToolBase::SetAllowedForms({}); });
}

Part StepComponents::ShowDemoReplay(DemoReplayData data) {
    return New<RunDemoReplay>(std::move(data));
}

Part StepComponents::OfferSkip() {
    return New<TutorialSkipComponent>();
}

Part StepComponents::SetTouches(LockTouches lock) {
    return New<TutorialLockTouches>(lock);
}

// ---- What steps wait for

Ref<Dictionary> LuaTutorials::Question(const ChangeValue& change) {
    // These keys are what a script's function finds in its first argument, so renaming one breaks
    // the scripts that read it.
    return New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{{"p0", change.Class},
                                                                                     {"p1", change.Object},
                                                                                     {"p2", change.Name},
                                                                                     {"value", change.Value},
                                                                                     {"oldValue", change.OldValue}});
}

// Asks the script about one change; the function gets the change first and Params second. No
// answer gives an empty optional, which callers can tell from an answer of false. The body stands
// here, so other files can only use types instantiated here, such as bool and Label.
template <class T> std::optional<T> LuaTutorialExecute::Call(const ChangeValue& change) const {
    const auto answer = Holder::LuaHelper->CallFunction<LuaValueWrapper<T>>(
        Function, {Value(LuaTutorials::Question(change)), Value(Params)});
    return answer ? std::optional(answer->Value) : std::nullopt;
}

namespace {

// Checks the battle every frame. Only a missing battle at the start gives false; a met condition,
// a battle view that goes away and a cancelled wait all give true.
class BattleCondition : public ICompleteCondition {
public:
    Task<bool> WaitTargetAction(CancellationToken token) override {
        // Asks for the view each time, since it can vanish between two frames.
        const auto battle = [] { return Holder::AppViews->BattleMapView(); };
        if (!battle()) co_return false;
        // The test for a missing view must come first, because IsMetBy is given the dereferenced
        // view.
        co_await Frame::Until([&] { return !battle() || IsMetBy(*battle()); }, token).Quietly();
        co_return true;
    }

private:
    virtual bool IsMetBy(const BattleMapView& battle) const = 0;
};

class BattleStartCondition : public BattleCondition {
    bool IsMetBy(const BattleMapView& battle) const override { return battle.BattleBegan(); }
};

class BattleFinishCondition : public BattleCondition {
    bool IsMetBy(const BattleMapView& battle) const override { return battle.BattleEnded(); }
};

// Waits for something that never comes true, so only the token ends it. That is its normal end and
// counts as success.
class EmptyCompletiotion : public ICompleteCondition {
public:
    Task<bool> WaitTargetAction(CancellationToken token) override {
        co_await Frame::Until([] { return false; }, token).Quietly();
        co_return true;
    }
};

// Waits until a script's function answers true for a change of the model. The flag is never reset,
// so one object serves one wait.
class WorldsChangeCompletition : public ICompleteCondition {
public:
    explicit WorldsChangeCompletition(LuaTutorialExecute asked) : _execute(std::move(asked)) {}
    Task<bool> WaitTargetAction(CancellationToken token) override {
        // Changes made before this line are not asked about.
        Holder::LibModel->ModelChangedCallback.Add(this, &WorldsChangeCompletition::LibModelOnModelChangedCallback);
        co_await Frame::Until([this] { return _completed; }, token).Quietly();
        // Quietly lets a cancelled wait come back here too. Without the removal the model would go
        // on calling an object that may be gone.
        Holder::LibModel->ModelChangedCallback.Remove(this, &WorldsChangeCompletition::LibModelOnModelChangedCallback);
        co_return _completed;
    }

private:
    void LibModelOnModelChangedCallback(const Changes& changes) {
        // No answer counts as false, and after the first true the script is not asked about the
        // remaining changes.
        for (const auto& change : changes)
            if (!_completed) _completed = _execute.Call<bool>(*change).value_or(false);
    }
    const LuaTutorialExecute _execute;
    bool _completed = false;
};

// Keeps the text beside the arrow up to date while its token lives. The text is one for the whole
// program, so two of these at a time would overwrite each other.
class UpdateLabelOnWorldChange : public IPointerLabel {
public:
    UpdateLabelOnWorldChange(LuaTutorialExecute asked, std::optional<Label> startValue)
        : _execute(std::move(asked))
        , _startValue(std::move(startValue)) {}
    Task<> UpdateLabel(CancellationToken token) override {
        UIFormCursorMarker::ArrowText = _startValue ? _startValue->Text() : "";
        Holder::LibModel->ModelChangedCallback.Add(this, &UpdateLabelOnWorldChange::LibModelOnModelChangedCallback);
        co_await Frame::Until([] { return false; }, token).Quietly();
        Holder::LibModel->ModelChangedCallback.Remove(this, &UpdateLabelOnWorldChange::LibModelOnModelChangedCallback);
        // Cleared so that the next arrow does not start with this one's words.
        UIFormCursorMarker::ArrowText.clear();
    }

private:
    void LibModelOnModelChangedCallback(const Changes& changes) {
        // A change without an answer leaves the text as it is; when several changes in one batch
        // are answered, the last one stays.
        for (const auto& change : changes)
            if (const auto label = _execute.Call<Label>(*change)) UIFormCursorMarker::ArrowText = label->Text();
    }
    const LuaTutorialExecute _execute;
    const std::optional<Label> _startValue;
};

} // namespace

Ref<ICompleteCondition> StepFinishCondition::GetConfitionByType(Type type) {
    switch (type) {
    case Type::BattleStarted:
        return New<BattleStartCondition>();
    case Type::BattleFinished:
        return New<BattleFinishCondition>();
    }
    // A number from a script may match no enumerator; Run then has no condition to wait for and
    // succeeds at once.
    return nullptr;
}

Task<bool> StepFinishCondition::Run(CancellationToken cancellationToken) {
    co_return !_condition || co_await _condition->WaitTargetAction(std::move(cancellationToken));
}

Ref<ICompleteCondition> StepConditions::Endless() {
    return New<EmptyCompletiotion>();
}

Ref<ICompleteCondition> StepConditions::WorldChange(LuaTutorialExecute asked) {
    return New<WorldsChangeCompletition>(std::move(asked));
}

Ref<IPointerLabel> StepConditions::Label(LuaTutorialExecute asked, std::optional<orvanta::Label> startValue) {
    return New<UpdateLabelOnWorldChange>(std::move(asked), std::move(startValue));
}

} // namespace orvanta
