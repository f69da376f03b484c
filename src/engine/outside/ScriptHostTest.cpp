/*
 * Tests the script host from outside: small Lua scripts are run, and their globals, results and
 * error texts are compared with what C++ expects. The cases cover values crossing both ways, table
 * order, errors passing through nested calls, lent objects, reading records, printing, disposal
 * and the limits on time and memory. Shared helpers call a global function, turn a script error
 * into its text and collect log lines. The limits are static members of the host, so the test that
 * lowers them puts them back.
 */
#include "engine/outside/ScriptHost.h"

#include "engine/base/Log.h"

namespace orvanta {

struct DropChance { // lent to scripts
    int32_t at = 100;
    int32_t chance = 0;
    void SetDropChance(int32_t dropChance, int32_t buff) { chance = dropChance + buff; }
};
// The field chance is not listed, so the lent object offers scripts only at and SetDropChance.
BOOST_DESCRIBE_STRUCT(DropChance, (), (at, SetDropChance))

enum class OfferKind : int32_t { Small, Large };
BOOST_DESCRIBE_ENUM(OfferKind, Small, Large)

struct OfferRow {
    // Both defaults differ from an empty text and zero, so a test can tell a fresh record from a
    // zeroed one.
    std::string Name = "unnamed";
    int32_t Count = 1;
};
BOOST_DESCRIBE_STRUCT(OfferRow, (), (Name, Count))

struct OfferBoard {
    std::string Title = "default";
    int64_t Till = 0;
    float Share = 0;
    bool Shown = true;
    OfferKind Kind = OfferKind::Small, Other = OfferKind::Small;
    std::vector<OfferRow> Rows;
    // Differs from a fresh OfferRow in both members, so anything merged from this default would
    // show.
    OfferRow First{"from the default", 5};
    std::optional<OfferRow> Extra;
    std::map<std::string, int32_t> Prices;
    Ref<Dictionary> Tree;
    Ref<List> Numbers;
    Value Any;
};
BOOST_DESCRIBE_STRUCT(OfferBoard, (),
                      (Title, Till, Share, Shown, Kind, Other, Rows, First, Extra, Prices, Tree, Numbers, Any))

namespace {

// The global must hold a function, as the handle is used without a check.
std::vector<Value> CallGlobal(ScriptHost& host, std::string_view name, std::vector<Value> arguments = {}) {
    return host.Global(name).AsObject<ScriptFunction>()->Call(arguments);
}

// Catches script errors only; another kind of exception leaves the helper and fails the test.
// Without an error the text returned matches none of the expected messages.
std::string ErrorOf(auto action) {
    try {
        action();
        return "no error";
    } catch (const ScriptError& error) {
        return error.Message();
    }
}

std::string FirstLine(const std::string& text) {
    // Without a line feed find gives npos, and substr then returns the whole text.
    return text.substr(0, text.find('\n'));
}

class Lines : public LogHandler {
public:
    // The earlier handler is remembered before this one takes its place, so that the destructor
    // can put it back for the tests that follow.
    Lines() : _before(Log::Handler()) { Log::SetHandler(*this); }
    ~Lines() { Log::SetHandler(_before); }
    void Message(LogKind, const RefCounted*, std::string_view format, std::span<const FormatArg> args) override {
        // Formatted at once, because the arguments are only borrowed for the call.
        All.push_back(FormatList(format, args));
    }
    void Exception(const std::exception_ptr&, const RefCounted*) override {}
    std::vector<std::string> All;

private:
    LogHandler& _before;
};

TEST(ScriptHost, ValuesKeepTheirKindsBothWays) {
    ScriptHost host;
    host.Run("zo = 1  _G['zo.all'] = function(...) return ... end  function none() end", "main");
    const std::vector<Value> results =
        CallGlobal(host, "zo.all", {Value(), true, 7, int64_t{1} << 40, 2.5, "text\0more"});
    // The leading nil counts as a result of its own, so six arguments come back as six.
    ASSERT_EQ(results.size(), 6u);
    EXPECT_TRUE(results[0].IsNone());
    EXPECT_EQ(results[1].AsBool(), true);
    EXPECT_EQ(results[2].AsLong(), 7);
    EXPECT_EQ(results[3].AsLong(), int64_t{1} << 40);
    EXPECT_EQ(results[4].AsDouble(), 2.5);
    // The zero byte in the literal ends the text, so "more" is not expected back.
    EXPECT_EQ(results[5].ToText(), "text");
    // A function that returns nothing gives no results at all, not a single none.
    EXPECT_TRUE(CallGlobal(host, "none").empty());
    EXPECT_EQ(host.Global("zo").AsLong(), 1);
    // zo is a number here; the lookup must not try to step into it, since the whole name is one
    // key.
    EXPECT_TRUE(host.Global("zo.missing").IsNone());
    EXPECT_THROW(host.SetGlobal("tree", New<Dictionary>()), ArgumentError);
}

TEST(ScriptHost, TablesAreReadInOrderAndWrittenByPath) {
    ScriptHost host;
    const Ref<ScriptTable> table = host.NewTable();
    // The expected order is by unsigned bytes: B is 0x42, a is 0x61, and the two-byte letter
    // begins with 0xc3 and so comes last.
    for (const char* key : {"b", "a", "\xc3\xa4", "B"}) table->Set(key, 1);
    for (const int64_t key : {10, -3, 2}) table->Set(key, "x");
    table->SetPath("deep.er.value", 5);
    // The second path must reuse the table deep made by the first. If it were replaced, er would
    // be lost and the sum 5 + 6 below would fail.
    table->SetPath("deep.other", 6);
    EXPECT_EQ(table->IntegerKeys(), (std::vector<int64_t>{-3, 2, 10}));
    EXPECT_EQ(table->StringKeys(), (std::vector<std::string>{"B", "a", "b", "deep", "\xc3\xa4"}));
    host.SetGlobal("table_of_ours", table);
    host.Run("result = table_of_ours.deep.er.value + table_of_ours.deep.other", "main");
    EXPECT_EQ(host.Global("result").AsLong(), 11);
}

TEST(ScriptHost, PairsWalksInTheSameOrderInEveryRun) {
    ScriptHost host;
    // Entries are removed during the walk, the current one and one that does not exist, and the
    // walk must still reach every key. The proxy shows that a script's own __pairs is respected.
    host.Run(R"(
        local t = {}
        for _, key in ipairs{"pear", "apple", 30, "fig", 2, "Plum", -1, 10} do t[key] = true end
        order = ""
        for key in pairs(t) do
            order = order .. key .. " "
            t[key] = nil
            t.late = nil
        end
        left = next(t)
        proxy = setmetatable({}, {__pairs = function() return function(_, k) if not k then return "own" end end end})
        for key in pairs(proxy) do order = order .. key end
    )",
             "main");
    // Integers come first in number order, so 2 stands before 10; texts follow by bytes, so the
    // capital P stands before a.
    EXPECT_EQ(host.Global("order").ToText(), "-1 2 10 30 Plum apple fig pear own");
    EXPECT_TRUE(host.Global("left").IsNone());
}

TEST(ScriptHost, OnlyWhatIsHarmlessIsThere) {
    ScriptHost host;
    for (const char* name : {"io", "os", "debug", "package", "require", "dofile", "loadfile"})
        EXPECT_TRUE(host.Global(name).IsNone()) << name;
    // The dumped function is a binary chunk, and load must refuse it even though the mode 'b' asks
    // for it. The second load shows that source text still works.
    host.Run("ok, why = load(string.dump(function() end), 'x', 'b')  also = load('return 1 + 1')()", "main");
    EXPECT_TRUE(host.Global("ok").IsNone());
    EXPECT_EQ(host.Global("also").AsLong(), 2);
    // The escape byte with "Lua" is the mark at the start of precompiled chunks; Run must refuse
    // those as well.
    EXPECT_THROW(host.Run("\x1bLua", "main"), ScriptError);
}

TEST(ScriptHost, ErrorsBeginWithWhatWasRaised) {
    ScriptHost host;
    const std::string plain = ErrorOf([&] { host.Run("\n\nerror('broken')", "main_lua_code"); });
    EXPECT_EQ(FirstLine(plain), "main_lua_code:3: broken");
    EXPECT_NE(plain.find("stack traceback:"), std::string::npos);
    // Level 0 tells Lua to add no position, so the first line is exactly the raised text and can
    // be read as JSON.
    EXPECT_EQ(FirstLine(ErrorOf([&] { host.Run("error('{\"code\":\"E\"}', 0)", "main"); })), "{\"code\":\"E\"}");
    EXPECT_EQ(FirstLine(ErrorOf([&] { host.Run("x = = 1", "main"); })), "main:1: unexpected symbol near '='");
    // The three failures above must leave the host usable.
    host.Run("still = 'alive'", "main");
    EXPECT_EQ(host.Global("still").ToText(), "alive");
}

TEST(ScriptHost, AStructuredErrorCrossesHostFunctionsUnchanged) {
    ScriptHost host;
    int32_t destroyed = 0;
    struct Guard {
        int32_t& count;
        ~Guard() { ++count; }
    };
    host.SetFunction("execute_action", [&](std::string name) {
        // Counts how often the C++ frame is unwound. A jump past the frame would skip this
        // destructor.
        const Guard guard{destroyed};
        return CallGlobal(host, name).front();
    });
    host.SetFunction("refuse", [&](int32_t limit) -> int32_t {
        throw InvalidOperationError("max is below " + std::to_string(limit));
    });
    host.Run(R"(
        function inner() error('{"code":"NO_MONEY"}', 0) end
        function middle() return execute_action("inner") end
        function outer() return execute_action("middle") end
        function plain()
            return refuse(3)
        end
    )",
             "main");
    // The error passes from inner through execute_action, middle and execute_action again to
    // outer. No crossing may add a position or a second wrapping to the first line.
    const std::string message = ErrorOf([&] { CallGlobal(host, "outer"); });
    EXPECT_EQ(FirstLine(message), "{\"code\":\"NO_MONEY\"}");
    EXPECT_NE(message.find("in function 'inner'"), std::string::npos); // the trace leads to the place
    // Two host calls were open when inner raised, one for "middle" and one for "inner", and both
    // guards must have run.
    EXPECT_EQ(destroyed, 2);
    EXPECT_EQ(FirstLine(ErrorOf([&] { CallGlobal(host, "plain"); })), "main:6: max is below 3");
}

TEST(ScriptHost, HostFunctionsTakeAndGiveWhatTheirTypesSay) {
    ScriptHost host;
    host.SetFunction("join", [](std::string_view a, const std::string& b, int32_t c, int64_t d, double e, bool f) {
        return std::string(a) + "|" + b + "|" + std::to_string(c) + "|" + std::to_string(d) + "|" + Value(e).ToText() +
               "|" + Value(f).ToText();
    });
    host.SetFunction("absent", [](std::optional<std::string> text, Ref<ScriptTable> table) -> std::optional<int32_t> {
        if (!text && !table) return std::nullopt;
        return table ? static_cast<int32_t>(table->IntegerKeys().size()) : 0;
    });
    host.SetFunction("later",
                     [](Ref<ScriptFunction> function) { return function->Call(std::array{Value(4)}).front(); });
    // Conversions go both ways: the number 5 becomes a text, "12" an integer, and the seventh
    // argument of join is ignored. The coroutine makes later run on a stack other than the main
    // one.
    host.Run(R"(
        joined = join(5, 2.0, "12", 3.0, "2.5", true, "surplus")
        none, count = absent(), absent(nil, {1, 2})
        called = coroutine.wrap(function() return later(function(x) return x * 2 end) end)()
        ok, why = pcall(join, "a", "b", "no number")
    )",
             "main");
    // The second value is "2", not the "2.0" that Lua itself would write, because the engine's own
    // conversion makes the text.
    EXPECT_EQ(host.Global("joined").ToText(), "5|2|12|3|2.5|True");
    EXPECT_TRUE(host.Global("none").IsNone());
    EXPECT_EQ(host.Global("count").AsLong(), 2);
    EXPECT_EQ(host.Global("called").AsLong(), 8);
    EXPECT_EQ(host.Global("ok").AsBool(), false);
    // The bad value has index 2 in C++ and is named as the third argument, as a script writer
    // counts.
    EXPECT_NE(host.Global("why").ToText().find("join, argument 3: "), std::string::npos);
}

TEST(ScriptHost, ALentObjectLivesForOneCall) {
    ScriptHost host;
    host.Run(R"(
        function chance(object, factor)
            kept = object
            object:SetDropChance(object.at * factor, 1)
            return object.unknown
        end
        function again() return kept.at end
    )",
             "main");
    DropChance chance;
    // An unknown member reads as nil and raises nothing.
    EXPECT_TRUE(CallGlobal(host, "chance", {LendToScript(chance), 2}).front().IsNone());
    // at is 100 and the factor 2, so the method gets 200 and 1 and stores 201.
    EXPECT_EQ(chance.chance, 201);
    // The script kept the object in a global, but the loan ended with the first call, so reading a
    // member must raise and not reach the C++ object.
    EXPECT_EQ(FirstLine(ErrorOf([&] { CallGlobal(host, "again"); })), "main:7: the object was lent for one call only");
    // There is no call whose end could close the loan, so a global may not hold a lent object.
    EXPECT_THROW(host.SetGlobal("kept", LendToScript(chance)), ArgumentError);
}

TEST(ScriptHost, RecordsAreReadByMemberName) {
    ScriptHost host;
    host.Run(R"(board = {
        Title = "Offers", title = "other case", Till = 3000000000, Share = 0.5, Kind = "Large", Other = 1, Surplus = {},
        Rows = {{Name = "a"}, {Count = 3}, [5] = {Name = "behind a gap"}}, First = {Count = 2}, Extra = {},
        Prices = {gold = 5, [7] = 6}, Tree = {b = {1, 2}, a = "x"}, Numbers = {}, Any = {"one"}}
        list = {{Name = "first"}, {Name = "second"}}
        bad = {Rows = {{Count = "many"}}})",
             "main");
    // The second parameter only tells the compiler which type to read; its value is not used.
    const auto read = [&]<class T>(std::string_view name, T) {
        return host.Global(name).AsObject<ScriptTable>()->Read<T>();
    };
    const auto board = read("board", OfferBoard());
    EXPECT_EQ(board.Title, "Offers");
    // Three thousand million does not fit in 32 bits, so this shows that the full width is kept.
    EXPECT_EQ(board.Till, 3'000'000'000);
    EXPECT_EQ(board.Share, 0.5f);
    EXPECT_TRUE(board.Shown);
    EXPECT_EQ(board.Kind, OfferKind::Large);
    // Kind was given by name and Other by the number 1; both must lead to Large.
    EXPECT_EQ(board.Other, OfferKind::Large);
    // Positions 1 and 2 are read, 3 is missing and ends the list, so the row at 5 is not seen.
    ASSERT_EQ(board.Rows.size(), 2u);
    EXPECT_EQ(board.Rows[1].Name, "unnamed");
    // The record is new, with nothing of the default.
    EXPECT_EQ(board.First.Name, "unnamed");
    // An empty table is still a value: the optional is filled with a fresh row, whose Count is 1.
    EXPECT_EQ(board.Extra->Count, 1);
    // The integer key 7 becomes the text "7" because the map has text keys.
    EXPECT_EQ(board.Prices, (std::map<std::string, int32_t>{{"gold", 5}, {"7", 6}}));
    // The script wrote b first; the copy goes through the sorted keys, so a leads.
    EXPECT_EQ(board.Tree->begin()->first, "a");
    EXPECT_EQ((*board.Tree)["b"].AsList()->Count(), 2);
    // The member's type decides here. The same empty table read into a plain value would become a
    // dictionary.
    EXPECT_EQ(board.Numbers->Count(), 0);
    EXPECT_EQ((*board.Any.AsList())[0].ToText(), "one");
    EXPECT_EQ(read("list", std::vector<OfferRow>()).back().Name, "second");
    // The failed number conversion lies two levels down, and Read turns it into a ScriptError.
    EXPECT_THROW(read("bad", OfferBoard()), ScriptError);
    // The table holds itself, so the copy for Any goes down until the level limit raises.
    host.Run("circle = {}  circle.Any = circle", "main");
    EXPECT_THROW(read("circle", OfferBoard()), ScriptError);
}

TEST(ScriptHost, PrintWritesOneLineUnlessSilenced) {
    const Lines lines;
    ScriptHost host;
    bool silent = false;
    // The flag is captured by reference and changed later, which shows that the predicate is asked
    // at printing time.
    host.SuppressPrintWhile([&silent] { return silent; });
    host.Run("print('a {0}', 1, nil, 2.5)", "main");
    silent = true;
    host.Run("print('dry')", "main");
    // The braces in the printed text must come through as they are, not be taken for a
    // placeholder. Values are parted by tabs.
    EXPECT_EQ(lines.All, (std::vector<std::string>{"LUA: a {0}\t1\tnil\t2.5"}));
}

TEST(ScriptHost, MayBeDisposedFromInsideACall) {
    auto host = std::make_unique<ScriptHost>();
    host->SetFunction("quit", [&] { host->Dispose(); });
    host->Run("function last() quit() return 'done' end  kept = {}", "main");
    const auto table = host->Global("kept");
    // The host is disposed while last is running; the script must still finish and deliver its
    // result.
    EXPECT_EQ(CallGlobal(*host, "last").front().ToText(), "done");
    host->Tick();
    EXPECT_THROW(host->Run("x = 1", "main"), ScriptError);
    // The handle keeps the world object alive but not open, so using it raises an error.
    EXPECT_THROW(table.AsObject<ScriptTable>()->Get("x"), ScriptError);
    // The host goes before the table handle, whose destructor then releases its reference in a
    // world already disposed.
    host.reset();
}

TEST(ScriptHost, NoScriptTakesTheProgramDown) {
    const float seconds = ScriptHost::SecondsPerCall;
    ScriptHost host;
    const auto expect = [&](std::string_view reason, std::initializer_list<std::string_view> scripts) {
        for (const std::string_view code : scripts) {
            // The reason is searched for in the whole text, as position and traceback around it
            // differ from script to script.
            const std::string error = ErrorOf([&] { host.Run(code, "bad"); });
            EXPECT_NE(error.find(reason), std::string::npos) << code << ": " << error;
        }
    };
    expect("finalisers", {"setmetatable({}, {__gc = function() while true do end end}) collectgarbage()"});
    expect("stack overflow", {"local function deeper() return 1 + deeper() end deeper()"});
    const size_t memory = std::exchange(ScriptHost::MemoryLimit, size_t(64) << 20);
    // The first script doubles a text until it passes 64 MiB; the second asks for 256 MiB in one
    // piece.
    expect("not enough memory",
           {"local text = 'x' while true do text = text .. text end", "local text = string.rep('x', 1 << 28)"});
    ScriptHost::SecondsPerCall = 0.02f;
    // The limit must end more than a plain loop: pcall and coroutines may not swallow the error
    // and go on, and the two pattern searches spend their time backtracking inside a single
    // library call, where no script line runs.
    expect("takes too long", {"while true do end", "while true do pcall(function() while true do end end) end",
                              "coroutine.wrap(function() while true do end end)()",
                              "while true do pcall(coroutine.wrap(function() while true do end end)) end",
                              "while true do coroutine.resume(coroutine.create(function() while true do end end)) end",
                              "while true do load(coroutine.wrap(function() while true do end end)) end",
                              "string.find(string.rep('a', 40), string.rep('a*', 40) .. 'b')",
                              "string.find(string.rep('a', 40), string.rep('a?', 60) .. 'b')"});
    // Ordinary patterns and a long plain search must still work under the same short limit.
    host.Run("shape = ('%-=b]'):rep(200):gsub('[%]-]+', '') found = ('k=v'):match('^(.-)=(.+)$')"
             " assert(('x'):rep(50000):find('---------', 1, true) == nil)",
             "good");
    ScriptHost::SecondsPerCall = seconds;
    host.Run("answer = 0 for i = 1, 3000000 do answer = answer + 1 end", "good"); // all is as before
    EXPECT_EQ(host.Global("answer").ToLong(), 3000000);
    // The limit is met outside every script, too.
    ScriptHost::MemoryLimit = 1;
    EXPECT_NE(ErrorOf([&] { host.SetGlobal("text", std::string(1000, 'x')); }).find("not enough memory"),
              std::string::npos);
    ScriptHost::MemoryLimit = memory;
    // The same host must work again once the limit is back.
    host.SetGlobal("answer", 5);
    EXPECT_EQ(host.Global("answer").ToLong(), 5);
}

} // namespace
} // namespace orvanta
