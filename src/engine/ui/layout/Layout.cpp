/*
 * Keeps the list of rectangles that need layout and works it off. Marking climbs from a changed
 * element to the outermost group that it depends on, so one pass from there covers what lies
 * between. A pass measures and places widths before heights, and changes of size reported
 * meanwhile set no marks. Finishing takes the marked ones, outer ones first, rebuilds them and
 * sends the reports of changed rectangles, and goes on in rounds because listeners may mark more.
 */
#include "engine/ui/layout/Layout.h"

#include "engine/base/Log.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutMarks.h"

namespace orvanta {

ILayoutSize::~ILayoutSize() = default;
ILayoutPlacer::~ILayoutPlacer() = default;

class LayoutPass {
public:
    LayoutPass() { ++LayoutMarks::_passes; }
    ~LayoutPass() { --LayoutMarks::_passes; }
    LayoutPass(const LayoutPass&) = delete;

    // Widths are final before heights are measured, since the height of wrapped text or of a grid
    // depends on the width.
    void Run(RectTransform& top) {
        Measure(top, &ILayoutSize::MeasureHorizontal);
        Place(top, &ILayoutPlacer::PlaceHorizontal);
        Measure(top, &ILayoutSize::MeasureVertical);
        Place(top, &ILayoutPlacer::PlaceVertical);
    }

private:
    static void ForChildren(const Transform& parent, auto visit) {
        for (int32_t i = 0; i < parent.ChildCount(); ++i) {
            Transform& child = parent.Child(i);
            if (!child.GetSceneObject().ActiveSelf()) continue;
            // A child without a rectangle is passed through, and the rectangles below it count as
            // children here.
            if (RectTransform* rectangle = RectTransform::Of(&child))
                visit(*rectangle);
            else
                ForChildren(child, visit);
        }
    }

    void Measure(RectTransform& rectangle, void (ILayoutSize::*measure)()) { // from the leaves up
        ForChildren(rectangle, [&](RectTransform& child) { Measure(child, measure); });
        for (ILayoutSize* size : rectangle.GetParts().Sizes) (size->*measure)();
    }

    void Place(RectTransform& rectangle, void (ILayoutPlacer::*place)()) { // from the root down
        // Makes an earlier mark void, so Take drops an entry that this pass has already dealt
        // with.
        LayoutMarks::Unmark(rectangle);
        const std::vector<ILayoutPlacer*>& placers = rectangle.GetParts().Placers;
        // The rectangle's own placers come before those of its children, which read the sizes set
        // here.
        for (size_t i = 0; i < placers.size(); ++i) (placers[i]->*place)();
        ForChildren(rectangle, [&](RectTransform& child) { Place(child, place); });
    }

    RectReports _held;
};

namespace {

std::vector<Handle<RectTransform>>& Marked() {
    static std::vector<Handle<RectTransform>> rectangles;
    return rectangles;
}

bool IgnoresLayout(const RectTransform& rectangle) {
    for (const UiBehaviour* part : rectangle.GetParts().All)
        if (const auto* element = dynamic_cast<const LayoutElement*>(part); element && element->IgnoreLayout())
            return true;
    return false;
}

int32_t DepthOf(const Transform* transform) {
    int32_t depth = 0;
    for (; transform; transform = transform->Parent()) ++depth;
    return depth;
}

// Per value the source with the highest priority that says something; the larger one at equal priority.
float Asked(const RectTransform& rectangle, Axis axis, float (ILayoutSize::*value)(Axis) const) {
    float best = 0;
    int32_t priority = std::numeric_limits<int32_t>::min();
    for (const ILayoutSize* source : rectangle.GetParts().Sizes) {
        const float size = (source->*value)(axis);
        // Also skips NaN. Two sources of priority 1 asking for 70 and 80 give 80, whatever
        // priority 0 asks for.
        if (!(size >= 0) || source->LayoutPriority() < priority) continue;
        best = source->LayoutPriority() > priority ? size : std::max(best, size);
        priority = source->LayoutPriority();
    }
    return best;
}

} // namespace

void LayoutMarks::Mark(RectTransform& rectangle, bool always) {
    RectTransform* top = &rectangle;
    // Without a placer here or a group above there is nothing to lay out.
    bool found = always || !rectangle.GetParts().Placers.empty();
    for (RectTransform* parent = RectTransform::Of(top->Parent());
         parent && parent->GetParts().PlacesChildren && !IgnoresLayout(*top);
         parent = RectTransform::Of(top->Parent())) {
        top = parent;
        found = true;
    }
    // A marked rectangle is in the list already.
    if (!found || top->_isMarked) return;
    top->_isMarked = true;
    Marked().push_back(top);
}

void LayoutMarks::Unmark(RectTransform& rectangle) {
    rectangle._isMarked = false;
}

void LayoutMarks::SizeChanged(RectTransform& rectangle) {
    if (_passes == 0) Mark(rectangle, false);
}

void LayoutMarks::PartsChanged(RectTransform& rectangle) {
    Mark(rectangle, false);
}

void LayoutMarks::ChildrenChanged(RectTransform& parent) {
    if (parent.GetParts().PlacesChildren) Mark(parent, false);
}

std::vector<Handle<RectTransform>> LayoutMarks::Take() {
    std::vector<Handle<RectTransform>> taken;
    // Marks made from now on go to the next round.
    std::swap(taken, Marked());
    // Those that stay keep their mark until a pass reaches them, so marking them again meanwhile
    // adds no second entry.
    std::erase_if(taken, [](const Handle<RectTransform>& rectangle) { return !rectangle || !rectangle->_isMarked; });
    std::stable_sort(taken.begin(), taken.end(), [](const Handle<RectTransform>& a, const Handle<RectTransform>& b) {
        return DepthOf(a.Get()) < DepthOf(b.Get());
    });
    return taken;
}

void Layout::RebuildNow(RectTransform& rectangle) {
    // The temporary pass ends with this line, so size changes made by whoever hears the reports
    // can mark again, unless an outer pass still runs.
    LayoutPass().Run(rectangle);
    RectReports::Send();
}

void Layout::MarkForRebuild(RectTransform& rectangle) {
    LayoutMarks::Mark(rectangle, true);
}

float Layout::MinSize(const RectTransform& rectangle, Axis axis) {
    return Asked(rectangle, axis, &ILayoutSize::MinSize);
}

float Layout::PreferredSize(const RectTransform& rectangle, Axis axis) {
    // A minimum of 60 beats a preferred 40.
    return std::max(MinSize(rectangle, axis), Asked(rectangle, axis, &ILayoutSize::PreferredSize));
}

float Layout::FlexibleSize(const RectTransform& rectangle, Axis axis) {
    return Asked(rectangle, axis, &ILayoutSize::FlexibleSize);
}

void Layout::FinishAll() {
    constexpr int32_t mostRounds = 8;
    static bool hasWarned = false;
    for (int32_t round = 0; !Marked().empty() || RectReports::ArePending(); ++round) {
        // After eight rounds the rest stays marked for the next call; the warning comes once per
        // run of the program.
        if (round == mostRounds) {
            if (!hasWarned)
                Log::Write(LogKind::Warning, nullptr,
                           "The layout does not come to rest; the last size that changed is that of {0}",
                           RectReports::LastTold());
            hasWarned = true;
            return;
        }
        RectReports::Send();
        for (const Handle<RectTransform>& marked : LayoutMarks::Take()) {
            // Holds the rectangle while its rebuild runs code that may drop it.
            const Ref<RectTransform> rectangle = marked.Lock();
            if (!rectangle || !rectangle->IsActiveAndEnabled()) {
                // Switching it on marks it again.
                if (rectangle) LayoutMarks::Unmark(*rectangle);
                continue;
            }
            try {
                RebuildNow(*rectangle);
            } catch (...) {
                // A mark left behind without an entry in the list would make Mark return early
                // from then on.
                LayoutMarks::Unmark(*rectangle);
                Log::Write(std::current_exception(), rectangle.get());
            }
        }
    }
}

} // namespace orvanta
