/*
 * Hands out objects from a stack and takes them back, creating a new one only when the stack is
 * empty. The base template keeps the count and runs the optional hooks, the shared_ptr version
 * supplies make_shared as the factory, and the static front end holds one pool per collection
 * type. An object travels from Get to the caller and returns through Release. The stack and the
 * count change without a lock.
 */
#pragma once

#include "engine/base/Log.h"

namespace orvanta {

// Keeps released objects for reuse, the last one first. T is what the caller holds: a Ref, a Handle or a pointer.
template <class T> class ZoEngineObjectPool {
public:
    using Action = std::function<void(const T&)>;

    ZoEngineObjectPool(std::function<T()> actionCreate, Action actionOnGet = {}, Action actionOnRelease = {})
        : _create(std::move(actionCreate))
        , _onGet(std::move(actionOnGet))
        , _onRelease(std::move(actionOnRelease)) {}

    int32_t countAll() const { return _countAll; }
    int32_t countInactive() const { return static_cast<int32_t>(_stack.size()); }
    // Created here and not waiting on the stack: three Gets that each had to create, then one
    // Release, give 3 - 1 = 2. An object the caller drops without Release stays counted as active.
    int32_t countActive() const { return _countAll - countInactive(); }

    T Get() {
        if (_stack.empty()) {
            // The new object goes through the stack, so both cases leave by the same pop below. If
            // the factory throws, neither the stack nor the count has changed.
            _stack.push_back(_create());
            ++_countAll;
        }
        T element = std::move(_stack.back());
        _stack.pop_back();
        if (_onGet) {
            _onGet(element);
        }
        return element;
    }

    void Release(T element) {
        // Kept twice, the element would be handed out twice.
        if (!_stack.empty() && _stack.back() == element) {
            Log::Write(LogKind::Error, nullptr,
                       "Internal error. Trying to destroy object that is already released to pool.");
            return;
        }
        // The hook runs before the element is stored, so what waits on the stack is already reset.
        if (_onRelease) {
            _onRelease(element);
        }
        _stack.push_back(std::move(element));
    }

private:
    std::vector<T> _stack;
    const std::function<T()> _create;
    const Action _onGet, _onRelease;
    int32_t _countAll = 0;
};

template <class T> class ZoTObjectPool : public ZoEngineObjectPool<std::shared_ptr<T>> {
public:
    using Base = ZoEngineObjectPool<std::shared_ptr<T>>;
    explicit ZoTObjectPool(typename Base::Action actionOnGet = {}, typename Base::Action actionOnRelease = {})
        : Base([] { return std::make_shared<T>(); }, std::move(actionOnGet), std::move(actionOnRelease)) {}
};

// One pool for each type of collection; they come back empty and keep their room.
template <class Collection> class CollectionPool {
public:
    static std::shared_ptr<Collection> Get() { return Pool().Get(); }
    static void Release(std::shared_ptr<Collection> toRelease) { Pool().Release(std::move(toRelease)); }

private:
    static ZoTObjectPool<Collection>& Pool() {
        // Built on first use and shared by everyone who asks for this collection type. The get
        // hook is left empty because clearing happens on release.
        static ZoTObjectPool<Collection> pool({}, [](const auto& collection) { collection->clear(); });
        return pool;
    }
};
template <class T> using ZoTListPool = CollectionPool<std::vector<T>>;
template <class T> using ZoTHashSetPool = CollectionPool<std::unordered_set<T>>;
template <class K, class V> using ZoKVDictionaryPool = CollectionPool<std::unordered_map<K, V>>;

} // namespace orvanta
