#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class DeepLinkData : public RefCounted {}; // what the address that opened the game asks for

} // namespace orvanta
