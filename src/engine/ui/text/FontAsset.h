#pragma once

#include "engine/base/Bytes.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Fwd.h"

namespace orvanta {

class Material;

class FontAsset : public Object {
public:
    ~FontAsset() override;
    bool HasCharacter(char32_t character) const;
    Handle<Material> DefaultMaterial() const;

    // Asset fields: file names, of which the first that exists counts. A missing bold or italic one is made from the
    // regular one.
    std::vector<std::string> Regular, Bold, Italic, BoldItalic;

    // For this folder.
    struct StyledFace {
        const FontFace* Face = nullptr;
        bool Thicken = false, Slant = false;
        bool operator==(const StyledFace&) const = default;
    };
    StyledFace StyleFor(bool bold, bool italic) const;
    // None: no font has the character.
    static StyledFace FallbackFor(char32_t character, bool bold, bool italic);
    static FontAsset& Default(); // of texts that name no font
    void SetData(Bytes file);

private:
    std::shared_ptr<FontFace> _own; // from data instead of a file
};
BOOST_DESCRIBE_STRUCT(FontAsset, (), (Regular, Bold, Italic, BoldItalic))

struct CornerColors {
    Color TopLeft{1, 1, 1, 1}, TopRight{1, 1, 1, 1}, BottomLeft{1, 1, 1, 1}, BottomRight{1, 1, 1, 1};
};
BOOST_DESCRIBE_STRUCT(CornerColors, (), (TopLeft, TopRight, BottomLeft, BottomRight))

class GradientPreset : public Object {
public:
    CornerColors Colors;
};
BOOST_DESCRIBE_STRUCT(GradientPreset, (), (Colors))

class TextSettings : public Object { // one for all texts
public:
    static Handle<TextSettings> Current();
    static void SetCurrent(const Handle<TextSettings>& settings);
    std::vector<Handle<FontAsset>> FallbackFonts;
    std::vector<Handle<GradientPreset>> Gradients;
    Handle<SpriteAtlas> Sprites; // inline pictures; none: the atlas "TextSprites" of the content

    // For this folder.
    static Sprite* FindSprite(std::string_view name);
    static const GradientPreset* FindGradient(std::string_view name);
    static uint32_t Revision(); // another number when fallback fonts or sprites changed
};
BOOST_DESCRIBE_STRUCT(TextSettings, (), (FallbackFonts, Gradients, Sprites))

} // namespace orvanta
