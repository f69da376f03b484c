/*
 * Builds generated UI graphics and compares the vertices they really produce by place, coordinate
 * and tint. Most tests go through Built, which marks the graphic dirty and reads its first layer,
 * so a plain field can be set and the next Built shows its effect. The expected lists fix the
 * order of the vertices as well as their places, since triangles and coordinates refer to that
 * order. The animated numbers and the corner values are checked on their own, without geometry.
 */
#include "engine/draw/Mesh.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/ui/UiTest.h"
#include "ui/graphics/UIFrameGenerator.h"
#include "ui/graphics/UIMesh.h"
#include "ui/graphics/UIRectGenerator.h"
#include "ui/graphics/UIVignetteWidget.h"

namespace orvanta {
namespace {

// The expected places rest on Make's default rectangle, 100 by 100 around its own origin, hence
// the corners at -50 and 50.
class UIGeneratorTest : public UiTest {
protected:
    // The tests write public fields directly, which tells the graphic nothing, so it is marked
    // dirty here first. The span owns no vertices: after a change, call this again instead of
    // reading an old span.
    static std::span<const UiVertex> Built(Graphic& graphic) {
        graphic.SetAllDirty();
        return graphic.BuiltLayers().front().Mesh.Vertices();
    }
    // The sprite covers its whole texture, so the two numbers are also its size and shape: 200 by
    // 100 is twice as wide as high.
    static Handle<Sprite> MakeSprite(int32_t width, int32_t height) {
        return Sprite::Make(Texture2D::Make(width, height), {.Pixels = {0, 0, float(width), float(height)}});
    }
    static void ExpectPlaces(std::span<const UiVertex> vertices, const std::vector<Vector2>& places) {
        // A wrong count ends this helper before the loop could read past the vertices, but the
        // calling test goes on. Depth is not compared.
        ASSERT_EQ(vertices.size(), places.size());
        for (size_t i = 0; i < places.size(); ++i) {
            EXPECT_NEAR(vertices[i].Position.x, places[i].x, 1e-3f) << i;
            EXPECT_NEAR(vertices[i].Position.y, places[i].y, 1e-3f) << i;
        }
    }
};

TEST_F(UIGeneratorTest, AnimatedNumbersRunRoundOrOn) {
    struct Case {
        float speed, time, seconds;
        bool runsOn;
        float expected;
    };
    // In order: 0.9 + 0.5 * 0.4 = 1.1 comes round to 0.1; the same sum stays 1.1 when it may run
    // on; 0 - 0.25 comes round from below to 0.75; and 0.5 + 0.5 stays at exactly 1, because only
    // going past the end starts again.
    for (const Case& one : {Case{0.5f, 0.9f, 0.4f, false, 0.1f}, Case{0.5f, 0.9f, 0.4f, true, 1.1f},
                            Case{-1, 0, 0.25f, false, 0.75f}, Case{1, 0.5f, 0.5f, false, 1}}) {
        UIVertexStreamAnimation animation;
        animation.AnimationType = VertexStreamAnimationType::Speed;
        animation.Speed = one.speed;
        animation.Time = one.time;
        animation.DisableConstrainToZeroOne = one.runsOn;
        UIGenerator::UpdateVertexStreamAnimation(animation, one.seconds);
        EXPECT_NEAR(animation.Value, one.expected, 1e-5f);
    }
}

// Streams 1 and 4 share a channel, so 5 replaces 3. Stream 5 comes later still but is inactive, so
// its 7 must not appear.
TEST_F(UIGeneratorTest, EveryVertexCarriesTheNumbersAndTheLaterOneWins) {
    auto& graphic = Make<UIRectGenerator>("Quad");
    graphic.ApplyVertexStreams = true;
    graphic.VertexStreamAnimation_1 = {.Active = true, .VertexChannel = VertexStreamChannel::UV2_x, .Value = 3};
    graphic.VertexStreamAnimation_4 = {.Active = true, .VertexChannel = VertexStreamChannel::UV2_x, .Value = 5};
    graphic.VertexStreamAnimation_5 = {.Active = false, .VertexChannel = VertexStreamChannel::UV2_x, .Value = 7};
    for (const UiVertex& vertex : Built(graphic)) EXPECT_EQ(vertex.Uv2.x, 5);
    // The switch for the whole set beats the Active flag of each stream, and the rebuilt vertices
    // hold 0 again, not the old 5.
    graphic.ApplyVertexStreams = false;
    for (const UiVertex& vertex : Built(graphic)) EXPECT_EQ(vertex.Uv2.x, 0);
}

// The corners run bottom left, top left, top right, bottom right. A 200 by 100 sprite in a square
// of 100 keeps the full width and gets 100 / 2 = 50 of height, so y ends at -25 and 25. The
// preferred width comes from the sprite, not from the rectangle.
TEST_F(UIGeneratorTest, ARectangleKeepsItsPictureInShape) {
    auto& graphic = Make<UIRectGenerator>("Picture");
    ExpectPlaces(Built(graphic), {{-50, -50}, {-50, 50}, {50, 50}, {50, -50}});
    graphic.SetSprite(MakeSprite(200, 100));
    graphic.SetPreserveAspect(true);
    ExpectPlaces(Built(graphic), {{-50, -25}, {-50, 25}, {50, 25}, {50, -25}});
    EXPECT_EQ(graphic.PreferredSize(Axis::Horizontal), 200);
}

TEST_F(UIGeneratorTest, PlanarCoordinatesTurnAndFollowTheSize) {
    auto& graphic = Make<UIRectGenerator>("Pattern", nullptr, {}, {200, 100});
    UIRectGenerator::UVSettings& uv = graphic.UV0Settings;
    uv.Use = true;
    uv.UV = UIRectGenerator::UVSettings::UVType::Planar;
    uv.Rotation = 90;
    // The corner (1, 0) became (0, 1).
    EXPECT_NEAR(Built(graphic)[3].Uv0.x, 0, 1e-5f);
    EXPECT_NEAR(Built(graphic)[3].Uv0.y, 1, 1e-5f);
    uv.Rotation = 0;
    // The rotation is back at 0, so the horizontal coordinate follows the width again. At a height
    // of 100, a width of 200 gives 2 at the top right corner and 300 gives 3.
    uv.TilingRelativeToSize = true;
    EXPECT_EQ(Built(graphic)[2].Uv0.x, 2);
    graphic.Rectangle().SetSizeDelta({300, 100});
    EXPECT_EQ(Built(graphic)[2].Uv0.x, 3);
}

// The model's corners (0, 0) and (1, 1) land on those of the rectangle. The flat graphic drops the
// depth of 4, the deep one keeps it.
TEST_F(UIGeneratorTest, AModelFillsTheRectangle) {
    const Handle<Mesh> model = Mesh::Make();
    model->SetPositions(std::array<Vector3, 3>{{{0, 0, 4}, {0, 1, 4}, {1, 1, 4}}});
    model->SetColors(std::array<Color, 3>{{{1, 0, 0, 1}, {1, 1, 1, 1}, {1, 1, 1, 0.5f}}});
    model->SetTriangles(std::array{0, 1, 2});
    auto& flat = Make<UIMesh>("Flat");
    auto& deep = Make<UIMesh3D>("Deep");
    flat.mesh = deep.mesh = model;
    flat.SetColor({1, 1, 1, 0.5f});
    ExpectPlaces(Built(flat), {{-50, -50}, {-50, 50}, {50, 50}});
    EXPECT_EQ(Built(flat)[0].Position.z, 0);
    // The model's colour is multiplied by that of the graphic: red stays 1, alpha becomes 1 * 0.5,
    // which is 128 as a byte.
    EXPECT_EQ(Built(flat)[0].Tint, (Color32{255, 0, 0, 128}));
    EXPECT_EQ(Built(deep)[0].Position.z, 4);
    // Without a model there is a layer with no vertices, not an error.
    flat.mesh = {};
    EXPECT_TRUE(Built(flat).empty());
}

// The band is 15 thick, so the inner edge lies at 100 - 15 = 85 and 50 - 15 = 35. Each row has the
// four corners and the first one again, because the closing point needs the coordinate 1 where the
// opening point has 0.
TEST_F(UIGeneratorTest, AFrameRunsOnceAroundItsRectangle) {
    auto& frame = Make<UIFrameGenerator>("Frame", nullptr, {}, {200, 100});
    const auto vertices = Built(frame);
    EXPECT_EQ(frame.PointsInRow(), 5);
    ExpectPlaces(vertices, {{-85, -35},
                            {-85, 35},
                            {85, 35},
                            {85, -35},
                            {-85, -35}, // the inner edge
                            {-100, -50},
                            {-100, 50},
                            {100, 50},
                            {100, -50},
                            {-100, -50}});                 // the outer one
    EXPECT_NEAR(frame.Perimeter(), 2 * (185 + 85), 0.01f); // along the middle of the band
    // Along the band the coordinate is the share of the perimeter covered so far. The left side
    // measures 85 along the middle, out of 540 in all. Across the band it reaches 1 on the outer
    // row.
    EXPECT_NEAR(vertices[1].Uv0.x, 85.0f / 540, 1e-4f);
    EXPECT_EQ(vertices[4].Uv0.x, 1);
    EXPECT_EQ(vertices[9].Uv0.y, 1);
}

TEST_F(UIGeneratorTest, RoundedAndCutCornersPairPointForPoint) {
    struct Case {
        bool rounds;
        float cut;
        int32_t points;
    };
    // Each count is four equal corners and one closing point: 4 * 9 + 1 = 37 when rounded, 4 * 2 +
    // 1 = 9 when cut, 4 * 10 + 1 = 41 with both. The inner and outer rows must have equal counts,
    // or they could not be joined point for point.
    for (const Case& one : {Case{true, 0, 37}, Case{false, 50, 9}, Case{true, 50, 41}}) {
        auto& frame = Make<UIFrameGenerator>("Frame", nullptr, {}, {400, 300});
        frame.UseChamfer = one.rounds;
        frame.CutCorners_Inner = frame.CutCorners_Outer = {one.cut, one.cut, one.cut, one.cut};
        const auto vertices = Built(frame);
        EXPECT_EQ(frame.PointsInRow(), one.points);
        EXPECT_EQ(int32_t(vertices.size()), 2 * one.points);
        for (const UiVertex& vertex : vertices) {
            // No corner may bulge out of the 400 by 300 rectangle; the 0.01 allows for rounding.
            EXPECT_LE(std::abs(vertex.Position.x), 200.01f);
            EXPECT_LE(std::abs(vertex.Position.y), 150.01f);
        }
    }
}

TEST_F(UIGeneratorTest, ARoundingIsAnArc) {
    auto& frame = Make<UIFrameGenerator>("Frame", nullptr, {}, {400, 300});
    frame.UseChamfer = true;
    // The first nine points round the inner bottom left corner (-185, -135).
    const auto vertices = Built(frame);
    for (int32_t i = 0; i < 9; ++i) {
        // The centre lies 20 inwards from the inner corner on both axes: -185 + 20 = -165 and -135
        // + 20 = -115. Each point must then be 20 away from it.
        const Vector3 fromCentre = vertices[i].Position - Vector3{-165, -115, 0};
        EXPECT_NEAR(Length(fromCentre), 20, 0.01f) << i;
    }
}

// Four quads of four vertices each meet in the middle and share none of them.
TEST_F(UIGeneratorTest, AVignetteMirrorsItsCornerAndFadesIn) {
    auto& vignette = Make<UIVignetteWidget>("Edges", nullptr, {}, {200, 100});
    vignette.SetTexture(Texture2D::White());
    ExpectPlaces(Built(vignette), {{-100, 0},
                                   {-100, -50},
                                   {0, -50},
                                   {0, 0}, // bottom left
                                   {-100, 50},
                                   {-100, 0},
                                   {0, 0},
                                   {0, 50}, // top left
                                   {0, 50},
                                   {0, 0},
                                   {100, 0},
                                   {100, 50}, // top right
                                   {0, 0},
                                   {0, -50},
                                   {100, -50},
                                   {100, 0}});       // bottom right
    for (const UiVertex& vertex : Built(vignette)) { // the same distance from the middle shows the same point
        EXPECT_EQ(vertex.Uv0.x, std::abs(vertex.Position.x) / 100);
        EXPECT_EQ(vertex.Uv0.y, std::abs(vertex.Position.y) / 50);
    }
    vignette.NeedFadeIn = true;
    vignette.FadeInTime = 0.5f;
    // Turning it off and on enables it again after the fade settings are in place.
    vignette.SetEnabled(false);
    vignette.SetEnabled(true);
    UiFrame(0.2f);
    // 0.2 of 0.5 seconds gives 0.4. The next 0.3 seconds complete the time, and the alpha must
    // then be exactly 1.
    EXPECT_NEAR(vignette.GetColor().a, 0.4f, 1e-4f);
    UiFrame(0.3f);
    EXPECT_EQ(vignette.GetColor().a, 1);
}

// The index counts from 0, so 2 is the third value and 4 is already outside. Writing there changes
// nothing, so BR keeps its 4; reading at -1 gives the first value.
TEST_F(UIGeneratorTest, CornersAnswerToTheirIndex) {
    RectCorners corners{1, 2, 3, 4};
    corners.Set(2, 7);
    corners.Set(4, 9);
    EXPECT_EQ(corners.Get(2), 7);
    EXPECT_EQ(corners.Get(-1), 1); // and a line in the log
    EXPECT_EQ(corners.BR, 4);
}

} // namespace
} // namespace orvanta
