#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "tools/chain/ToolBase.h"
#include "tools/story/Guide.h"

namespace orvanta {

class RuzozBaseHelper;
class TargetWatcher;
enum class BuilderMode : int32_t;

// The engineer leads through the hive, from the broken ship on the home base to the ship that flies again. The player
// goes on where he has left off. In a forced run he sees all of it, and nothing is kept.
class ZergBaseTutorialTool : public ToolBase { // It has no forms of its own, and holds the dialogs.
public:
    ZergBaseTutorialTool(MapView* view, RuzozBaseHelper& ruzozBaseHelper, TargetWatcher& targetWatcher);
    ~ZergBaseTutorialTool() override;
    void SetForce(bool force) { _force = force; }
    void Destroy(bool stopAllJobs) override;

protected:
    void Initialize() override; // It starts, or goes on.

private:
    struct Stop;
    static std::span<const Stop> Stops();

    bool CanStart(const Stop& stop) const;
    void Play(int32_t stop); // Without one that can start it waits for the next visit.
    void Finish(const Stop& stop);
    Transform* GetTarget(const Stop& stop) const;
    Ref<DialogData> PointingLine(const Stop& stop, Transform& target);
    Task<bool> FlyTo(Handle<Transform> target, float speed, BuilderMode mode);

    RuzozBaseHelper& _ruzozBaseHelper;
    TargetWatcher& _targetWatcher;
    bool _force = false;
    RunSlot _flight;
};

} // namespace orvanta
