#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

class RefCounted;

class IDestroyNotifiable {
public:
    virtual ~IDestroyNotifiable() = default;
    virtual void DestroyCalled(SceneObject& go, const Value& metadata) = 0;
};

class DestroyNotifier : public Component { // It tells its owner, once, that its object is being destroyed.
public:
    void OnRemoved() override;
    void Initialize(Handle<RefCounted> parent, Value metadata); // The parent is an IDestroyNotifiable.

private:
    Handle<RefCounted> _itemToNotify;
    Value _metadata;

    BOOST_DESCRIBE_CLASS(DestroyNotifier, (Component), (), (), ())
};

} // namespace orvanta
