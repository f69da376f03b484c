#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Object.h"

namespace orvanta {

class Container;

class Scene : public Object {
public:
    ~Scene() override;
    bool IsLoaded() const { return _isLoaded; }
    std::vector<SceneObject*> Roots() const;
    SceneObject* FindRoot(std::string_view name) const; // exact name, inactive ones too
    void Take(SceneObject& root); // moves it here; InvalidOperationError for an object that is no root

private:
    friend class Lifecycle;
    friend class Scenes;
    friend class SceneObject;
    friend class Transform;
    template <class T, class... Args> friend Ref<T> New(Args&&... args);
    Scene();

    std::vector<Transform*> _roots;
    std::unique_ptr<Container> _container; // of a scene with an installer
    Ref<RefCounted> _assets;
    bool _isLoaded = false;
    bool _holdsTemplates = false;
};

class Scenes {
public:
    static Scene& Active(); // the home of new objects
    static Scene* Find(std::string_view name);
    static bool Exists(std::string_view key); // a built-in scene or a catalogue address
    static Task<Handle<Scene>> Add(std::string key, CancellationToken token = {});
    static Task<Handle<Scene>> Replace(std::string key); // the only scene afterwards
    static Task<> Remove(Handle<Scene> scene);
};

} // namespace orvanta
