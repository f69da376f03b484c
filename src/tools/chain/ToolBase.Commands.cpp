/*
 * Carries out the commands that a tool gets by method name or by direct call: quests, checks,
 * messages, popups, other screens and simulated clicks. Calls by name go through ClassInfo, so the
 * names of the methods reached that way are part of their contract and can't be changed alone.
 * Game commands run through ExecuteAction, which can show the reason for a failure; an empty
 * result means success, for dry runs as well. Methods that open a screen often close the message
 * and remove the child tool first, because the new tool is to take that place.
 */
#include "tools/chain/ToolBase.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/MessagesManager.h"
#include "app/root/AppViews.h"
#include "app/signals/EconomySignals.h"
#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/PointerData.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "platform/account/UserInfo.h"
#include "platform/ads/RewardedVideoManager.h"
#include "sync/commands/PassActions.h"
#include "sync/commands/QuestActions.h"
#include "sync/commands/RaidActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/PopupParameters.h"
#include "tools/battle/ScanAndHistoryTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/hud/PopupInfoTool.h"
#include "tools/leaderboards/TopTool.h"
#include "tools/profile/LoginInputTool.h"
#include "tools/settings/SettingsTool.h"
#include "tools/shop/VideoAdsTool.h"
#include "ui/controls/UITrigger.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/story/UIFormCutScene.h"
#include "ui/story/UIFormTutorial.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"

namespace orvanta {

using Values = DictionaryUtils;

// ---- Calling by name

void ToolBase::InvokeMethod(std::string_view methodName, Ref<Dictionary> params) {
    // Null parameters still travel as one empty Value, so the method must take one argument.
    // InvokeMethodNoParams passes none at all.
    ClassInfo::Call(*this, methodName, std::array{params ? Value(params) : Value()});
}

void ToolBase::InvokeMethodNoParams(std::string_view methodName, bool removeChildTool) {
    // The child goes before the call, since the called method may open a new one that has to stay.
    if (removeChildTool) RemoveChildTool(false);
    ClassInfo::Call(*this, methodName, {});
}

void ToolBase::InvokeMethodNullParams(std::string_view methodName, bool removeChildTool) {
    if (removeChildTool) RemoveChildTool(false);
    InvokeMethod(methodName, nullptr);
}

Value ToolBase::InvokeMethodNoParamsWithReturnValue(std::string_view methodName) {
    // Remains a default Value if the call stores nothing in it.
    Value result;
    ClassInfo::Call(*this, methodName, {}, &result);
    return result;
}

void ToolBase::OkFormWithParamsHandler(const UIEventArgs& args) {
    const auto* named = dynamic_cast<const UIEventArgsWithTwoObj*>(&args);
    // The method is called only if the first parameter is text and the second a dictionary.
    // OkClicked follows in either case, so the form's normal confirmation is never skipped.
    if (named && named->param1.AsText() && named->param2.AsDictionary())
        InvokeMethod(*named->param1.AsText(), named->param2.AsDictionary());
    OkClicked(args);
}

void ToolBase::CloseFormWithParamsHandler(const UIEventArgs&) {
    zoLog::Warn(this, "CloseFormWithParamsHandler");
    OnCloseMessage();
}

// ---- Quests

static std::optional<int32_t> QuestIdIn(const Dictionary* params) {
    const Value* id = params ? params->Find("id") : nullptr;
    // The id goes through text, so that the number 42 and the text "42" both give 42.
    return id ? std::optional(Value(id->ToText()).ToInt()) : std::nullopt;
}

static void WaitForTheServer() {
    Holder::AppViews->DisableViews();
    Holder::BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, /*showButton=*/true,
                                             /*isScan=*/false);
}

void ToolBase::execute_quest(const Dictionary* params) {
    const std::optional<int32_t> id = QuestIdIn(params);
    if (!id) return;
    const bool hasRun = ExecuteQuestWithId(*id);
    // The message closes whether or not the quest has run. The waiting screen needs a success and
    // the mere presence of its key, whose value isn't read; ExecuteQuestOnStart, in contrast,
    // wants a value of 1. `params` can't be null here, as an id was found in it.
    OnCloseMessage();
    if (hasRun && params->Contains("show_blur_screen")) WaitForTheServer();
}

void ToolBase::quest_reward(const Dictionary* params) {
    const std::optional<int32_t> id = QuestIdIn(params);
    if (!id) return;
    ExecuteAction(New<GetQuestRewardAction>(*id), /*showMessage=*/true);
    OnCloseMessage();
}

bool ToolBase::ExecuteQuestWithId(int32_t id) {
    // Taken before the command runs, so the signal carries the moment at which execution began,
    // not the one at which it ended.
    const float startTime = Time::Real();
    if (!ExecuteAction(New<ExecuteQuestAction>(id), /*showMessage=*/true)) return false;
    Holder::Signals->Fire(QuestExecutedSignal{id, startTime});
    return true;
}

void ToolBase::ExecuteQuestOnStart() {
    const auto setting = [](std::string_view key) {
        return Holder::LibModel->Get(WorldSections::User, "execute_quest_on_start", key);
    };
    const int32_t id = setting("quest_id");
    // An id below 1 means that no quest is set. An empty dry-run result says that the quest could
    // already be finished, and then it isn't executed again.
    if (id < 1 || New<FinishQuestAction>(id, Holder::SyncQueue->ServerTimeSec())->DryRun().empty()) return;
    if (ExecuteQuestWithId(id) && setting("show_blur_screen") == 1) WaitForTheServer();
}

// ---- Other commands

bool ToolBase::ExecuteAction(const Ref<ActionBase>& action, bool showMessage) {
    // A null command fails without a message, even if one was asked for, since there is no result
    // to show.
    if (!action) return false;
    if (action->ExecuteAction()) return true;
    if (showMessage) ShowMessage(action->Result);
    return false;
}

void ToolBase::PerformBuildTutorialUnits(int32_t factoryId) {
    ExecuteAction(New<BuildTutorialUnitsAction>(factoryId), /*showMessage=*/true);
}

Ref<ActionBase> ToolBase::CheckPVPAvailable() {
    const auto check = New<CheckCCLvlAction>(ConfigConstants::battle_min_cc_lvl);
    // Only a dry run: the caller gets the command back and reads its Result, which is empty when
    // the requirement is met.
    check->DryRun();
    return check;
}

bool ToolBase::CheckPVP() {
    const Ref<ActionBase> check = CheckPVPAvailable();
    if (check->Result.empty()) return true;
    // The earlier highlight is reset before the dialog sets up its own. The failed check goes
    // along, so the dialog can draw on its result.
    if (_view) _view->ResetHighlightClassAndAction();
    HighlightWithDialog(*check, GlobalConstants::DialogStrings::MultiplayerTitle, /*showArrow=*/false,
                        /*setupHelpDialog=*/true);
    return false;
}

std::string ToolBase::get_user_name() const {
    return Holder::UserInfo->userName();
}

std::string ToolBase::get_bonus_percent() const {
    return std::to_string(Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "bonus_deduva", "bonus_value"));
}

// ---- Messages and popups

void ToolBase::ShowMessage(std::string_view msg, MessageDetailsType type) {
    Holder::MessagesManager->ShowMessage(msg, type);
}

void ToolBase::ClearAllMessages() {
    Holder::MessagesManager->ClearAllMessages();
}

void ToolBase::next_message(const Dictionary*) {
    SetupUIForm<UIFormTutorial>([](UIFormTutorial& form) { form.DequeueParamsAndApply(); });
}

void ToolBase::UpdateCutScene(float delay) {
    SetupUIForm<UIFormCutScene>([delay](UIFormCutScene& form) { form.SetCutScene(delay); });
}

// A name or a number that the enumeration lacks gives its first member.
template <class E> static E MemberIn(const Dictionary* params, std::string_view key) {
    const std::string text = Values::GetValueOrDefault(params, key).ToText();
    // Numbers are tried before names: "2" becomes the member with the value 2, while other text is
    // looked up by name. The check at the end is for numbers without a member, such as 99 in an
    // enumeration of five.
    const std::optional<int32_t> number = Strings::ParseInt(text);
    const E member = number ? E(*number) : EnumNamed<E>(text).value_or(E{});
    return IsDefined(member) ? member : E{};
}

void ToolBase::open_popup(const Dictionary* pars) {
    const auto text = [&](std::string_view key) { return Values::GetValueOrDefault(pars, key).ToText(); };
    OpenPopupInternal(text("title"), text("message"), MemberIn<ContentType>(pars, "buttonContentType"),
                      MemberIn<ResourceType>(pars, "buttonResource"), text("buttonText"),
                      Strings::EqualsAnyCase(text("localized"), "true"),
                      Values::GetBoolOrDefault(pars, "error", false));
}

void ToolBase::OpenPopupInternal(std::string title, std::string message, ContentType buttonContentType,
                                 ResourceType buttonResource, std::string buttonText, bool localized, bool error) {
    // The old message and child are removed before the popup is added, or the removal would hit
    // the popup itself. The texts are passed by value, so they outlast whatever supplied them. The
    // popup gets exactly one button, whatever its text.
    OnCloseMessage();
    RemoveChildTool(false);
    const auto button = New<PopupButton>();
    button->content_type = buttonContentType;
    button->icon_resource_type = buttonResource;
    button->text = std::move(buttonText);
    const auto popup = New<PopupParameters>();
    popup->title = std::move(title);
    popup->description = std::move(message);
    popup->localized = localized;
    popup->error = error;
    popup->buttons = {button};
    AddChildTool(FactorySlot<PopupInfoTool>().Create(View(), popup)).Forget();
}

// ---- Other screens

void ToolBase::open_login(const Dictionary*) {
    OnCloseMessage();
    RemoveChildTool(false);
    AddChildTool(Holder::LoginInputToolFactory.Create(View())).Forget();
}

bool ToolBase::OpenLoginCheck() {
    // Three outcomes: before the end of the tutorial it refuses silently, with a name it agrees,
    // and without one it explains, opens the login and refuses. A caller goes on only after true
    // and has to ask again once a name has been given.
    if (!Holder::LibModel->TutorialCompleted()) return false;
    if (!get_user_name().empty()) return true;
    ShowMessage(L10N::GetLocalizedL10NInfo("name_is_needed"));
    open_login();
    return false;
}

void ToolBase::OpenShopCategory(ShopCategory shopCategory, int32_t scrollToRecomendedObjClassId,
                                ResourceType scrollToResource, const ShopItemPredicate& scrollToItemPredicate) {
    OpenShopCategoryInternal(shopCategory, scrollToRecomendedObjClassId, scrollToResource, /*addChildToTool=*/nullptr,
                             scrollToItemPredicate);
}

void ToolBase::open_supply_category(const Dictionary*) {
    OnCloseMessage();
    OpenShopCategory(ShopCategory::Supply);
}

void ToolBase::open_shop_category(const Dictionary* params) {
    // The message closes even if the category is unknown, in which case no shop opens. A missing
    // class id is passed on as -1.
    OnCloseMessage();
    if (const auto category =
            EnumNamed<ShopCategory>(Values::GetValueOrDefault(params, "shop_highlight_category").ToText()))
        OpenShopCategory(*category, Values::GetIntOrDefault(params, "shop_highlight_class_id", -1));
}

void ToolBase::check_video_ads() {
    if (!Holder::RewardedVideoManager->IsVideoAvailable())
        return ShowMessage(GlobalConstants::DialogStrings::VideoAdsNotAvailableText);
    // Only the lack of a video is announced; a reward command that would fail ends the call
    // without a message.
    if (!New<GetVideoReward>()->DryRun().empty()) return;
    // Added to the innermost open tool, so what the player has open stays beneath it.
    GetLatestChildOrOurself()->AddChildTool(Holder::VideoAdsToolFactory.Create(View())).Forget();
}

void ToolBase::OpenBattleLog(bool openAttackSheet) {
    RemoveChildTool(false);
    AddChildTool(ScanAndHistoryTool::Create(View(), openAttackSheet)).Forget();
}

void ToolBase::OpenSquadTournamentUI() {
    // Works on the root tool of the home base, whichever tool it is called on, and replaces that
    // root's child. Without a home view or a root of the expected type it logs an error and
    // changes nothing.
    const BuilderMapView* home = Holder::AppViews->CityMapView();
    if (!home) return zoLog::Error(this, "OpenSquadTournamentUI -> CityMapView is null");
    const Ref<MainBuilderTool> root = As<MainBuilderTool>(home->ActiveTool());
    if (!root) return zoLog::Error(this, "OpenSquadTournamentUI -> !(cmv.ActiveTool is MainBuilderTool mbt)");
    root->RemoveChildTool(false);
    root->AddChildTool(TopTool::CreateForTournamentRegistration(View(), /*arrowSeconds=*/5)).Forget();
}

Ref<ToolBase> ToolBase::CreateSettingsTool(MapView* view) {
    return Holder::SettingsToolFactory.Create(view);
}

// ---- Pressing a widget for the player

void ToolBase::PushFormWidget(std::string_view formName, std::string_view widgetName) {
    // Looked up before any child is removed, so an unknown form leaves the open tools alone.
    const Ref<UIFormProxy> proxy = GetFormProxy(formName);
    if (!proxy) return;
    RemoveChildTool(false);
    // The name is copied into a string of its own because the callback may run after this call,
    // when the characters behind the view may be gone. If the form or the widget is missing by
    // then, nothing is pressed.
    proxy->AddCallback([name = std::string(widgetName)](UIFormProxy& ready, const UIEventArgs*) {
        const RectTransform* widget = ready.FormInstance() ? ready.FormInstance()->GetTransformByName(name) : nullptr;
        if (widget) ClickWidget(&widget->GetSceneObject());
    });
}

void ToolBase::ClickWidget(SceneObject* widget) {
    if (!widget) return;
    // A button takes precedence and a trigger is tried only without one; inactive ones are passed
    // over. The temporary pointer data lives just until the click handler returns, so the handler
    // must not keep the raw pointer.
    if (auto* button = widget->GetComponentBelow<ZO_Btn>(Search::ActiveOnly))
        return button->OnPointerClick(New<PointerData>().get());
    if (auto* trigger = widget->GetComponentBelow<UITrigger>(Search::ActiveOnly)) trigger->OnPointerClick(nullptr);
}

} // namespace orvanta
