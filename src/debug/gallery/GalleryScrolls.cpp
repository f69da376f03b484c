/*
 * Tries out a scroll list whose entries change width while it is on screen. The list widget fills
 * each entry as the scroll creates it, and about one in ten then counts down from 5 and grows from
 * 151 to 512.
 */
#include "engine/base/Random.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "ui/scroll/UIFlexibleScrollItem.h"
#include "ui/scroll/ZoFlexibleScroll.h"
#include "ui/text/ZoText.h"

namespace orvanta {
namespace {

class UIMicroPassWidget : public UIFlexibleScrollItem { // One in ten grows, after it has counted down.
public:
    void Initialize(int32_t number) {
        text->SetText(std::to_string(number + 1));
        timer->SetText("");
        // Back to the starting width, in case the entry is given a new number after it has grown.
        Rectangle().SetSize(Axis::Horizontal, 151);
        if (Random::Range(0.0f, 1.0f) > 0.9f) Grow(_growth.Restart()).Forget();
    }
    void OnDisable() override { _growth.Cancel(); }

private:
    Task<> Grow(CancellationToken token) {
        for (int32_t seconds = 5; seconds > 0; --seconds) {
            timer->SetText(Format("Time for update: {0}", seconds));
            // A cancelled wait ends the countdown here, so an entry that was disabled meanwhile
            // does not grow.
            if (co_await Frame::Delay(1, TimeKind::Real, token).Quietly()) co_return;
        }
        timer->SetText("");
        Rectangle().SetSize(Axis::Horizontal, 512);
    }
    Handle<ZoText> text, timer;
    RunSlot _growth;
    BOOST_DESCRIBE_CLASS(UIMicroPassWidget, (UIFlexibleScrollItem), (), (), (text, timer))
};
const Registered<UIMicroPassWidget> entry;

// A list whose entries change their lengths: what is looked at has to stay where it is.
class GalleryFlexibleScroll : public UIBase {
public:
    void OnStart() override {
        // Added before Init, so that entries created during Init are filled too.
        Scroll->OnCreateItemEvent.Add(this, &GalleryFlexibleScroll::Fill);
        Scroll->Init(50);
    }
    Handle<ZoFlexibleScroll> Scroll;

private:
    // Casting to a reference throws std::bad_cast if the list's entry is of another class, instead
    // of giving null.
    void Fill(int32_t index, UIFlexibleScrollItem* item) { dynamic_cast<UIMicroPassWidget&>(*item).Initialize(index); }
    BOOST_DESCRIBE_CLASS(GalleryFlexibleScroll, (UIBase), (Scroll), (), ())
};
const Registered<GalleryFlexibleScroll> list;

} // namespace
} // namespace orvanta
