/*
 * Gives paths their places on a circle around an asteroid, in two ways. AsteroidPathSlots divides
 * the circle evenly; GetSlot finds a free place, and the caller then holds and later releases it
 * by index. SortedAsteroidPathSlots knows all links beforehand: it sorts them by bearing, pushes
 * crowded ones apart and keeps one fixed direction for each. Both work in the plane with height 0
 * and return a point on the circle and a second one for the path finder.
 */
#include "visuals/campaign/AsteroidPathSlots.h"

#include "core/log/zoLog.h"

namespace orvanta {

static constexpr Vector3 up{0, 1, 0};

// Halves go to the even neighbour in the default rounding mode: 2.5 gives 2 and 3.5 gives 4.
static int32_t RoundToEven(float value) {
    return static_cast<int32_t>(std::nearbyint(value));
}

AsteroidPathSlots::AsteroidPathSlots(const Vector3& in_self, float in_slotOffset, float in_pathFinderSlotOffset,
                                     float in_slotWide)
    : m_selfWorldGridPostion{in_self.x, 0, in_self.z}
    , m_slotOffset(in_slotOffset)
    , m_pathFinderslotOffset(in_pathFinderSlotOffset) {
    // Without slots the object remains usable: each search then gives -1.
    if (in_slotOffset <= 0 || in_pathFinderSlotOffset <= 0) {
        zoLog::Error(this, "BUG: asteroid slots arguments is wrong !!!");
        return;
    }
    // As many whole widths as fit on the circumference: offset 10 and width 6 give 62.8 / 6, so 10
    // slots, 36 degrees apart.
    const int32_t count = in_slotWide > 0 ? static_cast<int32_t>(in_slotOffset * 6.2831855f / in_slotWide) : 0;
    if (count == 0) zoLog::Error(this, "BUG: asteroid slots count is 0 !!!");
    float angle = 0;
    for (int32_t i = 0; i < count; ++i, angle += 360.0f / static_cast<float>(count))
        m_slots.push_back({.slotDirection = AngleAxis(angle, up) * Vector3{1, 0, 0}, .localAngle = angle});
}

int32_t AsteroidPathSlots::FindFreeSlot(const Vector3& direction, bool keepsWay) const {
    const auto count = static_cast<int32_t>(m_slots.size());
    if (count == 0) return -1;
    const float angle = Angle(direction, Vector3{1, 0, 0});
    // The angle between two directions has no sign, so z tells the halves of the circle apart.
    // With 8 slots, direction (0, 0, 1) has angle 90, which becomes 270, and 270 / 45 is place 6.
    const float place = (direction.z > 0 ? 360 - angle : angle) / (360.0f / static_cast<float>(count));
    // The remainder closes the circle: with 8 slots, place 7.6 rounds to 8 and means slot 0.
    const int32_t nearest = RoundToEven(place) % count;
    if (!m_slots[nearest].isHoldByPath) return nearest;
    int32_t above = nearest, below = nearest;
    bool goesUp = place > 0.5f;
    // By default the search changes sides with each step: from 6 of 8 upwards it tries 7, 5, 0, 4
    // and so on. With keepsWay it goes on around in one direction. Either way, count - 1 steps
    // reach each other slot once.
    for (int32_t probe = 1; probe < count; ++probe) {
        const int32_t index = goesUp ? above = (above + 1) % count : below = (below + count - 1) % count;
        if (!m_slots[index].isHoldByPath) return index;
        if (!keepsWay) goesUp = !goesUp;
    }
    return -1;
}

// Searching marks nothing; the slot stays free until HoldSlotByIndex gets the returned index. If
// all are held, the index is -1 and the asked direction itself is used.
PathSlot AsteroidPathSlots::GetSlot(const Vector3& in_direction, bool in_searchOnDirection) const {
    const int32_t index = FindFreeSlot(in_direction, in_searchOnDirection);
    const Vector3 direction = index > 0 ? m_slots[index].slotDirection : in_direction;
    return {m_selfWorldGridPostion + direction * m_slotOffset,
            m_selfWorldGridPostion + direction * m_pathFinderslotOffset, direction, index};
}

void AsteroidPathSlots::HoldSlotByIndex(int32_t in_index) {
    // The -1 of a failed search is ignored here, so callers can pass it on unchecked.
    if (in_index < 0 || in_index >= std::ssize(m_slots)) return;
    // Holds are not counted: a second one is logged, and a single release still frees the slot.
    if (std::exchange(m_slots[in_index].isHoldByPath, true)) zoLog::Error(this, "Asteroid slot is already hold");
}

void AsteroidPathSlots::ReleaseSlotByIndex(int32_t in_index) {
    if (in_index < 0 || in_index >= std::ssize(m_slots)) return;
    if (!std::exchange(m_slots[in_index].isHoldByPath, false)) zoLog::Error(this, "Asteroid slot is already free");
}

SortedAsteroidPathSlots::SortedAsteroidPathSlots(const Vector3& in_self, std::vector<LinkHelper> in_pathHelpers,
                                                 float in_slotOffset, float in_pathFinderslotOffset,
                                                 float in_distanceBetweenDblDirectionSubSlots)
    : m_selfWorldGridPostion{in_self.x, 0, in_self.z}
    , m_slotOffset(in_slotOffset)
    , m_pathFinderslotOffset(in_pathFinderslotOffset) {
    // Degrees from the z axis towards x, from 0 up to 360. A neighbour straight along negative x
    // has angle 90, and so bearing 270.
    const auto bearingOf = [&](const LinkHelper& link) {
        const Vector3 way{link.position.x - in_self.x, 0, link.position.z - in_self.z};
        const float angle = Angle(Vector3{0, 0, 1}, Normalized(way));
        return way.x < 0 ? 360 - angle : angle;
    };
    // Relax takes neighbours in the list for neighbours on the circle, so the order matters. The
    // list is the constructor's own copy.
    std::ranges::stable_sort(in_pathHelpers, {}, bearingOf);

    std::map<Key, size_t> places;
    std::vector<float> bearings;
    for (const LinkHelper& link : in_pathHelpers) {
        // A double link may be listed twice for the same neighbour; the repeated entry is skipped.
        if (!places.emplace(Key{link.asker, false}, bearings.size()).second) {
            if (link.isDblDirection) continue;
            throw InvalidOperationError("An asteroid has two single links to the same neighbour");
        }
        bearings.push_back(bearingOf(link));
        if (!link.isDblDirection) continue;
        // The second lane gets the next place with the same bearing, and Relax moves the two
        // apart.
        places.emplace(Key{link.asker, true}, bearings.size());
        bearings.push_back(bearingOf(link));
    }
    // A lone double link needs something to push against.
    if (bearings.size() == 2 && bearings[0] == bearings[1]) bearings.push_back(std::fmod(bearings[0] + 180, 360.0f));

    std::vector<int32_t> angles;
    // Relax counts in whole tenths of a degree: 123.4 becomes 1234.
    for (const float bearing : bearings) angles.push_back(RoundToEven(bearing * 10));
    // A chord of length d on radius r spans twice the arcsine of d / 2r. For d 2 and r 10 that is
    // about 11.5 degrees, so 115. A chord longer than the diameter has no angle, and nothing is
    // pushed.
    const float halfChord = in_distanceBetweenDblDirectionSubSlots / (2 * in_slotOffset);
    Relax(angles, halfChord <= 1 ? RoundToEven(std::asin(halfChord) * 57.29578f * 2 * 10) : 0);
    for (const auto& [key, place] : places)
        _slotDirections[key] = AngleAxis(static_cast<float>(angles[place]) * 0.1f, up) * Vector3{0, 0, 1};
}

// Moves angles that are closer than the separation apart in small steps, until the largest tension
// is at most 0.3 degrees or 30 passes are done. At separation 115, the angles 900, 900 and 2700
// become 854, 946 and 2700 after the first pass.
void SortedAsteroidPathSlots::Relax(std::vector<int32_t>& angles, int32_t separation) {
    constexpr int32_t circle = 3600, mostPasses = 30, calm = 3;
    const auto push = [separation](int32_t first, int32_t second) {
        // What is missing to the separation, or 0. If the second lies past the zero point, a full
        // circle is taken off: 3550 and 20 at separation 115 give 45.
        return std::max(first + separation - second - (second < first ? circle : 0), 0);
    };
    const size_t count = angles.size();
    for (int32_t pass = 0; pass < mostPasses; ++pass) {
        // Each pass reads the old angles alone, so the result does not depend on which angle is
        // moved first.
        const std::vector<int32_t> old = angles;
        int32_t largest = 0;
        for (size_t i = 0; i < count; ++i) {
            const int32_t tension = push(old[(i + count - 1) % count], old[i]) - push(old[i], old[(i + 1) % count]);
            // Adding the circle before the remainder keeps the angle from 0 to 3599 when a step
            // leads below zero.
            angles[i] = (old[i] + RoundToEven(static_cast<float>(tension) * 0.4f) + circle) % circle;
            largest = std::max(largest, std::abs(tension));
        }
        if (largest <= calm) return;
    }
}

PathSlot SortedAsteroidPathSlots::GetSlot(const void* in_asker, bool in_isFromAskerDirection) const {
    auto found = _slotDirections.find({in_asker, in_isFromAskerDirection});
    // A single link has one entry, under false, which serves both directions. An unknown asker
    // gets a default slot.
    if (found == _slotDirections.end()) found = _slotDirections.find({in_asker, false});
    if (found == _slotDirections.end()) return {};
    const Vector3 direction = found->second;
    return {m_selfWorldGridPostion + direction * m_slotOffset,
            m_selfWorldGridPostion + direction * m_pathFinderslotOffset, direction};
}

} // namespace orvanta
