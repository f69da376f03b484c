// A line that goes silent without a word: the peer, in a process of its own, is frozen. It takes 15 s to find out, so
// this runs by hand: build/tests --gtest_also_run_disabled_tests
// --gtest_filter='FrozenPeer.DISABLED_IsFoundOutWithin20s'
#include "engine/outside/TestHub.h"

#include <csignal>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace orvanta {
namespace {

// Sends each call's payload back as its answer, until 60 s are over or the parent kills the
// process.
TEST(FrozenPeer, DISABLED_Serve) { // the other process
    LiveFrames frames;
    RpcServer server("127.0.0.1:0");
    server.OnStream("/Hub", [](DuplexCall call) {
        return New<HubPeer>(std::move(call),
                            [](int32_t, Bytes payload) { return Task<Bytes>::Done(std::move(payload)); })
            ->Run();
    });
    // The system chose the port, so the parent has to be told. It reads this process's stderr
    // through a pipe.
    const std::string port = std::to_string(server.Port()) + "\n";
    ASSERT_GT(write(STDERR_FILENO, port.data(), port.size()), 0);
    frames.Until([] { return false; }, 60);
}

TEST(FrozenPeer, DISABLED_IsFoundOutWithin20s) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    // Only stderr goes into the pipe; what the test framework prints to stdout cannot get in front
    // of the port.
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDERR_FILENO);
    char program[] = "tests", disabled[] = "--gtest_also_run_disabled_tests",
         filter[] = "--gtest_filter=FrozenPeer.DISABLED_Serve";
    char* arguments[] = {program, disabled, filter, nullptr};
    pid_t peer = 0;
    // Starts this same program again, with a filter that picks the serving test alone. A process
    // of its own can be stopped without stopping the client.
    ASSERT_EQ(posix_spawn(&peer, "/proc/self/exe", &actions, nullptr, arguments, environ), 0);
    // The zeroed buffer keeps one byte out of the read, so that atoi finds an end.
    char port[16] = "";
    ASSERT_GT(read(ends[0], port, sizeof(port) - 1), 0);

    LiveFrames frames;
    const Ref<testhub::Hub> hub = New<testhub::Hub>();
    frames.Await(hub->Connect(RpcChannel::Open("http://127.0.0.1:" + std::to_string(std::atoi(port))), "/Hub", {}));
    // Shows that the line works before it is frozen.
    EXPECT_EQ(frames.Await(hub->Call<int32_t>(1, 5)), 5);
    // A stopped process keeps its sockets open, so no end of the connection reaches the client.
    kill(peer, SIGSTOP);
    const double frozen = Time::RealExact();
    EXPECT_TRUE(frames.Until([ended = hub->WaitForDisconnect()] { return !ended.IsPending(); }, 20));
    std::printf("found out after %.1f s\n", Time::RealExact() - frozen);
    // SIGKILL also ends a stopped process; waitpid then clears it away.
    kill(peer, SIGKILL);
    waitpid(peer, nullptr, 0);
}

} // namespace
} // namespace orvanta
