#include "core/log/LogManager.h"

int main(int count, char** arguments) {
    testing::InitGoogleMock(&count, arguments);
    orvanta::LogManager::DisableConsolePassthrough(); // as in the game: errors that a test provokes are no news
    return RUN_ALL_TESTS();
}
