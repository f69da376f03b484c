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

    // The message may hold times.
    Property<std::string> Title, Message;
    Property<std::vector<std::string>> MessageTimeInPastFutureStrings;
    // It names the kind of the message's icon.
    Property<std::string> ActiveLogicalGroupId;
    Property<Ref<MvvmParam<std::string, bool>>> Texture2dUrl, FriendName;
    Property<Ref<ImageFromAtlasParams>> AtlasIconId;
    // The badge comes with its scale in percent.
    Property<Ref<Mvvm2Param<Ref<orvanta::Badge>, int32_t>>> Badge;

protected:
    void ShowTexts(const InboxMessage& message);
    // It tells when a picture is there, or was looked for in vain. One that is shown already is left alone.
    void ShowIcon(const InboxMessage& message, int32_t badgeScale, const Callback<void()>& completed);
};

} // namespace orvanta
