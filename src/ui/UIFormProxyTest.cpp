/*
 * Drives a form's proxy through its life frame by frame: showing, hiding, gating, modal display
 * and closing, also while the form is still loading. The fixture marks the test form as shipped
 * with the program, and each test makes its proxies from the shared services. Since loading and
 * closing take several frames, the tests step frames or wait for a condition before they look.
 * They judge by the number of living forms, the notes left by callbacks and the references left on
 * the proxy.
 */
#include "ui/UIFormProxy.h"

#include "assets/ResourceDownloadHandle.h"
#include "engine/draw/DrawSystem.h"
#include "engine/scene/Transform.h"
#include "engine/ui/RectTransform.h"
#include "platform/StatSender.h"
#include "ui/UICanvas.h"
#include "ui/UIScreenshoter.h"
#include "ui/UiFormsTest.h"
#include "ui/mvvm/UICanvases.h"
#include "ui/mvvm/UIFormsFactory.h"

namespace orvanta {

// These tests need no statistics: a program without them does.
__attribute__((weak)) void StatSender::SendFormOpened(const ClassInfo&) {}
// Weak, so that a full definition linked into the same program takes its place without a duplicate
// symbol.
__attribute__((weak)) void StatSender::SendFormClosed(const ClassInfo&) {}

namespace {

class ProxyTestForm final : public UIForm {
public:
    UIAction<> Pressed;
    void Press() { InvokeUIAction(Pressed); }
    BOOST_DESCRIBE_CLASS(ProxyTestForm, (UIForm), (Press), (), ())
};
const Registered<ProxyTestForm> registered;

class UIFormProxyTest : public UiFormsTest {
protected:
    UIFormProxyTest() { // there is no catalogue of downloads, only what the program brings along
        shipped = ResourceDownloadHandle::GetHandle("Forms/ProxyTestForm");
        shipped->NotFoundInCatalog = true;
    }
    // Handles are fetched by name from the class, so they are cleared here lest the mark set above
    // reach the next test.
    ~UIFormProxyTest() override { ResourceDownloadHandle::Clear(); }
    Ref<UIFormProxy> MakeProxy(const CancellationToken& token = {}) {
        return New<UIFormProxy>(ClassInfo::Of<ProxyTestForm>(), token, Service<UICanvases>(), Service<StatSender>(),
                                Service<UIFormsFactory>());
    }
    // The callback captures the fixture, so it must not run after the test has ended.
    UISetupEvent::SetupCallback Note(std::string what) {
        return [this, what](UIFormProxy&, const UIEventArgs*) { notes.push_back(what); };
    }
    // Counts inactive forms as well; a hidden form is still a living one, and only closing brings
    // this to zero.
    static size_t Forms() { return SceneObject::FindComponents<UIForm>(Search::WithInactive).size(); }
    std::vector<std::string> notes;
    Ref<ResourceDownloadHandle> shipped;
};

} // namespace

TEST_F(UIFormProxyTest, AFormIsMadeAtTheFirstShowAndLivesUntilTheProxyCloses) {
    const Ref<UIFormProxy> proxy = MakeProxy();
    int32_t hidden = 0;
    proxy->HideFormCompleted.Add([&](UIFormProxy&) { ++hidden; });
    // Added first but noted second: the third argument makes this callback wait until the others
    // have run, as the order of the notes shows below.
    proxy->AddCallback(Note("later"), {}, true);
    proxy->AddCallback(Note("at once"));
    EXPECT_EQ(proxy->FormInstance(), nullptr);

    proxy->Show("MainCanvas");
    proxy->Show("MainCanvas"); // it is on its way
    ASSERT_TRUE(FramesUntil([&] { return proxy->GetFormInstance<ProxyTestForm>(); }))
        << testing::PrintToString(log.Lines);
    Frames(2);
    // Two calls to Show before the form arrived still made just one form.
    EXPECT_EQ(Forms(), 1u);
    EXPECT_TRUE(proxy->FormInstance()->IsActiveAndEnabled());
    EXPECT_EQ(proxy->FormInstance()->GetTransform().Parent(),
              &Service<UICanvases>().GetCanvasByName("MainCanvas")->FormsHolder().GetTransform());
    EXPECT_EQ(notes, (std::vector<std::string>{"at once", "later"}));

    // The form already exists, so the callback runs before AddCallback returns; no frame passes
    // before the check.
    proxy->AddCallback(Note("inside the call"));
    EXPECT_EQ(notes.back(), "inside the call");

    proxy->Hide();
    Frames(6);
    EXPECT_FALSE(proxy->FormInstance()->GetSceneObject().ActiveSelf());
    EXPECT_EQ(hidden, 1);
    // Showing again wakes the hidden form; the count of one below proves that no second was made.
    proxy->Show("MainCanvas");
    Frames(3);
    EXPECT_TRUE(proxy->FormInstance()->IsActiveAndEnabled());
    EXPECT_EQ(Forms(), 1u);

    proxy->Close().Forget();
    Frames(8);
    EXPECT_EQ(Forms(), 0u);
    // Closing a form that is shown counts as a hide too: one from Hide, one from Close.
    EXPECT_EQ(hidden, 2);
}

TEST_F(UIFormProxyTest, NothingStaysWhenTheProxyClosesOrItsOwnerEndsWhileTheFormIsOnItsWay) {
    const Ref<UIFormProxy> closed = MakeProxy();
    // Two ways to end early are tried together: this proxy is closed by its own call, the next one
    // loses its owner's token.
    closed->ShowModal(); // once its picture is taken
    closed->CloseImmediately();
    const CancellationSource owner = CancellationSource::Create();
    const Ref<UIFormProxy> orphan = MakeProxy(owner.Token());
    orphan->ShowModal();
    orphan->AddCallback(Note("never"));
    owner.Cancel();
    // A count of one means that only the test's own reference is left, so no pending task holds
    // the proxy any more.
    EXPECT_TRUE(FramesUntil([&] { return closed->References() == 1 && orphan->References() == 1; }));
    EXPECT_EQ(Forms(), 0u);
    EXPECT_TRUE(notes.empty());
}

// SetVisibility is a gate separate from Show: while it is closed a Show is remembered but makes no
// form, and opening it carries the Show out. Once the form exists, the gate hides it and brings it
// back without another Show.
TEST_F(UIFormProxyTest, TheGateHoldsAFormBackAndShowsItLater) {
    const Ref<UIFormProxy> proxy = MakeProxy();
    proxy->SetVisibility(false);
    proxy->Show("MainCanvas");
    Frames(4);
    EXPECT_EQ(Forms(), 0u);
    proxy->SetVisibility(true);
    ASSERT_TRUE(FramesUntil([&] { return proxy->FormInstance(); }));
    EXPECT_TRUE(proxy->FormInstance()->IsActiveAndEnabled());
    proxy->SetVisibility(false);
    Frames(6);
    EXPECT_FALSE(proxy->FormInstance()->GetSceneObject().ActiveSelf());
    proxy->SetVisibility(true);
    Frames(4);
    EXPECT_TRUE(proxy->FormInstance()->IsActiveAndEnabled());
}

TEST_F(UIFormProxyTest, AModalFormCoversAPictureAndSwitchesOffWhatLiesBeneath) {
    UICanvases& canvases = Service<UICanvases>();
    UICanvas* main = canvases.GetCanvasByName("MainCanvas");
    const Ref<UIFormProxy> proxy = MakeProxy();
    proxy->ShowModal();
    // Waits for both the picture and the form, as either could be ready first.
    ASSERT_TRUE(FramesUntil([&] { return UIScreenshoter::ScreenshotCounter == 1 && proxy->FormInstance(); }));
    EXPECT_TRUE(proxy->FormInstance()->IsActiveAndEnabled());
    // The canvas beneath is switched off while the modal form covers it, and closing must switch
    // it on again and make it the active one.
    EXPECT_FALSE(main->GetSceneObject().ActiveSelf());
    EXPECT_TRUE(canvases.ModalFormIsOpened());
    EXPECT_EQ(UIScreenshoter::ScreenshotCounter, 1);

    proxy->Close().Forget();
    Frames(10);
    EXPECT_EQ(Forms(), 0u);
    EXPECT_TRUE(main->GetSceneObject().ActiveSelf());
    EXPECT_EQ(canvases.ActiveCanvas(), main);
    EXPECT_EQ(UIScreenshoter::ScreenshotCounter, 0);
}

// Opens and closes a thousand forms, every tenth modal, and compares what is alive at the end with
// an early count. The remainders mix the cases: round 30 is modal, waits for its form and runs two
// more frames, while round 20 is modal too but closes at once, with the form still on its way.
TEST_F(UIFormProxyTest, AThousandFormsLeaveNothingBehind) {
    struct Census {
        size_t Objects, Components;
        int64_t DeviceMemory;
        int32_t Pictures;
        bool operator==(const Census&) const = default;
    };
    const auto count = [] {
        const auto components = SceneObject::FindComponents<Component>(Search::WithInactive);
        // Objects are counted by their transforms, which the list of all components already
        // contains.
        const auto objects = std::ranges::count_if(components, [](Component* one) { return As<Transform>(one); });
        return Census{size_t(objects), components.size(), DrawSystem::MemoryInUse(), UIScreenshoter::ScreenshotCounter};
    };
    std::optional<Census> before;
    for (int32_t i = 0; i < 1000; ++i) {
        const Ref<UIFormProxy> proxy = MakeProxy();
        if (i % 10 == 0)
            proxy->ShowModal();
        else
            proxy->Show("MainCanvas");
        if (i % 3 == 0) FramesUntil([&] { return proxy->FormInstance(); }); // the others close on the way
        Frames(i % 4);
        proxy->Close().Forget();
        ASSERT_TRUE(FramesUntil([&] { return proxy->References() == 1; })); // no task or job holds it
        // The baseline is taken after 21 rounds, so that whatever is made once at first use is
        // already in it and does not pass for a leak.
        if (i == 20) before = count();
    }
    EXPECT_EQ(count(), *before);
    // The event is shared by all forms, so a handler left on it would outlive the form that added
    // it.
    EXPECT_FALSE(UIForm::OnShowHideByOutOffScreenEvent.HasHandlers());
}

} // namespace orvanta
