/*
 * Pack states; changes carry them as numbers, so their order matters.
 */
#pragma once

#include "engine/base/Enums.h"

namespace orvanta {

enum class OfferState : int32_t { Unavailable, Available, Reserved, Bought };
BOOST_DESCRIBE_ENUM(OfferState, Unavailable, Available, Reserved, Bought)

} // namespace orvanta
