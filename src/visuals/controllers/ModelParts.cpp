#include "visuals/controllers/ModelParts.h"

#include "engine/draw/Renderer.h"
#include "engine/motion/Animation.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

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

} // namespace orvanta
