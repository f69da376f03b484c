#pragma once

#include "core/log/zoLog.h"
#include "engine/base/Error.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace orvanta {

enum class PassRewardType : int32_t;

class Extentions { // small helpers on lists and on trees of scene objects
public:
    template <class T> static void AddUnique(std::vector<T>& list, T item) {
        if constexpr (requires { item == nullptr; }) {
            if (item == nullptr) {
                return;
            }
        }
        if (std::ranges::find(list, item) == list.end()) {
            list.push_back(std::move(item));
        }
    }
    static void AddUniqueInt(std::vector<int32_t>& list, int32_t value, bool dontAddZero) {
        if (value != 0 || !dontAddZero) AddUnique(list, value);
    }
    // From that one back to the first, or on to the last; nothing when there is no such one.
    template <class T> static std::vector<T> DownFrom(const std::vector<T>& list, int32_t index) {
        if (index < 0 || index >= std::ssize(list)) return {};
        return {list.rend() - index - 1, list.rend()};
    }
    template <class T> static std::vector<T> UpFrom(const std::vector<T>& list, int32_t index) {
        if (index < 0 || index >= std::ssize(list)) return {};
        return {list.begin() + index, list.end()};
    }
    template <class T> static T Last(const std::vector<T>& array) { return array.empty() ? T{} : array.back(); }

    // The earliest of equal ones.
    template <class Source, class KeySelector, class Comparer = std::ranges::less>
    static auto MinBy(const Source& source, KeySelector keySelector, Comparer comparer = {}) {
        const auto found = std::ranges::min_element(source, comparer, keySelector);
        if (found == std::ranges::end(source)) {
            throw InvalidOperationError("Sequence was empty");
        }
        return *found;
    }

    static void DestroySceneObject(Component* component);
    static Transform* Search(const Transform& transform, std::string_view name); // the first child of that name
    static std::vector<Transform*> SearchAll(const Transform& transform, std::string_view name);
    // All below, each before its own children; not the transform itself.
    static std::vector<Transform*> Childrens(const Transform& transform);
    static std::string Path(const Transform* transform); // from the root down: "Root/Panel/Icon"
    // "Root/Panel/Icon": the root's own name comes first, a copy's "(Clone)" counts as the same name. None when
    // missing.
    static Transform* GetTransformByPath(Transform& transform, std::string_view path);

    template <class T> static T* GetComponentByPath(Transform& transform, std::string_view path) {
        Transform* found = GetTransformByPath(transform, path);
        if (found == nullptr) {
            zoLog::Warn("Extentions -> GetComponentByPath<T>", "Transform " + std::string(path) + " not found");
        }
        return found != nullptr ? found->template GetComponent<T>() : nullptr;
    }
    template <class T> static T* GetScriptInChildrens(const Transform& root) {
        for (const Transform* child : Childrens(root)) {
            if (T* component = child->template GetComponent<T>()) {
                return component;
            }
        }
        return nullptr;
    }
    template <class T> static std::vector<T*> GetScriptsInChildrens(const Transform& root) {
        std::vector<T*> components;
        for (const Transform* child : Childrens(root)) {
            const auto found = child->GetSceneObject().template GetComponents<T>();
            components.insert(components.end(), found.begin(), found.end());
        }
        return components;
    }

    static std::string CapitalizeFirstLetter(std::string_view text);
    // The address with this parameter, in place of one of that name.
    static std::string AddQueryParameter(std::string_view address, std::string_view parameter, std::string_view value);
    static std::string ToDigitString(int32_t number, bool smallSpaceSeparator = false);
    static std::string ToDigitString(float number, bool smallSpaceSeparator, int32_t digitsAfterPoint);
    static bool IsCrystal(PassRewardType type);
};

} // namespace orvanta
