#include "visuals/destruction/BuildingDestroyAnimationVC.h"

#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/world/Collider.h"
#include "engine/world/Rigidbody.h"
#include "render/pools/ObjectPrefabType.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/Tint.h"
#include "visuals/destruction/BuildingDestroyDescHolder.h"
#include "visuals/destruction/RendererHolder.h"
#include "visuals/destruction/TolvanePhisxExplosionParts.h"

namespace orvanta {

static const Registered<BuildingDestroyAnimationVC> registered;

BuildingDestroyAnimationVC::~BuildingDestroyAnimationVC() = default;

void BuildingDestroyAnimationVC::Init(Handle<BuildingDestroyDescHolder> desc, const Quaternion& horizontalRotateUpPart,
                                      const Quaternion& verticalRotateUpPart, const Vector3& verticalPositionUpPart) {
    _buildingDestroyDescHolder = desc;
    _horizontalRotateUpPart = horizontalRotateUpPart;
    _verticalRotateUpPart = verticalRotateUpPart;
    _verticalPositionUpPart = verticalPositionUpPart;
}

Task<> BuildingDestroyAnimationVC::DestroyBuildingTask() {
    if (!_buildingDestroyDescHolder) co_return;
    const CancellationToken token = DestroyToken();
    ClearInstantiateVfx();
    co_await LoadPieces(token);
    token.ThrowIfCancelled();
    ShowPieces();
    co_await Frame::Delay(DELAY_BREAK_FIXED_JOINT, TimeKind::Game, token);
    BreakApart();
    co_await Frame::Delay(DELAY_BEFORE_INCINIRATION, TimeKind::Game, token);
    for (float level = 0; level < 1; co_await Frame::Next(token)) {
        SetMaterialIncinerationLevel(level);
        level += Time::SmoothDelta() * INCINIRATION_SPEED;
    }
    ClearInstantiateVfx();
}

// The callbacks run only while the token, and so this component, lives.
Task<> BuildingDestroyAnimationVC::LoadPieces(CancellationToken token) {
    const BuildingDestroyDescHolder& desc = *_buildingDestroyDescHolder;
    std::vector<Task<>> loads;
    const auto load = [&](const std::string& name, const Vector3& position, const Quaternion& rotation, bool held,
                          VfxHolderCallback setUp) {
        if (name.empty()) return;
        const VfxInstantiateProperties piece{.Name = name,
                                             .Type = ObjectPrefabType::Unknown,
                                             .UseAutoDisable = !held,
                                             .Offset = {{position}},
                                             .Rotation = {{rotation}}};
        loads.push_back(piece.CreateVFXHolderAsync(token, [setUp](Ref<VfxHolder> holder) {
            setUp(holder);
            holder->ObjWptr->SetActive(false);
        }));
    };
    const Transform& place = GetTransform();
    load(desc.UpPartAssetName, place.Position(), place.Rotation(), /*held=*/true,
         {this, &BuildingDestroyAnimationVC::SetUpUpPart});
    load(desc.BaseAssetName, place.Position(), place.Rotation(), /*held=*/true,
         {this, &BuildingDestroyAnimationVC::SetUpBase});
    load(desc.ExplosionVfxAssetName, place.Position() + desc.ExplosionVfxTr.Position,
         FromEuler(desc.ExplosionVfxTr.Rotation), /*held=*/false,
         Owned(this, [this](Ref<VfxHolder> blast) { _hidden.push_back(blast->ObjWptr); }));
    for (size_t i = 0; i < desc.PartsFireTrailVfx.size(); ++i)
        load(desc.PartsFireTrailVfx[i].PartVfxAssetName, {}, {}, /*held=*/true,
             Owned(this, [this, i](Ref<VfxHolder> trail) {
                 _fireTrails.push_back({trail, i});
             }));
    return WhenAll(std::move(loads));
}

RendererHolder* BuildingDestroyAnimationVC::Burn(const SceneObject& model) {
    RendererHolder* holder = model.GetComponent<RendererHolder>();
    if (!holder) return nullptr;
    if (holder->AllRenderers.empty()) holder->Init();
    _burning.insert(_burning.end(), holder->AllRenderers.begin(), holder->AllRenderers.end());
    return holder;
}

void BuildingDestroyAnimationVC::SetUpUpPart(Ref<VfxHolder> holder) {
    _upPartPrefabVfxHolder = holder;
    const SceneObject& model = *_hidden.emplace_back(holder->ObjWptr);
    _upPartRootTr = &model.GetTransform();
    if (const RendererHolder* parts = Burn(model)) {
        _upPartRootTr = parts->RootTransform;
        if (_upPartRootTr) _upPartRootTr->SetRotation(_horizontalRotateUpPart);
        if (parts->VerticalRotationTransform)
            parts->VerticalRotationTransform->SetPositionAndRotation(_verticalPositionUpPart, _verticalRotateUpPart);
    }
    _phisXParts = model.GetComponent<TolvanePhisxExplosionParts>();
    if (!_phisXParts) return;
    for (Transform* part : _phisXParts->PartTransforms())
        if (FixedJoint* joint = part ? part->GetComponent<FixedJoint>() : nullptr)
            _joints.push_back({part, joint, joint->ConnectedBody()});
}

void BuildingDestroyAnimationVC::SetUpBase(Ref<VfxHolder> holder) {
    _basePrefabVfxHolder = holder;
    const SceneObject& model = *_hidden.emplace_back(holder->ObjWptr);
    Burn(model);
    for (Collider* collider : model.GetComponentsBelow<Collider>(Search::WithInactive))
        _baseColliders.emplace_back(collider)->SetEnabled(false);
}

void BuildingDestroyAnimationVC::ShowPieces() {
    AttachTrails();
    Switch(std::exchange(_hidden, {}), true);
    if (_phisXParts) {
        _phisXParts->OnInstantiate();
        _phisXParts->StartSimulate(TolvanePhisxExplosionParts::ApplayHandTuneForcesEnum::YES);
        _phisXParts->AddCustomHandTuneForces(_buildingDestroyDescHolder->PhysxForceDesc.Get(), _upPartRootTr.Get());
    }
    SetMaterialIncinerationLevel(START_INCINERATION_VALUE);
}

// A trail that finds no piece stays hidden.
void BuildingDestroyAnimationVC::AttachTrails() {
    if (!_phisXParts) return;
    const std::vector<Transform*> parts = _phisXParts->PartTransforms();
    const auto& described = _buildingDestroyDescHolder->PartsFireTrailVfx;
    if (_fireTrails.size() != described.size() || _fireTrails.size() != parts.size()) return;
    for (const auto& [holder, index] : _fireTrails) {
        if (!parts[index] || !holder->ObjWptr) continue;
        Transform& trail = _hidden.emplace_back(holder->ObjWptr)->GetTransform();
        trail.SetParent(parts[index], /*keepWorld=*/true);
        trail.SetLocalPosition(described[index].PartVfxTr.Position);
        trail.SetLocalEuler(described[index].PartVfxTr.Rotation);
    }
}

void BuildingDestroyAnimationVC::BreakApart() {
    for (const Handle<Collider>& collider : std::exchange(_baseColliders, {}))
        if (collider) collider->SetEnabled(true);
    for (SavedJoint& saved : _joints) DestroyObject(std::exchange(saved.Joint, {}));
}

void BuildingDestroyAnimationVC::SetMaterialIncinerationLevel(float level) {
    for (const Handle<Renderer>& renderer : _burning)
        SetOnRenderer(renderer, ShaderPropertyIDHolder::IncinerationLevel(), level);
}

void BuildingDestroyAnimationVC::ClearInstantiateVfx() {
    if (_phisXParts) std::exchange(_phisXParts, {})->OnRelease();
    // The model goes back whole: with the joints that were broken, and no second one beside those that were not.
    for (const SavedJoint& saved : std::exchange(_joints, {}))
        if (!saved.Joint && saved.Part && !saved.Part->GetSceneObject().IsEnding() && saved.ConnectedBody)
            saved.Part->GetSceneObject().AddComponent<FixedJoint>().SetConnectedBody(saved.ConnectedBody);
    for (const PartsVfxData& fire : std::exchange(_fireTrails, {})) {
        if (fire.Trail->ObjWptr) fire.Trail->ObjWptr->GetTransform().SetParent(nullptr, /*keepWorld=*/true);
        VfxInstantiateHelper::ClearLinkedVfx(*fire.Trail);
    }
    _burning.clear();
    _hidden.clear();
    _baseColliders.clear();
    VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(std::exchange(_basePrefabVfxHolder, nullptr));
    VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(std::exchange(_upPartPrefabVfxHolder, nullptr));
}

} // namespace orvanta
