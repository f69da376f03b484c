#include "core/log/LogManager.h"

int main(int count, char** arguments) {
    testing::InitGoogleMock(&count, arguments);
    // As in the game, errors that a test provokes are no news.
    orvanta::LogManager::DisableConsolePassthrough();
    return RUN_ALL_TESTS();
}
