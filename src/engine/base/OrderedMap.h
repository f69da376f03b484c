#pragma once

namespace orvanta {

// How keys of the ordered tables are found. A key type whose `==` says something else than "the same key" declares
// `bool SameKey(const K&, const K&)` and `size_t HashKey(const K&)` beside itself.
uint32_t HashText(std::string_view text);
inline uint32_t HashNumber(uint64_t number) {
    return static_cast<uint32_t>(number * 0x9E3779B97F4A7C15 >> 32);
}

template <class K> uint32_t HashOf(const K& key) {
    if constexpr (std::is_convertible_v<const K&, std::string_view>)
        return HashText(key);
    else if constexpr (requires { HashKey(key); })
        return HashNumber(static_cast<uint64_t>(HashKey(key)));
    else if constexpr (requires { key.get(); })
        return HashNumber(reinterpret_cast<uintptr_t>(key.get()));
    else
        return HashNumber(std::hash<K>()(key));
}

template <class A, class B> bool AreSameKey(const A& a, const B& b) {
    if constexpr (std::is_convertible_v<const A&, std::string_view>)
        return std::string_view(a) == std::string_view(b);
    else if constexpr (requires { SameKey(a, b); })
        return SameKey(a, b);
    else
        return a == b;
}

// Numbers are looked up as the key's own type, so that a long finds an int; everything else as it comes.
template <class K> decltype(auto) AsKey(const auto& key) {
    if constexpr (std::is_arithmetic_v<K>)
        return static_cast<K>(key);
    else
        return (key);
}

// Where in a vector the key of a hash stands. Few keys need none: looking at all of them is quicker.
class KeyIndex { // nearly every source includes this: bodies that need a container stand in the .cpp
public:
    static constexpr size_t fewKeys = 8;

    KeyIndex() = default;
    KeyIndex(const KeyIndex& other);
    KeyIndex(KeyIndex&& other) noexcept { Swap(other); }
    KeyIndex& operator=(KeyIndex other) noexcept {
        Swap(other);
        return *this;
    }
    ~KeyIndex() { delete[] _slots; }

    int32_t Find(uint32_t hash, auto isKeyAt) const {
        for (size_t slot = hash & _mask;; slot = (slot + 1) & _mask) {
            const Slot& look = _slots[slot];
            if (look.place < 0 || (look.hash == hash && isKeyAt(look.place))) return look.place;
        }
    }
    bool IsEmpty() const { return !_slots; }
    void Add(uint32_t hash, int32_t place);
    void Remove(uint32_t hash, int32_t place); // those behind it move up
    void Clear();

private:
    struct Slot {
        uint32_t hash = 0;
        int32_t place = -1;
    };
    void Put(Slot slot);
    void Swap(KeyIndex& other) noexcept {
        std::swap(_slots, other._slots);
        std::swap(_mask, other._mask);
        std::swap(_count, other._count);
    }

    Slot* _slots = nullptr; // _mask + 1 of them, at least twice as many as keys
    size_t _mask = 0;
    size_t _count = 0;
};

// Walked in order of insertion. Overwriting keeps the place; after a removal a new key comes last.
template <class K, class V> class OrderedMap {
public:
    OrderedMap() = default;
    OrderedMap(std::initializer_list<std::pair<K, V>> items) {
        for (const auto& [key, value] : items) Set(key, value);
    }

    template <class Key = K> V* Find(const Key& key) { // text keys are looked up by string_view
        int32_t place = PlaceOf(AsKey<K>(key));
        return place < 0 ? nullptr : &_items[static_cast<size_t>(place)].second;
    }
    template <class Key = K> const V* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    template <class Key = K> bool Contains(const Key& key) const { return Find(key) != nullptr; }
    template <class Key = K> V Get(const Key& key, V fallback) const {
        const V* found = Find(key);
        return found ? *found : std::move(fallback);
    }
    template <class Key = K> V& operator[](const Key& key) { // adds a default value last when missing
        V* found = Find(key);
        return found ? *found : Insert(K(key), V());
    }
    bool Add(K key, V value) {
        if (Contains(key)) return false;
        Insert(std::move(key), std::move(value));
        return true;
    }
    void Set(K key, V value) {
        if (V* found = Find(key))
            *found = std::move(value);
        else
            Insert(std::move(key), std::move(value));
    }
    template <class Key = K> bool Remove(const Key& key) {
        int32_t place = PlaceOf(AsKey<K>(key));
        if (place < 0) return false;
        auto item = _items.begin() + place;
        if (!_index.IsEmpty()) _index.Remove(HashOf(item->first), place);
        // Its destructor may call back into this table.
        [[maybe_unused]] auto removed = std::move(*item);
        _items.erase(item);
        return true;
    }
    void Clear() {
        _index.Clear();
        [[maybe_unused]] auto removed = std::exchange(_items, {});
    }
    void Reserve(size_t count) { _items.reserve(count); }
    int32_t Count() const { return static_cast<int32_t>(_items.size()); }

    // Do not write the keys.
    std::pair<K, V>* begin() { return _items.data(); }
    std::pair<K, V>* end() { return _items.data() + _items.size(); }
    const std::pair<K, V>* begin() const { return _items.data(); }
    const std::pair<K, V>* end() const { return _items.data() + _items.size(); }

private:
    int32_t PlaceOf(const auto& key) const {
        if (!_index.IsEmpty()) {
            return _index.Find(
                HashOf(key), [&](int32_t place) { return AreSameKey(_items[static_cast<size_t>(place)].first, key); });
        }
        for (size_t place = 0; place < _items.size(); ++place) {
            if (AreSameKey(_items[place].first, key)) return static_cast<int32_t>(place);
        }
        return -1;
    }

    V& Insert(K key, V value) {
        if (_items.capacity() == 0) _items.reserve(4);
        _items.emplace_back(std::move(key), std::move(value));
        if (!_index.IsEmpty() || _items.size() > KeyIndex::fewKeys) {
            size_t place = _index.IsEmpty() ? 0 : _items.size() - 1;
            for (; place < _items.size(); ++place) _index.Add(HashOf(_items[place].first), static_cast<int32_t>(place));
        }
        return _items.back().second;
    }

    std::vector<std::pair<K, V>> _items;
    KeyIndex _index;
};

// The same face, but places are used again: a new key takes the place that was freed last, then the end. Many
// first-match searches of battles walk these tables, so the order is part of their result.
template <class K, class V> class SlotMap {
public:
    template <class Map, class Item> class Walker {
    public:
        Walker(Map& map, size_t place) : _map(&map), _place(place) { SkipFree(); }
        Item& operator*() const { return *_map->_slots[_place].item; }
        Item* operator->() const { return &**this; }
        Walker& operator++() {
            ++_place;
            SkipFree();
            return *this;
        }
        // The end may have moved while its table was walked.
        bool operator==(const Walker& other) const {
            return std::min(_place, _map->_slots.size()) == std::min(other._place, _map->_slots.size());
        }

    private:
        void SkipFree() {
            while (_place < _map->_slots.size() && !_map->_slots[_place].item) ++_place;
        }
        Map* _map;
        size_t _place;
    };

    template <class Key = K> V* Find(const Key& key) {
        int32_t place = PlaceOf(key);
        return place < 0 ? nullptr : &_slots[place].item->second;
    }
    template <class Key = K> const V* Find(const Key& key) const { return const_cast<SlotMap*>(this)->Find(key); }
    template <class Key = K> bool Contains(const Key& key) const { return PlaceOf(key) >= 0; }
    template <class Key = K> V Get(const Key& key, V fallback) const {
        const V* found = Find(key);
        return found ? *found : std::move(fallback);
    }
    template <class Key = K> V& operator[](const Key& key) {
        V* found = Find(key);
        return found ? *found : Insert(K(key), V());
    }
    bool Add(K key, V value) {
        if (Contains(key)) return false;
        Insert(std::move(key), std::move(value));
        return true;
    }
    void Set(K key, V value) {
        if (V* found = Find(key))
            *found = std::move(value);
        else
            Insert(std::move(key), std::move(value));
    }

    template <class Key = K> bool Remove(const Key& key) {
        int32_t place = PlaceOf(key);
        if (place < 0) return false;
        int32_t* link = &_chains[ChainOf(key)];
        while (*link != place) link = &_slots[*link].next;
        *link = _slots[place].next;
        _slots[place].next = _freed;
        _freed = place;
        --_count;
        // Its destructor may call back into this table.
        [[maybe_unused]] auto removed = std::move(_slots[place].item);
        _slots[place].item.reset();
        return true;
    }

    void Clear() {
        [[maybe_unused]] auto removed = std::move(_slots);
        _slots.clear();
        _chains.clear();
        _freed = -1;
        _count = 0;
    }
    int32_t Count() const { return _count; }

    auto begin() { return Walker<SlotMap, std::pair<K, V>>(*this, 0); }
    auto end() { return Walker<SlotMap, std::pair<K, V>>(*this, _slots.size()); }
    auto begin() const { return Walker<const SlotMap, const std::pair<K, V>>(*this, 0); }
    auto end() const { return Walker<const SlotMap, const std::pair<K, V>>(*this, _slots.size()); }

private:
    struct Slot {
        std::optional<std::pair<K, V>> item;
        int32_t next = -1; // in the chain of its hash, or in the list of freed places
    };

    size_t ChainOf(const auto& key) const { return HashOf(AsKey<K>(key)) & (_chains.size() - 1); }

    int32_t PlaceOf(const auto& key) const {
        if (_count == 0) return -1;
        int32_t place = _chains[ChainOf(key)];
        while (place >= 0 && !AreSameKey(_slots[place].item->first, key)) place = _slots[place].next;
        return place;
    }

    V& Insert(K key, V value) {
        if (_freed < 0 && _slots.size() >= _chains.size()) Widen();
        int32_t place = _freed;
        if (place >= 0) {
            _freed = _slots[place].next;
        } else {
            place = static_cast<int32_t>(_slots.size());
            _slots.emplace_back();
        }
        int32_t& chain = _chains[ChainOf(key)];
        _slots[place].next = chain;
        chain = place;
        ++_count;
        return _slots[place].item.emplace(std::move(key), std::move(value)).second;
    }

    void Widen() { // only when no place is free
        _chains.assign(std::max<size_t>(4, _chains.size() * 2), -1);
        for (size_t place = 0; place < _slots.size(); ++place) {
            int32_t& chain = _chains[ChainOf(_slots[place].item->first)];
            _slots[place].next = chain;
            chain = static_cast<int32_t>(place);
        }
    }

    std::vector<Slot> _slots;
    std::vector<int32_t> _chains;
    int32_t _freed = -1;
    int32_t _count = 0;
};

} // namespace orvanta
