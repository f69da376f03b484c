#pragma once

namespace orvanta {

class UICanvases {}; // the canvases of the interface

} // namespace orvanta
