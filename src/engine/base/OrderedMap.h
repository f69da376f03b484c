#pragma once

namespace orvanta {

// How keys of the ordered tables are found. A key type whose `==` says something else than "the same key" declares
// `bool SameKey(const K&, const K&)` and `size_t HashKey(const K&)` beside itself.
struct KeyHash {
    using is_transparent = void;
    template <class K> size_t operator()(const K& key) const {
        if constexpr (std::is_convertible_v<const K&, std::string_view>) {
            return std::hash<std::string_view>()(std::string_view(key));
        } else if constexpr (requires { HashKey(key); }) {
            return static_cast<size_t>(HashKey(key));
        } else if constexpr (requires { key.get(); }) {
            return std::hash<const void*>()(key.get());
        } else {
            return std::hash<K>()(key);
        }
    }
};

struct KeyEquals {
    using is_transparent = void;
    template <class A, class B> bool operator()(const A& a, const B& b) const {
        if constexpr (std::is_convertible_v<const A&, std::string_view>) {
            return std::string_view(a) == std::string_view(b);
        } else if constexpr (requires { SameKey(a, b); }) {
            return SameKey(a, b);
        } else {
            return a == b;
        }
    }
};

// Walked in order of insertion. Overwriting keeps the place; after a removal a new key comes last.
template <class K, class V> class OrderedMap {
public:
    OrderedMap() = default;
    OrderedMap(std::initializer_list<std::pair<K, V>> items) {
        for (const auto& [key, value] : items) Set(key, value);
    }

    V* Find(const auto& key) { // text keys are looked up by string_view
        auto found = _items.find(Look(key));
        return found == _items.end() ? nullptr : &found.value();
    }
    const V* Find(const auto& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    bool Contains(const auto& key) const { return Find(key) != nullptr; }
    V Get(const auto& key, V fallback) const {
        const V* found = Find(key);
        return found ? *found : std::move(fallback);
    }
    V& operator[](const K& key) { return _items[key]; } // adds a default value last when missing
    bool Add(K key, V value) { return _items.emplace(std::move(key), std::move(value)).second; }
    void Set(K key, V value) { _items.insert_or_assign(std::move(key), std::move(value)); }
    bool Remove(const auto& key) { return _items.erase(Look(key)) > 0; }
    void Clear() { _items.clear(); }
    int32_t Count() const { return static_cast<int32_t>(_items.size()); }

    // Do not write the keys.
    std::pair<K, V>* begin() { return const_cast<std::pair<K, V>*>(_items.data()); }
    std::pair<K, V>* end() { return begin() + _items.size(); }
    const std::pair<K, V>* begin() const { return _items.data(); }
    const std::pair<K, V>* end() const { return begin() + _items.size(); }

private:
    // Numbers take the key's own type, so that a long finds an int; texts and pointers stay what they are.
    static decltype(auto) Look(const auto& key) {
        if constexpr (std::is_arithmetic_v<K>)
            return static_cast<K>(key);
        else if constexpr (std::is_convertible_v<decltype(key), std::string_view>)
            return std::string_view(key);
        else
            return (key);
    }

    tsl::ordered_map<K, V, KeyHash, KeyEquals, std::allocator<std::pair<K, V>>, std::vector<std::pair<K, V>>> _items;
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

    V* Find(const auto& key) {
        int32_t place = PlaceOf(key);
        return place < 0 ? nullptr : &_slots[place].item->second;
    }
    const V* Find(const auto& key) const { return const_cast<SlotMap*>(this)->Find(key); }
    bool Contains(const auto& key) const { return PlaceOf(key) >= 0; }
    V Get(const auto& key, V fallback) const {
        const V* found = Find(key);
        return found ? *found : std::move(fallback);
    }
    V& operator[](const K& key) {
        if (V* found = Find(key)) return *found;
        return Insert(key, V{});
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

    bool Remove(const auto& key) {
        int32_t place = PlaceOf(key);
        if (place < 0) return false;
        int32_t* link = &_chains[ChainOf(key)];
        while (*link != place) link = &_slots[*link].next;
        *link = _slots[place].next;
        _slots[place].next = _freed;
        _freed = place;
        --_count;
        [[maybe_unused]] auto removed = std::move(_slots[place].item); // its destructor may call back into this table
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

    size_t ChainOf(const auto& key) const {
        if constexpr (std::is_arithmetic_v<K>)
            return KeyHash()(static_cast<K>(key)) & (_chains.size() - 1);
        else
            return KeyHash()(key) & (_chains.size() - 1);
    }

    int32_t PlaceOf(const auto& key) const {
        if (_count == 0) return -1;
        int32_t place = _chains[ChainOf(key)];
        while (place >= 0 && !KeyEquals()(_slots[place].item->first, key)) place = _slots[place].next;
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
