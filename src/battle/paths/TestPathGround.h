/*
 * Builds the small world that a UnitPath needs in a test. Put enters an object in the tables by
 * id, by kind and by cell, and Destroy takes it out of the kinds and cells and then raises its
 * Destroyed event. Paths lends those same tables to the path map by reference, so changes made
 * here reach the map, and the map must be gone before they are.
 */
#pragma once

#include "battle/objects/MapObject.h"
#include "battle/paths/MapGeometry.h"
#include "battle/paths/UnitPath.h"
#include "core/settings/BuildSettingsAsset.h"
#include "model/rules/TestGame.h"

namespace orvanta {

// A map without a view, and the path map of a unit that walks a cell a second and deals ten damage a second.
class TestPathGround {
public:
    TestPathGround() { StaticDependenciesHolder::BuildSettings = _settings; }
    ~TestPathGround() {
        // The body runs before the members are destroyed, so the path maps let go of objects and
        // tables that still exist.
        UnitPath::Reset();
        StaticDependenciesHolder::BuildSettings.Clear();
    }

    MapObject& Put(MapObjectType kind, Int2 cell, int32_t size, int32_t hitPoints) {
        const Ref<MapObject> thing = New<Thing>(kind, size, hitPoints);
        // Ids count from 1. Destroy leaves the object in _byId, so no id is given twice.
        thing->SetObjectId(static_cast<int32_t>(_byId.size()) + 1);
        thing->SetPositionOnly(cell);
        _byId[thing->ObjectId()] = thing;
        for (const MapObjectType list : {kind, MapObjectType::Any}) {
            // Walls stay out of the Any list, so a unit without a favourite does not aim at them.
            if (list == MapObjectType::Any && thing->IsWall()) continue;
            MapObjectList objects = _byType.Get(list, {});
            objects.push_back(thing);
            _byType.Set(list, std::move(objects));
        }
        File(*thing, thing);
        return *thing;
    }
    // The lists are emptied before the event, because the path map's handler looks at them to find
    // what the unit wants next.
    void Destroy(MapObject& thing) {
        thing.SetDestroyed();
        for (auto&& [kind, objects] : _byType) std::erase(objects, &thing);
        File(thing, nullptr);
        thing.Destroyed(thing, 0);
    }
    UnitPath& Paths(bool jumpsWalls = false) {
        const PathGround ground{_kinds, _byId, _byCell, _byType, MapGeometry::MapOffset, 0, MapGeometry::MapSize};
        UnitPath& paths = *UnitPath::CreatePathMap(101, ground, 101, /*range=*/1, jumpsWalls);
        paths.BuildPaths();
        return paths;
    }

private:
    struct Thing : MapObject {
        Thing(MapObjectType kind, int32_t size, int32_t hitPoints) : kind(kind), hitPoints(hitPoints) {
            const auto item = New<Dictionary>();
            for (const char* side : {"Width", "Height"}) item->Set(side, size);
            SetProperties(item.get());
        }
        MapObjectType GetObjectType() const override { return kind; }
        int32_t HP() const override { return hitPoints; }
        MapObjectType kind;
        int32_t hitPoints;
    };

    // Every cell gets the object, but those on the ring stay walkable.
    void File(const MapObject& thing, const Ref<MapObject>& there) {
        const Footprint cells(thing.Position(), thing.Width(), thing.Height());
        cells.ForEachCell([&](int32_t x, int32_t y) {
            const Int2 index(x - MapGeometry::MapOffset, y - MapGeometry::MapOffset);
            _byCell(index.x, index.y) = there;
            _kinds(index.x, index.y) = there && !cells.IsOnRing(x, y) ? thing.GetObjectType() : MapObjectType::Walkable;
        });
    }

    // UnitPath reads 100 / 100 = 1 cell a second and 10 / 1000 = 0.01 damage a millisecond.
    TestGame _game{R"({"items": {}, "units": {"101": {"code": 101, "class_id": 100, "MoveSpeed": 100, "Damage": 10,
                                                      "AttackSpeed": 1000}}})"};
    Grid<MapObjectType> _kinds{MapGeometry::MapSize, MapGeometry::MapSize, MapObjectType::Walkable};
    Grid<Ref<MapObject>> _byCell{MapGeometry::MapSize, MapGeometry::MapSize};
    BuildSettingsAsset _settings;
    ObjectsById _byId;
    ObjectsByType _byType;
};

} // namespace orvanta
