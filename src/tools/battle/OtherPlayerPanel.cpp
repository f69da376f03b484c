/*
 * Gathers a player panel's values from two sources: the level comes from UserInfo and its
 * experience bounds from the config, while experience, fame and subscription are read from the
 * given world.
 */
#include "tools/battle/OtherPlayerPanel.h"

#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"

namespace orvanta {

UIFormPlayer::Values OtherPlayerValues(const Ref<Dictionary>& world) {
    const auto experienceOf = [](int32_t level) {
        const Dictionary* config = Holder::ConfigQueryHelpers->GetConfigLevelsByCode(level);
        // A level that the config lacks counts as 0. At level 1 the lower bound asks for level 0.
        return config ? rules::Int(*config, "exp", 0) : 0;
    };
    UIFormPlayer::Values values;
    values.currentLvl = Holder::UserInfo->visitUserLevel;
    values.nextLevelExp = experienceOf(values.currentLvl);
    values.prevLevelExp = experienceOf(values.currentLvl - 1);
    LibModel& model = *Holder::LibModel;
    // Get names no world, so these reads must stay inside the lambda.
    model.ExecuteOnWorld(world, [&] {
        values.currentExp = model.Get(WorldSections::User, "stats", "exp");
        values.fame = model.Get(WorldSections::User, "stats", "fame");
        values.activeStoreSubscriptionCode = model.Get(WorldSections::User, "store_subscription", "active");
    });
    return values;
}

} // namespace orvanta
