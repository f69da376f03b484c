#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

enum class MissionReward : int32_t {
    none = 0,
    bio_material,
    broken_ship,
    coordinates,
    decoder,
    intelligence_data,
    lab_material,
    altar_material,
    container_x3,
    factory_debris,
    evolution_factory,
    insector,
    queen_remains
};
BOOST_DESCRIBE_ENUM(MissionReward, none, bio_material, broken_ship, coordinates, decoder, intelligence_data,
                    lab_material, altar_material, container_x3, factory_debris, evolution_factory, insector,
                    queen_remains)

struct MissionRewardData { // one find that a mission of the zerg campaign brings
    MissionReward MissionType{};
};

struct MissionRewards : RefCounted { // what a battle of that campaign has brought
    std::vector<MissionRewardData> Items;
    bool Victory = false;
};

} // namespace orvanta
