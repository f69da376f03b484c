#include "render/quality/LODScript.h"

namespace orvanta {

// After a LODScript, which leaves it to a map object to show the model. With this it also shows where there is none:
// in forms, on the loading screen, as part of another view.
class LODShower final : public Component {
public:
    void OnCreate() override {
        _levels = GetComponent<LODScript>();
        if (_levels) _levels->LODChanged.Add(this, &LODShower::Show);
    }
    void OnEnable() override { Show(); }
    void OnRemoved() override {
        if (_levels) _levels->LODChanged.Remove(this, &LODShower::Show);
    }

private:
    void Show() {
        if (!_levels) return;
        for (const Handle<SceneObject>& level : {_levels->LOD0, _levels->LOD1, _levels->LOD2})
            if (level) level->SetActive(level.Get() == _levels->ActiveLOD());
    }

    Handle<LODScript> _levels;
};

static const Registered<LODShower> registered;

} // namespace orvanta
