/*
 * Puts the pass screens' questions to the scripts and turns the answers into typed records. Where
 * a script gives no answer, an empty record takes its place, so callers can read the result
 * without a check.
 */
#include "features/pass/OrvantaPassLuaHelper.h"

#include "core/services/StaticDependenciesHolder.h"
#include "features/pass/OrvantaPassData.h"
#include "features/pass/OrvantaPassHelper.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/queue/SyncQueue.h"
#include "ui/pass/OrvantaPassActivateModels.h"
#include "ui/pass/OrvantaPassButtonViewModel.h"

namespace orvanta {

// Never null: OrvantaPassHelper writes the season's end into the result at once, without testing
// it.
Ref<OrvantaPassData> OrvantaPassLuaHelper::GetOrvantaPassLuaData() {
    const Ref<OrvantaPassData> season = _luaHelper.CallFunction<OrvantaPassData>("zo.orvantaPassGetRewards", {});
    return season ? season : New<OrvantaPassData>();
}

Ref<OrvantaPassButtonModel> OrvantaPassLuaHelper::GetOrvantaPassButtonData() {
    const auto button = _luaHelper.CallFunction<OrvantaPassButtonModel>("zo.getPassButtonData", {});
    return button ? button : New<OrvantaPassButtonModel>();
}

// The time goes in the second argument, after an empty first one, and is the server's.
OrvantaPassActivateData OrvantaPassLuaHelper::GetOrvantaPassActivateData() {
    const auto question = New<Dictionary>();
    question->Set("at", StaticDependenciesHolder::SyncQueue->ServerTimeSec());
    return _luaHelper.CallFunction<OrvantaPassActivateData>("zo.getPassActivateData", {Value(), question})
        .value_or(OrvantaPassActivateData{});
}

// Read from the world model, not from a script.
bool OrvantaPassLuaHelper::DiamondPassPurchased() {
    return OrvantaPassHelper::DiamondPassBought();
}

} // namespace orvanta
