/*
 * Checks how an application starts, runs and ends by letting sample services and components append
 * words to one shared string, whose order is then compared as a whole. The fixture clears that
 * string and sets up a headless run with its own content and data folders. The sample installer
 * provides the services, one component asks for the quit, and another arrives in the middle of the
 * teardown. Further tests cover extra scenes, focus, device facts and the names of languages.
 */
#include "engine/scene/Application.h"
#include "engine/base/tasks/Frame.h"

#include "engine/scene/ContentTest.h"
#include "engine/scene/EnginePrefs.h"
#include "engine/scene/Languages.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneInstaller.h"
#include "engine/scene/SystemInfo.h"

namespace orvanta {

namespace {

std::string told;

struct AppSampleService {
    void Initialize() { told += "initialize "; }
    // Waits a frame between its two words, so "disposed" appears only if frames go on while
    // services end.
    Task<> Dispose() {
        told += "dispose ";
        co_await Frame::Next();
        told += "disposed ";
    }
    int32_t Number = 42;
};

class AppSampleManager : public Component { // a service that is a component
public:
    void Construct(AppSampleService& service) { _service = &service; }
    void OnCreate() override { told += "manager:" + std::to_string(_service->Number) + " "; }
    // Reading Number here shows that the service can still be used when the object is removed.
    void OnRemoved() override { told += "manager-removed:" + std::to_string(_service->Number) + " "; }
    void Dispose() { told += "manager-disposed "; }

private:
    AppSampleService* _service = nullptr;
};
const Registered<AppSampleManager> registeredManager;

class AppSampleInstaller : public SceneInstaller {
public:
    // Described below, so the text of a scene can set it by name, as the failing start does.
    bool Fails = false;

protected:
    void InstallBindings(Container& container) override {
        if (Fails) throw InvalidOperationError("no services today");
        container.Bind<AppSampleService>().WithLifecycle();
        container.Bind<AppSampleManager>().FromScene(OnNewObject<AppSampleManager>()).WithLifecycle();
    }
    BOOST_DESCRIBE_CLASS(AppSampleInstaller, (), (Fails), (), ())
};
const Registered<AppSampleInstaller> registeredInstaller;

class AppSampleLatecomer : public Component { // of a load that arrives while the services say farewell
public:
    // The quit handler starts this, but its next frame comes only in the teardown, after the first
    // sweep over the objects. So the new object meets services that are already ending.
    static Task<> Arrive() {
        co_await Frame::Next();
        SceneObject::Create("Latecomer").AddComponent<AppSampleLatecomer>();
    }
    void Construct(AppSampleService& service) { _service = &service; }
    // A 0 in place of 42 would show that no service was handed over.
    void OnEnable() override { told += "latecomer:" + std::to_string(_service ? _service->Number : 0) + " "; }
    void OnRemoved() override { told += "latecomer-removed:" + std::to_string(_service ? _service->Number : 0) + " "; }

private:
    AppSampleService* _service = nullptr;
};
const Registered<AppSampleLatecomer> registeredLatecomer;

class AppSampleUser : public Component {
public:
    void Construct(AppSampleService& service) { _service = &service; }
    void OnCreate() override { told += "user:" + std::to_string(_service->Number) + " "; }
    void OnFrame() override {
        // The guard refuses once.
        if (++_frames == 2) Application::Quit(3);
        // The guard does this when its work is done, and the code stays.
        if (_frames == 4) Application::Quit();
        if (_frames == 4) Application::Quit(6);
    }
    void OnApplicationQuit() override {
        // "early" would appear if the handlers were told before the quitting flag was set.
        told += Application::IsQuitting() ? "quit " : "early ";
        AppSampleLatecomer::Arrive().Forget();
    }
    void OnRemoved() override { told += "user-removed:" + std::to_string(_service->Number) + " "; }

private:
    AppSampleService* _service = nullptr;
    int32_t _frames = 0;
    BOOST_DESCRIBE_CLASS(AppSampleUser, (), (), (), ())
};
const Registered<AppSampleUser> registeredUser;

class ApplicationTest : public ContentTest {
protected:
    ApplicationTest() {
        told.clear();
        // Neither a window nor a drawing device is needed, so these tests run on any machine.
        options.Headless = options.SkipDrawing = true;
        options.DataFolder = Folder() + "/data";
        options.ContentFolder = Folder();
    }
    ApplicationOptions options;
};

} // namespace

TEST_F(ApplicationTest, StartsAndEndsInOrder) {
    // The user stands before the installer on purpose: the expected text still has the services
    // first, so they don't depend on the order of the roots.
    Write("scenes/Start.json", R"({ "Roots": [
        { "Name": "User", "Components": [{ "Class": "AppSampleUser" }] },
        { "Name": "Installer", "Components": [{ "Class": "AppSampleInstaller" }] }]})");
    int32_t asked = 0;
    Application application(options);
    // False for the first request and true from the second on.
    Application::SetQuitGuard([&asked] { return ++asked > 1; });
    EXPECT_FALSE(Application::IsPlaying());
    EXPECT_EQ(application.Run("Start"), 3);
    EXPECT_FALSE(Application::IsPlaying());
    EXPECT_EQ(asked, 2);
    // The first sweep removes user and manager, then the services begin to end. A frame later the
    // latecomer arrives and the service finishes, and the second sweep removes the latecomer.
    EXPECT_EQ(told, "manager:42 initialize user:42 quit user-removed:42 manager-removed:42 manager-disposed dispose "
                    "latecomer:42 disposed latecomer-removed:42 ");
    // Failures inside a frame end up only in the log, so each logged line counts as a failure of
    // the test.
    for (const std::string& line : log.Lines) ADD_FAILURE() << line;
}

TEST_F(ApplicationTest, AFailingStartEndsAndTellsWhy) {
    Write("scenes/Start.json",
          R"({ "Roots": [{ "Name": "I", "Components": [{ "Class": "AppSampleInstaller", "Fails": true }] }]})");
    // One start fails while installing services, the other because there is no such file. The
    // second round also shows that a failed run doesn't block a new application.
    for (const std::string scene : {"Start", "Missing"}) {
        Application application(options);
        // Cleared after construction, so the single line expected below comes from the run: the
        // failure is logged once although it is also raised.
        log.Lines.clear();
        EXPECT_THROW(application.Run(scene), std::exception);
        EXPECT_FALSE(Application::IsPlaying());
        EXPECT_EQ(log.Lines.size(), 1u);
    }
}

TEST_F(ApplicationTest, ExtraScenesComeAndGoWithoutTakingOthersAlong) {
    Write("scenes/Start.json", R"({ "Roots": [{ "Name": "Base" }] })");
    Write("scenes/Zerg.json",
          R"({ "Roots": [{ "Name": "Nest", "Children": [{ "Name": "Egg" }] }, { "Name": "Sky" }] })");
    Open();
    SceneObject* pooled = nullptr;
    // The second round shows that a removed scene can be added again.
    for (int32_t round = 0; round < 2; ++round) {
        EXPECT_TRUE(Scenes::Exists("Zerg"));
        const Handle<Scene> scene = Await(Scenes::Add("Zerg"));
        ASSERT_TRUE(scene && scene->IsLoaded());
        EXPECT_EQ(scene->FindRoot("Nest"), SceneObject::Find("Nest"));
        // An added scene does not become the active one.
        EXPECT_NE(&Scenes::Active(), scene.Get());
        pooled = &SceneObject::Create("Pooled");
        SceneObject& guest = SceneObject::Create("Guest");
        // The guest moves into the added scene and must go with it, while the pooled object
        // outside stays.
        scene->Take(guest);
        const Handle<SceneObject> guestHandle = &guest;
        // Egg is a child of Nest, and only a root can change its scene.
        EXPECT_THROW(scene->Take(*SceneObject::Find("Egg")), InvalidOperationError);
        Await(Scenes::Remove(scene));
        EXPECT_TRUE(scene.IsLost());
        EXPECT_FALSE(guestHandle);
        EXPECT_EQ(SceneObject::Find("Nest"), nullptr);
        // In the second round two objects have this name, so it is left open which of them is
        // found.
        EXPECT_EQ(SceneObject::Find("Pooled"), round == 0 ? pooled : SceneObject::Find("Pooled"));
        // Removing a scene that is already gone must pass quietly.
        Await(Scenes::Remove(scene));
    }
    EXPECT_FALSE(Scenes::Exists("../Start"));
    EXPECT_THROW(Await(Scenes::Add("Nowhere")), InvalidOperationError);

    CancellationSource source = CancellationSource::Create();
    const Task<Handle<Scene>> cancelled = Scenes::Add("Zerg", source.Token());
    source.Cancel();
    EXPECT_THROW(Await(cancelled), CancelledError);
    // Cancelling ends the wait, but the load may still arrive. Up to 200 frames give it time to
    // appear and five more to be taken away again, after which it must not be found.
    for (int32_t i = 0; i < 200 && Scenes::Find("Zerg") == nullptr; ++i) Frame(0.01f), std::this_thread::yield();
    for (int32_t i = 0; i < 5; ++i) Frame();
    EXPECT_EQ(Scenes::Find("Zerg"), nullptr);

    // Just the object of the second round is kept. The one from the first goes with the replaced
    // scene, so the name is unique again below.
    pooled->KeepAcrossScenes();
    const Handle<Scene> start = Await(Scenes::Replace("Start"));
    EXPECT_EQ(&Scenes::Active(), start.Get());
    EXPECT_TRUE(SceneObject::Find("Base"));
    EXPECT_EQ(SceneObject::Find("Pooled"), pooled);
}

TEST_F(ApplicationTest, OnlyAWindowThatHadTheFocusLosesIt) {
    class FocusTeller : public Component {
    public:
        void OnApplicationFocus(bool hasFocus) override { told += hasFocus ? "+" : "-"; }
    };
    const Application application(options);
    SceneObject::Create("teller").AddComponent<FocusTeller>();
    // This window never had the focus, so the loss is not passed on; the same call after a gain
    // is.
    Application::Focus(false);
    EXPECT_EQ(told, "");
    Application::Focus(true);
    Application::Focus(false);
    EXPECT_EQ(told, "+-");
}

TEST_F(ApplicationTest, DeviceFactsAreUsable) {
    std::string identifier;
    // Two applications in turn share one data folder, and the identifier must be the same in both.
    for (int32_t start = 0; start < 2; ++start) {
        const Application application(options);
        if (start == 0) identifier = SystemInfo::DeviceUniqueIdentifier();
        EXPECT_EQ(SystemInfo::DeviceUniqueIdentifier(), identifier);
        EXPECT_EQ(identifier.size(), 32u);
    }
    EXPECT_GT(SystemInfo::Memory().TotalReserved, 0);
    EXPECT_GT(SystemInfo::SystemMemorySize(), 0);
    // Overrides go before what the device reports. They outlive an application, so they are
    // cleared again for later checks.
    SystemInfo::Overrides().Set("SystemMemorySize", 4096);
    SystemInfo::Overrides().Set("IsReachable", false);
    EXPECT_EQ(SystemInfo::SystemMemorySize(), 4096);
    EXPECT_FALSE(Application::IsReachable());
    SystemInfo::Overrides().Clear();
    for (const char* address : {"file:///etc/passwd", "--help", "javascript:alert(1)", "", "httpx://a"})
        EXPECT_FALSE(Application::OpenAddress(address)) << address;
}

TEST(LanguagesTest, LocalesHaveEnglishNames) {
    // Covers underscore and hyphen forms, an encoding suffix and a script such as Hant. A name
    // that is already English comes back unchanged, and "C" and "" give "Unknown".
    const std::pair<const char*, const char*> cases[] = {{"en_US.UTF-8", "English"},
                                                         {"zh_CN", "ChineseSimplified"},
                                                         {"zh-Hant-HK", "ChineseTraditional"},
                                                         {"zh", "Chinese"},
                                                         {"de", "German"},
                                                         {"Russian", "Russian"},
                                                         {"C", "Unknown"},
                                                         {"", "Unknown"},
                                                         {"ChineseTraditional", "ChineseTraditional"}};
    for (const auto& [locale, name] : cases) EXPECT_EQ(LanguageNamed(locale), name) << locale;
}

} // namespace orvanta
