#pragma once

#include "core/log/LogManager.h"
#include "core/log/zoLog.h"
#include "engine/base/TypeName.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Component.h"
#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

// The one component of its kind: found in the scene, or copied from a resource of its name, or made anew. It outlives
// scenes, and once destroyed it is not made again: the program is ending.
template <class T> class MonoSingleton : public Component {
public:
    static T* instance() {
        // This is asked many times a frame.
        if (_instantiated) {
            return _instance.Get();
        }
        const std::string name(FullTypeName<T>());
        if (applicationIsQuitting) {
            zoLog::Warn(name + ".Singleton", "[Singleton] Instance '" + name +
                                                 "' already destroyed on application quit. Won't create again - "
                                                 "returning null.");
            return nullptr;
        }
        T* found = SceneObject::FindComponent<T>(Search::ActiveOnly);
        if (found == nullptr) {
            found = FromResource(name);
        }
        if (found == nullptr) {
            found = &SceneObject::Create(name + ".Singleton").template AddComponent<T>();
        }
        _instance = found;
        _instantiated = true;
        found->GetSceneObject().KeepAcrossScenes();
        return found;
    }
    static T* get() { return instance(); }
    static T* Create() { return instance(); }
    // False until `instance` was asked for, even when the scene holds one.
    static bool isInstantinated() { return _instantiated; }

    void OnEnable() override { applicationIsQuitting = false; }
    void OnRemoved() override {
        _instantiated = false;
        applicationIsQuitting = true;
    }

private:
    static T* FromResource(const std::string& name) {
        Logger& logger = LogManager::GetLogger<T>();
        logger.Write(LogLevel::Information, Format("Loading Singleton resource: {0}", name));
        T* resource = Resources::Load<T>(name);
        logger.Write(LogLevel::Information, Format("Done Singleton resource: {0}", name));
        if (resource == nullptr) {
            return nullptr;
        }
        T* copy = SceneObject::Instantiate(*resource);
        copy->GetSceneObject().SetName(name + ".Singleton");
        return copy;
    }

    static inline Handle<T> _instance;
    static inline bool _instantiated = false, applicationIsQuitting = false;
};

class ZoMono : public Component {
public:
    Transform& trans() const { return GetTransform(); }
};

class ZoObjectSingletonableMono : public ZoMono {
public:
    virtual void OnInstanceCreate() {}
};

// The one component of its kind, on an object of its own made at the first use.
template <class T> class ZoObjectSingletonMono : public ZoObjectSingletonableMono {
public:
    static T& Instance() {
        if (!_instance) {
            SceneObject& object = SceneObject::Create(TypeName<T>());
            _instance = &object.template AddComponent<T>();
            _instance->OnInstanceCreate();
            object.KeepAcrossScenes();
        }
        return *_instance.Get();
    }

private:
    static inline Handle<T> _instance;
};

} // namespace orvanta
