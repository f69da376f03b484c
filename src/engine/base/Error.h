#pragma once
#include "engine/base/Fwd.h"

namespace orvanta {

// Every exception that our code raises is one.
class Error : public std::exception {
public:
    // Notes the call stack.
    explicit Error(std::string message, std::exception_ptr inner = nullptr);
    const char* what() const noexcept override;
    const std::string& Message() const;
    std::exception_ptr Inner() const;
    std::string_view Stack() const;

protected:
    enum class Stackless { Yes };
    // Serves errors that are part of the normal course.
    Error(std::string message, Stackless);

private:
    struct Details;
    // Copies share the details: an exception object must copy without failing.
    std::shared_ptr<Details> _details;
};

class ArgumentError : public Error {
public:
    ArgumentError(std::string argument, std::string message);
};
class InvalidOperationError : public Error {
public:
    using Error::Error;
};
// Tells errors of values, casts and numbers.
class ConversionError : public Error {
public:
    using Error::Error;
};
// Tells a malformed text, pattern or address.
class FormatError : public Error {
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
// It has no call stack, since every closed window raises some.
class CancelledError : public Error {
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

// Gives the type, the message and the stack, then every inner error.
std::string ErrorText(const std::exception_ptr& error);
std::string ErrorMessage(const std::exception_ptr& error);
// Logs tell the stack of here and now.
std::string CallStack();
bool IsCancellation(const std::exception_ptr& error);

} // namespace orvanta
