#pragma once

#include "render/pools/ObjectsPool.h"

namespace orvanta {

// Holds one object of the pool, seen by its component T, until ReturnToPool.
template <class T> class ObjectsPoolUser : public RefCounted {
public:
    ObjectsPoolUser(std::string code, ObjectPrefabType type) : _code(std::move(code)), _type(type) {}

    Task<Handle<T>> GetObject(CancellationToken cancellation) { // none: cancelled, or there is no such thing
        if (_component) co_return _component;
        _gameObject =
            co_await ObjectsPool::instance().request_obj_instance_async(_code, "", {}, {}, _type, cancellation);
        if (cancellation.IsCancelled()) ReturnToPool();
        if (_gameObject) _component = _gameObject->template GetComponent<T>();
        co_return _component;
    }
    const Handle<T>& Present() const { return _component; } // none before it was asked for
    void ReturnToPool() {
        ObjectsPool::instance().disable_obj(_gameObject.Get(), _code, "", _type);
        _gameObject = nullptr;
        _component = nullptr;
    }

private:
    std::string _code;
    ObjectPrefabType _type;
    Handle<SceneObject> _gameObject;
    Handle<T> _component;
};

} // namespace orvanta
