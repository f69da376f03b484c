/*
 * Counts down the clip length of each registered player and stops it when the time is up. One job
 * serves all entries; it starts with the first and ends when none is left.
 */
#include "visuals/audio/ZoAudioAutoDisableManualSoundMgr.h"

#include "core/tasks/Job.h"
#include "engine/base/tasks/Time.h"
#include "engine/world/AudioClip.h"
#include "engine/world/AudioSource.h"
#include "visuals/audio/ZoAudioSource.h"

namespace orvanta {

ZoAudioAutoDisableManualSoundMgr::~ZoAudioAutoDisableManualSoundMgr() = default;

void ZoAudioAutoDisableManualSoundMgr::RegistryAutoDisableManualSound(ZoAudioSource& in_source) {
    if (!in_source.audioSource || !in_source.audioSource->Clip()) return;
    m_helperSet.push_back({&in_source, in_source.audioSource->Clip()->Length()});
    if (!JobHelper::is_running(m_updateJob)) m_updateJob = Job::make(CountDown());
}

Routine ZoAudioAutoDisableManualSoundMgr::CountDown() {
    while (!m_helperSet.empty()) {
        co_yield {};
        std::vector<Handle<ZoAudioSource>> ended;
        // The ended are only collected here and stopped afterwards, so that Stop cannot disturb
        // m_helperSet while it is walked.
        std::erase_if(m_helperSet, [&ended](SoundDisableHelper& helper) {
            helper.m_timeleft -= Time::UnscaledDelta();
            if (helper.m_timeleft > 0) return false;
            ended.push_back(helper.m_inAudioSourceWPtr);
            return true;
        });
        for (const Handle<ZoAudioSource>& source : ended) {
            if (!source) continue;
            // Pitch and position are reset for the next use of the player.
            source->audioSource->SetPitch(1);
            source->audioSource->SetPosition(0);
            source->Stop(true);
        }
    }
}

} // namespace orvanta
