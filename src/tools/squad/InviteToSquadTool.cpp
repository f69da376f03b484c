#include "tools/squad/InviteToSquadTool.h"

#include "app/managers/MessagesManager.h"
#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/links/GameShorter.h"
#include "platform/links/SharingHelpers.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/commands/SquadActions.h"
#include "sync/records/SquadInfo.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolForms.h"
#include "ui/dialogs/UIFormMessageInputYesNo.h"
#include "views/map/MapView.h"

namespace orvanta {

using Texts = GlobalConstants::FormSquadControlConstants;
using Dialogs = GlobalConstants::DialogStrings;

// ---- Invitations

InviteToSquadTool::InviteToSquadTool(MapView* view) : MessageInputYesNoTool(view) {
    const auto setUp = [](UIFormMessageInputYesNo& form) {
        form.SetupForm({.TitleText = Texts::InviteToSquadTitle,
                        .ApplyButtonText = Dialogs::Yes,
                        .CancelButtonText = Dialogs::Cancel,
                        .PromptText = Texts::InviteToSquadPrompt,
                        .SetupPromptTextAsMessageIfMessageIsEmpty = true,
                        .MaxMessageSymbolsCount = ConfigConstants::squad_message_from_commander_max_length,
                        .StartInputOnEnabled = true,
                        .GenerateApplyClickedEventOnMessageComplete = false});
    };
    Init({.SetUp = setUp,
          .Apply = Owned(this, [this](const std::string& message) { Invite(message).Forget(); }),
          .DestroyOnYes = false});
}

InviteToSquadTool::~InviteToSquadTool() = default;

// Whatever comes of it, the spinner goes and the dialog can be used or closed.
Task<> InviteToSquadTool::Invite(std::string message) {
    if (std::exchange(_invateStarted, true)) co_return;
    const Ref<SquadBasicInfo> squad = Holder::LibModel->OurSquadBasicInfo();
    if (!squad) co_return Destroy(/*stopAllJobs=*/false);
    GameShorterParams link("join_squad");
    link.SquadName = squad->name;
    link.SquadId = squad->id;
    link.CreateSquadInvite = true;
    link.AdditionalAfParams =
        New<Dictionary>(Dictionary{{"squad_id", squad->id}, {"squad_name", squad->name}, {"message", message}});
    Holder::MessagesManager->ShowSpinner();
    bool isShared = false;
    try {
        const Ref<GameShorter> shorter = Holder::GameShorterFactory.Create(link);
        co_await shorter->Request();
        co_await Holder::SharingHelpers->InviteToSquad(shorter->CurrentUrl(), message);
        isShared = true;
    } catch (const std::exception&) {
        zoLog::Error(this, "The invitation can't be shared", std::current_exception());
    }
    Holder::MessagesManager->HideSpinner();
    _invateStarted = false;
    if (isShared)
        Destroy(/*stopAllJobs=*/false);
    else
        ShowMessage(Dialogs::Error, MessageDetailsType::Critical);
}

// ---- Messages

SendMessageToSquadTool::SendMessageToSquadTool(MapView* view, std::string playerName)
    : MessageInputYesNoTool(view)
    , _playerName(std::move(playerName)) {
    const auto setUp = [name = _playerName](UIFormMessageInputYesNo& form) {
        constexpr const char* lastMessage = GlobalConstants::MESSAGE_COMMANDER_TO_SQUAD_LAST_ENTERED_MESSAGE;
        const bool isToAll = name.empty();
        UIFormMessageInputYesNo::Setup setup{
            .TitleText = isToAll ? Texts::SendMessage : FormatOrAsIs(Texts::SendMessageToPlayer.Text(), name),
            .ApplyButtonText = Texts::Send,
            .CancelButtonText = Dialogs::Cancel,
            .SetupPromptTextAsMessageIfMessageIsEmpty = isToAll,
            .RememberOutMessageAndShowOnStartNextTime = isToAll,
            .MaxMessageSymbolsCount = ConfigConstants::squad_message_from_commander_max_length,
            .StartInputOnEnabled = !isToAll || Holder::StoredPrefsManager->GetString(lastMessage).empty(),
            .PlayersPrefKeyToSaveLastInputedMessage = isToAll ? lastMessage : ""};
        if (!isToAll) setup.MinMessageSymbolsCount = MinMessageToPlayerSymbolsCount;
        form.SetupForm(std::move(setup));
    };
    Init({.SetUp = setUp,
          .Apply = Owned(this, [this](const std::string& message) { Send(message); }),
          .DestroyOnYes = false});
}

SendMessageToSquadTool::~SendMessageToSquadTool() = default;

// The text stays in the dialog when it is refused.
void SendMessageToSquadTool::Send(const std::string& message) {
    const MapObject* hall = View()->FindSquad();
    if (!hall) return;
    const auto send = CommandOn<SendMessageToSquadAction>(*hall, _playerName);
    send->AddParameter("message", message);
    if (!ExecuteAction(send, /*showMessage=*/true))
        return zoLog::Warn(this, "Message to squad send error: " + send->Result);
    View()->SendActions(/*notifyNow=*/true);
    ShowMessage(L10N::GetLocalizedL10NInfo("squad_message_sent"));
    Destroy(/*stopAllJobs=*/false);
}

} // namespace orvanta
