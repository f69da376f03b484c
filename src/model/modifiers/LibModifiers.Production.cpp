// Factories and ships: steps that finish one after the other at the object's "at", caught up to the time of the
// command. What one step does is a modifier list of the configuration.

#include "model/modifiers/LibModifiers.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Log.h"
#include "model/modifiers/CountedQueue.h"
#include "model/modifiers/ModifierValues.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "sync/commands/BasicAction.h"

namespace orvanta {

using namespace rules;

namespace {

class Process { // the map object of the command
public:
    explicit Process(const Dictionary& cmd) : _id(TextIn(cmd, "object_id")) {}
    const std::string& Id() const { return _id; }
    // Each read asks the world again and nothing is cached here. The loops below depend on this:
    // after execute_action they see the at, out and stopped that the step has just written.
    int32_t operator[](std::string_view key) const {
        return StaticDependenciesHolder::LibModel->Get(WorldSections::Map, _id, key);
    }
    void SetAt(int32_t at) const { StaticDependenciesHolder::LibModel->Set(WorldSections::Map, _id, "at", at); }

private:
    const std::string _id;
};

// Names the list that one step of the process runs through execute_action.
void SetStep(Dictionary& params, std::string_view classId, int32_t state, std::string_view name) {
    // These keys replace what the modifier's own record held under the same names. A caller that
    // needs its old "name" must read it before the call, as the recharge methods do for their
    // class. Other keys, such as "queue", stay.
    params.Set("section", "actions");
    params.Set("class", classId);
    params.Set("state", state);
    params.Set("name", name);
}

// The class leads to a unit code through user/upgrades, and the code leads to the configuration:
// with 1 = 11 among the upgrades, class 1 gives unit 11. A code without a unit throws, so callers
// don't test for null.
const Dictionary& UnitOfClass(int32_t classId) {
    const int32_t code =
        StaticDependenciesHolder::LibModel->Get(WorldSections::User, "upgrades", std::to_string(classId));
    const Dictionary* unit = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigUnitByCode(code);
    if (unit == nullptr) {
        throw InvalidOperationError("there is no unit for class " + std::to_string(classId));
    }
    return *unit;
}

// How long the queue takes if nothing is paid, and when the base is full.
class ProductionForecast {
public:
    // _end, _total and _limit are seconds from now, while _finish stays a point in time so that it
    // can be compared with boost_till. With at 1030, now 1000 and boost_till 1100 the forecast
    // starts boosted, with _end and _total at 30.
    ProductionForecast(const Process& factory, const Dictionary* item, int32_t now)
        : _boostTill(factory["boost_till"])
        , _amp(item != nullptr ? Int(*item, "boost_amp", 1) : 1)
        , _finish(factory["at"])
        , _boosted(_finish < _boostTill)
        , _startsBoosted(_boosted)
        , _end(_finish - now)
        , _total(_end) {
        LibModel& model = *StaticDependenciesHolder::LibModel;
        const int32_t baseCode = model.Get(WorldSections::Map, std::to_string(factory["spaceport_id"]), "code");
        const Dictionary* base = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(baseCode);
        if (base == nullptr) {
            throw InvalidOperationError("the factory has no military base");
        }
        const char* section = Bool(*base, "zerg_base", false) ? "zerg_base_factory_units" : "factory_units";
        // The unit in production takes its room before the queue is added. With MaxLimit 30, limit
        // 0, a total of 10 and a unit of size 2, 18 is left. The result may be negative.
        _free = std::max(Int(*base, "MaxLimit"), factory["limit"]) - model.Get(section, factory.Id(), "total") -
                Int(UnitOfClass(factory["out"]), "HousingSpace");
    }

    // Slots must be added in queue order, because a call starts from the end time, the boost and
    // the free room that the call before it left.
    void Add(int32_t classId, int32_t count) {
        const Dictionary& unit = UnitOfClass(classId);
        const int32_t space = Int(unit, "HousingSpace"), time = Int(unit, "BuildTime");
        // This depends on the boost at the start, not on the present one: _total counts the whole
        // queue as if the boost lasted, whereas _end follows its real end. With _amp 2, units of
        // 60 and 40 seconds add 30 and 20 to _total.
        const int32_t boostedTime = _startsBoosted ? static_cast<int32_t>(std::round(Quotient(time, _amp))) : time;
        int32_t end = _end + count * time;
        // Once _limit is set, the moment when the base fills up is known. Later slots then take
        // this branch, and with a fit of 0 Walk leaves _limit alone.
        if (_limit != 0 || _free >= count * space) {
            if (_boosted) {
                end = Walk(count, time, boostedTime, 0);
            }
        } else {
            // The slot as a whole has no room, so this finds how many of its units still have.
            // With 6 free and size 5 that is one; at an _end of 120 and 40 seconds per unit,
            // _limit becomes 160. Negative room gives a negative fit, which counts as none.
            const int32_t fit = static_cast<int32_t>(std::floor(Quotient(_free, space)));
            if (_boosted) {
                // Walk adds the steps of the fitting units to this start, because their lengths
                // can differ when the boost ends among them. With _end 30, a fit of 2 and boosted
                // steps of 30, _limit becomes 90.
                _limit = _end;
                end = Walk(count, time, boostedTime, fit);
            } else {
                _limit = _end + std::max(fit, 0) * time;
            }
        }
        // The whole slot is charged even if just a part of it fits, so a negative _free at the end
        // tells Fits that the queue is too large for the base.
        _free -= count * space;
        _total += count * boostedTime;
        _end = end;
    }

    void Store(Dictionary& cmd) const {
        cmd.Set("total_time", _total);
        cmd.Set("total_time_real", _end);
        // A _limit of 0 means that no slot ran out of room; the time of the whole queue then
        // stands in for it.
        cmd.Set("time_to_limit", _limit != 0 ? _limit : _end);
    }
    bool Fits() const { return _free >= 0; }

private:
    // The boost may end in the middle of the queue.
    int32_t Walk(int32_t count, int32_t time, int32_t boostedTime, int32_t fit) {
        int32_t end = _end;
        for (int32_t unit = 0; unit < count; ++unit) {
            // The boost is judged at the start of a unit and holds for its whole length. From
            // _finish 1030 with boost_till 1100, three steps of 30 end at 1060, 1090 and 1120. The
            // third started at 1090 and is still boosted; the unit after it takes its full time.
            const int32_t step = _boosted ? boostedTime : time;
            _finish += step;
            end += step;
            _boosted = _finish < _boostTill;
            if (unit < fit) {
                _limit += step;
            }
        }
        return end;
    }

    // Members are initialized in the order of their declaration, and the constructor builds on
    // that: _boosted compares _finish with _boostTill, and _total copies _end. Moving one of them
    // can make another read an unset value.
    const int32_t _boostTill, _amp;
    int32_t _finish;
    bool _boosted;
    const bool _startsBoosted;
    int32_t _end, _total, _limit = 0, _free = 0;
};

} // namespace

// In dry mode this writes a forecast into cmd and leaves the world as it is. Otherwise it runs the
// finishing step for the unit in production and those queued, all at the command's time, and
// reports the seconds skipped.
Ref<Dictionary> LibModifiers::finish_units_production(Dictionary& params, Dictionary& cmd, const Dictionary* item) {
    const Process factory(cmd);
    const CountedQueue queue("map", factory.Id(), TextIn(params, "queue"));
    const int32_t now = Int(cmd, "at");
    if (factory["at"] < 1) {
        return Failure(GlobalConstants::ActionsErrorsCodes::FactoryIsNotInProductionState);
    }
    if (StaticDependenciesHolder::LibModel->DryMode) {
        ProductionForecast forecast(factory, item, now);
        for (int32_t slot = queue.Start(), end = queue.End(); slot < end; ++slot) {
            forecast.Add(queue.Value(slot), queue.Count(slot));
        }
        // The times are stored before the room is judged, so the command has them even when the
        // answer is that the base is full.
        forecast.Store(cmd);
        return forecast.Fits() ? nullptr : Failure(GlobalConstants::ActionsErrorsCodes::MilitaryBaseIsFull);
    }
    SetStep(params, TextIn(params, "factory_class"), factory["state"], "on_finish_one_unit");
    int32_t skipped = 0;
    // The number of steps is fixed before the first one runs, since a step may take units out of
    // the queue. The 1 is the unit in production.
    for (int32_t left = 1 + queue.TotalCount(); left > 0; --left) {
        // The finish time must be read before SetAt overwrites it. With 30 seconds left on the
        // first unit and five more for which the step sets 60 each, skipped ends at 330.
        const int32_t at = factory["at"];
        skipped += at > 0 ? at - now : 0;
        factory.SetAt(now);
        if (auto failure = execute_action(params, cmd, item)) {
            return failure;
        }
    }
    // A step may set this flag on its way, so it is read after the loop.
    if (factory["stopped"] == 1) {
        return Failure(GlobalConstants::ActionsErrorsCodes::CanNotFinishProduction);
    }
    cmd.Set("total_time", skipped);
    return nullptr;
}

namespace {

class CommandTime { // a step runs at its own finish time; afterwards the command has its time back
public:
    explicit CommandTime(Dictionary& cmd) : Now(Int(cmd, "at")), _cmd(&cmd) {}
    // This runs on every way out of the method, failures and exceptions included, so the caller
    // doesn't see the time of a step.
    ~CommandTime() { _cmd->Set("at", Now); }
    CommandTime(const CommandTime&) = delete;
    CommandTime& operator=(const CommandTime&) = delete;
    const int32_t Now;

private:
    Ref<Dictionary> _cmd;
};

// An exact fit counts as room: with a limit of 9 and 8 taken, size 1 fits and size 2 doesn't. The
// numbers come from cmd, so housing_space must be that of the unit in question.
bool NextUnitFits(const Dictionary& cmd) {
    return Int(cmd, "units_limit") >= Int(cmd, "current_units") + Int(cmd, "housing_space");
}

} // namespace

// Once a step has moved the next unit into out, this puts its code into cmd as unit_type and its
// size as housing_space, where NextUnitFits looks. The second record uses the unit_type that the
// first read has written, so the order is fixed.
static Ref<Dictionary> ReadNextUnitSize(LibModifiers& modifiers, const Process& factory, Dictionary& cmd,
                                        const Dictionary* item) {
    const auto unit = Record({{"p1", "user"}, {"p2", "upgrades"}, {"p3", factory["out"]}, {"name", "unit_type"}});
    if (auto failure = modifiers.read_model(*unit, cmd, item)) {
        return failure;
    }
    const bool newCommand = Int(cmd, "cmd_version", 0) == 1;
    // An item needs a production_type unless the command has version 1.
    const Value section = newCommand || item == nullptr ? Value("units") : Required(*item, "production_type");
    const auto size =
        Record({{"p1", section}, {"p2", cmd["unit_type"]}, {"p3", "HousingSpace"}, {"name", "housing_space"}});
    return modifiers.read_config(*size, cmd, item);
}

Ref<Dictionary> LibModifiers::build_all_units_till_cmd(Dictionary& params, Dictionary& cmd, const Dictionary* item) {
    const Process factory(cmd);
    if (factory["at"] == 0 || factory["stopped"] == 1) {
        return Failure(GlobalConstants::ActionsErrorsCodes::FactoryIsNotInProductionState);
    }
    const CommandTime time(cmd);
    const int32_t count = 1 + CountedQueue("map", factory.Id(), TextIn(params, "queue")).TotalCount();
    const int32_t state = factory["state"];
    for (int32_t unit = 0; unit < count; ++unit) {
        const int32_t at = factory["at"];
        // A unit that finishes exactly at the command's time is due. With at 1030, steps of 60 and
        // a command at 1150, units finish at 1030, 1090 and 1150, and the next at of 1210 ends the
        // loop.
        if (at == 0 || at > time.Now) {
            return nullptr;
        }
        if (NextUnitFits(cmd)) {
            // The step must see the unit's own finish time, so that the next unit starts from
            // there and not from the time of the command.
            cmd.Set("at", at);
            SetStep(params, "factory", state, "on_finish_one_unit");
            if (auto failure = execute_action(params, cmd, item)) {
                return failure;
            }
            // Nothing more is due, so the size of the next unit isn't needed. The loop then ends
            // by its own tests and production isn't stopped.
            if (factory["at"] < 1 || factory["at"] > time.Now) {
                continue;
            }
            if (auto failure = ReadNextUnitSize(*this, factory, cmd, item)) {
                return failure;
            }
            if (NextUnitFits(cmd)) {
                continue;
            }
        }
        // Here the next unit has no room. After a finished step cmd still holds that step's time,
        // so production stops at that moment; if the very first unit has no room, it stops at the
        // command's own time.
        SetStep(params, "factory", state, "stop_production");
        return execute_action(params, cmd, item);
    }
    return nullptr;
}

// Room and the stopped flag aren't looked at here, unlike in the method above; a factory without
// room is left to the step list of new_factory.
Ref<Dictionary> LibModifiers::build_all_units_till_cmd_new(Dictionary& params, Dictionary& cmd,
                                                           const Dictionary* item) {
    const Process factory(cmd);
    if (factory["at"] == 0) {
        return Failure(GlobalConstants::ActionsErrorsCodes::FactoryIsNotInProductionState);
    }
    const CommandTime time(cmd);
    SetStep(params, "new_factory", factory["state"], "on_finish_one_unit");
    const int32_t count = 1 + CountedQueue("map", factory.Id(), TextIn(params, "queue")).TotalCount();
    for (int32_t unit = 0; unit < count; ++unit) {
        const int32_t at = factory["at"];
        if (at == 0 || at > time.Now) {
            return nullptr;
        }
        cmd.Set("at", at);
        if (auto failure = execute_action(params, cmd, item)) {
            return failure;
        }
    }
    return nullptr;
}

// Index 0 is the unit in production, which is looked up but not removed here. From 1 on the index
// counts single units through the slots of the queue. The command learns which case it was under
// out_1 and the unit's code under out_2.
Ref<Dictionary> LibModifiers::remove_from_queue(Dictionary& params, Dictionary& cmd, const Dictionary* item) {
    const Process factory(cmd);
    const int32_t index = Int(params, "index");
    const auto readUnit = [&](int32_t classId) {
        const auto record =
            Record({{"p1", "user"}, {"p2", "upgrades"}, {"p3", classId}, {"name", Required(params, "out_2")}});
        return read_model(*record, cmd, item);
    };
    cmd.Set("unit_type", 0);
    cmd.Set(TextIn(params, "out_1"), index == 0 ? 1 : 0);
    if (index == 0) { // the unit in production
        return readUnit(factory["out"]);
    }
    CountedQueue queue("map", factory.Id(), TextIn(params, "queue"));
    const int32_t end = queue.End();
    int32_t sum = 0;
    for (int32_t slot = queue.Start(); slot < end; ++slot) {
        const int32_t count = queue.Count(slot);
        // The sum is the position of the slot's last unit. With slots of 3 and 2, index 5 passes
        // the first at 3 and stops at the second at 5.
        sum += count;
        if (sum < index) {
            continue;
        }
        // The unit is read before the slot changes, so a failed read leaves the queue as it was.
        if (auto failure = readUnit(queue.Value(slot))) {
            return failure;
        }
        if (count == 0) {
            break;
        }
        if (count > 1) {
            queue.SetCount(slot, count - 1);
            return nullptr;
        }
        // The slot is used up, so those behind it move down by one. The last pass copies the slot
        // at end, which lies behind the queue, over the old last one.
        for (; slot < end; ++slot) {
            queue.SetSlot(slot, queue.Value(slot + 1), queue.Count(slot + 1));
        }
        queue.SetSlot(end, 0, 0);
        queue.SetEnd(end - 1);
        return nullptr;
    }
    return Failure(GlobalConstants::ActionsErrorsCodes::IncorrectIndex);
}

Ref<Dictionary> LibModifiers::recharge_till_cmd(Dictionary& params, Dictionary& cmd, const Dictionary* item) {
    const Process ship(cmd);
    if (ship["at"] == 0) {
        return Failure(GlobalConstants::ActionsErrorsCodes::ShipIsNotInRechargingState);
    }
    const int32_t now = Int(cmd, "at");
    SetStep(params, TextIn(params, "name", "ship"), ship["state"], "on_finish_one_energy");
    // The count of recharges is read once and bounds the loop, whatever a step does to at. Within
    // it, steps run while their finish time has been reached.
    for (int32_t left = ship["recharges"]; left > 0 && ship["at"] <= now; --left) {
        if (auto failure = execute_action(params, cmd, item)) {
            return failure;
        }
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::finish_recharge_now(Dictionary& params, Dictionary& cmd, const Dictionary* item) {
    const Process ship(cmd);
    if (ship["at"] == 0) {
        return Failure(GlobalConstants::ActionsErrorsCodes::ShipIsNotInRechargingState);
    }
    const int32_t now = Int(cmd, "at");
    SetStep(params, TextIn(params, "name", "ship"), ship["state"], "on_finish_one_energy");
    int32_t skipped = 0;
    for (int32_t left = ship["recharges"]; left > 0; --left) {
        // As with the factories, the old time is read first and then replaced by the command's. If
        // 30 seconds are left and the step sets 60 for the next recharge, two recharges give a
        // total_time of 90.
        const int32_t at = ship["at"];
        ship.SetAt(now);
        if (auto failure = execute_action(params, cmd, item)) {
            return failure;
        }
        skipped += at - now;
    }
    cmd.Set("total_time", skipped);
    return nullptr;
}

namespace {

// Units go from the factories in turn, so that none is emptied before the others.
class FactoryRound {
public:
    FactoryRound(const Dictionary& units, std::string section, std::string turn, std::string unitClass)
        : _section(std::move(section))
        , _turn(std::move(turn))
        , _unitClass(std::move(unitClass)) {
        for (const auto& [id, counts] : units) {
            _factories.push_back(id);
        }
        // Text order puts 10 and 100 before 9. The stored turn is an index into this list, so it
        // points to the same factory next time just as long as the order is the same.
        std::ranges::sort(_factories);
    }

    // smooth: 1 takes from the next factory that has such a unit, more from the fullest one, less from none.
    void TakeOne(int32_t smooth, int32_t space) const {
        const auto number = static_cast<int32_t>(_factories.size());
        // A negative stored turn would give a negative index. The list must not be empty, since
        // its size is the divisor; the caller returns early in that case.
        const int32_t start = std::max(Model().Get(WorldSections::User, "stats", _turn), 0);
        int32_t next = start % number;
        const std::string* taken = nullptr;
        int32_t largest = INT32_MIN;
        for (int32_t i = 0; i < number && smooth > 0; ++i) {
            const int32_t index = (start + i) % number;
            const std::string& factory = _factories[static_cast<size_t>(index)];
            if (Model().Get(_section, factory, _unitClass) < 1) {
                continue;
            }
            if (smooth == 1) {
                taken = &factory;
                next = (index + 1) % number;
                break;
            }
            // The comparison is strict, so of equally full factories the first one counted from
            // the turn gives the unit. The turn itself moves on just when smooth is 1.
            if (const int32_t total = Model().Get(_section, factory, "total"); total > largest) {
                taken = &factory;
                largest = total;
            }
        }
        if (taken != nullptr) {
            Add(_section, *taken, _unitClass, -1);
            // The total counts housing space and not units, so it falls by the unit's size.
            Add(_section, *taken, "total", -space);
            Add(WorldSections::Reinforce, *taken, _unitClass, 1);
        }
        Model().Set(WorldSections::User, "stats", _turn, next);
    }

private:
    static LibModel& Model() { return *StaticDependenciesHolder::LibModel; }
    static void Add(std::string_view p1, std::string_view p2, std::string_view p3, int32_t amount) {
        Model().Set(p1, p2, p3, Model().Get(p1, p2, p3) + amount);
    }

    const std::string _section, _turn, _unitClass;
    std::vector<std::string> _factories;
};

} // namespace

Ref<Dictionary> LibModifiers::reinforce_factory_units(Dictionary& params, Dictionary& cmd, const Dictionary* item) {
    LibModel& model = *StaticDependenciesHolder::LibModel;
    const bool zerg = Int(cmd, "zerg_base", 0) >= 1;
    const std::string section = zerg ? "zerg_base_factory_units" : "factory_units";
    const Dictionary* units = model.world ? (*model.world)[section].AsDictionary() : nullptr;
    if (units == nullptr || units->Count() == 0) {
        return nullptr;
    }
    const std::string unitClass = TextIn(params, "unit_class");
    // The round copies the ids out of units, so it doesn't depend on that dictionary while TakeOne
    // changes the world.
    const FactoryRound round(*units, section, zerg ? "zerg_base_units_spent_count" : "units_spent_count", unitClass);
    const auto size = Record({{"p1", "units"},
                              {"p2", model.Get(WorldSections::User, "upgrades", unitClass)},
                              {"p3", "HousingSpace"},
                              {"name", "housing_space"}});
    // A failure without entries is passed over; the size then falls back to 0 if cmd has none, and
    // the totals stay as they are.
    if (auto failure = read_config(*size, cmd, item); failure && failure->Count() > 0) {
        return failure;
    }
    const int32_t space = Int(cmd, "housing_space", 0), smooth = Int(cmd, "smooth_units_distribution", 1);
    for (int32_t left = Int(params, "unit_count"); left > 0; --left) {
        round.TakeOne(smooth, space);
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::create_cc_cmd(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    if (StaticDependenciesHolder::LibModel->DryMode) {
        return nullptr;
    }
    if (!params.Contains("cmd")) {
        return Failure("no cmd");
    }
    const std::string name = TextIn(params, "cmd");
    if (name == "scan" && Feature::TutorialLessRequests()) {
        try {
            // The id may come from the command or from the record. A missing one counts as 0, so
            // the larger is the one given.
            const int32_t asteroid = std::max(Int(cmd, "asteroid_id", 0), Int(params, "asteroid_id", 0));
            StaticDependenciesHolder::LibProcessor->PlanTutorialMission(Int(params, "mission", 0), asteroid);
            return nullptr;
        } catch (...) {
            // After the warning, control leaves the block and the scan goes out as an ordinary
            // command below, so a failed plan doesn't lose it.
            Log::Write(LogKind::Warning, nullptr, "{0}", ErrorMessage(std::current_exception()));
        }
    }
    New<BasicAction>(40101, 1, -1, &params, name)->RealRun();
    return nullptr;
}

} // namespace orvanta
