#pragma once

#include "battle/objects/ObjectActionTimePair.h"
#include "battle/paths/MapTables.h"
#include "core/collections/PriorityQueue.h"

namespace orvanta {

// Wakes the objects of the current map in the order of their planned actions: by time, then by sort id. An object that
// plans anew leaves its old entry behind, and ignores it when it comes.
class AI : public RefCounted {
public:
    AI(SortedUnits& units, ObjectsById& buildings, SortedUnits& squadUnits, SortedUnits& defenders,
       MapObjectList& attackerHeroes, MapObjectList& defenderHeroes);
    ~AI() override;

    static AI* Instance(); // none between maps
    // The tables count only when there is no instance yet.
    static Ref<AI> GetInstance(SortedUnits& units, ObjectsById& buildings, SortedUnits& squadUnits,
                               SortedUnits& defenders, MapObjectList& attackerHeroes, MapObjectList& defenderHeroes);
    static void Reset();

    int64_t LastPerformedActionTime = 0;

    void EnqueueAction(const ObjectActionTimePair& action);
    bool Run(int64_t limitTime);           // false: the frame has no time for the rest
    void AddTimeToAllActions(int64_t add); // postpones idle animations
    void ClearQueue();

    // Attackers learn where their targets are listed.
    void SetTargets();
    void SetTargetForOneUnit(MapObject* unit);
    void SetTargetsForUnits(const SortedUnits& units);
    void SetTargetsForUnitsList(const MapObjectList& units);

private:
    struct Entry {
        ObjectActionTimePair action;
        Ref<MapObject> keep; // the object may have left the map by its time
        int64_t number = 0;  // a replay queues all its deploys at once, and equals must come in the same order there
    };
    struct EntryComparer {
        int32_t operator()(const Entry& a, const Entry& b) const;
    };
    bool IsDue(int64_t limit);

    SortedUnits &_units, &_squadUnits, &_defenders;
    ObjectsById& _buildings;
    MapObjectList &_attackerHeroes, &_defenderHeroes;
    std::unique_ptr<PriorityQueueB<Entry, EntryComparer>> _actionsQueue;
    int64_t _enqueued = 0;
};

} // namespace orvanta
