/*
 * Asks a script whether shop goods are due for renewal and, if so, runs the matching command. Both
 * update methods share one path: IsDue asks with the current server time, and Renew executes the
 * command.
 */
#include "features/shop/ShopSupplyHelper.h"

#include "engine/base/Container.h"
#include "model/rules/LibProcessor.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/ShopActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

static const RegisteredService<ShopSupplyHelper> service;

// A call that brings no answer counts as not due, so nothing is renewed.
bool ShopSupplyHelper::IsDue(std::string_view function) const {
    const Ref<Dictionary> question = Dictionary{{"time", _syncQueue.ServerTimeSec()}}.Copy();
    const auto answer = _luaHelper.CallFunction<NeedUpdateResult>(function, LuaHelper::Twice(question));
    return answer && answer->result;
}

// With processRequests the command is run directly and the pending requests are processed at once;
// otherwise it goes through ExecuteAction and no processing is started here.
void ShopSupplyHelper::Renew(ActionBase& renewal, bool processRequests) {
    if (!processRequests) return void(renewal.ExecuteAction());
    renewal.RealRun();
    _libProcessor.ProcessRequests(true);
}

void ShopSupplyHelper::UpdateShopContainers(bool processRequests) {
    if (NeedUpdateSupplyContainers()) Renew(*New<UpdateShopContainersAction>(), processRequests);
}

void ShopSupplyHelper::UpdateShopDailyOffers(bool processRequests) {
    if (NeedUpdateShopDailyOffersContainers()) Renew(*New<UpdateShopDailyOffersAction>(), processRequests);
}

} // namespace orvanta
