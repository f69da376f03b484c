#pragma once

namespace orvanta {

class ScreenDimensionChangeSignal {};

} // namespace orvanta
