/*
 * Runs small Lua scripts inside a test game and compares what comes back, as JSON text, as a typed
 * struct or as changes in the game's world. Where a game is needed it is declared before the
 * scripts and log collectors that refer to it, so that it is destroyed after them. Within a test
 * the calls share one script environment and one world, so later expectations build on earlier
 * calls and the order of the lines matters.
 */
#include "scripting/lua/LuaHelper.h"

#include "scripting/lua/LuaFunctions.h"
#include "scripting/lua/MapObjectValueRequest.h"
#include "scripting/lua/TestScripts.h"
#include "sync/commands/BasicAction.h"

namespace orvanta {

// Target of the typed calls. The described member names are the keys a script's table has to use,
// and a key it leaves out keeps the default here.
struct ScriptAnswer {
    int32_t Value = 0;
    std::vector<std::string> Names;
};
BOOST_DESCRIBE_STRUCT(ScriptAnswer, (), (Value, Names))

namespace {

// Keeps the text of log records at or above a level. It is registered with the loggers for exactly
// its own lifetime, so the factory must outlive it.
class Lines : public LogSink {
public:
    explicit Lines(LoggerFactory& loggers, LogLevel least = LogLevel::Warning) : _loggers(loggers), _least(least) {
        _loggers.AddSink(*this);
    }
    ~Lines() { _loggers.RemoveSink(*this); }
    void Write(const LogRecord& record) override {
        if (record.level >= _least) All.emplace_back(record.message);
    }
    std::vector<std::string> All;

private:
    LoggerFactory& _loggers;
    LogLevel _least;
};

Ref<Dictionary> Table(std::string_view json) {
    return Json::Read(json).AsDictionary();
}

TEST(LuaHelper, TablesCrossBothWays) {
    TestGame game("{}");
    // The JSON key "10" has to arrive as the integer 10, or t[10] would be nil. In overlap, the
    // text key "1" and the number key 1 meet in one dictionary key.
    TestScripts scripts(game, R"(
        function kinds(t) return { #t.list, t.list[1].x, t.list[3], t[10], t.text, math.type(t[10]) } end
        function overlap() return { ["1"] = "text", [1] = "number", inner = { "a", "b" }, [2.5] = "left out" } end
        function number() return 5 end
        function endless() local t = {} t.t = t return t end)");
    const auto call = [&](std::string_view function, std::string_view json) {
        return Json::Write(scripts.lua.CallFunction(function, {Table(json)}));
    };
    EXPECT_EQ(call("kinds", R"({"list": [{"x": 7}, 2, [1]], "10": 4, "text": "words"})"),
              R"({"1":3,"2":7,"3":{"1":1},"4":4,"5":"words","6":"integer"})");
    // Of the two keys that both become "1" the number's value wins, and the entry under 2.5 is
    // dropped because its key is not whole.
    EXPECT_EQ(call("overlap", "{}"), R"({"1":"number","inner":{"1":"a","2":"b"}})");
    // A result that is no table gives an empty dictionary, while the table that contains itself
    // makes the call fail and gives none.
    EXPECT_EQ(call("number", "{}"), "{}");
    EXPECT_EQ(call("endless", "{}"), "null");
    EXPECT_EQ(scripts.lua.ConvertLongToIntOrDefault(int64_t(5)).AsInt(), 5);
    // 3,000,000,000 is above the int32 limit of 2,147,483,647, so it has to stay a long, while 5
    // is narrowed.
    EXPECT_EQ(scripts.lua.ConvertLongToIntOrDefault(int64_t(3'000'000'000)).AsLong(), 3'000'000'000);
}

TEST(LuaHelper, AFailedCallIsToldAsItsCallerWants) {
    TestGame game("{}");
    // This is no test server, so there are no popups.
    game.options.ForcedServerUrl = "https://game.example";
    // Level 0 in error() keeps Lua from putting the position in front of the message, which would
    // spoil the JSON. The dotted names cover both lookups: a member of the table zo, and a global
    // whose own name contains the dot.
    TestScripts scripts(game, R"(
        zo = { member = function() return { Value = 3, Names = { "a" } } end }
        _G["zo.key"] = function() return { Value = 4 } end
        function refuses() error('{"code": "closed", "message_code": "m", "till": 9}', 0) end
        function breaks() error('{"till": 9}', 0) end
        function single() return 5 end)");
    LuaHelper& lua = scripts.lua;
    Lines lines(game.loggers);
    EXPECT_EQ(lua.CallFunction<ScriptAnswer>("zo.member", {})->Names, std::vector<std::string>{"a"});
    EXPECT_EQ(lua.CallFunction<ScriptAnswer>("zo.key", {})->Value, 4);
    // A lone number cannot fill the struct, so the answer is none, but that counts as no error and
    // nothing is logged.
    EXPECT_FALSE(lua.CallFunction<ScriptAnswer>("single", {}));
    EXPECT_TRUE(lines.All.empty());

    std::optional<LuaError> error;
    EXPECT_FALSE(lua.CallFunction("refuses", error, {}));
    ASSERT_TRUE(error);
    EXPECT_EQ(error->Code, "closed");
    EXPECT_EQ(error->MessageCode, "m");
    EXPECT_EQ((*error->Params)["till"].ToInt(), 9);
    EXPECT_NE(error->StackTrace.find("traceback"), std::string::npos);
    EXPECT_TRUE(lines.All.empty());

    // Here error still holds "closed" from the call before. JSON without a code does not count as
    // raised on purpose, so error ends up empty and the failure is logged instead.
    EXPECT_FALSE(lua.CallFunction<ScriptAnswer>("breaks", error, {1}));
    EXPECT_FALSE(error);
    EXPECT_FALSE(lua.CallFunction("missing", {}));
    ASSERT_EQ(lines.All.size(), 2u);
    EXPECT_TRUE(lines.All[0].starts_with(R"(Function: breaks, Params: [1], LuaError: {"till": 9})")) << lines.All[0];
    EXPECT_EQ(lines.All[1], R"(Function: missing, Params: [], LuaError: Lua function "missing" not found)");
    // The typed calls are not timed.
    EXPECT_EQ(lua.LuaFunctionsStat().Count(), 2);
}

TEST(LuaHelper, NewCodeReplacesFunctionsAndABrokenOneKeepsTheOld) {
    TestGame game(R"({"items": {"40101": {"name": "player"}}})");
    TestScripts scripts(game, "function version() return { Value = 1 } end");
    const auto version = [&] { return scripts.lua.CallFunction<ScriptAnswer>("version", {})->Value; };
    EXPECT_EQ(version(), 1);
    // Empty code replaces nothing, and code that does not parse raises but leaves the former
    // functions callable.
    scripts.lua.Init("", "");
    EXPECT_EQ(version(), 1);
    EXPECT_THROW(scripts.lua.Init("this is no code", ""), ScriptError);
    EXPECT_EQ(version(), 1);
    // version was already called, so a function remembered from the old code would still answer 1.
    // With no config text, global_config comes from the game's own items, under integer keys:
    // "player" has 6 letters.
    scripts.lua.Init("function version() return { Value = #global_config.items[40101].name } end", "");
    EXPECT_EQ(version(), 6);
    scripts.lua.Init("function version() return { Value = global_config } end", "global_config = 8");
    EXPECT_EQ(version(), 8);
}

TEST(LuaHelper, AScriptDecidesAboutACommand) {
    TestGame game("{}");
    TestScripts scripts(game, R"(
        function answer(params, cmd)
            seen = cmd.secret or cmd.hidden
            if params.raise then error('{"code": "raised", "action_params": {"b": 2}}', 0) end
            if params.bug then return nil + 1 end
            return params.answer
        end
        function was_seen() return { Value = seen and 1 or 0 } end)");
    // Two ways to hide a value from the script: secret is named by the rule's skip_params, hidden
    // by the command's own dont_send_to_lua. The sum 5 + 6 = 11 shows both are still in the
    // command afterwards. They are then removed, so the text shows only what the call changed.
    const auto run = [&](std::string_view params) {
        const Ref<Dictionary> cmd = Table(R"({"a": 1, "secret": 5, "hidden": 6, "dont_send_to_lua": ["hidden"]})");
        const Ref<Dictionary> rule = Table(params);
        rule->Set("lua_function", "answer");
        rule->Set("skip_params", Json::Read(R"(["secret"])"));
        const Ref<Dictionary> error = scripts.lua.Execute(*rule, *cmd);
        EXPECT_EQ((*cmd)["secret"].ToInt() + (*cmd)["hidden"].ToInt(), 11);
        for (const char* own : {"secret", "hidden", "dont_send_to_lua"}) cmd->Remove(own);
        return Json::Write(error) + " " + Json::Write(cmd);
    };
    // Each outcome is the error, then the command; null lets the command go on. A returned code
    // refuses, unless action_params come with it: those are merged into the command and the error
    // is dropped. A raised error merges them too but still refuses. With no_err_copy_to_cmd the
    // whole answer lands under "result".
    for (const auto& [params, outcome] : std::initializer_list<std::pair<const char*, const char*>>{
             {"{}", R"(null {"a":1})"},
             {R"({"answer": {}})", R"(null {"a":1})"},
             {R"({"answer": {"code": "no"}})", R"({"code":"no"} {"a":1})"},
             {R"({"answer": {"code": "no", "action_params": {"a": 3}}})", R"(null {"a":3})"},
             {R"({"answer": {"code": "no", "no_err_copy_to_cmd": true}})",
              R"(null {"a":1,"result":{"code":"no","no_err_copy_to_cmd":true}})"},
             {R"({"raise": 1})", R"({"code":"raised","action_params":{"b":2}} {"a":1,"b":2})"},
             {R"({"bug": 1})", R"({"code":"bad action"} {"a":1})"}})
        EXPECT_EQ(run(params), outcome) << params;
    // The script overwrites seen on each run, so this reads what the last one, the bug case, left
    // there.
    EXPECT_EQ(scripts.lua.CallFunction<ScriptAnswer>("was_seen", {})->Value, 0);
    EXPECT_FALSE(scripts.lua.Execute(*Table("{}"), *Table("{}")));
}

TEST(LuaHelper, ScriptsReadAndChangeTheWorld) {
    // The order of the rules in "double" matters: the script's action_params put level into the
    // command, and the update after it reads that as "@level".
    TestGame game(R"({"items": {"40101": {"code": 40101, "classes": ["player"]}},
        "actions": {"player": {"-1": {
            "grow": [{"modifier": "lua", "lua_function": "grow"}],
            "double": [{"modifier": "lua", "lua_function": "double"},
                       {"modifier": "update", "class": "map", "object": "7", "name": "level", "value": "@level"}],
            "save_val_to_model": [{"modifier": "update", "class": "client_values", "object": "@obj", "name": "@name",
                                   "value": "@val"}]}}}})");
    game.LoadWorld(R"({"map": {"7": {"code": 5, "level": 2}, "9": {"code": 6}}, "client_values": {"a": {"b": 4}}})");
    TestScripts scripts(game, R"(
        function read()
            local part = model_get_part("map", "7")
            return { model_get("map", "7", "level"), part.code, #model_get_keys("map"), model_get_part("map", "8") == nil,
                     #model_get_keys("map", "8"), rnd(3, 5, 5), get_client_value("a", "b"),
                     rnd(3, 1, 100) == rnd(3, 1, 100), check_action_is_in_state("x", 1) }
        end
        function grow(params, cmd)
            if cmd.by == 0 then return { code = "too_small" } end
            model_set("map", "7", "level", model_get("map", "7", "level") + cmd.by)
        end
        function double(params, cmd) return { action_params = { level = model_get("map", "7", "level") * cmd.times } } end
        function command()
            set_client_value("a", "b", 6)
            local allowed, refused = execute_action_dry_mode("grow", 40101, -1, 1, { by = 1 }),
                                     execute_action_dry_mode("grow", 40101, -1, 1, { by = 0 })
            execute_action("double", 40101, -1, 1, { times = 2 })
            return { allowed, refused ~= "", get_client_value("a", "b"), model_get("map", "7", "level") }
        end
        function wrong() rnd(1, 5, 4) end)");
    // The missing object "8" gives nil and no keys instead of an error, rnd with equal bounds
    // returns that bound, and equal arguments give equal numbers.
    EXPECT_EQ(Json::Write(scripts.lua.CallFunction("read", {})),
              R"({"1":2,"2":5,"3":2,"4":true,"5":0,"6":5,"7":4,"8":true,"9":true})");
    std::optional<LuaError> error;
    // The lower bound 5 is above the upper bound 4, which makes the call fail.
    EXPECT_FALSE(scripts.lua.CallFunction("wrong", error, {}));

    const auto grow = [](int32_t by) {
        return New<BasicAction>(40101, 1, -1, Table(Format("{{\"by\": {0}}}", by)), "grow");
    };
    // A dry run returns the refusal as text, empty when allowed. The script calls model_set in it
    // too, yet the level stays 2; only the real run makes it 2 + 3 = 5.
    EXPECT_NE(grow(0)->DryRun(), "");
    EXPECT_EQ(grow(3)->DryRun(), "");
    EXPECT_EQ(game.model.Get("map", "7", "level"), 2);
    EXPECT_EQ(grow(3)->ExecuteImmediate(), nullptr);
    EXPECT_EQ(game.model.Get("map", "7", "level"), 5);
    // The level starts at 5 and the two dry runs leave it there, so doubling gives 10.
    EXPECT_EQ(Json::Write(scripts.lua.CallFunction("command", {})), R"({"1":"","2":true,"3":6,"4":10})");
}

TEST(LuaHelper, TimesArePrintedWhileTheSwitchIsOn) {
    ManualTime time;
    TestGame game("{}");
    TestScripts scripts(game, "function work() end");
    Lines lines(game.loggers, LogLevel::Information);
    // Lets 60 frames of 0.1 s pass, about 6 seconds, and counts the reports printed meanwhile.
    // Taking the lines out with exchange makes each count start afresh. Only the start of a line
    // is compared, since the measured times vary.
    const auto printed = [&] {
        for (int32_t frame = 0; frame < 60; ++frame) time.RunFrame(0.1f);
        const auto isStat = [](const std::string& line) {
            return line.starts_with("LUA FUNCTIONS STAT\nwork: Count: 1");
        };
        return std::ranges::count_if(std::exchange(lines.All, {}), isStat);
    };
    scripts.lua.CallFunction("work", {});
    EXPECT_EQ(printed(), 0);
    scripts.lua.SetLuaStats(true);
    // Calls are counted with the switch off as well; turning it on clears them, so the report says
    // "Count: 1" and not 2.
    EXPECT_EQ(scripts.lua.LuaFunctionsStat().Count(), 0);
    scripts.lua.CallFunction("work", {});
    EXPECT_EQ(printed(), 1);
    scripts.lua.SetLuaStats(false);
    scripts.lua.CallFunction("work", {});
    EXPECT_EQ(printed(), 0);
}

TEST(LuaHelper, ValuesOfAHeroAreAskedWithAllThatCounts) {
    TestGame game("{}");
    TestScripts scripts(game, R"(
        zo = {}
        function zo.getHeroConfig(params, cmd)
            if cmd.code == 1 then error('{"code": "unknown"}', 0) end
            return { hp = cmd.skinCode + cmd.modulesCodes[2], section = params.configSection, now = cmd.at == nil }
        end)");
    LoggerOf<LuaFunctions> log(game.loggers);
    LuaFunctions functions(scripts.lua, log);
    const auto hero = New<HeroValueRequest>();
    hero->ConfigSection = ConfigSections::heroes;
    hero->SkinCode = 100;
    hero->ModulesCodes = {7, 8};
    // Lua counts from 1, so modulesCodes[2] is 8 and hp is 100 + 8 = 108. A time that was not set
    // reaches the script as nil, which makes now true.
    EXPECT_EQ(Json::Write(functions.GetConfig(*hero)), R"({"hp":108,"now":true,"section":"heroes"})");
    hero->Code = 1;
    // An error raised by the script turns into an empty dictionary, not none, so the result can be
    // used without a check.
    EXPECT_EQ(functions.GetConfig(*hero)->Count(), 0);
}

TEST(LuaHelper, TimesFallIntoTheirBuckets) {
    LuaFunctionStat stat;
    stat.AddValue(2);
    stat.AddValue(12);
    // A time goes to the first bucket whose bound is not below it: 2 to "3" and 12 to "15". Beyond
    // 2000 only the last, "Inf", is left.
    EXPECT_EQ(stat.ToString(), "Count: 2, SumMs: 14, MaxMs: 12, Histogram: 1: 0; 3: 1; 5: 0; 10: 0; 15: 1; 50: 0; "
                               "100: 0; 200: 0; 500: 0; 1000: 0; 1500: 0; 2000: 0; Inf: 0; ");
    stat.AddValue(2001);
    EXPECT_EQ(stat.Histogram.back(), 1);
}

} // namespace
} // namespace orvanta
