#pragma once

#include "engine/scene/DataAsset.h"

namespace orvanta {

class ObjectRendererConfig : public DataAsset {}; // how the renderers of one kind of object are set up

} // namespace orvanta
