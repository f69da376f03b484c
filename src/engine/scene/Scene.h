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
    // Takes the exact name, and finds inactive ones too.
    SceneObject* FindRoot(std::string_view name) const;
    // Moves the object here, and raises InvalidOperationError for one that is no root.
    void Take(SceneObject& root);

private:
    friend class Lifecycle;
    friend class Scenes;
    friend class SceneObject;
    friend class Transform;
    template <class T, class... Args> friend Ref<T> New(Args&&... args);
    Scene();

    std::vector<Transform*> _roots;
    // Only a scene with an installer has one.
    std::unique_ptr<Container> _container;
    Ref<RefCounted> _assets;
    bool _isLoaded = false;
    bool _holdsTemplates = false;
};

class Scenes {
public:
    // Gives the home of new objects.
    static Scene& Active();
    static Scene* Find(std::string_view name);
    // Finds a built-in scene or a catalogue address.
    static bool Exists(std::string_view key);
    static Task<Handle<Scene>> Add(std::string key, CancellationToken token = {});
    // The new scene is the only one afterwards.
    static Task<Handle<Scene>> Replace(std::string key);
    static Task<> Remove(Handle<Scene> scene);
};

} // namespace orvanta
