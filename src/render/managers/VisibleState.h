/*
 * Names the two states of visibility, stored as 32-bit numbers.
 */
#pragma once

namespace orvanta {

enum class VisibleState : int32_t { HIDE = 0, SHOW = 1 };

} // namespace orvanta
