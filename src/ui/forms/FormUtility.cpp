/*
 * Turns raw values into what the interface displays. Durations are split once by Duration and then
 * joined by one of four formatters, which differ in how they treat zeros and how many units they
 * keep. Icon lookups go through Atlases, which gives null while there is no App; the callers then
 * report the icon as not found. Form items are copied from templates after a check for
 * cancellation. The size functions share the 960 x 640 reference and the choice made by IsWide, so
 * they have to agree on which side of the screen decides.
 */
#include "ui/forms/FormUtility.h"

#include "app/root/App.h"
#include "assets/bundles/SpriteAtlasManager.h"
#include "assets/resources/ResourcesManager.h"
#include "config/ConfigConstants.h"
#include "config/Icons.h"
#include "config/texts/FormUtilityConstants.h"
#include "core/log/zoLog.h"
#include "core/scene/TransformHelper.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Screen.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/LayoutElement.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/CrystalType.h"
#include "model/world/ResourceType.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Words = GlobalConstants::FormUtilityConstants;
// Its shape, 960 / 640 = 1.5, is also the limit in IsWide; change both together.
constexpr Vector2 ReferenceSize{960, 640};

// ---- Durations

namespace {

// For 90061 seconds Days is 1, Hours 25, and h, m and s are 1 each. Members are initialised in the
// order of their declaration, so Hours has to stay declared before h, which is computed from it.
struct Duration {
    explicit Duration(int32_t seconds)
        : Days(seconds / 86400)
        , Hours(seconds / 3600)
        , h(Hours % 24)
        , m(seconds / 60 % 60)
        , s(seconds % 60) {}
    int32_t Days, Hours; // all of them
    int32_t h, m, s;     // what is left of each
};

// The short form has no blank between number and unit, as in "1d"; the long one has.
std::string Part(int32_t number, std::string_view unit, bool isShort) {
    return std::to_string(number) + (isShort ? "" : " ") + std::string(unit);
}

// A single day has a word of its own; for other counts the localisation picks the plural form. The
// number itself is put in front by Part.
std::string DayPart(int32_t days, bool isShort) {
    if (isShort) return Part(days, Words::d, true);
    if (days == 1) return Part(days, Words::day, false);
    return Part(days, L10N::GetPluralizedWithoutDigitalValue(Words::days.Text(), {std::to_string(days)}), false);
}

std::string_view HourUnit(bool isShort) {
    return isShort ? Words::h : Words::hrsp;
}
std::string_view MinuteUnit(bool isShort) {
    return isShort ? Words::m : Words::minp;
}
std::string_view SecondUnit(bool isShort) {
    return isShort ? Words::s : Words::secp;
}

} // namespace

// From the largest unit that is not zero on, the smaller ones are written even when they are zero:
// 3600 gives "1h 0m 0s" in short names, and 0 gives "0s". With returnThree the seconds are dropped
// as soon as there are days, so 90061 gives "1d 1h 1m".
std::string FormUtility::FormatSeconds(int32_t seconds, bool returnThree, bool shortTimeNames) {
    const Duration time(seconds);
    const bool withSeconds = !returnThree || time.Days == 0;
    std::string text;
    if (time.Days != 0) text += DayPart(time.Days, shortTimeNames) + " ";
    // Tests the total, not h: a duration of exactly one day still shows its "0h".
    if (time.Hours != 0) text += Part(time.h, HourUnit(shortTimeNames), shortTimeNames) + " ";
    if (time.Hours != 0 || time.m != 0)
        text += Part(time.m, MinuteUnit(shortTimeNames), shortTimeNames) + (withSeconds ? " " : "");
    if (withSeconds) text += Part(time.s, SecondUnit(shortTimeNames), shortTimeNames);
    return text;
}

// Texts that end before their last unit keep its blank: callers put something behind them.
std::string FormUtility::FormatSecondsWithoutZeros(int32_t seconds, bool returnThree, bool shortTimeNames) {
    // In short names 3605 gives "1h 5s", and 0 gives an empty text, so a caller that needs
    // something to show must handle that.
    const Duration time(seconds);
    const bool withSeconds = !returnThree || time.Days == 0;
    std::string text;
    if (time.Days != 0) text += DayPart(time.Days, shortTimeNames) + " ";
    // The word for a single hour is used only when the whole duration has one hour. 25 hours make
    // a day and h = 1, and take the other branch.
    if (!shortTimeNames && time.Hours == 1)
        text += Part(1, Words::hour, false) + " ";
    else if (time.h != 0)
        text += Part(time.h, HourUnit(shortTimeNames), shortTimeNames) + " ";
    if (time.m != 0)
        text += Part(time.m, MinuteUnit(shortTimeNames), shortTimeNames) + (withSeconds || !shortTimeNames ? " " : "");
    // The long form without returnThree ends in a blank even after its seconds.
    if (withSeconds && time.s != 0)
        text += Part(time.s, SecondUnit(shortTimeNames), shortTimeNames) + (!shortTimeNames && !returnThree ? " " : "");
    return text;
}

// Takes the largest unit that is not zero and adds the one directly below it, if that is not zero
// either. 90061 gives "1d 1h", but 86700, a day and five minutes, gives "1d" alone: the minutes
// are not moved up into the place of the missing hours.
std::string FormUtility::FormatSecondsTwoMaxNoZeros(int32_t seconds, bool fullName, bool includeSeconds) {
    const Duration time(seconds);
    const auto part = [&](int32_t count, TimeMemberType unit, std::string_view shortUnit) -> std::string {
        if (count == 0) return "";
        return fullName ? L10N::GetPluralOfTimeMemberTypeEnum(count, unit) : Part(count, shortUnit, true);
    };
    // Leaving out the seconds makes their part empty like a zero, so 45 seconds without
    // includeSeconds give an empty text.
    const std::string parts[] = {part(time.Days, TimeMemberType::day, Words::d),
                                 part(time.h, TimeMemberType::hour, Words::h),
                                 part(time.m, TimeMemberType::minute, Words::m),
                                 part(includeSeconds ? time.s : 0, TimeMemberType::second, Words::s)};
    // Stops before the last part because it looks at i + 1; seconds alone are returned after the
    // loop.
    for (size_t i = 0; i < 3; ++i)
        if (!parts[i].empty()) return parts[i] + (parts[i + 1].empty() ? "" : " " + parts[i + 1]);
    return parts[3];
}

// Shows two neighbouring units and keeps a zero in the second: seven days are one week and 0 days.
// With firstValue the second is left out.
std::string FormUtility::FormatSecondsForShield(int32_t seconds, bool firstValue) {
    const Duration time(seconds);
    const auto both = [&](const std::string& first, const std::string& second) {
        return firstValue ? first : first + " " + second;
    };
    if (time.Days >= 7) return both(Part(time.Days / 7, Words::w, true), Part(time.Days % 7, Words::d, true));
    if (time.Days > 0) return both(Part(time.Days, Words::d, true), Part(time.h, Words::h, true));
    // There are no days at this point, so Hours and h are equal.
    if (time.Hours > 0) return both(Part(time.Hours, Words::h, true), Part(time.m, Words::m, true));
    if (time.m > 0) return both(Part(time.m, Words::m, true), Part(time.s, Words::s, true));
    // Below a minute there is just one unit, with or without firstValue.
    return Part(time.s, Words::s, true);
}

// ---- Numbers

std::string FormUtility::FormatedDigitsToSeparatoredText(int32_t number) {
    // Negative numbers also leave here and are written in full.
    if (number <= thousand) return std::to_string(number);
    // The limits are exclusive, so 1000 stays "1000" and 1000000 becomes "1000 K". The suffix has
    // to be chosen by the same comparisons.
    const int32_t divisor = number > billion ? billion : number > million ? million : thousand;
    const std::string_view suffix = number > billion ? Words::B : number > million ? Words::M : Words::K;
    // Halves round away from zero.
    const double value = std::floor(double(number) / divisor * 100 + 0.5) / 100;
    // Up to two decimals, without trailing zeros: 1500 gives "1.5 K" and 1234567 gives "1.23 M".
    // The unit is picked before rounding, so 999999 gives "1000 K".
    return TextHelper::WithDecimalSign(Format("{0:0.##} {1}", value, suffix));
}

// An empty value leaves the text as it was; it does not clear it.
void FormUtility::ControlFormatedDigitsText(ZoText* text, std::string_view value, bool toDigitNumber) {
    if (text && !value.empty()) text->SetText(toDigitNumber ? TextHelper::ToDigitNumber(value, false) : value);
}

// Counts the decimals a value needs by reading its scientific form. 0.0125 is written
// "1.250000e-02": two digits after the point up to the last one that is not zero, plus two for the
// exponent, make 4.
int32_t FormUtility::GetDigitsAfterPoint(float value) {
    // The longest text is like "1.250000e+01", as a float is good for 7 digits.
    char text[32];
    const auto end = std::to_chars(text, std::end(text), value, std::chars_format::scientific, 6).ptr;
    const std::string_view number(text, end);
    const size_t exponent = number.find('e');
    // The number is infinite.
    if (exponent == std::string_view::npos) return 0;
    // The search ends at the point at the latest, as that is no zero: "5.000000" counts 0 digits.
    const size_t last = number.find_last_not_of('0', exponent - 1), point = number.find('.');
    const std::optional<int32_t> shift = Strings::ParseInt(number.substr(exponent + 1));
    // A large positive exponent would bring the count below zero, hence the lower limit.
    return std::max(0, int32_t(last - point) - shift.value_or(0));
}

// ---- Icons

static const IconMapping AtlasesIconMapping{{"8094", "3400"}, {"8095", "3600"}, {"8096", "3500"}};

// Ask anew for each use instead of keeping the pointer, as the App may be missing.
static SpriteAtlasManager* Atlases() {
    App* app = StaticDependenciesHolder::App.Get();
    return app ? &app->AtlasesList() : nullptr;
}

// The layer is set on the copy, so the template stays as it was.
SceneObject& FormUtility::SetupIcon(const SceneObject& source, int32_t layer) {
    SceneObject& icon = *SceneObject::Instantiate(source);
    SetLayer(layer, icon);
    return icon;
}

SceneObject* FormUtility::SetIcon(std::string_view name, int32_t layer) {
    // The name gets the icon folder in front and version 1 behind: "gold" ends in "gold.1".
    const std::string path = Format("{0}{1}.{2}", ResourcesManager::IconsFolderName, name, "1");
    const Handle<SceneObject> found = StaticDependenciesHolder::ResourcesManager->GetTemplate(path, path);
    // The caller gets a copy made for it, not the template that was found.
    if (found) return &SetupIcon(*found, layer);
    zoLog::Warn("FormUtility -> SetIcon", Format(Words::IconNotFoundText.Text(), name));
    return nullptr;
}

bool FormUtility::SetImageFromAtlas(Image* image, std::string_view iconId, bool resizeTargetByNativeSize,
                                    bool applyCustomPivot) {
    SpriteAtlasManager* atlases = Atlases();
    return atlases && atlases->SetupImage(std::string(iconId), image, resizeTargetByNativeSize, applyCustomPivot,
                                          &AtlasesIconMapping);
}

Handle<Sprite> FormUtility::GetSpriteFromAtlas(std::string_view iconId) {
    SpriteAtlasManager* atlases = Atlases();
    return atlases ? atlases->GetSpriteFromAtlases(std::string(iconId), &AtlasesIconMapping) : nullptr;
}

bool FormUtility::HasSpriteInAtlases(std::string_view iconId) {
    SpriteAtlasManager* atlases = Atlases();
    return atlases && atlases->HasSpriteInAtlases(std::string(iconId), &AtlasesIconMapping);
}

// An empty result stands for a key that is not in the table. Callers check for it before they go
// to the atlases.
static std::string_view IconOf(FormUtility::IconTable icons, std::string_view key) {
    const auto found = std::ranges::find(icons, key, &GlobalConstants::IconSetup::Key);
    return found == icons.end() ? "" : found->Sprite;
}

// An icon missing from the table leaves the image untouched and returns false. A found one is
// resized to its native size.
bool FormUtility::SetupImageToResourceIcon(ResourceType type, Image* image, IconTable icons) {
    const std::string_view icon =
        IconOf(icons.empty() ? IconTable(GlobalConstants::UIResourcesIconsDefault) : icons, NameOf(type));
    return !icon.empty() && SetImageFromAtlas(image, icon, true);
}

bool FormUtility::SetupImageToCrystalIcon(CrystalType type, Image* image, IconTable icons,
                                          bool resizeTargetByNativeSize) {
    const std::string_view icon =
        IconOf(icons.empty() ? IconTable(GlobalConstants::UICrystallsIconsDefault) : icons, NameOf(type));
    // Goes to the atlases directly, without AtlasesIconMapping, so the sprite name is taken from
    // the table as it is.
    SpriteAtlasManager* atlases = Atlases();
    return !icon.empty() && atlases && atlases->SetupImage(std::string(icon), image, resizeTargetByNativeSize);
}

// found is the result of one of the setup functions above. Without a LayoutElement only the
// visibility changes.
void FormUtility::ShowIcon(Image& image, bool found, IconTable icons, std::string_view key, float scale) {
    image.GetSceneObject().SetActive(found);
    auto* element = image.GetComponent<LayoutElement>();
    if (!found || !element) return;
    const auto icon = std::ranges::find(icons, key, &GlobalConstants::IconSetup::Key);
    // A table height of 40 at scale 0.5 gives 20. A key that is not in the given table gives 0, so
    // pass the table that the icon came from.
    const float height = icon == icons.end() ? 0 : icon->Height * scale;
    element->SetMinHeight(height);
    element->SetPreferredHeight(height);
    image.SetPreserveAspect(true);
}

CrystalType FormUtility::ConvertStringToCrystalType(std::string_view text) {
    // No text means no crystal and is not worth a log entry, unlike an unknown text below.
    if (text.empty()) return CrystalType::none;
    for (const CrystalType type : MembersOf<CrystalType>()) { // A checked battle names its crystal by number.
        if (text == NameOf(type) || text == std::to_string(static_cast<int32_t>(type))) return type;
    }
    zoLog::Error("FormUtility", Format("\"{0}\" is no CrystalType", text));
    return CrystalType::none;
}

void FormUtility::ControlButtonGrayscale(ZO_Btn* button, ZoText* text, const Handle<ZoFontStyle>& textStyle,
                                         bool gray) {
    UIExtentions::SetGrayScale(button, gray);
    if (text) text->SetZoFontStyle(textStyle);
}

// ---- Objects

void FormUtility::SwitchRaycastTarget(SceneObject* object, bool raycastTarget) {
    if (!object) return;
    // Inactive graphics are included, so that they behave the same once they are switched on.
    for (MaskableGraphic* graphic : object->GetComponentsBelow<MaskableGraphic>(Search::WithInactive))
        graphic->SetRaycastTarget(raycastTarget);
}

void FormUtility::SetLayer(int32_t layer, SceneObject& object) {
    ObjectLayer::SetLayerForObject(object, layer, true);
}

Task<Handle<SceneObject>> FormUtility::FindFormItem(std::string name, CancellationToken cancellation) {
    return StaticDependenciesHolder::ResourcesManager->FindTemplateForFormItemAsync(std::move(name),
                                                                                    std::move(cancellation));
}

bool FormUtility::CanCreateFormItem(const std::string& name, const Handle<SceneObject>& source,
                                    const CancellationToken& cancellation) {
    // Tested first, so that a template missing after a cancellation is logged as a warning and not
    // as an error.
    if (cancellation.IsCancelled())
        zoLog::Warn(name, "CreateItem -> cancelled, type.Name: " + name);
    else if (!source)
        zoLog::Error(name, "CreateItem -> obj == null, type.Name: " + name);
    return source && !cancellation.IsCancelled();
}

// Returns the first component that is of the type or derived from it. Without one the copy is
// destroyed again, so a failed call leaves no stray object in the scene.
Component* FormUtility::InstantiateItem(const SceneObject& source, const ClassInfo& type) {
    SceneObject& made = *SceneObject::Instantiate(source, Vector3{}, Quaternion{});
    for (Component* component : made.GetComponents<Component>())
        if (ClassInfo::Of(*component).IsA(type)) return component;
    DestroyObject(&made);
    return nullptr;
}

// ---- Sizes

static Vector2 ScreenSize() {
    return {float(Screen::Width()), float(Screen::Height())};
}
// Wider than the 1.5 of the reference means that the height is fitted and the width may grow;
// otherwise it is the other way round. At exactly 1.5 both ways give the same.
static bool IsWide() { // its height decides
    return ScreenSize().x / ScreenSize().y > 1.5f;
}

// The deciding side is set to its reference and the other follows the screen's shape: 1920 x 1080
// gives about 1138 x 640, and 1024 x 768 gives 960 x 720. Neither side falls below the reference.
Vector2 FormUtility::GetNormalizedScreenSize() {
    const float aspect = ScreenSize().x / ScreenSize().y;
    return IsWide() ? Vector2{ReferenceSize.y * aspect, ReferenceSize.y}
                    : Vector2{ReferenceSize.x, ReferenceSize.x / aspect};
}

// On 1920 x 1080 with a canvas factor of 1, one unit is 1080 / 640 = 1.6875 pixels, so 100 units
// become 168.75. A larger factor makes the result smaller in proportion.
Vector2 FormUtility::ConvertGuiResolutionToRealResolution(const Vector2& size) {
    const float factor = GetCanvasScaleFactor();
    return size *
           (IsWide() ? ScreenSize().y / (ReferenceSize.y * factor) : ScreenSize().x / (ReferenceSize.x * factor));
}

// The scale comes from the size passed in; the screen only tells which side decides. That side
// ends up at its reference value, so it must not be zero: 1920 x 1080 on a wide screen gives about
// 1138 x 640.
Vector2 FormUtility::ConvertRealResolutionToGuiResolution(const Vector2& size) {
    return size * (IsWide() ? ReferenceSize.y / size.y : ReferenceSize.x / size.x);
}

float FormUtility::GetCanvasScaleFactor() {
    const int32_t percent = ConfigConstants::canvas_scale_factor_in_standalone;
    // The factor applies to standalone and web builds outside the editor; elsewhere it is 1.
    if (percent == 0 || !PlatformHelper::IsStandaloneDefineOrWsaStandaloneOrWebGL() || PlatformHelper::IsEditor())
        return 1;
    // On 1920 x 1080 the shares are 2 and 1.6875, and the smaller one counts. At 50 percent, half
    // of the 0.6875 above 1 is added, which gives 1.34375. Screens below the reference count as 1,
    // and a negative percentage cannot bring the result below 1 either.
    const Vector2 shares = ScreenSize() / ReferenceSize;
    const float smaller = std::min(std::max(1.0f, shares.x), std::max(1.0f, shares.y));
    return std::max(0.0f, (smaller - 1) * float(percent) / 100) + 1;
}

// Keeps the shape of size and fills the box on one side, enlarging if need be. In a box of 100 x
// 100, a size of 200 x 100 gives 100 x 50. A size of zero has no shape, so the box itself comes
// back.
Vector2 FormUtility::Adjust(const Vector2& box, const Vector2& size) {
    if (Dot(size, size) <= 0) return box;
    const float ratio = size.x / size.y;
    return ratio > box.x / box.y ? Vector2{box.x, box.x / ratio} : Vector2{box.y * ratio, box.y};
}

} // namespace orvanta
