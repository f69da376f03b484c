#pragma once

#include "engine/motion/Gradient.h"
#include "engine/scene/DataAsset.h"
#include "engine/ui/text/Text.h"

namespace orvanta {

class Material;

// Materials whose outlines and shadows suit the size that a text picked for itself.
class ZoFontBestFitTable : public DataAsset {
public:
    struct SizeToPresetMap {
        // It is the largest size for which the entry is meant.
        int32_t size = 0;
        Handle<Material> outlinePreset, shadowPreset, outlineAndShadowPreset;
        BOOST_DESCRIBE_CLASS(SizeToPresetMap, (), (size, outlinePreset, shadowPreset, outlineAndShadowPreset), (), ())
    };
    ~ZoFontBestFitTable() override;
    std::vector<SizeToPresetMap> SizeToPresetMaps;
    // Gives none when the size is larger than all.
    const SizeToPresetMap* GetMap(float size);
    BOOST_DESCRIBE_CLASS(ZoFontBestFitTable, (DataAsset), (SizeToPresetMaps), (), ())
};

// Tells how a text looks. The game's styles lie in content/settings/FontStyles.
class ZoFontStyle : public DataAsset {
public:
    ~ZoFontStyle() override;
    orvanta::Color Color{1, 1, 1, 1};
    int32_t FontSize = 18;
    // Without one it is the game's main font.
    Handle<orvanta::FontAsset> FontAsset;
    Handle<Material> DefaultPreset, OutlinePreset, ShadowPreset, OutlineAndShadowPreset;
    bool Outline = false, Shadow = false, OutlineAndShadow = false;
    TextStyle FontStyle = TextStyle::Normal;
    // Lines keep the text's own spacing.
    float CharSpacing = 0, LineSpacing = 0, WordSpacing = 0, ParSpacing = 0;
    Handle<ZoFontBestFitTable> fontBestFitTable;

    bool outlineAndShadowsEnabled() const { return OutlineAndShadow && OutlineAndShadowPreset; }
    bool outlineEnabled() const { return Outline && OutlinePreset; }
    bool shadowEnabled() const { return Shadow && ShadowPreset; }
    // It copies the colour, size, font style and line spacing.
    static ZoFontStyle& CreateClone(const ZoFontStyle& source);
    BOOST_DESCRIBE_CLASS(ZoFontStyle, (DataAsset),
                         (Color, FontSize, FontAsset, DefaultPreset, OutlinePreset, ShadowPreset,
                          OutlineAndShadowPreset, Outline, Shadow, OutlineAndShadow, FontStyle, CharSpacing,
                          LineSpacing, WordSpacing, ParSpacing, fontBestFitTable),
                         (), ())
};

// Holds the settings of all texts, which lie in content/settings/ZoTextSettings.
class ZoTextSettings : public DataAsset {
public:
    ~ZoTextSettings() override;
    Handle<ZoFontStyle> defaultFontStyle;
    Color grayscaleColor{0.6f, 0.6f, 0.6f, 1};
    // The look of golden-pass texts: the second gradient for those that do not move
    Handle<GradientPreset> TmpGoldenPassGradient, TmpGoldenPassGradientNoWaveEffect;
    Gradient TmpGoldenPassEffectGradient;
    uint8_t TmpGoldenPassEffectType = 0, TmpGoldenPassEffectMix = 0;
    float TmpGoldenPassEffectAmplitude = 0, TmpGoldenPassEffectDurationInSeconds = 1,
          TmpGoldenPassEffectCharacterDurationRatio = 0.5f;

    const Handle<GradientPreset>& GetGradientPreset(bool noEffect) const {
        return noEffect ? TmpGoldenPassGradientNoWaveEffect : TmpGoldenPassGradient;
    }
    BOOST_DESCRIBE_CLASS(ZoTextSettings, (DataAsset),
                         (defaultFontStyle, grayscaleColor, TmpGoldenPassGradient, TmpGoldenPassGradientNoWaveEffect,
                          TmpGoldenPassEffectGradient, TmpGoldenPassEffectType, TmpGoldenPassEffectMix,
                          TmpGoldenPassEffectAmplitude, TmpGoldenPassEffectDurationInSeconds,
                          TmpGoldenPassEffectCharacterDurationRatio),
                         (), ())
};

} // namespace orvanta
