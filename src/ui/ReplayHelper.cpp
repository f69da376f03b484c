/*
 * Keeps the list of replays and starts a replay by its ident. Marking the list dirty empties it,
 * FetchReplays then requests a new one, and SetReplays stores it and tells the listeners.
 * PlayReplay packs the ident into an encrypted link, runs it as a URL action, covers the screen
 * with the loading text and then destroys the helper.
 */
#include "ui/ReplayHelper.h"

#include "app/BlurScreenManager.h"
#include "app/MessagesManager.h"
#include "app/StaticDependenciesHolder.h"
#include "battle/ShipBuilderMapObject.h"
#include "config/texts/LoadingTextStrings.h"
#include "config/texts/SquadErrorCodes.h"
#include "core/zoLog.h"
#include "engine/base/Format.h"
#include "engine/base/Json.h"
#include "features/SkinsHelper.h"
#include "features/TvHelper.h"
#include "model/LibModel.h"
#include "model/LibProcessor.h"
#include "platform/CryptoUtils.h"
#include "sync/Attack.h"
#include "sync/ProtocolCipher.h"
#include "sync/SyncQueue.h"
#include "sync/commands/PlayerActions.h"
#include "sync/commands/RaidActions.h"
#include "tools/Tools.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;

ReplayHelper::ReplayHelper() = default;
ReplayHelper::~ReplayHelper() = default;

void ReplayHelper::Set_dirty(bool value) {
    _dirty = value;
    if (_dirty) _replays.clear();
}

void ReplayHelper::SetReplays(std::vector<Ref<Attack>> replays) {
    // Flag and list are both set before the callback, so a listener that calls FetchReplays from
    // it sends no further request.
    _dirty = false;
    _replays = std::move(replays);
    ReplaysFetchedCallback();
}

void ReplayHelper::FetchReplays() {
    // A list that is still valid costs no request, so callers may ask whenever they need it.
    if (!_dirty) return;
    New<LoadReplaysAction>(false)->Execute(false, true, true, true);
    Holder::LibProcessor->ProcessRequests(false);
    Holder::SyncQueue->SendAllRequestsImmediately();
}

// The server reads a replay's ident as it stands in a shared link.
static std::string LinkTo(std::string_view ident) {
    const auto parameters = New<Dictionary>();
    parameters->Set("replay_ident", ident);
    const std::string json = Json::Write(parameters);
    const std::optional<Bytes> bytes =
        Holder::ProtocolCipher->Encrypt(BytesView(reinterpret_cast<const uint8_t*>(json.data()), json.size()));
    // Plain Base64 may contain characters such as + and / that have a meaning of their own in a
    // URL.
    return CryptoUtils::ConvertBase64ToUrlFriendly(ToBase64(bytes.value_or(Bytes())));
}

void ReplayHelper::PlayReplay(std::string_view replay_ident, bool squadWar, bool skipAiVersionCheck) {
    zoLog::Debug(this, Format("Trying to play replay {0}. Squadwar?: {1}", replay_ident, squadWar));
    // An empty ident ends here with a message to the player, before the model is changed or
    // anything is sent.
    if (replay_ident.empty()) {
        zoLog::Error(this, "Replay ident is null");
        return Holder::MessagesManager->ShowMessage(GlobalConstants::SquadErrorCodes::ReplayIsNotAvailable,
                                                    MessageDetailsType::Normal);
    }
    const std::string link = LinkTo(replay_ident);
    LibModel& model = *Holder::LibModel;
    // This is set before the action runs, so it already holds while the link is processed.
    model.SquadWarReplay = squadWar;
    New<ProcessUrlAction>(link, link, skipAiVersionCheck)->Execute(false, true, true, true);
    Holder::TVHelper->IncreaseViewCount(replay_ident);
    BlurScreenManager& blurScreen = *Holder::BlurScreenManager;
    blurScreen.SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, true, false);
    if (!model.HasReplay) {
        const int32_t skin = SkinsHelper::GetSkinForObj(ShipBuilderMapObject::GetOurShipID(), false);
        blurScreen.ShipSkinCode = SkinsHelper::GetSkinCode(skin, true, false);
    }
    Holder::ToolsRoot->SaveHierarchy();
    // This comes last, since nothing may use the object after it.
    Destroy();
}

} // namespace orvanta
