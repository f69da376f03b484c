/*
 * Hashes text and keeps the open-addressed index that leads from a key's hash to its place in a
 * vector. Slots are probed one after the other, round the end, until an empty one. Add keeps at
 * least half of them empty, which is what ends each search.
 */
#include "engine/base/OrderedMap.h"

namespace orvanta {

namespace {

uint64_t Word(const char* from, size_t size) { // up to 8 bytes
    uint64_t word = 0;
    std::memcpy(&word, from, size);
    return word;
}

uint64_t Mixed(uint64_t a, uint64_t b) {
    unsigned __int128 product = static_cast<unsigned __int128>(a) * b;
    return static_cast<uint64_t>(product) ^ static_cast<uint64_t>(product >> 64);
}

} // namespace

uint32_t HashText(std::string_view text) {
    // The length goes in first: "a" and "aaa" give the same last word below.
    uint64_t hash = text.size() ^ 0x9E3779B97F4A7C15;
    const char* at = text.data();
    size_t left = text.size();
    for (; left > 8; left -= 8, at += 8) hash = Mixed(hash ^ Word(at, 8), 0xD6E8FEB86659FD93);
    // The last word overlaps the one before: no switch over what is left.
    uint64_t last = left == 8 || text.size() >= 8 ? Word(text.data() + text.size() - 8, 8)
                    : left >= 4                   ? Word(at, 4) | Word(at + left - 4, 4) << 32
                    : left > 0
                        ? static_cast<uint8_t>(at[0]) | static_cast<uint64_t>(static_cast<uint8_t>(at[left / 2])) << 8 |
                              static_cast<uint64_t>(static_cast<uint8_t>(at[left - 1])) << 16
                        : 0;
    hash = Mixed(hash ^ last, 0xA0761D6478BD642F);
    return static_cast<uint32_t>(hash ^ hash >> 32);
}

KeyIndex::KeyIndex(const KeyIndex& other) : _mask(other._mask), _count(other._count) {
    // copy_n returns the end of the copy, so the length is taken off again.
    if (other._slots) _slots = std::copy_n(other._slots, _mask + 1, new Slot[_mask + 1]) - (_mask + 1);
}

void KeyIndex::Put(Slot slot) {
    size_t free = slot.hash & _mask;
    while (_slots[free].place >= 0) free = (free + 1) & _mask;
    _slots[free] = slot;
}

void KeyIndex::Add(uint32_t hash, int32_t place) {
    const size_t size = _slots ? _mask + 1 : 0;
    // With 32 slots the 17th key makes 34 > 32, and the table doubles to 64.
    if (2 * (_count + 1) > size) {
        const std::unique_ptr<Slot[]> former(_slots);
        _mask = std::max<size_t>(32, size * 2) - 1;
        _slots = new Slot[_mask + 1];
        for (size_t i = 0; i < size; ++i) {
            if (former[i].place >= 0) Put(former[i]);
        }
    }
    Put({hash, place});
    ++_count;
}

// The pair must be in the index, as the first loop stops only at its place.
void KeyIndex::Remove(uint32_t hash, int32_t place) {
    size_t gap = hash & _mask;
    while (_slots[gap].place != place) gap = (gap + 1) & _mask;
    // Whatever could not have its own slot moves up, so that no search ends too early.
    for (size_t next = (gap + 1) & _mask; _slots[next].place >= 0; next = (next + 1) & _mask) {
        size_t home = _slots[next].hash & _mask;
        // A key stays if its home lies behind the gap. With the gap at 5 and a key at 7, home 6
        // gives 1 < 2 and stays; home 5 gives 2 < 2 and moves.
        if (((next - home) & _mask) < ((next - gap) & _mask)) continue;
        _slots[gap] = _slots[next];
        gap = next;
    }
    _slots[gap] = {};
    --_count;
    // The vector closes up after a removal, so later places drop by one; empty slots hold -1 and
    // are left alone.
    for (size_t i = 0; i <= _mask; ++i) _slots[i].place -= _slots[i].place > place;
}

void KeyIndex::Clear() {
    *this = KeyIndex();
}

} // namespace orvanta
