/*
 * Declares the service that renews shop containers and daily offers, with separate questions for
 * callers that only want to know whether renewal is due.
 */
#pragma once

#include "engine/base/Enums.h"

namespace orvanta {

class ActionBase;
class LibProcessor;
class LuaHelper;
class SyncQueue;

// The scripts say when containers and daily offers are due for renewal; this service then runs the command.
class ShopSupplyHelper {
public:
    // The macro exposes the field to reflection by its name, so a new or renamed field must be
    // changed there as well.
    struct NeedUpdateResult {
        bool result = false;
        BOOST_DESCRIBE_CLASS(NeedUpdateResult, (), (result), (), ())
    };

    ShopSupplyHelper(SyncQueue& syncQueue, LibProcessor& libProcessor, LuaHelper& luaHelper)
        : _syncQueue(syncQueue)
        , _libProcessor(libProcessor)
        , _luaHelper(luaHelper) {}

    bool NeedUpdateSupplyContainers() const { return IsDue("zo.needUpdateSupplyContainers"); }
    bool NeedUpdateShopDailyOffersContainers() const { return IsDue("zo.needUpdateDailyOffers"); }
    void UpdateShopContainers(bool processRequests);
    void UpdateShopDailyOffers(bool processRequests);

private:
    bool IsDue(std::string_view function) const;
    void Renew(ActionBase& renewal, bool processRequests);

    // Held by reference, so all three services must outlive this one.
    SyncQueue& _syncQueue;
    LibProcessor& _libProcessor;
    LuaHelper& _luaHelper;
};

} // namespace orvanta
