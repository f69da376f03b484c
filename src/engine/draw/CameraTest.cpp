/*
 * Checks the camera's arithmetic without reading painted pixels: the way between world and screen,
 * points behind and beside the eye, the frustum planes, and which camera counts as the main one.
 * The tests make their own cameras through the shared fixture and set only what they depend on.
 */
#include "engine/draw/Camera.h"

#include "engine/draw/DrawTest.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Transform.h"

namespace orvanta {

namespace {

using CameraTest = DrawTest;

TEST_F(CameraTest, APointGoesThroughTwoCamerasAndBackWithinAPixel) {
    Camera& ui = MakeCamera({3, 400, -20});
    ui.SetOrthographic(true);
    ui.SetOrthographicSize(5);
    ui.SetViewport({0, 0.1f, 1, 0.8f});
    Camera& scene = MakeCamera({10, 12, -7});
    scene.GetTransform().SetEuler({35, 20, 0});
    scene.SetFieldOfView(41);
    const Vector3 widget{5.25f, 398.5f, 1};
    const Vector3 pixel = ui.WorldToScreen(widget);
    // The pixel links the two cameras: the orthographic one turned a widget into it, and the
    // perspective one follows it to a place 17 units ahead.
    const Vector3 place = scene.ScreenToWorld({pixel.x, pixel.y, 17});
    const Vector3 back = scene.WorldToScreen(place);
    EXPECT_NEAR(back.x, pixel.x, 0.05f);
    EXPECT_NEAR(back.y, pixel.y, 0.05f);
    EXPECT_NEAR(back.z, 17, 0.001f);
    // The pixel's z still holds the widget's distance in front, from -20 to 1 and so 21, which is
    // why the whole vector can be handed back.
    const Vector3 widgetAgain = ui.ScreenToWorld(pixel);
    EXPECT_LT(Length(widgetAgain - widget), 0.001f);

    const Ray ray = scene.ScreenToRay({pixel.x, pixel.y});
    EXPECT_NEAR(Length(ray.direction), 1, 1e-5f);
    // A cross product near zero means that the ray runs through the place found before.
    EXPECT_LT(Length(Cross(Normalized(place - ray.origin), ray.direction)), 1e-4f);
}

TEST_F(CameraTest, PointsBehindAndBesideTheEyeStayFinite) {
    Camera& camera = MakeCamera({0, 0, 0});
    const Vector3 behind = camera.WorldToViewport({1, 0, -4});
    EXPECT_FLOAT_EQ(behind.z, -4);
    EXPECT_LT(behind.x, 0.5f) << "mirrored";
    // At z = 0 the division by distance would be one by zero without the smallest distance set in
    // WorldToViewport.
    const Vector3 beside = camera.WorldToScreen({1, 1, 0});
    EXPECT_TRUE(std::isfinite(beside.x) && std::isfinite(beside.y));
}

TEST_F(CameraTest, ProjectionsUseThePlaceOfTheMoment) {
    Camera& camera = MakeCamera();
    const Vector3 first = camera.WorldToScreen({});
    camera.GetTransform().SetPosition({0, 20, -10});
    const Vector3 lifted = camera.WorldToScreen({});
    camera.GetTransform().SetPosition({0, 0, -10});
    // Raising the camera moves the origin down in the picture. Going back has to restore the first
    // value, which a stale matrix would not do.
    EXPECT_LT(lifted.y, first.y - 100);
    EXPECT_FLOAT_EQ(camera.WorldToScreen({}).y, first.y);
}

TEST_F(CameraTest, FrustumPlanesHoldWhatIsSeen) {
    Camera& camera = MakeCamera({});
    camera.SetNearClip(1);
    camera.SetFarClip(50);
    const std::array<Plane, 6> planes = camera.FrustumPlanes();
    // At distance 10 the default 60 degrees reach about 5.77 up, so y = 6.5 is outside. x = 9 is
    // seen because the screen is wider than high.
    const struct {
        Vector3 Place;
        bool IsSeen;
    } cases[] = {
        {{0, 0, 10}, true}, {{0, 0, 0.5f}, false}, {{0, 0, 51}, false}, {{0, 6.5f, 10}, false}, {{9, 0, 10}, true}};
    for (const auto& one : cases)
        EXPECT_EQ(Intersects(planes, {one.Place, {}}), one.IsSeen)
            << one.Place.x << " " << one.Place.y << " " << one.Place.z;
    // The centre at y = 7 is outside, but an extent of 2 reaches down to 5.
    EXPECT_TRUE(Intersects(planes, {{0, 7, 10}, {1, 2, 1}})) << "a corner reaches in";
}

TEST_F(CameraTest, MainIsTheLowestTaggedOneAndCopiesKeepTheirTarget) {
    Camera& high = MakeCamera();
    high.GetSceneObject().SetTag("MainCamera");
    high.SetDepth(3);
    EXPECT_EQ(Camera::Main(), &high);
    Camera& low = MakeCamera();
    low.GetSceneObject().SetTag("MainCamera");
    EXPECT_EQ(Camera::Main(), &low);
    // Switched off, it leaves the list of cameras, so the higher one is the main one again.
    low.GetSceneObject().SetActive(false);
    EXPECT_EQ(Camera::Main(), &high);
    EXPECT_EQ(Camera::AllEnabled(), std::vector<Camera*>{&high});

    const Handle<RenderTexture> target = RenderTexture::Make({64, 32});
    low.SetTarget(target);
    low.CopySettingsFrom(high);
    EXPECT_EQ(low.Depth(), 3);
    EXPECT_EQ(low.Target(), target);
    // The width comes from the camera's own target, not from the screen.
    EXPECT_EQ(low.PixelWidth(), 64);
}

} // namespace

} // namespace orvanta
