#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class EffectsControllerBase;

class BasicEffectSetter : public Component { // While it is active, it keeps a pooled effect on a part of a model.
public:
    ~BasicEffectSetter() override;
    void OnFrame() override;
    void OnRemoved() override { OnReturnToPool(); }

    std::string EffectCode;
    std::vector<Handle<Transform>> EffectTransform; // where the effect places its particles
    Handle<Transform> ParticleRoot;
    Handle<EffectsControllerBase> EffectController;
    bool UnscaledDeltaTime = false, ParentLayer = false;

    void OnReturnToPool(); // An effect that is still on its way goes back when it comes.
    void ResetInited() { _request.Cancel(); }

private:
    void SetupEffect(SceneObject& effect);

    Handle<SceneObject> _effect;
    RunSlot _request; // from its request until it goes back

    BOOST_DESCRIBE_CLASS(BasicEffectSetter, (Component),
                         (EffectCode, EffectTransform, ParticleRoot, EffectController, UnscaledDeltaTime, ParentLayer),
                         (), ())
};

// On such an effect: it hears from its setter where its particles belong.
class BasicEffectGetterBase : public Component {
public:
    ~BasicEffectGetterBase() override;
    void OnFrame() override;

    void SetTransformInstance(const Transform* particleRoot, std::span<const Handle<Transform>> places);
    Vector3 GetLocalPos(const Transform& place) const { return GetTransform().ToLocalPoint(place.Position()); }
    static void GetRotateAxis(const Transform& place, std::span<const Handle<Transform>> hierarchy, float& degrees,
                              Vector3& axis);

protected:
    struct InstanceTransformHelperStruct {
        Handle<Transform> instancePlaceTransform;
        std::vector<Handle<Transform>> transformHierarchy; // what it hangs on below the root, from above
    };

    virtual void InitImpl() {}
    virtual void UpdateImpl() {}
    virtual void StopUpdateImpl() {} // once, after the first update

    std::vector<InstanceTransformHelperStruct> m_helpers;

private:
    bool m_isInited = false, m_AABB_IsUpdate = false;

    BOOST_DESCRIBE_CLASS(BasicEffectGetterBase, (Component), (), (), ())
};

} // namespace orvanta
