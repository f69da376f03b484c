/*
 * Stores the game's numbers in trees of section, object and key, and reads, writes and removes
 * them by that path. Real trees have dry twins: in DryMode changes go to the twin, and reads look
 * there first and then in the real tree. Zero therefore has two meanings: in a real tree it is the
 * same as absence and gets removed, in a dry tree it is stored to hide the real value. Changes to
 * the player's own world are also passed to SaveInitialValue, those to the opponent's are not. A
 * caller sets DryMode before a trial run; the methods here only consult it.
 */
#include "model/world/LibModel.h"

#include "app/root/AppGlobalState.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/Error.h"
#include "model/modifiers/ModifierValues.h"
#include "sync/records/InboxMessage.h"

// The trees: reading, writing and removing by section, object and key.
namespace orvanta {
namespace {

std::string Path(std::string_view p1, std::string_view p2, std::string_view p3) {
    std::string path;
    path.reserve(p1.size() + p2.size() + p3.size() + 2);
    return path.append(p1).append("/").append(p2).append("/").append(p3);
}

// Missing keys and values that are not tables look the same to the caller: both give null.
Dictionary* TableIn(const Dictionary* from, std::string_view key) {
    const Value* found = from != nullptr ? from->Find(key) : nullptr;
    return found != nullptr ? found->AsDictionary() : nullptr;
}

// An empty p2 asks for the whole section.
Dictionary* PartIn(const Dictionary* from, std::string_view p1, std::string_view p2) {
    Dictionary* section = TableIn(from, p1);
    return p2.empty() ? section : TableIn(section, p2);
}

Dictionary& Existing(const Ref<Dictionary>& tree) {
    if (!tree) throw InvalidOperationError("There is no world to change");
    return *tree;
}

// A level of the path to a written leaf; none when there is none and none may be made.
Dictionary* Level(Dictionary& parent, std::string_view key, bool mayAdd) {
    // A value that is in the way but is no table is an error even when nothing may be added, since
    // going on would lose it.
    if (const Value* found = parent.Find(key)) {
        Dictionary* table = found->AsDictionary();
        if (table == nullptr) throw InvalidOperationError("World P1 is null!");
        return table;
    }
    if (!mayAdd) return nullptr;
    const auto added = New<Dictionary>();
    parent.Set(key, added);
    return added.get();
}

void Prune(Dictionary& world, std::string_view p1, Dictionary& section, std::string_view p2, const Dictionary& object) {
    // The object has to go first, because removing it may be what empties the section. A real tree
    // thus keeps no empty tables after a removal.
    if (object.Count() == 0) section.Remove(p2);
    if (section.Count() == 0) world.Remove(p1);
}

Ref<Dictionary> CopyOf(Dictionary* table) {
    // A copy that fails is logged and becomes null, which callers pass on as a missing part.
    try {
        return Value(Ref<Dictionary>(table)).DeepCopy(true).AsDictionary();
    } catch (...) {
        zoLog::Error("GetPartWorld", "JsonConvert CopyWorld is null", std::current_exception());
        return nullptr;
    }
}

void Overlay(Dictionary& target, const Dictionary& dry) {
    for (const auto& [key, value] : dry) target.Set(key, value);
}

// A section of the real world with what a dry run wrote into its objects.
Ref<Dictionary> OverlaidSection(Dictionary* real, const Dictionary& dry) {
    const Ref<Dictionary> copy = CopyOf(real);
    if (!copy) return nullptr;
    for (const auto& [key, value] : dry) {
        const Dictionary* dryObject = value.AsDictionary();
        if (dryObject == nullptr) continue;
        const Value* own = copy->Find(key);
        // An object known only to the dry tree is taken in as it is, without a copy. One that both
        // trees have is merged key by key, with dry values on top. A real value that is no table
        // stays untouched.
        if (own == nullptr || own->IsNone())
            copy->Set(key, value);
        else if (Dictionary* ownObject = own->AsDictionary())
            Overlay(*ownObject, *dryObject);
    }
    return copy;
}

std::vector<std::string> KeysOfBoth(std::vector<std::string> dry, const std::vector<std::string>& real) {
    // These views point into the strings of dry, so dry must not grow while they are in use. New
    // keys are gathered in a second list and appended after the last lookup.
    const std::unordered_set<std::string_view> known(dry.begin(), dry.end());
    std::vector<std::string> more;
    for (const std::string& key : real) {
        if (!known.contains(key)) more.push_back(key);
    }
    dry.insert(dry.end(), std::make_move_iterator(more.begin()), std::make_move_iterator(more.end()));
    // Dry keys come first, followed by the real ones not yet named. A key that a dry run set to 0
    // is still listed.
    return dry;
}

} // namespace

LibModel::LibModel()
    : world(New<Dictionary>())
    , opponent(New<Dictionary>())
    , visit_world(New<Dictionary>())
    , _dryWorld(New<Dictionary>())
    , _dryOpponent(New<Dictionary>()) {}

LibModel::~LibModel() = default;

int32_t LibModel::Get(std::string_view p1, std::string_view p2, std::string_view p3) {
    if (DryMode) return DryGet(p1, p2, p3);
    bool found = false;
    return GetFromWorld(p1, p2, p3, world.get(), found);
}

int32_t LibModel::DryGet(std::string_view p1, std::string_view p2, std::string_view p3) {
    // The flag and not the value decides: a dry 0 is found and returned, and only a path missing
    // from the dry tree leads on to the real one.
    bool found = false;
    const int32_t value = GetFromWorld(p1, p2, p3, _dryWorld.get(), found);
    return found ? value : GetFromWorld(p1, p2, p3, world.get(), found);
}

int32_t LibModel::GetFromWorld(std::string_view p1, std::string_view p2, std::string_view p3,
                               const Dictionary* fromWorld, bool& found) {
    // Returns before the flag is touched, so callers start it as false.
    if (fromWorld == nullptr) {
        zoLog::Warn(this, "World in null! While trying to get " + Path(p1, p2, p3));
        return 0;
    }
    // Noted before the lookup, so paths that do not exist are recorded too.
    if (_logGets) _uniqueGets.Add(Path(p1, p2, p3), true);
    found = false;
    const Dictionary* object = TableIn(TableIn(fromWorld, p1), p2);
    const Value* leaf = object != nullptr ? object->Find(p3) : nullptr;
    if (leaf == nullptr) return 0;
    found = true;
    // A leaf that is not a whole number reads as 0 but still counts as found, so DryGet does not
    // go on to the real tree for it.
    return leaf->AsInt().value_or(0);
}

int32_t LibModel::GetFromOurWorldNoDry(std::string_view p1, std::string_view p2, std::string_view p3) {
    bool found = false;
    return GetFromWorld(p1, p2, p3, our_world.get(), found);
}

int32_t LibModel::GetFromVisitWorldNoDry(std::string_view p1, std::string_view p2, std::string_view p3) {
    bool found = false;
    return GetFromWorld(p1, p2, p3, visit_world.get(), found);
}

int32_t LibModel::GetFromOpponentWorldNoDry(std::string_view p1, std::string_view p2, std::string_view p3) {
    bool found = false;
    return GetFromWorld(p1, p2, p3, opponent.get(), found);
}

int32_t LibModel::GetOurOrVisitValue(std::string_view p1, std::string_view p2, std::string_view p3) {
    const bool visiting = StaticDependenciesHolder::AppGlobalState->AppState == AppState::Visit;
    return visiting ? GetFromVisitWorldNoDry(p1, p2, p3) : GetFromOurWorldNoDry(p1, p2, p3);
}

// The flag isOpponent matters only in battle and replay. Dry values are seen only in the default
// case, which goes through Get; the other cases read real trees.
int32_t LibModel::GetByAppState(std::string_view p1, std::string_view p2, std::string_view p3, bool isOpponent) {
    switch (StaticDependenciesHolder::AppGlobalState->AppState) {
    case AppState::Visit:
        return GetFromVisitWorldNoDry(p1, p2, p3);
    case AppState::Battle:
    case AppState::Replay:
        return isOpponent ? GetFromOpponentWorldNoDry(p1, p2, p3) : GetFromOurWorldNoDry(p1, p2, p3);
    default:
        return Get(p1, p2, p3);
    }
}

int32_t LibModel::OpponentGet(std::string_view p1, std::string_view p2, std::string_view p3) {
    bool found = false;
    const int32_t value = GetFromWorld(p1, p2, p3, _dryOpponent.get(), found);
    return found ? value : GetFromWorld(p1, p2, p3, opponent.get(), found);
}

void LibModel::Set(std::string_view p1, std::string_view p2, std::string_view p3, int32_t v) {
    // The last argument has the change logged as the player's own; OpponentSet passes false there.
    SetToWorld(p1, p2, p3, v, Existing(DryMode ? _dryWorld : world), DryMode, true);
}

void LibModel::OpponentSet(std::string_view p1, std::string_view p2, std::string_view p3, int32_t v) {
    SetToWorld(p1, p2, p3, v, Existing(DryMode ? _dryOpponent : opponent), DryMode, false);
}

void LibModel::SetToWorld(std::string_view p1, std::string_view p2, std::string_view p3, int32_t v, Dictionary& toWorld,
                          bool dry, bool self) {
    // The online section is refused here; it is replaced as a whole by the methods that sync it
    // with OnlineStateManager.
    if (p1 == "online") {
        zoLog::Error(this, "Trying to write to online section! " + Path(p1, p2, p3));
        return;
    }
    // An empty part is refused, because in removal and in part lookups it stands for a whole
    // section or object.
    if (p1.empty() || p2.empty() || p3.empty()) {
        zoLog::Error(this, "Undefined key! " + Path(p1, p2, p3));
        return;
    }
    // This also happens when nothing changes below, as the server logs it too.
    if (self) SaveInitialValue(p1, p2, p3, v, dry);

    // A dry 0 hides the real value.
    const bool stores = v != 0 || dry;
    // Levels are created only when something will be stored. Writing 0 to a real path that does
    // not exist ends here and leaves no empty tables behind.
    Dictionary* section = Level(toWorld, p1, stores);
    Dictionary* object = section != nullptr ? Level(*section, p2, stores) : nullptr;
    if (object == nullptr) return;
    // Setting 5 stores 5. Setting 0 in a real tree removes the leaf and then prunes the object and
    // section if they are empty; in a dry tree the 0 itself is stored.
    if (stores)
        object->Set(p3, v);
    else if (object->Remove(p3))
        Prune(toWorld, p1, *section, p2, *object);
}

void LibModel::Debug_SetToWorldDirectly(std::string_view p1, std::string_view p2, std::string_view p3, int32_t v) {
    // Writes straight to the current real world, even in DryMode. Nothing is logged, a 0 is stored
    // as a leaf, and a value in the way of the path is replaced by a table.
    if (!world) return;
    const auto level = [](Dictionary& parent, std::string_view key) {
        Dictionary* table = TableIn(&parent, key);
        if (table == nullptr) parent.Set(key, New<Dictionary>());
        return TableIn(&parent, key);
    };
    level(*level(*world, p1), p2)->Set(p3, v);
}

void LibModel::RemoveKey(std::string_view p1, std::string_view p2, std::string_view p3, bool make_changes) {
    RemoveKeyFromWorld(p1, p2, p3, Existing(DryMode ? _dryWorld : world), DryMode, make_changes);
}

void LibModel::DryRemoveKey(std::string_view p1, std::string_view p2, std::string_view p3, bool make_changes) {
    // Works on the dry tree whether or not DryMode is set, unlike RemoveKey.
    RemoveKeyFromWorld(p1, p2, p3, *_dryWorld, true, make_changes);
}

// The last argument is ignored: removals from the opponent's world are not logged.
void LibModel::OpponentRemoveKey(std::string_view p1, std::string_view p2, std::string_view p3, bool) {
    RemoveKeyFromWorld(p1, p2, p3, Existing(DryMode ? _dryOpponent : opponent), DryMode, false);
}

void LibModel::RemoveKeyFromWorld(std::string_view p1, std::string_view p2, std::string_view p3, Dictionary& fromWorld,
                                  bool dry, bool make_changes) {
    // The reference keeps the section, which may be pruned.
    const Ref<Dictionary> section = TableIn(&fromWorld, p1);
    if (p1.empty() || !section) return;
    // Each empty part widens the removal: without p2 the whole section goes, without p3 the whole
    // object.
    if (p2.empty()) {
        // The loop runs over a shallow copy of the section: the list of objects is fixed while the
        // objects themselves are the real ones and can be changed.
        const Dictionary objects(*section);
        for (const auto& [id, object] : objects) {
            if (Dictionary* table = object.AsDictionary()) EmptyObject(p1, id, *table, dry, make_changes);
        }
        // A dry section has to stay, since the zeros in it are what hides the real values.
        if (!dry) fromWorld.Remove(p1);
        return;
    }
    const Ref<Dictionary> object = TableIn(section.get(), p2);
    if (p3.empty()) {
        if (object) EmptyObject(p1, p2, *object, dry, make_changes);
        if (!dry && section->Remove(p2) && section->Count() == 0) fromWorld.Remove(p1);
        return;
    }
    const Value* leaf = object ? object->Find(p3) : nullptr;
    if (leaf == nullptr) return;
    if (make_changes) {
        // The check comes before the removal, so a leaf that cannot be logged stops the call with
        // the tree unchanged.
        if (!leaf->AsInt()) throw ConversionError(Path(p1, p2, p3) + " is no whole number of 32 bits");
        // The value must be read now; after the removal below the pointer to the leaf is no longer
        // valid.
        SaveInitialValue(p1, p2, p3, *leaf->AsInt(), dry);
    }
    if (dry) {
        object->Set(p3, 0);
        return;
    }
    object->Remove(p3);
    Prune(fromWorld, p1, *section, p2, *object);
}

// What an object holds is logged; a dry one keeps zeros, which hide the real values.
void LibModel::EmptyObject(std::string_view p1, std::string_view p2, Dictionary& object, bool dry, bool make_changes) {
    // For a real object without logging there is nothing to do, as the caller drops the object as
    // a whole.
    if (!dry && !make_changes) return;
    // Iterates over a copy because the dry case writes to the object inside the loop.
    const Dictionary leaves(object);
    for (const auto& [key, leaf] : leaves) {
        if (make_changes) SaveInitialValue(p1, p2, key, rules::Int(leaf), dry);
        if (dry) object.Set(key, 0);
    }
}

Ref<Dictionary> LibModel::GetPartWorld(std::string_view p1, std::string_view p2) {
    // Outside DryMode this is the live part of the world. In DryMode it may be a merged copy, so
    // changes to the result cannot be relied on to reach the world.
    return DryMode ? GetPartWorldDryMode(world.get(), _dryWorld.get(), p1, p2) : PartIn(world.get(), p1, p2);
}

Ref<Dictionary> LibModel::OpponentGetPartWorld(std::string_view p1, std::string_view p2) {
    return DryMode ? GetPartWorldDryMode(opponent.get(), _dryOpponent.get(), p1, p2) : PartIn(opponent.get(), p1, p2);
}

Ref<Dictionary> LibModel::GetPartWorldDryMode(const Dictionary* realWorld, const Dictionary* dryWorldPart,
                                              std::string_view p1, std::string_view p2) {
    Dictionary* real = PartIn(realWorld, p1, p2);
    Dictionary* dry = PartIn(dryWorldPart, p1, p2);
    // With only one side present that side is returned directly. A copy is made only when real and
    // dry values have to be merged.
    if (dry == nullptr) return real;
    if (real == nullptr) return dry;
    // A section holds objects, so merging it takes one level more than merging the leaves of a
    // single object.
    if (p2.empty()) return OverlaidSection(real, *dry);
    const Ref<Dictionary> copy = CopyOf(real);
    if (copy) Overlay(*copy, *dry);
    return copy;
}

std::vector<std::string> LibModel::GetKeysInternal(const Dictionary* worldObj, std::string_view p1,
                                                   std::string_view p2) {
    std::vector<std::string> keys;
    // The keys are copied out, so a caller may remove entries from the world while walking the
    // list.
    if (const Dictionary* part = PartIn(worldObj, p1, p2)) {
        keys.reserve(static_cast<size_t>(part->Count()));
        for (const auto& [key, value] : *part) keys.push_back(key);
    }
    return keys;
}

std::vector<std::string> LibModel::GetKeys(std::string_view p1, std::string_view p2) {
    std::vector<std::string> keys = GetKeysInternal(world.get(), p1, p2);
    return DryMode ? KeysOfBoth(GetKeysInternal(_dryWorld.get(), p1, p2), keys) : keys;
}

std::vector<std::string> LibModel::OpponentGetKeys(std::string_view p1, std::string_view p2) {
    std::vector<std::string> keys = GetKeysInternal(opponent.get(), p1, p2);
    return DryMode ? KeysOfBoth(GetKeysInternal(_dryOpponent.get(), p1, p2), keys) : keys;
}

void LibModel::ExecuteOnWorld(Ref<Dictionary> useWorld, const std::function<void()>& method) {
    struct Switch {
        Ref<Dictionary>& place;
        Ref<Dictionary> before;
        // The destructor puts the former world back even when the method throws, and nested calls
        // unwind in the right order.
        ~Switch() { place = before; }
    };
    // Only the current world is swapped; the dry tree stays, so in DryMode its values still cover
    // those of the given tree.
    const Switch back{world, std::exchange(world, std::move(useWorld))};
    if (method) method();
}

void LibModel::SetLogGets(bool log) {
    _logGets = log;
    // Switching in either direction clears the record, so the paths have to be fetched with
    // UniqueGets before logging is turned off.
    _uniqueGets.Clear();
}

std::vector<std::string> LibModel::UniqueGets() const {
    std::vector<std::string> paths;
    paths.reserve(static_cast<size_t>(_uniqueGets.Count()));
    for (const auto& [path, read] : _uniqueGets) paths.push_back(path);
    return paths;
}

std::string LibModel::ReadKeyFromRemoteConfig(std::string_view key) {
    if (const std::string* read = RemoteConfigReadCache.Find(key)) return *read;
    const std::string* value = RemoteConfig.Find(key);
    // The first answer is kept, including an empty text for a missing key. A later change in
    // RemoteConfig does not show for that key as long as the cache holds it.
    return RemoteConfigReadCache[key] = value != nullptr ? *value : std::string();
}

// Registration happens through this object's constructor during static initialization, before any
// code asks for the model by service.
static const RegisteredService<LibModel> service;

} // namespace orvanta
