#pragma once

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Job;
class Renderer;
class Routine;

class LODScript : public Component { // shows one of up to three models, by the performance status
public:
    LODScript();
    ~LODScript() override;
    void OnCreate() override;
    void OnRemoved() override;

    Handle<SceneObject> LOD0, LOD1, LOD2; // the first looks best; the others may be missing
    Handle<SceneObject> CustomShadowCasterObject;
    bool ChangeModelForTests = false; // changes the model itself, in place of the view that owns it

    SceneObject* ActiveLOD() const { return _active.Get(); }
    SceneObject* PreviousLOD() const { return _previous.Get(); }
    Event<> LODChanged;
    void OnLODChanged() { LODChanged(); }
    SceneObject* GetActiveLOD(int32_t status) const;
    void SwitchLOD(SceneObject* target);
    void SwitchToBestLookLOD();
    void SyncAnimation(); // the active model goes on where the previous one stood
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
