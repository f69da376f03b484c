/*
 * Declares the buildings that count as resource targets. Storages, mines and spaceport storages
 * share a base that holds one kind of resource and offers the audible way to take damage. The
 * command center reports the same target type but stands outside that base, because it stores two
 * resources.
 */
#pragma once

#include "battle/combat/BattleMapObject.h"

namespace orvanta {

class ResourceBattleMapObject : public BattleMapObject {
public:
    ~ResourceBattleMapObject() override;
    MapObjectType GetObjectType() const override { return MapObjectType::Resource; }

    int32_t ResourceMaxStored = 0, ResourceStored = 0;
    ResourceType Resource = ResourceType::none;

protected:
    // A subclass has to override ReceiveDamage and forward to this helper to be heard; the base
    // alone takes its hits without the sound.
    void ReceiveDamageAloud(const Hit& hit); // Every hit sounds like loot.
};

class StorageBattleMapObject : public ResourceBattleMapObject {
public:
    void ReceiveDamage(const Hit& hit) override { ReceiveDamageAloud(hit); }
};

class MineBattleMapObject : public ResourceBattleMapObject {
public:
    void ReceiveDamage(const Hit& hit) override { ReceiveDamageAloud(hit); }
};

class SpaceportStorageBattleMapObject : public ResourceBattleMapObject {
public:
    void ReceiveDamage(const Hit& hit) override { ReceiveDamageAloud(hit); }
    void AfterInstantiate() override;
    void UpdateCollectorPrefab() override;
    void SetAirShipRope(bool enable);
    void DisableAirShipRopes() { SetAirShipRope(/*enable=*/false); }
};

// Units that look for resources go for a command center without a cannon, too.
class CommandCenterBattleMapObject : public BattleMapObject {
public:
    MapObjectType GetObjectType() const override { return MapObjectType::Resource; }

    int32_t MineralsMaxStored = 0, UraniumMaxStored = 0, MineralsStored = 0, UraniumStored = 0;
};

} // namespace orvanta
