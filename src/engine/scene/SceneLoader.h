#pragma once

#include "engine/scene/Scene.h"

namespace orvanta {

// The steps of loading a scene, for Scenes and the start of the program.
class SceneLoader {
public:
    struct Source {
        std::string Text, Path;
        Ref<RefCounted> Load;
    };
    // Raises InvalidOperationError for an unknown key.
    static Task<Source> Read(std::string key);
    // Reads one that ships with the program.
    static Source ReadNow(const std::string& name);
    // The scene is empty and among the loaded ones, but not active.
    static Ref<Scene> Open(std::string_view name);
    // The objects are asleep, and the installer has bound and started the services.
    static void Fill(Scene& scene, Source source);
    // Runs services, then callbacks, for all objects of the file.
    static void Wake(Scene& scene);
    // Ends all of its objects, then its services.
    static Task<> Close(Ref<Scene> scene);
};

} // namespace orvanta
