/*
 * Checks models in words from the text to the finished mesh. The first tests build a ShapeModel
 * directly and look at volume, points and the triangle budget; the later ones go through
 * Shapes::Build, content files and a bundle, and so cover paint, occlusion, error messages and
 * includes as well.
 */
#include "engine/draw/shapes/Shapes.h"

#include "engine/draw/Mesh.h"
#include "engine/draw/shapes/ShapeModel.h"
#include "engine/scene/ContentTest.h"
#include "engine/scene/assets/BundleArchive.h"

namespace orvanta {
namespace {

class ShapesTest : public ContentTest {
protected:
    // The book may go when this returns, because the model holds its corners and names itself.
    static ShapeModel Model(std::string_view text) {
        const ShapeBook book = ShapeBook::Read(text, "Test");
        return ShapeModel::Make(book.Lines, std::array{&book});
    }
    // Adds up the signed volumes of the tetrahedra between the origin and the triangles. The sum
    // is the true volume only for a closed surface, wherever it stands.
    static float Volume(const ShapeModel& model) { // negative when it is inside out
        float volume = 0;
        for (size_t i = 0; i < model.Corners.size(); i += 3)
            volume += Dot(model.Corners[i].Place, Cross(model.Corners[i + 1].Place, model.Corners[i + 2].Place)) / 6;
        return volume;
    }
};

TEST_F(ShapesTest, ShapesAreClosedAndTurnedOutwardsHoweverTheyAreCopied) {
    // The third case has 2 in the row, 3 around and the mirror, so 12 boxes of volume 1. The tube
    // with 4 sides is a pyramid on a base of 2 by 2, 3 high, so 4. The plate with a negative scale
    // would give -1 if mirrored triangles were not turned round again.
    const std::pair<std::string, float> cases[] = {
        {"box 1 2 3 bevel 0", 6},
        {"box 1 2 3", 5.93f},
        {"box 1 1 1 bevel 0 at 2 0 0 mirror row 2 0 0 2 around 3", 12},
        {"slab 2 0 0 1 0 0 1 bevel 0", 1},
        {"plate 2 0 0 0 1 1 0 bevel 0 scale -1 1 1", 1},
        {"tube 4 1 3 taper 0 bevel 0", 4},
        {"ball 64 1", 4.19f},
        {"use A level 2\npart A\nbox 1 1 1 bevel 0 until 1\nbox 2 1 1 bevel 0 from 2\nbox 4 1 1 from 3", 2},
    };
    // "occlusion 0" removes the ground; otherwise the undersides would be erased and the shapes
    // would not be closed.
    for (const auto& [text, volume] : cases) EXPECT_NEAR(Volume(Model("occlusion 0\n" + text)), volume, 0.04f) << text;
}

TEST_F(ShapesTest, JointsAndMarksFollowTheirPartsAndAreNumbered) {
    // Foot at (0, 0, 1) is doubled and moved to (1, 0, 2), and its twin lands at (-1, 0, 2). Both
    // legs hang on Hip, as it is the joint in force, while Flag asks for the root.
    const ShapeModel model = Model("joint Hip at 0 1 0\nuse Leg at 1 0 0 mirror scale 2\nmark Flag on Root\n"
                                   "part Leg\njoint Knee at 0 .25 0\nbox 1 1 1\nmark Foot at 0 0 1");
    std::string points;
    for (const ShapePoint& p : model.Points)
        points += Format("{0} {1} {2} {3} on {4}; ", p.Name, p.Place.x, p.Place.y, p.Place.z, p.Parent);
    EXPECT_EQ(points, "Hip 0 1 0 on -1; Knee 1 0.5 0 on 0; Foot 1 0 2 on 1; Knee2 -1 0.5 0 on 0; Foot2 -1 0 2 on 3; "
                      "Flag 0 0 0 on -1; ");
    EXPECT_EQ(model.Corners.front().Joint, 1);
    EXPECT_EQ(model.Corners.back().Joint, 3);
}

TEST_F(ShapesTest, APlainModelKeepsItsLargeShapesWithinItsTriangles) {
    // Without its underside a plain box has 10 triangles, so two of the three fit into 25. The
    // tiny box is worth least and goes; what remains is 2 high, with an extent of 1.
    const ShapeModel plain = Model("plain 25\nbox .1 .1 .1 at 0 5 0\nbox 3 1 3\nbox 2 1 2 at 0 1 0");
    EXPECT_EQ(plain.Corners.size(), 3 * 20u);
    EXPECT_FLOAT_EQ(plain.Box().extents.y, 1);
    // Telling counts five times: the cube is worth about 15.8, the wide box 13.3 and the other
    // 7.6. The cube stays, and the model reaches from 0 to 6.
    const ShapeModel armed = Model("plain 25\nbox 1 1 1 at 0 5 0 telling\nbox 3 1 3\nbox 2 1 2 at 0 1 0");
    EXPECT_EQ(armed.Corners.size(), 3 * 20u);
    EXPECT_FLOAT_EQ(armed.Box().extents.y, 3);
}

TEST_F(ShapesTest, CornersCarryPaintAndAreDarkWhereTheyAreCovered) {
    const Handle<Mesh> mesh = Mesh::Make();
    // The hut at x = 9 is repainted to a lamp, the one at the origin stays red, and the white slab
    // floats just above the left half of the red one.
    Shapes::Build("color Red #FF0000\ncolor Lamp #00FF00 glow team\nuse Hut paint Red Lamp at 9 0 0\nuse Hut\n"
                  "box 1 .2 2 at -1 1.2 0\npart Hut\nbox 2 1 2 Red bevel 0",
                  "Test", *mesh);
    // Looks for a lid corner, as the sides have corners at the same places. A side of 2 is divided
    // into 4, which is why there is a corner in its middle.
    const auto corner = [&](const Vector3& place) {
        for (size_t i = 0; i < mesh->Positions().size(); ++i)
            if (Length(mesh->Positions()[i] - place) < 0.01f && mesh->Normals()[i].y > 0.9f) return i;
        throw std::logic_error("there is no such corner");
    };
    EXPECT_LT(mesh->Colors()[corner({-1, 1, 0})].a, 0.4f);
    EXPECT_EQ(mesh->Colors()[corner({1, 1, 0})], (Color{1, 0, 0, 1}));
    EXPECT_EQ(mesh->Colors()[corner({10, 1, 0})], (Color{0, 1, 0, 1}));
    // Glow and team are 1 each.
    EXPECT_EQ(mesh->Uv(1)[corner({10, 1, 0})].x + mesh->Uv(1)[corner({10, 1, 0})].y, 2);
}

TEST_F(ShapesTest, AMistakeNamesItsFileAndLine) {
    const std::pair<std::string, std::string> cases[] = {
        {"box 1 1 1 Pink", "\"Pink\" is unknown"},   {"box 1 1", "numbers are missing"},
        {"cube 1", "there is no shape \"cube\""},    {"use A", "the part uses itself"},
        {"use B", "there is no part \"B\""},         {"lathe 8 1 0 1 1 2", "the last point lacks a number"},
        {"box 1 1 1 on Arm", "there is no joint"},   {"ball 64 1 row 9000", "the model is too large"},
        {"box 1 1 -inf", "\"-inf\" makes no sense"}, {"rock .05 900 0 0 1", "its facets are too small"},
    };
    // The faulty line is always the third of the included file, so the message must name that file
    // and not the mesh. The row of 9000 passes the check on copies, but at some twelve thousand
    // corners a ball it soon uses up the work allowed.
    for (const auto& [line, reason] : cases) {
        Write("art/Parts.shapes", "// A remark\npart A\n" + line);
        Write("art/Hut.mesh", "include Parts\nuse A");
        Open();
        // Leaves only what Load writes, since the first entry is the one compared.
        log.Lines.clear();
        EXPECT_FALSE(Resources::Load<Mesh>("Hut"));
        ASSERT_FALSE(log.Lines.empty()) << line;
        EXPECT_NE(log.Lines[0].find("Parts.shapes:3: " + reason), std::string::npos) << log.Lines[0];
    }
}

TEST_F(ShapesTest, ADownloadedMeshFindsTheShapesOfItsBundle) {
    const auto file = [](std::string name, std::string extension, std::string_view text) {
        return PackedFile{std::move(name), std::move(extension), Bytes(text.begin(), text.end())};
    };
    Open();
    // Only the bundle holds these two files, so the include has to be answered from there. The box
    // is 4 wide, which gives an extent of 2.
    const std::array files{file("Hut", "mesh", "include Parts\nuse A"), file("Parts", "shapes", "part A\nbox 4 2 4")};
    const Handle<Bundle> bundle = Bundle::FromMemory(PackBundle(files))->Result();
    const Mesh* hut = bundle->Load<Mesh>("Hut");
    ASSERT_TRUE(hut);
    EXPECT_FLOAT_EQ(hut->LocalBounds().extents.x, 2);
    bundle->Unload(/*withLoadedObjects=*/true);
}

} // namespace
} // namespace orvanta
