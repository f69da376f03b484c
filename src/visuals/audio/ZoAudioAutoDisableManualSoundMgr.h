#pragma once

#include "engine/base/tasks/Routine.h"
#include "render/managers/SubsystemMgrBase.h"

namespace orvanta {

class Job;
class ZoAudioSource;

// Gives players back that are held manually, once their clip has had time to end.
class ZoAudioAutoDisableManualSoundMgr : public SubsystemMgrBase<ZoAudioAutoDisableManualSoundMgr> {
public:
    ~ZoAudioAutoDisableManualSoundMgr() override;
    void RegistryAutoDisableManualSound(ZoAudioSource& in_source);

private:
    struct SoundDisableHelper {
        Handle<ZoAudioSource> m_inAudioSourceWPtr;
        float m_timeleft;
    };
    Routine CountDown();

    std::vector<SoundDisableHelper> m_helperSet;
    Ref<Job> m_updateJob; // runs while there are any
};

class AutoDisableManualSoundHelper {
public:
    static void Registry(ZoAudioSource& in_source) {
        ZoAudioAutoDisableManualSoundMgr::instance().RegistryAutoDisableManualSound(in_source);
    }
};

} // namespace orvanta
