// The way into a squad: search, suggestions, and a new one.
#include "tools/squad/SquadTool.h"
#include "config/ConfigConstants.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSearchJoinCreateSquadConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "model/world/LibModel.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "sync/commands/SquadActions.h"
#include "sync/records/Badge.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/BuyForSpiceTool.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/squad/SquadInfoTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = SquadTool;
using Texts = GlobalConstants::FormSearchJoinCreateSquadConstants;
using SquadTexts = GlobalConstants::FormSquadControlConstants;
using Dialogs = GlobalConstants::DialogStrings;

void SquadTool::KillAllJobs() {
    // Covers the search, the wait for a new squad and the suggestions. AfterCreatedCallback calls
    // this before it starts its own wait, which would be cancelled too in the other order.
    for (RunSlot* job : {&_squadSearchJob, &_waitingForSquadCreationJob, &_squadFindToJoinJob}) job->Cancel();
}

void SquadTool::SetupFormSearchJoinCreateSquad(JoinForm& form) {
    Subscribe(form.OnCloseEvent, &Tool::CloseSquadHandler);
    Subscribe(form.SearchSheetSearchSquadButtonClickedEvent, &Tool::SearchSquadsHandler);
    Subscribe(form.ViewSquadClickedEvent, &Tool::SquadInfoHandler);
    Subscribe(form.CreateSquadEvent, &Tool::CreateSquadHandler);
    form.InitialSheetsSetup();
    form.SetCurrentSheet(_optionalParams.Sheet.value_or(JoinForm::SheetType::JoinSquad));
    form.ResetScrollsPositions();

    // A trial command, which is not sent, yields the price and the first obstacle to founding a
    // squad.
    const auto trial = TriedOn<SquadCreateAction>(*_squad, "", "", 0, SquadBadge(), SquadType::closed);
    const std::string code = ActionBase::ErrorCode(trial->GetFirstError().get());
    // Only a low command centre or too little storage is worth a hint. Other errors may come from
    // the trial's blank values, which the player has not filled in yet, so they are left out.
    const bool isExplained = code == GlobalConstants::ActionsErrorsCodes::CommandCenterUpgradeLevelMismatch ||
                             code == GlobalConstants::ActionsErrorsCodes::StoragesLimit;
    form.SetHint(isExplained ? trial->Result : "");
    form.UpdateCreateSquadButton(trial->CreateCost());
    InitJoinSquadSearch(_squadFindToJoinJob.Restart({ToolCancellationToken()})).Forget();
}

// ---- Suggestions are asked for once a session, and again after a refusal.

Task<> SquadTool::InitJoinSquadSearch(CancellationToken token) {
    LibModel& model = *Holder::LibModel;
    if (model.SquadsSearchRandomLoadingState == LoadingStateEnum::EMPTY) {
        // The state is set before the command runs, so opening the form again meanwhile does not
        // ask twice. It lives in the model and outlasts this tool. If the command fails, it goes
        // back to EMPTY, and the next opening asks again.
        model.SquadsSearchRandomLoadingState = LoadingStateEnum::LOADING;
        if (!CommandOn<SquadsFindToJoinAction>(*_squad)->ExecuteAction())
            model.SquadsSearchRandomLoadingState = LoadingStateEnum::EMPTY;
    }
    // Waits for the end of LOADING rather than for success, so a refusal that puts the state back
    // also ends the wait.
    const auto isThere = [] { return Holder::LibModel->SquadsSearchRandomLoadingState != LoadingStateEnum::LOADING; };
    if (co_await Frame::Until(isThere, token).Quietly()) co_return;
    GetUIForm<JoinForm>([&](JoinForm& form) { form.UpdateFindToJoinResults(model.SquadSearchResultsRandom()); });
}

// ---- Search

void SquadTool::SearchSquadsHandler(std::string typed) {
    // Blanks around the text do not count: " abc " searches for abc, and blanks alone start
    // nothing. A new search cancels the one still waiting, so late results do not replace newer
    // ones.
    const std::string text(Strings::Trim(typed));
    if (_squad && !text.empty()) SearchSquads(text, _squadSearchJob.Restart({ToolCancellationToken()})).Forget();
}

Task<> SquadTool::SearchSquads(std::string text, CancellationToken token) {
    const auto show = [this](const JoinForm::Squads& squads, std::string_view told) {
        GetUIForm<JoinForm>([&](JoinForm& form) { form.UpdateSearchResults(squads, told); });
    };
    LibModel& model = *Holder::LibModel;
    show({}, Texts::SearchSquadSearchSheetMessagePanelSearching.Text());
    // The old results go before the command runs. A LOADED state left from the last search would
    // end the wait below at once and show the wrong squads.
    model.ResetSquadsSearchResults();
    CommandOn<SquadsSearchAction>(*_squad, text)->RealRun();
    const auto isThere = [] { return Holder::LibModel->SquadsSearchLoadingState == LoadingStateEnum::LOADED; };
    if (co_await Frame::Until(isThere, token).Quietly()) co_return;
    const JoinForm::Squads& found = model.SquadSearchResults();
    // The list itself may be null; null and empty both give the text that nothing was found.
    show(found, found && !found->empty() ? "" : Texts::SearchSquadSearchSheetMessagePanelSquadsNotFound.Text());
}

void SquadTool::SquadInfoHandler(Ref<SquadInfo> squad) {
    RemoveChildTool(false);
    // Passes on the id instead of the found record, so the info tool loads the full details
    // itself.
    if (OpenLoginCheck()) AddChildTool(SquadInfoTool::Create(View(), squad->id)).Forget();
}

// ---- A new squad

void SquadTool::CreateSquadHandler() {
    const JoinForm* form = GetForm<JoinForm>();
    // The name is checked before the question, so a wrong length is told at once.
    if (!form || !CheckSquadName(form->NewSquadName())) return;
    AskYesOrNo(*this, Dialogs::AreYouSure,
               FormatOrAsIs(Dialogs::CreateSquadQuestionFormat.Text(), form->NewSquadName()),
               Owned(this, [this] { ProcessCreateSquadInternal().Forget(); }));
}

bool SquadTool::CheckSquadName(std::string_view name) {
    const auto length = static_cast<int32_t>(Strings::Units(name).size());
    // Both limits are allowed lengths. The count is in the units that Strings::Units yields, which
    // need not equal the number of bytes.
    if (length >= ConfigConstants::squad_name_min_chars && length <= ConfigConstants::squad_name_max_chars) return true;
    const auto setUp = [](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesClose, SquadTexts::SquadSavingError, SquadTexts::SquadNameValidationError, {},
                        {}, UIFormMessageBox::WindowMode::Error);
        form.SetupButtonsTexts(Dialogs::Ok, "");
    };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp}).Forget();
    return false;
}

Task<bool> SquadTool::ValidateSquadParams(std::string name, std::string description) {
    // The form could change after the first check, so the name about to be sent is measured again.
    if (!CheckSquadName(name)) co_return false;
    const CancellationToken token = ToolCancellationToken();
    for (const std::string& text : {name, description}) {
        // The texts are checked one after the other, and the first one rejected ends it. A
        // cancelled tool counts as a failure, so nothing is created for a closed window.
        if (!co_await Holder::ZoIdWebGLLibHelper->ValidateText(text, token) || token.IsCancelled()) co_return false;
    }
    co_return true;
}

Task<> SquadTool::ProcessCreateSquadInternal() {
    const JoinForm* form = GetForm<JoinForm>();
    if (!form) co_return;
    // What was checked is what is sent.
    const std::string name = form->NewSquadName(), description = form->NewSquadDescription();
    const Ref<Badge> badge = form->NewSquadBadge();
    const int32_t fame = form->NewSquadMinFame();
    const SquadType type = form->NewSquadType();
    // The check suspends this coroutine, and the form may be gone when it resumes. From here on
    // the copies taken above are used, not the form.
    if (!co_await ValidateSquadParams(name, description) || IsDestroying()) co_return;
    const auto create =
        CommandOn<SquadCreateAction>(*_squad, name, description, fame, badge ? badge->SquadBadge : SquadBadge(), type);
    ExecuteActionWithChecksAndPrompts(create, {.Done = Owned(this, [this](const Value&) { AfterCreatedCallback(); })});
    // The highlight may change if no child tool is open, or if it is the offer to buy what is
    // missing. Another child, such as the connecting box that Done puts up, keeps the screen to
    // itself.
    const bool isFree = !ChildTool() || dynamic_cast<BuyForSpiceTool*>(ChildTool().get());
    if (!isFree) co_return;
    // With errors the player is shown what stands in the way; without them, a highlight from an
    // earlier try is cleared.
    if (create->errors)
        HighlightWithDialog(*create, "", /*showArrow=*/true, /*setupHelpDialog=*/true);
    else
        View()->ResetHighlightClassAndAction();
}

void SquadTool::AfterCreatedCallback() {
    KillAllJobs();
    ShowConnectingMsgBox(Dialogs::CreatingSquad);
    // The command goes out at once, since the wait that follows depends on the server's answer.
    View()->SendActions(/*notifyNow=*/true);
    WaitForSquadCreation(_waitingForSquadCreationJob.Restart({ToolCancellationToken()})).Forget();
}

Task<> SquadTool::WaitForSquadCreation(CancellationToken token) {
    const auto isThere = [] { return Holder::LibModel->OurSquadBasicInfo() != nullptr; };
    // The window is set up anew for the squad once its basic data is there; a cancelled wait
    // leaves it alone.
    if (!co_await Frame::Until(isThere, token).Quietly()) InitSquadData(/*force=*/false);
}

} // namespace orvanta
