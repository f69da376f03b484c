/*
 * Loads sounds and music before they are needed, gives them back, and runs an endless playing test
 * for the debug menu. Names are looked up in the tables of groups, clips, music and playlists.
 * Single prewarm requests go through a queue that one routine works off in portions, while the
 * async forms can be awaited until their loads have ended. Prewarming does nothing while sound is
 * off.
 */
#include "visuals/audio/ZoAudioManager.h"
#include "assets/prewarm/PrewarmProgress.h"
#include "debug/console/DebugTool.h"
#include "engine/base/Random.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Regex.h"
#include "engine/scene/Transform.h"
#include "engine/world/AudioClip.h"
#include "engine/world/AudioMixer.h"
#include "visuals/audio/ZoAudioClip.h"
#include "visuals/audio/ZoAudioGroup.h"
#include "visuals/audio/ZoMusicClip.h"
#include "visuals/audio/ZoPlaylist.h"

namespace orvanta {

// Release

void ZoAudioManager::RemoveAudioGroup(std::string_view audiogroup_name) {
    const auto found = _sounds.find(audiogroup_name);
    if (found == _sounds.end()) return;
    // The handle is copied out because erasing the entry ends the one in the table.
    const Handle<ZoAudioGroup> group = found->second;
    _sounds.erase(found);
    if (!group) return;
    // The count is kept under the group's id, which has to be read while the group still exists.
    _countOfAudioGroupInstances.erase(group->InstanceId());
    DestroyObject(&group->GetSceneObject());
}

void ZoAudioManager::RemoveAudioGroups(std::string_view nameRegExp) {
    const Regex pattern(nameRegExp);
    // Names are collected first, as copies: RemoveAudioGroup erases from _sounds, which would
    // break a loop over that table and end the key it was given.
    std::vector<std::string> matching;
    for (const auto& [name, group] : _sounds)
        if (pattern.Test(name)) matching.push_back(name);
    for (const std::string& name : matching) RemoveAudioGroup(name);
}

void ZoAudioManager::ReleaseSounds() {
    for (const auto& [name, group] : _sounds)
        if (group) group->Release();
    _countOfAudioGroupInstances.clear();
}

// Prewarm

void ZoAudioManager::ForceLoadSounds() {
    for (const auto& [name, group] : _sounds)
        if (group) group->ForceLoad();
}

void ZoAudioManager::PrewarmSound(std::string_view code) {
    if (!IsSoundOn()) return;
    _soundsQueue.emplace_back(code);
    // One routine serves the whole queue. A code added while it runs is picked up by its loop.
    if (!_prewarmSoundsJob.IsRunning()) _prewarmSoundsJob = GetRoutines().Start(PrewarmQueuedSounds());
}

Routine ZoAudioManager::PrewarmQueuedSounds() {
    while (!_soundsQueue.empty()) {
        const std::string name = std::move(_soundsQueue.front());
        _soundsQueue.pop_front();
        if (ZoAudioGroup* group = GetAudioGroupForPrewarm(name)) group->Prewarm();
        // Unknown codes count too, and the counter carries over from one run to the next. Were the
        // limit 5 and the counter at 3, the pause would come after two more codes.
        if (++sounds_prewarm_count % MAX_SOUNDS_PER_FRAME == 0) co_yield {};
    }
}

// The list is taken by value, since the coroutine may outlive the caller's own.
Task<> ZoAudioManager::PrewarmSoundsAsync(std::vector<SoundPrewarmData> data, Ref<PrewarmProgress> progress) {
    if (!IsSoundOn()) co_return;
    std::vector<Task<>> loads;
    for (const SoundPrewarmData& item : data) {
        const std::string code = Format(SoundCodeFormat, item.SoundGroupName);
        const auto add = [&](Task<> load) {
            loads.push_back(std::move(load));
            // Progress moves when a load joins the list, not when it ends. A group reports its
            // code once, but a name with three separate clips reports it three times.
            if (progress) progress->ProgressIncrement(code);
        };
        // The first table that knows the name wins: groups, then single clips, then music.
        if (ZoAudioGroup* group = GetAudioGroupForPrewarm(item.SoundGroupName)) {
            add(group->PrewarmAsync(item.MapState));
        } else if (const auto clips = _clips.find(item.SoundGroupName); clips != _clips.end()) {
            for (const Handle<ZoAudioClip>& clip : clips->second)
                if (clip) add(clip->LoadAsync({}, item.MapState));
        } else if (const auto music = _musicClips.find(item.SoundGroupName); music != _musicClips.end()) {
            for (const Handle<ZoMusicClip>& clip : music->second)
                if (clip) add(clip->LoadAsync());
        }
    }
    co_await WhenAll(std::move(loads));
}

Task<> ZoAudioManager::PrewarmPlaylistAsync(std::vector<std::string> codes) {
    if (!IsSoundOn()) co_return;
    for (const std::string& code : codes)
        if (ZoPlaylist* playlist = GetPlaylist(code)) co_await playlist->PrewarmTracks();
}

// The load test of the debug menu

void ZoAudioManager::StartSoundPerfomance() {
    ForceLoadSounds();
    if (!_sound_perfomance_job.IsRunning() && !_sounds.empty())
        _sound_perfomance_job = GetRoutines().Start(SoundPerfomance());
}

void ZoAudioManager::StopSoundPerfomance() {
    StopAllSounds();
    GetRoutines().Stop(_sound_perfomance_job);
}

Routine ZoAudioManager::SoundPerfomance() {
    const auto anySound = [this] {
        // Map iterators cannot jump, so next walks to the chosen place. The key is copied because
        // the name is used across later pauses.
        return _sounds.empty() ? std::string()
                               : std::next(_sounds.begin(), Random::Range(0, int32_t(_sounds.size())))->first;
    };
    std::string name = anySound();
    ZoAudioGroup* group = GetAudioGroupForPrewarm(name);
    // When one sound is repeated, it goes through its clips in turn and has no limit on how many
    // play at once.
    if (!DebugTool::RandomSound && group) {
        group->random = false;
        group->instancesMaxCount = -1;
    }
    // This loop has no end of its own; StopSoundPerfomance stops the routine.
    while (true) {
        if (DebugTool::sound_3d) {
            const Vector3 place(float(Random::Range(-10, 10)), float(Random::Range(-10, 10)), 0);
            PlayAtPoint(name, place, {}, -1, false);
        } else {
            PlaySound2D(name);
        }
        if (DebugTool::RandomSound) name = anySound();
        // A delay shorter than JustStartedInterval makes MayPlay turn down the same name until its
        // entry has expired.
        co_yield Step::Seconds(DebugTool::sound_delay, TimeKind::Real);
    }
}

} // namespace orvanta
