/*
 * Maps the game's logging calls to levels of the shared "Global" logger. Calls with a tag go
 * through the local Write, which puts "[tag] " before the message; those without one pass message
 * or exception straight on. The tag is therefore part of the text, and the category stays
 * "Global".
 */
#include "core/log/zoLog.h"

#include "core/log/LogManager.h"
#include "engine/base/Log.h"

#include <cxxabi.h>

namespace orvanta {

std::string LogTag::NameOf(const std::type_info& type) {
    int status = 0;
    // __cxa_demangle allocates the name with malloc, so it has to be released with std::free and
    // not with delete.
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                      std::free);
    // When demangling fails the pointer is null, and the raw type name is used instead.
    std::string text = status == 0 ? name.get() : type.name();
    // Removes the namespace inside template arguments too: "orvanta::Handle<orvanta::Animator>"
    // becomes "Handle<Animator>". The 9 is the length of "orvanta::", and the search goes on from
    // the place of the cut.
    for (size_t place = 0; (place = text.find("orvanta::", place)) != std::string::npos;) {
        text.erase(place, 9);
    }
    return text;
}

static void Write(LogLevel level, const LogTag& that, std::string_view message, const std::exception_ptr& e = nullptr) {
    std::string line = "[" + that.Text() + "] ";
    LogManager::GetLogger().Write(level, line.append(message), e);
}

void zoLog::Trace(const LogTag& that, std::string_view message) {
    Write(LogLevel::Trace, that, message);
}

// Shares the Trace level, so the two can't be told apart in the log.
void zoLog::Internal(const LogTag& that, std::string_view message) {
    Write(LogLevel::Trace, that, message);
}

void zoLog::Debug(const LogTag& that, std::string_view message) {
    Write(LogLevel::Debug, that, message);
}

void zoLog::Info(const LogTag& that, std::string_view message) {
    Write(LogLevel::Information, that, message);
}

void zoLog::Warn(const LogTag& that, std::string_view message) {
    Write(LogLevel::Warning, that, message);
}

// The message is empty because the exception carries what there is to say.
void zoLog::Warn(const std::exception_ptr& e) {
    LogManager::GetLogger().Write(LogLevel::Warning, "", e);
}

void zoLog::Error(const LogTag& that, std::string_view message) {
    Write(LogLevel::Error, that, message);
}

void zoLog::Error(const LogTag& that, std::string_view message, const std::exception_ptr& e) {
    Write(LogLevel::Error, that, message, e);
}

void zoLog::Error(std::string_view message) {
    LogManager::GetLogger().Write(LogLevel::Error, message);
}

void zoLog::Error(std::string_view message, const std::exception_ptr& e) {
    LogManager::GetLogger().Write(LogLevel::Error, message, e);
}

void zoLog::Error(const std::exception_ptr& e) {
    LogManager::GetLogger().Write(LogLevel::Error, "", e);
}

void zoLog::Fatal(const LogTag& that, std::string_view message) {
    Write(LogLevel::Critical, that, message);
}

} // namespace orvanta
