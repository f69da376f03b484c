// Map objects and their processes, reads of world and configuration, nested modifier lists, and counted queues.

#include "model/modifiers/LibModifiers.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "model/modifiers/CountedQueue.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"

namespace orvanta {

using namespace rules;

Ref<Dictionary> LibModifiers::add_object(Dictionary& params, Dictionary&, const Dictionary*) {
    LibModel& model = *StaticDependenciesHolder::LibModel;
    const std::string id = TextIn(params, "id");
    // A nonzero code is what marks an id as taken. The check comes before the first write, so a
    // refused object leaves the map as it was.
    if (model.Get(WorldSections::Map, id, "code") != 0) {
        return Failure(GlobalConstants::ActionsErrorsCodes::MapIdAlreadyExists, {{"id", params["id"]}});
    }
    for (const std::string_view key : {"code", "state", "x", "y"}) {
        model.Set(WorldSections::Map, id, key, Int(params, key));
    }
    return nullptr;
}

// There is no single call that drops the object: it disappears because each of its keys is set to
// 0. An unknown id throws instead of returning a failure, unlike the taken id in add_object.
Ref<Dictionary> LibModifiers::remove_object(Dictionary& params, Dictionary&, const Dictionary*) {
    LibModel& model = *StaticDependenciesHolder::LibModel;
    const std::string id = TextIn(params, "id");
    const Value* found = model.world ? FindPath(model.world.get(), {"map", id}) : nullptr;
    const Dictionary* object = found != nullptr ? found->AsDictionary() : nullptr;
    if (object == nullptr) {
        throw InvalidOperationError("there is no map object " + id);
    }
    // A copy: each key leaves the object while it is set to 0.
    const auto snapshot = object->Copy();
    for (const auto& [key, value] : *snapshot) {
        model.Set(WorldSections::Map, id, key, 0);
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::remove_key(Dictionary& params, Dictionary&, const Dictionary*) {
    StaticDependenciesHolder::LibModel->RemoveKey(TextIn(params, "p1", ""), TextIn(params, "p2", ""),
                                                  TextIn(params, "p3", ""), true);
    return nullptr;
}

// All four names must be present before anything is read. The failure does not say which one was
// missing, and the command is left untouched.
Ref<Dictionary> LibModifiers::read_model(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    for (const std::string_view key : {"p1", "p2", "p3", "name"}) {
        if (!params.Contains(key)) {
            return Failure("nodata");
        }
    }
    cmd.Set(TextIn(params, "name"),
            StaticDependenciesHolder::LibModel->Get(TextIn(params, "p1"), TextIn(params, "p2"), TextIn(params, "p3")));
    return nullptr;
}

// Takes a Value, so a number stays a number in the failure and a text stays a text.
static Ref<Dictionary> NoData(Value key) {
    return Failure("nodata", {{"key", std::move(key)}});
}

// Walks from section p1 through p2 and p3 to list index p4, and puts the result into the command
// under name. The command is written only at the very end, so a failed read leaves the old value
// there.
Ref<Dictionary> LibModifiers::read_config(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const std::string section = TextIn(params, "p1");
    const Value root = StaticDependenciesHolder::ConfigLoader->Value({section});
    const Dictionary* from = root.AsDictionary();
    if (from == nullptr || from->Count() == 0) {
        return NoData(section);
    }
    if (params.Contains("p2")) {
        const Value* found = from->Find(TextIn(params, "p2"));
        if (found == nullptr) {
            return NoData(TextIn(params, "p2"));
        }
        // An entry that is not a dictionary gives null here. A following p3 then fails with its
        // own name as the key, not with that of p2.
        from = found->AsDictionary();
    }
    // Without p3 this 0 is the result, once the section and p2 have been found.
    Value value = 0;
    if (params.Contains("p3")) {
        const Value* found = from != nullptr ? from->Find(TextIn(params, "p3")) : nullptr;
        if (found == nullptr) {
            return NoData(TextIn(params, "p3"));
        }
        value = *found;
    }
    // The index counts only for a list and only when it is zero or more. For a list of three, p4
    // of 2 gives the last element, 3 gives nodata, and -1 or plain text gives the whole list.
    const auto index = params.Contains("p4") ? TryInt(params["p4"]) : std::nullopt;
    if (const List* list = value.AsList(); list != nullptr && index && *index >= 0) {
        if (*index >= list->Count()) {
            return NoData(Format("p1 {0} p2 {1} p3 {2} p4 {3}", params["p1"], params["p2"], params["p3"], *index));
        }
        value = (*list)[*index];
    }
    // Buffs are applied unless raw_value holds some text, whatever that text says.
    // GetBufferedValue also gets the dictionary the value was found in, so this must come before
    // from is lost.
    if (TextIn(params, "raw_value", "").empty() && from != nullptr) {
        value = GetBufferedValue(value, TextIn(params, "p3", ""), *from);
    }
    cmd.Set(TextIn(params, "name"), value);
    return nullptr;
}

Ref<Dictionary> LibModifiers::read_config_no_error(Dictionary& params, Dictionary& cmd, const Dictionary* item) {
    // The failure is dropped on purpose of the call, and the command then keeps whatever it had
    // under name. Exceptions still pass through.
    read_config(params, cmd, item);
    return nullptr;
}

// Unlike a command's own list, a nested one ends at its first error.
Ref<Dictionary> LibModifiers::execute_action(Dictionary& params, Dictionary& cmd, const Dictionary* item) {
    // The list is found by section, class, an optional state and name. Each level that is missing
    // returns nodata with the key that was looked for, before any record has run.
    const Value section = StaticDependenciesHolder::ConfigLoader->Value({TextIn(params, "section")});
    if (section.AsDictionary() == nullptr) {
        return NoData(params["section"]);
    }
    const Dictionary* actions = (*section.AsDictionary())[TextIn(params, "class")].AsDictionary();
    if (actions == nullptr) {
        return NoData(params["class"]);
    }
    // The state adds one more level only when the parameter is present, and then name is looked up
    // below it.
    if (const Value* state = params.Find("state")) {
        const Value* found = actions->Find(state->ToText());
        // A missing state and one of the wrong type both end as nodata, but only the wrong type is
        // worth a warning.
        if (found != nullptr && found->AsDictionary() == nullptr) {
            zoLog::Warn(this, Format("Error casting {0} to Dictionary", found->TypeName()));
        }
        actions = found != nullptr ? found->AsDictionary() : nullptr;
        if (actions == nullptr) {
            return NoData(*state);
        }
    }
    const Value* name = &Required(params, "name");
    const List* records = (*actions)[name->ToText()].AsList();
    if (records == nullptr) {
        return NoData(*name);
    }
    // A nonzero item_code replaces the item handed in by the caller for the whole list. With 0, or
    // without a number, the caller's item stays.
    if (const auto code = TryInt(params["item_code"]); code && *code != 0) {
        item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(*code);
        if (item == nullptr) {
            return NoData({});
        }
    }
    // The records are handed on as dictionaries, so a list of any other kind runs nothing and
    // counts as success.
    if (records->ElementKind() != ValueKind::Dictionary) {
        return nullptr;
    }
    // The records run in order on the same command, so a value that one puts there can be read by
    // the next. When one fails, the changes of those before it are not undone here.
    for (const Value& record : *records) {
        if (auto failure = ExecuteModifier(record.AsDictionary(), cmd, item)) {
            return failure;
        }
    }
    return nullptr;
}

namespace {

// Chooses the map objects that iterate_map_objects works on; a filter that is not among the
// parameters lets everything pass. It keeps a reference to the parameters, so they must outlive
// it.
class MapFilter {
public:
    explicit MapFilter(const Dictionary& params) : _params(params) {
        if (params.Contains("code_filter")) {
            _codes.push_back(TextIn(params, "code_filter"));
        }
        // Codes of a class are added to the single code, so an object passes when it matches
        // either of the two.
        if (params.Contains("class_name_filter")) {
            const auto& codes = StaticDependenciesHolder::ConfigLoader->ClassToCode;
            if (const auto* found = codes.Find(TextIn(params, "class_name_filter"))) {
                _codes.insert(_codes.end(), found->begin(), found->end());
            }
        }
    }

    bool PassesId(const std::string& id) const { return Passes("key", id); }
    bool PassesState(int32_t state) const { return Passes("state_filter", std::to_string(state)); }
    bool PassesCode(int32_t code, const Dictionary* item) const {
        // The class id can be tested only with an item. A null item gets past this part, and the
        // caller has to skip it.
        return (item == nullptr || Passes("class_id_filter", TextIn(*item, "class_id", ""))) &&
               (_codes.empty() || std::ranges::find(_codes, std::to_string(code)) != _codes.end());
    }

private:
    bool Passes(std::string_view filter, const std::string& text) const {
        const Value* wanted = _params.Find(filter);
        // Compared as text, so a state_filter of 2 and one of "2" choose the same objects.
        return wanted == nullptr || wanted->ToText() == text;
    }

    const Dictionary& _params;
    std::vector<std::string> _codes;
};

} // namespace

Ref<Dictionary> LibModifiers::iterate_map_objects(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    LibModel& model = *StaticDependenciesHolder::LibModel;
    const MapFilter filter(params);
    const std::string section = TextIn(params, "map_section", "map");
    cmd.Set("map_section", section);
    const Dictionary* objects = model.world ? (*model.world)[section].AsDictionary() : nullptr;
    if (objects == nullptr) {
        return nullptr;
    }
    // A copy: the nested lists may add and remove objects.
    const auto snapshot = objects->Copy();
    for (const auto& [id, object] : *snapshot) {
        // State and code are read from the live world and not from the copy. An object that an
        // earlier nested list has changed is therefore judged by what it is now.
        if (!filter.PassesId(id) || !filter.PassesState(model.Get(section, id, "state"))) {
            continue;
        }
        const int32_t code = model.Get(section, id, "code");
        const Dictionary* item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(code);
        // A code without a configuration item is skipped silently, since the nested list needs the
        // item.
        if (!filter.PassesCode(code, item) || item == nullptr) {
            continue;
        }
        // Each object gets a fresh command with its id, its code and the time. What a nested list
        // stores there reaches neither the next object nor the outer command.
        const auto variables = Record({{"object_id", id}, {"object_code", code}, {"at", Int(cmd, "at", 0)}});
        auto failure = execute_action(params, *variables, item);
        // An empty failure does not stop the walk. The first one with content does, and the
        // objects after it are not visited.
        if (failure && failure->Count() > 0) {
            return failure;
        }
    }
    return nullptr;
}

// `on_top` names the value whose units go first; units of any other value join those that already wait.
Ref<Dictionary> LibModifiers::push(Dictionary& params, Dictionary&, const Dictionary*) {
    // The queue lives in the slots from start up to but not including end, each with a value and a
    // count. Pushing 5 onto 3x2, 5x1 gives 3x2, 5x2, and pushing 7 adds 7x1 at the end.
    CountedQueue queue(TextIn(params, "class"), TextIn(params, "object"), TextIn(params, "queue"));
    const int32_t start = queue.Start(), end = queue.End(), value = Int(params, "value");
    // If the queue is empty or its head already has this value, no new head is needed, and the
    // code below appends it or raises its count.
    if (start != end && Int(params, "on_top", 0) == value && queue.Value(start) != value) {
        // Goes from the end downwards, because going up would overwrite each slot before it was
        // moved. With 3x2, 5x1 and 7 on top, 5x1 moves to slot 2, 3x2 to slot 1, and 7x1 takes
        // slot 0.
        for (int32_t slot = end; slot > start; --slot) {
            queue.SetSlot(slot, queue.Value(slot - 1), queue.Count(slot - 1));
        }
        queue.SetSlot(start, value, 1);
        queue.SetEnd(end + 1);
        return nullptr;
    }
    for (int32_t slot = start; slot < end; ++slot) {
        if (queue.Value(slot) == value) {
            queue.SetCount(slot, queue.Count(slot) + 1);
            return nullptr;
        }
    }
    queue.SetSlot(end, value, 1);
    queue.SetEnd(end + 1);
    return nullptr;
}

Ref<Dictionary> LibModifiers::pop(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    CountedQueue queue(TextIn(params, "class"), TextIn(params, "object"), TextIn(params, "queue"));
    const int32_t start = queue.Start(), head = queue.Value(start);
    // Stored before the check for empty, so the command reads 0 when nothing waits. From 3x2, 5x1
    // four pops give 3, 3, 5 and 0.
    cmd.Set(TextIn(params, "name"), head);
    if (head == 0) {
        return nullptr;
    }
    const int32_t count = queue.Count(start);
    if (count == 1) {
        // The last unit of a value clears its slot before start moves past it. The slots behind
        // stay where they are, so start only grows here.
        queue.SetSlot(start, 0, 0);
        queue.SetStart(start + 1);
    } else {
        queue.SetCount(start, count - 1);
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::set_process_length(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    // The default is written into the parameters, so the read below finds a number and the process
    // ends at the command's own time.
    if (!params.Contains("length_second")) {
        params.Set("length_second", 0);
    }
    StaticDependenciesHolder::LibModel->Set(WorldSections::Map, TextIn(cmd, "object_id"), "at",
                                            Int(cmd, "at") + Int(params, "length_second"));
    return nullptr;
}

Ref<Dictionary> LibModifiers::on_finish(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    LibModel& model = *StaticDependenciesHolder::LibModel;
    const std::string id = TextIn(cmd, "object_id");
    // The object's "at" is the finishing time that set_process_length stored, while the command's
    // is the present. With 1060 and 1050 the failure carries a diff of 10; at exactly 1060 the
    // process may finish.
    const int32_t finish = model.Get(WorldSections::Map, id, "at"), now = Int(cmd, "at");
    if (now < finish) {
        return Failure(GlobalConstants::ActionsErrorsCodes::TooEarlyToFinish,
                       {{"expected", finish}, {"now", now}, {"diff", finish - now}});
    }
    const int32_t state = Int(params, "new_state");
    // Clears the finishing time along with the change of state, so the old process no longer holds
    // back a later finish.
    model.Set(WorldSections::Map, id, "at", 0);
    model.Set(WorldSections::Map, id, "state", state);
    return nullptr;
}

Ref<Dictionary> LibModifiers::collect_graves(Dictionary& params, Dictionary& cmd, const Dictionary* item) {
    const Dictionary* graves = Required(params, "graves").AsDictionary();
    if (graves == nullptr) {
        throw ConversionError("graves must be a dictionary");
    }
    int32_t count = 0;
    for (const auto& [key, cells] : *graves) {
        // An entry that is not a list adds nothing. Lists of two and three cells with a
        // resource_count of 10 come to 50.
        count += cells.AsList() != nullptr ? cells.AsList()->Count() : 0;
    }
    const int32_t value = count * Int(params, "resource_count");
    // The parameters are rewritten into those that add expects, with the user's resources as the
    // target. Whatever they held under these four keys is lost.
    params.Set("class", "user");
    params.Set("object", "resources");
    params.Set("name", TextIn(params, "resource"));
    params.Set("value", value);
    return add(params, cmd, item);
}

Ref<Dictionary> LibModifiers::give_fame(Dictionary& params, Dictionary&, const Dictionary*) {
    LibModel& model = *StaticDependenciesHolder::LibModel;
    // The border itself does not count: 30 gives nothing, while 31 and 100 both give the same 10.
    if (Int(params, "destroyed", 0) > 30) {
        model.Set(WorldSections::User, "resources", "fame", model.Get(WorldSections::User, "resources", "fame") + 10);
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::get_buff_for_key_class(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    cmd.Set("buff", GetBuff(TextIn(params, "key", ""), TextIn(params, "class_id", "")));
    return nullptr;
}

} // namespace orvanta
