/*
 * Gathers the player's friends from his networks, asks the server who of them plays, and keeps the
 * result in _friends. Binding first waits for the shared loading task, then sends the ids that
 * BindRequest collects, and TakeAnswer writes the reply into the list and into the shared
 * FavouriteSquads. One player may stand in the list several times, once for a network, so
 * UniqueFriends and GetUniqUIDsFriendsCount fold such entries together and look at bound friends
 * only.
 */
#include "platform/friends/FriendsManager.h"

#include "core/io/HttpTransport.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/draw/Texture.h"
#include "features/squad/FavouriteSquads.h"
#include "model/rules/RequestHelper.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/friends/FriendPictureLoader.h"
#include "platform/social/Social.h"
#include "sync/commands/PlayerActions.h"
#include "sync/records/SquadInfo.h"

namespace orvanta {

Friend::Friend(Ref<orvanta::User> user) : User(std::move(user)) {}
Friend::~Friend() = default;

// Two entries are the same when the server's id and all four network ids agree. One Facebook id
// with server id 7 in one entry and another server id in the second makes two entries, so a change
// of Id changes what counts as a duplicate.
bool Friend::IsSameAs(const Friend& other) const {
    const auto ids = [](const Friend& one) {
        return std::tie(one.Id, one.User->Facebook->UserId, one.User->GameCenter->UserId, one.User->Steam->UserId,
                        one.User->ZoId->UserId);
    };
    return ids(*this) == ids(other);
}

FriendsManager::FriendsManager(Lazy<UserInfo>& userInfo, Lazy<RequestHelper>& requestHelper, Lazy<Social>& social,
                               Lazy<ZoIdWebGLLib>& zoIdLib)
    : _userInfo(userInfo)
    , _requestHelper(requestHelper)
    , _social(social)
    , _zoIdLib(zoIdLib) {}

// ---- The list

void FriendsManager::AddFriend(const Ref<Friend>& added) {
    // A linear search; the entry that came first stays and the new object is dropped. An object
    // already in the list matches itself, so TakeAnswer can pass known friends here without
    // doubling them.
    const bool isKnown = std::ranges::any_of(_friends, [&](const Ref<Friend>& one) { return one->IsSameAs(*added); });
    if (!isKnown) _friends.push_back(added);
}

// Removes each entry with this name, as one player may have several. The finished loading task is
// kept, so a later LoadAllSocialFriends does not bring them back.
void FriendsManager::RemoveFriendByName(std::string_view name) {
    std::erase_if(_friends, [&](const Ref<Friend>& one) { return one->Name == name; });
}

int32_t FriendsManager::GetUniqUIDsFriendsCount() const {
    // The set holds views into the friends' own names, which is enough because the list does not
    // change while counting. Two bound entries named "Ada" count as 1.
    std::set<std::string_view> names;
    for (const Ref<Friend>& one : _friends)
        if (one->IsBinded) names.insert(one->Name);
    return int32_t(names.size());
}

// Somebody may come from several networks: who has a picture goes first, then who comes from a game service.
static Ref<Friend> BestOf(const FriendsManager::List& same) {
    // A lone entry is taken whatever account it has, so a friend with just a ZoId account passes
    // here.
    if (same.size() == 1) return same.front();
    const auto first = [&](auto account) {
        const auto found =
            std::ranges::find_if(same, [&](const auto& one) { return ((*one->User).*account)->Initialized(); });
        return found == same.end() ? Ref<Friend>() : *found;
    };
    // Facebook wins if its entry has a picture or if there is no GameCenter entry; otherwise
    // GameCenter wins. A Facebook entry with an empty PicURL beside a GameCenter one gives the
    // latter.
    const Ref<Friend> facebook = first(&User::Facebook), gameCenter = first(&User::GameCenter);
    return facebook && (!facebook->PicURL.empty() || !gameCenter) ? facebook : gameCenter;
}

FriendsManager::List FriendsManager::UniqueFriends() const {
    // Groups by the server's id, not by name as the count above does. Unbound entries stay out,
    // since they have had no id from the server.
    OrderedMap<int32_t, List> byId;
    for (const Ref<Friend>& one : _friends)
        if (one->IsBinded) byId[one->Id].push_back(one);
    List unique;
    for (const auto& [id, same] : byId)
        if (const Ref<Friend> best = BestOf(same)) unique.push_back(best);
    return unique;
}

// ---- Loading

Task<> FriendsManager::LoadAllSocialFriends() {
    zoLog::Debug(this, "Loading all social friends");
    // The task is stored as soon as it starts, so a second caller during the loading waits for the
    // same run and does not start another.
    if (!_socialFriendsLoaderTask) _socialFriendsLoaderTask = LoadAllSocialFriendsInternal();
    return *_socialFriendsLoaderTask;
}

Task<> FriendsManager::LoadAllSocialFriendsInternal() {
    // Each network has its own try block: if Steam fails, the friends already known to Social are
    // still added and ZoId is still asked.
    try {
        co_await _social.Get().LoadSteamFriends();
    } catch (const std::exception& error) {
        zoLog::Error(this, error.what());
    }
    for (const Ref<User>& user : _social.Get().Friends) {
        const auto known = New<Friend>(user);
        // Steam is dereferenced only for a friend with a Steam id. The result is ignored, because
        // a friend without a picture is still a friend.
        if (!user->Steam->UserId.empty())
            FriendPictureLoader::LoadSteamAvatar(*StaticDependenciesHolder::Steam, *known);
        AddFriend(known);
    }
    try {
        co_await LoadZoIdFriends();
    } catch (const std::exception& error) { // as on every platform but the portal's
        zoLog::Warn(this, error.what());
    }
}

Task<> FriendsManager::LoadZoIdFriends() {
    // The list may be asked for only if the platform names this capability; without it the method
    // ends with a warning and adds nobody.
    const ZoIdSdkAdapterInfoDto info = co_await _zoIdLib.Get().SdkGetInfo();
    if (std::ranges::count(info.Social.Capabilities, EZoIdSdkAdapterInfoSocialCapability::FriendsList) == 0)
        co_return zoLog::Warn(this, "ZoIdLib.Social.Capabilities don't contain FriendsList");
    const ZoIdSdkGetFriendsResultDto found = co_await _zoIdLib.Get().SdkGetFriends();
    zoLog::Info(this, Format("Loaded friends from ZoId. Count: {0}", found.Friends.size()));
    for (const ZoIdSdkGetFriendsResultFriend& one : found.Friends) {
        const auto user = New<User>();
        // Nothing but the id is taken over here; it goes out under "uids" in the next BindRequest.
        user->ZoId->UserId = one.Uid;
        AddFriend(New<Friend>(user));
    }
}

// ---- Binding

Task<bool> FriendsManager::BindFriendsWithTimeout(CancellationToken token) {
    zoLog::Info(this, Format("Starting BindFriends with timeout {0}s", MaxBindFriendsSeconds));
    try {
        // The result tells whether the binding was cut short: false after a normal end, true after
        // a timeout, a cancellation or an exception. An error reply to the request is just logged
        // in BindFriendsUnsafe, so it still gives false.
        const Task<> bind = BindFriendsUnsafe();
        co_await bind.Within(MaxBindFriendsSeconds, TimeKind::Real).With(token);
        // The narrower handlers below come first, because a handler for std::exception ahead of
        // them would take any error derived from it.
        co_return false;
    } catch (const TimeoutError& error) {
        zoLog::Warn(this, Format("Timeout while waiting for friends to bind: {0}", error.what()));
    } catch (const CancelledError&) {
        zoLog::Warn(this, "Cancelled bind friends");
    } catch (const std::exception& error) {
        zoLog::Error(this, Format("Error whiling binding friends {0}", error.what()));
    }
    co_return true;
}

// Sorts the ids of the friends into one list for each network and marks who has been asked about.
// Bound friends are sent again each time; who was asked about and stayed unbound is left out.
Ref<Dictionary> FriendsManager::BindRequest() {
    const auto uids = New<orvanta::List>(), facebook = New<orvanta::List>(), gameCenter = New<orvanta::List>();
    for (const Ref<Friend>& one : _friends) {
        if (one->BindAttempted && !one->IsBinded) continue; // The server did not know him.
        const auto add = [&](const Ref<orvanta::List>& ids, const User::SocialDataBase& account) {
            // An account without an id adds nothing and sets no mark, so a friend with none of the
            // three accounts below stays unmarked.
            if (!account.Initialized()) return;
            ids->Add(account.UserId);
            one->BindAttempted = true;
        };
        add(gameCenter, *one->User->GameCenter);
        add(facebook, *one->User->Facebook);
        add(uids, *one->User->ZoId);
    }
    return New<Dictionary>(Dictionary{{"uid", _userInfo.Get().uniqueIdentifier()},
                                      {"uids", uids},
                                      {"fb_ids", facebook},
                                      {"gc_ids", gameCenter},
                                      {"profiles_data", Value()},
                                      {"platform", int32_t(PlatformHelper::currentPlatform())}});
}

Task<> FriendsManager::BindFriendsUnsafe() {
    zoLog::Debug(this, "Binding friends");
    // The loading must end before BindRequest runs, or the request would miss friends who are
    // still on their way.
    co_await LoadAllSocialFriends();
    const auto answer = co_await _requestHelper.Get().RequestRoute("/bind_friends", Json::Write(Value(BindRequest())));
    if (answer.Response->IsErrored())
        zoLog::Error(this, "Error while binding friends: " + answer.Response->Error);
    else
        TakeAnswer(answer.DataString.value_or(""));
    // Runs after an error reply too, with the count of those bound earlier. An exception from
    // TakeAnswer skips it and goes to the caller.
    New<SetBindedFriends>(GetUniqUIDsFriendsCount())->ExecuteImmediatelyIfChanges();
}

namespace {

// One player in the server's answer. The members bear the names of the JSON keys, so renaming one
// breaks the reading; keys may be missing from the answer.
struct BoundRecord {
    int32_t id = 0, fame = 0, old_fame = 0, level = 0, squad_id = 0, squad_lvl = 0;
    std::string name, social_name, squad_name;
    Ref<Badge> squad_badge;
    Ref<UserParams> user_params;
    BOOST_DESCRIBE_CLASS(BoundRecord, (),
                         (id, fame, old_fame, level, squad_id, squad_lvl, name, social_name, squad_name, squad_badge,
                          user_params),
                         (), ())
};

struct BindAnswer {
    std::vector<Ref<SquadInfo>> favorite_squads;
    std::vector<BoundRecord> records;
    int32_t records_cnt = 0;
    std::string records_cnt_sig; // of the count; passed back as it came
    BOOST_DESCRIBE_CLASS(BindAnswer, (), (favorite_squads, records, records_cnt, records_cnt_sig), (), ())
};

// Overwrites all that the server tells and leaves the network accounts alone. As Id changes,
// IsSameAs compares the friend by his new id from here on.
void UpdateBoundFriend(Friend& one, const BoundRecord& record) {
    one.Id = record.id;
    one.Fame = record.fame;
    one.OldFame = record.old_fame;
    one.Level = record.level;
    one.Name = record.name;
    one.SocialName = record.social_name;
    one.SquadId = record.squad_id;
    one.SquadLvl = record.squad_lvl;
    one.SquadName = record.squad_name;
    one.SquadBadge = record.squad_badge;
    one.UserParams = record.user_params;
    one.IsBinded = true;
}

} // namespace

void FriendsManager::TakeAnswer(const std::string& text) {
    const std::optional<BindAnswer> answer = Json::ReadRecord<BindAnswer>(text);
    // The text is read a second time as plain JSON because the record cannot tell a missing
    // "records" from an empty one: {"records": []} passes, {"favorite_squads": []} throws. The
    // check comes before any change, so a bad answer leaves friends and squads as they were.
    const Value fields = Json::Read(text);
    if (!answer || !(*fields.AsDictionary())["records"].AsList())
        throw FormatError("The server has not said who the friends are");
    for (const BoundRecord& record : answer->records) {
        if (record.name.empty()) continue;
        const auto known = std::ranges::find(_friends, record.id, [](const Ref<Friend>& one) { return one->Id; });
        // Holds its own reference, so AddFriend may grow the vector without harm to it. A record
        // whose id nobody has becomes a new friend.
        const Ref<Friend> one = known == _friends.end() ? New<Friend>(_social.Get().GetUser()) : *known;
        UpdateBoundFriend(*one, record);
        // Must follow the update, as the comparison in AddFriend needs the new id.
        AddFriend(one);
    }
    FavouriteSquads& favourites = FavouriteSquads::Instance();
    favourites.Clear();
    for (const Ref<SquadInfo>& squad : answer->favorite_squads) {
        // The presence of a score decides, not its value: a score of 0 means registered.
        squad->tournament_registered = squad->tournament_score.has_value();
        favourites.Add(squad);
    }
    favourites.shouldRefresh = false;
    // The server's count is passed on only if it is no smaller than our own. With one bound name,
    // 3 goes through and 0 does not.
    if (answer->records_cnt >= GetUniqUIDsFriendsCount())
        New<SetFriendsCounter>(answer->records_cnt, answer->records_cnt_sig)->ExecuteImmediatelyIfChanges();
}

} // namespace orvanta
