#include "platform/account/ZoIdWebGLLib.h"

#include "engine/base/Log.h"
#include "engine/base/tasks/Time.h"
#include "engine/outside/LocalServices.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class ZoIdWebGLLibTest : public testing::Test {
protected:
    ManualTime time;
    LoggerFactory loggers;
    LoggerOf<ZoIdWebGLLib> logger{loggers};
    LocalHostPage page{"not here"};
    ZoIdWebGLLib library{page, logger};
};

TEST_F(ZoIdWebGLLibTest, ThePageTellsOfAccountAndPortal) {
    page.On("GetInfo", [](std::string_view) {
        return R"({"sdk": {"version": {"major": 1, "minor": 6}}, "zoId": {"locale": "pt-br", "gameToken": "secret"},
                   "social": {"social": "YandexGames", "capabilities": [2, "SupportDialogsDisabled", 42]}})";
    });
    const Task<ZoIdSdkAdapterInfoDto> asked = library.SdkGetInfo();
    time.RunFrame(0.1f);
    const ZoIdSdkAdapterInfoDto info = asked.Result();
    EXPECT_EQ(info.Sdk->Minor, 6);
    EXPECT_EQ(info.Locale, "pt-br");
    EXPECT_EQ(info.GameToken, "secret");
    EXPECT_EQ(info.Social.Social, ZoIdSocial::YandexGames);
    ASSERT_EQ(info.Social.Capabilities.size(), 3u);
    EXPECT_EQ(info.Social.Capabilities[1], EZoIdSdkAdapterInfoSocialCapability::SupportDialogsDisabled);
}

TEST_F(ZoIdWebGLLibTest, ARefusalIsTheCallersConcern) {
    const Task<bool> video = library.AdsShowVideo(), joined = library.SdkJoinCommunity("7");
    time.RunFrame(0.1f);
    time.RunFrame(0.1f);
    EXPECT_THROW(video.Result(), ZoIdEngineLibJsException);
    EXPECT_FALSE(joined.Result());
}

TEST_F(ZoIdWebGLLibTest, MomentsOfTheGameLeaveInTheirOrder) {
    std::vector<std::string> heard;
    page.On("SendZoEvent", [&](std::string_view text) {
        heard.emplace_back(text);
        return "{}";
    });
    for (const char* moment : {"1", "2", "3"}) library.SdkSendZoEvent(moment);
    for (int32_t frame = 0; frame < 9; ++frame) time.RunFrame(0.1f);
    EXPECT_EQ(heard, (std::vector<std::string>{"1", "2", "3"}));
}

TEST_F(ZoIdWebGLLibTest, ThePageIsHeard) {
    std::string language;
    ZoIdWebGLLib::LanguageChanged.Set([&](const LanguageChangedEventArgs& args) { language = args.Language; });
    page.Raise("OnChangeLanguage", "nonsense");
    page.Raise("OnChangeLanguage", R"({"language": "de"})");
    EXPECT_EQ(language, "de");
    ZoIdWebGLLib::LanguageChanged.Clear();
}

} // namespace
} // namespace orvanta
