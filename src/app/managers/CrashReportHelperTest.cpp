/*
 * Runs the crash report helper against a report service that only writes down what it is told.
 * Most tests write to the log, fire a signal or leave breadcrumbs, then read either the recorder's
 * text or its scope, where tags, contexts, breadcrumbs and attachments gather. The fixture sets up
 * the static state that the helper shares across the process and clears it again afterwards. The
 * Linux test goes without the recorder and the helper, and looks in the log instead.
 */
#include "app/managers/CrashReportHelper.h"

#include "app/signals/AppSignals.h"
#include "core/log/LogHolderProcessor.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/outside/CrashReports.h"
#include "engine/scene/Application.h"
#include "engine/scene/ContentTest.h"
#include "engine/scene/Files.h"
#include "platform/links/LaunchOptions.h"
#include "platform/support/SupportDataProvider.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class Recorder : public CrashReports {
public:
    // Ignores the options, because the tests look only at what is reported.
    void Start(CrashReportOptions options) override {}
    // Applies the change at once and on the calling thread, so a test can read Scope straight
    // after the call that led to it.
    void ConfigureScope(const std::function<void(CrashScope& scope)>& change) override { change(Scope); }
    void ReportException(std::exception_ptr error) override { Told += "exception " + ErrorMessage(error) + "; "; }
    void ReportMessage(std::string_view message, ReportLevel level) override {
        // The level is kept as its number, so an Error with the text "an error" becomes "3 an
        // error; ".
        Told += std::to_string(static_cast<int32_t>(level)) + " " + std::string(message) + "; ";
    }
    CrashScope Scope;
    std::string Told;
};

class CrashReportHelperTest : public ContentTest {
protected:
    CrashReportHelperTest() {
        ApplicationOptions options;
        options.Headless = options.SkipDrawing = true;
        options.DataFolder = Folder() + "/data";
        options.ContentFolder = Folder();
        // Reports are sent from this platform.
        options.Player = PlayerKind::WindowsPlayer;
        application.emplace(options);
        // Set before the initialisation and the helper, so that whatever either of them reports
        // lands in the recorder.
        CrashReportHelper::Reports = &reports;
        CrashReportHelper::InitializeCrashReport();
        signals.Declare<OnPauseChangedSignal>();
        container.Bind<SupportDataProvider>();
        // Filled in before the helper is made: TellsWhatWasGoingOn expects it in the build_version
        // tag without calling any setter.
        build.version = "1.2.3";
        launchOptions.ForcedServerUrl = "https://game.example";
        helper = std::make_unique<CrashReportHelper>(logger, build, launchOptions,
                                                     container.Get<Lazy<SupportDataProvider>>(), signals);
    }
    ~CrashReportHelperTest() override {
        // The helper goes first, while Reports still points to a living recorder. Both statics
        // outlive the test, so they are reset, or the next test would start with a pointer to a
        // destroyed object.
        helper.reset();
        CrashReportHelper::Reports = nullptr;
        CrashReportHelper::Initialized = false;
    }
    // Reading also empties the text, so each expectation covers only what was told since the one
    // before.
    std::string Told() { return std::exchange(reports.Told, {}); }

    // Members are destroyed in reverse order, so the application outlives everything the helper
    // refers to.
    std::optional<Application> application;
    Recorder reports;
    Container container;
    SignalBus signals;
    BuildSettingsAsset build;
    LaunchOptions launchOptions;
    LoggerOf<CrashReportHelper> logger{LogManager::GetLoggerFactory()};
    std::unique_ptr<CrashReportHelper> helper;
};

TEST_F(CrashReportHelperTest, ErrorsInTheLogBecomeReports) {
    Logger& log = LogManager::GetLogger("any");
    // The level decides, not the exception: a warning leaves no report even when it carries an
    // error.
    log.Write(LogLevel::Warning, "a warning", std::make_exception_ptr(Error("of no weight")));
    log.Write(LogLevel::Error, "an error");
    log.Write(LogLevel::Critical, "the end");
    EXPECT_EQ(Told(), "3 an error; 4 the end; ");
    // Something left in the scope from before, to show that the next report does not keep it.
    reports.Scope.AddAttachment({1}, "old");
    log.Write(LogLevel::Error, "with cause", std::make_exception_ptr(Error("the cause")));
    // An error with an exception goes out through a task that deals with the log first, so it is
    // given a frame to finish.
    Frame();
    // The report goes out also when the log can't be attached.
    EXPECT_EQ(Told(), "exception the cause; ");
    EXPECT_TRUE(reports.Scope.Attachments().empty());
}

TEST_F(CrashReportHelperTest, TheNextStartReportsACrashOnce) {
    constexpr std::string_view note = "it crashed\n";
    Files::Write(Application::DataFolder() + "/crash.txt", Bytes(note.begin(), note.end()));
    // The fixture has already initialised once, before the note was written, and the note must
    // still be found now. The first of these two calls uses it up and the second finds nothing,
    // hence a single report.
    CrashReportHelper::InitializeCrashReport();
    CrashReportHelper::InitializeCrashReport();
    EXPECT_EQ(Told(), "4 it crashed\n; ");
}

using CrashReportsOnLinux = ContentTest;

TEST_F(CrashReportsOnLinux, TheLogTellsOfACrashWhereNoReportsAreSent) {
    // Unlike in the fixture above, no player kind is chosen and no report service is set.
    ApplicationOptions options;
    options.Headless = options.SkipDrawing = true;
    options.DataFolder = Folder() + "/data";
    options.ContentFolder = Folder();
    const Application application(options);
    constexpr std::string_view note = "it crashed on Linux\n";
    Files::Write(Application::DataFolder() + "/crash.txt", Bytes(note.begin(), note.end()));
    CrashReportHelper::InitializeCrashReport();
    CrashReportHelper::InitializeCrashReport();
    // Two starts, but just one record may hold the note. Searching for it inside the message
    // leaves room for other words around it.
    EXPECT_EQ(std::ranges::count_if(LogManager::LogHolder().Records(),
                                    [&](const LogRec& line) { return line.Message.find(note) != std::string::npos; }),
              1);
}

TEST_F(CrashReportHelperTest, TellsWhatWasGoingOn) {
    EXPECT_EQ(reports.Scope.Tags().at("build_version"), "1.2.3");
    signals.Fire(OnPauseChangedSignal{true});
    // The signal says paused, the context says foreground, so true turns into false.
    EXPECT_EQ(reports.Scope.Contexts().at("appIsForeground"), R"({"is_foreground":false})");
    EXPECT_EQ(reports.Scope.Breadcrumbs().back().Message, "ApplicationPause - pause");
    EXPECT_EQ(reports.Scope.Breadcrumbs().back().Type, "Warning");

    // Begins a new frame, so that the breadcrumb of the pause does not count towards the limit
    // below.
    Frame();
    const size_t before = reports.Scope.Breadcrumbs().size();
    // Twenty calls in one frame against a limit of 10: the trail grows by 11, which is the limit
    // and one more entry.
    for (int32_t crumb = 0; crumb < 20; ++crumb) helper->LeaveBreadcrumb(LogLevel::Information, "again");
    // A storm of messages hides what led to it.
    EXPECT_EQ(reports.Scope.Breadcrumbs().size() - before, 11u);
    Frame();
    // The count starts anew with the frame, so this one gets through and 11 becomes 12.
    helper->LeaveBreadcrumb(LogLevel::Information, "again");
    EXPECT_EQ(reports.Scope.Breadcrumbs().size() - before, 12u);
}

} // namespace
} // namespace orvanta
