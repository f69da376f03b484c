/*
 * Builds short chains of test tools, ends, replaces and feeds them, and checks what ToolBase does
 * meanwhile. The tools and notices append a line to the shared list "steps" when something happens
 * to them, so most expectations compare the order of those lines. The fixture empties the list
 * before each test and gives it three unlinked tools, and frames pass only when a test runs them
 * through ManualTime. Two tests also put a local object into a global holder for their own
 * duration.
 */
#include "tools/chain/ToolBase.h"

#include "app/root/AppGlobalState.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/ui/input/InputFeed.h"
#include "tools/chain/INotification.h"
#include "tools/chain/ToolForms.h"
#include "tools/notifications/FormNotifications.h"
#include "tools/pass/PassSeasonStartedTool.h"
#include "ui/forms/UIEventArgs.h"

namespace orvanta {
namespace {

std::vector<std::string> steps;

class StepTool : public ToolBase {
public:
    // Note hangs on the tool's own Destroyed event, while "lets go" comes from an override. The
    // two lines therefore mark different moments of the same ending.
    explicit StepTool(std::string name) : ToolBase(nullptr, false), _name(std::move(name)) {
        Destroyed.Add(this, &StepTool::Note);
    }
    // The cast is unchecked, so a StepTool may only get other StepTools as children.
    void OnBeforeChildRemoved(ToolBase& child) override { Say("loses " + static_cast<StepTool&>(child)._name); }
    void OnChildRemoved() override { Say("lost one"); }

    bool ClosesAtOnce = false; // as a form does that finds nothing to show

private:
    void AddAllForms() override {
        // Ends the tool in the middle of its own setup, before Initialize has had its turn.
        if (ClosesAtOnce) Destroy(false);
    }
    void Initialize() override { Say("starts"); }
    void UnsubscribeToEvents() override { Say("lets go"); }
    void RemoveAllForms() override {}
    void Note(ToolBase&) { Say("ended"); }
    void Say(std::string_view what) { steps.push_back(_name + " " + std::string(what)); }

    std::string _name;
};

class ToolBaseTest : public testing::Test {
protected:
    void SetUp() override { steps.clear(); }
    ManualTime time;
    // Declared after the time, so the tools are released before it when the fixture goes.
    Ref<StepTool> root = New<StepTool>("root"), a = New<StepTool>("A"), b = New<StepTool>("B");
};

TEST_F(ToolBaseTest, AChainEndsFromItsEnd) {
    root->AddChildTool(a).Forget();
    a->AddChildTool(b).Forget();
    EXPECT_EQ(root->GetLatestChildOrOurself(), b);
    // Drops what linking the tools has written, so that the list below holds only the ending.
    steps.clear();
    // Taken before the end, to show that a token handed out earlier is cancelled too.
    const CancellationToken token = b->ToolCancellationToken();
    a->Destroy(false);
    // A parent hears of the loss first, then the child ends its own child, and only then lets go
    // itself. So B is completely gone, "B ended" included, before "A lets go", and root hears
    // "lost one" just before "A ended".
    EXPECT_EQ(steps, (std::vector<std::string>{"root loses A", "A loses B", "B lets go", "A lost one", "B ended",
                                               "A lets go", "root lost one", "A ended"}));
    EXPECT_TRUE(token.IsCancelled());
    EXPECT_FALSE(root->ChildTool());
    // Once is enough.
    a->Destroy(false);
    // The second call adds nothing to the eight lines above.
    EXPECT_EQ(steps.size(), 8u);
}

TEST_F(ToolBaseTest, ANewChildReplacesTheLastButNeverADeadOne) {
    root->AddChildTool(a).Forget();
    b->Destroy(false);
    // B is already ended, so root refuses it and A keeps its place. The living C below does push A
    // out, and A is ended by that while root stays.
    root->AddChildTool(b).Forget();
    EXPECT_EQ(root->ChildTool(), a);
    root->AddChildTool(New<StepTool>("C")).Forget();
    EXPECT_TRUE(a->IsDestroying());
    EXPECT_FALSE(root->IsDestroying());
    root->Destroy(false);
    const auto late = New<StepTool>("D"); // Nobody would ever end it, nor answer its forms.
    root->AddChildTool(late).Forget();
    // A parent that has ended takes no child, and ends the newcomer instead of leaving it without
    // an owner.
    EXPECT_TRUE(late->IsDestroying());
    EXPECT_FALSE(root->ChildTool());
}

TEST_F(ToolBaseTest, WhatItsOwnFormHasClosedDoesNotBeginToListen) {
    a->ClosesAtOnce = true;
    root->AddChildTool(a).Forget();
    // Forms are added before Initialize runs. A tool that ends in between must skip Initialize, or
    // it would subscribe to events after it had already let go of them, and root must not keep it
    // as its child.
    EXPECT_FALSE(std::ranges::count(steps, "A starts"));
    EXPECT_FALSE(root->ChildTool());
}

TEST_F(ToolBaseTest, WhoEndsAToolMayGoOnInItUntilTheNextPhase) {
    AppGlobalState state;
    Holder::AppGlobalState = state;
    for (Ref<StepTool>* last : {&a, &b}) {
        const Handle<ToolBase> tool = *last;
        // The exchange empties the fixture's Ref, and the temporary one dies at the end of this
        // statement. The handle does not keep the tool alive, so if it is still set on the next
        // line, something else holds the tool until the coming frame. A goes through this normally
        // and B while quitting.
        std::exchange(*last, nullptr)->Destroy(false);
        EXPECT_TRUE(tool);
        time.RunFrame(0);
        EXPECT_FALSE(tool);
        state.Quitting = true; // Nothing ends a tool any more, but whoever has it still lets go.
    }
}

TEST_F(ToolBaseTest, AToolIsHeldWhileItsHandlerRuns) {
    const UIAction<> pressed;
    const Handle<ToolBase> tool = a;
    a->Subscribe(pressed, [&](const UIEventArgs&) {
        // Drops the last reference from inside the handler. The wrapper that Subscribe puts around
        // a plain lambda must hold the tool until the call returns, and after that the handle is
        // empty.
        a = nullptr;
        steps.push_back(tool ? "held" : "gone");
    });
    pressed.ActionReference()(UIEventArgs());
    EXPECT_EQ(steps.back(), "held");
    EXPECT_FALSE(tool);
}

TEST_F(ToolBaseTest, NoticesWaitForTheChildAndShowOneByOne) {
    struct Notice : INotification {
        explicit Notice(std::string name) : Name(std::move(name)) {}
        bool CanShow() override { return Name != "stale"; }
        Task<> Show(Ref<ToolBase>, CancellationToken token) override {
            steps.push_back(Name);
            // Stays up for one second of game time, which stands still while the scale is 0.
            co_await Frame::Delay(1, TimeKind::Game, token);
        }
        std::string Name;
    };
    // Ten tenths are one second, in frames of 0.1 s, so that waits counted over several frames
    // really run.
    const auto pass = [this](int32_t tenths) {
        while (tenths-- > 0) time.RunFrame(0.1f);
    };
    root->AddChildTool(a).Forget();
    root->SetLastNotification(New<Notice>("stale"));
    // Goes ahead of "stale", but neither shows yet because A is still open.
    root->SetNextNotification(New<Notice>("first"));
    pass(10);
    a->SetLastNotification(New<Notice>("second")); // Its tool closes too soon.
    a->Destroy(false);
    // A has ended by now and root has taken over "second", so this one queues behind it.
    root->SetLastNotification(New<Notice>("never"));
    steps.clear();
    root->TryShowNextNotification();
    InputFeed::TouchDown(1, {});
    Input::Step();
    pass(20);
    EXPECT_TRUE(steps.empty()); // He would tap what comes instead of what he sees.
    InputFeed::Clear();
    Time::SetScale(0); // So it is below a modal window.
    // The wait before a notice runs on although game time stands still, so "first" appears. Its
    // own second does not pass, which keeps "second" back until the scale is 1 again.
    pass(10);
    EXPECT_EQ(steps, (std::vector<std::string>{"first"}));
    Time::SetScale(1);
    pass(25);
    EXPECT_EQ(steps, (std::vector<std::string>{"first", "second"}));
    root->Destroy(false);
    pass(30);
    EXPECT_FALSE(std::ranges::count(steps, "never"));
}

TEST_F(ToolBaseTest, AnEffectShowsAtOnceAboveWhateverWaits) {
    struct Window : INotification {
        Task<> Show(Ref<ToolBase>, CancellationToken) override {
            steps.push_back("window");
            return {};
        }
        bool CanShow() override { return true; }
    };
    // The second base is what lets it pass an open child tool. A never closes here, so the window
    // stays queued for the whole six seconds, while both effects overtake it in the order they
    // were added.
    struct Effect : INotification, IIgnoreCheckChildTools {
        explicit Effect(std::string name) : Name(std::move(name)) {}
        Task<> Show(Ref<ToolBase>, CancellationToken) override {
            steps.push_back(Name);
            return {};
        }
        bool CanShow() override { return true; }
        std::string Name;
    };
    root->AddChildTool(a).Forget();
    steps.clear();
    root->SetLastNotification(New<Window>());
    root->SetLastNotification(New<Effect>("golden"));
    root->SetLastNotification(New<Effect>("diamond"));
    for (int32_t tenths = 0; tenths < 60; ++tenths) time.RunFrame(0.1f);
    EXPECT_EQ(steps, (std::vector<std::string>{"golden", "diamond"}));
}

TEST_F(ToolBaseTest, ANewSeasonClosesNoWindowThatHeHasJustOpened) {
    Container services;
    factorySlotContainer = &services;
    int32_t told = 0;
    // Counts the requests and hands back an empty Ref, so no real season tool is built.
    services.Get<Factory<PassSeasonStartedTool, MapView*, Callback<void(bool)>>>().SetMake(
        [&told](Container&, MapView*, Callback<void(bool)>) {
            ++told;
            return Ref<PassSeasonStartedTool>();
        });
    const auto pass = [this](int32_t tenths) {
        while (tenths-- > 0) time.RunFrame(0.1f);
    };
    root->SetLastNotification(New<PassSeasonStartedNotification>());
    pass(17);
    root->AddChildTool(a).Forget(); // in the second before it shows
    // Three seconds with A open must not use the notice up. It is still there to be shown once A
    // has ended.
    pass(30);
    EXPECT_EQ(told, 0);
    a->Destroy(false);
    root->TryShowNextNotification();
    pass(30);
    EXPECT_EQ(told, 1);
    // The container is local, so the global pointer must not outlive it. EXPECT goes on after a
    // failure, so this line is reached even then.
    factorySlotContainer = nullptr;
}

class CommandTool : public ToolBase {
public:
    CommandTool() : ToolBase(nullptr, false) {}
    void greet(const Dictionary* params) { steps.push_back(params ? (*params)["name"].ToText() : "nobody"); }
    std::string day() const { return "Monday"; }
    void Secret() { steps.push_back("secret"); }

private:
    // Only greet and day are listed. Secret is just as public in C++, but cannot be reached by its
    // name.
    BOOST_DESCRIBE_CLASS(CommandTool, (ToolBase), (greet, day), (), ())
};
const Registered<CommandTool> commandTool;

TEST_F(ToolBaseTest, DataReachesOnlyTheCommandsThatAToolLists) {
    const auto tool = New<CommandTool>();
    int32_t answers = 0;
    tool->OkClicked.Add([&](const UIEventArgs&) { ++answers; });
    const Ref<Dictionary> params = New<Dictionary>(Dictionary{{"name", "Ada"}});
    // This way raises OkClicked as well as calling greet. The calls by name below do not, so one
    // answer is counted.
    tool->OkFormWithParamsHandler(UIEventArgsWithTwoObj(nullptr, "greet", params));
    tool->InvokeMethodNullParams("greet", /*removeChildTool=*/false);
    // One is a method left off the list, one belongs to ToolBase and one exists nowhere. All three
    // are ignored without an error.
    for (const char* name : {"Secret", "Destroy", "unheard_of"}) tool->InvokeMethodNoParams(name, false);
    EXPECT_EQ(steps, (std::vector<std::string>{"Ada", "nobody"}));
    EXPECT_EQ(answers, 1);
    EXPECT_FALSE(tool->IsDestroying());
    EXPECT_EQ(tool->InvokeMethodNoParamsWithReturnValue("day").ToText(), "Monday");
    EXPECT_TRUE(tool->InvokeMethodNoParamsWithReturnValue("night").IsNone());
}

} // namespace
} // namespace orvanta
