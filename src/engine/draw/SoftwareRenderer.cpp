// Without a graphics card threads of the driver paint. The one that finishes a picture says so under a mutex, and the
// main thread may free that mutex before the other has let go of it (Mesa 22.3, lp_fence): the last thing that the
// other does then writes into memory that has a new owner. So whoever gives up a mutex first waits until nobody holds
// it.
#include <ctime>
#include <dlfcn.h>
#include <pthread.h>

// Libraries, too, find this one before that of the system.
extern "C" int pthread_mutex_destroy(pthread_mutex_t* mutex) noexcept {
    static const auto destroy = reinterpret_cast<int (*)(pthread_mutex_t*)>(dlsym(RTLD_NEXT, "pthread_mutex_destroy"));
    timespec limit{};
    clock_gettime(CLOCK_REALTIME, &limit);
    ++limit.tv_sec; // One that is never let go must not hold up the game.
    if (pthread_mutex_timedlock(mutex, &limit) == 0) pthread_mutex_unlock(mutex);
    return destroy(mutex);
}
