/*
 * Lets the player enter a name, has it checked by a text filter and the server, and stores it in
 * UserInfo only after the server's yes. The OK button asks him to confirm, then CheckAndShowResult
 * runs CheckLoginAsync, which wraps AskServer, and ProcessResponseResult turns the outcome into
 * what the window shows. A success only sets _successLogin; the restart itself waits for Destroy.
 * Two slots hold the tokens of the running check and of the running suggestion, and Destroy
 * cancels both.
 */
#include "tools/profile/LoginInputTool.h"

#include "app/managers/MessagesManager.h"
#include "app/root/App.h"
#include "app/signals/EconomySignals.h"
#include "app/signals/SyncSignals.h"
#include "config/Names.h"
#include "config/texts/FormLoginInputConstants.h"
#include "core/io/HttpTransport.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Json.h"
#include "localisation/L10N.h"
#include "localisation/LocaleManager.h"
#include "model/modifiers/LibModifiers.h"
#include "model/rules/RequestHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "model/world/PassRewardType.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "platform/statistics/StatSender.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/PlayerActions.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/profile/UIFormLoginInput.h"
#include "views/map/MapView.h"

namespace orvanta {

using Texts = GlobalConstants::FormLoginInputConstants;
using States = ActionEventListener::ActionStates;

LoginInputTool::LoginInputTool(MapView* view, ZoIdWebGLLibHelper& zoIdWebGLLibHelper)
    : ToolBase(view)
    , _zoIdWebGLLibHelper(zoIdWebGLLibHelper) {
    // The tool handles the back button itself, so that BackHandler can first leave a shown error
    // instead of closing the window.
    CameraCallbacksHere = _supportOwnBackHandler = true;
}

std::string LoginInputTool::LoginResult::GetLocalizedError() const {
    // An error without a text of its own, such as a forbidden word or an exception, becomes the
    // general message with the name in it.
    return ErrorMessage.empty() ? FormatOrAsIs(Texts::ErrorLoginUnkownError.Text(), CheckedLogin)
                                : L10N::GetLocalizedOrInputValue(ErrorMessage);
}

void LoginInputTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    // The same line subscribes or unsubscribes, depending on the flag given to Wiring, so there is
    // no second list to keep in step.
    wire.Signal<ResourcesChangedSignal>(*Holder::Signals, &LoginInputTool::OnResourcesChanged);
}

void LoginInputTool::OnResourcesChanged() {
    if (auto* form = GetForm<UIFormLoginInput>()) form->RefreshOkButton();
}

void LoginInputTool::Destroy(bool stopAllJobs) {
    // Without this test a second call would send the statistic again and could restart the app
    // twice.
    if (IsDestroying()) return;
    CancelCheckLogin();
    _regenerateName.Cancel();
    // What counts is the name in UserInfo, not the result of this window: a player who already has
    // a name and closes without a change takes the second branch.
    if (Holder::UserInfo->userName().empty())
        Holder::StatSender->SendLoginInputHasNotBeenInputed();
    else
        Holder::StatSender->SendLoginInputCompletedSuccessfuly();
    ToolBase::Destroy(stopAllJobs);
    // The restart comes last, after the base class has taken the tool down. The saved actions are
    // kept, since the change of name is meant to last.
    if (!_successLogin) return;
    zoLog::Info(this, "Logged in successfully. Restarting");
    Holder::Signals->Fire(RestartAppSignal{.DropSavedActions = false});
}

// ---- The window

void LoginInputTool::AddAllForms() {
    ShowFormModal<UIFormLoginInput>([this](UIFormLoginInput& form) { SetupForm(form); });
}

void LoginInputTool::BackHandler() {
    auto* form = GetForm<UIFormLoginInput>();
    // LeaveError returns true when there was an error to leave. The first press then only clears
    // it and the next one closes the window.
    if (!form || !form->LeaveError()) CloseHandler();
}

void LoginInputTool::SetupForm(UIFormLoginInput& form) {
    Subscribe(form.OnOkEvent, &LoginInputTool::OnOkHandler);
    Subscribe(form.OnCloseEvent, &LoginInputTool::CloseHandler);
    Subscribe(form.OnInputStartedEvent, &LoginInputTool::SendInputStartedStatistic);
    Subscribe(form.GenerateNewNameEvent, &LoginInputTool::GenerateNewNameEventHandler);
    RefreshRenameCost(form);
    form.ControlLoginInitTextBySocialNameAndSuggestionName();
    form.StartInputOnEnabled = true;
}

struct RenamePrice { // The script says 0 for the first name.
    int32_t count = 0;
    PassRewardType type = PassRewardType::none;
    // The script's answer is read by these described names, so count and type must be spelled as
    // the script spells them.
    BOOST_DESCRIBE_CLASS(RenamePrice, (), (count, type), (), ())
};

void LoginInputTool::RefreshRenameCost(UIFormLoginInput& form) {
    // Cleared first, so that a missing answer or a price of 0 leaves no earlier cost standing.
    form.RenameCost = nullptr;
    const auto price = Holder::LuaHelper->CallFunction<RenamePrice>("zo.getRenameProfileCost", {});
    if (!price) {
        zoLog::Error(this, "RefreshRenameCost -> zo.getRenameProfileCost -> null");
    } else if (price->count != 0) {
        // The sign of the count does not matter: 50 and -50 both show a cost of 50.
        form.RenameCost =
            New<CostValueType>(std::abs(price->count), CostValueType::MapPassRewardTypeToResourceType(price->type));
    }
    // Runs in all three cases, because the button depends on the cost that was just set or
    // cleared.
    form.RefreshOkButton();
}

void LoginInputTool::SendInputStartedStatistic() {
    // exchange returns the old value: false on the first input, which is reported, and true on
    // later ones, which are not.
    if (!std::exchange(_inputStarted, true)) Holder::StatSender->SendLoginInputStarted();
}

// ---- The name

void LoginInputTool::OnOkHandler(const UIEventArgs& args) {
    std::string login;
    UIEventArgsWithObj::GetParamString(args, login);
    // The three lambdas copy the name, because they run after this handler has returned.
    const auto ask = [login](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, Texts::CheckNameTitle, FormatOrAsIs(Texts::CheckNameFormat.Text(), login));
    };
    const auto yes = [this, login](const UIEventArgs&) { CheckAndShowResult(login).Forget(); };
    const auto no = [this, login](const UIEventArgs&) {
        if (auto* form = GetForm<UIFormLoginInput>()) OnLoginCancel(*form, login);
    };
    AddMessageBoxTool({.Modal = true, .SetUp = ask, .Yes = Owned(this, yes), .No = Owned(this, no)}).Forget();
}

Task<> LoginInputTool::CheckAndShowResult(std::string login) {
    const LoginResult result = co_await CheckLoginAsync(std::move(login));
    // The window may have been closed during the check; its result is then dropped.
    if (IsDestroying()) co_return zoLog::Warn(this, "Login form closed before checked completed");
    ProcessResponseResult(result);
}

Task<LoginInputTool::LoginResult> LoginInputTool::CheckLoginAsync(std::string login) {
    // The token ends with the tool as well as through CancelCheckLogin, so either one stops the
    // check.
    const CancellationToken token = _checkLogin.Restart({ToolCancellationToken()});
    const auto action = New<ChangeNameAction>(login);
    // The name is stored before the call below moves it away, so a result made in the catch block
    // still says which name was checked.
    LoginResult result{.CheckedLogin = login};
    try {
        result = co_await AskServer(action, std::move(login), token);
    } catch (const std::exception& error) {
        zoLog::Error(this, error.what());
        result.State = ResponseState::Error;
    }
    // Reached after an exception too, so that the listener and the slot are released however the
    // check ends.
    action->RemoveListener();
    _checkLogin.End(token);
    co_return result;
}

Task<LoginInputTool::LoginResult> LoginInputTool::AskServer(Ref<ChangeNameAction> action, std::string login,
                                                            CancellationToken token) {
    // Taken before the action runs, so that the states it passes through before the wait below
    // have a listener.
    const Ref<ActionEventListener> listener = action->GetListener();
    const bool isAllowed = co_await _zoIdWebGLLibHelper.ValidateText(login, token);
    // Tested before the filter's verdict: a check that was broken off must not be shown to him as
    // a forbidden word.
    if (token.IsCancelled()) co_return {.State = ResponseState::Cancelled, .CheckedLogin = login};
    if (!isAllowed) {
        ShowMessage(Texts::ErrorForbiddenWords, MessageDetailsType::Critical);
        co_return {.State = ResponseState::Error, .CheckedLogin = login};
    }
    const auto sent = [this](const Value&) {
        if (auto* form = GetForm<UIFormLoginInput>()) form->ShowWait();
        View()->SendActions(/*notifyNow=*/true);
    };
    const Callback<void()> declined(this, &LoginInputTool::CancelCheckLogin);
    // The error message is switched off here because the refusal below shows the action's result
    // itself; otherwise he would see it twice.
    ExecuteActionWithChecksAndPrompts(action, {.Done = Owned(this, sent), .Failed = declined},
                                      {.ShowErrorMessage = false});
    // An action that was executed is waited for, and so is one that opened a child tool. Only when
    // neither is the case has it been refused on the spot.
    const bool isRefused = !action->Executed() && !ChildTool(); // While a purchase is offered, the check goes on.
    if (isRefused) {
        ShowMessage(action->Result, MessageDetailsType::Critical);
        co_return {.State = ResponseState::Cancelled, .CheckedLogin = login};
    }
    // The wait can also end in another state than the one named, so the end is sorted by state
    // below.
    const ActionEventListener::State end = co_await listener->Wait(States::ReceivedFromServerExecutionSuccess, token);
    const bool lacksMeans = end.ActionState == States::ClientExecutionFailed; // The purchase has told him.
    if (token.IsCancelled() || lacksMeans) co_return {.State = ResponseState::Cancelled, .CheckedLogin = login};
    if (end.ActionState == States::ReceivedFromServerExecutionSuccess)
        co_return {.State = ResponseState::Success, .CheckedLogin = login};
    // The action has already changed the local model, so a refusal by the server has to undo it
    // there. The other errors leave the model alone.
    if (end.ActionState == States::ReceivedFromServerExecutionFailed) RollbackActionChangesSilently(*action);
    co_return {.State = ResponseState::Error, .ErrorMessage = end.Error.value_or(""), .CheckedLogin = login};
}

void LoginInputTool::RollbackActionChangesSilently(const ActionBase& action) {
    if (!action.Changes()) return;
    Holder::LibModel->Rollback(*action.Changes());
    // The rollback is committed without saving it as a change to apply, so that restored values
    // are not taken for new ones.
    Holder::LibModel->Commit(/*clear=*/true, /*saveChangesToApply=*/false);
    Holder::LibModifiers->PingCallback();
    // Sent only if the resources were touched. This tool hears the signal itself and refreshes its
    // OK button.
    if (action.Changes()->HasChange(WorldSections::User, "resources")) Holder::Signals->Fire(ResourcesChangedSignal());
}

void LoginInputTool::ProcessResponseResult(const LoginResult& result) {
    auto* form = GetForm<UIFormLoginInput>();
    if (!form) return;
    if (result.State == ResponseState::Cancelled) return OnLoginCancel(*form, result.CheckedLogin);
    if (result.State == ResponseState::Error) return form->ShowError(result.CheckedLogin, result.GetLocalizedError());
    form->ShowSuccess(result.CheckedLogin);
    // Must come before the window closes, because Destroy picks its statistic by this name.
    Holder::UserInfo->SetUserName(result.CheckedLogin);
    if (const auto root = As<MainBuilderTool>(View()->ActiveTool())) root->UpdateFormPlayer();
    _successLogin = true;
}

void LoginInputTool::OnLoginCancel(UIFormLoginInput& form, std::string_view login) {
    RefreshRenameCost(form);
    form.SetLogin(login);
    form.GoToInitialState();
    // On a desktop the input starts by itself. On a mobile platform it does so only if random
    // names are not available, so that the keyboard does not cover that choice.
    form.StartInputOnEnabled = !PlatformHelper::IsMobilePlatform() || !UIFormLoginInput::GenerateRandomNameAvailable();
}

// ---- A suggestion of the server

Task<> LoginInputTool::GenerateNewName() {
    const CancellationToken token = _regenerateName.Restart({ToolCancellationToken()});
    const Handle<UIFormLoginInput> form = GetForm<UIFormLoginInput>();
    if (!form) co_return;
    // Switched off while the request runs, so that a second tap cannot start another one.
    form->SetEnabledRandomButton(false);
    const ContainsNameRequest wish{.uid = Holder::UserInfo->uniqueIdentifier(),
                                   .name = Holder::App->GetSuggestionName(),
                                   .locale = Holder::LocaleManager->CurrentLocale()};
    const auto request = Holder::RequestHelper->RequestRoute("/suggest_name", Json::WriteRecord(wish), token);
    const auto answer = co_await request.With(token).Quietly();
    // The form is tested again because it may have closed during the wait.
    if (answer.Cancelled || !form) co_return zoLog::Warn(this, "Generating new name is cancelled");
    form->SetEnabledRandomButton(true);
    const std::string text = answer.Value.DataString.value_or("");
    zoLog::Debug(this, "GenerateNewNameEventHandler -> Response text: " + text);
    if (answer.Value.Response->IsErrored())
        co_return zoLog::Error(
            this, Format("GenerateNewNameEventHandler -> error: {0}; {1}", answer.Value.Response->Error, text));
    std::string name;
    // The same record serves both ways: the request fills uid, name and locale, and of the answer
    // only the name is used.
    const std::optional<ContainsNameRequest> suggested = Json::ReadRecord<ContainsNameRequest>(text);
    // NameIsValid writes the name to use into its second argument, and it is this one, not the raw
    // suggestion, that goes into the field. An unreadable or invalid suggestion changes nothing.
    if (!suggested || !form->NameIsValid(suggested->name, name)) co_return;
    RefreshRenameCost(*form);
    form->SetLogin(name);
    form->GoToInitialState();
    form->StartInputOnEnabled = !PlatformHelper::IsMobilePlatform();
}

} // namespace orvanta
