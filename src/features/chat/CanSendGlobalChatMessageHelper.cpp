/*
 * Limits how often the player writes to the global chat with two saved numbers: the second of the
 * last counted message and the length of the current run. The update checks the limit itself and
 * changes nothing once it is reached.
 */
#include "features/chat/CanSendGlobalChatMessageHelper.h"

#include "config/ConfigConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

static constexpr const char *timeKey = "msg_ts", *counterKey = "msg_c";

static bool WasSilent(int32_t now) {
    return now - Holder::StoredPrefsManager->GetInt(timeKey) > ConfigConstants::global_chat_max_messages_cd;
}

bool CanSendGlobalChatMessageHelper::CanSendMessage() {
    return WasSilent(static_cast<int32_t>(Holder::SyncQueue->ServerTimeSec())) ||
           Holder::StoredPrefsManager->GetInt(counterKey) < ConfigConstants::global_chat_max_messages_in_interval_count;
}

int32_t CanSendGlobalChatMessageHelper::GetAvailableToSendMessageTime() {
    return Holder::StoredPrefsManager->GetInt(timeKey) + ConfigConstants::global_chat_max_messages_cd;
}

void CanSendGlobalChatMessageHelper::SendMsgGlobalChatUpdateState() {
    if (!CanSendMessage()) return;
    PlayerPrefsManager& prefs = *Holder::StoredPrefsManager;
    const auto now = static_cast<int32_t>(Holder::SyncQueue->ServerTimeSec());
    const int32_t count = prefs.GetInt(counterKey);
    // Each counted message restarts the wait: with a limit of 3, three quick messages store 1, 2
    // and 3, a fourth is refused, and the first one after the silence stores 1 again.
    const bool isNewRun = WasSilent(now) || count > ConfigConstants::global_chat_max_messages_in_interval_count;
    prefs.SetInt(timeKey, now);
    prefs.SetInt(counterKey, isNewRun ? 1 : count + 1);
}

} // namespace orvanta
