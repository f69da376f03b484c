/*
 * Gives controls that were made in code a size, a plate and the child elements they refer to. The
 * MakeDefaultParts of a control sizes its own rectangle, then adds children through AddChild,
 * AddPlate and AddText and stores them in the control's fields. A plain behaviour lays out the
 * children it has already instead, so those need their sizes beforehand.
 */
#include "engine/ui/DefaultParts.h"

#include "engine/scene/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/layout/ContentFitter.h"
#include "engine/ui/layout/LineLayoutGroup.h"

namespace orvanta {
namespace {

constexpr Color Back{0.07f, 0.11f, 0.17f, 0.96f}, Plate{0.15f, 0.31f, 0.47f, 1}, Dark{0.04f, 0.07f, 0.11f, 1};
constexpr Color Bright{0.45f, 0.79f, 0.96f, 1}, Pale{1, 1, 1, 0.45f};
constexpr float LetterSize = 18, Gap = 8, Margin = 16, LineHeight = 26, FullHeight = 640;

// Meant for a rectangle stretched over its parent, as AddChild leaves it: the offsets are then
// distances from the parent's edges, with right and top negated because they point inwards. The
// slider's track, inset by 12, 12 and 10 in 260 by 28, becomes 236 by 8.
void Inset(RectTransform& rectangle, float left, float right, float vertical) {
    rectangle.SetOffsetMin({left, vertical});
    rectangle.SetOffsetMax({-right, -vertical});
}

// With a picture of content/art/Interface; where there is none, plain.
Image& Draw(Image& image, std::string_view picture, const Color& color) {
    image.SetSprite(picture.empty() ? nullptr : Resources::Load<Sprite>("Interface/" + std::string(picture)));
    // Plates are stretched to shapes as different as 28 by 28 and 320 by 200; the check and the
    // disc are used in square rectangles.
    image.SetType(picture == "Plate" ? ImageType::Sliced : ImageType::Simple);
    image.SetColor(color);
    return image;
}

// Reuses an Image that is there already. A colour with no alpha gets no picture: it is there to be
// touched, not seen.
Image& OwnPlate(UiBehaviour& of, const Color& color) {
    return Draw(of.GetSceneObject().GetOrAddComponent<Image>(), color.a > 0 ? "Plate" : "", color);
}

// This is the size itself as long as the anchors meet in one point. On a child stretched by
// AddChild it is added to the parent's size, so whoever calls AddButton places the button
// afterwards, as Dropdown::OpenList does.
void SetSize(UiBehaviour& of, float width, float height) {
    of.Rectangle().SetSizeDelta({width, height});
}

} // namespace

std::string DefaultParts::Readable(std::string_view name) {
    std::string text;
    for (const char c : name) {
        if (c == '_') continue;
        const bool isCapital = c >= 'A' && c <= 'Z';
        // A space needs a small letter before the capital, so "PlayerName" is split, while
        // "HTTPServer" and "Slot2Name" stay whole. Underscores vanish without a space: "max_value"
        // gives "Maxvalue".
        if (isCapital && !text.empty() && text.back() >= 'a' && text.back() <= 'z') text.push_back(' ');
        text.push_back(text.empty() && c >= 'a' && c <= 'z' ? char(c - 32) : c);
    }
    return text;
}

RectTransform& DefaultParts::AddChild(RectTransform& parent, std::string_view name) {
    SceneObject& object = SceneObject::Create(name, &parent);
    object.SetLayer(parent.GetSceneObject().Layer());
    RectTransform& child = RectTransform::AddTo(object);
    // With the anchors in opposite corners and no size of its own added, the child follows its
    // parent's size.
    child.SetAnchorMin({0, 0});
    child.SetAnchorMax({1, 1});
    child.SetSizeDelta({0, 0});
    child.SetAnchoredPosition({0, 0});
    return child;
}

Image& DefaultParts::AddPlate(RectTransform& parent, std::string_view name, const Color& color) {
    auto& image = AddChild(parent, name).GetSceneObject().AddComponent<Image>();
    // Decoration takes no presses, so that they reach the control beneath it. The same holds for
    // the labels of AddText.
    image.SetRaycastTarget(false);
    return Draw(image, "Plate", color);
}

Text& DefaultParts::AddText(RectTransform& parent, std::string_view name, std::string_view text) {
    auto& label = AddChild(parent, name).GetSceneObject().AddComponent<Text>();
    label.SetFontSize(LetterSize);
    label.SetAlignment(TextAlignment::MiddleCenter);
    label.SetRaycastTarget(false);
    label.SetText(text);
    return label;
}

Button& DefaultParts::AddButton(RectTransform& parent, std::string_view text) {
    // The text serves as the object's name, and the label is made from that name by Readable, so
    // "FullHD" is shown as "Full HD".
    auto& button = AddChild(parent, text).GetSceneObject().AddComponent<Button>();
    button.MakeDefaultParts();
    return button;
}

// As high as the canvas of the reference resolution, then a second column follows.
void DefaultParts::PutInColumns(RectTransform& parent) {
    // x and y are the next free place and widest belongs to the present column; lowest covers all
    // columns and includes the gap after the last child.
    float x = Margin, y = Margin, widest = 0, lowest = 0;
    for (int32_t i = 0; i < parent.ChildCount(); ++i) {
        RectTransform* child = RectTransform::Of(&parent.Child(i));
        if (!child) continue;
        const Rect rect = child->LocalRect();
        // The first test keeps a child that is too high for a column from leaving an empty one
        // behind. After 600 of height y is 624, so a child of 40 starts a new column.
        if (y > Margin && y + rect.height > FullHeight - Margin) {
            x += widest + Gap * 2;
            y = Margin;
            widest = 0;
        }
        child->SetInsetAndSize(Edge::Left, x, rect.width);
        child->SetInsetAndSize(Edge::Top, y, rect.height);
        y += rect.height + Gap;
        widest = std::max(widest, rect.width);
        lowest = std::max(lowest, y);
    }
    // Takes off the gap that follows the last child: two children of 40 leave lowest at 112, and
    // 112 - 8 + 16 gives 120.
    parent.SetSizeDelta({x + widest + Margin, lowest - Gap + Margin});
}

void UiBehaviour::MakeDefaultParts() {
    RectTransform& own = Rectangle();
    // Without children there is nothing to lay out, and the rectangle keeps its size.
    if (own.ChildCount() == 0) return;
    if (!GetSceneObject().GetComponent<Graphic>())
        Draw(GetSceneObject().AddComponent<Image>(), "Plate", own.Parent() ? Dark : Back);
    DefaultParts::PutInColumns(own);
}

void Graphic::MakeDefaultParts() {
    SetSize(*this, 96, 64);
}

void Text::MakeDefaultParts() {
    SetSize(*this, 260, LineHeight);
    SetFontSize(LetterSize);
    SetAlignment(TextAlignment::MiddleLeft);
    // Text that was set before is kept; otherwise the object's name stands in for it.
    if (GetText().empty()) SetText(DefaultParts::Readable(GetSceneObject().Name()));
}

// To be called once for a control: the plate would be reused, but a second call adds a second
// label. The other controls with child parts behave alike.
void Button::MakeDefaultParts() {
    SetSize(*this, 220, 40);
    SetTargetGraphic(&OwnPlate(*this, Plate));
    DefaultParts::AddText(Rectangle(), "Text", DefaultParts::Readable(GetSceneObject().Name()));
}

void Toggle::MakeDefaultParts() {
    SetSize(*this, 220, 32);
    RectTransform& own = Rectangle();
    // The label belongs to what can be pressed.
    Image& touch = OwnPlate(*this, {0, 0, 0, 0});
    touch.SetRaycastTarget(true);
    Image& box = DefaultParts::AddPlate(own, "Box", Plate);
    box.Rectangle().SetInsetAndSize(Edge::Left, 2, 28);
    box.Rectangle().SetInsetAndSize(Edge::Top, 2, 28);
    // Made as a plate, then given its own picture by the second Draw.
    Image& mark = Draw(DefaultParts::AddPlate(box.Rectangle(), "Mark", Bright), "Check", Bright);
    Inset(mark.Rectangle(), 4, 4, 4);
    Text& label = DefaultParts::AddText(own, "Text", DefaultParts::Readable(GetSceneObject().Name()));
    label.SetAlignment(TextAlignment::MiddleLeft);
    // Starts behind the box: 2 of inset, 28 of box and 8 of gap.
    Inset(label.Rectangle(), 38, 0, 0);
    SetTargetGraphic(&box);
    Mark = &mark;
    // The mark is hidden by its alpha and not switched off. It was just made, so it has to be
    // matched to the present value here.
    mark.SetRendererAlpha(IsOn() ? 1 : 0);
}

void Slider::MakeDefaultParts() {
    SetSize(*this, 260, 28);
    RectTransform& own = Rectangle();
    OwnPlate(*this, {0, 0, 0, 0});
    RectTransform& track = DefaultParts::AddChild(own, "Track");
    // 12 is half the width of the grip, so the grip stays inside the control at both ends of the
    // track.
    Inset(track, 12, 12, 10);
    DefaultParts::AddPlate(track, "Plate", Dark);
    Filled = &DefaultParts::AddPlate(track, "Fill", Bright).Rectangle();
    Image& grip = Draw(DefaultParts::AddPlate(track, "Handle", {1, 1, 1, 1}), "Disc", {1, 1, 1, 1});
    // Both anchors in one point give the grip a fixed size, however long the track is.
    grip.Rectangle().SetAnchorMin({0, 0.5f});
    grip.Rectangle().SetAnchorMax({0, 0.5f});
    grip.Rectangle().SetSizeDelta({24, 24});
    Grip = &grip.Rectangle();
    SetTargetGraphic(&grip);
}

void Dropdown::MakeDefaultParts() {
    SetSize(*this, 220, 34);
    SetTargetGraphic(&OwnPlate(*this, Plate));
    // Empty until options are added; ShowLabel fills it then.
    Label = &DefaultParts::AddText(Rectangle(), "Label", "");
}

void InputField::MakeDefaultParts() {
    SetSize(*this, 260, 36);
    SetTargetGraphic(&OwnPlate(*this, Dark));
    RectTransform& room = DefaultParts::AddChild(Rectangle(), "Room");
    // Cuts the text at the room's edges, so a label moved to follow the caret does not run over
    // the plate's border.
    room.GetSceneObject().AddComponent<RectMask>();
    Inset(room, 8, 8, 2);
    Text& hint = DefaultParts::AddText(room, "Placeholder", DefaultParts::Readable(GetSceneObject().Name()));
    hint.SetColor(Pale);
    Text& label = DefaultParts::AddText(room, "Text", "");
    // Hint and text are set alike, so typing starts where the hint stood.
    for (Text* text : {&hint, &label}) {
        text->SetAlignment(MultiLine() ? TextAlignment::UpperLeft : TextAlignment::MiddleLeft);
        text->SetWordWrap(MultiLine());
    }
    SetPlaceholder(&hint);
    SetTextLabel(&label);
}

void ScrollRect::MakeDefaultParts() {
    SetSize(*this, 320, 200);
    OwnPlate(*this, Dark);
    RectTransform& view = DefaultParts::AddChild(Rectangle(), "Viewport");
    view.GetSceneObject().AddComponent<RectMask>();
    RectTransform& content = DefaultParts::AddChild(view, "Content");
    // The upper corners as anchors make the content as wide as the view and hang it from the top.
    // With the pivot there too, it grows downwards when the fitter changes its height.
    content.SetAnchorMin({0, 1});
    content.SetPivot({0.5f, 1});
    auto& column = content.GetSceneObject().AddComponent<VerticalLayoutGroup>();
    column.SetSpacing(Gap / 2);
    column.SetPadding({8, 8, 6, 6});
    content.GetSceneObject().AddComponent<ContentFitter>().SetFit(Axis::Vertical, FitMode::PreferredSize);
    SetViewport(&view);
    SetContent(&content);
    SetScrollsHorizontally(false);
}

} // namespace orvanta
