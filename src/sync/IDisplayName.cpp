/*
 * Holds the destructor of the interface, so that it is defined in one place.
 */
#include "sync/IDisplayName.h"

namespace orvanta {

IDisplayName::~IDisplayName() = default;

} // namespace orvanta
