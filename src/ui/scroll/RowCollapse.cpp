/*
 * Shrinks a row's height frame by frame along a sine ease, and has the list arrange its rows anew
 * after each step so that the others close the gap.
 */
#include "ui/scroll/RowCollapse.h"

#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "ui/motion/Easing.h"
#include "ui/scroll/UIScrollList.h"

namespace orvanta {

Task<> CollapseRow(Handle<UIScrollItem> row, CancellationToken token) {
    // It counts whole ways in a second.
    constexpr float speed = 3;
    const Handle<UIScrollList> list = row->GetSceneObject().GetComponentAbove<UIScrollList>();
    if (!list) co_return;
    const Vector2 size = row->Rectangle().SizeDelta();
    const auto resize = [&](float share) {
        row->Rectangle().SetSizeDelta({size.x, size.y * share});
        list->ui_layout->ArrangeChildren();
        list->CheckContentPosition();
    };
    bool isStopped = false;
    // A frame of 0.02 s adds 0.06, so the whole way takes about a third of a second.
    for (float way = 0; way < 1 && !isStopped; way += speed * Time::UnscaledDelta()) {
        resize(1 - Easing::EaseOut(way, EasingType::Sine));
        isStopped = co_await Frame::Skip(1, token).Quietly() || !row || !list;
    }
    // This runs after a cancellation too, so that a row used again is not left flat.
    if (row) row->Rectangle().SetSizeDelta(size);
}

} // namespace orvanta
