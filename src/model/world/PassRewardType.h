/*
 * Numbers the kinds of reward by their position after none = 0, so minerals is 1, cards_chest 8
 * and box 26. A kind put in the middle shifts the number of each one after it, which matters
 * wherever the number and not the name is kept.
 */
#pragma once

namespace orvanta {

enum class PassRewardType : int32_t {
    none = 0,
    minerals,
    uranium,
    gold_ore,
    dark_matter,
    resource_minerals_percent,
    resource_uranium_percent,
    resource_gold_ore_percent,
    cards_chest,
    card_full,
    entity_fr,
    entity_sh,
    entity_cr,
    shadow_fr,
    shadow_sh,
    shadow_cr,
    spirit_fr,
    spirit_sh,
    spirit_cr,
    impulse_fr,
    impulse_sh,
    impulse_cr,
    rarity,
    spice,
    statue_booster,
    zo_coins,
    box,
    unknown_card_full,
    card_fragment,
    pseudo,
    rest_point,
    resource,
    resource_percent,
    unlocker
};
// Names are listed here by hand, so a new kind must be added to this list too, or lookups by name
// through Boost.Describe will not find it.
BOOST_DESCRIBE_ENUM(PassRewardType, none, minerals, uranium, gold_ore, dark_matter, resource_minerals_percent,
                    resource_uranium_percent, resource_gold_ore_percent, cards_chest, card_full, entity_fr, entity_sh,
                    entity_cr, shadow_fr, shadow_sh, shadow_cr, spirit_fr, spirit_sh, spirit_cr, impulse_fr, impulse_sh,
                    impulse_cr, rarity, spice, statue_booster, zo_coins, box, unknown_card_full, card_fragment, pseudo,
                    rest_point, resource, resource_percent, unlocker)

} // namespace orvanta
