#include "practice/PracticeAgenda.h"

#include "core/log/zoLog.h"
#include "practice/PracticePlayer.h"

namespace orvanta {

static auto Is(std::string_view name, std::string_view key) {
    return [=](const PracticeAppointment& one) { return one.Name == name && one.Key == key; };
}

void PracticeAgenda::Add(int32_t at, std::string name, std::string key, Value agreed) {
    std::vector<PracticeAppointment>& all = _state->Agenda;
    all.insert(std::ranges::upper_bound(all, at, {}, &PracticeAppointment::At),
               {at, std::move(name), std::move(key), std::move(agreed)});
}

const PracticeAppointment* PracticeAgenda::Find(std::string_view name, std::string_view key) const {
    const auto found = std::ranges::find_if(_state->Agenda, Is(name, key));
    return found == _state->Agenda.end() ? nullptr : &*found;
}

void PracticeAgenda::Remove(std::string_view name, std::string_view key) {
    std::erase_if(_state->Agenda, Is(name, key));
}

int64_t PracticeAgenda::NowMilliseconds() const {
    return _moment ? *_moment * int64_t{1000} : _state->Clock.Milliseconds();
}

int32_t PracticeAgenda::PresentSecond() const {
    return static_cast<int32_t>(_state->Clock.Milliseconds() / 1000);
}

// Something that happens may ask for an answer of the game, which looks here first.
bool PracticeAgenda::KeepDue() {
    if (_moment) return false;
    bool hasKept = false;
    while (!_state->Agenda.empty() && _state->Agenda.front().At <= PresentSecond()) {
        KeepNext();
        hasKept = true;
    }
    return hasKept;
}

// It is crossed out first: one that fails costs only itself, and does not fail each second and after each start.
void PracticeAgenda::KeepNext() {
    const PracticeAppointment next = std::move(_state->Agenda.front());
    _state->Agenda.erase(_state->Agenda.begin());
    const auto keeper = _keepers.find(next.Name);
    if (keeper == _keepers.end())
        return zoLog::Warn("PracticeAgenda", "Nobody knows what \"" + next.Name + "\" means, so it does not happen.");
    _moment = next.At;
    try {
        keeper->second(next);
    } catch (const std::exception& mistake) {
        zoLog::Error("PracticeAgenda", next.Name + " of " + next.Key + " failed: " + mistake.what());
    }
    _moment.reset();
}

} // namespace orvanta
