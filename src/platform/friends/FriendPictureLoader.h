#pragma once

#include "engine/base/Callback.h"

namespace orvanta {

class RawImage;

class FriendPictureLoader {
public:
    // The callback hears whether there is one: at once when the name is empty, else later.
    static void SetupFriendsPhoto(std::string_view friendName, RawImage* target,
                                  Callback<void(bool)> completedCallback);
};

} // namespace orvanta
