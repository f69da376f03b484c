/*
 * Gives the buildings that hold resources their loot sound, and the spaceport storage its ropes
 * and fill display. The sound and the damage share one helper, which the subclasses call from
 * their own overrides.
 */
#include "battle/defences/ResourceBattleMapObject.h"

#include "config/Names.h"
#include "engine/base/ClassInfo.h"
#include "model/world/LibModel.h"
#include "visuals/controllers/ModelParts.h"

namespace orvanta {

static const Registered<ResourceBattleMapObject> registeredResourceBattleMapObject;
static const Registered<StorageBattleMapObject> registeredStorageBattleMapObject;
static const Registered<MineBattleMapObject> registeredMineBattleMapObject;
static const Registered<SpaceportStorageBattleMapObject> registeredSpaceportStorageBattleMapObject;
static const Registered<CommandCenterBattleMapObject> registeredCommandCenterBattleMapObject;

ResourceBattleMapObject::~ResourceBattleMapObject() = default;

void ResourceBattleMapObject::ReceiveDamageAloud(const Hit& hit) {
    MapObjPlay3DSound(IntKey(ClassId()), "steal");
    // The qualified call is needed: a plain ReceiveDamage would reach the subclass override, which
    // calls this method again without end.
    BattleMapObject::ReceiveDamage(hit);
}

void SpaceportStorageBattleMapObject::AfterInstantiate() {
    ResourceBattleMapObject::AfterInstantiate();
    DisableAirShipRopes();
}

void SpaceportStorageBattleMapObject::SetAirShipRope(bool enable) {
    if (auto* ropes = ViewPart<SpaceportStorageRopesSetter>()) ropes->SetAirShipRope(enable);
}

void SpaceportStorageBattleMapObject::UpdateCollectorPrefab() {
    const IntKey id(ObjectId());
    const int32_t limit = LibModel->OpponentGet(WorldSections::Map, id, "limit");
    // A limit below 1 shows as empty and avoids a division by zero. Otherwise 750 of 2000 gives
    // 75000 / 2000 = 37 percent.
    SetFill(limit >= 1 ? LibModel->OpponentGet(WorldSections::Map, id, "current_res") * 100 / limit : 0);
}

} // namespace orvanta
