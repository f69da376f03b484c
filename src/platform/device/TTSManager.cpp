/*
 * Turns a line of dialog into speech: the text is cleaned, signed and posted to a service, and the
 * clip that comes back is played while other sounds are turned down. LoadClipAndPlay drives this
 * path through CreateClipRequest, LoadAudioClip and PlayClip, and ControlIsPlaying then waits for
 * the end of the sound. Two cancellation sources, one for the load and one for the watcher, let a
 * newer line or a stop end what is under way. The last key, current request and source are shared
 * by these steps, so old work is stopped before they are replaced.
 */
#include "platform/device/TTSManager.h"

#include "assets/resources/ResourcesQuality.h"
#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/CryptoUtils.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/WebRequest.h"
#include "engine/world/AudioClip.h"
#include "engine/world/AudioSource.h"
#include "localisation/L10N.h"
#include "localisation/LocaleManager.h"
#include "platform/account/UserInfo.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/queue/SyncQueue.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoText.h"
#include "visuals/audio/ZoAudioSource.h"

namespace orvanta {

using Audio = MasterAudioHelper;

static constexpr std::string_view EndOfTag = "##";

TTSManager::~TTSManager() = default;

// ---- What is spoken

static std::string WithSpokenTimes(std::string text) { // "#@1700000000##" becomes how long it is to that moment
    // It goes from the last tag to the first: a replacement changes the length only from its start
    // on, so the places still to be searched stay right.
    for (size_t start = text.rfind("#@"); start != std::string::npos; start = text.rfind("#@", start - 1)) {
        // The search for the end begins at start + 3, so at least one character must stand between
        // the marks. A tag without an end stays in the text.
        if (const size_t end = text.find(EndOfTag, start + 3); end != std::string::npos) {
            // What can't be read as a number counts as 0, and then the whole tag is replaced by
            // nothing.
            const int32_t at = Strings::ParseInt(text.substr(start + 2, end - start - 2)).value_or(0);
            const std::string spoken =
                at < 1 ? ""
                       : FormUtility::FormatSecondsTwoMaxNoZeros(std::abs(Holder::SyncQueue->secondsFrom(at)),
                                                                 /*fullName=*/true, /*includeSeconds=*/false);
            // The sign of the distance is dropped before this, so a moment 2 hours ago and one 2
            // hours ahead are spoken alike. Seconds are left out.
            text.replace(start, end + EndOfTag.size() - start, spoken);
        }
        // At 0 the next start - 1 would wrap round to the largest size_t, and the search would
        // begin again at the end of the text.
        if (start == 0) break;
    }
    return text;
}

// For "Duru:##Hello" end is 4, so the first 7 characters, "Duru:##", are taken as the speaker. The
// mark counts only on the first line: if a line break comes before it, the text is returned
// unchanged.
static std::string WithoutSpeaker(const std::string& text) { // of "Duru:##Hello"
    const size_t end = text.find(":##");
    const size_t line = text.find('\n');
    if (end == std::string::npos || line < end) return text;
    return Strings::Replace(text, text.substr(0, end + 3), "");
}

// The times go first, while their marks are whole. The player's own name gives way to a general
// word, so the spoken text, and the signature made from it, don't depend on that name. An empty
// name is passed over, as there is nothing to look for.
std::string TTSManager::CleanText(std::string text) {
    text = WithSpokenTimes(std::move(text));
    if (const std::string name(Holder::UserInfo->userName()); !name.empty())
        text = Strings::Replace(text, name, L10N::GetLocalizedL10NInfo("sqmrlv_commander"));
    return ZoText::RemoveColorTags(WithoutSpeaker(text));
}

std::string TTSManager::ClipRequestDto::ToJson() const {
    return Json::Write(New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{
        {"text", Text}, {"code", Code}, {"profile", Profile}, {"lang", Lang}, {"format", Format}, {"sig", Signature}}));
}

// The speaker is cut here too, for those who build a request without CleanText. The signature is
// left empty at first, because it is computed from the finished fields.
TTSManager::ClipRequest::ClipRequest(std::string text, std::string code, std::string profile, std::string lang)
    : Dto{WithoutSpeaker(text), std::move(code), std::move(profile), std::move(lang), "mp3", ""} {
    const std::string secret(ConfigConstants::tts_secret);
    // The fields are joined in this order without separators, and the secret comes last. The body
    // carries the digest but not the secret, so a change to a field, its order or the format gives
    // another signature and another address.
    Dto.Signature =
        CryptoUtils::GetMd5HexDigestFromString(Dto.Text + Dto.Code + Dto.Profile + Dto.Lang + Dto.Format + secret);
}

// Code "a1" and locale "en" give "a1en". Text and profile have no part in the key: two requests
// with the same code and language count as the same line.
std::string TTSManager::ClipRequest::GetKeyByCodeAndLocale(std::string_view code, std::string_view locale) {
    return std::string(code) + std::string(locale);
}

std::string TTSManager::ClipRequest::Address() const {
    return Format("{0}/{1}.{2}", std::string(ConfigConstants::tts_route), Dto.Signature, Dto.Format);
}

Ref<TTSManager::ClipRequest> TTSManager::CreateClipRequest(std::string text, std::string code, std::string profile) {
    text = CleanText(std::move(text));
    // Asking for a request already silences the current line, even if the caller never plays the
    // new one.
    StopLoadingAndPlaying();
    // An empty profile becomes plain "jane", while a named one gets the game's name after an
    // underscore, as in "narrator_" and that name.
    profile = profile.empty() ? std::string(Jane) : profile + "_" + std::string(GlobalConstants::GAME_NAME_SMALL);
    return New<ClipRequest>(std::move(text), std::move(code), std::move(profile),
                            Holder::LocaleManager->GetCurrentLocale());
}

// ---- Loading and playing

Task<Handle<AudioClip>> TTSManager::LoadAudioClip(Ref<ClipRequest> request, CancellationToken cancellationToken) {
    // Null is the answer for each failure here, so callers need only one check.
    if (std::string(ConfigConstants::tts_route).empty()) co_return nullptr; // There is no such service.
    const std::string address = request->Address();
    try {
        WebRequest web("POST", address);
        const std::string body = request->Dto.ToJson();
        web.SetHeader("Content-Type", "application/json");
        web.SetBody(Bytes(body.begin(), body.end()));
        zoLog::Debug("TTSManager", "Sending TTS request");
        co_await web.Send(cancellationToken);
        zoLog::Debug("TTSManager", "Received TTS response");
        // The result is checked before the data is taken, so the body of a failed answer is never
        // decoded as sound.
        if (web.Result() != WebResult::Success) {
            zoLog::Warn("TTSManager", Format("Error while downloading tts clip {0}: {1}", address, web.Error()));
            co_return nullptr;
        }
        zoLog::Debug("TTSManager", "Parsing audio data");
        const Handle<AudioClip> clip = co_await AudioClip::Decode(request->GetKey(), web.TakeData());
        if (!clip) zoLog::Warn("TTSManager", "Can't get content from audio clip data!");
        co_return clip;
    } catch (const CancelledError&) {
    } catch (const std::exception& error) {
        zoLog::Warn("TTSManager", Format("Error receiving tts {0}", error.what()));
    }
    co_return nullptr;
}

// Sounds that are off, an empty text or an empty code are answered with false at once. A line
// whose key was played last is passed over without an event, until ResetLastPlayedClipInfo is
// called.
Task<> TTSManager::LoadClipAndPlay(std::string text, std::string code, std::string profile) {
    if (!Holder::ResourcesQuality->Current().IsSoundsOn() || text.empty() || code.empty()) {
        SoundPlayed(false);
        co_return;
    }
    if (_lastPlayedKey == ClipRequest::GetKeyByCodeAndLocale(code, Holder::LocaleManager->GetCurrentLocale()))
        co_return;
    const Ref<ClipRequest> request = CreateClipRequest(std::move(text), std::move(code), std::move(profile));
    _currentClipRequestData = request;
    // This must come after CreateClipRequest, which cancels whatever _loading holds and would
    // otherwise cancel this load too.
    _loading = CancellationSource::Create();
    // The token is kept locally, since _loading may belong to a newer line after the wait. It
    // tells whether this very load was cancelled.
    const CancellationToken token = _loading.Token();
    const Handle<AudioClip> clip = co_await LoadAudioClip(request, token);
    if (token.IsCancelled() || !clip)
        SoundPlayed(false);
    else
        PlayClip(*request, clip);
}

void TTSManager::PlayClip(const ClipRequest& request, const Handle<AudioClip>& clip) {
    zoLog::Debug("TTSManager", Format("Playing tts clip {6} of length {0}, samples: {1}, channels: {2}, frequency: "
                                      "{3}, loadType: {4}, loadState: {5}",
                                      clip->Length(), clip->Samples(), clip->Channels(), clip->Frequency(),
                                      clip->LoadType(), clip->LoadState(), request.Dto.Code));
    // The old sound is stopped by its own key, so this has to happen before the key is
    // overwritten.
    if (_source && _source->IsPlaying() && !_lastPlayedKey.empty()) Audio::StopSound2D(_lastPlayedKey);
    _lastPlayedKey = request.GetKey();
    _source = Audio::PlayNewSound2D(_lastPlayedKey, clip, /*manually=*/false, Audio::GetTtsMixerGroup());
    // Without a source the method leaves before the fade, so the other sounds keep their volume.
    if (!_source) return SoundPlayed(false);
    if (_source->audioSource) _source->audioSource->SetVolume(Volume);
    Audio::FadeAllSoundsExceptTtsToVolume(SoundsFadeOutValue, SoundsFadeOutTime);
    // The watcher of an earlier clip ends before the new one starts, or it could turn the other
    // sounds up in the middle of this line.
    _playing.Cancel();
    _playing = CancellationSource::Create();
    ControlIsPlaying(_source, _playing.Token()).Forget();
}

// It holds its own source: by the time it wakes, the next line may play.
Task<> TTSManager::ControlIsPlaying(Handle<ZoAudioSource> source, CancellationToken token) {
    while (!token.IsCancelled() && source && source->IsPlaying()) co_await Frame::Next();
    // The loop ends on a cancel as well as at the end of the sound, so the two are told apart
    // here. A cancelled watcher neither fades nor reports: that is left to whoever cancelled it.
    if (token.IsCancelled()) {
        if (source && source->IsPlaying()) source->Stop(/*forceRelease=*/true);
        co_return;
    }
    Audio::FadeAllSoundsExceptTtsToVolume(1, SoundsFadeInTime);
    SoundPlayed(true);
}

// The members are emptied before their old contents are cancelled or stopped, so code woken by
// that finds no old state in them. The watcher won't restore the volume once it is cancelled, so
// this is done here.
void TTSManager::StopLoadingAndPlaying() {
    std::exchange(_playing, {}).Cancel();
    Audio::FadeAllSoundsExceptTtsToVolume(1, SoundsFadeInTime);
    std::exchange(_loading, {}).Cancel();
    if (const Handle<ZoAudioSource> source = std::exchange(_source, {}); source && source->IsPlaying())
        source->Stop(/*forceRelease=*/true);
    // The request itself is kept, so a later stop by its code still matches.
    if (_currentClipRequestData) Audio::StopSound2D(_currentClipRequestData->GetKey());
}

// The code is joined with the present language, so a line that was requested before a change of
// language does not match.
void TTSManager::StopLoadingAndPlayingByCode(std::string_view code) {
    if (_currentClipRequestData &&
        _currentClipRequestData->GetKey() ==
            ClipRequest::GetKeyByCodeAndLocale(code, Holder::LocaleManager->GetCurrentLocale()))
        StopLoadingAndPlaying();
}

} // namespace orvanta
