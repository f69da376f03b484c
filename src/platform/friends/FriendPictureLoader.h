#pragma once

#include "engine/base/Callback.h"
#include "engine/base/tasks/Task.h"
#include "engine/draw/Texture.h"

namespace orvanta {

class Friend;
class RawImage;
class Steam;

class FriendPictureLoader { // the pictures of friends, by their names in the game
public:
    // The callback gets none when there is no picture: at once, or later.
    static void UpdateFriendPic(std::string friendName, int32_t width, int32_t height,
                                Callback<void(Handle<Texture>, const std::string&)> callback);
    // The callback hears whether there is one: at once when the name is empty, else later.
    static void SetupFriendsPhoto(std::string_view friendName, RawImage* target,
                                  Callback<void(bool)> completedCallback);
    // His own picture, or a download
    static Task<Handle<Texture>> GetFriendPic(Ref<Friend> known, int32_t width, int32_t height);
    static bool LoadSteamAvatar(const Steam& steam, Friend& known); // whether he has a picture now
    static Handle<Texture2D> FlipVertical(const Texture2D& original);
    static void DestroyAllPoolTextures();
};

} // namespace orvanta
