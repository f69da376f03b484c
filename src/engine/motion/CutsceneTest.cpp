/*
 * Checks that a cutscene runs its items in order of time, can be paused and skipped and undoes its
 * changes in the end, and that virtual cameras and target groups drive what they should. The items
 * made here append marks to one shared string, told, so its text shows which calls came and in
 * what order. The fixture clears it, builds a two-second cutscene and counts its endings. Time
 * moves only through Frames, frame by frame.
 */
#include "engine/motion/Cutscene.h"

#include "engine/draw/Camera.h"
#include "engine/motion/FrameOfTest.h"
#include "engine/motion/VirtualCamera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

namespace {
std::string told;
}

class TellEvent : public ActorEvent {
public:
    void Trigger(Transform& actor) override { told += actor.Name() + "! "; }

private:
    BOOST_DESCRIBE_CLASS(TellEvent, (ActorEvent), (), (), ())
};

class PushAction : public ActorAction { // moves its actors a unit a second, and back in the end
public:
    void Trigger(Transform& actor) override { told += actor.Name() + "( "; }
    // The place comes from the time alone, without delta, so the x that a test reads is the
    // action's own time, however long the frames were.
    void UpdateActor(Transform& actor, float time, float delta) override { actor.SetPosition({time, 0, 0}); }
    void End(Transform& actor) override { told += ") "; }
    RevertMode PresentRevertMode() const override { return RevertMode::Revert; }
    // Notes where each actor stands when asked. This is what can bring Hero back to x = 8 after
    // UpdateActor has overwritten it.
    std::vector<RevertRecord> RevertRecords() override {
        std::vector<RevertRecord> records;
        for (Transform* actor : Actors()) records.push_back({this, actor, "position", actor->Position()});
        return records;
    }

private:
    BOOST_DESCRIBE_CLASS(PushAction, (ActorAction), (), (), ())
};

namespace {

struct CutsceneTest : testing::Test {
    FrameOfTest Frames;
    // Members are initialised from the top, so Root must stay above Scene, which is added to it.
    SceneObject& Root = SceneObject::Create("Intro");
    Cutscene& Scene = Root.AddComponent<Cutscene>();
    Transform& Hero = SceneObject::Create("Hero").GetTransform();
    int32_t Finished = 0;

    CutsceneTest() {
        told.clear();
        Scene.SetDuration(2);
        Scene.Finished.Add([this] { ++Finished; });
    }
    template <class T> T& Add(const char* name, Component& above) {
        return SceneObject::Create(name, &above.GetTransform()).AddComponent<T>();
    }
    void AddItems() {
        auto& group = Add<ActorTrackGroup>("Heroes", Scene);
        group.SetActor(&Hero);
        auto& track = Add<TimelineTrack>("Track", group);
        // Late is added before Push but starts after it, so the order seen in told comes from the
        // start times. Push ends at 0.5 + 1 = 1.5, the very moment of Late.
        auto& late = Add<TellEvent>("Late", track);
        late.SetStartTime(1.5f);
        auto& push = Add<PushAction>("Push", track);
        push.SetStartTime(0.5f);
        push.SetDuration(1);
        // A failed assertion returns from this helper only; the test that called it goes on.
        ASSERT_EQ(Scene.Group("Heroes"), &group);
        ASSERT_EQ(group.Track("Track")->Items().size(), 2u);
    }
};

} // namespace

TEST_F(CutsceneTest, RunsItsItemsInOrderOfTimeWhateverTheTimeScale) {
    AddItems();
    Hero.SetPosition({8, 0, 0});
    // Game time stands still at scale 0, and the cutscene must advance all the same. FrameOfTest
    // sets the scale back to 1 when it ends.
    Time::SetScale(0);
    Scene.Play();
    // The push starts at 0.5 and is then 0.25 along, so the cutscene stands at 0.75: one of the
    // four frames adds no time.
    Frames.Run(0.25f, 4);
    EXPECT_EQ(told, "Hero( ");
    EXPECT_FLOAT_EQ(Hero.Position().x, 0.25f);
    Scene.Pause();
    Frames.Run(0.25f, 4);
    EXPECT_FLOAT_EQ(Hero.Position().x, 0.25f);
    Scene.Play();
    // A single frame passes all that is left. The push still ends before Late fires, though both
    // fall on 1.5, and Hero is back at 8.
    Frames.Run(60);
    EXPECT_EQ(told, "Hero( ) Hero! ");
    EXPECT_EQ(Finished, 1);
    EXPECT_EQ(Hero.Position().x, 8);
    EXPECT_EQ(Scene.State(), CutsceneState::Inactive);
}

TEST_F(CutsceneTest, SkippingRunsAllThatWasStillToCome) {
    AddItems();
    Hero.SetPosition({8, 0, 0});
    Scene.Play();
    Frames.Run(0.1f);
    // After 0.1 seconds neither item has started, so the first call has to run both. The second
    // must add nothing: Finished stays at 1.
    Scene.Skip();
    Scene.Skip();
    EXPECT_EQ(told, "Hero( ) Hero! ");
    EXPECT_EQ(Hero.Position().x, 8);
    EXPECT_EQ(Finished, 1);
}

TEST_F(CutsceneTest, AShotEnablesItsCameraAndGivesItBack) {
    Camera& first = SceneObject::Create("First").AddComponent<Camera>();
    Camera& second = SceneObject::Create("Second").AddComponent<Camera>();
    second.SetEnabled(false);
    auto& track = Add<TimelineTrack>("Track", Add<ShotTrackGroup>("Shots", Scene));
    for (Camera* camera : {&first, &second}) {
        Shot& shot = Add<Shot>("Shot", track);
        // The shots adjoin: the first covers 0 to 1, the second 1 to 2.
        shot.SetStartTime(camera == &first ? 0 : 1);
        shot.SetDuration(1);
        shot.SetShotCamera(camera);
    }
    Scene.Play();
    // This ends inside the first shot; the next 0.75 seconds lead past 1 into the second.
    Frames.Run(0.5f, 2);
    EXPECT_TRUE(first.Enabled() && !second.Enabled());
    Frames.Run(0.75f);
    EXPECT_TRUE(!first.Enabled() && second.Enabled());
    // Ending the cutscene midway gives both cameras back at once, before another frame runs, and
    // does not count as finishing.
    DestroyObject(&Root);
    EXPECT_TRUE(first.Enabled() && !second.Enabled());
    Frames.Run(0.1f);
    EXPECT_EQ(Finished, 0);
}

TEST_F(CutsceneTest, TheVirtualCameraRaisedLastIsShownInTheSameFrame) {
    Camera& camera = SceneObject::Create("Camera").AddComponent<Camera>();
    CameraBrain& brain = camera.GetSceneObject().AddComponent<CameraBrain>();
    auto& far = SceneObject::Create("Far").AddComponent<VirtualCamera>();
    auto& near = SceneObject::Create("Near").AddComponent<VirtualCamera>();
    far.GetTransform().SetPosition({0, 50, 0});
    near.SetFieldOfView(30);
    // Neither camera was given a priority, so the tie goes to near, which was created last.
    Frames.Run(0.1f);
    EXPECT_EQ(brain.Live(), &near);
    EXPECT_EQ(camera.FieldOfView(), 30);
    far.SetPriority(11);
    Frames.Run(0.1f);
    EXPECT_EQ(camera.GetTransform().Position(), (Vector3{0, 50, 0}));
    // Both stand at 11 now, and near wins again because it was raised after far.
    near.SetPriority(11);
    Frames.Run(0.1f);
    EXPECT_EQ(brain.Live(), &near);
}

TEST_F(CutsceneTest, ACameraFollowsTheMiddleOfItsGroup) {
    auto& group = SceneObject::Create("Group").AddComponent<TargetGroup>();
    auto& other = SceneObject::Create("Other").GetTransform();
    auto& camera = SceneObject::Create("Camera").AddComponent<VirtualCamera>();
    camera.GetSceneObject().AddComponent<FollowBody>().SetOffset({0, 0, -5});
    camera.Body()->SetInTargetSpace(true);
    camera.SetFollow(&group.GetTransform());
    camera.SetLookAt(&group.GetTransform());
    group.GetTransform().SetEuler({0, 90, 0});
    group.Add(Hero, 1, 2);
    group.Add(other, 3, 2);
    // The position is weighted: (0 * 1 + 4 * 3) / 4 = 3, while the centre lies halfway, at 2.
    // Turned by 90 degrees, the offset of -5 along z becomes -5 along x, which puts the camera at
    // 3 - 5 = -2.
    other.SetPosition({4, 0, 0});
    Frames.Run(0.1f);
    EXPECT_EQ(group.GetTransform().Position(), (Vector3{3, 0, 0}));
    EXPECT_EQ(group.Center(), (Vector3{2, 0, 0}));
    EXPECT_EQ(camera.GetTransform().Position(), (Vector3{-2, 0, 0}));
    EXPECT_EQ(camera.GetTransform().Forward(), (Vector3{1, 0, 0}));
    // An offset in target space grows with the target's scale: 3 - 2 * 5 = -7.
    group.GetTransform().SetLocalScale({2, 2, 2});
    Frames.Run(0.1f);
    EXPECT_EQ(camera.GetTransform().Position(), (Vector3{-7, 0, 0}));

    // With only Hero left the group moves to him and keeps its own turn of 90 degrees.
    DestroyObject(&other.GetSceneObject());
    Frames.Run(0.1f, 2);
    EXPECT_EQ(group.GetTransform().Position(), (Vector3{0, 0, 0}));
    EXPECT_NEAR(group.GetTransform().Euler().y, 90, 0.01f);
}

} // namespace orvanta
