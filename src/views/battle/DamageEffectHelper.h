#pragma once

#include "engine/base/tasks/Task.h"
#include "visuals/destruction/DestructionConfig.h"

namespace orvanta {

class Component;
class Transform;
class VfxHolder;

// Shows fire, gas or blood at fixed points of a building as its health falls. Its view controller makes it with `New`.
class DamageEffectHelper : public RefCounted {
public:
    using Point = DestructionConfig::Point;
    static constexpr int32_t DESTROY_AFTER_DELAY = 3000; // milliseconds in which the effects of a level burn out
    static constexpr int32_t NoDamage = -1;

    DamageEffectHelper(Component& building, Handle<DestructionConfig> config);
    ~DamageEffectHelper() override;

    void UpdateDamageView(float percent); // the health, from 0 to 1
    void EmissionOffPS();
    void Dispose();

    static int32_t GetDamageLevel(float healthPercent);
    static Transform* GetEffectParent(Transform& root, std::string_view path);
    static void UpdateEffectPosition(const Point& point, Transform& parent, Transform& effect);

private:
    using Effects = std::vector<Ref<VfxHolder>>;

    const DestructionConfig::DestructionVariant* GetConfig();
    void ShowPoints(const std::vector<Point>& points, int32_t damageLevel);
    Task<> SetupPoint(Point point, int32_t damageLevel, CancellationToken cancellationToken);
    static Task<> DestroyAfterDelay(Effects transforms, CancellationToken cancellationToken);

    Handle<Component> _building;
    Handle<DestructionConfig> _config;
    Effects _effectHolders;
    CancellationSource _lifeTokenSource = CancellationSource::Create();
    std::optional<DestructionConfig::DestructionVariant> _configVariant;
    int32_t _lastLevel = NoDamage;
};

} // namespace orvanta
