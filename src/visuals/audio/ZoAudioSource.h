#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AudioMixerGroup;
class AudioSource;
class ZoAudioGroup;
class ZoAudioSource;

struct TransformReference : RefCounted { // the players that hang on one transform
    ~TransformReference() override;
    Handle<Transform> transform;
    std::vector<Handle<ZoAudioSource>> sources;
};

// Plays one sound after the other. The audio manager hands it out and takes it back when its sound has ended; who
// plays manually stops and releases it himself, and must forget it then.
class ZoAudioSource : public Component {
public:
    ~ZoAudioSource() override;

    Handle<AudioSource> audioSource;
    Handle<ZoAudioGroup> currentAudioGroup; // only once a clip of it was found
    int32_t countedInGroup = 0;   // the id of the group among whose instances it counts, even if it never sounds
    Ref<TransformReference> tRef; // where it hangs; none: idle

    void Play(ZoAudioGroup& audioGroup, bool s2D, const Handle<AudioMixerGroup>& audioMixerGroup, int32_t index,
              bool manually);
    Task<> PlayAsync(Handle<ZoAudioGroup> audioGroup, bool s2D, Handle<AudioMixerGroup> audioMixerGroup, int32_t index,
                     bool manually, CancellationToken cancellationToken); // loads its clips first
    bool IsPlaying() const;
    void Stop(bool forceRelease); // one that is held manually stays with its holder
    void Release();               // back to the audio manager
    void StopAudioSource();

    void OnDisable() override;
    void OnRemoved() override;
    void OnApplicationQuit() override { _quit = true; }

private:
    void PlayInternal(ZoAudioGroup& audioGroup, bool s2D, const Handle<AudioMixerGroup>& audioMixerGroup,
                      int32_t index);
    Routine PlayToEnd();

    bool _manually = false;
    bool _quit = false;
    int32_t _play = 0; // another number after each stop: a load that began before must not start a sound any more
    BOOST_DESCRIBE_CLASS(ZoAudioSource, (Component), (audioSource), (), ())
};

} // namespace orvanta
