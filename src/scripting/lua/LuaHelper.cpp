/*
 * Owns the script host: it loads code into it, calls script functions and turns their results and
 * errors into the client's types. Init has to come before InitTutorials, since it runs the main
 * code and the configuration and then binds the client's functions. Calls from the client and from
 * the rules meet in CallFunctionInternal, which finds functions through a cache that is emptied
 * whenever code is run. Two background loops, one that ticks the host and one that prints
 * statistics, go on until their tokens are cancelled.
 */
#include "scripting/lua/LuaHelper.h"

#include "app/managers/PopupsManager.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/DictionaryConverter.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/support/SupportManager.h"
#include "sync/records/PopupParameters.h"

namespace orvanta {
namespace {

constexpr float SecondsBetweenTicks = 1, SecondsBetweenPrints = 5;

// A type of its own lets CallTimed tell a missing function from one that failed. For a missing one
// Answer returns null, as if there were nothing to report, instead of BadAction.
class NoSuchFunction : public ScriptError { // which may be one that only the server has
public:
    using ScriptError::ScriptError;
};

// Starts when it is created. The steady clock keeps the result right even if the time of the
// device is changed meanwhile.
class Stopwatch {
public:
    // Parts of a millisecond are cut off, so a call of 0.9 ms counts as 0.
    int64_t Milliseconds() const {
        return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - _begun).count();
    }

private:
    std::chrono::steady_clock::time_point _begun = std::chrono::steady_clock::now();
};

std::string JsonOf(const LuaHelper::Params& params) {
    const Ref<List> list = New<List>();
    for (const Value& each : params) list->Add(each);
    return Json::Write(list);
}

// Parameters that the script does not get. They are back when this ends.
class HeldBack {
public:
    HeldBack(Dictionary& cmd, const Dictionary& params) : _cmd(cmd) {
        // The names come from two places: the command's own list and the "skip_params" of the
        // rule.
        Ref<List> names = cmd["dont_send_to_lua"].AsListOf(ValueKind::Text);
        if (!names) names = New<List>();
        if (const List* more = params["skip_params"].AsListOf(ValueKind::Text))
            for (const Value& name : *more) names->Add(name);
        for (const Value& name : *names) {
            // A name without a value is passed over. That also covers a name listed twice, because
            // its value is already gone the second time and is not stored again.
            const Value value = cmd[*name.AsText()];
            if (!value.IsNone() && cmd.Remove(*name.AsText())) _values.emplace_back(*name.AsText(), value);
        }
    }
    // Being a destructor, this puts the values back even when the call in between throws.
    ~HeldBack() {
        for (auto& [name, value] : _values) _cmd.Set(name, std::move(value));
    }
    // A copy would put the same values back a second time.
    HeldBack(const HeldBack&) = delete;

private:
    Dictionary& _cmd;
    std::vector<std::pair<std::string, Value>> _values;
};

} // namespace

LuaHelper::LuaHelper(LibModel& libModel, LibProcessor& libProcessor, ConfigQueryHelpers& configQueryHelpers,
                     LaunchOptions& launchOptions, LoggerOf<LuaHelper>& logger, Lazy<AppViews>& appViews,
                     PlayerPrefsManager& playerPrefsManager, Lazy<PopupsManager>& popupsManager,
                     MicroPassFactory& microPassToolFactory, Lazy<AbTestHelper>& abTestHelper)
    : _libModel(libModel)
    , _libProcessor(libProcessor)
    , _configQueryHelpers(configQueryHelpers)
    , _launchOptions(launchOptions)
    , _logger(logger)
    , _appViews(appViews)
    , _playerPrefsManager(playerPrefsManager)
    , _popupsManager(popupsManager)
    , _microPassToolFactory(microPassToolFactory)
    , _abTestHelper(abTestHelper) {
    // The loop is not waited for; it runs beside this object until _life is cancelled.
    StartLuaTicking().Forget();
    UpdateStats();
    // The condition is asked again as scripts print, because dry mode comes and goes.
    _luaScript.SuppressPrintWhile([this] { return IgnoreLuaPrint(); });
}

LuaHelper::~LuaHelper() {
    _life.Cancel();
    _statsRun.Cancel();
}

void LuaHelper::Dispose() {
    // Both loops are stopped before the host is disposed of, so that no further tick reaches it.
    _life.Cancel();
    _statsRun.Cancel();
    _luaScript.Dispose();
}

// Code

void LuaHelper::Run(std::string_view code, std::string_view chunkName) {
    // The code may define its functions anew.
    _luaFunctionsCache.clear();
    _luaScript.Run(code, chunkName);
}

void LuaHelper::Init(std::string_view luaCode, std::string_view luaConfig) {
    _logger.Write(LogLevel::Debug, "Init");
    // Without main code neither the configuration is run nor the client's functions are bound, and
    // what was loaded before stays as it is.
    if (luaCode.empty()) return _logger.Write(LogLevel::Information, "Lua code empty");
    try {
        const Stopwatch watch;
        _logger.Write(LogLevel::Information, "Parsing script");
        Run(luaCode, MainChunkName);
        _logger.Write(LogLevel::Information, nullptr, "Script loaded in {0}ms", watch.Milliseconds());
        UpdateGlobalBindings(luaConfig);
    } catch (const std::exception&) {
        _logger.Write(LogLevel::Error, "Error executing the main lua config file", std::current_exception());
        // Thrown on so that LuaConfigLoader makes its loaders forget the code and a later answer
        // of the server loads it again.
        throw;
    }
}

// Expects Init to have run, because tutorial code may use the main code's globals and the client's
// functions as soon as it starts.
void LuaHelper::InitTutorials(std::string_view luaCode) {
    _logger.Write(LogLevel::Debug, "Load tutorials code");
    try {
        Run(luaCode, TutorialChunkName);
    } catch (const std::exception&) {
        _logger.Write(LogLevel::Error, ErrorMessage(std::current_exception()));
        throw;
    }
}

void LuaHelper::UpdateGlobalBindings(std::string_view luaConfig) {
    if (luaConfig.empty()) {
        // When the server lists no configuration script, the table is built from the configuration
        // the client already holds.
        _luaScript.SetGlobal("global_config", GetConfig());
    } else {
        const Stopwatch watch;
        Run(luaConfig, ConfigChunkName);
        _logger.Write(LogLevel::Information, nullptr, "Config loaded into lua in {0}ms", watch.Milliseconds());
    }
    _luaScript.SetGlobal("is_server", false);
    // Scripts of the server may look for it.
    _luaScript.SetGlobal("package.preload", "");
    // The functions are bound after the main code and the configuration have run. On a first load
    // the top level of those chunks therefore cannot call them, while functions they define can do
    // so later.
    BindWorld();
    BindOpponent();
    BindQuestions();
    BindCommands();
    BindScreens();
}

Ref<ScriptTable> LuaHelper::GetConfig() {
    const Stopwatch watch;
    Ref<ScriptTable> table = LuaTableFromDictionary(_configQueryHelpers.GetConfigs(), _luaScript.NewTable());
    _logger.Write(LogLevel::Information, nullptr, "Converted config to luatable in {0} ms", watch.Milliseconds());
    return table;
}

// The program may end during a wait: then nothing of this object is there any more.
Task<> LuaHelper::StartLuaTicking() {
    // The token is copied into the coroutine because _life may be gone after a wait.
    const CancellationToken life = _life.Token();
    try {
        while (true) {
            _luaScript.Tick();
            // Quietly reports a cancelled wait as true instead of throwing. The loop then returns
            // without touching a member.
            if (co_await Frame::Delay(SecondsBetweenTicks, TimeKind::Game, life).Quietly()) co_return;
            if (co_await Frame::Reach(FramePhase::EndOfFrame, life).Quietly()) co_return;
        }
    } catch (const std::exception&) {
        // The loop stands inside the try, so an error in a tick ends the ticking and is logged
        // once.
        _logger.Write(LogLevel::Error, "Error while ticking lua", std::current_exception());
    }
}

// Calls

std::vector<Value> LuaHelper::CallFunctionInternal(std::string_view function, const Params& params) {
    const Params arguments = ConvertParamsForLua(params);
    auto known = _luaFunctionsCache.find(function);
    // An entry may hold null from an earlier failed search. It is searched for again, since the
    // function may have been defined in the meantime.
    if (known == _luaFunctionsCache.end() || !known->second) {
        Value found = _luaScript.Global(function);
        const size_t dot = function.find('.');
        // A function such as "zo.getCards" may also stand in the table "zo".
        if (found.IsNone() && dot != function.npos) {
            // The name is split at its first dot, so "a.b.c" is looked for as "b.c" in the table
            // "a".
            if (const auto table = Ref(_luaScript.Global(function.substr(0, dot)).AsObject<ScriptTable>()))
                found = table->Get(function.substr(dot + 1));
        }
        // A global that is not a function is stored as null and reported below as not found.
        known = _luaFunctionsCache.insert_or_assign(std::string(function), Ref(found.AsObject<ScriptFunction>())).first;
    }
    // The reference is kept because a script may load code, which empties the cache.
    const Ref<ScriptFunction> called = known->second;
    if (!called) throw NoSuchFunction("Lua function \"" + std::string(function) + "\" not found");
    return called->Call(arguments);
}

// Leaves an error with a code to the caller and shows no popup. A null result without an error
// means that the function returned nothing or failed in a way that is already logged.
Ref<Dictionary> LuaHelper::CallFunction(std::string_view function, std::optional<LuaError>& error,
                                        const Params& params) {
    bool isBroken = false;
    return CallTimed(function, error, params, isBroken);
}

// The result is null when the call failed or returned no values, and an empty dictionary when its
// first value is not a table. The flag isBroken is written on failure alone, so the caller has to
// set it to false beforehand.
Ref<Dictionary> LuaHelper::CallTimed(std::string_view function, std::optional<LuaError>& error, const Params& params,
                                     bool& isBroken) {
    error.reset();
    const Stopwatch watch;
    Ref<Dictionary> result;
    try {
        const std::vector<Value> results = CallFunctionInternal(function, params);
        if (!results.empty()) {
            auto answer = New<Dictionary>();
            FillResult(results, *answer);
            result = answer;
        }
    } catch (const std::exception& raised) {
        const std::string message = ErrorMessage(std::current_exception());
        error = LuaError::CreateFromMessage(message);
        // An error with a code is an answer of the script, and a missing function has done
        // nothing. Any other failure may have stopped the script halfway.
        isBroken = !error && !dynamic_cast<const NoSuchFunction*>(&raised);
        if (!error) LogPlainError(LogLevel::Error, function, params, message);
    }
    // Failed calls are counted too, with the time they took to fail.
    AddLuaFunctionStat(function, watch.Milliseconds());
    return result;
}

// For callers that do not handle errors: one with a code is logged and shown here, and the result
// is then null.
Ref<Dictionary> LuaHelper::CallFunction(std::string_view function, const Params& params) {
    std::optional<LuaError> error;
    Ref<Dictionary> result = CallFunction(function, error, params);
    if (error) {
        _logger.Write(LogLevel::Information, nullptr, "LuaError: {0}", error->StackTrace);
        ShowErrorPopup(*error, function, params);
    }
    return result;
}

// Hands the first returned table to read, which is not called if there is none. Since read runs
// inside the try, an exception from it is reported like an error of the script.
void LuaHelper::CallTyped(std::string_view function, std::optional<LuaError>* error, const Params& params,
                          const TableReader& read) {
    try {
        const std::vector<Value> results = CallFunctionInternal(function, params);
        const auto* table = results.empty() ? nullptr : results.front().AsObject<ScriptTable>();
        if (table) read(*table);
    } catch (const std::exception&) {
        const std::string message = ErrorMessage(std::current_exception());
        std::optional<LuaError> raised = LuaError::CreateFromMessage(message);
        // A caller that passes error gets those with a code and decides for itself, while others
        // are logged and leave it empty. Without it both kinds are logged as warnings and shown.
        if (error) {
            if (!raised) LogPlainError(LogLevel::Error, function, params, message);
            *error = std::move(raised);
        } else if (raised) {
            _logger.Write(LogLevel::Warning, nullptr, "LuaError: {0}", raised->StackTrace);
            ShowErrorPopup(*raised, function, params);
        } else {
            LogPlainError(LogLevel::Warning, function, params, message);
            ShowErrorPopup(message);
        }
    }
}

void LuaHelper::LogPlainError(LogLevel level, std::string_view function, const Params& params,
                              std::string_view message) {
    _logger.Write(level, nullptr, "Function: {0}, Params: {1}, LuaError: {2}", function, JsonOf(params), message);
}

void LuaHelper::ShowErrorPopup(const LuaError& error, std::string_view function, const Params& params) {
    std::string text = "LuaError: " + error.Code + "\nLua function: " + std::string(function);
    if (!params.empty()) text += "\nCall parameters:";
    // Dictionaries are shown as JSON and other values after a dash, so the number 5 appears as
    // "-5".
    for (const Value& each : params) text += "\n" + (each.AsDictionary() ? Json::Write(each) : "-" + each.ToText());
    ShowErrorPopup(text);
}

void LuaHelper::ShowErrorPopup(const std::string& text) {
    // Players on other servers see nothing; for them the log entry of the caller is all that
    // remains.
    if (!Feature::TestServer()) return;
    const auto button = New<PopupButton>();
    button->text = "Send logs";
    button->clickCallback = [this] { SendLogs(); };
    const auto popup = New<PopupParameters>();
    popup->title = "Call lua function failed!";
    popup->description = text;
    popup->description_alignment = TextAnchor::MiddleLeft;
    popup->buttons = {button};
    _popupsManager.Get().ShowPopups({popup}).Forget();
}

void LuaHelper::SendLogs() {
    StaticDependenciesHolder::SupportManager->ComposeSupportMessage(false, "", "", "", true).Forget();
}

// The rules' modifier

Ref<Dictionary> LuaHelper::Execute(Dictionary& params, Dictionary& cmd) {
    const Value* named = params.Find("lua_function");
    // An entry that is present but has no value means that there is no function to call, which is
    // not an error.
    if (named && named->IsNone()) return nullptr;
    const std::string function = named ? named->ToText() : "";
    try {
        // The parameters are wrapped without copying, and Answer relies on the first of them being
        // a dictionary.
        return Answer(function, {Value(Ref(&params))}, cmd);
    } catch (const std::exception&) {
        _logger.Write(LogLevel::Error, std::current_exception(), "function: {0}", function);
        // CallTimed already catches what the script raises, so this covers the steps around it,
        // such as copying the command. The message goes out under "code", where the caller finds
        // other errors too.
        return New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{
            {"code", ErrorMessage(std::current_exception())}});
    }
}

// Null means that there is nothing to report, and a dictionary goes back to the rules as the
// answer.
Ref<Dictionary> LuaHelper::Answer(std::string_view function, const Params& params, Dictionary& cmd) {
    std::optional<LuaError> error;
    Ref<Dictionary> answer;
    bool isBroken = false;
    {
        // The block ends before anything is written to the command. If the values were put back
        // later, they would overwrite those that the script sets through "action_params". The copy
        // below is made after they are taken out, so the script does not see them.
        const HeldBack heldBack(cmd, *params.front().AsDictionary());
        const Value copy = JsonUtils::ToObject(Ref(&cmd)); // The script never gets the command itself.
        answer = CallTimed(function, error, {params.front(), copy}, isBroken);
    }
    // What the script has done before it broke must not stay.
    if (isBroken) return rules::Failure(GlobalConstants::ActionsErrorsCodes::BadAction);
    if (error) {
        // Errors with a code are not logged in dry mode, where actions are merely tried out.
        if (!_libModel.DryMode) _logger.Write(LogLevel::Error, error->StackTrace);
        // An error may carry "action_params" as well: they go into the command, and the error is
        // still returned. Its Params are not null, because CreateFromMessage makes an error only
        // from a dictionary.
        AddActionParamsToCmd(cmd, *error->Params);
        return error->Params;
    }
    if (!answer || answer->Count() == 0) return nullptr;
    // With this mark the whole answer is stored under "result" and nothing is reported, whatever
    // else it contains.
    if (!(*answer)["no_err_copy_to_cmd"].IsNone()) {
        cmd.Set("result", answer);
        return nullptr;
    }
    // An answer of {"action_params": {"gold": 5}} sets gold to 5 in the command and gives null;
    // one without "action_params" is returned as it is.
    return AddActionParamsToCmd(cmd, *answer) ? nullptr : answer;
}

bool LuaHelper::AddActionParamsToCmd(Dictionary& cmd, const Dictionary& from) {
    const Ref<Dictionary> added = from["action_params"].AsDictionary();
    if (!added) return false;
    // Values the command already has under these keys are replaced.
    for (const auto& [key, value] : *added) cmd.Set(key, value);
    return true;
}

// Statistics

void LuaHelper::AddLuaFunctionStat(std::string_view function, int64_t ms) {
    // Counts even while printing is off; the setting decides only whether the loop reports.
    _luaFunctionsStat[std::string(function)].AddValue(ms);
}

void LuaHelper::SetLuaStats(bool isOn) {
    _playerPrefsManager.SetInt(LuaStatsPrefs, isOn ? 1 : 0);
    _playerPrefsManager.Save();
    // The setting is stored first because UpdateStats reads it back from there.
    UpdateStats();
}

void LuaHelper::UpdateStats() {
    // The restarted source gives the new loop its own token and ends the former one, so that two
    // loops do not print side by side.
    const CancellationToken token = _statsRun.Restart();
    // Set before DebugPrintStat starts, which reads it once to decide whether to run at all.
    _luaStats = _playerPrefsManager.GetInt(LuaStatsPrefs, 0) == 1;
    _luaFunctionsStat.Clear();
    DebugPrintStat(token).Forget();
}

Task<> LuaHelper::DebugPrintStat(CancellationToken token) {
    if (!_luaStats) {
        _logger.Write(LogLevel::Information, "Will not print lua functions stat");
        co_return;
    }
    // The first round comes without a wait. A cancelled wait ends the loop before it reads a
    // member again, as this object may be gone by then.
    do {
        std::vector<std::pair<std::string, LuaFunctionStat>> slowest(_luaFunctionsStat.begin(),
                                                                     _luaFunctionsStat.end());
        // Sorts by total time, not by the slowest call: 100 calls of 3 ms come before one of 200
        // ms. Functions with equal sums keep their order.
        std::ranges::stable_sort(slowest, std::greater(), [](const auto& each) { return each.second.SumMs; });
        std::string text = "LUA FUNCTIONS STAT";
        for (const auto& [function, stat] : slowest) text += Format("\n{0}: {1}", function, stat.ToString());
        if (!slowest.empty()) _logger.Write(LogLevel::Information, text);
    } while (!co_await Frame::Delay(SecondsBetweenPrints, TimeKind::Game, token).Quietly());
}

bool LuaHelper::IgnoreLuaPrint() const {
    // Actions are tried in dry mode before they are really executed, so their prints would
    // otherwise appear more than once.
    return _libModel.DryMode;
}

static const RegisteredService<LuaHelper> service;

} // namespace orvanta
