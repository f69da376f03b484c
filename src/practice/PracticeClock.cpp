#include "practice/PracticeClock.h"

#include "engine/base/tasks/Time.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Files.h"

namespace orvanta {
namespace {

// The rules count seconds in 32 bits, which end in 2038.
const int64_t earliest = DateTime(2020, 1, 1, 0, 0, 0, DateTime::Kind::Utc).UnixSeconds(),
              latest = DateTime(2034, 1, 1, 0, 0, 0, DateTime::Kind::Utc).UnixSeconds();
constexpr int64_t longestRest = 366LL * 86400 * 1000;

int64_t MachineCounter() {
    return static_cast<int64_t>(TimeSource::Current().Seconds() * 1000);
}

const std::string& PresentMachineStart() {
    static const std::string id = [] {
        const Bytes text = Files::Read("/proc/sys/kernel/random/boot_id").value_or(Bytes());
        return std::string(Strings::Trim({reinterpret_cast<const char*>(text.data()), text.size()}));
    }();
    return id;
}

// No other whole number in a saved game is as large as a moment, in seconds or in milliseconds.
Value MovedBack(const Value& value, int64_t present, int64_t seconds) {
    const int64_t number = value.AsInt() ? *value.AsInt() : value.AsLong().value_or(0);
    if (number > present * 1000) return number - seconds * 1000;
    return number > present ? Value(static_cast<int32_t>(number - seconds)) : value;
}

void MoveBack(const Value& part, int64_t present, int64_t seconds) {
    if (Dictionary* table = part.AsDictionary()) {
        for (const auto& [key, value] : *table) {
            MoveBack(value, present, seconds);
            table->Set(key, MovedBack(value, present, seconds));
        }
    } else if (List* list = part.AsList()) {
        for (int32_t i = 0; i < list->Count(); ++i) {
            MoveBack((*list)[i], present, seconds);
            list->Set(i, MovedBack((*list)[i], present, seconds));
        }
    }
}

} // namespace

PracticeClock::PracticeClock() {
    Time = std::clamp(DateTime::UtcNow().UnixSeconds(), earliest, latest) * 1000;
    Counter = MachineCounter();
    MachineStart = PresentMachineStart();
}

int64_t PracticeClock::Steady() const {
    return Time + std::max<int64_t>(0, MachineCounter() - Counter);
}

void PracticeClock::Skip(int64_t seconds) {
    if (SkipsWeeks)
        Time += seconds * 1000;
    else
        Skipped += seconds;
}

void PracticeClock::Mark() {
    const int64_t system = DateTime::UtcNow().UnixMilliseconds();
    if (MachineStart == PresentMachineStart()) {
        Time = Steady();
    } else { // One that was set back meanwhile, and is right again, has gone on only since its latest time.
        const int64_t rest = system - (system < LatestSystem ? System : LatestSystem);
        Time += std::clamp<int64_t>(rest, 0, longestRest);
    }
    Counter = MachineCounter();
    System = system;
    LatestSystem = std::max(LatestSystem, system);
    MachineStart = PresentMachineStart();
}

// Such games went by the system's clock, and by the latest moment that a client had told.
void PracticeClock::TakeOver(const Dictionary& game) {
    const int64_t today = Time / 1000;
    int64_t seen = 0; // by any world
    if (const Dictionary* players = game["Players"].AsDictionary()) {
        for (const auto& [uid, player] : *players) {
            const Value* at = FindPath(player.AsDictionary(), {"World", "user", "other", "last_at"});
            if (at) seen = std::max(seen, at->ToLong());
        }
    }
    if (seen > latest) {
        for (const auto& [name, part] : game) MoveBack(part, today, seen - today);
        seen = today;
    }
    const int64_t told = today + game["ClockAhead"].ToLong();
    Time = std::max(seen, told > latest ? today : told) * 1000;
}

} // namespace orvanta
