/*
 * Covers both halves of the browser manager. The first test resolves configured addresses for a
 * German player and compares the last address that left the game. The second runs a session
 * through its life with a real view built from scene objects: fetched, shown, closed by its
 * button, replaced and finally ended by that button.
 */
#include "app/managers/BrowserManager.h"

#include "app/managers/BrowserCanvas.h"
#include "app/managers/BrowserSession.h"
#include "app/signals/SyncSignals.h"
#include "engine/outside/LocalServices.h"
#include "engine/scene/Application.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "localisation/TestLocale.h"
#include "platform/device/WebViewHelper.h"
#include "ui/forms/UiFormsTest.h"
#include "ui/widgets/UISelectableItem.h"

namespace orvanta {
namespace {

TEST(BrowserManagerTest, OpensConfiguredAddressesInTheLanguageOfThePlayer) {
    ManualTime time;
    TestLocale locale(R"({"urls": {"settings": {"privacy": "https://game.example/{0}/privacy", "empty": "",
                                                "odd": "https://game.example/{page}",
                                                "local": "file:///etc/passwd"}}})");
    locale.manager.UpdateCurrentUserLocale("de");
    // The pages inside the game accept whatever they are given, so web views count as available
    // here and the manager goes through WebViewHelper, not straight to the system.
    LocalInAppWebViews pages([](std::string_view) { return true; });
    WebViewHelper webViews(locale.game.signals, pages);
    Container container;
    container.Bind<ConfigQueryHelpers>().Instance(locale.game.queries);
    container.Bind<LocaleManager>().Instance(locale.manager);
    container.Bind<WebViewHelper>().Instance(webViews);
    LoggerOf<BrowserManager> log{locale.game.loggers};
    BrowserManager manager(log, container.Get<Lazy<ConfigQueryHelpers>>(), container.Get<Lazy<LocaleManager>>(),
                           container.Get<Lazy<WebViewHelper>>(), container.Get<Lazy<ZoIdWebGLLib>>());
    const auto opened = [] { return Application::LastOpenedAddress(); };

    EXPECT_TRUE(manager.OpenUrlFromSettings("privacy", "https://default.example"));
    EXPECT_EQ(opened(), "https://game.example/de/privacy");
    // The name "tos" isn't configured, so the default is used, and its "{0}" is filled as well.
    EXPECT_TRUE(manager.OpenUrlFromSettings("tos", "https://default.example/{0}"));
    EXPECT_EQ(opened(), "https://default.example/de");
    // The current "de" isn't among the allowed languages, so the default "en" is put in.
    manager.OpenUrlFromSettings("privacy", {"en", "ru"}, "en");
    EXPECT_EQ(opened(), "https://game.example/en/privacy");
    manager.OpenUrlFromSettings("faq", {"en", "ru"}, "en", "https://default.example/{0}/faq");
    EXPECT_EQ(opened(), "https://default.example/en/faq");
    // "{page}" is no numbered placeholder, so formatting can't fill it and the address is opened
    // as it stands.
    EXPECT_TRUE(manager.OpenUrlFromSettings("odd", ""));
    EXPECT_EQ(opened(), "https://game.example/{page}");
    // This puts a known address in place. The next three calls must leave it there: the empty
    // entry, the local file and the store address that is meant for a page inside the game.
    manager.OpenUrlFromSettings("privacy", {"en", "ru"}, "en");
    EXPECT_FALSE(manager.OpenUrlFromSettings("empty", "https://default.example"));
    manager.OpenUrlFromSettings("local", "");
    manager.OpenURL("market://details?id=game", /*webView=*/true);
    EXPECT_EQ(opened(), "https://game.example/en/privacy");
    // The same store address is opened once it is meant for outside the game.
    manager.OpenURL("market://details?id=game", /*webView=*/false);
    EXPECT_EQ(opened(), "market://details?id=game");
}

class BrowserSessionTest : public UiFormsTest {
protected:
    // Builds by hand the three parts that BrowserCanvas reads without checking them, each on its
    // own child object. The button's height of 30 leads to the offset of 32 expected in the test.
    BrowserCanvas& MakeView() {
        auto& view = SceneObject::Create("BrowserCanvas").AddComponent<BrowserCanvas>();
        const auto part = [&view](const char* name) -> SceneObject& {
            SceneObject& object = SceneObject::Create(name);
            object.GetTransform().SetParent(&view.GetTransform(), false);
            return object;
        };
        view.BackCell = &part("BackCell").AddComponent<Image>();
        view.CloseButton = &part("CloseButton").AddComponent<UISelectableItem>();
        view.CloseButton->rectTransform().SetSizeDelta({40, 30});
        view.BrowserTexture = &part("BrowserTexture").AddComponent<RawImage>();
        return view;
    }
    BrowserManager& manager = Service<BrowserManager>();
};

TEST_F(BrowserSessionTest, ThereIsOneAndItsCloseButtonMayEndIt) {
    const Ref<BrowserSession> first = manager.FetchBrowserSession().Result();
    EXPECT_EQ(manager.FetchBrowserSession().Result(), first);
    EXPECT_FALSE(first->IsShown());

    BrowserCanvas& view = MakeView();
    first->SetController(view);
    first->ShowView(true);
    EXPECT_TRUE(first->IsShown() && view.BackCell->GetSceneObject().ActiveSelf());
    // The offset is negative because the upper edge moves down: 30 for the button and 2 for the
    // gap.
    EXPECT_FLOAT_EQ(view.BrowserTexture->Rectangle().OffsetMax().y, -32);
    // The click goes through the handler that SetController has added, so the view closes. The
    // session stays the current one, as FetchBrowserSession creates it without disposal on close.
    view.CloseButton->OnClickEvent(Ref(view.CloseButton.Get()));
    EXPECT_FALSE(first->IsShown() || view.BackCell->GetSceneObject().ActiveSelf());
    EXPECT_EQ(manager.CurrentBrowserSession(), first.get());

    const Ref<BrowserSession> second = manager.CreateBrowserSession(true).Result();
    EXPECT_NE(second, first);
    // The view's object is destroyed by way of the frames, after which the session's handle reads
    // as null.
    Frames();
    // The controller has gone with its session.
    EXPECT_EQ(first->Controller(), nullptr);
    // The handler makes no use of the button, so null will do. This session was created with true,
    // so the manager lets go of it.
    second->OnCloseClickedEventHandler(nullptr);
    EXPECT_EQ(manager.CurrentBrowserSession(), nullptr);
}

} // namespace
} // namespace orvanta
