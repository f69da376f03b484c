/*
 * Lets a child process crash inside free and checks that the terminal and the file both name the
 * function, and that a note can be taken only once.
 */
#include "engine/outside/CrashNote.h"

#include <gtest/gtest.h>

#include <csignal>

namespace orvanta {

[[gnu::noinline]] static void FreeInDamagedHeap() {
    // Through this, as compilers know what free does.
    char* volatile block = static_cast<char*>(std::malloc(24));
    // Overwrites the allocator's own records in front of the block, so that free aborts.
    std::memset(block - 16, 0xff, 4096);
    std::free(block);
}

TEST(CrashNote, TellsWhereItCrashedAlsoWithADamagedHeap) {
#if __has_feature(address_sanitizer)
    GTEST_SKIP() << "The sanitizer tells it.";
#endif
    CrashNote::WriteTo(testing::TempDir() + "crash-" + std::to_string(getpid()));
    // The crash happens in a child process; this one lives on to read the file.
    EXPECT_EXIT(FreeInDamagedHeap(), testing::KilledBySignal(SIGABRT), "crashed: SIGABRT.*FreeInDamagedHeap");
    EXPECT_NE(CrashNote::Take().find("  at orvanta::FreeInDamagedHeap() "), std::string::npos);
    EXPECT_EQ(CrashNote::Take(), "");
    CrashNote::WriteTo("");
}

} // namespace orvanta
