#include "engine/outside/ScriptWorld.h"

// Lua walks the texts of a table in another order in every run of the program. Scripts run on both sides of the wire
// and their results are compared, so `pairs` walks in a fixed order. The keys are taken when the walk begins: entries
// that go meanwhile are left out, new ones are not visited.

namespace orvanta {
namespace {

struct Walk {
    size_t Next = 0, Integers = 0, Count = 0;
    lua_Integer Entries[1]; // first the integer keys themselves, then places in the list of the other keys
};

int NextPair(lua_State* stack) {
    auto& walk = *static_cast<Walk*>(lua_touserdata(stack, lua_upvalueindex(1)));
    luaL_checktype(stack, 1, LUA_TTABLE);
    while (walk.Next < walk.Count) {
        const size_t at = walk.Next++;
        if (at < walk.Integers) {
            lua_pushinteger(stack, walk.Entries[at]);
            if (lua_rawgeti(stack, 1, walk.Entries[at]) != LUA_TNIL) return 2;
        } else {
            lua_rawgeti(stack, lua_upvalueindex(2), walk.Entries[at]);
            lua_pushvalue(stack, -1);
            if (lua_rawget(stack, 1) != LUA_TNIL) return 2;
        }
        lua_pop(stack, 2);
    }
    lua_pushnil(stack);
    return 1;
}

} // namespace

int OrderedPairs(lua_State* stack) {
    luaL_checkany(stack, 1);
    if (luaL_getmetafield(stack, 1, "__pairs") != LUA_TNIL) {
        lua_pushvalue(stack, 1);
        lua_call(stack, 1, 3);
        return 3;
    }
    luaL_checktype(stack, 1, LUA_TTABLE);
    lua_settop(stack, 1);
    lua_newtable(stack); // the keys that are no integers
    std::vector<lua_Integer> integers, others;
    std::vector<std::pair<std::string_view, lua_Integer>> texts;
    lua_Integer place = 0;
    for (lua_pushnil(stack); lua_next(stack, 1); lua_pop(stack, 1)) {
        if (lua_isinteger(stack, -2)) {
            integers.push_back(lua_tointeger(stack, -2));
            continue;
        }
        lua_pushvalue(stack, -2);
        lua_rawseti(stack, 2, ++place);
        size_t size = 0;
        if (lua_type(stack, -2) != LUA_TSTRING)
            others.push_back(place);
        else if (const char* text = lua_tolstring(stack, -2, &size))
            texts.emplace_back(std::string_view(text, size), place);
    }
    if (!std::ranges::is_sorted(integers)) std::ranges::sort(integers);
    std::ranges::sort(texts);

    const size_t count = integers.size() + texts.size() + others.size();
    auto* walk = new (lua_newuserdatauv(stack, sizeof(Walk) + count * sizeof(lua_Integer), 0)) Walk;
    walk->Integers = integers.size();
    walk->Count = count;
    lua_Integer* entry = std::ranges::copy(integers, walk->Entries).out;
    for (const auto& [text, at] : texts) *entry++ = at;
    std::ranges::copy(others, entry);

    // The walk comes first, then the keys.
    lua_rotate(stack, 2, 1);
    lua_pushcclosure(stack, NextPair, 2);
    lua_pushvalue(stack, 1);
    lua_pushnil(stack);
    return 3;
}

} // namespace orvanta
