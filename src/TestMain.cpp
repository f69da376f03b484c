#include "config/ConfigConstants.h"
#include "core/log/LogManager.h"
#include "core/services/ForgetServices.h"
#include "engine/scene/Screen.h"

using namespace orvanta;

// What a test leaves behind would change the next one.
class EndOfTest : public testing::EmptyTestEventListener {
public:
    EndOfTest() {
        for (const ConstantEntry& entry : AllConstants())
            std::visit([this](auto* place) { _restorers.push_back([place, value = *place] { *place = value; }); },
                       entry.Place);
    }
    void OnTestEnd(const testing::TestInfo&) override {
        ForgetServices();
        for (const auto& restore : _restorers) restore();
        Screen::SetResolution(_width, _height, /*fullScreen=*/false);
    }

private:
    std::vector<std::function<void()>> _restorers;
    int32_t _width = Screen::Width(), _height = Screen::Height();
};

int main(int count, char** arguments) {
    testing::InitGoogleMock(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new EndOfTest);
    // As in the game, errors that a test provokes are no news.
    LogManager::DisableConsolePassthrough();
    return RUN_ALL_TESTS();
}
