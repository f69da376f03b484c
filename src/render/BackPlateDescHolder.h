#pragma once

#include "engine/scene/DataAsset.h"

namespace orvanta {

class BackPlateDescHolder : public DataAsset {}; // looks of the plates under buildings

} // namespace orvanta
