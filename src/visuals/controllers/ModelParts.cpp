/*
 * Gives the model components their few working methods, which turn parts of a model on and off
 * through Switch, and makes one static Registered object for each of the component types. Those
 * objects are built while the program starts, before the components are needed. The destructors
 * are defaulted here, where Animation and Renderer are complete types; the header only declares
 * them.
 */
#include "visuals/controllers/ModelParts.h"

#include "engine/draw/Renderer.h"
#include "engine/motion/Animation.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/Switch.h"

namespace orvanta {

static const Registered<ObjectProperties> registeredObjectProperties;
static const Registered<DamageProperties> registeredDamageProperties;
static const Registered<UnitHPColor> registeredUnitHPColor;
static const Registered<ReferenceHolder> registeredReferenceHolder;
static const Registered<BubbleOffsetTransform> registeredBubbleOffsetTransform;
static const Registered<SelectionWidthHeight> registeredSelectionWidthHeight;
static const Registered<BuildsiteHideTransform> registeredBuildsiteHideTransform;
static const Registered<BuildsiteProperties> registeredBuildsiteProperties;
static const Registered<SpaceportHeight> registeredSpaceportHeight;
static const Registered<SpaceportStorageRopesSetter> registeredSpaceportStorageRopesSetter;
static const Registered<MaterialEffectObjectSet> registeredMaterialEffectObjectSet;
static const Registered<FillStages> registeredFillStages;

ObjectProperties::~ObjectProperties() = default;
DamageProperties::~DamageProperties() = default;
UnitHPColor::~UnitHPColor() = default;
ReferenceHolder::~ReferenceHolder() = default;
BubbleOffsetTransform::~BubbleOffsetTransform() = default;
SelectionWidthHeight::~SelectionWidthHeight() = default;
BuildsiteHideTransform::~BuildsiteHideTransform() = default;
BuildsiteProperties::~BuildsiteProperties() = default;
SpaceportHeight::~SpaceportHeight() = default;
SpaceportStorageRopesSetter::~SpaceportStorageRopesSetter() = default;
MaterialEffectObjectSet::~MaterialEffectObjectSet() = default;
FillStages::~FillStages() = default;

void DamageProperties::TurnOnEffectsByValue(float value) {
    const int32_t count = int32_t(DamageEffects.size());
    // There is one more step than there are effects, so that low values show none. With three
    // effects 0.2 gives 0.8 and level 0, and 0.5 gives level 2. A value of 1 gives 4, which the
    // cap brings back to 3.
    const int32_t level = std::min(Maths::FloorToInt(Maths::Clamp01(value) * float(count + 1)), count);
    // An unchanged level is skipped, so frequent calls with nearly the same value do not touch the
    // parts.
    if (level != m_currentDamageLevel) ShowLevel(level);
}

// The level is a count, not an index: the effects before it go on and the others off, so 0 turns
// the whole list off.
void DamageProperties::ShowLevel(int32_t level) {
    m_currentDamageLevel = level;
    for (int32_t i = 0; i < std::ssize(DamageEffects); ++i) Switch(DamageEffects[i], i < level);
}

void BuildsiteHideTransform::HideUnhideAll(bool unhide) {
    Switch(HideUnhideTransformsArray, unhide);
}

void SpaceportStorageRopesSetter::SetAirShipRope(bool enable) {
    Switch(RopeObject, enable);
}

} // namespace orvanta
