/*
 * Runs the store's client, the typed layer above it and the local copies against a web server on
 * this machine. The fixture's server records each request in asked and replies with whatever
 * status and answer hold at that moment, so a test sets these before it makes a call. The
 * preferences live in memory. The tests cover the form of requests, conversion by type, the
 * exceptions for refusals, and how copies follow versions.
 */
#include "net/storage/Tavik.h"

#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/Peer.h"
#include "net/storage/TavikPrefs.h"
#include "net/storage/TavikPrefsProvider.h"
#include "net/storage/TavikServiceClient.h"
#include "platform/prefs/MemoryPrefs.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

// The store's web address: what was asked, and the answers that the test wants.
class TavikTest : public testing::Test {
protected:
    // The handler captures this and reads the fixture's fields at each request, not once at
    // set-up.
    TavikTest() {
        server.On("/", [this](WebQuestion question) {
            asked.push_back(
                question.Verb + " " + question.Path + (question.Query.empty() ? "" : "?" + question.Query) +
                (question.Body.empty() ? "" : " " + std::string(question.Body.begin(), question.Body.end())));
            for (const auto& [name, value] : question.Headers)
                if (Strings::EqualsAnyCase(name, "Authorization")) authorization = value;
            WebAnswer reply{status, {{"Content-Type", "application/json"}}, Bytes(answer.begin(), answer.end())};
            return Task<WebAnswer>::Done(reply);
        });
        http->AuthorizationHeader = AuthenticationHeader{"Bearer", "secret"};
        // The slash at the end is there to be cut; otherwise the recorded paths would begin with
        // two.
        client->BaseUrl = "http://127.0.0.1:" + std::to_string(server.Port()) + "/";
    }

    // Members are built in this order, and later ones take earlier ones: http goes into client,
    // client into tavik, and tavik and provider into copies.
    LiveFrames frames;
    WebServer server{"127.0.0.1:0"};
    int32_t status = 200;
    std::string answer = R"({"key": "k", "value": "7", "version": 3})", authorization;
    std::vector<std::string> asked;
    LoggerFactory loggers;
    std::shared_ptr<UnitWebRequestHttpClientWrapper> http =
        std::make_shared<UnitWebRequestHttpClientWrapper>(loggers.Get("http"));
    std::shared_ptr<TavikServiceClient> client = std::make_shared<TavikServiceClient>(http);
    Tavik tavik{loggers.Get("tavik"), client};
    MemoryPrefs::Manager prefs{loggers};
    LoggerOf<TavikPrefsProvider> providerLog{loggers};
    TavikPrefsProvider provider{prefs.Prefs, providerLog};
    TavikPrefs copies{loggers.Get("copies"), tavik, provider};
};

TEST_F(TavikTest, AsksTheWebAddressAsItExpects) {
    frames.Await(client->GetKeyAsync("a b/c", 3, true, {}));
    // A version of -1 is sent like any other number; only none keeps it out of the query.
    frames.Await(client->GetUpdatedKeyAsync("k", -1, {}, {}));
    frames.Await(client->GetKeyAsync("k", {}, {}, {}));
    frames.Await(client->ListKeysAsync("", {}, false, {}));
    frames.Await(client->CreateOrUpdateKeyAsync("k", {"x", 0, {}}, {}));
    frames.Await(client->ListUpdatedKeysAsync({{{"k", {}, 4, {}}}}, {}));
    frames.Await(client->DeleteCompareAndDeleteAsync({{"k", {}, 4, {}}}, {}));
    frames.Await(client->BatchDeleteAsync({"k", true, {}}, {}));
    frames.Await(client->ClearKeysAsync({}, {}));
    // Paths are compared as the server reports them, so the blank in "a b/c" shows up unescaped.
    EXPECT_EQ(asked,
              (std::vector<std::string>{
                  "GET /v1/key/a b/c?version=3&publicKey=true", "GET /v1/updated_key/k?version=-1", "GET /v1/key/k",
                  "GET /v1/keys/?publicKey=false", R"(PATCH /v1/key/k {"value":"x","version":0})",
                  R"(POST /v1/updated_keys {"keys":[{"key":"k","version":4}]})",
                  R"(POST /v1/key:deleteCas {"key":{"key":"k","version":4}})",
                  R"(POST /v1/key:batchDelete {"query":"k","returnDeletedKeys":true})", "POST /v1/keys:clear {}"}));
    EXPECT_EQ(authorization, "Bearer secret");
}

struct Layout {
    std::string Map;
    BOOST_DESCRIBE_CLASS(Layout, (), (Map), (), ())
};

TEST_F(TavikTest, ReadsAndWritesByType) {
    // The store holds values as text, so "7" is read as the number 7 here and as the string "7"
    // below.
    const auto number = frames.Await(tavik.GetKey<int32_t>("k", -1, {}));
    EXPECT_EQ(number->Data, 7);
    EXPECT_EQ(number->Version, 3);
    EXPECT_EQ(frames.Await(tavik.GetKey<std::string>("k", -1, {}))->Data, "7");
    frames.Await(tavik.CreateOrUpdateKey<int32_t>("k", 7, 2, {}));
    frames.Await(tavik.CreateOrUpdateKey<std::string>("k", "seven", 2, {}));
    // The two reads above are asked[0] and asked[1], so the first write is asked[2]. The number 7
    // travels as text.
    EXPECT_EQ(asked[2], R"(PATCH /v1/key/k {"value":"7","version":2})");
    EXPECT_EQ(asked[3], R"(PATCH /v1/key/k {"value":"seven","version":2})");

    answer = R"({"key": "k", "value": "{\"Map\": \"1;2\"}", "version": 4})";
    frames.Await(copies.SaveToRemoteAsync<Layout>("k", Layout{"1;2"}, 3, {}));
    // A record is JSON inside a JSON string, hence the escaped quotes.
    EXPECT_EQ(asked[4], R"(PATCH /v1/key/k {"value":"{\"Map\":\"1;2\"}","version":3})");
    // Saving to the store has also filled the local copy, which is read back without another
    // request.
    EXPECT_EQ(provider.GetKeyDataVersion<Layout>("k")->Data->Map, "1;2");
}

TEST_F(TavikTest, RefusalsHaveTheirTypes) {
    status = 404;
    answer = R"({"code": 5, "message": "none"})";
    // For GetKey a 404 means that there is no entry, so it returns none; GetUpdatedKey throws for
    // the same answer.
    EXPECT_FALSE(frames.Await(tavik.GetKey<std::string>("k", -1, {})));
    EXPECT_THROW(frames.Await(tavik.GetUpdatedKey<std::string>("k", -1, {})), TavikApiException);
    status = 400;
    // The typed layer takes CurrentVersion from this detail, so 12 must arrive in the exception.
    answer = R"({"code": 9, "details": [{"@type": "store.VersionMismatch", "current_version": 12}]})";
    try {
        frames.Await(copies.SaveToRemoteAsync<std::string>("k", "new", 3, {}));
        FAIL() << "the store has another version";
    } catch (const TavikVersionException& error) {
        EXPECT_EQ(error.CurrentVersion, 12);
        EXPECT_EQ(error.ErrorData.Code, 9);
    }
    // A refused save must leave no local version behind, or a copy would seem to exist.
    EXPECT_FALSE(provider.GetKeyVersion("k"));
    // The bare client knows nothing of versions, so the same answer surfaces as the general
    // refusal with its details.
    try {
        frames.Await(client->GetKeyAsync("k", {}, {}, {}));
        FAIL() << "the store refuses";
    } catch (const ApiExceptionOf<RpcStatus>& error) {
        EXPECT_EQ(error.Result.Details.at(0).Type, "store.VersionMismatch");
        EXPECT_EQ(Json::Write(error.Result.Details[0].AdditionalProperties), R"({"current_version":12})");
    }
    // The status is still 400, but the body is no JSON, so no typed refusal can be made of it.
    answer = "<html>";
    EXPECT_THROW(frames.Await(tavik.GetKey<std::string>("k", -1, {})), ApiException);
    status = 200;
    // Even with status 200, a null body is an error.
    answer = "null";
    EXPECT_THROW(frames.Await(client->GetKeyAsync("k", {}, {}, {})), ApiException);
}

TEST_F(TavikTest, CopiesFollowTheStoreByVersion) {
    EXPECT_EQ(frames.Await(copies.UpdateLocalKey<int32_t>("k", {}))->Version, 3);
    EXPECT_EQ(provider.GetKeyDataVersion<int32_t>("k")->Data, 7);

    // The listing gives "k" the version that the copy already has. The other key has no copy, and
    // it is listed without being fetched.
    answer = R"({"keys": [{"key": "k", "version": 3}, {"key": "never copied", "version": 9}]})";
    asked.clear();
    const auto unchanged = frames.Await(copies.UpdateLocalKeysByFilter<int32_t>("", {}));
    EXPECT_EQ(unchanged.RemoteKeyDataVersions.size(), 2u);
    EXPECT_EQ(asked.size(), 1u); // nothing is newer than the copies

    // Sets the copy back to 2, so that the listed 3 is newer and a request with the local version
    // follows.
    provider.SetKeyVersion("k", 2);
    frames.Await(copies.UpdateLocalKeysByFilter<int32_t>("", {}));
    EXPECT_EQ(asked.back(), "GET /v1/updated_key/k?version=2&publicKey=false");

    // Without a value the copy stays whole.
    answer = R"({"key": "k", "version": 8})";
    frames.Await(copies.UpdateLocalKey<int32_t>("k", {}));
    // Taking over version 8 without its value would make the old data pass for current.
    EXPECT_EQ(provider.GetKeyVersion("k"), 2);
}

} // namespace
} // namespace orvanta
