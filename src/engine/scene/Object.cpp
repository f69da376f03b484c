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

// All living objects are in one list, whose head stands outside of it.
static Object*& FirstAlive() {
    static Object*& first = *new Object*(nullptr);
    return first;
}

void Object::LiveUntilDestroyed() {
    intrusive_ptr_add_ref(this);
    _nextAlive = FirstAlive();
    if (_nextAlive) _nextAlive->_previousAlive = this;
    FirstAlive() = this;
}

void Object::LetGo() {
    // It belonged to somebody else.
    if (!_previousAlive && FirstAlive() != this) return;
    (_previousAlive ? _previousAlive->_nextAlive : FirstAlive()) = _nextAlive;
    if (_nextAlive) _nextAlive->_previousAlive = _previousAlive;
    _nextAlive = _previousAlive = nullptr;
    intrusive_ptr_release(this);
}

void DestroyObject(Object* object) {
    if (object) Lifecycle::Condemn(*object);
}

} // namespace orvanta
