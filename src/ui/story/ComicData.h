#pragma once

#include "engine/scene/DataAsset.h"
#include "model/world/Label.h"
#include "ui/graphics/ImageFocusData.h"

namespace orvanta {

enum class AvatarType : int32_t;

struct ComicPage {
    std::string Image; // path of the picture
    Label Text;
    AvatarType TtsAvatarType{};         // who reads it aloud, or none
    ImageFocusData microPassImageFocus; // the part that the window of a micro pass shows
    bool ContinueButtonIsVisible = false;
    BOOST_DESCRIBE_CLASS(ComicPage, (), (Image, Text, TtsAvatarType, microPassImageFocus, ContinueButtonIsVisible), (),
                         ())
};

struct ComicAnimation { // how a page comes in; Zoom is its first scale
    float FadeSeconds = 0.5f, ZoomSeconds = 0.5f, Zoom = 1;
    float LockedImageAlpha = 0.9f; // of what covers a locked page
    BOOST_DESCRIBE_CLASS(ComicAnimation, (), (FadeSeconds, ZoomSeconds, Zoom, LockedImageAlpha), (), ())
};

class ComicData : public DataAsset { // a story in pictures
public:
    ~ComicData() override;
    std::vector<ComicPage> Pages;
    bool NavigationEnabled = false; // The reader may turn back, and leave at any page.
    bool IsPreloaderComic = false;  // It covers the first loading: its last page stays until the game is there.
    ComicAnimation AnimationParameters;
    const ComicPage* GetPage(int32_t index) const; // none: there is no such page
    BOOST_DESCRIBE_CLASS(ComicData, (DataAsset), (Pages, NavigationEnabled, IsPreloaderComic, AnimationParameters), (),
                         ())
};

struct LockablePagesComic { // a comic, without the pages that its reader has yet to earn
    Handle<ComicData> Data;
    std::set<int32_t> LockedPagesInfo;
    void SetPageLocked(int32_t pageIndex, bool locked); // a page that does not exist is never locked
    bool IsPageLocked(int32_t pageIndex) const { return LockedPagesInfo.contains(pageIndex); }
};

} // namespace orvanta
