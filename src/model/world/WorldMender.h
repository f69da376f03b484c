#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class ConfigQueryHelpers;

// Makes a world usable that the server says with odd values. Rules write numbers by section, object and key, so what is
// no table on the way goes. A level that the configuration doesn't know is that of the best such building on the map.
void MendWorld(Dictionary& world, const ConfigQueryHelpers& config);
void CompleteTutorial(Dictionary& world);

} // namespace orvanta
