// Lua's side of the script host, for the Script*.cpp files alone.
#pragma once

#include "engine/outside/ScriptHost.h"

extern "C" {
#include <lauxlib.h>
#include <lua.h>
#include <lualib.h>
}

namespace orvanta {

class ScriptWorld : public RefCounted {
public:
    ScriptWorld();
    ~ScriptWorld() override;
    static ScriptWorld& Of(lua_State* stack) { return **static_cast<ScriptWorld**>(lua_getextraspace(stack)); }

    lua_State* Stack() const; // the one that runs; ScriptError when the world is closed
    void Dispose();           // at once, or when the outermost call has ended
    bool IsRunning() const { return _calls > 0; }
    bool IsOpen() const { return _stack && !_disposed; }

    void Push(lua_State* stack, const Value& value);
    Value Take(lua_State* stack, int32_t index); // a copy; the stack stays as it is
    void PushReferred(lua_State* stack, int32_t reference) { lua_rawgeti(stack, LUA_REGISTRYINDEX, reference); }
    void Release(int32_t reference);

    std::vector<Value> Call(int32_t reference, std::span<const Value> arguments);
    void Run(std::string_view code, std::string_view chunkName);
    void PushHostFunction(lua_State* stack, std::string_view name, ScriptHost::HostFunction function);

    Callback<bool()> IsSilent;

private:
    static void* Allocate(void* world, void* block, size_t before, size_t after);
    static void StopEndless(lua_State* stack, lua_Debug*);
    static int CatchInTime(lua_State* stack);
    static int EndCatch(lua_State* stack, int, lua_KContext);
    static int MatchInTime(lua_State* stack);
    static int Fail(lua_State* stack);

    struct Running;  // a call from our side into a script
    struct HostCall; // a call from a script to our side
    struct HostEntry {
        std::string Name;
        ScriptHost::HostFunction Function;
    };

    template <class Work> static int Guarded(lua_State* stack, Work work);
    static int CallHostFunction(lua_State* stack);
    static int CallLoan(lua_State* stack);
    static int IndexLoan(lua_State* stack);
    static int Print(lua_State* stack);
    static int LoadText(lua_State* stack);
    static int AddTrace(lua_State* stack);
    std::vector<Value> Finish(lua_State* stack, int32_t arguments, int32_t handler);
    void OpenLibraries(lua_State* stack);
    void Close();

    size_t _used = 0; // bytes
    lua_State* _main = nullptr;
    lua_State* _stack = nullptr;
    int32_t _calls = 0;
    std::chrono::steady_clock::time_point _begun; // the outermost call
    bool _disposed = false, _isEndless = false;
    std::string _innerText, _innerTrace; // of an error that is crossing a host function
};

int OrderedPairs(lua_State* stack); // `pairs`: integers ascending, then texts by bytes, then other keys

} // namespace orvanta
