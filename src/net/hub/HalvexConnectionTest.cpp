/*
 * Runs the frame encryption by itself, then the whole connection against a test server. The
 * connection fixture owns server, loggers, receiver and cancellation source, and records the
 * values of State in the order they come, so a test can compare the full course of a connection.
 * Tests move things on by running frames themselves. Log lines are counted as well, because
 * ConnectAsync reports a failure through a state and a log line, not an exception.
 */
#include "net/hub/HalvexConnection.h"

#include "app/signals/AppSignals.h"
#include "app/signals/ChatSignals.h"
#include "app/signals/SquadRoomSignals.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "engine/base/SignalBus.h"
#include "net/hub/AesThenHmac.h"
#include "net/hub/HalvexGameHubReceiver.h"
#include "net/hub/HalvexSquadRoom.h"
#include "net/hub/TestRealtime.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class GameProtocolEncryptionHelperTest : public testing::Test {
protected:
    // Runs before each test, because tests below overwrite the key settings.
    GameProtocolEncryptionHelperTest() { testnet::SetKeys(); }
};

TEST_F(GameProtocolEncryptionHelperTest, SendsBackTheCounterThatItHeardLast) {
    GameProtocolEncryptionHelper ours, theirs;
    const Bytes first = ours.Protect(Bytes{1, 2, 3});
    // 4 bytes of counter, 16 of IV, one 16-byte AES block for the 3 padded bytes and 32 of tag
    // make 68.
    EXPECT_EQ(first.size(), 68u);
    EXPECT_EQ(ToHex(BytesView(first).first(4)), "00000000");
    EXPECT_EQ(theirs.Open(first), (Bytes{1, 2, 3}));

    const Bytes key(32, 'k');
    StartSettings::Set("hub_crypt_key", std::string(32, 'k'));
    StartSettings::Set("hub_auth_key", std::string(32, 'k'));
    GameProtocolEncryptionHelper client;
    const Bytes counted = AesThenHmac::SimpleEncrypt(Bytes{9}, key, key, Bytes{5, 0, 1, 0});
    EXPECT_EQ(client.Open(counted), Bytes{9});
    // The counter of the frame just opened, 5, 0, 1, 0, comes back in front of the next frame
    // sent.
    EXPECT_EQ(ToHex(BytesView(client.Protect(Bytes{9})).first(4)), "05000100");

    // The places lie in the counter, the IV, the ciphertext and the tag.
    for (size_t at : {0u, 4u, 20u, 67u}) {
        // Bytes 0, 4 and 20 are the first of the counter, the IV and the ciphertext, and 67 is the
        // last of the tag. One flipped bit in any of these places must be refused, even in the
        // counter, which travels unencrypted.
        Bytes changed = AesThenHmac::SimpleEncrypt(Bytes{9}, key, key, Bytes{7, 0, 0, 0});
        changed[at] ^= 1;
        EXPECT_THROW(client.Open(changed), Error) << at;
    }
    // Counter, IV and tag alone take 4 + 16 + 32 = 52 bytes, so 51 is the longest frame that
    // cannot hold them.
    for (size_t size : {0u, 1u, 31u, 51u}) EXPECT_THROW(client.Open(Bytes(size, 1)), Error) << size;
    EXPECT_EQ(ToHex(client.Payload()), "05000100"); // a frame that is not authentic changes nothing
}

TEST_F(GameProtocolEncryptionHelperTest, WantsBothKeys) {
    StartSettings::Set("hub_auth_key", "short");
    EXPECT_THROW(GameProtocolEncryptionHelper(), InvalidOperationError);
}

class HalvexConnectionTest : public testing::Test {
protected:
    HalvexConnectionTest() {
        // Subscribing reports the present state at once, which is why the list of states compared
        // below begins with Disconnected.
        connection->State.Subscribe([this](const ConnectionState& state) { states.push_back(state); });
    }
    Task<ConnectionState> Start() {
        Halvex::SignInRequest request;
        request.Locale = Halvex::Locale("en");
        return connection->ConnectAsync(request, life.Token());
    }
    ConnectionState Connect() { return frames.Await(Start()); }

    LiveFrames frames;
    LoggerFactory loggers;
    testnet::Lines log{loggers};
    LoggerOf<AppLoadingProfiler> profilerLog{loggers};
    AppLoadingProfiler profiler{profilerLog};
    SignalBus signals;
    HalvexGameHubReceiver receiver{signals};
    testnet::Server server;
    CancellationSource life = CancellationSource::Create();
    // Comes after the members it refers to: they must be built first and outlive it.
    Ref<HalvexConnection> connection =
        New<HalvexConnection>(loggers.Get("connection"), loggers, server.Address(), receiver, profiler, life.Token());
    std::vector<ConnectionState> states;
};
using enum ConnectionState;

TEST_F(HalvexConnectionTest, SignsInThenTalksOverTheProtectedHub) {
    ASSERT_EQ(Connect(), Connected);
    EXPECT_EQ(server.Bearer, "Bearer token1");
    frames.Await(connection->Hub()->Login());
    EXPECT_EQ(server.CountOf("Login"), 1u);
    EXPECT_EQ(Connect(), Connected); // no second sign-in
    EXPECT_EQ(server.SignIns.size(), 1u);
    EXPECT_EQ(log.Count("token1"), 0u);

    frames.Await(connection->DisposeAsync());
    EXPECT_FALSE(connection->Hub());
    // Disconnected is set by the task that watches the hub, not by DisposeAsync, so it may come
    // some frames later.
    ASSERT_TRUE(frames.Until([this] { return states.size() == 4; }));
    EXPECT_EQ(states, (std::vector{Disconnected, Connecting, Connected, Disconnected}));
}

TEST_F(HalvexConnectionTest, AFailureIsAStateAndALogLine) {
    server.Refuse = true;
    EXPECT_EQ(Connect(), Disconnected);
    EXPECT_EQ(log.Count("SignIn failed"), 1u);
    server.Refuse = false;
    // The server now accepts the sign-in, but the cancelled token stops the attempt before a hub
    // is opened.
    life.Cancel();
    EXPECT_EQ(Connect(), Disconnected);
    EXPECT_EQ(log.Count("Connection wa cancelled"), 1u);
    EXPECT_TRUE(server.Hubs.empty());
}

TEST_F(HalvexConnectionTest, DoesNotWaitForEverForAServerThatSaysNothing) {
    server.Ignore = true;
    const auto attempt = Start();
    ASSERT_TRUE(frames.Until([this] { return server.SignIns.size() == 1; }));
    // These frames take 29 s.
    frames.Run(2900);
    EXPECT_TRUE(attempt.IsPending());
    // 29 s for 2900 frames is 10 ms each; 200 more bring the time to 31 s, so the limit must lie
    // between the two.
    frames.Run(200);
    EXPECT_EQ(frames.Await(attempt), Disconnected);
    EXPECT_EQ(log.Count("took too long"), 1u);
}

TEST_F(HalvexConnectionTest, AFrameThatIsNotAuthenticEndsTheHub) {
    ASSERT_EQ(Connect(), Connected);
    server.SendGarbage();
    ASSERT_TRUE(frames.Until([this] { return states.back() == Disconnected; }));
    EXPECT_EQ(log.Count("Result of decryption is null"), 1u);
}

TEST_F(HalvexConnectionTest, LosesItsHubWhenTheServerGoes) {
    ASSERT_EQ(Connect(), Connected);
    const CompletionSource<Bytes> never;
    // An answer that never comes keeps the call pending, so that closing the server is what ends
    // it.
    server.Handlers[testnet::IdOf("Ping")] = [never](Bytes) { return never.Awaited(); };
    const auto unanswered = connection->Hub()->Ping();
    frames.Until([this] { return server.CountOf("Ping") == 1; });
    server.Close();
    EXPECT_ANY_THROW(frames.Await(unanswered));
    EXPECT_EQ(states.back(), Disconnected);
    EXPECT_FALSE(connection->Hub());
}

TEST_F(HalvexConnectionTest, EveryPushIsOneSignal) {
    signals.Declare<UserOnlineInSquadRoomSignal>();
    signals.Declare<UserOfflineInSquadGroupSignal>();
    signals.Declare<HalvexForceDisconnectSignal>();
    HalvexSquadRoom room(signals);
    std::vector<Halvex::ForceDisconnectReason> reasons;
    signals.Subscribe<HalvexForceDisconnectSignal>(
        [&](const HalvexForceDisconnectSignal& signal) { reasons.push_back(signal.Response.ForceDisconnectReason); });
    ASSERT_EQ(Connect(), Connected);
    // Case matters in names: the set holds Ann and ann, the repeat adds nothing, and after Ann
    // goes offline ann remains.
    for (const char* name : {"Ann", "ann", "Ann"}) {
        server.Broadcast("OnUserOnlineInSquadGroup", Halvex::UserJoinedResponse{Halvex::UserName(name)});
    }
    server.Broadcast("OnUserOfflineInSquadGroup", Halvex::UserLeftResponse{Halvex::UserName("Ann")});
    server.Broadcast("OnForceDisconnect",
                     Halvex::ForceDisconnectResponse{Halvex::ForceDisconnectReason::LoggedInFromAnotherDevice, {}});
    // The last push sent serves as the marker: once it has arrived, the earlier ones are expected
    // to have been handled.
    ASSERT_TRUE(frames.Until([&] { return !reasons.empty(); }));
    EXPECT_EQ(reasons, std::vector{Halvex::ForceDisconnectReason::LoggedInFromAnotherDevice});
    EXPECT_EQ(room.UsersRepository(), (std::set<std::string, std::less<>>{"ann"}));
    room.Dispose();
    // After Dispose the room no longer listens, so Bob is not added and the size stays 1.
    signals.Fire(UserOnlineInSquadRoomSignal{{Halvex::UserName("Bob")}});
    EXPECT_EQ(room.UsersRepository().size(), 1u);
}

} // namespace
} // namespace orvanta
