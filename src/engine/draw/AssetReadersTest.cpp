/*
 * Writes small content files into a temporary folder, points the asset store at it, and checks
 * what Resources, Bundle and Templates make of them. The fixture supplies one shader and one 64x32
 * picture named Icons, which the expected numbers below build on. Tests write their files first,
 * then call Open, then load. The captured log is part of the result: good files must leave it
 * empty, and damaged ones add their lines.
 */
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTest.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/draw/particles/Particles.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Files.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Templates.h"
#include "engine/scene/assets/AssetStore.h"
#include "engine/scene/assets/Bundle.h"
#include "engine/scene/assets/BundleArchive.h"

#include <unistd.h>

namespace orvanta {

namespace {

// A content folder of its own, given back at the end.
class AssetReadersTest : public DrawTest {
protected:
    // The process id keeps test runs at the same time out of each other's folders. The shader is
    // copied because the store will look in the new folder instead of the former one. The picture
    // object only feeds the JPEG encoder, so it is destroyed once the file is written.
    AssetReadersTest()
        : _former(AssetStore::Folder())
        , _folder(testing::TempDir() + "orvanta-draw-content-" + std::to_string(getpid())) {
        for (const char* shader : {"Plain/Transparent"})
            Copy(_former + "/shaders/" + shader + ".shader", std::string("shaders/") + shader + ".shader");
        const Handle<Texture2D> picture = Texture2D::Make(64, 32, TextureFormat::Rgb24);
        Files::Write(_folder + "/art/Icons.jpg", picture->EncodeToJpeg(90));
        DestroyObject(picture);
    }
    // The store goes back to the former folder before the files under it are deleted.
    ~AssetReadersTest() override {
        AssetStore::SetFolder(_former);
        std::filesystem::remove_all(_folder);
    }
    // The view carries its length, so binary files with zero bytes, such as the .glb below, are
    // written whole. Assets are then loaded without "art/" and without the extension.
    void Write(std::string_view name, std::string_view text) {
        Files::Write(_folder + "/art/" + std::string(name),
                     {reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    }
    void Open() { AssetStore::SetFolder(_folder); }

private:
    void Copy(const std::string& from, const std::string& to) { Files::Write(_folder + "/" + to, *Files::Read(from)); }
    std::string _former, _folder;
};

// A name can belong to several kinds of asset. "Icons" is a material and a picture here, and
// _MainTex must find the picture. "Alone" has no picture, only itself: loading must still end, and
// give a material without a texture.
TEST_F(AssetReadersTest, AMaterialMayShowThePictureOfItsOwnName) {
    Write("Icons.material", R"({"Shader": "Plain/Transparent", "_MainTex": "Icons"})");
    Write("Alone.material", R"({"Shader": "Plain/Transparent", "_MainTex": "Alone"})");
    Open();
    const Material* material = Resources::Load<Material>("Icons");
    ASSERT_TRUE(material);
    EXPECT_EQ(material->MainTexture(), Resources::Load<Texture>("Icons"));
    ASSERT_TRUE(Resources::Load<Material>("Alone"));
    EXPECT_FALSE(Resources::Load<Material>("Alone")->MainTexture());
}

TEST_F(AssetReadersTest, WhatCameWithABundleFindsItsPictureThere) {
    const Handle<Texture2D> picture = Texture2D::Make(64, 32, TextureFormat::Rgb24);
    const auto text = [](std::string_view json) { return Bytes(json.begin(), json.end()); };
    // None of these names exist in the content folder, so the material and the atlas can find
    // Far/Icons only in the bundle.
    const std::vector<PackedFile> files{
        {"Far/Icons", "jpg", picture->EncodeToJpeg(90)},
        {"Far/Rock", "material", text(R"({"Shader": "Plain/Transparent", "_MainTex": "Far/Icons"})")},
        {"Far/Set", "atlas",
         text(R"({"Tag": "far", "Picture": "Far/Icons", "Sprites": [{"Name": "7", "Pixels": [0, 0, 8, 8]}]})")}};
    Open();
    const Handle<Bundle> bundle = Bundle::FromMemory(PackBundle(files))->Result();
    ASSERT_TRUE(bundle);
    const Handle<Material> rock = bundle->Load<Material>("Far/Rock");
    ASSERT_TRUE(rock && rock->MainTexture());
    const Handle<SpriteAtlas> atlas = bundle->Load<SpriteAtlas>("Far/Set");
    ASSERT_TRUE(atlas && atlas->FindSprite("7"));
    // Both must hold the same texture object, not two that were read from the same file.
    EXPECT_EQ(atlas->FindSprite("7")->GetTexture().Get(), rock->MainTexture());
    bundle->Unload(true);
    DestroyObject(picture);
}

TEST_F(AssetReadersTest, OneFileGivesATextureAndASprite) {
    // The pivot is left out, so it becomes the middle of the rectangle, counted from its own
    // corner: 32 / 2 and 16 / 2.
    Write("Small.sprite", R"({"Picture": "Icons", "Pixels": [0, 16, 32, 16], "PixelsPerUnit": 16})");
    Write("Set.atlas",
          R"({"Tag": "icons", "Picture": "Icons", "Sprites": [{"Name": "42000", "Pixels": [0, 0, 8, 8]}]})");
    Open();
    const Texture2D* texture = Resources::Load<Texture2D>("Icons");
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->Width(), 64);
    EXPECT_EQ(Resources::Load<Texture>("Icons"), texture);
    const Sprite* whole = Resources::Load<Sprite>("Icons");
    ASSERT_TRUE(whole);
    EXPECT_EQ(whole->GetTexture(), texture);
    EXPECT_EQ(whole->OuterUv(), (Vector4{0, 0, 1, 1}));
    EXPECT_EQ(Resources::Load<Sprite>("Small")->Settings().Pivot, (Vector2{16, 8})) << "the middle unless told";
    const SpriteAtlas* atlas = Resources::Load<SpriteAtlas>("Set");
    ASSERT_TRUE(atlas && atlas->FindSprite("42000"));
    // 8 of 64 pixels across is 0.125, and 8 of 32 upwards is 0.25.
    EXPECT_EQ(atlas->FindSprite("42000")->OuterUv(), (Vector4{0, 0, 0.125f, 0.25f}));
    // Asking for a kind that the file cannot give returns nullptr and, as the next line checks,
    // logs nothing.
    EXPECT_EQ(Resources::Load<Mesh>("Icons"), nullptr);
    EXPECT_TRUE(log.Lines.empty()) << log.Lines[0];
}

TEST_F(AssetReadersTest, AShownSpriteGetsItsAtlasLater) {
    // There is no Picture, only the tag of an atlas, so the sprite loads without a texture.
    Write("Badge.sprite", R"({"Atlas": "icons"})");
    Write("Badges.atlas",
          R"({"Tag": "icons", "Picture": "Icons", "Sprites": [{"Name": "Badge", "Pixels": [0, 0, 8, 8]}]})");
    Open();
    MakeCamera();
    const Handle<Sprite> badge = Resources::Load<Sprite>("Badge");
    SceneObject::Create("Badge").AddComponent<SpriteRenderer>().SetSprite(badge);
    // This frame is drawn while nobody listens. The request must still come once there is a
    // listener.
    DrawFrame();
    EXPECT_FALSE(badge->GetTexture());
    std::vector<std::string> tags;
    SpriteAtlas::Binder bind;
    SpriteAtlas::Requested.Set([&](const std::string& tag, const SpriteAtlas::Binder& binder) {
        tags.push_back(tag);
        bind = binder;
    });
    // Two frames, yet the list below must hold the tag once: a request that is waiting for its
    // answer is not repeated.
    DrawFrame();
    DrawFrame();
    // The listener refers to tags and bind, which are local, so it has to go before the test ends.
    SpriteAtlas::Requested.Clear();
    ASSERT_EQ(tags, std::vector<std::string>{"icons"});
    // An empty answer changes nothing, and the same binder still works for the real atlas
    // afterwards.
    bind({});
    EXPECT_FALSE(badge->GetTexture());
    bind(Resources::Load<SpriteAtlas>("Badges"));
    EXPECT_TRUE(badge->GetTexture());
}

TEST_F(AssetReadersTest, MaterialsAndMeshesAreWrittenInWords) {
    Write("Look.material", R"({"Shader": "Plain/Transparent", "_MainTex": "Icons", "_Color": [1, 0.5, 0], "_Fill": 2,
                               "Queue": 2500, "Keywords": ["GLOW"]})");
    Write("House.mesh", "box 2 2 2 bevel 0\ntube 4 .5 1 taper 0 at 0 2 0");
    Write("Broken.material", R"({"Shader": "Nothing"})");
    Write("Odd.glb", "glTF but not really, just some text");
    Open();
    const Material* look = Resources::Load<Material>("Look");
    ASSERT_TRUE(look);
    EXPECT_EQ(look->MainTexture(), Resources::Load<Texture>("Icons"));
    // The file gives three numbers; the fourth, alpha, is filled in as 1.
    EXPECT_EQ(look->MainColor(), (Color{1, 0.5f, 0, 1}));
    EXPECT_FLOAT_EQ(look->GetFloat(Shader::PropertyId("_Fill")), 2);
    EXPECT_EQ(look->Queue(), 2500);
    EXPECT_TRUE(look->IsKeywordOn("GLOW"));
    const Mesh* house = Resources::Load<Mesh>("House");
    ASSERT_TRUE(house);
    // Extents are half sizes. The box is 2 high and the tube adds 1 on top, so the height is 3 and
    // its half 1.5.
    EXPECT_EQ(house->LocalBounds().extents, (Vector3{1, 1.5f, 1}));
    // This has to come before the two damaged files are loaded, as each of them adds one line to
    // the log.
    EXPECT_TRUE(log.Lines.empty()) << log.Lines[0];
    EXPECT_EQ(Resources::Load<Material>("Broken"), nullptr);
    EXPECT_EQ(Resources::Load<Mesh>("Odd"), nullptr);
    EXPECT_EQ(log.Lines.size(), 2u);
}

// One triangle as a modelling program writes it: its x axis points the other way, and it counts corners the other way.
TEST_F(AssetReadersTest, MeshesOfModellingProgramsFaceTheSameWay) {
    std::string json =
        R"({"nodes":[{"mesh":0,"translation":[0,0,5]}],"meshes":[{"primitives":[{"attributes":{"POSITION":0}}]}],
        "accessors":[{"bufferView":0,"componentType":5126,"count":3,"type":"VEC3"}],"bufferViews":[{"byteLength":36}]})";
    // Chunks of a binary glTF file are padded to four bytes, the JSON one with blanks: 201 bytes
    // would become (201 + 3) / 4 * 4 = 204.
    json.resize((json.size() + 3) / 4 * 4, ' ');
    const float corners[] = {0, 0, 0, 1, 0, 0, 0, 1, 0}; // counter-clockwise, seen from +z
    const uint32_t size = static_cast<uint32_t>(json.size());
    std::string file;
    // The file header (magic, version, total length), then length and type of the JSON chunk. The
    // 28 is 12 bytes of file header and 8 for each of the two chunk headers; the 36 is three
    // corners of three 4-byte floats. The words are copied as they lie in memory, which fits the
    // format on little-endian machines.
    for (uint32_t word : {0x46546C67u, 2u, 28 + size + 36, size, 0x4E4F534Au})
        file.append(reinterpret_cast<char*>(&word), 4);
    file += json;
    for (uint32_t word : {36u, 0x004E4942u}) file.append(reinterpret_cast<char*>(&word), 4);
    file.append(reinterpret_cast<const char*>(corners), 36);
    Write("Triangle.glb", file);
    // Ten bytes are missing from the end, so the lengths in the headers promise more than there
    // is. The reader has to refuse the file.
    Write("Cut.glb", std::string_view(file).substr(0, file.size() - 10));
    Open();
    const Mesh* mesh = Resources::Load<Mesh>("Triangle");
    ASSERT_TRUE(mesh) << log.Lines[0];
    const auto at = mesh->Positions();
    // The corner (1, 0, 0) has its x turned round, and the node moves it by 5 along z.
    EXPECT_EQ(at[1], (Vector3{-1, 0, 5}));
    const auto triangle = mesh->Triangles();
    // Turning x alone would give (-1, 0, 0) x (0, 1, 0) = (0, 0, -1), a triangle facing backwards.
    // The reader must therefore change the order of the corners as well.
    const Vector3 normal = Cross(at[triangle[1]] - at[triangle[0]], at[triangle[2]] - at[triangle[0]]);
    EXPECT_GT(normal.z, 0) << "its front still looks along +z";
    EXPECT_EQ(Resources::Load<Mesh>("Cut"), nullptr);
}

TEST_F(AssetReadersTest, CamerasAndRenderersAreSetOnTemplates) {
    Write("Stone.material", R"({"Shader": "Plain/Transparent"})");
    Write("Cube.mesh", "box 1 1 1");
    Open();
    // "@" marks a text that names an asset. The null among the materials must stay as an empty
    // slot: dropping it would move the second Stone to another place in the list.
    const SceneObject& object = Templates::Read(R"({"Name": "View", "Components": [
        {"Class": "Camera", "Orthographic": true, "OrthographicSize": 3, "ClearMode": "DepthOnly", "Viewport": [0, 0, 1, 0.5]},
        {"Class": "MeshFilter", "Mesh": "@Cube"},
        {"Class": "MeshRenderer", "SharedMaterials": ["@Stone", null, "@Stone"], "CastsShadows": "ShadowsOnly"}]})",
                                                "View");
    EXPECT_TRUE(log.Lines.empty()) << log.Lines[0];
    const Camera* camera = object.GetComponent<Camera>();
    EXPECT_TRUE(camera->IsOrthographic());
    EXPECT_EQ(camera->ClearMode(), CameraClear::DepthOnly);
    EXPECT_EQ(camera->Viewport().height, 0.5f);
    EXPECT_EQ(object.GetComponent<MeshFilter>()->GetMesh(), Resources::Load<Mesh>("Cube"));
    const Renderer* renderer = object.GetComponent<Renderer>();
    ASSERT_EQ(renderer->SharedMaterials().size(), 3u);
    EXPECT_FALSE(renderer->SharedMaterials()[1]);
    EXPECT_EQ(renderer->SharedMaterials()[2], Resources::Load<Material>("Stone"));
    EXPECT_EQ(renderer->CastsShadows(), ShadowCasting::ShadowsOnly);
}

TEST_F(AssetReadersTest, ParticleSystemsAreSetOnTemplates) {
    Open();
    SceneObject& object = Templates::Read(R"({"Name": "Smoke", "Components": [{"Class": "ParticleSystem",
        "Main": {"Duration": 2, "StartLifetime": [1, 3], "StartColor": [1, 0, 0], "Space": "World"},
        "Emission": {"Bursts": [{"Time": 0.5, "Count": 7}]}}]})",
                                          "Smoke");
    EXPECT_TRUE(log.Lines.empty()) << log.Lines[0];
    const ParticleSystem* system = object.GetComponent<ParticleSystem>();
    ASSERT_TRUE(system);
    EXPECT_FLOAT_EQ(system->Main().Duration, 2);
    // The two numbers are the ends of a range, and 0.5 picks its middle: 1 + 0.5 * (3 - 1) = 2.
    EXPECT_FLOAT_EQ(system->Main().StartLifetime.Evaluate(0, 0.5f), 2);
    EXPECT_EQ(system->Main().StartColor.Evaluate(0), (Color{1, 0, 0, 1}));
    EXPECT_EQ(system->Main().Space, SimulationSpace::World);
    EXPECT_FLOAT_EQ(system->Emission().Bursts.at(0).Count.Evaluate(0), 7);
    // The template lists no ParticleRenderer, so it has to come along with the ParticleSystem.
    EXPECT_TRUE(object.GetComponent<ParticleRenderer>());
    const SceneObject* copy = SceneObject::Instantiate(object);
    EXPECT_FLOAT_EQ(copy->GetComponent<ParticleSystem>()->Main().Duration, 2);
    // The copy must have one renderer: not the copied one and a second that was added with the
    // system.
    EXPECT_EQ(copy->GetComponents<ParticleRenderer>().size(), 1u);
}

} // namespace

} // namespace orvanta
