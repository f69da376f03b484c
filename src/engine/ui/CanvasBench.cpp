/*
 * Measures what a frame of a canvas costs while the device is off: 1000 elements left alone, with
 * one text changed or with all marked dirty, and a long list that is scrolled or built anew. Each
 * benchmark makes a Sheet, fills it and times Sheet::Draw, which steps scrolls, lays out, renders
 * and ends destroyed objects. The replaced global operators count allocations, which three of the
 * benchmarks report per iteration.
 */
#include "engine/base/tasks/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawSystem.h"
#include "engine/scene/Lifecycle.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasTree.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Ui.h"
#include "engine/ui/text/Text.h"

#include <benchmark/benchmark.h>

// Atomic because any thread may allocate; relaxed order is enough for a plain sum.
static std::atomic<int64_t> allocations = 0;

// Replaces the operator for the whole program. It takes its memory from malloc, so the deletes
// below must hand it to free.
void* operator new(size_t size) {
    allocations.fetch_add(1, std::memory_order_relaxed);
    if (void* room = std::malloc(size)) return room;
    throw std::bad_alloc();
}
void operator delete(void* room) noexcept {
    std::free(room);
}
void operator delete(void* room, size_t) noexcept {
    std::free(room);
}

namespace orvanta {
namespace {

// The device is off; canvases mesh and merge all the same.
struct Sheet {
    Sheet() {
        Canvas::MeshesWithoutDevice = true;
        SceneObject& eye = SceneObject::Create("Camera");
        auto& camera = eye.AddComponent<Camera>();
        camera.SetOrthographic(true);
        camera.SetOrthographicSize(320);
        SceneObject& object = SceneObject::Create("Canvas");
        auto& canvas = object.AddComponent<Canvas>();
        canvas.SetWorldCamera(&camera);
        Root = &canvas.Rectangle();
    }
    ~Sheet() {
        // The objects end while the flag still holds; it is static and has to be put back for
        // whatever runs next.
        Lifecycle::EndAll();
        Canvas::MeshesWithoutDevice = false;
    }
    static void Draw() {
        Ui::StepScrolls();
        Ui::LayOut();
        DrawSystem::RenderFrame();
        // Comes last, so that objects destroyed in a round are ended within that round's time.
        Lifecycle::EndDestroyed();
    }
    RectTransform* Root;
    ManualTime Time;
};

template <class T> T& Add(RectTransform& parent, Vector2 place, Vector2 size) {
    auto& part = SceneObject::Create("Element", &parent).AddComponent<T>();
    part.Rectangle().SetSizeDelta(size);
    part.Rectangle().SetAnchoredPosition(place);
    return part;
}

std::vector<Graphic*> FillWithElements(RectTransform& root, int32_t count) { // plates and texts by turns
    std::vector<Graphic*> elements;
    for (int32_t i = 0; i < count; ++i) {
        // A grid of 24 columns: element 0 lies at (-575, -310), 23 at (575, -310), 24 starts the
        // next row at -295, and 999 lies at (175, 305).
        const Vector2 place{float(i % 24) * 50 - 575, float(i / 24) * 15 - 310};
        if (i % 2) {
            auto& text = Add<Text>(root, place, {50, 14});
            text.SetFontSize(9);
            text.SetText("Level " + std::to_string(i));
            elements.push_back(&text);
        } else {
            elements.push_back(&Add<Image>(root, place, {24, 12}));
        }
    }
    return elements;
}

class CountAllocations { // "allocations": how many one round needs
public:
    // The count starts here, so it has to be made after the set-up. Declared after the Sheet, it
    // is also destroyed before it, which leaves the tear-down out.
    explicit CountAllocations(benchmark::State& state) : _state(state), _before(allocations) {}
    ~CountAllocations() {
        _state.counters["allocations"] =
            benchmark::Counter(double(allocations - _before), benchmark::Counter::kAvgIterations);
    }

private:
    benchmark::State& _state;
    int64_t _before;
};

constexpr int32_t ElementCount = 1000;

void CanvasStill(benchmark::State& state) {
    Sheet sheet;
    FillWithElements(*sheet.Root, ElementCount);
    // The first frame meshes everything, so the loop times frames in which nothing changed.
    Sheet::Draw();
    const CountAllocations count(state);
    for (auto _ : state) Sheet::Draw();
}

void CanvasOneTextChanged(benchmark::State& state) {
    Sheet sheet;
    const std::vector<Graphic*> elements = FillWithElements(*sheet.Root, ElementCount);
    Sheet::Draw();
    int32_t number = 0;
    for (auto _ : state) {
        // Odd indices hold texts, so the cast is right for 501 but would not be for an even one.
        static_cast<Text*>(elements[501])->SetText("Level " + std::to_string(++number % 1000));
        Sheet::Draw();
    }
}

void CanvasAllRebuilt(benchmark::State& state) {
    Sheet sheet;
    const std::vector<Graphic*> elements = FillWithElements(*sheet.Root, ElementCount);
    Sheet::Draw();
    for (auto _ : state) {
        for (Graphic* element : elements) element->SetAllDirty();
        Sheet::Draw();
    }
}

// Ten rows of a list of a thousand: a text, two pictures and a button each.
struct Row {
    // The row only refers to objects that the scene holds, so it must not be used once they are
    // destroyed.
    explicit Row(RectTransform& list) : Plate(Add<Image>(list, {}, {400, 40})) {
        Plate.GetSceneObject().AddComponent<Button>();
        Add<Image>(Plate.Rectangle(), {-170, 0}, {32, 32});
        Label = &Add<Text>(Plate.Rectangle(), {20, 0}, {300, 30});
        Label->SetFontSize(18);
    }
    void Show(int32_t number) {
        Label->SetText("Player " + std::to_string(number));
        // Rows go downwards, 40 units each: number 3 lies at -120.
        Plate.Rectangle().SetAnchoredPosition({0, float(-number) * 40});
    }
    Image& Plate;
    Text* Label;
};

constexpr int32_t RowCount = 1000, ShownRows = 10;

struct List {
    explicit List(RectTransform& root) {
        auto& window = Add<Image>(root, {}, {400, ShownRows * 40.0f});
        window.GetSceneObject().AddComponent<RectMask>();
        Scroll = &window.GetSceneObject().AddComponent<ScrollRect>();
        Content = &RectTransform::AddTo(SceneObject::Create("Content", &window.GetTransform()));
        Scroll->SetContent(Content);
    }
    void Fill(int32_t first) { // the first of them at the window's upper end
        // Growing a deque at its end leaves the earlier rows where they are, so pointers to them
        // stay valid.
        for (int32_t i = 0; i < ShownRows; ++i) Rows.emplace_back(*Content).Show(first + i);
    }
    ScrollRect* Scroll;
    RectTransform* Content;
    std::deque<Row> Rows;
};

void ListScrolledByARow(benchmark::State& state) {
    Sheet sheet;
    List list(*sheet.Root);
    list.Fill(0);
    // Half the window less half a row, 200 - 20, brings the upper edge of row 0 to that of the
    // window.
    list.Content->SetAnchoredPosition({0, 180});
    Sheet::Draw();
    std::vector<Row*> rows;
    for (Row& row : list.Rows) rows.push_back(&row);
    int32_t first = 0;
    const CountAllocations count(state);
    for (auto _ : state) {
        // At first = 990 the rows 990 to 999 are shown. The content goes back by 39600 units and
        // the ten rows become 0 to 9 again.
        if (first + ShownRows == RowCount) { // from the top again
            list.Scroll->ShiftContent({0, float(-first) * 40});
            for (int32_t i = 0; i < ShownRows; ++i) rows[size_t(i)]->Show(i);
            first = 0;
        }
        // The row that leaves at the top is used again at the bottom, and a number always sits in
        // the slot of its last digit: at first = 13, slot 3 changes from 13 to 23.
        rows[size_t(first % ShownRows)]->Show(first + ShownRows);
        ++first;
        list.Scroll->ShiftContent({0, 40});
        Sheet::Draw();
    }
}

void ListBuiltAnew(benchmark::State& state) {
    Sheet sheet;
    List list(*sheet.Root);
    int32_t first = 0;
    const CountAllocations count(state);
    for (auto _ : state) {
        // Objects go before the rows that refer to them are cleared; the end of Sheet::Draw deals
        // with what was destroyed.
        for (Row& row : list.Rows) DestroyObject(&row.Plate.GetSceneObject());
        list.Rows.clear();
        // Runs up to 990, the last start with ten rows left, and then begins at 0 again.
        first = first + ShownRows == RowCount ? 0 : first + 1;
        list.Fill(first);
        // Row `first` lies at -40 * first within the content, so this sum keeps it at 180, the
        // window's upper end.
        list.Content->SetAnchoredPosition({0, float(first) * 40 + 180});
        Sheet::Draw();
    }
}

BENCHMARK(CanvasStill);
BENCHMARK(CanvasOneTextChanged);
BENCHMARK(CanvasAllRebuilt);
BENCHMARK(ListScrolledByARow);
BENCHMARK(ListBuiltAnew);

} // namespace
} // namespace orvanta
