/*
 * Checks that destroying a held mutex waits until its holder lets go.
 */
#include <dlfcn.h>
#include <pthread.h>

#include <gtest/gtest.h>

TEST(SoftwareRenderer, NoMutexGoesWhileSomebodyHoldsIt) {
    pthread_mutex_t mutex = PTHREAD_MUTEX_INITIALIZER;
    std::atomic<bool> isHeld = false, isLetGo = false;
    std::thread painter([&] {
        pthread_mutex_lock(&mutex);
        isHeld = true;
        std::this_thread::sleep_for(std::chrono::milliseconds(30));
        // Set before the unlock, so a destroy that waited for the lock must find it true; one that
        // did not would most likely find it false.
        isLetGo = true;
        pthread_mutex_unlock(&mutex);
    });
    while (!isHeld) std::this_thread::yield();
    // As a driver calls it.
    const auto destroy = reinterpret_cast<int (*)(pthread_mutex_t*)>(dlsym(RTLD_DEFAULT, "pthread_mutex_destroy"));
    EXPECT_EQ(destroy(&mutex), 0);
    EXPECT_TRUE(isLetGo);
    painter.join();
}
