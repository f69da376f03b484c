/*
 * Shows forms and widgets one at a time on the main canvas, filled with made-up data, and steps
 * through them with the arrow keys. OnStart loads the texts and makes the caption, then Show takes
 * over: it replaces the object on display by a new one from Make, attaches it and passes it to
 * FillWithSamples. Registered samples get the first try at filling it; failing that, generic
 * texts, icons, rows, models and badges are put in. Construct has to come before OnStart, which
 * uses the canvases. The static Shown keeps the place in the sorted list from Names.
 */
#include "debug/gallery/Gallery.h"

#include "config/ConfigLoader.h"
#include "config/HintsStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Application.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/input/Input.h"
#include "localisation/LocaleManager.h"
#include "practice/PracticeContent.h"
#include "ui/controls/RectTransformExtensions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UICanvas.h"
#include "ui/forms/UICanvases.h"
#include "ui/forms/UIForm.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/infolines/UIInfoTableWidget.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/scroll/ZoSimpleHScroll.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/squadevents/UITrophyFundInfoWidget.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "ui/widgets/UIPopupWidget.h"

namespace orvanta {

static const Registered<Gallery> registered;

namespace {

// The list is a local static because GallerySample objects in other source files add to it during
// static initialisation, whose order between files is not fixed. This way it is built at the first
// call, whichever file comes first.
std::vector<std::function<bool(const SceneObject&)>>& Samples() {
    static std::vector<std::function<bool(const SceneObject&)>> samples;
    return samples;
}

class SampleRow final : public RefCounted, public IScrollItemData {
public:
    explicit SampleRow(int32_t number) : _number(number) {}
    std::string Name() const override { return "Row " + std::to_string(_number); }

private:
    int32_t _number;
};

// Each column starts with its number as a heading, followed by six values that grow with the
// square of the row. The first column reads 1, 1, 4, 9, 16, 25, 36, so the selected index 4 falls
// on 16; in the second, the first value is 851.
Ref<InfoTableData> SampleTable(int32_t columns) {
    auto table = New<InfoTableData>();
    for (int32_t i = 0; i < columns; ++i) {
        auto column = New<InfoColumnData>();
        column->Values = {std::to_string(i + 1)};
        for (int32_t row = 1; row <= 6; ++row) column->Values.push_back(std::to_string(row * row * (i * 850 + 1)));
        column->SelectedCellIndex = 4;
        table->Values.push_back(column);
    }
    return table;
}

class GalleryRow : public UIScrollItem { // of lists that have none yet
public:
    Handle<ZoText> Label;
    void Refresh(const Ref<IScrollItemData>& data) override {
        UIScrollItem::Refresh(data);
        if (Label) Label->SetText(data->Name());
    }
    BOOST_DESCRIBE_CLASS(GalleryRow, (UIScrollItem), (Label), (), ())
};
const Registered<GalleryRow> registeredRow;

// How a form looks that nobody has drawn a template for.
class GalleryForm : public UIForm {
public:
    Handle<ZoText> Title, Description;
    Handle<ZO_Btn> PlayButton, SettingsButton;
    Handle<Toggle> Sounds;
    Handle<Slider> Loudness;
    Handle<InputField> Name;
    Handle<UIScrollList> Friends;
    BOOST_DESCRIBE_CLASS(GalleryForm, (UIForm),
                         (Title, Description, PlayButton, SettingsButton, Sounds, Loudness, Name, Friends), (), ())
};
const Registered<GalleryForm> registeredForm;

// The texts are replaced before the locale is set, so that they are already in place for the same
// language when the switch happens.
void Speak() { // as the game does when its texts have come
    LocaleManager& locales = *StaticDependenciesHolder::LocaleManager;
    const std::string language = locales.GetPrefsOrCurrentSystemLanguage();
    StaticDependenciesHolder::ConfigLoader->__DangerouslyResetLocale(
        PracticeContent::Texts(Application::StreamingFolder(), language));
    locales.SetCurrentLocale(language);
}

std::string SampleText(const ZoText& text) { // numbers, or real sentences of the language, as long as there is room
    const Rect room = text.Rectangle().LocalRect();
    // Between 3 and 99, so it never exceeds the 100 it is shown against. Taken from the instance
    // id, it stays the same for a given text object however often this is called.
    const int32_t number = std::abs(text.InstanceId()) % 97 + 3;
    if (room.width < 110) return room.width < 50 ? std::to_string(number) : Format("{0} / {1}", number, 100);
    const std::string locale = StaticDependenciesHolder::LocaleManager->GetPrefsOrCurrentSystemLanguage();
    const auto& all = GlobalConstants::HintsStrings::Hints();
    const std::vector<std::string>* hints = all.Find(locale);
    // A language without hints falls back to English, and if that has none either, the object's
    // own name is shown.
    if (!hints || hints->empty()) hints = all.Find("en");
    if (!hints || hints->empty()) return text.Name();
    // A negative id becomes a very large size_t, but the remainder is still a valid index.
    const std::string& hint = (*hints)[size_t(text.InstanceId() / 2) % hints->size()];
    // Allows one word for each 70 units of width, times the number of lines of 24 units that fit.
    // A room of 280 by 48 gets 8 words; a height under 24 counts as one line, and there is at
    // least one word.
    const size_t words = size_t(std::max(1.0f, room.width * std::max(1.0f, room.height / 24) / 70));
    size_t end = 0;
    // Moves end to the space after each further word: two words of "Build more mines now" stop at
    // 10, which leaves "Build more". When the hint runs out, end is npos and the loop must stop,
    // since npos + 1 would start again from 0; substr then returns the whole hint.
    for (size_t i = 0; i < words && end != std::string::npos; ++i) end = hint.find(' ', end + 1);
    return hint.substr(0, end);
}

// Renderers that already have a model keep it. The others take the three models in turn, and the
// count moves on just for those that are filled.
void ShowSampleModels(const SceneObject& object) {
    constexpr std::array models{"MapObjects/90107.1", "MapObjects/40101.1", "Units/101.1"};
    size_t next = 0;
    for (UIRenderer3D* renderer : object.GetComponentsBelow<UIRenderer3D>(Search::WithInactive))
        if (!renderer->ObjectToRender()) FormUtility::SetModelToRenderer(*renderer, models[next++ % models.size()]);
}

void ShowSampleBadges(const SceneObject& object) {
    constexpr std::array colors{3106225, 255162000, 219015015, 40200030, 123064248, 253255067};
    int32_t next = 0;
    for (UIBadgeWidget* widget : object.GetComponentsBelow<UIBadgeWidget>(Search::WithInactive)) {
        if (widget->Badge) continue;
        SquadBadge badge;
        badge.BackColor = colors[size_t(next) % colors.size()];
        badge.ImageColor = next % 2 == 0 ? 255255255 : 14030060;
        badge.Back = "back_" + std::to_string(next % 4 + 1);
        // Steps of 5 through 12 pictures give 1, 6, 11, 4 and so on, so neighbours differ and all
        // twelve are used before one repeats.
        badge.Image = "image_" + std::to_string(next * 5 % 12 + 1);
        widget->InitWithBadge(New<Badge>(badge));
        ++next;
    }
}

// The bubble is taken as a Ref by value so that the coroutine holds its own reference while it
// waits for the content. The wait is tied to the bubble's destroy token, and without content the
// bubble is not shown. The content is filled before Show.
Task<> OpenBubble(Ref<UIPopupWidget> bubble) {
    const Handle<UIPopupInfoTextWidget> content =
        co_await bubble->GetInvariantContentObject<UIPopupInfoTextWidget>(bubble->DestroyToken());
    if (!content) co_return;
    Gallery::FillWithSamples(content->GetSceneObject());
    bubble->Show(UIPopupWidget::ArrowPosition::bottom, Vector2{}, 0.3f);
}

// As large as it can be looked at well, whatever its own place.
void PutInTheMiddle(Transform& widget, const RectTransform& room) {
    // Starts inside out, so that the first corner sets both ends. Without any active graphic it
    // stays that way, the size comes out negative and the widget is left as it is.
    Vector2 low{1e6f, 1e6f}, high{-1e6f, -1e6f};
    for (const Graphic* graphic : widget.GetSceneObject().GetComponentsBelow<Graphic>(Search::ActiveOnly)) {
        std::array<Vector3, 4> corners;
        graphic->Rectangle().GetWorldCorners(corners);
        for (const Vector3& corner : corners) {
            const Vector3 place = room.ToLocalPoint(corner);
            low = {std::min(low.x, place.x), std::min(low.y, place.y)};
            high = {std::max(high.x, place.x), std::max(high.y, place.y)};
        }
    }
    const Vector2 size = high - low;
    if (size.x <= 0 || size.y <= 0) return;
    const float fit = std::min(room.LocalRect().width / size.x, room.LocalRect().height / size.y);
    // Aims at 60 percent of the room, but does not shrink a widget that fits, nor enlarge one
    // beyond 2.5 times. A fit of 2 gives 1.2, a fit of 10 gives 2.5, and a fit of 0.5 gives 0.5,
    // just enough to get it in. The lower bound is at most 1, so it cannot pass the upper one, as
    // std::clamp requires.
    const float scale = std::clamp(0.6f * fit, std::min(1.0f, fit), 2.5f);
    const Vector2 middle = (low + high) / 2;
    const Vector3 place = widget.LocalPosition();
    // Scaling happens around the widget's own origin, so the distance from there to the middle of
    // the graphics grows too. With the origin at 100, the middle at 130 and a scale of 2, the
    // origin goes to -60 and the middle, now 60 further on, lands on 0.
    widget.SetLocalPosition({(place.x - middle.x) * scale, (place.y - middle.y) * scale, 0});
    widget.SetLocalScale({scale, scale, 1});
}

ZoText& MakeCaption(RectTransform& room) {
    ZoText& caption = SceneObject::Create("Caption", &room).AddComponent<ZoText>();
    caption.SetZoFontStyle(Resources::Load<ZoFontStyle>("FontStyles/Tiny"));
    caption.SetIgnoreRTL(true);
    caption.SetAlignment(TextAnchor::LowerCenter);
    RectTransformExtensions::Expand(caption.Rectangle());
    return caption;
}

void ShowSamplePictures(const SceneObject& object) { // where the game will put icons
    for (Image* image : object.GetComponentsBelow<Image>(Search::WithInactive)) {
        // Only plain white images without a sprite count as waiting for an icon. Tinted ones stay
        // as they are, and so do those with a Mask.
        if (image->GetSprite() || !(image->GetColor() == Color{1, 1, 1, 1}) || image->GetComponent<Mask>()) continue;
        image->SetSprite(TextSettings::FindSprite("minerals"));
        image->SetPreserveAspect(true);
    }
}

} // namespace

Gallery::~Gallery() = default;

void Gallery::Construct(UICanvases& canvases) {
    _canvases = &canvases;
}

// Lists classes that can be made and are either a UIBase or have a template under Parts. Sorting
// gives every call the same order, which StepBy and the number in the caption rely on.
std::vector<std::string> Gallery::Names() {
    std::vector<std::string> names;
    for (const ObjectClass& known : ObjectClass::AllClasses())
        if (known.Make && (known.IsA(typeid(UIBase)) || Resources::Exists("Parts/" + std::string(known.Name))))
            names.emplace_back(known.Name);
    std::ranges::sort(names);
    return names;
}

SceneObject* Gallery::Make(const std::string& name) {
    SceneObject* source = nullptr;
    // The first folder that yields an object wins, so a template in Forms hides one of the same
    // name in Parts. The bare name is tried last.
    for (const char* folder : {"Forms/", "Forms/Items/", "Parts/", ""})
        if (!source && Resources::Exists(folder + name)) source = Resources::Load<SceneObject>(folder + name);
    if (!source) source = Templates::MakeDefault(name);
    // Hands out a copy, so filling it with samples leaves the loaded template as it was.
    return source ? SceneObject::Instantiate(*source) : nullptr;
}

void Gallery::AddSample(std::function<bool(const SceneObject&)> fill) {
    Samples().push_back(std::move(fill));
}

void Gallery::FillWithSamples(SceneObject& object) {
    // any_of stops at the first sample that accepts the object, and the generic filling below is
    // then skipped altogether. A sample therefore has to fill everything that should be seen.
    if (std::ranges::any_of(Samples(), [&](const auto& fill) { return fill(object); })) return;
    for (ZoText* text : object.GetComponentsBelow<ZoText>(Search::WithInactive))
        if (text->GetText().empty()) text->SetText(SampleText(*text));
    ShowSamplePictures(object);
    for (UIScrollList* list : object.GetComponentsBelow<UIScrollList>(Search::WithInactive)) {
        // A list without a row widget of its own borrows the gallery's plain one; if that cannot
        // be loaded, the list stays empty.
        if (!list->scrollItemWidget) list->scrollItemWidget = Resources::Load<GalleryRow>("Parts/Row");
        if (!list->scrollItemWidget) continue;
        ScrollItems rows;
        for (int32_t i = 1; i <= 200; ++i) rows.push_back(New<SampleRow>(i));
        list->Refresh(std::move(rows));
    }
    for (ZoSimpleHScroll* carousel : object.GetComponentsBelow<ZoSimpleHScroll>(Search::WithInactive)) {
        // Added before Init and ScrollTo, so that no update raised by them is missed. Each entry
        // goes through FillWithSamples in its turn, so registered samples apply to it too.
        carousel->OnUpdateItemEvent.Add(
            [](int32_t, ZoSimpleHScroll::ScrollData& entry) { FillWithSamples(entry.Item->GetSceneObject()); });
        carousel->Init(30);
        carousel->ScrollTo(12, true);
    }
    // Not awaited: a bubble may open after this method has returned.
    for (UIPopupWidget* bubble : object.GetComponentsBelow<UIPopupWidget>(Search::WithInactive))
        OpenBubble(bubble).Forget();
    for (UIInfoTableWidget* table : object.GetComponentsBelow<UIInfoTableWidget>(Search::WithInactive))
        table->RefreshBase(SampleTable(4).get());
    for (UITwoInfoTablesWidget* tables : object.GetComponentsBelow<UITwoInfoTablesWidget>(Search::WithInactive))
        tables->Refresh(SampleTable(3).get(), SampleTable(2).get());
    ShowSampleModels(object);
    ShowSampleBadges(object);
}

void Gallery::OnStart() {
    // The order matters: texts must be loaded before the first object is shown, and the caption
    // must exist before Show writes to it.
    JobManager::Create();
    Speak();
    _caption = &MakeCaption(_canvases->GetCanvasByName("MainCanvas")->FormsHolder());
    const std::vector<std::string> names = Names();
    Show(Shown.empty() && !names.empty() ? names.front() : Shown);
}

void Gallery::OnFrame() {
    if (Input::KeyDown(KeyCode::Right) || Input::KeyDown(KeyCode::Down)) StepBy(1);
    if (Input::KeyDown(KeyCode::Left) || Input::KeyDown(KeyCode::Up)) StepBy(-1);
}

void Gallery::StepBy(int32_t step) {
    const std::vector<std::string> names = Names();
    const auto count = int32_t(names.size());
    const auto place = int32_t(std::ranges::find(names, Shown) - names.begin());
    // Adding count keeps the sum from going below zero. With 40 names, a step back from place 0
    // gives 39, and a step on from 39 gives 80 % 40, which is 0.
    Show(names[size_t((place + step + count) % count)]);
}

void Gallery::Show(const std::string& name) {
    DestroyObject(_shown);
    // Set before the object is made, so the arrow keys go on from this name even if making it
    // fails.
    Shown = name;
    _shown = Make(name);
    if (!_shown) return zoLog::Error(this, "There is no form or widget named " + name);
    UICanvas* canvas = _canvases->GetCanvasByName("MainCanvas");
    UIForm* form = _shown->GetComponent<UIForm>();
    // The shown object may have a canvas of its own.
    const bool hasCanvas = _shown->GetComponentBelow<Canvas>(Search::WithInactive);
    // A form is attached by the canvas itself, a plain widget goes under the forms holder, and an
    // object with its own canvas gets no parent here.
    if (form)
        canvas->AttachForm(*form);
    else if (!hasCanvas)
        _shown->GetTransform().SetParent(&canvas->FormsHolder(), false);
    // Has to be active before it is measured, since PutInTheMiddle looks at active graphics alone.
    _shown->SetActive(true);
    if (form) form->BeginShow();
    FillWithSamples(*_shown);
    auto* place = _shown->GetComponent<RectTransform>();
    const bool fillsScreen = form || hasCanvas || (place && RectTransformExtensions::IsExpanded(*place));
    // Comes after the filling, because sample pictures, rows and texts can change the extent that
    // is measured.
    if (!fillsScreen) PutInTheMiddle(_shown->GetTransform(), canvas->FormsHolder());
    const std::vector<std::string> names = Names();
    const auto number = std::ranges::find(names, name) - names.begin() + 1;
    _caption->SetText(Format("<b>{0}</b>  {1} / {2}", name, number, names.size()));
    // The new object was added after the caption among the siblings; moving the caption to the end
    // keeps it on top.
    _caption->GetTransform().SetLastSibling();
    zoLog::Info(this, "Showing " + name);
}

} // namespace orvanta
