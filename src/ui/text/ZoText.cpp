/*
 * Turns a raw string with the game's markup into what the engine's text draws, and keeps style,
 * direction and greyness in step with it. SetText and UpdateText lead to Convert, which formats
 * the string and keeps the raw one in _unformatted_text, so that it can be formatted again when
 * time, language or greyness changes. Formatting finds out whether the text shows a moment, and
 * Register then puts it on the timer's list or takes it off. A style given before OnCreate is only
 * stored; ControlFontStyle applies it later and ends with a new conversion.
 */
#include "ui/text/ZoText.h"

#include "config/ConfigLoader.h"
#include "config/texts/DialogStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Material.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "localisation/LocaleManager.h"
#include "sync/queue/SyncQueue.h"
#include "ui/controls/RectTransformExtensions.h"
#include "ui/pass/UITmpGoldPassController.h"
#include "ui/text/RtlText.h"
#include "ui/text/SpriteTimerManager.h"

namespace orvanta {

static const Registered<ZoText> registered;

ZoText::ZoText() = default;
ZoText::~ZoText() = default;

ZoTextSettings* ZoText::Settings() {
    static Handle<ZoTextSettings> settings;
    // The handle is filled again if the asset has gone. Callers check for null.
    if (!settings) settings = Resources::Load<ZoTextSettings>("ZoTextSettings");
    return settings.Get();
}

// ---- Its life

void ZoText::OnCreate() {
    // From here on SetZoFontStyle applies a style at once.
    _created = true;
    if (!_zoFontStyle && Settings()) _zoFontStyle = Settings()->defaultFontStyle;
    // With a style, ControlFontStyle itself takes over the text of the template and converts it;
    // without one that is left to SetText.
    if (_zoFontStyle)
        ControlFontStyle(false);
    else if (_unformatted_text.empty() && !GetText().empty()) // written on the template
        SetText(std::string(GetText()));
}

void ZoText::OnStart() {
    if (!DontSwitchOffRaycastTarget) SetRaycastTarget(false);
    ControlBestFit();
}

void ZoText::OnEnable() {
    // OnDisable took the text off the timer's list, so one that shows a moment must go back on it.
    Register();
    // The language may have changed while the text was off. Latin words keep reading from the
    // left, as in Convert.
    SetRightToLeft(IsRTL() && !IsLatinText(GetText()));
    if (!IsRTL()) DestroyArabicCopy();
    if (arabicTextMesh) arabicTextMesh->SetEnabled(true);
    // The language changed meanwhile.
    if (_isRtl && *_isRtl != IsRTL()) UpdateText(false);
}

void ZoText::OnDisable() {
    SpriteTimerManager::get().UnregisterSprite(*this);
    if (arabicTextMesh) arabicTextMesh->SetEnabled(false);
}

// A disabled text that shows a moment matches neither branch: OnDisable has removed it already,
// and OnEnable calls this again.
void ZoText::Register() { // moments are written anew every second
    if (_containsAtCharSpecial && IsActiveAndEnabled())
        SpriteTimerManager::get().RegisterSprite(*this);
    else if (!_containsAtCharSpecial)
        SpriteTimerManager::get().UnregisterSprite(*this);
}

// ---- The text

void ZoText::SetText(std::string_view text) {
    const bool isRtl = IsRTL();
    // The direction belongs to the comparison because the same raw text is shaped differently in
    // each. Before the first call _isRtl is empty and equals neither value, so that call always
    // converts.
    if (_isRtl == isRtl && _unformatted_text == text) return;
    _isRtl = isRtl;
    Convert(text);
}

// Formats the raw text again without comparing, since a moment in it reads differently as time
// passes. Only a call from the timer raises the event.
void ZoText::UpdateText(bool calledFromSpriteTimeManager) {
    _isRtl = IsRTL();
    Convert(_unformatted_text);
    if (calledFromSpriteTimeManager) UpdatedBySpriteTimeManagerEvent(*this);
}

void ZoText::Convert(std::string_view value) {
    // The value is copied because it may be this text's own.
    const std::string raw(value);
    try {
        _generateTimeBecameInThePastEvent = false; // It may count to another moment from now on.
        // This also sets _containsAtCharSpecial, so Register has to come after it.
        const std::string shown = FormatValue(raw, true, true, true);
        SetBoth(&Text::SetRightToLeft, IsRTL() && !IsLatinText(shown));
        // The engine's own SetText is named outright; the one of this class would lead back into
        // Convert.
        Text::SetText(shown);
        // The raw text is kept only once it could be formatted and set. If that throws, the
        // earlier one stays, and setting the same text again makes a new attempt.
        _unformatted_text = raw;
        Register();
        // Another text may come out at another automatic size, which may call for another
        // material.
        if (AutoSize()) ControlBestFit();
        if (arabicTextMesh) arabicTextMesh->SetText(GetText());
    } catch (const std::exception& error) {
        zoLog::Error(this, error.what());
    }
}

static std::string Language() {
    const LocaleManager* locales = StaticDependenciesHolder::LocaleManager.Get();
    return locales ? locales->GetPrefsOrCurrentSystemLanguage() : "en";
}

// ForceRTL wins over _ignore_rtl, and both win over the language. Until the configuration is
// loaded and no longer dirty, the answer comes from the preferred or system language instead of
// the locale.
bool ZoText::IsRTL() const {
    if (ForceRTL || _ignore_rtl) return ForceRTL;
    LocaleManager* locales = StaticDependenciesHolder::LocaleManager.Get();
    if (!locales) return false;
    const ConfigLoader* loader = StaticDependenciesHolder::ConfigLoader.Get();
    if (loader && !loader->Dirty() && loader->ConfigLoaded()) return locales->IsRtlLocale();
    return LocaleManager::RtlLocale(Language());
}

// The order counts: moments and durations become words first, then the line is turned for reading
// from the right, and the short colour marks become engine tags last. With formatSpecials this
// does more than format: it may switch the golden look and raise TimeRemain.
std::string ZoText::FormatValue(std::string_view value, bool formatSpecials, bool formatTimeParameter,
                                bool convertToHtmlTagColorString) {
    // Dictionaries put this acute accent on vowels.
    std::string text = Strings::Replace(value, "\u00B4", "");
    if (formatSpecials)
        text = FormatSpecials(std::move(text));
    else
        _containsAtCharSpecial = false;
    // The time is formatted before its Latin letters are turned round.
    if (formatTimeParameter) text = FormatTimeParameter(std::move(text));
    text = ParseInlineSprites(std::move(text));
    // Only "fa" and "ar" are shaped; a text in another language goes on unchanged even when
    // ForceRTL is set.
    if (IsRTL() && !IsLatinText(text)) {
        const std::string language = Language();
        if (language == "fa") text = PrepareRtlText(text, DigitShape::Persian);
        if (language == "ar") text = PrepareRtlText(text, DigitShape::Arabic);
    }
    return convertToHtmlTagColorString ? ReplaceColorTags(std::move(text)) : text;
}

void ZoText::SetTimeStrings(std::string_view timeInFuture, std::string_view timeInPast) {
    if (_timeInFutureFormatString == timeInFuture && _timeInPastFormatString == timeInPast) return;
    _timeInFutureFormatString = timeInFuture;
    _timeInPastFormatString = timeInPast;
    // A text without a moment does not use these formats, so it need not be converted.
    if (_containsAtCharSpecial) UpdateText(false);
}

// Takes the digits of a "#@" span as a moment in server seconds. With moment 1000 and server time
// 940, passed is -60: listeners get 60 and the future format is used. At 1000 passed is 0, which
// counts as past already. Zero, an unreadable number or a missing queue gives an empty text.
std::string ZoText::FormatTime(std::string_view digits) {
    const std::optional<int32_t> moment = Strings::ParseInt(digits);
    const SyncQueue* queue = StaticDependenciesHolder::SyncQueue.Get();
    if (!moment || *moment == 0 || !queue) return "";
    const int32_t passed = queue->ServerTimeSec() - *moment;
    if (passed < 0) {
        TimeRemain(-passed);
    } else {
        _generateTimeBecameInThePastEvent = true;
        // One waiting task is enough; _tellsPast keeps each further refresh from starting another.
        // A text that stays past raises the event again after later refreshes.
        if (!std::exchange(_tellsPast, true)) TellPast(Ref(this)).Forget();
    }
    std::string format = passed < 0 ? _timeInFutureFormatString : _timeInPastFormatString;
    if (format.empty())
        format = std::string(passed < 0 ? GlobalConstants::DialogStrings::TimeInFutureFormat
                                        : GlobalConstants::DialogStrings::TimeInPastFormat);
    // This drops the words of the text's own formats and of the default ones, leaving the bare
    // time.
    if (AlwaysEmptyTimeStrings) format = "{0}";
    return FormatOrAsIs(format, GetFormattedTimeString(passed));
}

// Raises the event later and not from FormatTime, which runs in the middle of Convert: a text set
// by a listener there would be overwritten when Convert went on. The Ref keeps the object for as
// long as the task waits.
Task<> ZoText::TellPast(Ref<ZoText> self) {
    const CancellationToken token = self->DestroyToken();
    const auto isShown = [self] { return self->IsActiveAndEnabled(); };
    if (co_await Frame::Next(token, FramePhase::LateUpdate).Quietly()) co_return;
    // A text that was hidden meanwhile tells its news when it is shown again.
    if (co_await Frame::Until(isShown, token).Quietly()) co_return;
    // Cleared before the event, so that a listener that sets another past moment can start a new
    // task.
    self->_tellsPast = false;
    // Convert clears the flag first, so a text that now counts to a later moment raises nothing.
    if (std::exchange(self->_generateTimeBecameInThePastEvent, false)) TimeBecameInThePast(*self);
}

// ---- The look

UITmpGoldPassController* ZoText::GoldPassController() const {
    return _goldPassController.Get();
}

void ZoText::ControlGoldPassControllerActivity(bool look, bool gradient) {
    // The controller is added the first time a text is golden; others never get one. Later it is
    // only switched on and off.
    if (look && !_goldPassController)
        _goldPassController = &GetSceneObject().GetOrAddComponent<UITmpGoldPassController>();
    if (_goldPassController) _goldPassController->SwitchOn(look, look ? gradient : true);
}

void ZoText::MakeDefaultParts() {
    Text::MakeDefaultParts();
    SetZoFontStyle(Resources::Load<ZoFontStyle>("FontStyles/Normal"));
}

void ZoText::SetZoFontStyle(const Handle<ZoFontStyle>& style) {
    if (_zoFontStyle == style) return;
    _zoFontStyle = style;
    // The text applies it when it is created.
    if (!_created) return;
    // The copy has the font and material of the old style; ControlFontStyle makes a new one if it
    // is needed.
    DestroyArabicCopy();
    // The colour set by code gives way to that of the new style. A style set before creation
    // returns above and leaves it alone.
    _overridenColor.reset();
    ControlFontStyle(false);
}

void ZoText::ControlFontStyle(bool dontControlGrayScale) {
    if (!_zoFontStyle) return;
    const ZoFontStyle& style = *_zoFontStyle;
    // Takes over the text of the template before the conversion at the end, which would otherwise
    // start from nothing.
    if (_unformatted_text.empty()) _unformatted_text = GetText();
    SetFont(style.FontAsset);
    Text::SetStyle(style.FontStyle);
    Text::SetFontSize(float(style.FontSize));
    // The engine's setter is used because SetColor of this class would record the style's colour
    // as one set by code.
    if (!_overridenColor) Text::SetColor(style.Color);
    SetCharacterSpacing(style.CharSpacing);
    SetParagraphSpacing(style.ParSpacing);
    SetWordSpacing(style.WordSpacing);

    const bool both = HasOutline() && HasShadows() && style.outlineAndShadowsEnabled();
    const bool outline = HasOutline() && style.outlineEnabled(), shadow = HasShadows() && style.shadowEnabled();
    ControlPreset(both, outline, shadow);
    if (!IsRTL())
        DestroyArabicCopy();
    else if ((both || outline || shadow) && !arabicTextMesh)
        MakeArabicCopy();
    // ControlGrayScale also sets the colour and converts the text anew, so skipping it skips both.
    if (!dontControlGrayScale) ControlGrayScale();
}

void ZoText::ControlPreset(bool outlineAndShadows, bool outline, bool shadow) {
    if (!_zoFontStyle) return;
    // The combined preset is asked for first, because outline and shadow may be true beside it.
    SetMaterial(outlineAndShadows ? _zoFontStyle->OutlineAndShadowPreset
                : outline         ? _zoFontStyle->OutlinePreset
                : shadow          ? _zoFontStyle->ShadowPreset
                                  : _zoFontStyle->DefaultPreset);
}

// Joined letters are drawn one by one, so each outline would cut into its neighbour: the plain letters lie over them.
void ZoText::MakeArabicCopy() {
    // This needs a style, which ControlFontStyle has checked. The copy is a plain engine text that
    // gets finished strings, so Convert must hand it each new one.
    SceneObject& object = SceneObject::Create(Name() + "(Clone)", &GetTransform());
    object.SetLayer(GetSceneObject().Layer());
    RectTransformExtensions::Expand(RectTransform::AddTo(object));
    Text& copy = object.AddComponent<Text>();
    arabicTextMesh = &copy;
    copy.SetRaycastTarget(false);
    copy.SetRightToLeft(RightToLeft());
    copy.SetFont(Font());
    copy.SetStyle(Style());
    copy.SetAlignment(Alignment());
    copy.SetWordWrap(WordWrap());
    copy.SetOverflow(Overflow());
    copy.SetAutoSizeMin(AutoSizeMin());
    copy.SetAutoSizeMax(AutoSizeMax());
    copy.SetAutoSize(AutoSize());
    // With automatic size the copy works out its own from the same limits.
    if (!AutoSize()) copy.SetFontSize(FontSize());
    copy.SetCharacterSpacing(CharacterSpacing());
    copy.SetWordSpacing(WordSpacing());
    copy.SetLineSpacing(LineSpacing());
    copy.SetParagraphSpacing(ParagraphSpacing());
    // The preset without outline or shadow is what makes the copy cover the edges below it.
    copy.SetMaterial(_zoFontStyle->DefaultPreset);
    // Reads the gradient settings of this text and writes them to the copy.
    ColorGradientTextParams(*this).Restore(copy);
    copy.SetColor(GetColor());
    copy.SetText(GetText());
}

void ZoText::DestroyArabicCopy() {
    if (arabicTextMesh) DestroyObject(&arabicTextMesh->GetSceneObject());
    arabicTextMesh = nullptr;
}

void ZoText::SetIgnoreRTL(bool ignore) {
    _ignore_rtl = ignore;
    if (ignore) DestroyArabicCopy();
}

void ZoText::ControlBestFit() {
    if (_zoFontStyle && _zoFontStyle->fontBestFitTable) ControlMaterialPresetsByFontSize(FontSize());
}

void ZoText::ControlMaterialPresetsByFontSize(float size) {
    if (!_zoFontStyle || !_zoFontStyle->fontBestFitTable) return;
    const auto* entry = _zoFontStyle->fontBestFitTable->GetMap(size);
    // A size above all entries keeps the material that ControlPreset chose.
    if (!entry) return;
    Handle<Material> preset;
    if (HasOutline() && HasShadows() && _zoFontStyle->outlineAndShadowsEnabled())
        preset = entry->outlineAndShadowPreset;
    else if (HasOutline() && _zoFontStyle->outlineEnabled())
        preset = entry->outlinePreset;
    else if (HasShadows() && _zoFontStyle->shadowEnabled())
        preset = entry->shadowPreset;
    // An entry may lack this kind of preset; the present material stays then.
    if (preset) SetMaterial(preset);
}

void ZoText::SetResizeTextForBestFit(bool bestFit) {
    if (AutoSize() == bestFit) return;
    SetAutoSize(bestFit);
    if (bestFit) {
        ControlBestFit();
    } else if (_zoFontStyle) {
        // Automatic sizing has left its own size behind, so the style's size and the material for
        // it are put back.
        SetFontSize(float(_zoFontStyle->FontSize));
        ControlMaterialPresetsByFontSize(float(_zoFontStyle->FontSize));
    }
}

void ZoText::SetColor(const Color& color) {
    // Remembered so that ControlFontStyle does not put the style's colour over it and the end of
    // greyness can bring it back.
    _overridenColor = ToColor32(color);
    Text::SetColor(color);
    if (arabicTextMesh) arabicTextMesh->SetColor(color);
}

void ZoText::SetFontSize(float size) {
    Text::SetFontSize(size);
    if (arabicTextMesh) arabicTextMesh->SetFontSize(FontSize());
}

// The order must match the values of TextAnchor: it serves as an index one way, and the found
// place is cast back the other way.
static constexpr std::array Alignments{
    TextAlignment::UpperLeft,  TextAlignment::UpperCenter,  TextAlignment::UpperRight,
    TextAlignment::MiddleLeft, TextAlignment::MiddleCenter, TextAlignment::MiddleRight,
    TextAlignment::LowerLeft,  TextAlignment::LowerCenter,  TextAlignment::LowerRight};

void ZoText::SetAlignment(TextAnchor anchor) {
    SetAlignment(Alignments[size_t(anchor)]);
}

TextAnchor ZoText::Anchor() const {
    const auto found = std::ranges::find(Alignments, Alignment());
    // An alignment outside these nine is reported as MiddleCenter.
    return found == Alignments.end() ? TextAnchor::MiddleCenter : TextAnchor(found - Alignments.begin());
}

// ---- Grey

ZoText::ColorGradientTextParams::ColorGradientTextParams(const Text& mesh)
    : _overrideColorTags(mesh.OverrideColorTags())
    , _enableVertexGradient(mesh.VertexGradient())
    , _colorGradient(mesh.ColorGradient())
    , _colorGradientPreset(mesh.ColorGradientPreset()) {}

void ZoText::ColorGradientTextParams::Restore(Text& mesh) const {
    mesh.SetOverrideColorTags(_overrideColorTags);
    mesh.SetVertexGradient(_enableVertexGradient);
    mesh.SetColorGradient(_colorGradient);
    mesh.SetColorGradientPreset(_colorGradientPreset);
}

// Tags and gradients would keep their own colours, so both must yield before a single grey can
// cover the text.
void ZoText::ColorGradientTextParams::SwitchOff(Text& mesh) {
    mesh.SetOverrideColorTags(true);
    mesh.SetVertexGradient(false);
}

void ZoText::SetGrayScale(bool gray) {
    _grayScale = gray;
    ControlGrayScale();
}

void ZoText::ControlGrayScale() {
    Text* copy = arabicTextMesh.Get();
    std::optional<Color> color;
    if (_grayScale && !IgnoreGrayscale) {
        // Saved only once: a second pass while grey would otherwise store the settings already
        // switched off, and the gradient would be lost.
        if (OverrideColorGradientOnGrayscale && !_colorGradientTextParams) {
            _colorGradientTextParams.emplace(*this);
            if (copy) _arabicColorGradientTextParams.emplace(*copy);
        }
        if (_colorGradientTextParams) ColorGradientTextParams::SwitchOff(*this);
        if (copy && _arabicColorGradientTextParams) ColorGradientTextParams::SwitchOff(*copy);
        // The colour is kept to come back to it.
        if (!_zoFontStyle && !_overridenColor) _overridenColor = ToColor32(GetColor());
        if (Settings()) color = Settings()->grayscaleColor;
    } else {
        if (_colorGradientTextParams) _colorGradientTextParams->Restore(*this);
        if (copy && _arabicColorGradientTextParams) _arabicColorGradientTextParams->Restore(*copy);
        // Forgotten after use, so that the next greying saves the settings of that time.
        _colorGradientTextParams.reset();
        _arabicColorGradientTextParams.reset();
        if (const auto& own = _overridenColor)
            color = Color{float(own->r) / 255, float(own->g) / 255, float(own->b) / 255, float(own->a) / 255};
        else if (_zoFontStyle)
            color = _zoFontStyle->Color;
    }
    // The engine's setter again, so that the grey is not remembered as the text's own colour.
    if (color) Text::SetColor(*color);
    if (color && copy) copy->SetColor(*color);
    // Colour tags and sprite names depend on _grayScale, so the string itself has to be made anew.
    Convert(_unformatted_text);
}

} // namespace orvanta
