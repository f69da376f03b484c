/*
 * Gathers the ordinary or the zerg factories of a map and tells which can be reinforced, for the
 * tools that order units.
 */
#pragma once

#include "battle/buildings/FactoryBuilderMapObject.h"
#include "views/map/MapView.h"

namespace orvanta {

class MapObject;
class MapView;

using FactoryList = std::vector<Ref<FactoryBuilderMapObject>>;

// A null view gives an empty list, and ordinary objects of another type are skipped.
inline FactoryList FactoriesOf(const MapView* view, bool zergBase) {
    if (!view) return {};
    if (zergBase) return {view->ZergFactories.begin(), view->ZergFactories.end()};
    FactoryList factories;
    for (const Ref<MapObject>& obj : view->Factories)
        if (const auto factory = As<FactoryBuilderMapObject>(obj)) factories.push_back(factory);
    return factories;
}

// Factories with equal x keep their former order.
inline void SortFromLeftToRight(FactoryList& factories) {
    std::ranges::stable_sort(factories, {}, [](const auto& factory) { return factory->Position().x; });
}

inline bool CanBeReinforced(const FactoryBuilderMapObject& factory) {
    return factory.ProductionType() == "units" && factory.NewFactory();
}

} // namespace orvanta
