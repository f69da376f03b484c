#pragma once

namespace orvanta {

class GraphicsDebugHUDHelper {}; // the overlay with the renderer's numbers

} // namespace orvanta
