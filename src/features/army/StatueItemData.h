#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class StatueItemData : public RefCounted {}; // It describes one statue of the catalogue.

} // namespace orvanta
