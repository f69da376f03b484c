/*
 * Registers the asset that holds one script request of each kind.
 */
#include "scripting/lua/LuaRequestsHolder.h"

#include "engine/scene/Fields.h"

namespace orvanta {

LuaRequestsHolder::~LuaRequestsHolder() = default;

static const Registered<LuaRequestsHolder> registered;

} // namespace orvanta
