#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

// What a loaded asset is to somebody who asks for a T: itself, or a component of its root.
template <class T> void* PickAsset(Object& asset) {
    if constexpr (std::is_same_v<T, SceneObject> ||
                  (std::is_base_of_v<Object, T> && !std::is_base_of_v<Component, T>)) {
        return dynamic_cast<T*>(&asset);
    } else {
        auto* root = dynamic_cast<SceneObject*>(&asset);
        return root ? root->GetComponent<T>() : nullptr;
    }
}

class Resources { // what ships with the program, by path without extension
public:
    // T: SceneObject, a component (of a template's root), a settings asset, TextAsset, Texture, Sprite, AudioClip ...
    template <class T> static T* Load(std::string_view path) { // none: no such path, or another kind
        return static_cast<T*>(Load(path, &PickAsset<T>));
    }
    template <class T> static Task<Handle<T>> LoadAsync(std::string path, CancellationToken token = {}) {
        const Handle<Object> asset = co_await LoadAsync(std::move(path), &PickAsset<T>, token);
        co_return asset ? Handle<T>(static_cast<T*>(PickAsset<T>(*asset.Get()))) : Handle<T>();
    }
    static bool Exists(std::string_view path);
    static void UnloadUnused();

    // Each layer says which files it can read. Several readers of one extension make several kinds of asset from one
    // file (a texture and a sprite); they are asked in order of adding. A reader gives none for what it cannot read.
    using Reader = Object* (*)(std::string_view path, BytesView data);
    static void AddReader(std::string_view extension, Reader reader); // "png", in lower case

    using Pick = void* (*)(Object&);
    static void* Load(std::string_view path, Pick pick);
    static Task<Handle<Object>> LoadAsync(std::string path, Pick pick, CancellationToken token);
};

} // namespace orvanta
