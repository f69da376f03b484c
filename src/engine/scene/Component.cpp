/*
 * The part of a component that depends on its scene object: names, transform, activity and
 * enabling all go through _object, which is null while the component is being made and after its
 * end, so each path tests it or throws.
 */
#include "engine/scene/Component.h"

#include "engine/base/tasks/Routine.h"

#include "engine/base/Error.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Lifecycle.h"

namespace orvanta {

static const Registered<Component> registered;

Component::Component() = default;
Component::~Component() = default;

const std::string& Component::Name() const {
    return _object ? _object->Name() : Object::Name();
}

void Component::SetName(std::string_view name) {
    if (_object) _object->SetName(name);
}

SceneObject& Component::GetSceneObject() const {
    if (!_object) throw MissingObjectError("the component has no scene object: it has ended, or is still being made");
    return *_object;
}

Transform& Component::GetTransform() const {
    return GetSceneObject().GetTransform();
}

// Without an object only the flag changes; with one, Lifecycle is told after the flag holds the
// new value.
void Component::SetEnabled(bool enabled) {
    if (_enabled == enabled) return;
    _enabled = enabled;
    if (_object) Lifecycle::EnabledChanged(*this);
}

bool Component::IsActiveAndEnabled() const {
    return _enabled && !IsEnding() && _object && _object->_active;
}

CancellationToken Component::DestroyToken() {
    if (!_end) {
        _end = CancellationSource::Create();
        // A first request after the end gets a token that is cancelled already.
        if (_hasEnded) _end.Cancel();
    }
    return _end.Token();
}

Routines& Component::GetRoutines() {
    if (!_routines) _routines = std::make_unique<Routines>();
    return *_routines;
}

} // namespace orvanta
