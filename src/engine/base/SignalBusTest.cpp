/*
 * Tests that a signal reaches the handlers of its own type, with and without an argument, and that
 * declaring twice or firing undeclared throws. Board sums points and counts calls.
 */
#include "engine/base/SignalBus.h"
#include "engine/base/Error.h"

namespace orvanta {
namespace {

struct Won {
    int32_t points = 3;
};
struct Lost {};

class Board : public RefCounted {
public:
    void OnWon(const Won& signal) { points += signal.points; }
    void OnAny() {
        ++calls;
        // Emptied before it runs, so a handler that comes back here doesn't run it again.
        if (once) std::exchange(once, nullptr)();
    }
    int32_t points = 0, calls = 0;
    std::function<void()> once;
};

TEST(SignalBus, CallsTheHandlersOfExactlyThatType) {
    SignalBus bus;
    bus.Declare<Won>();
    bus.Declare<Lost>(true);
    auto board = New<Board>();
    bus.Subscribe<Won>(board.get(), &Board::OnWon);
    bus.Subscribe<Won>(board.get(), &Board::OnAny);
    bus.Subscribe<Lost>(board.get(), &Board::OnAny);
    bus.Fire<Won>();
    bus.Fire(Won{10});
    // The default Won brings 3 points, the second 10.
    EXPECT_EQ(board->points, 13);
    EXPECT_EQ(board->calls, 2);

    bus.TryUnsubscribe<Won>(board.get(), &Board::OnAny);
    bus.TryUnsubscribe<Won>(board.get(), &Board::OnAny);
    board->once = [&] { bus.Fire<Won>(); };
    bus.Fire<Lost>();
    // Lost calls OnAny, whose once fires Won inside the running Fire: 13 + 3.
    EXPECT_EQ(board->points, 16);
    EXPECT_EQ(board->calls, 3);
}

TEST(SignalBus, KnowsOnlyWhatWasDeclaredOnce) {
    SignalBus bus;
    EXPECT_THROW(bus.Fire<Won>(), InvalidOperationError);
    bus.Declare<Won>();
    EXPECT_THROW(bus.Declare<Won>(), InvalidOperationError);
}

} // namespace
} // namespace orvanta
