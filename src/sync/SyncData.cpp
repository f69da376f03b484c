/*
 * Turns JSON text into SyncData: the text is parsed into a Value, whose entries ReadFields then
 * writes into a new object.
 */
#include "sync/SyncData.h"

#include "app/SyncSignals.h"
#include "engine/base/Json.h"
#include "sync/ActionBase.h"
#include "sync/ActionEventListener.h"
#include "sync/Attack.h"
#include "sync/BasicAction.h"
#include "sync/ChatMessage.h"
#include "sync/ISyncQueueHost.h"
#include "sync/InboxMessage.h"
#include "sync/MatchMakingDebug.h"
#include "sync/SquadEvent.h"
#include "sync/SquadInfo.h"
#include "sync/SquadTournament.h"
#include "sync/SystemResponse.h"
#include "sync/TVAttack.h"

namespace orvanta {

Ref<SyncData> SyncData::DeserializeFromString(std::string_view json) {
    const Value answer = Json::Read(json);
    auto data = New<SyncData>();
    // The top level of the JSON has to be an object, as its dictionary is dereferenced.
    ReadFields(*answer.AsDictionary(), *data);
    return data;
}

} // namespace orvanta
