#pragma once

#include "engine/scene/DataAsset.h"

namespace orvanta {

class LightingDescriptionHolder : public DataAsset {}; // how maps are lit

} // namespace orvanta
