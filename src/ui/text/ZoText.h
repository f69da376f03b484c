#pragma once

#include "engine/ui/layout/Layout.h"
#include "ui/text/ZoFontStyle.h"

namespace orvanta {

class UITmpGoldPassController;

enum class TimeFormatType : int32_t { // how the duration of a moment is written
    DHMSFirstTwoValuesNoZeros,
    DHMSFirstTwoValuesNoZerosIncludeSeconds,
    DHMSFirstTwoValuesNoZerosFullName,
    DHMSFirstTwoValuesNoZerosFullNameIncludeSeconds,
    DHMSNoZeros,
    DHMSNoZerosReturnThree,
    DHMSNoZerosFullName,
    DHMSNoZerosReturnThreeFullName,
    DHMS,
    DHMSReturnThree,
    DHMSFullName,
    DHMSReturnThreeFullName,
    WDHMS
};
BOOST_DESCRIBE_ENUM(TimeFormatType, DHMSFirstTwoValuesNoZeros, DHMSFirstTwoValuesNoZerosIncludeSeconds,
                    DHMSFirstTwoValuesNoZerosFullName, DHMSFirstTwoValuesNoZerosFullNameIncludeSeconds, DHMSNoZeros,
                    DHMSNoZerosReturnThree, DHMSNoZerosFullName, DHMSNoZerosReturnThreeFullName, DHMS, DHMSReturnThree,
                    DHMSFullName, DHMSReturnThreeFullName, WDHMS)

// The text of every screen. SetText takes the game's own markup; GetText gives what it became:
//   #Bwords##          in a colour: R G B O g Y M W
//   #&words##          in the look of the golden pass
//   #@1700000000##     a moment of server time: "in 2h 5m", "3d ago", kept up to date
//   90[t]              seconds as a duration
//   <sprite=time>      a small picture
// Spans nest; all tags of the engine's texts work too. Its look is a style: font, size, colour, outline and shadow.
class ZoText : public Text {
public:
    ZoText();
    ~ZoText() override;
    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void MakeDefaultParts() override;

    inline static Event<ZoText&> TimeBecameInThePast, UpdatedBySpriteTimeManagerEvent;
    Event<int32_t> TimeRemain; // seconds, for each moment that lies ahead

    void SetText(std::string_view text); // nothing happens for the same text in the same direction of writing
    void SetTextRTLFormat(std::string_view text) { SetText(text); }
    void UpdateText(bool calledFromSpriteTimeManager);
    const std::string& UnformattedText() const { return _unformatted_text; }
    void SetUnformattedText(std::string_view text) { _unformatted_text = text; } // shows nothing
    bool ContainsAtCharSpecial() const { return _containsAtCharSpecial; }        // it shows a moment
    std::string FormatValue(std::string_view value, bool formatSpecials, bool formatTimeParameter,
                            bool convertToHtmlTagColorString);
    static std::string RemoveColorTags(std::string_view text);
    static std::string ConvertColorToHtmlHexCode(const Color& color, std::string_view text);

    TimeFormatType TimeFormat = TimeFormatType::DHMSFirstTwoValuesNoZeros;
    // Durations come without "in" and "ago".
    bool AlwaysEmptyTimeStrings = false;
    void SetTimeStrings(std::string_view timeInFuture, std::string_view timeInPast); // with one {0}; "" = the game's
    void SetEmptyTimeFormatStrings() { SetTimeStrings("{0}", "{0}"); }
    void ResetTimeFormatStrings() { SetTimeStrings("", ""); }
    std::string GetFormattedTimeString(int32_t seconds) const;

    static ZoTextSettings* Settings(); // none while the asset is missing
    Handle<ZoFontStyle> GetZoFontStyle() const { return _zoFontStyle; }
    void SetZoFontStyle(const Handle<ZoFontStyle>& style);
    void ControlFontStyle(bool dontControlGrayScale);
    void ControlPreset(bool outlineAndShadows, bool outline, bool shadow);
    void ControlBestFit();
    void ControlMaterialPresetsByFontSize(float size);
    void SetColor(const Color& color); // in place of the style's, until another style comes
    bool GrayScale() const { return _grayScale; }
    void SetGrayScale(bool gray);

    bool EnableOutline = true, EnableShadows = true;
    inline static bool OUTLINE_SWITCHED_ON = true, SHADOWS_SWITCHED_ON = true; // of all texts, for developers
    bool HasOutline() const { return EnableOutline && OUTLINE_SWITCHED_ON; }
    bool HasShadows() const { return EnableShadows && SHADOWS_SWITCHED_ON; }
    bool CanColorByTags = true, CanColorByTagsOnGrayscale = false;
    bool OverrideColorGradientOnGrayscale = false, IgnoreGrayscale = false;
    bool DontSwitchOffRaycastTarget = false;
    bool ForceRTL = false;
    bool IsRTL() const;
    bool IgnoreRTL() const { return _ignore_rtl; }
    void SetIgnoreRTL(bool ignore);
    bool HasArabicTextMesh() const { return bool(arabicTextMesh); }
    Text* ArabicTextMesh() const { return arabicTextMesh.Get(); } // the plain letters over their outlines
    UITmpGoldPassController* GoldPassController() const;

    // As a simple text element has them; the copy for right-to-left texts follows.
    void SetFontSize(float size);
    void SetStyle(TextStyle style) { SetBoth(&Text::SetStyle, style); }
    void SetAlignment(TextAlignment alignment) { SetBoth(&Text::SetAlignment, alignment); }
    void SetAlignment(TextAnchor anchor);
    void SetWordWrap(bool wrap) { SetBoth(&Text::SetWordWrap, wrap); }
    void SetOverflow(TextOverflow overflow) { SetBoth(&Text::SetOverflow, overflow); }
    void SetLineSpacing(float spacing) { SetBoth(&Text::SetLineSpacing, spacing); }
    void SetAutoSizeMin(float size) { SetBoth(&Text::SetAutoSizeMin, size); }
    void SetAutoSizeMax(float size) { SetBoth(&Text::SetAutoSizeMax, size); }
    void SetAutoSize(bool autoSize) { SetBoth(&Text::SetAutoSize, autoSize); }
    TextAnchor Anchor() const; // the middle for alignments that are none of the nine
    bool resizeTextForBestFit() const { return AutoSize(); }
    void SetResizeTextForBestFit(bool bestFit);
    float GetTextWidth() const { return PreferredWidth(); }
    float GetTextHeight() const { return PreferredHeight(); }

private:
    struct ColorGradientTextParams { // put aside while the text is grey
        explicit ColorGradientTextParams(const Text& mesh);
        void Restore(Text& mesh) const;
        static void SwitchOff(Text& mesh);

    private:
        bool _overrideColorTags, _enableVertexGradient;
        CornerColors _colorGradient;
        Handle<GradientPreset> _colorGradientPreset;
    };

    template <class T> void SetBoth(void (Text::*setter)(T), std::type_identity_t<T> value) {
        (this->*setter)(value);
        if (arabicTextMesh) (arabicTextMesh.Get()->*setter)(value);
    }
    void Convert(std::string_view value);
    void Register();
    std::string FormatSpecials(std::string value);
    void ControlGoldPassControllerActivity(bool look, bool gradient);
    std::string FormatTime(std::string_view digits);
    static std::string FormatTimeParameter(std::string text);
    std::string ReplaceColorTags(std::string text) const;
    std::string ParseInlineSprites(std::string line) const;
    void ControlGrayScale();
    void MakeArabicCopy();
    void DestroyArabicCopy();
    static Task<> TellPast(Ref<ZoText> self);

    Handle<Text> arabicTextMesh;
    Handle<UITmpGoldPassController> _goldPassController;
    Handle<ZoFontStyle> _zoFontStyle;
    std::string _unformatted_text, _timeInPastFormatString, _timeInFutureFormatString;
    std::optional<bool> _isRtl;
    std::optional<Color32> _overridenColor;
    std::optional<ColorGradientTextParams> _colorGradientTextParams, _arabicColorGradientTextParams;
    bool _containsAtCharSpecial = false, _ignore_rtl = false, _grayScale = false, _created = false;
    bool _generateTimeBecameInThePastEvent = false, _tellsPast = false;
    BOOST_DESCRIBE_CLASS(ZoText, (Text),
                         (GetZoFontStyle, SetZoFontStyle, TimeFormat, AlwaysEmptyTimeStrings, EnableOutline,
                          EnableShadows, CanColorByTags, CanColorByTagsOnGrayscale, OverrideColorGradientOnGrayscale,
                          IgnoreGrayscale, DontSwitchOffRaycastTarget, ForceRTL),
                         (), (_unformatted_text, _ignore_rtl))
};

} // namespace orvanta
