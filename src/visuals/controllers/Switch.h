#pragma once

#include "engine/scene/Transform.h"

namespace orvanta {

// Most parts of a model are optional: these switch the ones that are there.

inline void Switch(const Handle<SceneObject>& object, bool active) {
    if (object) object->SetActive(active);
}

inline void Switch(const Handle<Transform>& part, bool active) {
    if (part) part->GetSceneObject().SetActive(active);
}

template <class T> void Switch(const std::vector<Handle<T>>& all, bool active) {
    for (const Handle<T>& one : all) Switch(one, active);
}

} // namespace orvanta
