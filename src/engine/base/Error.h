#pragma once
#include "engine/base/Fwd.h"

namespace orvanta {

class Error : public std::exception { // every exception that our code raises
public:
    explicit Error(std::string message, std::exception_ptr inner = nullptr); // notes the call stack
    const char* what() const noexcept override;
    const std::string& Message() const;
    std::exception_ptr Inner() const;
    std::string_view Stack() const;

protected:
    enum class Stackless { Yes };
    Error(std::string message, Stackless); // for errors that are part of the normal course

private:
    struct Details;
    std::shared_ptr<Details> _details; // shared by copies: an exception object must copy without failing
};

class ArgumentError : public Error {
public:
    ArgumentError(std::string argument, std::string message);
};
class InvalidOperationError : public Error {
public:
    using Error::Error;
};
class ConversionError : public Error { // value, cast and number errors
public:
    using Error::Error;
};
class FormatError : public Error { // malformed text, pattern or address
public:
    using Error::Error;
};
class JsonError : public FormatError {
public:
    using FormatError::FormatError;
};
class MissingObjectError : public Error {
public:
    using Error::Error;
};
class CancelledError : public Error { // has no call stack: every closed window raises some
public:
    explicit CancelledError(std::string reason = {});
};
class TimeoutError : public Error {
public:
    using Error::Error;
};
class AggregateError : public Error {
public:
    explicit AggregateError(std::vector<std::exception_ptr> errors);
    const std::vector<std::exception_ptr>& Errors() const { return *_errors; }

private:
    std::shared_ptr<const std::vector<std::exception_ptr>> _errors;
};

std::string ErrorText(const std::exception_ptr& error); // type, message, stack, then every inner error
std::string ErrorMessage(const std::exception_ptr& error);
std::string CallStack(); // of here and now, for logs
bool IsCancellation(const std::exception_ptr& error);

} // namespace orvanta
