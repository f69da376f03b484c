/*
 * Runs the form proxy against the real canvases, factory and statistics services, frame by frame.
 * Two kinds of form are used: one without a template, which is there at once, and a slow one
 * loaded from a file, which leaves time to close, cancel or hide the proxy on the way. Many tests
 * end by waiting until the test holds the last reference to the proxy, then count forms and
 * screenshots. The later tests compare whole counts of objects, memory and pictures over many
 * forms.
 */
#include "ui/forms/UIFormProxy.h"

#include "assets/resources/ResourceDownloadHandle.h"
#include "config/ConfigLoader.h"
#include "debug/console/UIFormMVVMTest.h"
#include "engine/base/TestHeap.h"
#include "engine/draw/DrawTest.h"
#include "engine/scene/Transform.h"
#include "engine/scene/assets/AssetStore.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "platform/links/LaunchOptions.h"
#include "platform/statistics/StatSender.h"
#include "platform/statistics/StatSenderTransport.h"
#include "ui/forms/UICanvas.h"
#include "ui/forms/UICanvases.h"
#include "ui/forms/UIFormsFactory.h"
#include "ui/forms/UIScreenshoter.h"
#include "ui/forms/UIShade.h"
#include "ui/forms/UiFormsTest.h"

namespace orvanta {

namespace {

class ProxyTestForm final : public UIForm {
public:
    UIAction<> Pressed;
    void Press() { InvokeUIAction(Pressed); }
    BOOST_DESCRIBE_CLASS(ProxyTestForm, (UIForm), (Press), (), ())
};
const Registered<ProxyTestForm> registered;

// Sets up static holders and download handles that outlive a single test, which is why the
// destructor clears them again. Proxies are made through MakeProxy or MakeSlowProxy, and Note
// records in notes the order in which callbacks ran.
class UIFormProxyTest : public UiFormsTest {
protected:
    UIFormProxyTest() { // the form has no template, so it is there at once
        // Tests that load every template leave the slow form at hand.
        if (AssetStore::IsLoaded("Forms/UIFormMVVMTest")) AssetStore::SetFolder(AssetStore::Folder());
        ResourceDownloadHandle::GetHandle("Forms/ProxyTestForm")->NotFoundInCatalog = true;
        StaticDependenciesHolder::ConfigLoader = Service<ConfigLoader>();
        launch.ForcedServerUrl = "https://players.example";
        StaticDependenciesHolder::LaunchOptions = launch;
    }
    ~UIFormProxyTest() override {
        StaticDependenciesHolder::ConfigLoader.Clear();
        StaticDependenciesHolder::LaunchOptions.Clear();
        ResourceDownloadHandle::Clear();
    }
    template <class T = ProxyTestForm> Ref<UIFormProxy> MakeProxy(const CancellationToken& token = {}) {
        return New<UIFormProxy>(ClassInfo::Of<T>(), token, Service<UICanvases>(), Service<StatSender>(),
                                Service<UIFormsFactory>());
    }
    Ref<UIFormProxy> MakeSlowProxy(const CancellationToken& token = {}) { // its template is loaded from a file
        // The handle is dropped so that the load starts anew; a template still at hand from an
        // earlier proxy would make the form appear too soon for these tests.
        ResourceDownloadHandle::RemoveHandle("Forms/UIFormMVVMTest");
        return MakeProxy<UIFormMVVMTest>(token);
    }
    UISetupEvent::SetupCallback Note(std::string what) {
        // The callback captures the fixture and ignores its arguments, so it must not run after
        // the test has ended.
        return [this, what](UIFormProxy&, const UIEventArgs*) { notes.push_back(what); };
    }
    void Tap(const RectTransform& element) {
        // Touches are fed in screen coordinates, so the element's world position is converted by
        // the interface camera first.
        const Vector3 place = Service<UICamera>().CameraComponent->WorldToScreen(element.Position());
        InputFeed::TouchDown(0, {place.x, place.y});
        // A frame passes between down and up so that the press is handled before the release.
        Frames(1);
        InputFeed::TouchUp(0, {place.x, place.y});
        Frames(1);
    }
    // Inactive forms count too, so zero means destroyed and not just hidden.
    static size_t Forms() { return SceneObject::FindComponents<UIForm>(Search::WithInactive).size(); }
    LaunchOptions launch;
    std::vector<std::string> notes;
};

} // namespace

TEST_F(UIFormProxyTest, AFormIsMadeAtTheFirstShowAndLivesUntilTheProxyCloses) {
    const Ref<UIFormProxy> proxy = MakeProxy();
    int32_t hidden = 0;
    proxy->HideFormCompleted.Add([&](UIFormProxy&) { ++hidden; });
    // Added first but expected second: events that skip a frame wait until the same-frame queue is
    // empty.
    proxy->AddCallback(Note("later"), {}, true);
    proxy->AddCallback(Note("at once"));
    EXPECT_EQ(proxy->FormInstance(), nullptr);

    proxy->Show("MainCanvas");
    // The form is on its way.
    proxy->Show("MainCanvas");
    ASSERT_TRUE(FramesUntil([&] { return proxy->GetFormInstance<ProxyTestForm>(); }))
        << testing::PrintToString(log.Lines);
    Frames(2);
    // The second Show came in waitingForForm and was refused, so there is one form and not two.
    EXPECT_EQ(Forms(), 1u);
    EXPECT_TRUE(proxy->FormInstance()->IsActiveAndEnabled());
    EXPECT_EQ(proxy->FormInstance()->GetTransform().Parent(),
              &Service<UICanvases>().GetCanvasByName("MainCanvas")->FormsHolder().GetTransform());
    EXPECT_EQ(notes, (std::vector<std::string>{"at once", "later"}));

    // The form exists by now, so the event runs before AddCallback returns and no frame is needed.
    proxy->AddCallback(Note("inside the call"));
    EXPECT_EQ(notes.back(), "inside the call");

    proxy->Hide();
    Frames(6);
    EXPECT_FALSE(proxy->FormInstance()->GetSceneObject().ActiveSelf());
    EXPECT_EQ(hidden, 1);
    proxy->Show("MainCanvas");
    Frames(3);
    EXPECT_TRUE(proxy->FormInstance()->IsActiveAndEnabled());
    // The second show took the form that had been hidden and made no new one.
    EXPECT_EQ(Forms(), 1u);

    proxy->Close().Forget();
    Frames(8);
    EXPECT_EQ(Forms(), 0u);
    // One event came from the hide and one from the destruction: 1 + 1 = 2.
    EXPECT_EQ(hidden, 2);
}

TEST_F(UIFormProxyTest, WhatCoversTheScreenIsCounted) {
    const Ref<UIFormProxy> proxy = MakeProxy();
    // The opening is counted in the modal path, so a plain Show would not give the first of the
    // two entries.
    proxy->ShowModal();
    // The form has to be active before it is closed, because the closing is reported for active
    // forms.
    ASSERT_TRUE(FramesUntil([&] { return proxy->FormInstance() && proxy->FormInstance()->IsActiveAndEnabled(); }));
    proxy->CloseImmediately();
    std::vector<std::string> counted;
    for (const Stat& stat : Service<StatSenderTransport>().GetAndClearCollectedStats().Stats) {
        counted.push_back(*stat.Subtype + " " + *stat.Name);
    }
    EXPECT_EQ(counted, (std::vector<std::string>{"ProxyTestForm open", "ProxyTestForm close"}));
}

TEST_F(UIFormProxyTest, NothingStaysWhenTheProxyClosesOrItsOwnerEndsWhileTheFormIsOnItsWay) {
    // Two ways to show and four waiting times give eight cases. In each, three proxies end
    // differently: closed at once, closed with a hide, and cancelled through the owner's token.
    for (const bool isModal : {false, true})
        for (const int32_t frames : {0, 1, 2, 3}) {
            const CancellationSource owner = CancellationSource::Create();
            const Ref<UIFormProxy> closed = MakeSlowProxy(), leaving = MakeSlowProxy(),
                                   orphan = MakeSlowProxy(owner.Token());
            for (const auto& proxy : {closed, leaving, orphan}) {
                if (isModal)
                    proxy->ShowModal();
                else
                    proxy->Show("MainCanvas");
                // The form must still be missing here, or the proxies would not be caught during
                // the load.
                EXPECT_FALSE(proxy->FormInstance());
            }
            Frames(frames);
            closed->CloseImmediately();
            leaving->Close().Forget();
            owner.Cancel();
            // One reference is the test's own, so at a count of one no task or job holds the proxy
            // any more.
            const auto isOver = [](const Ref<UIFormProxy>& proxy) { return proxy->References() == 1; };
            EXPECT_TRUE(FramesUntil([&] { return isOver(closed) && isOver(leaving) && isOver(orphan); }));
            // The owner of the form does the same.
            orphan->CloseImmediately();
            Frames(3);
            EXPECT_EQ(Forms(), 0u) << isModal << " after " << frames;
            // A canvas whose show was broken off must take its picture with it and leave the main
            // canvas switched on, for modal and plain shows alike.
            EXPECT_EQ(UIScreenshoter::ScreenshotCounter, 0);
            EXPECT_TRUE(Service<UICanvases>().GetCanvasByName("MainCanvas")->GetSceneObject().ActiveSelf());
        }
}

TEST_F(UIFormProxyTest, TheGateHoldsAFormBackAndShowsItLater) {
    const Ref<UIFormProxy> proxy = MakeProxy();
    proxy->SetVisibility(false);
    proxy->Show("MainCanvas");
    Frames(4);
    // With the gate closed ShowOn returns before CreateForm, so nothing has been made yet.
    EXPECT_EQ(Forms(), 0u);
    // The opening gate repeats the show with the canvas name that was remembered.
    proxy->SetVisibility(true);
    ASSERT_TRUE(FramesUntil([&] { return proxy->FormInstance(); }));
    EXPECT_TRUE(proxy->FormInstance()->IsActiveAndEnabled());
    proxy->SetVisibility(false);
    Frames(6);
    EXPECT_FALSE(proxy->FormInstance()->GetSceneObject().ActiveSelf());
    proxy->SetVisibility(true);
    Frames(4);
    EXPECT_TRUE(proxy->FormInstance()->IsActiveAndEnabled());
    // The hide begins here and is overtaken by the show in the same frame. When the hide comes
    // back from its wait, it finds the state formFilled and leaves the form on.
    proxy->SetVisibility(false);
    // The form is wanted again before it was gone.
    proxy->SetVisibility(true);
    Frames(6);
    EXPECT_TRUE(proxy->FormInstance()->IsActiveAndEnabled());

    const Ref<UIFormProxy> late = MakeSlowProxy();
    late->Show("MainCanvas");
    ASSERT_FALSE(late->FormInstance());
    // The form is hidden while it is on its way.
    late->SetVisibility(false);
    ASSERT_TRUE(FramesUntil([&] { return late->FormInstance(); })) << testing::PrintToString(log.Lines);
    // The form was made while the gate was closed, so it exists but was never activated.
    EXPECT_FALSE(late->FormInstance()->GetSceneObject().ActiveSelf());
    // The form is already there, so the whole show runs inside this call and the next check needs
    // no frame.
    late->SetVisibility(true);
    EXPECT_TRUE(late->FormInstance()->IsActiveAndEnabled());
    const CanvasGroup& look = *late->FormInstance()->GetComponent<CanvasGroup>();
    Frames(3);
    EXPECT_LT(look.Alpha(), 0.5f); // it fades in
    Frames(15);
    EXPECT_EQ(look.Alpha(), 1);
}

TEST_F(UIFormProxyTest, ACallbackMayCloseTheFormThatItSetsUp) {
    // Modal and plain shows are each tried with an immediate close and with one that hides first.
    // The modal path must notice the close between its setup and BeginShow.
    for (const auto& [isModal, isAtOnce] : {std::pair(false, false), {false, true}, {true, false}, {true, true}}) {
        const Ref<UIFormProxy> proxy = MakeProxy();
        proxy->AddCallback([isAtOnce](UIFormProxy& closed, const UIEventArgs*) {
            if (isAtOnce)
                closed.CloseImmediately();
            else
                closed.Close().Forget();
        });
        // Queued behind the closing callback. The run checks _closed before each event and so
        // never reaches it.
        proxy->AddCallback(Note("never"));
        if (isModal)
            proxy->ShowModal();
        else
            proxy->Show("MainCanvas");
        ASSERT_TRUE(FramesUntil([&] { return proxy->References() == 1; }));
        // The proxy is finished, so nothing shows.
        proxy->Show("MainCanvas");
        Frames(6);
        EXPECT_EQ(Forms(), 0u);
        EXPECT_EQ(UIScreenshoter::ScreenshotCounter, 0);
        EXPECT_TRUE(notes.empty());
    }
}

TEST_F(UIFormProxyTest, AWindowBlursWhatItsCanvasHasNotCovered) {
    // Puts an image behind a shade on the form and reports whether it has received a picture and
    // is still switched on after two frames.
    const auto isBlurred = [&](const Ref<UIFormProxy>& proxy) {
        EXPECT_TRUE(FramesUntil([&] { return proxy->FormInstance() && proxy->FormInstance()->IsActiveAndEnabled(); }));
        // Created below the form, so it is destroyed along with it.
        SceneObject& object = SceneObject::Create("Behind", &proxy->FormInstance()->GetTransform());
        RawImage& behind = object.AddComponent<RawImage>();
        proxy->FormInstance()->GetSceneObject().AddComponent<UIShade>().Behind = &behind;
        Frames(2);
        return behind.GetTexture() && object.ActiveSelf();
    };
    const Ref<UIFormProxy> plain = MakeProxy(), modal = MakeProxy(), second = MakeProxy();
    plain->Show("MainCanvas");
    EXPECT_TRUE(isBlurred(plain));
    modal->ShowModal();
    EXPECT_FALSE(isBlurred(modal)) << "its canvas shows a picture already";
    // The empty name picks the canvas that is active at this moment, not the main one. The modal
    // form already lies on the picture there, so this window needs a blur of its own.
    second->Show("");
    EXPECT_TRUE(isBlurred(second));
    for (const Ref<UIFormProxy>& proxy : {second, modal, plain}) proxy->CloseImmediately();
}

TEST_F(UIFormProxyTest, AModalFormCoversAPictureAndSwitchesOffWhatLiesBeneath) {
    UICanvases& canvases = Service<UICanvases>();
    UICanvas* main = canvases.GetCanvasByName("MainCanvas");
    const Ref<UIFormProxy> proxy = MakeProxy();
    proxy->ShowModal();
    // Waits for both the picture and the form, as the canvas with its screenshot is made before
    // the form.
    ASSERT_TRUE(FramesUntil([&] { return UIScreenshoter::ScreenshotCounter == 1 && proxy->FormInstance(); }));
    EXPECT_TRUE(proxy->FormInstance()->IsActiveAndEnabled());
    EXPECT_FALSE(main->GetSceneObject().ActiveSelf());
    EXPECT_TRUE(canvases.ModalFormIsOpened());
    EXPECT_EQ(UIScreenshoter::ScreenshotCounter, 1);

    proxy->Close().Forget();
    // Close first waits for the form to hide, so the cleanup takes some frames.
    Frames(10);
    EXPECT_EQ(Forms(), 0u);
    EXPECT_TRUE(main->GetSceneObject().ActiveSelf());
    EXPECT_EQ(canvases.ActiveCanvas(), main);
    EXPECT_EQ(UIScreenshoter::ScreenshotCounter, 0);
}

TEST_F(UIFormProxyTest, AWindowThatOpensWhileAFormLoadsDoesNotTakeItAlong) {
    const Ref<UIFormProxy> proxy = MakeSlowProxy(), window = MakeProxy();
    // The active canvas is remembered at this call. If it were looked up after the load, the form
    // would land on the window's canvas and vanish when the window closes below.
    proxy->Show("");
    window->ShowModal();
    ASSERT_TRUE(FramesUntil([&] { return proxy->FormInstance() && window->FormInstance(); }));
    // Makes sure that the window really has its own modal canvas; otherwise closing it would prove
    // nothing.
    ASSERT_TRUE(Service<UICanvases>().ModalFormIsOpened());
    window->CloseImmediately();
    Frames(3);
    ASSERT_TRUE(proxy->FormInstance());
    EXPECT_TRUE(proxy->FormInstance()->IsActiveAndEnabled());
}

TEST_F(UIFormProxyTest, OfTwoPicturesOfTheScreenThatAreTakenAtOnceNoneStays) {
    UICanvases& canvases = Service<UICanvases>();
    // The second request starts without waiting for the first, so both are under way together.
    for (int32_t i = 0; i < 2; ++i) canvases.MakeTopCanvasScreenshotAsync({}, /*blur=*/true).Forget();
    ASSERT_TRUE(FramesUntil([] { return UIScreenshoter::ScreenshotCounter > 0; }));
    Frames(4);
    // A single release has to bring the counter back to 0 although two pictures were asked for.
    canvases.ReleaseTopCanvasScreenshoter();
    Frames(2);
    EXPECT_EQ(UIScreenshoter::ScreenshotCounter, 0);
}

namespace {

struct Census { // of all that a form could leave behind
    size_t Objects = 0, Components = 0;
    int64_t DeviceMemory = 0;
    int32_t Pictures = 0;
    // Compares all four members, so one object, component, byte or picture too many makes two
    // counts differ.
    bool operator==(const Census&) const = default;

    static Census Now() {
        const auto components = SceneObject::FindComponents<Component>(Search::WithInactive);
        // Objects are counted by their transforms, inactive ones included.
        const auto objects = std::ranges::count_if(components, [](Component* one) { return As<Transform>(one); });
        return {size_t(objects), components.size(), DrawSystem::MemoryInUse(), UIScreenshoter::ScreenshotCounter};
    }
};

} // namespace

TEST_F(UIFormProxyTest, AModalFormIsBoundClickedHiddenShownAgainAndClosed) {
    const Ref<UIFormProxy> proxy = MakeSlowProxy();
    // The same form goes through both rounds. The first tap switches the picture off, and because
    // the form keeps its state while hidden, the second tap switches it on; hence the checks
    // against round == 2.
    for (int32_t round = 1; round <= 2; ++round) {
        proxy->ShowModal();
        ASSERT_TRUE(FramesUntil([&] { return proxy->FormInstance() && proxy->FormInstance()->IsActiveAndEnabled(); }));
        // Twenty frames outlast the fade of this form, which has reached full alpha after 18 in
        // the gate test.
        Frames(20);
        auto& form = *proxy->GetFormInstance<UIFormMVVMTest>();
        // The tap switches the picture off, and on again.
        Tap(*form.GetTransformByName("Switch"));
        EXPECT_EQ(form.ShowImage.Value(), round == 2);
        EXPECT_EQ(form.GetTransformByName("Picture")->GetSceneObject().ActiveSelf(), round == 2);
        // Still one in the second round: ShowModal removes the canvas of the earlier show before
        // it takes a new picture.
        EXPECT_EQ(UIScreenshoter::ScreenshotCounter, 1);
        proxy->Hide();
        ASSERT_TRUE(FramesUntil([&] { return !form.GetSceneObject().ActiveSelf(); }));
    }
    proxy->Close().Forget();
    ASSERT_TRUE(FramesUntil([&] { return proxy->References() == 1; }));
    Frames(2);
    EXPECT_EQ(Forms(), 0u);
    EXPECT_EQ(UIScreenshoter::ScreenshotCounter, 0);
    EXPECT_TRUE(Service<UICanvases>().GetCanvasByName("MainCanvas")->GetSceneObject().ActiveSelf());
}

TEST_F(UIFormProxyTest, AThousandFormsLeaveNothingBehind) {
    // Divisible by 7, 10 and 3, so every round has the same mix: 30 slow forms, 21 modal ones and
    // 70 that are waited for. Rounds can therefore be compared with each other.
    constexpr int32_t round = 210;
    Census before;
    int64_t heapBefore = 0;
    std::vector<int64_t> growth;
    for (int32_t i = 0; i < 5 * round; ++i) {
        const Ref<UIFormProxy> proxy = i % 7 == 0 ? MakeSlowProxy() : MakeProxy();
        if (i % 10 == 0)
            proxy->ShowModal();
        else
            proxy->Show("MainCanvas");
        // The other forms close on the way.
        if (i % 3 == 0) FramesUntil([&] { return proxy->FormInstance(); });
        // Zero to three frames pass, so the closing meets the forms at different stages.
        Frames(i % 4);
        proxy->Close().Forget();
        // No task or job holds the proxy.
        ASSERT_TRUE(FramesUntil([&] { return proxy->References() == 1; }));
        // Measured at the last form of a round, at i = 209, 419, 629, 839 and 1049.
        if (i % round != round - 1) continue;
        // Statistics wait for a connection, and lists of what is drawn close their gaps with a picture.
        Service<StatSenderTransport>().ClearCollectedStats();
        Frame(0.02f, /*isDrawing=*/true);
        // The first round just sets the baseline, since it also pays for what is made once. The
        // other four are compared with the round before, which gives four entries in growth.
        if (i > round) {
            EXPECT_EQ(Census::Now(), before);
            growth.push_back(TestHeap::Bytes - heapBefore);
        }
        before = Census::Now();
        heapBefore = TestHeap::Bytes;
    }
    // What leaks grows in every round. Tables that make room for more, and give it back, change one or two.
    std::ranges::sort(growth);
    // Each form leaves less behind than the smallest object would take.
    EXPECT_LT(growth[1], round * 16) << testing::PrintToString(growth);
    // Forms that are gone must not stay subscribed to this static event.
    EXPECT_FALSE(UIForm::OnShowHideByOutOffScreenEvent.HasHandlers());
}

class UIFormOnDeviceTest : public UIFormProxyTest { // where pictures cost memory
protected:
    void SetUp() override {
        if (!StartTestDevice()) GTEST_SKIP() << "no OpenGL ES 3 on this machine";
    }
    // The base cleans up while the device still runs, and the device stops after that. GoogleTest
    // calls TearDown after a skipped SetUp too, so the stop also happens when no device was
    // started.
    void TearDown() override {
        UIFormProxyTest::TearDown();
        DrawSystem::Stop();
    }
};

TEST_F(UIFormOnDeviceTest, ThePicturesBehindModalFormsGoWithThem) {
    Census before;
    for (int32_t i = 0; i < 20; ++i) {
        const Ref<UIFormProxy> proxy = MakeProxy();
        proxy->ShowModal();
        ASSERT_TRUE(FramesUntil([&] { return proxy->FormInstance(); }));
        // Shows that the picture takes device memory at all; without this the final comparison
        // could pass with nothing measured.
        EXPECT_GT(DrawSystem::MemoryInUse(), before.DeviceMemory);
        DrawSystem::RenderFrame();
        proxy->Close().Forget();
        ASSERT_TRUE(FramesUntil([&] { return proxy->References() == 1; }));
        Frames(2);
        // The baseline is taken after five forms, so what is made once and kept is already in it.
        // The 15 forms that follow must add nothing.
        if (i == 4) before = Census::Now();
    }
    EXPECT_EQ(Census::Now(), before);
}

} // namespace orvanta
