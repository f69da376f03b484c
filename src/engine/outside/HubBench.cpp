// A world of 4 MB as the answer to a call, its frames protected. The yardstick: the same bytes through a bare stream.
#include "engine/outside/TestHub.h"

#include <benchmark/benchmark.h>

namespace orvanta {
namespace {

constexpr int32_t Large = MethodId("Large");
// 4 * 1048576 = 4194304 bytes.
constexpr size_t Size = 4 << 20;

// Runs the two frame phases by hand until the task has ended, because no game loop does it here.
template <class T> T Await(Task<T> task) { // without pauses: a measurement keeps its core busy
    while (task.IsPending())
        for (const FramePhase phase : {FramePhase::Update, FramePhase::AfterUpdate}) Frame::Run(phase);
    return task.Result();
}

Ref<RpcChannel> ChannelTo(const RpcServer& server) {
    return RpcChannel::Open("http://127.0.0.1:" + std::to_string(server.Port()));
}

void HubAnswer(benchmark::State& state) {
    ManualTime time;
    RpcServer server("127.0.0.1:0");
    // The answer is built and encoded anew for each call, so the measured time includes that as
    // well as the decoding.
    const auto answer = [](int32_t, Bytes) { return Task<Bytes>::Done(EncodeMessage(Bytes(Size, 1))); };
    server.OnStream("/Hub", [&answer](DuplexCall call) {
        return New<HubPeer>(testhub::Protection().AsyncDuplexStreamingCall(std::move(call)), answer)->Run();
    });
    const Ref<testhub::Hub> hub = New<testhub::Hub>();
    // The client's channel gets the same protection as the server's end above; both sides have to
    // match to understand each other.
    Await(hub->Connect(ChannelTo(server)->Intercept(New<testhub::Protection>()), "/Hub", {}));
    for (auto _ : state)
        if (Await(hub->Call<Bytes>(Large)).size() != Size) state.SkipWithError("an incomplete answer");
    // Counts the payload alone, without framing or protection, so that the rate compares directly
    // with the yardstick's.
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(Size));
}
// Real time, because waiting for the answer is part of the cost and CPU time would leave it out.
BENCHMARK(HubAnswer)->Unit(benchmark::kMillisecond)->UseRealTime();

void HubAnswerYardstick(benchmark::State& state) {
    ManualTime time;
    RpcServer server("127.0.0.1:0");
    // Any message, whatever it holds, is answered with one block of the full size.
    server.OnStream("/Bare", [](DuplexCall call) -> Task<> {
        while (co_await call.Reader->MoveNext()) co_await call.Writer->Write(Bytes(Size, 1));
    });
    const DuplexCall call = Await(ChannelTo(server)->DuplexStream("/Bare", {}));
    for (auto _ : state) {
        // One byte is enough as a request. Its write is not awaited, since the answer shows that
        // it arrived.
        call.Writer->Write({1}).Forget();
        if (!Await(call.Reader->MoveNext()) || call.Reader->Current().size() != Size)
            state.SkipWithError("an incomplete answer");
    }
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(Size));
}
BENCHMARK(HubAnswerYardstick)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
} // namespace orvanta
