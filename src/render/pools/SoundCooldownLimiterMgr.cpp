/*
 * Decides whether a sound may start now by keeping, for each tag, the earliest real time of its
 * next start; a refusal does not move that time.
 */
#include "render/pools/SoundCooldownLimiterMgr.h"

#include "engine/base/tasks/Time.h"

namespace orvanta {

bool SoundCooldownLimiterMgr::CanPlay(SoundTag tag) {
    const double now = Time::Exact(TimeKind::Real);
    const auto next = _canPlayNextSoundAtTime.find(tag);
    if (next != _canPlayNextSoundAtTime.end() && now < next->second) return false;
    const auto cooldown = CooldownMap.find(tag);
    _canPlayNextSoundAtTime[tag] = now + (cooldown == CooldownMap.end() ? 0 : cooldown->second);
    return true;
}

} // namespace orvanta
