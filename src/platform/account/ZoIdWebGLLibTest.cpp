/*
 * Tests the library against a local page whose answers a test sets with On, checking both what
 * reaches the page and what comes back. Time moves by hand: RunFrame lets waiting tasks go on, so
 * tests that read a task's result run frames first.
 */
#include "platform/account/ZoIdWebGLLib.h"

#include "engine/base/Log.h"
#include "engine/base/tasks/Time.h"
#include "engine/outside/LocalServices.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class ZoIdWebGLLibTest : public testing::Test {
protected:
    // The order matters: the logger needs loggers, and the library needs page and logger. Members
    // are built from top to bottom and destroyed in reverse.
    ManualTime time;
    LoggerFactory loggers;
    LoggerOf<ZoIdWebGLLib> logger{loggers};
    LocalHostPage page{"not here"};
    ZoIdWebGLLib library{page, logger};
};

TEST_F(ZoIdWebGLLibTest, ThePageTellsOfAccountAndPortal) {
    page.On("GetInfo", [](std::string_view) {
        // The capabilities mix a number, a name and a number without a member. 2 and 42 are cast
        // as they are and the name is looked up, so all three stay in the list.
        return R"({"sdk": {"version": {"major": 1, "minor": 6}}, "zoId": {"locale": "pt-br", "gameToken": "secret"},
                   "social": {"social": "YandexGames", "capabilities": [2, "SupportDialogsDisabled", 42]}})";
    });
    const Task<ZoIdSdkAdapterInfoDto> asked = library.SdkGetInfo();
    time.RunFrame(0.1f);
    const ZoIdSdkAdapterInfoDto info = asked.Result();
    EXPECT_EQ(info.Sdk.Version.Minor, 6);
    EXPECT_EQ(info.ZoId.Locale, "pt-br");
    EXPECT_EQ(info.ZoId.GameToken, "secret");
    EXPECT_EQ(info.Social.Social, ZoIdSocial::YandexGames);
    ASSERT_EQ(info.Social.Capabilities.size(), 3u);
    EXPECT_EQ(info.Social.Capabilities[1], EZoIdSdkAdapterInfoSocialCapability::SupportDialogsDisabled);
}

// No answers are set, so the page refuses both questions. AdsShowVideo goes through Request and
// passes the exception on; SdkJoinCommunity goes through RequestOrNone and ends with a default
// record.
TEST_F(ZoIdWebGLLibTest, ARefusalIsTheCallersConcern) {
    const auto video = library.AdsShowVideo();
    const auto joined = library.SdkJoinCommunity({"7"});
    time.RunFrame(0.1f);
    time.RunFrame(0.1f);
    EXPECT_THROW(video.Result(), ZoIdEngineLibJsException);
    EXPECT_FALSE(joined.Result().Success);
}

TEST_F(ZoIdWebGLLibTest, ThePageGetsItsOwnKeys) {
    std::map<std::string, std::string> asked;
    // The handler copies the function name, because the loop variable is gone by the time the page
    // is asked.
    for (const std::string function : {"OpenModal", "ChangeLanguage", "JoinCommunity", "StatInitialize", "GetFriends"})
        page.On(function, [&, function](std::string_view text) {
            asked[function] = text;
            return "{}";
        });
    library.SdkOpenModal({"https://orvanta.example"}).Forget();
    library.SdkChangeLanguage({"pt-br"}).Forget();
    library.SdkJoinCommunity({"7"}).Forget();
    library.SdkStatInitialize({"nemo", 3, "1.0", {}}).Forget();
    library.SdkGetFriends().Forget();
    // The empty last field of StatInitialize must arrive as null, and GetFriends, which has no
    // request record, sends the default "{}".
    const std::map<std::string, std::string> wanted{
        {"OpenModal", R"({"Url":"https://orvanta.example"})"},
        {"ChangeLanguage", R"({"lang":"pt-br"})"},
        {"JoinCommunity", R"({"community_id":"7"})"},
        {"StatInitialize", R"({"userId":"nemo","userLevel":3,"buildVersion":"1.0","trackingEnabled":null})"},
        {"GetFriends", "{}"}};
    // No frame is run before this: the page has heard each question by the time the library's
    // method returns.
    EXPECT_EQ(asked, wanted);
}

TEST_F(ZoIdWebGLLibTest, FriendsMayLackNearlyAll) {
    page.On("GetFriends", [](std::string_view) {
        // The first friend's GameId must fill Uid and the number 1 must read as Female; the second
        // friend's null photo must read as no photo.
        return R"({"friends": [{"GameId": "7", "gender": 1, "photo": {"url": "u"}}, {"photo": null}]})";
    });
    const auto asked = library.SdkGetFriends();
    time.RunFrame(0.1f);
    const std::vector<ZoIdSdkGetFriendsResultFriend> friends = asked.Result().Friends;
    ASSERT_EQ(friends.size(), 2u);
    EXPECT_EQ(friends[0].Uid, "7");
    EXPECT_EQ(friends[0].Gender, ZoIdSdkGender::Female);
    EXPECT_EQ(friends[0].Photo->Url, "u");
    EXPECT_FALSE(friends[1].Photo);
}

TEST_F(ZoIdWebGLLibTest, MomentsOfTheGameLeaveInTheirOrder) {
    std::vector<std::string> heard;
    page.On("SendZoEvent", [&](std::string_view text) {
        heard.emplace_back(text);
        return "{}";
    });
    for (const char* moment : {"1", "2", "3"}) library.SdkSendZoEvent(moment);
    // Nine frames make 0.9 seconds, far below the limit of 10, so the moments follow one another
    // on answers and not on timeouts.
    for (int32_t frame = 0; frame < 9; ++frame) time.RunFrame(0.1f);
    EXPECT_EQ(heard, (std::vector<std::string>{"1", "2", "3"}));
}

TEST_F(ZoIdWebGLLibTest, ThePageIsHeard) {
    std::string language;
    ZoIdWebGLLib::LanguageChanged.Set([&](const LanguageChangedEventArgs& args) { language = args.Dto.Language; });
    // The unreadable text must end in the handler's catch, without keeping the next notification
    // from its listener.
    page.Raise("OnChangeLanguage", "nonsense");
    page.Raise("OnChangeLanguage", R"({"language": "de"})");
    EXPECT_EQ(language, "de");
    // The event is static and its listener refers to a local variable, so it has to go before the
    // test ends.
    ZoIdWebGLLib::LanguageChanged.Clear();
}

} // namespace
} // namespace orvanta
