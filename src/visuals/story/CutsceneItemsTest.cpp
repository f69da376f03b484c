/*
 * Runs single timeline items for one second of their two and compares the actor's place and
 * direction with values worked out by hand. Begin builds a fresh scene with one group, one track
 * and one item, and Expect checks the result. Further tests cover the undoing of changes at the
 * end of a scene and items whose target can't be found. The actor and target are shared by all
 * runs within a test, so Begin resets the actor, but not the target.
 */
#include "core/settings/PlatformHelper.h"
#include "engine/motion/FrameOfTest.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Slider.h"
#include "visuals/story/CutsceneEvents.h"

namespace orvanta {

namespace {

// An actor at (2, 0, 0) looks along z; its target stands at (2, 0, 4) and looks along x. Each scene lasts two seconds.
struct CutsceneItemsTest : testing::Test {
    FrameOfTest Frames;
    Transform& Actor = SceneObject::Create("Actor").GetTransform();
    Transform& Target = SceneObject::Create("Target").GetTransform();
    Cutscene* Scene = nullptr;

    CutsceneItemsTest() { Target.SetPositionAndRotation({2, 0, 4}, FromEuler({0, 90, 0})); }

    template <class T> T& Begin(Callback<void(T&)> setUp) {
        // The former scene goes first, so that its item can't go on moving the shared actor.
        if (Scene) DestroyObject(&Scene->GetSceneObject());
        Actor.SetPositionAndRotation({2, 0, 0}, {});
        Scene = &SceneObject::Create("Scene").AddComponent<Cutscene>();
        Scene->SetDuration(2);
        auto& group = SceneObject::Create("Actors", &Scene->GetTransform()).AddComponent<ActorTrackGroup>();
        group.SetActor(&Actor);
        auto& track = SceneObject::Create("Track", &group.GetTransform()).AddComponent<TimelineTrack>();
        T& item = SceneObject::Create("Item", &track.GetTransform()).AddComponent<T>();
        // Only items that have such a member get it, which lets one template serve both actions
        // and events.
        if constexpr (requires { item.target; }) item.target = "Target";
        if constexpr (requires { item.SetDuration(2); }) item.SetDuration(2);
        // Comes after the defaults, so a test can replace them, as with the target "Nobody".
        if (setUp) setUp(item);
        Scene->Play();
        // The four frames after the first add up to 4 * 0.25 = 1 second, half of the duration.
        Frames.Run(0.25f, 5); // The first one starts it.
        return item;
    }
    // Where the actor is after one second, and where it looks
    template <class T> void Expect(Vector3 position, Vector3 forward, Callback<void(T&)> setUp = {}) {
        // Names the item's type in a failure, as many types are checked within one test.
        SCOPED_TRACE(ClassInfo::Of<T>().Name());
        Begin<T>(std::move(setUp));
        EXPECT_LT(Length(Actor.Position() - position), 0.01f) << Actor.Position().x << " " << Actor.Position().z;
        EXPECT_LT(Length(Actor.Forward() - forward), 0.01f) << Actor.Forward().x << " " << Actor.Forward().z;
    }
};

// Between is 45 degrees, halfway from z to x: sine and cosine are both 0.7071.
constexpr Vector3 AlongX{1, 0, 0}, AlongZ{0, 0, 1}, Between{0.7071f, 0, 0.7071f};

} // namespace

TEST_F(CutsceneItemsTest, ActorsMoveAndTurnAsTheirItemsSay) {
    const auto aside = [](auto& item) { item.offset = {1, 0, 0}; };
    // Halfway from z = 0 to z = 4 gives 2, and half of the quarter turn to the target's direction
    // gives Between.
    Expect<MoveToTargetAction>({2, 0, 2}, Between);
    Expect<ZOGAMES_MoveBulletToTargetAction>({2, 0, 2}, AlongZ);
    // The whole way is done at once: the target's (2, 0, 4) plus (1, 0, 0).
    Expect<RelativeTranslateAction>({3, 0, 4}, AlongZ, aside);
    Expect<RelativePosition>({3, 0, 4}, AlongZ, aside);
    // After one second at 90 degrees the actor's offset from the target has turned from (0, 0, -4)
    // to (-4, 0, 0), which puts it at (-2, 0, 4).
    Expect<RotateAroundAction>({-2, 0, 4}, AlongX, [](RotateAroundAction& item) {
        item.axis = {0, 1, 0};
        item.speed = 90;
    });
    Expect<RotateAction>({2, 0, 0}, AlongX, [](RotateAction& item) {
        item.axis = {0, 1, 0};
        item.speed = 90;
    });
    Expect<RotateToAction>({2, 0, 0}, Between, [](RotateToAction& item) { item.toRotation = {0, 90, 0}; });
    Expect<TranslateAction>({2, 0, 3}, AlongZ, [](TranslateAction& item) {
        item.direction = {0, 0, 1};
        item.speed = 3;
    });
    // Halfway from x = 2 to x = 8 is 5, and the actor faces the way it moves.
    Expect<TranslateToAction>({5, 0, 0}, AlongX, [](TranslateToAction& item) { item.to = {8, 0, 0}; });
    Expect<TranslateEvent>({2, 0, 5}, AlongZ, [](TranslateEvent& item) { item.direction = {0, 0, 5}; });
    // Now the target lies along x from the actor, so looking at it differs from the initial
    // direction.
    Target.SetPosition({9, 0, 0});
    Expect<LookAtAction>({2, 0, 0}, AlongX);
    Expect<LookAtEvent>({2, 0, 0}, AlongX);
}

TEST_F(CutsceneItemsTest, WhatShallBeRevertedIsAsBeforeWhenTheSceneEnds) {
    using enum RevertMode;
    // On steam the runtime mode decides, in the editor the other one. In each row the mode that
    // doesn't apply has the opposite value, so mixing them up would fail.
    for (const auto& [platform, inEditor, atRuntime, stays] : {std::tuple(Platforms::steam, Revert, Keep, true),
                                                               {Platforms::steam, Keep, Revert, false},
                                                               {Platforms::editor, Revert, Keep, false}}) {
        PlatformHelper::debugPlatform = platform;
        Begin<TranslateAction>([inEditor, atRuntime](TranslateAction& item) {
            item.direction = {0, 0, 1};
            item.speed = 1;
            item.editorRevertMode = inEditor;
            item.runtimeRevertMode = atRuntime;
        });
        // The actor has moved by now; skipping to the end is what makes a revert due.
        Scene->Skip();
        EXPECT_EQ(Actor.Position().z > 0, stays);
    }
    // The platform is static and would carry over into other tests.
    PlatformHelper::debugPlatform = Platforms::unknown;
}

TEST_F(CutsceneItemsTest, AnItemWhoseTargetIsMissingLeavesItsActorAlone) {
    const auto lost = [](auto& item) { item.target = "Nobody"; };
    Expect<MoveToTargetAction>({2, 0, 0}, AlongZ, lost);
    Expect<ZOGAMES_MoveBulletToTargetAction>({2, 0, 0}, AlongZ, lost);
    Expect<RelativeTranslateAction>({2, 0, 0}, AlongZ, lost);
    Expect<RotateAroundAction>({2, 0, 0}, AlongZ, lost);
    Expect<LookAtAction>({2, 0, 0}, AlongZ, lost);
    Expect<RelativePosition>({2, 0, 0}, AlongZ, lost);
    Expect<LookAtEvent>({2, 0, 0}, AlongZ, lost);
}

} // namespace orvanta
