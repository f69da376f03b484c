/*
 * Reads a shader description into a ShaderCode and puts together GLSL texts from it. ShaderReader
 * takes declarations up to the first level and code sections after it, then sorts levels and
 * properties, which LevelFor and Find rely on. A variant number stands for one choice from each
 * keyword set; VariantOf packs it, KeywordsOf unpacks it, and Text turns the result into defines
 * ahead of the code.
 */
#include "engine/draw/shaders/ShaderCode.h"

#include "engine/base/Error.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Material.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/draw/shaders/ShaderPrelude.h"

namespace orvanta {

namespace {

class ShaderReader {
public:
    // Text, code and include are held by view or reference and must outlive the reader.
    ShaderReader(std::string_view text, ShaderCode& code, const ShaderCode::Include& include)
        : _rest(text)
        , _code(code)
        , _include(include) {}

    void Read() {
        while (!_rest.empty()) {
            const std::string_view line = NextLine();
            const std::vector<std::string_view> words = Words(line);
            // A heading starts in the first column, so an indented `level` or `vertex` is ordinary
            // code.
            const bool isHeading = !line.empty() && line[0] != ' ' && line[0] != '\t' && !words.empty();
            if (isHeading && words[0] == "level") {
                StartLevel(words);
            } else if (isHeading && _section && words.size() == 1 && StartSection(words[0])) {
                // StartSection has done the work in the condition. When it returns false, as for a
                // lone closing brace in the first column, the line falls through and is kept as
                // code.
                continue;
            } else if (_section && words.size() == 2 && words[0] == "include") {
                AddIncluded(words[1]);
            } else if (_section) {
                // Blank lines are kept too, so that the line numbers of compile errors stay right.
                _section->Text.append(line).push_back('\n');
            } else if (!words.empty() && !words[0].starts_with('#')) {
                Declare(words);
            }
        }
        if (_code.Levels.empty()) Fail("no level");
        // Stable, so levels of equal Lod keep the order of the file. `_section` may point to the
        // wrong level from here on and must not be used again.
        std::ranges::stable_sort(_code.Levels, {}, &ShaderLevel::Lod);
        std::ranges::sort(_code.Properties, {}, &ShaderProperty::Id);
    }

private:
    [[noreturn]] void Fail(std::string_view reason) const {
        throw FormatError(Format("Shader {0}, line {1}: {2}", _code.Name, _line, reason));
    }

    // Copes with a last line that has no line break: both min calls hold the end at the size of
    // the rest. A carriage return is cut off, so files with either kind of line end read alike.
    std::string_view NextLine() {
        const size_t end = std::min(_rest.find('\n'), _rest.size());
        std::string_view line = _rest.substr(0, end);
        _rest.remove_prefix(std::min(end + 1, _rest.size()));
        if (line.ends_with('\r')) line.remove_suffix(1);
        ++_line;
        return line;
    }

    static std::vector<std::string_view> Words(std::string_view line) {
        std::vector<std::string_view> words;
        // Past the last word the search gives npos, which is not below the size and ends the loop.
        for (size_t at = line.find_first_not_of(" \t"); at < line.size(); at = line.find_first_not_of(" \t", at)) {
            const size_t end = std::min(line.find_first_of(" \t", at), line.size());
            words.push_back(line.substr(at, end - at));
            at = end;
        }
        return words;
    }

    void StartLevel(const std::vector<std::string_view>& words) {
        // Growing the vector can move the levels and leave `_section` dangling, so it is set again
        // right below.
        ShaderLevel& level = _code.Levels.emplace_back();
        level.Lod = Maths::ToInt(Number(words, 1));
        _section = &level.Both;
        // The section's code begins on the line after its heading; Text writes this number into a
        // #line.
        _section->Line = _line + 1;
    }

    bool StartSection(std::string_view name) {
        // Read asks for a section just when one is already open, so there is a last level.
        ShaderLevel& level = _code.Levels.back();
        if (name == "vertex")
            _section = &level.Vertex;
        else if (name == "fragment")
            _section = &level.Fragment;
        else
            return false;
        _section->Line = _line + 1;
        return true;
    }

    void AddIncluded(std::string_view path) {
        const std::optional<std::string> text = _include(path);
        if (!text) Fail(Format("there is no {0} to include", path));
        _section->Text += *text + "\n#line " + std::to_string(_line + 1) + "\n";
    }

    // Words not known here go on to SetState, which fails on those it does not know either.
    void Declare(const std::vector<std::string_view>& words) {
        const std::string_view kind = words[0];
        if (kind == "queue")
            _code.Queue = Maths::ToInt(Number(words, 1));
        else if (kind == "texture" || kind == "cube")
            AddTexture(words);
        else if (kind == "float")
            AddProperty(words, PropertyKind::Float, {Number(words, 2), 0, 0, 0});
        else if (kind == "color" || kind == "vector")
            AddProperty(words, PropertyKind::Vector,
                        {Number(words, 2), Number(words, 3), Number(words, 4), Number(words, 5)});
        else if (kind == "keywords")
            AddKeywords(words);
        else
            SetState(words);
    }

    void AddProperty(const std::vector<std::string_view>& words, PropertyKind kind, const Vector4& value) {
        // Floats and vectors without a name have already failed on their numbers, which are read
        // before the call. This catches a bare `texture` or `cube`.
        if (words.size() < 2) Fail("a value needs a name");
        const std::string name(words[1]);
        _code.Properties.push_back({Shader::PropertyId(name), kind, name, value});
    }

    void AddTexture(const std::vector<std::string_view>& words) {
        static constexpr std::pair<std::string_view, Vector4> Plain[] = {
            {"white", {1, 1, 1, 1}}, {"black", {0, 0, 0, 1}}, {"clear", {0, 0, 0, 0}}, {"grey", {0.5f, 0.5f, 0.5f, 1}}};
        // Without a third word the texture starts white.
        const auto* plain =
            std::ranges::find(Plain, words.size() > 2 ? words[2] : "white", [](auto& p) { return p.first; });
        if (plain == std::end(Plain)) Fail("a texture starts as white, black, clear or grey");
        const bool isCube = words[0] == "cube";
        AddProperty(words, isCube ? PropertyKind::Cube : PropertyKind::Texture, plain->second);
        if (isCube) return;
        // A flat texture brings a second property along, named after it; a cube map has none.
        const std::string tiling = std::string(words[1]) + "_ST";
        _code.Properties.push_back({Shader::PropertyId(tiling), PropertyKind::Vector, tiling, {1, 1, 0, 0}});
    }

    void AddKeywords(const std::vector<std::string_view>& words) {
        auto& set = _code.KeywordSets.emplace_back();
        for (std::string_view name : std::span(words).subspan(1))
            set.push_back({Shader::PropertyId(name), std::string(name)});
        if (set.empty()) Fail("no keyword");
    }

    void SetState(const std::vector<std::string_view>& words) {
        SurfaceState& surface = _code.Surface;
        if (words[0] == "blend") {
            surface.SourceBlend = Maths::ToInt(Number(words, 1));
            surface.TargetBlend = Maths::ToInt(Number(words, 2));
        } else if (words[0] == "cull") {
            surface.Cull = Maths::ToInt(Number(words, 1));
        } else if (words[0] == "depthtest") {
            surface.DepthTest = Maths::ToInt(Number(words, 1));
        } else if (words[0] == "depthwrite") {
            surface.WritesDepth = Number(words, 1) != 0;
        } else {
            Fail(Format("unknown word {0}", words[0]));
        }
    }

    // Fails for an absent word as well as for one that is no number, so the callers need no check
    // of their own.
    float Number(const std::vector<std::string_view>& words, size_t index) const {
        const auto number = index < words.size() ? Strings::ParseFloat(words[index]) : std::nullopt;
        if (!number) Fail("a number is missing");
        return *number;
    }

    std::string_view _rest;
    ShaderCode& _code;
    const ShaderCode::Include& _include;
    // Null until the first level, which is how Read tells declarations from code.
    ShaderLevel::Section* _section = nullptr;
    int32_t _line = 0;
};

} // namespace

std::unique_ptr<ShaderCode> ShaderCode::Read(std::string_view text, std::string_view name, const Include& include) {
    auto code = std::make_unique<ShaderCode>();
    code->Name = name;
    ShaderReader(text, *code, include).Read();
    return code;
}

// A binary search, so Properties must stay sorted by id. Gives null for an unknown id.
const ShaderProperty* ShaderCode::Find(int32_t id) const {
    const auto found = std::ranges::lower_bound(Properties, id, {}, &ShaderProperty::Id);
    return found != Properties.end() && found->Id == id ? &*found : nullptr;
}

// Levels ascend, so the last one that fits is the fullest allowed. With Lods 100, 200 and 400 a
// maximum of 300 gives index 1; a maximum of 50 fits none and falls back to index 0.
int32_t ShaderCode::LevelFor(int32_t maximumLod) const {
    int32_t best = 0;
    for (int32_t i = 0; i < static_cast<int32_t>(Levels.size()); ++i)
        if (Levels[i].Lod <= maximumLod) best = i;
    return best;
}

// A lone keyword is either off or on, which makes two choices; a larger set has one choice for
// each keyword.
static int32_t Choices(const std::vector<ShaderCode::Keyword>& set) {
    return std::max(2, static_cast<int32_t>(set.size()));
}

int32_t ShaderCode::VariantCount() const {
    int32_t count = 1;
    for (const auto& set : KeywordSets) count *= Choices(set);
    return count;
}

// The ids must be sorted, for the binary search. If several of one set are given, the later in the
// set wins; if none is, the choice is 0, meaning off for a lone keyword and the first one
// otherwise. With sets {A} and {B, C, D}, A and C give 1 * 3 + 1 = 4.
int32_t ShaderCode::VariantOf(std::span<const int32_t> keywords) const {
    int32_t variant = 0;
    for (const auto& set : KeywordSets) {
        int32_t choice = 0;
        for (int32_t i = 0; i < static_cast<int32_t>(set.size()); ++i)
            if (std::ranges::binary_search(keywords, set[i].Id)) choice = set.size() == 1 ? 1 : i;
        variant = variant * Choices(set) + choice;
    }
    return variant;
}

std::vector<std::string> ShaderCode::KeywordsOf(int32_t variant) const {
    std::vector<std::string> keywords;
    // Backwards, because the last set was packed as the lowest digit: 4 % 3 = 1 gives C, then 4 /
    // 3 = 1 gives A.
    for (size_t i = KeywordSets.size(); i-- > 0;) {
        const auto& set = KeywordSets[i];
        const int32_t choice = variant % Choices(set);
        variant /= Choices(set);
        if (set.size() > 1)
            keywords.push_back(set[choice].Name);
        else if (choice == 1)
            keywords.push_back(set[0].Name);
    }
    return keywords;
}

std::string ShaderCode::Text(const ShaderLevel::Section& own, int32_t level, int32_t variant, bool isShadowed,
                             bool vertex) const {
    // GLSL wants the version before all else. The defines come ahead of the prelude, so that it
    // can depend on them too.
    std::string text = "#version 300 es\n";
    for (const std::string& keyword : KeywordsOf(variant)) text += "#define " + keyword + " 1\n";
    if (isShadowed) text += "#define SHADOWED 1\n";
    text += ShaderPrelude::Both;
    text += vertex ? ShaderPrelude::Vertex : ShaderPrelude::Fragment;
    for (const ShaderProperty& property : Properties) {
        // Indexed by the property's kind, so the order must match PropertyKind.
        static constexpr std::string_view Types[] = {"float", "vec4", "sampler2D", "samplerCube"};
        text.append("uniform ").append(Types[static_cast<int>(property.Kind)]).append(" " + property.Name + ";\n");
    }
    // The shared part goes first, so that the stage's own code can use what it declares.
    for (const ShaderLevel::Section* section : {&Levels[level].Both, &own})
        text += "#line " + std::to_string(section->Line) + "\n" + section->Text;
    return text;
}

std::string ShaderCode::VertexText(int32_t level, int32_t variant, bool isShadowed) const {
    return Text(Levels[level].Vertex, level, variant, isShadowed, true);
}

std::string ShaderCode::FragmentText(int32_t level, int32_t variant, bool isShadowed) const {
    return Text(Levels[level].Fragment, level, variant, isShadowed, false);
}

// A plain text search: longer names ending in `Shadow(` count, and so do mentions in comments. The
// vertex section is not searched.
bool ShaderCode::AsksForShadows(int32_t level) const {
    const std::string text = Levels[level].Both.Text + Levels[level].Fragment.Text;
    return text.find("Shadow(") != text.npos || text.find("HalfLambert(") != text.npos;
}

} // namespace orvanta
