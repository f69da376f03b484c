/*
 * Wraps requests about inventory items, cards and skins in classes whose template argument is the
 * command name and whose constructor fills the parameters. The sale and the card upgrade also read
 * a cost back once the command has run. Items have no class of their own: InventoryActionBuilder
 * makes their command at run time.
 */
#pragma once

#include "sync/commands/Command.h"

// Inventory items, cards and skins.

namespace orvanta {

class InventorySellAction : public GlobalCommand<"sell_inventory_item"> {
public:
    explicit InventorySellAction(int32_t inventoryCode, std::optional<int32_t> count = {})
        : GlobalCommand({{"inventory_item_code", inventoryCode}}) {
        // Without a count the key is left out altogether, which differs from sending 0.
        if (count) AddParameter("count", *count);
    }
    // Covers minerals, uranium, gold ore and spice; a gain of another kind is not reported.
    Ref<CostValueType> SellCost() const;
};

class GenerateNewRarityStage : public GlobalCommand<"generate_new_rarities_stage"> {}; // of the debug console

// What an inventory item does is a command that the configuration names.
class InventoryActionBuilder {
public:
    // The params may be null, which adds nothing. The caller must check the result before using
    // it.
    static Ref<ActionBase> CreateAction(int32_t inventoryCode, int32_t code, int32_t state, int32_t objectId,
                                        const Dictionary* params); // none for an unknown item
};

// Cards

class UpgradeCardAction : public GlobalCommand<"upgrade_card"> {
public:
    explicit UpgradeCardAction(int32_t card_class_id) : GlobalCommand({{"card_class_id", card_class_id}}) {}
    // The constructor sets card_class_id alone, so the resource name has to be in the parameters
    // by the time this is called.
    Ref<CostValueType> UpgradeCost() const;
};

class SellFragmentAction : public GlobalCommand<"sell_fragment"> {
public:
    // The number tells fragments apart within one card, so it means nothing without the class id.
    SellFragmentAction(int32_t cardClassid, int32_t fragmentNum)
        : GlobalCommand({{"card_class_id", cardClassid}, {"fragment", fragmentNum}}) {}
};

// Skins

class FirstSkinActivationAction : public GlobalCommand<"first_skin_activation"> {
public:
    // The skin's class goes out under the key card_class, unlike skin_class in SetHeroSkin and
    // SetObjSkin.
    explicit FirstSkinActivationAction(int32_t skinClass) : GlobalCommand({{"card_class", skinClass}}) {}
};
class SetHeroSkin : public GlobalCommand<"set_hero_skin"> {
public:
    SetHeroSkin(int32_t heroId, int32_t skinClass) : GlobalCommand({{"hero_id", heroId}, {"skin_class", skinClass}}) {}
};
class ResetHeroSkin : public GlobalCommand<"reset_hero_skin"> {
public:
    explicit ResetHeroSkin(int32_t heroId) : GlobalCommand({{"hero_id", heroId}}) {}
};
class SetObjSkin : public GlobalCommand<"set_obj_skin"> {
public:
    SetObjSkin(int32_t objId, int32_t skinClass) : GlobalCommand({{"obj_id", objId}, {"skin_class", skinClass}}) {}
};
class ResetObjSkin : public GlobalCommand<"reset_obj_skin"> {
public:
    explicit ResetObjSkin(int32_t objId) : GlobalCommand({{"obj_id", objId}}) {}
};
class SwitchSkinEnabledAction : public GlobalCommand<"switch_skin_enabled"> {
public:
    explicit SwitchSkinEnabledAction(int32_t skin_code) : GlobalCommand({{"skin_code", skin_code}}) {}
    // Exactly 1 counts as enabled; another value, such as 2, reads as false.
    bool Enabled() const { return Written("_enabled") == 1; }
};

} // namespace orvanta
