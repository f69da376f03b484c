#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "ui/text/ZoText.h"

namespace orvanta {

// A label that no code sets: it shows the text of its key. Templates say "key": "shop_title".
class TextByKey : public Component {
public:
    std::string Key;
    void OnEnable() override {
        if (ZoText* text = GetComponent<ZoText>()) text->SetText(L10N::GetLocalizedL10NInfo(Key));
    }
    BOOST_DESCRIBE_CLASS(TextByKey, (Component), (Key), (), ())
};

static const Registered<TextByKey> registered;

} // namespace orvanta
