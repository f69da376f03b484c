/*
 * Tests the cache, the encrypted file, the preferences and the hash, settings and crypto helpers
 * against real files in the data folder and the engine's own store. These stores and StartSettings
 * outlive a single test, so the cache and preferences tests clear theirs at the start and the end.
 * CipherOfTests writes its key settings and runs Init at each call, which lets a test take the key
 * away and get it back by calling it again.
 */
#include "core/io/CoreCryptoUtils.h"
#include "core/io/EncryptedFile.h"
#include "core/io/FileCache.h"
#include "core/io/ProtocolCipher.h"
#include "core/settings/StartSettings.h"
#include "engine/outside/LiveFrames.h"
#include "engine/scene/Application.h"
#include "engine/scene/EnginePrefs.h"
#include "engine/scene/Files.h"
#include "platform/account/MailRuHelper.h"
#include "platform/prefs/Prefs.h"
#include "platform/social/Steam.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

Bytes BytesOf(std::string_view text) {
    return Bytes(text.begin(), text.end());
}
// A missing value becomes a text, so hits and misses are compared in the same way. Data is touched
// only after Success.
std::string TextOf(const CachedData& found) {
    return found.Success ? std::string(found.Data->begin(), found.Data->end()) : "none";
}

TEST(FileCacheTest, KeepsOneFileForEachKeyUntilItIsCleared) {
    FileCache cache;
    cache.ClearForce();
    cache.SetData("a", BytesOf("old"), {TimeSpan::FromSeconds(100)});
    cache.SetData("a", BytesOf("new"), {TimeSpan::FromSeconds(100)});
    // A negative lifetime makes the value expired from the start, so the test need not wait.
    cache.SetData("b", BytesOf("late"), {TimeSpan::FromSeconds(-1)});
    EXPECT_EQ(TextOf(cache.TryGetValue("a")), "new");
    // The value is expired, but not cleared yet.
    EXPECT_EQ(TextOf(cache.TryGetValue("b")), "late");
    // Three writes leave two files, because the second "a" took the place of the first.
    EXPECT_EQ(Files::List(Application::DataFolder() + "/cache").size(), 2u);
    cache.Clear();
    EXPECT_EQ(TextOf(cache.TryGetValue("b")), "none");
    EXPECT_EQ(TextOf(cache.TryGetValue("a")), "new");

    LiveFrames frames;
    frames.Await(cache.SetDataAsync("c", BytesOf("later"), {TimeSpan::FromSeconds(100)}));
    EXPECT_EQ(TextOf(frames.Await(cache.TryGetValueAsync("c"))), "later");
    cache.Remove("c");
    EXPECT_EQ(TextOf(frames.Await(cache.TryGetValueAsync("c"))), "none");
    // A folder with something in it can't be removed like a plain file, so Clear meets a failure
    // here and must still get rid of the expired "b".
    std::filesystem::create_directories(Application::DataFolder() + "/cache/1_stuck/inside");
    cache.SetData("b", BytesOf("late"), {TimeSpan::FromSeconds(-1)});
    cache.Clear();
    EXPECT_EQ(TextOf(cache.TryGetValue("b")), "none") << "what can't be deleted keeps nothing else";
    cache.ClearForce();
    EXPECT_EQ(TextOf(cache.TryGetValue("a")), "none");
}

ProtocolCipher& CipherOfTests() {
    static ProtocolCipher cipher;
    StartSettings::Set("protocol_key", std::string(64, '7'));
    StartSettings::Set("protocol_iv", std::string(32, '1'));
    cipher.Init().Result();
    return cipher;
}

TEST(EncryptedFileTest, KeepsTheFormerFileWhenSomethingFails) {
    const std::string path = Application::DataFolder() + "/secret", folder = Application::DataFolder() + "/folder";
    EncryptedFile file(CipherOfTests());
    file.SaveEncryptedData(path, "first");
    // The five letters are padded to one cipher block of 16 bytes.
    EXPECT_EQ(Files::Read(path)->size(), 16u);
    EXPECT_EQ(file.LoadEncryptedDataAndDecrypt(path), "first");
    // The test counts on the key being common to all ProtocolCipher objects: Init on a temporary
    // one also takes it from the cipher that file holds.
    StartSettings::Set("protocol_key", "");
    // Without a key nothing comes out of the cipher.
    ProtocolCipher().Init().Result();
    file.SaveEncryptedData(path, "second");
    // CipherOfTests brings the key back first. Finding "first" shows that the failed save did not
    // touch the file.
    EXPECT_EQ(CipherOfTests().Decrypt(*Files::Read(path)), "first");

    std::filesystem::create_directories(folder);
    // The path is a folder, so the write can't succeed, and the call must return without raising.
    file.SaveEncryptedData(folder, "no file"); // logged
    // An existing file without content gives none, not an empty text.
    Files::Write(path, {});
    EXPECT_EQ(file.LoadEncryptedDataAndDecrypt(path), std::nullopt);
    // Saving an empty text removes the file instead of writing an encrypted nothing.
    file.SaveEncryptedData(path, "");
    EXPECT_FALSE(Files::Exists(path));
    EXPECT_EQ(file.LoadEncryptedDataAndDecryptBytes(path), std::nullopt);
}

// Its three names for a key: "c_", "u_" and the bare one.
class NamedPrefs : public Prefs {
public:
    using Prefs::Prefs;
    // Fixed prefixes let the test put a value under one exact name and see which of them is read.
    std::string UserIdWithKey(std::string_view key, bool unique) override {
        return (unique ? "u_" : "c_") + std::string(key);
    }
};

TEST(PrefsTest, FindWhatOlderBuildsLeft) {
    ProtocolCipher& cipher = CipherOfTests();
    MailRuHelper launcher(cipher);
    Steam steam;
    NamedPrefs prefs(cipher, launcher, steam);
    prefs.DeleteAll();

    // Only the older name exists, so the search gets past "c_age" and the default 9 is not used.
    EnginePrefs::SetInt("u_age", 3);
    EXPECT_EQ(prefs.GetInt("age", 9), 3);
    prefs.SetInt("age", 4);
    EXPECT_EQ(prefs.GetInt("age"), 4);
    prefs.DeleteKey("age");
    EXPECT_EQ(prefs.GetInt("age"), 3);
    EXPECT_TRUE(prefs.HasKey("age"));

    EXPECT_EQ(prefs.GetFloat("bare", 2.5f), 2.5f);
    EXPECT_EQ(prefs.GetFloatValue("bare"), std::nullopt);
    EnginePrefs::SetFloat("bare", 1.5f);
    // HasKey asks for the two prefixed names only, while GetFloatValue goes on to the bare one.
    EXPECT_FALSE(prefs.HasKey("bare"));
    EXPECT_EQ(prefs.GetFloatValue("bare"), 1.5f);

    EnginePrefs::SetString("name", "oldest");
    // The empty text under "c_name" does not end the search: it goes on to the bare name, and to
    // "u_name" as soon as that exists.
    prefs.SetString("name", "");
    EXPECT_EQ(prefs.GetString("name"), "oldest");
    EnginePrefs::SetString("u_name", "older");
    EXPECT_EQ(prefs.GetString("name"), "older");

    std::vector<std::optional<std::string>> answers;
    prefs.GetStringEncrypted("never", [&](std::optional<std::string> text) { answers.push_back(text); });
    EnginePrefs::SetString("c_odd", "no hex");
    prefs.GetStringEncrypted("odd", [&](std::optional<std::string> text) { answers.push_back(text); });
    // Two empty optionals: a key without a value and a text that is no hexadecimal give the same
    // answer, and both callbacks have run by now.
    EXPECT_EQ(answers, std::vector<std::optional<std::string>>(2));
    prefs.SetStringEncrypted("odd", "now right", [] {});
    // Nine letters are padded to one block of 16 bytes, which makes 32 hexadecimal digits.
    EXPECT_EQ(prefs.GetString("odd").size(), 32u);
    prefs.GetStringEncrypted("odd", [&](std::optional<std::string> text) { answers.push_back(text); });
    EXPECT_EQ(answers.back(), "now right");
    prefs.DeleteAll();
}

TEST(FileUtilTest, HashesFilesAndCreatesMissingOnes) {
    const std::string path = Application::DataFolder() + "/hashed";
    Files::Write(path, BytesOf("abc"));
    EXPECT_EQ(FileUtil::GetMd5HashFromFile(path), "900150983cd24fb0d6963f7d28e17f72");
    Files::Delete(path);
    // This is the MD5 of no bytes at all: the missing file is created empty and then hashed.
    EXPECT_EQ(FileUtil::GetMd5HashFromFile(path), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_TRUE(Files::Exists(path));
}

TEST(StartSettingsTest, AreTextsOrHexadecimalBytes) {
    StartSettings::Set("test_bytes", "0aFF");
    EXPECT_EQ(StartSettings::Binary("test_bytes"), (Bytes{10, 255}));
    // One wrong character spoils the whole text: the result is empty, not the 10 that "0a" would
    // give.
    StartSettings::Set("test_bytes", "0a F");
    EXPECT_EQ(StartSettings::Binary("test_bytes"), Bytes());
    EXPECT_EQ(StartSettings::Text("test_missing", "other"), "other");
}

TEST(CoreCryptoUtils, AreWhatServersAndLinksExpect) {
    using Core::CryptoUtils;
    // The 16 bytes of an MD5 make 24 characters of Base64, of which the two "=" at the end are
    // dropped.
    EXPECT_EQ(CryptoUtils::GetShortBase64Md5FromStringUrlFriendly("abc"), "kAFQmDzST7DWlj99KOF_cg");
    EXPECT_EQ(CryptoUtils::ConvertBase64ToUrlFriendly("a+/="), "a-_,");
    // The way back fills up to a multiple of four: three characters get one "=".
    EXPECT_EQ(CryptoUtils::ConvertBase64FromUrlFriendly("-_a"), "+/a=");
    EXPECT_EQ(CryptoUtils::ConvertFromBase64Safely("%"), std::nullopt);

    const Bytes key(32, 7), iv(16, 9);
    const Bytes cipher = CryptoUtils::EncryptStringToBytes_Aes("sixteen letters!", key, iv);
    // Sixteen letters fill a block exactly, and the padding then adds a whole second one.
    EXPECT_EQ(cipher.size(), 32u);
    EXPECT_EQ(CryptoUtils::DecryptStringFromBytes_Aes(cipher, key, iv), "sixteen letters!");
    // A key of the wrong length raises when encrypting, while decrypting without a key answers
    // none.
    EXPECT_THROW(CryptoUtils::EncryptStringToBytes_Aes("x", Bytes(5), iv), Error);
    EXPECT_EQ(CryptoUtils::DecryptBytesFromBytes_Aes(cipher, {}, iv), std::nullopt);
}

} // namespace
} // namespace orvanta
