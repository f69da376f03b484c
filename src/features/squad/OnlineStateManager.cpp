/*
 * Holds the last known online state of each player and lays our own unconfirmed changes over it. A
 * state enters through UpdateOnlineState, which checks its version; a change enters through
 * PatchOnlineState as a difference under a token, and reading a number adds the sum of these
 * differences to what was received. Both ways end in SetDirty, which collects names until
 * NotifyIfDirty tells the listeners. Questions about live battles are answered from the same
 * records, by comparing an end time with the server's clock.
 */
#include "features/squad/OnlineStateManager.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Random.h"
#include "engine/base/text/Strings.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

static int32_t Sum(int32_t a, int32_t b) { // wraps: others write these numbers
    // Signed overflow is undefined in C++, while unsigned numbers wrap, so the addition is done
    // there.
    return static_cast<int32_t>(static_cast<uint32_t>(a) + static_cast<uint32_t>(b));
}

// One player

Dictionary* OnlineAndVersion::ReadOnlineSection(std::string_view p1) const {
    return online ? (*online)[p1].AsDictionary() : nullptr;
}

int32_t OnlineAndVersion::ReadOnlineState(std::string_view p1, std::string_view p2, int32_t defaultValue) const {
    if (!online) return defaultValue;
    const Dictionary* section = ReadOnlineSection(p1);
    const Value* stored = section ? section->Find(p2) : nullptr;
    // A key that is there but holds no whole number reads as 0; defaultValue is for a missing key.
    // A patch is then added to either.
    const int32_t value = stored ? Strings::ParseInt(stored->ToText()).value_or(0) : defaultValue;
    const auto patch = _fullPatch.find(p1);
    if (patch == _fullPatch.end()) return value;
    const auto difference = patch->second.find(p2);
    return difference != patch->second.end() ? Sum(value, difference->second) : value;
}

// Gives the text as received: patches are numbers and aren't applied here.
std::string OnlineAndVersion::ReadOnlineStateString(std::string_view p1, std::string_view p2,
                                                    std::string_view defaultValue) const {
    const Dictionary* section = ReadOnlineSection(p1);
    const Value* stored = section ? section->Find(p2) : nullptr;
    return stored ? stored->ToText() : std::string(defaultValue);
}

std::string OnlineAndVersion::PatchOnlineState(std::string_view p1, std::string_view p2, int32_t patchValue,
                                               std::string token) {
    if (token.empty()) token = GenerateToken();
    int32_t& difference = _patches[token][std::string(p1)][std::string(p2)];
    // ~x + 1 is -x, so this is patchValue plus the token's old difference minus what is read now.
    // With 3 received, 5 gives 2; then 6 under the same token gives 6 + 2 - 5 = 3, and 3 + 3 reads
    // as 6. Differences of other tokens stay, as they are already part of the value read.
    difference = Sum(Sum(patchValue, difference), Sum(~ReadOnlineState(p1, p2, 0), 1));
    UpdateFullPatch();
    return token;
}

void OnlineAndVersion::ResetPatch(std::string_view token) {
    if (token.empty()) return;
    // std::map takes a string_view for find, but for erase by key not before C++23, hence the
    // iterator.
    if (const auto patch = _patches.find(token); patch != _patches.end()) _patches.erase(patch);
    UpdateFullPatch();
}

// Doesn't mark the player as changed; the manager's ClearPatch and UpdateOnlineState do that
// afterwards.
void OnlineAndVersion::ClearPatch() {
    _patches.clear();
    _fullPatch.clear();
    _resetPatchesOnNextOnlineUpdate = false;
}

void OnlineAndVersion::ResetPatchesIfNeeded() {
    if (_resetPatchesOnNextOnlineUpdate) ClearPatch();
}

bool OnlineAndVersion::HasPatchOf(std::string_view token, std::string_view section) const {
    const auto patch = _patches.find(token);
    return patch != _patches.end() && patch->second.contains(section);
}

// Rebuilt from all tokens rather than adjusted, so that dropping a token takes out exactly its
// share. Number reads use this sum, so a change to _patches has to end here, or clear both as
// ClearPatch does.
void OnlineAndVersion::UpdateFullPatch() {
    _fullPatch.clear();
    for (const auto& [token, patch] : _patches)
        for (const auto& [p1, section] : patch)
            for (const auto& [p2, difference] : section) {
                int32_t& sum = _fullPatch[p1][p2];
                sum = Sum(sum, difference);
            }
    OnlineStateManager::Instance().SetDirty(name);
}

// Others seed the shared generator, and a token that comes again would end the wrong donation.
std::string OnlineAndVersion::GenerateToken() {
    static SeededRandom random;
    static constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
    std::string token;
    for (int32_t i = 0; i < TOKEN_LENGTH; ++i) token += letters[random.Next(static_cast<int32_t>(letters.size()))];
    return token;
}

// All players

Ref<OnlineAndVersion> OnlineStateManager::GetOnline(std::string_view name) const {
    const auto found = name.empty() ? _onlines.end() : _onlines.find(name);
    return found != _onlines.end() ? found->second : nullptr;
}

Ref<OnlineAndVersion> OnlineStateManager::GetOnlineByNameOrUid(std::string_view name, std::string_view uid) const {
    const Ref<OnlineAndVersion> named = GetOnline(name);
    return named ? named : GetOnline(uid);
}

Ref<OnlineAndVersion> OnlineStateManager::OurRecord() const {
    // The rules run for a server, which keeps the records itself.
    if (!Holder::UserInfo) return nullptr;
    return GetOnlineByNameOrUid(Holder::UserInfo->userName(), Holder::UserInfo->uniqueIdentifier());
}

// Dirty is left as it was, so a pending round still ends with NotifyOnlineChecked, without names.
void OnlineStateManager::Forget() {
    _onlines.clear();
    _uidsChanged.clear();
}

void OnlineStateManager::UpdateOnlineState(std::string_view onlineName, Ref<Dictionary> onlineState,
                                           int32_t onlineVersion, bool force) {
    if (!onlineState) return zoLog::Warn(this, "Online data is null! Uid is " + std::string(onlineName));
    if (onlineName.empty()) return zoLog::Warn(this, "Online name is null!");
    Ref<OnlineAndVersion>& record = _onlines[std::string(onlineName)];
    if (!record) record = New<OnlineAndVersion>();
    // An equal version is refused too. A first state passes with any version, and a forced one may
    // set the version back: forced to 4 after 5, a plain 5 is accepted again.
    if (record->online && record->online_version >= onlineVersion && !force) return;
    // Comes after the check, so that a refused state leaves the patches and their pending reset as
    // they are.
    record->ResetPatchesIfNeeded();
    record->online = std::move(onlineState);
    record->online_version = onlineVersion;
    record->name = onlineName;
    SetDirty(onlineName);
}

int32_t OnlineStateManager::ReadOnlineState(std::string_view uid, std::string_view p1, std::string_view p2,
                                            int32_t defaultValue) const {
    const Ref<OnlineAndVersion> record = GetOnline(uid);
    return record ? record->ReadOnlineState(p1, p2, defaultValue) : defaultValue;
}

int32_t OnlineStateManager::ReadOnlineStateAllUids(std::string_view p1, std::string_view p2) const {
    int32_t sum = 0;
    for (const auto& [name, record] : _onlines) sum = Sum(sum, record->ReadOnlineState(p1, p2, 0));
    return sum;
}

// For an unknown player nothing is patched and the token comes back as given, perhaps empty.
std::string OnlineStateManager::PatchOnlineState(std::string_view uid, std::string_view p1, std::string_view p2,
                                                 int32_t patchValue, std::string token) {
    const Ref<OnlineAndVersion> record = GetOnline(uid);
    return record ? record->PatchOnlineState(p1, p2, patchValue, std::move(token)) : token;
}

void OnlineStateManager::ResetPatch(std::string_view name, std::string_view token) {
    if (const Ref<OnlineAndVersion> record = GetOnline(name)) record->ResetPatch(token);
}

void OnlineStateManager::ClearPatch() {
    for (const auto& [name, record] : _onlines) {
        record->ClearPatch();
        SetDirty(name);
    }
}

void OnlineStateManager::SetResetPatches() {
    for (const auto& [name, record] : _onlines) record->SetResetPatches();
}

bool OnlineStateManager::HasDonatedUnitsSectionInPatch(std::string_view name, std::string_view token) const {
    const Ref<OnlineAndVersion> record = GetOnline(name);
    return record && record->HasPatchOf(token, "dntu");
}

void OnlineStateManager::SetDirty(std::string_view uid) {
    Dirty = true;
    if (std::ranges::find(_uidsChanged, uid) == _uidsChanged.end()) _uidsChanged.emplace_back(uid);
}

void OnlineStateManager::NotifyIfDirty() {
    if (!Dirty) return;
    // Handlers may add names.
    for (size_t i = 0; i < _uidsChanged.size(); ++i) {
        // SetDirty in a handler may grow the vector and move its strings, hence the index and the
        // copy. A name added this way is told in the same round; one that is still listed isn't
        // added twice, so a handler may mark its own player without an endless loop.
        const std::string name = _uidsChanged[i];
        OnlineChanged(name);
    }
    _uidsChanged.clear();
    // Reset before the last event, so that what its handlers change is kept for the next call.
    Dirty = false;
    NotifyOnlineChecked();
}

// Live battles: "w" and "dw" attack and defence, "sw" and "sdw" the same in a squad war, "cl" the invasion campaign

bool OnlineAndVersion::IsLiveReplayAvailableForSection(std::string_view section) const {
    // The end itself no longer counts: with "t" at 1001 a battle is live at second 1000 and over
    // at 1001. A missing "t" reads as 0.
    return Holder::SyncQueue->ServerTimeSec() < ReadOnlineState(section, "t", 0);
}

static bool IsAnyLive(const Ref<OnlineAndVersion>& record, std::initializer_list<std::string_view> sections) {
    return record && record->online && std::ranges::any_of(sections, [&](std::string_view section) {
               return record->IsLiveReplayAvailableForSection(section);
           });
}

bool OnlineStateManager::IsAttackerSection(std::string_view section) {
    return section == "w" || section == "sw" || section == "cl";
}

// campaign overrides the other two, so a campaign battle has no defence section.
std::string_view OnlineStateManager::GetLiveBattleSection(bool squadwar, bool attacker, bool campaign) {
    if (campaign) return "cl";
    if (squadwar) return attacker ? "sw" : "sdw";
    return attacker ? "w" : "dw";
}

std::string OnlineStateManager::GetLiveBattleSectionForUid(std::string_view name, std::string_view uid) const {
    const Ref<OnlineAndVersion> record = GetOnlineByNameOrUid(name, uid);
    // The first live one in this order wins: plain battles before the squad war, and the campaign
    // last.
    for (const char* section : {"w", "dw", "sw", "sdw", "cl"})
        if (IsAnyLive(record, {section})) return section;
    return {};
}

Ref<InstantReplayData> OnlineStateManager::GetInstantReplaySubscribeData(std::string_view subscriberName,
                                                                         std::string_view subscriberUid,
                                                                         std::string_view section) const {
    const Ref<OnlineAndVersion> record = GetOnlineByNameOrUid(subscriberName, subscriberUid);
    if (section.empty() || !IsAnyLive(record, {section})) return nullptr;
    auto data = New<InstantReplayData>();
    data->Ident = record->ReadOnlineStateString(section, "i", "");
    data->EndTS = record->ReadOnlineState(section, "t", 0);
    data->Attacker = record->name;
    data->Defender = record->ReadOnlineStateString(section, "n", "");
    // "n" names the opponent. In "dw" and "sdw" the record's player defends, so the two change
    // places.
    if (!IsAttackerSection(section)) std::swap(data->Attacker, data->Defender);
    return data;
}

// A live attack hides a defence that runs at the same time.
Ref<InstantReplayData> OnlineStateManager::GetInstantReplaySquadwarData(std::string_view name,
                                                                        std::string_view uid) const {
    const Ref<InstantReplayData> attack = GetInstantReplaySubscribeData(name, uid, "sw");
    return attack ? attack : GetInstantReplaySubscribeData(name, uid, "sdw");
}

bool OnlineStateManager::IsLiveReplaySquadwarAvailableForAttacker(std::string_view name, std::string_view uid) const {
    return IsAnyLive(GetOnlineByNameOrUid(name, uid), {"sw"});
}
bool OnlineStateManager::IsLiveReplaySquadwarAvailableForDefender(std::string_view name, std::string_view uid) const {
    return IsAnyLive(GetOnlineByNameOrUid(name, uid), {"sdw"});
}
bool OnlineStateManager::IsSquadwarLiveReplayAvailable(std::string_view name, std::string_view uid) const {
    return IsAnyLive(GetOnlineByNameOrUid(name, uid), {"sw", "sdw"});
}
bool OnlineStateManager::IsLiveReplayAvailableForDefender(std::string_view name, std::string_view uid) const {
    return IsAnyLive(GetOnlineByNameOrUid(name, uid), {"dw", "sdw"});
}
bool OnlineStateManager::IsAnyLiveReplayAvailable(std::string_view name, std::string_view uid) const {
    return IsAnyLive(GetOnlineByNameOrUid(name, uid), {"w", "dw", "sw", "sdw", "cl"});
}

} // namespace orvanta
