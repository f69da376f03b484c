#pragma once

namespace orvanta {

class BubbleCanvases {}; // what bubbles over map objects are drawn on

} // namespace orvanta
