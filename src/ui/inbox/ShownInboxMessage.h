#pragma once

#include "ui/mvvm/Property.h"

namespace orvanta {

class Badge;
class InboxMessage;
struct ImageFromAtlasParams;

// What the rows of the inbox and the banners of new messages have in common: texts and one of four kinds of picture.
class ShownInboxMessage {
public:
    ~ShownInboxMessage();

    Property<std::string> Title, Message; // the latter may hold times
    Property<std::vector<std::string>> MessageTimeInPastFutureStrings;
    Property<std::string> ActiveLogicalGroupId; // the kind of its icon
    Property<Ref<MvvmParam<std::string, bool>>> Texture2dUrl, FriendName;
    Property<Ref<ImageFromAtlasParams>> AtlasIconId;
    Property<Ref<Mvvm2Param<Ref<orvanta::Badge>, int32_t>>> Badge; // with its scale in percent

protected:
    void ShowTexts(const InboxMessage& message);
    // The callback runs when the picture is there, or was looked for in vain. One that is shown already is left alone.
    void ShowIcon(const InboxMessage& message, int32_t badgeScale, const Callback<void()>& completed);
};

} // namespace orvanta
