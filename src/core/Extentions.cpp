/*
 * Lists the transforms below a given one, spells a transform's place as names joined by slashes
 * from the topmost parent, and follows such a path back down.
 */
#include "core/Extentions.h"

#include "engine/base/Strings.h"

namespace orvanta {

std::vector<Transform*> Extentions::Childrens(const Transform& transform) {
    std::vector<Transform*> all = transform.AllBelow();
    all.erase(all.begin()); // itself
    return all;
}

std::string Extentions::Path(const Transform* transform) {
    if (transform == nullptr) {
        return {};
    }
    std::string path = transform->Name();
    for (const Transform* above = transform->Parent(); above != nullptr; above = above->Parent()) {
        path = above->Name() + "/" + path;
    }
    return path;
}

Transform* Extentions::GetTransformByPath(Transform& transform, std::string_view path) {
    const std::vector<std::string> names = Strings::Split(path, '/');
    const std::string& root = transform.GetSceneObject().Name();
    // The first name must be the start transform's own, so "Tank/Gun" asked of "Tank(Clone)"
    // passes here and goes on with its child Gun.
    if (names.empty() || (root != names[0] && root != names[0] + "(Clone)")) {
        return nullptr;
    }
    Transform* found = &transform;
    for (size_t i = 1; i < names.size() && found != nullptr; ++i) {
        found = found->FindChild(names[i]);
    }
    return found;
}

} // namespace orvanta
