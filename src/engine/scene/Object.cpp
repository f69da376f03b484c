#include "engine/scene/Object.h"

#include "engine/scene/Lifecycle.h"

namespace orvanta {

Object::Object() {
    static int32_t last = 0;
    // Even: callers use the same number with its lowest bit flipped as a second key.
    last += 2;
    _instanceId = last;
}

Object::Object(const Object& other) : Object() {
    _name = other._name;
    _nameHash = other._nameHash;
}

Object::~Object() = default;

const std::string& Object::Name() const {
    return _name;
}

void Object::SetName(std::string_view name) {
    if (_name == name) return;
    _name = name;
    _nameHash = Lifecycle::HashOf(name);
}

int64_t Object::SizeInMemory() const {
    return int64_t(sizeof(Object) + _name.capacity());
}

void Object::LiveUntilDestroyed() {
    _self = Ref<Object>(this);
}

void DestroyObject(Object* object) {
    if (object) Lifecycle::Condemn(*object);
}

} // namespace orvanta
