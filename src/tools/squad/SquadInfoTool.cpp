/*
 * Shows one squad in a modal form and carries out what the player starts there: joining or asking
 * to join, saving settings, marking a favourite. The record is handed in with the options or
 * loaded by id, and both ways meet in UpdateSquadInfo, which fills the form. Joining an open squad
 * and saving send their command and then wait behind a box without buttons until our squad's
 * details are in the model, after which the tool closes. A refusal reported by the sync queue
 * cancels that wait and takes the box away.
 */
#include "tools/squad/SquadInfoTool.h"

#include "app/managers/MessagesManager.h"
#include "app/root/AppGlobalState.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBaseEditorConstants.h"
#include "config/texts/FormFriendsStrings.h"
#include "config/texts/FormSearchJoinCreateSquadConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/profile/UserProfileHelper.h"
#include "features/squad/FavouriteSquads.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "features/squadevents/SquadEventHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/SquadActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SquadType.h"
#include "tools/campaign/AsteroidsCampaignTool.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Tools.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/profile/UserProfileTool.h"
#include "tools/squad/SquadTool.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/squad/UISquadSettingsEditor.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = SquadInfoTool;
using Texts = GlobalConstants::FormSquadControlConstants;
using JoinTexts = GlobalConstants::FormSearchJoinCreateSquadConstants;
using Dialogs = GlobalConstants::DialogStrings;

Ref<Tool> SquadInfoTool::Create(MapView* view, int32_t squadId) {
    return Create(view, Options{.SquadId = squadId});
}

Ref<Tool> SquadInfoTool::Create(MapView* view, Options options) {
    return FactorySlot<Tool>().Create(view, std::move(options));
}

// Members initialise in the order of their declaration: _squadInfo, _squadId, _options. The first
// two read options, so the move into _options has to stay last. A record with id 7 wins over
// SquadId, so _squadId becomes 7 even if SquadId was left at -1.
SquadInfoTool::SquadInfoTool(MapView* view, Options options)
    : ToolBase(view)
    , _squadInfo(options.Squad)
    , _squadId(_squadInfo ? _squadInfo->id : options.SquadId)
    , _options(std::move(options)) {
    RefreshOnlines();
}

SquadInfoTool::~SquadInfoTool() = default;

// Keeps the id and the view, but no record and no tournament options. A tool brought back by
// GetTool therefore loads as a plain squad window.
Value SquadInfoTool::Save() {
    return New<Dictionary>(Dictionary{{"squad_id", _squadId},
                                      {"mode", static_cast<int32_t>(_options.Mode)},
                                      {"content_type", static_cast<int32_t>(_options.Content)}});
}

Ref<Tool> SquadInfoTool::GetTool(MapView* view, const Value& data) {
    const Dictionary* saved = data.AsDictionary();
    if (!saved) return nullptr;
    const int32_t id = (*saved)["squad_id"].ToInt();
    // Our own squad is taken from the model if its id matches, which spares a request. For another
    // id Squad stays null, and Load fetches the record.
    const Ref<SquadInfo> ours = Holder::LibModel->OurSquadInfo();
    return FactorySlot<Tool>().Create(view, Options{.Squad = ours && ours->id == id ? ours : nullptr,
                                                    .SquadId = id,
                                                    .Mode = Form::Mode((*saved)["mode"].ToInt()),
                                                    .Content = Form::ContentType((*saved)["content_type"].ToInt())});
}

void SquadInfoTool::Initialize() {
    Wiring(this, true)(Holder::SyncQueue->NotifyOnlyErrorsCallback, &Tool::ServerHasRefused);
}

void SquadInfoTool::UnsubscribeToEvents() {
    // Has to name the same callback and handler as Initialize, or the queue would keep a handler
    // of a closed tool.
    Wiring(this, false)(Holder::SyncQueue->NotifyOnlyErrorsCallback, &Tool::ServerHasRefused);
}

void SquadInfoTool::Destroy(bool stopAllJobs) {
    // Closing can be asked for from several places, such as the close button, a failed load and
    // the end of a wait; a second call while the first is running does nothing.
    if (IsDestroying()) return;
    // The wait ends in a call of Destroy, so it is cancelled before the tool is taken down.
    _ourSquadInfoLoadingJob.Cancel();
    if (const auto root = View() ? As<MainBuilderTool>(View()->ActiveTool()) : nullptr) root->UpdateSquadButton();
    ToolBase::Destroy(stopAllJobs);
}

// ---- What is shown

void SquadInfoTool::AddAllForms() {
    ShowFormModal<Form>(std::bind_front(&Tool::SetupForm, this));
}

// Handlers are attached before Load, because Load may fill the form at once from a record at hand,
// or close the tool.
void SquadInfoTool::SetupForm(Form& form) {
    Subscribe(form.OnCloseCallback, &Tool::CloseClicked);
    Subscribe(form.OnBackCallback, &Tool::CloseClicked);
    Subscribe(form.OnJoinSquadCallback, &Tool::JoinClicked);
    Subscribe(form.OnVisitCallback, &Tool::VisitHandler);
    Subscribe(form.OnProfileEvent, &Tool::ProfileHandler);
    Subscribe(form.OnSaveSquadEditChangesCallback, &Tool::SaveClicked);
    Subscribe(form.OnAddSquadToFavouriteCallback, &Tool::AddToFavourites);
    Subscribe(form.OnRemoveSquadFromFavouriteCallback, &Tool::RemoveFromFavourites);
    form.JoinButton->Clicked.Add(this, &Tool::GreyJoinClicked);
    form.HideAllContentTypeGroups();
    form.ShowLoadingMessage(Texts::LoadingSquadInfo.Text());
    Load();
}

void SquadInfoTool::Load() {
    const Ref<MapObject>& center = View()->CommandCenter;
    // -1 is the default of SquadId and means that no squad was chosen. The command centre's id is
    // part of the request, so without that building the tool closes too.
    if (_squadId == -1 || !center) return Destroy(/*stopAllJobs=*/false);
    if (_squadInfo) return UpdateSquadInfo();
    _ourSquadInfoLoadingJob.Cancel();
    Holder::LibModel->ResetSquadsInfo();
    SquadDataLoaderHelper::GetSquadInfoData request;
    request.CommandCenterObjectId = center->ObjectId();
    request.SquadId = _squadId;
    request.TournamentId = _options.TournamentId;
    // A request for a tournament asks that its record be kept out of the cache; a plain request
    // leaves that flag false.
    request.DontCashSquadInfo = _options.TournamentId.has_value();
    request.HallOfFameInfo = _options.HallOfFameInfo;
    request.CompletedCallback = {this, &Tool::Loaded};
    SquadDataLoaderHelper::Instance().GetSquadInfo(std::move(request));
}

void SquadInfoTool::Loaded(const Ref<SquadInfo>& squad, std::optional<int32_t> tournamentId) {
    // The answer may come after the player has closed the window.
    if (IsDestroying()) return;
    if (!squad) return Destroy(/*stopAllJobs=*/false);
    // Tournament view is on if the caller demands it, or if a tournament was asked for and the
    // answer names one. With TournamentId 12 and an answer without an id it stays off, unless
    // TournamentMode is set.
    squad->ForceTournamentInfoGuiMode = _options.TournamentMode || (_options.TournamentId && tournamentId);
    squad->ForceShowAllSquadMembersInTournament =
        SquadEventHelper::GetCurrentEventState() == SquadTournamentData::EventStates::Started;
    _squadInfo = squad;
    RefreshOnlines();
    UpdateSquadInfo();
}

void SquadInfoTool::RefreshOnlines() {
    if (_squadInfo) _squadInfo->RefreshOnlines();
}

// Needs _squadInfo to be set: Load checks it before calling, and Loaded assigns it. Members are
// sorted, and mode and content type chosen, before the form receives the data.
void SquadInfoTool::UpdateSquadInfo() {
    GetUIForm<Form>([this](Form& form) {
        _squadInfo->SortSquadMembers();
        form.SetCurrentMode(_options.Mode);
        form.SetCurrentContentType(_options.Content);
        UpdateJoinButton(form);
        form.UpdateSquadInfoData(_squadInfo);
    });
}

void SquadInfoTool::UpdateJoinButton(Form& form) const {
    const SquadInfo& squad = *_squadInfo;
    const auto type = SquadType(squad.type);
    form.JoinButton->SetText(type == SquadType::open ? Texts::SquadInfoJoinButton : Texts::SquadJoinRequestButton);
    // A squadId of 0 means the player is in no squad. A squad whose members_count equals
    // squad_max_members is full, and nobody joins while visiting another base. Fame is not part of
    // this test; JoinClicked answers a lack of it with a message.
    const bool mayJoin = type != SquadType::closed && Holder::LibModel->squadId == 0 &&
                         squad.members_count < ConfigConstants::squad_max_members &&
                         Holder::AppGlobalState->AppState != AppState::Visit;
    form.SetJoinButtonEnabled(mayJoin);
    if (Holder::UserInfo->fame < squad.min_fame) form.SetJoinButtonGrayScaled(false);
}

void SquadInfoTool::VisitHandler(std::string name) {
    Visit(name, name, /*isBot=*/false, /*squadwarBase=*/false, /*squad_id=*/-1);
}

void SquadInfoTool::ProfileHandler(std::string name) {
    AddProfileTool(std::move(name), "", /*showViewSquadButton=*/false);
}

// ---- Boxes

void SquadInfoTool::Tell(std::string title, std::string text) {
    // Title and text are copied into the lambda, since the parameters end with this call and the
    // box may be set up later.
    const auto setUp = [=](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesClose, title, text);
        form.SetupButtonsTexts(Dialogs::Ok, "");
    };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp}).Forget();
}

// Tells two cases apart. With no squad building on the map, the player gets the offer to build
// one; with a building below level one, a plain box explains it. Callers may dereference FindSquad
// only after this has returned true.
bool SquadInfoTool::HasHall() {
    if (!View()->FindSquad()) {
        BuildSquadMessage(Owned(this, [this](const UIEventArgs& args) {
            // OK is passed on to the tool that is active at the time of the click, on the home
            // base or in the asteroids campaign. The local Ref keeps that tool alive until its
            // handler has returned, even if the handler replaces it.
            const Ref<ToolBase> active(View()->ActiveTool());
            if (const auto root = As<MainBuilderTool>(active)) root->OnOkMessageBoxHandler(args);
            if (const auto space = As<AsteroidsCampaignTool>(active)) space->OkMessageBoxHandler(args);
        }));
        return false;
    }
    if (SquadBuilderMapObject::AtLeastSquadLevelOneBuilt()) return true;
    Tell(JoinTexts::SquadInformation, Texts::NoSquad);
    return false;
}

// ---- Joining and saving. Both end with our squad's details, and a refusal opens no box that nobody could close.

void SquadInfoTool::JoinClicked() {
    // The button can be clicked while the squad is still loading.
    if (!_squadInfo) return;
    // Fame is checked before the question, so nobody confirms a join that must fail. Fame equal to
    // the minimum is enough: 500 against 500 goes on to the question.
    if (Holder::UserInfo->fame < _squadInfo->min_fame)
        return ShowMessage(Texts::NotEnoughFame, MessageDetailsType::Critical);
    AskYesOrNo(*this, Dialogs::AreYouSure, FormatOrAsIs(Dialogs::JoinSquadQuestionFormat.Text(), _squadInfo->name),
               {this, &Tool::ProcessJoinSquad});
}

void SquadInfoTool::GreyJoinClicked() {
    if (!IsDestroying() && Holder::LibModel->IsInSquad())
        ShowMessage(L10N::GetLocalizedL10NInfo("practice_squad_left_first"), MessageDetailsType::Critical);
}

void SquadInfoTool::ProcessJoinSquad() {
    // Has to come first, as the next line dereferences the building.
    if (!HasHall()) return;
    const MapObject& hall = *View()->FindSquad();
    const auto type = SquadType(_squadInfo->type);
    if (type == SquadType::closed) return Tell(Dialogs::JoiningSquad, Dialogs::SquadIsClosedForJoining);
    // An invite-only squad gets a request instead of a new member. Membership does not follow at
    // once, so there is no wait, and the window stays open.
    if (type == SquadType::invite_only) {
        if (!ExecuteAction(CommandOn<SquadsSendRequestAction>(hall, _squadId), /*showMessage=*/true)) return;
        return SetRequestSent();
    }
    if (!ExecuteAction(CommandOn<SquadsJoinOpenAction>(hall, _squadId), /*showMessage=*/true)) return;
    // The player's own profile is reset, since it was made before the change of squad.
    Holder::UserProfileHelper->ResetProfile(Holder::UserInfo->userName(), "");
    WaitBehindBox(Dialogs::JoiningSquad);
}

void SquadInfoTool::SetRequestSent() {
    // Keeps the player from sending the same request again from this form.
    GetUIForm<Form>([](Form& form) { form.SetJoinButtonEnabled(false); });
    ShowMessage(JoinTexts::RequestSent.Text());
}

void SquadInfoTool::SaveClicked() {
    AskYesOrNo(*this, Dialogs::AreYouSure, Texts::SaveSquadSettings, {this, &Tool::ProcessSavingSettings},
               GlobalConstants::FormBaseEditorConstants::SaveButtonTextText);
}

void SquadInfoTool::ProcessSavingSettings() {
    const Form* form = GetForm<Form>();
    // The form is looked up again after the question and may be gone by then.
    if (!form || !HasHall()) return;
    const UISquadSettingsEditor& chosen = form->Settings();
    const auto save = CommandOn<SquadChangeSettingsAction>(*View()->FindSquad(), chosen.Description(), chosen.MinFame(),
                                                           chosen.Type(), chosen.ChosenBadge());
    if (!ExecuteAction(save, /*showMessage=*/true)) return;
    // WaitForOurSquad ends as soon as OurSquadInfo is set. The details from before the save must
    // go first, or the wait would end on them at once.
    Holder::LibModel->ResetOurSquadDetailedInfo();
    WaitBehindBox(Texts::SquadSaving);
}

void SquadInfoTool::WaitBehindBox(std::string_view text) {
    // The view is copied into a string that the lambda owns, because the text behind it need not
    // outlive this call.
    const auto setUp = [message = std::string(text)](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::NoButtons, Dialogs::Connecting, message);
    };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp}).Forget();
    // Sends the queued command now, as the player is locked behind the box until the answer comes.
    View()->SendActions(/*notifyNow=*/true);
    // Restart drops an earlier wait, so at most one of them closes the tool.
    WaitForOurSquad(_ourSquadInfoLoadingJob.Restart({ToolCancellationToken()})).Forget();
}

Task<> SquadInfoTool::WaitForOurSquad(CancellationToken token) {
    const auto isThere = [] { return Holder::LibModel->OurSquadInfo() != nullptr; };
    // A cancelled wait leaves without touching the tool.
    if (co_await Frame::Until(isThere, token).Quietly()) co_return;
    // The parent is looked up before Destroy, while this tool still hangs below it. The handle is
    // tested again afterwards, because closing may have ended the window as well. Past Destroy the
    // code uses nothing but this local handle.
    const Handle<SquadTool> window(dynamic_cast<SquadTool*>(ParentTool()));
    if (!window) co_return View()->ActiveTool()->RemoveChildTool(false);
    Destroy(/*stopAllJobs=*/false);
    if (window) window->RefreshSquadData();
}

void SquadInfoTool::ServerHasRefused() {
    ClearAllMessages();
    // Without this, squad details arriving later would still close the window, though the command
    // was refused.
    _ourSquadInfoLoadingJob.Cancel();
    // With no record yet, the form still shows its loading text, which is replaced by the error.
    if (!_squadInfo) GetUIForm<Form>([](Form& form) { form.ShowLoadingMessage(Dialogs::Error.Text()); });
    // The waiting box has no buttons, so it has to be removed from here.
    RemoveChildTool(false);
}

// ---- Favourites

void SquadInfoTool::SetFavourite(bool isFavourite) {
    // The local Ref holds the same squad through the whole change, for the command, the list and
    // the buttons.
    const Ref<SquadInfo> squad = _squadInfo;
    if (!squad) return;
    const Ref<ActionBase> action = isFavourite ? Ref<ActionBase>(New<AddFavouriteSquadAction>(squad->id))
                                               : Ref<ActionBase>(New<RemoveFavouriteSquadAction>(squad->id));
    // A command that fails here leaves the local list and the buttons as they were.
    if (!ExecuteAction(action, /*showMessage=*/true)) return;
    View()->SendActions(/*notifyNow=*/true); // Whoever asks the server for the favourites next gets them all.
    // The local list follows the command without waiting for the server, so the form can be
    // brought up to date right away.
    if (isFavourite)
        FavouriteSquads::Instance().Add(squad);
    else
        FavouriteSquads::Instance().Remove(*squad);
    GetUIForm<Form>([&squad](Form& form) { form.SetupFavoriteButtons(*squad); });
    using Friends = GlobalConstants::FormFriendsStrings;
    ShowMessage(isFavourite ? Friends::AddFavoriteSquadTabText.Text() : Friends::RemoveFavoriteSquadTabText.Text());
}

} // namespace orvanta
