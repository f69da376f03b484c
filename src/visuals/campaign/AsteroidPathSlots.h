#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"

namespace orvanta {

struct PathSlot { // where a path meets an asteroid
    Vector3 Point, PathFinderPoint, Direction;
    int32_t Index = -1; // -1: no slot of a ring
};

class AsteroidPathSlots : public RefCounted { // Paths reach an asteroid at the equally spaced slots of this ring.
public:
    AsteroidPathSlots(const Vector3& in_self, float in_slotOffset, float in_pathFinderSlotOffset, float in_slotWide);
    PathSlot GetSlot(const Vector3& in_direction, bool in_searchOnDirection = false) const; // does not hold the slot
    void HoldSlotByIndex(int32_t in_index);
    void ReleaseSlotByIndex(int32_t in_index);

private:
    struct PathSlotStruct {
        bool isHoldByPath = false;
        Vector3 slotDirection;
        float localAngle = 0;
    };
    int32_t FindFreeSlot(const Vector3& direction, bool keepsWay) const;

    std::vector<PathSlotStruct> m_slots;
    Vector3 m_selfWorldGridPostion;
    float m_slotOffset, m_pathFinderslotOffset;
};

// Each link of a known set gets a slot at its bearing, and crowded slots push each other apart.
class SortedAsteroidPathSlots : public RefCounted {
public:
    struct LinkHelper {
        const void* asker = nullptr; // only tells the other asteroids apart
        Vector3 position;
        bool isDblDirection = false;
    };
    SortedAsteroidPathSlots(const Vector3& in_self, std::vector<LinkHelper> in_pathHelpers, float in_slotOffset,
                            float in_pathFinderslotOffset, float in_distanceBetweenDblDirectionSubSlots);
    PathSlot GetSlot(const void* in_asker, bool in_isFromAskerDirection) const; // A stranger gets zeros.

private:
    using Key = std::pair<const void*, bool>; // The flag marks the slot at which a double link arrives.
    static void Relax(std::vector<int32_t>& angles, int32_t separation); // tenths of a degree

    Vector3 m_selfWorldGridPostion;
    float m_slotOffset, m_pathFinderslotOffset;
    std::map<Key, Vector3> _slotDirections;
};

} // namespace orvanta
