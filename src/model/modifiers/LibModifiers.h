#pragma once

#include "engine/base/Event.h"
#include "engine/base/Value.h"

namespace orvanta {

// The rules of the game, one function for each modifier name that the configuration may use. A player's command is a
// list of modifier records; client and server carry out the same list, so every rounding and every order in here is
// theirs too.
//
// Services are reached through StaticDependenciesHolder: a rule runs without those that it does not use.
class LibModifiers {
public:
    // A modifier gets its record with all values resolved, the variables of the command, and the configuration item of
    // the command's object. None is success, a dictionary is an error: "code" and what else is worth knowing.
    using Modifier = Ref<Dictionary>(Dictionary& params, Dictionary& cmd, const Dictionary* item);

    // Carries out one record of a modifier list: "$" reads the item, with buffs, "@" a variable, "#" the map object.
    Ref<Dictionary> ExecuteModifier(const Dictionary* modifier, Dictionary& cmd, const Dictionary* item);
    Ref<Dictionary> Call(std::string_view method, Dictionary& params, Dictionary& cmd, const Dictionary* item);

    Event<> Callback; // after each modifier of a real run that did not raise
    void PingCallback();

    Value GetBufferedValue(const Value& val, std::string_view key, const Dictionary& item) const;
    int32_t GetBuff(std::string_view key, std::string_view classId) const; // percent
    double GetBuffAmp(std::string_view key, std::string_view classId) const;
    int32_t GetBuffValueFromSection(std::string_view section, std::string_view subtract_section, std::string_view key,
                                    std::string_view class_id) const;
    static int32_t GetBuffValue(const Value& buffModelData, const Dictionary* buffConfig, int32_t subtractValue);
    static double DoubleParse(std::string_view val); // a sign, digits and a point, nothing else

    // Arithmetic on world values, then on variables
    Modifier add, subtract, subtract_length, multiply, divide, min, max, update;
    Modifier add_param, subtract_param, multiply_param, divide_param, max_param, percent_of_total, get_percent,
        sqrt_param;
    Modifier random_param, set_if_in_range, array_value, get_index_by_roll, get_array_sum;

    // Checks
    Modifier above, above_equal, below_equal, equals, not_equals;
    Modifier check_param, check_param_for_variable, check_param_include, check_client_version, allow_action;

    // Map objects, configuration, nested lists, counted queues
    Modifier add_object, remove_object, remove_key, read_model, read_config, read_config_no_error;
    Modifier execute_action, iterate_map_objects, push, pop, set_process_length, on_finish;
    Modifier collect_graves, give_fame, get_buff_for_key_class;

    // Production and recharge
    Modifier finish_units_production, build_all_units_till_cmd, build_all_units_till_cmd_new, reinforce_factory_units;
    Modifier remove_from_queue, recharge_till_cmd, finish_recharge_now, create_cc_cmd;

    // Battle results
    Modifier apply_battle_results, defence_campaign_battle;

    // Rewards: containers, cards, embassy, pass
    Modifier open_container, upgrade_card, generate_embassy_items, get_pass_reward, pass_reward;

    // Zerg base, special events, squad tasks, dates, scripts
    Modifier update_zerg_params, find_active_special_event, get_special_event_state, remove_special_event_quests;
    Modifier accept_squad_task, decline_squad_task, complete_squad_task, cleanup_messages, lua;
    Modifier get_year, get_month, get_day_of_month, get_days_in_month;
    Modifier save_params_to_cmd, change_uid, inc_replay_sharing_count;

    // Effects outside the world: statistics, accounts, pushes, donations
    Modifier stats, save_social_tokens, post_achievement, fb_login, gc_login, gps_login;
    Modifier show_message, register_push, reset_push, get_client_platform, get_client_analytics_platform;
    Modifier donate_to_recipient, donate_to_recipient_to_squad_war, donate_card_ov, donate_special_event_resource;
    Modifier donate_daily_limit_update, remove_units_from_online_squad, remove_units_from_online_squadwar;
    Modifier sfs_create_request, sfs_create_fragment_request, sfs_create_special_event_resource_request;
    Modifier transfer_cards_from_online_ov, transfer_special_event_resources_from_online;

    // Screens, dialogs and tools
    Modifier open_shop_category, open_battle_history, open_friends_form, name_base;
    Modifier show_dialogs, select_obj_and_action, invoke_tool_method_no_prms, push_form_button, show_message_tool;
    Modifier open_squad_info, open_url, social_join_community, social_add_to_favorite, gpgs_increment_event;

    Modifier nothing; // the names that only the server acts on
};

} // namespace orvanta
