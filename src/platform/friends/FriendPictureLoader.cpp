/*
 * Finds the picture of a friend by name and puts it on an image. UpdateFriendPic looks in a pool
 * shared by all calls, then either reads the Steam avatar at once or starts a download that fills
 * the pool. SetupFriendsPhoto wraps this for an image that may be gone by the time the picture
 * comes. The callback may therefore run before the call returns or later, and callers must cope
 * with both.
 */
#include "platform/friends/FriendPictureLoader.h"

#include "assets/remote/TextureDownloadManager.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Task.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "platform/friends/FriendsManager.h"
#include "platform/social/Steam.h"

namespace orvanta {

using PictureCallback = Callback<void(Handle<Texture>, const std::string&)>;

static std::map<int32_t, Handle<Texture>>& Pool() { // by the friend's id
    static std::map<int32_t, Handle<Texture>> pool;
    return pool;
}

Task<Handle<Texture>> FriendPictureLoader::GetFriendPic(Ref<Friend> known, int32_t width, int32_t height) {
    // A picture that is already there wins over the address. Without either, the answer is an
    // empty handle.
    if (known->PicTexture || known->PicURL.empty()) co_return known->PicTexture;
    co_return co_await Holder::TextureDownloadManager->Load(
        {.URL = known->PicURL, .NewWidth = width, .NewHeight = height});
}

static Task<> LoadAndPool(Ref<Friend> known, int32_t width, int32_t height, PictureCallback callback) {
    const Handle<Texture> picture = co_await FriendPictureLoader::GetFriendPic(known, width, height);
    // Only real pictures are pooled, so a failed download is tried again next time. The callback
    // hears of the failure too, with an empty handle.
    if (picture) Pool()[known->Id] = picture;
    callback(picture, known->Name);
}

void FriendPictureLoader::UpdateFriendPic(std::string friendName, int32_t width, int32_t height,
                                          PictureCallback callback) {
    const std::vector<Ref<Friend>> friends = Holder::FriendsManager->UniqueFriends();
    const auto found = std::ranges::find(friends, friendName, &Friend::Name);
    // The first friend with that name is taken. An empty name is refused even if a friend has one.
    if (friendName.empty() || found == friends.end()) return callback({}, friendName);
    Friend& known = **found;
    const auto pooled = Pool().find(known.Id);
    // An entry with an empty handle counts as no picture, and the search goes on.
    if (pooled != Pool().end() && pooled->second) return callback(pooled->second, friendName);
    // The task gets the reference, not the plain `known`, so the friend lives on while it loads.
    if (!known.User->Steam->Initialized()) return LoadAndPool(*found, width, height, std::move(callback)).Forget();
    // The avatar is kept on the friend and not in the pool; its result is not needed, as an empty
    // picture is passed on as it is.
    LoadSteamAvatar(*Holder::Steam, known);
    callback(known.PicTexture, friendName);
}

void FriendPictureLoader::SetupFriendsPhoto(std::string_view friendName, RawImage* target,
                                            Callback<void(bool)> completedCallback) {
    if (!target || friendName.empty()) return completedCallback(false);
    // The picture is requested in the size of the image, with fractions cut off.
    const Rect room = target->Rectangle().LocalRect();
    // A handle is captured instead of the pointer, so a target destroyed during the download is
    // noticed.
    const auto show = [completedCallback, image = Handle<RawImage>(target)](const Handle<Texture>& picture,
                                                                            const std::string&) {
        if (image)
            image->SetTexture(picture);
        else
            zoLog::Error("FriendPictureLoader", "FriendPictureLoader.UpdateFriendPic -> target == null");
        // True needs both: an image that still exists and a picture to show on it.
        completedCallback(image && picture);
    };
    UpdateFriendPic(std::string(friendName), static_cast<int32_t>(room.width), static_cast<int32_t>(room.height), show);
}

// Loads at most once with success, since a picture already on the friend ends it early. Errors are
// logged and come back as false.
bool FriendPictureLoader::LoadSteamAvatar(const Steam& steam, Friend& known) {
    if (known.PicTexture) return true;
    try {
        const int32_t id = known.User->Steam->LargestAvatarId();
        zoLog::Info("LoadSteamAvatar", Format("Loading avatar for steam friend. LargestAvatarId: {0}", id));
        if (const Handle<Texture2D> picture = steam.GetSteamImageAsTexture2D(id))
            known.PicTexture = FlipVertical(*picture);
    } catch (...) {
        zoLog::Error("LoadSteamAvatar", "There is no avatar", std::current_exception());
    }
    return static_cast<bool>(known.PicTexture);
}

Handle<Texture2D> FriendPictureLoader::FlipVertical(const Texture2D& original) {
    const int32_t width = original.Width();
    const std::vector<Color> pixels = original.Pixels();
    std::vector<Color> flipped;
    flipped.reserve(pixels.size());
    // Whole rows are copied from the last to the first, each still from left to right: with width
    // 2 the pixels a b c d become c d a b. The pixel count must be a multiple of the width, or the
    // steps would miss the beginning.
    for (auto row = pixels.end(); row != pixels.begin(); row -= width) flipped.insert(flipped.end(), row - width, row);
    const Handle<Texture2D> picture = Texture2D::Make(width, original.Height());
    picture->SetPixels(flipped);
    picture->Apply();
    return picture;
}

void FriendPictureLoader::DestroyAllPoolTextures() {
    for (auto& [id, picture] : Pool())
        if (picture) DestroyObject(picture);
    // The entries go as well, so the next request loads anew and doesn't find a destroyed texture.
    Pool().clear();
}

} // namespace orvanta
