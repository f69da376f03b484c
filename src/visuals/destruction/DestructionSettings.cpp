/*
 * Finds the effect that a damage point shows at a given level of damage, and edits the lists it is
 * chosen from. Each kind of effect has its stages in rising order, and lookups search for the
 * kind's entry first. The functions at the end make new points and turn points being placed into
 * stored ones.
 */
#include "visuals/destruction/DestructionSettings.h"

#include "engine/base/Random.h"
#include "engine/scene/Resources.h"

namespace orvanta {

static const Registered<DestructionSettings> registeredSettings;
static const Registered<DestructionConfig> registeredConfig;

DestructionSettings* DestructionSettings::Instance() {
    static Handle<DestructionSettings> _instance;
    // Loads on the first call, and again if the handle has become empty.
    if (!_instance) _instance = Resources::Load<DestructionSettings>("DestructionSettings");
    return _instance.Get();
}

std::span<const std::string> DestructionSettings::GetEffectPrefabNames(DestructionConfig::EffectType type) const {
    const auto found = std::ranges::find(Effects, type, &DestructionTypeSettings::Type);
    // A kind without an entry gives an empty span. The span looks into the settings' own list, so
    // changing the stages can invalidate it.
    return found != Effects.end() ? std::span<const std::string>(found->Stages) : std::span<const std::string>();
}

std::optional<std::string> DestructionSettings::GetEffectPrefabName(DestructionConfig::EffectType type, int32_t level,
                                                                    int32_t pointLevel) const {
    const auto stages = GetEffectPrefabNames(type);
    if (stages.empty() || level < pointLevel) return {};
    // Levels beyond the last stage stay on it. With two stages and a point level of 3, levels 3, 4
    // and 5 give stages 0, 1 and 1; level 2 has already returned nothing.
    return stages[std::min(size_t(level - pointLevel), stages.size() - 1)];
}

void DestructionSettings::AddStage(std::string stage, DestructionConfig::EffectType type) {
    auto found = std::ranges::find(Effects, type, &DestructionTypeSettings::Type);
    // The first stage of a kind creates its entry.
    if (found == Effects.end()) found = Effects.insert(Effects.end(), {type, {}});
    found->Stages.push_back(std::move(stage));
}

void DestructionSettings::RemoveLastStage(DestructionConfig::EffectType type) {
    const auto found = std::ranges::find(Effects, type, &DestructionTypeSettings::Type);
    if (found != Effects.end() && found->Stages.size() > 1) found->Stages.pop_back();
}

void DestructionConfig::DestructionVariant::AddPoint() {
    const float angle = float(Random::Range(0, 360)) * Maths::ToRadians;
    // Lies on a circle of radius 1 around the upright axis, at height 1; the direction points away
    // from the model's origin.
    const Vector3 place{std::sin(angle), 1, std::cos(angle)};
    DestructionPoints.push_back({.Position = place, .Direction = Normalized(place)});
}

DestructionConfig::Point DestructionConfig::Point::FromEditorPoint(const DestructionPoint& point) {
    // The ray's origin, the prefab and the active flag serve placing only and are dropped.
    return {point.TransformPath, point.Position, point.Direction, point.EffectType, point.Level};
}

} // namespace orvanta
