#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Error.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

enum class WebResult : int32_t {
    InProgress,
    Success,
    ConnectionError,     // no whole answer: name, connection, certificate, time-out, broken off
    ProtocolError,       // a whole answer with a status of 400 or above
    DataProcessingError, // an answer whose encoding cannot be undone
};

class WebRequestError : public Error {
public:
    WebRequestError(std::string message, WebResult result, int64_t responseCode);
    WebResult Result() const { return _result; }
    int64_t ResponseCode() const { return _responseCode; } // 0 when no answer came

private:
    WebResult _result;
    int64_t _responseCode;
};

// One request, sent once. Only the headers set here go out, plus host, length, accepted encodings and the program's
// name. Redirects are followed; nothing is retried, cached or kept.
class WebRequest {
public:
    WebRequest(std::string_view verb, std::string_view address); // FormatError unless absolute and http or https
    WebRequest(WebRequest&& other) noexcept;
    WebRequest& operator=(WebRequest&& other) noexcept;
    ~WebRequest(); // aborts a transfer that still runs

    void SetHeader(std::string_view name, std::string_view value);
    void SetBody(Bytes body);                    // no body by default
    void SetTimeout(int32_t seconds);            // real time for the whole transfer; 0 = none
    void StayWithHost();                         // a redirect counts as the answer
    static inline int32_t SecondsOfSilence = 30; // a transfer fails when so long not a byte has moved

    Task<> Send(CancellationToken token = {});        // ends with any outcome; only cancellation raises
    Task<> SendOrThrow(CancellationToken token = {}); // anything but Success raises WebRequestError
    void Start();                                     // for frame-stepped routines: start, then ask IsDone
    bool IsDone() const;
    void Abort(); // ends a waiting Send with a cancellation

    WebResult Result() const;
    int64_t ResponseCode() const;
    const std::string& Error() const; // empty on success
    const Bytes& Data() const;
    Bytes TakeData();
    std::string Text() const; // the body as UTF-8, a byte-order mark dropped
    std::optional<std::string> ResponseHeader(std::string_view name) const; // letter case does not matter
    const std::vector<std::pair<std::string, std::string>>& ResponseHeaders() const;
    int64_t DownloadedBytes() const; // both also while it runs
    int64_t TotalBytes() const;      // -1 while unknown

private:
    std::shared_ptr<class WebTransfer> _transfer;
};

} // namespace orvanta
