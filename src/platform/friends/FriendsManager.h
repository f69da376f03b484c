#pragma once

#include "engine/base/tasks/Task.h"
#include "platform/friends/Friend.h"

namespace orvanta {

class RequestHelper;
class Social;
class UserInfo;
class ZoIdWebGLLib;

// The player's friends from all his accounts. Binding tells the server of them, and it answers who they are in the game
// and which squads the player has marked.
class FriendsManager {
public:
    static constexpr float MaxBindFriendsSeconds = 5;
    using List = std::vector<Ref<Friend>>;

    FriendsManager(Lazy<UserInfo>& userInfo, Lazy<RequestHelper>& requestHelper, Lazy<Social>& social,
                   Lazy<ZoIdWebGLLib>& zoIdLib);

    const List& Friends() const { return _friends; }
    List UniqueFriends() const; // the bound ones, each once
    int32_t GetUniqUIDsFriendsCount() const;
    void AddFriend(const Ref<Friend>& added); // nobody comes in twice
    void RemoveFriendByName(std::string_view name);

    Task<> LoadAllSocialFriends();                                   // once for the whole run
    Task<bool> BindFriendsWithTimeout(CancellationToken token = {}); // true: it did not come to an end
    Task<> BindFriendsUnsafe();

private:
    Task<> LoadAllSocialFriendsInternal();
    Task<> LoadZoIdFriends();
    Ref<Dictionary> BindRequest();
    void TakeAnswer(const std::string& text);

    Lazy<UserInfo>& _userInfo;
    Lazy<RequestHelper>& _requestHelper;
    Lazy<Social>& _social;
    Lazy<ZoIdWebGLLib>& _zoIdLib;
    List _friends;
    std::optional<Task<>> _socialFriendsLoaderTask;
};

} // namespace orvanta
