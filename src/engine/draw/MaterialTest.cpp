/*
 * Checks what materials and property blocks promise: floats, vectors and textures that do not
 * disturb each other, values that survive a change of shader, private copies that live as long as
 * something carries them, and blocks that are copied on the way in and out. The last two are
 * tested through renderers, with Frame run after objects are destroyed and before the result is
 * checked.
 */
#include "engine/draw/Material.h"

#include "engine/draw/DrawTest.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Texture.h"
#include "engine/draw/shaders/Shader.h"

namespace orvanta {

namespace {

using MaterialTest = DrawTest;

TEST_F(MaterialTest, ValuesKeepToTheirKind) {
    const int32_t picture = Shader::PropertyId("_MainTex"), tiling = Shader::PropertyId("_MainTex_ST");
    const Handle<Material> material = Material::Make(MakeShader("texture _MainTex white\ncolor _Color 1 0.5 0 1"));
    const Handle<Texture2D> white = Texture2D::White();
    material->SetMainTexture(white);
    // Uses the id of the texture itself: vectors are kept in another list, so the texture must
    // still be there.
    material->SetVector(picture, {1, 2, 3, 4});
    EXPECT_EQ(material->MainTexture(), white);
    EXPECT_EQ(material->MainColor(), (Color{1, 0.5f, 0, 1})) << "the shader's own";
    material->SetMainTextureOffset({100, -0.5f});
    // The 1, 1 is the scale, which setting the offset must carry over.
    EXPECT_EQ(material->GetVector(tiling), (Vector4{1, 1, 100, -0.5f}));
    // The shader's text names only the texture, yet its tiling must count as a property.
    // HasProperty does not look at stored values, so the offset set above cannot be the reason.
    EXPECT_TRUE(material->HasProperty(tiling));
    EXPECT_FALSE(material->HasProperty(Shader::PropertyId("_Missing")));

    PropertyBlock block;
    // Both kinds are tried, as -1 turns into a different negative key for each.
    block.SetVector(-1, {1, 1, 1, 1});
    block.SetFloat(-1, 1);
    EXPECT_TRUE(block.IsEmpty());
    EXPECT_EQ(block.GetVector(tiling), Vector4());
}

TEST_F(MaterialTest, ANewShaderKeepsValuesAndKeywords) {
    const int32_t alpha = Shader::PropertyId("_Alpha");
    const Handle<Material> material = Material::Make(MakeShader("float _Alpha 1\ncolor _Color 1 1 1 1"));
    material->SetFloat(alpha, 0.25f);
    material->EnableKeyword("_HIGHLIGHT_LERP");
    const Handle<Shader> other = MakeShader();
    material->SetShader(other);
    material->SetShader({});
    EXPECT_EQ(material->GetShader(), other);
    // Comes from the stored value; the first shader's default was 1.
    EXPECT_FLOAT_EQ(material->GetFloat(alpha), 0.25f);
    const Handle<Material> copy = material->Copy();
    // Switched off only after copying, to show that the copy has its own keywords.
    material->DisableKeyword("_HIGHLIGHT_LERP");
    EXPECT_TRUE(copy->IsKeywordOn("_HIGHLIGHT_LERP"));
    EXPECT_FALSE(material->IsKeywordOn("_HIGHLIGHT_LERP"));
}

TEST_F(MaterialTest, APrivateCopyOutlivesTheEffectInItsSlot) {
    const Handle<Material> shared = MakeLook({1, 1, 1, 1}), effect = MakeLook({0, 0, 1, 1});
    shared->SetName("stone");
    MeshRenderer &first = MakeBody(MakeQuad(), shared), &second = MakeBody(MakeQuad(), shared);
    const Handle<Material> own = first.OwnMaterial();
    EXPECT_EQ(own->Name(), "stone (Instance)");
    EXPECT_EQ(first.SharedMaterial(), own);
    // A second call must return the same copy and not make a copy of the copy.
    EXPECT_EQ(first.OwnMaterial(), own);

    first.SetOwnMaterial(effect);
    DestroyObject(effect);
    Frame();
    EXPECT_FALSE(first.SharedMaterial());
    ASSERT_TRUE(own) << "it must wait beside its slot";
    first.SetOwnMaterial(own);
    second.SetOwnMaterial(own);
    // Must hand out the material already set, although two renderers share it: with a fresh copy
    // the first would not turn red.
    second.OwnMaterial()->SetMainColor({1, 0, 0, 1});
    EXPECT_EQ(first.SharedMaterial()->MainColor(), (Color{1, 0, 0, 1}));
    DestroyObject(&first.GetSceneObject());
    Frame();
    EXPECT_TRUE(own) << "the second one carries it";
    DestroyObject(&second.GetSceneObject());
    Frame();
    EXPECT_FALSE(own);
}

TEST_F(MaterialTest, BlocksAreCopiedInAndOut) {
    MeshRenderer& body = MakeBody(MakeQuad(), MakeLook({1, 1, 1, 1}));
    const int32_t level = Shader::PropertyId("_FillLevel"), color = Shader::PropertyId("_Color");
    PropertyBlock block;
    block.SetFloat(level, 0.5f);
    body.SetPropertyBlock(&block);
    // Changed after it was handed over, so the renderer must still give back 0.5.
    block.SetFloat(level, 0.9f);
    PropertyBlock read;
    // Filled beforehand to show that reading a block replaces its content and does not merge into
    // it.
    read.SetColor(color, {1, 0, 0, 1});
    body.GetPropertyBlock(read);
    EXPECT_FLOAT_EQ(read.GetFloat(level), 0.5f);
    EXPECT_EQ(read.GetVector(color), Vector4()) << "what it held before is gone";
    MeshRenderer* copy = SceneObject::Instantiate(body);
    copy->GetPropertyBlock(read);
    // The copied renderer keeps the shared material but starts without the block.
    EXPECT_TRUE(read.IsEmpty());
    EXPECT_EQ(copy->SharedMaterial(), body.SharedMaterial());
}

} // namespace

} // namespace orvanta
