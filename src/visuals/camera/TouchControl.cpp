#include "visuals/camera/TouchControl.h"

namespace orvanta {

TouchControl::~TouchControl() = default;

} // namespace orvanta
