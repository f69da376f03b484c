/*
 * Panels are drawn anew in every pass: Gui::Draw calls OnGui on the active components that have
 * it, and the calls made there append quads and glyphs to layers, which then go to the draw list
 * as meshes. Mouse and touch input waits in one shared state from StepInput until the next pass,
 * where a Button turns it into a click, and the pass then drops it. Rectangles of boxes and
 * buttons are noted along the way, so that TakesPress can tell afterwards whether a press belongs
 * to a panel. Callers count y downwards, while the meshes count it upwards.
 */
#include "engine/ui/Gui.h"

#include "engine/base/Log.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/DrawSystem.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Screen.h"
#include "engine/ui/InterfaceLooks.h"
#include "engine/ui/MeshBuilder.h"
#include "engine/ui/input/Input.h"
#include "engine/ui/text/FontAsset.h"
#include "engine/ui/text/FontFace.h"
#include "engine/ui/text/TextShape.h"

namespace orvanta {
namespace {

struct Layer { // in drawing order; one mesh for neighbours with one texture
    MeshBuilder Mesh;
    Handle<Texture> Picture;
    bool IsText = false;
    // Made at the first Send and kept, since later passes reuse the layer at the same index.
    Handle<orvanta::Mesh> Geometry;
    Ref<PropertyBlock> Values;
};

struct Panels {
    std::vector<Layer> Layers;
    // Layers from this index on are left over from longer passes and are not sent.
    size_t Used = 0;
    std::vector<Rect> Shown, ShownBefore;    // rectangles of the pass that runs and of the one before
    std::optional<Vector2> Pressed, Clicked; // since the last pass, y down
    std::optional<Rect> Held;                // the button that the press went to
};

Panels& State() {
    static Panels panels;
    return panels;
}

// The left and top edges are inside, the right and bottom ones are not, so two buttons side by
// side do not both claim a point on their common edge. With x 10 and width 20 it takes 10 up to
// just below 30.
bool Contains(const Rect& rect, Vector2 point) {
    return point.x >= rect.x && point.y >= rect.y && point.x < rect.x + rect.width && point.y < rect.y + rect.height;
}

// Works in both directions: on a screen 1080 high, 1000 becomes 80 and 80 becomes 1000.
Vector2 Down(Vector2 pixels) {
    return {pixels.x, float(Screen::Height()) - pixels.y};
}

// Compares with the last layer alone, as joining an earlier one would change what lies on top:
// pictures A, B, A make three layers. The reference holds until a further layer is added, since
// the vector may then move its elements.
MeshBuilder& MeshFor(const Handle<Texture>& picture, bool isText) {
    Panels& state = State();
    if (state.Used > 0 && state.Layers[state.Used - 1].Picture == picture &&
        state.Layers[state.Used - 1].IsText == isText)
        return state.Layers[state.Used - 1].Mesh;
    if (state.Layers.size() <= state.Used) state.Layers.emplace_back();
    Layer& layer = state.Layers[state.Used++];
    layer.Picture = picture;
    layer.IsText = isText;
    layer.Mesh.Clear();
    return layer.Mesh;
}

// A quad starts at its lower edge: on a screen 1080 high, a rectangle at y 10 and 30 high has its
// top at 1070 and begins at 1040.
void Fill(const Rect& rect, const Color& color, const Handle<Texture>& picture) {
    const float top = float(Screen::Height()) - rect.y;
    MeshFor(picture ? picture : Handle<Texture>(Texture2D::White()), false)
        .AddQuad({rect.x, top - rect.height, rect.width, rect.height}, {0, 0, 1, 1}, ToColor32(color));
}

struct Written { // a text with a style, laid out
    TextShape Shape;
    TextLines Lines;
    TextMeasures Measures;
    Written(const Rect& rect, std::string_view text, const GuiStyle& style) {
        Shape.Build(text, false, {&FontAsset::Default()});
        Measures.Size = float(style.FontSize);
        Measures.Width = rect.width;
        Measures.Wrap = style.WordWrap;
        BreakLines(Shape, Measures, Lines);
    }
    // The y is the same for every line, because callers add the line's own baseline or top. A line
    // that does not exist counts as 0 wide, so the caret of an empty centred text stands in the
    // middle.
    Vector2 StartOf(const Rect& rect, const GuiStyle& style, size_t line) const { // y down
        const float width = line < Lines.Lines.size() ? Lines.Lines[line].Width : 0;
        return {rect.x + (style.Centered ? (rect.width - width) / 2 : 0),
                rect.y + (style.Centered ? (rect.height - Lines.Height) / 2 : 0)};
    }
};

void Write(const Rect& rect, std::string_view text, const GuiStyle& style) {
    if (text.empty()) return;
    static std::vector<PlacedGlyph> placed;
    const Written written(rect, text, style);
    for (size_t i = 0; i < written.Lines.Lines.size(); ++i) {
        const TextLine& line = written.Lines.Lines[i];
        const Vector2 start = written.StartOf(rect, style, i);
        const float baseline = float(Screen::Height()) - start.y - line.Baseline, size = written.Measures.Size;
        PlaceLine(written.Shape, line, written.Measures, placed);
        for (const PlacedGlyph& place : placed) {
            const TextGlyph& glyph = written.Shape.Glyphs[size_t(place.Glyph)];
            if (!glyph.Face) continue;
            const GlyphPicture& picture = glyph.Face->Picture(glyph.Id, glyph.Thickened);
            if (picture.Sheet < 0) continue;
            // Glyph offsets and picture boxes are in parts of the font size, while place.X is in
            // pixels already: at size 14 a box 0.5 wide covers 7.
            const Rect box{start.x + place.X + (glyph.X + picture.Box.x) * size,
                           baseline + (glyph.Y + picture.Box.y) * size, picture.Box.width * size,
                           picture.Box.height * size};
            // Asked for per glyph, since neighbours may lie on different sheets; a change of sheet
            // starts a new layer.
            MeshFor(GlyphSheet::Sheet(picture.Sheet), true).AddQuad(box, picture.Uv, ToColor32(style.TextColor));
        }
    }
}

void Send(Layer& layer, DrawList& into) {
    const MeshBuilder& mesh = layer.Mesh;
    if (!layer.Geometry) layer.Geometry = Mesh::Make("Panels");
    std::vector<Vector3> positions;
    std::vector<Color32> colors;
    std::vector<Vector4> uv;
    for (const UiVertex& vertex : mesh.Vertices()) {
        positions.push_back(vertex.Position);
        colors.push_back(vertex.Tint);
        uv.push_back(vertex.Uv0);
    }
    layer.Geometry->Clear();
    layer.Geometry->SetPositions(positions);
    layer.Geometry->SetColors(std::span<const Color32>(colors));
    layer.Geometry->SetUv(0, std::span<const Vector4>(uv));
    layer.Geometry->SetTriangles(mesh.Indices());
    if (!layer.Values) layer.Values = New<PropertyBlock>();
    constexpr float far = 1e9f;
    layer.Values->SetTexture(InterfaceLooks::MainTexture, layer.Picture);
    layer.Values->SetVector(InterfaceLooks::ClipBox, {-far, -far, far, far});
    layer.Values->SetFloat(InterfaceLooks::GroupAlpha, 1);
    DrawItem item;
    item.Geometry = layer.Geometry;
    item.Look = layer.IsText ? InterfaceLooks::Letters() : InterfaceLooks::Default();
    // A bare pointer: the layer owns the block and has to outlast the drawing of the list.
    item.Values = layer.Values.get();
    into.Add(item);
}

// Panels are collected in the call that comes without a camera, so they do not appear once per
// camera.
class PanelSource final : public DrawSource {
public:
    void Prepare(Camera&) override {}
    void Collect(const Camera* camera, DrawList& into) override {
        if (!camera) Gui::Draw(into);
    }
};

} // namespace

Vector2 GuiStyle::CursorPosition(const Rect& rect, std::string_view text, int32_t index) const {
    const Written written(rect, text, *this);
    // FindCaret counts in bytes: index 1 in "éa" is byte 2.
    const auto bytes = int32_t(Strings::Cut(text, index).size());
    const CaretPlace caret = FindCaret(written.Shape, written.Lines, written.Measures, bytes);
    const Vector2 start = written.StartOf(rect, *this, size_t(caret.Line));
    const float top = written.Lines.Lines.empty() ? 0 : written.Lines.Lines[size_t(caret.Line)].Top;
    return {start.x + caret.X, start.y + top};
}

void Gui::Label(const Rect& rect, std::string_view text, const GuiStyle& style) {
    if (style.Background) Fill(rect, {1, 1, 1, 1}, style.Background);
    Write(rect, text, style);
}

void Gui::Box(const Rect& rect, std::string_view text, const GuiStyle& style) {
    // Through this TakesPress knows the box; a Label leaves no rectangle.
    State().Shown.push_back(rect);
    Fill(rect, style.Background ? Color{1, 1, 1, 1} : Color{0, 0, 0, 0.6f}, style.Background);
    Write(rect, text, style);
}

// A press inside makes this rectangle the held one, and it stays so over the passes until the
// release. The click counts if the release is inside too, and clearing Held lets it count once.
// The button is recognised by its rectangle alone, so one that moves while held loses its click.
bool Gui::Button(const Rect& rect, std::string_view text, const GuiStyle& style) {
    Panels& state = State();
    state.Shown.push_back(rect);
    if (state.Pressed && Contains(rect, *state.Pressed)) state.Held = rect;
    const bool isHeld = state.Held == rect, isClicked = isHeld && state.Clicked && Contains(rect, *state.Clicked);
    if (isClicked) state.Held.reset();
    const float shade = isHeld ? 0.45f : 0.25f;
    Fill(rect, style.Background ? Color{1, 1, 1, 1} : Color{shade, shade, shade, 0.9f}, style.Background);
    GuiStyle centered = style;
    centered.Centered = true;
    Write(rect, text, centered);
    return isClicked;
}

bool Gui::TakesPress(Vector2 pixels) {
    const std::vector<Rect>& shown = State().ShownBefore;
    return std::any_of(shown.begin(), shown.end(),
                       [point = Down(pixels)](const Rect& rect) { return Contains(rect, point); });
}

void Gui::StepInput() {
    static PanelSource source;
    static bool isAdded = false;
    if (!std::exchange(isAdded, true)) DrawSystem::AddSource(source);
    Panels& state = State();
    if (Input::MouseButtonDown(0)) state.Pressed = Down(Input::MousePosition());
    if (Input::MouseButtonUp(0)) state.Clicked = Down(Input::MousePosition());
    for (const Touch& touch : Input::Touches()) {
        if (touch.Phase == TouchPhase::Began && !Input::IsMadeUp(touch.FingerId)) state.Pressed = Down(touch.Position);
        if (touch.Phase == TouchPhase::Ended && !Input::IsMadeUp(touch.FingerId)) state.Clicked = Down(touch.Position);
    }
}

void Gui::Draw(DrawList& into) {
    Panels& state = State();
    state.Used = 0;
    state.Shown.clear();
    // A copy that holds references, since OnGui may switch components on or off or destroy them
    // while the loop runs.
    const std::vector<Ref<Component>> shown(Component::WithPanels().begin(), Component::WithPanels().end());
    for (const Ref<Component>& component : shown) {
        auto* panel = static_cast<IGuiPass*>(CastComponent<IGuiPass>(*component));
        if (!panel || !component->IsActiveAndEnabled()) continue;
        // A panel that throws is logged, and the others still get their pass.
        try {
            panel->OnGui();
        } catch (...) {
            Log::Write(std::current_exception(), component.get());
        }
    }
    if (state.Clicked) state.Held.reset(); // released elsewhere
    state.Pressed.reset();
    state.Clicked.reset();
    // Done before the device is checked, so that TakesPress also has its rectangles when nothing
    // can be drawn.
    std::swap(state.Shown, state.ShownBefore);
    if (!DrawSystem::IsDeviceOn() || state.Used == 0) return;
    // Comes after the panels ran, since their texts may have asked for new glyph pictures, and
    // before the meshes that show them.
    GlyphSheet::SendChanges();
    for (size_t i = 0; i < state.Used; ++i) Send(state.Layers[i], into);
}

} // namespace orvanta
