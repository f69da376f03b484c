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
        int32_t size = 0; // the largest one it is meant for
        Handle<Material> outlinePreset, shadowPreset, outlineAndShadowPreset;
        BOOST_DESCRIBE_CLASS(SizeToPresetMap, (), (size, outlinePreset, shadowPreset, outlineAndShadowPreset), (), ())
    };
    ~ZoFontBestFitTable() override;
    std::vector<SizeToPresetMap> SizeToPresetMaps;
    const SizeToPresetMap* GetMap(float size); // none: it is larger than all
    BOOST_DESCRIBE_CLASS(ZoFontBestFitTable, (DataAsset), (SizeToPresetMaps), (), ())
};

class ZoFontStyle : public DataAsset { // how a text looks; content/settings/FontStyles holds the game's
public:
    ~ZoFontStyle() override;
    orvanta::Color Color{1, 1, 1, 1};
    int32_t FontSize = 18;
    Handle<orvanta::FontAsset> FontAsset; // none: the game's main font
    Handle<Material> DefaultPreset, OutlinePreset, ShadowPreset, OutlineAndShadowPreset;
    bool Outline = false, Shadow = false, OutlineAndShadow = false;
    TextStyle FontStyle = TextStyle::Normal;
    float CharSpacing = 0, LineSpacing = 0, WordSpacing = 0, ParSpacing = 0; // lines keep the text's own spacing
    Handle<ZoFontBestFitTable> fontBestFitTable;

    bool outlineAndShadowsEnabled() const { return OutlineAndShadow && OutlineAndShadowPreset; }
    bool outlineEnabled() const { return Outline && OutlinePreset; }
    bool shadowEnabled() const { return Shadow && ShadowPreset; }
    static ZoFontStyle& CreateClone(const ZoFontStyle& source); // its colour, size, font style and line spacing
    BOOST_DESCRIBE_CLASS(ZoFontStyle, (DataAsset),
                         (Color, FontSize, FontAsset, DefaultPreset, OutlinePreset, ShadowPreset,
                          OutlineAndShadowPreset, Outline, Shadow, OutlineAndShadow, FontStyle, CharSpacing,
                          LineSpacing, WordSpacing, ParSpacing, fontBestFitTable),
                         (), ())
};

class ZoTextSettings : public DataAsset { // of all texts: content/settings/ZoTextSettings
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
