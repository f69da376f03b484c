// What a shader file says, and the programs that the device made of it. content/shaders/README.md tells the format.
#pragma once

#include "engine/base/Maths.h"
#include "engine/draw/Fwd.h"

namespace orvanta {

enum class PropertyKind : uint8_t { Float, Vector, Texture, Cube };

struct ShaderProperty {
    int32_t Id = 0;
    PropertyKind Kind = PropertyKind::Float;
    std::string Name;
    Vector4 Default; // of a texture: the colour of the plain one that stands in
};

struct SurfaceState { // numbers as materials write them under "_SrcBlend", "_DstBlend", "_ZTestMode" and "_CullMode"
    int32_t SourceBlend = 1, TargetBlend = 0, DepthTest = 4, Cull = 2;
    bool WritesDepth = true;
    bool operator==(const SurfaceState&) const = default;
};

struct ShaderLevel {
    struct Section {
        std::string Text;
        int32_t Line = 0;
    };
    int32_t Lod = 0;
    Section Both, Vertex, Fragment;
};

class ShaderProgram;

struct ShaderCode {
    ShaderCode();
    ~ShaderCode();
    // FormatError with the line. `include` gives the text of a shared file, none when there is no such file.
    using Include = std::function<std::optional<std::string>(std::string_view path)>;
    static std::unique_ptr<ShaderCode> Read(std::string_view text, std::string_view name, const Include& include);

    const ShaderProperty* Find(int32_t id) const;
    int32_t LevelFor(int32_t maximumLod) const; // index of the highest level not above the number, else of the lowest
    int32_t VariantCount() const;
    int32_t VariantOf(std::span<const int32_t> keywords) const; // which choice of keywords these ids make
    std::vector<std::string> KeywordsOf(int32_t variant) const;
    std::string VertexText(int32_t level, int32_t variant, bool isShadowed) const;
    std::string FragmentText(int32_t level, int32_t variant, bool isShadowed) const;

    // The device's; compiled at the first request and kept. None when it does not compile, which is logged once.
    // Where no shadow can fall it has a program that does not look for one, which is far quicker in software.
    ShaderProgram* Program(int32_t level, int32_t variant, bool isShadowed);
    void CompileAll(int32_t level);

    std::string Name;
    int32_t Queue = 1000;
    SurfaceState Surface;
    std::vector<ShaderProperty> Properties; // sorted by id
    struct Keyword {
        int32_t Id;
        std::string Name;
    };
    std::vector<std::vector<Keyword>> KeywordSets; // one of each is on; a set of one may be off
    std::vector<ShaderLevel> Levels;               // lowest first

private:
    bool AsksForShadows(int32_t level) const;
    std::string Text(const ShaderLevel::Section& own, int32_t level, int32_t variant, bool isShadowed,
                     bool vertex) const;

    std::vector<std::unique_ptr<ShaderProgram>> _programs; // by level, then variant, then shadow
    std::vector<bool> _isTried;
    uint32_t _deviceLife = 0;
};

} // namespace orvanta
