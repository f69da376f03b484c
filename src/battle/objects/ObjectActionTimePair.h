#pragma once

namespace orvanta {

class MapObject;

// An entry of the AI queue: when an object is to be woken.
struct ObjectActionTimePair {
    MapObject* Obj = nullptr; // A queue that may outlive the object keeps a Ref beside its copy of the entry.
    int64_t At = 0;           // ms of GameObjectState::Now
    int32_t Id = 0;           // decides among entries of the same time
    bool DoNotCallInBattle = false;
};

struct ObjectActionTimePairComparer {
    static int32_t Compare(const ObjectActionTimePair& x, const ObjectActionTimePair& y) {
        if (x.At != y.At) return x.At > y.At ? 1 : -1;
        return x.Id == y.Id ? 0 : x.Id > y.Id ? 1 : -1;
    }
};

struct MapObjectsAtComparer { // orders objects by the end of their pending process
    static int32_t Compare(const MapObject& x, const MapObject& y);
};

} // namespace orvanta
