/*
 * Runs the client's channel against a real RpcServer on the local machine, both driven from one
 * thread by LiveFrames. The tests cover the status codes of unary calls, the moment at which a
 * stream counts as open, cancelling from the client's side, reconnecting after a restart and
 * shutting down under a pending call. Handlers that must not answer wait on a CompletionSource
 * that the test never completes.
 */
#include "engine/outside/Rpc.h"

#include "engine/outside/LiveFrames.h"
#include "engine/outside/Peer.h"

namespace orvanta {
namespace {

std::string AddressOf(const RpcServer& server) {
    // The servers mostly listen on port 0, so the real port is known only after they have started.
    return "http://127.0.0.1:" + std::to_string(server.Port());
}

// Gives Ok for success. An exception other than RpcError passes through and fails the test.
RpcCode CodeOf(LiveFrames& frames, auto task) {
    try {
        frames.Await(std::move(task));
        return RpcCode::Ok;
    } catch (const RpcError& error) {
        return error.Code();
    }
}

TEST(Rpc, UnaryCallsAnswerOrTellTheirStatus) {
    LiveFrames frames;
    RpcServer server("127.0.0.1:0");
    server.OnUnary("/Echo", [](Bytes request, const CallHeaders& headers) -> Task<Bytes> {
        // The client sends "Authorization", but names arrive in lower case, so the comparison is
        // with "authorization".
        const bool isKnown =
            std::ranges::count(headers, std::pair<std::string, std::string>("authorization", "Bearer x")) == 1;
        if (!isKnown)
            return Task<Bytes>::Failed(std::make_exception_ptr(RpcError(RpcCode::Unauthenticated, "who are you")));
        return Task<Bytes>::Done(std::move(request));
    });
    const Ref<RpcChannel> channel = RpcChannel::Open(AddressOf(server));
    const Task<Bytes> answer = channel->UnaryCall("/Echo", {1, 2}, {{"Authorization", "Bearer x"}});
    // The answer needs frames to run, so it cannot be there yet.
    EXPECT_TRUE(answer.IsPending());
    EXPECT_EQ(frames.Await(answer), (Bytes{1, 2}));
    // An empty request is still one message: the handler runs and its empty answer counts as an
    // answer.
    EXPECT_EQ(frames.Await(channel->UnaryCall("/Echo", {}, {{"Authorization", "Bearer x"}})), Bytes());
    try {
        frames.Await(channel->UnaryCall("/Echo", {1, 2}));
        FAIL() << "a call without a token was answered";
    } catch (const RpcError& error) {
        EXPECT_EQ(error.Code(), RpcCode::Unauthenticated);
        // Message() puts the status name in front of the text that the server gave.
        EXPECT_EQ(error.Message(), "Unauthenticated: who are you");
    }
    // 12 is gRPC's UNIMPLEMENTED, which the server sends for a path without a handler and for
    // which RpcCode has no name.
    EXPECT_EQ(CodeOf(frames, channel->UnaryCall("/Unknown", {})), static_cast<RpcCode>(12));
    // A line break in a header value could pass for a second header, so the call fails with
    // ArgumentError and not with a status.
    EXPECT_THROW(frames.Await(channel->UnaryCall("/Echo", {}, {{"a", "1\r\nb: 2"}})), ArgumentError);
}

TEST(Rpc, AServerThatIsNotThereFailsTheCallAtOnce) {
    LiveFrames frames;
    // Relies on nothing listening on port 1 of this machine.
    EXPECT_EQ(CodeOf(frames, RpcChannel::Open("http://127.0.0.1:1")->UnaryCall("/Echo", {})), RpcCode::Unavailable);
    EXPECT_EQ(CodeOf(frames, RpcChannel::Open("http://127.0.0.1:1")->DuplexStream("/Hub", {})), RpcCode::Unavailable);
    RpcServer plain("127.0.0.1:0");
    plain.OnUnary("/Echo", [](Bytes request, const CallHeaders&) { return Task<Bytes>::Done(std::move(request)); });
    // The scheme is in capitals to show that its case does not matter: the client still speaks
    // TLS, which this plain server cannot answer.
    const std::string secure = "HTTPS://127.0.0.1:" + std::to_string(plain.Port());
    EXPECT_EQ(CodeOf(frames, RpcChannel::Open(secure)->UnaryCall("/Echo", {})), RpcCode::Unavailable);
    // The same server answers over plain HTTP, so the failure above came from the scheme alone.
    EXPECT_EQ(CodeOf(frames, RpcChannel::Open(AddressOf(plain))->UnaryCall("/Echo", {})), RpcCode::Ok);
    EXPECT_THROW(RpcChannel::Open("127.0.0.1"), FormatError);
    // Binding a port that is in use has to fail. If the port could be shared, both servers would
    // start.
    EXPECT_THROW(RpcServer("127.0.0.1:" + std::to_string(plain.Port())), RpcError);
}

TEST(Rpc, AStreamIsOpenWhenTheServerHasTakenIt) {
    LiveFrames frames;
    RpcServer server("127.0.0.1:0");
    // Holds the handler back before its first read, so the test decides when the stream is
    // accepted.
    CompletionSource<> checked;
    server.OnStream("/Hub", [&checked](DuplexCall call) {
        // The inner lambda captures nothing and gets its state as parameters. Those are copied
        // into the coroutine's frame, while captures would be gone with the lambda after the first
        // wait.
        return [](DuplexCall call, Task<> checked) -> Task<> {
            co_await checked;
            if (call.Headers.empty()) throw RpcError(RpcCode::Unauthenticated, "");
            while (co_await call.Reader->MoveNext()) {
                Bytes twice = call.Reader->Current();
                twice.insert(twice.end(), twice.begin(), twice.end());
                co_await call.Writer->Write(std::move(twice));
            }
        }(std::move(call), checked.Awaited());
    });
    const Ref<RpcChannel> channel = RpcChannel::Open(AddressOf(server));
    const Task<DuplexCall> opening = channel->DuplexStream("/Hub", {{"token", "x"}});
    frames.Run(20);
    // The handler has neither read nor written yet, so no headers have gone out and the opening
    // has to wait.
    EXPECT_TRUE(opening.IsPending());
    checked.TrySetResult();
    const DuplexCall call = frames.Await(opening);
    // Three items are queued without waiting for one another and must still go out in this order.
    call.Writer->Write({1}).Forget();
    call.Writer->Write({2}).Forget();
    call.Writer->Complete().Forget();
    EXPECT_TRUE(frames.Await(call.Reader->MoveNext()));
    EXPECT_EQ(call.Reader->Current(), (Bytes{1, 1}));
    EXPECT_TRUE(frames.Await(call.Reader->MoveNext()));
    EXPECT_EQ(call.Reader->Current(), (Bytes{2, 2}));
    // Complete ends the handler's loop, the handler returns, and its OK status arrives here as
    // false.
    EXPECT_FALSE(frames.Await(call.Reader->MoveNext()));
    // Nothing can follow Complete, so this write raises an error even though the stream ended
    // well.
    EXPECT_THROW(frames.Await(call.Writer->Write({3})), RpcError);
}

TEST(Rpc, ACancelledOpeningOrStreamEndsOnBothSides) {
    LiveFrames frames;
    RpcServer server("127.0.0.1:0");
    int32_t left = 0;
    CompletionSource<> never;
    // This handler never reads or writes, so the opening stays pending until the token cancels it.
    server.OnStream("/Slow", [&](DuplexCall call) { return never.Awaited(); });
    server.OnStream("/Hub", [&left](DuplexCall call) {
        return [](DuplexCall call, int32_t& left) -> Task<> {
            // MoveNext returns false here when the client cancels, without raising, so the count
            // below is reached in both cases.
            while (co_await call.Reader->MoveNext()) {
            }
            ++left;
        }(std::move(call), left);
    });
    const Ref<RpcChannel> channel = RpcChannel::Open(AddressOf(server));
    const CancellationSource source = CancellationSource::Create();
    const Task<DuplexCall> opening = channel->DuplexStream("/Slow", {}, source.Token());
    frames.Run(5);
    source.Cancel();
    // Cancelling by the token raises CancelledError, whereas cancelling an open stream, below,
    // gives an RpcError with the code Cancelled.
    EXPECT_THROW(frames.Await(opening), CancelledError);

    DuplexCall call = frames.Await(channel->DuplexStream("/Hub", {}));
    // Left waiting on purpose: the cancel has to wake a read that is already under way.
    const Task<bool> next = call.Reader->MoveNext();
    call.Cancel();
    EXPECT_EQ(CodeOf(frames, next), RpcCode::Cancelled);
    call = frames.Await(channel->DuplexStream("/Hub", {}));
    call = {}; // dropped without a word
    // One count comes from the cancelled stream and one from the dropped stream, so both handlers
    // have ended.
    EXPECT_TRUE(frames.Until([&] { return left == 2; }));
}

TEST(Rpc, TheNextCallAfterARestartOfTheServerConnectsWithoutWaiting) {
    LiveFrames frames;
    auto server = std::make_unique<RpcServer>("127.0.0.1:0");
    const int32_t port = server->Port();
    CompletionSource<Bytes> never;
    server->OnUnary("/Echo", [&](Bytes, const CallHeaders&) { return never.Awaited(); });
    const Ref<RpcChannel> channel = RpcChannel::Open(AddressOf(*server));
    const Task<Bytes> cut = channel->UnaryCall("/Echo", {});
    // Gives the call time to reach the server, so that the stop cuts it off midway.
    frames.Run(10);
    server.reset();
    // Which error it gets depends on how the connection breaks, so only success is ruled out.
    EXPECT_NE(CodeOf(frames, cut), RpcCode::Ok);
    // gRPC waits longer after each failed attempt to connect. Five failures in a row provoke that
    // wait, which the call after the restart must not inherit, although its channel is new.
    for (int32_t attempt = 0; attempt < 5; ++attempt)
        EXPECT_EQ(CodeOf(frames, RpcChannel::Open("http://127.0.0.1:" + std::to_string(port))->UnaryCall("/Echo", {})),
                  RpcCode::Unavailable);

    // Takes the same port again, since the failures above belong to that address.
    server = std::make_unique<RpcServer>("127.0.0.1:" + std::to_string(port));
    server->OnUnary("/Echo", [](Bytes request, const CallHeaders&) { return Task<Bytes>::Done(std::move(request)); });
    EXPECT_EQ(frames.Await(RpcChannel::Open(AddressOf(*server))->UnaryCall("/Echo", {7})), Bytes{7});
}

TEST(Rpc, ShutdownDoesNotWaitForTheServer) {
    LiveFrames frames;
    RpcServer server("127.0.0.1:0");
    CompletionSource<Bytes> never;
    server.OnUnary("/Echo", [&](Bytes, const CallHeaders&) { return never.Awaited(); });
    const Ref<RpcChannel> channel = RpcChannel::Open(AddressOf(server));
    const Task<Bytes> call = channel->UnaryCall("/Echo", {});
    frames.Run(5);
    // The limit is the second that Shutdown promises, while the handler on the other side never
    // answers.
    frames.Await(channel->Shutdown(), 1);
    // The pending call ends as Cancelled, while a call begun after the shutdown is refused as
    // Unavailable.
    EXPECT_EQ(CodeOf(frames, call), RpcCode::Cancelled);
    EXPECT_EQ(CodeOf(frames, channel->UnaryCall("/Echo", {})), RpcCode::Unavailable);
}

} // namespace
} // namespace orvanta
