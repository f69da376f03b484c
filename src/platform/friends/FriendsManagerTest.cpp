/*
 * Runs FriendsManager against a web server in the same process, with real encryption and
 * compression between them. A test puts the server's JSON into answer, awaits a binding, and then
 * looks at the friends, the FavouriteSquads and the request text kept in asked. FavouriteSquads is
 * one shared instance, so what a test leaves there reaches the next one.
 */
#include "platform/friends/FriendsManager.h"

#include "core/settings/StartSettings.h"
#include "engine/outside/Compression.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/LocalServices.h"
#include "engine/outside/Peer.h"
#include "features/squad/FavouriteSquads.h"
#include "model/rules/RequestHelper.h"
#include "model/rules/TestGame.h"
#include "platform/account/TestUser.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/social/Social.h"
#include "platform/social/SocialPlatformAdapterDummy.h"
#include "sync/records/SquadInfo.h"

namespace orvanta {
namespace {

// The members are built in the order they are declared: game comes before whatever uses its
// container, and friends comes last because it holds references to the four Lazy members above it.
class FriendsManagerTest : public testing::Test {
protected:
    FriendsManagerTest() {
        // The protocol settings are put in place before the cipher is started.
        StartSettings::Set("protocol_key", std::string(64, '7'));
        StartSettings::Set("protocol_iv", std::string(32, '1'));
        game.cipher.Init().Result();
        game.LoadWorld(R"({"user": {"friends": {}}})");
        // The server listens on port 0, which lets the system pick a free port, so the address can
        // be put together only once the server exists.
        game.options.ForcedServerUrl = "http://127.0.0.1:" + std::to_string(server.Port());
        server.On("/", [this](WebQuestion question) -> Task<WebAnswer> {
            // The request is decrypted and then unzipped; the reply goes the opposite way, zipped
            // and then encrypted. The handler reads answer when a request comes, so a test can
            // change it between two bindings.
            asked = GZipHelper::DecompressImmediatelyToString(*game.cipher.DecryptBytes(question.Body)).value();
            co_return WebAnswer{.Body = *game.cipher.Encrypt(Gzip(Bytes(answer.begin(), answer.end())))};
        });
        player.Set_admin_id("0123456789abcdefghijklmn");
        // The Lazy members look into this container, so the bindings must be there before the
        // first binding of friends.
        game.container.Bind<UserInfo>().Instance(player);
        game.container.Bind<RequestHelper>().Instance(requests);
        game.container.Bind<Social>().Instance(social);
        game.container.Bind<ZoIdWebGLLib>().Instance(library);
    }
    // An empty text stands for having no account in that network.
    Ref<Friend> Add(const char* facebook, const char* gameCenter) {
        const auto user = New<User>();
        user->Facebook->UserId = facebook;
        user->GameCenter->UserId = gameCenter;
        const auto known = New<Friend>(user);
        friends.AddFriend(known);
        return known;
    }

    LiveFrames frames;
    // Binding runs two commands, and each has an entry in these rules. The counter is written to
    // the user's friends, which is why the world loaded above has an empty "friends" object.
    TestGame game{R"({"items": {"40101": {"code": 40101, "classes": ["all"]}}, "actions": {"all": {"-1": {
        "set_friends_counter": [{"modifier": "update", "class": "user", "object": "friends", "name": "total",
                                 "value": "@friends"}],
        "set_binded_friends": []}}}})"};
    WebServer server{"127.0.0.1:0"};
    std::string asked, answer;
    Lazy<LibModel> model{game.container};
    TestUser player{game};
    RequestHelper requests{game.gzip, game.crypt, game.options, player};
    SocialPlatformAdapterDummy adapter;
    Social social{adapter, model};
    LoggerOf<ZoIdWebGLLib> logger{game.loggers};
    LocalHostPage page{"not here"};
    ZoIdWebGLLib library{page, logger};
    Lazy<UserInfo> players{game.container};
    Lazy<RequestHelper> requesters{game.container};
    Lazy<Social> socials{game.container};
    Lazy<ZoIdWebGLLib> libraries{game.container};
    FriendsManager friends{players, requesters, socials, libraries};
};

// The record with id 7 matches nobody's id, so Ada comes in as a new friend, and the one without a
// name is skipped. The friend added by hand stays unbound but marked as asked about, hence the
// empty fb_ids in the second request.
TEST_F(FriendsManagerTest, TheServerSaysWhoPlays) {
    Add("fb-1", "gc-1");
    answer = R"({"records": [{"id": 7, "name": "Ada", "fame": 90, "old_fame": 80, "level": 3, "squad_id": 12},
                             {"id": 8, "name": ""}],
                 "records_cnt": 3, "records_cnt_sig": "s",
                 "favorite_squads": [{"id": 5, "name": "Comets", "members_count": 9, "tournament_score": 0}]})";
    EXPECT_FALSE(frames.Await(friends.BindFriendsWithTimeout()));
    EXPECT_NE(asked.find(R"("fb_ids":["fb-1"],"gc_ids":["gc-1"])"), std::string::npos) << asked;
    ASSERT_EQ(friends.UniqueFriends().size(), 1u);
    EXPECT_EQ(friends.UniqueFriends()[0]->Name, "Ada");
    EXPECT_EQ(friends.UniqueFriends()[0]->SquadId, 12);
    const auto squads = FavouriteSquads::Instance().Squads();
    ASSERT_EQ(squads.size(), 1u);
    EXPECT_EQ(squads[0]->members_count, 9);
    // The score in the answer is 0, which shows that a score of zero still counts as registered.
    EXPECT_TRUE(squads[0]->tournament_registered);
    EXPECT_FALSE(FavouriteSquads::Instance().shouldRefresh);
    answer = R"({"records": []})";
    EXPECT_FALSE(frames.Await(friends.BindFriendsWithTimeout()));
    EXPECT_NE(asked.find(R"("fb_ids":[])"), std::string::npos) << "Who was not known is not asked for again.";
    // The second answer names no squads, and the list is emptied all the same.
    EXPECT_TRUE(FavouriteSquads::Instance().Squads().empty());
}

// The missing "records" makes TakeAnswer throw before it clears the squads, so the binding reports
// true and the squad put in beforehand survives.
TEST_F(FriendsManagerTest, AnAnswerWithoutRecordsChangesNothing) {
    answer = R"({"favorite_squads": []})";
    FavouriteSquads::Instance().Add(New<SquadInfo>());
    EXPECT_TRUE(frames.Await(friends.BindFriendsWithTimeout()));
    EXPECT_EQ(FavouriteSquads::Instance().Squads().size(), 1u);
    // Leaves the shared instance empty for the tests that follow.
    FavouriteSquads::Instance().Clear();
}

// Two entries with id 7 count as one player. GameCenter is chosen while the Facebook entry has no
// picture, and Facebook once it has one.
TEST_F(FriendsManagerTest, OneFriendOfSeveralAccountsStandsOnce) {
    const Ref<Friend> facebook = Add("fb", ""), center = Add("", "gc");
    for (const Ref<Friend>& known : {facebook, center}) {
        known->Id = 7;
        known->Name = "Ada";
        known->IsBinded = true;
    }
    EXPECT_EQ(friends.GetUniqUIDsFriendsCount(), 1);
    EXPECT_EQ(friends.UniqueFriends(), std::vector{center});
    facebook->PicURL = "https://pictures.example/ada";
    EXPECT_EQ(friends.UniqueFriends(), std::vector{facebook});
    Add("fb", ""); // It has no id of the server yet, so it is somebody else.
    EXPECT_EQ(friends.Friends().size(), 3u);
    // Equal to the entry just added in its id and all its accounts, so the list stays at three.
    Add("fb", "");
    EXPECT_EQ(friends.Friends().size(), 3u);
    // Takes out both entries named Ada, which leaves the unbound one.
    friends.RemoveFriendByName("Ada");
    EXPECT_EQ(friends.Friends().size(), 1u);
}

} // namespace
} // namespace orvanta
