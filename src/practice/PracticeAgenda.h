#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Value.h"

namespace orvanta {

class PracticeState;

struct PracticeAppointment {
    int32_t At = 0;        // server second
    std::string Name, Key; // what will happen, and whom it concerns: his uid, a squad's id
    Value Agreed;          // whatever else must be known by then
    BOOST_DESCRIBE_CLASS(PracticeAppointment, (), (At, Name, Key, Agreed), (), ())
};

// What will happen. A feature writes it down when it is agreed, and it is saved with the game. All that is due happens
// in the order of its time, whether the game has run meanwhile or rested: its own moment is "now" for it.
class PracticeAgenda {
public:
    // The game may begin a new state. What happens right now is noted in a file of its own, in case of a crash.
    PracticeAgenda(const Ref<PracticeState>& state, std::string notePath)
        : _state(state)
        , _notePath(std::move(notePath)) {}

    using Keep = std::function<void(const PracticeAppointment&)>;
    void On(std::string name, Keep keep) { _keepers[std::move(name)] = std::move(keep); }
    void Add(int32_t at, std::string name, std::string key, Value agreed = {}); // after those of the same second
    const PracticeAppointment* Find(std::string_view name, std::string_view key) const; // the next one
    void Remove(std::string_view name, std::string_view key);

    bool KeepDue(); // true: something has happened
    int64_t NowMilliseconds() const;
    int32_t PresentSecond() const; // by the clock, also while it catches up with what was due long ago

private:
    void KeepNext();
    bool MayTry(const PracticeAppointment& next);

    const Ref<PracticeState>& _state;
    const std::string _notePath;
    std::optional<std::string> _lastNote; // that an earlier run has left
    std::map<std::string, Keep, std::less<>> _keepers;
    std::optional<int32_t> _moment; // of what happens right now
};

} // namespace orvanta
