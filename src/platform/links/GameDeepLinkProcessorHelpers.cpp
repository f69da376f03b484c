/*
 * Queues a change of player in the shared link data instead of making it at once. Both methods
 * drop an id that is already in force; otherwise they store the id and add the action that tells
 * the poller to read it.
 */
#include "platform/links/GameDeepLinkProcessorHelpers.h"

#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "platform/account/UserInfo.h"
#include "platform/links/DeepLinkProcessor.h"

namespace orvanta {

void GameDeepLinkProcessorHelpers::SetNewPreferredIdDeferred(std::string_view id) {
    if (id == _userInfo.uniqueIdentifier()) {
        return zoLog::Warn(this, "[SetNewPreferredIdDeferred] Trying to set same id current one");
    }
    zoLog::Warn(this,
                Format("[SetNewPreferredIdDeferred] Adding new preferred user_id {0} to deep link poller actions", id));
    // There is room for one id only: a second call before the poller's pass replaces the first id,
    // while the set still holds one action.
    _deepLinkProcessor.DeepLink->OnlyInternalUseSetUid = id;
    _deepLinkProcessor.DeepLink->Actions.insert(DeepLinkData::ActionType::OnlyInternalUseSetUid);
}

void GameDeepLinkProcessorHelpers::SetNewAdminId(std::string_view id) {
    // The comparison is with the admin id, not with uniqueIdentifier() as above.
    if (id == _userInfo.admin_id()) {
        return zoLog::Warn(this, "[SetNewAdminId] Trying to set same id current one");
    }
    zoLog::Warn(this, Format("[SetNewAdminId] Adding new admin id {0} to deep link poller actions", id));
    _deepLinkProcessor.DeepLink->AdminUid = id;
    _deepLinkProcessor.DeepLink->Actions.insert(DeepLinkData::ActionType::SetAdminUid);
}

static const RegisteredService<GameDeepLinkProcessorHelpers> service;

} // namespace orvanta
