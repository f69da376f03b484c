/*
 * Lets C++ run Lua code and work with its tables and functions through reference-counted handles.
 * A handle holds the shared world and an integer reference; table reads and writes push the
 * referred table, work on it raw and restore the stack height on the way out. Script tables can
 * also be copied into lists and dictionaries, down to a fixed depth. For calls from a script into
 * C++, the arguments are converted one by one, and a failed conversion is reported with the
 * function's name and the argument's number.
 */
#include "engine/outside/ScriptHost.h"

#include "engine/base/text/Strings.h"
#include "engine/outside/ScriptWorld.h"

namespace orvanta {
namespace {

// PlainTree takes 200 tables inside one another and raises at the 201st. PlainList and
// PlainDictionary do not count the outermost table, so they go one deeper.
constexpr int32_t TreeLevels = 200; // a table may hold itself

// The table on the stack, for the time of one look or write.
class OpenTable {
public:
    OpenTable(const Ref<ScriptWorld>& world, int32_t reference) : Stack(world->Stack()), _top(lua_gettop(Stack)) {
        world->PushReferred(Stack, reference);
    }
    // Drops the table and whatever was pushed after it, also when an exception passes, so the
    // users of this class need no pops of their own.
    ~OpenTable() { lua_settop(Stack, _top); }
    OpenTable(const OpenTable&) = delete;

    // An absolute index, which stays right while keys and values are pushed above: with 3 values
    // on the stack before, the table is at 4.
    int32_t Place() const { return _top + 1; }
    // Must stay declared before _top, whose initialiser reads it.
    lua_State* const Stack;

private:
    int32_t _top;
};

void PushKey(lua_State* stack, int64_t key) {
    lua_pushinteger(stack, key);
}

void PushKey(lua_State* stack, std::string_view key) {
    lua_pushlstring(stack, key.data(), key.size());
}

// The access is raw, so no __index of a script runs. The result is taken before the destructor of
// the local table clears the stack.
template <class Key> Value GetFrom(const Ref<ScriptWorld>& world, int32_t reference, Key key) {
    const OpenTable table(world, reference);
    PushKey(table.Stack, key);
    lua_rawget(table.Stack, table.Place());
    return world->Take(table.Stack, -1);
}

// lua_rawset wants the key below the value and pops both. When Push refuses the value, the key
// already pushed goes with the OpenTable.
template <class Key> void SetIn(const Ref<ScriptWorld>& world, int32_t reference, Key key, const Value& value) {
    const OpenTable table(world, reference);
    PushKey(table.Stack, key);
    world->Push(table.Stack, value);
    lua_rawset(table.Stack, table.Place());
}

Value Tree(const Value& from, int32_t levels);

// Stops at the first missing position: with keys 1, 2 and 4 the list has two items. The levels are
// passed on as they are, because Tree has already taken one off.
Ref<List> ListFrom(const ScriptTable& from, int32_t levels) {
    const Ref<List> list = New<List>();
    for (int64_t position = 1;; ++position) {
        const Value value = from.Get(position);
        if (value.IsNone()) return list;
        list->Add(Tree(value, levels));
    }
}

// Texts come first, then integers, each group ascending, so equal tables give equal dictionaries.
// Entries with other keys, such as true or 1.5, are left out.
Ref<Dictionary> DictionaryFrom(const ScriptTable& from, int32_t levels) {
    const Ref<Dictionary> dictionary = New<Dictionary>();
    for (const std::string& key : from.StringKeys()) dictionary->Set(key, Tree(from.Get(key), levels));
    for (const int64_t key : from.IntegerKeys()) dictionary->Set(IntKey(key), Tree(from.Get(key), levels));
    return dictionary;
}

Value Tree(const Value& from, int32_t levels) {
    const auto* table = from.AsObject<ScriptTable>();
    if (!table) return from;
    if (levels == 0) throw ScriptError("The table is nested too deeply.");
    const std::vector<int64_t> keys = table->IntegerKeys();
    // The keys are sorted and distinct, so first 1 and last equal to the count means no gap: 1, 2,
    // 3 is a list, 1, 2, 5 is not. Keys 0 and 2 would pass the last test alone, hence the first.
    // An empty table becomes a dictionary.
    const bool isList =
        !keys.empty() && keys.front() == 1 && keys.back() == std::ssize(keys) && table->StringKeys().empty();
    if (isList) return ListFrom(*table, levels - 1);
    return DictionaryFrom(*table, levels - 1);
}

} // namespace

ScriptTable::ScriptTable(Ref<ScriptWorld> world, int32_t reference) : _world(std::move(world)), _reference(reference) {}

// The handle owns its reference, so two handles must not be made from the same one. _world is
// still held here, as members go after the body.
ScriptTable::~ScriptTable() {
    _world->Release(_reference);
}

Value ScriptTable::Get(int64_t key) const {
    return GetFrom(_world, _reference, key);
}

Value ScriptTable::Get(std::string_view key) const {
    return GetFrom(_world, _reference, key);
}

void ScriptTable::Set(int64_t key, const Value& value) {
    SetIn(_world, _reference, key, value);
}

void ScriptTable::Set(std::string_view key, const Value& value) {
    SetIn(_world, _reference, key, value);
}

// Walks down by putting each inner table in the place of the outer one. "deep.er.value" steps into
// deep, then er, and writes value there. Parts are text keys, even "1". A value on the way that is
// not a table is replaced by a new table, and tables made on the way remain when the last value is
// refused.
void ScriptTable::SetPath(std::string_view dottedPath, const Value& value) {
    const OpenTable table(_world, _reference);
    size_t dot = 0;
    for (; (dot = dottedPath.find('.')) != dottedPath.npos; dottedPath.remove_prefix(dot + 1)) {
        PushKey(table.Stack, dottedPath.substr(0, dot));
        lua_pushvalue(table.Stack, -1);
        if (lua_rawget(table.Stack, -3) != LUA_TTABLE) {
            lua_pop(table.Stack, 1);
            lua_newtable(table.Stack);
            // The stack is now table, key, new table. Key and new table are copied for lua_rawset,
            // which pops the copies and leaves the new table on top for the step down.
            lua_pushvalue(table.Stack, -2);
            lua_pushvalue(table.Stack, -2);
            lua_rawset(table.Stack, -5);
        }
        lua_replace(table.Stack, table.Place());
        lua_settop(table.Stack, table.Place());
    }
    PushKey(table.Stack, dottedPath);
    _world->Push(table.Stack, value);
    lua_rawset(table.Stack, table.Place());
}

std::vector<int64_t> ScriptTable::IntegerKeys() const {
    const OpenTable table(_world, _reference);
    std::vector<int64_t> keys;
    // lua_next needs the previous key on top, so only the value is popped after each round.
    for (lua_pushnil(table.Stack); lua_next(table.Stack, table.Place()); lua_pop(table.Stack, 1))
        if (lua_isinteger(table.Stack, -2)) keys.push_back(lua_tointeger(table.Stack, -2));
    std::ranges::sort(keys);
    return keys;
}

std::vector<std::string> ScriptTable::StringKeys() const {
    const OpenTable table(_world, _reference);
    std::vector<std::string> keys;
    for (lua_pushnil(table.Stack); lua_next(table.Stack, table.Place()); lua_pop(table.Stack, 1)) {
        // The type is tested first because lua_tolstring turns a number into a text in place, and
        // a changed key would confuse lua_next.
        if (lua_type(table.Stack, -2) != LUA_TSTRING) continue;
        size_t size = 0;
        const char* key = lua_tolstring(table.Stack, -2, &size);
        keys.emplace_back(key, size);
    }
    std::ranges::sort(keys);
    return keys;
}

ScriptFunction::ScriptFunction(Ref<ScriptWorld> world, int32_t reference)
    : _world(std::move(world))
    , _reference(reference) {}

ScriptFunction::~ScriptFunction() {
    _world->Release(_reference);
}

std::vector<Value> ScriptFunction::Call(std::span<const Value> arguments) {
    // The call may drop the last other reference to this function; without this one the destructor
    // would release the reference in the middle of the call.
    const Ref self(this);
    return _world->Call(_reference, arguments);
}

ScriptHost::ScriptHost() : _world(New<ScriptWorld>()) {}

// Script handles share the world and may outlive the host, so letting go of _world alone would not
// close it.
ScriptHost::~ScriptHost() {
    Dispose();
}

void ScriptHost::Run(std::string_view code, std::string_view chunkName) {
    _world->Run(code, chunkName);
}

Value ScriptHost::Global(std::string_view name) const {
    // The globals are an ordinary table at a fixed registry index, so the same raw access serves
    // them.
    return GetFrom(_world, LUA_RIDX_GLOBALS, name);
}

void ScriptHost::SetGlobal(std::string_view name, const Value& value) {
    SetIn(_world, LUA_RIDX_GLOBALS, name, value);
}

void ScriptHost::SetHostFunction(std::string_view name, HostFunction function) {
    const OpenTable globals(_world, LUA_RIDX_GLOBALS);
    PushKey(globals.Stack, name);
    _world->PushHostFunction(globals.Stack, name, std::move(function));
    lua_rawset(globals.Stack, globals.Place());
}

Ref<ScriptTable> ScriptHost::NewTable() {
    lua_State* stack = _world->Stack();
    lua_newtable(stack);
    // luaL_ref pops the table, which leaves the stack as it was; the handle then owns the
    // reference.
    return New<ScriptTable>(_world, luaL_ref(stack, LUA_REGISTRYINDEX));
}

void ScriptHost::SuppressPrintWhile(Callback<bool()> predicate) {
    _world->IsSilent = std::move(predicate);
}

void ScriptHost::Tick() {
    // IsOpen comes first, so the stack is not asked for after Dispose. No step is made while a
    // script runs.
    if (_world->IsOpen() && !_world->IsRunning()) lua_gc(_world->Stack(), LUA_GCSTEP, 0);
}

void ScriptHost::Dispose() {
    _world->Dispose();
}

ScriptArguments::ScriptArguments(ScriptWorld& world, void* stack, int32_t first, std::string_view function)
    : _world(world)
    , _stack(stack)
    , _first(first)
    , _function(function) {}

// Stands before its users because its return type is deduced from the body. Scripts count from 1,
// so index 2 is reported as "argument 3".
template <class Convert> auto ScriptArguments::Converted(int32_t index, Convert convert) const {
    try {
        return convert(Any(index));
    } catch (const Error& error) {
        throw ConversionError(std::string(_function) + ", argument " + std::to_string(index + 1) + ": " +
                              error.Message());
    }
}

bool ScriptArguments::IsNil(int32_t index) const {
    return lua_isnoneornil(static_cast<lua_State*>(_stack), _first + index);
}

Value ScriptArguments::Any(int32_t index) const {
    return _world.Take(static_cast<lua_State*>(_stack), _first + index);
}

bool ScriptArguments::Bool(int32_t index) const {
    return Converted(index, [](const Value& value) { return value.ToBool(); });
}

int32_t ScriptArguments::Int(int32_t index) const {
    return Converted(index, [](const Value& value) { return value.ToInt(); });
}

int64_t ScriptArguments::Long(int32_t index) const {
    return Converted(index, [](const Value& value) { return value.ToLong(); });
}

double ScriptArguments::Double(int32_t index) const {
    return Converted(index, [](const Value& value) { return value.ToDouble(); });
}

std::string_view ScriptArguments::Text(int32_t index) {
    auto* stack = static_cast<lua_State*>(_stack);
    const int32_t place = _first + index;
    if (lua_isnoneornil(stack, place)) return {};
    // Our own conversion makes the text, which is kept where the argument was.
    if (lua_type(stack, place) != LUA_TSTRING) {
        const std::string text = Converted(index, [](const Value& value) {
            if (value.Kind() == ValueKind::Object) throw ConversionError("expected a text");
            return value.ToText();
        });
        // Lua now owns the text, so the returned view outlives the local string. Using the
        // argument's own slot keeps the places of the others.
        lua_pushlstring(stack, text.data(), text.size());
        lua_replace(stack, place);
    }
    size_t size = 0;
    const char* text = lua_tolstring(stack, place, &size);
    return {text, size};
}

// Nil or a missing argument gives an empty Ref, which the host function has to check; another kind
// of value raises.
Ref<ScriptTable> ScriptArguments::Table(int32_t index) const {
    return Converted(index, [](const Value& value) {
        const Ref<ScriptTable> table = value.AsObject<ScriptTable>();
        if (!table && !value.IsNone()) throw ConversionError("expected a table");
        return table;
    });
}

Ref<ScriptFunction> ScriptArguments::Function(int32_t index) const {
    return Converted(index, [](const Value& value) {
        const Ref<ScriptFunction> function = value.AsObject<ScriptFunction>();
        if (!function && !value.IsNone()) throw ConversionError("expected a function");
        return function;
    });
}

ScriptLoan::ScriptLoan(void* host, std::span<const Member> members) : Host(host), Members(members) {}
ScriptLoan::~ScriptLoan() = default;

Value PlainTree(const Value& from) {
    return Tree(from, TreeLevels);
}

Ref<List> PlainList(const ScriptTable& from) {
    return ListFrom(from, TreeLevels);
}

// The outermost table becomes a dictionary even when its keys are 1, 2, 3; the tables inside it
// are judged by Tree.
Ref<Dictionary> PlainDictionary(const ScriptTable& from) {
    return DictionaryFrom(from, TreeLevels);
}

// The result belongs to the object in the given value and must not be used after that object is
// gone.
const ScriptTable& ScriptTableOf(const Value& from) {
    const auto* table = from.AsObject<ScriptTable>();
    if (!table) throw ConversionError("expected a table, found " + std::string(from.TypeName()));
    return *table;
}

} // namespace orvanta
