/*
 * Keeps one channel for each declared signal type, found by the address that stands for the type;
 * names serve only for messages.
 */
#include "engine/base/SignalBus.h"

#include "engine/base/Error.h"
#include "engine/base/Log.h"

namespace orvanta {

void SignalBus::Add(const void* key, std::string_view name, std::shared_ptr<void> event, bool needsSubscriber) {
    if (!_channels.try_emplace(key, Channel{name, std::move(event), needsSubscriber}).second)
        throw InvalidOperationError("The signal " + std::string(name) + " is declared twice");
}

SignalBus::Channel& SignalBus::Find(const void* key, std::string_view name) {
    auto found = _channels.find(key);
    if (found == _channels.end()) throw InvalidOperationError("The signal " + std::string(name) + " is not declared");
    // The reference stays good when more signals are declared, as an unordered_map doesn't move
    // its elements.
    return found->second;
}

void SignalBus::WarnOfSilence(const Channel& channel) {
    Log::Write(LogKind::Warning, nullptr, "{0} was fired and nobody listens", channel.name);
}

} // namespace orvanta
