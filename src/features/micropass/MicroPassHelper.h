#pragma once

namespace orvanta {

class MicroPassHelper {}; // small passes

} // namespace orvanta
