#pragma once

#include "engine/scene/Scene.h"

namespace orvanta {

// The steps of loading a scene, for Scenes and the start of the program.
class SceneLoader {
public:
    struct Source {
        std::string Text, Path;
        Ref<RefCounted> Load; // given back with the scene
    };
    static Task<Source> Read(std::string key);      // raises InvalidOperationError for an unknown key
    static Source ReadNow(const std::string& name); // one that ships with the program
    static Ref<Scene> Open(std::string_view name);  // empty, among the loaded ones, not active
    static void Fill(Scene& scene, Source source);  // its objects, asleep; its services are bound and started
    static void Wake(Scene& scene);                 // services, then callbacks, for all objects of the file
    static Task<> Close(Ref<Scene> scene);          // ends all of its objects, then its services
};

} // namespace orvanta
