// Everything of this folder and of world/ can be written as text in content/.
#include "engine/motion/Animator.h"
#include "engine/motion/AnimatorController.h"
#include "engine/motion/FrameOfTest.h"
#include "engine/scene/Files.h"
#include "engine/scene/SceneTest.h"
#include "engine/scene/Templates.h"
#include "engine/scene/assets/AssetStore.h"
#include "engine/world/AudioMixer.h"
#include "engine/world/AudioSource.h"
#include "engine/world/Collider.h"

namespace orvanta {

// Leaves a trace of being entered: its number goes into an animator parameter, where the test can
// read it.
class RememberEntry : public StateBehaviour {
public:
    void Entered(Animator& animator) override { animator.SetFloat("Entered", Number); }

private:
    // Number is described here so that data can set it; Chest.json gives it 7.
    BOOST_DESCRIBE_CLASS(RememberEntry, (StateBehaviour), (Number), (), ())
    float Number = 0;
};
// Chest.json refers to the behaviour by its class name.
static const Registered<RememberEntry> registered;

namespace {

struct MotionDataTest : testing::Test {
    LogKeeper Log;
    FrameOfTest Frames;
    // Read while the fixture is built, before SetUp changes the folder, so that the destructor can
    // restore it.
    std::string Former = AssetStore::Folder();
    std::string Folder = testing::TempDir() + "orvanta-motion-data";

    void Write(const char* path, std::string_view text) {
        Files::Write(Folder + "/assets/" + path, Bytes(text.begin(), text.end()));
    }
    void SetUp() override {
        Write("Open.json", R"({ "Class": "AnimationClip", "Length": 1,
            "Curves": [{ "Path": "Lid", "Component": "Transform", "Member": "LocalPosition.y", "Curve": [[0, 0, 2, 2], [1, 2, 2, 2]] }],
            "ParameterCurves": [{ "Parameter": "Lift", "Curve": [[0, 3, 0, "hold"], [1, 5]] }],
            "Events": [{ "Time": 0.5, "Method": "OnHalf", "Argument": 2 }] })");
        // Closed has no clip and leads to Open once Go is triggered.
        Write("Chest.json", R"({ "Class": "AnimatorController",
            "Parameters": [{ "Name": "Lift" }, { "Name": "Entered" }, { "Name": "Go", "Kind": "Trigger" }],
            "States": [{ "Name": "Closed" },
                       { "Name": "Open", "Clip": "@Open", "Behaviours": [{ "Class": "RememberEntry", "Number": 7 }] }],
            "Transitions": [{ "From": "Closed", "To": "Open", "Conditions": [{ "Parameter": "Go" }] }] })");
        Write(
            "Mixer.json",
            R"({ "Class": "AudioMixer", "Groups": [{ "Name": "Sounds", "Volume": -6, "Parameter": "SoundsVolume" }] })");
        Write("Sounds.json", R"({ "Class": "AudioMixerGroup", "Mixer": "@Mixer", "Group": "Sounds" })");
        // The model reaches its clip through the controller, and its mixer through the mixer
        // group.
        Write("Model.json", R"({ "Name": "Model",
            "Components": [{ "Class": "Animator", "Controller": "@Chest", "UnscaledTime": true },
                           { "Class": "BoxCollider", "Size": [2, 3, 4], "IsTrigger": true },
                           { "Class": "AudioSource", "Output": "@Sounds", "Volume": 0.5 }],
            "Children": [{ "Name": "Lid" }] })");
        AssetStore::SetFolder(Folder);
    }
    ~MotionDataTest() override {
        // Objects end first, while the fixture still lives, and let go of their assets before the
        // unused ones are unloaded. Only then do the folder setting and the files go.
        Frames.End();
        Resources::UnloadUnused();
        AssetStore::SetFolder(Former);
        std::filesystem::remove_all(Folder);
    }
};

} // namespace

TEST_F(MotionDataTest, AModelComesWithItsControllerAndClips) {
    auto* model = Resources::Load<SceneObject>("Model");
    ASSERT_TRUE(model);
    SceneObject& copy = *SceneObject::Instantiate(*model);
    Animator& animator = *copy.GetComponent<Animator>();
    EXPECT_TRUE(animator.UnscaledTime());
    ASSERT_TRUE(animator.Controller());
    ASSERT_TRUE(animator.IsInitialized());
    ASSERT_EQ(animator.Parameters().size(), 3u);
    animator.SetTrigger("Go");
    // No time passes, yet the trigger is taken: Open is entered and its behaviour writes 7.
    animator.Evaluate(0);
    EXPECT_TRUE(animator.State().Is("Open"));
    EXPECT_EQ(animator.Float("Entered"), 7);
    // At 0.25 the lid stands at 2 * 0.25 = 0.5, and Lift is still held at 3.
    animator.Evaluate(0.25f);
    EXPECT_EQ(copy.GetTransform().Child(0).LocalPosition().y, 0.5f);
    EXPECT_EQ(animator.Float("Lift"), 3);

    BoxCollider& collider = *copy.GetComponent<BoxCollider>();
    EXPECT_TRUE(collider.IsTrigger());
    EXPECT_EQ(collider.Size(), (Vector3{2, 3, 4}));
    AudioSource& source = *copy.GetComponent<AudioSource>();
    EXPECT_EQ(source.Volume(), 0.5f);
    ASSERT_TRUE(source.Output());
    // Found by the parameter name that the mixer file gives to the group's volume.
    EXPECT_EQ(source.Output()->Mixer().Get("SoundsVolume"), -6);
    // Loading and playing must have logged nothing so far; each line found is reported as a
    // failure of its own.
    for (const std::string& line : Log.Lines) ADD_FAILURE() << line;

    // Goes from 0.25 to 0.75 and so passes the event at 0.5.
    animator.Evaluate(0.5f);
    ASSERT_EQ(Log.Lines.size(), 1u) << "one line for a method that no component has";
    EXPECT_NE(Log.Lines[0].find("OnHalf"), std::string::npos);
}

} // namespace orvanta
