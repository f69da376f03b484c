#include "practice/PracticeAgenda.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Json.h"
#include "engine/scene/Files.h"
#include "practice/PracticeFiles.h"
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
    // An old note would make the next run leave out what has gone well. Nothing else needs the file.
    if (hasKept) std::ofstream(_notePath, std::ios::trunc).close();
    return hasKept;
}

// A crash leaves it in the saved agenda, and would come back at each start. A kill may be chance, so it has a second
// try. The note holds each one as often as it has ended a run.
bool PracticeAgenda::MayTry(const PracticeAppointment& next) {
    if (!_lastNote) _lastNote = PracticeFiles::Text(_notePath);
    const std::string one = Json::Write(WriteFields(next));
    const size_t first = _lastNote->find(one);
    if (first != std::string::npos && _lastNote->find(one, first + one.size()) != std::string::npos) return false;
    std::ofstream(_notePath) << *_lastNote << one;
    return true;
}

// It is crossed out first: one that fails costs only itself, and does not fail each second and after each start.
void PracticeAgenda::KeepNext() {
    const PracticeAppointment next = std::move(_state->Agenda.front());
    _state->Agenda.erase(_state->Agenda.begin());
    const auto keeper = _keepers.find(next.Name);
    if (keeper == _keepers.end())
        return zoLog::Warn("PracticeAgenda", "Nobody knows what \"" + next.Name + "\" means, so it does not happen.");
    if (!MayTry(next))
        return zoLog::Error("PracticeAgenda", next.Name + " of " + next.Key + " has crashed twice, so it is left out.");
    _moment = next.At;
    try {
        keeper->second(next);
    } catch (const std::exception& mistake) {
        zoLog::Error("PracticeAgenda", next.Name + " of " + next.Key + " failed: " + mistake.what());
    }
    _moment.reset();
}

} // namespace orvanta
