/*
 * Tests the hub's client against a real server on a local port. World holds the server side: Run
 * admits a stream by its token and wraps it in a HubPeer, whose questions go to World::Answer. The
 * tests run on one LiveFrames, which must keep running frames for either side to get on, so they
 * wait with Await or Until and do not block. Plain, Peer, Asked and Connections let a test look at
 * the server or act in its place.
 */
#include "engine/outside/TestHub.h"

namespace orvanta {
namespace {

using testhub::Hub;

constexpr int32_t Echo = MethodId("Echo"), Slow = MethodId("Slow"), Fail = MethodId("Fail"), Large = MethodId("Large"),
                  Leave = MethodId("Leave"), Told = MethodId("Told");

// A server with one hub; frames are protected on both sides.
struct World {
    World() : Server("127.0.0.1:0") { Serve(Server); }

    void Serve(RpcServer& server) {
        server.OnUnary("/SignIn", [](Bytes, const CallHeaders&) {
            return Task<Bytes>::Done(EncodeMessage(std::string("secret")));
        });
        server.OnStream("/Hub", [this](DuplexCall call) { return Run(std::move(call)); });
    }

    Task<> Run(DuplexCall call) {
        // The clients below write the name as "Authorization"; HTTP/2 carries header names in
        // lower case, hence this spelling.
        if (std::ranges::count(call.Headers, std::pair<std::string, std::string>("authorization", "Bearer secret")) ==
            0)
            throw RpcError(RpcCode::Unauthenticated, "another token, please");
        // Kept before the protection is wrapped around it, so that a test can write raw bytes to
        // the client. Plain and Peer belong to the latest connection.
        Plain = call;
        Peer = New<HubPeer>(testhub::Protection().AsyncDuplexStreamingCall(call),
                            [this](int32_t id, Bytes payload) { return Answer(id, std::move(payload)); });
        ++Connections;
        co_await Peer->Run();
        --Connections;
    }

    // Echo and Told have no case of their own: they fall through and get their payload back, as
    // does Slow once Released is set.
    Task<Bytes> Answer(int32_t methodId, Bytes payload) {
        Asked.push_back(methodId);
        if (methodId == Slow) co_await Released.Awaited();
        if (methodId == Fail) throw RpcError(RpcCode::Aborted, "not today");
        if (methodId == Large) co_return EncodeMessage(std::string(10 << 20, 'x'));
        // The peer is closed before the answer is ready, so the caller of Leave gets no frame
        // back.
        if (methodId == Leave) Peer->Close();
        co_return payload;
    }

    Ref<RpcChannel> Channel() const {
        return RpcChannel::Open("http://127.0.0.1:" + std::to_string(Server.Port()))
            ->Intercept(New<testhub::Protection>());
    }

    Ref<Hub> Connected() {
        const Ref<Hub> hub = New<Hub>();
        Frames.Await(hub->Connect(Channel(), "/Hub", {{"Authorization", "Bearer secret"}}));
        return hub;
    }

    // Declared before the server, so that it is destroyed after it.
    LiveFrames Frames;
    RpcServer Server;
    Ref<HubPeer> Peer;
    DuplexCall Plain;
    CompletionSource<> Released;
    std::vector<int32_t> Asked;
    int32_t Connections = 0;
};

// Gives the message of the error a task ends with, or an empty text when the task succeeds.
std::string MessageOf(LiveFrames& frames, auto task) {
    try {
        frames.Await(std::move(task));
        return "";
    } catch (const Error& error) {
        return error.Message();
    }
}

TEST(Hub, SignsInOpensAndTellsNoToken) {
    World world;
    const Ref<RpcChannel> channel = world.Channel();
    const auto token = DecodeMessage<std::string>(world.Frames.Await(channel->UnaryCall("/SignIn", {})));
    const Ref<Hub> hub = New<Hub>();
    world.Frames.Await(hub->Connect(channel, "/Hub", {{"Authorization", "Bearer " + token}}));
    world.Frames.Await(hub->Call<void>(Echo));
    world.Frames.Await(hub->DisposeAsync(), 1);
    EXPECT_EQ(*hub->Lines, (std::vector<std::string>{"The hub is open", "The hub has ended"}));
    // The server learns of the end only in later frames, so the count is polled and not compared
    // at once.
    EXPECT_TRUE(world.Frames.Until([&] { return world.Connections == 0; }));
}

TEST(Hub, AnswersComeInAnyOrderAndWithTheirType) {
    World world;
    const Ref<Hub> hub = world.Connected();
    // The server holds this question back until Released is set below, while the two after it are
    // answered.
    const Task<int32_t> slow = hub->Call<int32_t>(Slow, 1);
    const Task<std::string> quick = hub->Call<std::string>(Echo, std::string("two"));
    // Echo returns the two encoded arguments as they came, and they are read back as one tuple.
    const auto pair = hub->Call<std::tuple<int32_t, std::string>>(Echo, 3, std::string("three"));
    EXPECT_EQ(world.Frames.Await(quick), "two");
    EXPECT_EQ(std::get<1>(world.Frames.Await(pair)), "three");
    EXPECT_TRUE(slow.IsPending());
    world.Released.TrySetResult();
    EXPECT_EQ(world.Frames.Await(slow), 1);
    EXPECT_EQ(MessageOf(world.Frames, hub->Call<int32_t>(Fail)), "Aborted: not today");
    // The server answers this one properly; the echoed text fails only when the client reads it as
    // an integer, and only this call gets the error.
    EXPECT_EQ(MessageOf(world.Frames, hub->Call<int32_t>(Echo, std::string("no number"))), "expected an integer");
    hub->Notify(Told, 5);
    // A notice has no answer to await, so its arrival is seen in Asked.
    EXPECT_TRUE(world.Frames.Until([&] { return world.Asked.back() == Told; }));
}

TEST(Hub, AFaultyListenerDoesNotSilenceTheHub) {
    World world;
    const Ref<Hub> hub = world.Connected();
    std::vector<int32_t> heard;
    hub->OnBroadcast = [&](int32_t methodId, BytesView data) {
        heard.push_back(DecodeMessage<int32_t>(data));
        // The number is noted before the throw, so 1 is heard and still counts as a fault.
        if (heard.size() == 1) throw InvalidOperationError("a listener's fault");
    };
    for (const int32_t number : {1, 2, 3}) world.Peer->Broadcast(Told, EncodeMessage(number));
    // This one fails in DecodeMessage, before push_back, so it adds an error line but no number:
    // five broadcasts give four numbers and two errors.
    world.Peer->Broadcast(Told, EncodeMessage(std::string("no number")));
    world.Peer->Broadcast(Told, EncodeMessage(4));
    EXPECT_TRUE(world.Frames.Until([&] { return heard.size() == 4; }));
    EXPECT_EQ(heard, (std::vector<int32_t>{1, 2, 3, 4}));
    EXPECT_EQ(std::ranges::count_if(*hub->Lines, [](const std::string& line) { return line.starts_with("error: "); }),
              2);
}

TEST(Hub, ARefusedTokenIsOneFailedConnect) {
    World world;
    const Ref<Hub> hub = New<Hub>();
    EXPECT_EQ(MessageOf(world.Frames, hub->Connect(world.Channel(), "/Hub", {{"Authorization", "Bearer old"}})),
              "Unauthenticated: another token, please");
    EXPECT_TRUE(hub->Lines->empty());
    // After the refusal a Call fails through its task, while Notify, which returns none, throws
    // directly.
    EXPECT_EQ(MessageOf(world.Frames, hub->Call<void>(Echo)), "Unavailable: the hub is closed");
    EXPECT_THROW(hub->Notify(Echo), RpcError);
}

TEST(Hub, TheEndIsToldBeforeTheCallsFail) {
    World world;
    const Ref<Hub> hub = world.Connected();
    std::vector<std::string> order;
    // Everything comes in as a parameter, because a coroutine keeps its parameters in its own
    // frame, whereas captures would stay in the lambda object. The order is a reference and must
    // outlive the three tasks.
    const auto note = [](std::vector<std::string>& order, Task<> task, std::string name) -> Task<> {
        try {
            co_await task;
        } catch (const RpcError&) {
        }
        order.push_back(name);
    };
    note(order, hub->Call<void>(Slow), "first").Forget();
    note(order, hub->Call<void>(Slow), "second").Forget();
    const auto watch = [](Ref<Hub> hub) -> Task<> { co_await hub->WaitForDisconnect(); };
    // Registered last and yet expected first: the hub must report its end before it fails the
    // waiting calls.
    note(order, watch(hub), "end").Forget();
    hub->Notify(Leave);
    EXPECT_TRUE(world.Frames.Until([&] { return order.size() == 3; }));
    EXPECT_EQ(order, (std::vector<std::string>{"end", "first", "second"}));

    world.Frames.Await(
        hub->Connect(world.Channel(), "/Hub", {{"Authorization", "Bearer secret"}})); // the same object again
    EXPECT_EQ(world.Frames.Await(hub->Call<int32_t>(Echo, 1)), 1);
}

TEST(Hub, OneChangedBitEndsTheStream) {
    World world;
    const Ref<Hub> hub = world.Connected();
    const Task<> waiting = hub->Call<void>(Slow);
    // Protected by hand, since Plain writes past the protection that the peer's own frames go
    // through.
    Bytes frame = testhub::Protect(HubFrame::Write(HubFrameKind::Notice, 0, Told, EncodeMessage(1)));
    // Flips the lowest bit of the middle byte, so the frame keeps its length and only its content
    // is wrong.
    frame[frame.size() / 2] ^= 1;
    world.Plain.Writer->Write(frame).Forget();
    world.Frames.Await(hub->WaitForDisconnect());
    EXPECT_EQ(MessageOf(world.Frames, waiting), "Unavailable: the hub was disconnected");
    // Only the one stream has ended: a new hub on the same server works.
    EXPECT_EQ(world.Frames.Await(world.Connected()->Call<int32_t>(Echo, 2)), 2);
}

TEST(Hub, AWorldOfTenMegabytesArrives) {
    World world;
    // The size is 10 << 20 = 10,485,760 characters, sent as a single answer.
    EXPECT_EQ(world.Frames.Await(world.Connected()->Call<std::string>(Large)).size(), 10u << 20);
}

TEST(Hub, ADroppedClientLeavesTheServer) {
    World world;
    Ref<Hub> hub = world.Connected();
    const Task<> waiting = hub->Call<void>(Slow);
    EXPECT_EQ(world.Connections, 1);
    // Lets go of the test's only reference while a call is still waiting; that call must end with
    // an error and not hang.
    hub.reset();
    EXPECT_EQ(MessageOf(world.Frames, waiting), "Unavailable: the hub was disconnected");
    EXPECT_TRUE(world.Frames.Until([&] { return world.Connections == 0; }));
}

} // namespace
} // namespace orvanta
