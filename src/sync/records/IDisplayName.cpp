/*
 * Holds the definition of the interface's virtual destructor, outside the header.
 */
#include "sync/records/IDisplayName.h"

namespace orvanta {

IDisplayName::~IDisplayName() = default;

} // namespace orvanta
