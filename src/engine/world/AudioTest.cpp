/*
 * Drives sources, clips and mixers through frames of fixed length and checks time, decoding, gain
 * and the use of voices. The tones are made in memory at 8000 Hz, and each test steps its frames
 * by hand. A device is opened in the last test alone, which also closes it.
 */
#include "engine/motion/FrameOfTest.h"
#include "engine/scene/Transform.h"
#include "engine/world/AudioMixer.h"
#include "engine/world/AudioSource.h"
#include "engine/world/SoundWorld.h"

#include <fstream>

namespace orvanta {

namespace {

struct AudioTest : testing::Test {
    FrameOfTest Frames;
    AudioSource& Source = SceneObject::Create("Speaker").AddComponent<AudioSource>();
    Handle<AudioClip> Tone(float seconds, int32_t channels = 1) {
        std::vector<float> samples(size_t(seconds * 8000) * channels, 0.25f);
        return &Frames.Own(*AudioClip::FromSamples("Tone", samples, channels, 8000));
    }
};

// 26 frames of silence, MPEG 1 layer III, 44100 Hz, mono, 32 kbit/s: a header and an empty body each.
Bytes SilentMp3(int32_t frames) {
    Bytes file;
    for (int32_t i = 0; i < frames; ++i) {
        size_t start = file.size();
        // At 32 kbit/s and 44100 Hz a frame takes 144 * 32000 / 44100 = 104 whole bytes, header
        // included.
        file.resize(start + 104);
        std::copy_n(std::array<uint8_t, 4>{0xff, 0xfb, 0x10, 0xc4}.begin(), 4, file.begin() + start);
    }
    return file;
}

} // namespace

TEST_F(AudioTest, ASoundEndsByTheClockNotByADevice) {
    Source.SetClip(Tone(2));
    Source.SetPitch(2);
    Time::SetScale(0);
    Source.Play();
    Frames.Run(0.25f, 4);
    EXPECT_TRUE(Source.IsPlaying());
    // Each step moves 0.25 * 2 = 0.5 seconds of the clip, although the time scale is 0; 1.5 after
    // four frames means that one of them adds nothing.
    EXPECT_FLOAT_EQ(Source.Position(), 1.5f);
    Frames.Run(0.25f);
    EXPECT_FALSE(Source.IsPlaying());
    EXPECT_EQ(Source.Position(), 0);

    Source.SetLoop(true);
    Source.SetPosition(1.5f);
    Source.Play();
    Frames.Run(0.25f, 3);
    EXPECT_TRUE(Source.IsPlaying());
    // Two steps from 1.5 reach 2.5, which wraps round the 2 second clip to 0.5.
    EXPECT_FLOAT_EQ(Source.Position(), 0.5f);
}

TEST_F(AudioTest, ItStopsWithItsObjectAndItsClip) {
    Handle<AudioClip> clip = Tone(5);
    Source.SetClip(clip);
    Source.Play();
    Source.GetSceneObject().SetActive(false);
    EXPECT_FALSE(Source.IsPlaying());
    Source.Play();
    EXPECT_FALSE(Source.IsPlaying());
    Source.GetSceneObject().SetActive(true);
    Source.Play();
    EXPECT_TRUE(Source.IsPlaying());
    DestroyObject(clip);
    Frames.Run(0.1f);
    EXPECT_FALSE(Source.IsPlaying());
}

TEST_F(AudioTest, Mp3FilesAreDecodedAndBrokenOnesGiveNone) {
    auto decode = [this](Bytes file) {
        Task<Handle<AudioClip>> task = AudioClip::Decode("line", std::move(file));
        while (task.IsPending()) Frames.Run(0.01f);
        Handle<AudioClip> clip = task.Result();
        if (clip) Frames.Own(*clip);
        return clip;
    };
    Handle<AudioClip> clip = decode(SilentMp3(100));
    ASSERT_TRUE(clip);
    // 100 frames of 1152 samples last about 2.61 seconds; the margin of 0.06 is a little over two
    // frames of 0.026 seconds each.
    EXPECT_NEAR(clip->Length(), 100 * 1152 / 44100.0f, 0.06f);
    EXPECT_EQ(clip->Frequency(), 44100);
    EXPECT_EQ(clip->LoadType(), "DecompressOnLoad");
    Handle<AudioClip> speech = decode(SilentMp3(1000));
    ASSERT_TRUE(speech);
    // The file has 104000 bytes, while its 1152000 samples would take 2304000 bytes even at 16
    // bits, so the limit tells the two apart.
    EXPECT_LT(speech->SizeInMemory(), 200000) << "long ones stay compressed";

    EXPECT_FALSE(decode({}));
    EXPECT_FALSE(decode(Bytes(5000, 'x')));
    EXPECT_FALSE(decode({'O', 'g', 'g', 'S', 0, 1, 2, 3}));
}

TEST_F(AudioTest, GroupsFeedOneAnother) {
    AudioMixer& mixer = Frames.Make<AudioMixer>();
    mixer.SetGroups({{"Bus", "", -20, "SoundsBusVolume"}, {"Speech", "Bus", 0, "TTSVolume"}});
    AudioMixerGroup& speech = *mixer.Group("Speech");
    EXPECT_EQ(&speech.Mixer(), &mixer);
    EXPECT_EQ(mixer.Get("SoundsBusVolume"), -20);
    EXPECT_NEAR(speech.Gain(), 0.1f, 1e-5f);
    EXPECT_TRUE(mixer.Set("TTSVolume", 4.123f));
    EXPECT_EQ(mixer.Get("TTSVolume"), 4.123f);
    // 4.123 dB is a factor of about 1.61, and times 0.1 from the bus it gives 0.161.
    EXPECT_GT(speech.Gain(), 0.15f);
    mixer.Set("SoundsBusVolume", -80);
    EXPECT_EQ(speech.Gain(), 0);
    EXPECT_FALSE(mixer.Set("Missing", 0));
    EXPECT_FALSE(mixer.Get("Missing"));
}

TEST_F(AudioTest, ADevicePlaysTheLoudestAndTheOthersKeepTheirTime) {
    SoundWorld::Get().OpenDevice(true);
    auto& listener = SceneObject::Create("Ear").AddComponent<AudioListener>();
    Handle<AudioClip> clip = Tone(3, 2), speech;
    for (int32_t i = 0; i < 80; ++i) AudioSource::PlayAtPoint(*clip.Get(), {float(i), 0, 1}, 0.5f);
    Source.SetClip(clip);
    Source.SetSpatialBlend(1);
    Source.SetVolume(0.01f);
    Source.Play();
    Frames.Run(0.1f, 2);
    int32_t voices = SoundWorld::Get().VoicesInUse();
    EXPECT_GT(voices, 0);
    // 80 points and the source make 81 sounds, so at least one has to go without a voice. The
    // source is set very quiet, yet its position must move on either way.
    EXPECT_LT(voices, 81);
    EXPECT_FLOAT_EQ(Source.Position(), 0.1f);
    DestroyObject(&listener.GetSceneObject());
    Frames.Run(0.1f);
    EXPECT_EQ(SoundWorld::Get().VoicesInUse(), 0) << "without a listener sounds in space are silent";
    SoundWorld::Get().CloseDevice();
}

} // namespace orvanta
