// What a command does to the screen: dialogs, tools, forms and web pages. Nothing here touches the world, and a dry run
// shows nothing.

#include "model/modifiers/LibModifiers.h"
#include "app/managers/BrowserManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/Alignment.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Regex.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Accounts.h"
#include "localisation/L10N.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"
#include "platform/social/Social.h"
#include "platform/social/SocialHelpers.h"
#include "tools/battle/ScanAndHistoryTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/squad/SquadInfoTool.h"
#include "tools/zerg/RuzozBaseTool.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using namespace rules;

// The flag belongs to the model, so each handler that must stay silent in a dry run has to ask for
// it itself, directly or through BaseTool.
static bool IsDryRun() {
    return StaticDependenciesHolder::LibModel->DryMode;
}

// The open base's tool, whatever kind it is; none without a base.
static Ref<ToolBase> CityTool() {
    const BuilderMapView* city = StaticDependenciesHolder::AppViews->CityMapView();
    return city != nullptr ? city->ActiveTool() : nullptr;
}

// Stricter than CityTool: a base view may exist while the application is in another state, and
// then this gives no tool.
static Ref<ToolBase> ToolInBase() {
    return StaticDependenciesHolder::AppGlobalState->AppState == AppState::Builder ? CityTool() : nullptr;
}

// The home base's or the zerg base's own tool.
static Ref<ToolBase> BaseTool() {
    // The dry run is folded into the missing tool, so callers need only one test for null. The
    // tool must also be one of the two base kinds, otherwise the caller does nothing.
    Ref<ToolBase> tool = IsDryRun() ? nullptr : CityTool();
    const bool isBase = As<MainBuilderTool>(tool.get()) != nullptr || As<RuzozBaseTool>(tool.get()) != nullptr;
    return isBase ? tool : nullptr;
}

// Whatever the action throws ends up in the log, so a screen that fails to open does not fail the
// command. A return inside the action leaves only the lambda, and the handler still goes on to its
// own return.
static void LoggingErrors(const std::function<void()>& action) {
    try {
        action();
    } catch (...) {
        zoLog::Error(std::current_exception());
    }
}

Ref<Dictionary> LibModifiers::open_shop_category(Dictionary& params, Dictionary&, const Dictionary*) {
    LoggingErrors([&] {
        const std::string name = TextIn(params, "p1", "");
        // The tool is looked up before the name is parsed, so a wrong category name is reported
        // only when there is a base tool to open it, and not in a dry run.
        const auto tool = name.empty() ? nullptr : BaseTool();
        if (!tool) {
            return;
        }
        const auto category = EnumNamedAnyCase<ShopCategory>(name);
        if (!category) {
            // LoggingErrors catches this, so the command sees no failure.
            throw ConversionError("\"" + name + "\" is no shop category");
        }
        tool->OpenShopCategory(*category);
    });
    return nullptr;
}

Ref<Dictionary> LibModifiers::open_battle_history(Dictionary&, Dictionary&, const Dictionary*) {
    if (const auto tool = BaseTool()) {
        ScanAndHistoryTool::ResetHistoryMode();
        tool->OnBattleDefence();
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::open_friends_form(Dictionary&, Dictionary&, const Dictionary*) {
    LoggingErrors([] {
        if (const auto tool = BaseTool()) {
            tool->OpenFriendsForm();
        }
    });
    return nullptr;
}

Ref<Dictionary> LibModifiers::name_base(Dictionary&, Dictionary&, const Dictionary*) {
    LoggingErrors([] {
        if (const auto tool = BaseTool()) {
            tool->OpenLoginCheck();
        }
    });
    return nullptr;
}

// One line of a script: n>Commander:left:Hello(Go;close_message&delay*delay of the handler)
static Ref<Dictionary> DialogOf(const std::string& line, bool isLast) {
    // For n>Commander:left:Hello(Go;close_message&2*1) the groups are n, >, Commander, left,
    // Hello, Go, close_message, 2 and 1. The lazy groups stop at the first separator that lets the
    // rest match, so text before the first colon is taken as the avatar name. Without brackets the
    // text runs to the end of the line. A line with neither < nor > does not match and gives no
    // dialog.
    static const Regex pattern(
        R"((?<new_dialog>(\bn\b)?)(?<avatarposition>[<>])((?<avatarname>(.*?))[:])?(\s*(?<alignment>[a-z]*?)[:])?\s*)"
        R"((?<text>.*?)(((\()(?<buttontext>.*?)([;](?<handler_name>.*?))?([\&](?<delay>.*?))?)"
        R"(([\*](?<handler_delay>.*?))?(\)))|$))");
    const RegexMatch match = pattern.First(line);
    if (!match) {
        return nullptr;
    }
    const auto group = [&match](std::string_view name) { return std::string(match.Group(name).value_or("")); };
    const std::string button = group("buttontext");
    const auto handler = match.Group("handler_name");
    // Missing parts get defaults here: the button reads CONTINUE, an unknown or absent alignment
    // becomes center, and a button of "-" turns the continue button off. Without a handler, the
    // last line of the script closes the message and an earlier one moves on to the next.
    auto dialog = Record({{"form", "UIFormTutorial"},
                          {"description", group("text")},
                          {"new_dialog", !group("new_dialog").empty()},
                          {"button", button.empty() ? "CONTINUE" : button},
                          {"continue_btn_active", button != "-"},
                          {"alignment", EnumNamed<Alignment>(group("alignment")).value_or(Alignment::center)},
                          {"on_button", handler  ? std::string(*handler)
                                        : isLast ? "close_message"
                                                 : "next_message"},
                          {"avatar", group("avatarname")},
                          {"position", group("avatarposition") == ">" ? "right" : "left"},
                          {"dont_localize", true}});
    // A delay is set only when the line names one, and it stays text as written. Otherwise the key
    // is absent from the dialog.
    for (const std::string_view name : {"delay", "handler_delay"}) {
        if (const auto delay = match.Group(name)) {
            dialog->Set(name, *delay);
        }
    }
    return dialog;
}

Ref<Dictionary> LibModifiers::show_dialogs(Dictionary& params, Dictionary& cmd, const Dictionary* item) {
    if (IsDryRun()) {
        return nullptr;
    }
    const std::string scenario = TextIn(params, "scenario", "");
    const std::string script = L10N::GetLocalizedL10NInfo(scenario, false, false);
    // An empty script must give no lines at all, so that the fallback below gets its chance.
    const std::vector<std::string> lines = script.empty() ? std::vector<std::string>() : Strings::Split(script, '\n');
    bool shown = false;
    for (size_t i = 0; i < lines.size(); ++i) {
        const auto dialog = DialogOf(lines[i], i + 1 == lines.size());
        if (!dialog) {
            continue;
        }
        dialog->Set("id", Int(params, "id", 0));
        dialog->Set("msg_code", scenario + "_" + std::to_string(i));
        show_message(*dialog, cmd, item);
        shown = true;
    }
    const std::string fallback = TextIn(params, "fallback_method", "");
    // The fallback runs only when not a single line became a dialog, a method is named and the
    // base is the current state. It receives the whole parameters of this modifier.
    if (const auto tool = shown || fallback.empty() ? nullptr : ToolInBase()) {
        tool->InvokeMethod(fallback, &params);
    }
    return nullptr;
}

// The first nonzero key decides, in the order id, class, code, and zero counts as not given. With
// obj_id 5 and obj_code 300 only object 5 is looked for, and the code is not tried when it is
// missing.
static MapObject* FindObject(const MapView& view, const Dictionary& params) {
    if (const int32_t id = Int(params, "obj_id", 0); id != 0) {
        return view.FindObjectById(id);
    }
    if (const int32_t classId = Int(params, "obj_class", 0); classId != 0) {
        return view.FindFirstObjectByClass(classId);
    }
    const int32_t code = Int(params, "obj_code", 0);
    return code != 0 ? view.FindFirstObjectByCode(code, false) : nullptr;
}

Ref<Dictionary> LibModifiers::select_obj_and_action(Dictionary& params, Dictionary&, const Dictionary*) {
    const Ref<ToolBase> active = IsDryRun() ? nullptr : ToolInBase();
    auto* tool = As<MainBuilderTool>(active.get());
    // The view can be dereferenced because a tool is only found through an existing one. The raw
    // tool pointer comes from active, which has to stay in scope until the end.
    MapObject* object =
        tool != nullptr ? FindObject(*StaticDependenciesHolder::AppViews->CityMapView(), params) : nullptr;
    if (object == nullptr) {
        return nullptr;
    }
    // The old child goes first, and the child is read again after the selection, since it is the
    // new one that must get the action. If that child is not a SelectObjectTool, the object stays
    // selected and no action is clicked.
    tool->RemoveChildTool(false);
    tool->AddSelectedTool(&*object, false, Int2(0, 0));
    const Ref<ToolBase> child = tool->ChildTool();
    if (auto* selection = As<SelectObjectTool>(child.get())) {
        if (const std::string action = TextIn(params, "highlight_action", ""); !action.empty()) {
            selection->HighlightAction(action);
        }
        selection->ActionClickedHandler(TextIn(params, "obj_action", "0"));
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::invoke_tool_method_no_prms(Dictionary& params, Dictionary&, const Dictionary*) {
    const std::string method = TextIn(params, "method", "");
    const auto tool = IsDryRun() || method.empty() ? nullptr : ToolInBase();
    if (!tool) {
        return nullptr;
    }
    // Both calls take the same method name and child flag. gui_handler only chooses which way the
    // tool is asked, and by default the child tool is removed.
    const bool removeChild = Bool(params, "remove_child_tool", true);
    if (Bool(params, "gui_handler", false)) {
        tool->InvokeMethodNullParams(method, removeChild);
    } else {
        tool->InvokeMethodNoParams(method, removeChild);
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::push_form_button(Dictionary& params, Dictionary&, const Dictionary*) {
    const std::string form = TextIn(params, "form_name", ""), widget = TextIn(params, "widget_name", "");
    const std::string name = TextIn(params, "tool_name", "");
    Ref<ToolBase> tool = IsDryRun() || form.empty() || widget.empty() ? nullptr : ToolInBase();
    // Walks down from the active tool through its children until the log tag equals tool_name. If
    // the chain ends first, tool is null and nothing is pushed. An empty name means the active
    // tool itself.
    while (tool && !name.empty() && LogTag(tool.get()).Text() != name) {
        tool = tool->ChildTool();
    }
    if (tool) {
        tool->PushFormWidget(form, widget);
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::show_message_tool(Dictionary& params, Dictionary&, const Dictionary*) {
    if (const auto tool = IsDryRun() ? nullptr : ToolInBase()) {
        tool->ShowMessage(L10N::GetLocalizedL10NInfo(TextIn(params, "message", ""), false, false));
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::open_squad_info(Dictionary& params, Dictionary&, const Dictionary*) {
    const auto squad = TryInt(params["squad_id"]);
    // Uses CityTool, so the application state is not checked here, and a missing or non-numeric
    // squad_id ends it before a tool is asked for.
    const auto tool = IsDryRun() || !squad ? nullptr : CityTool();
    if (As<MainBuilderTool>(tool.get()) != nullptr) {
        // The squad tool is hung under the deepest child, so the tools already open stay in place.
        // The handler does not wait for it to finish opening.
        const auto last = tool->GetLatestChildOrOurself();
        last->AddChildTool(SquadInfoTool::Create(last->View(), *squad)).Forget();
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::open_url(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const std::string url = TextIn(params, "url", "");
    if (IsDryRun() || url.empty()) {
        return nullptr;
    }
    const Dictionary* inbox = cmd["inbox_params"].AsDictionary();
    // Only an app_open_url that parses as true inside inbox_params counts as outside. A command
    // without inbox_params, or with other text there, passes true as the second argument.
    const bool outside = inbox != nullptr && Strings::ParseBool((*inbox)["app_open_url"].ToText()) == true;
    StaticDependenciesHolder::BrowserManager->OpenURL(url, !outside);
    return nullptr;
}

// These two also in a dry run.
Ref<Dictionary> LibModifiers::social_join_community(Dictionary&, Dictionary&, const Dictionary*) {
    StaticDependenciesHolder::SocialHelpers->JoinCommunity().Forget();
    return nullptr;
}

Ref<Dictionary> LibModifiers::social_add_to_favorite(Dictionary&, Dictionary&, const Dictionary*) {
    StaticDependenciesHolder::SocialHelpers->AddToFavorite().Forget();
    return nullptr;
}

// Both strings are taken by value, because the coroutine can go on after the handler has returned
// and its temporaries are gone. Errors are caught here since the caller forgets the task and
// nobody else would receive them.
static Task<> IncrementEvent(std::string eventId, std::string value) {
    try {
        const auto number = Strings::ParseLong(value);
        // The range is checked before the cast to 32 unsigned bits, where -1 would turn into
        // 4294967295. Text that is no number, and numbers outside the range, are dropped without a
        // log line.
        if (co_await StaticDependenciesHolder::Social->IsGooglePlayServicesLoggedIn() && number && *number >= 0 &&
            *number <= UINT32_MAX) {
            StaticDependenciesHolder::Social->IncrementEvent(eventId, static_cast<uint32_t>(*number));
        }
    } catch (...) {
        zoLog::Error(std::current_exception());
    }
}

Ref<Dictionary> LibModifiers::gpgs_increment_event(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    // A command can switch the counting off with gpgs_increment set to false. Without that key it
    // is on.
    if (!IsDryRun() && Bool(cmd, "gpgs_increment", true)) {
        IncrementEvent(TextIn(params, "event_id", ""), TextIn(params, "value", "")).Forget();
    }
    return nullptr;
}

} // namespace orvanta
