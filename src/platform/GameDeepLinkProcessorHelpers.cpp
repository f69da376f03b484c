/*
 * Leaves a change of user id or admin id as an action on the current deep link; nothing is
 * switched here. Each method ignores an id that is already in use, then stores the new one and
 * adds its action.
 */
#include "platform/GameDeepLinkProcessorHelpers.h"

#include "core/zoLog.h"
#include "engine/base/Format.h"
#include "platform/DeepLinkProcessor.h"
#include "platform/UserInfo.h"

namespace orvanta {

void GameDeepLinkProcessorHelpers::SetNewPreferredIdDeferred(std::string_view id) {
    if (id == _userInfo.uniqueIdentifier()) {
        return zoLog::Warn(this, "[SetNewPreferredIdDeferred] Trying to set same id current one");
    }
    zoLog::Warn(this,
                Format("[SetNewPreferredIdDeferred] Adding new preferred user_id {0} to deep link poller actions", id));
    // DeepLink must be set by now. A second call before the action is carried out replaces the
    // stored id.
    _deepLinkProcessor.DeepLink->OnlyInternalUseSetUid = id;
    _deepLinkProcessor.DeepLink->Actions.insert(DeepLinkData::ActionType::OnlyInternalUseSetUid);
}

void GameDeepLinkProcessorHelpers::SetNewAdminId(std::string_view id) {
    if (id == _userInfo.admin_id()) {
        return zoLog::Warn(this, "[SetNewAdminId] Trying to set same id current one");
    }
    zoLog::Warn(this, Format("[SetNewAdminId] Adding new admin id {0} to deep link poller actions", id));
    _deepLinkProcessor.DeepLink->AdminUid = id;
    _deepLinkProcessor.DeepLink->Actions.insert(DeepLinkData::ActionType::SetAdminUid);
}

} // namespace orvanta
