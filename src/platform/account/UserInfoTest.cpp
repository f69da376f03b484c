/*
 * Runs UserInfo through two starts over one store in memory. The first start restores a given id
 * and replaces it; the second has to find the replacement, and then shows that an admin id hides
 * it without erasing it.
 */
#include "platform/account/UserInfo.h"

#include "core/io/ProtocolCipher.h"
#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "engine/outside/LocalServices.h"
#include "platform/account/MailRuHelper.h"
#include "platform/account/UIDHelper.h"
#include "platform/device/DODAdevizuZezoror.h"
#include "platform/prefs/MemoryPrefs.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/social/Steam.h"

namespace orvanta {
namespace {

class UserInfoTest : public testing::Test {
protected:
    // A fresh object has no id in memory, so what it reports after restoring came from the store.
    UserInfo Start() { return UserInfo(prefs, uids, container.Get<Lazy<LibModel>>()); }
    std::string IdOf(UserInfo& user) {
        int32_t calls = 0;
        user.restorePreferedIdentifier([&calls] { ++calls; });
        // A second callback, or one that comes too late, fails here.
        EXPECT_EQ(calls, 1);
        return user.uniqueIdentifier();
    }

    Container container;
    ProtocolCipher cipher;
    MailRuHelper mailRu{cipher};
    Steam steam;
    LoggerFactory loggers;
    LoggerOf<PlayerPrefsManager> logger{loggers};
    // prefs below takes ownership; the members are built in this order and destroyed in reverse.
    MemoryPrefs* store = new MemoryPrefs(mailRu, steam);
    PlayerPrefsManager prefs{logger, std::unique_ptr<PlayerPrefsBase>(store)};
    RODIzaviva platform;
    SignalBus signals;
    DODAdevizuZezoror plugin{platform, signals};
    UIDHelper uids{steam, mailRu, plugin};
};

TEST_F(UserInfoTest, TheOwnIdOutlivesTheRun) {
    store->texts["prefered_user_id"] = "ours";
    UserInfo user = Start();
    EXPECT_EQ(IdOf(user), "ours");

    EXPECT_FALSE(user.setPreferedUserIdAsync("other").IsPending());
    EXPECT_GE(store->saves, 1) << "a crash would make a second account";
    UserInfo next = Start();
    EXPECT_EQ(IdOf(next), "other");

    next.Set_admin_id("admin");
    next.SetUserName("Ann");
    EXPECT_EQ(next.uniqueIdentifier(), "admin");
    EXPECT_TRUE(next.CheckOurNameOrUid("admin"));
    EXPECT_TRUE(next.CheckOurNameOrUid("Ann"));
    EXPECT_FALSE(next.CheckOurNameOrUid("other"));
    next.Set_admin_id("");
    // Clearing the admin id is enough; nothing has to be restored again.
    EXPECT_EQ(next.uniqueIdentifier(), "other");
}

} // namespace
} // namespace orvanta
