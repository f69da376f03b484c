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

// Named here, so that what still lives at the program's end is no leak.
static std::unordered_set<const Object*>& LivingAssets() {
    static auto& living = *new std::unordered_set<const Object*>;
    return living;
}

void Object::LiveUntilDestroyed() {
    _self = Ref<Object>(this);
    LivingAssets().insert(this);
}

void Object::LetGo() {
    if (_self) LivingAssets().erase(this);
    _self.reset();
}

void DestroyObject(Object* object) {
    if (object) Lifecycle::Condemn(*object);
}

} // namespace orvanta
