// How the curves of particle systems stand in templates.
#pragma once

#include "engine/base/Error.h"
#include "engine/base/Value.h"
#include "engine/draw/particles/Particles.h"

namespace orvanta {

void FromValue(const Value& from, MinMaxCurve& curve);
Value ToValue(const MinMaxCurve& curve);
void FromValue(const Value& from, MinMaxGradient& gradient);
Value ToValue(const MinMaxGradient& gradient);

} // namespace orvanta
