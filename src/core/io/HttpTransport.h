#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Log.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/base/text/Uri.h"

namespace orvanta {

class HttpRequest : public RefCounted {
public:
    HttpRequest(orvanta::Uri uri, std::optional<Bytes> data, orvanta::CancellationToken token = {})
        : Uri(std::move(uri))
        , Data(std::move(data))
        , CancellationToken(std::move(token)) {}
    const orvanta::Uri Uri;
    std::optional<Bytes> Data; // transports replace it by what they send
    const orvanta::CancellationToken CancellationToken;
    std::string HttpVerb = "POST";
};

class HttpResponse : public RefCounted { // either an error or the data
public:
    HttpResponse(std::string error, std::optional<Bytes> data) : Error(std::move(error)), Data(std::move(data)) {}
    const std::string Error;
    std::optional<Bytes> Data;
    bool IsErrored() const { return !Error.empty(); }
};

struct SendHttpRequestOptions {
    static constexpr int32_t DefaultHttpTimeout = 10;

    int32_t Timeout = 0; // seconds; 0 = none
    std::string TraceId;
    bool ForceTraceId = true;    // make one when there is none
    int32_t MaxRetriesCount = 0; // after failures that may pass

    // For calls without options of their own. One for all: who changes it changes every later call.
    static SendHttpRequestOptions Default;
};

class IBaseHttpTransport {
public:
    virtual ~IBaseHttpTransport() = default;
    // Never raises: every failure is an errored response.
    virtual Task<Ref<HttpResponse>> SendHttpRequest(Ref<HttpRequest> request,
                                                    std::optional<SendHttpRequestOptions> options = {}) = 0;
};

class BaseHttpTransport : public IBaseHttpTransport {
public:
    explicit BaseHttpTransport(Logger& logger) : _logger(logger) {}
    Task<Ref<HttpResponse>> SendHttpRequest(Ref<HttpRequest> request,
                                            std::optional<SendHttpRequestOptions> options = {}) override;

private:
    Logger& _logger;
};

class ICompressHelper { // none stands for "nothing came out"
public:
    virtual ~ICompressHelper() = default;
    virtual Task<std::optional<Bytes>> Compress(Bytes data) = 0;
    virtual Task<std::optional<Bytes>> Decompress(Bytes data) = 0;
};

class IEncryptHelper {
public:
    virtual ~IEncryptHelper() = default;
    virtual Task<std::optional<Bytes>> Encrypt(Bytes plaintext) = 0;
    virtual Task<std::optional<Bytes>> Decrypt(Bytes data) = 0;
};

// Packs and enciphers what is sent, and undoes both for the answer.
class CompressedSecureHttpTransport : public IBaseHttpTransport {
public:
    CompressedSecureHttpTransport(Logger& logger, ICompressHelper& compressHelper, IEncryptHelper& encryptHelper,
                                  std::unique_ptr<IBaseHttpTransport> baseHttpTransport);
    Task<Ref<HttpResponse>> SendHttpRequest(Ref<HttpRequest> request,
                                            std::optional<SendHttpRequestOptions> options = {}) override;

private:
    Logger& _logger;
    ICompressHelper& _compressHelper;
    IEncryptHelper& _encryptHelper;
    std::unique_ptr<IBaseHttpTransport> _baseHttpTransport;
};

} // namespace orvanta
