/*
 * Registers the command center's class and holds its destructor; all behaviour is inherited.
 */
#include "battle/buildings/CommandCenterBuilderMapObject.h"

#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<CommandCenterBuilderMapObject> registered;

CommandCenterBuilderMapObject::~CommandCenterBuilderMapObject() = default;

} // namespace orvanta
