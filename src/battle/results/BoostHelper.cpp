/*
 * Asks the Lua function zo.getBoostData about one object at the current server time. Without a
 * result, a default BoostData is returned.
 */
#include "battle/results/BoostHelper.h"

#include "scripting/lua/LuaHelper.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

BoostData BoostHelper::GetBoostData(int32_t objectId) const {
    const auto question = New<Dictionary>();
    question->Set("at", _syncQueue.ServerTimeSec());
    question->Set("object_id", objectId);
    return _luaHelper.Get()
        .CallFunction<BoostData>("zo.getBoostData", LuaHelper::Twice(question))
        .value_or(BoostData{});
}

} // namespace orvanta
