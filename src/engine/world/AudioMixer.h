#pragma once
// Groups of sounds that feed one another, each with a level in decibels: -80 and below is silence, 0 is full.
#include "engine/base/Ref.h"
#include "engine/scene/Object.h"

namespace orvanta {

class AudioMixer;
class Value;

struct AudioGroupSettings {
    std::string Name;
    // Is "" for the root of the mixer.
    std::string Parent;
    // Counts decibels.
    float Volume = 0;
    // Is the name under which code changes the volume, and "" when it does not.
    std::string Parameter;
};
BOOST_DESCRIBE_STRUCT(AudioGroupSettings, (), (Name, Parent, Volume, Parameter))

// What a sound is played into. As an asset of its own it names its mixer and group, so that templates can refer to it.
class AudioMixerGroup : public Object {
public:
    ~AudioMixerGroup() override;
    AudioMixer& Mixer() const;
    Handle<AudioMixer> GetMixer() const { return _mixer; }
    void SetMixer(Handle<AudioMixer> mixer) { _mixer = mixer; }
    const std::string& Group() const { return _group; }
    void SetGroup(std::string name) { _group = std::move(name); }
    // Gives 0 for silent and 1 for full, of this group and all that it feeds.
    float Gain() const;

private:
    BOOST_DESCRIBE_CLASS(AudioMixerGroup, (Object), (GetMixer, SetMixer, Group, SetGroup), (), ())
    Handle<AudioMixer> _mixer;
    std::string _group;
};

class AudioMixer : public Object {
public:
    ~AudioMixer() override;
    const std::vector<AudioGroupSettings>& Groups() const { return _groups; }
    void SetGroups(std::vector<AudioGroupSettings> groups);
    // Gives none when there is no such group.
    AudioMixerGroup* Group(std::string_view name);
    // Gives false for an unknown name.
    bool Set(std::string_view parameter, float decibels);
    std::optional<float> Get(std::string_view parameter) const;
    float GainOf(std::string_view group) const;

private:
    BOOST_DESCRIBE_CLASS(AudioMixer, (Object), (Groups, SetGroups), (), ())
    const AudioGroupSettings* Find(std::string_view name) const;
    std::vector<AudioGroupSettings> _groups;
    std::vector<Ref<AudioMixerGroup>> _objects;
};

} // namespace orvanta
