/*
 * Plans the player's reminders and hands them to the notifications manager, which
 * InitializeManager fits with channels and a platform. ProcessPushes cancels the old plan, lets
 * the Add methods fill one list, and passes it to ProcessAndInstallPushes, which drops what is
 * past and schedules the rest. The scan of the base has to come before the harvester, collector
 * and army reminders, since they use what it found. Pushes asked for by the rules wait in
 * _modifiersPushes until the next planning. Apart from that, a token for remote pushes is
 * requested once and sent to the server.
 */
#include "platform/pushes/PushManager.h"

#include "app/root/AppGlobalState.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "config/texts/PushManagerMessages.h"
#include "config/texts/ShareStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/DebugTool.h"
#include "engine/base/Container.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/micropass/MicroPassHelper.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/squadevents/SquadEventHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/pushes/AndroidNotificationsPlatform.h"
#include "platform/pushes/GameNotificationsManager.h"
#include "platform/pushes/PushDelegates.h"
#include "platform/pushes/PushManager.ObjectScan.h"
#include "platform/pushes/ServersideLocalPushes.h"
#include "platform/social/Steam.h"
#include "platform/social/UwpHelper.h"
#include "platform/statistics/StatSender.h"
#include "sync/commands/PlayerActions.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

using Messages = GlobalConstants::PushManagerMessages;

GameNotificationsManager& PushManager::Notifications() const {
    return _container.Get<GameNotificationsManager>();
}

// The first matching platform wins. If none matches, Platform keeps its default and Initialize has
// to do with that.
void PushManager::InitializeManager() {
    GameNotificationsManager& notifications = Notifications();
    GameNotificationsManager::GameNotificationManagerInitializeParams parameters;
    // Both channels have to exist before the references are taken; growing the vector later would
    // leave loud and silent dangling.
    parameters.AndroidChannels.resize(2);
    GameNotificationChannel& loud = parameters.AndroidChannels[0];
    loud.Id = ChannelId;
    loud.Name = "Default Game Channel";
    loud.Description = "Generic notifications";
    GameNotificationChannel& silent = parameters.AndroidChannels[1];
    // SetSilentChannel puts this same id into a push's Group, so the two have to agree.
    silent.Id = SilentChannelId;
    silent.Name = "Default Game Channel Silent";
    silent.Description = "Generic notifications, but silent";
    silent.Style = NotificationStyle::NoSound;

    if (PlatformHelper::IsMailRu()) {
        parameters.Platform = std::make_unique<SteamNotificationsPlatform>(std::make_shared<MailRuPushManager>());
    } else if (PlatformHelper::IsSteam()) {
        parameters.Platform = std::make_unique<SteamNotificationsPlatform>(
            std::make_shared<SteamPushManager>(_container.Get<ServersideLocalPushes>()));
        notifications.mode = OperatingMode::Queue; // It takes only whole lists.
    } else if (PlatformHelper::IsZoIdWebGlPlatform()) {
        parameters.Platform = std::make_unique<WebGLNotificationsPlatform>(std::make_shared<WebGlPushManager>(
            _container.Get<LoggerOf<WebGlPushManager>>(), _container.Get<ServersideLocalPushes>(),
            _container.Get<ZoIdWebGLLib>()));
    } else if (PlatformHelper::IsWsaPlatformOrEditor()) {
        parameters.Platform =
            std::make_unique<WsaNotificationsPlatform>(std::make_shared<WsaPushManager>(_container.Get<UwpHelper>()));
    }
    notifications.Initialize(std::move(parameters));
}

// What the rules registered stays in _modifiersPushes, so the next ProcessPushes can plan it
// again.
void PushManager::CancelAllScheduledNotifications() {
    zoLog::Debug(this, "CancelAllScheduledNotifications");
    Notifications().CancelAllNotifications();
}

// Planning anew

void PushManager::Guarded(std::string_view what, const std::function<void()>& add) {
    // Pushes that were added to a list before the throw remain in it; only the rest of this step
    // is lost.
    try {
        add();
    } catch (...) {
        zoLog::Error("PushManager", "No reminder of " + std::string(what), std::current_exception());
    }
}

void PushManager::ProcessPushes() {
    const AppState state = Holder::AppGlobalState->AppState;
    // Returns before anything is cancelled, so the earlier plan stays in force during a battle or
    // a replay.
    if (state == AppState::Battle || state == AppState::Replay) return;
    zoLog::Debug(this, "Processing pushes");
    CancelAllScheduledNotifications();
    // SetAsteroidData adds to the sums it finds, so without this a second planning would count
    // each asteroid twice.
    _allHarvestersData.Clear();
    _allAsteroidsData.Clear();

    LibModel& model = *Holder::LibModel;
    Pushes pushes;
    // The scan keeps a reference to the list, so what it finds lands directly among the other
    // pushes.
    ObjectScan scan(pushes);
    Guarded("the shield", [&] { AddShieldRunOutNotification(pushes); });
    if (model.our_world && (*model.our_world)["map"].AsDictionary()) {
        // The scan reads whichever world is current, so the player's own is made current for its
        // duration. Without a loaded map it is left out, and the steps that use its results find
        // them empty.
        model.ExecuteOnWorld(model.our_world, [&] { ScanObjects(scan); });
        Guarded("an offer", [&] { AddSpecialDeduvaPush(pushes); });
    }
    // Has to follow the scan, which fills the two maps that are read here.
    Guarded("the harvesters", [&] { AddHarvestersPushes(pushes); });
    if (scan.collectTime) AddPush(pushes, *scan.collectTime, Messages::ResourcesNeedToBeCollectedMessage);
    Guarded("the tutorial", [&] { AddTutorialPush(pushes); });
    Guarded("the campaigns", [&] { AddAsteroidsCampaignPushes(pushes); });
    Guarded("the video", [&] { AddVideoPush(pushes); });
    Guarded("the rest points", [&] { AddRestPointPushes(pushes); });
    // Needs the scan's end times of factories and heroes, and the hero pushes that it set aside.
    Guarded("the army", [&] { AddArmyPushes(pushes, scan); });
    AddComeBackPushes(pushes);
    Guarded("the pass", [&] { AddOrvantaPassPushes(pushes); });
    Guarded("the tournament", [&] { AddSquadsTournamentsPushes(pushes); });
    Guarded("the small passes", [&] { AddMicroPassesPushes(pushes); });
    AddModifiersPushes(pushes);
    // Comes last, because the night channel and the scheduling are applied to the finished list.
    ProcessAndInstallPushes(pushes);
}

// The delay in seconds is turned into a moment of the device's local clock here. Later steps
// compare that moment with the local time and take the night hour from it. A negative delay gives
// a moment in the past.
Ref<IGameNotification> PushManager::Push(int32_t delay, std::string_view text, std::string_view title) const {
    const Ref<IGameNotification> push = Notifications().CreateNotification();
    push->DeliveryTime = DateTime::LocalNow() + TimeSpan::FromSeconds(delay);
    push->Body = text;
    push->Title = title;
    return push;
}

void PushManager::AddPush(Pushes& pushes, int32_t delay, std::string_view text, std::string_view title) const {
    pushes.push_back(Push(delay, text, title));
}

// Even the replacement can turn out empty when its text is missing, so the callers check the
// result before they use it.
std::string PushManager::CommanderName() {
    const std::string& name = Holder::UserInfo->userName();
    return name.empty() ? L10N::GetLocalizedL10NInfo("sqmrlv_commander") : name;
}

// All times that a world or the configuration names are the server's.
static int32_t SecondsFrom(int32_t serverTime) {
    return Holder::SyncQueue->secondsFrom(serverTime);
}

// Reads the player's own world whichever one is current. The reminders that use it run outside
// ExecuteOnWorld and depend on that.
static int32_t OwnValue(std::string_view p1, std::string_view p2, std::string_view p3) {
    return Holder::LibModel->GetFromOurWorldNoDry(p1, p2, p3);
}

// False also means that the configuration isn't loaded. AddTutorialPush therefore can't simply
// negate this and asks for each condition itself.
static bool TutorialIsCompleted() {
    return Holder::ConfigLoader->ConfigLoaded() && Holder::LibModel->TutorialCompleted();
}

void PushManager::AddShieldRunOutNotification(Pushes& pushes) const {
    const int32_t left = SecondsFrom(OwnValue(WorldSections::User, "other", "shield"));
    // The reminder comes half an hour before the end: with 5000 seconds left it is due in 3200. A
    // shield with less than 1800 left gets none.
    if (left < ShieldSecondsToNotify) return;
    AddPush(pushes, left - ShieldSecondsToNotify, Messages::ShieldIsAboutToRunOut,
            GlobalConstants::ShareStrings::FBInGameTitle);
}

void PushManager::AddSpecialDeduvaPush(Pushes& pushes) const {
    const int32_t left = SecondsFrom(OwnValue(WorldSections::User, "special_deduva", "special_deduva_at"));
    const std::string name = CommanderName();
    const std::string_view text = Messages::RecommendSpecialDeduva;
    if (left >= 1 && !name.empty() && !text.empty()) AddPush(pushes, left, FormatOrAsIs(text, name));
}

void PushManager::AddTutorialPush(Pushes& pushes) const {
    LibModel& model = *Holder::LibModel;
    if (!model.OurWorldLoaded() || !Holder::ConfigLoader->ConfigLoaded() || model.TutorialCompleted()) return;
    // Counted from the moment of planning, so each new planning pushes it ten minutes ahead again.
    AddPush(pushes, TUTOR_NOT_COMPLETED_NOTIFY, Messages::TutorNotCompletedMessage);
}

// Each asteroid can give two reminders, one when its campaign begins and one three hours before it
// ends. Those without a name, or that need a higher command center than the player has, are passed
// over.
void PushManager::AddAsteroidsCampaignPushes(Pushes& pushes) const {
    constexpr int32_t twoWeeks = 1209600;
    if (!TutorialIsCompleted()) return;
    const ConfigLoader::Codes* codes = Holder::ConfigLoader->ClassToCode.Find(ObjectClasses::Asteroid);
    if (!codes) return;
    for (const std::string& code : *codes) {
        const Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
        if (!item) continue;
        const auto number = [&](std::string_view key) { return DictionaryUtils::GetIntOrDefault(item, key, 0); };
        const std::string name = L10N::GetLocalizedL10NInfo(Format("asteroid_{0}", number("code")));
        if (name.empty() || Holder::LibModel->GetCommandCenterLevel() < number("CommandCenterLevel")) continue;
        const auto add = [&](int32_t delay, std::string_view format) {
            const std::string text = FormatOrAsIs(format, name);
            AddPush(pushes, delay, text, text);
        };
        // A campaign that has begun already, or is two weeks or more away, isn't announced.
        if (const int32_t begin = SecondsFrom(number("campaign_start")); begin > 0 && begin < twoWeeks) {
            add(begin, Messages::AsteroidInvasionBegin);
        }
        // Leaves out only the reminder of the end; that of the beginning has been added above.
        if (OwnValue(WorldSections::User, "campaign", (*item)["campaign_id"].ToText()) > 0) continue; // He has won it.
        // An end in 20000 seconds is told of in 9200. With three hours or less to go the moment
        // for it has passed.
        if (const int32_t end = SecondsFrom(number("campaign_end")); end > THREE_HOURS && end < twoWeeks) {
            add(end - THREE_HOURS, Messages::AsteroidInvasionEnd);
        }
    }
}

void PushManager::AddVideoPush(Pushes& pushes) const {
    // Any other status of this quest, the missing one included if it reads as 0, gives no
    // reminder.
    if (OwnValue(WorldSections::Quests, "3151", "status") != 1) return;
    AddPush(pushes, MIN_TIME_VIDEO_PUSH_SEC,
            FormatOrAsIs(Messages::DeduvaForVideo.Text(), Holder::UserInfo->userName()));
}

// Tells of the next point and of the one after it. With no points, next_at in 100 seconds and an
// interval of 3600, the first push is due in 100 and the second in 3700. With one point only the
// second text is used, and it is due in 100.
void PushManager::AddRestPointPushes(Pushes& pushes) const {
    const std::string name = CommanderName();
    if (!Holder::LibModel->OurWorldLoaded() || name.empty()) return;
    const int32_t count = OwnValue(WorldSections::User, "rest_points", "count"),
                  next = OwnValue(WorldSections::User, "rest_points", "next_at");
    const std::string_view first = Messages::FirstRestPoint, second = Messages::SecondRestPoint;
    if (count == 0 && !first.empty()) AddPush(pushes, SecondsFrom(next), FormatOrAsIs(first, name));
    // With the maximum reached no further point is coming, so next_at isn't used.
    if (count >= ConfigConstants::max_rest_points || second.empty()) return;
    const int32_t full = count >= 1 ? next : next + ConfigConstants::rest_point_interval;
    AddPush(pushes, SecondsFrom(full), FormatOrAsIs(second, name));
}

// The army is ready when its last unit and its last hero are. Without work in a factory each hero is told of alone.
void PushManager::AddArmyPushes(Pushes& pushes, const ObjectScan& scan) const {
    const std::string_view text = Messages::ArmyIsReadyForAttack;
    // Factories done in 900 seconds and heroes in 1200 give one push in 1200, and the pushes of
    // the single heroes are left out. If the army text is empty, the heroes are told of one by one
    // even with work in a factory.
    if (scan.lastFactoryEndTime >= 1 && !text.empty()) {
        AddPush(pushes, std::max(scan.lastFactoryEndTime, scan.lastHeroEndTime), text);
    } else {
        pushes.insert(pushes.end(), scan.heroesReadyPushes.begin(), scan.heroesReadyPushes.end());
    }
}

// After one, three, five, seven and fourteen days. Since each planning cancels the old one, the
// days count from the latest planning.
void PushManager::AddComeBackPushes(Pushes& pushes) const {
    AddPush(pushes, FIRST_NOTICE_PUSH, Messages::ComeBack1);
    AddPush(pushes, SECOND_NOTICE_PUSH, Messages::ComeBack2);
    AddPush(pushes, THIRD_NOTICE_PUSH, Messages::ComeBack3);
    AddPush(pushes, FOURTH_NOTICE_PUSH, Messages::ComeBack4);
    AddPush(pushes, FIFTH_NOTICE_PUSH, Messages::ComeBack5);
}

void PushManager::AddOrvantaPassPushes(Pushes& pushes) const {
    constexpr int32_t hour = 3600, threeDays = 259200;
    if (!TutorialIsCompleted() || !OrvantaPassHelper::GoldenPassBought()) return;
    // The reminder is due an hour after the season's end, so it can still be planned within that
    // hour.
    if (const int32_t left = SecondsFrom(OrvantaPassHelper::GetSeasonTill() + hour); left > 0) {
        AddPush(pushes, left, Messages::OrvantaPassSeason, Messages::OrvantaPassSeasonTitle);
    }
    if (OrvantaPassHelper::CanClaimAnyReward()) {
        AddPush(pushes, threeDays, Messages::OrvantaPassReward, Messages::OrvantaPassRewardTitle);
    }
}

void PushManager::AddSquadsTournamentsPushes(Pushes& pushes) const {
    // Normally twelve hours ahead of the start; a test server can shorten that to five minutes.
    const int32_t before = Feature::TestServer() && DebugTool::AddTournamentPushBeforeStart5min ? 300 : 43200;
    if (!Holder::LibModel->TutorialCompleted()) return;
    const Ref<SquadTournamentData> data = Holder::SquadEventHelper->GetCurrentSquadTournamentData();
    // A start date of 0 counts as no tournament. The squad must also take part in it, and it must
    // not be finished.
    if (!data || data->TournamentStartDate == 0 || data->EventState == SquadTournamentData::EventStates::Finished ||
        data->SquadState != SquadTournamentData::SquadStates::Participates) {
        return;
    }
    // A start in 50000 seconds is told of in 6800. The end is checked on its own below, so its
    // reminder is planned even when this one is already past.
    if (const int32_t left = SecondsFrom(data->TournamentStartDate - before); left > 0) {
        AddPush(pushes, left, Messages::SquadTournamentCommingMessage, Messages::SquadTournamentCommingTitle);
    }
    if (const int32_t left = SecondsFrom(data->TournamentEndDate); left > 0) {
        AddPush(pushes, left, Messages::SquadTournamentRewardMessage, Messages::SquadTournamentRewardTitle);
    }
}

void PushManager::AddMicroPassesPushes(Pushes& pushes) const {
    // The times aren't checked here; a push whose moment has passed is sorted out before
    // scheduling.
    for (const auto& push : Holder::MicroPassHelper->LuaGetGetLocalPushesData().Pushes) {
        AddPush(pushes, SecondsFrom(push.At), push.Message.Text());
    }
}

// A one-time push enters a single plan and is then forgotten, so the next planning cancels it
// without adding it again. The others stay registered with the delivery time they got at
// registration, and once that is past they are no longer scheduled.
void PushManager::AddModifiersPushes(Pushes& pushes) {
    std::vector<std::string> done;
    for (const auto& [id, push] : _modifiersPushes) {
        pushes.push_back(push.Notification);
        if (push.OneTimePush) done.push_back(id);
    }
    // Removal waits until the loop is over, so that the map isn't changed while it is walked.
    for (const std::string& id : done) _modifiersPushes.Remove(id);
}

void PushManager::SetSilentChannel(const Pushes& pushes) {
    if (ConfigConstants::push_disable_sound_at_night != 1) return;
    for (const Ref<IGameNotification>& push : pushes) {
        if (!push->HasDeliveryTime()) continue;
        const int32_t hour = push->DeliveryTime.Hour();
        // The start hour belongs to the night and the end hour doesn't: from 0 to 8, a push at
        // 7:59 is silent and one at 8:00 is not. The start has to be the smaller number of the
        // two.
        if (hour < ConfigConstants::push_night_local_start || hour >= ConfigConstants::push_night_local_end) continue;
        push->Group = SilentChannelId;
    }
}

void PushManager::ProcessAndInstallPushes(const Pushes& pushes) {
    // The channel has to be chosen before a push is scheduled.
    SetSilentChannel(pushes);
    std::string log = "ProcessAndInstallPushes";
    const DateTime now = DateTime::LocalNow();
    for (const Ref<IGameNotification>& push : pushes) {
        if (PlatformHelper::IsAnyAndroid()) {
            push->SmallIcon = "ic_notice_small";
            push->LargeIcon = "ic_notice";
        }
        // This is where times already past are dropped, on which the Add methods count. A hero who
        // recovered ten seconds ago has a delay of -10 and ends here.
        if (push->DeliveryTime < now) continue;
        log += "\nScheduling notification: " + push->ToLogString();
        // The cast gives null for notifications of other platforms, which are left as they are.
        if (auto* android = dynamic_cast<AndroidGameNotification*>(push.get())) android->BigText = true;
        Guarded("something", [&] { Notifications().ScheduleNotification(push); });
    }
    zoLog::Debug(this, log);
}

// What the rules ask for

void PushManager::RegisterPush(const Dictionary& modifierParams) {
    // Writes an error for each missing key, so the order of the checks decides which one is
    // logged.
    const auto lacks = [&](const char* key) {
        if (modifierParams.Contains(key)) return false;
        zoLog::Error(this, Format("params_ doesn't contain {0} property", key));
        return true;
    };
    if (lacks("at")) return;
    const std::optional<int32_t> at = Strings::ParseInt(modifierParams["at"].ToText());
    if (!at) return zoLog::Error(this, "\"at\" of a push is no number: " + modifierParams["at"].ToText());
    // A time below 1 ends this quietly, before the other keys are asked for.
    if (*at < 1 || lacks("id") || lacks("text")) return;

    std::string text = L10N::GetLocalizedOrInputValue(modifierParams["text"].ToText());
    if (const Value* arguments = modifierParams.Find("args")) {
        // The arguments come as one text divided by commas, so a single argument can't contain a
        // comma.
        text = L10N::GetPluralized(text, Strings::Split(arguments->ToText(), ','));
    }
    const Value* oneTime = modifierParams.Find("one_time_push");
    // The delivery time is fixed now, not when the push is planned. Without "one_time_push" the
    // push counts as one-time.
    const ModifierPush push{Push(SecondsFrom(*at), text, text), !oneTime || oneTime->ToBool()};
    const std::string id = modifierParams["id"].ToText();
    zoLog::Debug(this, "Registering new local push: " + id);
    _modifiersPushes.Set(id, push);
}

// Takes the push out of later plans only. If it is scheduled already, it stays so until the next
// cancelling.
void PushManager::ResetPush(const Dictionary& modifierParams) {
    if (!modifierParams.Contains("id")) return zoLog::Error(this, "params_ doesn't contain id property");
    _modifiersPushes.Remove(modifierParams["id"].ToText());
}

// The token of the platform, by which the server reaches this device

Task<> PushManager::RegisterForRemotePushes() {
    // The flag is set before the wait below, so a second call in the meantime returns at once. It
    // isn't cleared on failure, so an empty token isn't asked for again. A demo or replay checker
    // leaves before touching it.
    if (PlatformHelper::IsDemoOrReplayChecker || std::exchange(_isRegisteredForRemotePushes, true)) co_return;
    zoLog::Info(this, "Requesting push token");
    Holder::StatSender->SendRegisterRequestForRemotePushes();
    Token = co_await Notifications().RegisterForRemoteNotifications();
    Holder::StatSender->SendRegisteredForRemotePushes(Token);
    // On Steam the user's id takes the place of the token, after the statistics have got what the
    // platform returned.
    if (PlatformHelper::IsSteam()) Token = Holder::Steam->SteamUserId();
    if (!Token.empty()) {
        zoLog::Debug(this, "The push token will be sent to the server");
        PushTokenReceived(Token);
        SendSocialTokensGameAction(Token);
    } else if (!PlatformHelper::IsEditor()) {
        zoLog::Warn(this, "Error registering for remote pushes");
    }
}

void PushManager::SendSocialTokensGameAction(const std::string& token) {
    SocialTokensParams tokens;
    // Amazon has to be asked for first, because the next check covers it too and would file its
    // token under Android.
    if (PlatformHelper::IsAmazon()) {
        tokens.AmazonToken = token;
    } else if (PlatformHelper::IsAmazonOrAndroid()) {
        tokens.AndroidToken = token;
    } else if (PlatformHelper::IPhonePlayer()) {
        tokens.IOSToken = token;
    } else if (PlatformHelper::IsWsaPlatformOrEditor()) {
        tokens.Wp8Token = token;
    } else if (PlatformHelper::IsSteam()) {
        tokens.SteamToken = token;
    } else if (PlatformHelper::IsZoIdWebGlPlatform()) {
        tokens.WebData = token;
    } else {
        // On an unknown platform no action is created, so nothing is sent.
        return zoLog::Error("PushManager",
                            "A push token can't be used on " + PlatformHelper::currentPlatformWithSuffics());
    }
    New<SocialTokens>(tokens)->ExecuteImmediatelyIfChanges();
}

} // namespace orvanta
