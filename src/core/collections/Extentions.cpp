/*
 * Finds, names and removes scene objects in a transform tree, and edits texts and web addresses.
 * The tree functions return plain pointers to transforms they do not own, which hold only while
 * those objects exist. Path writes the names from the topmost object down, and GetTransformByPath
 * walks such a path back, starting with the name of the transform it is given.
 */
#include "core/collections/Extentions.h"

#include "engine/base/text/Strings.h"
#include "engine/base/text/Uri.h"

namespace orvanta {

void Extentions::DestroySceneObject(Component* component) {
    if (component) DestroyObject(&component->GetSceneObject());
}

std::vector<Transform*> Extentions::SearchAll(const Transform& transform, std::string_view name) {
    std::vector<Transform*> found;
    // Looks at direct children only; deeper levels are not searched.
    for (int32_t i = 0; i < transform.ChildCount(); ++i)
        if (transform.Child(i).Name() == name) found.push_back(&transform.Child(i));
    return found;
}

Transform* Extentions::Search(const Transform& transform, std::string_view name) {
    const std::vector<Transform*> found = SearchAll(transform, name);
    return found.empty() ? nullptr : found.front();
}

std::vector<Transform*> Extentions::Childrens(const Transform& transform) {
    std::vector<Transform*> all = transform.AllBelow();
    // The object itself does not count.
    all.erase(all.begin());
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
    // For an object named "Panel(Clone)", both "Panel/Icon" and "Panel(Clone)/Icon" pass.
    if (names.empty() || (root != names[0] && root != names[0] + "(Clone)")) {
        return nullptr;
    }
    Transform* found = &transform;
    for (size_t i = 1; i < names.size() && found != nullptr; ++i) {
        found = found->FindChild(names[i]);
    }
    return found;
}

std::string Extentions::CapitalizeFirstLetter(std::string_view text) {
    // The first letter may take several bytes, so the rest starts at first.size(), not at 1.
    const std::string first = Strings::Cut(text, 1);
    return Strings::Upper(first) + std::string(text.substr(first.size()));
}

std::string Extentions::AddQueryParameter(std::string_view address, std::string_view parameter,
                                          std::string_view value) {
    const Uri uri(address);
    const std::string whole = uri.ToText(), query = uri.Query(), fragment = uri.Fragment();
    // Holds at least "=", so an empty text can later mean that the parameter has been placed.
    std::string added = Uri::Escape(parameter) + "=" + Uri::Escape(value);
    std::vector<std::string> pairs;
    for (const std::string& pair : Strings::Split(std::string_view(query).substr(query.empty() ? 0 : 1), '&')) {
        if (pair.empty()) continue;
        const bool isReplaced = Uri::Unescape(pair.substr(0, pair.find('='))) == parameter;
        if (!isReplaced)
            pairs.push_back(pair);
        else if (!added.empty())
            pairs.push_back(std::exchange(added, {}));
    }
    if (!added.empty()) pairs.push_back(added);
    // The query still has its "?" and the fragment its "#", so cutting both lengths off the end
    // leaves the bare address.
    return whole.substr(0, whole.size() - query.size() - fragment.size()) + "?" + Strings::Join("&", pairs) + fragment;
}

} // namespace orvanta
