/*
 * Tests web requests over real loopback sockets. Where exact bytes or an unfinished answer matter,
 * a raw server on a thread of its own plays the other side; elsewhere a WebServer answers through
 * handlers. The tests wait through LiveFrames, so that outcomes can arrive meanwhile. What a raw
 * server's thread writes to a plain variable may be read only after that server is destroyed,
 * because its destructor joins the thread.
 */
#include "engine/outside/WebRequest.h"

#include "engine/base/text/Strings.h"
#include "engine/outside/Compression.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/Peer.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace orvanta {
namespace {

Bytes BytesOf(std::string_view text) {
    return Bytes(text.begin(), text.end());
}

// Takes one connection and lets a function speak to it byte by byte.
class RawServer {
public:
    // Binds to port 0, so the system picks a free port, and getsockname reads it back for Address.
    // Listening begins before the thread does, so a client can connect even if accept has not been
    // reached yet.
    explicit RawServer(std::function<void(int connection)> speak) : _listener(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof(address);
        bind(_listener, reinterpret_cast<sockaddr*>(&address), size);
        listen(_listener, 1);
        getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &size);
        Address = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        _thread = std::thread([this, speak = std::move(speak)] {
            const int connection = accept(_listener, nullptr, nullptr);
            speak(connection);
            close(connection);
        });
    }
    // Waits until a client has connected and the function has returned, so a test has to send a
    // request to each server it makes.
    ~RawServer() {
        _thread.join();
        close(_listener);
    }

    // Collects pieces until the text ends with the given bytes or the other side hangs up. Asking
    // for bytes that do not come, such as "never", is how a test waits for the hang-up.
    static std::string ReadQuestion(int connection, std::string_view lastBytes) {
        std::string question;
        for (char buffer[4096]; !question.ends_with(lastBytes);) {
            const ssize_t size = recv(connection, buffer, sizeof(buffer), 0);
            if (size <= 0) break;
            question.append(buffer, static_cast<size_t>(size));
        }
        return question;
    }
    // The flag matters when the client has already closed: a plain send could raise SIGPIPE and
    // end the whole test program.
    static void Write(int connection, std::string_view text) {
        send(connection, text.data(), text.size(), MSG_NOSIGNAL);
    }

    std::string Address;

private:
    int _listener;
    std::thread _thread;
};

// What a request looks like on the wire: its first line and its header lines, sorted, then its body.
std::vector<std::string> LinesOf(const std::string& question) {
    std::vector<std::string> lines = Strings::Split(Strings::Replace(question, "\r\n", "\n"), '\n');
    const auto blank = std::ranges::find(lines, "");
    // The request line stays first and the body after the blank line stays put; the header lines
    // between are sorted, so their order on the wire does not matter.
    std::sort(std::next(lines.begin()), blank);
    // The values of these three depend on the port, the curl build and the program's version, so
    // the name alone is compared.
    for (std::string& line : lines)
        if (line.starts_with("Accept-Encoding: "))
            line = "Accept-Encoding";
        else if (line.starts_with("Host: "))
            line = "Host";
        else if (line.starts_with("User-Agent: Orvanta/"))
            line = "User-Agent";
    return lines;
}

// Compares whole requests, so a header too many fails as well as one too few. Accept and
// Content-Type, which curl would add to a POST by itself, must not show up, and "/a/../stats" must
// arrive unfolded.
TEST(WebRequest, GoesOutAsWrittenAndWithNoHeaderMore) {
    struct Case {
        std::string_view Verb;
        std::optional<std::string_view> Body;
        std::vector<std::string> Lines;
    };
    // POST without a body must state a length of 0, while GET without one states none. GET and
    // PATCH with a body must keep their verbs although curl sends them by its POST path.
    const std::vector<Case> cases = {
        {"POST",
         "{}",
         {"POST /a/../stats?prefix HTTP/1.1", "Accept-Encoding", "Content-Length: 2", "Host", "TraceId: x",
          "User-Agent", "", "{}"}},
        {"POST",
         {},
         {"POST /a/../stats?prefix HTTP/1.1", "Accept-Encoding", "Content-Length: 0", "Host", "TraceId: x",
          "User-Agent", "", ""}},
        {"GET", {}, {"GET /a/../stats?prefix HTTP/1.1", "Accept-Encoding", "Host", "TraceId: x", "User-Agent", "", ""}},
        {"GET",
         "q",
         {"GET /a/../stats?prefix HTTP/1.1", "Accept-Encoding", "Content-Length: 1", "Host", "TraceId: x", "User-Agent",
          "", "q"}},
        {"PATCH",
         "p",
         {"PATCH /a/../stats?prefix HTTP/1.1", "Accept-Encoding", "Content-Length: 1", "Host", "TraceId: x",
          "User-Agent", "", "p"}}};
    for (const Case& expected : cases) {
        LiveFrames frames;
        std::string question;
        // Held in an optional so that it can be destroyed, and its thread joined, before the
        // question is read.
        std::optional<RawServer> server(std::in_place, [&](int connection) {
            // Waits for the body too: for "{}" the question is whole once it ends with the blank
            // line and "{}".
            question = RawServer::ReadQuestion(connection, "\r\n\r\n" + std::string(expected.Body.value_or("")));
            RawServer::Write(connection, "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
        });
        WebRequest request(expected.Verb, server->Address + "/a/../stats?prefix");
        // The next call has to replace this one despite the other letter case.
        request.SetHeader("traceid", "old");
        request.SetHeader("TraceId", "x");
        if (expected.Body) request.SetBody(BytesOf(*expected.Body));
        frames.Await(request.Send());
        // This joins the thread that wrote the question.
        server.reset();
        EXPECT_EQ(LinesOf(question), expected.Lines);
        EXPECT_EQ(request.Result(), WebResult::Success);
        EXPECT_TRUE(request.Data().empty());
    }
}

// The "ä" becomes its two UTF-8 bytes and the blank becomes %20, while the "%20" already there
// must not turn into "%2520". Braces and the bar go out as written. The fragment "#h" is not part
// of what a client sends.
TEST(WebRequest, EscapesOnlyWhatALineCannotHold) {
    LiveFrames frames;
    std::string question;
    std::optional<RawServer> server(std::in_place, [&](int connection) {
        question = RawServer::ReadQuestion(connection, "\r\n\r\n");
        RawServer::Write(connection, "HTTP/1.1 204 No Content\r\n\r\n");
    });
    // The temporary request lives until the end of the statement, so it is not aborted before
    // Await returns.
    frames.Await(WebRequest("GET", server->Address + "/ä b%20c/{d}?e=f|g#h").Send());
    server.reset();
    EXPECT_EQ(LinesOf(question).front(), "GET /%C3%A4%20b%20c/{d}?e=f|g HTTP/1.1");
}

// Nothing here reaches the network, as the constructor or SetHeader throws first. Let through,
// "1\r\nB: 2" would have become a second header named B.
TEST(WebRequest, RefusesWhatCannotBeSent) {
    for (const char* address : {"", "stats", "/stats", "ftp://host/file", "file:///etc/passwd"})
        EXPECT_THROW(WebRequest("GET", address), FormatError) << address;
    WebRequest request("GET", "http://host/");
    EXPECT_THROW(request.SetHeader("A", "1\r\nB: 2"), ArgumentError);
    EXPECT_THROW(request.SetHeader("A: 1\r\nB", "2"), ArgumentError);
    EXPECT_THROW(WebRequest("GET / HTTP/1.1\r\nX:", "http://host/"), ArgumentError);
}

TEST(WebRequest, NeitherSideTakesWhatAStrangerPushesOnIt) {
    LiveFrames frames;
    WebServer server("127.0.0.1:0");
    // With a query the body is 65 MiB of equal bytes, one MiB above what OnData accepts, yet small
    // on the wire once packed. This shows that the limit counts unpacked bytes.
    server.On("/", [](WebQuestion question) -> Task<WebAnswer> {
        co_return WebAnswer{200, {{"Content-Encoding", "gzip"}}, Gzip(Bytes(question.Query.empty() ? 1 : 65 << 20), 1)};
    });
    const std::string address = "http://127.0.0.1:" + std::to_string(server.Port());
    // Uses Start and IsDone instead of Send, which covers the way of frame-stepped routines.
    const auto statusWith = [&](std::string query, const char* header, std::string value) {
        WebRequest request("GET", address + "/" + query);
        request.SetHeader(header, value);
        request.Start();
        frames.Until([&] { return request.IsDone(); });
        return request.ResponseCode();
    };
    EXPECT_EQ(statusWith("", "Origin", address), 200);
    EXPECT_EQ(statusWith("", "Origin", "https://a.example"), 403);
    EXPECT_EQ(statusWith("", "Host", "a.example"), 403);
    // The server did answer 200, but a transfer broken off for its size counts as a
    // ConnectionError, whose code is 0.
    EXPECT_EQ(statusWith("?huge", "Origin", address), 0);
}

TEST(WebRequest, TellsItsFourOutcomesApart) {
    LiveFrames frames;
    WebServer server("127.0.0.1:0");
    // The query picks the status: "/?404" is answered with 404, and no query gives 200. X-Two is
    // sent twice to show that repeated headers are joined.
    server.On("/", [](WebQuestion question) -> Task<WebAnswer> {
        co_return WebAnswer{
            Strings::ParseInt(question.Query).value_or(200), {{"X-Two", "a"}, {"X-Two", "b"}}, BytesOf("body")};
    });
    // With a query the answer claims gzip but carries plain text, so curl cannot unpack it.
    server.On("/packed", [](WebQuestion question) -> Task<WebAnswer> {
        co_return WebAnswer{200,
                            {{"Content-Encoding", "gzip"}},
                            question.Query.empty() ? Gzip(BytesOf("\xef\xbb\xbfplain")) : BytesOf("no gzip at all")};
    });
    const std::string address = "http://127.0.0.1:" + std::to_string(server.Port());
    const auto ask = [&](const std::string& path) {
        WebRequest request("GET", address + path);
        frames.Await(request.Send());
        return request;
    };

    const WebRequest good = ask("/");
    EXPECT_EQ(good.Result(), WebResult::Success);
    EXPECT_EQ(good.ResponseHeader("x-two"), "a, b");
    EXPECT_EQ(good.DownloadedBytes(), 4);
    EXPECT_EQ(good.TotalBytes(), 4);
    EXPECT_EQ(good.Error(), "");

    for (const auto& [status, text] : {std::pair(404, "404 Not Found"), std::pair(503, "503 Service Unavailable")}) {
        const WebRequest refused = ask("/?" + std::to_string(status));
        EXPECT_EQ(refused.Result(), WebResult::ProtocolError);
        EXPECT_EQ(refused.ResponseCode(), status);
        EXPECT_EQ(refused.Error(), text);
        // A refusal keeps its body, which often explains it.
        EXPECT_EQ(refused.Text(), "body");
    }

    const WebRequest packed = ask("/packed");
    EXPECT_EQ(packed.Text(), "plain");
    // Unpacking the body leaves the header in place.
    EXPECT_EQ(packed.ResponseHeader("Content-Encoding"), "gzip");
    const WebRequest broken = ask("/packed?broken");
    EXPECT_EQ(broken.Result(), WebResult::DataProcessingError);
    // The headers had arrived before unpacking failed, so the status is still known.
    EXPECT_EQ(broken.ResponseCode(), 200);

    WebRequest thrown("GET", address + "/?500");
    try {
        frames.Await(thrown.SendOrThrow());
        FAIL() << "a status of 500 was a success";
    } catch (const WebRequestError& error) {
        EXPECT_EQ(error.ResponseCode(), 500);
        EXPECT_EQ(error.Result(), WebResult::ProtocolError);
    }
}

TEST(WebRequest, NoAnswerHasAReason) {
    LiveFrames frames;
    // Speaks to one client and sends nothing. The other client's connection is completed by the
    // system's backlog without being accepted, so it hears nothing either.
    const RawServer silent([](int connection) { RawServer::ReadQuestion(connection, "never"); });
    WebRequest late("GET", silent.Address);
    late.SetTimeout(1);
    const Task<> waiting = late.Send();
    // The constructor copies the setting, so one second applies to this request alone and the old
    // value can be restored before Send. The request above keeps the usual value and runs into its
    // own time-out.
    const int32_t usual = std::exchange(WebRequest::SecondsOfSilence, 1);
    WebRequest unheard("GET", silent.Address);
    WebRequest::SecondsOfSilence = usual;
    const Task<> listening = unheard.Send();

    // Relies on nothing listening on port 1, so that the connection is refused.
    WebRequest refused("GET", "http://127.0.0.1:1/");
    const Task<> refusal = refused.Send();
    // A request never ends inside the call.
    EXPECT_TRUE(refusal.IsPending());
    frames.Await(refusal);
    frames.Await(waiting);
    frames.Await(listening);
    for (const WebRequest* request : {&late, &refused, &unheard}) {
        EXPECT_EQ(request->Result(), WebResult::ConnectionError);
        EXPECT_EQ(request->ResponseCode(), 0);
        EXPECT_NE(request->Error(), "");
    }
    // A time-out and a refused connection must not be reported in the same words.
    EXPECT_NE(late.Error(), refused.Error());
}

// Runs twice: once the token is cancelled, once the request itself is destroyed. Either way the
// waiting task has to end with a cancellation and the socket has to close.
TEST(WebRequest, ShowsItsProgressAndCanBeCancelledHalfway) {
    for (const bool byToken : {true, false}) {
        LiveFrames frames;
        std::atomic<bool> hungUp = false;
        const RawServer server([&](int connection) {
            RawServer::ReadQuestion(connection, "\r\n\r\n");
            // States 100000 bytes but sends half, which holds the transfer halfway for as long as
            // the test needs.
            RawServer::Write(connection, "HTTP/1.1 200 OK\r\nContent-Length: 100000\r\n\r\n" + std::string(50000, 'x'));
            // Returns when the client closes the connection, so hungUp shows that the transfer was
            // really stopped.
            RawServer::ReadQuestion(connection, "never");
            hungUp = true;
        });
        std::optional<WebRequest> request(std::in_place, "GET", server.Address);
        const CancellationSource source = CancellationSource::Create();
        const Task<> sending = request->Send(source.Token());
        EXPECT_TRUE(frames.Until([&] { return request->DownloadedBytes() == 50000; }));
        EXPECT_EQ(request->TotalBytes(), 100000);
        EXPECT_FALSE(request->IsDone());
        if (byToken)
            source.Cancel();
        else
            request.reset();
        // The task outlives the request in the second round, because the coroutine shares the
        // transfer.
        EXPECT_THROW(frames.Await(sending), CancelledError);
        EXPECT_TRUE(frames.Until([&] { return hungUp.load(); })); // no socket stays open
    }
}

// Both host names lead to the same server, so the name alone differs: "/from?localhost" redirects
// to "/to" on localhost. curl passes Authorization on to the same host but drops it for another
// one.
TEST(WebRequest, CarriesTheBearerTokenToNoOtherHost) {
    LiveFrames frames;
    WebServer server("127.0.0.1:0");
    const std::string port = std::to_string(server.Port());
    std::string seen;
    server.On("/from", [port](WebQuestion question) -> Task<WebAnswer> {
        co_return WebAnswer{302, {{"Location", "http://" + question.Query + ":" + port + "/to"}}, {}};
    });
    server.On("/to", [&seen](WebQuestion question) {
        // Reset for each question, so that the token seen in the first round cannot linger into
        // the second.
        seen = "none";
        for (const auto& [name, value] : question.Headers)
            if (name == "Authorization") seen = value;
        return Task<WebAnswer>::Done(WebAnswer());
    });
    for (const auto& [host, expected] : {std::pair("127.0.0.1", "Bearer secret"), std::pair("localhost", "none")}) {
        WebRequest request("GET", "http://127.0.0.1:" + port + "/from?" + host);
        request.SetHeader("Authorization", "Bearer secret");
        frames.Await(request.Send());
        EXPECT_EQ(seen, expected);
    }
}

} // namespace
} // namespace orvanta
