/*
 * Puts encryption around both directions of a duplex call, so the code above it sees plain
 * messages and the transport sees only protected ones. The interceptor swaps the call's writer and
 * reader for wrappers that hold the originals. Both wrappers share one helper, and they treat
 * failures differently: a failed write raises, a failed read ends the stream.
 */
#include "net/hub/EncryptionInterceptor.h"

#include "engine/base/Log.h"
#include "net/hub/GameProtocolEncryptionHelper.h"

namespace orvanta {
namespace {

class EncryptionClientStreamWriter : public StreamWriter {
public:
    EncryptionClientStreamWriter(Ref<StreamWriter> inner, std::shared_ptr<GameProtocolEncryptionHelper> encrypter,
                                 Logger& logger)
        : _inner(std::move(inner))
        , _encrypter(std::move(encrypter))
        , _logger(logger) {}

    Task<> Write(Bytes message) override {
        try {
            // Protecting happens inside the try as well, so its failure is logged and raised like
            // one of the transport.
            co_await _inner->Write(_encrypter->Protect(message));
        } catch (...) {
            _logger.Write(LogLevel::Error, "Failed to send encrypted data", std::current_exception());
            // Otherwise the call would wait for its answer for ever.
            throw;
        }
    }
    // The end of the stream carries no message, so there is nothing to protect.
    Task<> Complete() override { return _inner->Complete(); }

private:
    Ref<StreamWriter> _inner;
    std::shared_ptr<GameProtocolEncryptionHelper> _encrypter;
    Logger& _logger;
};

class EncryptionAsyncStreamReader : public StreamReader {
public:
    EncryptionAsyncStreamReader(Ref<StreamReader> inner, std::shared_ptr<GameProtocolEncryptionHelper> encrypter,
                                Logger& logger)
        : _inner(std::move(inner))
        , _encrypter(std::move(encrypter))
        , _logger(logger) {}

    Task<bool> MoveNext(CancellationToken token) override { // every failure ends the stream
        try {
            if (!co_await _inner->MoveNext(token)) co_return false;
            // If opening raises, the previous message stays in place and the stream ends below.
            _current = _encrypter->Open(_inner->Current());
            co_return true;
        } catch (const RpcError& error) {
            // Cancelled and aborted calls are ordinary ends and stay out of the log. An
            // unavailable server is only a warning, other codes are errors.
            const bool isExpected = error.Code() == RpcCode::Cancelled || error.Code() == RpcCode::Aborted;
            const LogLevel level = error.Code() == RpcCode::Unavailable ? LogLevel::Warning : LogLevel::Error;
            if (!isExpected) _logger.Write(level, ErrorText(std::current_exception()));
        } catch (...) {
            if (!IsCancellation(std::current_exception())) {
                _logger.Write(LogLevel::Error, ErrorText(std::current_exception()));
            }
        }
        // Reached after either handler, so the caller can't tell a failure from a normal end; only
        // the log shows it.
        co_return false;
    }
    const Bytes& Current() const override { return _current; }

private:
    Ref<StreamReader> _inner;
    std::shared_ptr<GameProtocolEncryptionHelper> _encrypter;
    Logger& _logger;
    // Kept as a member because Current returns a reference; the next successful MoveNext
    // overwrites it.
    Bytes _current;
};

} // namespace

EncryptionInterceptor::EncryptionInterceptor(LoggerFactory& loggerFactory,
                                             std::shared_ptr<GameProtocolEncryptionHelper> encryptHelper)
    : _logger(loggerFactory.Get<EncryptionInterceptor>())
    , _encryptHelper(std::move(encryptHelper)) {}

DuplexCall EncryptionInterceptor::AsyncDuplexStreamingCall(DuplexCall call) {
    // The original is moved into its wrapper, which from then on is its way to the transport.
    call.Writer = New<EncryptionClientStreamWriter>(std::move(call.Writer), _encryptHelper, _logger);
    call.Reader = New<EncryptionAsyncStreamReader>(std::move(call.Reader), _encryptHelper, _logger);
    return call;
}

} // namespace orvanta
