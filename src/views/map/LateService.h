#pragma once

#include "engine/base/Container.h"

namespace orvanta {

// A service of a component, looked up at its first use. A map view knows some fifty, and a battle without a picture
// needs few of them.
template <class T> class LateService {
public:
    explicit LateService(Container* const& container) : _container(container) {} // it is set later, by Construct
    T& operator*() const {
        if (!_service) _service = &_container->Get<T>();
        return *_service;
    }
    T* operator->() const { return &**this; }

private:
    Container* const& _container;
    mutable T* _service = nullptr;
};

} // namespace orvanta
