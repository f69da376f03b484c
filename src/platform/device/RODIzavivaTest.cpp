/*
 * Tests the Android and web platforms against fakes of the bridge and the page. Phone records the
 * calls made to Java objects and plays back prepared answers. Portal keeps the callbacks it is
 * given, so the test decides when the page replies, and ManualTime moves the waiting coroutines on
 * frame by frame.
 */
#include "core/settings/StartSettings.h"
#include "engine/base/tasks/Time.h"
#include "engine/outside/HostPage.h"
#include "engine/outside/LocalServices.h"
#include "engine/outside/NativeBridge.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/device/RODIzavivaAndroid.h"
#include "platform/device/RODIzavivaWebGL.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class Phone : public NativeBridge { // notes each call, and answers with what is set, else with an object
public:
    std::vector<std::string> calls;
    // The transparent comparison lets find take a string_view without building a string.
    std::map<std::string, Value, std::less<>> answers;

    class Native : public NativeObject {
    public:
        explicit Native(Phone& phone) : _phone(phone) {}
        Value Call(std::string_view method, std::span<const Value> arguments) override {
            // Only the method and the number of arguments are noted, such as "init/1"; the values
            // themselves are not compared.
            _phone.calls.push_back(Format("{0}/{1}", method, arguments.size()));
            const auto answer = _phone.answers.find(method);
            // A method without a prepared answer returns another Native, so a chain such as
            // getDefault and then getLanguage works without setting up each link.
            return answer == _phone.answers.end() ? Value(Ref<NativeObject>(New<Native>(_phone))) : answer->second;
        }
        Value Field(std::string_view) override { return {}; }

    private:
        Phone& _phone;
    };
    // The class name is ignored, so these tests do not notice a wrong one.
    Ref<NativeObject> Class(std::string_view) override { return New<Native>(*this); }
    Ref<NativeObject> CurrentActivity() override { return New<Native>(*this); }
    void RunOnInterfaceThread(std::function<void()>) override {}
};

TEST(RODIzavivaTest, AnAndroidPhoneIsAskedThroughItsOwnClasses) {
    StartSettings::Set("platform_plugin_class", "maker.Plugin");
    Phone phone;
    LocalStoreServices store;
    RODIzavivaAndroid platform(phone, store);
    // Leaves no trace in the calls, because the plug-in's instance is still none.
    platform.DebugMode(true); // before the plug-in has started
    // The second Init must add nothing: the expected list below has "init/1" and "getInstance/0"
    // once.
    for (int32_t i = 0; i < 2; ++i) platform.Init();
    platform.DebugMode(true);
    platform.ComposeEmail("to", "subject", "body", "", "title");
    EXPECT_EQ(phone.calls, (std::vector<std::string>{"init/1", "getInstance/0", "setDebugMode/1", "composeEmail/5"}));
    // The settings are shared by the whole program, so the name is emptied again for the tests
    // that follow.
    StartSettings::Set("platform_plugin_class", "");

    phone.answers = {{"getId", "id"}, {"getLanguage", "pt"}, {"isLimitAdTrackingEnabled", false}};
    EXPECT_EQ(platform.AndroidAdvertisingId(), "id");
    EXPECT_EQ(platform.SystemLanguage(), "pt");
    // The prepared "getId" is still there, so the empty result comes from the limit and not from a
    // lack of an id.
    phone.answers["isLimitAdTrackingEnabled"] = true;
    EXPECT_EQ(platform.AndroidAdvertisingId(), "");
}

class Portal : public HostPage { // answers when it is told to
public:
    std::map<std::string, std::vector<Answer>, std::less<>> asked;
    void Call(std::string_view function, std::optional<std::string_view>, Answer resolve, Answer) override {
        // Only the resolving callback is kept, in order of arrival; the last argument of Call is
        // ignored, so this page never reports a failure.
        asked[std::string(function)].push_back(resolve);
    }
    void Tell(std::string_view, std::span<const Value>) override {}
    void Listen(std::string_view, Answer) override {}
};

TEST(RODIzavivaTest, ThePortalShowsOneReviewAtATimeWhereItMay) {
    ManualTime time;
    LoggerFactory loggers;
    LoggerOf<ZoIdWebGLLib> logger(loggers);
    Portal page;
    ZoIdWebGLLib library(page, logger);
    RODIzavivaWebGL platform(page, library);
    // Opens the review twice, answers the latest question, runs some frames and returns how many
    // reviews have been requested so far in the whole test.
    const auto shownAfter = [&](std::string_view answer) {
        for (int32_t i = 0; i < 2; ++i) platform.OpenReview();
        page.asked["CanReview"].back()(answer);
        // The coroutine needs frames to take the answer and go on to the request, or to end,
        // before the count is read.
        for (int32_t i = 0; i < 3; ++i) time.RunFrame(0.1f);
        return page.asked["RequestReview"].size();
    };
    // A refusal ends the task without a request, which leaves the platform free to ask again in
    // the next round.
    EXPECT_EQ(shownAfter(R"({"canReview": {"value": false}})"), 0u);
    EXPECT_EQ(shownAfter(R"({"canReview": {"value": true}})"), 1u);
    // Two rounds with two openings each make four calls but only two questions, because the second
    // opening of a round joins the pending task.
    EXPECT_EQ(page.asked["CanReview"].size(), 2u);
    // Answers the open request so that the last review can finish before the test ends.
    page.asked["RequestReview"].back()(R"({"shown": true})");
    time.RunFrame(0.1f);
}

} // namespace
} // namespace orvanta
