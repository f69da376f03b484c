/*
 * Gives the adapter interface's virtual destructor its one definition outside the header.
 */
#include "platform/social/ISocialPlatformAdapter.h"

namespace orvanta {

ISocialPlatformAdapter::~ISocialPlatformAdapter() = default;

} // namespace orvanta
