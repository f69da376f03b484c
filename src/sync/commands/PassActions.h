/*
 * Turns claims, purchases and resets around passes, the roulette, events and offers into named
 * commands. A caller picks the class, passes the codes that its constructor turns into parameters,
 * and runs it. A few classes also have getters that read the outcome, and these make sense after
 * the run. Nearly all commands are global; the special event reward is addressed to an object on
 * the map.
 */
#pragma once

#include "model/world/PassItemType.h"
#include "sync/commands/Command.h"

// Passes, the growth fund, the roulette, events, offers and rewards.

namespace orvanta {

// The values are cast to integers and sent as the type of a claim, so renumbering them changes
// what the command asks for.
enum class MicroPassType : int32_t { free = 0, paid = 1 };
// Gives Boost.Describe the enumerators' names. A new enumerator has to be listed here as well to
// be seen through it.
BOOST_DESCRIBE_ENUM(MicroPassType, free, paid)

class GetPassRewardAction : public GlobalCommand<"get_pass_reward"> {
public:
    explicit GetPassRewardAction(PassItemType type) : GlobalCommand({{"type", static_cast<int32_t>(type)}}) {}
};
class StartSeasonAction : public GlobalCommand<"start_season"> {};
class GetMaxAvailableRewardIdAction : public GlobalCommand<"get_max_available_reward_id"> {
public:
    // An output of the command and not a parameter, so run it before reading.
    int32_t MaxAvailableRewardId() const { return Written("_max_available_reward_id"); }
};
class BuyGoldenPassAction : public GlobalCommand<"buy_golden_pass"> {}; // of the debug console

class ActivateGrowthFundAction : public GlobalCommand<"activate_growth_fund"> {
public:
    // Activation takes spice, which shows up as a negative gain, and the sign is flipped to give a
    // price: a gain of -500 reads as 500.
    int32_t SpiceNeeded() const { return -Gained("resources", "spice"); }
};
class GetNextGrowthFundRewardAction : public GlobalCommand<"get_next_growth_fund_reward"> {};

// Micro passes
class MicroPassClaimRewardAction : public GlobalCommand<"claim_micro_pass_reward"> {
public:
    // The code chooses the pass and the type its free or paid line, so a claim needs both.
    MicroPassClaimRewardAction(int32_t microPassCode, MicroPassType type)
        : GlobalCommand({{"microPassCode", microPassCode}, {"type", static_cast<int32_t>(type)}}) {}
};
class MicroPassFillItemAction : public GlobalCommand<"micro_pass_item_fill_progress"> {
public:
    explicit MicroPassFillItemAction(int32_t microPassCode) : GlobalCommand({{"microPassCode", microPassCode}}) {}
};
class UnlockMiroPassPaidLineForResourceAction : public GlobalCommand<"unlock_miro_pass_paid_line_for_resource"> {
public:
    explicit UnlockMiroPassPaidLineForResourceAction(int32_t microPassCode)
        : GlobalCommand({{"microPassCode", microPassCode}}) {}
};
class UpdateMicroPassAction : public GlobalCommand<"update_micro_pass"> {
public:
    explicit UpdateMicroPassAction(int32_t microPassCode) : GlobalCommand({{"microPassCode", microPassCode}}) {}
};
class UpdateMicroPassesAction : public GlobalCommand<"update_micro_passes"> {};

// Roulette
class RouletteV2SpinAction : public GlobalCommand<"RouletteSpin"> {
public:
    // The flag travels as 1 or 0. The roulette keys begin with a capital, unlike microPassCode
    // above, and have to be kept as they are.
    RouletteV2SpinAction(int32_t rouletteCode, bool useAds)
        : GlobalCommand({{"RouletteCode", rouletteCode}, {"UseAds", useAds ? 1 : 0}}) {}
};
class ResetRouletteV2RewardsAction : public GlobalCommand<"ResetRouletteRewards"> {
public:
    // An empty optional sends no RouletteCode. A code of 0 is still sent, since the test is for
    // presence and not for the value.
    explicit ResetRouletteV2RewardsAction(std::optional<int32_t> rouletteCode) {
        if (rouletteCode) AddParameter("RouletteCode", *rouletteCode);
    }
};
class GetRouletteRewardAction : public GlobalCommand<"get_roulette_reward"> {
public:
    explicit GetRouletteRewardAction(std::string_view id) : GlobalCommand({{"id", id}}) {}
};

// Events, offers, rewards
class ProcessSpecialEvents : public GlobalCommand<"process_events"> {};
class GetSpecialEventRewardAction : public ObjectCommand<"get_special_event_reward"> {
public:
    // The base takes the state between the code and the id. AnyState fills that place, so the
    // command asks for no particular state of the object.
    GetSpecialEventRewardAction(int32_t objectCode, int32_t objectId) : ObjectCommand(objectCode, AnyState, objectId) {}
};
class GenerateFirstOfferAction : public GlobalCommand<"generate_first_offer"> {};
class GenerateSmartOfferAction : public GlobalCommand<"generate_smart_offer"> {};
class ResetUnlockersAction : public GlobalCommand<"reset_unlockers"> {};
class FinishGenerationAction : public GlobalCommand<"finish_generation"> {};

class GetVideoReward : public GlobalCommand<"get_video_reward"> {
public:
    // Counts spice alone, so another resource in the reward would not show here.
    Ref<CostValueType> SpiceReward() const;
};
class GetIntegrationRewardAction : public GlobalCommand<"get_integration_reward"> { // for a goal in a partner's game
public:
    GetIntegrationRewardAction(int32_t reward, std::string_view goal, std::string_view game)
        : GlobalCommand({{"reward", reward}, {"goal", goal}, {"game", game}}) {}
};

} // namespace orvanta
