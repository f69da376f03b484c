#pragma once

namespace orvanta {

enum class LogLevel : uint8_t;

// Who speaks: a short name, or an object, which gives its type's name (or what its ToString says).
class LogTag {
public:
    LogTag(const char* name) : _text(name != nullptr ? name : "") {}
    LogTag(std::string_view name) : _text(name) {}
    LogTag(std::string name) : _text(std::move(name)) {}
    template <class T>
        requires std::is_class_v<T>
    LogTag(const T* object) {
        if (object != nullptr) {
            if constexpr (requires {
                              { object->ToString() } -> std::convertible_to<std::string>;
                          }) {
                _text = object->ToString();
            } else {
                _text = NameOf(typeid(*object));
            }
        }
    }
    const std::string& Text() const { return _text; }

private:
    static std::string NameOf(const std::type_info& type);
    std::string _text;
};

// The one way into the log for all of the game, from any thread: "[tag] message". Whoever logs a sign-in, a request or
// an answer leaves out what is secret in it: see LogSecrets.h.
class zoLog {
public:
    static void Trace(const LogTag& that, std::string_view message);
    static void Internal(const LogTag& that, std::string_view message);
    static void Debug(const LogTag& that, std::string_view message);
    static void Info(const LogTag& that, std::string_view message);
    static void Warn(const LogTag& that, std::string_view message);
    static void Warn(const std::exception_ptr& e);
    static void Error(const LogTag& that, std::string_view message);
    static void Error(const LogTag& that, std::string_view message, const std::exception_ptr& e);
    static void Error(std::string_view message); // without brackets
    static void Error(std::string_view message, const std::exception_ptr& e);
    static void Error(const std::exception_ptr& e);
    static void Fatal(const LogTag& that, std::string_view message);
};

} // namespace orvanta
