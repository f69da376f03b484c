/*
 * Starts the tests, counts the heap memory in use and undoes what each test changed. The replaced
 * global operators new and delete keep TestHeap::Bytes up to date. EndOfTest remembers constants,
 * quality settings and screen size before the first test and puts them back after each one.
 */
#include "config/ConfigConstants.h"
#include "core/log/LogManager.h"
#include "core/services/ForgetServices.h"
#include "core/settings/StartSettings.h"
#include "engine/base/TestHeap.h"
#include "engine/outside/CrashNote.h"
#include "engine/scene/QualitySettings.h"
#include "engine/scene/Screen.h"

#include <malloc.h>

using namespace orvanta;

// Initialized at compile time, because constructors of other global objects may allocate before
// main.
constinit std::atomic<int64_t> TestHeap::Bytes = 0;

void* operator new(size_t size, const std::nothrow_t&) noexcept {
    void* room = std::malloc(size);
    // Counts what malloc really set aside, not what was asked for, since delete can find only that
    // size again. After a failure room is null and counts as 0.
    TestHeap::Bytes.fetch_add(static_cast<int64_t>(malloc_usable_size(room)), std::memory_order_relaxed);
    return room;
}
void* operator new(size_t size) {
    if (void* room = operator new(size, std::nothrow)) return room;
    throw std::bad_alloc();
}
void operator delete(void* room) noexcept {
    // The size must be read before free gives the block back. Null counts as 0.
    TestHeap::Bytes.fetch_sub(static_cast<int64_t>(malloc_usable_size(room)), std::memory_order_relaxed);
    std::free(room);
}
void operator delete(void* room, size_t) noexcept {
    operator delete(room);
}

// What a test leaves behind would change the next one.
class EndOfTest : public testing::EmptyTestEventListener {
public:
    EndOfTest() {
        for (const ConstantEntry& entry : AllConstants())
            std::visit([this](auto* place) { Keep(*place); }, entry.Place);
        using Quality = QualitySettings;
        Keep(Quality::Shadows, Quality::ShadowResolution, Quality::ShadowProjection, Quality::ShadowmaskMode,
             Quality::ShadowDistance, Quality::ShadowNearPlaneOffset, Quality::ShadowCascades,
             Quality::ShadowCascade2Split, Quality::ShadowCascade4Split, Quality::AntiAliasing, Quality::VSyncCount);
    }
    void OnTestEnd(const testing::TestInfo&) override {
        ForgetServices();
        StartSettings::Forget();
        // Runs after the services are forgotten, so whatever they change while they go is restored
        // too.
        for (const auto& restore : _restorers) restore();
        Screen::SetResolution(_width, _height, /*fullScreen=*/false);
    }

private:
    template <class... T> void Keep(T&... places) {
        (_restorers.push_back([&place = places, value = places] { place = value; }), ...);
    }

    std::vector<std::function<void()>> _restorers;
    int32_t _width = Screen::Width(), _height = Screen::Height();
};

int main(int count, char** arguments) {
    // A practice server starts its own program to have battles fought again.
    if (count > 1 && std::string_view(arguments[1]) == "--checker") return 0;
    CrashNote::WriteTo("");
    testing::InitGoogleMock(&count, arguments);
    // The list of listeners takes ownership and deletes it.
    testing::UnitTest::GetInstance()->listeners().Append(new EndOfTest);
    // As in the game, errors that a test provokes are no news.
    LogManager::DisableConsolePassthrough();
    return RUN_ALL_TESTS();
}
