#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/Object.h"

namespace orvanta {

class Component : public Object {
public:
    // The scene calls Container::Inject, and the container does not.
    static constexpr bool InjectedByOwner = true;
    ~Component() override;

    const std::string& Name() const override;
    void SetName(std::string_view name) override;
    // Raises MissingObjectError after its end.
    SceneObject& GetSceneObject() const;
    Transform& GetTransform() const;
    bool Enabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const;
    // May be taken from the constructor on, also when it is too late.
    CancellationToken DestroyToken();
    // They end with the component, while jobs of the shared runner do not.
    Routines& GetRoutines();
    // Looks beside this component, and the other searches are SceneObject's.
    template <class T> T* GetComponent() const;

    // Called by the engine alone. Public, so that TraitsOf can see which callbacks a class overrides.
    // Runs once, at the first activation.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    // Runs once, before the first OnFrame or OnLateFrame.
    virtual void OnStart() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDisable() {}
    // Runs once, when the component or its object ends.
    virtual void OnRemoved() {}

    // Is told when a first camera began to show it, and when the last one ceased.
    virtual void OnSeenByCamera(bool seen) {}
    virtual void OnApplicationPause(bool paused) {}
    virtual void OnApplicationFocus(bool hasFocus) {}
    virtual void OnApplicationQuit() {}
    // Lower ones hear of a pause first.
    virtual int32_t PauseOrder() const { return 0; }

    // Templates.h explains it.
    virtual void MakeDefaultParts() {}

    // For classes of engine/ alone, which cannot rely on the callbacks above: a derived class may replace those without
    // calling its base. True: before the first OnCreate or OnEnable of all that a call switches on; false: after the
    // last OnDisable, or inside DestroyObject while IsEnding is true.
    virtual void EngineSwitched(bool on) {}
    // The component has its object now, and adds here what it needs beside it. Copies do not get the call.
    virtual void EngineAttached() {}

    // Gives the interface those shown ones that may have debug panels.
    static const std::vector<Component*>& WithPanels();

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
    // Whoever uses them includes Routine.h.
    std::unique_ptr<Routines> _routines;
    // These are places in the lists of what is stepped.
    int32_t _frameSlot = -1;
    int32_t _lateFrameSlot = -1;
    bool _enabled = true;
    bool _created = false;
    // OnEnable ran, and its OnDisable is still to come.
    bool _shown = false;
    bool _switchedOn = false;
    bool _started = false;
    bool _awaitsStart = false;
    bool _hasEnded = false;
    bool _injected = false;
    BOOST_DESCRIBE_CLASS(Component, (), (SetEnabled), (), ())
};

} // namespace orvanta

#include "engine/scene/SceneObject.h"
