/*
 * Runs the client against a real server in the same process, over the loopback address. The
 * fixture connects both ends; the server's side notes the id and payload of each call and replies
 * with the bytes in answer, which a test may change between calls. Waiting goes through frames,
 * which is given either a task or a condition. Ids are compared with fixed numbers, so a renamed
 * call or broadcast is noticed here.
 */
#include "net/hub/GameHubClient.h"

#include "engine/base/Log.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/Peer.h"
#include "net/hub/AccountServiceClient.h"
#include "net/hub/IGameHubReceiver.h"
#include "net/messages/ChatMessages.h"
#include "net/messages/DonationMessages.h"
#include "net/messages/InstantReplayMessages.h"
#include "net/messages/KeyValueMessages.h"
#include "net/messages/NoticeMessages.h"
#include "net/messages/SignInMessages.h"
#include "net/messages/SquadWarMessages.h"
#include "net/messages/StatisticsMessages.h"
#include "net/messages/SyncMessages.h"
#include "net/messages/SystemInformationRequest.h"
#include "net/messages/TopMessages.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using namespace Halvex;

// What servers know of the contract: in the order of the calls and broadcasts.
constexpr int32_t callIds[] = {-636003317,  754078027,  713174920,   -1362281614, 1628070632, 1441655762, 2142761129,
                               -1591299636, 1040207403, -1457458633, 885187516,   256171566,  797448747,  954553607,
                               654603436,   -34707833,  -1610843198, 606341243,   647772099,  907603756,  -467149494,
                               248369806,   1094255544, 1769886479,  380542220,   1298098660, 1568661903};
// Written out and not computed by MethodId: otherwise a changed name or hash would change both
// sides alike and the tests would still pass.
constexpr int32_t broadcastIds[] = {2098022118, 639632440,   -1702600536, 1440296605,  1491966802,
                                    1288554102, 235131894,   -133120387,  1339879071,  -983398849,
                                    1727744454, -2041429054, -1829975837, -1931613207, 1693506122,
                                    2146722129, 1497489398,  -449140799,  -1678796769, 676619963};

// Each method notes its own name. The broadcast test hashes that text and compares it with the id
// it sent, which proves that the id led to the right method. The text therefore has to match the
// method's name exactly.
class Receiver : public IGameHubReceiver {
public:
    void OnUserOnlineInSquadGroup(const UserJoinedResponse&) override { Heard.push_back("OnUserOnlineInSquadGroup"); }
    void OnUserOfflineInSquadGroup(const UserLeftResponse&) override { Heard.push_back("OnUserOfflineInSquadGroup"); }
    void OnChatNewMessageInSquadChat(const ChatAddMessageResponse&) override {
        Heard.push_back("OnChatNewMessageInSquadChat");
    }
    void OnChatNewMessageInGlobalChat(const ChatAddMessageResponse&) override {
        Heard.push_back("OnChatNewMessageInGlobalChat");
    }
    void OnOnlineUpdated(const OnlineUpdateResponse&) override { Heard.push_back("OnOnlineUpdated"); }
    void OnUnitDonatedToSomeone(const UnitDonatedToSomeoneResponse&) override {
        Heard.push_back("OnUnitDonatedToSomeone");
    }
    void OnUnitDonatedToUs(const UnitDonatedToUsResponse&) override { Heard.push_back("OnUnitDonatedToUs"); }
    void OnSquadKicked(const SquadKickedResponse&) override { Heard.push_back("OnSquadKicked"); }
    void OnSquadJoined(const SquadJoinedResponse&) override { Heard.push_back("OnSquadJoined"); }
    void OnSquadLeft(const SquadLeftResponse&) override { Heard.push_back("OnSquadLeft"); }
    void OnSquadChanged(const SquadChangedResponse&) override { Heard.push_back("OnSquadChanged"); }
    void OnSquadWarBattle(const SquadWarBattleResponse&) override { Heard.push_back("OnSquadWarBattle"); }
    void OnSquadWarStateChanged(const SquadWarStateChangedResponse&) override {
        Heard.push_back("OnSquadWarStateChanged");
    }
    void OnForceDisconnect(const ForceDisconnectResponse&) override { Heard.push_back("OnForceDisconnect"); }
    void OnForceReload(const ForceReloadResponse&) override { Heard.push_back("OnForceReload"); }
    void OnInGameNotice(const InGameNoticeResponse&) override { Heard.push_back("OnInGameNotice"); }
    void OnInstantReplayStart(const InstantReplayStartResponse&) override { Heard.push_back("OnInstantReplayStart"); }
    void OnInstantReplaySubscribeFromUser(const InstantReplaySubscribeFromUserRequest&) override {
        Heard.push_back("OnInstantReplaySubscribeFromUser");
    }
    void OnInstantReplayUpdate(const InstantReplayUpdateForUserRequest&) override {
        Heard.push_back("OnInstantReplayUpdate");
    }
    void OnInstantReplayBattleMessage(const InstantReplayBattleMessageData&) override {
        Heard.push_back("OnInstantReplayBattleMessage");
    }

    // In the order of arrival, which the broadcast test relies on.
    std::vector<std::string> Heard;
};

// Makes each call once, in the order of callIds, as the ids are compared by position. Forget drops
// the tasks, so the calls go out without waiting for one another. An empty pair of braces is a
// request with its defaults.
template <class Hub> void CallAll(Hub& hub) {
    hub.ChatSquadAddMessageAsync({}).Forget();
    hub.ChatSquadHistoryAsync({}).Forget();
    hub.ChatGlobalChatAddMessageAsync({}).Forget();
    hub.ChatGlobalChatHistoryAsync({}).Forget();
    hub.TranslateMessageAsync({}).Forget();
    hub.Login().Forget();
    hub.Ping().Forget();
    hub.DonateUnit({}).Forget();
    hub.InstantReplaySubscribe({}).Forget();
    hub.InstantReplayStart({}).Forget();
    hub.InstantReplayUpdate({}).Forget();
    hub.InstantReplayBattleMessage({}).Forget();
    hub.PrefGetKey({}).Forget();
    hub.PrefCreateOrUpdateKey({}).Forget();
    hub.PrefListKeys({}).Forget();
    hub.PrefListUpdatedKeys({}).Forget();
    hub.PrefGetUpdatedKey({}).Forget();
    // Two different small numbers, so that the payload also shows their order.
    hub.GetSquadWarInfo(SquadWarId(7), SquadId(9)).Forget();
    hub.GetSquadWarInfoData({}).Forget();
    hub.SendStatistics({}).Forget();
    hub.SendDeviceStatistics({}).Forget();
    hub.SyncQueueTransportAsync({}).Forget();
    hub.SyncQueueActiveTransportAsync({}).Forget();
    hub.TopSquads().Forget();
    hub.SquadChallengeStatus().Forget();
    hub.TopUsers().Forget();
    hub.TopSquadsForMicropass({}).Forget();
}

class GameHubClientTest : public testing::Test {
protected:
    // The handlers are set before the client connects, since connecting already needs the stream's
    // handler.
    GameHubClientTest() {
        // The byte 0xc0 is nil in MessagePack: a refused sign-in is answered with no message at
        // all, not with an error.
        server.OnUnary("/IAccountService/SignInAsync", [this](Bytes request, const CallHeaders&) {
            signIn = DecodeMessage<SignInRequest>(request);
            SignInResponse answer;
            answer.UserId = UserUid("u1");
            answer.Token = AuthToken("t1");
            return Task<Bytes>::Done(deny ? Bytes{0xc0} : EncodeMessage(answer));
        });
        // The peer is kept in the fixture so that tests can broadcast through it. The inner
        // function reads answer anew for each call, so a change made by a test holds from the next
        // call on.
        server.OnStream(std::string(GameHubClient::Path), [this](DuplexCall call) {
            peer = New<HubPeer>(std::move(call), [this](int32_t id, Bytes payload) {
                asked.push_back(id);
                payloads.push_back(ToHex(payload));
                return Task<Bytes>::Done(answer);
            });
            return peer->Run();
        });
        hub = New<GameHubClient>(receiver, loggers.Get("hub"));
        frames.Await(hub->Connect(channel, std::string(GameHubClient::Path), {}));
        // Connect may end before the server's handler has stored the peer, and a test may use the
        // peer at once.
        frames.Until([this] { return peer != nullptr; });
    }

    LiveFrames frames;
    // Port 0 lets the system choose a free one. The channel below asks for the chosen port in its
    // initializer, so the server has to be declared before it.
    RpcServer server{"127.0.0.1:0"};
    Ref<RpcChannel> channel = RpcChannel::Open("http://127.0.0.1:" + std::to_string(server.Port()));
    LoggerFactory loggers;
    Receiver receiver;
    Ref<HubPeer> peer;
    // Declared after the receiver and the loggers, so this reference is given up before they are
    // destroyed; the client refers to both.
    Ref<GameHubClient> hub;
    std::optional<SignInRequest> signIn;
    bool deny = false;
    std::vector<int32_t> asked;
    std::vector<std::string> payloads;
    // Nil, which is enough for calls without a result such as Ping.
    Bytes answer{0xc0};
};

// The answer 0x90 is an empty array, a message without any fields, so the same byte can serve
// calls with different results.
TEST_F(GameHubClientTest, CallsByTheIdsThatServersKnow) {
    answer = {0x90};
    CallAll(*hub);
    ASSERT_TRUE(frames.Until([this] { return asked.size() == std::size(callIds); }));
    EXPECT_EQ(asked, std::vector(std::begin(callIds), std::end(callIds)));
    // Positions count from zero in the order of CallAll: 5 is Login, whose payload is nil. 17 is
    // GetSquadWarInfo, where 92 opens an array of two and 07 and 09 are the ids given there.
    EXPECT_EQ(payloads[5], "c0");      // no argument
    EXPECT_EQ(payloads[17], "920709"); // two
}

// Goes from a call without a result to a readable answer and then to a wrong one. The byte 0x01 is
// a number where a message has to be an array, so the error comes out of that call's task. The
// last Ping gets the same byte and still succeeds: a call without a result doesn't mind what the
// answer holds.
TEST_F(GameHubClientTest, AnswersHaveTheirType) {
    frames.Await(hub->Ping());
    answer = EncodeMessage(TopSquadsResponse{std::vector<TopSquad>(3), DateTime()});
    EXPECT_EQ(frames.Await(hub->TopSquads()).TopSquads->size(), 3u);
    answer = {0x01};
    EXPECT_THROW(frames.Await(hub->TopUsers()), MessageError);
    frames.Await(hub->Ping()); // the hub stands
}

// The view's Ping is done at once, without the server's reply. WaitForDisconnect raises before
// there is a task to forget, and sends nothing.
TEST_F(GameHubClientTest, TheViewThatWaitsForNoAnswer) {
    auto view = hub->FireAndForget();
    EXPECT_FALSE(view.Ping().IsPending());
    EXPECT_THROW(view.WaitForDisconnect().Forget(), InvalidOperationError);
    // Awaited on the client itself, to give the earlier Ping time to arrive: both use one
    // connection, in order. The count of two is that Ping and this Login.
    frames.Await(hub->Login());
    EXPECT_EQ(asked.size(), 2u);
}

// The unknown id goes first, so the known ones also show that it did no harm. Had it been
// delivered, the names and ids below would be shifted by one.
TEST_F(GameHubClientTest, BroadcastsReachTheirReceiver) {
    peer->Broadcast(0, {0x90}); // unknown: ignored
    for (const int32_t id : broadcastIds) peer->Broadcast(id, {0x90});
    ASSERT_TRUE(frames.Until([this] { return receiver.Heard.size() == std::size(broadcastIds); }));
    for (size_t i = 0; i < std::size(broadcastIds); ++i) EXPECT_EQ(MethodId(receiver.Heard[i]), broadcastIds[i]);
}

// Signing in is a single call on the channel and doesn't pass through the hub. The first round
// checks both directions, the second that a nil answer becomes an empty optional.
TEST_F(GameHubClientTest, SignsIn) {
    const AccountServiceClient account(channel);
    SignInRequest request;
    request.BuildVersion = BuildVersion("1.2");
    request.Locale = Locale("en");
    const auto response = frames.Await(account.SignInAsync(request));
    EXPECT_EQ(response->Token, "t1");
    EXPECT_EQ(signIn->BuildVersion, "1.2");
    deny = true;
    EXPECT_EQ(frames.Await(account.SignInAsync(request)), std::nullopt);
}

} // namespace
} // namespace orvanta
