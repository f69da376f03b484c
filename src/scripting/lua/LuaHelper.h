#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/outside/ScriptHost.h"
#include "scripting/lua/LuaError.h"
#include "scripting/lua/LuaFunctionStat.h"

namespace orvanta {

class AbTestHelper;
class AppViews;
class ConfigQueryHelpers;
class LaunchOptions;
class LibModel;
class LibProcessor;
class MapView;
class MicroPassTool;
struct MicroPassToolData;
class PlayerPrefsManager;
class PopupsManager;
template <class T> class LoggerOf;

// What a script answers: a counted record as a Ref, any other as an optional. Both are none when the call failed.
template <class T> using LuaAnswer = std::conditional_t<std::is_base_of_v<RefCounted, T>, Ref<T>, std::optional<T>>;

template <class T> struct LuaValueWrapper { // a single value, for which scripts return a table too
    T Value{};
    BOOST_DESCRIBE_CLASS(LuaValueWrapper, (), (Value), (), ())
};

// The downloaded scripts of the game: runs them in one environment, gives them the world and some commands as globals
// (LuaHelper.Globals.cpp), and asks them by name for decisions and for what the screens show.
class LuaHelper {
public:
    static constexpr std::string_view MainChunkName = "main_lua_code";
    static constexpr std::string_view ConfigChunkName = "global_config_lua_code";
    static constexpr std::string_view TutorialChunkName = "tutorials_lua_code";
    static constexpr std::string_view LuaStatsPrefs = "lua_stats_enable";

    using Params = std::vector<Value>;
    using MicroPassFactory = Factory<MicroPassTool, MapView*, MicroPassToolData>;

    LuaHelper(LibModel& libModel, LibProcessor& libProcessor, ConfigQueryHelpers& configQueryHelpers,
              LaunchOptions& launchOptions, LoggerOf<LuaHelper>& logger, Lazy<AppViews>& appViews,
              PlayerPrefsManager& playerPrefsManager, Lazy<PopupsManager>& popupsManager,
              MicroPassFactory& microPassToolFactory, Lazy<AbTestHelper>& abTestHelper);
    ~LuaHelper();
    void Dispose();

    // Code. Errors are logged and raised again; what ran before stays.
    void Init(std::string_view luaCode, std::string_view luaConfig); // no luaConfig: "global_config" is built from ours
    void InitTutorials(std::string_view luaCode);
    void UpdateGlobalBindings(std::string_view luaConfig);
    Ref<ScriptTable> GetConfig();

    // Calls. Most functions want their one argument twice: as the parameters and as the command of a rule. With
    // `error`, the caller handles what the script raises on purpose; without, it is logged and testers see a popup.
    static Params Twice(const Value& argument) { return {argument, argument}; }
    Ref<Dictionary> CallFunction(std::string_view function, std::optional<LuaError>& error, const Params& params);
    Ref<Dictionary> CallFunction(std::string_view function, const Params& params);
    template <class T> LuaAnswer<T> CallFunction(std::string_view function, const Params& params);
    template <class T>
    LuaAnswer<T> CallFunction(std::string_view function, std::optional<LuaError>& error, const Params& params);
    std::vector<Value> CallFunctionInternal(std::string_view function, const Params& params); // raises

    // The rules' modifier "lua". None: the command goes on; else its error.
    Ref<Dictionary> Execute(Dictionary& params, Dictionary& cmd);
    static bool AddActionParamsToCmd(Dictionary& cmd, const Dictionary& from);

    // Values. Scripts get lists as tables from 1 on; their tables come back as dictionaries, keyed by text.
    Ref<ScriptTable> LuaTableFromDictionary(const Dictionary* dictionary, Ref<ScriptTable> table);
    Ref<ScriptTable> LuaTableFromDictionary(const Dictionary* dictionary); // a new one; none gives none
    Ref<ScriptTable> LuaTableFromEnumerable(const List& sequence);
    static void SetKeyValueInLuaTable(std::string_view key, const Value& value, ScriptTable& table);
    template <class T> static Ref<ScriptTable> ConvertArrayToLuaTable(ScriptHost& environment, const T& array);
    Params ConvertParamsForLua(const Params& params);
    static void LuaTableToDictionary(const ScriptTable& table, Dictionary& result);
    static void FillResult(const std::vector<Value>& results, Dictionary& res);
    static Value ConvertLongToIntOrDefault(const Value& item);

    // Times of the calls; printed while the switch is on
    const OrderedMap<std::string, LuaFunctionStat>& LuaFunctionsStat() const { return _luaFunctionsStat; }
    void AddLuaFunctionStat(std::string_view function, int64_t ms);
    bool LuaStats() const { return _luaStats; }
    void SetLuaStats(bool isOn);
    void UpdateStats();

    bool IgnoreLuaPrint() const;
    void ShowErrorPopup(const LuaError& error, std::string_view function, const Params& params);
    void ShowErrorPopup(const std::string& text); // on test servers
    void SendLogs();

private:
    using TableReader = std::function<void(const ScriptTable&)>;
    void CallTyped(std::string_view function, std::optional<LuaError>* error, const Params& params,
                   const TableReader& read);
    Ref<Dictionary> CallTimed(std::string_view function, std::optional<LuaError>& error, const Params& params,
                              bool& isBroken); // by an error that it did not raise on purpose
    void LogPlainError(LogLevel level, std::string_view function, const Params& params, std::string_view message);
    Ref<Dictionary> Answer(std::string_view function, const Params& params, Dictionary& cmd);
    void Run(std::string_view code, std::string_view chunkName);
    Task<> StartLuaTicking();
    Task<> DebugPrintStat(CancellationToken token);

    void BindWorld();
    void BindOpponent();
    void BindQuestions();
    void BindCommands();
    void BindScreens();
    Ref<ScriptTable> GetMapIds(int32_t classId);
    bool CanUpgrade(int32_t mapId);
    bool CanBuild(int32_t code);
    void OpenShop(std::string_view categoryName, int32_t classId, std::string_view resourceName);
    void OpenMicroPass(int32_t code);
    void ToggleMicroPass(int32_t code);

    LibModel& _libModel;
    LibProcessor& _libProcessor;
    ConfigQueryHelpers& _configQueryHelpers;
    LaunchOptions& _launchOptions;
    LoggerOf<LuaHelper>& _logger;
    Lazy<AppViews>& _appViews;
    PlayerPrefsManager& _playerPrefsManager;
    Lazy<PopupsManager>& _popupsManager;
    MicroPassFactory& _microPassToolFactory;
    Lazy<AbTestHelper>& _abTestHelper;

    ScriptHost _luaScript;
    std::map<std::string, Ref<ScriptFunction>, std::less<>> _luaFunctionsCache;
    OrderedMap<std::string, LuaFunctionStat> _luaFunctionsStat;
    bool _luaStats = false;
    CancellationSource _life = CancellationSource::Create();
    RunSlot _statsRun;
};

template <class T> LuaAnswer<T> LuaHelper::CallFunction(std::string_view function, const Params& params) {
    LuaAnswer<T> answer;
    CallTyped(function, nullptr, params, [&](const ScriptTable& table) { answer = table.Read<LuaAnswer<T>>(); });
    return answer;
}

template <class T>
LuaAnswer<T> LuaHelper::CallFunction(std::string_view function, std::optional<LuaError>& error, const Params& params) {
    error.reset();
    LuaAnswer<T> answer;
    CallTyped(function, &error, params, [&](const ScriptTable& table) { answer = table.Read<LuaAnswer<T>>(); });
    return answer;
}

template <class T> Ref<ScriptTable> LuaHelper::ConvertArrayToLuaTable(ScriptHost& environment, const T& array) {
    Ref<ScriptTable> table = environment.NewTable();
    int64_t place = 0;
    for (const auto& element : array) table->Set(++place, Value(element));
    return table;
}

} // namespace orvanta
