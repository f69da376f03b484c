/*
 * Carries HTTP requests from the server's threads to handlers that run as tasks on the main
 * thread, and carries the answers back. A server thread copies its request into an exchange, posts
 * work to the frame queue and sleeps until an answer is given; the posted work picks the handler
 * with the longest matching path prefix and runs it. The set of open exchanges is shared under a
 * mutex, so that stopping can answer them before it joins the thread. Construction binds the port,
 * and only then can the core be started.
 */
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Peer.h"

// As the packaged library was compiled: its classes have other sizes without them.
#define CPPHTTPLIB_OPENSSL_SUPPORT
#define CPPHTTPLIB_ZLIB_SUPPORT
#define CPPHTTPLIB_BROTLI_SUPPORT
#include <httplib.h>

namespace orvanta {
namespace {

// A question on its way from a thread of the server to the main thread, and its answer on the way back.
struct WebExchange {
    WebQuestion Question;
    WebAnswer Answer;
    std::mutex Mutex;
    std::condition_variable Answered;
    bool IsAnswered = false;

    // The first answer wins. When Stop has given 503 and the handler finishes later, the second
    // call finds the flag set and drops its answer.
    void Give(WebAnswer answer) {
        const std::lock_guard lock(Mutex);
        if (std::exchange(IsAnswered, true)) return;
        Answer = std::move(answer);
        Answered.notify_all();
    }
};

WebQuestion QuestionFrom(const httplib::Request& request) {
    // The body is copied, because after a 503 from Stop the server thread returns and the request
    // is gone while the handler may still be at work.
    WebQuestion question{request.method, request.path, {}, {}, Bytes(request.body.begin(), request.body.end())};
    // The query comes from the raw target and stays undecoded: "/a?x=%20" gives "x=%20". Without a
    // question mark it stays empty.
    if (const size_t mark = request.target.find('?'); mark != std::string::npos)
        question.Query = request.target.substr(mark + 1);
    for (const auto& [name, value] : request.headers) {
        // These are no headers of the client.
        const bool isItsOwn = name.starts_with("REMOTE_") || name.starts_with("LOCAL_");
        if (!isItsOwn) question.Headers.emplace_back(name, value);
    }
    return question;
}

// Any web page can make a browser ask this machine, also under a name of its own that leads here.
bool ComesFromAForeignPage(const httplib::Request& request) {
    // Cutting at the last colon takes off the port and keeps the brackets: "[::1]:8080" becomes
    // "[::1]". A missing Host gives an empty name and is refused.
    const std::string host = request.get_header_value("Host"), name = host.substr(0, host.rfind(':'));
    if (name != "127.0.0.1" && name != "localhost" && name != "[::1]") return true;
    // Clients that send no Origin pass. One that is sent must equal the host with its port, so a
    // page served from another port of this machine is foreign too.
    return request.has_header("Origin") && request.get_header_value("Origin") != "http://" + host;
}

// A tenth of a second's worth at a time, until the client has gone.
void SendSlowly(httplib::Response& response, const WebAnswer& answer, const std::string& type,
                std::shared_ptr<std::atomic<bool>> isEnding) {
    // The provider runs after this function has returned, when the answer may be gone, so it
    // shares ownership of a copy.
    const auto body = std::make_shared<Bytes>(answer.Body);
    // At 1000 bytes a second a portion is 100 bytes. At 5 the division gives 0, and without the
    // minimum of 1 the transfer would never advance.
    const size_t portion = std::max<size_t>(1, static_cast<size_t>(answer.BytesPerSecond) / 10);
    response.set_content_provider(
        body->size(), type, [body, portion, isEnding](size_t offset, size_t length, httplib::DataSink& line) {
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
            // Returning false breaks off the transfer, so the end of the server waits for about
            // one pause here and not for the rest of a long body.
            return !*isEnding &&
                   line.write(reinterpret_cast<const char*>(body->data()) + offset, std::min(portion, length));
        });
}

void Fill(httplib::Response& response, const WebAnswer& answer, std::shared_ptr<std::atomic<bool>> isEnding) {
    std::string type = "application/octet-stream";
    // The type is held back from the other headers because set_content and the provider add it
    // themselves, and it would be sent twice.
    for (const auto& [name, value] : answer.Headers)
        if (Strings::EqualsAnyCase(name, "Content-Type"))
            type = value;
        else
            response.headers.emplace(name, value);
    response.status = answer.Status;
    if (answer.BytesPerSecond > 0 && !answer.Body.empty())
        return SendSlowly(response, answer, type, std::move(isEnding));
    response.set_content(reinterpret_cast<const char*>(answer.Body.data()), answer.Body.size(), type);
}

} // namespace

class WebServerCore : public std::enable_shared_from_this<WebServerCore> {
public:
    using Handler = std::function<Task<WebAnswer>(WebQuestion question)>;

    explicit WebServerCore(std::string_view address) {
        const size_t colon = address.rfind(':');
        const std::string host(address.substr(0, colon));
        const int port = colon == address.npos ? 0 : Strings::ParseInt(address.substr(colon + 1)).value_or(0);
        _server.set_payload_max_length(16 << 20);
        // An idle connection would hold up the end.
        _server.set_keep_alive_max_count(1);
        // SO_REUSEPORT is not set, as a port in use is an error, not to be shared.
        _server.set_socket_options([](int socket) {
            constexpr int yes = 1;
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof(yes));
        });
        Port = port == 0 ? _server.bind_to_any_port(host) : _server.bind_to_port(host, port) ? port : -1;
        if (Port < 0) throw RpcError(RpcCode::Unavailable, "cannot listen on " + std::string(address));
    }

    void Start() {
        const auto answer = [this](const httplib::Request& request, httplib::Response& response) {
            Answer(request, response);
        };
        _server.Get(".*", answer).Post(".*", answer).Put(".*", answer).Patch(".*", answer).Delete(".*", answer);
        // A weak pointer to itself exists only once a shared pointer owns the core, so this can't
        // move into the constructor.
        _self = weak_from_this();
        _thread = std::thread([this] { _server.listen_after_bind(); });
        // Before that, stop() does nothing.
        while (!_server.is_running()) std::this_thread::yield();
    }

    void Stop() {
        {
            // Answer checks the flag and inserts its exchange under this same lock. So an exchange
            // is either in the set and gets its 503 here, or its thread sees the flag; one that
            // slipped between could wait forever and hold up the join.
            const std::lock_guard lock(_mutex);
            *_ending = true;
            for (const std::shared_ptr<WebExchange>& exchange : _open) exchange->Give({503, {}, {}});
        }
        _server.stop();
        _thread.join();
    }

    // The guard comes first, so a refused question gets 403 even where no handler matches. With
    // "/api" and "/api/users" set, "/api/users/7" goes to the second. Prefixes are plain text:
    // "/api" matches "/apiary" too. No match gives an empty handler.
    Handler FindHandler(const WebQuestion& question) const {
        if (MayPass && !MayPass(question))
            return [](WebQuestion) { return Task<WebAnswer>::Done(WebAnswer{.Status = 403}); };
        const std::string_view path = question.Path;
        const Handler* found = nullptr;
        size_t length = 0;
        for (const auto& [prefix, handler] : Handlers) {
            if (!path.starts_with(prefix) || (found && prefix.size() < length)) continue;
            found = &handler;
            length = prefix.size();
        }
        return found ? *found : Handler();
    }

    std::map<std::string, Handler, std::less<>> Handlers;
    std::function<bool(const WebQuestion& question)> MayPass;
    int32_t Port = 0;

private:
    void Answer(const httplib::Request& request, httplib::Response& response) { // on a thread of the server
        if (ComesFromAForeignPage(request)) return Fill(response, {403, {}, {}}, _ending);
        const auto exchange = std::make_shared<WebExchange>();
        exchange->Question = QuestionFrom(request);
        {
            const std::lock_guard lock(_mutex);
            if (*_ending) return Fill(response, {503, {}, {}}, _ending);
            _open.insert(exchange);
        }
        // The work may run after the core is gone, so it holds the core weakly and the exchange
        // strongly.
        Frame::Post([server = _self, exchange] {
            if (const auto live = server.lock()) Handle(live->FindHandler(exchange->Question), exchange).Forget();
        });
        {
            std::unique_lock lock(exchange->Mutex);
            exchange->Answered.wait(lock, [&] { return exchange->IsAnswered; });
        }
        // Answer is read without the lock: once IsAnswered is set, nothing writes to it again.
        Fill(response, exchange->Answer, _ending);
        const std::lock_guard lock(_mutex);
        _open.erase(exchange);
    }

    // Handler and exchange are taken by value, as the coroutine keeps them across suspensions that
    // outlast the caller.
    static Task<> Handle(Handler handler, std::shared_ptr<WebExchange> exchange) {
        WebAnswer answer{404, {}, {}};
        try {
            if (handler) answer = co_await handler(std::move(exchange->Question));
        } catch (...) {
            const std::string text = ErrorMessage(std::current_exception());
            answer = {500, {{"Content-Type", "text/plain"}}, Bytes(text.begin(), text.end())};
        }
        // Reached after success, a missing handler and an exception alike, as the sleeping server
        // thread depends on it.
        exchange->Give(std::move(answer));
    }

    httplib::Server _server;
    std::weak_ptr<WebServerCore> _self;
    std::mutex _mutex;
    std::set<std::shared_ptr<WebExchange>> _open;
    const std::shared_ptr<std::atomic<bool>> _ending = std::make_shared<std::atomic<bool>>(false);
    std::thread _thread;
};

WebServer::WebServer(std::string_view address) : _core(std::make_shared<WebServerCore>(address)) {
    _core->Start();
}

WebServer::~WebServer() {
    _core->Stop();
}

int32_t WebServer::Port() const {
    return _core->Port;
}

// A second handler for the same prefix replaces the first. No lock guards the map, so this belongs
// on the thread that runs the posted questions.
void WebServer::On(std::string_view pathPrefix, std::function<Task<WebAnswer>(WebQuestion question)> handler) {
    _core->Handlers.insert_or_assign(std::string(pathPrefix), std::move(handler));
}

void WebServer::SetGuard(std::function<bool(const WebQuestion& question)> mayPass) {
    _core->MayPass = std::move(mayPass);
}

// Guard and prefixes are applied again to the changed question. An exception of the handler goes
// to the caller and is not turned into a 500 here.
Task<WebAnswer> WebServer::AnswerAnew(WebQuestion question) {
    const WebServerCore::Handler handler = _core->FindHandler(question);
    return handler ? handler(std::move(question)) : Task<WebAnswer>::Done(WebAnswer{404, {}, {}});
}

} // namespace orvanta
