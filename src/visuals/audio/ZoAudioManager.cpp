/*
 * Plays sounds by name on pooled players and keeps track of what sounds on which transform. A
 * request must pass MayPlay, then GetAudioGroup counts it against the group's limit, a player is
 * taken from the pool, attached to a transform and started. InsertSourceToPool undoes this: it
 * lowers the count, removes the player from its transform's record and queues it a frame later.
 * Construct has to come before any play, since the checks use the services it stores.
 */
#include "visuals/audio/ZoAudioManager.h"

#include "app/root/AppGlobalState.h"
#include "config/ConfigConstants.h"
#include "engine/base/Log.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/world/AudioClip.h"
#include "engine/world/AudioMixer.h"
#include "engine/world/AudioSource.h"
#include "visuals/audio/ZoAudioClip.h"
#include "visuals/audio/ZoAudioGroup.h"
#include "visuals/audio/ZoAudioSource.h"
#include "visuals/audio/ZoMusicClip.h"
#include "visuals/audio/ZoPlaylist.h"

namespace orvanta {

static const Registered<ZoAudioManager> registered;

// The list belongs to the program and not to one manager, so it outlives the manager that filled
// it.
static std::vector<Ref<TransformReference>> _currentlyPlayingSounds; // one for each transform with players

ZoAudioManager::~ZoAudioManager() = default;

void ZoAudioManager::Construct(PlayerPrefsManager& playerPrefsManager, ResourcesQuality& resourcesQuality,
                               AppGlobalState& appGlobalState) {
    _playerPrefsManager = &playerPrefsManager;
    _resourcesQuality = &resourcesQuality;
    _appGlobalState = &appGlobalState;
}

void ZoAudioManager::OnCreate() {
    CreateCts();
    RegisterSounds();
    RegisterMusic();
    // These players reach the pool one frame later, through PutSourceToQueue. A sound started
    // before that gets a newly made player.
    for (int32_t i = 0; audioSourcePrefab && i < defaultPoolCapacity; ++i)
        InsertSourceToPool(*SceneObject::Instantiate(*audioSourcePrefab, GetTransform()));
    _mixer = MusicMixerGroup ? MusicMixerGroup->GetMixer() : Handle<AudioMixer>();
    // Kept so that OnRemoved can put the mixer back as it was before any switch or fade.
    if (_mixer) _authoredLevels = _mixer->Groups();
    InitializeDefaults();
}

void ZoAudioManager::OnFrame() {
    // Were JustStartedInterval 0.1, a sound started at 10 would be held back until the first frame
    // after 10.1.
    std::erase_if(_justStartedSounds, [now = Time::UnscaledNow()](const auto& entry) { return entry.second < now; });
}

void ZoAudioManager::OnRemoved() {
    std::exchange(_cancellationTokenSource, {}).Cancel();
    // The next manager takes what it finds for the loudest.
    if (_mixer) _mixer->SetGroups(_authoredLevels);
}

void ZoAudioManager::CreateCts() {
    // A cancelled source cannot be used again, so plays that hold the old token are ended and
    // later ones get a new source. It is tied to the destroy token and thus also ends with the
    // manager.
    _cancellationTokenSource.Cancel();
    _cancellationTokenSource = CancellationSource::Create({DestroyToken()});
}

void ZoAudioManager::RegisterSounds() {
    // Groups have to be known before the clips, which look for their group by the parent's name.
    // Of two groups with one name the first stays in the table, and the clips below the second
    // join it as well.
    for (ZoAudioGroup* group : GetSceneObject().GetComponentsBelow<ZoAudioGroup>(Search::WithInactive)) {
        if (!_sounds.try_emplace(group->Name(), group).second)
            Log::Write(LogKind::Error, this, "Sound with name '{0}' already exist", group->Name());
    }
    for (ZoAudioClip* clip : GetSceneObject().GetComponentsBelow<ZoAudioClip>(Search::WithInactive)) {
        const Transform* parent = clip->GetTransform().Parent();
        if (ZoAudioGroup* group = parent ? GetAudioGroupForPrewarm(parent->Name()) : nullptr)
            group->AddZoAudioClip(*clip);
        // Several clips may share a name, and one without a group is listed too.
        // PrewarmSoundsAsync falls back on this table.
        _clips[clip->Name()].emplace_back(clip);
    }
}

void ZoAudioManager::RegisterMusic() {
    // Playlists come first for the same reason as the groups above: each music clip finds its
    // playlist by the parent's name.
    for (ZoPlaylist* playlist : GetSceneObject().GetComponentsBelow<ZoPlaylist>(Search::WithInactive)) {
        if (!_playlists.try_emplace(playlist->Name(), playlist).second)
            Log::Write(LogKind::Error, this, "Playlist with name '{0}' already exists", playlist->Name());
    }
    for (ZoMusicClip* clip : GetSceneObject().GetComponentsBelow<ZoMusicClip>(Search::WithInactive)) {
        const Transform* parent = clip->GetTransform().Parent();
        if (ZoPlaylist* playlist = parent ? GetPlaylist(parent->Name()) : nullptr) playlist->AddZoMusicClip(*clip);
        _musicClips[clip->Name()].emplace_back(clip);
    }
}

// Groups

ZoAudioGroup* ZoAudioManager::GetAudioGroupForPrewarm(std::string_view soundName) const {
    const auto found = _sounds.find(soundName);
    // Null stands both for an unknown name and for a group that has since been destroyed.
    return found == _sounds.end() ? nullptr : found->second.Get();
}

// A group returned under a limit has already been counted once. The caller must pass it to
// GetSourceFor with the same flag, so that the count is handed to a player or taken back.
ZoAudioGroup* ZoAudioManager::GetAudioGroup(std::string_view soundName, bool createIfNotExists,
                                            bool in_withoutInsctanceCountCheck) {
    ZoAudioGroup* group = GetAudioGroupForPrewarm(soundName);
    if (!group) {
        if (!createIfNotExists) return nullptr;
        group = &SceneObject::Create(soundName, &GetTransform()).AddComponent<ZoAudioGroup>();
        // Assignment also replaces the dead handle of a destroyed group, where try_emplace would
        // keep it.
        _sounds[std::string(soundName)] = group;
    }
    if (in_withoutInsctanceCountCheck || group->instancesMaxCount < 1) return group;
    // A new entry starts at 0. With a limit of 2, two requests pass and the third gets null until
    // a player comes back.
    int32_t& count = _countOfAudioGroupInstances[group->InstanceId()];
    if (count >= group->instancesMaxCount) return nullptr;
    ++count;
    return group;
}

bool ZoAudioManager::SoundLoaded(std::string_view soundName) const {
    ZoAudioGroup* group = GetAudioGroupForPrewarm(soundName);
    return group && group->AllVariationsLoaded();
}

// Play

bool ZoAudioManager::MayPlay(std::string_view soundName) const {
    // A name that has just started is refused, so several requests for it in quick succession
    // sound once.
    return IsSoundOn() && !_justStartedSounds.contains(soundName);
}

// The player remembers that GetAudioGroup has counted its sound; without a player, nothing sounds and nothing counts.
ZoAudioSource* ZoAudioManager::GetSourceFor(const ZoAudioGroup& group, bool withoutInstanceCheck) {
    // This has to match the condition under which GetAudioGroup counts, or the count would drift.
    const bool isCounted = !withoutInstanceCheck && group.instancesMaxCount > 0;
    ZoAudioSource* source = GetSourceFromPool();
    if (source)
        source->countedInGroup = isCounted ? group.InstanceId() : 0;
    else if (isCounted)
        --_countOfAudioGroupInstances[group.InstanceId()];
    return source;
}

void ZoAudioManager::Attach(ZoAudioSource& source, Transform& transform) {
    // The player and the record point to each other: the record lets a stop find the player, and
    // tRef lets the player leave the record. While tRef is set, the player is not accepted into
    // the pool.
    source.tRef = GetTransformReference(transform);
    source.tRef->sources.emplace_back(&source);
}

ZoAudioSource* ZoAudioManager::Play(std::string_view soundName, Transform* transform, bool s2D,
                                    const MixerGroup& mixerGroup, int32_t index, bool manually,
                                    bool createGroupIfNotExists, bool withoutInstanceCheck,
                                    const Handle<AudioClip>& newClip) {
    // These tests come before GetAudioGroup, so a refused request leaves no count behind. A
    // missing listener ends the 2D calls here.
    if (!transform || !MayPlay(soundName)) return nullptr;
    ZoAudioGroup* group = GetAudioGroup(soundName, createGroupIfNotExists, withoutInstanceCheck);
    if (!group) return nullptr;
    if (newClip) group->CreateVariation(newClip, {});
    ZoAudioSource* source = GetSourceFor(*group, withoutInstanceCheck);
    if (!source) return nullptr;
    source->GetTransform().SetParent(transform, true);
    // The player may still have an offset from elsewhere; this puts it exactly at its new parent.
    source->GetTransform().ResetLocal();
    Attach(*source, *transform);
    if (ConfigConstants::load_and_play_not_prewarmed_sounds_in_builder == 1 && _appGlobalState->BuilderOrVisit()) {
        // The token is the one valid now. StopAllSounds cancels it, which reaches a play that is
        // still waiting for its clip.
        source->PlayAsync(group, s2D, mixerGroup, index, manually, _cancellationTokenSource.Token()).Forget();
    } else {
        source->Play(*group, s2D, mixerGroup, index, manually);
    }
    // Noted after a player was found, so a request that got none does not hold back the next.
    _justStartedSounds[std::string(soundName)] = Time::UnscaledNow() + JustStartedInterval;
    return source;
}

void ZoAudioManager::PlaySound(std::string_view soundName, Transform* transform, bool s2D, const MixerGroup& mixerGroup,
                               int32_t index) {
    Play(soundName, transform, s2D, mixerGroup, index, false, false, false, {});
}

ZoAudioSource* ZoAudioManager::PlaySoundManually(std::string_view soundName, Transform* transform, bool s2D,
                                                 const MixerGroup& mixerGroup, int32_t index) {
    return Play(soundName, transform, s2D, mixerGroup, index, true, false, false, {});
}

void ZoAudioManager::PlaySound2D(std::string_view soundName, const MixerGroup& mixerGroup, int32_t index) {
    PlaySound(soundName, ListinerTransform.Get(), true, mixerGroup, index);
}

ZoAudioSource* ZoAudioManager::PlaySoundManually2D(std::string_view soundName, const MixerGroup& mixerGroup,
                                                   int32_t index) {
    return PlaySoundManually(soundName, ListinerTransform.Get(), true, mixerGroup, index);
}

ZoAudioSource* ZoAudioManager::PlayNewSound2D(std::string_view soundName, const Handle<AudioClip>& clip, bool manually,
                                              const MixerGroup& mixerGroup) {
    // The flags let an unknown name create its group and leave the instance limit aside. The new
    // clip becomes a variation of that group.
    return Play(soundName, ListinerTransform.Get(), true, mixerGroup, -1, manually, true, true, clip);
}

ZoAudioSource* ZoAudioManager::PlayAtPoint(std::string_view soundName, const Vector3& position,
                                           const MixerGroup& mixerGroup, int32_t index, bool manually) {
    if (!MayPlay(soundName)) return nullptr;
    ZoAudioGroup* group = GetAudioGroup(soundName, false, false);
    if (!group) return nullptr;
    ZoAudioSource* source = GetSourceFor(*group, /*withoutInstanceCheck=*/false);
    if (!source) return nullptr;
    source->GetTransform().SetPosition(position);
    // The player is recorded under the manager's own transform but keeps its given position.
    // StopAllSounds without an argument therefore finds it, while a stop for another transform
    // does not.
    Attach(*source, GetTransform());
    source->Play(*group, false, mixerGroup, index, manually);
    _justStartedSounds[std::string(soundName)] = Time::UnscaledNow() + JustStartedInterval;
    return source;
}

void ZoAudioManager::PlaySoundAtPoint(std::string_view soundName, const Vector3& position, const MixerGroup& mixerGroup,
                                      int32_t index) {
    PlayAtPoint(soundName, position, mixerGroup, index, false);
}

ZoAudioSource* ZoAudioManager::PlaySoundAtPointManually(std::string_view soundName, const Vector3& position,
                                                        const MixerGroup& mixerGroup, int32_t index) {
    return PlayAtPoint(soundName, position, mixerGroup, index, true);
}

// What plays

Ref<TransformReference> ZoAudioManager::GetTransformReference(Transform& transform) {
    // Records of destroyed transforms are dropped first, so the search below meets living ones and
    // each transform keeps a single record.
    std::erase_if(_currentlyPlayingSounds, [](const Ref<TransformReference>& one) { return !one->transform; });
    for (const Ref<TransformReference>& known : _currentlyPlayingSounds)
        if (known->transform == &transform) return known;
    Ref<TransformReference> reference = New<TransformReference>();
    reference->transform = &transform;
    _currentlyPlayingSounds.push_back(reference);
    return reference;
}

static bool Plays(const Handle<ZoAudioSource>& source, std::string_view soundName) {
    // A player on its way back to the pool has no group and so matches no name.
    return source && source->currentAudioGroup && source->currentAudioGroup->Name() == soundName;
}

// Stopping takes players out of these lists: whoever walks them walks copies.
void ZoAudioManager::StopSources(const TransformReference& reference) {
    const std::vector<Handle<ZoAudioSource>> sources = reference.sources;
    // Goes backwards, so the player attached last stops first.
    for (auto source = sources.rbegin(); source != sources.rend(); ++source)
        if (*source) (*source)->Stop(false);
}

void ZoAudioManager::StopSound(std::string_view soundName, const Transform* transform) {
    for (const Ref<TransformReference>& reference : std::vector(_currentlyPlayingSounds)) {
        // The null test is needed: a record whose transform has been destroyed would otherwise
        // compare equal to a null argument.
        if (!transform || reference->transform != transform) continue;
        for (const Handle<ZoAudioSource>& source : std::vector(reference->sources))
            if (Plays(source, soundName)) source->Stop(false);
    }
}

void ZoAudioManager::StopSound2D(std::string_view soundName) {
    StopSound(soundName, ListinerTransform.Get());
}

void ZoAudioManager::StopAllSounds(const Transform* transform) {
    for (const Ref<TransformReference>& reference : std::vector(_currentlyPlayingSounds)) {
        if (!transform || reference->transform != transform) continue;
        StopSources(*reference);
        CreateCts();
    }
}

void ZoAudioManager::StopAllSounds() {
    const std::vector<Ref<TransformReference>> references = _currentlyPlayingSounds;
    for (auto reference = references.rbegin(); reference != references.rend(); ++reference) StopSources(**reference);
    // Players are stopped above; the new token source then ends plays that are still loading.
    CreateCts();
}

bool ZoAudioManager::SoundIsPlaying(std::string_view soundName) {
    // Nothing is stopped here, so the lists can be walked without a copy.
    return std::ranges::any_of(_currentlyPlayingSounds, [soundName](const Ref<TransformReference>& reference) {
        return std::ranges::any_of(reference->sources, [soundName](const auto& one) { return Plays(one, soundName); });
    });
}

int32_t ZoAudioManager::GetCurrentlyPlayingSounds() {
    int64_t count = 0;
    for (const Ref<TransformReference>& reference : _currentlyPlayingSounds)
        count += std::ranges::count_if(reference->sources, [](const auto& source) { return !!source; });
    return int32_t(count);
}

// Players

ZoAudioSource* ZoAudioManager::GetSourceFromPool() {
    // Players destroyed while they waited are skipped and thrown away.
    while (!_pool.empty()) {
        const Handle<ZoAudioSource> source = _pool.front();
        _pool.pop_front();
        if (source) return source.Get();
    }
    // An empty pool grows by one player, so defaultPoolCapacity is a starting size and not a
    // limit. Without a prefab there is none to give.
    return audioSourcePrefab ? SceneObject::Instantiate(*audioSourcePrefab, GetTransform()) : nullptr;
}

void ZoAudioManager::InsertSourceToPool(ZoAudioSource& source) {
    if (_quit) return;
    // The exchange clears the mark, so a second return of the same player does not lower the count
    // again.
    const auto count = _countOfAudioGroupInstances.find(std::exchange(source.countedInGroup, 0));
    // The entry may be gone after RemoveAudioGroup or ReleaseSounds, and the count must not fall
    // below zero.
    if (count != _countOfAudioGroupInstances.end() && count->second > 0) --count->second;
    source.currentAudioGroup = nullptr;
    source.GetTransform().ResetLocal();
    if (const Ref<TransformReference> reference = std::exchange(source.tRef, nullptr)) {
        // Dead handles leave together with this player. Once the record is empty it goes too, and
        // the local reference keeps it alive until this block ends.
        std::erase_if(reference->sources, [&source](const auto& one) { return !one || one == &source; });
        if (!reference->transform || reference->sources.empty()) std::erase(_currentlyPlayingSounds, reference);
    }
    // A destroyed or inactive manager starts no routine, and the player then stays out of the
    // pool.
    if (!IsDestroyed() && GetSceneObject().ActiveInHierarchy()) GetRoutines().Start(PutSourceToQueue(&source));
}

Routine ZoAudioManager::PutSourceToQueue(Handle<ZoAudioSource> source) {
    // During this frame the player may be destroyed, attached again or released a second time,
    // which is why the test follows the pause. Of two routines for one player, the second finds it
    // in the pool and leaves.
    co_yield {};
    // Who releases a player twice must not bring it into two hands.
    if (!source || source->tRef || std::ranges::count(_pool, source) > 0) co_return;
    // A waiting player does not keep the clip of its last sound.
    if (source->audioSource) source->audioSource->SetClip(nullptr);
    // Takes the player away from the transform it sounded on and back below the manager.
    source->GetTransform().SetParent(&GetTransform(), true);
    source->GetTransform().ResetLocal();
    // Added at the back and taken from the front, so the player that has waited longest is used
    // next.
    _pool.push_back(source);
}

} // namespace orvanta
