/*
 * Runs the encrypted store against a real file and starts it again and again, to see what outlives
 * a run. Fixed settings give the key and the start vector, and the file and its kept copy are
 * deleted before and after each test. The tests cover a plain round trip, files that can't be
 * read, and a file under the protocol cipher.
 */
#include "platform/prefs/EncryptedPrefs.h"

#include "core/io/ProtocolCipher.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Log.h"
#include "engine/scene/Files.h"
#include "platform/account/MailRuHelper.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/social/Steam.h"

namespace orvanta {
namespace {

class EncryptedPrefsTest : public testing::Test {
protected:
    EncryptedPrefsTest() {
        // The lengths, 32 and 16, are those that the fallback of the store would produce.
        StartSettings::Set("prefs_key", "0123456789abcdef0123456789abcdef");
        StartSettings::Set("prefs_iv", "fedcba9876543210");
        // A file left by a broken run would otherwise be loaded by the first Start.
        Forget();
    }
    ~EncryptedPrefsTest() override { Forget(); }
    static void Forget() {
        Files::Delete(EncryptedPrefs::FilePath());
        Files::Delete(EncryptedPrefs::FilePath() + ".unreadable");
    }
    std::unique_ptr<EncryptedPrefs> Start() { // as a new run of the program
        return std::make_unique<EncryptedPrefs>(cipher, mailRu, steam, logger);
    }
    ProtocolCipher cipher;
    // Takes the cipher above, as the logger takes the factory: the order of these members matters.
    MailRuHelper mailRu{cipher};
    Steam steam;
    LoggerFactory loggers;
    LoggerOf<EncryptedPrefs> logger{loggers};
};

TEST_F(EncryptedPrefsTest, WhatWasSavedIsThereAtTheNextStart) {
    auto prefs = Start();
    prefs->SetInt("age", 7);
    prefs->SetFloat("half", 1.5f);
    prefs->SetFloat("two", 2);
    // This stays a text.
    prefs->SetString("born", "2024-01-02T03:04:05Z");
    prefs->SetString("number", "12");
    prefs->Save();
    prefs->SetInt("age", 8); // never saved

    // The new store loads the file before the old one goes, and the old one does not save when
    // destroyed, so the 8 is lost.
    prefs = Start();
    EXPECT_EQ(prefs->GetInt("age"), 7);
    EXPECT_EQ(prefs->GetInt("half", -1), -1);
    EXPECT_EQ(prefs->GetFloat("half"), 1.5f);
    EXPECT_EQ(prefs->GetInt("two"), 2);
    EXPECT_EQ(prefs->GetInt("number"), 12);
    EXPECT_EQ(prefs->GetString("born"), "2024-01-02T03:04:05Z");
    EXPECT_EQ(prefs->GetIntValue("none"), std::nullopt);
    EXPECT_EQ(prefs->GetFloatValue("born"), std::nullopt);
    EXPECT_EQ(prefs->GetString("none"), "");

    const std::optional<Bytes> file = Files::Read(EncryptedPrefs::FilePath());
    ASSERT_TRUE(file);
    // Key names must not be legible in the file either.
    EXPECT_EQ(std::string(file->begin(), file->end()).find("born"), std::string::npos);

    prefs->DeleteAll();
    EXPECT_FALSE(prefs->HasKey("age"));
    // DeleteAll emptied the table in memory, so a fresh store still finds the saved value.
    EXPECT_TRUE(Start()->HasKey("age")) << "nothing was saved";
}

TEST_F(EncryptedPrefsTest, AFileThatCannotBeReadIsKept) {
    // 64 bytes are four whole AES blocks, so the length alone does not give the file away as
    // unreadable.
    const Bytes strange(64, 0x5A);
    Files::Write(EncryptedPrefs::FilePath(), strange);
    auto prefs = Start();
    prefs->SetInt("age", 1);
    prefs->Save();
    // Save has replaced the file by now, so the old bytes can come from the copy alone.
    EXPECT_EQ(Files::Read(EncryptedPrefs::FilePath() + ".unreadable"), strange);
    EXPECT_EQ(Start()->GetInt("age"), 1);

    Files::Write(EncryptedPrefs::FilePath(), {});
    Start();
    EXPECT_FALSE(Files::Exists(EncryptedPrefs::FilePath())) << "an empty one is no file";
}

TEST_F(EncryptedPrefsTest, AFileOfTheOlderFormIsReadBeforeTheCipherIsMade) {
    const std::string key(64, '7');
    StartSettings::Set("protocol_iv", std::string(32, '1'));
    StartSettings::Set("protocol_key", key);
    cipher.Init().Result();
    // This store is needed just for the name that UserIdWithKey gives.
    auto prefs = Start();
    const std::string text = "{\"" + prefs->UserIdWithKey("id", false) + "\": \"pilot\"}";
    // Written with the protocol cipher, so the store's own key does not fit and Decrypt has to
    // take its second way.
    Files::Write(EncryptedPrefs::FilePath(), *cipher.Encrypt(Bytes(text.begin(), text.end())));

    StartSettings::Set("protocol_key", "");
    cipher.Init().Result(); // as at the beginning of the program
    StartSettings::Set("protocol_key", key);
    // Init has not run since the key came back, so the store has to call it while loading.
    EXPECT_EQ(Start()->GetString("id"), "pilot");
}

} // namespace
} // namespace orvanta
