#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class Image;
class ZoText;

class UIPassPremiumRewardInfoItem : public UIBase { // one hint of the window that announces a season
public:
    struct HintData {
        std::string Icon, Description; // The second is a key, or a text itself.
        float Size = 0;
    };
    ~UIPassPremiumRewardInfoItem() override;
    Handle<Image> Icon;
    Handle<ZoText> Info;
    void Init(const HintData& data);

private:
    BOOST_DESCRIBE_CLASS(UIPassPremiumRewardInfoItem, (UIBase), (Icon, Info), (), ())
};

} // namespace orvanta
