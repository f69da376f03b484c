#pragma once

#include "engine/scene/Scene.h"
#include "engine/scene/Transform.h"

namespace orvanta {

class Container;

// What happens to objects over time: who is woken, shown, stepped and ended, and when. Only scene/ itself and
// tests include this.
class Lifecycle {
public:
    // The frame, and the end: FrameOrder and Application call these.
    static void RunFrames();     // OnStart where due, OnFrame
    static void RunLateFrames(); // OnStart where due, OnLateFrame
    static void EndDestroyed();  // what was destroyed ends
    static void TellPause(bool paused);
    static void TellFocus(bool hasFocus);
    static void TellQuit();
    static void EndAll(); // every object of every scene; templates stay readable

    // Scenes: the loaded ones in order, then the home of objects kept across scenes.
    static std::vector<Ref<Scene>>& LoadedScenes();
    static Scene& ActiveScene();
    static void SetActiveScene(Scene* scene);
    static void ForgetScenes(); // at the program's end, when nothing is left in them
    static Scene& KeptScene();
    static Scene& TemplateScene();
    static Ref<Scene> MakeScene(std::string_view name);
    static void Wake(Scene& scene); // its roots, which slept while it was prepared
    static Container* ServicesOf(const SceneObject& object);
    static std::unique_ptr<Container>& ContainerOf(Scene& scene) { return scene._container; }
    static void SetLoaded(Scene& scene, bool loaded) { scene._isLoaded = loaded; }
    static void SetAssets(Scene& scene, Ref<RefCounted> assets) { scene._assets = std::move(assets); }

    // Objects.
    static SceneObject& CreateTemplate(Transform* parent) { return SceneObject::Make({}, parent, &TemplateScene()); }
    static SceneObject& CopyAsTemplate(const SceneObject& source, Transform* parent) {
        return SceneObject::Copy(source, {.Parent = parent, .Home = &TemplateScene()});
    }
    // None when it cannot be made.
    static Component* AddComponent(SceneObject& object, const ObjectClass& type);
    static void Unload(Object& asset);           // a template or other asset, at once
    static bool IsLookedAt(const Object& asset); // by a handle or reference beside its store's
    static void MoveInto(Scene& scene, SceneObject& root, bool asleep);
    static void Refresh(SceneObject& top); // its own flag or what stands above it changed
    static void EnabledChanged(Component& component);
    static void Added(Component& component);
    static void Inject(Component& component);
    static void Condemn(Object& object);
    static void LetLive(Object& asset) { asset.LiveUntilDestroyed(); }
    static void Replaced(Component& former); // keeps its memory until the end of the frame
    static void SetAssets(SceneObject& top, const Ref<RefCounted>& assets); // of it and all below
    static void SetTwin(const Object& original, Object* twin) { const_cast<Object&>(original)._twin = twin; }
    static Object* Twin(const Object& original) { return original._twin; }
    static const std::vector<Ref<Component>>& ComponentsOf(const SceneObject& object) { return object._components; }
    static const ObjectClass& ClassOf(const Component& component) { return *component._class; }
    static uint32_t NameHashOf(const Object& object) { return object._nameHash; }
    static uint32_t HashOf(std::string_view name);

    // An exception in a callback is logged with the object's path, and ends that callback alone.
    template <class Action> static void Guard(const Component& component, const char* callback, Action action) {
        try {
            action();
        } catch (...) {
            ReportFailure(component, callback);
        }
    }

private:
    static void ReportFailure(const Component& component, const char* callback);
    struct Steps;
    struct Condemned;
    static void Switch(Component& component, bool on);
    static void SwitchOn(std::span<Component* const> components);
    static void SwitchOff(std::span<Component* const> components, bool stopRoutines);
    static void Create(Component& component);
    static void Show(Component& component);
    static void Hide(Component& component);
    static void RunStarts();
    static void Run(Steps& steps, void (Component::*callback)(), const char* name);
    static void SetActiveBelow(SceneObject& object, bool active, std::vector<Component*>& changed);
    static void MarkEndingBelow(SceneObject& object, std::vector<Component*>& switchedOn);
    static void End(Condemned& condemned);
    static void End(std::span<const Ref<SceneObject>> objects, std::span<const Ref<Component>> components);
    static void Finish(Object& object);
    static std::vector<Component*> AllAwake(uint32_t callback);
    static Steps& FrameSteps();
    static Steps& LateFrameSteps();
};

} // namespace orvanta
