#pragma once

#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

// Templates may leave parts out, so these do nothing for a part that is not there.
inline void SetShown(const Handle<SceneObject>& part, bool shown) {
    if (part) part->SetActive(shown);
}

template <class T> void SetShown(const Handle<T>& part, bool shown) {
    if (part) part->GetSceneObject().SetActive(shown);
}

template <class T> void ShowText(const Handle<T>& part, std::string_view text, bool shown = true) {
    SetShown(part, shown);
    if (part && shown) part->SetText(text);
}

// It shows so many children, and copies the template only for those that are missing.
template <class T> std::vector<T*> ShowChildren(Component& parent, const T& prefab, size_t count) {
    std::vector<T*> children = parent.GetSceneObject().GetComponentsBelow<T>(Search::WithInactive);
    while (children.size() < count) children.push_back(SceneObject::Instantiate(prefab, parent.GetTransform()));
    for (size_t i = 0; i < children.size(); ++i) children[i]->GetSceneObject().SetActive(i < count);
    return children;
}

} // namespace orvanta
