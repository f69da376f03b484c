#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class IgnoreLayerSetter : public Component {}; // a mark: layers set from above pass this object by

} // namespace orvanta
