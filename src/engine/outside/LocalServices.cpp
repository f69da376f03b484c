/*
 * Plays the outside services of the game in memory. Setters such as Answer, Offer or SetAvailable
 * store what the outside would say, and the interface methods hand it out. Many tasks are already
 * done when they are returned; device sign-in waits for Update, and the advert's timer, the
 * notifications and the web view need frames to run. The crash reports guard their state with a
 * mutex, and the other services keep theirs without one.
 */
#include "engine/outside/LocalServices.h"

#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Json.h"

namespace orvanta {

// --- Crash reports

void LocalCrashReports::Start(CrashReportOptions options) {
    const std::lock_guard lock(_mutex);
    _options = std::move(options);
}

// The change runs while the mutex is held, so it must not call this object again: std::mutex
// cannot be locked twice by one thread. If it throws, whatever it had altered by then stays in the
// scope.
void LocalCrashReports::ConfigureScope(const std::function<void(CrashScope& scope)>& change) {
    const std::lock_guard lock(_mutex);
    try {
        change(_scope);
    } catch (...) { // a report must never do harm itself
    }
}

void LocalCrashReports::ReportException(std::exception_ptr error) {
    ReportMessage(ErrorText(error), ReportLevel::Error);
}

// Works in two locked steps with the hook between them: the first decides and copies the scope,
// the second stores the report. Reports from several threads can therefore be stored in another
// order than they were admitted.
void LocalCrashReports::ReportMessage(std::string_view message, ReportLevel level) {
    constexpr size_t kept = 100;
    CrashReport report{level, std::string(message), {}, {}};
    std::function<void(CrashReport&)> beforeSend;
    {
        const std::lock_guard lock(_mutex);
        // Debounce compares with the message admitted just before, not with all kept ones, and
        // ignores the level: of A, A, B, A the second A is dropped and the other three stay.
        if (!_options || (_options->Debounce && _lastMessage == message)) return;
        _lastMessage = message;
        // Copied under the lock, so the report shows the scope as it was now, even if the hook
        // changes it afterwards.
        report.Contexts = _scope.Contexts();
        report.Tags = _scope.Tags();
        beforeSend = _options->BeforeSend;
    }
    // A hook that throws does not cost the report: it is stored with whatever the hook had changed
    // so far.
    try {
        // This runs without the lock, as it may change the scope.
        if (beforeSend) beforeSend(report);
    } catch (...) {
    }
    const std::lock_guard lock(_mutex);
    _reports.push_back(std::move(report));
    // One report is added at a time, so removing one is enough: at 101 the oldest goes and 100
    // remain.
    if (_reports.size() > kept) _reports.pop_front();
}

std::vector<CrashReport> LocalCrashReports::Reports() const {
    const std::lock_guard lock(_mutex);
    return {_reports.begin(), _reports.end()};
}

// --- Accounts

void LocalSocialNetwork::LetIn(SocialAccessToken token) {
    _token = std::move(token);
}

void LocalSocialNetwork::Cover(bool covered) {
    // The callback's argument runs against its name: it gets false while the game is covered and
    // true when it is visible again.
    _hideGame(!covered);
}

// Calls done whether or not it succeeded, so the caller has to ask IsInitialized. It succeeds only
// after LetIn has given a token.
void LocalSocialNetwork::Initialize(Callback<void()> done, Callback<void(bool)> hideGame) {
    _hideGame = std::move(hideGame);
    _initialized = _token.has_value();
    done();
}

Task<> LocalSocialNetwork::LogInWithReadPermissions(std::vector<std::string> permissions) {
    // Without initialisation the login changes nothing, yet the task still ends normally;
    // IsLoggedIn tells the difference. The granted permissions are those asked for, and they
    // replace the earlier ones.
    if (_initialized) {
        _loggedIn = true;
        _token->Permissions = std::move(permissions);
    }
    return Task<>::Done();
}

Task<Ref<Dictionary>> LocalSocialNetwork::GraphCall(std::string query, std::string verb, Ref<Dictionary> formData) {
    return Task<Ref<Dictionary>>::Done(Ref<Dictionary>()); // It knows no players.
}

std::optional<SocialAccessToken> LocalSocialNetwork::CurrentAccessToken() const {
    // The token outlives a logout but is shown only during a login.
    return _loggedIn ? _token : std::nullopt;
}

void LocalGameServices::Answer(GameSignInResult result, std::string userId, std::string userName) {
    _result = std::move(result);
    _userId = std::move(userId);
    _userName = std::move(userName);
}

Task<GameSignInResult> LocalGameServices::Authenticate(bool mayPrompt) {
    // A cancelled attempt leaves the player as he was, signed in or not. Any other result decides
    // anew, so a failure also signs out a player who was signed in.
    if (_result.Status != GameSignInStatus::Canceled) _signedIn = _result.Status == GameSignInStatus::Success;
    return Task<GameSignInResult>::Done(_result);
}

Task<std::vector<AchievementRecord>> LocalGameServices::LoadAchievements() {
    return Task<std::vector<AchievementRecord>>::Done(_signedIn ? _achievements : std::vector<AchievementRecord>());
}

// Progress never falls: after 40, a report of 30 leaves 40. At 100 or more the achievement counts
// as completed. An id not seen before gets a new record, since there is no list of known
// achievements here.
Task<bool> LocalGameServices::ReportProgress(std::string achievementId, double percent) {
    if (!_signedIn) return Task<bool>::Done(false);
    auto found = std::ranges::find(_achievements, achievementId, &AchievementRecord::Id);
    // The iterator is taken from insert, because growing the vector makes the old one invalid.
    if (found == _achievements.end()) found = _achievements.insert(found, {std::move(achievementId)});
    found->PercentCompleted = std::max(found->PercentCompleted, percent);
    found->Completed = found->PercentCompleted >= 100;
    return Task<bool>::Done(true);
}

// Tells whether the score was accepted, which depends on the sign-in alone; the score itself is
// not kept.
Task<bool> LocalGameServices::ReportScore(std::string leaderboardId, int64_t score) {
    return Task<bool>::Done(_signedIn);
}

Task<std::string> LocalGameServices::ShowAchievements() {
    return Task<std::string>::Done("NotAvailable");
}

void LocalDeviceSignIn::Answer(DeviceSignInAnswer answer) {
    _answer = std::move(answer);
}

Task<DeviceSignInAnswer> LocalDeviceSignIn::LogIn() {
    const CompletionSource<DeviceSignInAnswer> done;
    // The answer is fixed when the question is asked and delivered at the next Update, so a call
    // of Answer in between affects only later logins.
    const auto answer = _answer.value_or(DeviceSignInAnswer{DeviceSignInError::NotHandled, {}, {}, {}});
    _due.push_back([done, answer] { done.TrySetResult(answer); });
    return done.Awaited();
}

Task<std::variant<DeviceCredentialState, DeviceSignInError>> LocalDeviceSignIn::CredentialState(std::string userId) {
    using Answer = std::variant<DeviceCredentialState, DeviceSignInError>;
    const CompletionSource<Answer> done;
    // The user's id plays no part: the state set by the test holds for everyone, once Answer has
    // made the service supported.
    const Answer answer = _answer ? Answer(_state) : Answer(DeviceSignInError::NotHandled);
    _due.push_back([done, answer] { done.TrySetResult(answer); });
    return done.Awaited();
}

void LocalDeviceSignIn::Update() {
    // The list is emptied before the first answer goes out. Code that resumes and asks again thus
    // adds to a fresh list, answered at the next Update, and does not disturb this loop.
    for (const std::function<void()>& answer : std::exchange(_due, {})) answer();
}

std::optional<std::string> LocalProtectedStore::Read(std::string_view key) const {
    const auto found = _values.find(key);
    return found == _values.end() ? std::nullopt : std::optional(found->second);
}

void LocalProtectedStore::Write(std::string_view key, std::string_view value) {
    _values.insert_or_assign(std::string(key), std::string(value));
}

// --- The page around the game, the phone's own runtime

LocalHostPage::LocalHostPage(std::string rejection) : _rejection(std::move(rejection)) {}

void LocalHostPage::On(std::string function, std::function<std::string(std::string_view text)> page) {
    _functions.insert_or_assign(std::move(function), std::move(page));
}

void LocalHostPage::Raise(std::string_view notification, std::string_view text) {
    // A notification that nobody listens for is dropped, not kept for a later Listen.
    if (const auto found = _handlers.find(notification); found != _handlers.end()) found->second(text);
}

// Answers before it returns, so the caller must be ready for resolve or reject by then. A missing
// text reaches the page's function as an empty one.
void LocalHostPage::Call(std::string_view function, std::optional<std::string_view> text, Answer resolve,
                         Answer reject) {
    const auto found = _functions.find(function);
    if (found == _functions.end())
        reject(_rejection);
    else
        resolve(found->second(text.value_or("")));
}

void LocalHostPage::Listen(std::string_view notification, Answer handler) {
    _handlers.insert_or_assign(std::string(notification), std::move(handler));
}

namespace {

// The one object the local bridge gives out. It answers a single method name and throws for any
// other method and for every field, so a wrong name shows up at once.
class LocalActivity : public NativeObject {
public:
    explicit LocalActivity(std::function<void()> goToBackground) : _goToBackground(std::move(goToBackground)) {}
    Value Call(std::string_view method, std::span<const Value> arguments) override {
        if (method != "moveTaskToBack" || !_goToBackground) throw Lacking(method);
        _goToBackground();
        return true;
    }
    Value Field(std::string_view name) override { throw Lacking(name); }

private:
    static InvalidOperationError Lacking(std::string_view name) {
        return InvalidOperationError("The activity has no " + std::string(name) + " on this machine.");
    }
    std::function<void()> _goToBackground;
};

} // namespace

Ref<NativeObject> LocalNativeBridge::Class(std::string_view fullName) {
    throw InvalidOperationError("There is no class " + std::string(fullName) + " on this machine.");
}

Ref<NativeObject> LocalNativeBridge::CurrentActivity() {
    // Each call makes a new activity with its own copy of the function, so two results are not the
    // same object.
    return New<LocalActivity>(_goToBackground);
}

void LocalNativeBridge::RunOnInterfaceThread(std::function<void()> work) {
    Frame::Post(std::move(work));
}

// --- Analytics, remote configuration

Task<int32_t> LocalAnalyticsService::CheckAndFixDependencies() {
    return Task<int32_t>::Done(_status);
}

std::string LocalAnalyticsService::DependencyStatusName(int32_t status) const {
    return status == 0 ? "Available" : "NotAvailable";
}

void LocalRemoteConfiguration::Offer(std::string key, std::string text) {
    _offered.insert_or_assign(std::move(key), std::move(text));
}

// Lists activated keys only, in ascending order, as the map keeps them.
std::vector<std::string> LocalRemoteConfiguration::Keys() const {
    std::vector<std::string> keys;
    for (const auto& [key, text] : _active) keys.push_back(key);
    return keys;
}

RemoteValue LocalRemoteConfiguration::Get(std::string_view key) const {
    const auto found = _active.find(key);
    // A key that is unknown or not yet activated gives a default RemoteValue and no error, so the
    // caller has to look at its source.
    return found == _active.end() ? RemoteValue() : RemoteValue{RemoteValueSource::RemoteValue, found->second};
}

// Takes a snapshot of the offers, whatever the maximum age. After Offer("k", "1"), Fetch,
// Offer("k", "2") and Activate, Get("k") gives "1"; the "2" needs another Fetch and Activate.
Task<> LocalRemoteConfiguration::Fetch(std::optional<TimeSpan> maximumAge) {
    _fetched = _offered;
    _info = {RemoteFetchStatus::Success, RemoteFetchFailure::Invalid, DateTime::UtcNow(), DateTime()};
    return Task<>::Done();
}

Task<> LocalRemoteConfiguration::Activate() {
    _active = _fetched;
    return Task<>::Done();
}

Ref<Dictionary> LocalAttributionService::ParseCallback(std::string_view text) const {
    Value value;
    return Json::TryRead(text, value) ? Ref<Dictionary>(value.AsDictionary()) : Ref<Dictionary>();
}

// --- Adverts

namespace {

const AdInfo LocalAd{"local", "an advert of this machine"};

} // namespace

LocalAdMediation::~LocalAdMediation() {
    // The timer's coroutine uses this object when it runs out; cancelled, it ends without touching
    // it.
    _video.Cancel();
}

void LocalAdMediation::SetAvailable(bool available) {
    // The new state is stored before the event is raised, and setting the same state twice raises
    // nothing.
    if (std::exchange(_available, available) == available) return;
    if (available)
        Available(LocalAd);
    else
        Unavailable();
}

void LocalAdMediation::ShowRewardedVideo() {
    if (!_available || _video.IsRunning()) return ShowFailed("no video", LocalAd);
    // The video counts as running before Opened is raised, so a listener may call EndVideo
    // straight away.
    EndByItself(_video.Restart()).Forget();
    Opened(LocalAd);
}

void LocalAdMediation::EndVideo(bool rewarded) {
    if (!_video.IsRunning()) return;
    // Ended before the events, so the timer cannot end the video a second time and a listener of
    // Closed may show the next one. The reward comes before Closed.
    _video.Cancel();
    if (rewarded) Rewarded("rewarded_video", LocalAd);
    Closed(LocalAd);
}

Task<> LocalAdMediation::EndByItself(CancellationToken ended) {
    constexpr float length = 5;
    // Quietly gives true when the wait was cancelled, that is, when EndVideo or the destructor
    // came first; only a full wait of 5 seconds ends in a reward.
    if (!co_await Frame::Delay(length, TimeKind::Real, ended).Quietly()) EndVideo(true);
}

void LocalAdQuality::Start(std::string_view key, AdQualityOptions options, Callback<void()> started,
                           Callback<void(int32_t, std::string_view)> failed) {
    // Success is reported before Start returns, and the failure callback is not used.
    started();
}

// --- Notifications

LocalNotificationCentre::~LocalNotificationCentre() {
    _watch.Cancel();
}

int32_t LocalNotificationCentre::Send(const NotificationContent& content, std::string_view channel) {
    Send(content, channel, ++_lastId);
    return _lastId;
}

void LocalNotificationCentre::Send(const NotificationContent& content, std::string_view channel, int32_t id) {
    // Keeps the automatic ids clear of the chosen ones: after a Send with id 7, the next automatic
    // id is 8. A smaller id leaves the counter alone.
    _lastId = std::max(_lastId, id);
    // Sending under a known id replaces the notification, whether it was still scheduled or
    // already displayed.
    _displayed.erase(id);
    _scheduled.insert_or_assign(id, NotificationDelivery{id, std::string(channel), content});
    if (!_watch.IsRunning()) Watch(_watch.Restart()).Forget();
}

// Looks once per frame and waits for a frame first, so even a notification that is already due is
// not delivered inside Send. It stops when nothing is scheduled, and the next Send starts it
// again.
Task<> LocalNotificationCentre::Watch(CancellationToken end) {
    while (!co_await Frame::Next(end).Quietly()) {
        DeliverDue();
        if (end.IsCancelled()) co_return; // a receiver has ended this object
        if (_scheduled.empty()) break;
    }
    // Frees the slot, as Send starts a watch only when none is running. After a cancellation the
    // object may be gone, so the slot is not touched then.
    if (!end.IsCancelled()) _watch.End(end);
}

void LocalNotificationCentre::DeliverDue() {
    const DateTime now = DateTime::LocalNow();
    // Collected as copies first, because erasing from the map inside the loop over it would
    // invalidate the iterator.
    std::vector<NotificationDelivery> due;
    for (const auto& [id, delivery] : _scheduled)
        if (delivery.Content.FireTime <= now) due.push_back(delivery);
    // Ordered by time; at equal times the lower id goes first, since the map yields ids in
    // ascending order and the sort is stable. Ids 1 at 12:05, 2 at 12:00 and 3 at 12:05 arrive as
    // 2, 1, 3.
    std::ranges::stable_sort(due, {},
                             [](const NotificationDelivery& delivery) { return delivery.Content.FireTime.Ticks(); });
    // All are moved before any receiver is called, so a receiver already sees the entire batch as
    // displayed. Cancelling one from there does not stop its delivery.
    for (const NotificationDelivery& delivery : due) {
        _scheduled.erase(delivery.Id);
        _displayed.insert_or_assign(delivery.Id, delivery);
    }
    // A receiver may end this object.
    const auto received = NotificationReceived;
    for (const NotificationDelivery& delivery : due) received(delivery);
}

void LocalSystemPermissions::Answer(PermissionAnswer answer, std::string text) {
    _answer = {answer, std::move(text)};
}

Task<std::pair<PermissionAnswer, std::string>> LocalSystemPermissions::Request(std::string permission) {
    return Task<std::pair<PermissionAnswer, std::string>>::Done(_answer);
}

// --- Sharing, store

Task<ShareResult> LocalShareSheet::Share(std::string text) {
    return Task<ShareResult>::Done(_result);
}

Task<StoreAnswer> LocalStoreServices::RequestReview() {
    return Task<StoreAnswer>::Done(_answer);
}

Task<StoreAnswer> LocalStoreServices::LaunchReview() {
    return Task<StoreAnswer>::Done(_answer);
}

Task<StoreAnswer> LocalStoreServices::CheckForUpdate() {
    return Task<StoreAnswer>::Done(_answer);
}

Task<StoreAnswer> LocalStoreServices::StartImmediateUpdate() {
    return Task<StoreAnswer>::Done(_answer);
}

// --- The web page over the game

namespace {

// A view without a page of its own. Load passes the address on, Show starts a loop that reports
// the page as finished and asks whether to close, and Hide, Destroy or the destructor stops that
// loop.
class LocalInAppWebView final : public InAppWebView {
public:
    explicit LocalInAppWebView(std::function<bool(std::string_view address)> openAddress)
        : _openAddress(std::move(openAddress)) {}
    ~LocalInAppWebView() override { _shown.Cancel(); }

    void SetFrame(int32_t x, int32_t y, int32_t width, int32_t height) override {}
    void HideToolbar() override {}
    void Load(std::string_view address) override { _openAddress(address); }
    void Show(float fadeSeconds) override { AskToClose(this, _shown.Restart()).Forget(); }
    void Hide(float fadeSeconds, Callback<void()> hidden) override {
        _shown.Cancel();
        End(fadeSeconds, std::move(hidden)).Forget();
    }
    void Destroy() override {
        _shown.Cancel();
        MarkDestroyed();
    }

private:
    // Static, with only a handle to the view, so the waiting loop does not keep the view alive.
    // The reference taken in each turn holds it while its callbacks run, and a view that is gone
    // ends the loop.
    static Task<> AskToClose(Handle<LocalInAppWebView> self, CancellationToken hidden) {
        for (bool isFirst = true; !co_await Frame::Next(hidden).Quietly(); isFirst = false) {
            const Ref<LocalInAppWebView> view = self.Lock();
            if (!view) co_return;
            if (isFirst) view->PageFinished();
            // Asks once per frame until the answer is yes; without a ShouldClose there is nobody
            // to ask, and the loop ends.
            if (!view->ShouldClose || view->ShouldClose()) co_return;
        }
    }
    // Holds no view, so hidden is called after the fade even if the view has been destroyed in the
    // meantime.
    static Task<> End(float fadeSeconds, Callback<void()> hidden) {
        if (fadeSeconds > 0) co_await Frame::Delay(fadeSeconds, TimeKind::Unscaled);
        hidden();
    }

    std::function<bool(std::string_view address)> _openAddress;
    RunSlot _shown;
};

} // namespace

LocalInAppWebViews::LocalInAppWebViews(std::function<bool(std::string_view address)> openAddress)
    : _openAddress(std::move(openAddress)) {}

Ref<InAppWebView> LocalInAppWebViews::Create() {
    return New<LocalInAppWebView>(_openAddress);
}

} // namespace orvanta
