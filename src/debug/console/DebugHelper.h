#pragma once

namespace orvanta {

class DebugHelper {}; // the menu of the debug console

} // namespace orvanta
