#pragma once

namespace orvanta {

enum class GeneticLabLevelItems : int32_t { // what a level of the genetic lab brings to see
    None = 0,
    Mutagens,
    DoubleHelix,
    NitrogenousBases,
    RNA,
    Cytoplasm,
    Chromosomes,
    Mitochondria
};
BOOST_DESCRIBE_ENUM(GeneticLabLevelItems, None, Mutagens, DoubleHelix, NitrogenousBases, RNA, Cytoplasm, Chromosomes,
                    Mitochondria)

struct GeneticLabItem {
    GeneticLabLevelItems ItemType{};
    int32_t GeneticLabLevel = 0; // the level that brings it
    bool Available = false, ShowName = false;
};

struct GeneticLabUpgradeItemsInfo {
    std::optional<GeneticLabItem> LastAvailableItem, FirstUnavailableItem;
};

struct GeneticLabUnlockedItem { // a zerg or a building that the next level of the lab allows
    int32_t ClassId = 0, Level = 0;
    bool New() const { return Level == 1; }
};

} // namespace orvanta
