// What scripts see of the client. Each function reads the services anew, so it fits whatever map and tool are shown.
#include "scripting/lua/LuaHelper.h"
#include "app/root/AppViews.h"
#include "battle/objects/MapObject.h"
#include "config/AbTestHelper.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "core/values/MersenneTwister.h"
#include "engine/base/ClassName.h"
#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "platform/account/UserInfo.h"
#include "platform/links/LaunchOptions.h"
#include "sync/commands/BasicAction.h"
#include "sync/commands/BuildingActions.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Tools.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/micropass/MicroPassTool.h"
#include "ui/forms/FormUtility.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {
namespace {

using Key = std::string_view; // any text of a script

// CanBuild tries this building code with an action of its own instead of BuildAction.
constexpr int32_t GalacticPort = 32101;

// Takes a non-empty answer of the dry run as a refusal; the reason in it is dropped.
bool IsRefused(ActionBase& action) {
    return !action.DryRun().empty();
}

MainBuilderTool* HomeTool(const AppViews& views) { // none while another root tool is at work
    const BuilderMapView* home = views.CityMapView();
    // The cast gives null both for no active tool and for a tool of another class. The pointer
    // does not own the tool, so callers use it at once and do not store it.
    return home ? dynamic_cast<MainBuilderTool*>(home->ActiveTool().get()) : nullptr;
}

// Scripts name the state before the object, while BasicAction takes the object first. Without a
// table the action gets empty parameters, not null.
Ref<BasicAction> ActionOf(Key name, int32_t code, int32_t state, int32_t objectId, const Ref<ScriptTable>& table) {
    const auto parameters = New<Dictionary>();
    if (table) LuaHelper::LuaTableToDictionary(*table, *parameters);
    return New<BasicAction>(code, objectId, state, parameters, name);
}

} // namespace

void LuaHelper::BindWorld() {
    ScriptHost& script = _luaScript;
    script.SetFunction("model_set", [this](Key section, Key object, Key key, int32_t value) {
        _libModel.Set(section, object, key, value);
    });
    script.SetFunction("model_get",
                       [this](Key section, Key object, Key key) { return _libModel.Get(section, object, key); });
    script.SetFunction("model_get_part", [this](Key section, Key object) {
        // The script gets a fresh table, so what it writes there does not reach the model; it has
        // to call model_set for that. A null part stays null.
        return LuaTableFromDictionary(_libModel.GetPartWorld(section, object).get());
    });
    // Without an object it gives the section's objects.
    script.SetFunction("model_get_keys", [this](Key section, Key object) {
        return ConvertArrayToLuaTable(_luaScript, _libModel.GetKeys(section, object));
    });
    // Scripts pass makeChanges first, but RemoveKey takes it last.
    script.SetFunction("model_remove_key", [this](bool makeChanges, Key section, Key object, Key key) {
        _libModel.RemoveKey(section, object, key, makeChanges);
    });
}

// These functions mirror those of BindWorld, with the same order of arguments, but work on the
// opponent's side of the model. A change to one set usually belongs in the other too.
void LuaHelper::BindOpponent() {
    ScriptHost& script = _luaScript;
    script.SetFunction("opponent_model_set", [this](Key section, Key object, Key key, int32_t value) {
        _libModel.OpponentSet(section, object, key, value);
    });
    script.SetFunction("opponent_model_get", [this](Key section, Key object, Key key) {
        return _libModel.OpponentGet(section, object, key);
    });
    script.SetFunction("opponent_model_get_part", [this](Key section, Key object) {
        return LuaTableFromDictionary(_libModel.OpponentGetPartWorld(section, object).get());
    });
    script.SetFunction("opponent_model_get_keys", [this](Key section, Key object) {
        return ConvertArrayToLuaTable(_luaScript, _libModel.OpponentGetKeys(section, object));
    });
    script.SetFunction("opponent_model_remove_key", [this](bool makeChanges, Key section, Key object, Key key) {
        _libModel.OpponentRemoveKey(section, object, key, makeChanges);
    });
}

void LuaHelper::BindQuestions() {
    ScriptHost& script = _luaScript;
    script.SetFunction("rnd", [](int64_t seed, int32_t min, int32_t max) {
        // The generator is built anew for each call, so the same seed and range give the same
        // number again; a script that wants a series has to change the seed. The cast keeps the
        // lower 32 bits, so 4294967297 acts as seed 1.
        return MersenneTwister(static_cast<uint32_t>(seed)).Next(min, max);
    });
    script.SetFunction("get_map_ids", [this](int32_t classId) { return GetMapIds(classId); });
    // The client answers yes without looking at any state.
    script.SetFunction("check_action_is_in_state", [] { return true; });
    script.SetFunction("read_remote_config", [this](Key key) { return _libModel.ReadKeyFromRemoteConfig(key); });
    script.SetFunction("get_build_info", [this] {
        Ref<ScriptTable> info = _luaScript.NewTable();
        // Without build settings the number is 0, so the field is present either way.
        info->Set("buildNumber", _launchOptions.BuildSettings ? _launchOptions.BuildSettings->versionNumber : 0);
        info->Set("platform", NameOf(PlatformHelper::currentPlatform()));
        return info;
    });
    script.SetFunction("can_upgrade", [this](int32_t mapId) { return CanUpgrade(mapId); });
    script.SetFunction("can_build", [this](int32_t code) { return CanBuild(code); });
    script.SetFunction("get_user_name", [] { return Holder::UserInfo->userName(); });
}

void LuaHelper::BindCommands() {
    ScriptHost& script = _luaScript;
    script.SetFunction("open_shop",
                       [this](Key category, int32_t classId, Key resource) { OpenShop(category, classId, resource); });
    script.SetFunction("open_micro_pass", [this](int32_t code) { OpenMicroPass(code); });
    script.SetFunction("toggle_micro_pass", [this](int32_t code) { ToggleMicroPass(code); });
    script.SetFunction("set_client_value", [this](Key object, Key key, int32_t value) {
        // Unlike model_set, this goes through an action, and the requests are then processed at
        // once instead of waiting for a later call.
        New<SaveValToModelAction>(object, key, value)->ExecuteImmediate();
        _libProcessor.ProcessRequests(true);
    });
    script.SetFunction("get_client_value", [this](Key object, Key key) {
        return _libModel.GetFromOurWorldNoDry("client_values", object, key);
    });
    script.SetFunction("execute_action_dry_mode",
                       [](Key name, int32_t code, int32_t state, int32_t objectId, Ref<ScriptTable> parameters) {
                           // The script gets the answer of the dry run as it is, where an empty
                           // one means that nothing speaks against the action.
                           return ActionOf(name, code, state, objectId, parameters)->DryRun();
                       });
    script.SetFunction("execute_action",
                       [this](Key name, int32_t code, int32_t state, int32_t objectId, Ref<ScriptTable> parameters) {
                           // Unlike its dry counterpart, this gives nothing back, so a script that
                           // needs to know of a refusal has to ask with execute_action_dry_mode
                           // first.
                           ActionOf(name, code, state, objectId, parameters)->ExecuteImmediate();
                           _libProcessor.ProcessRequests(true);
                       });
}

void LuaHelper::BindScreens() {
    ScriptHost& script = _luaScript;
    script.SetFunction("get_skip_start_tutorial", [this] { return _launchOptions.SkipStartTutorial; });
    // The time is the server's, in seconds, not that of the device.
    script.SetFunction("get_time", [] { return Holder::SyncQueue->ServerTimeSec(); });
    // The flag means two things.
    script.SetFunction("format_seconds", [](int32_t seconds, bool flag, bool twoMax) {
        // With twoMax the flag goes in as the second argument. Without it the flag is the third,
        // and the second is fixed to true.
        return twoMax ? FormUtility::FormatSecondsTwoMaxNoZeros(seconds, flag, true)
                      : FormUtility::FormatSecondsWithoutZeros(seconds, true, flag);
    });
    script.SetFunction("get_localized_value", [](Key key) { return L10N::GetLocalizedOrInputValue(key); });
    script.SetFunction("get_top_tool_name", [] {
        const Ref<ToolBase> top = Holder::ToolsRoot->TopTool();
        const ToolBase* tool = top.get();
        // Taking typeid of the object, not of the pointer, gives the class the tool really has
        // instead of ToolBase. With no tool on top the name is empty.
        return tool ? ClassName(typeid(*tool)) : std::string();
    });
    script.SetFunction("in_ab_test_group", [this](Key key) { return _abTestHelper.Get().HasKey(key); });
}

// Looks through the objects of the home map and lists the ids of those with this class. When the
// home map is not there the script gets an empty table, not null, so it can loop over the result
// without a check.
Ref<ScriptTable> LuaHelper::GetMapIds(int32_t classId) {
    std::vector<int32_t> ids;
    if (const BuilderMapView* home = _appViews.Get().CityMapView())
        for (const auto& [id, object] : home->MapObjectsGeneral)
            if (object && object->ClassId() == classId) ids.push_back(id);
    return ConvertArrayToLuaTable(_luaScript, ids);
}

bool LuaHelper::CanUpgrade(int32_t mapId) {
    const auto read = [this](int32_t id, Key key) { return _libModel.Get(WorldSections::Map, IntKey(id), key); };
    // An object with a research takes its code and state from the research's entry, though the
    // action still names the object itself. If object 7 has research_id 40, both values are read
    // from entry 40 and the action is tried on 7; with research_id 0 they are read from entry 7.
    const int32_t research = read(mapId, "research_id"), source = research > 0 ? research : mapId;
    return !IsRefused(*New<UpgradeAction>(read(source, "code"), read(source, "state"), mapId));
}

bool LuaHelper::CanBuild(int32_t code) {
    const BuilderMapView* home = _appViews.Get().CityMapView();
    // Without the home map there is no last object id to count on from, so the answer is no.
    if (!home) return false;
    if (code == GalacticPort) return !IsRefused(*New<BuildGalacticPortAction>());
    // The trial needs an id that no object has yet: after a last id of 120 it uses 121. The action
    // is dropped after its dry run.
    const int32_t newId = home->LastObjectId() + 1;
    return !IsRefused(*New<BuildAction>(code, newId, 0, 0, newId));
}

void LuaHelper::OpenShop(Key categoryName, int32_t classId, Key resourceName) {
    const MapView* view = _appViews.Get().GetCurrentMapView();
    // This takes the active tool of whichever map is shown, whereas the micro pass functions
    // insist on the home map.
    const Ref<ToolBase> tool = view ? view->ActiveTool() : nullptr;
    if (!tool) return _logger.Write(LogLevel::Warning, "Can't open shop because active tool is null");
    _logger.Write(LogLevel::Warning, nullptr, "open_shop {0} {1} {2}", categoryName, classId, resourceName);
    const auto category = EnumNamed<ShopCategory>(categoryName);
    // An unknown category ends the call with an error in the log, but an unknown resource does
    // not: it falls back to the default ResourceType and the shop still opens.
    if (!category)
        return _logger.Write(LogLevel::Error, nullptr, "Can't open shop. Unknown category {0}", categoryName);
    tool->OpenShopCategory(*category, classId, EnumNamed<ResourceType>(resourceName).value_or(ResourceType()));
}

void LuaHelper::OpenMicroPass(int32_t code) {
    // A tool from HomeTool implies that the home map is there, so the view handed to the factory
    // is not null. With another root tool at work the call does nothing.
    if (MainBuilderTool* tool = HomeTool(_appViews.Get()))
        tool->AddChildTool(_microPassToolFactory.Create(_appViews.Get().CityMapView(), {code})).Forget();
}

void LuaHelper::ToggleMicroPass(int32_t code) {
    MainBuilderTool* tool = HomeTool(_appViews.Get());
    // This reaches a micro pass tool that is already open somewhere below the home tool. It opens
    // none itself, and without one the call has no effect.
    if (auto* passes = tool ? tool->FindToolInHierarchy<MicroPassTool>() : nullptr) passes->ToggleMicroPass(code);
}

} // namespace orvanta
