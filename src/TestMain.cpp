#include "core/log/LogManager.h"
#include "core/services/ForgetServices.h"

class EndOfServices : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override { orvanta::ForgetServices(); }
};

int main(int count, char** arguments) {
    testing::InitGoogleMock(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new EndOfServices);
    // As in the game, errors that a test provokes are no news.
    orvanta::LogManager::DisableConsolePassthrough();
    return RUN_ALL_TESTS();
}
