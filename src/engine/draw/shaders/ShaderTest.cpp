/*
 * Tests shaders from lookup by name down to the pixels they draw. The first two tests need no
 * picture: they check names, declared values and the messages for broken texts. The pixel tests
 * then compile the stored shader files in their levels, keyword choices and shadow kinds, and draw
 * one shader under changing level limits.
 */
#include "engine/draw/shaders/Shader.h"

#include "engine/base/Error.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTest.h"
#include "engine/draw/Material.h"
#include "engine/draw/shaders/ShaderCode.h"
#include "engine/scene/assets/AssetStore.h"

namespace orvanta {

namespace {

using ShaderTest = DrawTest;

// Names a shader and the values that must be declared in it. A second Find has to give the same
// object, and the last check shows that case matters in names.
TEST_F(ShaderTest, TheShadersThatTheGameAsksForAreThere) {
    const struct {
        const char* Name;
        std::vector<const char*> Values;
    } cases[] = {
        {"ZOVR/HalfLambert/Main", {"_MainTex", "_MainTex_ST", "_Color", "_HighlightColor", "_RimColor", "_FillLevel"}},
        {"ZOVR/HalfLambert/Incineration",
         {"_Color", "_IncinerationLevel", "_IncinerationWide", "_IncinerationScale", "_NoiseTex", "_Gradient"}},
        {"ZOVR/Unlit/Main", {"_MainTex", "_Color"}},
        {"ZOVR/UnlitMainOverlay(s+4)", {"_MainTex", "_Color"}},
        {"ZOVR/Particles/ParticlesCommon", {"_MainTex", "_TintColor", "_Opacity"}},
        {"Plain/Blur", {"_MainTex", "_Radius"}},
        {"Plain/AlphaFill", {}},
        {"Plain/Sky", {"_MainTex", "_Color"}}};
    for (const auto& one : cases) {
        const Shader* shader = Shader::Find(one.Name);
        ASSERT_TRUE(shader) << one.Name;
        EXPECT_EQ(Shader::Find(one.Name), shader);
        for (const char* value : one.Values) EXPECT_TRUE(shader->HasProperty(Shader::PropertyId(value))) << value;
    }
    EXPECT_EQ(Shader::Find("ZOVR/HalfLambert/main"), nullptr);
}

TEST_F(ShaderTest, MistakesInAFileAreToldWithTheirLine) {
    const struct {
        const char* Text;
        const char* Message;
    } cases[] = {{"queue 1000\nflaot _A 1", "line 2: unknown word flaot"},
                 {"float _A", "line 1: a number is missing"},
                 {"color _C 1 1 1 1", "no level"},
                 {"level 0\nvertex\ninclude Nothing", "line 3: there is no Nothing to include"}};
    // Knows no shared file, which is what makes the include in the last case fail.
    const auto nothing = [](std::string_view) { return std::optional<std::string>(); };
    // The try is the loop's body, so a text that is wrongly accepted is reported and the other
    // cases still run.
    for (const auto& one : cases) try {
            ShaderCode::Read(one.Text, "broken", nothing);
            ADD_FAILURE() << one.Text;
        } catch (const FormatError& error) {
            EXPECT_THAT(error.Message(), testing::HasSubstr(one.Message));
        }
}

using ShaderPixelTest = PixelTest;

TEST_F(ShaderPixelTest, EveryFileCompilesWithEveryKeyword) {
    int32_t count = 0;
    for (const std::string& path : AssetStore::Paths()) {
        const auto* files = AssetStore::Files(path);
        // Assets without a shader file among their files are passed over.
        if (std::ranges::none_of(*files, [](const auto& file) { return file.Extension == "shader"; })) continue;
        const Shader* shader = Shader::Find(path);
        ASSERT_TRUE(shader) << path;
        ShaderCode& code = shader->Code();
        for (int32_t level = 0; level < static_cast<int32_t>(code.Levels.size()); ++level)
            for (int32_t variant = 0; variant < code.VariantCount(); ++variant, ++count)
                for (const bool isShadowed : {false, true})
                    EXPECT_TRUE(code.Program(level, variant, isShadowed))
                        << path << ", level " << level << ", choice " << variant << ", shadow " << isShadowed;
    }
    // Guards against passing because no shader was found. The count goes up once for each level
    // and choice, not for each shadow kind.
    EXPECT_GT(count, 20);
    // The first line is read only when the check fails, so an empty log is not indexed.
    EXPECT_TRUE(log.Lines.empty()) << log.Lines[0];
}

// Level 400 paints red and level 0 green. Only the limit changes between frames, while body and
// material stay as they are.
TEST_F(ShaderPixelTest, TheLevelChangesAllUsersInTheNextFrame) {
    MakeCamera();
    Shader& shader = NewObject<Shader>();
    // Ends with the fragment heading, so that each level's own main can follow directly.
    const std::string body = "vertex\nvoid main() { gl_Position = ClipPosition(WorldPosition()); }\nfragment\n";
    shader.Use(ShaderCode::Read("level 400\n" + body + "void main() { result = vec4(1.0, 0.0, 0.0, 1.0); }\nlevel 0\n" +
                                    body + "void main() { result = vec4(0.0, 1.0, 0.0, 1.0); }\n",
                                "levels", {}));
    MakeBody(MakeQuad(), Material::Make(&shader));
    // 400 is still allowed at a limit of 400, while 399 falls back to level 0. Starting with red
    // makes the later green prove a switch.
    for (const auto& [lod, expected] :
         {std::pair{400, Color32{255, 0, 0, 255}}, {0, {0, 255, 0, 255}}, {399, {0, 255, 0, 255}}}) {
        shader.SetMaximumLod(lod);
        DrawFrame();
        ExpectColor(PixelAt(640, 360), expected);
    }
}

} // namespace

} // namespace orvanta
