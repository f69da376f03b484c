// The services of stores, networks and phones as they are on this machine. Beside its interface, each has setters that
// play the outside, so that a test can run the game's own adapters. Each ends whatever it was asked to start.
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/outside/Accounts.h"
#include "engine/outside/Ads.h"
#include "engine/outside/Analytics.h"
#include "engine/outside/CrashReports.h"
#include "engine/outside/DeviceServices.h"
#include "engine/outside/HostPage.h"
#include "engine/outside/NativeBridge.h"
#include "engine/outside/Notifications.h"

namespace orvanta {

class LocalCrashReports final : public CrashReports { // keeps the last 100 reports in memory
public:
    void Start(CrashReportOptions options) override;
    void ConfigureScope(const std::function<void(CrashScope& scope)>& change) override;
    void ReportException(std::exception_ptr error) override;
    void ReportMessage(std::string_view message, ReportLevel level) override;

    std::vector<CrashReport> Reports() const;

private:
    // Guards the four fields below; mutable, so that the const Reports can take it too.
    mutable std::mutex _mutex;
    std::optional<CrashReportOptions> _options; // none: not started, nothing is reported
    CrashScope _scope;
    // Kept up to date even without Debounce, though compared only with it. A dropped duplicate
    // leaves it as it is.
    std::string _lastMessage;
    // Oldest first, so the front is the one to go when there are too many.
    std::deque<CrashReport> _reports;
};

// The steps build on each other: LetIn, then Initialize, then LogInWithReadPermissions. One taken
// too early raises no error and has to be repeated; IsInitialized and IsLoggedIn tell how far it
// got.
class LocalSocialNetwork : public SocialNetwork {
public:
    void LetIn(SocialAccessToken token); // from now on it initialises, and a login succeeds with this token
    void Cover(bool covered);            // a window of the network over the game

    bool IsInitialized() const override { return _initialized; }
    void Initialize(Callback<void()> done, Callback<void(bool)> hideGame) override;
    void ActivateApp() override {}
    bool IsLoggedIn() const override { return _loggedIn; }
    Task<> LogInWithReadPermissions(std::vector<std::string> permissions) override;
    // Only the flag falls. Token and initialisation stay, so the next login succeeds without
    // another LetIn.
    void LogOut() override { _loggedIn = false; }
    // The answer is an empty reference, so callers must check it before they read from it.
    Task<Ref<Dictionary>> GraphCall(std::string query, std::string verb, Ref<Dictionary> formData) override;
    std::optional<SocialAccessToken> CurrentAccessToken() const override;
    void SendAppRequest(std::string_view) override {}
    void LogAppEvent(std::string_view name, std::optional<float> value, Ref<Dictionary> parameters) override {}
    void CollectEvents() override {}
    void SetPushToken(std::string_view) override {}
    bool LogsPurchasesByItself() const override { return false; }

private:
    // Set before _initialized can become true and not emptied afterwards, which is why the login
    // may write to it without a check.
    std::optional<SocialAccessToken> _token;
    // Filled by Initialize, so Cover has a receiver only after that call.
    Callback<void(bool)> _hideGame;
    bool _initialized = false, _loggedIn = false;
};

// The stored answer and the signed-in state are separate: Answer signs nobody in until
// Authenticate follows. Achievements survive a sign-out but are handed out only during a sign-in.
class LocalGameServices final : public GameServices {
public:
    void Answer(GameSignInResult result, std::string userId, std::string userName); // what the next sign-in gives

    void Activate(bool debugLog) override {}
    Task<GameSignInResult> Authenticate(bool mayPrompt) override;
    bool IsAuthenticated() const override { return _signedIn; }
    // Empty while signed out, although the id from Answer is still stored; the same goes for the
    // name. During a sign-in, a new Answer shows here at once, without another Authenticate.
    std::string UserId() const override { return _signedIn ? _userId : std::string(); }
    std::string UserName() const override { return _signedIn ? _userName : std::string(); }
    void SignOut() override { _signedIn = false; }
    Task<std::vector<AchievementRecord>> LoadAchievements() override;
    Task<bool> ReportProgress(std::string achievementId, double percent) override;
    Task<bool> ReportScore(std::string leaderboardId, int64_t score) override;
    void IncrementEvent(std::string_view eventId, uint32_t by) override {}
    Task<std::string> ShowAchievements() override;
    void ShowLeaderboards() override {}

private:
    // Until a test calls Answer, each Authenticate gives this refusal and leaves the player signed
    // out.
    GameSignInResult _result{GameSignInStatus::NotAuthenticated, "not available on this machine"};
    std::string _userId, _userName;
    // Filled by ReportProgress alone, with one record for each id.
    std::vector<AchievementRecord> _achievements;
    bool _signedIn = false;
};

// Answers wait in a queue that only Update empties, so a test awaiting a login must go on calling
// Update. Without an Answer the questions still complete, with NotHandled.
class LocalDeviceSignIn final : public DeviceSignIn {
public:
    void Answer(DeviceSignInAnswer answer); // makes it supported; what a login gives at the next Update
    // Holds for questions asked from now on; one already waiting carries the state it found. It
    // has no effect until Answer has made the service supported.
    void SetCredentialState(DeviceCredentialState state) { _state = state; }

    bool IsSupported() const override { return _answer.has_value(); }
    Task<DeviceSignInAnswer> LogIn() override;
    Task<std::variant<DeviceCredentialState, DeviceSignInError>> CredentialState(std::string userId) override;
    void Update() override;

private:
    std::optional<DeviceSignInAnswer> _answer;
    DeviceCredentialState _state = DeviceCredentialState::NotFound;
    // Each entry completes one task returned by LogIn or CredentialState, in the order of asking.
    std::vector<std::function<void()>> _due;
};

class LocalProtectedStore final : public ProtectedStore { // keeps values for the run
public:
    std::optional<std::string> Read(std::string_view key) const override;
    void Write(std::string_view key, std::string_view value) override;

private:
    // The transparent std::less<> lets find take a string_view without building a string first.
    std::map<std::string, std::string, std::less<>> _values;
};

// Functions go from the game to the page and notifications from the page to the game: On prepares
// what Call will find, and Listen what Raise will find. Registering a name again replaces the
// earlier entry.
class LocalHostPage final : public HostPage {
public:
    explicit LocalHostPage(std::string rejection); // every Call is rejected with it
    void On(std::string function, std::function<std::string(std::string_view text)> page); // this one is answered
    void Raise(std::string_view notification, std::string_view text);

    void Call(std::string_view function, std::optional<std::string_view> text, Answer resolve, Answer reject) override;
    // Has no effect, not even for a function given to On; only Call reaches those.
    void Tell(std::string_view function, std::span<const Value> arguments) override {}
    void Listen(std::string_view notification, Answer handler) override;

private:
    std::string _rejection;
    std::map<std::string, std::function<std::string(std::string_view)>, std::less<>> _functions;
    std::map<std::string, Answer, std::less<>> _handlers;
};

// There is no other runtime here: its activity can send the program to the background, and that is all.
class LocalNativeBridge final : public NativeBridge {
public:
    explicit LocalNativeBridge(std::function<void()> goToBackground = {})
        : _goToBackground(std::move(goToBackground)) {}
    Ref<NativeObject> Class(std::string_view fullName) override;
    Ref<NativeObject> CurrentActivity() override;
    void RunOnInterfaceThread(std::function<void()> work) override;

private:
    // May be empty. CurrentActivity still returns an object then, but asking it to go to the
    // background throws.
    std::function<void()> _goToBackground;
};

// What it is told is dropped, not recorded. The class is not final, so a test can override the
// methods it wants to watch.
class LocalAnalyticsService : public AnalyticsService {
public:
    void SetStatus(int32_t status) { _status = status; }

    Task<int32_t> CheckAndFixDependencies() override;
    std::string DependencyStatusName(int32_t status) const override;
    void SetCollectionEnabled(bool enabled) override {}
    void SetVerboseLog(bool verbose) override {}
    void LogEvent(std::string_view name, const std::vector<AnalyticsParameter>& parameters) override {}
    void SetUserId(std::string_view id) override {}
    void SetUserProperty(std::string_view name, std::string_view value) override {}

private:
    // Anything but 0 is named "NotAvailable", so the dependencies check out only after
    // SetStatus(0).
    int32_t _status = 1;
};

// A text passes through three maps: Offer writes the first, Fetch copies it to the second and
// Activate copies that to the third, the only one that Keys and Get read.
class LocalRemoteConfiguration final : public RemoteConfiguration {
public:
    void Offer(std::string key, std::string text); // the next Fetch brings it

    std::vector<std::string> Keys() const override;
    RemoteValue Get(std::string_view key) const override;
    Task<> Fetch(std::optional<TimeSpan> maximumAge) override;
    Task<> Activate() override;
    RemoteFetchInfo Info() const override { return _info; }

private:
    // Each step copies the entire map, so an offer stays for later fetches. A key can get another
    // text but cannot be withdrawn.
    std::map<std::string, std::string, std::less<>> _offered, _fetched, _active;
    // Written by Fetch alone, so it holds its defaults until the first one; Activate leaves it
    // unchanged.
    RemoteFetchInfo _info;
};

class LocalAttributionService : public AttributionService { // a test raises CallbackReceived itself
public:
    void Initialize(std::string_view developerKey, std::string_view storeId) override {}
    std::string DeviceId() const override { return {}; }
    void SetDebug(bool debug) override {}
    void SetCustomerUserId(std::string_view id) override {}
    void Start() override {}
    void HandlePushNotifications() override {}
    void SetUninstallToken(std::string_view token) override {}
    void LogEvent(std::string_view name, const Dictionary& texts) override {}
    void GenerateInviteLink(const Dictionary& parameters) override {}
    Ref<Dictionary> ParseCallback(std::string_view text) const override; // none when it is no JSON object
    void Log(std::string_view tag, std::string_view text) override {}
};

// Accepts the calls without effect: Start returns 0, and both setters ignore what they get.
class LocalPerformanceTuner final : public PerformanceTuner {
public:
    int32_t Start() override { return 0; }
    void SetFidelity(const Record& parameters) override {}
    void SetAnnotation(const Record& annotation) override {}
};

// Ready as soon as Initialize returns, whatever the environment, and nothing leads back to the
// uninitialised state.
class LocalOnlineServices final : public OnlineServices {
public:
    void Initialize(std::string_view environment) override { _initialized = true; }
    bool IsInitialized() const override { return _initialized; }
    std::string State() const override { return _initialized ? "Initialized" : "Uninitialized"; }

private:
    bool _initialized = false;
};

// A shown video raises Opened, then Rewarded if it was earned, then Closed. A request while there
// is no video, or while one is still running, raises ShowFailed and leaves a running one alone.
class LocalAdMediation final : public AdMediation { // always has a video once it was started
public:
    ~LocalAdMediation() override;
    // Does not stop a video that is being shown; it only decides whether the next may start.
    void SetAvailable(bool available);
    void EndVideo(bool rewarded); // a video that nobody ends does so by itself, rewarded, after 5 s

    void Start(std::string_view key) override { SetAvailable(true); }
    void SetAdaptersDebug(bool debug) override {}
    void SetUserId(std::string_view id) override {}
    void OnApplicationPause(bool paused) override {}
    void ShowRewardedVideo() override;

private:
    Task<> EndByItself(CancellationToken ended);

    bool _available = false;
    // Running exactly while a video is shown, so it serves both as that flag and as the way to
    // stop the timer.
    RunSlot _video;
};

class LocalAdQuality final : public AdQuality {
public:
    void Start(std::string_view key, AdQualityOptions options, Callback<void()> started,
               Callback<void(int32_t, std::string_view)> failed) override;
};

// Delivers by the device's local clock, in the update phase, while the program runs.
class LocalNotificationCentre final : public NotificationCentre {
public:
    ~LocalNotificationCentre() override;
    // A reference to the live map, as with Displayed below: it changes with each Send, cancel or
    // delivery, so copy what has to last.
    const std::map<int32_t, NotificationDelivery>& Scheduled() const { return _scheduled; }
    const std::map<int32_t, NotificationDelivery>& Displayed() const { return _displayed; }

    bool IsPostingAllowed() const override { return true; }
    void RegisterChannel(const NotificationChannelInfo& channel) override {}
    int32_t Send(const NotificationContent& content, std::string_view channel) override;
    void Send(const NotificationContent& content, std::string_view channel, int32_t id) override;
    // A running watch is left alone: if nothing else is scheduled, it finds the map empty in the
    // next frame and ends by itself.
    void CancelScheduled(int32_t id) override { _scheduled.erase(id); }
    void CancelAllScheduled() override { _scheduled.clear(); }
    void CancelDisplayed(int32_t id) override { _displayed.erase(id); }
    void CancelAllDisplayed() override { _displayed.clear(); }
    // Gives none even after a delivery, as if no notification had opened the program.
    std::optional<NotificationDelivery> LastIntent() const override { return {}; }

private:
    Task<> Watch(CancellationToken end);
    void DeliverDue();

    // An id is in at most one of the two: Send takes it out of the displayed ones, and delivery
    // takes it out of the scheduled ones.
    std::map<int32_t, NotificationDelivery> _scheduled, _displayed;
    // Holds the single watch that serves all scheduled notifications.
    RunSlot _watch;
    // The highest id so far, not merely the latest. Cancelling does not lower it, and the first
    // automatic id is 1.
    int32_t _lastId = 0;
};

// One answer stands for every permission, as the names are not looked at. After Answer with
// anything but Granted, IsGranted is false for all of them, even before a Request.
class LocalSystemPermissions final : public SystemPermissions {
public:
    void Answer(PermissionAnswer answer, std::string text);

    bool IsGranted(std::string_view permission) const override { return _answer.first == PermissionAnswer::Granted; }
    Task<std::pair<PermissionAnswer, std::string>> Request(std::string permission) override;

private:
    // Granted from the start, so a test of a refusal must call Answer first.
    std::pair<PermissionAnswer, std::string> _answer{PermissionAnswer::Granted, "granted"};
};

class LocalPushMessaging final : public PushMessaging {
public:
    // Goes straight to the listeners and keeps no token, so they must be attached beforehand.
    void Deliver(std::string token) { TokenReceived(std::move(token)); }
};

class LocalShareSheet final : public ShareSheet {
public:
    void Answer(ShareResult result) { _result = std::move(result); }
    Task<ShareResult> Share(std::string text) override;

private:
    // Given to each Share until Answer replaces it; the shared text itself is not kept.
    ShareResult _result{"NotAvailable", ""};
};

// The four questions share one answer, so a test that needs different ones must call Answer
// between them.
class LocalStoreServices final : public StoreServices {
public:
    void Answer(StoreAnswer answer) { _answer = std::move(answer); } // to every question from now on

    Task<StoreAnswer> RequestReview() override;
    Task<StoreAnswer> LaunchReview() override;
    Task<StoreAnswer> CheckForUpdate() override;
    Task<StoreAnswer> StartImmediateUpdate() override;

private:
    StoreAnswer _answer{1, "NotAvailable", "there is no store on this machine"};
};

class LocalHaptics final : public Haptics {
public:
    void Notification(int32_t kind) override {}
    void Impact(int32_t kind) override {}
    void Selection() override {}
};

// There is no page inside the window here: the address goes to the system's browser, and the page asks to be closed in
// the next update, so that nothing stays modal.
class LocalInAppWebViews final : public InAppWebViews {
public:
    // The function is copied into each view, and a view may outlive this object; whatever the
    // function refers to must last as long as the views do.
    explicit LocalInAppWebViews(std::function<bool(std::string_view address)> openAddress);
    Ref<InAppWebView> Create() override;

private:
    std::function<bool(std::string_view address)> _openAddress;
};

} // namespace orvanta
