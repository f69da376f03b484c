/*
 * Runs Lua scripts under a limit of memory and time and carries values and errors between them and
 * C++. Control enters by `Call` or `Run`, which put a trace handler on the stack and end in
 * `Finish`; scripts come back out through closures whose work goes through `Guarded`. `_stack`
 * names the coroutine in use and is swapped while a host function runs, so nested calls push onto
 * the right stack. `_calls` and `_disposed` together decide when the Lua state may close.
 */
#include "engine/outside/ScriptWorld.h"

#include "engine/base/Log.h"

namespace orvanta {
namespace {

// Both names are the registry keys of metatables that `OpenLibraries` makes, and a userdata counts
// as a loan only if it has the metatable of that key.
constexpr const char* HostType = "host function";
constexpr const char* LoanType = "lent object";
constexpr int32_t StepsBetweenLooks = 1'000'000; // at the clock
// `AddTrace` puts a line break before Lua's traceback, so `Guarded` can cut a message in two at
// the first place where this text stands.
constexpr std::string_view TraceStart = "\nstack traceback:";

void PushText(lua_State* stack, std::string_view text) {
    lua_pushlstring(stack, text.data(), text.size());
}

// Gives an empty text for what is neither a string nor a number. The result is a copy, so it
// outlives the stack slot.
std::string TextAt(lua_State* stack, int32_t index) {
    size_t size = 0;
    const char* text = lua_tolstring(stack, index, &size);
    return text ? std::string(text, size) : std::string();
}

// Serves as `__gc`: Lua frees the block itself, so only the destructor runs here.
template <class T> int Destroy(lua_State* stack) {
    std::destroy_at(static_cast<T*>(lua_touserdata(stack, 1)));
    return 0;
}

// A script may keep the userdata after the call. Its `Ref` still holds the `ScriptLoan`, so `Host`
// can be read, and `~Running` has set it to null by then.
ScriptLoan& LoanAt(lua_State* stack, int32_t index) {
    ScriptLoan& loan = **static_cast<Ref<ScriptLoan>*>(luaL_checkudata(stack, index, LoanType));
    if (!loan.Host) luaL_error(stack, "the object was lent for one call only");
    return loan;
}

// A finaliser runs without the hook that ends endless scripts.
int SetMetatable(lua_State* stack) {
    lua_settop(stack, 2);
    if (lua_istable(stack, 2)) {
        lua_pushliteral(stack, "__gc");
        // Lua marks an object for finalising only if `__gc` is there when the metatable is set, so
        // a field added later has no effect and this one look is enough.
        if (lua_rawget(stack, 2) != LUA_TNIL) luaL_error(stack, "scripts may not have finalisers");
        lua_pop(stack, 1);
    }
    lua_pushvalue(stack, lua_upvalueindex(1));
    lua_insert(stack, 1);
    lua_call(stack, 2, 1);
    return 1;
}

} // namespace

// Our side may dispose of the world while a script runs: it closes when the outermost call has ended.
struct ScriptWorld::Running {
    Running(ScriptWorld& world, std::span<const Value> arguments) : world(&world), arguments(arguments) {
        // Only the outermost call starts the clock. When a script calls a host function that calls
        // a script again, `_calls` goes from 1 to 2 and both share one time limit.
        if (world._calls++ == 0) {
            world._begun = std::chrono::steady_clock::now();
            world._isEndless = false;
        }
        for (const Value& argument : arguments)
            if (auto* loan = argument.AsObject<ScriptLoan>()) ++loan->Calls;
    }
    // A loan that stands twice among the arguments was counted twice, so its `Host` goes only at
    // the second step down. The `Ref` to the world is a member and lives until this body has
    // ended, so `Close` works on a living object.
    ~Running() {
        for (const Value& argument : arguments)
            if (auto* loan = argument.AsObject<ScriptLoan>(); loan && --loan->Calls == 0) loan->Host = nullptr;
        if (--world->_calls == 0 && world->_disposed) world->Close();
    }
    Ref<ScriptWorld> world;
    std::span<const Value> arguments;
};

// Host functions may be called by a coroutine, which has a stack of its own.
struct ScriptWorld::HostCall {
    HostCall(ScriptWorld& world, lua_State* stack) : world(world), before(std::exchange(world._stack, stack)) {}
    ~HostCall() { world._stack = before; }
    ScriptWorld& world;
    lua_State* before;
};

// `_used` is declared before `_main`, so it is already zero when `lua_newstate` first calls
// `Allocate`.
ScriptWorld::ScriptWorld() : _main(lua_newstate(Allocate, this)), _stack(_main) {
    if (!_main) throw std::bad_alloc();
    // Lua aborts the program if its panic function returns; `Fail` leaves by an exception instead.
    lua_atpanic(_main, Fail);
    // Coroutines get the hook too.
    lua_sethook(_main, StopEndless, LUA_MASKCOUNT, StepsBetweenLooks);
    // Coroutines get a copy.
    *static_cast<ScriptWorld**>(lua_getextraspace(_main)) = this;
    OpenLibraries(_main);
}

ScriptWorld::~ScriptWorld() {
    Close();
}

void* ScriptWorld::Allocate(void* world, void* block, size_t before, size_t after) {
    size_t& used = static_cast<ScriptWorld*>(world)->_used;
    // Without a block, `before` tells what the block is for.
    if (!block) before = 0;
    // The sizes are compared first because the difference is unsigned and would wrap for a
    // shrinking block. On null Lua collects its garbage and tries once more before it raises a
    // memory error.
    if (after > before && used + (after - before) > ScriptHost::MemoryLimit) return nullptr;
    void* moved = nullptr;
    if (after == 0)
        std::free(block);
    else if (moved = std::realloc(block, after); !moved)
        return nullptr;
    // This is right for shrinking too: from 100 to 40 bytes the difference wraps, and the sum
    // wraps back to 60 less.
    used += after - before;
    return moved;
}

static constexpr const char* TakesTooLong = "the script takes too long";

void ScriptWorld::StopEndless(lua_State* stack, lua_Debug*) {
    ScriptWorld& world = Of(stack);
    const std::chrono::duration<float> spent = std::chrono::steady_clock::now() - world._begun;
    // Worked out anew at each look. If a coroutine with the short interval lives on into a later
    // call, its first look finds time left and puts the long interval back.
    world._isEndless = spent.count() > ScriptHost::SecondsPerCall;
    // From now on every step of this coroutine fails, and nothing that catches errors stops this one.
    lua_sethook(stack, StopEndless, LUA_MASKCOUNT, world._isEndless ? 1 : StepsBetweenLooks);
    if (world._isEndless) luaL_error(stack, TakesTooLong);
}

int ScriptWorld::CatchInTime(lua_State* stack) { // `pcall` and its like
    lua_pushvalue(stack, lua_upvalueindex(1));
    lua_insert(stack, 1);
    // The continuation lets a script yield inside `pcall`. After a yield Lua does not come back to
    // this line but goes on in `EndCatch`, which is why the usual way out calls it as well.
    lua_callk(stack, lua_gettop(stack) - 1, LUA_MULTRET, 0, EndCatch);
    return EndCatch(stack, LUA_OK, 0);
}

// The caught function has turned the time error into an ordinary result by now, so it is raised
// again here, at each level, until it leaves the outermost call.
int ScriptWorld::EndCatch(lua_State* stack, int, lua_KContext) {
    return Of(stack)._isEndless ? luaL_error(stack, TakesTooLong) : lua_gettop(stack);
}

// At most: each repetition tries all that the others leave of the text, from each place where the pattern may begin.
static double TriesOf(std::string_view pattern, size_t length) {
    const auto places = static_cast<double>(length);
    double tries = pattern.starts_with('^') ? 1 : places, repetitions = 0;
    for (size_t i = 0; i < pattern.size();) {
        // Skips a set, so that signs within it do not count as repetitions: in "[a-z]+" the search
        // from 2 finds the bracket at 4 and the next step lands on "+". Starting at `i + 2` takes
        // a bracket right after the opening one as a member. A set without an end goes to the last
        // character.
        if (pattern[i] == '[') i = std::min(pattern.find(']', i + 2), pattern.size() - 1);
        i += pattern[i] == '%' ? 2 : 1;
        if (i >= pattern.size() || std::string_view("*+-?").find(pattern[i]) == std::string_view::npos) continue;
        // Repetitions share one text, hence the growing divisor. For 1000 characters "a*b*" gives
        // 1000 * 1000 * 500 = 5e8 and passes `MatchInTime`; a third "c*" multiplies by 1000 / 3 to
        // about 1.7e11 and is refused.
        tries *= pattern[i++] == '?' ? 2 : places / ++repetitions;
    }
    return tries;
}

// A search is one step for the hook, however long it takes.
int ScriptWorld::MatchInTime(lua_State* stack) {
    constexpr double mostTries = 1e11;
    const bool isPlain = lua_isboolean(stack, 4) && lua_toboolean(stack, 4); // `find` looks for the words themselves.
    if (!isPlain && TriesOf(TextAt(stack, 2), TextAt(stack, 1).size()) > mostTries)
        return luaL_error(stack, "the pattern takes too long for this text");
    lua_pushvalue(stack, lua_upvalueindex(1));
    lua_insert(stack, 1);
    lua_call(stack, lua_gettop(stack) - 1, LUA_MULTRET);
    return lua_gettop(stack);
}

int ScriptWorld::Fail(lua_State* stack) { // an error of Lua outside every script: no memory
    throw ScriptError(TextAt(stack, -1));
}

void ScriptWorld::Close() {
    // What the scripts held may still want to release its references.
    _stack = nullptr;
    // `_main` is null before `lua_close` begins, so a second `Close`, as from the destructor after
    // `Dispose`, does nothing.
    if (_main) lua_close(std::exchange(_main, nullptr));
}

// `IsOpen` is false from here on, so a script that still runs may end, but `Stack` refuses further
// calls into the world.
void ScriptWorld::Dispose() {
    _disposed = true;
    if (_calls == 0) Close();
}

lua_State* ScriptWorld::Stack() const {
    if (!IsOpen()) throw ScriptError("The scripts are closed.");
    if (!lua_checkstack(_stack, LUA_MINSTACK)) throw ScriptError("The scripts are nested too deeply.");
    return _stack;
}

void ScriptWorld::OpenLibraries(lua_State* stack) {
    // `io`, `os` and `debug` are left out; `debug` alone would let a script take off the hook and
    // reach the hidden metatables.
    for (const luaL_Reg& library : {luaL_Reg{LUA_GNAME, luaopen_base},
                                    {LUA_STRLIBNAME, luaopen_string},
                                    {LUA_TABLIBNAME, luaopen_table},
                                    {LUA_MATHLIBNAME, luaopen_math},
                                    {LUA_UTF8LIBNAME, luaopen_utf8},
                                    {LUA_COLIBNAME, luaopen_coroutine}}) {
        luaL_requiref(stack, library.name, library.func, 1);
        lua_pop(stack, 1);
    }
    // The code is downloaded: no files, and no precompiled code, which could do anything.
    for (const char* name : {"dofile", "loadfile"}) {
        lua_pushnil(stack);
        lua_setglobal(stack, name);
    }
    // Puts a closure in the place of each function, with the former one as its first upvalue,
    // where the wrapper finds it.
    const auto wrap = [stack](const char* library, std::initializer_list<const char*> names, lua_CFunction wrapper) {
        lua_getglobal(stack, library);
        for (const char* name : names) {
            lua_getfield(stack, -1, name);
            lua_pushcclosure(stack, wrapper, 1);
            lua_setfield(stack, -2, name);
        }
        lua_pop(stack, 1);
    };
    wrap(LUA_GNAME, {"load"}, LoadText);
    wrap(LUA_GNAME, {"setmetatable"}, SetMetatable);
    // `load` is wrapped a second time, around `LoadText`, because it returns errors as values like
    // `pcall` and would swallow the time error of a reader function.
    wrap(LUA_GNAME, {"load", "pcall", "xpcall"}, CatchInTime);
    wrap(LUA_COLIBNAME, {"resume", "close"}, CatchInTime);
    // Methods of strings, as in `text:find(...)`, look into this same table and so get the
    // wrappers too.
    wrap(LUA_STRLIBNAME, {"find", "match", "gmatch", "gsub"}, MatchInTime);
    lua_register(stack, "print", Print);
    lua_register(stack, "pairs", OrderedPairs);

    luaL_newmetatable(stack, HostType);
    lua_pushcfunction(stack, Destroy<HostEntry>);
    lua_setfield(stack, -2, "__gc");
    luaL_newmetatable(stack, LoanType);
    lua_pushcfunction(stack, Destroy<Ref<ScriptLoan>>);
    lua_setfield(stack, -2, "__gc");
    lua_pushcfunction(stack, IndexLoan);
    lua_setfield(stack, -2, "__index");
    // This hides all this from the scripts.
    lua_pushboolean(stack, false);
    lua_setfield(stack, -2, "__metatable");
    lua_pop(stack, 2);
}

void ScriptWorld::Push(lua_State* stack, const Value& value) {
    switch (value.Kind()) {
    case ValueKind::None:
        return lua_pushnil(stack);
    case ValueKind::Bool:
        return lua_pushboolean(stack, *value.AsBool());
    case ValueKind::Int:
    case ValueKind::Long:
    case ValueKind::Enum:
        return lua_pushinteger(stack, value.ToLong());
    case ValueKind::Float:
    case ValueKind::Double:
        return lua_pushnumber(stack, value.ToDouble());
    case ValueKind::Text:
        return PushText(stack, *value.AsText());
    default:
        break;
    }
    // A reference is a number in the registry of one world and would name something else in
    // another, so tables and functions of other worlds end in the error below.
    if (const auto* table = value.AsObject<ScriptTable>(); table && table->_world.get() == this)
        PushReferred(stack, table->_reference);
    else if (const auto* function = value.AsObject<ScriptFunction>(); function && function->_world.get() == this)
        PushReferred(stack, function->_reference);
    else if (auto* loan = value.AsObject<ScriptLoan>(); loan && loan->Calls > 0) {
        // The `Ref` is built before the metatable is set, so `__gc` cannot meet an unfinished one.
        new (lua_newuserdatauv(stack, sizeof(Ref<ScriptLoan>), 0)) Ref<ScriptLoan>(loan);
        luaL_setmetatable(stack, LoanType);
    } else
        throw ArgumentError("value", "A " + std::string(value.TypeName()) + " cannot be given to a script.");
}

Value ScriptWorld::Take(lua_State* stack, int32_t index) {
    switch (lua_type(stack, index)) {
    case LUA_TBOOLEAN:
        return static_cast<bool>(lua_toboolean(stack, index));
    case LUA_TNUMBER:
        // The two kinds of number stay apart: 3 arrives as an integer, 3.0 as a double.
        return lua_isinteger(stack, index) ? Value(static_cast<int64_t>(lua_tointeger(stack, index)))
                                           : Value(static_cast<double>(lua_tonumber(stack, index)));
    case LUA_TSTRING:
        return TextAt(stack, index);
    case LUA_TTABLE:
        lua_pushvalue(stack, index);
        // `luaL_ref` pops the copy pushed above and keeps the table from the collector until the
        // reference is released.
        return New<ScriptTable>(Ref(this), luaL_ref(stack, LUA_REGISTRYINDEX));
    case LUA_TFUNCTION:
        lua_pushvalue(stack, index);
        return New<ScriptFunction>(Ref(this), luaL_ref(stack, LUA_REGISTRYINDEX));
    case LUA_TUSERDATA:
        if (const void* loan = luaL_testudata(stack, index, LoanType))
            return *static_cast<const Ref<ScriptLoan>*>(loan);
        return {};
    default:
        return {};
    }
}

// After `Close` the registry is gone and `_stack` is null, so late releases from tables and
// functions that outlive the scripts do nothing.
void ScriptWorld::Release(int32_t reference) {
    if (_stack && lua_checkstack(_stack, LUA_MINSTACK)) luaL_unref(_stack, LUA_REGISTRYINDEX, reference);
}

std::vector<Value> ScriptWorld::Call(int32_t reference, std::span<const Value> arguments) {
    lua_State* stack = Stack();
    // Must come before the arguments are pushed: `Push` refuses a loan whose `Calls` is still 0.
    const Running running(*this, arguments);
    const int32_t top = lua_gettop(stack);
    if (!lua_checkstack(stack, static_cast<int>(arguments.size()) + LUA_MINSTACK))
        throw ScriptError("Too many arguments.");
    lua_pushcfunction(stack, AddTrace);
    PushReferred(stack, reference);
    try {
        for (const Value& argument : arguments) Push(stack, argument);
    } catch (const Error&) {
        lua_settop(stack, top);
        throw;
    }
    // With `top` at 3 the handler lies at 4, the function at 5 and the arguments from 6. The call
    // takes the function and arguments away, so the results begin at 5.
    return Finish(stack, static_cast<int32_t>(arguments.size()), top + 1);
}

void ScriptWorld::Run(std::string_view code, std::string_view chunkName) {
    lua_State* stack = Stack();
    const Running running(*this, {});
    lua_pushcfunction(stack, AddTrace);
    const int32_t handler = lua_gettop(stack);
    // The "=" makes Lua show the chunk name in messages as it is, and "t" refuses precompiled
    // code.
    if (luaL_loadbufferx(stack, code.data(), code.size(), ("=" + std::string(chunkName)).c_str(), "t") != LUA_OK) {
        const std::string message = TextAt(stack, -1);
        lua_settop(stack, handler - 1);
        throw ScriptError(message);
    }
    Finish(stack, 0, handler);
}

std::vector<Value> ScriptWorld::Finish(lua_State* stack, int32_t arguments, int32_t handler) {
    if (lua_pcall(stack, arguments, LUA_MULTRET, handler) != LUA_OK) {
        const std::string message = TextAt(stack, -1);
        lua_settop(stack, handler - 1);
        throw ScriptError(message);
    }
    std::vector<Value> results;
    const int32_t last = lua_gettop(stack);
    // The results may have filled the stack, and `Take` pushes a copy of each table and function.
    lua_checkstack(stack, LUA_MINSTACK);
    for (int32_t index = handler + 1; index <= last; ++index) results.push_back(Take(stack, index));
    lua_settop(stack, handler - 1);
    return results;
}

// Turns what our side raises into a script error. Lua's own errors pass as they are. No C++ exception of ours may pass
// through Lua, which would drop its text.
template <class Work> int ScriptWorld::Guarded(lua_State* stack, Work work) {
    ScriptWorld& world = Of(stack);
    try {
        const HostCall call(world, stack);
        // `Push` is inside the `try` too, so a result that Lua cannot hold becomes a script error
        // like any other.
        world.Push(stack, work(world));
        return 1;
    } catch (const ScriptError& error) { // raised by a script further down, or to be read by the scripts: unchanged
        // The trace is set aside and only the text is raised, so a script that catches the error
        // reads the plain message. `AddTrace` joins the two again if nobody does.
        const std::string& message = error.Message();
        const size_t trace = message.find(TraceStart);
        world._innerText = message.substr(0, trace);
        world._innerTrace = trace == message.npos ? std::string() : message.substr(trace);
        PushText(stack, world._innerText);
    } catch (const std::exception&) {
        luaL_where(stack, 1);
        PushText(stack, ErrorMessage(std::current_exception()));
        lua_concat(stack, 2);
    }
    // `lua_error` does not return and may jump over destructors, so it stands where `HostCall` and
    // the caught exception are already gone.
    return lua_error(stack);
}

// Runs as message handler while the failed functions are still on the stack, so the traceback can
// show them. Level 1 leaves out the handler itself.
int ScriptWorld::AddTrace(lua_State* stack) {
    ScriptWorld& world = Of(stack);
    size_t size = 0;
    const char* raised = luaL_tolstring(stack, 1, &size);
    const std::string text(raised, size);
    luaL_traceback(stack, stack, nullptr, 1);
    std::string message = text + "\n" + TextAt(stack, -1);
    // The texts differ if a script caught the inner error and raised another; the old trace would
    // then belong to the wrong error.
    if (!world._innerTrace.empty() && world._innerText == text) message += world._innerTrace;
    world._innerTrace.clear();
    PushText(stack, message);
    return 1;
}

void ScriptWorld::PushHostFunction(lua_State* stack, std::string_view name, ScriptHost::HostFunction function) {
    new (lua_newuserdatauv(stack, sizeof(HostEntry), 0)) HostEntry{std::string(name), std::move(function)};
    luaL_setmetatable(stack, HostType);
    // The closure holds the entry as its upvalue, so name and function live as long as the
    // closure, and scripts get no hold of the userdata itself.
    lua_pushcclosure(stack, CallHostFunction, 1);
}

int ScriptWorld::CallHostFunction(lua_State* stack) {
    return Guarded(stack, [stack](ScriptWorld& world) {
        const auto& entry = *static_cast<HostEntry*>(lua_touserdata(stack, lua_upvalueindex(1)));
        ScriptArguments arguments(world, stack, 1, entry.Name);
        return entry.Function(arguments);
    });
}

int ScriptWorld::IndexLoan(lua_State* stack) {
    const ScriptLoan& loan = LoanAt(stack, 1);
    const std::string name = lua_type(stack, 2) == LUA_TSTRING ? TextAt(stack, 2) : std::string();
    // An unknown name reads as nil, like a missing field of a table. A member with `Read` is read
    // at once, another becomes a closure that carries the member's address.
    const auto member = std::ranges::find(loan.Members, std::string_view(name), &ScriptLoan::Member::Name);
    if (member == loan.Members.end())
        lua_pushnil(stack);
    else if (member->Read)
        return Guarded(stack, [&](ScriptWorld&) { return member->Read(loan.Host); });
    else {
        lua_pushlightuserdata(stack, const_cast<ScriptLoan::Member*>(&*member));
        lua_pushcclosure(stack, CallLoan, 1);
    }
    return 1;
}

int ScriptWorld::CallLoan(lua_State* stack) {
    const ScriptLoan& loan = LoanAt(stack, 1);
    const auto* member = static_cast<const ScriptLoan::Member*>(lua_touserdata(stack, lua_upvalueindex(1)));
    // A script can take a method from one object and pass it another, as in `a.f(b)`. The address
    // must lie in the list of the object passed, so that `Host` fits the member.
    const bool isItsOwn = member >= loan.Members.data() && member < loan.Members.data() + loan.Members.size();
    if (!isItsOwn) return luaL_error(stack, "the method belongs to another object");
    return Guarded(stack, [&](ScriptWorld& world) {
        // The first argument is the object before the colon, so the method's own ones begin at 2.
        ScriptArguments arguments(world, stack, 2, member->Name);
        return member->Call(loan.Host, arguments);
    });
}

int ScriptWorld::Print(lua_State* stack) {
    return Guarded(stack, [stack](ScriptWorld& world) {
        if (world.IsSilent()) return Value();
        std::string line = "LUA: ";
        for (int32_t index = 1, last = lua_gettop(stack); index <= last; ++index) {
            size_t size = 0;
            const char* text = luaL_tolstring(stack, index, &size);
            line.append(index > 1 ? "\t" : "").append(text, size);
            lua_pop(stack, 1);
        }
        // The line goes in as an argument, not as the format, so braces in it are not taken for
        // places to fill.
        Log::Write(LogKind::Log, nullptr, "{0}", line);
        return Value();
    });
}

int ScriptWorld::LoadText(lua_State* stack) { // `load`, but its third argument is always "t"
    // Makes sure that the third place exists, but adds no fourth: `load` takes even a nil there as
    // the environment. `load(code)` grows from one argument to three, while a call with four keeps
    // all four.
    lua_settop(stack, std::max(3, lua_gettop(stack)));
    lua_pushliteral(stack, "t");
    lua_replace(stack, 3);
    lua_pushvalue(stack, lua_upvalueindex(1));
    lua_insert(stack, 1);
    lua_call(stack, lua_gettop(stack) - 1, LUA_MULTRET);
    return lua_gettop(stack);
}

} // namespace orvanta
