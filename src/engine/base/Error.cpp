/*
 * Holds the shared state of the error types and turns errors into text. An Error, unless made
 * stackless, notes raw addresses when it is constructed and resolves them to function names on the
 * first call of Stack. Exceptions held by pointer are inspected through Look, on which ErrorText,
 * ErrorMessage and IsCancellation build. ErrorText also follows inner errors, and the whole list
 * of an AggregateError, down to a fixed depth.
 */
#include "engine/base/Error.h"

#include <execinfo.h>

#include "engine/base/ClassName.h"
#include "engine/base/Symbols.h"

namespace orvanta {
namespace {

struct Frames {
    std::array<void*, 40> places;
    int32_t count = 0;

    static bool
    IsOurs(std::string_view name) { // what noted the stack is no news; how deep it lies is the compiler's choice
        return name.find("Frames::Note") != name.npos || name.find("Error::") != name.npos ||
               name.starts_with("orvanta::CallStack");
    }
    // backtrace fills at most 40 places, innermost first; what lies deeper is left out.
    void Note() { count = backtrace(places.data(), static_cast<int>(places.size())); }
    std::string Text() const {
        std::string text;
        for (int32_t i = 0; i < count; ++i) {
            std::string name = FunctionAt(places[i]);
            // Own frames are dropped just at the top: once a name has been written, text is no
            // longer empty and later matches stay.
            if (text.empty() && IsOurs(name)) continue;
            if (!name.empty()) text.append("  at ").append(name).append("\n");
        }
        return text;
    }
};

// The type behind an exception_ptr comes to light by rethrowing it. `visit` gets null for a thrown
// object that is no std::exception and must not keep the pointer after it returns. An empty error
// means no visit at all.
template <class Visit> void Look(const std::exception_ptr& error, Visit visit) {
    if (!error) return;
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& known) {
        visit(&known);
    } catch (...) {
        visit(static_cast<const std::exception*>(nullptr));
    }
}

void Write(std::string& text, const std::exception_ptr& error, int32_t depth) {
    Look(error, [&](const std::exception* known) {
        if (!known) {
            text += "an object that is no exception was thrown";
            return;
        }
        text.append(ClassName(typeid(*known))).append(": ").append(known->what());
        auto* own = dynamic_cast<const Error*>(known);
        if (!own) return;
        if (!own->Stack().empty()) text.append("\n").append(own->Stack());
        while (text.ends_with('\n')) text.pop_back();
        // The depth bounds the recursion: starting from 16, the outer error and up to 16 levels
        // below it are written.
        if (depth == 0) return;
        if (auto* several = dynamic_cast<const AggregateError*>(own)) {
            for (const std::exception_ptr& inner : several->Errors()) {
                text += "\n---> ";
                Write(text, inner, depth - 1);
            }
        } else if (own->Inner()) {
            text += "\n---> ";
            Write(text, own->Inner(), depth - 1);
        }
    });
}

std::string Summary(const std::vector<std::exception_ptr>& errors) {
    std::string text = std::to_string(errors.size()) + (errors.size() == 1 ? " error" : " errors");
    // Two errors, the first saying "a", give "2 errors: a".
    if (!errors.empty()) text += ": " + ErrorMessage(errors.front());
    return text;
}

} // namespace

// once_flag can be neither copied nor moved, so it lives behind the shared pointer, and copies of
// an Error share one resolved stack.
struct Error::Details {
    std::string message;
    std::exception_ptr inner;
    Frames frames;
    std::once_flag written;
    std::string stack;
};

Error::Error(std::string message, std::exception_ptr inner) : _details(std::make_shared<Details>()) {
    _details->message = std::move(message);
    _details->inner = std::move(inner);
    _details->frames.Note();
}

// No stack is noted, so the frame count stays 0 and Stack gives an empty text.
Error::Error(std::string message, Stackless) : _details(std::make_shared<Details>()) {
    _details->message = std::move(message);
}

const char* Error::what() const noexcept {
    return _details->message.c_str();
}
const std::string& Error::Message() const {
    return _details->message;
}
std::exception_ptr Error::Inner() const {
    return _details->inner;
}

std::string_view Error::Stack() const { // names are looked up when somebody asks: most errors are caught unread
    // Threads may ask copies of one error at the same time; call_once fills the text once and
    // makes the others wait. The view returned points into Details and must not outlive its last
    // owner.
    std::call_once(_details->written, [this] { _details->stack = _details->frames.Text(); });
    return _details->stack;
}

ArgumentError::ArgumentError(std::string argument, std::string message)
    : Error(std::move(message) + " (argument " + argument + ")") {}

CancelledError::CancelledError(std::string reason)
    : Error(reason.empty() ? "The operation was cancelled" : std::move(reason), Stackless::Yes) {}

// Summary reads the vector before it is moved from, since the base class is constructed before the
// members.
AggregateError::AggregateError(std::vector<std::exception_ptr> errors)
    : Error(Summary(errors))
    , _errors(std::make_shared<const std::vector<std::exception_ptr>>(std::move(errors))) {}

std::string ErrorText(const std::exception_ptr& error) {
    std::string text;
    Write(text, error, 16);
    return text;
}

std::string ErrorMessage(const std::exception_ptr& error) {
    std::string message;
    // Without an error there is no visit and the message stays empty.
    Look(error, [&](const std::exception* known) { message = known ? known->what() : "unknown error"; });
    return message;
}

std::string CallStack() {
    Frames frames;
    frames.Note();
    return frames.Text();
}

bool IsCancellation(const std::exception_ptr& error) {
    bool is = false;
    // An AggregateError made of cancellations does not count, as its inner errors are not
    // examined.
    Look(error, [&](const std::exception* known) { is = dynamic_cast<const CancelledError*>(known) != nullptr; });
    return is;
}

} // namespace orvanta
