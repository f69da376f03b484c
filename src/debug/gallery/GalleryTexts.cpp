/*
 * Lays out sample texts as a grid to compare fonts, markup and greying. Lines fills the templates
 * with a word that suits the language, and OnStart then makes one text object per line and column,
 * walking right by column width and down by a fixed step. Sheet size, column widths and number of
 * lines depend on each other.
 */
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "localisation/LocaleManager.h"
#include "sync/queue/SyncQueue.h"
#include "ui/forms/UIBase.h"
#include "ui/text/ZoText.h"

namespace orvanta {
namespace {

// All that texts can show: each line small, usual, large and in grey. To be looked at in every direction of writing.
class GalleryTexts : public UIBase {
public:
    void OnStart() override;
    // 940 is the sum of the column widths, 150 + 230 + 330 + 230, and 610 is ten lines at 61 each;
    // another line or column needs a new size.
    void MakeDefaultParts() override { Rectangle().SetSizeDelta({940, 610}); }

private:
    BOOST_DESCRIBE_CLASS(GalleryTexts, (UIBase), (), (), ())
};
const Registered<GalleryTexts> registered;

std::vector<std::string> Lines() {
    const std::string language = StaticDependenciesHolder::LocaleManager->GetPrefsOrCurrentSystemLanguage();
    const std::string word = language == "ar" ? "المستوى" : language == "fa" ? "سطح" : "Level";
    const int32_t now = StaticDependenciesHolder::SyncQueue->ServerTimeSec();
    // The line with two times is formatted here, 7500 seconds ahead (2 h 5 min) and 200000 back,
    // so the later pass finds no placeholder in it.
    std::vector<std::string> lines{"{0} 12 (3/5), 1 250",
                                   "#R{0}## #G+15%## #B7## #O8## #g9## #Y10## #M11## #W12##",
                                   "#&{0} 20##",
                                   "{0} #&{0} 20## {0}",
                                   Format("#@{0}##, #B#@{1}####", now + 7500, now - 200000),
                                   "{0}: 90[t], 3700[t]",
                                   "<sprite=place_1> {0} #G25##/100",
                                   "#B{0} #R{0} 5## {0}##",
                                   "{0} Orvanta 2.0 {0} C4",
                                   "<b>{0}</b> <i>{0}</i> <size=70%>{0}</size> <color=#FFC600>{0}</color>"};
    for (std::string& line : lines) line = Format(line, word);
    return lines;
}

struct Column {
    const char* Style;
    float Width;
    bool IsGray = false;
};
constexpr Column Columns[] = {{"Tiny", 150}, {"Normal", 230}, {"Header", 330}, {"Normal", 230, true}};

} // namespace

void GalleryTexts::OnStart() {
    float y = 0;
    for (const std::string& line : Lines()) {
        float x = 0;
        for (const Column& column : Columns) {
            ZoText& text = SceneObject::Create("Text", &GetTransform()).AddComponent<ZoText>();
            text.SetZoFontStyle(Resources::Load<ZoFontStyle>(std::string("FontStyles/") + column.Style));
            text.SetText(line);
            text.SetGrayScale(column.IsGray);
            RectTransform& place = text.Rectangle();
            // The anchors sit at the parent's top left and the pivot at the text's own, so x
            // counts right from there and y goes down from 0 to -61, -122 and on.
            for (const auto set :
                 {&RectTransform::SetAnchorMin, &RectTransform::SetAnchorMax, &RectTransform::SetPivot})
                (place.*set)({0, 1});
            place.SetSizeDelta({column.Width - 10, 55});
            place.SetAnchoredPosition({x, y});
            x += column.Width;
        }
        y -= 61;
    }
}

} // namespace orvanta
