#pragma once
// Groups of sounds that feed one another, each with a level in decibels: -80 and below is silence, 0 is full.
#include "engine/base/Ref.h"
#include "engine/scene/Object.h"

namespace orvanta {

class AudioMixer;
class Value;

struct AudioGroupSettings {
    std::string Name;
    std::string Parent;    // "" = the root of the mixer
    float Volume = 0;      // decibels
    std::string Parameter; // the name under which code changes the volume; "" = not at all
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
    float Gain() const; // 0 silent, 1 full: of this one and all that it feeds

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
    AudioMixerGroup* Group(std::string_view name);        // or none
    bool Set(std::string_view parameter, float decibels); // false for an unknown name
    std::optional<float> Get(std::string_view parameter) const;
    float GainOf(std::string_view group) const;

private:
    BOOST_DESCRIBE_CLASS(AudioMixer, (Object), (Groups, SetGroups), (), ())
    const AudioGroupSettings* Find(std::string_view name) const;
    std::vector<AudioGroupSettings> _groups;
    std::vector<Ref<AudioMixerGroup>> _objects;
};

} // namespace orvanta
