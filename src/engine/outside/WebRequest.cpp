/*
 * Sends HTTP requests through libcurl without blocking the main thread. A transfer object on the
 * main thread holds the outcome and the awaitable end; it shares a job with one background thread,
 * which drives the curl handles. Orders to start or stop cross over in a queue under a mutex, and
 * a finished outcome comes back as a closure posted to Frame. While a transfer runs, both sides
 * touch just the two atomic counters of the job, so verb, address, headers, body and time-out have
 * to be set before the start.
 */
#include "engine/outside/WebRequest.h"

#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "engine/base/text/Uri.h"

#include <curl/curl.h>

namespace orvanta {
namespace {

// Filled on the transfer thread, then moved to the main thread, so the two never work on one
// object at once. Other code fills it by position in braces, so the order of the fields matters.
struct WebOutcome {
    WebResult Result = WebResult::ConnectionError;
    int64_t ResponseCode = 0;
    std::string Error;
    Bytes Data;
    std::vector<std::pair<std::string, std::string>> Headers;
};

// Gives the number and its phrase, as in "404 Not Found"; a status that is not in the table, such
// as 418, gives the bare "418".
std::string StatusText(int64_t status) {
    static const std::map<int64_t, std::string_view> names = {{400, "Bad Request"},
                                                              {401, "Unauthorized"},
                                                              {402, "Payment Required"},
                                                              {403, "Forbidden"},
                                                              {404, "Not Found"},
                                                              {405, "Method Not Allowed"},
                                                              {406, "Not Acceptable"},
                                                              {408, "Request Timeout"},
                                                              {409, "Conflict"},
                                                              {410, "Gone"},
                                                              {411, "Length Required"},
                                                              {412, "Precondition Failed"},
                                                              {413, "Payload Too Large"},
                                                              {414, "URI Too Long"},
                                                              {415, "Unsupported Media Type"},
                                                              {422, "Unprocessable Entity"},
                                                              {426, "Upgrade Required"},
                                                              {428, "Precondition Required"},
                                                              {429, "Too Many Requests"},
                                                              {451, "Unavailable For Legal Reasons"},
                                                              {500, "Internal Server Error"},
                                                              {501, "Not Implemented"},
                                                              {502, "Bad Gateway"},
                                                              {503, "Service Unavailable"},
                                                              {504, "Gateway Timeout"},
                                                              {505, "HTTP Version Not Supported"},
                                                              {511, "Network Authentication Required"}};
    const auto found = names.find(status);
    return std::to_string(status) + (found == names.end() ? "" : " " + std::string(found->second));
}

// What a request line cannot hold (blanks, other scripts) is escaped; everything else goes out as written.
std::string Sendable(std::string_view address) {
    std::string result;
    for (const char letter : address) {
        // Unsigned for the hex digits: "ä" is the bytes C3 A4 and becomes "%C3%A4". The percent
        // sign lies within the kept range, so a "%20" in the address is not escaped a second time.
        const auto byte = static_cast<uint8_t>(letter);
        if (byte > 0x20 && byte < 0x7f)
            result += letter;
        else
            result += "%" + Strings::Upper(ToHex(BytesView(&byte, 1)));
    }
    return result;
}

// Runs before a header is stored. A line break in either part would start a header line of its
// own, and a zero byte would cut the C string handed to curl. A colon is refused in the name
// alone, because the first colon of a line ends the name; an empty value passes.
void CheckHeader(std::string_view name, std::string_view value) {
    const auto bad = [](char letter) { return letter == '\r' || letter == '\n' || letter == '\0'; };
    if (name.empty() || name.find(':') != name.npos || std::ranges::any_of(name, bad))
        throw ArgumentError("name", "This is no header name.");
    if (std::ranges::any_of(value, bad)) throw ArgumentError("value", "A header value has to be one line.");
}

// One transfer as its thread sees it. The settings are written before it starts; then it belongs to the thread, but for
// the two counters.
struct WebJob {
    std::string Verb, Address;
    std::vector<std::pair<std::string, std::string>> Headers;
    // Unset is not the same as empty: a GET with an empty body states a length of 0, a GET without
    // one states none.
    std::optional<Bytes> Body;
    int32_t Timeout = 0;
    bool FollowsRedirects = true;
    // Copied when the request is made, so that a later change of the static setting neither alters
    // this request nor races with the transfer thread.
    const int32_t Silence = WebRequest::SecondsOfSilence;
    std::atomic<int64_t> Downloaded = 0, Total = -1;
    std::function<void(WebOutcome outcome)> Ended; // called on the main thread

    WebOutcome Outcome;
    CURL* Handle = nullptr;
    curl_slist* HeaderList = nullptr;
    // curl writes its message in here, so the buffer has to live as long as the handle.
    char Reason[CURL_ERROR_SIZE] = "";

    ~WebJob() { Free(); }

    // May run more than once: the pointers are exchanged for null, which both curl calls accept.
    // The handle goes first, since it still points at the header list.
    void Free() {
        curl_easy_cleanup(std::exchange(Handle, nullptr));
        curl_slist_free_all(std::exchange(HeaderList, nullptr));
    }

    bool HasHeader(std::string_view name) const {
        return std::ranges::any_of(Headers,
                                   [&](const auto& header) { return Strings::EqualsAnyCase(header.first, name); });
    }
    // curl_easy_setopt is variadic and converts nothing, so a caller has to pass the exact type
    // the option expects; hence 1L and the casts to long and curl_off_t.
    template <class T> void Set(CURLoption option, T value) { curl_easy_setopt(Handle, option, value); }
    void Open();
    void SetVerb();
    void SetHeaders();
    void Close(CURLcode code);
};

// Receives the body piece by piece, already unpacked. The unnamed parameter is the item size,
// which curl always gives as 1. Returning less than the given size makes curl break off with
// CURLE_WRITE_ERROR, which Close puts into words.
size_t OnData(char* data, size_t, size_t size, void* object) {
    Bytes& body = static_cast<WebJob*>(object)->Outcome.Data;
    // The size is counted after unpacking, so that no server takes memory at will.
    constexpr curl_off_t largest = 64 << 20;
    // The limit is 64 MiB, or 67108864 bytes: a body of just that size passes, one byte more ends
    // the transfer.
    if (body.size() + size > size_t(largest)) return 0;
    // A stated length saves the regrowing.
    if (body.empty()) {
        curl_off_t length = 0;
        curl_easy_getinfo(static_cast<WebJob*>(object)->Handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        // An unknown length is reported as -1 and becomes 0 here. The upper bound keeps a huge
        // stated length from reserving more than could be accepted.
        body.reserve(static_cast<size_t>(std::clamp<curl_off_t>(length, 0, largest)));
    }
    body.insert(body.end(), data, data + size);
    return size;
}

// Called for each header line. A repeated name is joined to its first entry, so "X-Two: a" and
// "X-Two: b" leave one entry with the value "a, b".
size_t OnHeader(char* data, size_t, size_t size, void* object) {
    auto& headers = static_cast<WebJob*>(object)->Outcome.Headers;
    const std::string_view line(data, size);
    // This begins the answer after a redirect.
    if (line.starts_with("HTTP/")) headers.clear();
    const size_t colon = line.find(':');
    // The blank line that closes the headers ends up here. The full size has to be returned even
    // for a skipped line, or curl breaks off.
    if (colon == line.npos) return size;
    const std::string name(Strings::Trim(line.substr(0, colon))), value(Strings::Trim(line.substr(colon + 1)));
    const auto same = [&](const auto& header) { return Strings::EqualsAnyCase(header.first, name); };
    if (const auto found = std::ranges::find_if(headers, same); found != headers.end())
        found->second += ", " + value;
    else
        headers.emplace_back(name, value);
    return size;
}

// Runs on the transfer thread. The total is 0 while curl knows no length, and then the -1 is left
// standing. Returning 0 lets the transfer go on.
int OnProgress(void* object, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
    auto* job = static_cast<WebJob*>(object);
    job->Downloaded = now;
    if (total > 0) job->Total = total;
    return 0;
}

// A body, or a verb for which a length is expected, takes curl's POST path, which states
// Content-Length even for zero bytes; CUSTOMREQUEST then merely swaps the word on the request
// line. So GET with the body "q" stays a GET with a length of 1. HEAD needs NOBODY, or curl would
// wait for a body that does not come.
void WebJob::SetVerb() {
    const bool lengthExpected = Verb == "POST" || Verb == "PUT" || Verb == "PATCH";
    if (Body || lengthExpected) {
        Set(CURLOPT_POST, 1L);
        // curl does not copy these bytes, so Body must stay unchanged until the handle is freed.
        Set(CURLOPT_POSTFIELDS, Body ? reinterpret_cast<const char*>(Body->data()) : "");
        // An empty buffer may have a null data pointer, and with null curl would fetch the body
        // from its read callback instead.
        if (!Body || Body->empty()) Set(CURLOPT_POSTFIELDS, "");
        // Without a size curl would measure the body with strlen and stop at its first zero byte.
        Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(Body ? Body->size() : 0));
        if (Verb != "POST") Set(CURLOPT_CUSTOMREQUEST, Verb.c_str());
    } else if (Verb == "HEAD")
        Set(CURLOPT_NOBODY, 1L);
    else if (Verb != "GET")
        Set(CURLOPT_CUSTOMREQUEST, Verb.c_str());
}

// Builds the list in the job, because curl merely points at it. A name with a bare colon tells
// curl to leave its own header out, which is done just for names the caller has not set.
void WebJob::SetHeaders() {
    // These are libcurl's own additions.
    for (const char* own : {"Accept", "Content-Type", "Expect"})
        if (!HasHeader(own)) HeaderList = curl_slist_append(HeaderList, (std::string(own) + ":").c_str());
    // For curl "Name:" means removal, so a header with an empty value is passed as "Name;", which
    // goes out as "Name:".
    for (const auto& [name, value] : Headers)
        HeaderList = curl_slist_append(HeaderList, (value.empty() ? name + ";" : name + ": " + value).c_str());
    Set(CURLOPT_HTTPHEADER, HeaderList);
    if (!HasHeader("User-Agent")) Set(CURLOPT_USERAGENT, "Orvanta/" ORVANTA_VERSION);
}

// Runs on the transfer thread. curl copies the address, but points at the body, the header list,
// the error buffer and this job; the job therefore has to outlive the handle.
void WebJob::Open() {
    Handle = curl_easy_init();
    Set(CURLOPT_URL, Address.c_str());
    // Otherwise curl would fold "/a/../stats" into "/stats".
    Set(CURLOPT_PATH_AS_IS, 1L);
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    // A request that began with https is never led on to plain http. The address is lowered first
    // because "HTTPS:" is accepted too.
    Set(CURLOPT_REDIR_PROTOCOLS_STR, Strings::Lower(Address).starts_with("https:") ? "https" : "http,https");
    // When this is off, a 302 is the final answer, and being below 400 it counts as Success.
    Set(CURLOPT_FOLLOWLOCATION, FollowsRedirects ? 1L : 0L);
    Set(CURLOPT_MAXREDIRS, 30L);
    Set(CURLOPT_ACCEPT_ENCODING, "");
    Set(CURLOPT_TIMEOUT, static_cast<long>(std::max(Timeout, 0)));
    Set(CURLOPT_CONNECTTIMEOUT, static_cast<long>(Silence));
    // Works with the limit of one byte per second below: a transfer slower than that for this many
    // seconds is ended.
    Set(CURLOPT_LOW_SPEED_TIME, static_cast<long>(Silence));
    Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    Set(CURLOPT_NOSIGNAL, 1L);
    // A name look-up that hangs must not hold up quitting.
    Set(CURLOPT_QUICK_EXIT, 1L);
    // No connection stays open.
    Set(CURLOPT_FORBID_REUSE, 1L);
    Set(CURLOPT_ERRORBUFFER, Reason);
    Set(CURLOPT_PRIVATE, this);
    Set(CURLOPT_WRITEFUNCTION, OnData);
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_HEADERFUNCTION, OnHeader);
    Set(CURLOPT_HEADERDATA, this);
    // Progress reports are off by default, and OnProgress would not be called.
    Set(CURLOPT_NOPROGRESS, 0L);
    Set(CURLOPT_XFERINFOFUNCTION, OnProgress);
    Set(CURLOPT_XFERINFODATA, this);
    SetVerb();
    SetHeaders();
}

// Has to run before the handle is freed, as the status is read from it. A 404 that arrived whole
// is CURLE_OK for curl and becomes a ProtocolError with "404 Not Found", its body and headers
// kept.
void WebJob::Close(CURLcode code) {
    long status = 0;
    curl_easy_getinfo(Handle, CURLINFO_RESPONSE_CODE, &status);
    if (code == CURLE_OK) {
        Outcome.Result = status < 400 ? WebResult::Success : WebResult::ProtocolError;
        Outcome.ResponseCode = status;
        if (status >= 400) Outcome.Error = StatusText(status);
        // Without a stated length the total would still be -1; now both counters agree.
        Total = Downloaded.load();
        return;
    }
    const bool undecodable = code == CURLE_BAD_CONTENT_ENCODING;
    // OnData refusing a piece arrives here as a write error. Otherwise curl's detailed message is
    // preferred to the general text for the code.
    const std::string reason = code == CURLE_WRITE_ERROR ? "The answer is too large"
                               : Reason[0]               ? Reason
                                                         : curl_easy_strerror(code);
    // Here an answer did come, so its status and headers are kept and the partly unpacked body is
    // dropped.
    if (undecodable)
        Outcome = {WebResult::DataProcessingError, status, reason, {}, std::move(Outcome.Headers)};
    else
        Outcome = {WebResult::ConnectionError, 0, reason, {}, {}};
}

// The one thread that drives all transfers.
class WebThread {
public:
    static WebThread& Instance() {
        static WebThread thread;
        return thread;
    }

    void Start(std::shared_ptr<WebJob> job) { Order(std::move(job), true); }
    void Stop(std::shared_ptr<WebJob> job) { Order(std::move(job), false); }

private:
    WebThread() {
        // Its queue has to outlive this object.
        Frame::Post([] {});
        // Must precede the other curl calls, and the thread starts last because Run uses the multi
        // handle at once.
        curl_global_init(CURL_GLOBAL_DEFAULT);
        _multi = curl_multi_init();
        _thread = std::thread([this] { Run(); });
    }

    // The flag is set before the wake-up, so that Run sees it when its poll returns. _jobs may be
    // touched here only after the join. Handles leave the multi handle before they are freed, and
    // jobs still in the map end without a call to Ended.
    ~WebThread() {
        _ending = true;
        curl_multi_wakeup(_multi);
        _thread.join();
        for (const auto& [handle, job] : _jobs) {
            curl_multi_remove_handle(_multi, handle);
            job->Free();
        }
        curl_multi_cleanup(_multi);
    }

    void Order(std::shared_ptr<WebJob> job, bool start) {
        {
            const std::lock_guard lock(_mutex);
            _orders.emplace_back(std::move(job), start);
        }
        // Cuts the poll in Run short; without it an order could wait up to a second. This is a
        // curl call that may come from another thread.
        curl_multi_wakeup(_multi);
    }

    void TakeOrders() {
        std::vector<std::pair<std::shared_ptr<WebJob>, bool>> orders;
        {
            const std::lock_guard lock(_mutex);
            // The swap keeps the lock short, so that a caller of Order does not wait while handles
            // are set up.
            orders.swap(_orders);
        }
        for (auto& [job, start] : orders) {
            if (start) {
                job->Open();
                curl_multi_add_handle(_multi, job->Handle);
                // The map's pointer keeps the job alive while curl points into it.
                _jobs.emplace(job->Handle, std::move(job));
            } else if (const auto found = _jobs.find(job->Handle); job->Handle && found != _jobs.end()) {
                curl_multi_remove_handle(_multi, job->Handle);
                _jobs.erase(found);
                job->Free();
            }
        }
    }

    // Both arguments are copies, because curl's message is no longer valid once the handle has
    // been removed. Ended and the outcome are moved into the posted closure, which therefore does
    // not hold the job.
    void Finish(CURL* handle, CURLcode code) {
        const std::shared_ptr<WebJob> job = std::move(_jobs.extract(handle).mapped());
        job->Close(code);
        curl_multi_remove_handle(_multi, handle);
        job->Free();
        Frame::Post([ended = std::move(job->Ended), outcome = std::move(job->Outcome)]() mutable {
            ended(std::move(outcome));
        });
    }

    // Each round takes orders, lets curl do what it can without waiting, hands over what has
    // finished and sleeps until a socket stirs, an order comes or a second has passed.
    void Run() {
        while (!_ending) {
            TakeOrders();
            int running = 0, left = 0;
            curl_multi_perform(_multi, &running);
            while (const CURLMsg* message = curl_multi_info_read(_multi, &left))
                if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
            curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
        }
    }

    std::mutex _mutex;
    std::vector<std::pair<std::shared_ptr<WebJob>, bool>> _orders;
    std::map<CURL*, std::shared_ptr<WebJob>> _jobs; // the thread's own
    CURLM* _multi = nullptr;
    std::atomic<bool> _ending = false;
    std::thread _thread;
};

} // namespace

// The request as the main thread sees it.
class WebTransfer : public std::enable_shared_from_this<WebTransfer> {
public:
    // Also throws after Abort, which marks an unsent request as used.
    void Start() {
        if (_started) throw InvalidOperationError("A web request is sent once.");
        _started = true;
        // The transfer owns the job and the job holds this function, so a shared pointer would tie
        // them into a ring. If the transfer is gone by then, the outcome is dropped.
        Job->Ended = [self = weak_from_this()](WebOutcome outcome) {
            if (const auto transfer = self.lock()) transfer->End(std::move(outcome));
        };
        WebThread::Instance().Start(Job);
    }

    // Takes effect at once on the main thread; the stop is merely queued. The outcome is set
    // before the waiter is released, so whoever resumes finds the request done. On a finished
    // request this does nothing.
    void Abort() {
        if (IsDone()) return;
        if (_started) WebThread::Instance().Stop(Job);
        _started = true;
        Outcome = {WebResult::ConnectionError, 0, "the request was aborted", {}, {}};
        _ended.TrySetCancelled();
    }

    bool IsDone() const { return Outcome.Result != WebResult::InProgress; }

    // Holds the transfer by value, so a waiting Send outlives the WebRequest it came from.
    static Task<> Run(std::shared_ptr<WebTransfer> transfer, CancellationToken token) {
        token.ThrowIfCancelled();
        transfer->Start();
        try {
            co_await transfer->_ended.Awaited().With(token);
        } catch (const CancelledError&) {
            // When Abort itself caused the cancellation, the request is already done and this call
            // returns at once.
            transfer->Abort();
            throw;
        }
    }

    static Task<> RunOrThrow(std::shared_ptr<WebTransfer> transfer, CancellationToken token) {
        co_await Run(transfer, std::move(token));
        const WebOutcome& outcome = transfer->Outcome;
        if (outcome.Result != WebResult::Success)
            throw WebRequestError(outcome.Error, outcome.Result, outcome.ResponseCode);
    }

    std::shared_ptr<WebJob> Job = std::make_shared<WebJob>();
    // InProgress also covers the time before the start, so IsDone is false for an unsent request.
    WebOutcome Outcome{WebResult::InProgress, 0, {}, {}, {}};

private:
    void End(WebOutcome outcome) {
        if (IsDone()) return; // aborted meanwhile
        Outcome = std::move(outcome);
        _ended.TrySetResult();
    }

    CompletionSource<> _ended;
    bool _started = false;
};

WebRequestError::WebRequestError(std::string message, WebResult result, int64_t responseCode)
    : Error(std::move(message))
    , _result(result)
    , _responseCode(responseCode) {}

WebRequest::WebRequest(std::string_view verb, std::string_view address) : _transfer(std::make_shared<WebTransfer>()) {
    const std::string scheme = Strings::Lower(Uri(address).Scheme());
    if (scheme != "http" && scheme != "https") throw FormatError("A web request needs an address with http or https.");
    // A blank or line break in the verb would change the request line. The lower bound also
    // refuses bytes above 0x7f where char is signed.
    if (verb.empty() || !std::ranges::all_of(verb, [](char letter) { return letter > ' ' && letter < 0x7f; }))
        throw ArgumentError("verb", "This is no verb.");
    _transfer->Job->Verb = verb;
    _transfer->Job->Address = Sendable(address);
}

// Leaves the other request without a transfer; after that it may only be destroyed or assigned to.
WebRequest::WebRequest(WebRequest&& other) noexcept = default;

// The transfer held so far moves into the other request and is aborted when that one is destroyed,
// not here.
WebRequest& WebRequest::operator=(WebRequest&& other) noexcept {
    std::swap(_transfer, other._transfer);
    return *this;
}

WebRequest::~WebRequest() {
    if (_transfer) _transfer->Abort();
}

// The last call wins whatever the letter case: after "traceid" and "TraceId" one header goes out,
// spelled the second way.
void WebRequest::SetHeader(std::string_view name, std::string_view value) {
    CheckHeader(name, value);
    auto& headers = _transfer->Job->Headers;
    std::erase_if(headers, [&](const auto& header) { return Strings::EqualsAnyCase(header.first, name); });
    headers.emplace_back(name, value);
}

void WebRequest::SetBody(Bytes body) {
    _transfer->Job->Body = std::move(body);
}

void WebRequest::SetTimeout(int32_t seconds) {
    _transfer->Job->Timeout = seconds;
}

void WebRequest::StayWithHost() {
    _transfer->Job->FollowsRedirects = false;
}

Task<> WebRequest::Send(CancellationToken token) {
    return WebTransfer::Run(_transfer, std::move(token));
}

Task<> WebRequest::SendOrThrow(CancellationToken token) {
    return WebTransfer::RunOrThrow(_transfer, std::move(token));
}

void WebRequest::Start() {
    _transfer->Start();
}

bool WebRequest::IsDone() const {
    return _transfer->IsDone();
}

void WebRequest::Abort() {
    _transfer->Abort();
}

WebResult WebRequest::Result() const {
    return _transfer->Outcome.Result;
}

int64_t WebRequest::ResponseCode() const {
    return _transfer->Outcome.ResponseCode;
}

const std::string& WebRequest::Error() const {
    return _transfer->Outcome.Error;
}

// The reference points into the transfer and is emptied by TakeData.
const Bytes& WebRequest::Data() const {
    return _transfer->Outcome.Data;
}

Bytes WebRequest::TakeData() {
    return std::exchange(_transfer->Outcome.Data, {});
}

std::string WebRequest::Text() const {
    std::string_view text(reinterpret_cast<const char*>(Data().data()), Data().size());
    if (text.starts_with("\xef\xbb\xbf")) text.remove_prefix(3);
    return Strings::Repaired(text);
}

// OnHeader has joined repeated names, so the first match is the whole value.
std::optional<std::string> WebRequest::ResponseHeader(std::string_view name) const {
    for (const auto& [known, value] : ResponseHeaders())
        if (Strings::EqualsAnyCase(known, name)) return value;
    return std::nullopt;
}

const std::vector<std::pair<std::string, std::string>>& WebRequest::ResponseHeaders() const {
    return _transfer->Outcome.Headers;
}

int64_t WebRequest::DownloadedBytes() const {
    return _transfer->Job->Downloaded;
}

int64_t WebRequest::TotalBytes() const {
    return _transfer->Job->Total;
}

} // namespace orvanta
