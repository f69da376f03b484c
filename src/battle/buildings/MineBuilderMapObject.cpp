/*
 * Holds the static registration object for the mine's class and its destructor.
 */
#include "battle/buildings/MineBuilderMapObject.h"

#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<MineBuilderMapObject> registered;

MineBuilderMapObject::~MineBuilderMapObject() = default;

} // namespace orvanta
