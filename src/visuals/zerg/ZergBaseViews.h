/*
 * Gives callers their hold on the incubator, the insector ship, the scaffold and the sparks of a
 * sacrifice. They report a new level through SyncIncubatorGroupPartsToLvl, a new larva count
 * through SyncFillLevel and the ship's whereabouts through SetupInsectorForBase. The incubator
 * loads its parts asynchronously, so a call can return before anything is seen. The scaffold is a
 * base here, with the state change left to a derived class.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "features/zerg/ZergBaseCommonFactory.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class AnimatorViewController_OV_Wex;
class ParticleSystem;
class Renderer;

// Each of its first levels has a bath and three containers, which fill one after the other with the player's
// larvae.
class IncubatorViewController : public EffectsControllerBase {
public:
    static constexpr std::string_view CONTAINER_PATH_NAME = "ZergBase/Incubator/Container",
                                      BATH_PATH_NAME = "ZergBase/Incubator/Bath",
                                      CONTAINER_LIQUID_TRANSFORM_NAME = "container_liquid";
    // At most 5 groups of 3, so up to 15 containers share the larvae.
    static constexpr int32_t MAX_GROUP_INDEX = 5, CONTAINER_IN_GROUP_COUNT = 3;
    // The liquid is shifted along y and not scaled, so -0.39 is half full.
    static constexpr float MIN_CONTAINER_LIQUID_HEIGHT = -0.78f, MAX_CONTAINER_LIQUID_HEIGHT = 0;
    static constexpr Vector3 CONTAINER_POS_MIN{0, MIN_CONTAINER_LIQUID_HEIGHT, 0},
        CONTAINER_POS_MAX{0, MAX_CONTAINER_LIQUID_HEIGHT, 0}; // of the liquid in an empty one and in a full one

    ~IncubatorViewController() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;

    // Does nothing while the number of groups stays the same, so repeated calls cost little.
    void SyncIncubatorGroupPartsToLvl();
    void SyncFillLevel();

private:
    enum class PartsLoadState : int32_t { Empty = 0, Loaded = 1 };

    Task<> LoadIncubatorGroupParts(CancellationToken token);
    Task<Handle<SceneObject>> Place(std::string_view path, Handle<Transform> locator, CancellationToken token);
    void ClearObjects();

    // Holds only parts that arrived before a cancel; ClearObjects clears them.
    std::vector<ZergBaseCommonFactory::Holder> _objects;
    // Kept in filling order. A container without a liquid transform has no entry and takes no
    // share.
    std::vector<Handle<Transform>> _containersLiquidTransforms;
    RunSlot _loadPartsCts;
    // The count last asked for, which may be ahead of what is loaded.
    int32_t _incubatorGroupCount = -1;
    PartsLoadState _partsLoadState = PartsLoadState::Empty;

    BOOST_DESCRIBE_CLASS(IncubatorViewController, (EffectsControllerBase), (), (), ())
};

class InsectorShipViewController : public EffectsControllerBase { // It rests on its own base, and flies at any other.
public:
    enum class InsectorBaseType : int32_t { None = 0, DefaultBase = 1, ZergBase = 2 };
    static constexpr int32_t GUN_IDLE_ANIMATION_INDEX = 1, INSECTOR_BASE_ANIMATION_INDEX = 1,
                             INSECTOR_ZERG_BASE_ANIMATION_INDEX = 2, INSECTOR_ROOT_STOP_ANIMATION_INDEX = 0,
                             INSECTOR_ROOT_FLY_ANIMATION_INDEX = 1;

    ~InsectorShipViewController() override;
    void OnEnable() override { SetupInsector(); }
    virtual bool OnHit() { return false; }

    Handle<AnimatorViewController_OV_Wex> InsectorShipAnimContr, GunAnimContr, InsectorRootAnimContr;

    void SetupInsectorForBase(InsectorBaseType in_baseType);

private:
    void SetupInsector();

    // While it is None, SetupInsector leaves the animators alone.
    InsectorBaseType m_currentBaseType = InsectorBaseType::None;

    BOOST_DESCRIBE_CLASS(InsectorShipViewController, (EffectsControllerBase),
                         (InsectorShipAnimContr, GunAnimContr, InsectorRootAnimContr), (), ())
};

class UpgradeObjectViewControllerBase : public EffectsControllerBase { // the scaffold of a building of the zerg base
public:
    int32_t CompliteAnimationTimelenghtMS = 1000;

    // Does nothing by default, so a scaffold without animations can use this class as it is.
    virtual void SetUpgradeState(UpgradeStateEnum state, bool withAnimation) {}

    BOOST_DESCRIBE_CLASS(UpgradeObjectViewControllerBase, (EffectsControllerBase), (CompliteAnimationTimelenghtMS), (),
                         ())
};

class UnitOnZigguratSparkVfxVC : public Component { // Its sparks start on the body of a sacrificed unit.
public:
    ~UnitOnZigguratSparkVfxVC() override;

    std::vector<Handle<ParticleSystem>> PsForRenderSetupList;

    // Accepts a skinned or a plain mesh renderer and ignores any other.
    void SetupRendererToParticles(Renderer* body);

    BOOST_DESCRIBE_CLASS(UnitOnZigguratSparkVfxVC, (Component), (PsForRenderSetupList), (), ())
};

} // namespace orvanta
