#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Error.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

enum class WebResult : int32_t {
    // There was no whole answer, because of name, connection, certificate, time-out or a break.
    // The answer was whole, with a status of 400 or above.
    // The encoding of the answer cannot be undone.
    InProgress,
    Success,
    ConnectionError,
    ProtocolError,
    DataProcessingError,
};

class WebRequestError : public Error {
public:
    WebRequestError(std::string message, WebResult result, int64_t responseCode);
    WebResult Result() const { return _result; }
    // Gives 0 when no answer came.
    int64_t ResponseCode() const { return _responseCode; }

private:
    WebResult _result;
    int64_t _responseCode;
};

// One request, sent once. Only the headers set here go out, plus host, length, accepted encodings and the program's
// name. Redirects are followed; nothing is retried, cached or kept.
class WebRequest {
public:
    // Raises FormatError unless the address is absolute and http or https.
    WebRequest(std::string_view verb, std::string_view address);
    WebRequest(WebRequest&& other) noexcept;
    WebRequest& operator=(WebRequest&& other) noexcept;
    ~WebRequest();

    void SetHeader(std::string_view name, std::string_view value);
    // There is no body by default.
    void SetBody(Bytes body);
    // Counts real time for the whole transfer, and 0 is no limit.
    void SetTimeout(int32_t seconds);
    // A transfer fails when not a byte has moved for so long.
    void StayWithHost(); // A redirect counts as the answer.
    static inline int32_t SecondsOfSilence = 30;

    // Ends with any outcome, and only cancellation raises.
    Task<> Send(CancellationToken token = {});
    // Anything but Success raises WebRequestError.
    Task<> SendOrThrow(CancellationToken token = {});
    // Serves frame-stepped routines, which start it and then ask IsDone.
    void Start();
    bool IsDone() const;
    // Ends a waiting Send with a cancellation.
    void Abort();

    WebResult Result() const;
    int64_t ResponseCode() const;
    // Gives an empty text on success.
    const std::string& Error() const;
    const Bytes& Data() const;
    Bytes TakeData();
    // Gives the body as UTF-8, without a byte-order mark.
    std::string Text() const;
    // Letter case does not matter.
    std::optional<std::string> ResponseHeader(std::string_view name) const;
    const std::vector<std::pair<std::string, std::string>>& ResponseHeaders() const;
    // This and the total may be asked while it runs, too.
    int64_t DownloadedBytes() const;
    // Gives -1 while it is unknown.
    int64_t TotalBytes() const;

private:
    std::shared_ptr<class WebTransfer> _transfer;
};

} // namespace orvanta
