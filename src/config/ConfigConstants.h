#pragma once

namespace orvanta {

// Client constants: built-in values until the configuration brings others.
class ConfigConstants {
public:
    inline static int32_t buffs_round = 0;
    inline static int32_t collect_boost_amp = 2;
    inline static int32_t max_different_cards = 6;
    inline static std::vector<std::string> fragments_weights{"25", "22", "20", "18", "15"};
    inline static int32_t min_cc_level_global_chat_availability = 0;
    inline static int32_t resources_in_cc = 0;
};

} // namespace orvanta
