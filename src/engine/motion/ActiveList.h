#pragma once
// The components of one kind that are switched on. They may come and go while somebody walks the list.

namespace orvanta {

template <class T> class ActiveList {
public:
    void Add(T& item) { _items.push_back(&item); }
    void Remove(T& item) {
        auto found = std::find(_items.begin(), _items.end(), &item);
        if (found == _items.end()) return;
        if (_walkers == 0) {
            _items.erase(found);
        } else {
            *found = nullptr;
            _hasGaps = true;
        }
    }
    bool IsEmpty() const { return _items.empty(); }

    // Those added meanwhile wait for the next walk.
    void ForEach(auto visit) {
        ++_walkers;
        for (size_t i = 0, count = _items.size(); i < count; ++i) {
            if (_items[i]) visit(*_items[i]);
        }
        if (--_walkers == 0 && std::exchange(_hasGaps, false)) std::erase(_items, nullptr);
    }

private:
    std::vector<T*> _items;
    int32_t _walkers = 0;
    bool _hasGaps = false;
};

} // namespace orvanta
