#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "localisation/LocaleManager.h"

namespace orvanta {

// On a row whose texts are one sentence, such as "New goods in" and "2h" in a colour of its own. Where one reads from
// the right, the row begins there.
class SentenceRow : public Component {
public:
    void OnEnable() override {
        LocaleManager* locales = StaticDependenciesHolder::LocaleManager.Get();
        const bool fromTheRight = locales && locales->IsRtlLocale();
        if (std::exchange(_beginsAtTheRight, fromTheRight) == fromTheRight) return;
        Transform& row = GetTransform();
        for (int32_t last = row.ChildCount() - 1, i = 0; i < last; ++i) row.Child(last).SetSiblingIndex(i);
    }

private:
    bool _beginsAtTheRight = false;
    BOOST_DESCRIBE_CLASS(SentenceRow, (Component), (), (), ())
};

static const Registered<SentenceRow> registered;

} // namespace orvanta
