/*
 * Checks that a player's id survives a restart and that an admin id only covers it for a while.
 * The preferences live in a map in memory, so a restart is played by building a second UserInfo
 * over the same store. The test puts an id into the map, restores it, replaces it, and reads the
 * replacement through the next UserInfo. The key is there from the start, so no new id has to be
 * made.
 */
#include "platform/UserInfo.h"

#include "core/MailRuHelper.h"
#include "core/UIDHelper.h"
#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "engine/outside/LocalServices.h"
#include "platform/DODAdevizuZezoror.h"
#include "platform/PlayerPrefsManager.h"
#include "platform/Steam.h"
#include "sync/ProtocolCipher.h"

namespace orvanta {
namespace {

class MemoryPrefs : public PlayerPrefsBase { // texts alone; counts what reaches the disk
public:
    using PlayerPrefsBase::PlayerPrefsBase;
    void SetStringEncrypted(std::string_view key, std::string_view value, Callback<void()> cb) override {
        SetString(key, value);
        // Called before the setter returns, so whoever waits for the callback is done at once.
        cb();
    }
    void GetStringEncrypted(std::string_view key, Callback<void(std::optional<std::string>)> cb) override {
        // With isReadable off the key still exists but gives no value, which is a different case
        // from a key that was never written.
        isReadable ? cb(GetString(key)) : cb(std::nullopt);
    }
    void SetString(std::string_view key, std::string_view value) override { texts[std::string(key)] = value; }
    std::string GetString(std::string_view key) override { return texts[std::string(key)]; }
    void SetInt(std::string_view key, int32_t value) override { SetString(key, std::to_string(value)); }
    int32_t GetInt(std::string_view key, int32_t missing) override { return GetIntValue(key).value_or(missing); }
    std::optional<int32_t> GetIntValue(std::string_view key) override {
        // HasKey goes first: GetString would add an empty entry for a missing key, and std::stoi
        // throws on empty text.
        return HasKey(key) ? std::optional(std::stoi(GetString(key))) : std::nullopt;
    }
    void SetFloat(std::string_view, float) override {}
    // Floats are not kept, so a reader gets its own default back.
    float GetFloat(std::string_view, float missing) override { return missing; }
    std::optional<float> GetFloatValue(std::string_view) override { return {}; }
    bool HasKey(std::string_view key) override { return texts.contains(std::string(key)); }
    void DeleteKey(std::string_view key) override { texts.erase(std::string(key)); }
    void Save() override { ++saves; }
    void DeleteAll() override { texts.clear(); }

    std::map<std::string, std::string> texts;
    bool isReadable = true;
    int32_t saves = 0;
};

class UserInfoTest : public testing::Test {
protected:
    // Each call stands for one start of the game; what was stored earlier stays in prefs.
    UserInfo Start() { return UserInfo(prefs, uids, container.Get<Lazy<LibModel>>()); }
    std::string IdOf(UserInfo& user) {
        // The counter is captured by reference, and the check demands exactly one callback before
        // restorePreferedIdentifier returns.
        int32_t calls = 0;
        user.restorePreferedIdentifier([&calls] { ++calls; });
        EXPECT_EQ(calls, 1);
        return user.uniqueIdentifier();
    }

    Container container;
    ProtocolCipher cipher;
    MailRuHelper mailRu{cipher};
    Steam steam;
    LoggerFactory loggers;
    LoggerOf<PlayerPrefsManager> logger{loggers};
    // Owned by prefs, which is declared after it and takes the pointer; this one is only for
    // looking inside.
    MemoryPrefs* store = new MemoryPrefs(mailRu, steam);
    PlayerPrefsManager prefs{logger, std::unique_ptr<PlayerPrefsBase>(store)};
    LocalStoreServices services;
    LocalNativeBridge bridge;
    LoggerOf<DODAdevizuZezoror> pluginLogger{loggers};
    DODAdevizuZezoror plugin{services, bridge, pluginLogger};
    UIDHelper uids{steam, mailRu, plugin};
};

TEST_F(UserInfoTest, TheOwnIdOutlivesTheRun) {
    store->texts["prefered_user_id"] = "ours";
    UserInfo user = Start();
    EXPECT_EQ(IdOf(user), "ours");

    // The store calls back at once, so the task has to be finished already.
    EXPECT_FALSE(user.setPreferedUserIdAsync("other").IsPending());
    EXPECT_GE(store->saves, 1) << "a crash would make a second account";
    UserInfo next = Start();
    EXPECT_EQ(IdOf(next), "other");

    next.Set_admin_id("admin");
    next.SetUserName("Ann");
    EXPECT_EQ(next.uniqueIdentifier(), "admin");
    EXPECT_TRUE(next.CheckOurNameOrUid("admin"));
    EXPECT_TRUE(next.CheckOurNameOrUid("Ann"));
    // While an admin id is set, the player's own id no longer counts as ours.
    EXPECT_FALSE(next.CheckOurNameOrUid("other"));
    next.Set_admin_id("");
    EXPECT_EQ(next.uniqueIdentifier(), "other");
}

} // namespace
} // namespace orvanta
