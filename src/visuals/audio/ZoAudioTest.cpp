/*
 * Drives the audio manager, its playlists and the music controllers frame by frame, mostly with
 * made-up tones, and checks what sounds, how loud, and when players come back. The fixture
 * registers the manager with the static holder and the helper, then sets the battle state; tests
 * about loading change to the builder state themselves. Time passes through Run in steps of a
 * tenth of a second, so the expected values are sums of steps, clip lengths and fades. Switches
 * and mixer levels can outlive a test, so tests that change them set them back or rely on the
 * fixture.
 */
#include "app/root/AppGlobalState.h"
#include "engine/world/AudioClip.h"
#include "engine/world/AudioMixer.h"
#include "engine/world/AudioSource.h"
#include "engine/world/SoundWorld.h"
#include "model/world/LibModel.h"
#include "platform/links/LaunchOptions.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/pools/MasterAudioConstants.h"
#include "render/pools/MasterAudioHelper.h"
#include "ui/forms/UiFormsTest.h"
#include "visuals/audio/BattleMusicController.h"
#include "visuals/audio/BuilderMusicController.h"
#include "visuals/audio/MusicManager.h"
#include "visuals/audio/PlaySoundFader.h"
#include "visuals/audio/WebSoundController.h"
#include "visuals/audio/ZoAudioAutoDisableManualSoundMgr.h"
#include "visuals/audio/ZoAudioClip.h"
#include "visuals/audio/ZoAudioGroup.h"
#include "visuals/audio/ZoAudioManager.h"
#include "visuals/audio/ZoAudioSource.h"
#include "visuals/audio/ZoMusicClip.h"
#include "visuals/audio/ZoPlaylist.h"

namespace orvanta {
namespace {

class ZoAudioTest : public UiFormsTest { // the game's audio manager, with sounds of the test beside its own
protected:
    ZoAudioTest() {
        StaticDependenciesHolder::AudioManager = manager;
        StaticDependenciesHolder::LaunchOptions = Service<LaunchOptions>();
        MasterAudioHelper::SetZoAudioManager(&manager);
        // Here sounds play at once or not at all.
        state.AppState = AppState::Battle;
        Frames(2);
        manager.SetMusicOnOff(true); // Another test may have left it off.
    }
    ~ZoAudioTest() override {
        MasterAudioHelper::SetZoAudioManager(nullptr);
        StaticDependenciesHolder::AudioManager.Clear();
        StaticDependenciesHolder::LaunchOptions.Clear();
    }
    static Handle<AudioClip> Tone(std::string name, float seconds) {
        // A thousand samples make a second: a tone of 2 seconds has 2000 of them. The length is
        // exact, so the tests can count on when it ends.
        return AudioClip::FromSamples(std::move(name), std::vector<float>(size_t(seconds * 1000), 0.5f), 1, 1000);
    }
    ZoAudioGroup& Sound(std::string_view name, float seconds) {
        // The group is made if the manager has none of this name, so a test may use names that no
        // asset has.
        ZoAudioGroup& group = *manager.GetAudioGroup(name, true, true);
        group.CreateVariation(Tone(std::string(name), seconds), {});
        return group;
    }
    void Run(float seconds) {
        // The small threshold swallows the rounding error of repeated subtraction: Run(0.5f) takes
        // five frames, not six. A time that is no multiple of 0.1 is rounded up to the next frame.
        for (; seconds > 0.001f; seconds -= 0.1f) Frame(0.1f);
    }

    AppGlobalState& state = Service<AppGlobalState>();
    ZoAudioManager& manager = Service<ZoAudioManager>();
    SceneObject& place = SceneObject::Create("place");
};

} // namespace

TEST_F(ZoAudioTest, APlayerComesBackWhenItsSoundHasEnded) {
    Sound("shot", 2).instancesMaxCount = 2;
    // The players come back also while the game is paused.
    Time::SetScale(0);
    const auto play = [this] {
        return manager.Play("shot", &place.GetTransform(), false, {}, -1, false, false, false, {});
    };
    // The first play starts the interval of 0.1 seconds in which the same name is refused,
    // although the limit of two is not yet reached. After 0.2 seconds a second one may begin.
    const Handle<ZoAudioSource> first = play();
    ASSERT_TRUE(first);
    EXPECT_EQ(first->GetTransform().Parent(), &place.GetTransform());
    EXPECT_FALSE(play()) << "in the same moment";
    Run(0.2f);
    EXPECT_TRUE(play());
    Run(0.2f);
    EXPECT_FALSE(play()) << "two are enough";
    EXPECT_EQ(ZoAudioManager::GetCurrentlyPlayingSounds(), 2);
    // A player is kept for the clip's 2 seconds and half a second more. The second play began at
    // 0.2, so its player is due at about 2.7; the clock now stands at 2.9.
    Run(2.5f);
    // Idle players hang on the manager again, so the parent shows that this one was taken back.
    EXPECT_EQ(first->GetTransform().Parent(), &manager.GetTransform());
    EXPECT_TRUE(play());
    manager.StopAllSounds(&place.GetTransform());
    EXPECT_FALSE(ZoAudioManager::SoundIsPlaying("shot"));

    // What hangs on an object that is switched off is over.
    Run(0.2f);
    EXPECT_TRUE(play());
    // The player hangs below this object and is switched off with it; its OnDisable stops the
    // one-shot at once, without a frame in between.
    place.SetActive(false);
    EXPECT_EQ(ZoAudioManager::GetCurrentlyPlayingSounds(), 0);
    place.SetActive(true);

    // What hangs on an object goes with it.
    Run(0.2f);
    // This player is destroyed together with its parent, so its handle turns empty. The count of
    // playing sounds must fall in this case too, or the name would stay blocked at its limit.
    const Handle<ZoAudioSource> last = play();
    DestroyObject(&place);
    Run(0.2f);
    EXPECT_FALSE(last);
    EXPECT_EQ(ZoAudioManager::GetCurrentlyPlayingSounds(), 0);
}

TEST_F(ZoAudioTest, ALimitedSoundIsHeardAgainWhenItHasEnded) {
    Sound("hit", 0.5f).instancesMaxCount = 1;
    // The clip of 0.5 seconds keeps its player for 1 second. At 0.2 the start interval is over, so
    // it is the limit that refuses; at 1.4 the place is free. The second round shows that the
    // count really went down.
    for (int32_t round = 0; round < 2; ++round) {
        EXPECT_TRUE(manager.PlayAtPoint("hit", {}, {}, -1, false)) << round;
        Run(0.2f);
        EXPECT_FALSE(manager.PlayAtPoint("hit", {}, {}, -1, false)) << "one is enough";
        Run(1.2f);
    }
}

TEST_F(ZoAudioTest, WhoHoldsAPlayerStopsAndReleasesIt) {
    Sound("ray", 0.5f);
    ZoAudioSource* ray = manager.PlaySoundManually("ray", &place.GetTransform(), false);
    // The clip ended long ago, but a held player has no timer and stays where it is. Stop(false)
    // silences it without giving it back, so its name still counts as playing.
    Run(2);
    ray->Stop(false);
    EXPECT_TRUE(ZoAudioManager::SoundIsPlaying("ray")) << "it still hangs there";
    MasterAudioHelper::StopSoundByPtr(ray);
    // This call comes once too often.
    MasterAudioHelper::StopSoundByPtr(ray);
    Run(0.2f);
    std::set<ZoAudioSource*> players;
    // Had the second release put the player into the pool again, it would be handed out twice and
    // the set would hold fewer than 12.
    for (int32_t i = 0; i < 12; ++i) players.insert(manager.GetSourceFromPool());
    EXPECT_EQ(players.size(), 12u) << "one player in two hands";

    ray = manager.PlaySoundAtPointManually("ray", {1, 2, 3});
    EXPECT_EQ(ray->GetTransform().Position(), Vector3(1, 2, 3));
    // From here the helper watches the held player and ends it after its clip: at 0.3 of 0.5
    // seconds it still plays, at 0.7 it has been given back.
    AutoDisableManualSoundHelper::Registry(*ray);
    Run(0.3f);
    EXPECT_TRUE(ray->IsPlaying());
    Run(0.4f);
    EXPECT_FALSE(ZoAudioManager::SoundIsPlaying("ray"));
}

TEST_F(ZoAudioTest, ASoundChoosesAmongItsLoadedClips) {
    ZoAudioGroup& group = Sound("steps", 1);
    // Without chance the clips come in the order they were added and start over after the last.
    // The one without a file is passed over, so the fourth pick is the first clip again.
    group.random = false;
    group.CreateVariation(Tone("b", 1), {});
    group.CreateVariation(Tone("c", 1), {});
    group.CreateVariation("no such file", "missing");
    std::string order;
    for (int32_t i = 0; i < 4; ++i) order += group.Clip()->Name() + " ";
    EXPECT_EQ(order, "steps b c steps ");
    // An index outside the range is clamped to the loaded clips, not wrapped: 7 gives the last of
    // the three, where a remainder would give the second.
    EXPECT_EQ(group.Clip(7)->Name(), "c");
    EXPECT_EQ(group.Clip(-2)->Name(), "steps");
    EXPECT_EQ(group.FindClip("b").Index, 1);
    EXPECT_EQ(group.FindClip("missing").Clip, nullptr);

    // This is too early.
    group.Release();
    EXPECT_TRUE(group.Clip());
    // The same call that kept the clips a moment ago drops them 301 seconds later, so the group
    // goes by the clock.
    time.Move(301);
    group.Release();
    EXPECT_FALSE(group.Clip());
}

TEST_F(ZoAudioTest, OnTheBaseASoundLoadsWhenItIsPlayed) {
    state.AppState = AppState::Builder;
    EXPECT_FALSE(manager.SoundLoaded("gui.open"));
    // Group and variation are joined with a dot, and in this state the sound may start some frames
    // after the call.
    MasterAudioHelper::Play2DSound("gui", "open");
    EXPECT_TRUE(FramesUntil([] { return ZoAudioManager::SoundIsPlaying("gui.open"); }));

    // A player that was given back while its clip loaded belongs to others.
    ZoAudioSource* star = manager.PlaySoundManually2D("gui.star");
    MasterAudioHelper::StopSoundByPtr(star);
    EXPECT_TRUE(FramesUntil([this] { return manager.SoundLoaded("gui.star"); }));
    // A few more frames give the finished load its chance to start the sound by mistake. The stop
    // changed the player's play number, so the load has to end quietly.
    Frames(5);
    EXPECT_FALSE(ZoAudioManager::SoundIsPlaying("gui.star"));
}

TEST_F(ZoAudioTest, ASoundWhoseClipsWereGivenBackLoadsThemAgain) {
    ZoAudioGroup& star = *manager.GetAudioGroupForPrewarm("gui.star");
    star.Prewarm();
    ASSERT_TRUE(FramesUntil([&star] { return star.Clip() != nullptr; }));
    // Each variation is released directly, not through the group, so the group has to notice by
    // itself that its clips are gone. The change to the builder state then allows it to load
    // before playing.
    for (const Handle<ZoAudioClip>& variation : star.GetClipVariations()) variation->Release();
    state.AppState = AppState::Builder;
    MasterAudioHelper::Play2DSound("gui.star");
    EXPECT_TRUE(FramesUntil([] { return ZoAudioManager::SoundIsPlaying("gui.star"); }));
}

TEST_F(ZoAudioTest, TheInterfaceFindsItsSounds) {
    using Names = MasterAudioConstants;
    for (std::string_view name : {Names::ButtonClick, Names::Open, Names::Close, Names::Star, Names::OpenChest,
                                  Names::CardFlyStart, Names::MessageSent, Names::MessageRecd, Names::LevelUp})
        EXPECT_TRUE(manager.SoundExists("gui." + std::string(name))) << name;
    EXPECT_TRUE(manager.SoundExists("units.ready"));
    EXPECT_TRUE(manager.SoundExists("HQ9_activation"));
    manager.ForceLoadSounds(); // every clip that a sound names is there
    // Groups that are switched off are searched as well, so their clips are checked too.
    const auto groups = manager.GetSceneObject().GetComponentsBelow<ZoAudioGroup>(Search::WithInactive);
    EXPECT_TRUE(FramesUntil(
        [&] { return std::ranges::all_of(groups, [](ZoAudioGroup* group) { return group->AllVariationsLoaded(); }); }));
    for (std::string_view name : {"builder", "ambience", "scan", "battle", "victory", "defeat"}) {
        ZoPlaylist* playlist = manager.GetPlaylist(name);
        ASSERT_TRUE(playlist) << name;
        EXPECT_TRUE(FramesUntil([&] { return playlist->CheckTracks(); })) << name;
    }
}

// ---- Music

namespace {

class ZoPlaylistTest : public ZoAudioTest {
protected:
    ZoPlaylistTest() {
        list.fadeDuration = 0.5f;
        // One pass lasts 9 seconds: A, A again, then B, each 3 seconds long at a full volume of
        // 0.8.
        list.AddTrack(Tone("A", 3), 0.8f, 2);
        list.AddTrack(Tone("B", 3), 0.8f, 1);
    }
    std::string Track() const { return list.CurrentTrack ? list.CurrentTrack->Name() : "none"; }
    static ZoPlaylist& Make() {
        SceneObject& object = SceneObject::Create("list");
        object.AddComponent<AudioSource>();
        return object.AddComponent<ZoPlaylist>();
    }
    // The list must be declared before the source: members are initialised in this order, and the
    // source is looked up on the list's object.
    ZoPlaylist& list = Make();
    AudioSource& source = *list.GetComponent<AudioSource>();
};

} // namespace

TEST_F(ZoPlaylistTest, TracksFollowOneAnotherAndFade) {
    list.Play(true, 1, 0);
    EXPECT_EQ(source.Volume(), 0);
    // Half of the fade of 1 second gives half of the track's volume: 0.8 * 0.5 = 0.4.
    Run(0.5f);
    EXPECT_NEAR(source.Volume(), 0.4f, 0.01f);
    Run(1);
    EXPECT_FLOAT_EQ(source.Volume(), 0.8f);
    std::string order = Track();
    // The samples fall at 1.5, 4.5, 7.5 and 10.5 seconds, in the middle of the three plays and
    // once after the end. They read A, A, B and none.
    for (int32_t i = 0; i < 3; ++i) {
        Run(3);
        order += Track();
    }
    EXPECT_EQ(order, "AABnone");
    EXPECT_FALSE(list.isPlaying());

    list.loop = true;
    // It begins in the middle of the track.
    list.Play(false, 0, 4);
    // A start at 4 seconds skips the first play of A, which takes 3, and lands 1 second into the
    // second.
    EXPECT_FLOAT_EQ(list.PlaybackPosition(), 1);
    list.Stop(false, 0);
    // It would begin too near the track's end for the fade.
    list.Play(true, 2, 5);
    // 5 seconds would land 2 seconds into the second play, leaving 1 second for a fade of 2, so
    // the list begins at 0 instead.
    EXPECT_FLOAT_EQ(list.PlaybackPosition(), 0);
}

TEST_F(ZoPlaylistTest, APlaylistThatComesBackWhileItFadesPlaysOn) {
    list.Play(false, 0, 0);
    Run(1);
    list.Stop(true, 2);
    Run(1);
    // The fade of 2 seconds is half done. One frame changes the volume by 0.04, which is why the
    // tolerance is 0.05.
    EXPECT_NEAR(source.Volume(), 0.4f, 0.05f);
    list.Play(true, 1, 0);
    // The old fade would have ended after 1 of these 2 seconds. It must not stop the list that has
    // been started again.
    Run(2);
    EXPECT_TRUE(list.isPlaying());
    EXPECT_FLOAT_EQ(source.Volume(), 0.8f);
    list.Stop(true, 1);
    Run(1.2f);
    EXPECT_FALSE(list.isPlaying());
}

TEST_F(ZoPlaylistTest, ASinglePieceGoesRoundWithoutABreakUntilItIsStopped) {
    ZoPlaylist& piece = Make();
    // The length is no multiple of a frame. Two whole rounds leave 6.9 - 5.82 = 1.08 seconds;
    // restarts on the next frame would make each round 3.0 seconds long and leave 0.9.
    piece.AddTrack(Tone("C", 2.91f), 0.8f, 1);
    piece.loop = true;
    piece.fadeBetweenTracks = false;
    piece.Play(true, 1, 0);
    Run(7);
    // It began in the first frame. To begin anew it would have waited for the next one each time.
    EXPECT_NEAR(piece.PlaybackPosition(), 6.9f - 2 * 2.91f, 0.01f);
    const AudioSource& itsSource = *piece.GetComponent<AudioSource>();
    EXPECT_FLOAT_EQ(itsSource.Volume(), 0.8f);
    piece.Stop(true, 1);
    Run(0.5f);
    EXPECT_NEAR(itsSource.Volume(), 0.4f, 0.05f);
    Run(0.7f);
    EXPECT_FALSE(piece.isPlaying());
    // A stop that went through its fade must leave nothing behind that keeps the piece from
    // starting again.
    piece.Play(false, 0, 0);
    EXPECT_TRUE(piece.isPlaying());
}

TEST_F(ZoAudioTest, OnTheBaseTwoPlaylistsTakeTurns) {
    const auto loaded = [this] {
        return manager.GetPlaylist("builder")->CheckTracks() && manager.GetPlaylist("ambience")->CheckTracks();
    };
    // The lengths of the tracks are read below, so both lists must be loaded first.
    ASSERT_TRUE(FramesUntil(loaded));
    StaticDependenciesHolder::LibModel = Service<LibModel>();
    StaticDependenciesHolder::BattleMusicController = Service<BattleMusicController>();
    StaticDependenciesHolder::BuilderMusicController = Service<BuilderMusicController>();
    auto& music = SceneObject::Create("music").AddComponent<MusicManager>();
    const auto playing = [this] {
        std::string names;
        // The names are joined, so two lists sounding together would read as one longer name and
        // fail the comparison. Other lists, such as the one for defeat, do not show up here.
        for (std::string_view name : {"builder", "ambience", "battle"})
            if (manager.GetPlaylist(name)->isPlaying()) names += name;
        return names;
    };
    music.StartBuilderMusic();
    Run(1);
    EXPECT_EQ(playing(), "") << "it waits for the first sounds";
    music.AudioBundleLoaded = true;
    Run(3);
    EXPECT_EQ(playing(), "builder");
    const float length = manager.GetPlaylist("builder")->CurrentTrack->clip->Length();
    // One whole track of the first list must bring on the second; three lengths of the second
    // leave time for the first to return.
    Run(length);
    EXPECT_EQ(playing(), "ambience");
    Run(manager.GetPlaylist("ambience")->CurrentTrack->clip->Length() * 3);
    EXPECT_EQ(playing(), "builder");
    music.StartDefeatMusic();
    // Longer than a whole track of the first list, so a turn that was still pending would show
    // itself. Neither of the two may come back once the defeat music was asked for.
    Run(length + 3);
    EXPECT_EQ(playing(), "");
    StaticDependenciesHolder::LibModel.Clear();
    StaticDependenciesHolder::BattleMusicController.Clear();
    StaticDependenciesHolder::BuilderMusicController.Clear();
}

// ---- Levels

TEST_F(ZoAudioTest, SwitchesSlidersAndSpeech) {
    const auto level = [this](std::string_view name) { return *manager.TtsGroup->Mixer().Get(name); };
    MasterAudioHelper::SetMusicVolume(0.5f);
    // The slider follows a curve in decibels: 0.5 to the power 0.2 is about 0.871, times 80 less
    // 80 gives about -10.4. The ends stay at -80 for 0 and 0 for 1. Reading the volume turns the
    // curve round and gives 0.5 again.
    EXPECT_NEAR(level("MusicVolume"), std::pow(0.5f, 0.2f) * 80 - 80, 0.001f);
    EXPECT_NEAR(MasterAudioHelper::MusicVolume(), 0.5f, 0.001f);
    // The sounds still stand at 0, so they are the louder ones, and speech goes 4 above them.
    EXPECT_EQ(level("TTSVolume"), 4) << "above the louder of the two";
    manager.SetMusicOnOff(false);
    EXPECT_FALSE(manager.IsMusicOn());
    manager.SetSoundsOnOff(false);
    // With both switches off speech is silent too; the extra 4 is not put on top of -80.
    EXPECT_EQ(level("TTSVolume"), -80);
    Sound("shot", 1);
    // With sounds off even a caller who wants to hold the player gets none and must check for it.
    EXPECT_FALSE(manager.PlaySoundManually2D("shot"));
    manager.SetMusicOnOff(true);
    manager.SetSoundsOnOff(true);
    EXPECT_EQ(level("SoundsVolume"), 0);

    // This volume is turned into decibels in a straight line, unlike the slider: 0.5 * 80 - 80 =
    // -40. Half of the second brings it from 0 to -20.
    MasterAudioHelper::FadeAllSoundsExceptTtsToVolume(0.5f, 1);
    Run(0.5f);
    EXPECT_NEAR(level("SoundsBusVolume"), -20, 0.1f);
    Run(0.6f);
    EXPECT_EQ(level("SoundsBusVolume"), -40);
    // A duration of 0 sets the level at once; no frame passes before the check.
    MasterAudioHelper::FadeAllSoundsExceptTtsToVolume(1, 0);
    EXPECT_EQ(level("SoundsBusVolume"), 0);

    MasterAudioHelper::PauseGlobalSFX();
    // The fall to silence takes time, 1 second by default, while the return below takes effect
    // within the call.
    Run(1.2f);
    EXPECT_EQ(level("LoPrioritySoundsVolume"), -80);
    MasterAudioHelper::ResumeGlobalSFX();
    EXPECT_EQ(level("LoPrioritySoundsVolume"), 0);

    // The mixer outlives a restart of the game.
    const Handle<AudioMixer> mixer = manager.TtsGroup->GetMixer();
    manager.SetMusicOnOff(false);
    // The music level was just put down to silence, and the manager has to put back what it found
    // when it goes. After this the fixture's reference to the manager must not be used, so the
    // check reads the mixer through its own handle.
    DestroyObject(&manager.GetSceneObject());
    Run(0.1f);
    EXPECT_EQ(mixer->Get("MusicVolume"), 0);
}

TEST_F(ZoAudioTest, WhatSoundsOnTheMapPassesTheSliders) {
    ZoAudioGroup& collapse = *manager.GetAudioGroupForPrewarm("buildings.destroy");
    collapse.Prewarm();
    ASSERT_TRUE(FramesUntil([&] { return collapse.AllVariationsLoaded(); }));
    SoundWorld::Get().OpenDevice(/*onlySilent=*/true);
    MasterAudioHelper::Play3DSound("buildings.destroy", place.GetTransform());
    // The volumes stand for the number of voices as well: 1, 0 and 1. A sound turned down to
    // nothing gives up its voice but goes on, and gets one again when the slider comes up.
    for (const float volume : {1.0f, 0.0f, 1.0f}) {
        MasterAudioHelper::SetSoundsVolume(volume);
        Run(0.1f);
        EXPECT_EQ(SoundWorld::Get().VoicesInUse(), int32_t(volume));
    }
    SoundWorld::Get().CloseDevice();

    MasterAudioHelper::SetSoundsVolume(0);
    // A group without a mixer group, or with one that the slider does not reach, would still be
    // heard at volume 0. The message names it.
    for (const ZoAudioGroup* group : manager.GetSceneObject().GetComponentsBelow<ZoAudioGroup>(Search::WithInactive))
        EXPECT_TRUE(group->defaultMixerGroup && group->defaultMixerGroup->Gain() == 0) << group->Name();
    MasterAudioHelper::SetSoundsVolume(1);
}

TEST_F(ZoAudioTest, TheWebPagesSwitchRemembersBothVolumes) {
    StaticDependenciesHolder::StoredPrefsManager = Service<PlayerPrefsManager>();
    // Two different values show that the switch does not mix up music and sounds when it brings
    // them back.
    MasterAudioHelper::SetMusicVolume(0.6f);
    MasterAudioHelper::SetSoundsVolume(0.4f);
    EXPECT_TRUE(WebSoundController::SoundOn());
    WebSoundController::SetSoundOn(false);
    EXPECT_FALSE(WebSoundController::SoundOn());
    EXPECT_EQ(MasterAudioHelper::MusicVolume(), 0);
    WebSoundController::SetSoundOn(true);
    EXPECT_NEAR(MasterAudioHelper::MusicVolume(), 0.6f, 0.001f);
    EXPECT_NEAR(MasterAudioHelper::SoundsVolume(), 0.4f, 0.001f);
    StaticDependenciesHolder::StoredPrefsManager.Clear();
}

TEST_F(ZoAudioTest, AFaderEndsItsSoundWithItsOwner) {
    // At 20 seconds the clip outlasts the whole test, so its own end cannot be taken for the work
    // of the fader.
    Sound("charge", 20);
    const CancellationSource owner = CancellationSource::Create();
    PlaySoundFader fader;
    fader.Setup("charge", 1, owner.Token());
    fader.PlayAtPosition({1, 0, 0});
    EXPECT_TRUE(ZoAudioManager::SoundIsPlaying("charge"));
    fader.FadeOut();
    // The fade lasts 1 second. At 0.5 the sound is still held; at 1.2 the fader has let it go.
    Run(0.5f);
    EXPECT_TRUE(fader.IsPlayingOrFading());
    EXPECT_TRUE(ZoAudioManager::SoundIsPlaying("charge"));
    Run(0.7f);
    EXPECT_FALSE(fader.IsPlayingOrFading());
    EXPECT_FALSE(ZoAudioManager::SoundIsPlaying("charge"));

    fader.PlayAtPosition({1, 0, 0});
    fader.FadeOut();
    // The owner ends in the middle of the second fade. The sound must stop within this call, and
    // the fader is then no longer usable: playing throws and it reports itself as not initialised.
    owner.Cancel();
    EXPECT_FALSE(ZoAudioManager::SoundIsPlaying("charge")) << "a fade that is cut short";
    EXPECT_THROW(fader.PlayAtPosition({}), InvalidOperationError);
    EXPECT_FALSE(fader.CheckInitialized());
}

} // namespace orvanta
