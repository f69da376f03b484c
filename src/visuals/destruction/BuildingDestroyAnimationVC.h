#pragma once

#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class BuildingDestroyDescHolder;
class Collider;
class FixedJoint;
class Renderer;
class RendererHolder;
class Rigidbody;
class TolvanePhisxExplosionParts;

// The end of a building: ruin, debris, blast and fire trails appear in one frame; the debris falls apart, lies for a
// while and burns away.
class BuildingDestroyAnimationVC : public Component {
public:
    static constexpr float DELAY_BREAK_FIXED_JOINT = 0.1f, DELAY_BEFORE_INCINIRATION = 6, INCINIRATION_DURATION = 2;
    static constexpr float INCINIRATION_SPEED = 1 / INCINIRATION_DURATION, START_INCINERATION_VALUE = -0.5f;
    static constexpr float CANCEL_AFTER_SEC = 10; // the life of its object

    ~BuildingDestroyAnimationVC() override;
    void OnRemoved() override { ClearInstantiateVfx(); }

    // The turret's pose, in the world.
    void Init(Handle<BuildingDestroyDescHolder> desc, const Quaternion& horizontalRotateUpPart,
              const Quaternion& verticalRotateUpPart, const Vector3& verticalPositionUpPart);
    Task<> DestroyBuildingTask();
    void SetMaterialIncinerationLevel(float level);
    void ClearInstantiateVfx(); // gives all back
    void Dispose() { ClearInstantiateVfx(); }

private:
    struct SavedJoint {
        Handle<Transform> Part;
        Handle<FixedJoint> Joint;
        Handle<Rigidbody> ConnectedBody;
    };
    struct PartsVfxData {
        Ref<VfxHolder> Trail;
        size_t index = 0;
    };

    Task<> LoadPieces(CancellationToken token);
    void SetUpUpPart(Ref<VfxHolder> holder);
    void SetUpBase(Ref<VfxHolder> holder);
    RendererHolder* Burn(const SceneObject& model);
    void ShowPieces();
    void AttachTrails();
    void BreakApart();

    Handle<BuildingDestroyDescHolder> _buildingDestroyDescHolder;
    Quaternion _horizontalRotateUpPart, _verticalRotateUpPart;
    Vector3 _verticalPositionUpPart;
    Ref<VfxHolder> _basePrefabVfxHolder, _upPartPrefabVfxHolder;
    std::vector<PartsVfxData> _fireTrails;
    std::vector<Handle<SceneObject>> _hidden; // until all have come
    std::vector<SavedJoint> _joints;
    std::vector<Handle<Collider>> _baseColliders;
    std::vector<Handle<Renderer>> _burning;
    Handle<TolvanePhisxExplosionParts> _phisXParts;
    Handle<Transform> _upPartRootTr;

    BOOST_DESCRIBE_CLASS(BuildingDestroyAnimationVC, (Component), (), (), ())
};

} // namespace orvanta
