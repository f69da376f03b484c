#pragma once

#include "engine/base/Container.h"
#include "engine/base/Describe.h"
#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

class SceneInstaller : public Component { // at most one in a scene
public:
    ~SceneInstaller() override;

protected:
    friend class SceneLoader;
    virtual void InstallBindings(Container& container) = 0; // before any other component of the scene is created
};

// For Bound::FromScene and Factory::SetMake: where a service that is a component comes from.
template <class T> std::function<Ref<T>(Container&)> OnNewObject(std::string name = {}) { // default: the class's name
    return [name = name.empty() ? std::string(TypeName<T>()) : std::move(name)](Container&) {
        return Ref<T>(&SceneObject::Create(name).AddComponent<T>());
    };
}

template <class T> std::function<Ref<T>(Container&)> FromTemplate(std::string path, std::string name = {}) {
    return [path = std::move(path), name = std::move(name)](Container&) {
        T* source = Resources::Load<T>(path);
        if (!source) throw InvalidOperationError("no template \"" + path + "\" for a service");
        T* made = SceneObject::Instantiate(*source);
        if (!name.empty()) made->GetSceneObject().SetName(name);
        return Ref<T>(made);
    };
}

} // namespace orvanta
