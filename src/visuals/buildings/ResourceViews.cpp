/*
 * Holds the concrete views of resource buildings, each of which turns one fill value from 0 to 1
 * into its own picture. Solid extractors and the harvester depot load staged heaps, the uranium
 * views scale an object or set a shader property, and the solid storages inherit a moving plate.
 * The solid extractors also load effects while boosted. On release the views that hold effects or
 * changed looks undo them, after the base class has had its turn.
 */
#include "battle/objects/MapObject.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/DataAsset.h"
#include "render/quality/LODScript.h"
#include "visuals/buildings/ResourceExtractBuildingViewController.h"
#include "visuals/buildings/ResourceFillLevelObjectSpawner.h"
#include "visuals/buildings/ResourceStorageViewController.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/Tint.h"
#include "visuals/controllers/ViewInterfaces.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

// Mines, storages and depots each show in their own way how full they are.

class FillStages { // Their spawner lives from the first fill value of a building's life to its end.
public:
    // The props, place and building count only on the call that makes the spawner; later calls use
    // just the value and the lifetime.
    void Show(float value, const Handle<ResourceFillLevelObjectSpawnerProps>& props,
              const VfxInstantiatePropertiesHolderWithTr& place, SceneObject& building, CancellationToken lifetime) {
        if (!_spawner) _spawner = New<ResourceFillLevelObjectSpawner>(props, place, building);
        _spawner->SetFillValue(value, std::move(lifetime));
    }
    void Clear() {
        // The member is emptied before Dispose runs, and the next Show makes a new spawner.
        if (_spawner) std::exchange(_spawner, nullptr)->Dispose();
    }

private:
    Ref<ResourceFillLevelObjectSpawner> _spawner;
};

class SolidResourceExtractorViewController : public ResourceExtractBuildingViewController { // A boost heats its gears.
public:
    // Paths below the root of the heat effect, not of the building. The effect has to keep these
    // names for its gears to be found.
    static constexpr std::string_view BoostGearHeat_UpGearPath = "root/gear_up",
                                      BoostGearHeat_DownGearPath = "root/gear_down";

    Handle<ResourceFillLevelObjectSpawnerProps> Props;
    VfxInstantiatePropertiesHolderWithTr FillStagePropWithTr, BoostGearHeatVfxPropHolderWithTr,
        BoostGearSparksVfxPropHolderWithTr;
    // The building's own gears, which the glowing ones copy.
    Handle<Transform> UpGearTr, DownGearTr;

    void SetFillValue(float value) override {
        _fillStages.Show(value, Props, FillStagePropWithTr, GetSceneObject(), LifetimeToken());
    }
    void OnReleaseImpl() override {
        ResourceExtractBuildingViewController::OnReleaseImpl();
        _fillStages.Clear();
        // Calls the hook directly, past the state check of the base class, so the effects go
        // whatever state was stored last.
        SetBoostStateImpl(/*boosting=*/false);
    }

private:
    // Every call first tears down what the last one built, which makes it fit for repeated calls
    // with the same value. The order matters: the gear copying stops before its gears go, and the
    // loads are cancelled before the holders are cleared, or a late effect could fill a holder
    // again.
    void SetBoostStateImpl(bool boosting) override {
        StopBoostHeatGearSyncTask();
        StopBoostVfxLoadingTask();
        ClearBoostObjects();
        if (!boosting) return;
        // Both loads share this token, so a single Cancel ends the pair.
        const CancellationToken token = _boostLoadingTaskCts.Restart({LifetimeToken()});
        if (const auto& [heat, place] = BoostGearHeatVfxPropHolderWithTr; heat)
            HoldVfx(VfxOn(heat->Desc, place, *this), token, _boostGearHeatVfxHolder,
                    Owned(this, [this](Handle<SceneObject>) { StartBoostHeatGearSyncTask(); }));
        if (const auto& [sparks, place] = BoostGearSparksVfxPropHolderWithTr; sparks)
            HoldVfx(VfxOn(sparks->Desc, place, *this), token, _boostGearSparksVfxHolder);
    }
    void StopBoostVfxLoadingTask() { _boostLoadingTaskCts.Cancel(); }
    void ClearBoostObjects() {
        ClearVfx(_boostGearHeatVfxHolder);
        ClearVfx(_boostGearSparksVfxHolder);
    }
    void StartBoostHeatGearSyncTask() { // The glowing gears follow those of the building.
        StopBoostHeatGearSyncTask();
        const SceneObject* glow = ObjectOf(_boostGearHeatVfxHolder);
        // A building without both gears, or without a loaded glow, has nothing to follow.
        if (!UpGearTr || !DownGearTr || !glow) return;
        const Handle<Transform> up = glow->GetTransform().FindChild(BoostGearHeat_UpGearPath),
                                down = glow->GetTransform().FindChild(BoostGearHeat_DownGearPath);
        // One missing gear is enough to give up: neither glowing gear is then moved.
        if (!up || !down)
            return zoLog::Warn(this,
                               Format("[SolidResourceExtractorViewController] Не найдены gear path'ы: {0} {1}",
                                      up ? "" : BoostGearHeat_UpGearPath, down ? "" : BoostGearHeat_DownGearPath));
        // Runs under its own slot, because it begins later than the loads and goes on after they
        // end.
        EachFrame(_boostGearHeatSyncTaskCts.Restart({LifetimeToken()}), Owned(this, [this, up, down] {
                      // World positions and rotations are copied, as the two gears hang under
                      // different parents.
                      if (up) up->SetPositionAndRotation(UpGearTr->Position(), UpGearTr->Rotation());
                      // Each glowing gear is tested every frame, since it belongs to the effect
                      // and may go before the building does.
                      if (down) down->SetPositionAndRotation(DownGearTr->Position(), DownGearTr->Rotation());
                  }));
    }
    void StopBoostHeatGearSyncTask() { _boostGearHeatSyncTaskCts.Cancel(); }

    FillStages _fillStages;
    Ref<VfxHolder> _boostGearHeatVfxHolder, _boostGearSparksVfxHolder;
    // Two slots, one for the loads and one for the copying, both bound to the lifetime of the
    // view.
    RunSlot _boostLoadingTaskCts, _boostGearHeatSyncTaskCts;

    BOOST_DESCRIBE_CLASS(SolidResourceExtractorViewController, (ResourceExtractBuildingViewController),
                         (Props, FillStagePropWithTr, BoostGearHeatVfxPropHolderWithTr,
                          BoostGearSparksVfxPropHolderWithTr, UpGearTr, DownGearTr),
                         (), ())
};

// Behaves just like its base; the separate type gives the building its own registered class.
class MineralExtractorViewController : public SolidResourceExtractorViewController {
    BOOST_DESCRIBE_CLASS(MineralExtractorViewController, (SolidResourceExtractorViewController), (), (), ())
};

class OreExtractorViewController : public SolidResourceExtractorViewController {
    BOOST_DESCRIBE_CLASS(OreExtractorViewController, (SolidResourceExtractorViewController), (), (), ())
};

// Sets the value on every level of detail, so the fill does not jump when another level is drawn.
static void ShowFillOn(const Handle<Renderer>& body, float value) {
    for (const Handle<Renderer>& level : LODScript::AllLevelsOf(body))
        SetOnRenderer(level, ShaderPropertyIDHolder::FillLevel(), value);
}

// Takes away the per-renderer values that ShowFillOn has set, on the same levels.
static void ClearFillOn(const Handle<Renderer>& body) {
    for (const Handle<Renderer>& level : LODScript::AllLevelsOf(body)) ClearOnRenderer(level);
}

class UranReactorViewController : public ResourceExtractBuildingViewController { // It glows brighter as it fills.
public:
    Handle<SceneObject> TopFillIndicator;
    Handle<Renderer> FillRenderer;

    void SetFillValue(float value) override {
        ShowFillOn(FillRenderer, value);
        // The indicator comes on above 0.9 and not at it, so it marks a nearly full reactor.
        Switch(TopFillIndicator, value > 0.9f);
    }
    void OnGUISetupImpl(MapObject* logicMapObject) override {
        // In the interface the reactor is shown full and standing, whatever the object holds. This
        // also switches the top indicator on.
        SetFillValue(1);
        PlayState(AnimatorVC, STAY_ANIMATION_INDEX, /*instantly=*/true);
    }
    // A lifted reactor stands still, and one that is put down takes its state from the object
    // again.
    void OnLiftImpl(MapObject* mapObject, bool isLiftUp) override {
        if (!AnimatorVC) return;
        if (!isLiftUp) return OnAnimationChangeImpl(mapObject);
        // Without this, a working reactor would still have WORK stored when it is put down; the
        // update would find no change and leave it standing.
        _animationState = ExtractorBuildingAnimationState::STAY;
        PlayState(AnimatorVC, STAY_ANIMATION_INDEX, /*instantly=*/true);
    }
    void OnReleaseImpl() override {
        ResourceExtractBuildingViewController::OnReleaseImpl();
        SetFillValue(0);
        // Must follow SetFillValue(0), which itself writes the property that is removed here. The
        // call before it is still needed to switch the indicator off.
        ClearFillOn(FillRenderer);
    }

    BOOST_DESCRIBE_CLASS(UranReactorViewController, (ResourceExtractBuildingViewController),
                         (TopFillIndicator, FillRenderer), (), ())
};

class MineralStorageViewController : public SolidResourceStorageViewController {
    BOOST_DESCRIBE_CLASS(MineralStorageViewController, (SolidResourceStorageViewController), (), (), ())
};

class OreStorageViewController : public SolidResourceStorageViewController {
    BOOST_DESCRIBE_CLASS(OreStorageViewController, (SolidResourceStorageViewController), (), (), ())
};

class UranCollectorVCProps : public DataAsset {
public:
    Vector2 MinMaxRange{0.2f, 1.2f};

    BOOST_DESCRIBE_CLASS(UranCollectorVCProps, (DataAsset), (MinMaxRange), (), ())
};

class UranCollectorViewController : public ResourceStorageViewController { // A cover shrinks and bares what it holds.
public:
    // Min and max speak of the fill and not of the size: an empty collector has the full scale of
    // 1, and a full one 0.05.
    static constexpr float FILL_OBJ_SCALE_MIN_VALUE = 1, FILL_OBJ_SCALE_MAX_VALUE = 0.05f;

    Handle<Transform> FillObjTr;
    Handle<Renderer> SideLightFillRenderer;
    Handle<UranCollectorVCProps> Props;

    void SetFillValue(float value) override {
        if (!FillObjTr) return;
        // Half full gives 1 + 0.5 * (0.05 - 1) = 0.525. std::lerp does not clamp, so a value above
        // 1 would shrink the cover below 0.05.
        FillObjTr->SetLocalScale({1, std::lerp(FILL_OBJ_SCALE_MIN_VALUE, FILL_OBJ_SCALE_MAX_VALUE, value), 1});
        ShowFillOn(SideLightFillRenderer, value);
    }
    void OnReleaseImpl() override {
        ResourceStorageViewController::OnReleaseImpl();
        SetFillValue(0);
        // Comes last, because showing an empty collector writes the same property once more.
        ClearFillOn(SideLightFillRenderer);
    }

    BOOST_DESCRIBE_CLASS(UranCollectorViewController, (ResourceStorageViewController),
                         (FillObjTr, SideLightFillRenderer, Props), (), ())
};

class UranCollectorVCProps_v2 : public DataAsset {
public:
    Vector2 MinMaxRange{0.2f, 1.2f}; // the height of the contents when empty, and when full

    BOOST_DESCRIBE_CLASS(UranCollectorVCProps_v2, (DataAsset), (MinMaxRange), (), ())
};

// Here the contents grow with the fill, where the other uranium collector shrinks a cover.
class UranCollectorViewController_v2 : public ResourceStorageViewController {
public:
    Handle<UranCollectorVCProps_v2> Props;
    Handle<Transform> FillObjTr;

    void SetFillValue(float value) override {
        // With the default range, half full gives a height of 0.2 + 0.5 * 1.0 = 0.7. Without Props
        // the scale stays as it is.
        if (Props) SetScale(FillObjTr, {1, std::lerp(Props->MinMaxRange.x, Props->MinMaxRange.y, value), 1});
    }
    void OnReleaseImpl() override {
        ResourceStorageViewController::OnReleaseImpl();
        SetFillValue(0);
    }

    BOOST_DESCRIBE_CLASS(UranCollectorViewController_v2, (ResourceStorageViewController), (Props, FillObjTr), (), ())
};

// Uses the same staged heaps as the solid extractors, but has no working or boosted animation.
class HarvesterDepotViewController : public BuildingViewController, public IFillableResourceBuildingVC {
public:
    Handle<ResourceFillLevelObjectSpawnerProps> Props;
    VfxInstantiatePropertiesHolderWithTr FillStagePropWithTr;

    void SetFillValue(float value) override {
        _fillStages.Show(value, Props, FillStagePropWithTr, GetSceneObject(), LifetimeToken());
    }
    void OnReleaseImpl() override {
        BuildingViewController::OnReleaseImpl();
        // Drops the heap and any load under way, so the next life of the depot starts without a
        // stage.
        _fillStages.Clear();
    }

private:
    FillStages _fillStages;

    BOOST_DESCRIBE_CLASS(HarvesterDepotViewController, (BuildingViewController), (Props, FillStagePropWithTr), (), ())
};

// Shows no fill level: it is a plain building view without the fill interface.
class FluxAccumulatorViewController : public BuildingViewController {
    BOOST_DESCRIBE_CLASS(FluxAccumulatorViewController, (BuildingViewController), (), (), ())
};

static const AllRegistered<SolidResourceExtractorViewController, MineralExtractorViewController,
                           OreExtractorViewController, UranReactorViewController, MineralStorageViewController,
                           OreStorageViewController, UranCollectorVCProps, UranCollectorViewController,
                           UranCollectorVCProps_v2, UranCollectorViewController_v2, HarvesterDepotViewController,
                           FluxAccumulatorViewController>
    registered;

} // namespace orvanta
