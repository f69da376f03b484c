/*
 * Declares the shop commands, whose constructors hold only what the player chose. Prices and
 * amounts are read back later through Written or from the parameters, so the getters are of use
 * once a dry run has been made. Four of the buying commands override Execute to count the purchase
 * first; the others run as inherited. The static functions of OpenContainerAction keep no state
 * and can read the changes of other commands too.
 */
#pragma once

#include "sync/commands/Command.h"

// Commands that buy and open things. Prices and limits are the configuration's: a dry run tells them.

namespace orvanta {

// The functions below can be declared with the incomplete type, but calling those that return
// fragments needs its full definition.
struct FragmentData;

// Purchases for premium currency tell the statistics before their real run.
class BuyResourceAction : public GlobalCommand<"buy_resource"> {
public:
    explicit BuyResourceAction(int32_t item_code) : GlobalCommand({{"item_code", item_code}}) {}
    std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) override;
    int32_t SpiceNeeded() const { return Written("spice_needed", 1); }
    // What the purchase brings, not what it costs; the statistics use it for both of their
    // entries.
    int32_t Amount() const { return Written("amount"); }

private:
    // Execute calls this for real runs only; a further call would count the same purchase twice.
    void CountPurchase() const;
};

class BuyResourceForSpiceAction : public GlobalCommand<"buy_resource_for_spice"> { // what another command lacks
public:
    BuyResourceForSpiceAction(ResourceType resource, int32_t amount);
    std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) override;
    int32_t SpiceNeeded() const { return Written("spice_needed", 1); }
    // The amount wished for goes in as a parameter; this reads the one found under Written.
    int32_t Amount() const { return Written("amount"); }

    // Must agree with the resource parameter, which the constructor sets from the same value;
    // being const, it cannot drift from it later.
    const ResourceType Resource;
};

class BuyContainerAction : public GlobalCommand<"buy_container"> {
public:
    explicit BuyContainerAction(int32_t code) : GlobalCommand({{"container_code", code}}) {}
    std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) override;

private:
    void CountPurchase() const;
};

class BuyDailyOfferAction : public GlobalCommand<"buy_daily_offer"> {
public:
    // This is the offer's number as text; CountPurchase works with the separate offer_code.
    explicit BuyDailyOfferAction(std::string_view offerNum) : GlobalCommand({{"offer_num", offerNum}}) {}
    std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) override;

private:
    void CountPurchase() const;
};

class BuyShieldAction : public GlobalCommand<"buy_shield"> {
public:
    explicit BuyShieldAction(int32_t item_code) : GlobalCommand({{"item_code", item_code}}) {}
    int32_t SpiceNeeded() const { return Written("spice_needed", 1); }
};

class ResetShieldAction : public GlobalCommand<"reset_shield"> {}; // an attack begins; the caller says on whom

class BuySkinAction : public GlobalCommand<"buy_skin"> {
public:
    explicit BuySkinAction(int32_t skin_code) : GlobalCommand({{"skin_code", skin_code}}) {}
    // Needs _BuildResource and _BuildCost, which the constructor does not set.
    Ref<CostValueType> ResNeeded() const; // none when the rules name no resource
};

class BuyEmbassyItemAction : public GlobalCommand<"buy_embassy_item"> {
public:
    explicit BuyEmbassyItemAction(int32_t item_code) : GlobalCommand({{"item_code", item_code}}) {}
};

class BuyRarityAction : public GlobalCommand<"buy_rarity"> {
public:
    // The code is sent as inventory_id, not as an item code like in the neighbouring commands.
    explicit BuyRarityAction(int32_t code) : GlobalCommand({{"inventory_id", code}}) {}
    int32_t SpiceNeeded() const { return Written("spice_needed", 1); }
};

// Boxes and containers

template <CommandName name> class BoxCommand : public GlobalCommand<name> {
public:
    // The base is named with its template argument because it depends on name, and the bare
    // GlobalCommand would not be found in a template.
    explicit BoxCommand(std::string_view boxId) : GlobalCommand<name>({{"box_id", boxId}}) {}
};
// The using stands in the private part, but inherited constructors keep the access they have in
// the base, so boxes can be bought from outside.
class BuyBoxAction : public BoxCommand<"buy_box"> {
    using BoxCommand::BoxCommand;
};
class OpenBoxAction : public BoxCommand<"open_box"> {
    using BoxCommand::BoxCommand;
};
class SellBoxAction : public BoxCommand<"sell_box"> {
    using BoxCommand::BoxCommand;
};

class OpenContainerAction : public GlobalCommand<"open_container"> {
public:
    OpenContainerAction(int32_t containerCode, bool restPoints) // in place of the cards
        : GlobalCommand({{"container", containerCode}, {"rest_points", restPoints}}) {}

    // What a command has brought, by its changes: of the real run, else of the dry one
    static std::vector<FragmentData> GetFragmentsReceived(const ActionBase& action);
    // Empty when no known resource changed or the gain is below 1.
    static std::optional<FragmentData> GetCompensationItem(const orvanta::Changes& changes);
    // Can be zero or negative, since losses are added as well.
    static int32_t GetEmbassyDarkMatterChange(const orvanta::Changes& changes);
};

class UpdateShopContainersAction : public GlobalCommand<"update_shop_containers"> {};
class UpdateShopDailyOffersAction : public GlobalCommand<"update_shop_daily_offers"> {};

class GenerateEmbassyItemsAction : public GlobalCommand<"generate_embassy_items"> {
public:
    // The version is the same for each request; callers choose only the way of paying.
    explicit GenerateEmbassyItemsAction(bool forSpice) : GlobalCommand({{"version", 2}, {"forSpice", forSpice}}) {}
};

} // namespace orvanta
