/*
 * Borrows an effect from the pool for a part of a model and gives it back. The setter's OnFrame
 * asks EffectInstantiateQueue for an effect when no request is running, and the answer goes to
 * SetupEffect, which links the effect to the setter's transform and tells a BasicEffectGetterBase
 * on it where its particles belong. From then on the getter updates itself in its own OnFrame.
 * OnReturnToPool ends the cycle; _request counts as running meanwhile, which keeps OnFrame from
 * asking twice.
 */
#include "visuals/effects/BasicEffectSetter.h"

#include "core/scene/TransformHelper.h"
#include "render/managers/HighlightOnSelectMgr.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/animation/UnscaledTimeParticleController.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

// Destroys its object once more than a second has passed since its first frame, not since its
// creation.
class AutoDestroy : public Component {
public:
    static constexpr float TimeToLive = 1;

    void OnFrame() override {
        if (!_start) _start = Time::Now();
        if (Time::Now() - *_start > TimeToLive) DestroyObject(&GetSceneObject());
    }

private:
    std::optional<float> _start;
};

static const AllRegistered<BasicEffectSetter, BasicEffectGetterBase, AutoDestroy> registered;

BasicEffectSetter::~BasicEffectSetter() = default;
BasicEffectGetterBase::~BasicEffectGetterBase() = default;

void BasicEffectSetter::OnFrame() {
    // A destroyed effect frees the slot here, so a new one can be requested in the same frame.
    if (_effect.IsLost()) OnReturnToPool();
    if (_request.IsRunning()) return;
    // The code is copied because EffectCode may change before the answer; a late effect must go
    // back under the code it was requested with.
    const auto deliver = [this, code = EffectCode,
                          token = _request.Restart({DestroyToken()})](Handle<SceneObject> effect) {
        if (effect) {
            if (token.IsCancelled())
                ObjectsPool::instance().disable_basic_effect(effect.Get(), code);
            else
                SetupEffect(*effect);
        }
    };
    EffectInstantiateQueue::instance().RequestBasicEffect({.code = EffectCode,
                                                           .position = GetTransform().Position(),
                                                           .rotation = GetTransform().Rotation(),
                                                           .cb = Owned(this, deliver)});
}

void BasicEffectSetter::SetupEffect(SceneObject& effect) {
    _effect = &effect;
    TransformHelper::LinkAndResetTransform(&GetTransform(), &effect.GetTransform());
    if (ParentLayer) ObjectLayer::SetLayerForObject(effect, GetSceneObject().Layer(), /*includeChilds=*/true);
    if (auto* getter = effect.GetComponent<BasicEffectGetterBase>(); getter && !EffectTransform.empty())
        getter->SetTransformInstance(ParticleRoot.Get(), EffectTransform);
    if (UnscaledDeltaTime) effect.GetOrAddComponent<UnscaledTimeParticleController>();
    if (EffectController) EffectController->OnChildEffectInitImpl();
}

void BasicEffectSetter::OnReturnToPool() {
    _request.Cancel();
    SceneObject* effect = std::exchange(_effect, {}).Get();
    if (!effect) return;
    if (HighlightOnSelectMgr::Initialized) HighlightOnSelectMgr::instance().StopHiglightSelectForObject(effect);
    ObjectsPool::instance().disable_basic_effect(effect, EffectCode);
}

void BasicEffectGetterBase::SetTransformInstance(const Transform* particleRoot,
                                                 std::span<const Handle<Transform>> places) {
    m_helpers.clear();
    // For a chain of root, a, b and place the hierarchy is {a, b}, without either end. If the root
    // isn't above the place, the walk goes on to the top.
    for (const Handle<Transform>& place : places) {
        auto& above = m_helpers.emplace_back(InstanceTransformHelperStruct{place}).transformHierarchy;
        for (Transform* node = place ? place->Parent() : nullptr; node && node != particleRoot; node = node->Parent())
            above.insert(above.begin(), node);
    }
    m_isInited = true;
    InitImpl();
}

void BasicEffectGetterBase::OnFrame() {
    if (!m_isInited) return;
    UpdateImpl();
    if (!std::exchange(m_AABB_IsUpdate, true)) StopUpdateImpl();
}

void BasicEffectGetterBase::GetRotateAxis(const Transform& place, std::span<const Handle<Transform>> hierarchy,
                                          float& degrees, Vector3& axis) {
    Quaternion turn;
    // Parents come before children, so the product is the place's rotation relative to the root;
    // another order would give another rotation.
    for (const Handle<Transform>& node : hierarchy) turn = turn * node->LocalRotation();
    ToAngleAxis(turn * place.LocalRotation(), degrees, axis);
}

} // namespace orvanta
