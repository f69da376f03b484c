/*
 * Holds the clips of one sound and picks which of them plays next. FillVariations sorts the
 * variations into ready and empty ones, and it runs again when _need_update is set or a ready clip
 * has gone. Both forms of Clip start the missing loads but choose from what was ready before, so a
 * first request yields null and a later one finds the clip. FindClip reads the lists as they
 * stand.
 */
#include "visuals/audio/ZoAudioGroup.h"

#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Random.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/world/AudioClip.h"
#include "engine/world/AudioMixer.h"
#include "visuals/audio/ZoAudioClip.h"

namespace orvanta {

static const Registered<ZoAudioGroup> registered;

ZoAudioGroup::~ZoAudioGroup() = default;

// Variations

void ZoAudioGroup::AddZoAudioClip(ZoAudioClip& clip) {
    _variations.emplace_back(&clip);
}

ZoAudioClip& ZoAudioGroup::CreateVariation(std::string_view soundName, std::string_view variationName) {
    SceneObject& object = SceneObject::Create(variationName.empty() ? soundName : variationName, &GetTransform());
    auto& variation = object.AddComponent<ZoAudioClip>();
    variation.clip_name = soundName;
    AddZoAudioClip(variation);
    return variation;
}

// Setting the clip after the variation was added is in time: the lists are sorted later and look
// at the clip then.
ZoAudioClip& ZoAudioGroup::CreateVariation(const Handle<AudioClip>& clip, std::string_view variationName) {
    ZoAudioClip& variation = CreateVariation(clip ? clip->Name() : std::string(), variationName);
    variation.clip = clip;
    return variation;
}

ZoAudioClip& ZoAudioGroup::CreateVariation(const AssetReference<AudioClip>& in_clipRef,
                                           std::string_view variationName) {
    ZoAudioClip& variation = CreateVariation(std::string_view(), variationName);
    variation.clipReference = in_clipRef;
    return variation;
}

void ZoAudioGroup::RemoveVariations(std::string_view name) {
    // The predicate also destroys, which works because erase_if calls it once for each element.
    // Dead handles go along with the matches.
    std::erase_if(_variations, [name](const Handle<ZoAudioClip>& variation) {
        if (!variation) return true;
        if (variation->Name() != name) return false;
        DestroyObject(&variation->GetSceneObject());
        return true;
    });
}

void ZoAudioGroup::RemoveAllVariations() {
    // The list is emptied before the first object is destroyed, so code that runs during the
    // destruction finds no half-removed variations.
    for (const Handle<ZoAudioClip>& variation : std::exchange(_variations, {}))
        if (variation) DestroyObject(&variation->GetSceneObject());
}

// What to play

ZoAudioClip* ZoAudioGroup::Clip() {
    CheckVariations(true);
    if (_readyVariations.empty()) return nullptr;
    const auto count = int32_t(_readyVariations.size());
    // In turn, with 3 ready clips and a counter of 4, the index is 4 % 3 = 1 and the counter moves
    // on to 5.
    const int32_t index = random ? Random::Range(0, count) : _previousVariationIndex++ % count;
    lastPlayingTime = Time::RealExact();
    return _readyVariations[size_t(index)].Get();
}

ZoAudioClip* ZoAudioGroup::Clip(int32_t index) {
    CheckVariations(true);
    if (_readyVariations.empty()) return nullptr;
    // With 3 ready clips, -1 gives the first and 7 the third. The empty check must come first,
    // since clamp needs a lower bound that is not above the upper.
    return _readyVariations[size_t(std::clamp(index, 0, int32_t(_readyVariations.size()) - 1))].Get();
}

ZoAudioGroup::Found ZoAudioGroup::FindClip(std::string_view clipName) const {
    for (size_t i = 0; i < _readyVariations.size(); ++i) {
        ZoAudioClip* variation = _readyVariations[i].Get();
        if (variation && variation->clip && variation->clip->Name() == clipName) return {variation, int32_t(i)};
    }
    return {};
}

// Loading

// A clip may have been given back behind the group's back, as happens when a map ends.
bool ZoAudioGroup::NeedsUpdate() const {
    return _need_update || std::ranges::any_of(_readyVariations, [](const Handle<ZoAudioClip>& variation) {
               return !variation || !variation->clip;
           });
}

void ZoAudioGroup::FillVariations() {
    // Both lists keep the order of _variations, and dead handles land in neither.
    _readyVariations.clear();
    _emptyVariations.clear();
    for (const Handle<ZoAudioClip>& variation : _variations)
        if (variation) (variation->clip ? _readyVariations : _emptyVariations).push_back(variation);
}

void ZoAudioGroup::CheckVariations(bool load_empty_variations) {
    if (!NeedsUpdate()) return;
    FillVariations();
    // Somebody still has to load them.
    _need_update = !load_empty_variations && !_emptyVariations.empty();
    if (!load_empty_variations) return;
    // A load can outlast the group, so its callback holds a handle and looks whether the group is
    // still there.
    const Handle<ZoAudioGroup> self(this);
    for (const Handle<ZoAudioClip>& variation : std::vector(_emptyVariations)) {
        const auto loaded = [self] {
            if (self) self->_need_update = true;
        };
        variation->LoadAsync(loaded, MapState::Both).Forget();
    }
}

void ZoAudioGroup::ForceLoad() {
    // Without the flag, CheckVariations could return before it looks for empty variations.
    _need_update = true;
    CheckVariations(true);
}

Task<> ZoAudioGroup::LoadClipsAsync(CancellationToken cancellationToken, bool logEmpty) {
    if (!NeedsUpdate()) co_return;
    _need_update = false;
    FillVariations();
    if (logEmpty && !_emptyVariations.empty()) {
        zoLog::Warn(this, "Sounds variations in group " + Name() +
                              " not prewarmed. This may be normal, if you are using lazy loading ...");
    }
    // The lists may be sorted anew during a wait, so the loop walks a copy and tests each handle
    // again. Waits follow one another: three slow clips can take 3 * 20 seconds.
    for (const Handle<ZoAudioClip>& variation : std::vector(_emptyVariations)) {
        if (!variation) continue;
        try {
            co_await variation->LoadAsync({}, MapState::Both).Within(ZoAudioClip::LoadTimeout, TimeKind::Game);
        } catch (const TimeoutError&) { // it goes on alone
        }
        if (cancellationToken.IsCancelled()) break;
    }
    // Makes the next pick sort again and find what has arrived.
    _need_update = true;
}

Task<> ZoAudioGroup::LoadVariationsAsync(MapState mapState) {
    if (PlatformHelper::IsReplayChecker) co_return;
    for (const Handle<ZoAudioClip>& variation : std::vector(_variations))
        if (variation && !variation->clip) co_await variation->LoadAsync({}, mapState);
    _need_update = true;
}

bool ZoAudioGroup::AllVariationsLoaded() {
    // With false this asks without starting a load. A group that has no variations counts as
    // loaded.
    CheckVariations(false);
    return _emptyVariations.empty();
}

void ZoAudioGroup::Release() {
    // A clip last picked at second 1000 stays until 1300.
    if (do_not_release || Time::RealExact() - lastPlayingTime < TIME_TO_RELEASE) return;
    for (const Handle<ZoAudioClip>& variation : _variations)
        if (variation) variation->Release();
    _need_update = true;
}

} // namespace orvanta
