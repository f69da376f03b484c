#pragma once

#include "engine/scene/DataAsset.h"
#include "model/world/Label.h"
#include "ui/graphics/ImageFocusData.h"

namespace orvanta {

enum class AvatarType : int32_t;

struct ComicPage {
    std::string Image;
    Label Text;
    // It tells who reads the page aloud, if anybody does.
    AvatarType TtsAvatarType{};
    // It is the part that the window of a micro pass shows.
    ImageFocusData microPassImageFocus;
    bool ContinueButtonIsVisible = false;
    BOOST_DESCRIBE_CLASS(ComicPage, (), (Image, Text, TtsAvatarType, microPassImageFocus, ContinueButtonIsVisible), (),
                         ())
};

struct ComicAnimation {
    // It is the opacity of what covers a locked page.
    float FadeSeconds = 0.5f, ZoomSeconds = 0.5f, Zoom = 1; // Zoom is its first scale.
    float LockedImageAlpha = 0.9f;
    BOOST_DESCRIBE_CLASS(ComicAnimation, (), (FadeSeconds, ZoomSeconds, Zoom, LockedImageAlpha), (), ())
};

class ComicData : public DataAsset {
public:
    ~ComicData() override;
    std::vector<ComicPage> Pages;
    bool NavigationEnabled = false; // The reader may turn back, and leave at any page.
    bool IsPreloaderComic = false;  // It covers the first loading: its last page stays until the game is there.
    ComicAnimation AnimationParameters;
    const ComicPage* GetPage(int32_t index) const;
    BOOST_DESCRIBE_CLASS(ComicData, (DataAsset), (Pages, NavigationEnabled, IsPreloaderComic, AnimationParameters), (),
                         ())
};

// Is a comic without the pages that its reader has yet to earn.
struct LockablePagesComic {
    Handle<ComicData> Data;
    std::set<int32_t> LockedPagesInfo;
    void SetPageLocked(int32_t pageIndex, bool locked); // A page that does not exist stays so.
    bool IsPageLocked(int32_t pageIndex) const { return LockedPagesInfo.contains(pageIndex); }
};

} // namespace orvanta
