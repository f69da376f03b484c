/*
 * Tests the transports and the REST client against a real web server on the local machine. The
 * fixture queues the answers and records the questions, so a test can check what was sent as well
 * as what came back. Awaiting through the frames lets a test run a task to its end in plain
 * sequential code. A fake coder stands in for compression and encryption, with marks that show
 * which steps ran and in which order.
 */
#include "core/io/HttpTransport.h"
#include "core/io/UnitWebRequestHttpClientWrapper.h"
#include "core/log/LogHolderProcessor.h"
#include "core/log/LogManager.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/Peer.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

Bytes BytesOf(std::string_view text) {
    return Bytes(text.begin(), text.end());
}
std::string TextOf(const std::optional<Bytes>& bytes) {
    return bytes ? std::string(bytes->begin(), bytes->end()) : "none";
}

// "Packs" with a P in front, "enciphers" with an E; an X in the text makes the step fail.
class FakeCoder : public ICompressHelper, public IEncryptHelper {
public:
    Task<std::optional<Bytes>> Compress(Bytes data) override { return Wrap(std::move(data), 'P'); }
    Task<std::optional<Bytes>> Decompress(Bytes data) override { return Unwrap(std::move(data), 'P'); }
    Task<std::optional<Bytes>> Encrypt(Bytes data) override { return Wrap(std::move(data), 'E'); }
    Task<std::optional<Bytes>> Decrypt(Bytes data) override { return Unwrap(std::move(data), 'E'); }

private:
    // Compress makes "Pq" of "q" and Encrypt then "EPq", so the outermost mark tells which step
    // came last.
    static Task<std::optional<Bytes>> Wrap(Bytes data, char mark) {
        if (std::ranges::find(data, 'X') != data.end()) {
            co_return std::nullopt;
        }
        data.insert(data.begin(), static_cast<uint8_t>(mark));
        co_return data;
    }
    static Task<std::optional<Bytes>> Unwrap(Bytes data, char mark) {
        // Data without the expected mark in front was not made by the matching step, so the result
        // is none, as from a real decoder.
        if (data.empty() || data.front() != mark) {
            co_return std::nullopt;
        }
        data.erase(data.begin());
        co_return data;
    }
};

class Transports : public testing::Test {
protected:
    Transports() {
        server.On("/", [this](WebQuestion question) -> Task<WebAnswer> {
            questions.push_back(question);
            WebAnswer answer = answers.front();
            // The last answer stays in the queue and serves all later questions. The queue must
            // therefore hold at least one answer, as front needs one.
            if (answers.size() > 1) {
                answers.pop_front();
            }
            co_return answer;
        });
    }
    std::string Address(std::string_view path = "/") const {
        return "http://127.0.0.1:" + std::to_string(server.Port()) + std::string(path);
    }
    // Options are passed even when the test gives none, so SendHttpRequestOptions::Default plays
    // no part here, and the timeout is 0 unless a test sets it.
    Ref<HttpResponse> Send(IBaseHttpTransport& transport, std::string_view body, SendHttpRequestOptions options = {}) {
        return frames.Await(transport.SendHttpRequest(New<HttpRequest>(Uri(Address()), BytesOf(body)), options));
    }

    LiveFrames frames;
    WebServer server{"127.0.0.1:0"};
    std::deque<WebAnswer> answers{{}};
    std::vector<WebQuestion> questions;
    BaseHttpTransport base{LogManager::GetLogger("Http")};
};

TEST_F(Transports, RetryWhatMayPassAndNothingElse) {
    // Two failures that may pass use up both retries, and the third attempt succeeds. It must
    // still carry the body and the trace id of the first.
    answers = {{.Status = 503}, {.Status = 504}, {.Body = BytesOf("done")}};
    EXPECT_EQ(TextOf(Send(base, "q", {.TraceId = "t1", .MaxRetriesCount = 2})->Data), "done");
    ASSERT_EQ(questions.size(), 3u);
    EXPECT_EQ(TextOf(questions[2].Body), "q");
    EXPECT_TRUE(std::ranges::any_of(questions[2].Headers, [](const auto& header) {
        // HTTP header names do not depend on case, so the server may see this one written
        // differently.
        return Strings::EqualsAnyCase(header.first, "TraceId") && header.second == "t1";
    }));

    // This answer stays, so the one retry fails as well: two more questions, five in all.
    answers = {{.Status = 503}};
    EXPECT_TRUE(Send(base, "q", {.MaxRetriesCount = 1})->IsErrored());
    EXPECT_EQ(questions.size(), 5u);
    // A 400 does not pass by waiting. In spite of five retries there is one more question, six in
    // all.
    answers = {{.Status = 400}};
    const auto refused = Send(base, "q", {.MaxRetriesCount = 5});
    EXPECT_TRUE(refused->IsErrored());
    EXPECT_FALSE(refused->Data);
    EXPECT_EQ(questions.size(), 6u);
}

TEST_F(Transports, PackAndEncipherAndTellEveryFailure) {
    FakeCoder coder;
    CompressedSecureHttpTransport secure(LogManager::GetLogger("Http"), coder, coder,
                                         std::make_unique<BaseHttpTransport>(LogManager::GetLogger("Http")));
    // Decrypt takes off the E and Decompress the P, which leaves "yes".
    answers = {{.Body = BytesOf("EPyes")}};
    EXPECT_EQ(TextOf(Send(secure, "q")->Data), "yes");
    EXPECT_EQ(TextOf(questions.back().Body), "EPq");

    // The first text has no E, so Decrypt fails. The second loses its E, but then begins with "n"
    // instead of P, so Decompress fails.
    for (const std::string_view broken : {"no cipher", "Enot packed"}) {
        answers = {{.Body = BytesOf(broken)}};
        const auto response = Send(secure, "q");
        EXPECT_TRUE(response->IsErrored()) << broken;
        EXPECT_FALSE(response->Data);
    }
    // With nothing to decipher, the answer is a success without data.
    answers = {{}};
    const auto empty = Send(secure, "q");
    EXPECT_FALSE(empty->IsErrored());
    EXPECT_FALSE(empty->Data);

    const size_t sent = questions.size();
    // The X makes Compress fail before the inner transport is called, so the server must see no
    // new question.
    EXPECT_TRUE(Send(secure, "X")->IsErrored());
    EXPECT_EQ(questions.size(), sent);
}

// Signs in, fails, recovers; the log that goes to the support knows none of the secrets.
TEST_F(Transports, TellNoSecretsToTheLog) {
    UnitWebRequestHttpClientWrapper client(LogManager::GetLogger("Rest"));
    client.AuthorizationHeader = {"Bearer", "SECRET-auth"};
    const HttpRequestMessage signIn{
        .Method = "POST",
        .RequestUri = Address("/sign-in"),
        .Headers = {{"X-Api-Token", {"SECRET-api", "SECRET-second"}}},
        .Content = HttpMessageContent{"application/json; charset=utf-8", BytesOf(R"({"password":"SECRET-pw"})")}};
    // Zone is an ordinary header, here to show that the caller still gets the headers. The marked
    // values may reach the caller too, but not the log.
    answers = {{.Headers = {{"Set-Cookie", "SECRET-cookie"}, {"Session-Token", "SECRET-session"}, {"Zone", "eu"}},
                .Body = BytesOf("SECRET-body")}};
    const HttpResponseMessage signedIn = frames.Await(client.SendAsync(signIn));
    EXPECT_EQ(signedIn.StatusCode, 200);
    const auto zone = std::ranges::find_if(
        signedIn.Headers, [](const auto& header) { return Strings::EqualsAnyCase(header.first, "Zone"); });
    ASSERT_NE(zone, signedIn.Headers.end());
    EXPECT_EQ(zone->second, "eu");

    // The client hands a 500 back as an answer, while the base transport makes an errored response
    // of it. Both ways are run, so that the log lines of failures are searched as well.
    answers = {{.Status = 500, .Body = BytesOf("SECRET-error")}};
    EXPECT_EQ(frames.Await(client.SendAsync(signIn)).StatusCode, 500);
    EXPECT_TRUE(Send(base, "SECRET-question")->IsErrored());
    answers = {{}};
    EXPECT_FALSE(Send(base, "SECRET-question")->IsErrored());

    int32_t lines = 0;
    for (const LogRec& record : LogManager::LogHolder().Records()) {
        // Without this count, an empty log would pass the search for secrets.
        lines += record.Message.find("[Rest]") != std::string::npos;
        EXPECT_EQ(record.Message.find("SECRET"), std::string::npos) << record.Message;
    }
    EXPECT_GT(lines, 5);
}

} // namespace
} // namespace orvanta
