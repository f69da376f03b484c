/*
 * Stretches engine flames along their z axis, at once or gradually from the scale set last.
 */
#include "battle/buildings/EnginesScaler.h"

#include "engine/scene/Transform.h"

namespace orvanta {

void EnginesScaler::SetFlamesScale(float scale) {
    _lastScale = scale;
    for (const Handle<Transform>& flame : Transforms) {
        if (flame) flame->SetLocalScale({1, 1, scale});
    }
}

Task<> EnginesScaler::ChangeFlameScale(float scale, TimePeriod period, CancellationToken cancel) {
    const float start = _lastScale;
    // The exact end scale is set only if Play reports success; otherwise the flames keep the last
    // scale reached.
    if (co_await period.Play([&](float part) { SetFlamesScale(Maths::Lerp(start, scale, part)); }, cancel))
        SetFlamesScale(scale);
}

} // namespace orvanta
