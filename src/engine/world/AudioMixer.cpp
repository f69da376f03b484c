/*
 * Turns a table of named groups, each pointing at its parent by name, into linear gains. A mixer
 * hands out AudioMixerGroup objects that hold just the mixer and a name, so Gain walks the current
 * table on each call and a change made through Set shows at the next one.
 */
#include "engine/world/AudioMixer.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<AudioMixer> registered;
static const Registered<AudioMixerGroup> registeredGroup;

AudioMixerGroup::~AudioMixerGroup() = default;

AudioMixer& AudioMixerGroup::Mixer() const {
    return *_mixer;
}

float AudioMixerGroup::Gain() const {
    return _mixer ? _mixer->GainOf(_group) : 1;
}

AudioMixer::~AudioMixer() = default;

void AudioMixer::SetGroups(std::vector<AudioGroupSettings> groups) {
    _groups = std::move(groups);
}

AudioMixerGroup* AudioMixer::Group(std::string_view name) {
    for (const Ref<AudioMixerGroup>& made : _objects) {
        if (made->Group() == name) return made.get();
    }
    // Objects already made are searched first, so that one name keeps yielding the same object; a
    // new one is made only for a name in the table.
    if (!Find(name)) return nullptr;
    Ref<AudioMixerGroup> group = New<AudioMixerGroup>();
    group->SetName(name);
    group->SetMixer(this);
    group->SetGroup(std::string(name));
    _objects.push_back(group);
    return group.get();
}

const AudioGroupSettings* AudioMixer::Find(std::string_view name) const {
    for (const AudioGroupSettings& group : _groups) {
        if (group.Name == name) return &group;
    }
    return nullptr;
}

float AudioMixer::GainOf(std::string_view name) const {
    float gain = 1;
    const AudioGroupSettings* group = Find(name);
    // A circle of groups would feed itself for ever.
    for (size_t depth = 0; group && depth < _groups.size(); ++depth) {
        if (group->Volume <= -80) return 0;
        // Decibels become a factor, and factors multiply up the chain: 0 in a parent at -20 gives
        // 1 * 0.1 = 0.1.
        gain *= std::pow(10.0f, group->Volume / 20);
        group = group->Parent.empty() ? nullptr : Find(group->Parent);
    }
    return gain;
}

bool AudioMixer::Set(std::string_view parameter, float decibels) {
    // Groups without a parameter hold an empty one, which would otherwise match here.
    if (parameter.empty()) return false;
    for (AudioGroupSettings& group : _groups) {
        if (group.Parameter != parameter) continue;
        group.Volume = decibels;
        return true;
    }
    return false;
}

std::optional<float> AudioMixer::Get(std::string_view parameter) const {
    if (parameter.empty()) return {};
    for (const AudioGroupSettings& group : _groups) {
        if (group.Parameter == parameter) return group.Volume;
    }
    return {};
}

} // namespace orvanta
