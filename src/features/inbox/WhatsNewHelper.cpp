/*
 * Finds the release news that the player has not read and lets the engineer tell it. Init
 * refreshes the marks of what was read, lists the public entries of the store and keeps in
 * WhatsNewsInfo those that pass NotSeen and have a text in the current locale. StartShowWhatsNew
 * turns that list into messages, and OnMessageDisplayed takes each displayed one off the list and
 * saves its number. So Init has to run before there is anything to show, and again after a restart
 * signal, which empties the list. ShowCurrentVersionInfo uses neither the list nor the marks.
 */
#include "features/inbox/WhatsNewHelper.h"

#include "app/managers/BrowserManager.h"
#include "app/root/AppViews.h"
#include "app/signals/SyncSignals.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "config/texts/FormEngineerConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/DebugTool.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Strings.h"
#include "localisation/L10N.h"
#include "localisation/LocaleManager.h"
#include "model/world/LibModel.h"
#include "net/storage/TavikHolder.h"
#include "net/storage/TavikPrefs.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "tools/story/EngineerTool.h"
#include "ui/story/EngineerItems.h"

namespace orvanta {

using Helper = WhatsNewHelper;
using Texts = GlobalConstants::FormEngineerConstants;

static int32_t CurrentRelease() {
    return ConfigConstants::server_config_version;
}

WhatsNewHelper::WhatsNewHelper(SignalBus& signalBus, TavikHolder& tavik, PlayerPrefsManager& prefs,
                               LocaleManager& localeManager)
    : _signalBus(signalBus)
    , _tavik(tavik)
    , _prefs(prefs)
    , _localeManager(localeManager) {
    _signalBus.Subscribe<RestartAppSignal>(this, &Helper::Forget);
}

WhatsNewHelper::~WhatsNewHelper() {
    // The bus was given a pointer to this helper, so the subscription must not outlive it.
    _signalBus.TryUnsubscribe<RestartAppSignal>(this, &Helper::Forget);
}

// The number 42 gives a key that ends in "_whatsnew_42". An empty number gives the common
// beginning of all these keys, which Releases searches by.
std::string WhatsNewHelper::KeyOf(std::string_view number) {
    return Format(WHATS_NEWS_FORMAT_KEY, GlobalConstants::GAME_NAME_SMALL, Feature::Env(), number);
}

// ---- Which there are

Task<> WhatsNewHelper::Init(CancellationToken token) {
    if (!LooksForNews) co_return;
    try {
        // Fill reads both marks from the local preferences, so they are refreshed first. If this
        // fails, the error is logged and the news is chosen by the marks that are there.
        for (const std::string_view key : {LAST_VIEWED_TAVIK_NEWS_KEY, LAST_VIEWED_TAVIK_ANNOUNCEMENT_KEY})
            co_await _tavik.GetTavikPrefs().UpdateLocalKey<int32_t>(std::string(key), token);
    } catch (const std::exception& error) {
        zoLog::Error(this, error.what());
    }
    // This has to follow the refresh, which could bring the marks back. Without them the current
    // release counts as unread again.
    if (DebugTool::DontSaveWhatsNewInPrefs) {
        _prefs.DeleteKey(LAST_VIEWED_TAVIK_NEWS_KEY);
        _prefs.DeleteKey(LAST_VIEWED_TAVIK_ANNOUNCEMENT_KEY);
    }
    // Emptied before it is filled, so a second Init does not list the same news twice.
    WhatsNewsInfo.clear();
    try {
        co_await Fill(token);
    } catch (const std::exception& error) {
        if (!token.IsCancelled()) zoLog::Error(this, error.what());
    }
}

Task<std::vector<int32_t>> WhatsNewHelper::Releases(CancellationToken token) {
    const std::string prefix = KeyOf("");
    const auto entries = co_await _tavik.GetTavik().ListKeys<std::string>(prefix, /*withData=*/false,
                                                                          /*publicKey=*/true, token);
    std::vector<int32_t> releases;
    // What is left of a key after the prefix must be a number; other keys are passed over.
    for (const auto& entry : entries)
        if (const auto number = Strings::ParseInt(Strings::Replace(entry.Key, prefix, ""))) releases.push_back(*number);
    if (entries.empty()) zoLog::Info(this, "No update news from tavik");
    // NotSeen stops at the first release above the current one, so it needs them in rising order.
    std::ranges::sort(releases);
    co_return releases;
}

// With releases 40 to 43, current 42, last viewed 41 and last announced 0, it gives 42 as
// Available and 43 as Announcement. The texts stay empty here; Fill adds them.
std::vector<WhatsNewHelper::VersionInfo> WhatsNewHelper::NotSeen(std::vector<int32_t> releases, int32_t current,
                                                                 int32_t lastViewed, int32_t lastAnnounced) {
    std::vector<VersionInfo> found;
    for (const int32_t release : releases) {
        const bool isComing = release > current;
        if (isComing ? release > lastAnnounced : release > lastViewed)
            found.push_back({isComing ? VersionState::Announcement : VersionState::Available, "", release});
        // The loop ends at the nearest coming release even if that one was announced already. With
        // 44 and 45 to come and 44 announced, 45 has to wait.
        if (isComing) break;
    }
    return found;
}

Task<> WhatsNewHelper::Fill(CancellationToken token) {
    const int32_t current = CurrentRelease();
    // Without a stored mark the last viewed release is taken to be the one before the current, so
    // a new player hears of the current release and not of all the older ones.
    for (VersionInfo news :
         NotSeen(co_await Releases(token), current, _prefs.GetInt(LAST_VIEWED_TAVIK_NEWS_KEY, current - 1),
                 _prefs.GetInt(LAST_VIEWED_TAVIK_ANNOUNCEMENT_KEY))) {
        news.Text = co_await GetWhatsNewTextByNumber(news.NewsNumber, token);
        if (news.Text.empty())
            zoLog::Error(this, Format("No news text by Tavik for {0} release number", news.NewsNumber));
        else if (!token.IsCancelled())
            WhatsNewsInfo.push_back(news);
    }
}

Task<std::string> WhatsNewHelper::GetWhatsNewTextByNumber(int32_t number, CancellationToken token) {
    try {
        const auto entry = co_await _tavik.GetTavik().GetUpdatedKey<OrderedMap<std::string, std::string>>(
            KeyOf(std::to_string(number)), /*version=*/-1, /*publicKey=*/true, token);
        // A missing entry, an entry without data and a locale without a text all end as "". The
        // pointer leads into the entry, which therefore has to live until the text is copied.
        const std::string* text = entry && entry->Data ? entry->Data->Find(_localeManager.CurrentLocale()) : nullptr;
        co_return text ? L10N::GetLocalizedOrInputValue(*text) : "";
    } catch (const std::exception& error) {
        zoLog::Error(this, Format("Failed to get news from tavik_{0}", error.what()));
    }
    co_return "";
}

// ---- The engineer tells them

Ref<EngineerData> WhatsNewHelper::CreateEngineerData(const VersionInfo& news) {
    const auto content = New<EngineerWhatIsNewDeckViewModel>();
    content->SetInfoText(news.Text);
    content->TitleProperty.SetValue(Texts::UpdateTitle);
    content->SubTitleProperty.SetValue(news.State == VersionState::Available ? Texts::WatsNewMainTitle
                                                                             : Texts::WatsNewAnonsment);
    content->DetailsLabelProperty.SetValue(Texts::ReadMoreAtLabel);
    content->ButtonTextProperty.SetValue(Texts::ButtonGoLabel);
    content->IsDiscordLinkVisibleProperty.SetValue(!PlatformHelper::IsWebGl);
    // The handler captures nothing, so it does not depend on this helper or the news still being
    // there.
    content->OnGoEvent = [] { Holder::BrowserManager->OpenURL(ConfigConstants::discord_url, /*webView=*/false); };
    content->Avatar = Avatars::EngineerWithoutDroneAvatarSetup;
    return New<EngineerData>(content);
}

static Ref<EngineerTool> Tell(MapView* view, std::vector<Ref<EngineerData>> news) {
    constexpr bool isModal = true, staysAfterLastItem = false;
    return FactorySlot<EngineerTool>().Create(view, std::move(news), isModal, staysAfterLastItem);
}

Task<> WhatsNewHelper::StartShowWhatsNew(Ref<ToolBase> targetTool, CancellationToken token) {
    if (!Holder::LibModel->TutorialCompleted()) co_return;
    std::vector<Ref<EngineerData>> items;
    for (const VersionInfo& news : WhatsNewsInfo) {
        items.push_back(CreateEngineerData(news));
        // The number travels as the message id; OnMessageDisplayed finds the news by it. The whole
        // list is turned into items before the first wait, so erasing from it later does not
        // disturb this loop.
        items.back()->MessageId = std::to_string(news.NewsNumber);
    }
    MapView* view = Holder::AppViews->GetCurrentMapView();
    // Nothing is marked as read here, so the news stays for a later attempt.
    if (!view) co_return;
    const Ref<EngineerTool> tool = Tell(view, std::move(items));
    // Attached before the tool is added, so that a message displayed at once is counted too.
    tool->MessageDisplayedEvent.Add(this, &Helper::OnMessageDisplayed);
    co_await targetTool->AddChildTool(tool);
    co_await tool->WaitDestroy(token);
    tool->MessageDisplayedEvent.Remove(this, &Helper::OnMessageDisplayed);
}

// Its message gets no id and no handler is attached, so it can be shown again and again without
// touching the marks. It does not wait for the tool to close.
Task<> WhatsNewHelper::ShowCurrentVersionInfo(Ref<ToolBase> targetTool, CancellationToken token) {
    if (!Holder::LibModel->TutorialCompleted()) co_return;
    const std::string text = co_await GetWhatsNewTextByNumber(CurrentRelease(), token);
    if (text.empty()) co_return zoLog::Error(this, "Can not to get news about current release");
    if (MapView* view = Holder::AppViews->GetCurrentMapView())
        targetTool->AddChildTool(Tell(view, {CreateEngineerData({VersionState::Available, text, CurrentRelease()})}))
            .Forget();
}

void WhatsNewHelper::OnMessageDisplayed(const std::string& messageId) {
    const auto number = Strings::ParseInt(messageId);
    if (!number) return zoLog::Error(this, "Can not Parse messageId to prefs save");
    const auto seen = std::ranges::find(WhatsNewsInfo, *number, &VersionInfo::NewsNumber);
    // A message displayed a second time is no longer in the list, and neither is any after a
    // restart signal; then there is nothing to save.
    if (seen == WhatsNewsInfo.end()) return;
    SaveViewed(*seen).Forget();
    WhatsNewsInfo.erase(seen);
}

// The news is taken by value because the caller erases it from the list while this task may still
// be running.
Task<> WhatsNewHelper::SaveViewed(VersionInfo news) {
    // The marks are separate so that a release can be told twice: 43 is announced while 42 is
    // current, and when 43 becomes current it is still above the viewed mark and shows as
    // Available.
    const std::string_view key =
        news.State == VersionState::Announcement ? LAST_VIEWED_TAVIK_ANNOUNCEMENT_KEY : LAST_VIEWED_TAVIK_NEWS_KEY;
    try {
        // The fresh token keeps the save apart from the token of the show.
        co_await _tavik.GetTavikPrefs().SaveToRemoteAsync<int32_t>(std::string(key), news.NewsNumber, /*version=*/-1,
                                                                   CancellationToken());
    } catch (const std::exception& error) {
        zoLog::Error(this, error.what());
    }
}

} // namespace orvanta
