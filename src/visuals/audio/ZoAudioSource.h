#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AudioMixerGroup;
class AudioSource;
class ZoAudioGroup;
class ZoAudioSource;

struct TransformReference : RefCounted {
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
    // It is set only once a clip of the group was found.
    Handle<ZoAudioGroup> currentAudioGroup;
    // It is the id of the group among whose instances the player counts, even if it never sounds.
    int32_t countedInGroup = 0;
    // The player hangs there. Without one it is idle.
    Ref<TransformReference> tRef;

    void Play(ZoAudioGroup& audioGroup, bool s2D, const Handle<AudioMixerGroup>& audioMixerGroup, int32_t index,
              bool manually);
    Task<> PlayAsync(Handle<ZoAudioGroup> audioGroup, bool s2D, Handle<AudioMixerGroup> audioMixerGroup, int32_t index,
                     bool manually, CancellationToken cancellationToken);
    bool IsPlaying() const;
    // A player that is held manually stays with its holder.
    void Stop(bool forceRelease);
    void Release();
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
    // It changes after each stop, as a load that began before must not start a sound any more.
    int32_t _play = 0;
    BOOST_DESCRIBE_CLASS(ZoAudioSource, (Component), (audioSource), (), ())
};

} // namespace orvanta
