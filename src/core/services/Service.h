#pragma once

#include "engine/base/Container.h"

namespace orvanta {

// A service that its owner looks up at the first use. The application root needs nearly all services and is needed by
// many of them: with these there is no order in which they must be made.
template <class T> class Service {
public:
    explicit Service(Container& container) : _container(&container) {}
    T& operator*() const {
        if (!_service) _service = &_container->Get<T>();
        return *_service;
    }
    T* operator->() const { return &**this; }

private:
    Container* _container;
    mutable T* _service = nullptr;
};

} // namespace orvanta
