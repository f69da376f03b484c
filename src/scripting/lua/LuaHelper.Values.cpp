// What crosses between the client's dictionaries and the tables of scripts.
#include "scripting/lua/LuaHelper.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

// Limits the way back from tables to dictionaries, which would otherwise never end for such a
// table.
static constexpr int32_t TableLevels = 200; // a script's table may hold itself

// Fills the given table and returns it; inner dictionaries and lists get new tables of their own.
// The table may be null only together with the dictionary.
Ref<ScriptTable> LuaHelper::LuaTableFromDictionary(const Dictionary* dictionary, Ref<ScriptTable> table) {
    if (!dictionary) return nullptr;
    for (const auto& [key, value] : *dictionary) {
        if (const Dictionary* inner = value.AsDictionary())
            SetKeyValueInLuaTable(key, LuaTableFromDictionary(inner), *table);
        else if (const List* list = value.AsList())
            SetKeyValueInLuaTable(key, LuaTableFromEnumerable(*list), *table);
        else
            SetKeyValueInLuaTable(key, value, *table);
    }
    return table;
}

Ref<ScriptTable> LuaHelper::LuaTableFromDictionary(const Dictionary* dictionary) {
    return dictionary ? LuaTableFromDictionary(dictionary, _luaScript.NewTable()) : nullptr;
}

// Places count from 1, as scripts expect of a list: the first element stands at 1, not at 0.
Ref<ScriptTable> LuaHelper::LuaTableFromEnumerable(const List& sequence) {
    Ref<ScriptTable> table = _luaScript.NewTable();
    int64_t place = 0;
    for (const Value& element : sequence) {
        // The place moves on for an empty value too, which leaves a hole.
        ++place;
        if (const Dictionary* inner = element.AsDictionary())
            table->Set(place, LuaTableFromDictionary(inner));
        else if (const List* list = element.AsList())
            table->Set(place, LuaTableFromEnumerable(*list));
        else
            table->Set(place, element);
    }
    return table;
}

// "1" becomes 1: so dictionaries that stand for lists arrive as lists.
void LuaHelper::SetKeyValueInLuaTable(std::string_view key, const Value& value, ScriptTable& table) {
    if (const std::optional<int32_t> number = Strings::ParseInt(key))
        table.Set(int64_t(*number), value);
    else
        table.Set(key, value);
}

LuaHelper::Params LuaHelper::ConvertParamsForLua(const Params& params) {
    Params converted;
    for (const Value& each : params) {
        const Dictionary* dictionary = each.AsDictionary();
        // Dictionaries become tables here, and other parameters, lists among them, pass as they
        // are.
        converted.push_back(dictionary ? Value(LuaTableFromDictionary(dictionary)) : each);
    }
    return converted;
}

static void Collect(const ScriptTable& table, Dictionary& result, int32_t levels) {
    // The count falls by one with each level, so 200 tables within one another still convert and
    // the 201st raises the error.
    if (levels == 0) throw ScriptError("The table is nested too deeply.");
    const auto keep = [&](std::string_view key, const Value& value) {
        const auto* inner = value.AsObject<ScriptTable>();
        if (!inner) return result.Set(key, value);
        const auto converted = New<Dictionary>();
        Collect(*inner, *converted, levels - 1);
        result.Set(key, converted);
    };
    // Text keys go first so that whole numbers can overwrite them: a table with 'a' under "5" and
    // 'b' under 5 ends with 'b' under "5".
    for (const std::string& key : table.StringKeys()) keep(key, table.Get(key));
    // A whole number as key wins over its text.
    for (const int64_t key : table.IntegerKeys()) keep(IntKey(key), table.Get(key));
}

// Adds to the dictionary without emptying it first, so entries with other keys stay.
void LuaHelper::LuaTableToDictionary(const ScriptTable& table, Dictionary& result) {
    Collect(table, result, TableLevels);
}

// Looks at the first returned value alone, and takes it only if it is a table. A function that
// returns just a number leaves the dictionary as it was.
void LuaHelper::FillResult(const std::vector<Value>& results, Dictionary& res) {
    const auto* table = results.empty() ? nullptr : results.front().AsObject<ScriptTable>();
    if (table) LuaTableToDictionary(*table, res);
}

Value LuaHelper::ConvertLongToIntOrDefault(const Value& item) {
    const std::optional<int64_t> number = item.AsLong();
    // The value is narrowed only if it survives the cast: 5 becomes a 32-bit number, while
    // 3000000000 would turn into -1294967296 and so is returned unchanged.
    return number && *number == static_cast<int32_t>(*number) ? Value(static_cast<int32_t>(*number)) : item;
}

} // namespace orvanta
