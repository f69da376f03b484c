/*
 * Creates one static Registered object for each of the three wall holder classes, and defines
 * their destructors out of line, where the headers for meshes, materials and the animation worker
 * factory are included.
 */
#include "render/managers/walls/WallSegmentPropHolder.h"

#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/Fields.h"
#include "visuals/controllers/MaterialCustomAnimationWorkerFactory.h"

namespace orvanta {

static const Registered<WallSegmentPropHolder_Base> registeredBase;
static const Registered<WallSegmentPropHolderSingleMaterial> registeredSingle;
static const Registered<WallSegmentPropHolderDoubleMaterial> registeredDouble;

WallSegmentPropHolder_Base::~WallSegmentPropHolder_Base() = default;
WallSegmentPropHolderSingleMaterial::~WallSegmentPropHolderSingleMaterial() = default;
WallSegmentPropHolderDoubleMaterial::~WallSegmentPropHolderDoubleMaterial() = default;

} // namespace orvanta
