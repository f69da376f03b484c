#pragma once

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Job;
class Renderer;
class Routine;

// Shows one of up to three models, by the performance status.
class LODScript : public Component {
public:
    LODScript();
    ~LODScript() override;
    void OnCreate() override;
    void OnRemoved() override;

    // The first looks best, and the others may be missing.
    Handle<SceneObject> LOD0, LOD1, LOD2;
    Handle<SceneObject> CustomShadowCasterObject;
    bool ChangeModelForTests = false;

    SceneObject* ActiveLOD() const { return _active.Get(); }
    SceneObject* PreviousLOD() const { return _previous.Get(); }
    Event<> LODChanged;
    void OnLODChanged() { LODChanged(); }
    SceneObject* GetActiveLOD(int32_t status) const;
    void SwitchLOD(SceneObject* target);
    void SwitchToBestLookLOD();
    // The active model goes on where the previous one stood.
    void SyncAnimation();
    void SetCastShadowsForAllLods(bool cast);
    // A model's body at every level, of which it names one. What changes on that has to be seen on slow devices, too.
    static std::vector<Handle<Renderer>> AllLevelsOf(const Handle<Renderer>& body);

private:
    void OnStatusChanged();
    Routine UpdateLOD(int32_t delay);

    Handle<SceneObject> _active, _previous;
    int32_t _lastStatus = 0;
    Ref<Job> _updateLODJob;
    bool m_isCastShadows = false;
    BOOST_DESCRIBE_CLASS(LODScript, (Component), (LOD0, LOD1, LOD2, CustomShadowCasterObject, ChangeModelForTests), (),
                         ())
};

} // namespace orvanta
