#pragma once

#include "engine/base/Callback.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/draw/Fwd.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Gradient.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class SquadWarAsteroid;
class SquadWarMember;
class TextAsset;

class SquadWarRegionsVcPropHolder : public DataAsset { // Curves and the gradient run over the life of a slice.
public:
    ~SquadWarRegionsVcPropHolder() override;

    float WaveSpeed = 0.2f, WavePeriod = 2; // how much of its way it makes in a second, and the seconds between two
    Vector2 WaveRange;
    Handle<Texture> WhiteTexture;
    float SliceCreatePeriod = 1, SliceAnimationTime = 1;
    Handle<Material> SliceMat;
    AnimationCurve SliceValueCurve, SliceVerticalOffsetCurve;
    Gradient SliceColorGradient;

    BOOST_DESCRIBE_CLASS(SquadWarRegionsVcPropHolder, (DataAsset),
                         (WaveSpeed, WavePeriod, WaveRange, WhiteTexture, SliceCreatePeriod, SliceAnimationTime,
                          SliceMat, SliceValueCurve, SliceVerticalOffsetCurve, SliceColorGradient),
                         (), ())
};

// The map of a squad war: each member has a region, whose colour fades with his defence. The meshes below the root are
// called "region_N_KIND" and "region_enemy_N_KIND", or KIND below an object "region_N"; the kinds are plane, outline,
// edge and vertical. A text has the regions' centres.
class SquadWarRegionsVC : public Component {
public:
    enum class Side : int32_t { ALLY = 0, ENEMY = 1 };
    enum class VISIBILITY_STATE_ENUM : int32_t { HIDEN = 0, SHOWN = 1 };
    struct Member {
        Ref<SquadWarMember> Data;
        Ref<SquadWarAsteroid> Asteroid; // may be none
    };

    SquadWarRegionsVC();
    ~SquadWarRegionsVC() override;
    void OnRemoved() override;

    Handle<SquadWarRegionsVcPropHolder> Holder;
    Handle<Transform> RegionRootTr;
    Handle<TextAsset> RegionCenterConfigTxt;
    float CenterConfigScale = 0.1f;

    void Init();
    // As often as needed. A tap on a region is one on its asteroid.
    void InitOneSideRegionData(Callback<void(SquadWarAsteroid&)> touched, std::span<const Member> members, Side side);

private:
    class SingleRegionVisualHelper;

    void SetWaveValueToRegions(float value) const;
    Task<> PeriodicWaveTask();
    void ClearPeriodicWaveTask() { _periodicWaveTaskCts.Cancel(); }

    std::vector<Ref<SingleRegionVisualHelper>> _allVisualRegions;
    // The regions by their numbers
    OrderedMap<int32_t, Ref<SingleRegionVisualHelper>> _allyVisualRegionsMap, _enemyVisualRegionsMap;
    RunSlot _periodicWaveTaskCts;

    BOOST_DESCRIBE_CLASS(SquadWarRegionsVC, (Component),
                         (Holder, RegionRootTr, RegionCenterConfigTxt, CenterConfigScale), (), ())
};

} // namespace orvanta
