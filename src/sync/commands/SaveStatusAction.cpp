/*
 * Defines the destructor out of line, so it is emitted once, here.
 */
#include "sync/commands/SaveStatusAction.h"

namespace orvanta {

SaveStatusAction::~SaveStatusAction() = default;

} // namespace orvanta
