#pragma once

#include "battle/results/IntermediateBattleResults.h"
#include "engine/base/Value.h"

namespace orvanta {

// Turns a finished battle into the changes of the defender's and the attacker's world, exactly as the server does.
// An error result is a dictionary with at least one entry; none and an empty one are success.
class BattleModifier {
public:
    using Entities = IntermediateBattleResultsBase::Entities;
    using Ids = std::vector<std::string>;

    static Ref<Dictionary> apply_battle_modifier(Dictionary& params, Dictionary& cmd, const Dictionary* item);
    static Ref<Dictionary> apply_defence_campaign_battle(Dictionary& params, Dictionary& cmd, const Dictionary* item);

    static bool CanNotBeDestroyed(const Value& classes); // such objects count for nothing in a battle
    // The hero that defends from this hero place, or none.
    static const Dictionary* GetHeroplaceParams(std::string_view id, const Dictionary& configParams);
    static int32_t HitpointsOf(std::string_view id, const Dictionary& config); // of its hero, when one defends there

    // What can be looted from them: the sum, also written beside each. `resources_data` only in an intermediate run.
    static int32_t set_spaceports_resources(const Ids& ids, int32_t loot_percent, ResourceType resource_type,
                                            Entities* resources_data);
    static int32_t set_storages_resources(const Ids& ids, int32_t total_resources, int32_t total_capacity,
                                          ResourceType resource_type, Entities* resources_data, bool try_save_diff);

    static Ref<Dictionary> save_fame_stats(Dictionary& cmd, const Dictionary* item, int32_t fame_diff,
                                           std::string_view path_class, bool gpgs_increment_event);
    static Ref<Dictionary> subtract_opponent_resources(Dictionary& cmd, const Dictionary* item, bool loot_gained,
                                                       ResourceType resource_type, int32_t opponent_res_lost);
    static Ref<Dictionary> subtract_spaceports_resources(Dictionary& cmd, const Dictionary* item,
                                                         const Ids& spaceports_ids, bool loot_gained);
    static Ref<Dictionary> ProcessTowersShots(const Dictionary* prismatics_shots, Dictionary& cmd,
                                              const Dictionary* item);
    static Ref<Dictionary> ProcessBomds(const Ids& destroyed_bombs, Dictionary& cmd, const Dictionary* item);
    static Ref<Dictionary> ExecuteRegenCmd(const Dictionary* heroes, Dictionary& cmd);
    static double get_cc_modifier(const Dictionary& params, int32_t attacker_cc_level, int32_t opponent_cc_level);

    static bool IsError(const Ref<Dictionary>& result) { return result && result->Count() > 0; }
};

} // namespace orvanta
