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

class AudioMixerGroup : public Object {
public:
    ~AudioMixerGroup() override;
    AudioMixer& Mixer() const { return *_mixer; }
    float Gain() const; // 0 silent, 1 full: of this one and all that it feeds

private:
    BOOST_DESCRIBE_CLASS(AudioMixerGroup, (Object), (), (), ())
    friend class AudioMixer;
    AudioMixer* _mixer = nullptr;
    int32_t _index = 0;
};

class AudioMixer : public Object {
public:
    ~AudioMixer() override;
    const std::vector<AudioGroupSettings>& Groups() const { return _groups; }
    void SetGroups(std::vector<AudioGroupSettings> groups);
    AudioMixerGroup* Group(std::string_view name) const;  // or none
    bool Set(std::string_view parameter, float decibels); // false for an unknown name
    std::optional<float> Get(std::string_view parameter) const;

private:
    BOOST_DESCRIBE_CLASS(AudioMixer, (Object), (Groups, SetGroups), (), ())
    friend class AudioMixerGroup;
    std::vector<AudioGroupSettings> _groups;
    std::vector<Ref<AudioMixerGroup>> _objects;
};

} // namespace orvanta
