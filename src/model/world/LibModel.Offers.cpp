/*
 * Answers questions about premium currency offers from the player's world, without storing
 * anything of its own. Whether a quest offer has started is asked of IsQuestActive with a fixed
 * quest id, while end times, values and codes are read straight from world leaves. The
 * subscription figures combine two sources: the world names the active code and the counted days,
 * and the config item of that code gives the amounts.
 */
#include "model/world/LibModel.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "sync/queue/SyncQueue.h"

// Which offers of premium currency run, and what they are worth.
namespace orvanta {

bool LibModel::BonusDeduvaQuestIsStarted() {
    return IsQuestActive(IntKey(BONUS_DEDUVA_QUEST_ID));
}
int32_t LibModel::BonusDeduvaAvailableTill() {
    return GetFromOurWorldNoDry(WorldSections::User, "other", "bonus_deduva_end_at");
}
int32_t LibModel::BonusDeduvaValue() {
    return GetFromOurWorldNoDry(WorldSections::User, "bonus_deduva", "bonus_value");
}
int32_t LibModel::BonusDeduvaValueByCode(int32_t code) {
    return GetFromOurWorldNoDry(WorldSections::User, "bonus_deduva", IntKey(code));
}

bool LibModel::SpecialDeduvaQuestIsStarted() {
    return IsQuestActive(IntKey(SPECIAL_DEDUVA_QUEST_ID));
}
int32_t LibModel::SpecialDeduvaAvailableAt() {
    return GetFromOurWorldNoDry(WorldSections::User, "special_deduva", "special_deduva_at");
}
int32_t LibModel::SpecialDeduvaAvailableTill() {
    return GetFromOurWorldNoDry(WorldSections::User, "special_deduva", "special_deduva_end_at");
}
// The code is itself a key in the table that also holds the start and end times, and a positive
// value means available.
bool LibModel::IsSpecialDeduvaAvailableByCode(std::string_view code) {
    return GetFromOurWorldNoDry(WorldSections::User, "special_deduva", code) > 0;
}

// Holds until the total of purchases leaves 0.
bool LibModel::FirstDeduvaePurchaseBonusIsActive() {
    return GetFromOurWorldNoDry(WorldSections::User, "stats", "deduvae_bought_total") == 0;
}

int32_t LibModel::GetActiveRubinCode() {
    const int32_t till = GetFromOurWorldNoDry("rubin", "till", "val");
    // The end is exclusive: with till at 1000 the code is returned at server time 999, and 0 from
    // 1000 on.
    return till > Holder::SyncQueue->ServerTimeSec() ? GetFromOurWorldNoDry("rubin", "code", "val") : 0;
}

// Null when the active code is 0. The callers hand the result on unchecked to GetIntOrDefault,
// with 0 as the default.
static const Dictionary* ActiveSubscription(LibModel& model) {
    const int32_t code = model.GetFromOurWorldNoDry(WorldSections::User, "subscriptions", "active");
    return code != 0 ? Holder::ConfigQueryHelpers->GetConfigItemByCode(code) : nullptr;
}

int32_t LibModel::ActiveSubscriptionDeduvaTotal() {
    return DictionaryUtils::GetIntOrDefault(ActiveSubscription(*this), "subscription_amount", 0);
}

// A day counts as soon as its reward can be claimed, so today's is not taken yet while its quest runs.
int32_t LibModel::ActiveSubscriptionDeduvaClaimed() {
    const Dictionary* item = ActiveSubscription(*this);
    const int32_t days = GetFromOurWorldNoDry(WorldSections::User, "subscriptions", "total_active_claimed");
    const bool waits = IsQuestActive(IntKey(DictionaryUtils::GetIntOrDefault(item, "quest_id", 0)));
    // With 100 a day and 5 days counted this gives 400 while the quest runs and 500 after it. The
    // lower bound keeps 0 days with a running quest from giving a negative sum.
    return DictionaryUtils::GetIntOrDefault(item, "everyday_reward", 0) * std::max(0, days - (waits ? 1 : 0));
}

} // namespace orvanta
