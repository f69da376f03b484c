/*
 * Keeps the player's list of replays behind a dirty flag and starts a replay from its ident.
 * FetchReplays only sends the request; the answer comes back through SetReplays, which lowers the
 * flag and tells the listeners. PlayReplay turns the ident into a link, runs the action for it,
 * covers the screen and then gives this object up.
 */
#include "ui/replay/ReplayHelper.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/MessagesManager.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "config/texts/LoadingTextStrings.h"
#include "config/texts/SquadErrorCodes.h"
#include "core/io/ProtocolCipher.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/CryptoUtils.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "features/replay/TvHelper.h"
#include "features/skins/SkinsHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "sync/commands/PlayerActions.h"
#include "sync/commands/RaidActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/Attack.h"
#include "tools/chain/Tools.h"

namespace orvanta {

ReplayHelper::ReplayHelper() = default;
ReplayHelper::~ReplayHelper() = default;

void ReplayHelper::Set_dirty(bool value) {
    _dirty = value;
    // Old entries go at once, and listeners are not told; they hear when a new list is set.
    if (_dirty) _replays.clear();
}

void ReplayHelper::SetReplays(std::vector<Ref<Attack>> replays) {
    _dirty = false;
    _replays = std::move(replays);
    // Called last, so listeners already find the new list and a lowered flag.
    ReplaysFetchedCallback();
}

void ReplayHelper::FetchReplays() {
    if (!_dirty) return;
    New<LoadReplaysAction>(false)->RealRun();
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
    // Plain Base64 may hold "+" and "/", which have meanings of their own in a URL. A failed
    // encryption gives an empty link, which PlayReplay reports.
    return bytes ? CryptoUtils::ConvertBase64ToUrlFriendly(ToBase64(*bytes)) : "";
}

void ReplayHelper::PlayReplay(std::string_view replay_ident, bool squadWar, bool skipAiVersionCheck) {
    zoLog::Debug(this, Format("Trying to play replay {0}. Squadwar?: {1}", replay_ident, squadWar));
    const std::string link = replay_ident.empty() ? "" : LinkTo(replay_ident);
    if (link.empty()) {
        zoLog::Error(this, "There is no link to the replay");
        // Leaves before Destroy, so after a failure this object and its list live on.
        return Holder::MessagesManager->ShowMessage(GlobalConstants::SquadErrorCodes::ReplayIsNotAvailable,
                                                    MessageDetailsType::Normal);
    }
    LibModel& model = *Holder::LibModel;
    // Set before the action runs, so the action finds the right kind of replay in the model.
    model.SquadWarReplay = squadWar;
    New<ProcessUrlAction>(link, link, skipAiVersionCheck)->RealRun();
    Holder::TVHelper->IncreaseViewCount(replay_ident);
    BlurScreenManager& blurScreen = *Holder::BlurScreenManager;
    blurScreen.SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, true, false);
    if (!model.HasReplay) {
        const int32_t skin = SkinsHelper::GetSkinForObj(ShipBuilderMapObject::GetOurShipID(), false);
        blurScreen.ShipSkinCode = SkinsHelper::GetSkinCode(skin, true, false);
    }
    Holder::ToolsRoot->SaveHierarchy();
    // Must stay last: no member may be touched afterwards, nor replay_ident if it views a string
    // that this object held.
    Destroy();
}

} // namespace orvanta
