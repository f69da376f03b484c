/*
 * Checks that QualityManager gives back what it took over: the frame rate after a player's limit,
 * and the volumes after a time out of focus. The fixture publishes the services in
 * StaticDependenciesHolder and withdraws them at the end. It also resets the frame rate and the
 * prefs, so that one test does not start with the leftovers of another.
 */
#include "render/quality/QualityManager.h"

#include "engine/scene/Application.h"
#include "platform/links/LaunchOptions.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/pools/MasterAudioHelper.h"
#include "ui/forms/UiFormsTest.h"
#include "visuals/audio/MusicManager.h"
#include "visuals/audio/ZoAudioManager.h"

namespace orvanta {
namespace {

class QualityManagerTest : public UiFormsTest {
protected:
    QualityManagerTest() {
        StaticDependenciesHolder::StoredPrefsManager = prefs;
        StaticDependenciesHolder::QualityManager = quality;
        StaticDependenciesHolder::LaunchOptions = Service<LaunchOptions>();
    }
    ~QualityManagerTest() override {
        MasterAudioHelper::SetZoAudioManager(nullptr);
        // The first test relies on -1 as the rate before any limit.
        Application::SetTargetFrameRate(-1);
        StaticDependenciesHolder::StoredPrefsManager.Clear();
        StaticDependenciesHolder::QualityManager.Clear();
        StaticDependenciesHolder::LaunchOptions.Clear();
    }
    void TearDown() override {
        prefs.DeleteAll();
        UiFormsTest::TearDown();
    }
    // Storing the number applies nothing, hence the second call. The mode must be Manual for the
    // number to count.
    void Choose(int32_t framesPerSecond) {
        quality.SetFpsValue(framesPerSecond);
        quality.SetTargetFrameRate();
    }

    PlayerPrefsManager& prefs = Service<PlayerPrefsManager>();
    QualityManager& quality = Service<QualityManager>();
};

TEST_F(QualityManagerTest, WithoutThePlayersLimitTheDisplayDecidesAgain) {
    quality.SetFpsSettingsType(ModeState::Manual);
    Choose(30);
    // The second limit must not replace the remembered rate, or 60 would bring back 30 instead of
    // -1.
    Choose(45);
    EXPECT_EQ(Application::TargetFrameRate(), 45);
    Choose(60);
    EXPECT_EQ(Application::TargetFrameRate(), -1);
}

TEST_F(QualityManagerTest, ThePlayersVolumesOutliveATimeOutOfFocus) {
    quality.SetApplicationPauseStatus(true);
    ZoAudioManager& sound = Service<ZoAudioManager>(); // It comes up only now.
    MasterAudioHelper::SetZoAudioManager(&sound);
    MasterAudioHelper::SetMusicVolume(0.5f);
    // Nothing was muted at the pause, so the return must not overwrite the 0.5 set meanwhile.
    quality.SetApplicationPauseStatus(false);
    EXPECT_NEAR(MasterAudioHelper::MusicVolume(), 0.5f, 0.01f);

    MusicManager::SaveVolume();
    quality.SetApplicationPauseStatus(true);
    EXPECT_NEAR(MasterAudioHelper::MusicVolume(), 0, 0.01f);
    // Saving while muted must store the player's 0.5 and not the 0 being played; the prefs are
    // checked below.
    MusicManager::SaveVolume(); // A window of sound settings may end meanwhile.
    SceneObject::Create("music").AddComponent<MusicManager>().SetVolume(); // He has left while the game was loading.
    EXPECT_NEAR(MasterAudioHelper::MusicVolume(), 0, 0.01f);
    EXPECT_NEAR(prefs.GetFloat(MusicManager::MUSIC_VOLUME_KEY), 0.5f, 0.01f);
    quality.SetApplicationPauseStatus(false);
    EXPECT_NEAR(MasterAudioHelper::MusicVolume(), 0.5f, 0.01f);
}

} // namespace
} // namespace orvanta
