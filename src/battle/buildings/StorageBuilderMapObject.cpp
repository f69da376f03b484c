/*
 * Registers the storage building with the class registry and defines its destructor.
 */
#include "battle/buildings/StorageBuilderMapObject.h"

#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<StorageBuilderMapObject> registered;

StorageBuilderMapObject::~StorageBuilderMapObject() = default;

} // namespace orvanta
