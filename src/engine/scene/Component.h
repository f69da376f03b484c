#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/Object.h"

namespace orvanta {

class Component : public Object {
public:
    static constexpr bool InjectedByOwner = true; // the scene calls Container::Inject, the container does not
    ~Component() override;

    const std::string& Name() const override; // its scene object's
    void SetName(std::string_view name) override;
    SceneObject& GetSceneObject() const; // raises MissingObjectError after its end
    Transform& GetTransform() const;
    bool Enabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const;
    CancellationToken DestroyToken();           // may be taken from the constructor on, also too late
    Routines& GetRoutines();                    // they end with the component; jobs of the shared runner do not
    template <class T> T* GetComponent() const; // beside this one; the other searches are SceneObject's

    // Called by the engine alone. Public, so that TraitsOf can see which callbacks a class overrides.
    virtual void OnCreate() {} // once, at the first activation
    virtual void OnEnable() {}
    virtual void OnStart() {} // once, before the first OnFrame or OnLateFrame
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDisable() {}
    virtual void OnRemoved() {} // once, when the component or its object ends

    virtual void OnSeenByCamera(bool seen) {} // from draw: a first camera began, the last one ceased to show it
    virtual void OnApplicationPause(bool paused) {}
    virtual void OnApplicationFocus(bool hasFocus) {}
    virtual void OnApplicationQuit() {}
    virtual int32_t PauseOrder() const { return 0; } // lower ones hear of a pause first

    virtual void MakeDefaultParts() {} // see Templates.h

    // For classes of engine/ alone, which cannot rely on the callbacks above: a derived class may replace those without
    // calling its base. True: before the first OnCreate or OnEnable of all that a call switches on; false: after the
    // last OnDisable, or inside DestroyObject while IsEnding is true.
    virtual void EngineSwitched(bool on) {}
    virtual void EngineAttached() {} // it has its object: the place to add what it needs beside it. Not for copies

    static const std::vector<Component*>& WithPanels(); // for ui: shown ones that may have debug panels

protected:
    Component();
    Component(const Component&) = delete;

private:
    friend class Lifecycle;
    friend class SceneObject;
    friend class Transform;

    SceneObject* _object = nullptr;
    const ObjectClass* _class = nullptr;
    CancellationSource _end;
    std::unique_ptr<Routines> _routines; // include Routine.h to use them
    int32_t _frameSlot = -1;             // places in the lists of what is stepped
    int32_t _lateFrameSlot = -1;
    bool _enabled = true;
    bool _created = false;    // OnCreate ran
    bool _shown = false;      // OnEnable ran, its OnDisable is still to come
    bool _switchedOn = false; // EngineSwitched(true) ran
    bool _started = false;    // OnStart ran
    bool _awaitsStart = false;
    bool _hasEnded = false;
    bool _injected = false;
    BOOST_DESCRIBE_CLASS(Component, (), (SetEnabled), (), ())
};

} // namespace orvanta

#include "engine/scene/SceneObject.h"
